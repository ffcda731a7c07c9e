/*
 * Replaces a wall on several edges by one sketch-based wall for each edge, with tangent walls
 * where the old feature had lengthened the part. Explode frames the run: after Initialize,
 * CreateFeatures builds the old shape and two grown variants, describes the strips, makes the
 * tangent walls, and then the walls that stand on edges of the sheet. New objects are noted in one
 * shared record and finished walls in a list. Success keeps the record, while failure undoes it
 * and empties the list. Helpers that create something therefore rely on Explode having begun the
 * record.
 */
#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/feature/SheetBorder.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/PickedPlaces.h"
#include "foundation/src/SheetEdge.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJov_Factory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELPrtDocument.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELISketch.h"

using Wall = ZELIJovNewWallOnEdge;

namespace {

// Null for no face as well as for several. The callers read that differently: no extension, no
// grown variant to compare, or a wall that cannot be separated.
ZELFace_var SingleFaceOf(const ZELBody_var& skin)
{
  const ZELListPtrZELCell faces = FacesOf(skin);
  return ZELFace_var(faces.Size() == 1 ? faces[1] : nullptr);
}

// That of a strip that begins at a line: parallel to it, and not on it.
ZELEdge_var FindFarEdge(const ZELFace_var& strip, const ZELEdge_var& line)
{
  ZELEdge_var found;
  ZELMathVector along, tangent;
  line->EvalTangent(line->GetParam(), along);
  double farthest = 0;
  for (ZELCell* const cell : CellsOf(strip, 1)) {
    const ZELEdge_var edge(cell);
    edge->EvalTangent(edge->GetParam(), tangent);
    // Starts at 0 so that an edge that cannot be measured is passed over, just like the line
    // itself at distance 0.
    double distance = 0;
    ZELJovNewWallOnEdgeExplode::GetMinDistBetweenEdges(line, edge, distance);
    // With parallel edges at 0 and 5 the one at 5 wins; edges across the strip are dropped by
    // their direction.
    if (!tangent.IsParallel(along) || distance <= farthest) continue;
    farthest = distance;
    found = edge;
  }
  return found;
}

}

