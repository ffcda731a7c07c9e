#include "ZELJovDFeature_Model_Wall/src/ZELJov_Wall_LifeCycle.h"
#include "document/ZELFeatCont.h"
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELModelEvents.h"
#include "mechanical/ZELVisibility.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

ZEL_DIRECT(LifeCycleObject, ZELJov_Wall_LifeCycle, "ZELJov_Wall")

namespace {

void ShowInputs(const ZELISpecObject_var& wall)
{
  const ZELISpecScan_var scan = wall;
  const std::unique_ptr<ZELListValZELISpecObject_var> inputs(scan ? scan->GetInputs() : nullptr);
  if (!inputs) return;
  for (const ZELISpecObject_var& input : *inputs) {
    const ZELIGraphicProperties_var properties = input;
    if (!properties || properties->GetShowMode() == 1) continue;
    properties->SetShowMode(1);
    if (const ZELIMMNotifier_var notifier = input) notifier->Notify(0);
  }
}

// A sketch is the designer's own work: it does not go with the wall.
void ReturnSketch(const ZELISpecObject_var& wall)
{
  ZELISpecObject_var profile;
  if (const ZELIJov_Wall_var drawn = wall) drawn->GetProfile(profile);
  if (!ZELISHM_InsideGenerative_var(wall)) ZELSmModelAggregationTools::DisaggregateSketch(profile, wall);
}

}

void ZELJov_Wall_LifeCycle::remove(int option)
{
  const ZELISpecObject_var wall(this);
  if (option == 0 && !ZELSpecIsClipSource(wall->GetFeatContainer())) {
    ShowInputs(wall);
    ReturnSketch(wall);
  }
  ZELMfLifeCycleObjectAdapter::remove(option);
}
