/*
 * Checks the flat pattern of extruded sheets, alone and joined to plates, flanges and other
 * extrusions. Most tests draw a profile, update the part and compare the folded and flat bodies by
 * volume, size and number of connected pieces; others expect a certain error or warning. The
 * expected lengths add the straight pieces to the bends, where a bend of 90 degrees measures
 * (radius + K * thickness) * pi / 2. With radius 3, K factor 0.4 and thickness 2 that is 3.8 * pi
 * / 2 = 5.969. Features have to be updated before their faces or edges are picked.
 */
#include "extrusion/ExtrusionPart.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELPwuSheet.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "support/FeatureResults.h"
#include "support/Path.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <set>

// Drawn on the front of the part, where x runs to the right and z upwards. The sheet goes to the back, and lies on the left of the profile.
static ZELIJov_Extrude_var AddFromFront(SheetPart& part, const Drawing& drawing, double width)
{
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing, {.vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
  // The sheet reaches from minus length 1 to length 0 across the profile. Callers that want it to
  // begin at some y therefore set length 1 to the negative of that y: -50 with a width of 100
  // fills y = 50 to 100.
  extrusion->SetLength(0, width);
  extrusion->SetLength(1, 0);
  return extrusion;
}

TEST(ExtrusionFlat, IsAsLongAsItsMiddle)
{
  const struct
  {
    Drawing drawing;
    int type;
    double length;
  } cases[] = {{Hook(), ZELIJov_Extrude::Top, 99.07964}, {Hook(), ZELIJov_Extrude::Bottom, 91.93805},
               {Zed(), ZELIJov_Extrude::Top, 105.93805}, {Zed(), ZELIJov_Extrude::Bottom, 105.93805}};
  for (const auto& [drawing, type, length] : cases) {
    SheetPart part;
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing);
    extrusion->SetExtrudeType(type);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    // For the Zed the straight pieces are 37 + 22 + 35 = 94, and two bends of 5.969 make 105.938.
    // Its corners turn in opposite directions, so changing the side of the sheet only swaps the
    // setbacks 3 and 5 and keeps the sum. The Hook has no such balance and gets another length.
    ExpectSolid(part.Flat(), {.volume = 2 * 60 * length, .size = {length, 2, 60}});
  }
}

TEST(ExtrusionFlat, GoesOnFromAPlate)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{100, 0}, {120, 0}, {120, 30}}), 60);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 17553.982, 1e-3);
  ExpectSolid(part.Flat(), {.volume = 2 * 60 * 145.96903, .size = {145.96903, 60, 2}});

  part.SetThickness(3);                                    // both grow upwards
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  // The profile is the outside of the bend, so each leg loses radius plus thickness: 3 + 3 = 6,
  // where it was 5 in the thinner sheet. The bend itself grows to 3 + 0.4 * 3 = 4.2 times pi / 2.
  const double length = 100 + 20 + 30 - 2 * 6 + (3 + 0.4 * 3) * ZELPI / 2;
  ExpectSolid(part.Flat(), {.volume = 3 * 60 * length, .size = {length, 60, 3}});
}

TEST(ExtrusionFlat, CarriesTheSecondPlate)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const SketchPlane above{.origin = {122, 0, 40}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}};
  const ZELIJov_Wall_var standing = part.AddWall(Rectangle(60, 40), above);
  // The wall has to fill x = 120 to 122, as the upright leg does, whose profile runs along its
  // outer side at 122. Otherwise the two would not meet as one sheet.
  standing->SetMaterialDir(-1);
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{100, 0}, {122, 0}, {122, 40}}), 40);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 21462.655, 1e-3);
  // The 140 are the two plates, 100 and 40 long. What remains, 57.969, is the extrusion alone: 22
  // + 40 - 2 * 5 + 5.969. It is only 40 wide between plates that are 60 wide, so the areas are
  // added separately.
  const double strip = 197.96903 - 140;
  ExpectSolid(part.Flat(), {.volume = 2 * (6000 + 2400 + 40 * strip), .size = {197.96903, 60, 2}});
}

