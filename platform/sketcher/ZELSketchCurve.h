#pragma once
#include "runtime/ZELExport.h"
#include <Geom2d_Curve.hxx>
#include <TopoDS_Edge.hxx>
#include <gp_Ax3.hxx>
#include <optional>

// A piece of a curve in the plane of a sketch, with its own direction.
struct ZEL_EXPORT ZELSketchCurve
{
  Handle(Geom2d_Curve) curve;
  double start = 0, end = 0;                               // parameters

  gp_Pnt2d GetStart() const { return curve->Value(start); }
  gp_Pnt2d GetEnd() const { return curve->Value(end); }

  // Between two points at the same place the line has no length.
  static ZELSketchCurve Line(const gp_Pnt2d& start, const gp_Pnt2d& end);

  // Counterclockwise; a whole turn makes a circle.
  static ZELSketchCurve Arc(const gp_Pnt2d& centre, double radius, double startAngle, double endAngle);

  // An edge as seen along the plane's normal, in the direction of its curve. Lines stay lines, circles and ellipses become exact
  // ones. Nothing for what is seen from its end.
  static std::optional<ZELSketchCurve> Project(const TopoDS_Edge&, const gp_Ax3& plane, double resolution);
};
