// What an extrusion needs beside its profile: where it does not join the part, what stays in place in the flat pattern, and how its
// bends end.
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionChecker.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionImpl.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJov_Factory.h"
#include "mechanical/GivenElements.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfGNServices.h"
#include "mechanical/ZELMfScope.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

using Keys = ZELKeySetZELJovCatalogueStartUps;

// Gives the position from 1 of the first element that is the same feature as the other or a
// reference to the same geometry, and 0 if there is none. Null elements are skipped, so a search
// for null gives 0 even in a list with gaps.
int FindSame(const ZELListValZELISpecObject_var& elements, const ZELISpecObject_var& other)
{
  for (int position = 1; position <= elements.Size(); ++position) {
    const ZELIMfBRep_var reference = elements[position];
    if (elements[position] && (elements[position] == other || (reference && reference->IsSame(other)))) return position;
  }
  return 0;
}

HRESULT ZELJovExtrusionImpl::AddTearFace(const ZELISpecObject_var& face)
{
  ZELListValZELISpecObject_var faces;
  if (const HRESULT status = GetTearFaces(faces); FAILED(status)) return status;
  // No face, or one that is listed already, counts as done: the list stays free of duplicates and
  // the caller sees success.
  if (!face || FindSame(faces, face)) return S_OK;
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_ExtrusionExtrude_TearFacesList, face);
}

HRESULT ZELJovExtrusionImpl::GetTearFaces(ZELListValZELISpecObject_var& faces)
{
  ZELListValZELISpecObject_var own;
  const HRESULT status = ZELJovAttributes(this).Get(Keys::GetKeyZELJov_ExtrusionExtrude_TearFacesList, own);
  own.RemoveNulls();
  // The faces are added to what the caller's list already holds, also when the reading failed;
  // gaps in the stored list are left out.
  faces.Append(own);
  return status;
}

// Collects the cells of the tear faces in the order of the list. One face that is no reference or
// can't be solved fails the whole call, but the cells of the faces before it are then already in
// the list.
HRESULT ZELJovExtrusionImpl::GetTearFaceCells(ZELListPtrZELCell& cells)
{
  ZELListValZELISpecObject_var faces;
  if (const HRESULT status = GetTearFaces(faces); FAILED(status)) return status;
  for (const ZELISpecObject_var& face : faces) {
    const ZELIMfBRep_var reference = face;
    if (!reference) return E_FAIL;
    if (!reference->IsSolvable()) return FailOnExtrusion("ZELJovExtrusion_ERR_005");
    // The list that GetCells makes belongs to the caller, so the temporary pointer deletes it once
    // its cells are copied.
    cells.Append(*std::unique_ptr<ZELListPtrZELCell>(reference->GetCells()));
  }
  return S_OK;
}

HRESULT ZELJovExtrusionImpl::RemoveTearFace(const ZELISpecObject_var& face)
{
  ZELListValZELISpecObject_var faces;
  // The list is read here with its gaps, not through GetTearFaces, because the position must fit
  // the stored list. With null, A, B stored, B is at 3; without the gap it would be at 2 and A
  // would be removed.
  ZELJovAttributes(this).Get(Keys::GetKeyZELJov_ExtrusionExtrude_TearFacesList, faces);
  const int position = FindSame(faces, face);
  if (!position) return E_FAIL;
  if (const HRESULT status = ZELJovAttributes(this).Remove(Keys::GetKeyZELJov_ExtrusionExtrude_TearFacesList, position); FAILED(status))
    return status;
  // The listed face and the given one can be two features for the same geometry, so both are
  // looked at. This comes after the removal, as until then the list still refers to the first.
  for (const ZELISpecObject_var& each : {faces[position], face}) ZELMfDeleteUnused(each);
  return S_OK;
}

// Stores the point that stays in place. With the check, a missing profile or a point that does not
// suit it is refused before anything is changed.
HRESULT ZELJovExtrusionImpl::SetFixedPoint(const ZELISpecObject_var& point, bool check)
{
  ZELISpecObject_var profile, old;
  GetProfile(profile);
  if (check && !profile) return E_FAIL;
  if (check && FAILED(ZELJovExtrusionChecker(ZELISpecObject_var(this)).CheckForFixedTopology(profile, point))) return FailOnFixedPoint(point);
  if (const HRESULT status = GetFixedPoint(old); FAILED(status)) return status;
  // Cleared before the comparison below, so that a point found by FixByItself counts as chosen
  // once somebody sets it, even if it stays the same.
  ZELJovAttributes(this).Set(Keys::GetKeyZELJov_ExtrusionExtrude_AutomaticFixedPoint, false);
  // The plain comparison also covers the case that both are null, for which FindSame gives 0.
  if (old == point || FindSame({old}, point)) return S_OK;
  if (const HRESULT status = ZELJovAttributes(this).Set(Keys::GetKeyZELJov_ExtrusionExtrude_FixedPoint, point); FAILED(status)) return status;
  return ReplaceAggregatedFeature(old, point);
}

HRESULT ZELJovExtrusionImpl::GetFixedPoint(ZELISpecObject_var& point)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_ExtrusionExtrude_FixedPoint, point);
}

