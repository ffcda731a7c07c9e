#pragma once
#include <Geom2d_Curve.hxx>
#include <Geom_Surface.hxx>
#include <gp_Ax3.hxx>
#include <memory>

// A curved surface laid into the plane that touches it along an entry line. The plane has the surface's normal there.
class FlatSurface
{
public:
  // A cylinder or cone; the coordinates run as its parameters do. The entry line is given by the first one.
  // Of the cylinder a radian about the axis becomes this long.
  static std::unique_ptr<FlatSurface> OfCylinder(const Handle(Geom_Surface)&, double entry, double radian);

  // Its length is that of a neutral layer, whose slant distances from the apex exceed those of the surface.
  static std::unique_ptr<FlatSurface> OfCone(const Handle(Geom_Surface)&, double entry, double excess);

  virtual ~FlatSurface() = default;
  const gp_Ax3& GetPlane() const { return plane; }

  virtual gp_Pnt2d Lay(const gp_Pnt2d&) const = 0;
  virtual Handle(Geom2d_Curve) Lay(const Handle(Geom2d_Curve)&, double first, double last) const = 0;  // trimmed to this stretch

protected:
  // The second parameter of a place where the surface is regular.
  FlatSurface(const Handle(Geom_Surface)&, double entry, double regular = 0);
  explicit FlatSurface(const gp_Ax3& other) : plane(other) {}

  // A curve through the flat places of the given one.
  Handle(Geom2d_Curve) Interpolate(const Handle(Geom2d_Curve)&, double first, double last) const;
  static Handle(Geom2d_Curve) Segment(const gp_Pnt2d& start, const gp_Pnt2d& end);

private:
  gp_Ax3 plane;
};
