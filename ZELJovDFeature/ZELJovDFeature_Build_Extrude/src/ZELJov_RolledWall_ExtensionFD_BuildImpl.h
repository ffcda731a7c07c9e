#pragma once
#include "ZELJovDFeature_Build_Extrude/src/RolledWallBuild.h"

// Builds a rolled wall folded: its profile swept between the limits, thickened.
class ZELJov_RolledWall_ExtensionFD_BuildImpl : public RolledWallBuild
{
protected:
  HRESULT BuildMasterShape() override;
  HRESULT BuildMasterResult() override;

private:
  HRESULT ComputeMasterShape(const ZELISpecObject_var& profile);
};
