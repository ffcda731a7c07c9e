// Answers of the build tools that no build of this module needs: they are there for callers outside.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/tools/WallMaps.h"
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "mechanical/ZELMfBRepServices.h"
#include "sheet-metal-geometry/Extremities.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"

// Only lateralNormal, a member, outlives the call; the faces, the supports and the upward
// direction are dropped with the locals.
HRESULT ZELJovNewWallOnEdgeBuildTools::GetCharacteristicFaces()
{
  ZELISpecObject_var edge;
  ZELIRSur_var support1, support2;
  ZELFace_var face1, face2;
  ZELMathDirection upwards;
  if (!feature || FAILED(feature->GetEdge(edge))) return E_FAIL;
  return feature->GetCharacteristicFacesOfEdge(edge, support1, face1, upwards, support2, face2, lateralNormal);
}

// The ends are added behind what the caller's list already holds: [A, B] goes in as [B, A] where
// IsItNecessaryToInvert asks for it.
HRESULT ZELJovNewWallOnEdgeBuildTools::GetBendExtremities(ZELListPtrZELSmExtremity& extremities, int edge)
{
  if (!feature) return E_FAIL;
  ZELListPtrZELSmExtremity ends;
  const HRESULT status = feature->GetSmExtremities(ends);
  if (FAILED(status) && ends.Size() != 2) {
    // Nobody else receives these plain pointers on this way out; otherwise they pass into the
    // caller's list.
    for (const ZELSmExtremity* const end : ends) delete end;
    return E_FAIL;
  }
  if (IsItNecessaryToInvert(edge)) std::reverse(ends.begin(), ends.end());
  extremities.Append(ends);
  return status;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::GetBendExtremities(ZELListValZELISpecObject_var& extremities, int edge)
{
  if (!feature) return E_FAIL;
  ZELListValZELISpecObject_var ends;
  const HRESULT status = feature->GetBendExtremities(ends);
  if (FAILED(status) && ends.Size() != 2) return E_FAIL;
  if (IsItNecessaryToInvert(edge)) std::reverse(ends.begin(), ends.end());
  extremities.Append(ends);
  return status;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreateProfilePlane(ZELBody_var& body, int edge)
{
  ZELMathPlane plane;
  if (!globalData || !globalData->GetEdgeData(edge)) return E_FAIL;
  CreatePlaneFromEdge(body, plane, edge);
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreateTransformations(ZELBody* shape)
{
  return feature && shape && foldedBody ? WallMaps(feature, ZELBody_var(shape), foldedBody, thickness).Create() : E_FAIL;
}

// Stores nothing and only compares the counts: 2 radii with 2 faces pass, 2 with 3 do not, and two
// empty lists do.
HRESULT ZELJovNewWallOnEdgeBuildTools::SetProfileArcRadiusData(ZELRawColldouble& radii, ZELListPtrZELFace& faces)
{
  return radii.Size() == faces.Size() ? S_OK : E_FAIL;
}

// Goes from the edges of the shape to the skin faces they touch in the folded part, then by label
// to the faces of the flat part. The result is either flatBody itself or a new body, so a caller
// must not change it as if it were its own.
ZELBody* ZELJovNewWallOnEdgeBuildTools::ComputeNecessaryBodyForMergeOperation(ZELBody_var shape, ZELListPtrZELFace& faces)
{
  if (!foldedBody || !flatBody || !shape) return nullptr;
  ZELListPtrZELCell touched, flat;
  for (ZELCell* const edge : CellsOf(shape, 1)) ZELSHMEdge(edge).GetFaces(foldedBody, ZELSmFirstSkin | ZELSmSecondSkin, touched);
  touched.RemoveDuplicates();
  for (ZELCell* const face : touched) ZELMfBRepServices::GetCellsOfSameLabel(face, foldedInput, flatInput, flat);
  flat.RemoveDuplicates();
  for (ZELCell* const face : flat) faces.Append(ZELFace_var(face).Get());
  // A folded part in one piece leaves nothing to choose, so the whole flat body is handed out.
  if (foldedBody->GetNumberOfDomains() <= 1) return flatBody.Get();

  ZELListPtrZELDomain sheets;
  for (ZELCell* const face : flat) flatBody->GetDomainsOf(face, sheets);
  sheets.RemoveDuplicates();
  // Gets just the domains with a touched face: of three sheets with one touched, that one. With no
  // touched face it stays empty.
  const ZELBody_var necessary = factory->CreateBody();
  for (ZELDomain* const sheet : sheets) necessary->AddDomain(sheet);
  return necessary.Get();
}

// Valid means that FindFoot finds an end of the profile in line with the edge; a closed profile,
// or one whose plane is not at right angles to the edge, gives 0.
unsigned char ZELJovNewWallOnEdgeBuildTools::AnalyzeValidityOfEdge(ZELISpecObject_var& edge, ZELISpecObject_var& profile)
{
  return FindFoot(edge, profile).has_value();
}

// The reason is written only where the other element ends at a corner of the opposite skin; the
// other failures leave it as the caller set it.
HRESULT ZELJovNewWallOnEdgeBuildTools::CheckIfOtherSideIsValidEdge(ZELISpecObject_var& edge, ZELISpecObject_var& other, int& reason)
{
  ZELListValZELISpecObject_var edges;
  if (!edge || !other) return E_FAIL;
  feature->GetEdgeList(edges);
  if (edges.Size() != 1) return S_OK;
  ZELBody_var ofEdge, ofOther;
  ZELSmModelTools::GetBodyFromSpec(edge, ofEdge);
  ZELSmModelTools::GetBodyFromSpec(other, ofOther);
  ZELMathPoint point;
  if (!ofEdge || !ofOther) return E_FAIL;
  if (GetIntersectionPoint(ofEdge, ofOther, point)) return S_OK;

  ZELIRSur_var support1, support2;
  ZELFace_var picked, side, linked;
  ZELMathDirection upwards, outwards;
  feature->GetCharacteristicFacesOfEdge(edge, support1, picked, upwards, support2, side, outwards);
  ZELListPtrZELCell common;
  if (!picked || !side || FAILED(ZELSmExtractTools::GetLinkedFace(picked, linked)) || !linked) return S_OK;
  // What the linked face and the side face share is the border across the thickness. Unless that
  // is exactly one cell there is nothing to compare with, and the other element passes.
  linked->GetCommonCells(side, 0, 1, common);
  if (common.Size() != 1) return S_OK;

  const ZELWire_var wire = OnlyWireOf(ofOther);
  ZELVertex_var first, last, corners[2];
  ZELMathPoint ends[2];
  if (!wire || FAILED(ZELEdge_var(common[1])->GetVertices(corners[0], corners[1])) || !corners[0] || !corners[1]) return E_FAIL;
  wire->GetExtremities(first, last);
  if (first) first->GetPoint(ends[0]);
  if (last) last->GetPoint(ends[1]);
  // Two ends against two corners make four distances; one below the resolution is enough to show
  // that the element touches the border of the opposite skin.
  for (const ZELMathPoint& end : ends)
    for (const ZELVertex_var& corner : corners)
      if (end.DistanceTo(PointOf(corner)) < resolution) {
        reason = 1;
        return E_FAIL;
      }
  return S_OK;
}

unsigned char ZELJovNewWallOnEdgeBuildTools::IsACylindricalFace(ZELFace_var& face)
{
  const std::unique_ptr<ZELSHMBaseSurface> surface(ZELSHMBaseFace(face).GetSurface());
  return surface && surface->IsCylindrical();
}

HRESULT ZELJovNewWallOnEdgeBuildTools::RetrieveFaceandEdgeData(ZELEdge_var& edge, ZELBody_var& body, ZELMathDirection& intoFace,
                                                               ZELMathVector& normal, ZELMathDirection& tangent)
{
  const ZELListPtrZELCell faces = FacesOf(body);
  if (!edge || faces.Size() == 0) return E_FAIL;
  const ZELFace_var face(faces[1]);
  short ofFace = 1, ofEdge = 1;
  body->GetOrientation(face, ofFace);
  ZELListPtrZELWire loops;
  face->GetLoops(loops);
  const auto loop = std::ranges::find_if(loops, [&](ZELWire* wire) { return wire->IsCellIn(edge); });
  if (loop == loops.end()) return E_FAIL;
  (*loop)->GetOrientation(edge, ofEdge);

  // The two orientations together tell whether the loop runs against the edge's own sense. With 1
  // for the face and -1 for the edge the product is -1: the edge is read at its end, and its
  // tangent is reversed.
  const int sense = ofFace * ofEdge;
  const ZELCrvParam place = sense == -1 ? edge->GetEndParam() : edge->GetStartParam();
  ZELMathPoint point;
  ZELMathVector along;
  edge->EvalPoint(place, point);
  edge->EvalTangent(place, along);
  ZELSHMBaseFace(face).GetNormal(point, normal);
  normal *= ofFace;
  tangent = along * sense;
  // The order of the factors counts: a normal (0, 0, 1) and a tangent (1, 0, 0) give (0, 1, 0), to
  // the left of the way round the loop, where the face lies.
  intoFace = normal ^ tangent;
  return S_OK;
}

// The result is in radians, but noAnswer without a feature, and 0 when the edge, its faces, the
// sketch or its body cannot be had. A caller has to sort these out before using it as an angle.
double ZELJovNewWallOnEdgeBuildTools::GetAngleBetweenNormalAndSketchPlane(ZELISpecObject_var element)
{
  constexpr double noAnswer = -2147467259.0;               // E_FAIL as a number
  ZELIRSur_var support1, support2;
  ZELFace_var face1, face2;
  ZELMathDirection upwards, outwards;
  ZELMathPoint start, end, place;
  ZELISpecObject_var edge;
  if (!feature) return noAnswer;
  feature->GetEdge(edge);
  if (!edge || FAILED(feature->GetCharacteristicFacesOfEdge(edge, support1, face1, upwards, support2, face2, outwards))) return 0;
  const ZELISketch_var sketch = element;
  if (!sketch) return 0;
  // Rounding can carry the product just past 1, where acos has no answer.
  const double cosine = std::clamp(ZELPlane_var(sketch->GetAxis())->GetMathPlane().GetNormal() * upwards, -1., 1.);
  if (std::abs(cosine) < resolution) return ZELPIBY2;

  feature->GetStartAndEndPointsOfEdge(edge, start, end);
  ZELMathPoint middle = Middle(start, end);
  double offset = 0, planeAngle = 0;
  // The vertices are compared with the place where the wall stands, so the middle first moves by
  // the offset of the reference plane.
  if (feature->HasReferencePlane() && SUCCEEDED(feature->ComputeReferencePlanePosition(offset, planeAngle, edge))) middle += outwards * offset;
  ZELBody_var drawn;
  ZELSmModelTools::GetBodyFromSpec(element, drawn);
  if (!drawn) return 0;
  ZELListPtrZELCell vertices = CellsOf(drawn, 0);
  const bool leansInwards = std::ranges::any_of(vertices, [&](ZELCell* vertex) {
    vertex->GetPoint(place);
    return (place - middle) * upwards > resolution && (middle - place) * outwards > resolution;
  });
  const double angle = std::acos(cosine);
  // The sense of the sketch's normal drops out: leaning inwards gives 60 degrees both for a cosine
  // of 0.5 (acos is 60) and for -0.5 (acos is 120, taken from 180). Leaning outwards gives 120 for
  // both.
  return (cosine > 0) == leansInwards ? angle : ZELPI - angle;
}

// Looks at the first domain of the profile only; if that is missing or no wire, the answer is 0.
unsigned char ZELJovNewWallOnEdgeBuildTools::CheckArcInProfile()
{
  ZELISpecObject_var profile;
  if (!feature || FAILED(feature->GetWallProfile(profile))) return 0;
  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
  const ZELWire_var wire = drawn ? drawn->GetDomain(1) : nullptr;
  for (int position = 1; wire && position <= wire->GetNumberOfEdges(); ++position)
    if (IsEdgeAnArc(wire->GetEdge(position))) return 1;
  return 0;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CheckForModifiedCellsFromJournal(ZELCell_var& cell, ZELCell_var& modified)
{
  if (!cell || !arcJournal) return E_FAIL;
  ZELListPtrZELHVTJournalItem reports;
  arcJournal->SearchReportsAbout(cell, reports);
  for (const ZELHVTJournalItem* const report : reports) {
    const ZELListPtrZELGeometry &firsts = report->GetFirstObjs(), &lasts = report->GetLastObjs();
    // A single result that differs from its origin is wanted: a cell that was split in two,
    // deleted or kept as it was is passed over. A report without any origin counts too.
    if (lasts.Size() != 1 || (firsts.Size() && firsts[1] == lasts[1])) continue;
    modified = ZELCell_var(lasts[1]);
    break;
  }
  return modified ? S_OK : E_FAIL;
}

// The edge must be the sole origin in a report with a sole result. Without a journal the list of
// reports stays empty and the answer is 0.
unsigned char ZELJovNewWallOnEdgeBuildTools::CheckIfEdgeHasExtrapolated(ZELEdge_var& edge)
{
  ZELListPtrZELHVTJournalItem reports;
  if (edge && arcJournal) arcJournal->SearchReportsAbout(edge, reports);
  return std::ranges::any_of(reports, [&](const ZELHVTJournalItem* report) {
    return report->GetFirstObjs().Size() == 1 && report->GetLastObjs().Size() == 1 && report->GetFirstObjs()[1] == edge.Get();
  });
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CheckEdgeToRemoveFromDomainsToAssemble(ZELEdge_var& edge)
{
  for (int position = 1; edge && position <= workBodies.Size(); ++position) {
    if (!workBodies[position]) continue;
    const ZELListPtrZELCell edges = CellsOf(workBodies[position], 1);
    // Each body met on the way has to consist of a single edge; one with more, or with none, ends
    // the search even if the edge sought comes later.
    if (edges.Size() != 1) return E_FAIL;
    if (edges[1] != edge.Get()) continue;
    workBodies.RemovePosition(position);
    return S_OK;
  }
  return E_FAIL;
}
