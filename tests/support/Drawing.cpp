/*
 * Turns a Drawing, a plain list of lines and arcs, into a sketch, and changes an existing sketch
 * to match another drawing. In creates the sketch and draws the curves in list order through the
 * Draw overloads. Redraw and Edit keep existing elements and move them, so what refers to them can
 * survive. The free functions at the end compose drawings from points. Angles are in degrees up to
 * the calls that need radians.
 */
#include "support/Drawing.h"
#include "document/ZELLifeCycleObject.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include <gtest/gtest.h>
#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

void Draw(const ZELI2DWFFactory_var& sketch, const Drawing::Line& line)
{
  const double start[] = {line.start.u, line.start.v}, end[] = {line.end.u, line.end.v};
  sketch->CreateLine(start, end);
}

constexpr double degree = std::numbers::pi / 180;

void Draw(const ZELI2DWFFactory_var& sketch, const Drawing::Arc& arc)
{
  const double centre[] = {arc.centre.u, arc.centre.v};
  // A sweep of exactly 360 becomes a circle, since the ends of such an arc would coincide. Circle
  // passes 0 and 360, so the comparison is exact.
  if (arc.end - arc.start == 360) sketch->CreateCircle(centre, arc.radius);
  else sketch->CreateArc(centre, arc.radius, arc.start * degree, arc.end * degree);
}

std::array<Drawing::Point, 2> EndsOf(const Drawing::Line& line)
{
  return {line.start, line.end};
}

// For centre (100, 10), radius 10 and angles -90 to 0 the ends are (100, 0) and (110, 10).
std::array<Drawing::Point, 2> EndsOf(const Drawing::Arc& arc)
{
  const auto at = [&](double angle) {
    return Drawing::Point{arc.centre.u + arc.radius * std::cos(angle * degree), arc.centre.v + arc.radius * std::sin(angle * degree)};
  };
  return {at(arc.start), at(arc.end)};
}

}

Drawing Drawing::WithHole(Point centre, double radius) const
{
  return *this + Circle(centre, radius);
}

// The other drawing's curves go last, so those of this one keep their positions, on which Redraw
// and Edit depend.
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
      // SetLine takes a start and a vector, not two points: (100, 0) to (100, 60) gives the vector
      // (0, 60).
      const double start[] = {line->start.u, line->start.v}, vector[] = {line->end.u - line->start.u, line->end.v - line->start.v};
      // The list counts from 1, hence the increment before the access. Arcs of the drawing are
      // passed over and take no number.
      ZELI2DLine_var(lines[++position])->SetLine(start, vector);
    }
  EXPECT_EQ(position, lines.Size()) << "the sketch was drawn in another form";
}

// The list needs an entry for each curve of the drawing. With {0, New, 2} on a sketch of four
// curves, curves 1 and 3 are deleted, 0 and 2 move and one is added.
void Drawing::Edit(const ZELISpecObject_var& sketch, const std::vector<int>& kept) const
{
  // Fetched once, before any change, so the numbers in kept mean the curves as they were. The list
  // itself counts from 1, hence the + 1 below.
  const ZELListValZELISpecObject_var old = ZELISketch_var(sketch)->GetComponents(ZELI2DCurve::ClassName());
  for (int number = 0; number < old.Size(); ++number)
    if (std::ranges::find(kept, number) == kept.end()) LifeCycleObject_var(old[number + 1])->remove(0);
  for (std::size_t position = 0; position < curves.size(); ++position) {
    if (kept[position] == New) {
      std::visit([&](const auto& drawn) { Draw(sketch, drawn); }, curves[position]);
      continue;
    }
    const ZELI2DCurve_var curve = old[kept[position] + 1];
    ZELI2DPoint_var start, end;
    curve->GetStartPoint(start);
    curve->GetEndPoint(end);
    const std::array<Point, 2> ends = std::visit([](const auto& drawn) { return EndsOf(drawn); }, curves[position]);
    // Only the end points move; the centre and radius of a drawn arc serve to compute them and are
    // not passed on.
    for (const auto& [point, place] : {std::pair(start, ends[0]), {end, ends[1]}}) {
      const double uv[] = {place.u, place.v};
      point->SetCoordinates(uv);
    }
  }
}

Drawing Polyline(const std::vector<Drawing::Point>& corners)
{
  std::vector<Drawing::Curve> lines;
  // Starts at 1 to pair each corner with the one before it: n corners give n - 1 lines, and none
  // or one give no line.
  for (std::size_t corner = 1; corner < corners.size(); ++corner)
    lines.push_back(Drawing::Line{corners[corner - 1], corners[corner]});
  return lines;
}

// The closing line runs from the last corner back to the first and comes last. There must be at
// least one corner.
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
