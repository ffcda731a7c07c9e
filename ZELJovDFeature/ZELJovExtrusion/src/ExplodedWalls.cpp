// The straight legs of an exploded extrusion, as walls.
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionExploder.h"
#include "foundation/src/PlaneDrawing.h"
#include "foundation/src/SheetEdge.h"
#include "interfaces/ZELIJovInternalWallOnEdge.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELVisibility.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"

// The wall's sketch lies on the side of the sheet on which the profile was drawn: there it stays when the part gets thicker.
HRESULT ZELJovExtrusionExploder::CreateWall(Leg& leg)
{
  const ZELPlane_var plane = leg.face->GetSurface()->GetSupport();
  ZELMathVector first, second;
  plane->GetMathPlane().GetDirections(first, second);
  const ZELMathVector normal = first ^ second;
  // The vector to the drawn side is projected on the plane's normal, with a quarter of the
  // thickness as tolerance. With a thickness of 2 the limit is -0.5: a projection of -1 gives side
  // -1, while 0 or 1 gives side 1, so a projection near zero counts as the positive side.
  const int side = normal * FindDrawnSide(leg) < -thickness / 4 ? -1 : 1;
  PlaneDrawing drawing(extrusion->GetFeatContainer(), plane->GetMathPlane().GetOrigin() + normal * (side * thickness / 2), first, second);
  // Logged before the first step that can fail, so the log already holds the sketch if an edge
  // cannot be drawn.
  log.Add(drawing.GetSketch());
  // The gains are handed over before the edges are drawn and constrained. Each one lengthens the
  // leg at the end of its corner.
  for (const auto& [corner, length] : FindGains(leg)) drawing.Stretch(corner.GetEnd(), corner.ahead * length);
  for (ZELCell* const edge : CellsOf(leg.face, 1))
    if (!drawing.Draw(*ZELEdge_var(edge))) return FailOnExtrusion("ZELJovExtrusion_ERR_008");
  drawing.Constrain();

  leg.feature = factory->CreateWall(wholePart, 0);
  if (!leg.feature) return E_FAIL;
  log.Add(leg.feature);
  explodedFeatures.Append(leg.feature);
  const ZELIJov_Wall_var wall = leg.feature;
  wall->SetPosition(ZELIJov_Wall::OnSkin);
  wall->SetProfile(drawing.GetSketch());
  // The sketch was moved half a thickness off the leg's plane, so the material must grow back
  // through that plane. With a thickness of 2 and side 1, the sketch lies at +1 and the wall fills
  // the space from +1 to -1.
  wall->SetMaterialDir(-side);
  return Insert(leg.feature);
}

// How far a leg reaches from an edge in this direction.
static double LengthFrom(const ZELFace_var& face, const ZELMathVector& direction)
{
  // Takes the length of the first edge that is more than 60 degrees off the direction (cosine
  // below 0.5). On a leg of 100 by 40, a direction along the 100 gives 40. The face needs straight
  // edges and at least one that runs across, because the search result is used without a test.
  ZELListPtrZELCell edges = CellsOf(face, 1);
  const auto runsAcross = [&](ZELCell* edge) {
    return std::abs(ZELMathVector(ZELLine_var(ZELEdge_var(edge)->GetCurve())->GetDirection()) * direction) < 0.5;
  };
  const auto along = std::ranges::find_if(edges, runsAcross);
  return ZELEdge_var(*along)->GetLength();
}

// Makes the wall with the settings that both kinds of leg share; the callers refine it afterwards
// and then call Outline. The angle is in degrees, and 180 means that the wall goes straight on.
HRESULT ZELJovExtrusionExploder::AddWallOnEdge(Leg& leg, const ZELISpecObject_var& edge, double angle, double length)
{
  leg.feature = factory->CreateNewWallOnEdge(wholePart);
  const ZELIJovNewWallOnEdge_var wall = leg.feature;
  if (!wall) return E_FAIL;
  log.Add(leg.feature);
  explodedFeatures.Append(leg.feature);
  if (const HRESULT status = wall->SetEdge(edge); FAILED(status)) return status;

  // New walls begin with the designer's defaults, which must not change the sheet.
  wall->SetType(ZELIJovNewWallOnEdge::Automatic);
  wall->SetOrientationType(ZELIJovNewWallOnEdge::ByAngle);
  wall->SetClearanceType(ZELIJovNewWallOnEdge::NoClearance, 1);
  // Both ends start flush with the edge. CreateWallOnPlate writes its own offsets later, so they
  // must not be set before this call.
  for (const short end : {1, 2}) wall->SetWidthOffset(0, end);
  // At 180 degrees there is nothing to bend, so the wall is made without one.
  wall->SetWithBend(angle < 180);
  if (const HRESULT status = wall->SetAngle(angle); FAILED(status)) return status;
  ZELISpecObject_var parameter;
  wall->GetLengthParm(parameter);
  // The parameter takes a thousandth of the length: 25 is written as 0.025.
  return ZELIPwuParm_var(parameter)->Valuate(length / 1000);
}

