#pragma once
#include "foundation/src/ZELJovWorkingBody.h"
#include "sheet-metal-geometry/CuttingEdge.h"
#include "sheet-metal-geometry/SheetBuild.h"

// Builds a bend flat: its strip is unrolled beside the wall that stays, the other wall moves to its end, and all become one sheet.
class ZELJovBendExtensionFPBuildImpl : public ZELSHMBaseBuild
{
protected:
  HRESULT BuildSlaveShape() override;
  HRESULT BuildSlaveResult() override;
  void Clean() override;

private:
  HRESULT Unfold();
  HRESULT Join();
  HRESULT Explain(HRESULT);                                // a failure without a reason gets one

  // From the first step to the second.
  std::unique_ptr<ZELHVTJournalList> moves;
  ZELJovWorkingBody walls, skin, notModified;
  ZELListPtrZELSmCuttingEdge cuttingEdges;
};
