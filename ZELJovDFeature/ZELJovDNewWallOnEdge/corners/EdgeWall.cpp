/*
 * Describes one plane wall by its skin, its foot and its outline, answers how it lies to other
 * walls and to a side, and cuts it there. Of reads it from a face and its edge; the outline is a
 * closed chain of points on which the measurements work. Cut replaces the domain, the foot and the
 * outline together, so that later questions and cuts see the wall as it then is. The journal
 * follows the cuts, so that the borders keep their names.
 */
#include "ZELJovDNewWallOnEdge/corners/EdgeWall.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELHVTJournal.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <cmath>

namespace {

// Fails for a missing edge or vertex, and also if both ends are one point, as on a closed edge,
// which has no direction.
bool ReadEnds(ZELIn<ZELEdge> edge, ZELMathPoint (&ends)[2])
{
  ZELVertex_var start, end;
  if (!edge || FAILED(edge->GetVertices(start, end)) || !start || !end) return false;
  ends[0] = PointOf(start);
  ends[1] = PointOf(end);
  return ends[0].DistanceTo(ends[1]) > Resolution();
}

// Whatever describes it.
bool IsStraight(const ZELEdge_var& edge)
{
  // Compares a point of the edge with the line through its ends, so a spline that runs straight
  // counts as well.
  ZELMathPoint ends[2], middle;
  edge->GetPoint(middle);
  return ReadEnds(edge, ends) && ZELMathLine(ends[0], ends[1]).DistanceTo(middle) <= Resolution();
}

// The straight border of a face along the edge; of several, the nearest.
ZELEdge_var FindNearEdge(ZELIn<ZELFace> face, const ZELMathLine& baseEdge, const ZELMathVector& along)
{
  const ZELListPtrZELCell borders = CellsOf(face, 1);
  ZELEdge_var nearest;
  double smallest = ZELMathInfinite;
  for (ZELCell* const cell : borders) {
    const ZELEdge_var border(cell);
    ZELMathPoint ends[2];
    // Curved, closed and slanting borders can't be the foot.
    if (!ReadEnds(border, ends) || !IsStraight(border) || !along.IsParallel(ends[1] - ends[0])) continue;
    const double distance = baseEdge.DistanceTo(ends[0]);
    if (distance >= smallest) continue;
    smallest = distance;
    nearest = border;
  }
  return nearest;
}

// The new side is the old one at another place, and keeps its name. Where some of the old one stays below it, the new one gets this number.
void NameSide(ZELHVTJournalList& journal, ZELIn<ZELDomain> before, ZELIn<ZELDomain> after, int number)
{
  const ZELListPtrZELCell oldBorders = CellsOf(before, 1);
  const ZELListPtrZELCell borders = CellsOf(after, 1);
  ZELListPtrZELGeometry sides, cutAway;
  for (ZELCell* const border : oldBorders) {
    ZELListPtrZELGeometry images;
    // A border is cut away if none of its last images belongs to the new domain; one that was
    // merely shortened still has an image there.
    journal.FindLasts(border, 0, images);
    if (std::ranges::none_of(images, [&](ZELGeometry* image) { return after->IsCellIn(ZELEdge_var(image)); })) cutAway.Append(border);
  }
  ZELListPtrZELHVTJournalItem creations;
  journal.SearchReportsAbout(ZELHVTJournalItem::Creation, creations);
  for (ZELHVTJournalItem* const creation : creations) {
    if (borders.Locate(ZELEdge_var(creation->GetLastObjs()[1]).Get()) == 0) continue;
    // With a border cut away the creation is switched off, and the new side is reported as coming
    // from that border, or as absorbing several. If only a corner was cut off, all old borders
    // remain, and the new one needs a number to be told from them.
    if (cutAway.Size() == 0) creation->SetAssociatedInfo(new ZELHVTJournalInfo(number));
    else creation->SetActiveMode(0);
    sides.Append(creation->GetLastObjs());
  }
  if (cutAway.Size()) journal.Report(cutAway.Size() > 1 ? ZELHVTJournalItem::Absorption : ZELHVTJournalItem::Modification, cutAway, sides);
}

}

