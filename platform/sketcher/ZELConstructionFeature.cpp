#include "sketcher/ZELConstructionFeature.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecCatalogue.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "mechanical/ZELMfProcReport.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELError.h"

ZELConstructionFeature::ZELConstructionFeature(const ZELIContainer_var& container, const char* startUp) :
  ZELSpecObject(container, ZELSpecCatalogue::Get("ZELSmNewCatalogueStartUps")->Find(startUp)) {}

HRESULT ZELConstructionFeature::Build()
{
  try {
    Compute();
    return S_OK;
  }
  catch (const ZELError_var& error) {
    error->SetNLSRequestParams({ZELSpecNameOf(ZELISpecObject_var(this))});
    throw;
  }
}

ZELGeoFactory_var ZELConstructionFeature::GetGeoFactory()
{
  return ZELIPrtContainer_var(GetFeatContainer())->GetGeometricContainer();
}

void ZELConstructionFeature::Store(const TopoDS_Shape& shape, std::function<int(const TopoDS_Shape&)> number)
{
  if (!number) number = [count = 0](const TopoDS_Shape&) mutable { return ++count; };
  const ZELBody_var body = GetGeoFactory()->CreateBody(shape);
  ZELListPtrZELCell cells;
  body->GetAllCells(cells);

  const ZELISpecObject_var self(this);
  const ZELIMfProcReport_var report = self;
  report->CreateProcReport(nullptr, {}, {}, 2, {});
  for (ZELCell* const cell : cells) report->GetJournal()->ReportCreation({}, {cell}, new ZELHVTJournalInfo(number(cell->GetShape())));
  report->StoreBody(body, 0, 0, self);
  report->Close();
}
