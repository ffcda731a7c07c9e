// Whether the inputs fit together and can carry a wall.
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/feature/SheetBorder.h"
#include "ZELJovDNewWallOnEdge/feature/ZELEJovNewWallOnEdge.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/GivenElements.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"

HRESULT ZELEJovNewWallOnEdge::CheckMandatoryInputs()
{
  ZELMathPoint start, end;
  // Every type of wall needs its two limits. Beyond them a wall that is not automatic needs just
  // its profile, while an automatic one needs a plane only for ByPlane, and a limiting element
  // unless its height is a length.
  if (const HRESULT status = GetStartAndEndPoints(start, end); FAILED(status)) return status;
  if (!IsAutomaticType()) return Has(Keys::WallProfile) ? S_OK : E_FAIL;
  int orientation, height = 0;
  GetOrientationType(orientation);
  GetHeightLimitType(height);
  const bool lacksPlane = orientation == ByPlane && !Has(Keys::PlaneSupport);
  return lacksPlane || (height != AfterLength && !Has(Keys::HeightLimit)) ? E_FAIL : S_OK;
}

// The reason is 1 for a plane not parallel to the edge, 2 for one parallel to the skin and 3 for a
// sketch that does not adjoin the side. A failure with reason 0 means that the edge or the plane
// could not be found.
HRESULT ZELEJovNewWallOnEdge::CheckEdgeAndPlaneSupport(const ZELISpecObject_var& edge, const ZELISpecObject_var& element, int& reason)
{
  reason = 0;
  const ZELPlane_var plane = GetPlaneFromElement(element);
  const SheetEdge* const place = edge && plane ? FindPlace(edge) : nullptr;
  if (!place) return E_FAIL;
  const double tolerance = ZELGetDefaultTolerance().GetLength();
  const ZELMathDirection normal = plane->GetMathPlane().GetNormal();
  const ZELMathDirection along = place->skinDirection ^ place->sideDirection;
  const double slope = std::abs(normal * along);
  ZELSmNewWallOnEdgeType type = Automatic;
  GetType(type);
  // A slope too small for the first test can still add up over a wide sketch: at a tolerance of
  // 0.001, a slope of 0.0005 passes, but over a width of 100 it deviates by 0.05 and is refused.
  if (slope > tolerance || (type == SketchBased && slope * GetSketchWidth(along) > 2 * tolerance)) reason = 1;
  else if (std::abs(normal * place->sideDirection) < tolerance) reason = 2;
  // For an automatic wall reason 2 is final; a sketch gets a second chance below.
  if (reason != 2 || type != SketchBased) return reason ? E_FAIL : S_OK;

  // Only a sketch in the plane of the skin can continue the part.
  ZELMathPoint start, end;
  GetStartAndEndPointsOfEdge(edge, start, end);
  // The plane is known to be parallel to the edge here, so the distance of one end point tells
  // whether it holds the whole edge. When it does not, reason 2 stays.
  if (std::abs(plane->GetMathPlane().DistanceTo(start)) > tolerance) return E_FAIL;
  reason = IsSketchBesidePart(*place) ? 0 : 3;
  return reason ? E_FAIL : S_OK;
}

double ZELEJovNewWallOnEdge::GetSketchWidth(const ZELMathDirection& along)
{
  ZELISpecObject_var profile;
  GetWallProfile(profile);
  const ZELListPtrZELCell corners = CellsOf(ZELSmModelTools::GetBodyFromSpec(profile), 0);
  const auto place = [&](ZELCell* corner) { return (PointOf(corner) - ZELMathPoint()) * along; };
  const auto [first, last] = std::ranges::minmax_element(corners, {}, place);
  // The width is the extent of the corners along the edge: places 10, 40 and 25 give 30. Without
  // corners the iterators must not be read, so the size is asked first.
  return corners.Size() ? place(*last) - place(*first) : 0;
}

// Whether the outline runs along the end of the sheet and lies nowhere on the part.
bool ZELEJovNewWallOnEdge::IsSketchBesidePart(const SheetEdge& place)
{
  ZELISpecObject_var profile;
  GetWallProfile(profile);
  const ZELBody_var outline = ZELSmModelTools::GetBodyFromSpec(profile), part = ZELSmModelTools::GetBodyFromSpec(GetInputPart());
  if (!outline || !part) return false;
  const ZELListPtrZELCell curves = CellsOf(outline, 1);
  bool meetsSide = false;
  for (const ZELCell* const curve : curves) {
    ZELListPtrZELCell touched;
    curve->GetBoundedCells(part, touched);
    for (const ZELCell* const cell : touched) {
      // A touched face means that the outline lies on the part, which rules the sketch out at
      // once.
      if (cell->GetDimension() == 2) return false;
      ZELListPtrZELCell faces;
      cell->GetBoundedCells(part, faces);
      // One curve at a side face is enough, but the loop goes on, since a later curve may still
      // lie on a face.
      meetsSide |= std::ranges::any_of(place.sideFaces, [&](ZELCell* side) { return faces.Locate(side) > 0; });
    }
  }
  return meetsSide;
}