// The plate was lengthened, so that its border is two edges; and the sheet may begin at either plate.
TEST(ExtrusionFlat, JoinsPlatesOfSeveralWalls)
{
  for (const bool backwards : {false, true}) {
    SheetPart part;
    const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 30));
    ASSERT_EQ(part.Update(), 0);
    const ZELIJov_Wall_var more = part.AddWall(Polygon({{0, 30}, {100, 30}, {100, 60}, {0, 60}}));
    more->AddTangentTo(PickFace(plate, {50, 15, 0}));
    part.AddWall(Rectangle(50, 60), {.origin = {160, 0, 30}});
    std::vector<Drawing::Point> corners{{100, 0}, {130, 0}, {130, 30}, {160, 30}};
    // Reversing the profile also swaps its left and right, so the extrude type has to change with
    // it to keep the sheet in the same place.
    if (backwards) std::ranges::reverse(corners);
    const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline(corners), 60);
    if (backwards) extrusion->SetExtrudeType(ZELIJov_Extrude::Top);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(more) << ErrorOf(extrusion);
    // At the first corner the profile is the outside of the bend and takes 5 from each leg, at the
    // second it is the inside and takes 3: 30 - 5 = 25, 30 - 5 - 3 = 22 and 30 - 3 = 27.
    const double length = 100 + 25 + 22 + 27 + 50 + 2 * 3.8 * ZELPI / 2;
    ExpectSolid(part.Flat(), {.volume = 2 * 60 * length, .size = {length, 60, 2}});
  }
}

// Then its legs are walls of their own, and stay where they stand.
TEST(ExtrusionFlat, HasAPieceForEachLegWithoutBends)
{
  for (const bool onPlate : {false, true}) {
    SheetPart part;
    if (onPlate) part.AddWall(Rectangle(100, 60));
    const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{100, 0}, {130, 0}, {130, 40}}), 60);
    extrusion->SetAutomaticBend(false);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
      // The first leg merges with the plate if there is one, so there are two pieces either way.
      // Sharp legs keep their drawn lengths of 30 and 40, without setbacks.
      EXPECT_EQ(body->GetNumberOfDomains(), 2);
      EXPECT_NEAR(ZELMeasure(body).volume, 2 * 60 * (30 + 40 + (onPlate ? 100 : 0)), 1e-3);
    }
  }
}

TEST(ExtrusionFlat, StaysWhereItIsFixed)
{
  const struct
  {
    ZELMathPoint fixed;
    int dimension;
    // The lowest corner of the flat body shows which piece stayed in place. Fixed at its far end,
    // the sheet reaches back from x = 80 to 80 - 105.938. Fixed at the upright leg, it unfolds
    // along y: the straight part begins at y = 3, and below it lie the bend of 5.969 and the first
    // leg of 37.
    ZELMathPoint low;
  } cases[] = {{{0, 0, 0}, 0, {0, -2, 0}}, {{80, 30, 0}, 0, {80 - 105.93805, 28, 0}}, {{40, 15, 0}, 1, {40, 3 - 3.8 * ZELPI / 2 - 37, 0}}};
  for (const auto& [fixed, dimension, expected] : cases) {
    SheetPart part;
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
    ASSERT_EQ(extrusion->SetFixedPoint(PickInProfile(extrusion, fixed, dimension), true), S_OK);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    ZELMathBox box;
    ZELMathPoint low, high;
    part.Flat()->GetBoundingBox(box);
    box.GetLowHigh(low, high);
    EXPECT_LT(low.DistanceTo(expected), 1e-4) << low.x << " " << low.y;
  }
}

