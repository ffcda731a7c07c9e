#pragma once
#include "geometry/ZELTopOperator.h"

ZEL_DECLARE(ZELLaw)

// A distance that is the same all along a wire.
class ZEL_EXPORT ZELLaw : public ZELGeometry
{
  ZEL_INTERFACE(ZELLaw)
public:
  ZELLaw(ZELGeoFactory& owner, double constant) : ZELGeometry(owner, nullptr), value(constant) {}
  bool IsATypeOf(unsigned) const override { return false; }
  double GetValue() const { return value; }

private:
  double value;
};

class ZEL_EXPORT ZELLawUtilities
{
public:
  explicit ZELLawUtilities(ZELIn<ZELGeoFactory>);

  // Null unless there is one value, between two bounds.
  ZELLaw_var CreatePiecewiseConstantLaw(int boundCount, const double* bounds, const double* values) const;

private:
  ZELGeoFactory_var factory;
};

// How far a wire is moved, and to which side: -1 is its right, seen against the normal of the skin in which it lies, 1 its left.
class ZEL_EXPORT ZELTopEuclidianDistanceTool
{
public:
  ZELTopEuclidianDistanceTool(int wantedSide, ZELIn<ZELLaw> law) : side(wantedSide), distance(law->GetValue()) {}
  int GetSide() const { return side; }
  double GetDistance() const { return distance; }

private:
  int side;
  double distance;
};

ZEL_EXPORT ZELTopEuclidianDistanceTool* ZELCreateTopEuclidianDistanceTool(ZELIn<ZELGeoFactory>, const ZELTopData&, int side,
                                                                          ZELIn<ZELLaw>);

// Neighbours that no longer meet go on along their tangents until they do.
class ZEL_EXPORT ZELExtrapParTangencyTool
{
public:
  ZELExtrapParTangencyTool(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELTopEuclidianDistanceTool>, ZELIn<ZELBody> planeSkin);

private:
  friend class TopParallel;

  ZELMathVector GetNormal() const;

  ZELGeoFactory_var factory;
  ZELTopData topData;
  ZELTopEuclidianDistanceTool distance;
  ZELBody_var skin;
};

// A wire of lines and arcs moved inside the plane of the tool's skin: each edge gives one edge.
ZEL_EXPORT ZELTopOperator* ZELCreateTopParallel(ZELIn<ZELExtrapParTangencyTool>, ZELIn<ZELBody> wire);
