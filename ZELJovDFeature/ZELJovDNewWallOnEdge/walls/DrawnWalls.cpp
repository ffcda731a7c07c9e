/*
 * Draws the wall on one edge, from limits or from a sketch, and puts the resulting pieces into the
 * strip. Draw checks the input, gets the planes of the wall and of its foot from the tools, sets
 * up an operator with the limits or the sketch, runs it and checks the outline that comes out. The
 * order matters: placing the skin needs the plane that was stored in the strip before, and the
 * checks after the run read the new outline. The journals of planes, closed sketches and finished
 * walls end up in one shape journal.
 */
#include "ZELJovDNewWallOnEdge/walls/DrawnWalls.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeSketchBasedOperator.h"
#include "foundation/src/LimitBody.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SimplifyAttribute.h"
#include "sheet-metal/ModelTools.h"

HRESULT DrawnWalls::GetLimit(const ZELISpecObject_var& element, const EdgeStrip& strip, bool isHeight, const ZELBody_var& wallPlane,
                             const ZELBody_var& footPlane, Limit& limit) const
{
  limit.isChosen = limit.names = true;
  ZELHVTJournalList* journal = nullptr;
  unsigned char isInfinite = 0;
  ZELBody_var plane;
  // The status is not looked at, because the plane alone decides: an element that gives none is
  // taken as it is further down. For a width both planes are null, which makes the tools run a
  // plane at a vertex across the edge.
  tools->SimplifyBodyToPlane(element, plane, journal, isInfinite, isHeight ? wallPlane.Get() : nullptr, isHeight ? footPlane.Get() : nullptr,
                             strip.number);
  if (journal) shapeJournal.InsertJournal(journal);
  if (plane) {
    // A plane made here is also kept as own; the body of an element goes into body alone.
    limit.own = limit.body = plane;
    int type = 0;
    feature->GetHeightLimitType(type);
    limit.names = !isHeight || type != ZELIJovNewWallOnEdge::UpToVertex;
    return S_OK;
  }
  limit.body = ZELJovLimitBodyOf(element);
  // This flag survives the failed simplification: an infinite planar face gives no plane, but is
  // still marked as infinite.
  limit.names = !isInfinite;
  return limit.body ? S_OK : AddSickFeature({element});
}

HRESULT DrawnWalls::GetHeightLimit(const EdgeStrip& strip, const ZELBody_var& wallPlane, const ZELBody_var& footPlane, Limit& limit) const
{
  ZELISpecObject_var element;
  int type = 0, position = 0;
  feature->GetHeightLimitType(type);
  feature->GetHeightLimit(element);
  // Without an element only a length can limit the height. The offset and the skin are read
  // further down, for a picked element alone.
  if (!element) {
    if (type != ZELIJovNewWallOnEdge::AfterLength) return Fail("ZELJovNewWallOnEdgeError_ERR_0260");
    ZELBody_var plane;
    const HRESULT status = tools->CreatePlaneForHeightLimit(plane, strip.number);
    limit.own = limit.body = plane;
    return status;
  }
  feature->GetHeightLimitOffset(limit.offset);
  feature->GetHeightLimitPosition(position);
  limit.skin = position == ZELIJovNewWallOnEdge::OuterSkin ? 1 : 0;
  return GetLimit(element, strip, true, wallPlane, footPlane, limit);
}

HRESULT DrawnWalls::GetWidthLimit(const EdgeStrip& strip, short side, Limit& limit) const
{
  ZELISpecObject_var element;
  int position = 0;
  feature->GetWidthLimit(element, side);
  feature->GetWidthOffset(limit.offset, side);
  // The reach is added where no element is picked and the offset does not shorten the wall. With a
  // reach of 1.5 an offset of 0 becomes 1.5, while -3 stays -3. This has to come before the change
  // of sign below: 5 swapped gives -6.5, but swapped first it would be -5 and miss the reach.
  if (!element && limit.offset > -resolution) limit.offset += strip.reach[side - 1];
  int isOverridden;                                        // by the signs of single edges
  feature->GetOverrideSwapLimit(isOverridden);
  // With the override the swap is asked for this edge, otherwise for the feature as a whole.
  if (isOverridden == 1 ? feature->AreEdgeLimitsSwapped(strip.number) : feature->AreLimitsSwapped()) limit.offset = -limit.offset;
  if (!element) {
    ZELBody_var plane;
    const HRESULT status = tools->CreatePlaneForWidthLimit(plane, side, strip.number);
    limit.own = limit.body = plane;
    return status;
  }
  if (side == 1) feature->GetWidthLimit1Position(position);
  else feature->GetWidthLimit2Position(position);
  limit.skin = position == ZELIJovNewWallOnEdge::OuterSkin ? 1 : 0;
  return GetLimit(element, strip, false, nullptr, nullptr, limit);
}

