#pragma once
#include "ZELJovDFeature_Build_Extrude/src/RolledWallBuild.h"

// Builds a rolled wall flat: its folded shape unrolled, thickened again.
class ZELJov_RolledWall_ExtensionFP_BuildImpl : public RolledWallBuild
{
protected:
  HRESULT BuildSlaveShape() override;
  HRESULT BuildSlaveResult() override;
};
