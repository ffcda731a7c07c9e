#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/BendFillet.h"

// Two walls drawn up to their common outer corner, before and after a bend joins them: a base of 100 x 60 mm, and a wall of 40 mm height
// on its far edge.
struct Corner
{
  double openAngle = 90;                                   // between the walls, in degrees
  double wallStart = 0, wallEnd = 60;                      // along the edge
  double thickness = 2;
};

class BentSheets
{
public:
  explicit BentSheets(const Corner&);

  // Joins the walls by a bend; the radii are inner ones, and a second one makes it conical. Fails the test when there is no bend.
  ZELBody_var Bend(double radius, const ZELListPtrZELSmExtremity& ends = {}, double otherRadius = 0);

  const ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  ZELBody_var part;                                        // both walls, a domain each
  ZELFace_var outerFaces[2];                               // of the base and of the wall

private:
  Corner corner;
};
