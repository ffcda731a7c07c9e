#pragma once
#include "geometry/PlanarRegion.h"
#include "geometry/ZELMath.h"
#include <IntCurvesFace_Intersector.hxx>
#include <TopTools_ListOfShape.hxx>
#include <gp_Lin.hxx>
#include <memory>
#include <optional>
#include <vector>

struct FaceHit
{
  TopoDS_Shape face;
  double distance;                                         // from the line's origin
  bool isOnBorder;                                         // of a planar face: there it does not tell on which side of the solid the line was
};

// Faces that lines may meet.
class FacesToHit
{
public:
  explicit FacesToHit(const TopTools_ListOfShape& faces);

  bool MaySurround(const gp_Pnt& point) const { return box.IsContaining(point); }

  // The first face that the line meets after its origin and before the distance.
  std::optional<FaceHit> FindFirst(const gp_Lin&, double before) const;

private:
  struct Target
  {
    TopoDS_Shape face;
    ZELMathBox box;
    mutable std::unique_ptr<PlanarRegion> region;          // these are made for the first line that comes near
    mutable std::unique_ptr<IntCurvesFace_Intersector> intersector;

    std::vector<FaceHit> FindHits(const gp_Lin&, double before) const;
  };
  std::vector<Target> targets;
  ZELMathBox box;                                          // of all
};
