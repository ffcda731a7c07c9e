// Where the wall stands: what the part is like at its edges, and the plane on which it may lie.
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/edges/WallLevels.h"
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeEdgeList.h"
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeParameters.h"
#include "ZELJovDNewWallOnEdge/feature/ZELEJovNewWallOnEdge.h"
#include "construction-geometry/ZELGSMUtilitiesBody.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"

// Gives the ends of an edge in the direction in which the wall runs along it. An edge that is not
// in the list borrows the entry at position 1.
HRESULT ZELEJovNewWallOnEdge::GetStartAndEndPointsOfEdge(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end)
{
  ZELMathPoint first, last;
  if (const HRESULT status = SheetEdge::GetEnds(edge, first, last); FAILED(status)) return status;
  NewWallOnEdgeEdgeList list(this);
  const NewWallOnEdgeEdgeList::Place* const place = list.Find(edge) ? list.Find(edge) : list.At(1);
  int isOverridden;
  GetOverrideSwapLimit(isOverridden);
  // With the override at 1 the sign of the edge's own entry counts, otherwise the sign common to
  // the list. A sign of -1 exchanges the ends, so start is then the last point of the edge.
  const bool isExchanged = (isOverridden == 1 && place ? place->sign : list.commonSign) == -1;
  start = isExchanged ? last : first;
  end = isExchanged ? first : last;
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetStartAndEndPoints(ZELMathPoint& start, ZELMathPoint& end)
{
  ZELISpecObject_var edge;
  const HRESULT status = GetEdge(edge);
  return FAILED(status) ? status : GetStartAndEndPointsOfEdge(edge, start, end);
}

ZELISpecObject_var ZELEJovNewWallOnEdge::GetInputPart()
{
  return ZELMfResult::InputOf(ZELISpecObject_var(this), ZELMfView::Folded);
}

// Looks up what is known of the part around an edge, and works it out on the first request. The
// pointer leads into knownEdges, so it must not be kept beyond a ResetCache, which a later call
// can cause. An edge that cannot be found is not stored, so the next call tries it again.
const SheetEdge* ZELEJovNewWallOnEdge::FindPlace(const ZELISpecObject_var& edge)
{
  const ZELISpecObject_var part = GetInputPart();
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(part);
  // Places belong to one body. When the input part has another body, the old places go before the
  // search, or faces of the former body would be returned. ResetCache also clears knownPart, so
  // the new body is noted after it.
  if (body != knownPart) ResetCache();
  knownPart = body;
  for (const auto& [known, place] : knownEdges)
    if (known == edge) return &place;

  SheetEdge place;
  return SUCCEEDED(place.Find(part, edge)) ? &knownEdges.emplace_back(edge, place).second : nullptr;
}

HRESULT ZELEJovNewWallOnEdge::ResetCache()
{
  knownPart = nullptr;
  knownEdges.clear();
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::ComputeCharacteristicFaces(const ZELISpecObject_var& edge, ZELIRSur_var& support1,
                                                         ZELListPtrZELCell& faces1, ZELMathDirection& direction1,
                                                         ZELIRSur_var& support2, ZELListPtrZELCell& faces2, ZELMathDirection& direction2)
{
  // Supports and lists are emptied first, so that a failure leaves no faces of an earlier edge in
  // them. The directions keep their values in that case.
  support1 = support2 = nullptr;
  faces1.RemoveAll();
  faces2.RemoveAll();
  const SheetEdge* const place = FindPlace(edge);
  if (!place) return ZELJovFail(ZELISpecObject_var(this), "ZELJovNewWallOnEdgeError_ERR_0170", kNewWallOnEdgeErrors);
  // The first group describes the skin at the edge and the second the side face. Callers rely on
  // this order.
  support1 = place->skin;
  faces1 = place->skinFaces;
  direction1 = place->skinDirection;
  support2 = place->side;
  faces2 = place->sideFaces;
  direction2 = place->sideDirection;
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetCharacteristicFacesOfEdge(const ZELISpecObject_var& edge, ZELIRSur_var& support1, ZELFace_var& face1,
                                                           ZELMathDirection& direction1, ZELIRSur_var& support2, ZELFace_var& face2,
                                                           ZELMathDirection& direction2)
{
  ZELListPtrZELCell faces1, faces2;
  face1 = face2 = nullptr;
  const HRESULT status = ComputeCharacteristicFaces(edge, support1, faces1, direction1, support2, faces2, direction2);
  if (FAILED(status)) return status;
  // The lists count from 1, and the first face stands for its whole group.
  face1 = ZELFace_var(faces1[1]);
  face2 = ZELFace_var(faces2[1]);
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetCharacteristicFaces(ZELIRSur_var& support1, ZELFace_var& face1, ZELMathDirection& direction1,
                                                     ZELIRSur_var& support2, ZELFace_var& face2, ZELMathDirection& direction2)
{
  ZELISpecObject_var edge;
  const HRESULT status = GetEdge(edge);
  return FAILED(status) ? status : GetCharacteristicFacesOfEdge(edge, support1, face1, direction1, support2, face2, direction2);
}

HRESULT ZELEJovNewWallOnEdge::GetThickness(double& thickness)
{
  thickness = 0;
  return ZELSmModelTools::GetPartThickness(ZELISpecObject_var(this), thickness);
}

// Tries the element as a plane, then as a sketch, whose axis carries the plane, and last takes the
// first face of its body. An element without faces gives null.
ZELPlane_var ZELEJovNewWallOnEdge::GetPlaneFromElement(ZELISpecObject_var element)
{
  if (const ZELPlane_var plane = element) return plane;
  if (const ZELISketch_var sketch = element) return ZELPlane_var(sketch->GetAxis());
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(element);
  const ZELListPtrZELCell faces = FacesOf(body);
  return faces.Size() ? PlaneOf(faces[1]) : nullptr;
}

// An automatic wall is only asked whether it has a plane support, so GetReferencePlane can still
// come back empty after a true here. For a wall from a sketch the plane itself is worked out, and
// a profile wall counts as having none.
bool ZELEJovNewWallOnEdge::HasReferencePlane()
{
  ZELSmNewWallOnEdgeType type;
  if (FAILED(GetType(type)) || type == Profile) return false;
  return type == Automatic ? Has(Keys::PlaneSupport) : GetReferencePlane().has_value();
}

std::optional<ZELMathPlane> ZELEJovNewWallOnEdge::GetReferencePlane()
{
  ZELISpecObject_var element;
  if (IsAutomaticType()) {
    GetPlaneSupport(element);
    const ZELPlane_var plane = GetPlaneFromElement(element);
    return plane ? std::optional(plane->GetMathPlane()) : std::nullopt;
  }
  GetWallProfile(element);
  // A sketch brings its own plane. Another profile has one only if its wire is planar.
  if (const ZELISketch_var sketch = element) return GetPlaneFromElement(sketch)->GetMathPlane();
  ZELMathPlane plane;
  return element && ZELGmoUtilitiesBody::IsAPlanarWire(element, plane) ? std::optional(plane) : std::nullopt;
}

// Finds where the reference plane cuts the line that leaves the middle of the edge along the side
// direction, as an offset, and how it leans against the skin, in degrees. Without a wanted edge
// the one from GetEdge is used. Both results are 0 when the place, the plane or the ends are not
// found.
HRESULT ZELEJovNewWallOnEdge::ComputeReferencePlanePosition(double& offset, double& angle, const ZELISpecObject_var& wanted)
{
  offset = angle = 0;
  ZELISpecObject_var edge = wanted;
  if (!edge) GetEdge(edge);
  const SheetEdge* const place = edge ? FindPlace(edge) : nullptr;
  const std::optional<ZELMathPlane> plane = GetReferencePlane();
  ZELMathPoint start, end;
  if (!place || !plane) return E_FAIL;
  if (const HRESULT status = GetStartAndEndPointsOfEdge(edge, start, end); FAILED(status)) return status;

  const ZELMathDirection normal = plane->GetNormal();
  // The cosine between the plane's normal and the side direction. It divides the offset below, so
  // a value near 0 has to leave before that.
  const double outwards = normal * place->sideDirection;
  ZELSmNewWallOnEdgeType type = Automatic;
  GetType(type);
  if (std::abs(outwards) < ZELGetDefaultTolerance().GetLength()) {             // the plane runs along the part
    angle = type == Profile ? 90 : 180;
    return S_OK;
  }
  // With the normal along the side direction and the plane 5 beyond the middle, this is 5 / 1 = 5.
  // A reversed normal gives -5 / -1, the same offset.
  offset = normal * (plane->GetOrigin() - Middle(start, end)) / outwards;
  // The factor undoes the free choice of the normal's sense. With outwards above 0 and a product
  // of 0.5 the cosine is -0.5, its arc 120 and the angle 60; the reversed normal also ends at 60.
  // The clamp stops rounding from pushing the cosine past 1, where acos has no result.
  const double cosine = normal * place->skinDirection * (outwards > 0 ? -1 : 1);
  angle = 180 - std::acos(std::clamp(cosine, -1., 1.)) * ZELRadianToDegree;
  if (type != Automatic) return S_OK;

  int position;
  GetPosition(position);
  const short level = ZELSHMSoftwareConfiguration(ZELISpecObject_var(this)).GetLevelFrom(ZELSHMSoftwareModificationPx2);
  // Walls of an earlier level keep the angle they were built with. From kTurnsPlaneAngle on, 60
  // turns into 120 for the other side. Both have the same sine, so the offset below does not
  // depend on this step.
  if (position == OtherSide && level >= kTurnsPlaneAngle) angle = 180 - angle;
  double thickness;
  const HRESULT status = GetThickness(thickness);
  // A slanted wall takes up more than its thickness along the side direction: a thickness of 2
  // takes 2 at 90 degrees and 4 at 30 degrees.
  offset -= thickness / std::sin(angle * ZELDegreeToRadian);                   // the plane is the wall's other side
  return status;
}

HRESULT ZELEJovNewWallOnEdge::GetPlanePosition(double& offset, double& angle, const ZELISpecObject_var& edge)
{
  offset = angle = 0;
  // A wall without a reference plane is no failure here: it reports 0 for both values.
  return HasReferencePlane() ? ComputeReferencePlanePosition(offset, angle, edge) : S_OK;
}

// Fits the range of the angle to the present plane. With isNew the stored angle then starts again
// at 0; otherwise this method does not write it. The range is set first, so that the 0 is stored
// under the new limits.
HRESULT ZELEJovNewWallOnEdge::FollowPlane(bool isNew)
{
  double offset, planeAngle;
  if (const HRESULT status = ComputeReferencePlanePosition(offset, planeAngle); FAILED(status)) return status;
  SetAngleRange(IsWithBend(), planeAngle);
  const ZELIParmAsStored_var angle = GetParm(Keys::Angle);
  return isNew && angle ? angle->SetStoredValue(0) : S_OK;
}

// Runs a change of edge or support and then fits the angle to the plane, if the wall has both
// afterwards. The returned status is that of the change.
HRESULT ZELEJovNewWallOnEdge::ChangePlace(const std::function<HRESULT()>& change)
{
  const auto hasEdge = [&] {
    ZELISpecObject_var edge;
    return SUCCEEDED(GetEdge(edge));
  };
  // Has to be read before the change, which may bring the first edge.
  const bool hadEdge = hasEdge();
  const HRESULT status = change();
  if (FAILED(status) || !hasEdge() || !HasReferencePlane()) return status;
  const bool isTyped = std::abs(GetAngle() - NewWallOnEdgeParameters::GetFirstAngle()) > 1e-6;
  // The angle restarts at 0 only if it was not yet counted from a plane. One that was typed before
  // the wall had an edge is kept: 75 instead of the first 90, for instance, changes only its
  // range.
  FollowPlane(!HasCountedFromPlane() && (hadEdge || !isTyped));          // a plane that does not suit the edge is refused by the build
  return status;
}

HRESULT ZELEJovNewWallOnEdge::UpdateFromReferencePlane()
{
  double offset, planeAngle;
  if (const HRESULT status = ComputeReferencePlanePosition(offset, planeAngle); FAILED(status)) return status;
  ZELSmNewWallOnEdgeType type;
  // At 180 degrees the wall runs straight on from the part, so there is nothing to bend. This
  // comes before FollowPlane, which reads IsWithBend for the range of the angle.
  if (std::abs(180 - planeAngle) < ZELGetDefaultTolerance().GetLength() && SUCCEEDED(GetType(type)) && type != Profile) SetWithBend(0);
  if (const HRESULT status = FollowPlane(true); FAILED(status)) return status;
  int clearance = NoClearance;
  GetEffectiveClearanceType(clearance);
  // The plane now fixes where the wall stands, so a clearance still in effect is taken away.
  return clearance == NoClearance ? S_OK : SetClearanceType(NoClearance, 1);
}