HRESULT DrawnWalls::SetLimits(const EdgeStrip& strip, const ZELBody_var& wallPlane, const ZELBody_var& footPlane, Limit (&limits)[3],
                              ZELJovNewWallOnEdgeOperator& draw) const
{
  // The order in the array counts, since Draw later reads the height at 0 and the widths at 1 and
  // 2. The array belongs to Draw, so the limits still exist when the operator runs.
  auto& [height, width1, width2] = limits;
  if (const HRESULT status = GetHeightLimit(strip, wallPlane, footPlane, height); FAILED(status)) return status;
  if (const HRESULT status = GetWidthLimit(strip, 1, width1); FAILED(status)) return status;
  if (const HRESULT status = GetWidthLimit(strip, 2, width2); FAILED(status)) return status;
  draw.SetHeightLimitBody(height.body, height.offset, height.isChosen, height.skin, height.names);
  draw.SetWidthLimit1Body(width1.body, width1.offset, width1.isChosen, width1.skin, width1.names);
  draw.SetWidthLimit2Body(width2.body, width2.offset, width2.isChosen, width2.skin, width2.names);
  return S_OK;
}

// Limits that the designer chose are checked by the outline that they leave.
HRESULT DrawnWalls::CheckLengths(const ZELJovNewWallOnEdgeDataMembers& values) const
{
  int heightType = 0;
  feature->GetHeightLimitType(heightType);
  // The length has to exceed the smallest one by the resolution: with a smallest length of 3, a
  // length of exactly 3 is refused.
  const double smallest = values.GetSmallestLength();
  if (heightType == ZELIJovNewWallOnEdge::AfterLength && !values.hasHeightLimit && values.length < smallest + resolution)
    return Fail("ZELJovNewWallOnEdgeError_TooShort", {values.length, smallest});
  // Positive offsets lengthen the wall and negative ones shorten it. An edge of 50 with offsets of
  // -30 and -20 leaves 0, which is below the resolution and fails.
  const double width = values.start.DistanceTo(values.end);
  if (!values.hasWidthLimit1 && !values.hasWidthLimit2 && width + values.widthOffset1 + values.widthOffset2 < resolution)
    return Fail("ZELJovNewWallOnEdgeError_NothingLeft", {values.widthOffset1, values.widthOffset2, width});
  return S_OK;
}

HRESULT DrawnWalls::CheckPlaneSupport() const
{
  ZELISpecObject_var plane;
  int orientation = 0;
  feature->GetOrientationType(orientation);
  const bool isMissing = orientation == ZELIJovNewWallOnEdge::ByPlane && FAILED(feature->GetPlaneSupport(plane));
  return isMissing ? Fail("ZELJovNewWallOnEdgeError_ERR_0250") : S_OK;
}

// Where the drawn skin goes, and how it goes on from the part.
void DrawnWalls::SetPlace(const EdgeStrip& strip, bool isPartLengthened, ZELJovNewWallOnEdgeOperator& draw) const
{
  // Draw has already returned if there is no record for this strip, so the pointer can be
  // dereferenced.
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  const double toOuterSkin = values.GetWayTo(ZELIJovNewWallOnEdge::OuterSkin);
  ZELMathTransformation motion;
  // Moves the drawn skin along the normal of the wall plane, which Draw has to fill in before.
  // When the way is 0 the translation is switched off.
  motion.SetVector(strip.plane.GetNormal() * toOuterSkin);
  draw.SetTranslation(toOuterSkin != 0, motion);
  draw.SetInvertOrientation(values.position == ZELIJovNewWallOnEdge::PickedSide);
  draw.SetExtrapolationData(strip.isLengthened, strip.basis, strip.direction, strip.length, strip.isOpposite);
  draw.SetTangentWallData(feature->IsTangentToSupport(), isPartLengthened ? strip.support->GetSurface() : nullptr);
  if (isPartLengthened) draw.SetSimplifyMode(kMergesFaces);
}

