// Whether a sketch can be the outline of a wall, and its way into the wall's plane.
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "construction-geometry/ZELGSMUtilitiesBody.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"
#include <algorithm>
#include <optional>

namespace {

// A sketch knows its plane itself; another element has one only if its wire is planar, and
// otherwise the answer is empty.
std::optional<ZELMathPlane> SketchPlaneOf(const ZELISpecObject_var& element)
{
  if (const ZELISketch_var sketch = element) return ZELPlane_var(sketch->GetAxis())->GetMathPlane();
  ZELMathPlane plane;
  return ZELGmoUtilitiesBody::IsAPlanarWire(element, plane, 1, 0) ? std::optional(plane) : std::nullopt;
}

}

HRESULT ZELJovNewWallOnEdgeBuildTools::SketchIsOnTheValidSide(ZELISpecObject_var edge, ZELISpecObject_var sketch, int& reason)
{
  // Set first, so that a failure means OnWrongSide unless a later step knows better.
  reason = OnWrongSide;
  ZELIRSur_var support1, support2;
  ZELFace_var face1, face2;
  ZELMathDirection upwards, outwards;
  ZELBody_var drawn;
  if (!feature || !edge) return E_FAIL;
  if (const HRESULT status = feature->GetCharacteristicFacesOfEdge(edge, support1, face1, upwards, support2, face2, outwards); FAILED(status))
    return status;
  ZELSmModelTools::GetBodyFromSpec(sketch, drawn);
  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type;
  GetNewWallOnEdgeType(type);
  const bool isSwept = type == ZELIJovNewWallOnEdge::Profile;
  const ZELJovWorkingBody wall(ZELBody_var(isSwept ? ExtrudeProfile(edge, sketch) : FillProfile(sketch)));
  if (!drawn || !wall) return E_FAIL;
  if (wall->GetNumberOfDomains() != 1) {
    reason = SeveralOutlines;
    return E_FAIL;
  }

  ZELBody_var footPlane;
  ZELMathPlane foot;
  if (const HRESULT status = CreatePlaneFromSelectedEdgeOnWall(edge, footPlane, foot, 1); FAILED(status)) return status;
  const ZELJovWorkingBody ownedPlane(footPlane);
  // A swept profile needs no more than a wall of one domain and a plane at the foot; its height is
  // not looked at.
  if (isSwept) return S_OK;

  struct Corners
  {
    int onOrAbove = 0, below = 0;
  };
  // Heights are measured along the given way, so one count serves both sides: with -upwards,
  // corners above the foot count as below.
  const auto countCorners = [&](const ZELMathPoint& origin, const ZELMathDirection& way) {
    Corners corners;
    CheckProfileVerticesPosition(drawn, {origin, outwards, way ^ outwards, way}, corners.onOrAbove, corners.below);
    return corners;
  };

  // It lies above or below as a whole, where the wall is to stand, or crosses the plane at the wall's foot: the wall begins there.
  int position = ZELIJovNewWallOnEdge::PickedSide;
  feature->GetPosition(position);
  if (position == ZELIJovNewWallOnEdge::OtherSide && countCorners(foot.GetOrigin(), -upwards).below == 0) return S_OK;
  const Corners corners = countCorners(foot.GetOrigin(), upwards);
  if (corners.below == 0 || Crosses(wall, footPlane)) return S_OK;

  // It lies in the thickness of the part, and leans outwards.
  const std::optional<ZELMathPlane> plane = SketchPlaneOf(sketch);
  // The corners are all under the foot, but not all deeper than the part is thick. With a
  // thickness of 2, corners at heights -0.5 and -1.5 lie beside the part, while corners at -3 and
  // -4 do not.
  const bool isBesidePart = corners.onOrAbove == 0 && countCorners(foot.GetOrigin() - upwards * thickness, upwards).onOrAbove > 0;
  if (!isBesidePart || !plane) return E_FAIL;
  const ZELMathDirection normal = plane->GetNormal();
  // The second factor makes up for the sense of the normal: 0.6 outwards and -0.8 upwards gives
  // 0.8, and so does the reverse normal. A plane leaning inwards gives a negative value and an
  // upright one 0, and both are refused.
  const double lean = std::clamp(normal * upwards, -1., 1.) * (normal * outwards >= -resolution ? -1 : 1);
  return lean > resolution ? S_OK : E_FAIL;
}

// Whether they have a line in common that runs over the wall.
bool ZELJovNewWallOnEdgeBuildTools::Crosses(const ZELBody_var& wall, const ZELBody_var& plane)
{
  const ZELJovWorkingBody common(IntersectBodyBody(wall, plane));
  ZELListPtrZELCell lines, bounded;
  // Bodies that touch in a single point share no cell of dimension 1, so the list stays empty and
  // the answer is false.
  if (common) common->GetAllCells(lines, 1);
  for (ZELCell* const line : lines) line->GetBoundedCells(wall, bounded);
  return std::ranges::any_of(bounded, [](ZELCell* cell) { return cell->GetDimension() == 2; });
}

// Whatever the name asks, S_OK means that the wire does not cross itself. A crossing gives E_FAIL,
// and an error thrown by the checker comes back as an HRESULT.
HRESULT ZELJovNewWallOnEdgeBuildTools::SketchHaveAutoIntersection(ZELISpecObject_var sketch)
{
  ZELBody_var drawn;
  const HRESULT status = ZELSmModelTools::GetBodyFromSpec(sketch, drawn);
  const std::unique_ptr<ZELChecker> check(ZELCreateWireIntersectionChecker(factory, ZELTopData(configuration), drawn));
  if (!check) return E_FAIL;
  try {
    check->Run();
    return check->GetLogicalResult() ? E_FAIL : status;
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

// The sketch lies where the wall would stand without an angle and a clearance of its own.
HRESULT ZELJovNewWallOnEdgeBuildTools::ComputeTransfoOfProfileToPlane(ZELMathTransformation& motion)
{
  const ZELJovNewWallOnEdgeDataMembers* const values = GetData(1);
  if (!feature || !values) return E_FAIL;
  // A copy, so the values of the build stay as they are.
  EdgeFrames drawn = *values;
  drawn.angle -= feature->GetAngle();
  // Has to come before the clearance is set to 0 below. An effective clearance of 5 with a
  // clearance of 3 leaves 2.
  drawn.effectiveClearance -= drawn.clearanceType == ZELIJovNewWallOnEdge::NoClearance ? 0 : drawn.clearance;
  drawn.effectiveClearanceType = ZELIJovNewWallOnEdge::MonoDir;
  drawn.clearance = 0;
  ZELMathAxis from, to;
  if (const HRESULT status = drawn.GetWallPlane(from); FAILED(status)) return status;
  if (const HRESULT status = values->GetWallPlane(to); FAILED(status)) return status;
  motion = ZELMathTransformation(from, to);
  return S_OK;
}

// Both counters are added to and not reset, so a caller starts them at 0.
HRESULT ZELJovNewWallOnEdgeBuildTools::CheckProfileVerticesPosition(const ZELBody_var& profile, const ZELMathAxis& frame, int& onOrAbove,
                                                                    int& below)
{
  if (!profile) return E_FAIL;
  for (ZELCell* const vertex : CellsOf(profile, 0)) {
    ZELMathPoint place;
    if (FAILED(vertex->GetPoint(place))) continue;
    // With a resolution of 0.001, a vertex 0.0005 under the plane still counts as on it, and one
    // 0.01 under it counts as below.
    ++((place - frame.GetOrigin()) * frame.GetThirdDirection() < -resolution ? below : onOrAbove);
  }
  return S_OK;
}
