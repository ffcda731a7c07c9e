#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELSurface.h"
#include "geometry/ZELTopOperator.h"

// Operators that measure and change nothing. Each creation function gives a new operator, the caller's, and null when an
// argument is missing.

// Does a wire cross or touch itself?
class ZEL_EXPORT ZELChecker : public ZELTopOperator
{
public:
  ZELChecker(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> wire);
  bool GetLogicalResult() const { return crossing; }

protected:
  int RunOperator() override;

private:
  ZELBody_var wire;
  bool crossing = false;
};

ZEL_EXPORT ZELChecker* ZELCreateWireIntersectionChecker(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                        ZELIn<ZELBody> wire);

// The smallest distance between two bodies.
class ZEL_EXPORT ZELDistanceMinTopo : public ZELTopOperator
{
public:
  ZELDistanceMinTopo(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> a, ZELIn<ZELBody> b);
  double GetDistance() const { return distance; }

protected:
  int RunOperator() override;

private:
  ZELBody_var a, b;
  double distance = 0;
};

ZEL_EXPORT ZELDistanceMinTopo* ZELCreateDistanceMinTopo(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                        ZELIn<ZELBody> a, ZELIn<ZELBody> b);
ZEL_EXPORT ZELDistanceMinTopo* ZELPGMCreateDistanceMinTopo(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                           ZELIn<ZELBody> a, ZELIn<ZELBody> b, int = 0);

// The points that a projection or an intersection found, counted from 1. They are made when they are asked for, in the factory.
class ZEL_EXPORT ZELGeoPointsOperator
{
public:
  struct Found
  {
    ZELMathPoint point;
    ZELSurParam onSurface;
    ZELCrvParam onCurve;
  };

  virtual ~ZELGeoPointsOperator() = default;
  virtual int Run() = 0;

  int GetNumberOfPoints() const { return static_cast<int>(found.size()); }
  ZELPoint_var GetPoint(int position) const;
  const ZELSurParam& GetParamOnSurface(int position) const;
  const ZELCrvParam& GetParamOnCurve(int position) const;

protected:
  explicit ZELGeoPointsOperator(ZELIn<ZELGeoFactory> geoFactory) : factory(geoFactory) {}
  std::vector<Found> found;

private:
  ZELGeoFactory* factory;
};

// The point on a surface nearest to a point; with a direction, where the line through the point meets the surface.
ZEL_EXPORT ZELGeoPointsOperator* ZELCreateProjection(ZELIn<ZELGeoFactory> factory, ZELIn<ZELSoftwareConfiguration>,
                                                     ZELIn<ZELPoint> point, ZELIn<ZELSurface> surface,
                                                     const ZELMathDirection* direction = nullptr, int mode = 0);
ZEL_EXPORT ZELGeoPointsOperator* ZELCreateIntersection(ZELIn<ZELGeoFactory> factory, ZELIn<ZELSoftwareConfiguration>,
                                                       ZELIn<ZELCurve> curve, ZELIn<ZELSurface> surface, int = 1);

// Are two surfaces of one kind in the same place?
class ZEL_EXPORT ZELIdenticalSurSur
{
public:
  ZELIdenticalSurSur(ZELIn<ZELSurface> surface1, ZELIn<ZELSurface> surface2);
  int Run();
  bool IsIdentical() const { return identical; }

  // False: the test has to be run.
  static bool FilterSurfacesToTestTested(ZELIn<ZELSurface>, ZELIn<ZELSurface>) { return false; }

private:
  ZELSurface_var surface1, surface2;
  bool identical = false;
};

ZEL_EXPORT ZELIdenticalSurSur* ZELCreateIdentical(ZELIn<ZELGeoFactory> factory, ZELIn<ZELSoftwareConfiguration>,
                                                  ZELIn<ZELSurface> surface1, ZELIn<ZELSurface> surface2, int = 1);