// Gives nothing for a face that isn't plane, an edge without length, or a face without a straight
// border along the edge. The skin's normal is the caller's, whatever way the face itself is
// turned.
std::optional<EdgeWall> EdgeWall::Of(ZELIn<ZELDomain> domain, ZELIn<ZELFace> face, const ZELMathVector& normal, ZELIn<ZELEdge> baseEdge,
                                     int edgeNumber)
{
  EdgeWall wall;
  wall.domain = domain;
  wall.edgeNumber = edgeNumber;
  ZELMathPoint onFace;
  if (!face || !ZELSHMBaseSurface(face->GetSurface()).IsPlanar() || FAILED(face->GetPoint(onFace))) return std::nullopt;
  if (!ReadEnds(baseEdge, wall.edgeEnds)) return std::nullopt;
  wall.skin = ZELMathPlane(onFace, normal);
  // Drops the edge's ends onto the skin: with the skin at height 2 and an end at height 5, the
  // base lies 3 lower, at 2.
  for (const int end : {0, 1}) wall.base[end] = wall.edgeEnds[end] - wall.skin.GetNormal() * wall.skin.DistanceTo(wall.edgeEnds[end]);

  const ZELEdge_var near = FindNearEdge(face, {wall.edgeEnds[0], wall.edgeEnds[1]}, wall.GetFootDirection());
  if (!ReadEnds(near, wall.foot)) return std::nullopt;
  wall.ReadOutline(face);
  return wall;
}

// Reads the first loop only. Each edge gives its start but not its end, which is the start of the
// next one, so four straight edges make four points.
void EdgeWall::ReadOutline(ZELIn<ZELFace> face)
{
  outline.clear();
  box = ZELMathBox();
  ZELListPtrZELWire loops;
  face->GetLoops(loops);
  for (int position = 1; position <= loops[1]->GetNumberOfCells(); ++position) {
    short sense = 1;
    const ZELEdge_var edge = loops[1]->GetCell(position, sense);
    const double start = edge->GetStartParam(), end = edge->GetEndParam();
    // A curve is replaced by 8 chords, so measurements on it are approximate.
    const int pieces = IsStraight(edge) ? 1 : 8;
    for (int piece = 0; piece < pieces; ++piece) {
      const double share = static_cast<double>(piece) / pieces;
      ZELMathPoint point;
      // An edge that the loop runs through backwards is read from its end: with parameters from 0
      // to 8, a share of 0.25 gives 6.
      edge->EvalPoint(sense > 0 ? start + (end - start) * share : end + (start - end) * share, point);
      outline.push_back(point);
      box.Add(point);
    }
  }
}

bool EdgeWall::IsNear(const EdgeWall& other, double distance) const
{
  ZELMathBox around = box;
  around.Inflate(distance);
  return around.IsMeeting(other.box);
}

bool EdgeWall::StandsBeside(const EdgeWall& other) const
{
  return std::ranges::any_of(edgeEnds, [&](const ZELMathPoint& end) {
    return std::ranges::any_of(other.edgeEnds, [&](const ZELMathPoint& otherEnd) { return end.DistanceTo(otherEnd) <= Resolution(); });
  });
}

ZELMathPoint EdgeWall::GetFootBeside(const EdgeWall& other) const
{
  // Goes from the common end along this foot to 1000 times its length, so that the point lies
  // clearly on this wall's side of the corner. Walls without a common end give the middle of the
  // foot.
  for (const int end : {0, 1})
    for (const ZELMathPoint& otherEnd : other.edgeEnds)
      if (edgeEnds[end].DistanceTo(otherEnd) <= Resolution()) return base[end] + (base[1 - end] - base[end]) * 1e3;
  return GetFootMiddle();
}

bool EdgeWall::HasOnOutline(const ZELMathPoint& point) const
{
  for (std::size_t index = 0; index < outline.size(); ++index) {
    const ZELMathPoint &start = outline[index], &end = outline[(index + 1) % outline.size()];
    // A point is on the piece if the way over it is no longer than the piece: 3 + 7 - 10 = 0. The
    // last point is joined to the first.
    if (start.DistanceTo(point) + end.DistanceTo(point) - start.DistanceTo(end) <= Resolution()) return true;
  }
  return false;
}

// Distances are positive on the side that stays. With 4 and -3 the edge reaches 3 beyond; a
// negative result means that all of it lies inside.
double EdgeWall::GetEdgeBeyond(const WallSide& side) const
{
  return -std::min(side.GetDistance(base[0]), side.GetDistance(base[1]));
}

