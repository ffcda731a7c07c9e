/*
 * Draws the profiles shared by the extrusion tests and turns a place on an extrusion's profile
 * into a feature that can serve as its input.
 */
#include "extrusion/ExtrusionPart.h"
#include "mechanical/ZELBRepAccess.h"

Drawing Hook()
{
  // The arc arrives at (45, 5) heading straight up, so only (45, 25) is a sharp corner.
  return Drawing({Drawing::Line{{0, 0}, {40, 0}}, Drawing::Arc{{40, 5}, 5, -90, 0}, Drawing::Line{{45, 5}, {45, 25}},
                  Drawing::Line{{45, 25}, {15, 25}}});
}

Drawing Zed() { return Polyline({{0, 0}, {40, 0}, {40, 30}, {80, 30}}); }

ZELISpecObject_var PickInProfile(const ZELIJov_Extrude_var& extrusion, const ZELMathPoint& place, int dimension)
{
  ZELISpecObject_var profile;
  extrusion->GetProfile(profile);
  profile->Update();
  ZELListPtrZELCell cells = CellsOf(ZELIGeometricalElement_var(profile)->GetBodyResult(), dimension);
  const auto distance = [&](ZELCell* cell) { return PointOf(cell).DistanceTo(place); };
  return ZELIFeaturize_var(ZELBRepDecode(*std::ranges::min_element(cells, {}, distance), profile))->Featurize(MfPermanentBody);
}