// The wall gets its present outline as a hidden sketch. The sketch hangs on the wall's edge, and goes with it.
HRESULT ZELJovExtrusionExploder::Outline(const Leg& leg, const ZELISpecObject_var& edge)
{
  // The preview shows the wall as it is set now, so length, angle, offsets and radius must be
  // final before this method is called.
  ZELBody_var drawn;
  if (const HRESULT status = ZELIJovInternalWallOnEdge_var(leg.feature)->GetPreviewWallShapeBody(drawn); FAILED(status)) return status;
  const ZELJovWorkingBody outline(drawn);
  ZELMathVector first, second;
  ZELPlane_var(leg.face->GetSurface()->GetSupport())->GetMathPlane().GetDirections(first, second);
  const PlaneDrawing drawing(extrusion->GetFeatContainer(), PointOf(CellsOf(outline, 0)[1]), first, second);
  const ZELISpecObject_var sketch = drawing.GetSketch();
  log.Add(sketch);
  const ZELISpecObject_var part = ZELMfResult::InputOf(leg.feature, ZELMfView::Folded);
  if (leg.partEdge) {                                      // stays as wide as it was
    for (ZELCell* const line : CellsOf(outline, 1)) drawing.Draw(*ZELEdge_var(line));
    drawing.Constrain();
  }
  else {
    const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(edge)->GetCells(part));
    // A wall behind a bend is drawn in relation to the first cell of its edge, as found in the
    // shape that the wall builds on.
    if (const HRESULT status = drawing.DrawWall(CellsOf(outline, 1), part, ZELEdge_var((*cells)[1])); FAILED(status)) return status;
  }

  SheetEdge place;
  if (const HRESULT status = place.Find(part, edge); FAILED(status)) return status;
  const ZELISpecObject_var side = ZELIFeaturize_var(place.side)->Featurize(MfPermanentBody);
  const ZELISpecObject_var plane = SheetEdge::CreatePlane(edge, side, first ^ second);
  if (!plane) return E_FAIL;
  for (const ZELISpecObject_var& helper : {side, plane}) ZELINewDescendants_var(leg.feature)->Append(helper);
  for (const ZELIGraphicProperties_var hidden : {plane, sketch}) hidden->SetShowMode(0);
  // The plane is updated before the sketch is laid on it, so that the sketch gets a computed
  // support.
  plane->Update();
  if (const HRESULT status = ZELISketch_var(sketch)->SetSupport(plane); FAILED(status)) return status;

  const ZELIJovNewWallOnEdge_var wall = leg.feature;
  // The type changes only now, because the outline above was read from the automatic wall.
  wall->SetType(ZELIJovNewWallOnEdge::SketchBased);
  if (const HRESULT status = wall->SetWallProfile(sketch); FAILED(status)) return status;
  return wall->UpdateFromReferencePlane();
}