// The outline runs from limit 2 to limit 1, unless these are two elements that were picked in the other order.
HRESULT DrawnWalls::CheckWidth(const ZELJovNewWallOnEdgeDataMembers& values, const Limit& width1, const Limit& width2) const
{
  const ZELWire_var wire = outline->GetDomain(1);
  ZELVertex_var start, end;
  ZELMathVector alongFoot;
  wire->GetExtremities(start, end, &alongFoot);
  // The foot is the first edge of the outline. When it runs the same way as the edge of the part,
  // the limits lie in reverse and its length counts as negative.
  const bool isTurned = alongFoot * (values.end - values.start) > 0;
  const double width = wire->GetEdge(1)->GetLength() * (isTurned ? -1 : 1);
  // The signed width less both offsets is the gap between the two elements; below 0 they were
  // picked in the other order. A turned outline of 50 with offsets of 5 and 5 counts as -50 < 10,
  // so it is exchanged as well and passes. An unturned one of 8 gives 8 < 10 and is refused. With
  // fewer than two chosen elements a turned outline fails.
  const bool isExchanged = width1.isChosen && width2.isChosen && width < width1.offset + width2.offset;
  if (isTurned == isExchanged) return S_OK;
  return Fail("ZELJovNewWallOnEdgeError_NothingLeft", {values.widthOffset1, values.widthOffset2, values.start.DistanceTo(values.end)});
}

// On the other side of its foot the wall would lie in the part or run through it, unless it hangs down outside without a bend.
HRESULT DrawnWalls::CheckSideOfFoot(const EdgeStrip& strip, const ZELMathPoint& foot) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  ZELMathVector first, second;
  strip.plane.GetDirections(first, second);
  if (!feature->IsWithBend() && values.materialSide == ZELIJovNewWallOnEdge::OutsidePlane && second * values.outwards < resolution) return S_OK;
  // A flat wall is measured outwards from the start of its edge. Another one is measured upwards
  // from its foot, where the position acts as a factor whose sign can turn the direction.
  const ZELMathVector onwards = values.IsFlat() ? ZELMathVector(values.outwards) : values.upwards * values.position;
  const ZELMathPoint origin = values.IsFlat() ? values.start : foot;
  // One corner behind the origin by more than the resolution is enough to fail; corners on the
  // foot itself pass.
  for (ZELCell* const corner : CellsOf(outline, 0))
    if ((PointOf(corner) - origin) * onwards < -resolution)
      return Fail(values.IsFlat() ? "ZELJovNewWallOnEdgeError_LimitBehind" : "ZELJovNewWallOnEdgeError_LimitOpposite");
  return S_OK;
}

// The outline that the designer draws.
HRESULT DrawnWalls::SetSketch(const EdgeStrip& strip, ZELJovNewWallOnEdgeOperator& draw)
{
  ZELISpecObject_var sketch;
  ZELBody_var drawn;
  if (FAILED(feature->GetWallProfile(sketch)) || !sketch) return Fail("ZELJovNewWallOnEdgeError_ERR_0160");
  ZELSmModelTools::GetBodyFromSpec(sketch, drawn);
  if (!drawn) return AddSickFeature({sketch});
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  // An outline that needed no closing leaves closedSketch empty. The journal then goes away with
  // this method; otherwise it is handed on to the shape journal.
  if (const HRESULT status = tools->CloseOutline(drawn, ZELTopData(configuration, journal.get()), closedSketch); FAILED(status)) return status;
  if (closedSketch) {
    ZELSmModelJournalTools::ChangeItemCreation(journal.get());
    shapeJournal.InsertJournal(journal.release());
  }
  // The closed outline is kept in a member, so it is still there when Draw runs the operator after
  // this method.
  const ZELBody_var& outlines = closedSketch ? closedSketch : drawn;
  // Domains count from 1. One that is not a wire, or is still open, spoils the whole sketch.
  for (int position = 1; position <= outlines->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = outlines->GetDomain(position); !wire || !wire->IsClosed())
      return FailOn(sketch, "ZELJovNewWallOnEdgeError_OpenSketch");

  int reason = 0;
  if (FAILED(tools->SketchHaveAutoIntersection(sketch))) return FailOn(sketch, "ZELJovNewWallOnEdgeError_ERR_0280");
  // The reason picks the message, so that several outlines are told apart from a sketch on the
  // wrong side.
  if (FAILED(tools->SketchIsOnTheValidSide(strip.reference, sketch, reason))) {
    const bool areSeveral = reason == ZELJovNewWallOnEdgeBuildTools::SeveralOutlines;
    return FailOn(sketch, areSeveral ? "ZELJovNewWallOnEdgeError_ERR_0290" : "ZELJovNewWallOnEdgeError_ERR_0140");
  }
  ZELMathTransformation placement;
  if (const HRESULT status = tools->ComputeTransfoOfProfileToPlane(placement); FAILED(status)) return status;
  draw.SetWallProfile(outlines, placement);
  return S_OK;
}

