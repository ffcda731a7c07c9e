/*
 * Gives back a feature's inputs before the feature is deleted: hidden inputs are shown, sketches
 * are released, and planes that lie under the feature are inserted into the part again. The base
 * class then does the deletion. One class serves the five feature types it is registered for.
 */
#include "ZELJovDFeature_Model_Wall/src/ZELJov_Wall_LifeCycle.h"
#include "construction-geometry/ZELIGSMPlane.h"
#include "document/ZELFeatCont.h"
#include "document/ZELSpecExtensions.h"
#include "mechanical/ZELModelEvents.h"
#include "mechanical/ZELPrtPart.h"
#include "mechanical/ZELVisibility.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

ZEL_DIRECT(LifeCycleObject, ZELJov_Wall_LifeCycle, "ZELJov_Wall", "ZELJov_WallOnEdge", "ZELJov_Extrude", "ZELJov_RolledWall",
           "ZELJov_Extrusion")

namespace {

void ShowInputs(const ZELISpecObject_var& feature)
{
  const ZELISpecScan_var scan = feature;
  const std::unique_ptr<ZELListValZELISpecObject_var> inputs(scan ? scan->GetInputs() : nullptr);
  if (!inputs) return;
  for (const ZELISpecObject_var& input : *inputs) {
    const ZELIGraphicProperties_var properties = input;
    // Mode 1 is the visible one; inputs that have it already are passed over and get no
    // notification.
    if (!properties || properties->GetShowMode() == 1) continue;
    properties->SetShowMode(1);
    if (const ZELIMMNotifier_var notifier = input) notifier->Notify(0);
  }
}

void ReturnInputs(const ZELISpecObject_var& feature)
{
  for (const auto& [attribute, input] : ZELSpecGetLinks(feature)) {
    ZELSmModelAggregationTools::DisaggregateSketch(input, feature);
    if (ZELIGSMPlane_var(input) && input->GetFather() == feature) ZELIPrtProceduralView_var(input)->Insert(nullptr, 0, feature);
  }
}

}

void ZELJov_Wall_LifeCycle::remove(int option)
{
  const ZELISpecObject_var feature(this);
  if (option == 0 && !ZELSpecIsClipSource(feature->GetFeatContainer()) && !ZELISHM_InsideGenerative_var(feature)) {
    // Both calls go before the base class's removal, since they read the inputs and links from the
    // feature while it still has them.
    ShowInputs(feature);
    ReturnInputs(feature);
  }
  ZELMfLifeCycleObjectAdapter::remove(option);
}
