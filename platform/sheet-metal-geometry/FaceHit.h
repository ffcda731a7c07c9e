#pragma once
#include <TopTools_ListOfShape.hxx>
#include <gp_Lin.hxx>
#include <optional>

struct FaceHit
{
  TopoDS_Shape face;
  double distance;                                         // from the line's origin
};

// The first of the faces that the line meets after its origin and before the distance.
std::optional<FaceHit> FindFirstHit(const gp_Lin&, const TopTools_ListOfShape& faces, double before);