TEST(ExtrusionFlat, FollowsTheValuesOfItsBends)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  const double right = ZELPI / 2, straight = 37 + 22 + 35;
  // A failed ASSERT in here leaves only the lambda, so the test goes on with the next step; the
  // trace tells which step it was.
  const auto expect = [&](const char* what, double firstBend, double secondBend) {
    SCOPED_TRACE(what);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, straight + firstBend + secondBend, 1e-4);
  };
  expect("the part's K factor", 3.8 * right, 3.8 * right);
  ZELISpecObject_var parameter;
  ASSERT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {40, 30, 0}, 0), 0.3, parameter, 1), S_OK);
  expect("one of its own", 3.8 * right, 3.6 * right);
  ZELISpecObject_var profile;
  extrusion->GetProfile(profile);
  // The corner moves from x = 40 to 50. The straight pieces become 47 + 22 + 25, again 94, so a
  // different length could only come from the bends. The second bend has to keep its own factor
  // although its place has changed.
  Polyline({{0, 0}, {50, 0}, {50, 30}, {80, 30}}).Redraw(profile);
  expect("another sketch", 3.8 * right, 3.6 * right);

  // It is as long when the extrusion counts allowances or deductions, also in a thicker sheet.
  ASSERT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {50, 0, 0}, 0), 0.2, parameter, 1), S_OK);
  for (const auto type : {ZELISmManageKFactor::ByAllowance, ZELISmManageKFactor::ByDeduction}) {
    ZELISmManageKFactor_var(extrusion)->SetDevelopType(type);
    expect("another kind of value", 3.4 * right, 3.6 * right);
  }
  part.SetThickness(3);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  // One more millimetre of thickness shortens the middle and the last leg by 1 each, hence the 2.
  // The bends give 3 + 0.2 * 3 = 3.6 and 3 + 0.3 * 3 = 3.9.
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, straight - 2 + (3.6 + 3.9) * right, 1e-4);
}

// Outside a bend of more than about 125 degrees there is less metal than in it: its deduction adds to the lengths of its walls.
TEST(ExtrusionFlat, TakesTheDeductionOfAHalfCircle)
{
  SheetPart part({.thickness = 1.5});
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Path().Line(40).Arc(11.5, 180).Line(30), 60);
  ZELISmManageKFactor_var(extrusion)->SetDevelopType(ZELISmManageKFactor::ByDeduction);
  ZELISpecObject_var deduction;
  ASSERT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {51.5, 0, 11.5}, 1), 10, deduction, 3), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  // The sheet lies inside the arc, so 11.5 is the outer radius. Each wall counts up to the
  // outermost point of the arc, 40 + 11.5 and 30 + 11.5, and with the 10 the sheet is 103 long.
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 40 + 30 + 10 + 2 * 11.5, 1e-4);
}

// For bends of 90 degrees with a radius of 3 mm.
static void UseBendTable(const ZELISpecObject_var& extrusion, double kFactor)
{
  // The folder has to outlive the call of Load, which reads the file. The design table further
  // down is made from the loaded sheet.
  const TemporaryFolder folder;
  const std::string file = folder.Write("Bends.csv", "Radius;Thickness;OpenAngle;KFactor\n3;2;90;" + std::to_string(kFactor) + "\n");
  ZELIPwuSheet_var sheet;
  ZELUnicodeString message;
  EXPECT_EQ(ZELPwuSheet::Load(file, sheet, message), S_OK) << message;
  ZELISpecAttrKey_var key;
  ZELISmManageDesignTable_var(extrusion)->GetBendTableKey(key);
  ZELISpecAttrAccess_var(extrusion)->SetSpecObject(
    key, ZELIPwuRelationFactory_var(extrusion->GetFeatContainer())->CreateDesignTable("Bends", "", sheet));
}

