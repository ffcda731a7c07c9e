/*
 * Gives the kernel's curves and points the interface of this geometry library. Each object shares
 * its reference-counted kernel handle, and a curve keeps a parameter range beside it. The
 * subclasses add only questions for their own kind, so the class chosen for a curve must match the
 * kind of its handle.
 */
#pragma once
#include "geometry/ZELGeometry.h"
#include "geometry/ZELMath.h"
#include <Geom_Curve.hxx>
#include <Geom_Point.hxx>

ZEL_DECLARE(ZELCurve)
ZEL_DECLARE(ZELLine)
ZEL_DECLARE(ZELPCurve)
ZEL_DECLARE(ZELPCircle)
ZEL_DECLARE(ZELPoint)

using ZELCrvParam = double;

class ZELCrvLimits
{
public:
  ZELCrvLimits() = default;
  // Both values are taken as they come: their order is not checked and the third argument has no
  // effect.
  ZELCrvLimits(ZELCrvParam start, ZELCrvParam end, int = 1) : low(start), high(end) {}

  void SetStartParam(ZELCrvParam start) { low = start; }
  void SetEndParam(ZELCrvParam end) { high = end; }
  ZELCrvParam GetLow() const { return low; }
  ZELCrvParam GetHigh() const { return high; }

private:
  ZELCrvParam low = 0, high = 0;
};

class ZEL_EXPORT ZELCurve : public ZELGeometry
{
  ZEL_INTERFACE(ZELCurve)
public:
  ZELCurve(ZELGeoFactory&, const Handle(Geom_Curve)&);

  const ZELCrvLimits& GetLimits() const { return limits; }
  // Only the recorded range changes; the kernel curve is not trimmed, and Evaluate does not look
  // at the range.
  void SetLimits(const ZELCrvLimits& wanted) { limits = wanted; }

  // The tangent is the derivative by the parameter, not a unit vector: on a circle of radius 5 its
  // length is 5.
  void Evaluate(ZELCrvParam, ZELMathPoint&, ZELMathVector* tangent = nullptr) const;
  ZELCurve_var GetSupport(int = 0) const;                  // the curve under a trimmed one, else itself

  const Handle(Geom_Curve)& GetCurve() const { return curve; }

private:
  // Must stay declared before limits, whose initialiser reads it.
  Handle(Geom_Curve) curve;
  ZELCrvLimits limits;
};

class ZEL_EXPORT ZELLine : public ZELCurve
{
  ZEL_INTERFACE(ZELLine)
public:
  using ZELCurve::ZELCurve;

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Line; }

  ZELMathPoint GetOrigin() const;
  ZELMathDirection GetDirection() const;
};

// A curve in a plane.
class ZEL_EXPORT ZELPCurve : public ZELCurve
{
  ZEL_INTERFACE(ZELPCurve)
public:
  using ZELCurve::ZELCurve;
};

class ZEL_EXPORT ZELPCircle : public ZELPCurve
{
  ZEL_INTERFACE(ZELPCircle)
public:
  using ZELPCurve::ZELPCurve;

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Circle; }

  double GetRadius() const;
  ZELMathPoint GetCenter() const;
};

class ZEL_EXPORT ZELPoint : public ZELGeometry
{
  ZEL_INTERFACE(ZELPoint)
public:
  ZELPoint(ZELGeoFactory&, const Handle(Geom_Point)&);

  ZELMathPoint GetMathPoint() const { return point->Pnt(); }
  const Handle(Geom_Point)& GetPoint() const { return point; }

private:
  Handle(Geom_Point) point;
};
