#pragma once
#include "ZELJovDFeature_Model_Extrude/src/SweptSheetFactory.h"

ZEL_DECLARE(ZELISmManageKFactor)

// Creates extrusions. One object makes one: its caller puts the extrusion into the part before it is filled.
class ZELJovExtrusionFeatureFactory : public SweptSheetFactory
{
public:
  using SweptSheetFactory::SweptSheetFactory;

  HRESULT CreateExtrusion(ZELISpecObject_var& extrusion);
  HRESULT CreateExtrusionSpecs();

private:
  HRESULT LinkToSheetMetalParameters();
};

// Gives a bend or another extrusion the values that decide how long its bends are flat. What follows the part does so in the copy too.
void CopyFlatLength(const ZELISmManageKFactor_var& model, const ZELISmManageKFactor_var& copy);