// The value of a single bend counts before the table. In older extrusions it did not, and they stay as they are.
TEST(ExtrusionFlat, KeepsTheLengthThatAnOlderReleaseGaveIt)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ZELISpecObject_var parameter;
  UseBendTable(extrusion, 0.2);
  ASSERT_EQ(extrusion->SetLocalKFactor(PickInProfile(extrusion, {40, 30, 0}, 0), 0.3, parameter, 1), S_OK);
  // The same extrusion is built at both levels. At 412 the second bend uses its own 0.3; at 411
  // the table's 0.2 wins for both bends. The first bend has no value of its own and stays at 3 + 2
  // * 0.2 = 3.4.
  for (const auto& [level, expected] : {std::pair(412, 0.3), {411, 0.2}}) {
    BuildAsAtLevel(extrusion, level);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 37 + 22 + 35 + (3.4 + 3 + 2 * expected) * ZELPI / 2, 1e-4);
    const ZELISpecObject_var shape = ZELMfResult::ShapeOf(extrusion, ZELMfView::Folded);
    const ZELListPtrZELCell faces = CellsOf(ZELSmModelTools::GetBodyFromSpec(shape), 2);
    // A multiset, since at level 411 both bends tell 0.2 and a set would hide one of them.
    std::multiset<double> told;
    for (ZELCell* const face : faces)
      if (double kFactor = 0; ZELSmRevolFace(ZELFace_var(face)).IsCylindrical()) {
        EXPECT_EQ(ZELISmFeatureReadValues_var(extrusion)->GetKFactor(kFactor, shape, ZELFace_var(face)), S_OK);
        told.insert(kFactor);
      }
    EXPECT_EQ(told, (std::multiset<double>{0.2, expected}));
  }
}

// All say the same of bends of 90 degrees with a radius of 3 mm: they are 5 mm long.
TEST(ExtrusionFlat, IsAsLongAsItsAllowanceDeductionOrTableSays)
{
  // Solves (3 + 2 * K) * pi / 2 = 5 for K, which is about 0.0915. The deduction of -5 comes from
  // the same length: the walls up to the outer corner count 2 * (3 + 2) = 10 for a bend, and
  // adding -5 leaves 5.
  const auto byTable = [](const ZELISpecObject_var& extrusion) { UseBendTable(extrusion, (5 / (ZELPI / 2) - 3) / 2); };
  const std::function<void(const ZELISmManageKFactor_var&)> ways[] = {
    [](const auto& bends) { bends->SetDevelopType(ZELISmManageKFactor::ByAllowance), bends->SetAllowance(5); },
    [](const auto& bends) { bends->SetDevelopType(ZELISmManageKFactor::ByDeduction), bends->SetDeduction(5 - 10); }, byTable};
  for (const auto& set : ways) {
    SheetPart part;
    const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
    set(extrusion);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 37 + 22 + 35 + 2 * 5, 1e-4);
  }
}

TEST(ExtrusionFlat, OpensAtTears)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const ZELISpecObject_var second = part.AddWall(Rectangle(50, 60), {.origin = {160, 0, 30}});
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{100, 0}, {130, 0}, {130, 30}, {160, 30}}), 60);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  // The picked face is the end of the second plate at half its thickness, where the extrusion
  // joins it. Torn there, that plate becomes a piece of its own, while the first plate stays
  // connected.
  ASSERT_EQ(extrusion->AddTearFace(PickFace(second, {160, 30, 31})), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 2);
  EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 2);
}

// A profile is rarely drawn exactly at the plate's edge, or exactly in its plane.
TEST(ExtrusionFlat, GoesOnFromNearlyWhereThePlateEnds)
{
  const double slope = 0.3 * ZELDegreeToRadian;
  for (const bool isDrawnFromAbove : {false, true})
    for (const auto& [start, rise] : {std::pair(100.0005, 0.), {99.9995, 0.}, {100.000001, 0.}, {100., 30 * slope}}) {
      SCOPED_TRACE(testing::Message() << "at " << start << ", rising by " << rise);
      SheetPart part;
      // Drawn from above, the sketch lies at z = 2 and its normal points down. The plate fills the
      // same space, but its skins have changed places, which must not matter to the joint.
      part.AddWall(Rectangle(100, 60), isDrawnFromAbove ? SketchPlane{.origin = {0, 60, 2}, .vertical = {0, -1, 0}} : SketchPlane());
      const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{start, 0}, {130, rise}}), 60);
      ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
      const ZELMeasure flat(part.Flat());
      EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 1);
      // The offsets of at most 0.0005 and the rise of 30 * 0.0052 = 0.157 change the length only
      // slightly. The height checked next shows that the tilted sheet is turned fully into the
      // plane of the plate.
      EXPECT_NEAR(flat.size.x, 130, 2 * slope);
      EXPECT_NEAR(flat.size.z, 2, 1e-4);
      EXPECT_EQ(WarningsOf(extrusion).Size(), 0);
    }
}

