#pragma once
#include "ZELJovDFeature_Model_Extrude/src/SweptSheetFactory.h"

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
