#include "sheet-metal/ModelTools.h"
#include "document/ZELIBuild.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecExtensions.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELTransfoManager.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfProcReport.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtPart.h"
#include "mechanical/ZELVisibility.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELISketch.h"

namespace {

// An object without a configuration of its own, such as a bend's surface, was built with that of the feature above it.
ZELISpecObject_var FindConfigured(ZELISpecObject_var object)
{
  while (object && !ZELISHMSoftConfiguration_var(object))
    object = object->GetExtendedFeature() ? object->GetExtendedFeature() : object->GetFather();
  return object;
}

// What lies in the part, in a set or in the part's tool belongs to the designer alone.
bool IsOwned(const ZELISpecObject_var& object)
{
  const ZELISpecObject_var father = object->GetFather();
  if (!father) return false;
  if (father->IsOfLateType("SHM_NewGenTool")) return true;
  return !father->IsOfLateType("MechanicalPart") && !father->IsOfLateType("MechanicalTool") && !father->IsOfLateType("ZELMfSet");
}

void Show(const ZELISpecObject_var& object, int mode)
{
  if (const ZELIGraphicProperties_var graphics = object) graphics->SetShowMode(mode);
}

}

HRESULT ZELSmModelTools::GetBodyFromSpec(const ZELISpecObject_var& specification, ZELBody_var& body)
{
  body = nullptr;
  if (!specification) return E_FAIL;
  if (const ZELIMfBRep_var reference = specification) {
    body = reference->GetBody();
    return body ? S_OK : E_FAIL;
  }

  ZELISpecObject_var holder = specification;
  if (ZELISHMBaseComponent_var(specification)) holder = ZELMfResult::ResultOf(specification, ZELMfView::Folded);
  const ZELIGeometricalElement_var element = holder;
  if (!element) return E_FAIL;
  body = element->GetBodyResult();
  return body || holder->IsOfLateType("SHM_Result") ? S_OK : E_FAIL;
}

ZELBody_var ZELSmModelTools::GetBodyFromSpec(const ZELISpecObject_var& specification)
{
  ZELBody_var body;
  GetBodyFromSpec(specification, body);
  return body;
}

HRESULT ZELSmModelTools::GetConfiguration(const ZELISpecObject_var& feature, ZELSoftwareConfiguration*& configuration, int& isNew)
{
  configuration = nullptr;
  isNew = 0;
  const ZELISHMSoftConfiguration_var levels = FindConfigured(feature);
  return levels ? levels->GetConfiguration(configuration, isNew) : E_FAIL;
}

HRESULT ZELSmModelTools::StoreConfiguration(const ZELISpecObject_var& feature, ZELIn<ZELSoftwareConfiguration> configuration,
                                            unsigned char)
{
  const ZELISpecAttrAccess_var access = FindConfigured(feature);
  return access && configuration ? access->SetString(access->GetAttrKey("SHM_Configuration"), configuration->GetText()) : E_FAIL;
}

short ZELSmModelTools::GetLevel(ZELIn<ZELSoftwareConfiguration> configuration)
{
  return ZELSHMSoftwareConfiguration::Of(configuration).GetLevel();
}

HRESULT ZELSmModelTools::GetPartThickness(const ZELISpecObject_var& feature, double& millimetres)
{
  return ZELSmSMParameters(feature).GetThickness(millimetres);
}

HRESULT ZELSmModelTools::CloneBody(ZELIn<ZELGeoFactory> factory, ZELIn<ZELBody> body, ZELBody_var& clone, const ZELTopData& topData,
                                   int, int)
{
  clone = nullptr;
  if (!factory || !body) return E_FAIL;
  const std::unique_ptr<ZELSmartBodyDuplicator> duplicator(factory->CreateDuplicator(body, topData));
  duplicator->Run();
  clone = duplicator->GetResult();
  return clone ? S_OK : E_FAIL;
}