HRESULT DrawnWalls::Draw(EdgeStrip& strip, bool isPartLengthened, bool onlyOutline)
{
  const ZELJovNewWallOnEdgeDataMembers* const values = tools->GetData(strip.number);
  if (!values) return E_FAIL;
  const bool isSketched = !feature->IsAutomaticType();
  // These checks concern the automatic wall alone and come first, before any geometry is made.
  if (!isSketched) {
    if (const HRESULT status = CheckLengths(*values); FAILED(status)) return status;
    if (const HRESULT status = CheckPlaneSupport(); FAILED(status)) return status;
  }

  ZELBody_var wallPlane, footPlane;
  ZELMathPlane footFrame;
  if (const HRESULT status = tools->CreatePlaneFromEdge(wallPlane, strip.plane, strip.number); FAILED(status)) return status;
  // Bodies from the tools are the caller's, so the two planes are held here until the method ends,
  // on whichever return.
  const ZELJovWorkingBody ownedPlane(wallPlane);
  if (const HRESULT status = tools->CreatePlaneFromSelectedEdgeOnWall(strip.reference, footPlane, footFrame, strip.number); FAILED(status))
    return status;
  const ZELJovWorkingBody ownedFoot(footPlane);

  // The topology data refers to this journal by a plain pointer, so it is declared before the
  // operator and outlives it. It is released into the shape journal only after a full wall is
  // drawn; on failure, or when just the outline is wanted, it is deleted here.
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  const ZELTopData topData(configuration, journal.get());
  const std::unique_ptr<ZELJovNewWallOnEdgeOperator> draw(
    isSketched ? ZELJovCreateNewWallOnEdgeSketchBasedOperator(factory, topData, strip.edge, thickness)
               : ZELJovCreateNewWallOnEdgeOperator(factory, topData, strip.edge, thickness));
  ZELMathVector first, second;
  strip.plane.GetDirections(first, second);
  draw->SetResultINBody(part);
  draw->SetBodyFromPlane(wallPlane, strip.plane.GetOrigin(), first, second);
  draw->SetPlaneFromEdgeOnWallBody(footPlane);
  Limit limits[3];
  if (const HRESULT status = isSketched ? SetSketch(strip, *draw) : SetLimits(strip, wallPlane, footPlane, limits, *draw); FAILED(status))
    return status;
  SetPlace(strip, isPartLengthened, *draw);
  draw->SetWireOnlyMode(onlyOutline);

  const bool isDrawn = draw->Run() == 0;
  // Taken before the result is tested, so the strip gets the limit lines even when drawing fails.
  strip.limitLines = draw->HandOutLimitWires();
  // A failed run never returns success: without a failing diagnosis the answer is E_FAIL.
  if (!isDrawn) return FAILED(draw->GetDiagnosis()) ? draw->GetDiagnosis() : E_FAIL;
  // Has to be stored before the checks below, which read it instead of taking it as an argument.
  outline = draw->HandOutWire();
  if (const HRESULT status = isSketched ? S_OK : CheckWidth(*values, limits[1], limits[2]); FAILED(status)) return status;
  if (onlyOutline) return S_OK;
  // Only a height limit that was picked can lie on the wrong side of the foot in a way that is
  // tested here; a plain length was checked at the start.
  if (const HRESULT status = limits[0].isChosen ? CheckSideOfFoot(strip, footFrame.GetOrigin()) : S_OK; FAILED(status)) return status;

  const ZELJovWorkingBody drawn(draw->GetResult());
  strip.drawn = BodyOf(drawn, 1);
  strip.wall = BodyOf(drawn, 1);
  // The second piece of the result is the lengthening of the part, and is asked for only when the
  // strip is lengthened.
  if (strip.isLengthened) strip.extension = BodyOf(drawn, 2);
  shapeJournal.InsertJournal(journal.release());
  return S_OK;
}
