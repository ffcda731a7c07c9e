// Where the wall stands: what the edge tells of the part around it, and the frame of the wall's profile.
#include "ZELJovDFeature_Model_WallOnEdge/src/ZELJov_WallOnEdgeImpl.h"
#include "foundation/src/SheetEdge.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/ModelTools.h"

HRESULT ZELJov_WallOnEdgeImpl::GetEdgeExtremities(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end)
{
  return SheetEdge::GetEnds(edge, start, end);
}

HRESULT ZELJov_WallOnEdgeImpl::GetEdgeSupportFaces(const ZELISpecObject_var&, const ZELISpecObject_var& edge, ZELIRSur_var& skin,
                                                   ZELFace_var& skinFace, ZELMathDirection& skinDirection, ZELIRSur_var& side,
                                                   ZELFace_var& sideFace, ZELMathDirection& sideDirection)
{
  // The first argument is not used: the edge is looked up in the folded input of this wall. The
  // results are copied out before the status is returned, so after a failure they hold whatever
  // was found.
  SheetEdge place;
  const HRESULT status = place.Find(ZELMfResult::InputOf(ZELISpecObject_var(this), ZELMfView::Folded), edge);  // the feature itself uses the edge up
  skin = place.skin;
  side = place.side;
  // These lists count from 1. An empty one gives a null face.
  skinFace = ZELFace_var(place.skinFaces.Size() ? place.skinFaces[1] : nullptr);
  sideFace = ZELFace_var(place.sideFaces.Size() ? place.sideFaces[1] : nullptr);
  skinDirection = place.skinDirection;
  sideDirection = place.sideDirection;
  return status;
}

HRESULT ZELJov_WallOnEdgeImpl::ComputeWallAxis(const ZELISpecObject_var& feature, const ZELISpecObject_var& edge, ZELMathAxis& axis)
{
  ZELIRSur_var skin, side;
  ZELFace_var skinFace, sideFace;
  ZELMathDirection up, out;                                // from the part's skin and from its narrow face
  if (const HRESULT status = GetEdgeSupportFaces(feature, edge, skin, skinFace, up, side, sideFace, out); FAILED(status)) return status;
  ZELMathPoint start, end;
  if (const HRESULT status = GetEdgeExtremities(edge, start, end); FAILED(status)) return status;
  double angle;
  if (const HRESULT status = GetAngle(angle); FAILED(status)) return status;
  int position, material;
  GetPosition(position);
  GetMaterialDir(material);

  // With an angle of 120 on the picked side, wall becomes 0.87 up plus 0.5 out. On the other side
  // the opening is 60 and wall is 0.87 up minus 0.5 out, which the position's sign of -1 below
  // turns into 0.87 down plus 0.5 out. So the wall leans outwards on both sides.
  const double opening = (position == PickedSide ? angle : 180 - angle) * ZELDegreeToRadian;
  const ZELMathDirection along = up ^ out;
  const ZELMathDirection wall = std::sin(opening) * up - std::cos(opening) * out;
  // For a wall at 90 degrees this is the outward direction.
  const ZELMathDirection normal = along ^ wall;

  ZELMathPoint origin = Middle(start, end);
  bool hasClearance;
  GetClearance(hasClearance);
  if (hasClearance) {                                      // the bend then lies between the part and the wall and shortens neither
    double thickness = 0, offset;
    ZELSmModelTools::GetPartThickness(feature, thickness);
    GetOffset(offset);
    // With an offset of 3 and a thickness of 2 the origin moves 3 up on the picked side, or 5 down
    // on the other, where the sheet itself has to be passed too. Across the wall it moves 3 or 5,
    // depending on the side the material is on.
    origin += position == PickedSide ? offset * up : -(offset + thickness) * up;
    origin += (material == OutsideEdge ? offset : offset + thickness) * normal;
  }
  axis.SetOrigin(origin);
  // The direction along the edge keeps its sense; the two signs turn just the wall and its normal.
  return axis.SetDirections(along, position * wall, material * normal);
}

bool ZELJov_WallOnEdgeImpl::IsEdgeCurveOfType(ZELIn<ZELEdge> edge)
{
  return SheetEdge::IsStraight(edge);
}