// The plate goes on, as far and as wide as the leg.
HRESULT ZELJovExtrusionExploder::CreateWallOnPlate(Leg& leg)
{
  // The input of the extrusion is the part before the extrusion was added, so the edge found there
  // belongs to the plate.
  const ZELISpecObject_var part = ZELMfResult::InputOf(extrusion, ZELMfView::Folded);
  const ZELISpecObject_var edge = ZELIFeaturize_var(ZELBRepDecode(leg.partEdge.Get(), part))->Featurize(MfPermanentBody);
  double length = LengthFrom(leg.face, ZELLine_var(leg.foot->GetCurve())->GetDirection());
  for (const Gain& gain : FindGains(leg)) length += gain.length;
  if (const HRESULT status = AddWallOnEdge(leg, edge, 180, length); FAILED(status)) return status;

  const ZELIJovNewWallOnEdge_var wall = leg.feature;
  ZELMathPoint start, end, footStart, footEnd;
  if (const HRESULT status = wall->GetStartAndEndPointsOfEdge(edge, start, end); FAILED(status)) return status;
  leg.foot->EvalPoint(leg.foot->GetStartParam(), footStart);
  leg.foot->EvalPoint(leg.foot->GetEndParam(), footEnd);
  const ZELMathDirection along = end - start;
  // The offsets move the wall's ends from the ends of the edge to those of the foot. For an edge
  // from 0 to 100 and a foot from 10 to 95 they are -10 and -5; a foot beyond the edge gives
  // positive values. The minimum and maximum make the result independent of the direction in which
  // the foot runs.
  wall->SetWidthOffset(-std::min((footStart - start) * along, (footEnd - start) * along), 1);
  wall->SetWidthOffset(std::max((footStart - end) * along, (footEnd - end) * along), 2);
  if (const HRESULT status = Outline(leg, edge); FAILED(status)) return status;
  return Insert(leg.feature);
}

// Both walls are measured up to the sharp corner at which the profile was drawn, and the wall stands on the edge there: so they keep the
// drawn lengths when the part gets thicker.
HRESULT ZELJovExtrusionExploder::CreateWallOnEdge(Leg& leg)
{
  // The leg before must exist and already have its feature, because the edge is looked up in that
  // feature's result.
  const Leg& before = *FindBefore(leg);
  const Corner corner = FindCorner(before, leg);
  // The cross product is the direction of the bend line, so LengthFrom measures the leg away from
  // the bend. The reach adds the piece up to the sharp corner.
  double length = FindCorner(leg, before).reach + LengthFrom(leg.face, corner.ahead ^ corner.outwards);
  for (const Gain& gain : FindGains(leg)) length += gain.length;
  ZELISpecObject_var result;
  ZELISHMBaseComponent_var(before.feature)->GetResultOUT(result, ZELMfView::Folded);
  const ZELBody_var part = ZELSmModelTools::GetBodyFromSpec(result);
  const int side = corner.isInside ? 1 : -1;
  // The sharp corner in the leg's plane, moved half a thickness to the skin on which the wall
  // stands: against the outward direction for an inside corner, along it otherwise.
  const ZELMathPoint place = corner.place + corner.ahead * corner.reach - corner.outwards * (side * thickness / 2);
  const auto distance = [&](ZELCell* edge) { return PointOf(edge).DistanceTo(place); };
  ZELListPtrZELCell edges = CellsOf(part, 1);
  // The edge is chosen by the distance of its point to that place, so a near match is enough.
  ZELCell* const edge = *std::ranges::min_element(edges, {}, distance);
  const ZELISpecObject_var reference = ZELIFeaturize_var(ZELBRepDecode(edge, result))->Featurize(MfPermanentBody);

  // The corner gives the turn in radians, the wall wants the angle between the two walls: a turn
  // of 30 degrees becomes 150.
  if (const HRESULT status = AddWallOnEdge(leg, reference, 180 - corner.turn * ZELRadianToDegree, length); FAILED(status)) return status;
  const ZELIJovNewWallOnEdge_var wall = leg.feature;
  wall->SetLengthCotation(corner.isInside ? ZELIJovNewWallOnEdge::NML : ZELIJovNewWallOnEdge::EML);
  wall->SetPosition(side);
  wall->SetMaterialDir(side);
  const Leg* const arc = FindArc(before, leg);
  if (arc) {
    ZELISpecObject_var parameter;
    wall->GetBendRadiusParm(parameter);
    Release(parameter);
    // The arc's radius is that of the leg's middle surface. With a radius of 4 and a thickness of
    // 2 the inner radius is 3, written as 0.003. Without an arc the wall keeps the radius it has.
    const double inner = ZELSmRevolFace(arc->face).GetMinusRadius() - thickness / 2;
    if (const HRESULT status = ZELIPwuParm_var(parameter)->Valuate(inner / 1000); FAILED(status)) return status;
  }
  if (const HRESULT status = SetFlatLength(leg.feature, before, leg, arc); FAILED(status)) return status;
  if (const HRESULT status = Outline(leg, reference); FAILED(status)) return status;
  return Insert(leg.feature);
}
