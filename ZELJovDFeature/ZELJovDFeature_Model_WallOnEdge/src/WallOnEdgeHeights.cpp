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
  if (hasClearance) start = offset * (1 + cosine) / slope;

  // The profile begins at the part's inner skin or at its outer one, and the height counts from either.
  const bool beginsInside = position == 1 || hasClearance, countsFromInside = cotation == 1;
  if (beginsInside != countsFromInside) lost = beginsInside ? thickness : -thickness;

  // The height ends at the higher skin of the wall, and a clearance lies before the inner one. The profile may be the other.
  const double outerAboveInner = thickness * cosine;
  lost += std::max(material == 1 ? outerAboveInner : -outerAboveInner, 0.);
  if (hasClearance && material != 1) lost += outerAboveInner;
}