// Picks the line whose first name has the lowest age; a line without names counts as 0 and so
// comes before those with a higher age. An empty list must be refused first, since there would be
// no smallest element to dereference.
ZELCell* FindOldest(const ZELISpecObject_var& profile, const ZELListPtrZELCell& lines)
{
  ZELMfScope* drawn = nullptr;
  if (lines.Size() == 0 || FAILED(ZELMfGNServices::GetScope(profile, drawn))) return nullptr;
  return *std::ranges::min_element(lines, {}, [&](ZELCell* line) {
    ZELListPtrZELMfName names;
    drawn->GetNames(line, names);
    return names.Size() ? names[1]->GetAge() : 0;
  });
}

// The line that had its end at a point before another one was drawn there. Null when it is not straight.
static ZELCell_var FindLineAt(const ZELIMfBRep_var& point, const ZELISpecObject_var& profile, const ZELBody_var& drawn)
{
  ZELListPtrZELCell lines;
  const std::unique_ptr<ZELListPtrZELCell> cells(point ? point->GetCells() : new ZELListPtrZELCell);
  for (ZELCell* const cell : *cells) cell->GetBoundedCells(drawn, lines);
  const ZELEdge_var first(lines.Size() == 2 ? FindOldest(profile, lines) : nullptr);
  return first && ZELLine_var(first->GetCurve()->GetSupport()) ? first : nullptr;
}

// Chooses the fixed point without the user: the straight line that was first at the old point if
// there is one, else the start of the profile's wire. Without a wire that has extremities the
// extrusion keeps what it has.
void FixByItself(ZELIJov_Extrude& extrusion)
{
  ZELISpecObject_var profile, old;
  ZELBody_var body;
  extrusion.GetProfile(profile);
  extrusion.GetFixedPoint(old);
  ZELSmModelTools::GetBodyFromSpec(profile, body);
  const ZELWire_var wire = body ? body->GetDomain(1) : nullptr;
  ZELVertex_var start, end;
  if (!wire || FAILED(wire->GetExtremities(start, end))) return;
  const ZELCell_var line = FindLineAt(old, profile, body);
  const ZELIFeaturize_var access = ZELBRepDecode(line ? line : ZELCell_var(start), profile);
  const ZELISpecObject_var point = access ? access->Featurize(MfPermanentBody) : nullptr;
  // The flag is set only after SetFixedPoint has succeeded, because that method clears it.
  if (point && SUCCEEDED(extrusion.SetFixedPoint(point, false)))
    ZELJovAttributes(&extrusion).Set(Keys::GetKeyZELJov_ExtrusionExtrude_AutomaticFixedPoint, true);
}

// Names the place of the point in the message by the coordinates of its first cell. When the point
// has no body or no cells, the detail is an empty text and the error is still returned.
HRESULT FailOnFixedPoint(const ZELISpecObject_var& point)
{
  ZELBody_var body;
  ZELListPtrZELCell cells;
  ZELSmModelTools::GetBodyFromSpec(point, body);
  if (body) body->GetAllCells(cells);
  ZELMathPoint place;
  if (cells.Size()) cells[1]->GetPoint(place);
  return FailOnExtrusion("ZELJovExtrusion_ERR_001", {cells.Size() ? " " + place.GetText() : ""});
}

HRESULT ZELJovExtrusionImpl::GetExtremities(ZELListPtrZELSmExtremity& extremities)
{
  // Emptied first, so a caller never finds old extremities in the list after a failure.
  extremities.RemoveAll();
  ZELListValZELISpecObject_var ends;
  if (const HRESULT status = GetBendExtremities(ends); FAILED(status)) return status;
  return ZELJovCreateExtremities(ends, extremities);
}

HRESULT ZELJovExtrusionImpl::GetBendExtremities(ZELListValZELISpecObject_var& extremities)
{
  ZELJovAttributes(this).Get(Keys::GetKeyZELJov_ExtrusionExtrude_BendExtremities, extremities);
  extremities.RemoveNulls();
  // An extrusion without any extremity is reported as a failure, and GetExtremities passes that
  // on.
  return extremities.Size() ? S_OK : E_FAIL;
}

HRESULT ZELJovExtrusionImpl::SetBendExtremities(const ZELListValZELISpecObject_var& extremities)
{
  return ZELJovAttributes(this).SetWithoutNulls(Keys::GetKeyZELJov_ExtrusionExtrude_BendExtremities, extremities);
}

// Makes two extremities for the bends with the part and this extrusion as their context. A missing
// part is an error, but a container that can't make Jov features leaves the extrusion without them
// and still succeeds.
HRESULT ZELJovExtrusionImpl::CreateBendExtremities()
{
  const ZELISpecObject_var extrusion(this);
  const ZELIMechanicalFeature_var feature = extrusion;
  const ZELISpecObject_var part = feature ? feature->GetPart() : nullptr;
  if (!part) return E_FAIL;
  const ZELIJov_Factory_var factory = extrusion->GetFeatContainer();
  if (!factory) return S_OK;
  ZELListValZELISpecObject_var ends;
  for (int count = 0; count < 2; ++count) {
    ZELISpecObject_var end;
    factory->CreateBendExtremity(part, extrusion, end, 1);
    if (end) ends.Append(end);
  }
  // Extremities that could not be made are left out, and with none at all the stored list is not
  // touched.
  return ends.Size() ? SetBendExtremities(ends) : S_OK;
}
