/*
 * Gives a bend feature one process from the folded faces that its drafting tools find, then adds
 * the processes of the features in the tool of its boolean operation. The bend's own process has
 * to succeed first, otherwise nothing of the tool is collected.
 */
#include "interfaces/ZELIJovBendDraftingTools.h"
#include "mechanical/ZELMechanicalTool.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal/BooleanTool.h"
#include "sheet-metal/TechnologyAdaptors.h"
#include "technology/BendProcess.h"

// A bend is one process; what its tool holds has its own.
class ZELEJovBendTechFactory : public ZELEStmTechnologicalBendingFactory
{
public:
  HRESULT CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess& created) override
  {
    const ZELISpecObject_var feature(this);
    BendProcess bend;
    // Asked for only because GetFaces returns both views together; the process is made from the
    // folded ones.
    ZELListPtrZELCell flatFaces, flatFirst, flatSecond;
    const HRESULT found = ZELIJovBendDraftingTools_var(this)->GetFaces(bend.faces, bend.firstSupports, bend.secondSupports, flatFaces,
                                                                       flatFirst, flatSecond);
    // Checked before the K factor is read, so that an update error of the feature is reported
    // rather than a missing value.
    if (FAILED(found) || bend.faces.Size() == 0) return FailWithoutProcess(feature);
    bend.firstSupports.RemoveDuplicates();
    bend.secondSupports.RemoveDuplicates();
    if (const HRESULT status = ZELISmFeatureReadValues_var(this)->GetKFactor(bend.kFactor); FAILED(status)) return status;
    return AddBendProcess(feature, bend, created);
  }

  HRESULT CreateAllTechProcess(const ZELListPtrZELIStmTechnologicalProcess& known,
                               ZELListPtrZELIStmTechnologicalProcess& created) override
  {
    if (const HRESULT status = CreateTechProcess(created); FAILED(status)) return status;
    // Without an operation or a tool the list of features stays empty, and the bend's own process
    // is the whole result.
    const ZELIPrtBooleanOperation_var operation(this);
    ZELISpecObject_var tool;
    if (operation) operation->GetTool(tool);
    ZELListValZELISpecObject_var features;
    if (const ZELINewDescendants_var held = tool) held->GetDescendants(ZELISpecObject::ClassName(), features);
    return ZELSmCollectTechProcesses(features, known, created);
  }
};

ZEL_DIRECT(ZELIStmTechnologicalFactory, ZELEJovBendTechFactory, "ZELJov_Bend")
