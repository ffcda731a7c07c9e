#include "ZELJovDFeature_Model_Wall/src/ZELJov_Wall_LifeCycle.h"
#include "document/ZELFeatCont.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJov_Wall.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"

ZEL_DIRECT(LifeCycleObject, ZELJov_Wall_LifeCycle, "ZELJov_Wall")

// A sketch is the designer's own work: it does not go with the wall.
static void ReturnSketch(const ZELISpecObject_var& wall)
{
  ZELISpecObject_var profile;
  if (const ZELIJov_Wall_var drawn = wall) drawn->GetProfile(profile);
  if (!ZELISHM_InsideGenerative_var(wall)) ZELSmModelAggregationTools::DisaggregateSketch(profile, wall);
}

void ZELJov_Wall_LifeCycle::remove(int option)
{
  const ZELISpecObject_var wall(this);
  if (option == 0 && !ZELSpecIsClipSource(wall->GetFeatContainer())) {
    ZELJovShowInputs(wall);
    ReturnSketch(wall);
  }
  ZELMfLifeCycleObjectAdapter::remove(option);
}