bool ZELEJovNewWallOnEdge::CheckEdgeCurveType(const ZELEdge_var& edge)
{
  return SheetEdge::IsStraight(edge);
}

// Checks a new edge against those already listed, or the list alone when the edge is null. The
// first listed edge sets the skin and the border for all; the edge may come back replaced by its
// partner on that skin.
HRESULT ZELEJovNewWallOnEdge::CheckEdgeSupport(ZELISpecObject_var& edge, unsigned char& duplicate)
{
  duplicate = 0;
  const SheetBorder part(GetInputPart());
  ZELListValZELISpecObject_var edges;
  GetEdgeList(edges);
  const SheetBorder::End first = part.GetEnd(edges.Size() ? edges[1] : edge);
  if (!first.edge) return E_FAIL;
  const short kind = SheetSkins::GetKind(first.skin);
  // A single edge is its own border, so nothing has to be followed.
  const ZELListPtrZELCell border = edges.Size() + (edge ? 1 : 0) > 1 ? part.Follow(first.edge, kind) : ZELListPtrZELCell{first.edge};

  ZELListPtrZELCell taken;
  const auto take = [&](ZELCell* cell) {
    // Overwritten with each edge, so it tells about the last one taken.
    duplicate = taken.Locate(cell) > 0;
    taken.Append(cell);
    return !duplicate && border.Locate(cell);
  };
  for (const ZELISpecObject_var& listed : edges)
    if (listed != edge)
      if (ZELCell* const cell = part.GetEnd(listed).edge; !cell || (!take(cell) && !edge)) return E_FAIL;
  if (!edge) return S_OK;

  const SheetBorder::End picked = part.GetEnd(edge);
  if (!picked.edge) return E_FAIL;
  if (SheetSkins::GetKind(picked.skin) == kind) return take(picked.edge) ? S_OK : E_FAIL;

  // The wall starts from the same skin everywhere.
  ZELCell* const partner = part.GetPartner(picked);
  if (!partner || !take(partner)) return E_FAIL;
  ZELISpecObject_var reference;
  if (const HRESULT status = FeaturizeEdge(ZELCell_var(partner), part.holder, reference); FAILED(status)) return status;
  // The old reference goes only once the new one exists, so a failure before this leaves the
  // caller's edge as it was, and it must go before the variable is overwritten.
  ZELMfDeleteUnused(edge);
  edge = reference;
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::CheckClearanceAgainstSupport()
{
  int type = MonoDir;
  GetClearanceType(type);
  if (type != BiDir) return S_OK;
  // The type is reset before the clearance is read, because the effective clearance depends on it.
  // This also drops the relations and links the radius to its default again.
  SetClearanceType(NoClearance, 1);
  double clearance;
  GetEffectiveClearance(clearance);
  if (const ZELIParmAsStored_var parameter = GetParm(Keys::Clearance); parameter && clearance < ZELGetDefaultTolerance().GetLength())
    parameter->SetStoredValue(0);
  // A wall with a clearance in both directions ends here with the error, even though its type has
  // just been changed.
  return ZELJovFail(ZELISpecObject_var(this), "ZELJovNewWallOnEdgeError_ERR_0408", kNewWallOnEdgeErrors);
}

void ZELEJovNewWallOnEdge::IsSupportExtrapolationRequired(short& required)
{
  required = 0;
  ZELListValZELISpecObject_var edges;
  if (ZELISpecObject_var single; FAILED(GetEdgeList(edges))) {
    if (FAILED(GetEdge(single))) return;
    // A wall without a list of edges is judged by its single edge.
    edges = {single};
  }
  int extrapolation;
  GetSupportExtrapolType(extrapolation);
  const auto isLengthened = [&](const ZELISpecObject_var& edge) {
    unsigned char isTooShort = 0;
    double length;
    return SUCCEEDED(ComputeExtrapolationData(isTooShort, length, edge)) && isTooShort;
  };
  // With several edges, lengthening counts only when it runs along the whole edge; one edge that
  // is too short is then enough.
  const bool lengthensPart = (edges.Size() <= 1 || extrapolation == AlongWholeEdge) && std::ranges::any_of(edges, isLengthened);
  if (!IsTangentToSupport() && !lengthensPart) return;

  // Planes, cylinders and cones unfold exactly.
  const auto isExact = [](ZELCell* face) {
    const std::unique_ptr<ZELSHMBaseSurface> surface(ZELSHMBaseFace(ZELFace_var(face)).GetSurface());
    return surface && (surface->IsPlanar() || surface->IsOfRevolution());
  };
  const bool areExact = std::ranges::all_of(edges, [&](const ZELISpecObject_var& edge) {
    const SheetEdge* const place = FindPlace(edge);
    // An edge whose place cannot be found counts as not exact, so nothing is required then.
    return place && std::ranges::all_of(place->skinFaces, isExact);
  });
  required = areExact;
}
