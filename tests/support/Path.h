#pragma once
#include "support/Drawing.h"

// An open profile, drawn as one walks along it: it begins towards the right.
//
//   Path().Line(40).Arc(5, 90).Line(25)
class Path
{
public:
  explicit Path(Drawing::Point start = {0, 0}) : end(start) {}

  Path& Line(double length);
  Path& Arc(double radius, double degrees);                // a smooth turn, to the left; a negative one to the right
  Path& Corner(double degrees);                            // a sharp one
  operator Drawing() const { return curves; }

private:
  Drawing::Point Ahead(double length, double degrees) const;

  Drawing::Point end;
  double heading = 0;                                      // in degrees
  std::vector<Drawing::Curve> curves;
};
