/*
 * Keeps the cell list of a wire, shell, solid or lone vertex in step with its kernel shape. A
 * change edits only the members and drops shape and index; the next query goes through Refresh,
 * which joins the members into a new shape, and Take lists the cells anew from it. Queries must
 * therefore refresh before they read the members, while the editing methods work on the list as it
 * stands. The index is built on demand and given up when the domain rests.
 */
#include "geometry/ZELDomain.h"
#include "geometry/ConnectedParts.h"
#include "geometry/DomainIndex.h"
#include "geometry/ZELGeoFactory.h"
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Vertex.hxx>
#include <list>

namespace {

// An edge with its end vertices in the sense of the wire: the flag passed to TopExp swaps them for
// a reversed edge.
struct RunningEdge
{
  RunningEdge(const TopoDS_Shape& wireEdge) :
    edge(wireEdge), start(TopExp::FirstVertex(TopoDS::Edge(edge), true)), end(TopExp::LastVertex(TopoDS::Edge(edge), true)) {}

  bool Follows(const RunningEdge& other) const { return start.IsSame(other.end); }

  TopoDS_Shape edge, start, end;
};

// From the start of an open wire, from the first edge of a closed one.
std::vector<TopoDS_Shape> AlongWire(const std::vector<TopoDS_Shape>& edges)
{
  std::list<RunningEdge> rest(edges.begin(), edges.end());
  const auto isBroken = [](const RunningEdge& edge, const RunningEdge& next) { return !next.Follows(edge); };
  // Edges that already follow one another keep their order; whether the last one leads back to the
  // first does not matter here.
  if (std::ranges::adjacent_find(rest, isBroken) == rest.end()) return edges;

  // An open wire starts at the edge that follows no other. From B-C, A-B, C-D this picks A-B, and
  // the loop then adds B-C and C-D. In a closed wire every edge follows another, so nothing is
  // found.
  auto next = std::ranges::find_if(rest, [&](const RunningEdge& start) {
    return std::ranges::none_of(rest, [&](const RunningEdge& edge) { return start.Follows(edge); });
  });
  std::vector<TopoDS_Shape> ordered;
  while (!rest.empty()) {
    // Also reached when the chain breaks off: it goes on with the first edge left, so that none is
    // lost.
    if (next == rest.end()) next = rest.begin();
    // A copy, because the erase below destroys the element while the search still needs its end.
    const RunningEdge last = *next;
    ordered.push_back(last.edge);
    rest.erase(next);
    next = std::ranges::find_if(rest, [&](const RunningEdge& edge) { return edge.Follows(last); });
  }
  return ordered;
}

}

ZELDomain::ZELDomain(ZELGeoFactory& owner) : ZELGeometry(owner, nullptr) {}

ZELDomain::~ZELDomain() = default;

int ZELDomain::GetNumberOfCells() const
{
  Refresh();
  return static_cast<int>(members.size());
}

ZELCell_var ZELDomain::GetCell(int position) const
{
  short orientation = 0;
  return GetCell(position, orientation);
}

ZELCell_var ZELDomain::GetCell(int position, short& orientation) const
{
  // Asking for the number also refreshes, so the members are current when they are indexed.
  if (position < 1 || position > GetNumberOfCells()) return nullptr;
  const Member& member = members[position - 1];
  orientation = member.orientation;
  return ZELCell_var(member.cell.Get());
}

int ZELDomain::GetPosition(ZELIn<ZELCell> cell) const
{
  // The index may name a place before the cell, from where the loop moves on, but never one behind
  // it, or the loop would run past the end.
  int position = cell && cell->GetDimension() == GetDimension() ? GetIndex().Find(*cell) : -1;
  if (position < 0) return 0;
  while (members[position].cell.Get() != cell.Get()) ++position;               // after the seam of a cylinder, which is there twice
  return position + 1;
}

HRESULT ZELDomain::GetAllCells(ZELListPtrZELCell& list, int dimension) const
{
  if (dimension > 3) return E_FAIL;
  if (dimension < 0) {
    for (int each = 3; each >= 0; --each) GetAllCells(list, each);
  }
  else if (dimension < 3) {
    for (ZELCell* const cell : GetIndex().GetCells(dimension)) list.Append(cell);
  }
  else if (volume) list.Append(volume.Get());
  return S_OK;
}

