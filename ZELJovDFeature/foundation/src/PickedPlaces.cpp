/*
 * Lets references outlive the feature they stand on, by finding cells of the folded part again at
 * the place where they lay. The constructor has to run while the old feature still has its result:
 * it notes a point for references and names that mean exactly one cell. CanMoveTo then tells
 * whether every noted reference finds a cell in the result of the last successor, and MoveTo
 * changes names and references over. Both search with FindCell, so they agree on what lies at a
 * place.
 */
#include "foundation/src/PickedPlaces.h"
#include "foundation/src/SheetEdge.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfGNServices.h"
#include "mechanical/ZELMfResult.h"

namespace {

// Another sheet may touch there, which was in the part before: then it is the one that the new features have made.
ZELCell* FindCell(const ZELMfScope& scope, const ZELMathPoint& place, int dimension, const ZELListValZELISpecObject_var& makers)
{
  const ZELBody_var& part = scope.GetBody();
  const std::unique_ptr<ZELTopOperator> point(ZELCreateTopVertex(part->GetFactory(), {}, part->GetFactory()->CreateCartesianPoint(place)));
  point->Run();
  const ZELJovWorkingBody vertex(point->GetResult());
  ZELListPtrZELCell around;
  vertex->GetDomain(1)->GetCell(1)->GetBoundedCells(part, around);
  std::vector<ZELCell*> there(around.begin(), around.end());
  std::erase_if(there, [&](const ZELCell* cell) { return cell->GetDimension() != dimension; });
  // A cell without names counts as old too, since no maker is found for it.
  const auto isOld = [&](ZELCell* cell) {
    ZELListPtrZELMfName names;
    scope.GetNames(cell, names);
    return std::ranges::none_of(names, [&](const ZELMfName* name) { return makers.Locate(name->GetFeature()) > 0; });
  };
  // Makers are asked only when there is a choice; a single cell counts even if it is old. Of an
  // old and a new face at the place the new one stays. Two new ones, or two old ones, give null,
  // because the place alone does not tell which is meant.
  if (there.size() > 1) std::erase_if(there, isOld);
  return there.size() == 1 ? there.front() : nullptr;
}

// Whether a wall that picked the edge finds an end of the sheet there, one that its bend can take away.
bool CarriesUser(const ZELISpecObject_var& reference, ZELCell* cell, const ZELBody_var& part)
{
  const ZELISpecObject_var user = reference->GetFather();
  const ZELIJov_WallOnEdge_var wall = user;
  const ZELIJovNewWallOnEdge_var walls = user;
  const ZELEdge_var edge(cell);
  // Only walls make demands on their edge. Faces, vertices and edges picked by other features
  // pass.
  if (!edge || (!wall && !walls)) return true;
  const SheetEdge::End end = SheetEdge::FindEnd(part, cell);
  if (!end.edge) return false;
  bool withBend = walls && walls->IsWithBend();
  if (wall) wall->GetWithBend(withBend);
  ZELMathPoint from, to;
  edge->EvalPoint(edge->GetStartParam(), from);
  edge->EvalPoint(edge->GetEndParam(), to);
  // Without a bend it is enough that the sheet ends here. With one, a stretch of the edge must be
  // left that is not covered behind.
  return !withBend || SheetEdge::IsCoveredBehind(part, end.side, from, to) != SheetEdge::Covered::Wholly;
}

}

PickedPlaces::PickedPlaces(const ZELISpecObject_var& feature) : container(feature->GetFeatContainer())
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(feature, ZELMfView::Folded);
  ZELMfScope* scope = nullptr;
  if (FAILED(ZELMfGNServices::GetScope(result, scope))) return;
  ZELListValZELBaseUnknown_var references;
  container->ListMembers(ZELIMfBRep::ClassName(), references);
  for (const ZELIMfBRep_var reference : references) {
    ZELListValZELISpecObject_var makers;
    ZELIMove_var(reference)->GetRelatedObjects(makers);
    if (!makers.Locate(feature)) continue;
    const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(result));
    // A reference to several cells has no single place by which to find it again, and one without
    // a cell has none at all. Both stay out of the list, so CanMoveTo does not ask about them.
    if (cells->Size() != 1) continue;
    ZELMathPoint start, end;
    SheetEdge::GetEnds(reference->GetBody(), start, end);
    places.push_back(
      {reference, (*cells)[1]->GetDimension(), PointOf((*cells)[1]), end - start, CarriesUser(reference, (*cells)[1], scope->GetBody())});
  }

  ZELListPtrZELMfName names;
  scope->GetNamesBy(feature, names);
  for (ZELMfName* const name : names) {
    ZELListPtrZELCell cells;
    scope->GetCells(name, cells);
    // The point is written straight into the entry just added.
    if (cells.Size() == 1) cells[1]->GetPoint(made.emplace_back(name, ZELMathPoint()).second);
  }
}

bool PickedPlaces::CanMoveTo(const ZELListValZELISpecObject_var& successors) const
{
  // The result of the last successor stands for the work of all, so the list must not be empty and
  // has to be in building order.
  const ZELIGeometricalElement_var result = ZELMfResult::ResultOf(successors[successors.Size()], ZELMfView::Folded);
  const ZELMfScope* const scope = result->GetScope();
  return std::ranges::all_of(places, [&](const Picked& picked) {
    ZELCell* const cell = FindCell(*scope, picked.place, picked.dimension, successors);
    return cell && (!picked.carriesUser || CarriesUser(picked.reference, cell, scope->GetBody()));
  });
}

void PickedPlaces::MoveTo(const ZELListValZELISpecObject_var& successors) const
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(successors[successors.Size()], ZELMfView::Folded);
  ZELMfScope* scope = nullptr;
  if (FAILED(ZELMfGNServices::GetScope(result, scope))) return;
  std::unordered_map<ZELMfName*, ZELMfName*> newNames;
  for (const auto& [name, place] : made) {
    ZELListPtrZELMfName names;
    if (ZELCell* const cell = FindCell(*scope, place, name->GetDimension(), successors)) scope->GetNames(cell, names);
    if (names.Size()) newNames.emplace(name, names[1]);
  }
  ZELMfBRepServices::FollowSuccessors(newNames, container);
  for (const auto& [reference, dimension, place, along, carriesUser] : places) {
    ZELCell* const cell = FindCell(*scope, place, dimension, successors);
    if (!cell) continue;
    reference->ReFeaturize(ZELBRepDecode(cell, result), result, 0);
    ZELVertex_var start, end;
    // The new edge may run the other way. If the old one ran along (10, 0, 0) and the new one goes
    // from (10, 0, 0) to (0, 0, 0), the product is -100 and the reference starts at the new end,
    // which is where it started before.
    if (const ZELEdge_var edge(cell); edge && SUCCEEDED(edge->GetVertices(start, end)) && start && end)
      reference->StartAt((PointOf(end) - PointOf(start)) * along < 0 ? end : start);
  }
}
