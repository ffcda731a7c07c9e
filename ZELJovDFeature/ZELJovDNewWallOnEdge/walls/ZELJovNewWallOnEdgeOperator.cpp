/*
 * Draws the flat face of a wall in a given plane, between the lines where a foot and three limits
 * cut that plane, and hands it out as the operator's result. A run cuts the limits, joins their
 * lines to a closed outline, fills this with a face, moves and turns the face, and last adds the
 * strip that lengthens the part. The limit lines and the outline stay in members, so that the
 * strip can still find the wall's foot when the face is done. Edge, plane and limits must be set
 * before the run. Failures travel up as status values and become the operator's error.
 */
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeOperator.h"
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/edges/WallLevels.h"
#include "foundation/src/SheetEdge.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELTransfoManager.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/WireFromWires.h"
#include "sheet-metal/BaseComponent.h"
#include <optional>

namespace {

// kOpen stands for a chosen limit that misses the plane and for an outline that does not close or
// crosses itself, kCutTwice for a limit that meets the plane in anything but one open wire. A
// limit without a body gets kNotBuilt.
constexpr char kNotBuilt[] = "ZELJovNewWallOnEdgeError_ERR_0100", kOpen[] = "ZELJovNewWallOnEdgeError_ERR_0180",
               kCutTwice[] = "ZELJovNewWallOnEdgeError_ERR_0270";

// What an operator makes; its error becomes the status.
HRESULT Make(ZELTopOperator* made, ZELJovWorkingBody& result)
{
  // Takes over the operator and deletes it on every way out. The result is emptied before the run,
  // so that a failure leaves no older body in it; it must therefore not be the body that the
  // operator reads.
  const std::unique_ptr<ZELTopOperator> operation(made);
  result = ZELBody_var();
  if (!operation) return E_FAIL;
  try {
    operation->Run();
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
  result = operation->GetResult();
  return result ? S_OK : E_FAIL;
}

// The plane of a body that is nothing else.
std::optional<ZELMathPlane> InfinitePlaneOf(const ZELBody_var& body)
{
  const ZELListPtrZELCell faces = CellsOf(body, 2);
  const ZELFace_var face(faces.Size() == 1 ? faces[1] : nullptr);
  // A bounded face is refused, because CutPlane would calculate a line that runs on beyond the
  // face's borders.
  if (!face || !face->IsInfinite()) return std::nullopt;
  return ZELPlane_var(face->GetSurface())->GetMathPlane();
}

// Numbers tell apart what comes from the same face or edge.
template <class Parents> void ReportNumbered(ZELHVTJournalList& journal, const ZELBody_var& body, int dimension, const Parents& parents)
{
  // The number is the cell's position in the body, counted from 1. Whatever changes the order of
  // the cells also changes the names.
  const ZELListPtrZELCell cells = CellsOf(body, dimension);
  for (int position = 1; position <= cells.Size(); ++position)
    journal.ReportCreation(parents, {cells[position]}, new ZELHVTJournalInfo(position));
}

}

ZELJovNewWallOnEdgeOperator::ZELJovNewWallOnEdgeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> picked,
                                                         double sheetThickness) :
  RecordedOperator(factory, topData), edge(picked.Get()), thickness(sheetThickness)
{
  SetOperatorId("ZELJovNewWallOnEdgeOperator");
}

// The cross product of the two directions is the plane's normal, in which the thickness is
// measured. Both start as (1, 0, 0), which gives no normal, so they must be set before a run. The
// body must have exactly one face, or BuildShellFromWire fails.
void ZELJovNewWallOnEdgeOperator::SetBodyFromPlane(const ZELBody_var& body, const ZELMathPoint& origin, const ZELMathVector& first,
                                                   const ZELMathVector& second)
{
  plane = body;
  planeOrigin = origin;
  firstDirection = first;
  secondDirection = second;
}