HRESULT ZELSmModelTools::CreateProcReport(const ZELISpecObject_var& holder, ZELIn<ZELBody> body,
                                          ZELIn<ZELSoftwareConfiguration> configuration, std::unique_ptr<ZELHVTJournalList> journal,
                                          const ZELListValZELBaseUnknown_var& inputs, const ZELListValZELBaseUnknown_var& sources,
                                          bool isResult)
{
  const ZELIMfProcReport_var report = holder;
  if (!report || !body) return E_FAIL;
  ZELListValZELBaseUnknown_var all = inputs;
  all.Append(sources);
  report->CreateProcReport(configuration, all, {}, isResult ? 0 : 2, {});
  report->TakeJournal(journal.release());
  const HRESULT status = report->StoreBody(body, sources, 0, holder);
  report->Close();
  return status;
}

void ZELSmModelTools::ThrowErrorUpdate(int, const ZELUnicodeString& text)
{
  const auto error = ZELMake<ZELMfErrUpdate>();
  error->SetDiagnostic(1, text);
  ZELError::Throw(error);
}

ZELMfErrUpdate_var ZELSmModelErrorTools::GetLastInternalError(const ZELISpecObject_var& feature, const char* key,
                                                              const char* catalogue)
{
  ZELError_var reason = ZELError::ZELGetLastError();
  if (reason) ZELError::Flush();
  else reason = ZELMake<ZELSmModelInternalError>(key, catalogue, std::vector{ZELSpecNameOf(feature)});
  ZELMfErrUpdate_var error(dynamic_cast<ZELMfErrUpdate*>(reason.Get()));
  if (!error) error = ZELMake<ZELMfErrUpdate>(reason);
  error->SetAssociatedFeature(feature);
  return error;
}

HRESULT ZELSmModelAggregationTools::AggregateSketch(const ZELISpecObject_var& sketch, const ZELISpecObject_var& feature, int)
{
  if (!feature || !ZELISketch_var(sketch) || IsOwned(sketch)) return S_OK;
  if (const HRESULT status = ZELIDescendants_var(feature)->Append(sketch); FAILED(status)) return status;
  Show(sketch, 0);
  return S_OK;
}

HRESULT ZELSmModelAggregationTools::DisaggregateSketch(const ZELISpecObject_var& sketch, const ZELISpecObject_var& feature)
{
  if (!feature || !ZELISketch_var(sketch) || sketch->GetFather() != feature) return S_OK;
  if (const HRESULT status = ZELIPrtProceduralView_var(sketch)->Insert({}, 0, feature); FAILED(status)) return status;
  Show(sketch, 1);
  return S_OK;
}

HRESULT ZELSmModelAggregationTools::AggregateFeatureOnFly(const ZELISpecObject_var& element, const ZELISpecObject_var& feature)
{
  if (!feature || !element || ZELISketch_var(element) || element->GetFather() || element == PartOf(feature)) return S_OK;
  return ZELIDescendants_var(feature)->Append(element);
}

void ZELSmModelAggregationTools::DisaggregateUnused(const ZELISpecObject_var& element, const ZELISpecObject_var& feature)
{
  if (!element || ZELIMfBRep_var(element) || element->GetFather() != feature) return;
  const std::vector<ZELSpecLink> links = ZELSpecGetLinks(feature);
  if (std::ranges::find(links, element, &ZELSpecLink::object) == links.end()) ZELIDescendants_var(feature)->Remove(element);
}

HRESULT ZELSmModel_InterfacesTools::Recherche_Objet_IN(const ZELISpecObject_var& feature, const ZELIID& id,
                                                       ZELListValZELISpecObject_var& objects)
{
  objects.RemoveAll();
  const ZELIDescendants_var descendants = feature;
  if (!descendants) return E_FAIL;
  descendants->GetAllChildren(id.name, objects);
  return S_OK;
}

HRESULT ZELSmUngroupToolsUtilities::RechercheDunEnfantDuneCelluleATraversScopes(ZELIn<ZELCell> cell,
                                                                                const ZELISpecObject_var& oldResult,
                                                                                const ZELISpecObject_var& newResult,
                                                                                ZELListPtrZELCell& children)
{
  children.RemoveAll();
  return ZELMfBRepServices::GetCellsOfSameLabel(cell, oldResult, newResult, children);
}
