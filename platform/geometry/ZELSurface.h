#pragma once
#include "geometry/ZELGeometry.h"
#include "geometry/ZELMath.h"
#include <Geom_Surface.hxx>

ZEL_DECLARE(ZELSurface)
ZEL_DECLARE(ZELPlane)
ZEL_DECLARE(ZELCylinder)

// Parameters of a point on a surface.
struct ZELSurParam
{
  double u = 0, v = 0;
};

class ZELSurLimits
{
public:
  ZELSurLimits() = default;
  ZELSurLimits(const ZELSurParam& lowest, const ZELSurParam& highest) : low(lowest), high(highest) {}

  const ZELSurParam& GetLow() const { return low; }
  const ZELSurParam& GetHigh() const { return high; }

private:
  ZELSurParam low, high;
};

// Faces that lie on the same surface of the kernel have this object in common.
class ZEL_EXPORT ZELSurface : public ZELGeometry
{
  ZEL_INTERFACE(ZELSurface)
public:
  static constexpr double DefaultLimit = 100000;           // of what has no end by itself, to both sides

  ZELSurface(ZELGeoFactory&, const Handle(Geom_Surface)&);

  const ZELSurLimits& GetLimits() const { return limits; }
  void SetLimits(const ZELSurLimits& wanted) { limits = wanted; }
  ZELSurParam GetParam(double u, double v) const;          // from fractions of the limits, 0 to 1

  void Evaluate(const ZELSurParam&, ZELMathPoint&, ZELMathVector* alongU = nullptr, ZELMathVector* alongV = nullptr) const;
  HRESULT EvalNormal(const ZELSurParam&, ZELMathVector&) const;                // unit; fails where the surface has none
  HRESULT ProjectParam(const ZELMathPoint&, ZELSurParam&) const;               // of the nearest point

  ZELSurface_var GetSupport(int = 0) const;                // the surface under a trimmed one, else itself

  const Handle(Geom_Surface)& GetSurface() const { return surface; }

private:
  Handle(Geom_Surface) surface;
  ZELSurLimits limits;
};

class ZEL_EXPORT ZELPlane : public ZELSurface
{
  ZEL_INTERFACE(ZELPlane)
public:
  using ZELSurface::ZELSurface;

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Plane; }

  ZELMathPlane GetMathPlane() const;
  void GetAxis(ZELMathPoint& origin, ZELMathVector& first, ZELMathVector& second) const;
};

class ZEL_EXPORT ZELCylinder : public ZELSurface
{
  ZEL_INTERFACE(ZELCylinder)
public:
  using ZELSurface::ZELSurface;

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Cylinder; }

  void GetAxis(ZELMathAxis&) const;                        // the third direction runs along it
  double GetRadius() const;
};