bool ZELDomain::IsCellIn(ZELIn<ZELCell> cell) const
{
  return cell && GetIndex().Contains(*cell);
}

HRESULT ZELDomain::GetOrientation(ZELIn<ZELCell> cell, short& orientation) const
{
  if (!IsCellIn(cell)) return E_FAIL;
  // A listed cell has its orientation in the members; a border cell has none there, so it is read
  // from its shape within the domain.
  orientation = cell->GetDimension() == GetDimension() ? members[GetPosition(cell) - 1].orientation : OrientationOf(ShapeOf(*cell));
  return S_OK;
}

// The kernel's normals point out of a solid, ours into it.
short ZELDomain::OrientationOf(const TopoDS_Shape& cell) const
{
  const bool isReversed = cell.Orientation() == TopAbs_REVERSED;
  // In a solid a reversed cell gives 1 and a forward one -1; in a shell or wire it is the other
  // way round.
  return isReversed == (shape.ShapeType() == TopAbs_SOLID) ? 1 : -1;
}

TopoDS_Shape ZELDomain::ShapeOf(const ZELCell& cell) const
{
  if (&cell == volume.Get()) return shape;
  if (cell.GetDimension() == GetDimension()) {
    const short asIs = OrientationOf(cell.GetShape());
    return members[GetPosition(ZELCell_var(&cell)) - 1].orientation == asIs ? cell.GetShape() : cell.GetShape().Reversed();
  }
  // Climbs through the first bounded cell until it reaches a listed one, for a vertex of a shell
  // by way of an edge and a face. The explorer combines orientations on the way down, so the part
  // comes out as it lies in that cell. The cell must be in the domain, else the search has no end
  // to stop at.
  TopExp_Explorer part(ShapeOf(*GetIndex().GetBounded(cell).front()), cell.GetShape().ShapeType());
  while (!part.Current().IsSame(cell.GetShape())) part.Next();
  return part.Current();
}

bool ZELDomain::CanChange() const
{
  return GetNumberOfKeepers() <= 1 && (shape.IsNull() || shape.ShapeType() != TopAbs_SOLID);
}

HRESULT ZELDomain::AddCell(ZELIn<ZELCell> cell, int orientation)
{
  return InsertCell(static_cast<int>(members.size()) + 1, cell, orientation);
}

HRESULT ZELDomain::InsertCell(int position, ZELIn<ZELCell> cell, int orientation)
{
  if (!cell || cell->GetDimension() != GetDimension() || !CanChange()) return E_FAIL;
  if (position < 1 || position > static_cast<int>(members.size()) + 1) return E_FAIL;
  // Position 1 puts the cell in front, the size plus 1 at the end. An orientation of 0 counts as
  // 1.
  members.insert(members.begin() + position - 1, {ZELKept(cell.Get()), static_cast<short>(orientation < 0 ? -1 : 1)});
  Changed();
  return S_OK;
}

HRESULT ZELDomain::InvertOrientation()
{
  if (!CanChange()) return E_FAIL;
  for (Member& member : members) member.orientation = static_cast<short>(-member.orientation);
  // The order must turn with the signs, or the edges would no longer join: +a +b +c becomes -c -b
  // -a.
  if (GetDimension() == 1) std::ranges::reverse(members);
  Changed();
  return S_OK;
}

void ZELDomain::Changed()
{
  // A null shape marks the members as newer, so several changes in a row cost only one rebuild.
  shape.Nullify();
  index.reset();
  GetFactory()->Register(*this, nullptr);
  GetFactory()->changedDomains.push_back(this);
}

const TopoDS_Shape& ZELDomain::GetShape() const
{
  Refresh();
  return shape;
}

const DomainIndex& ZELDomain::GetIndex() const
{
  Refresh();
  Use();
  if (!index) index = std::make_unique<DomainIndex>(*this);
  return *index;
}

void ZELDomain::Use() const
{
  // The count starts at kRests, so a new domain is reported at its first use, and after that only
  // when it has rested in between.
  const bool rested = std::exchange(featuresSinceUse, 0) == kRests;
  if (const ZELGeoFactory_var owner = rested ? GetFactory() : nullptr) owner->usedDomains.push_back(GetPersistentTag());
}