void EdgeWall::GetHeights(const WallSide& side, double& low, double& high) const
{
  low = ZELMathInfinite, high = -ZELMathInfinite;
  for (const ZELMathPoint& point : outline) {
    const double height = (point - side.origin) * side.along;
    low = std::min(low, height), high = std::max(high, height);
  }
}

// Looks only at the outline between the two heights and gives minus infinity if none of it is
// there.
double EdgeWall::GetBeyond(const WallSide& side, double low, double high) const
{
  double beyond = -ZELMathInfinite;
  for (std::size_t index = 0; index < outline.size(); ++index) {
    const ZELMathPoint &start = outline[index], &end = outline[(index + 1) % outline.size()];
    const double startHeight = (start - side.origin) * side.along, rise = (end - start) * side.along;
    double from = 0, to = 1;                               // the piece between the heights
    if (std::abs(rise) > Resolution()) {
      // A piece that rises from 0 to 10 is between the heights 2 and 5 for the shares 0.2 to 0.5.
      // The distance changes evenly along it, so its two ends are enough.
      const double atLow = (low - startHeight) / rise, atHigh = (high - startHeight) / rise;
      from = std::max(from, std::min(atLow, atHigh));
      to = std::min(to, std::max(atLow, atHigh));
    }
    else if (startHeight < low - Resolution() || startHeight > high + Resolution()) continue;
    if (from > to) continue;
    for (const double share : {from, to}) beyond = std::max(beyond, -side.GetDistance(start + (end - start) * share));
  }
  return beyond;
}

// True means that the wall now ends at the side, also if it never went beyond. False means that no
// foot or no domain would be left. The foot may have been shortened by then, so the wall shouldn't
// be used further.
bool EdgeWall::Cut(const WallSide& side, ZELIn<ZELGeoFactory> factory, ZELHVTJournalList& journal, std::vector<ZELJovWorkingBody>& made)
{
  double low, high;
  GetHeights(side, low, high);
  if (GetBeyond(side, low, high) <= Resolution()) return true;

  const double distances[] = {side.GetDistance(foot[0]), side.GetDistance(foot[1])};
  if (std::max(distances[0], distances[1]) <= Resolution()) return false;
  // Moves an end that lies beyond to the side: distances of -2 and 8 give a share of 0.2 of the
  // way to the other end. This has to come before the split, because the middle of what remains of
  // the foot picks the piece.
  for (const int end : {0, 1})
    if (distances[end] < 0) foot[end] += (foot[1 - end] - foot[end]) * (distances[end] / (distances[end] - distances[1 - end]));

  auto reports = std::make_unique<ZELHVTJournalList>();
  const ZELTopData topData(nullptr, reports.get());
  const ZELMathDirection along = side.inwards ^ skin.GetNormal();              // what stays lies on its left
  // Heights from -3 to 12 give 13 both ways, so the line passes the outline at both ends. It is
  // made without a journal, so that it leaves no reports of its own.
  const double length = std::max(std::abs(low), std::abs(high)) + 1;
  const std::unique_ptr<ZELTopOperator> line(
    ZELCreateTopLine(factory, ZELTopData(), side.origin - along * length, side.origin + along * length));
  line->Run();
  const ZELJovWorkingBody tool(line->GetResult()), whole(factory->CreateBody());
  whole->AddDomain(domain);
  const std::unique_ptr<ZELTopOperator> split(ZELCreateTopSplitShell(factory, topData, whole.Get(), tool.Get(), ZELSplitSide::Left, 0));
  split->Run();
  ZELJovWorkingBody rest(split->GetResult());
  if (!rest || rest->GetNumberOfDomains() == 0) return false;

  ZELDomain* const before = domain;
  for (int position = 1; position <= rest->GetNumberOfDomains(); ++position) {           // pieces apart from the foot fall off
    domain = rest->GetDomain(position).Get();
    ReadOutline(ZELFace_var(domain->GetCell(1)));
    if (HasOnOutline(Middle(foot[0], foot[1]))) break;
  }
  const bool isAtStart = side.inwards * GetFootDirection() > 0;
  NameSide(*reports, before, domain, isAtStart ? 5 : 6);   // the wall's other borders have 1 to 4
  journal.InsertJournal(reports.release());
  // The domain is now one of this body's, so the caller has to keep the body as long as the wall
  // is used.
  made.push_back(std::move(rest));
  return true;
}
