/*
 * Computes the skin in the middle of an extruded sheet, or for a preview the thick sheet itself.
 * The profile is cut into pieces; each is swept into a wall, brought to the middle of the sheet
 * and, with automatic bends, rounded at its sharp corners, and the walls are collected in one
 * body. The steps share one journal, by which later ones find the profile cell that a face or an
 * edge comes from. From it the final skin gets its names and an attribute with its fixed place and
 * K factor faces. The profile must be the first input body, before any limit.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"
#include "ZELJovExtrusion/src/ExtrusionCorner.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ExtrusionTrace.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "foundation/src/ParallelWire.h"
#include "geometry/ProfileJoints.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/TopOffset.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/BaseComponent.h"
#include <cmath>
#include <memory>

namespace {

constexpr double kNoBends = -1;                            // as bend radius

// Levels of the sheet-metal configuration from which skins are made differently.
constexpr short kChecksThickness = 160;
constexpr short kTurnsSkins = 276;

// Puts the edges of a wire into pieces: all into one, or a new one after each sharp corner.
ZELListPtrZELWire MakePieces(const ZELBody_var& target, const ZELWire& profile, bool isOne)
{
  // Two lines that form an L give one piece with `isOne` and two without it, where a gap between
  // neighbours begins a new piece too. The wires belong to `target`, which has to outlive the
  // returned list of plain pointers.
  ZELListPtrZELWire pieces;
  ZELEdge_var before;
  for (int position = 1; position <= profile.GetNumberOfEdges(); ++position) {
    short orientation = 1;
    const ZELEdge_var edge = profile.GetCell(position, orientation);
    bool isNew = !before;
    if (before && !isOne) {
      ZELListPtrZELCell common;
      before->GetCommonCells(edge, 0, 0, common);
      isNew = common.Size() == 0 || IsSharp(ZELVertex_var(common[1]), before, edge);
    }
    if (isNew) {
      const ZELWire_var piece = target->CreateWire();
      target->AddDomain(piece);
      pieces.Append(piece.Get());
    }
    pieces[pieces.Size()]->AddCell(edge, orientation);
    before = edge;
  }
  return pieces;
}

bool HasOnlyLinesAndArcs(const ZELWire& piece)
{
  // Such a piece can be moved within its plane before it is swept; with other curves the swept
  // skin is moved instead.
  for (int position = 1; position <= piece.GetNumberOfEdges(); ++position) {
    const ZELCurve_var curve = piece.GetEdge(position)->GetCurve();
    if (!curve->IsATypeOf(ZELGeometryType::Line) && !curve->IsATypeOf(ZELGeometryType::Circle)) return false;
  }
  return true;
}

// The profile cell from which a cell of a skin comes.
ZELCell* FindDrawn(ZELIn<ZELHVTJournalList> journal, ZELIn<ZELCell> cell)
{
  ZELListPtrZELCell parents;
  ZELMfJournalToolsBox::FindParents(journal, cell, parents);
  return parents.Size() ? parents[1] : nullptr;
}

ZELUnicodeString PlaceOf(ZELIn<const ZELCell> cell)
{
  ZELMathPoint point;
  if (cell) cell->GetPoint(point);
  return point.GetText();
}

}

ZELJovExtrusionOperator::ZELJovExtrusionOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData) :
  RecordedOperator(factory, topData),
  level(topData.GetSoftwareConfiguration() ? ZELSHMSoftwareConfiguration::Of(topData.GetSoftwareConfiguration()).GetLevel()
                                           : kSheetMetalLevel)
{
  SetOperatorId("ZELJovExtrusionOperator");
}

void ZELJovExtrusionOperator::SetStartLimit(const ZELBody_var& limit, const unsigned char& upToPlane)
{
  // The limit becomes an input body as well, so the profile must have been added before:
  // `RunOperator` takes the first input as the profile.
  startLimit = limit;
  startUpToPlane = upToPlane != 0;
  AddInputBody(limit);
}

void ZELJovExtrusionOperator::SetEndLimit(const ZELBody_var& limit, const unsigned char& upToPlane)
{
  endLimit = limit;
  endUpToPlane = upToPlane != 0;
  AddInputBody(limit);
}

void ZELJovExtrusionOperator::SetCellsForKFactor(const ZELListPtrZELCell& cells, const ZELRawColldouble& values)
{
  kFactorCells.Append(cells);
  kFactorValues.Append(values);
}

void ZELJovExtrusionOperator::SetRadiiData(const ZELListPtrZELCell& corners, const ZELRawColldouble& radii)
{
  radiusCells.Append(corners);
  radiusValues.Append(radii);
}

void ZELJovExtrusionOperator::GetTopBottomFaces(ZELListPtrZELCell& top, ZELListPtrZELCell& bottom, ZELListPtrZELCell& topOnly,
                                                ZELListPtrZELCell& bottomOnly) const
{
  // `Thicken` fills these lists, so they stay empty unless the operator has run in preview mode.
  // Faces at the same position in `top` and `bottom` come from the same face of the skin.
  top = topFaces;
  bottom = bottomFaces;
  topOnly = unpairedTopFaces;
  bottomOnly = unpairedBottomFaces;
}

int ZELJovExtrusionOperator::RunOperator()
{
  const ZELListPtrZELBody inputs = GetInputBodies();
  if (inputs.Size() == 0) return E_FAIL;
  const ZELWire_var profile = inputs[1]->GetDomain(1);
  if (!profile || inputs[1]->GetNumberOfDomains() != 1) ThrowExtrusionError("ZELJovExtrusion_ERR_006");
  if (profilePlane) extrusionDirection = profilePlane->GetMathPlane().GetNormal();

  // With a journal of its own, this run can trace and clean its orders before they go into the
  // operator's journal.
  auto journal = std::make_unique<ZELHVTJournalList>(GetTopData().GetSoftwareConfiguration());
  const ZELTopData topData(GetTopData().GetSoftwareConfiguration(), journal.get());
  const bool hasBends = automaticBend && bendRadius != kNoBends;
  const ZELJovWorkingBody drawn(GetFactory()->CreateBody());
  const ZELListPtrZELWire pieces = MakePieces(drawn, *profile, automaticBend);

  ZELJovWorkingBody skin(GetFactory()->CreateBody());
  ZELListPtrZELFace bends;
  for (const ZELWire* const piece : pieces) {
    // The last argument must be true exactly where `Sweep` has already moved the profile or no
    // move is wanted. If the two conditions drift apart, a wall is moved by half the thickness
    // twice or not at all.
    ZELJovWorkingBody wall = MoveIntoMiddle(topData, Sweep(topData, *piece), middleProfile || HasOnlyLinesAndArcs(*piece));
    if (const auto corners = FindCorners(topData, wall); hasBends && !corners.empty())
      wall = CornerRounding(topData, wall, thickness).Run(corners, bends);
    for (int position = 1; position <= wall->GetNumberOfDomains(); ++position) skin->AddDomain(wall->GetDomain(position));
  }

  if (isPreview) skin = Thicken(topData, skin);
  else {
    // The trace needs the complete skin and the full journal, so useless orders are removed only
    // after positions and names are set.
    const ExtrusionTrace trace(*journal, skin, bends);
    PutPositioning(trace, pieces, skin);
    trace.NameEnds();
    ZELMfJournalToolsBox::CleanUselessOrders(journal.get(), skin.Get());
  }
  GetJournal()->InsertJournal(journal.release());
  SetResult(skin.HandOut());
  return 0;
}

// Lines in one line and arcs of one circle become one face.
ZELJovWorkingBody ZELJovExtrusionOperator::Sweep(const ZELTopData& topData, const ZELWire& piece) const
{
  ZELJovWorkingBody profile(GetFactory()->CreateBody());
  const ZELWire_var wire = profile->CreateWire();
  for (int position = 1; position <= piece.GetNumberOfEdges(); ++position) {
    short orientation = 1;
    const ZELCell_var edge = piece.GetCell(position, orientation);
    wire->AddCell(edge, orientation);
  }
  profile->AddDomain(wire);
  ZELSimplifyOperator merge(GetFactory(), topData);
  merge.SetBody(profile.Get());
  merge.SetMode(1);
  merge.Run();
  // This is asked of the piece, as in `RunOperator`, and not of the merged profile, so that both
  // decide alike.
  const bool isSimple = HasOnlyLinesAndArcs(piece);
  if (isSimple) profile = ZELJovWorkingBody(JoinExactly(topData, profile, extrusionDirection, kSmoothAngle));
  if (level >= kChecksThickness) CheckThickness(*ZELWire_var(profile->GetDomain(1)));
  if (isSimple && !middleProfile) profile = MoveInPlane(topData, profile);

  // Both lengths count along the turned direction. With a start length of 5 and an end length of
  // 20 the wall runs from 5 behind the profile to 20 in front of it; with `extrusionOrientation`
  // -1, the 20 lie against the normal.
  const ZELMathDirection direction = extrusionDirection * extrusionOrientation;
  const std::unique_ptr<ZELTopPrism> prism(ZELCreateTopPrism(GetFactory(), topData, profile.Get(), direction, -startLength, endLength));
  SetLimit(*prism, 0, startLimit, startUpToPlane);
  SetLimit(*prism, 1, endLimit, endUpToPlane);
  prism->Run();
  ZELJovWorkingBody skin(prism->GetResult());
  if (!skin) ThrowExtrusionError("ZELJovExtrusion_NoLength");
  return skin;
}

void ZELJovExtrusionOperator::SetLimit(ZELTopExtrude& sweep, int side, const ZELBody_var& limit, bool upToPlane) const
{
  if (!limit) return;
  const ZELListPtrZELCell faces = CellsOf(limit, 2);
  if (faces.Size() == 0) ThrowExtrusionError(side == 0 ? "ZELJovExtrusion_ERR_002" : "ZELJovExtrusion_ERR_003");
  // Up to a plane, the surface of the first face counts, which goes on beyond the borders of that
  // face; otherwise the limit body itself ends the sweep.
  if (upToPlane) sweep.SetLimit(side, 1, side == 0, 0, ZELFace_var(faces[1])->GetSurface(), nullptr);
  else sweep.SetLimit(side, 1, side == 0, 0, limit, limit);
}

ZELJovWorkingBody ZELJovExtrusionOperator::MoveInPlane(const ZELTopData& topData, const ZELBody_var& profile) const
{
  const ZELWire_var wire = profile->GetDomain(1);
  // The plane takes the unturned direction, so the profile moves to the same side when the
  // extrusion is inverted. `CheckThickness` reckons with this shift and has to change along with
  // it.
  const ZELPlane_var plane = GetFactory()->CreatePlane(ZELMathPlane(PointOf(wire->GetEdge(1)), extrusionDirection));
  return ZELJovMoveInPlane(topData, profile, plane, -materialOrientation, thickness / 2);
}

// The skin's normal points out of the sheet, to the side of the profile.
ZELJovWorkingBody ZELJovExtrusionOperator::MoveIntoMiddle(const ZELTopData& topData, ZELJovWorkingBody&& swept, bool isInMiddle) const
{
  ZELJovWorkingBody skin = std::move(swept);
  const int side = -materialOrientation * extrusionOrientation;                // of the sheet, along the normal
  double offset = middleProfile ? 0 : side * thickness / 2;
  // With `materialOrientation` 1, `extrusionOrientation` -1 and thickness 2, the offset is 1. The
  // skin is turned over and the offset becomes -1, which is the same place along the new normal.
  // This comes before the return below, because a skin that is already in the middle needs the
  // same orientation.
  if (offset > 0 && level >= kTurnsSkins) {
    for (int position = 1; position <= skin->GetNumberOfDomains(); ++position) skin->GetDomain(position)->InvertOrientation();
    offset = -offset;
  }
  if (isInMiddle) return skin;

  ZELListPtrZELCell moved;
  ZELListPtrZELFace faces;
  const ZELListPtrZELCell cells = CellsOf(skin, 2);
  for (ZELCell* const cell : cells) faces.Append(dynamic_cast<ZELFace*>(cell));
  ZELThick move(topData, skin.Get());
  move.Append(faces, offset);
  move.Run();
  ZELJovWorkingBody middle(move.GetResult());
  if (middle) middle->GetAllCells(moved, 2);
  // A face can vanish in the move, such as an arc whose radius is smaller than the offset. This is
  // tested before the missing body, so that the message that names a place in the profile wins.
  // Below this level, whatever is left of the skin is accepted.
  if (level >= kChecksThickness && moved.Size() < cells.Size()) {
    for (ZELCell* const cell : cells)
      if (!ZELMfJournalToolsBox::FindNewCell(topData.GetJournal(), cell, 2))
        ThrowExtrusionError("ZELJovExtrusion_ERR_010", {PlaceOf(FindDrawn(topData.GetJournal(), cell)), InWords(thickness)});
  }
  if (!middle) ThrowExtrusionError("ZELJovExtrusion_ERR_008");
  return middle;
}

// In the middle of the sheet a line between corners that turn towards it is shorter, and something must be left of it. An arc must be
// larger there than half the thickness, or nothing is left of it on its inner side.
void ZELJovExtrusionOperator::CheckThickness(const ZELWire& wire) const
{
  const int count = wire.GetNumberOfEdges();
  const double toMiddle = middleProfile ? 0 : materialOrientation * thickness / 2;       // to the right
  // The first and the last entry stay 0, as no corner is reckoned at the ends of the wire. The
  // loss after an edge is known only once the next edge has been visited, hence the two loops.
  std::vector<double> losses(count + 1);                   // at the corner before each edge, and after the last
  std::vector<bool> isTooSmall(count + 1);
  ZELMathVector before, start, end;
  for (int position = 1; position <= count; ++position) {
    short orientation = 1;
    const ZELEdge_var edge = wire.GetCell(position, orientation);
    // For an edge that is run through backwards, the ends are swapped here and the tangents
    // negated below, so that both point along the wire.
    edge->EvalTangent(edge->GetStartParam(), orientation > 0 ? start : end);
    edge->EvalTangent(edge->GetEndParam(), orientation > 0 ? end : start);
    start = start * orientation, end = end * orientation;
    if (position > 1) {
      const double turn = std::atan2((before ^ start) * extrusionDirection, before * start);
      // Seen against the extrusion direction, left turns are positive. With thickness 2 and
      // `materialOrientation` 1, `toMiddle` is 1: a right turn of 90 degrees loses -1 * tan(-45°)
      // = 1, and a left one gains 1. A line of length 2 between two such right turns loses 2 and
      // is refused; one of length 3 keeps 1.
      losses[position - 1] = -toMiddle * std::tan(turn / 2);
    }
    if (const ZELPCircle_var arc = edge->GetCurve()->GetSupport()) {
      ZELMathPoint onArc;
      edge->EvalPoint(orientation > 0 ? edge->GetStartParam() : edge->GetEndParam(), onArc);
      const bool turnsLeft = (start ^ (arc->GetCenter() - onArc)) * extrusionDirection > 0;
      // The shift to the right widens an arc that turns left and narrows one that turns right.
      // With thickness 2 and `toMiddle` 1, a right-turning arc of radius 2 has radius 1 in the
      // middle, which is not more than half the thickness, and is refused; radius 3 leaves 2 and
      // passes.
      isTooSmall[position] = arc->GetRadius() + (turnsLeft ? toMiddle : -toMiddle) <= thickness / 2;
    }
    before = end;
  }
  for (int position = 1; position <= count; ++position) {
    const ZELEdge_var edge = wire.GetEdge(position);
    const bool isLine = edge->GetCurve()->IsATypeOf(ZELGeometryType::Line);
    if (isTooSmall[position] || (isLine && edge->GetLength() <= losses[position - 1] + losses[position]))
      ThrowExtrusionError("ZELJovExtrusion_ERR_010", {PlaceOf(edge), InWords(thickness)});
  }
}

// Of the profile's corners. Where radii are given, the others stay sharp.
std::vector<CornerRounding::Corner> ZELJovExtrusionOperator::FindCorners(const ZELTopData& topData, const ZELBody_var& skin) const
{
  std::vector<CornerRounding::Corner> corners;
  for (ZELCell* const cell : CellsOf(skin, 1)) {
    auto* const edge = dynamic_cast<ZELEdge*>(cell);
    ZELListPtrZELCell faces;
    edge->GetBoundedCells(skin, faces);
    int answer = 0;
    if (faces.Size() != 2) continue;
    edge->GetSharpness(topData, ZELFace_var(faces[1]), ZELFace_var(faces[2]), answer, nullptr, nullptr, true, false, nullptr, kSmoothAngle);
    if (answer & 2) continue;
    ZELCell* const drawn = FindDrawn(topData.GetJournal(), edge);
    const int ownRadius = radiusCells.Locate(drawn);
    if (radiusCells.Size() == 0) corners.push_back({edge, drawn, bendRadius});
    else if (ownRadius && ownRadius <= radiusValues.Size()) corners.push_back({edge, drawn, radiusValues[ownRadius]});
  }
  return corners;
}

void ZELJovExtrusionOperator::PutPositioning(const ExtrusionTrace& trace, const ZELListPtrZELWire& pieces, const ZELBody_var& skin) const
{
  ZELListPtrZELCell refFaces, fixedEdges, kFactorFaces, arcs;
  if (fixedCell)
    for (const ZELWire* const piece : pieces) {
      const auto [face, edge, isFixed] = trace.FindPlace(*piece, fixedCell);
      fixedEdges.Append(edge);
      // The face of the piece with the fixed cell goes to the front and the others follow in
      // order: when the second of three pieces is fixed, the list is 2, 1, 3.
      refFaces.InsertAt(isFixed ? 1 : refFaces.Size() + 1, face);
    }

  const ZELBody_var profile(GetInputBodies()[1]);
  if (kFactorCells.Size() != kFactorValues.Size()) ThrowExtrusionError("ZELJovExtrusion_ERR_007");
  for (ZELCell* const cell : kFactorCells) {
    if (!cell || !cell->IsIn(profile)) ThrowExtrusionError("ZELJovExtrusion_ERR_007");
    // An edge stands for an arc and a vertex for a sharp corner, which has a bend only with
    // automatic bends. A null face is appended as well, so that faces and values keep the same
    // positions.
    if (cell->GetDimension() == 1) kFactorFaces.Append(trace.FindArc(*cell));
    else kFactorFaces.Append(automaticBend ? trace.FindBend(profile, ZELCell_var(cell)) : nullptr);
  }

  if (context == 2) {
    for (ZELCell* const edge : CellsOf(profile, 1))
      if (ZELPCircle_var(ZELEdge_var(edge)->GetCurve())) arcs.Append(trace.FindArc(*edge));
  }

  auto* const attribute = new ZELJovExtrusionPositioningAttribute(refFaces, fixedEdges);
  attribute->SetFacesForKFactor(kFactorFaces, kFactorValues);
  attribute->SetNonPlanarFaces(arcs);
  skin->PutAttribute(attribute);                           // which takes it over
}

ZELJovWorkingBody ZELJovExtrusionOperator::Thicken(const ZELTopData& topData, const ZELBody_var& skin)
{
  const std::unique_ptr<ZELThickenOp> thicken(ZELCreateThickenOp(GetFactory(), topData, skin, thickness / 2, -thickness / 2));
  thicken->Run();
  ZELJovWorkingBody sheet(thicken->GetResult());
  if (!sheet) ThrowExtrusionError("ZELJovExtrusion_ERR_008");
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  for (int position = faces.Size(); position > 0; --position) {
    ZELCell_var first, second;
    thicken->GetImages(faces[position], first, second);
    // A skin face with an image on one side only goes into an unpaired list; in the paired ones it
    // would shift all later pairs against each other.
    if (first) (second ? bottomFaces : unpairedBottomFaces).Append(first.Get());
    if (second) (first ? topFaces : unpairedTopFaces).Append(second.Get());
  }
  return sheet;
}

ZELJovExtrusionOperator* ZELCreateJovExtrusionOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> profile)
{
  if (!profile) return nullptr;
  auto* const extrusion = new ZELJovExtrusionOperator(factory, topData);
  // The profile goes in at once, which makes it the first input. The caller takes over the
  // operator.
  extrusion->AddInputBody(profile);
  return extrusion;
}