TEST(ExtrusionFlat, NeedsASheetToGoOnFrom)
{
  // In the last profile the sheet fills z = -0.4 to 1.6 against the plate's 0 to 2. Most of the
  // end is covered, but the skins are too far apart to go on.
  const std::vector<Drawing::Point> profiles[] = {{{50, 2}, {50, 30}, {80, 30}},         // on the plate
                                                  {{100, 0}, {100, 30}},                 // over its end
                                                  {{100, 0}, {128, 10}},                 // at an angle to it
                                                  {{100, -0.4}, {130, -0.4}}};           // only partly at its end
  for (const auto& profile : profiles) {
    SheetPart part;
    part.AddWall(Rectangle(100, 60));
    const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline(profile), 40);
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(extrusion).find("stands on a face of another sheet"), ZELUnicodeString::npos) << ErrorOf(extrusion);
  }

  // It goes on from the plate's edge, but ends at a standing plate.
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  part.AddWall(Rectangle(60, 60), {.origin = {160, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  const ZELIJov_Extrude_var between = AddFromFront(part, Polyline({{100, 0}, {130, 0}, {130, 30}, {160, 30}}), 60);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(between).find("At (160, 30"), ZELUnicodeString::npos) << ErrorOf(between);

  // It comes back over its plate, and stands on it flush with the other end.
  SheetPart looped;
  looped.AddWall(Rectangle(100, 60));
  // With the type Top the sheet lies on the right of the profile. It starts at z = 0 to 2, level
  // with the plate, and the last leg comes down at x = 0 to 2, just above the plate's far end.
  const ZELIJov_Extrude_var loop = AddFromFront(looped, Polyline({{100, 2}, {130, 2}, {130, 40}, {2, 40}, {2, 2}}), 60);
  loop->SetExtrudeType(ZELIJov_Extrude::Top);
  EXPECT_EQ(looped.Update(), 1);
  EXPECT_NE(ErrorOf(loop).find("At (0, 30, 2) the extrusion stands on"), ZELUnicodeString::npos) << ErrorOf(loop);
}

// From the side of a tongue it runs below the plate, where a flange lies in the flat pattern.
TEST(ExtrusionFlat, CoversNoOtherSheet)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {70, 0}, {70, -24}, {100, -24}, {100, 60}, {0, 60}}));
  part.Update();
  part.AddFlange(PickEdge(plate, {35, 0, 2}), {.height = 25, .withBend = true});
  // With length 0 at zero and length 1 at 24 it fills y = -24 to 0, as wide as the tongue.
  // Unfolded it runs from x = 70 towards smaller x, over the place where the flange is laid out.
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{70, 0}, {60, 0}, {60, -20}, {10, -20}}), 0);
  extrusion->SetExtrudeType(ZELIJov_Extrude::Top);
  extrusion->SetLength(1, 24);
  const ZELIJov_Extrude_var beside = AddFromFront(part, Polyline({{0, 0}, {-30, 0}}), 60);         // its corner touches the flange's bend
  beside->SetExtrudeType(ZELIJov_Extrude::Top);
  // One error for two extrusions: the one that only touches at a corner has to succeed.
  EXPECT_EQ(part.Update(), 1) << ErrorOf(beside);
  EXPECT_NE(ErrorOf(extrusion).find("In the flat pattern the extrusion covers another sheet"), ZELUnicodeString::npos) << ErrorOf(extrusion);

  // From one leg of a plate it lies over the whole other one.
  SheetPart angled;
  angled.AddWall(Polygon({{0, 0}, {60, 0}, {60, 60}, {45, 60}, {45, 10}, {20, 10}, {20, 60}, {0, 60}}));
  const ZELIJov_Extrude_var over = AddFromFront(angled, Polyline({{20, 0}, {30, 0}, {30, -50}}), 60);
  // The strip begins at y = 10, above the web that joins the two legs. Its flat length of 10 + 50
  // - 2 * 3 + 5.969 takes it from x = 20 to about 80, past the other leg at 45 to 60.
  over->SetLength(1, -10);
  EXPECT_EQ(angled.Update(), 1);
  EXPECT_NE(ErrorOf(over).find("In the flat pattern the extrusion covers another sheet"), ZELUnicodeString::npos) << ErrorOf(over);
}

