#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMechanicalTool.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include "sheet-metal/TechnologyAdaptors.h"
#include "technology/ZELJovExtrusionTechProcessBuilder.h"

namespace {

// Other order processes would list the part again, and this one itself without end.
bool HasProcesses(const ZELISpecObject_var& feature)
{
  if (ZELISHMOrderProcess_var(feature)) return false;
  const ZELIJovNewWallOnEdge_var wall = feature;
  int withBend = 0;
  return !wall || (SUCCEEDED(wall->GetWithBend(withBend)) && withBend);
}

// A feature that continues a bend of an earlier one joins its process. Most extrusions continue none: that is asked once, not for each bend.
HRESULT Modify(const ZELListPtrZELIStmTechnologicalProcess& processes, const ZELISpecObject_var& feature)
{
  const ZELIStmTechnologicalModify_var modifier = feature;
  const ZELIMechanicalProperties_var properties = feature;
  if (!modifier || processes.Size() == 0 || (properties && properties->IsInactive())) return S_OK;
  bool continues = false;
  const HRESULT asked = ZELJovExtrusionTechProcessBuilder(feature).UpdateProcesses(continues, nullptr);
  if (FAILED(asked) || !continues) return asked;
  for (ZELIStmTechnologicalProcess* const process : processes) {
    bool affected = false;
    if (!ZELIStmBending_var(process)) continue;
    if (const HRESULT status = modifier->UpdateProcessCells(process, affected); FAILED(status)) return status;
    if (!affected) continue;
    ZELIStmTechnologicalProcess* modified = nullptr;
    ZELListPtrZELIStmTechnologicalProcess others;
    if (const HRESULT status = modifier->UpdateAfterModifier(process, modified, others); FAILED(status)) return status;
    if (modified) process->GetImplementation()->SetLastModifier(feature);
  }
  return S_OK;
}

}

// Lists how the whole part is manufactured, in the order of its features.
class ZELESHMOrderProcessFactory : public ZELEStmTechnologicalFactory
{
public:
  HRESULT CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess&) override { return S_OK; }

  HRESULT CreateAllTechProcess(const ZELListPtrZELIStmTechnologicalProcess& known,
                               ZELListPtrZELIStmTechnologicalProcess& created) override
  {
    const ZELISHMOrderProcess_var order(this);
    ZELISpecObject_var tool;
    if (!order || FAILED(order->GetToolSpec(tool)) || !ZELIMechanicalTool_var(tool)) return E_FAIL;
    ZELListValZELISpecObject_var features;
    ZELINewDescendants_var(tool)->GetDescendants(ZELISpecObject::ClassName(), features);
    ZELListPtrZELIStmTechnologicalProcess ofPart;
    const ZELGeoFactory_var factory = GetFeatureGeoFactory(tool.Get());
    HRESULT status = S_OK;
    for (int place = 1; place <= features.Size() && SUCCEEDED(status); ++place) {
      status = Modify(ofPart, features[place]);
      if (SUCCEEDED(status) && HasProcesses(features[place])) status = ZELSmCollectTechProcesses({features[place]}, known, ofPart);
      factory->LetDomainsRest();                           // what it found in the result would stay in memory
    }
    created.Append(ofPart);
    return FAILED(status) ? status : S_OK;
  }
};

ZEL_DIRECT(ZELIStmTechnologicalFactory, ZELESHMOrderProcessFactory, "ZELSHMOrderProcess")
