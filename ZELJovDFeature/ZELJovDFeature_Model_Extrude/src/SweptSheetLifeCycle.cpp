#include "document/ZELFeatCont.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

// A deleted extrude, rolled wall or extrusion gives back what others may need: its sketch, which is the designer's own work, and planes
// of its own at which other features end too.
class ZELJovSweptSheetLifeCycle : public ZELMfLifeCycleObjectAdapter
{
public:
  void remove(int option) override
  {
    const ZELISpecObject_var sheet(this);
    if (const ZELIJov_Extrude_var model = sheet; model && option == 0 && !ZELSpecIsClipSource(sheet->GetFeatContainer())) {
      ZELISpecObject_var profile;
      model->GetProfile(profile);
      ZELSmModelAggregationTools::DisaggregateSketch(profile, sheet);
      for (const int side : {0, 1}) {
        ZELISpecObject_var limit;
        model->GetLimit(side, limit);
        if (limit && !ZELIMfBRep_var(limit) && limit->GetFather() == sheet && IsUsedBeside(sheet, limit))
          ZELIPrtProceduralView_var(limit)->Insert(nullptr, 0, sheet);
      }
    }
    ZELMfLifeCycleObjectAdapter::remove(option);
  }

private:
  static bool IsUsedBeside(const ZELISpecObject_var& sheet, const ZELISpecObject_var& element)
  {
    ZELListValZELBaseUnknown_var features;
    sheet->GetFeatContainer()->ListMembers(ZELISHMBaseComponent::ClassName(), features);
    return std::ranges::any_of(features, [&](const ZELISpecObject_var& feature) {
      const auto isElement = [&](const ZELSpecLink& link) { return link.object == element; };
      return feature != sheet && std::ranges::any_of(ZELSpecGetLinks(feature), isElement);
    });
  }
};

ZEL_DIRECT(LifeCycleObject, ZELJovSweptSheetLifeCycle, "ZELJov_Extrude", "ZELJov_RolledWall", "ZELJov_Extrusion")