// Sheets hang together where a skin goes on. Where the sides of sheets or the ends of bends meet, they only touch, and in the flat pattern a cut has
// to part them.
TEST(ExtrusionFlat, TouchesWhatLiesBesideItsJoint)
{
  const Drawing angled = Polygon({{0, 0}, {100, 0}, {100, 50}, {50, 50}, {50, 100}, {0, 100}});
  const Drawing recessed = Polygon({{0, 0}, {170, 0}, {170, 20}, {150, 20}, {150, 90}, {170, 90}, {170, 110}, {0, 110}});
  const struct
  {
    const char* name;
    Drawing plate;
    std::vector<ZELMathPoint> flanges, tears;              // the flanges are 20 high, and 22 over the plate
    std::vector<Drawing::Point> profile;
    // For the first case the plate loses 5 along its edge of 100, leaving 5500, the flange adds
    // 100 * (22 - 5) = 1700 and the extrusion 15 * 60 = 900. The only bend is the flange's, 100
    // long.
    double start, end, straight, bends;                    // area of the straight pieces, length of the bends
    const char* touched = nullptr;
    double radius = 3;
  } cases[] = {
    {"flange bent down at the corner", Rectangle(100, 60), {{50, 0, 0}}, {}, {{100, 0}, {115, 0}}, 0, 60, 5500 + 1700 + 900, 100},
    {"two of them", Rectangle(100, 60), {{50, 0, 0}, {50, 60, 0}}, {}, {{100, 0}, {115, 0}}, 0, 60, 5000 + 3400 + 900, 200},
    {"beyond a flange", Rectangle(100, 60), {{50, 0, 2}}, {}, {{100, 0}, {120, 0}, {120, 40}}, -20, 80, 5500 + 1700 + 5000, 200, "Wall On Edge.1"},
    {"side of the plate", angled, {}, {}, {{50, 0}, {70, 0}, {70, 40}}, 50, 100, 7500 + 2500, 50, "Wall.1"},
    {"torn from it", angled, {}, {{75, 50, 1}}, {{50, 0}, {70, 0}, {70, 40}}, 50, 100, 7500 + 2500, 50, "Wall.1"},
    {"straight, and torn from it", angled, {}, {{75, 50, 1}}, {{50, 0}, {80, 0}}, 50, 100, 7500 + 1500, 0, "Wall.1"},
    {"bend that begins in a recess", recessed, {}, {}, {{150, 0}, {175, 0}, {175, 40}}, 20, 90, 17300 + 70 * 53, 70, nullptr, 4},
  };
  for (const auto& [name, drawing, flanges, tears, profile, start, end, straight, bends, touched, radius] : cases) {
    SCOPED_TRACE(name);
    SheetPart part({.bendRadius = radius});
    const ZELISpecObject_var plate = part.AddWall(drawing);
    part.Update();
    for (const ZELMathPoint& edge : flanges) part.AddFlange(PickEdge(plate, edge), {.height = 20, .withBend = true});
    const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline(profile), end);
    extrusion->SetLength(1, -start);
    for (const ZELMathPoint& side : tears) EXPECT_EQ(extrusion->AddTearFace(PickFace(plate, side)), S_OK);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
    // The second value is the radius at which a bend is measured: the middle of the sheet when
    // folded, radius + 0.4 * 2 when flat. A quarter turn with thickness 2 then has a section of pi
    // times that radius.
    for (const auto& [body, section] : {std::pair(part.Folded(), radius + 1), {part.Flat(), radius + 0.8}}) {
      EXPECT_EQ(body->GetNumberOfDomains(), 1);
      EXPECT_NEAR(ZELMeasure(body).volume, 2 * straight + bends * section * ZELPI, 1e-3);
    }
    const ZELListValZELUnicodeString warnings = WarningsOf(extrusion);
    // A null name stands for no warning. The list counts from 1, so its single entry is
    // warnings[1].
    ASSERT_EQ(warnings.Size(), touched ? 1 : 0);
    if (touched) {
      EXPECT_TRUE(warnings[1].starts_with(ZELUnicodeString("In the flat pattern Extrusion.1 and ") + touched + " touch each other")) << warnings[1];
    }
  }
}

