#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecExtensions.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovInternalFactory.h"
#include "interfaces/ZELIJovInternalWallOnEdge.h"
#include "interfaces/ZELIJov_Extrude_SpecsGeneration.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIParmPublisher.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "sheet-metal/Generative.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include "technology/ZELIStmTechnologicalFactory.h"
#include "technology/ZELStmTechnologicalProcess.h"
#include <gtest/gtest.h>

// Other products may call with nothing, or with a deleted feature.
TEST(WrongCall, IsAnswered)
{
  using Spec = ZELISpecObject_var;
  SheetPart part;
  const Spec plate = part.AddWall(Rectangle(100, 60)), deleted = part.AddWall(Rectangle(10, 10));
  LifeCycleObject_var(deleted)->remove(0);
  ASSERT_EQ(part.Update(), 0);
  const Spec flange = part.AddFlange(PickEdge(plate, {0, 30, 2})), feature = AddEdgeWalls(part, {PickEdge(plate, {50, 60, 2})});
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{200, 0}, {240, 0}, {240, 30}}));
  const Spec upright = part.AddWall(Rectangle(60, 40), {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  const Spec later = part.AddBend(plate, upright);
  ASSERT_EQ(part.Update(), 0);
  const double volume = ZELMeasure(part.Folded()).volume;

  const ZELIJovInternalWallOnEdge_var dialog = feature;
  const ZELIJovBend_var bend = later;
  const ZELIJov_Extrude_SpecsGeneration_var generated = plate;
  const ZELIStmTechnologicalModify_var technology = extrusion;
  ZELIStmTechnologicalProcess foreign;
  Spec none;
  ZELBody_var body = part.Folded();
  ZELListValZELISpecObject_var features;
  bool affected;
  ZELIMmiMechanicalFeature_var stamp;
  const std::pair<const char*, std::function<HRESULT()>> refused[] = {
    {"no place for the answer", [&] { return ZELIAttrBehavior_var(bend)->GetRequestedBehavior(nullptr, nullptr); }},
    {"no visitor", [&] { return ZELIParmPublisher_var(bend)->VisitChildren({}, 1); }},
    {"no extrude", [&] { return generated->CreateSpecifications(nullptr, nullptr, nullptr); }},
    {"no profile", [&] { return generated->UpdateSpecifications(nullptr, nullptr); }},
    {"no extrude for a face", [&] { return generated->GetFaceStorageFeature(nullptr, none); }},
    {"a process of another kind", [&] { return technology->UpdateProcessCells(&foreign, affected); }},
    {"no geometric factory", [&] { return ZELIJov_Wall_var(plate)->TranslateBody(nullptr, nullptr, body); }},
    {"a stamp in a deleted wall", [&] { return ZELIJovInternalFactory_var(part.GetContainer())->CreateStampType16(deleted, &stamp); }},
  };
  for (const auto& [what, call] : refused) EXPECT_TRUE(FAILED(call())) << what;
  EXPECT_EQ(dialog->GetWallShapePlaneDirections(nullptr, nullptr), S_OK);      // neither is wanted
  EXPECT_EQ(ZELISHM_NewGenerative_var(flange)->GetGeneratedFeatures(nullptr, features), S_OK);
  EXPECT_EQ(features.Size(), 0);
  part.GetPart()->SetToBeUpdated(1);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-6);
}
