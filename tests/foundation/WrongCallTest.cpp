/*
 * Calls the interfaces of several features with null, deleted, later or otherwise unfit arguments,
 * and expects a failure each time and an unharmed part. The part is built and measured first, then
 * the wrong calls run one after another on the same features. After each call the relations that
 * it might have damaged are checked. At the end a forced rebuild must give the same volume.
 */
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecExtensions.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovInternalFactory.h"
#include "interfaces/ZELIJovInternalWallOnEdge.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Extrude_SpecsGeneration.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ParameterManagers.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include "technology/ZELIStmTechnologicalFactory.h"
#include "technology/ZELStmTechnologicalProcess.h"
#include <gtest/gtest.h>

// Other products may call with nothing, with a deleted feature or with one that comes later in the part.
TEST(WrongCall, IsAnsweredAndLosesNothing)
{
  using Spec = ZELISpecObject_var;
  SheetPart part;
  const Spec plate = part.AddWall(Rectangle(100, 60)), deleted = part.AddWall(Rectangle(10, 10));
  // The variable keeps pointing to the removed wall, which is what the cases with a deleted
  // feature need.
  LifeCycleObject_var(deleted)->remove(0);
  ASSERT_EQ(part.Update(), 0);
  const Spec edge = PickEdge(plate, {0, 30, 2}), flange = part.AddFlange(edge), feature = AddEdgeWalls(part, {PickEdge(plate, {50, 60, 2})});
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{200, 0}, {240, 0}, {240, 30}}));
  const Spec upright = part.AddWall(Rectangle(60, 40), {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  // The bend is created after the flange, the walls and the extrusion, so for them it is a feature
  // that comes later.
  const Spec later = part.AddBend(plate, upright);
  ASSERT_EQ(part.Update(), 0);
  const double volume = ZELMeasure(part.Folded()).volume;

  const ZELIJovNewWallOnEdge_var walls = feature;
  const ZELISmManageKFactor_var kFactor = feature;
  const ZELIJovInternalWallOnEdge_var dialog = feature;
  const ZELIJovBend_var bend = later;
  const ZELIJov_Extrude_SpecsGeneration_var generated = plate;
  const ZELIStmTechnologicalModify_var technology = extrusion;
  // A bare process of the base class, which is not the kind that the extrusion works with.
  ZELIStmTechnologicalProcess foreign;
  Spec none;
  ZELBody_var body = part.Folded();
  ZELListValZELISpecObject_var features;
  bool affected;
  ZELIMmiMechanicalFeature_var stamp;
  // The functions capture by reference and run in the loop below, so they see the objects as the
  // calls before them left them.
  const std::pair<const char*, std::function<HRESULT()>> refused[] = {
    {"no place for the answer", [&] { return ZELIAttrBehavior_var(bend)->GetRequestedBehavior(nullptr, nullptr); }},
    {"no visitor", [&] { return ZELIParmPublisher_var(bend)->VisitChildren({}, 1); }},
    {"no extrude", [&] { return generated->CreateSpecifications(nullptr, nullptr, nullptr); }},
    {"no profile", [&] { return generated->UpdateSpecifications(nullptr, nullptr); }},
    {"no extrude for a face", [&] { return generated->GetFaceStorageFeature(nullptr, none); }},
    {"a process of another kind", [&] { return technology->UpdateProcessCells(&foreign, affected); }},
    {"no geometric factory", [&] { return ZELIJov_Wall_var(plate)->TranslateBody(nullptr, nullptr, body); }},
    {"a stamp in a deleted wall", [&] { return ZELIJovInternalFactory_var(part.GetContainer())->CreateStampType16(deleted, &stamp); }},
    {"a deleted edge", [&] { return ZELIJov_WallOnEdge_var(flange)->SetEdge(deleted); }},
    {"a deleted plane", [&] { return walls->SetPlaneSupport(deleted); }},
    {"a deleted tear face", [&] { return extrusion->AddTearFace(deleted); }},
    {"a later edge", [&] { return ZELIJov_WallOnEdge_var(flange)->SetEdge(later); }},
    {"later edges", [&] { return walls->SetEdgeList({later}); }},
    {"later ends", [&] { return walls->SetBendExtremities({later}); }},
    {"deleted ends", [&] { return bend->SetExtremities({deleted}); }},
    {"deleted ends of an extrusion", [&] { return extrusion->SetBendExtremities({deleted}); }},
    {"a formula without an end", [&] { return kFactor->SetKFactorRadius("1 +", {}); }},
    {"a wall as parameters", [&] { return bend->IsOnSecondarySheetMetalParameters(flange); }},
    {"the edge of another feature", [&] { return extrusion->SetLocalKFactor(edge, 0.3, none, 1); }},
  };
  // Counts the relations on the parameter for the K factor's radius. An incomplete formula must be
  // refused without removing one that is there or leaving a broken one behind.
  const auto radiusFormulas = [&] {
    Spec radius;
    kFactor->GetKFactorRadiusParm(radius);
    return ZELSmPwuParm({}, radius).GetInternalRelations().Size();
  };
  // Taken before the first wrong call, as the number to compare with after each of them.
  const int formulas = radiusFormulas();
  for (const auto& [what, call] : refused) {
    SCOPED_TRACE(what);
    EXPECT_TRUE(FAILED(call()));
    // A call that wrongly took the bend in as its input would have changed the bend's father.
    EXPECT_EQ(later->GetFather(), plate->GetFather());
    EXPECT_EQ(radiusFormulas(), formulas);
    // The lists of ends must still be readable, also after a later or deleted end was refused.
    for (const HRESULT status : {walls->GetBendExtremities(features), bend->GetExtremities(features), extrusion->GetBendExtremities(features)})
      EXPECT_EQ(status, S_OK);
  }
  EXPECT_EQ(dialog->GetWallShapePlaneDirections(nullptr, nullptr), S_OK);      // neither is wanted
  // A null in the first place is accepted here, and the answer is an empty list.
  EXPECT_EQ(ZELISHM_NewGenerative_var(flange)->GetGeneratedFeatures(nullptr, features), S_OK);
  EXPECT_EQ(features.Size(), 0);
  // The part itself is no sensible limit, but it is accepted without effect on the volume compared
  // below.
  EXPECT_EQ(extrusion->SetLimit(1, part.GetPart()), S_OK); // that end has a length
  // Without this mark the update might find nothing to do, and damage done by the calls would not
  // show.
  part.GetPart()->SetToBeUpdated(1);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-6);
}