// Its leg or its bend meets the side of the second plate, and with a smaller radius also its straight piece.
TEST(ExtrusionFlat, StaysApartFromAPlateThatOnlyItsSideTouches)
{
  // The second plate begins at x = 112. With radius 9 the straight piece ends at 120 - 11 = 109,
  // so at height 0 only the bend lies beside the plate, and at height 20 only the upright leg
  // does.
  for (const double height : {0, 20}) {
    SheetPart part({.bendRadius = 9});
    part.AddWall(Rectangle(100, 60));
    part.AddWall(Rectangle(40, 40), {.origin = {112, 60, height}});
    const ZELIJov_Extrude_var bracket = AddFromFront(part, Polyline({{100, 0}, {120, 0}, {120, 40}}), 60);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bracket);
    const double length = 100 + 20 + 40 - 2 * 11 + 9.8 * ZELPI / 2;
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 2 * (60 * length + 40 * 40), 1e-3);
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 2);
    EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 2);
    EXPECT_EQ(WarningsOf(bracket).Size(), 0);

    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(3);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bracket);
    // With radius 3 the straight piece reaches x = 115. At height 0 it now runs along the plate's
    // side from 112 to 115 and joins it; at height 20 the plate is still met by the leg alone.
    EXPECT_EQ(part.Folded()->GetNumberOfDomains(), height ? 2 : 1);
  }
}

// The first leg goes on from the plate, and the last one comes back to its side.
TEST(ExtrusionFlat, LeavesATearFaceWithAllItsSharpLegs)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 50}, {50, 50}, {50, 100}, {0, 100}}));
  const ZELIJov_Extrude_var steps = AddFromFront(part, Polyline({{50, 0}, {60, 0}, {60, -10}, {75, -10}, {75, 0}, {95, 0}}), 100);
  steps->SetLength(1, -50);
  steps->SetAutomaticBend(false);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(steps);
  // There are five legs. The first and the last lie level with the plate and join it, which leaves
  // the three between them as pieces of their own: four in all.
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 4);
  // The picked point at x = 98 is beyond the last leg, which ends at 95, but the whole side at y =
  // 50 is torn. The last leg comes loose, while the first one still holds at the side x = 50.
  EXPECT_EQ(steps->AddTearFace(PickFace(plate, {98, 50, 1})), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(steps);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 5);
}

