#pragma once
#include "geometry/ZELBody.h"
#include <TopTools_ListOfShape.hxx>
#include <gp_Lin.hxx>
#include <gp_Pln.hxx>
#include <vector>

// The faces of a skin that lie in one plane: what a bend can join.
class BendWall
{
public:
  static std::vector<BendWall> FindIn(ZELIn<ZELBody> skin);

  const gp_Pln& GetPlane() const { return plane; }         // its normal points into the matter
  const TopTools_ListOfShape& GetFaces() const { return faces; }               // as they are oriented in the skin

  // A stretch of a line on the wall, by the line's parameters.
  struct Span
  {
    double low = 0, high = 0;
    double GetLength() const { return high - low; }
  };
  std::vector<Span> GetSpans(const gp_Lin&, double resolution) const;          // in the line's order

  // Only those from which the wall goes on in the direction.
  std::vector<Span> GetBorders(const gp_Lin&, const gp_Dir& onwards, double resolution) const;

private:
  gp_Pln plane;
  TopTools_ListOfShape faces;
};
