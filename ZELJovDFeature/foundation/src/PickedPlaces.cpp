#include "foundation/src/PickedPlaces.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/ModelTools.h"

PickedPlaces::PickedPlaces(const ZELISpecObject_var& feature)
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(feature, ZELMfView::Folded);
  ZELListValZELBaseUnknown_var references;
  feature->GetFeatContainer()->ListMembers(ZELIMfBRep::ClassName(), references);
  for (const ZELIMfBRep_var reference : references) {
    ZELListValZELISpecObject_var makers;
    ZELIMove_var(reference)->GetRelatedObjects(makers);
    if (!makers.Locate(feature)) continue;
    const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(result));
    if (cells->Size() == 1) (*cells)[1]->GetPoint(places.emplace_back(reference, ZELMathPoint()).second);
  }
}

void PickedPlaces::MoveTo(const ZELISpecObject_var& successor) const
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(successor, ZELMfView::Folded);
  const ZELBody_var part = ZELSmModelTools::GetBodyFromSpec(result);
  if (!part) return;
  for (const auto& [reference, place] : places) {
    const std::unique_ptr<ZELTopOperator> point(ZELCreateTopVertex(part->GetFactory(), {}, part->GetFactory()->CreateCartesianPoint(place)));
    point->Run();
    const ZELJovWorkingBody vertex(point->GetResult());
    ZELListPtrZELCell there;
    vertex->GetDomain(1)->GetCell(1)->GetBoundedCells(part, there);
    if (there.Size() == 1) reference->ReFeaturize(ZELBRepDecode(there[1], result), result, 0);
  }
}
