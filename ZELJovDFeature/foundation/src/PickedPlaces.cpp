#include "foundation/src/PickedPlaces.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfGNServices.h"
#include "mechanical/ZELMfResult.h"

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
    if (cells->Size() != 1) continue;
    places.push_back({reference, (*cells)[1]->GetDimension(), {}});
    (*cells)[1]->GetPoint(places.back().place);
  }

  ZELListPtrZELMfName names;
  scope->GetNames(names);
  for (ZELMfName* const name : names) {
    newest = std::max(newest, name->GetAge());
    ZELListPtrZELCell cells;
    if (name->GetFeature() == feature) scope->GetCells(name, cells);
    if (cells.Size() == 1) cells[1]->GetPoint(made.emplace_back(name, ZELMathPoint()).second);
  }
}

void PickedPlaces::MoveTo(const ZELISpecObject_var& successor) const
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(successor, ZELMfView::Folded);
  ZELMfScope* scope = nullptr;
  if (FAILED(ZELMfGNServices::GetScope(result, scope))) return;
  std::unordered_map<ZELMfName*, ZELMfName*> successors;
  for (const auto& [name, place] : made) {
    ZELListPtrZELMfName names;
    if (ZELCell* const cell = FindCell(*scope, place, name->GetDimension())) scope->GetNames(cell, names);
    if (names.Size()) successors.emplace(name, names[1]);
  }
  ZELMfBRepServices::FollowSuccessors(successors, container);
  for (const auto& [reference, dimension, place] : places)
    if (ZELCell* const cell = FindCell(*scope, place, dimension)) reference->ReFeaturize(ZELBRepDecode(cell, result), result, 0);
}

// Another sheet may touch there, which was in the part before.
ZELCell* PickedPlaces::FindCell(const ZELMfScope& scope, const ZELMathPoint& place, int dimension) const
{
  const ZELBody_var& part = scope.GetBody();
  const std::unique_ptr<ZELTopOperator> point(ZELCreateTopVertex(part->GetFactory(), {}, part->GetFactory()->CreateCartesianPoint(place)));
  point->Run();
  const ZELJovWorkingBody vertex(point->GetResult());
  ZELListPtrZELCell around;
  vertex->GetDomain(1)->GetCell(1)->GetBoundedCells(part, around);
  std::vector<ZELCell*> there(around.begin(), around.end());
  std::erase_if(there, [&](const ZELCell* cell) { return cell->GetDimension() != dimension; });
  if (there.size() > 1) std::erase_if(there, [&](ZELCell* cell) { return !IsNew(scope, cell); });
  return there.size() == 1 ? there.front() : nullptr;
}

bool PickedPlaces::IsNew(const ZELMfScope& scope, ZELIn<ZELCell> cell) const
{
  ZELListPtrZELMfName names, made;
  scope.GetNames(cell, names);
  for (ZELMfName* const name : names)
    if (name->IsBorder()) name->GetComponents(made);       // such a name is made whenever somebody asks for it
    else made.Append(name);
  return std::ranges::any_of(made, [&](const ZELMfName* name) { return name->GetAge() > newest; });
}
