#include "ZELJovDFeature_Model_WallOnEdge/src/WallOnEdgeHeights.h"
#include "geometry/ZELMath.h"
#include <algorithm>
#include <cmath>

WallOnEdgeHeights::WallOnEdgeHeights(const ZELIJov_WallOnEdge_var& feature, double thickness)
{
  double angle, offset;
  bool hasClearance;
  int cotation, position, material;
  feature->GetAngle(angle);
  feature->GetOffset(offset);
  feature->GetClearance(hasClearance);
  feature->GetLengthCotation(cotation);
  feature->GetPosition(position);
  feature->GetMaterialDir(material);

  const double cosine = std::cos(angle * ZELDegreeToRadian);
  slope = std::sin(angle * ZELDegreeToRadian);
  rise = 1 + cosine;
  const double outerSkin = thickness * cosine;             // of the wall, above its inner one
  extra = (cotation == ZELIJov_WallOnEdge::FromInside ? 0 : thickness) + std::max(outerSkin, 0.);

  // A clearance is as wide as a bend. Without one the profile, on the wall's inner or outer skin, begins at the edge.
  if (hasClearance) begin = offset * rise;
  else begin = (position == ZELIJov_WallOnEdge::PickedSide ? 0 : -thickness) - (material == ZELIJov_WallOnEdge::OutsideEdge ? 0 : outerSkin);
}
