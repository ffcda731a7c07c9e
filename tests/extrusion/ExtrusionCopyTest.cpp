/*
 * Checks what an extruded sheet passes on to a copy and what it tells other features about itself:
 * the K factor behind each round face, the walls on both sides of a bend, a preview body and the
 * owner of its sketch. Each test builds its own SheetPart and puts one profile into it. Changed
 * settings reach the folded body with Update, whereas the preview is computed from the current
 * settings without one. Expected volumes follow from the sheet's thickness of 2, its width and the
 * length of the profile's middle line.
 */
#include "document/ZELLifeCycleObject.h"
#include "extrusion/ExtrusionPart.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovExtrusionFactory.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal-geometry/BendingFeature.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ParameterManagers.h"
#include <cmath>
#include <gtest/gtest.h>
#include <set>

TEST(ExtrusionCopy, HasTheLimitsAndBendsOfItsTemplate)
{
  SheetPart part;
  const ZELIJov_Extrude_var model = AddExtrusion(part, Hook());
  ZELISpecObject_var parameter;
  model->SetLocalKFactor(PickInProfile(model, {45, 25, 0}, 0), 0.42, parameter, 1);
  model->SetExtrudeType(ZELIJov_Extrude::Bottom);
  model->SetLimitType(0, ZELIJov_Extrude::MidPlane);
  model->SetLength(0, 80);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(model);

  const ZELIJovExtrusionFactory_var factory = part.GetContainer();
  const ZELIJov_Extrude_var copy = factory->CreateExtrusion(part.GetPart(), model, part.AddSketch(Hook()), true);
  ASSERT_TRUE(copy);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(copy);
  // Template and copy are both in the part, hence the factor 2. 11107.964 is the volume of a hook
  // 60 wide, so dividing by 60 and multiplying by 80 gives one extrusion.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 2 * 80 * 11107.964 / 60, 1e-2);
  ZELListPtrZELCell cells;
  ZELRawColldouble values;
  copy->GetLocalKFactors(cells, values);
  // Only the bend with a value of its own is listed; the other one follows the part and has no
  // entry.
  EXPECT_EQ(values, ZELRawColldouble({0.42}));
  copy->SetLength(0, 120);                                 // it stays centred
  EXPECT_EQ(part.Update(), 0);
  ExpectHeights(part.Folded(), -60, 60);

  // A sketch that cannot take over the template yields a null result, and the part must still
  // update without errors afterwards.
  EXPECT_FALSE(factory->CreateExtrusion(part.GetPart(), model, part.AddSketch(Rectangle(20, 10)), true));
  EXPECT_EQ(part.Update(), 0);
}

TEST(ExtrusionDescription, TellsTheKFactorOfEachBend)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Hook());
  ZELISpecObject_var parameter;
  extrusion->SetLocalKFactor(PickInProfile(extrusion, {45, 25, 0}, 0), 0.3, parameter, 1);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  const ZELISpecObject_var result = ZELMfResult::ResultOf(extrusion, ZELMfView::Folded);
  const ZELListPtrZELCell faces = CellsOf(part.Folded(), 2);
  // A set is enough, because the two bends differ in radius or factor: one has skins of radius 3
  // and 5, the other of 5 and 7. The radius 5 thus occurs twice, with different factors.
  std::set<std::pair<double, double>> kFactors;            // with the radius of the face
  for (ZELCell* const face : faces) {
    double kFactor;
    const ZELSmRevolFace round(ZELFace_var{face});
    if (!round.IsCylindrical()) continue;
    EXPECT_EQ(ZELISmFeatureReadValues_var(extrusion)->GetKFactor(kFactor, result, ZELFace_var(face)), S_OK);
    kFactors.emplace(std::round(round.GetMinusRadius()), kFactor);
  }
  EXPECT_EQ(kFactors, (std::set<std::pair<double, double>>{{3, 0.3}, {5, 0.3}, {5, 0.4}, {7, 0.4}}));
}

TEST(ExtrusionDescription, TellsBothSidesOfABend)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var shape = ZELMfResult::ShapeOf(extrusion, ZELMfView::Folded);
  ZELListPtrZELCell first, second;
  const ZELListPtrZELCell faces = CellsOf(ZELIGeometricalElement_var(shape)->GetBodyResult(), 2);
  int count = 0;
  for (ZELCell* const face : faces) {
    ZELMathPoint place, before, after;
    face->GetPoint(place);
    if (!ZELSmRevolFace(ZELFace_var(face)).IsCylindrical()) continue;
    ++count;
    ASSERT_EQ(ZELISmBendingFeature_var(extrusion)->RetrieveBendingCells(face, first, second), S_OK);
    ASSERT_EQ(first.Size(), 2);                            // both skins of the wall
    ASSERT_EQ(second.Size(), 2);
    first[1]->GetPoint(before);
    second[1]->GetPoint(after);
    // The corners lie at y = 0 and y = 30, so 15 separates them. Which wall comes first depends on
    // the turn and not on the order of the profile: at the right turn the first list holds the
    // wall with the larger x.
    const bool turnsLeft = place.y < 15;                   // the first corner
    EXPECT_EQ(before.x < after.x, turnsLeft) << place.x << ' ' << place.y;
  }
  EXPECT_EQ(count, 2);
}

TEST(ExtrusionDescription, ShowsItsSheetAndLeavesNothing)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ASSERT_EQ(part.Update(), 0);
  const auto countBodies = [&] {
    ZELListPtrZELBody bodies;
    part.Folded()->GetFactory()->GetBodies(bodies);
    return bodies.Size();
  };
  const int before = countBodies();
  ZELBody_var sheet;
  extrusion->SetLength(1, 30);
  ASSERT_EQ(ZELISmPreview_var(extrusion)->ComputePreview(ZELMfView::Folded, sheet), S_OK);
  // 12787.964 belongs to a width of 60, so a width of 30 gives half of it.
  EXPECT_NEAR(ZELMeasure(sheet).volume, 12787.964 / 2, 1e-3);
  EXPECT_EQ(countBodies(), before + 1);
  extrusion->SetLength(1, 0);
  // Without any width there is no sheet. The failed call must not leave a further body in the
  // factory, nor may the repeated updates below pile them up.
  EXPECT_TRUE(FAILED(ZELISmPreview_var(extrusion)->ComputePreview(ZELMfView::Folded, sheet)));
  EXPECT_EQ(countBodies(), before + 1);
  for (const double length : {40, 50, 60}) {
    extrusion->SetLength(1, length);
    ASSERT_EQ(part.Update(), 0);
  }
  EXPECT_LE(countBodies(), before + 1);
}

TEST(ExtrusionDescription, GivesItsSketchBack)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ZELISpecObject_var sketch;
  extrusion->GetProfile(sketch);
  EXPECT_EQ(sketch->GetFather(), extrusion);
  LifeCycleObject_var(extrusion)->remove(0);
  // Removing the extrusion must hand the sketch to another father, or it would be left without an
  // owner.
  EXPECT_TRUE(sketch->GetFather());
  EXPECT_NE(sketch->GetFather(), extrusion);
}
