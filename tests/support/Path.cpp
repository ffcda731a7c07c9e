/*
 * Each step appends a curve or turns the heading, and leaves both end and heading where the next
 * step begins.
 */
#include "support/Path.h"
#include <cmath>
#include <numbers>

Drawing::Point Path::Ahead(double length, double degrees) const
{
  const double angle = degrees * std::numbers::pi / 180;
  return {end.u + length * std::cos(angle), end.v + length * std::sin(angle)};
}

Path& Path::Line(double length)
{
  const Drawing::Point start = end;
  end = Ahead(length, heading);
  curves.push_back(Drawing::Line{start, end});
  return *this;
}

Path& Path::Arc(double radius, double degrees)
{
  // The centre lies square to the heading, on the side of the turn. Arc(5, 90) from (40, 0) with
  // heading 0 has its centre at (40, 5), runs from -90 to 0 degrees and ends at (45, 5).
  const double side = degrees > 0 ? 90 : -90;
  const Drawing::Point centre = Ahead(radius, heading + side);
  const double first = heading - side, last = first + degrees;
  // A right turn runs towards smaller angles, so the two are sorted.
  curves.push_back(Drawing::Arc{centre, radius, std::min(first, last), std::max(first, last)});
  heading += degrees;
  end = centre;
  end = Ahead(radius, heading - side);
  return *this;
}

Path& Path::Corner(double degrees)
{
  heading += degrees;
  return *this;
}