// The offset counts along the plane's second direction. Skin 1 is the outer one, and any other
// value is treated as the inner one.
void ZELJovNewWallOnEdgeOperator::SetHeightLimitBody(const ZELBody_var& body, double offset, unsigned char isChosen, int skin,
                                                     unsigned char names)
{
  height = {body, offset, isChosen != 0, names != 0, skin};
}

// A positive offset moves this limit against the direction of the edge, from its end towards its
// start.
void ZELJovNewWallOnEdgeOperator::SetWidthLimit1Body(const ZELBody_var& body, double offset, unsigned char isChosen, int skin,
                                                     unsigned char names)
{
  width1 = {body, offset, isChosen != 0, names != 0, skin};
}

// A positive offset moves this limit in the direction of the edge, so positive offsets of both
// width limits move them in opposite directions.
void ZELJovNewWallOnEdgeOperator::SetWidthLimit2Body(const ZELBody_var& body, double offset, unsigned char isChosen, int skin,
                                                     unsigned char names)
{
  width2 = {body, offset, isChosen != 0, names != 0, skin};
}

// Basis is compared with BelowWall alone; any other value lets the strip cover the whole edge as
// well. The cross product of direction and first direction tells where up is, so the two must not
// be parallel.
void ZELJovNewWallOnEdgeOperator::SetExtrapolationData(unsigned char needed, int basis, const ZELMathDirection& direction, double length,
                                                       unsigned char isOpposite)
{
  extrapolates = needed != 0;
  extrapolationBasis = basis;
  extrapolationDirection = direction;
  extrapolationLength = length;
  isOnOppositeSkin = isOpposite != 0;
}

// The default for place is evaluated where Fail is called, so the error carries the caller's
// position and not this one.
HRESULT ZELJovNewWallOnEdgeOperator::Fail(const char* key, std::source_location place) const
{
  return ZELError::GetReturn(2, ZELMake<ZELSmModelInternalError>(key, kNewWallOnEdgeErrors), nullptr, place);
}

int ZELJovNewWallOnEdgeOperator::RunOperator()
{
  // SetDiagnosis keeps the first failure, so without this reset a second run would still report
  // the failure of the first.
  diagnosis = S_OK;
  // CutLimits appends its lines, and DrawWall finds the limit of a line by its index. Lines left
  // from an earlier run would shift that index.
  limitWires.clear();
  auto journal = std::make_unique<ZELHVTJournalList>(GetTopData().GetSoftwareConfiguration());
  SetDiagnosis(edge ? BuildWall(*journal) : E_FAIL);
  if (FAILED(diagnosis)) {
    SetError(ZELError::ZELGetLastError(diagnosis));
    return 1;
  }
  // Names reach the operator's journal after success alone; on failure the local journal is
  // dropped with what it has collected.
  GetJournal()->InsertJournal(journal.release());
  return 0;
}

HRESULT ZELJovNewWallOnEdgeOperator::BuildWall(ZELHVTJournalList& journal)
{
  ZELJovWorkingBody drawn;
  // With isWireOnly the work ends here: the outline is ready, but no result is set and wallShape
  // is left as it was.
  if (const HRESULT status = DrawWall(drawn, journal); FAILED(status) || isWireOnly) return status;
  // This comes before the translation, so the tangent plane is compared with the face where it was
  // drawn.
  if (isTangentWall)
    if (const HRESULT status = ShareTangentPlane(drawn, journal); FAILED(status)) return Fail(kNotBuilt);

  ZELJovWorkingBody moved;
  if (isMoved) moved = TransformBody(drawn, translation, &journal);
  if (isMoved && !moved) return E_FAIL;
  const ZELBody_var& inPlace = isMoved ? moved : drawn;
  // A wall that keeps its sense is handed out itself. An inverted one is a new body, and the one
  // it is made from remains a working body here.
  if (!isInverted) wallShape = isMoved ? moved.HandOut() : drawn.HandOut();
  else if (const HRESULT status = ZELSHMBaseBody(inPlace).CreateReversedBody(wallShape); FAILED(status)) return status;

  SetResult(wallShape);
  if (!extrapolates) return S_OK;
  const ZELJovWorkingBody strip(ComputeSupportExtrapolation(journal));
  return strip ? wallShape->AddDomain(strip->GetDomain(1)) : Fail(kNotBuilt);
}