// Measures from one end of the second edge to the endless line through the first, which suits
// parallel edges. For a first edge from (0,0,0) to (10,0,0) and a second from (20,3,0) to (30,3,0)
// it gives 3, although the edges themselves are further apart.
HRESULT ZELJovNewWallOnEdgeExplode::GetMinDistBetweenEdges(ZELEdge_var first, ZELEdge_var second, double& distance)
{
  if (!first || !second) return E_FAIL;
  ZELVertex_var start, end, point;
  if (FAILED(first->GetVertices(start, end)) || FAILED(second->GetVertices(&point, nullptr)) || !start || !end || !point) return E_FAIL;
  distance = ZELMathLine(PointOf(start), PointOf(end)).DistanceTo(PointOf(point));
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeExplode::Initialize()
{
  // Without a feature the container is null, and so is the holder tested below.
  container = feature ? feature->GetFeatContainer() : nullptr;
  const ZELIPrtContainer_var holder = container;
  if (!holder) return E_FAIL;
  part = holder->GetPart();
  geometry = holder->GetGeometricContainer();
  factory = container;
  // The later steps use these three without testing them again.
  return part && geometry && factory ? S_OK : E_FAIL;
}

HRESULT ZELJovNewWallOnEdgeExplode::GetExplodedFeatures(ZELListValZELISpecObject_var& features) const
{
  // After a failed Explode this list is empty.
  features = exploded;
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeExplode::Fail(const char* key) const
{
  return ZELJovFail(feature, key, kNewWallOnEdgeErrors);
}

HRESULT ZELJovNewWallOnEdgeExplode::Explode()
{
  if (const HRESULT status = Initialize(); FAILED(status)) return status;
  const ZELIShapeFeatureBody_var place = feature;
  // Tested before the record begins, so there is nothing to undo yet.
  if (!ZELIJovNewWallOnEdge_var(feature) || !place || !place->GetFeature()) return E_FAIL;

  HRESULT status;
  try {
    // Taken from the old feature before new walls exist, and used once they are finished.
    const PickedPlaces picked(feature);
    // Has to come before CreateFeatures, whose helpers add to the record.
    status = made.Begin(place->GetFeature());
    if (SUCCEEDED(status)) status = CreateFeatures();
    // The question comes before the move, so a refusal still takes the way through Undo with
    // nothing moved.
    if (SUCCEEDED(status) && !picked.CanMoveTo(exploded)) status = Fail("ZELJovNewWallOnEdgeError_Touching");
    if (SUCCEEDED(status)) picked.MoveTo(exploded);
  }
  catch (const ZELError_var& error) {
    // An exception becomes a status here, so that it leads to the same cleaning up as a returned
    // failure.
    status = ZELError::GetReturn(2, error);
  }
  if (SUCCEEDED(status)) return made.Keep(), status;
  // A new wall that cannot be built goes away: its reason is told of the old one.
  if (const ZELMfErrUpdate_var error = ZELError::ZELGetLastError(status)) error->SetAssociatedFeature(feature);
  // Comes after the error was given to the old feature, since the wall it was raised on may go
  // away here.
  made.Undo();
  // The walls listed here were undone.
  exploded.RemoveAll();
  return status;
}

HRESULT ZELJovNewWallOnEdgeExplode::CreateFeatures()
{
  const ZELIJovNewWallOnEdge_var old = feature;
  ZELListValZELISpecObject_var edges;
  old->GetEdgeList(edges);
  if (edges.Size() < 2) return Fail("ZELJovNewWallOnEdgeError_OneWall");
  Wall::ZELSmNewWallOnEdgeType type = Wall::Automatic;
  old->GetType(type);
  old->GetThickness(thickness);
  // The type is checked before the costly builds. The thickness read above serves later as a
  // length to compare with, when corners are cut and outlines follow the values.
  if (type == Wall::SketchBased) return Fail("ZELJovNewWallOnEdgeError_NotSeparable");

  // The old walls as they are, in a slightly thicker sheet, and with a slightly larger radius.
  constexpr char kFolded[] = "ZELJov_NewWallOnEdge_ExtFD";
  // Comparing the variants with the plain build shows how fast a corner moves: one that shifts by
  // half of kGrowth has the rate 0.5 for that value. The thickness and the radius grow in separate
  // builds, so that their effects stay apart.
  ZELJovNewWallOnEdge builder(container, old.Get(), kFolded), grown[] = {{container, old.Get(), kFolded}, {container, old.Get(), kFolded}};
  grown[0].SetGrowth(kGrowth, 0);
  grown[1].SetGrowth(0, kGrowth);
  for (ZELJovNewWallOnEdge* const each : {&grown[0], &grown[1], &builder}) {
    each->SetExplodeMode(1);
    // Only a failure of the plain build ends the run. Without a usable variant the outline merely
    // does not follow that value.
    HRESULT status = each->Initialize();
    if (SUCCEEDED(status)) status = each->BuildShape(0);
    if (FAILED(status) && each == &builder) return status;
  }
  std::vector<OldWall> walls;
  ZELListPtrZELCell extensions;
  for (const EdgeStrip& strip : builder.GetStrips()) {
    OldWall& wall = walls.emplace_back();
    if (const HRESULT status = Describe(strip, wall, extensions); FAILED(status)) return status;
    const ZELJovNewWallOnEdgeDataMembers& values = *builder.GetBuildTools()->GetData(strip.number);
    // The plane of the skin through the old edge. FollowValues later measures from it whether the
    // new edge lies on the other skin.
    wall.skin = ZELMathPlane(values.start, values.upwards);
    // Strips are matched by their order, so a variant counts only with the same number of them.
    // The current wall is already in the list: for the third strip the size is 3 and the index 2.
    for (const int value : {0, 1})
      if (grown[value].GetStrips().size() == builder.GetStrips().size())
        wall.grown[value] = SingleFaceOf(grown[value].GetStrips()[walls.size() - 1].wall);
  }

  // Comes before the walls on edges, because a wall on a lengthened part stands on the far edge,
  // which these tangent walls bring into the sheet.
  if (const HRESULT status = CreateTangentWalls(extensions); FAILED(status)) return status;
  for (std::size_t index = 0; index < walls.size(); ++index) {
    // Read anew for each wall, so that what earlier walls changed in the input is seen.
    const SheetBorder sheet(GetSupport());
    const ZELEdge_var& farEdge = walls[index].farEdge;
    // On a lengthened part the old reference is no longer where the wall begins, so an edge is
    // sought along the far line. Otherwise the reference still leads to it.
    ZELEdge_var edge = farEdge ? FindEdgeAlong(sheet, farEdge) : ZELEdge_var(sheet.GetEnd(builder.GetStrips()[index].reference).edge);
    if (!edge) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");
    // The edge found may lie on either skin; the place of the wall decides between it and its
    // partner. No result here means that the wall stands on neither.
    edge = FindEdge(sheet, edge, walls[index].face);
    if (!edge) return Fail("ZELJovNewWallOnEdgeError_NotSeparable");
    ZELISpecObject_var wall;
    if (const HRESULT status = CreateWallOnEdge(edge, walls[index], wall); FAILED(status)) return status;
  }
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeExplode::Describe(const EdgeStrip& strip, OldWall& wall, ZELListPtrZELCell& extensions)
{
  const ZELFace_var extension = SingleFaceOf(strip.extension);
  if (strip.parts.empty()) wall.face = SingleFaceOf(strip.wall);               // else a profile draws more than that
  // A single planar face is needed, as the new wall is drawn in one sketch.
  if (!wall.face || !PlaneOf(wall.face)) return Fail("ZELJovNewWallOnEdgeError_NotSeparable");
  const ZELIJovNewWallOnEdge_var old = feature;
  ZELMathPoint start, end;
  if (const HRESULT status = old->GetStartAndEndPointsOfEdge(strip.reference, start, end); FAILED(status)) return status;
  // Compared later with the direction out of the sheet to choose the material side.
  wall.intoSheet = NormalOf(strip.wall, wall.face);
  wall.fromStartToEnd = end - start;
  wall.corners = strip.GetCorners();
  // Here farEdge stays null, which later tells that the wall stands on the reference itself.
  if (!extension) return S_OK;
  extensions.Append(extension.Get());
  wall.farEdge = FindFarEdge(extension, EdgeOf(strip.reference));
  const ZELISpecObject_var edge = SheetEdge::FindAsMade(strip.reference);
  if (!wall.farEdge || !edge) return Fail("ZELJovNewWallOnEdgeError_NotSeparable");
  // The record is there for undoing, the second list for DrawStrip, which ties the outline of the
  // strip to these edges.
  made.Add(edge);
  lengthened.Append(edge);
  return S_OK;
}

// The edge of the part's end above which the wall rises, or in whose plane it lies. A wall beside the part's plane has none.
ZELEdge_var ZELJovNewWallOnEdgeExplode::FindEdge(const SheetBorder& sheet, ZELIn<ZELCell> edge, const ZELFace_var& face) const
{
  const SheetBorder::End end = sheet.GetEnd(edge);
  ZELCell* const partner = end.edge ? sheet.GetPartner(end) : nullptr;
  // Without an edge on the opposite skin there is no direction through the sheet to judge by.
  if (!partner) return nullptr;
  const ZELMathPoint own = PointOf(end.edge), other = PointOf(partner), centre = PointOf(face);
  const ZELMathPlane plane = PlaneOf(face)->GetMathPlane();
  const double tolerance = ZELGetDefaultTolerance().GetLength();
  // Points through the sheet, from the partner to the edge's own side.
  const ZELMathDirection through = own - other;
  // A wall that is not parallel to the sheet goes to the side on which its centre lies. With the
  // own edge at height 2 and the partner at 0, a centre at 20 gives 18 and the own edge; one at
  // -10 gives -12 and the partner.
  if (!plane.GetNormal().IsParallel(through)) return ZELEdge_var((centre - own) * through > 0 ? end.edge : partner);
  // A wall parallel to the sheet has to lie in the plane of one of the two edges. With the edges
  // at 2 and 0, a plane at 5 fits neither and gives null.
  if (std::abs(plane.DistanceTo(own)) < tolerance) return ZELEdge_var(end.edge);
  return std::abs(plane.DistanceTo(other)) < tolerance ? ZELEdge_var(partner) : nullptr;
}

// The line may be longer than the edge: earlier bends can have taken corners away.
ZELEdge_var ZELJovNewWallOnEdgeExplode::FindEdgeAlong(const SheetBorder& sheet, const ZELEdge_var& line) const
{
  ZELMathPoint middle = PointOf(line);
  ZELListPtrZELCell edges;
  // Without a body the list stays empty and the result is null.
  if (sheet.body) sheet.body->GetAllCells(edges, 1);
  for (ZELCell* const cell : edges) {
    const ZELEdge_var edge(cell);
    ZELVertex_var start, end;
    if (FAILED(edge->GetVertices(start, end)) || !start || !end) continue;
    const ZELMathPoint first = PointOf(start), last = PointOf(end);
    const ZELMathVector along = last - first;
    // The product is not divided by the length, so it is compared with the squared length: on an
    // edge 10 long, a point 4 along gives 40 in a range from 0 to 100.
    const double tolerance = ZELGetDefaultTolerance().GetLength(), place = (middle - first) * along;
    // The length is tested first, as two equal points make no line to measure from.
    if (along.Norm() < tolerance || place < 0 || place > along.SquareNorm() || ZELMathLine(first, last).DistanceTo(middle) > tolerance) continue;
    // An edge on the line counts only if it belongs to an end of the sheet; the search goes on
    // otherwise.
    if (sheet.GetEnd(cell).edge) return edge;
  }
  return nullptr;
}

HRESULT ZELJovNewWallOnEdgeExplode::CreateWallOnEdge(const ZELEdge_var& edge, const OldWall& before, ZELISpecObject_var& wall)
{
  const SheetBorder sheet(GetSupport());
  const SheetBorder::End end = sheet.GetEnd(ZELIn<ZELCell>(edge));
  const ZELISpecObject_var reference = FeaturizeCell(edge), side = FeaturizeCell(end.side);
  // Both are needed further down, so their absence ends the method before a sketch or wall exists.
  if (!reference || !side) return E_FAIL;
  ZELMathVector outwards;
  ZELMathPoint place = PointOf(edge);
  if (const HRESULT status = ZELSmNewTopoTools().GetVectorInverseMatter(ZELFace_var(end.side), place, sheet.body, outwards); FAILED(status))
    return status;

  ZELISpecObject_var sketch;
  if (const HRESULT status = CreateSketch(before.face, edge, sketch); FAILED(status)) return status;
  wall = factory->CreateNewWallOnEdge(part);
  const ZELIJovNewWallOnEdge_var values = wall;
  if (!values) return E_FAIL;
  // Recorded before the settings, so a failure in the chain below can still be undone.
  made.Add(wall);

  // From here a step runs only if those before it succeeded. The edge is set before the parameters
  // are copied, because copying the bend ends asks the new wall for the ends of that edge.
  HRESULT status = values->SetType(Wall::SketchBased);
  if (SUCCEEDED(status)) status = values->SetWallProfile(sketch);
  if (SUCCEEDED(status)) status = values->SetEdge(reference);
  // A product of 1 gives 1, and -1 gives -1. The small bound keeps a product that is zero but for
  // rounding on the side of -1.
  if (SUCCEEDED(status)) status = values->SetMaterialDir(before.intoSheet * outwards > 1e-6 ? 1 : -1);
  if (SUCCEEDED(status)) status = CopyParameters(wall, reference, before);
  if (SUCCEEDED(status)) status = values->UpdateFromReferencePlane();
  // The plane is derived from the sketch as it was drawn, and then becomes its support.
  if (SUCCEEDED(status)) status = CreatePlane(wall, sketch, reference, side);
  if (SUCCEEDED(status)) status = FollowValues(wall, sketch, edge, before);
  if (FAILED(status)) return status;
  // The outline is complete by now, so the warning is given for a wall whose settings all
  // succeeded.
  WarnOfLostElements(sketch);
  return Finish(wall, sketch);
}

// Where the old wall lay on an element, or ended at one, the new one has a fixed outline.
void ZELJovNewWallOnEdgeExplode::WarnOfLostElements(const ZELISketch_var& outline) const
{
  const ZELIJovNewWallOnEdge_var old = feature;
  ZELISpecObject_var plane, height, width1, width2;
  // The plane is asked for just with the automatic type; otherwise it stays null and the loop
  // passes over it.
  if (old->IsAutomaticType()) old->GetPlaneSupport(plane);
  old->GetHeightLimit(height);
  old->GetWidthLimit(width1, 1);
  old->GetWidthLimit(width2, 2);
  for (const ZELISpecObject_var& element : {plane, height, width1, width2})
    if (element)
      outline->WarnUntilRedrawn(ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, "NoLongerFollows", {ZELSpecNameOf(ZELMfMakerOf(element))}));
}

// Also when it is that of a two-way clearance, which then follows the part.
bool ZELJovNewWallOnEdgeExplode::HasRadiusOfPart() const
{
  const ZELIJovNewWallOnEdge_var old = feature;
  ZELISpecObject_var radius, clearance, standard;
  int type = Wall::NoClearance;
  old->GetClearanceType(type);
  // Other clearance types answer by the flag of the radius. A two-way clearance may tie the radius
  // to itself by a relation, which the steps below follow.
  if (type != Wall::BiDir) return ZELISmManageKFactor_var(feature)->IsRadiusSetToStandard();
  old->GetBendRadiusParm(radius);
  old->GetClearanceParm(clearance);
  ZELSmSMParameters(feature).GetDefaultRadiusParm(standard);
  const auto follows = [](const ZELISpecObject_var& value, const ZELISpecObject_var& source) {
    // A relation that is switched off does not count, even if it links the two.
    return std::ranges::any_of(ZELSmPwuParm({}, value).GetInternalRelations(), [&](const ZELIPwuRelation_var& relation) {
      return relation->IsActive() && ZELSmPwuRelation(relation).IsRelationLinkToParm(source);
    });
  };
  // The chain needs both links, from radius to clearance and from clearance to the part's default.
  // If the clearance has a number of its own, the answer is false and CopyParameters writes the
  // radius as a number.
  return follows(radius, clearance) && follows(clearance, standard);
}

// What follows the part goes on to do so.
HRESULT ZELJovNewWallOnEdgeExplode::CopyParameters(const ZELISpecObject_var& wall, const ZELISpecObject_var& edge, const OldWall& before)
{
  const ZELIJovNewWallOnEdge_var old = feature, values = wall;
  const ZELISmManageKFactor_var to = wall;
  if (!to) return E_FAIL;
  HRESULT status = values->SetWithBend(old->IsWithBend());
  // Needs the edge to be set already, since it reads its ends through the new wall.
  if (SUCCEEDED(status)) status = SetBendExtrimityType(wall, edge, before);
  if (SUCCEEDED(status)) status = values->SetClearanceType(Wall::NoClearance, 1);
  // The getter's result is assigned within the condition, so a radius that cannot be read fails
  // the whole copy. A radius that follows the part is not read, and the new wall keeps its
  // standard one.
  if (double radius; SUCCEEDED(status) && !HasRadiusOfPart() && SUCCEEDED(status = old->GetBendRadius(radius))) {
    // The standard is switched off before the own value is set.
    to->DeactivateStandardRadius();
    status = to->SetKFactorRadius(radius);
  }
  if (SUCCEEDED(status)) status = ZELJovCopyFlatLength(feature, wall);
  // An offset that cannot be read is skipped without failing; one that cannot be set ends the
  // copying.
  for (const short side : {1, 2})
    if (double offset; SUCCEEDED(status) && SUCCEEDED(old->GetWidthOffset(offset, side))) status = values->SetWidthOffset(offset, side);
  int extrapolation;
  old->GetSupportExtrapolType(extrapolation);
  return FAILED(status) ? status : values->SetSupportExtrapolType(extrapolation);
}

// Two bends that meet end there, and the part loses its corner. With single walls it is the first one that takes it: by a relief without
// depth, as wide as the corner.
HRESULT ZELJovNewWallOnEdgeExplode::CutCorner(const ZELISpecObject_var& bendEnd, const ZELMathPoint& corner, const ZELMathPoint& start,
                                              const ZELMathPoint& end) const
{
  const ZELISmBendExtremityManageParam_var type = bendEnd;
  // How far the edge runs past the corner towards its end: with the end at 100 and the corner at
  // 97 it is 3. Zero or less means that the bend has nothing to give up.
  const double beyond = (end - corner) * ZELMathDirection(end - start);
  if (beyond < ZELGetDefaultTolerance().GetLength()) return type->SetType(ZELSmBendEnd::Minimum);
  // By Pythagoras, what remains of the corner's distance to the edge once the thickness is taken
  // off. A distance of 5 and a thickness of 2 leave 25 - 4 = 21, still squared.
  const double toEdge = ZELMathLine(start, end).DistanceTo(corner), depthSquare = toEdge * toEdge - thickness * thickness;
  // With 3 beyond and 21 from above, the second term is (9 + 21) / 6 = 5 and wins over 3. It wins
  // whenever the squared depth exceeds the square of what lies beyond.
  const double width = std::max(beyond, (beyond * beyond + depthSquare) / (2 * beyond));   // an obtuse corner is widest where the bend begins
  const ZELISmBendExtremityRelief2L_var relief = bendEnd;
  HRESULT status = type->SetType(ZELSmBendEnd::SquareRelief);
  if (SUCCEEDED(status)) status = relief->SetRadialLength(0);
  // Rounds up to a whole number that is larger than the width itself: 5 and 5.3 both become 6.
  return FAILED(status) ? status : relief->SetAxialLength(std::floor(width) + 1);
}

// Where the bend met that of a neighbour, what was chosen for its end had no effect.
HRESULT ZELJovNewWallOnEdgeExplode::SetBendExtrimityType(const ZELISpecObject_var& wall, const ZELISpecObject_var& edge, const OldWall& before)
{
  const ZELIJovNewWallOnEdge_var old = feature, values = wall;
  ZELListValZELISpecObject_var from, to;
  // Where either wall lacks two bend ends there is nothing to carry over, which is no failure.
  if (FAILED(old->GetBendExtremities(from)) || FAILED(values->GetBendExtremities(to)) || from.Size() < 2 || to.Size() < 2) return S_OK;
  ZELMathPoint start, end;
  if (const HRESULT status = values->GetStartAndEndPointsOfEdge(edge, start, end); FAILED(status)) return status;
  // The new edge may run against the old one. Swapping the old ends then makes number 1 mean the
  // same place on both walls.
  if ((end - start) * before.fromStartToEnd < 0) std::swap(from[1], from[2]);
  using Relief = ZELISmBendExtremityRelief2L;
  for (const int number : {1, 2}) {
    const ZELISmBendExtremityManageParam_var source = from[number], target = to[number];
    // A corner belongs to end 2 if it lies past the middle in the direction of the edge. On an
    // edge from 0 to 100, a corner at 97 is that of end 2 and one at 3 that of end 1.
    const auto isHere = [&](const ZELMathPoint& corner) { return ((corner - Middle(start, end)) * (end - start) > 0) == (number == 2); };
    if (const auto corner = std::ranges::find_if(before.corners, isHere); corner != before.corners.end()) {
      // For end 1 the points are exchanged, because CutCorner measures outwards, towards the point
      // it gets last.
      const HRESULT status = number == 1 ? CutCorner(to[1], *corner, end, start) : CutCorner(to[2], *corner, start, end);
      if (FAILED(status)) return status;
      // A corner settles this end, so the old type and lengths are not copied over it.
      continue;
    }
    // A standard type is left alone and goes on following the part.
    if (!source->IsTypeStandard(1))
      if (const HRESULT status = target->SetType(source->GetType()); FAILED(status)) return status;
    // Takes the getter and setter as member pointers, so that both lengths of a relief go through
    // the same test.
    const auto copy = [&](HRESULT (Relief::*get)(ZELISpecObject_var&), HRESULT (Relief::*set)(const double&)) {
      const ZELISmBendExtremityRelief2L_var relief = from[number], made = to[number];
      ZELISpecObject_var length, driving;
      ZELListValZELISpecObject_var relations;
      ((*relief).*get)(length);
      ZELSmPwuParm({}, length).GetRelationsOnParm(relations, driving);
      // A length driven by an internal relation follows the part. Writing its present value into
      // the new wall would freeze it, so it is left out.
      const bool followsPart = driving && ZELSmPwuRelation(driving).IsInternalRelation();
      if (const ZELIParmAsStored_var value = length; value && !followsPart) ((*made).*set)(value->GetStoredValue());
    };
    copy(&Relief::GetRadialLengthParm, &Relief::SetRadialLength);
    copy(&Relief::GetAxialLengthParm, &Relief::SetAxialLength);
  }
  return S_OK;
}

ZELISpecObject_var ZELJovNewWallOnEdgeExplode::GetSupport() const
{
  // Asked for at each use and not kept, as the input of the feature can change while walls are
  // made.
  return ZELMfResult::InputOf(feature, ZELMfView::Folded);
}

ZELISpecObject_var ZELJovNewWallOnEdgeExplode::FeaturizeCell(ZELIn<ZELCell> cell)
{
  const ZELIGeometricalElement_var support = GetSupport();
  // A null cell, a missing support or a cell that cannot be decoded all end in a null result,
  // which the callers that depend on it test.
  const ZELIFeaturize_var picked = cell && support ? ZELBRepDecode(cell, support) : nullptr;
  const ZELISpecObject_var reference = picked ? picked->Featurize(MfPermanentBody) : nullptr;
  // The reference is an object of its own and has to go away too if the run fails.
  if (reference) made.Add(reference);
  return reference;
}

HRESULT ZELJovNewWallOnEdgeExplode::UpdateSpec(const ZELISpecObject_var& object) const
{
  try {
    // A missing object counts as a failure here, so callers may pass on what they got without
    // testing it.
    return object ? object->Update() : E_FAIL;
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

HRESULT ZELJovNewWallOnEdgeExplode::Finish(const ZELISpecObject_var& wall, const ZELISketch_var& sketch)
{
  // The wall is made current before its update, and it enters the list of results after that has
  // succeeded.
  ZELIPrtPart_var(part)->SetCurrentFeature(wall);
  if (const HRESULT status = UpdateSpec(wall); FAILED(status)) return status;
  exploded.Append(wall);
  int constrained = 1;
  sketch->GetStatus(constrained);
  // Any status other than 4 brings a warning on the wall, including the initial 1 if the sketch
  // reports nothing. The wall is kept and the run goes on.
  if (constrained != 4) ZELMfWarn(wall, ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, "NewWOEUnderCstSketchDuringExplode"));
  return S_OK;
}
