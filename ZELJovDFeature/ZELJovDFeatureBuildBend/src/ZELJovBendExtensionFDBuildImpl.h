#pragma once
#include "sheet-metal-geometry/SheetBuild.h"

// Builds a bend folded: its surface is there already, now it becomes one sheet with its walls.
class ZELJovBendExtensionFDBuildImpl : public ZELSHMBaseBuild
{
protected:
  HRESULT BuildMasterResult() override;

private:
  HRESULT ComputeFoldedPart();
};