// Where the wall's plane meets a body that is moved. Most limits are planes: their line is calculated, for the kernel takes longer to find
// it than the rest of the drawing. It runs as the kernel would draw it, because the wall's corners are numbered in that order.
HRESULT ZELJovNewWallOnEdgeOperator::CutPlane(const ZELBody_var& body, const ZELMathVector& shift, ZELJovWorkingBody& line) const
{
  // If either body is more than one infinite plane, the kernel has to intersect them, and the
  // limit is first moved as a whole. Without a shift no moved copy is made.
  const std::optional<ZELMathPlane> own = InfinitePlaneOf(plane), other = InfinitePlaneOf(body);
  if (!own || !other) {
    const ZELJovWorkingBody there(shift.SquareNorm() > 0 ? TransformBody(body, shift) : nullptr);
    return Make(ZELCreateTopIntersect(GetFactory(), {}, there ? there : body, plane), line);
  }
  ZELMathLine common;
  // A translation leaves the normal as it is, so moving the origin is enough. Any answer other
  // than 1 means that there is no single common line.
  if (ZELMathPlane(other->GetOrigin() + shift, other->GetNormal()).Intersect(*own, common) != 1) return E_FAIL;
  if (common.GetOrigin().DistanceTo(other->GetOrigin()) > ZELSurface::DefaultLimit) return E_FAIL;         // as good as parallel
  return Make(ZELCreateTopLine(GetFactory(), {}, common, ZELSurface::DefaultLimit), line);
}

