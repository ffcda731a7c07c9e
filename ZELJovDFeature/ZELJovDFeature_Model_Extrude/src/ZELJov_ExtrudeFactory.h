#pragma once
#include "ZELJovDFeature_Model_Extrude/src/SweptSheetFactory.h"

// Creates extrudes.
class ZELJov_ExtrudeFactory : public SweptSheetFactory
{
public:
  using SweptSheetFactory::SweptSheetFactory;

  // Null when it cannot be filled.
  HRESULT CreateExtrude(ZELISpecObject_var& extrude);
};
