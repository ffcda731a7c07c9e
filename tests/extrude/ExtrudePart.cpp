/*
 * Creates extrudes through the sheet metal factory and lists what they generate, for the tests of
 * this folder.
 */
#include "extrude/ExtrudePart.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/Generative.h"
#include <gtest/gtest.h>

ZELISpecObject_var ExtrudePart::AddExtrude(const Drawing& drawing, int type, const SketchPlane& plane)
{
  ZELISpecObject_var extrude;
  const HRESULT status = GetFactory()->CreateExtrude(GetPart(), extrude);
  // A failure here is reported without ending the test, so callers get a null handle back;
  // otherwise profile, type and length are set, but nothing is updated yet.
  if (!extrude) {
    ADD_FAILURE() << ZELError::ZELGetLastError(status)->GetNLSMessage();
    return nullptr;
  }
  const ZELIJov_Extrude_var sheet = extrude;
  EXPECT_EQ(sheet->SetProfile(AddSketch(drawing, plane), false, false, true), S_OK);
  EXPECT_EQ(sheet->SetExtrudeType(type), S_OK);
  EXPECT_EQ(sheet->SetLength(0, 60), S_OK);
  return extrude;
}

ZELListValZELISpecObject_var GeneratedBy(const ZELISpecObject_var& extrude)
{
  ZELListValZELISpecObject_var features;
  EXPECT_EQ(ZELISHM_NewGenerative_var(extrude)->GetAllGeneratedFeatures(features), S_OK);
  return features;
}
