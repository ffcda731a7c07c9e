#include "document/ZELFeatCont.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ModelTools.h"

// A deleted extrude, rolled wall or extrusion gives its sketch back: it is the designer's own work.
class ZELJovSweptSheetLifeCycle : public ZELMfLifeCycleObjectAdapter
{
public:
  void remove(int option) override
  {
    const ZELISpecObject_var sheet(this);
    ZELISpecObject_var profile;
    if (const ZELIJov_Extrude_var model = sheet) model->GetProfile(profile);
    if (option == 0 && !ZELSpecIsClipSource(sheet->GetFeatContainer()))
      ZELSmModelAggregationTools::DisaggregateSketch(profile, sheet);
    ZELMfLifeCycleObjectAdapter::remove(option);
  }
};

ZEL_DIRECT(LifeCycleObject, ZELJovSweptSheetLifeCycle, "ZELJov_Extrude", "ZELJov_RolledWall", "ZELJov_Extrusion")