bool ZELDomain::MayRest()
{
  // With kRests at 8, seven features without use return false and the eighth true. Use compares
  // for equality, so the count must not be driven further before the next use.
  if (++featuresSinceUse < kRests) return false;
  index.reset();
  RestAttributes();
  return true;
}

void ZELDomain::Refresh() const
{
  if (shape.IsNull() && !members.empty()) const_cast<ZELDomain*>(this)->Rebuild();
}

void ZELDomain::Rebuild()
{
  std::vector<TopoDS_Shape> parts;
  for (const Member& member : members) {
    // Oriented sets the orientation outright, whatever the cell's own shape has.
    parts.push_back(member.cell->GetShape().Oriented(member.orientation < 0 ? TopAbs_REVERSED : TopAbs_FORWARD));
  }
  // The order of the joined shape replaces that of the insertions, so positions may differ
  // afterwards.
  Take(JoinCells(parts));
}

void ZELDomain::Take(const TopoDS_Shape& taken)
{
  const ZELGeoFactory_var owner = GetFactory();
  const std::vector<Member> before = std::exchange(members, {});               // not given up before the new ones are kept
  // Must be set before cells are added, since OrientationOf asks whether it is a solid.
  shape = taken;
  owner->Register(*this, shape.TShape().get());
  if (shape.ShapeType() == TopAbs_SOLID) volume = ZELKept(owner->FindCell(shape));

  const auto add = [&](const TopoDS_Shape& part) {
    ZELCell* const cell = owner->FindCell(part);
    cell->GetBorder();                                     // which the cell keeps from now on
    members.push_back({ZELKept(cell), OrientationOf(part)});
  };
  TopExp_Explorer part(shape, kCellTypes[GetDimension()]);
  if (GetDimension() == 1) {
    std::vector<TopoDS_Shape> edges;
    for (; part.More(); part.Next()) edges.push_back(part.Current());
    std::ranges::for_each(AlongWire(edges), add);          // it may run along a seam twice
    return;
  }
  const bool isSolid = shape.ShapeType() == TopAbs_SOLID;
  // For a solid only the first shell is counted. That is enough, as the number merely reserves
  // room.
  const int count = isSolid ? TopoDS_Iterator(shape).Value().NbChildren() : shape.NbChildren();
  members.reserve(count);
  CellNumbers known;
  known.Expect(count);
  for (; part.More(); part.Next()) {
    add(part.Current());
    // Add gives the cell's number from 0. A new third face gives 2 and stays; the first face met
    // again gives 0, and 0 + 1 < 3 removes it.
    if (known.Add(members.back().cell.Get()) + 1 < static_cast<int>(members.size())) members.pop_back();         // it was there
  }
}

bool ZELWire::IsClosed() const
{
  ZELVertex_var first, last;
  return SUCCEEDED(GetExtremities(first, last)) && first == last;
}

HRESULT ZELWire::GetExtremities(ZELVertex_var& first, ZELVertex_var& last, ZELMathVector* atFirst, ZELMathVector* atLast) const
{
  ZELEdge_var edge;
  ZELMathVector tangent;
  if (FAILED(GetExtremity(0, first, edge, tangent))) return E_FAIL;
  if (atFirst) *atFirst = tangent;
  // Needs no check: it fails only for a wire without edges, which the first call has ruled out.
  GetExtremity(1, last, edge, tangent);
  if (atLast) *atLast = tangent;
  return S_OK;
}

HRESULT ZELWire::GetExtremity(int end, ZELVertex_var& vertex, ZELEdge_var& edge, ZELMathVector& tangent) const
{
  short orientation = 1;
  const ZELEdge_var found = GetCell(end == 0 ? 1 : GetNumberOfCells(), orientation);
  if (!found) return E_FAIL;

  edge = found;
  // A last edge with orientation -1 ends the wire at its own start, and its tangent is turned
  // below to run along the wire.
  const bool isAtStart = (end == 0) == (orientation > 0);  // of the edge itself
  ZELVertex_var start, last;
  edge->GetVertices(start, last);
  vertex = isAtStart ? start : last;
  edge->EvalTangent(isAtStart ? edge->GetStartParam() : edge->GetEndParam(), tangent);
  tangent *= orientation;
  return S_OK;
}