// Each limit, moved to the skin that it cuts and by its offset, and the line where the wall's plane meets it.
HRESULT ZELJovNewWallOnEdgeOperator::CutLimits()
{
  ZELMathPoint start, end;
  if (const HRESULT status = GetEdgeExtremityPoints(start, end); FAILED(status)) return status;
  const ZELMathDirection along = end - start;
  const ZELMathVector outer = GetPlaneNormal() * thickness;
  const short level = ZELSHMSoftwareConfiguration::Of(GetTopData().GetSoftwareConfiguration()).GetLevel();
  // The order goes round the wall: foot, limit 1, height, limit 2. DrawWall lists limits and
  // numbers in the same order, and GetEndVertices relies on the foot being first. The foot has no
  // direction for an offset.
  const struct
  {
    const Limit& limit;
    ZELMathVector outwards;
  } limits[] = {{foot, {}}, {width1, -along}, {height, secondDirection}, {width2, along}};

  for (const auto& [limit, outwards] : limits) {
    if (!limit.body) return Fail(kNotBuilt);
    // With offsets of 5, limit 1 moves 5 against the edge's direction, limit 2 moves 5 along it,
    // and the height moves by 5 times the second direction.
    ZELMathVector shift = outwards * limit.offset;
    // This isChosen also depends on the software level, so below kCutsChosenSkin a chosen limit is
    // shifted like any other. The error further down asks limit.isChosen and does not depend on
    // the level.
    const bool cutsOuter = limit.skin == 1, isChosen = limit.isChosen && level >= kCutsChosenSkin;
    const bool goesUp = isInverted || level < kCutsChosenSkinOfWallsBelow;
    // A chosen limit shifts by one thickness if it cuts the outer skin of a moved wall or the
    // inner skin of an unmoved one; otherwise it stays. With goesUp the outer skin gives -1 and
    // the inner +1, without it the signs are exchanged. For a thickness of 2, an outer limit of a
    // moved wall that goes up shifts by 2 against the plane's normal. A limit that is not chosen
    // shifts for the outer skin alone, by -1.
    if (isChosen ? cutsOuter == isMoved : cutsOuter) shift += outer * (isChosen && cutsOuter != goesUp ? 1 : -1);
    ZELJovWorkingBody line;
    if (FAILED(CutPlane(limit.body, shift, line))) return Fail(limit.isChosen ? kOpen : kNotBuilt);
    const ZELWire_var wire = OnlyWireOf(line.Get());
    // The outline takes one open line from each limit. A curved limit can meet the plane in
    // several wires or in a closed one, which leaves no clear border.
    if (!wire || wire->IsClosed()) return Fail(kCutTwice);
    limitWires.push_back(std::move(line));
  }
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeOperator::DrawWall(ZELJovWorkingBody& face, ZELHVTJournalList& journal)
{
  if (const HRESULT status = CutLimits(); FAILED(status)) return status;
  // This journal is kept apart from the wall's own. It tells which edges of the outline came from
  // which limit line, and is read below to name the borders.
  ZELHVTJournalList cuts;
  if (FAILED(Make(ZELSmCreateWireFromListOfWiresOperator(GetFactory(), {nullptr, &cuts}, GetListOfBodyForWallShape()), outline)))
    return Fail(kOpen);
  if (FAILED(CheckWallShapeWire())) return Fail(kOpen);
  if (isWireOnly) return S_OK;
  if (const HRESULT status = BuildShellFromWire(face, journal); FAILED(status)) return status;

  // The wall is named after the narrow face beside its edge. So are its borders, each with the number of its limit; one that the
  // designer chose names its border itself.
  const ZELFace_var side = GetSideFace();
  // Without a side face the list of parents is empty, and the cells are reported all the same.
  const ZELListPtrZELGeometry parents = side ? ZELListPtrZELGeometry{side.Get()} : ZELListPtrZELGeometry();
  for (ZELCell* const cell : CellsOf(face, 2)) journal.ReportCreation(parents, {cell});
  ReportNumbered(journal, face, 0, parents);
  // The numbers follow the order of limitWires: foot 1, limit 1 2, height 4, limit 2 3. They are
  // part of the borders' names, so changing them would rename the borders.
  static constexpr int kNumbers[] = {1, 2, 4, 3};
  const Limit* const limits[] = {&foot, &width1, &height, &width2};
  for (std::size_t index = 0; index < limitWires.size(); ++index) {
    ZELListPtrZELCell chosen;
    const ZELListPtrZELCell lines = CellsOf(limitWires[index], 1);
    if (limits[index]->isChosen && limits[index]->names) limits[index]->body->GetAllCells(chosen, 2);
    for (ZELCell* const line : lines) {
      ZELListPtrZELGeometry borders, from = parents;
      // A line can leave no edge in the outline, and then nothing is reported for it.
      cuts.FindLasts(line, 0, borders);
      for (ZELCell* const cell : chosen) from.Append(cell);
      if (borders.Size()) journal.ReportCreation(from, borders, chosen.Size() ? nullptr : new ZELHVTJournalInfo(kNumbers[index]));
    }
  }
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeOperator::BuildShellFromWire(ZELJovWorkingBody& shell, ZELHVTJournalList&) const
{
  ZELListPtrZELCell faces;
  if (plane) plane->GetAllCells(faces, 2);
  // The shell lies on the surface of the plane's only face, so a body with no face or several
  // cannot serve.
  if (faces.Size() != 1 || !outline) return E_FAIL;
  return Make(ZELCreateShellFromClosedWire(GetFactory(), {}, outline.Get(), ZELFace_var(faces[1])->GetSurface()), shell);
}

// Moves a body by a new operation and returns what this makes, or null. With a journal, the
// operation records there how the moved cells follow from the old ones; CutPlane passes none,
// since its moved limit is a mere tool.
ZELBody_var ZELJovNewWallOnEdgeOperator::TransformBody(const ZELBody_var& body, const ZELMathTransformation& motion,
                                                       ZELHVTJournalList* journal) const
{
  const std::unique_ptr<ZELDynTransformation> move(ZELCreateDynTransformation(GetFactory(), {nullptr, journal}, body));
  if (!move) return nullptr;
  move->SetTransformation(motion);
  move->Run();
  return move->GetResult();
}

// Puts the tangent plane's surface object in place of the wall's own when both describe the same
// surface, so that the wall and the part share one. With simplify mode 0, no tangent plane, or
// surfaces that differ, the shell stays as it is and this counts as success.
HRESULT ZELJovNewWallOnEdgeOperator::ShareTangentPlane(ZELJovWorkingBody& shell, ZELHVTJournalList& journal) const
{
  ZELListPtrZELCell cells = CellsOf(shell, 2);
  if (simplifyMode == 0 || !tangentPlane || cells.Size() == 0) return S_OK;
  const ZELSurface_var own = ZELFace_var(cells[1])->GetSurface();
  ZELIdenticalSurSur test(own, tangentPlane);
  test.Run();
  if (own == tangentPlane || !test.IsIdentical()) return S_OK;
  ZELTransfoManager replace({}, GetFactory(), ZELTransfoManager::ReplacesSurfaces);
  replace.Add(shell.Get());
  replace.Add(own, tangentPlane);
  replace.Run();
  shell->GetAllCells(cells, 1);
  for (ZELCell* const cell : cells) replace.WriteReport(cell, &journal);
  shell = replace.ReadImage(shell.Get());
  return shell ? S_OK : E_FAIL;
}

HRESULT ZELJovNewWallOnEdgeOperator::GetEdgeExtremityPoints(ZELMathPoint& start, ZELMathPoint& end) const
{
  return SheetEdge::GetEnds(edge, start, end);
}

// The part's faces at the first edge are divided into skins and others, and the first of the
// others is taken. The result is null without a part, an edge or such a face.
ZELFace_var ZELJovNewWallOnEdgeOperator::GetSideFace() const
{
  ZELListPtrZELCell skins, others;
  if (!part || !edge) return nullptr;
  const ZELListPtrZELCell edges = CellsOf(edge, 1);
  if (edges.Size()) ZELSHMBody(part).GetSkinAndSideFaces(edges[1], skins, others);
  return others.Size() ? ZELFace_var(others[1]) : nullptr;
}

// The strip has the matter on the same side as the skin that it lengthens.
ZELBody_var ZELJovNewWallOnEdgeOperator::ComputeSupportExtrapolation(ZELHVTJournalList& journal)
{
  ZELMathPoint start, end;
  if (!extrapolates || FAILED(GetEdgeExtremityPoints(start, end))) return nullptr;
  ZELVertex_var first, last;
  GetEndVertices(first, last);
  const bool isBelowWall = extrapolationBasis == ZELIJovNewWallOnEdge::BelowWall;
  // Below the wall the range comes from the two vertices alone, so without both of them it would
  // stay infinite.
  if ((!first || !last) && isBelowWall) return nullptr;
  const ZELMathDirection along = end - start;
  const ZELMathPoint origin = start;
  // Positions are measured along the edge from its start. For an edge of 100 and a foot from -5 to
  // 80, BelowWall starts with an empty range and ends with -5 to 80; otherwise the range starts as
  // 0 to 100 and grows to -5 to 100.
  double low = isBelowWall ? ZELMathInfinite : 0, high = isBelowWall ? -ZELMathInfinite : (end - start) * along;
  for (const ZELVertex_var& vertex : {first, last}) {
    ZELMathPoint point;
    if (!vertex) continue;                                 // a sketched wall that only begins above its bend
    vertex->GetPoint(point);
    low = std::min(low, (point - origin) * along);
    high = std::max(high, (point - origin) * along);
  }
  start = origin + along * low;
  end = origin + along * high;
  const ZELMathDirection upwards = extrapolationDirection ^ firstDirection;
  const ZELMathVector intoMatter = upwards * (isOnOppositeSkin ? 1 : -1);
  // The direction of the line decides which way the strip's face looks. With extrapolation along x
  // and first direction y, up is z; on the edge's own skin the matter lies towards -z, so a line
  // along +y is turned to run along -y.
  if ((extrapolationDirection ^ (end - start)) * intoMatter < 0) std::swap(start, end);
  // The opposite skin lies one thickness below, against the upward direction.
  if (isOnOppositeSkin) {
    start += upwards * -thickness;
    end += upwards * -thickness;
  }
  ZELJovWorkingBody line, strip;
  if (FAILED(Make(ZELCreateTopLine(GetFactory(), {}, start, end), line))) return nullptr;
  if (FAILED(Make(ZELCreateTopPrism(GetFactory(), {}, line.Get(), extrapolationDirection, 0, extrapolationLength), strip))) return nullptr;

  // Its sides come from the corners, so that others know these again at the new end.
  const ZELListPtrZELCell edges = CellsOf(edge, 1), corners = CellsOf(edge, 0), borders = CellsOf(strip, 1);
  for (const int dimension : {2, 0}) ReportNumbered(journal, strip, dimension, edges);
  for (int position = 1; position <= borders.Size(); ++position) {
    // Compares positions along the edge alone, so a border counts as coming from a corner however
    // far the strip reaches out. If the strip ends 5 beyond the corner, nothing matches and the
    // border is named after the edge.
    const auto begins = [&](ZELCell* corner) { return std::abs((PointOf(borders[position]) - PointOf(corner)) * along) < GetResolution(); };
    const auto corner = std::ranges::find_if(corners, begins);
    journal.ReportCreation({corner == corners.end() ? edges[1] : *corner}, {borders[position]}, new ZELHVTJournalInfo(position));
  }
  return strip.HandOut();
}

// The bodies keep the order in which CutLimits made them. After a failed cut the list holds just
// the limits before it, and after HandOutLimitWires it is empty.
ZELListPtrZELBody ZELJovNewWallOnEdgeOperator::GetListOfBodyForWallShape() const
{
  ZELListPtrZELBody bodies;
  for (const ZELJovWorkingBody& wire : limitWires) bodies.Append(wire.Get().Get());
  return bodies;
}

// Reads the first edge of the outline, which is the foot because its line is the first to be
// joined. Both vertices are null while there is no outline.
void ZELJovNewWallOnEdgeOperator::GetEndVertices(ZELVertex_var& first, ZELVertex_var& last)
{
  first = last = nullptr;
  const ZELWire_var wire = outline ? outline->GetDomain(1) : nullptr;
  if (const ZELEdge_var border = wire ? wire->GetEdge(1) : nullptr) border->GetVertices(first, last);
}

HRESULT ZELJovNewWallOnEdgeOperator::CheckWallShapeWire()
{
  const ZELWire_var wire = OnlyWireOf(outline.Get());
  if (!wire || !wire->IsClosed()) return E_FAIL;
  const std::unique_ptr<ZELChecker> check(ZELCreateWireIntersectionChecker(GetFactory(), {}, outline.Get()));
  check->Run();
  // A true result means that the checker found the wire crossing itself.
  return check->GetLogicalResult() ? E_FAIL : S_OK;
}

// Names the bodies and the surface that the run reads as its inputs. Those not set are left out,
// so a new member of this kind must be added here too.
void ZELJovNewWallOnEdgeOperator::RequireDefinitionOfInputAndOutputObjects()
{
  for (const ZELBody_var& body : {edge, plane, height.body, width1.body, width2.body, foot.body, part})
    if (body) AddInputBody(body);
  if (tangentPlane) AddInputObject(tangentPlane);
  ZELSHMVirtualTopOperator::RequireDefinitionOfInputAndOutputObjects();
}

template <class Record> void ZELJovNewWallOnEdgeOperator::Exchange(Record& record)
{
  // The order of these calls is the layout of the record, with height before the widths, unlike in
  // CutLimits. A new value belongs at the end, behind a check for a higher version, or older
  // records would be read wrongly.
  Limit* const limits[] = {&height, &width1, &width2};
  record(thickness);
  record(isTangentWall);
  for (Limit* const limit : limits) record(limit->offset);
  for (Limit* const limit : limits) record(limit->isChosen);
  for (Limit* const limit : limits) record(limit->skin);
  record(edge);
  record(plane);
  for (Limit* const limit : limits) record(limit->body);
  record(foot.body);
  ExchangePlane(record);
  ExchangePlace(record);
  // Records below version 2 lack these flags. Names then keeps its default of false, and a chosen
  // limit's border gets a number instead of the limit's faces as parents.
  if (record.version >= 2)
    for (Limit* const limit : limits) record(limit->names);
  if (record.version >= 3) record(simplifyMode, "_SimplifyMode");
}

void ZELJovNewWallOnEdgeOperator::Dump(ZELHVTOutput& output)
{
  ZELSHMVirtualTopOperator::Dump(output);
  const auto write = [&](const char* label, const ZELMathVector& vector) {
    output << label << vector.x << ' ' << vector.y << ' ' << vector.z << '\n';
  };
  DumpTitle(output, "WORKING CONTEXT");
  output << "Thickness : " << thickness << '\n' << (isTangentWall ? "Tangent wall\n" : "Not tangent wall\n");
  DumpTag(output, "Bottom plane : ", tangentPlane);
  DumpTag(output, "Selected edge : ", edge);
  DumpTag(output, "Input solid : ", part);
  DumpTitle(output, "CONSTRUCTION PLANE");
  DumpTag(output, "Plane : ", plane);
  // Subtracting the default point turns the origin into a vector, which is what write takes.
  write("Origin : ", planeOrigin - ZELMathPoint());
  write("First direction : ", firstDirection);
  write("Second direction : ", secondDirection);
  DumpTag(output, "Lower limit : ", foot.body);
  for (const auto& [title, limit] : {std::pair("WIDTH LIMIT 1", &width1), {"HEIGHT LIMIT", &height}, {"WIDTH LIMIT 2", &width2}}) {
    DumpTitle(output, title);
    DumpTag(output, "Limit : ", limit->body);
    if (limit->isChosen) output << (limit->names ? "Given by the user, keeps its naming\n" : "Given by the user\n");
    output << "Offset : " << limit->offset << '\n' << (limit->skin == 1 ? "Outer skin\n" : "Inner skin\n");
  }
  DumpTitle(output, "PLACE");
  if (isMoved) write("Translation : ", translation.GetVector());
  if (isInverted) output << "Inverted\n";
  if (extrapolates) {
    output << "Extrapolation of the support, basis " << extrapolationBasis << ", length " << extrapolationLength << '\n';
    write("Direction : ", extrapolationDirection);
    if (isOnOppositeSkin) output << "Translated by the thickness\n";
  }
  DumpSimplifyMode(output, simplifyMode);
}

ZELJovNewWallOnEdgeOperator* ZELJovCreateNewWallOnEdgeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> edge,
                                                               double thickness)
{
  return new ZELJovNewWallOnEdgeOperator(factory, topData, edge, thickness);
}

// Makes an operator without an edge and with thickness 0. RunOperator fails on it until an edge is
// there, and the setters of this class offer none.
extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovNewWallOnEdgeOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovNewWallOnEdgeOperator(factory, topData, nullptr, 0);
}

// The empty operator made here gets its values from the record, in the order laid down by
// Exchange.
extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovNewWallOnEdgeOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadRecord(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    return new ZELJovNewWallOnEdgeOperator(factory, topData, nullptr, 0);
  });
}