TEST(ExtrusionFlat, NeedsACutBesideAnother)
{
  const struct
  {
    double height, start;
    // The first extrusion ends at y = 50. Bent the other way, a second one beginning there only
    // touches its bend and brings the warning; beginning at 51 leaves a gap, and no cut is needed.
    int warnings;
  } cases[] = {{40, 50, 0}, {-40, 50, 1}, {-40, 51, 0}};   // bent as the first one, it is one sheet with it
  for (const auto& [height, start, warnings] : cases) {
    SheetPart part;
    part.AddWall(Rectangle(100, 100));
    AddFromFront(part, Polyline({{100, 0}, {120, 0}, {120, 40}}), 50);
    const ZELIJov_Extrude_var second = AddFromFront(part, Polyline({{100, 0}, {120, 0}, {120, height}}), 100);
    second->SetLength(1, -start);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(second);
    ASSERT_EQ(WarningsOf(second).Size(), warnings);
    if (warnings) {
      EXPECT_TRUE(WarningsOf(second)[1].starts_with("In the flat pattern Extrusion.1 and Extrusion.2 touch")) << WarningsOf(second)[1];
    }
  }
}

// Its faces lead features behind it into the flat pattern.
TEST(ExtrusionFlat, CarriesLaterFeatures)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Zed(), 60);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  ZELISpecObject_var shape;
  ZELBody_var skin;
  ZELISHMBaseComponent_var(extrusion)->GetShape(shape, "MfDefault3DView");
  ZELSmModelTools::GetBodyFromSpec(shape, skin);
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  // The shape is a single skin, so three legs and two bends make five faces. Each of them needs a
  // map into the flat pattern, including the round ones.
  EXPECT_EQ(faces.Size(), 5);
  for (ZELCell* const face : faces) {
    ZELIMapTransformation_var map;
    EXPECT_EQ(ZELISHMTransformation_var(extrusion)->GetMap(face, map), S_OK);
  }
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(extrusion, {80, 30, 32}), {.height = 20, .withBend = true});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  const double length = 105.93805 + 20 - 8 + 3.8 * ZELPI / 2;                  // it stands outside its edge
  ExpectSolid(part.Flat(), {.volume = 2 * 60 * length, .size = {length, 60, 2}});
}

// A channel of two walls and a bend, made longer by an extrusion of the same section.
TEST(ExtrusionFlat, GoesOnBesideABend)
{
  SheetPart part;
  const ZELISpecObject_var base = part.AddWall(Rectangle(100, 60));
  const ZELISpecObject_var wall = part.AddWall(Rectangle(60, 40), {.origin = {98, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  const ZELISpecObject_var bend = part.AddBend(base, wall);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  // It fills y = -30 to 0 in front of the channel, which makes 90 with the 60 behind it. The
  // section is 100 + 40 - 2 * 5 + 5.969 = 135.969 long, for the walls with their bend as for the
  // extrusion.
  const ZELIJov_Extrude_var extrusion = AddFromFront(part, Polyline({{0, 0}, {100, 0}, {100, 40}}), 0);
  extrusion->SetLength(1, 30);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  ExpectSolid(part.Flat(), {.volume = 2 * 90 * 135.969026, .size = {135.969026, 90, 2}});
}

TEST(ExtrusionFlat, GoesOnFromTheWebOfAChannel)
{
  for (const int type : {ZELIJov_Extrude::Top, ZELIJov_Extrude::Bottom}) {
    SheetPart part;
    AddFromFront(part, Polyline({{0, 40}, {0, 0}, {80, 0}, {80, 40}}), 100)->SetExtrudeType(type);
    ASSERT_EQ(part.Update(), 0);
    const double channel = ZELMeasure(part.Flat()).volume;
    // The web continues the channel from y = 100 to 160 over the full 80 between the corners. Its
    // outer strips therefore lie behind the ends of the bends, which must bring no warning on
    // either side of the profile.
    const ZELIJov_Extrude_var web = AddFromFront(part, Polyline({{0, 0}, {80, 0}}), 160);
    web->SetExtrudeType(type);
    web->SetLength(1, -100);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(web);
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, channel + 2 * 80 * 60, 1e-3);
    EXPECT_EQ(WarningsOf(web).Size(), 0);
  }
}
