#include "support/Drawing.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

void Draw(const ZELI2DWFFactory_var& sketch, const Drawing::Line& line)
{
  const double start[] = {line.start.u, line.start.v}, end[] = {line.end.u, line.end.v};
  sketch->CreateLine(start, end);
}

void Draw(const ZELI2DWFFactory_var& sketch, const Drawing::Arc& arc)
{
  constexpr double degree = std::numbers::pi / 180;
  const double centre[] = {arc.centre.u, arc.centre.v};
  if (arc.end - arc.start == 360) sketch->CreateCircle(centre, arc.radius);
  else sketch->CreateArc(centre, arc.radius, arc.start * degree, arc.end * degree);
}

}

Drawing Drawing::WithHole(Point centre, double radius) const
{
  return *this + Circle(centre, radius);
}

Drawing Drawing::operator+(const Drawing& other) const
{
  Drawing both = *this;
  both.curves.insert(both.curves.end(), other.curves.begin(), other.curves.end());
  return both;
}

ZELISpecObject_var Drawing::In(const ZELIContainer_var& container, const SketchPlane& plane) const
{
  const ZELISpecObject_var sketch =
    ZELISketchFactory_var(container)->CreateSketch(plane.origin.data(), plane.horizontal.data(), plane.vertical.data());
  for (const Curve& curve : curves) std::visit([&](const auto& drawn) { Draw(sketch, drawn); }, curve);
  return sketch;
}

void Drawing::Redraw(const ZELISpecObject_var& sketch) const
{
  const ZELListValZELISpecObject_var lines = ZELISketch_var(sketch)->GetComponents(ZELI2DLine::ClassName());
  int position = 0;
  for (const Curve& curve : curves)
    if (const Line* const line = std::get_if<Line>(&curve)) {
      const double start[] = {line->start.u, line->start.v}, vector[] = {line->end.u - line->start.u, line->end.v - line->start.v};
      ZELI2DLine_var(lines[++position])->SetLine(start, vector);
    }
  EXPECT_EQ(position, lines.Size()) << "the sketch was drawn in another form";
}

Drawing Polyline(const std::vector<Drawing::Point>& corners)
{
  std::vector<Drawing::Curve> lines;
  for (std::size_t corner = 1; corner < corners.size(); ++corner)
    lines.push_back(Drawing::Line{corners[corner - 1], corners[corner]});
  return lines;
}

Drawing Polygon(const std::vector<Drawing::Point>& corners)
{
  return Polyline(corners) + Polyline({corners.back(), corners.front()});
}

Drawing Rectangle(double width, double height)
{
  return Polygon({{0, 0}, {width, 0}, {width, height}, {0, height}});
}

Drawing Arc(Drawing::Point centre, double radius, double start, double end)
{
  return Drawing({Drawing::Arc{centre, radius, start, end}});
}

Drawing Circle(Drawing::Point centre, double radius)
{
  return Arc(centre, radius, 0, 360);
}
