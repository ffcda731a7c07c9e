/*
 * Runs a feature's computation, keeps its inputs and stores its result. Build calls the derived
 * class's Compute, which can read inputs with GetInput and hand its shape to Store.
 */
#include "sketcher/ZELConstructionFeature.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecCatalogue.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/GivenElements.h"
#include "mechanical/ZELMfProcReport.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELError.h"

ZELConstructionFeature::ZELConstructionFeature(const ZELIContainer_var& container, const char* startUp) :
  ZELSpecObject(container, ZELSpecCatalogue::FindInPlatform(startUp)) {}

HRESULT ZELConstructionFeature::Build()
{
  try {
    Compute();
    return S_OK;
  }
  catch (const ZELError_var& error) {
    // The same error travels on with the feature's name in it; exceptions of other types pass
    // untouched.
    error->SetNLSRequestParams({ZELSpecNameOf(ZELISpecObject_var(this))});
    throw;
  }
}

ZELGeoFactory_var ZELConstructionFeature::GetGeoFactory()
{
  return ZELIPrtContainer_var(GetFeatContainer())->GetGeometricContainer();
}

HRESULT ZELConstructionFeature::SetInput(const char* name, const ZELISpecObject_var& input)
{
  AddAttribute(name, ZELAttrKind::Link);
  const ZELISpecObject_var former = GetInput(name);
  const auto store = [&](const ZELListValZELISpecObject_var& own) { return SetSpecObject(GetAttrKey(name), own[1]); };
  const HRESULT status = ZELMfGiveElements(ZELSpecObject_var(this), {input}, store);
  // Giving the same input again must end here, or the clean-up below would treat the input still
  // in use as replaced.
  if (FAILED(status) || former == input) return status;
  ZELMfDeleteUnused(former);
  if (ZELIPwuParm_var(former) && IsDescendant(former)) RemoveChild(former);
  // Only a parameter without a father is adopted; one that belongs to another feature stays there.
  if (ZELIPwuParm_var(input) && !input->GetFather()) Append(input);
  return status;
}

ZELISpecObject_var ZELConstructionFeature::GetInput(const char* name)
{
  return GetSpecObject(GetAttrKey(name));
}

void ZELConstructionFeature::Store(const TopoDS_Shape& shape, std::function<int(const TopoDS_Shape&)> number)
{
  // The count starts at 1 in each call, so these numbers stay the same only while the cells come
  // in the same order.
  if (!number) number = [count = 0](const TopoDS_Shape&) mutable { return ++count; };
  const ZELBody_var body = GetGeoFactory()->CreateBody(shape);
  ZELListPtrZELCell cells;
  body->GetAllCells(cells);

  const ZELISpecObject_var self(this);
  const ZELIMfProcReport_var report = self;
  report->CreateProcReport(nullptr, {}, {}, 2, {});
  // The journal entries are made while the report is open, before the body is stored.
  for (ZELCell* const cell : cells)
    report->GetJournal()->ReportCreation({}, {cell}, new ZELHVTJournalInfo(number(cell->GetShape())));
  report->StoreBody(body, 0, 0, self);
  report->Close();
}
