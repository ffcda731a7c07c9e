// A host in small: draws a plate with holes, has the sheet-metal module build it folded and flat, and writes both as STEP files.
#include "StepFile.h"
#include "interfaces/ZELIJov_Factory.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtDocument.h"
#include "mechanical/ZELUpdateEngine.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELOMModule.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELISketch.h"
#include <iostream>

namespace {

// 120 x 80 mm with four holes of 8 mm, drawn on the plane z = 0.
ZELISpecObject_var DrawProfile(const ZELIContainer_var& container)
{
  constexpr double origin[3] = {0, 0, 0}, horizontal[3] = {1, 0, 0}, vertical[3] = {0, 1, 0};
  const ZELISpecObject_var sketch = ZELISketchFactory_var(container)->CreateSketch(origin, horizontal, vertical);

  const ZELI2DWFFactory_var pen = sketch;
  constexpr double corners[4][2] = {{0, 0}, {120, 0}, {120, 80}, {0, 80}};
  for (int corner = 0; corner < 4; ++corner) pen->CreateLine(corners[corner], corners[(corner + 1) % 4]);
  for (const double x : {15., 105.}) {
    for (const double y : {15., 65.}) {
      const double centre[2] = {x, y};
      pen->CreateCircle(centre, 4);
    }
  }
  return sketch;
}

void Show(const char* state, const ZELISpecObject_var& feature, const char* view, const std::string& file)
{
  ZELBody_var body;
  ZELSmModelTools::GetBodyFromSpec(ZELMfResult::ResultOf(feature, view), body);
  const ZELMeasure measure(body);
  WriteStepFile(body, file);
  std::cout << state << ": " << measure.size.x << " x " << measure.size.y << " x " << measure.size.z << " mm, volume " << measure.volume
            << " mm3, surface " << measure.area << " mm2, written to " << file << '\n';
}

}

int main()
try {
  ZELUnicodeString message;
  if (!ZELOMModule::Load("ZELJovDFeature", message)) throw std::runtime_error(message);

  // A new part with its sheet-metal parameters.
  ZELPrtDocument document;
  const ZELISmParameter_var parameters = document.GetPart();
  parameters->CreateParameters();
  parameters->SetThickness(1.5);

  // A wall follows the part's thickness; its profile is a sketch.
  const ZELIJov_Factory_var factory = document.GetContainer();
  const ZELISpecObject_var plate = factory->CreateWall(document.GetPart(), 0);
  ZELIJov_Wall_var(plate)->SetProfile(DrawProfile(document.GetContainer()));

  if (ZELUpdateEngine::Update(document.GetPart()) != 0)
    throw std::runtime_error(ZELIUpdateError_var(plate)->GetUpdateError()->GetNLSMessage());
  Show("Folded", plate, ZELMfView::Folded, "plate-folded.step");
  Show("Flat", plate, ZELMfView::Flat, "plate-flat.step");
}
catch (const ZELError_var& error) {
  std::cerr << error->GetNLSMessage() << '\n';
  return 1;
}
catch (const std::exception& error) {
  std::cerr << error.what() << '\n';
  return 1;
}
