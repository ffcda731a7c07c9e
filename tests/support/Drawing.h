#pragma once
#include "document/ZELSpecObject.h"
#include <array>
#include <variant>

// Where a sketch lies.
struct SketchPlane
{
  std::array<double, 3> origin{}, horizontal{1, 0, 0}, vertical{0, 1, 0};
};

// What a test draws, in millimetres and degrees. The wires of the sketch follow the order of the drawing.
//
//   const ZELISpecObject_var sketch = Rectangle(100, 60).WithHole({30, 30}, 10).In(part.GetContainer(), {.origin = {0, 0, 5}});
//   Rectangle(120, 60).Redraw(sketch);
class Drawing
{
public:
  struct Point
  {
    double u, v;
  };
  struct Line
  {
    Point start, end;
  };
  struct Arc
  {
    Point centre;
    double radius, start, end;                             // counterclockwise
  };
  using Curve = std::variant<Line, Arc>;

  Drawing(std::vector<Curve> drawn) : curves(std::move(drawn)) {}

  Drawing WithHole(Point centre, double radius) const;
  Drawing operator+(const Drawing&) const;

  // A new sketch in a part's feature container.
  ZELISpecObject_var In(const ZELIContainer_var&, const SketchPlane& = {}) const;

  // Moves the lines of a sketch to those of this drawing, in order. They stay the same elements, so all names stay too.
  void Redraw(const ZELISpecObject_var& sketch) const;

  // Makes a sketch look like this drawing. For each curve the list says which curve of the sketch, counted from 0, moves there and so
  // keeps its names; an arc keeps its angle. The others are deleted.
  static constexpr int New = -1;
  void Edit(const ZELISpecObject_var& sketch, const std::vector<int>& kept) const;

private:
  std::vector<Curve> curves;
};

Drawing Rectangle(double width, double height);            // from the origin
Drawing Polygon(const std::vector<Drawing::Point>& corners);
Drawing Polyline(const std::vector<Drawing::Point>& corners);                  // open
Drawing Arc(Drawing::Point centre, double radius, double start, double end);
Drawing Circle(Drawing::Point centre, double radius);
