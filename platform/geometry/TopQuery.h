#pragma once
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

ZEL_EXPORT ZELChecker* ZELCreateWireIntersectionChecker(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> wire);

// The smallest distance between two bodies.
class ZEL_EXPORT ZELDistanceMinTopo : public ZELTopOperator
{
public:
  ZELDistanceMinTopo(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody>, ZELIn<ZELBody>);
  double GetDistance() const { return distance; }

protected:
  int RunOperator() override;

private:
  ZELBody_var bodies[2];
  double distance = 0;
};

ZEL_EXPORT ZELDistanceMinTopo* ZELCreateDistanceMinTopo(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody>, ZELIn<ZELBody>);
ZEL_EXPORT ZELDistanceMinTopo* ZELPGMCreateDistanceMinTopo(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody>,
                                                           ZELIn<ZELBody>, int = 0);

// Points that a projection or an intersection finds; counted from 1, the nearest first.
class ZEL_EXPORT ZELGeoPoints
{
public:
  virtual ~ZELGeoPoints() = default;
  virtual int Run() = 0;

  int GetNumberOfPoints() const { return static_cast<int>(points.size()); }
  ZELPoint_var GetPoint(int position) const;               // a new object of the factory
  const ZELSurParam& GetParamOnSurface(int position) const { return points.at(position - 1).onSurface; }
  ZELCrvParam GetParamOnCurve(int position) const { return points.at(position - 1).onCurve; }

protected:
  struct Found
  {
    ZELMathPoint place;
    ZELSurParam onSurface;
    ZELCrvParam onCurve = 0;
  };

  explicit ZELGeoPoints(ZELIn<ZELGeoFactory>);

  std::vector<Found> points;

private:
  ZELGeoFactory_var factory;
};

// The nearest point of a surface; with a direction, where the line through the point meets the surface.
ZEL_EXPORT ZELGeoPoints* ZELCreateProjection(ZELIn<ZELGeoFactory>, ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELPoint>,
                                             ZELIn<ZELSurface>, const ZELMathDirection* = nullptr, int = 0);

// Where a curve meets a surface.
ZEL_EXPORT ZELGeoPoints* ZELCreateIntersection(ZELIn<ZELGeoFactory>, ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCurve>,
                                               ZELIn<ZELSurface>, int = 1);

// Are two surfaces of one kind in the same place?
class ZEL_EXPORT ZELIdenticalSurSur
{
public:
  ZELIdenticalSurSur(ZELIn<ZELSurface>, ZELIn<ZELSurface>);
  int Run();
  bool IsIdentical() const { return identical; }

  // False: the surfaces have to be compared.
  static bool FilterSurfacesToTestTested(ZELIn<ZELSurface>, ZELIn<ZELSurface>) { return false; }

private:
  ZELSurface_var first, second;
  bool identical = false;
};

ZEL_EXPORT ZELIdenticalSurSur* ZELCreateIdentical(ZELIn<ZELGeoFactory>, ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELSurface>,
                                                  ZELIn<ZELSurface>, int = 1);
