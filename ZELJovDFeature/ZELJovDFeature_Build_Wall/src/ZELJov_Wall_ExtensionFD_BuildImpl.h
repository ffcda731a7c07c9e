#pragma once
#include "ZELJovDFeature_Build_Wall/src/WallBuild.h"

// Builds a wall folded: the face inside its profile, thickened.
class ZELJov_Wall_ExtensionFD_BuildImpl : public WallBuild
{
protected:
  HRESULT BuildMasterShape() override;
  HRESULT BuildMasterResult() override;

private:
  HRESULT ComputeFoldedShape(const ZELISpecObject_var& profile);
  HRESULT FindSupportSkin();
  HRESULT TurnTowardsSupport(int& materialDirection);

  ZELISpecObject_var input;                                // the result that the wall is built on
  ZELBody_var inputBody;
};
