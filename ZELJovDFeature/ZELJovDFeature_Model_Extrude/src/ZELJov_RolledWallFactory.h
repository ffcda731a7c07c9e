#pragma once
#include "ZELJovDFeature_Model_Extrude/src/SweptSheetFactory.h"

// Creates rolled walls; once they are in the part it fills them.
class ZELJov_RolledWallFactory : public SweptSheetFactory
{
public:
  using SweptSheetFactory::SweptSheetFactory;

  HRESULT CreateRolledWall(ZELISpecObject_var& rolledWall);
  HRESULT CreateRolledWallSpecs();

private:
  HRESULT InitKFactor();                                   // it follows the part's
};
