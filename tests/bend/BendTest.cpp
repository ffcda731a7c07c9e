/*
 * Builds parts from flat walls, joins them with bends and compares the folded and the flat sheet
 * with volumes and lengths worked out by hand. Most tests start from a Corner, add a bend, change
 * something and end in one of the helpers: ExpectBent updates the part and measures both views,
 * ExpectError updates it and checks that a failed bend has left both views as they were. Unless a
 * test sets other values, the sheet is 2 mm thick with an inner radius of 3 mm. A right-angled
 * bend then takes 5 mm from each wall and gives back pi / 2 * 3.8 = 5.969026 mm when flat.
 */
#include "Corner.h"
#include "document/ZELLifeCycleObject.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovCylindricalBend.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "interfaces/ZELIJovInternalBend.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "support/Measure.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;

// One domain means that the walls and the bend have really become one solid; walls that merely lie
// side by side would count as two. The tolerance is relative: for 16000 cubic millimetres it is
// 0.016.
void ExpectSheet(const ZELBody_var& body, double volume)
{
  ASSERT_TRUE(body);
  EXPECT_EQ(body->GetNumberOfDomains(), 1);
  EXPECT_TRUE(IsValid(body->GetShape()));
  EXPECT_NEAR(ZELMeasure(body).volume, volume, 1e-6 * volume);
}

// The default length, 95 + 35 + 5.969026 = 135.969026, also holds for corners with holes or narrow
// walls, because these change the volume but not the overall size of the flat sheet. The part is
// updated here, so callers need not do it first.
void ExpectBent(SheetPart& part, const ZELISpecObject_var& bend, double folded, double flat, double flatLength = BentCorner().flatLength)
{
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  ExpectSheet(part.Folded(), folded);
  ExpectSolid(part.Flat(), {.volume = flat, .size = {flatLength, 60, 2}});
}

void ExpectBent(SheetPart& part, const ZELISpecObject_var& bend, const BentCorner& corner = BentCorner())
{
  ExpectBent(part, bend, corner.folded, corner.flat, corner.flatLength);
}

// The bend has failed, and its walls stand as they were.
void ExpectError(SheetPart& part, const ZELISpecObject_var& bend, const char* reason)
{
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(bend).find(reason), ZELUnicodeString::npos) << ErrorOf(bend);
  // The volumes are compared without a tolerance: in each view the result of the failed bend must
  // measure exactly what the bend received as its input.
  for (const auto& [view, now] : {std::pair(ZELMfView::Folded, Folded(bend)), {ZELMfView::Flat, Flat(bend)}}) {
    const ZELBody_var before = ZELSmModelTools::GetBodyFromSpec(ZELMfResult::InputOf(bend, view));
    EXPECT_EQ(ZELMeasure(now).volume, ZELMeasure(before).volume);
  }
}

}

TEST(Bend, JoinsWallsAtAnyAngle)
{
  for (const double openAngle : {90, 60, 135}) {
    SCOPED_TRACE(openAngle);
    for (const bool isBaseFirst : {true, false}) {
      Corner part({.openAngle = openAngle});
      // Which wall is the first support must not matter, so both orders are held against the same
      // numbers.
      const ZELISpecObject_var bend = isBaseFirst ? part.AddBend(part.base, part.wall) : part.AddBend(part.wall, part.base);
      ExpectBent(part, bend, BentCorner(openAngle));
    }
  }
}

TEST(Bend, IsRelievedBesideNarrowWalls)
{
  // The wall is 35 mm wide, and the bend takes 5 mm from it and 5 mm from the base along that
  // width. A slot is 2.5 mm wide and reaches 4 mm beyond those 5 mm, which makes 2 * 2.5 * 9 = 45
  // cubic millimetres. A round one ends in a half circle of radius 1.25 and so removes about 1.34
  // less.
  const double walls = 2 * (100 * 60 + 35 * (40 - 2 * 5)), slot = 2 * 2.5 * (4 + 5), roundSlot = slot - 2 * 1.25 * 1.25 * (2 - kPi / 2);
  using enum ZELSmBendEnd::Type;
  for (const auto& [type, reliefs] : {std::pair(Minimum, 0.), {SquareRelief, 2 * slot}, {RoundRelief, 2 * roundSlot}}) {
    SCOPED_TRACE(type);
    Corner part({.start = 10, .end = 45});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    ZELListValZELISpecObject_var ends;
    ZELIJovBend_var(bend)->GetExtremities(ends);
    ASSERT_EQ(ends.Size(), 2);
    SetReliefs(ends, type);
    // The bend itself has 2 * 35 * pi / 2 * 4 = 35 * pi * 4, measured at the middle of the
    // thickness. Flat, 3.8 takes the place of the 4.
    ExpectBent(part, bend, walls - reliefs + 35 * kPi * 4, walls - reliefs + 35 * kPi * 3.8);
  }
}

TEST(Bend, CanHaveAnotherRadiusAtEachEnd)
{
  Corner part;
  const ZELISpecObject_var bend = AddConicalBend(part, part.base, part.wall, 3, 6);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  // The bend takes 5 mm from each wall at its narrow end and 8 mm at its wide end, 6.5 mm on
  // average. The walls keep 2 * 60 * (93.5 + 33.5) = 15240, and the remaining 1038.374691 is the
  // folded cone.
  ExpectSheet(part.Folded(), 16278.374691);
  ExpectSheet(part.Flat(), 16240.615612);
}

// On its inner side it has no radius at one end.
TEST(Bend, CanEndInTheTipOfACone)
{
  for (const auto& [first, second] : {std::pair(0, 6), {6, 0}}) {
    Corner part;
    const ZELISpecObject_var bend = AddConicalBend(part, part.base, part.wall, first, second);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
    // The bend takes 2 mm at the tip and 8 mm at the other end, so the walls keep 2 * 60 * (95 +
    // 35) = 15600. Swapping the radii only mirrors the part, and both cases share their numbers.
    // The tolerance is wider here than that of ExpectSheet.
    EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 16358.771982, 0.05);
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 16320.833383, 0.05);
  }
}

// The end of a cone is an arc, also when flat. Its narrow end would bulge over the wall beside it.
TEST(Bend, LeavesTheWallBesideItsNarrowEnd)
{
  for (const auto& [first, second] : {std::pair(3, 6), {6, 3}}) {
    Corner part({.start = 10, .end = 45});
    const ZELISpecObject_var bend = AddConicalBend(part, part.base, part.wall, first, second);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
    EXPECT_EQ(WarningsOf(bend).Size(), 0);
  }
}

// The bend ends on slanting sides, there with the radii 3 and 6.
TEST(Bend, HasItsRadiiAtTheEndsOfSlantingWalls)
{
  SheetPart part;
  // Near y = 0 the sides of both walls run inwards by half a millimetre for each millimetre away
  // from the corner: at 5 mm they have reached y = 2.5, at 8 mm y = 4. The bend is therefore
  // shorter than the 60 mm of the common edge, and its lines on both walls end at the same y.
  const ZELISpecObject_var base = part.AddWall(Polygon({{0, 50}, {100, 0}, {100, 60}, {0, 60}}));
  const ZELISpecObject_var wall =
    part.AddWall(Polygon({{0, 0}, {60, 0}, {40, 40}, {0, 40}}), {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
  const ZELISpecObject_var bend = AddConicalBend(part, base, wall, 3, 6);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  ExpectSheet(part.Folded(), 10475.249411);
  ExpectSheet(part.Flat(), 10439.058524);
}

// Both bends are as long as the plate, with their wide end beside the wall.
TEST(Bend, IsAsLongAsThePlateAtTheWideEndOfACone)
{
  Corner part({.start = 20});
  const ZELISpecObject_var bend = AddConicalBend(part, part.base, part.wall, 6, 3);
  ZELListValZELISpecObject_var ends;
  ZELIJovBend_var(bend)->GetExtremities(ends);
  SetReliefs(ends, ZELSmBendEnd::Maximum);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  // Over its 60 mm the bend goes from 8 mm to 5 mm off each wall. The wall covers the 40 mm at the
  // narrow end, so at its free side the bend takes 5 + 3 * 40 / 60 = 7 mm. The cone is the same as
  // that of a full-width corner, hence the 1038.374691.
  const double ofBase = 60 * (100 - (8 + 5) / 2.), ofWall = 40 * (40 - (7 + 5) / 2.);
  ExpectSheet(part.Folded(), 2 * (ofBase + ofWall) + 1038.374691);
}

// The wall's outer skin is the one on which it was drawn, or the other one.
TEST(Bend, FindsTheSidesOfItsWalls)
{
  Corner part;
  // Drawn at x = 98 and facing +x, this wall fills the space from 98 to 100 just as the removed
  // one did from the other side. The result must therefore equal the plain corner.
  const ZELIJov_Wall_var inside = part.AddWall(Rectangle(60, 40), {.origin = {98, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  LifeCycleObject_var(part.wall)->remove(0);
  const ZELISpecObject_var bend = part.AddBend(part.base, inside);
  ExpectBent(part, bend);
}

// Straight parts of 20, 30 and 15 mm with right angles between them. The last wall turns back over the first one, or away from it.
TEST(Bend, MakesOneSheetOfAChainOfWalls)
{
  const SketchPlane upright{.origin = {25, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}};
  const SketchPlane back{.origin = {25, 0, 40}, .horizontal = {-1, 0, 0}, .vertical = {0, 1, 0}};
  // The middle wall fills x = 23 to 25. A wall that turns away has its outer corner on the other
  // skin, so it starts at 23 and not at 25.
  const SketchPlane away{.origin = {23, 60, 40}, .horizontal = {1, 0, 0}, .vertical = {0, -1, 0}};
  for (const SketchPlane& last : {back, away}) {
    for (const bool isFirstCornerFirst : {true, false}) {
      SheetPart part;
      const ZELISpecObject_var low = part.AddWall(Rectangle(25, 60)), middle = part.AddWall(Rectangle(60, 40), upright);
      const ZELISpecObject_var high = part.AddWall(Rectangle(20, 60), last);
      // The second bend has to join a wall to a sheet that is already bent, once at its upper end
      // and once at its lower one.
      const ZELISpecObject_var bend = isFirstCornerFirst ? part.AddBend(low, middle) : part.AddBend(middle, high);
      const ZELISpecObject_var other = isFirstCornerFirst ? part.AddBend(middle, high) : part.AddBend(low, middle);
      EXPECT_EQ(part.Update(), 0) << ErrorOf(bend) << ErrorOf(other);
      // The walls of 25, 40 and 20 mm lose 5 mm at each bend and keep 20 + 30 + 15 = 65. Flat, two
      // bends add 2 * 5.969026, which gives 76.938052.
      ExpectSheet(part.Folded(), 60 * (2 * 65 + 2 * kPi / 4 * (25 - 9)));
      ExpectSolid(part.Flat(), {.volume = 60 * 2 * 76.938052, .size = {76.938052, 60, 2}});
    }
  }
}

TEST(Bend, FollowsThePartUntilItHasItsOwnValues)
{
  Corner part({}, {.thickness = 2, .bendRadius = 5, .kFactor = 0.3});
  const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
  const ZELISmParameter_var parameters = part.GetPart();
  const ZELISmManageKFactor_var kFactor = bend;
  const ZELIJovInternalCylindricalBend_var cylinder = bend;
  const auto expect = [&](double radius, double thickness, double k) {
    SCOPED_TRACE(std::to_string(radius) + " " + std::to_string(thickness) + " " + std::to_string(k));
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
    // Both walls together measure 140 mm to their outer corner. With 5, 2 and 0.3 the length is
    // 140 - 14 + pi / 2 * 5.6 = 134.796, and the deduction is -5.204: it is negative because the
    // flat sheet is shorter than its walls.
    const double length = 140 - 2 * (radius + thickness) + kPi / 2 * (radius + k * thickness);
    ExpectSolid(part.Flat(), {.volume = length * 60 * thickness, .size = {length, 60, thickness}});
    double deduction;
    ZELIJovCylindricalBend_var(bend)->GetDeduction(deduction);
    EXPECT_NEAR(deduction, length - 140, 1e-6);
  };
  expect(5, 2, 0.3);
  parameters->SetDefaultBendRadius(3);
  parameters->SetKFactor(0.4);
  expect(3, 2, 0.4);
  part.SetThickness(1.5);
  expect(3, 1.5, 0.4);

  EXPECT_TRUE(FAILED(kFactor->SetKFactor(1.5)));           // more than the thickness
  parameters->SetKFactor(0.35);
  expect(3, 1.5, 0.35);
  // From here on the bend has its own radius and K factor, so the defaults of 4 and 0.5 set next
  // on the part must not show. The thickness of 1.5 still comes from the part.
  EXPECT_EQ(cylinder->SetRadius(6), S_OK);
  EXPECT_EQ(kFactor->SetKFactor(0.45), S_OK);
  parameters->SetDefaultBendRadius(4);
  parameters->SetKFactor(0.5);
  expect(6, 1.5, 0.45);
  // A refused radius must leave the 6 in force.
  EXPECT_TRUE(FAILED(cylinder->SetRadius(-1)));
  expect(6, 1.5, 0.45);

  ZELISpecObject_var surface;
  ZELIJovBend_var(bend)->GetSurface(surface);
  // The radius is released through the surface and the K factor through the bend. After both, the
  // 4 and 0.5 that the part has had for a while take effect.
  EXPECT_EQ(ZELIJovCylindricalBendSurf_var(surface)->SetRadius(), S_OK);
  EXPECT_EQ(kFactor->SetStandardKFactor(1), S_OK);
  expect(4, 1.5, 0.5);
}

// All say the same: a bend of 3 mm with K 0.4.
TEST(Bend, IsAsLongAsItsAllowanceDeductionOrTableSays)
{
  const double allowance = 3.8 * kPi / 2, deduction = allowance - 10;
  const TemporaryFolder folder;
  const auto byTable = [&](const ZELISpecObject_var& bend, const ZELUnicodeString& cells) {
    ZELIPwuSheet_var sheet;
    ZELUnicodeString message;
    // The row leaves its last two columns to the caller, who fills one and leaves the other empty.
    // With ";0.4" the bend has to work from the K factor, with a number before the semicolon from
    // the deduction.
    const std::string file = folder.Write("Bends.csv", "Radius;Thickness;OpenAngle;Deduction;KFactor\n3;2;90;" + cells + "\n");
    EXPECT_EQ(ZELPwuSheet::Load(file, sheet, message), S_OK) << message;
    const ZELIDesignTable_var table = ZELIPwuRelationFactory_var(bend->GetFeatContainer())->CreateDesignTable("Bends", "", sheet);
    ZELISpecAttrKey_var key;
    ZELISmManageDesignTable_var(bend)->GetBendTableKey(key);
    return ZELISpecAttrAccess_var(bend)->SetSpecObject(key, table);
  };
  // The first two ways choose the develop type and then set its value. The comma operator passes
  // on only the status of the second call.
  const std::function<HRESULT(const ZELISmManageKFactor_var&)> ways[] = {
    [&](const auto& bend) { return bend->SetDevelopType(ZELISmManageKFactor::ByAllowance), bend->SetAllowance(allowance); },
    [&](const auto& bend) { return bend->SetDevelopType(ZELISmManageKFactor::ByDeduction), bend->SetDeduction(deduction); },
    [&](const auto& bend) { return byTable(bend, ";0.4"); },
    [&](const auto& bend) { return byTable(bend, std::to_string(deduction) + ";"); },
  };
  for (const auto& set : ways) {
    // The part has another K factor, 0.2, which would give a flat length of 135.34 instead of
    // 135.97. A bend that ignored what was set on it would therefore be noticed.
    Corner part({}, {.kFactor = 0.2});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    EXPECT_EQ(set(bend), S_OK);
    ExpectBent(part, bend);
    double shown;
    ZELIJovCylindricalBend_var(bend)->GetDeduction(shown);
    // The table holds the deduction as std::to_string writes it, with six decimals: -4.030974.
    EXPECT_NEAR(shown, deduction, 1e-5);
  }

  Corner part;
  const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
  ways[1](bend);
  ZELISmManageKFactor_var(bend)->SetDeduction(4);          // the wrong sign
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(bend).find("Bend deduction: 4 mm is not allowed, it must be at least -5."), ZELUnicodeString::npos) << ErrorOf(bend);

  // A unit after the number is refused just like a word. The sheet itself still loads, as byTable
  // expects, and the text is only reported when the bend is built.
  for (const char* const cells : {"-4 mm;", ";none"}) {
    Corner other;
    const ZELISpecObject_var listed = other.AddBend(other.base, other.wall);
    byTable(listed, cells);
    EXPECT_EQ(other.Update(), 1);
    EXPECT_NE(ErrorOf(listed).find("is not a number"), ZELUnicodeString::npos) << ErrorOf(listed);
  }
}

// One hole beside the bend, and one of which the bend covers the half that it takes from the wall.
TEST(Bend, LeavesHolesOpen)
{
  Corner part({.base = Rectangle(100, 60).WithHole({88, 15}, 5).WithHole({95, 40}, 4)});
  const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
  // The bend begins at x = 95. The first hole ends at 93 and stays whole, while the second has its
  // centre on that line and loses half of its 16 * pi.
  const double holes = 2 * kPi * (25 + 16 / 2.);
  ExpectBent(part, bend, BentCorner().folded - holes, BentCorner().flat - holes);
}

// Between the holes the walls still meet in their corner. The bend begins 5 mm from there, and closes what lies in it.
TEST(Bend, GoesOnBetweenTheHolesOfBothWalls)
{
  for (const double web : {5., 3.}) {
    SheetPart part;
    // The hole in the base ends at the web, and the one in the wall lies opposite, also from y =
    // 20 to 35. With a web of 3 mm both reach 2 mm into the bend, which closes that strip. In
    // either case 15 x 15 mm stays open in each wall, and only the narrower web brings a warning.
    const ZELISpecObject_var base = part.AddWall(Rectangle(100, 60) + Polygon({{80, 20}, {100 - web, 20}, {100 - web, 35}, {80, 35}}));
    const ZELISpecObject_var wall = part.AddWall(Rectangle(60, 40) + Polygon({{25, web}, {40, web}, {40, 20}, {25, 20}}),
                                                 {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
    const ZELISpecObject_var bend = part.AddBend(base, wall);
    const double holes = 2 * 2 * 15 * 15;
    ExpectBent(part, bend, BentCorner().folded - holes, BentCorner().flat - holes);
    EXPECT_EQ(WarningsOf(bend).Size(), web < 5 ? 1 : 0);
  }
}

// Along most of the bend both walls are cut out, and beside that they have a hole where it begins.
TEST(Bend, GoesOnOverHolesInBothWalls)
{
  for (const bool isTurned : {false, true}) {
    SheetPart part;
    const ZELISpecObject_var base =
      part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 11}, {90, 11}, {90, 55}, {100, 55}, {100, 60}, {0, 60}}).WithHole({95, 5.5}, 1.5));
    const ZELISpecObject_var wall =
      part.AddWall(Polygon({{0, 0}, {5, 0}, {5, 10}, {49, 10}, {49, 0}, {60, 0}, {60, 40}, {0, 40}}).WithHole({54.5, 5}, 1.5),
                   {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
    const ZELISpecObject_var bend = isTurned ? part.AddBend(wall, base) : part.AddBend(base, wall);
    // Each cutout reaches 5 mm beyond the bend over a length of 44 mm. Each small hole has its
    // centre on the edge of the bend, which closes half of it, so the two open halves add up to
    // one full circle. The bend itself is missing along the 44 mm.
    const double walls = 2 * (2 * 44 * 5 + kPi * 1.5 * 1.5);
    ExpectBent(part, bend, BentCorner().folded - walls - 44 * kPi * 4, BentCorner().flat - walls - 44 * kPi * 3.8);
    EXPECT_EQ(WarningsOf(bend).Size(), 1);
  }
}

// Drilled against tearing, on the bend's line and in front of it. The bend takes what lies within 5 mm of the corner, from 20 on.
TEST(Bend, EndsAtAHole)
{
  // The last number is the share of the hole that stays open. Around {95, 20} the bend covers one
  // quarter, beyond x = 95 and beyond y = 20. The hole around {97, 20} lies wholly beyond x = 95,
  // so the bend covers its half beyond y = 20.
  for (const auto& [hole, radius, left] : {std::tuple(Drawing::Point{95, 20}, 2., 3 / 4.), {{97, 20}, 1.5, 1 / 2.}}) {
    Corner part({.start = 20, .base = Rectangle(100, 60).WithHole(hole, radius)});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    const double walls = 2 * (100 * 60 + 40 * (40 - 2 * 5) - left * kPi * radius * radius);
    ExpectBent(part, bend, walls + 40 * kPi * 4, walls + 40 * kPi * 3.8);
  }
}

// The wall begins at 20 mm: in the hole, where it ends or where it begins. The plate may go on beyond the corner of both.
TEST(Bend, EndsWhereAHoleIs)
{
  for (const auto& [length, from, to] : {std::tuple(102., 15., 25.), {100., 10., 20.}, {100., 20., 30.}}) {
    SCOPED_TRACE(from);
    const double depth = length - 1 - 95, closed = (to - 20) * depth;          // of the hole, beside the bend's beginning and in the bend
    Corner part({.start = 20, .base = Rectangle(length, 60) + Polygon({{93, from}, {95 + depth, from}, {95 + depth, to}, {93, to}})});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    // For the plate of 102 mm the depth is 6 and 5 * 6 = 30 square millimetres of the hole are
    // closed: 6120 - 280 + 1400 - 80 + 30 = 7190, times the thickness. The hole starts 2 mm before
    // the bend, at x = 93, hence depth + 2.
    const double walls = 2 * (length * 60 - 40 * (length - 95) + 40 * 35 - (to - from) * (depth + 2) + closed);
    ExpectBent(part, bend, walls + 40 * kPi * 4, walls + 40 * kPi * 3.8);
    EXPECT_EQ(WarningsOf(bend).Size(), closed > 0 ? 1 : 0);
  }
}

// The hole lies beside the narrow wall, and the plate does not end there.
TEST(Bend, IsAsLongAsAPlateWithAHole)
{
  for (const double place : {20, 10}) {
    Corner part({.start = 20, .base = Rectangle(100, 60).WithHole({95, place}, 2)});
    const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
    ZELListValZELISpecObject_var ends;
    ZELIJovBend_var(bend)->GetExtremities(ends);
    SetReliefs(ends, ZELSmBendEnd::Maximum);
    // The bend runs along all 60 mm although the wall has only 40. It closes the half of the hole
    // beyond x = 95, and the other half stays open in the plate.
    const double walls = 2 * (95 * 60 + 40 * 35 - kPi * 2 * 2 / 2);
    ExpectBent(part, bend, walls + 60 * kPi * 4, walls + 60 * kPi * 3.8);
  }
}

TEST(Bend, KeepsAHoleThatTouchesIt)
{
  // The outer radius is 2, so the bend begins at x = 98, exactly where the hole ends: 96.6 + 1.4.
  // They share a single point.
  Corner part({.start = 20, .base = Rectangle(100, 60).WithHole({96.6, 40}, 1.4)}, {.thickness = 1.5, .bendRadius = 0.5, .kFactor = 0.5});
  const ZELISpecObject_var bend = part.AddBend(part.wall, part.base);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  // With a K factor of 0.5 the neutral line lies in the middle of the sheet, at 0.5 + 0.75 = 1.25,
  // so the folded and the flat sheet have the same volume.
  const double area = 100 * 60 + 40 * (40 - 2 * 2) + 40 * kPi / 2 * 1.25 - kPi * 1.4 * 1.4;
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) ExpectSheet(body, 1.5 * area);
}

TEST(Bend, FollowsItsWalls)
{
  Corner part;
  const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
  ExpectBent(part, bend);
  const auto countBodies = [&] {
    ZELListPtrZELBody bodies;
    part.Folded()->GetFactory()->GetBodies(bodies);
    return bodies.Size();
  };
  // Counted after the first build, so that a rebuild which leaves its old bodies behind in the
  // factory is noticed.
  const int bodies = countBodies();
  for (int time = 0; time < 3; ++time) {
    bend->SetToBeUpdated(1);
    ExpectBent(part, bend);
    EXPECT_EQ(countBodies(), bodies);
  }

  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(part.base)->GetProfile(sketch);
  Rectangle(90, 60).Redraw(sketch);                        // the wall does not move: the base no longer reaches the bend
  EXPECT_EQ(part.Update(), 1);
  // The failed bend leaves the base and the wall as two separate lumps.
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 2);
  Rectangle(100, 60).Redraw(sketch);
  ExpectBent(part, bend);
  EXPECT_EQ(countBodies(), bodies);
}

// What was picked on the bent sheet is found again when the base has changed. Only the side of the base has moved.
TEST(Bend, KeepsTheNamesOfItsSheet)
{
  Corner part;
  const ZELISpecObject_var bend = part.AddBend(part.base, part.wall);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  const double middle = 5 * std::sqrt(0.5);                // of the rounding
  const struct
  {
    ZELMathPoint before, after;
  } faces[] = {{{50, 0, 1}, {50, -10, 1}},
               {{98, 30, 20}, {98, 30, 20}},
               {{50, 30, 0}, {50, 30, 0}},
               {{95 + middle, 30, 5 - middle}, {95 + middle, 30, 5 - middle}}};
  const auto getCell = [&](const ZELIMfBRep_var& reference) {
    // The caller owns the list that GetCells returns. A reference that finds no face, or several,
    // counts as lost.
    const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(ZELMfResult::ResultOf(bend, ZELMfView::Folded)));
    return cells->Size() == 1 ? (*cells)[1] : nullptr;
  };
  ZELListValZELISpecObject_var references;
  // The faces must be picked before the sketch is redrawn, since the references are to carry over
  // from the old shape to the new one.
  for (const auto& face : faces) references.Append(PickFace(bend, face.before));
  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(part.base)->GetProfile(sketch);
  Polygon({{0, -10}, {100, -10}, {100, 60}, {0, 60}}).Redraw(sketch);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  for (int place = 1; place <= references.Size(); ++place)
    EXPECT_EQ(getCell(references[place]), getCell(PickFace(bend, faces[place - 1].after))) << place;
}

TEST(Bend, SaysWhatDoesNotFit)
{
  const struct
  {
    // The outer radius of 45 + 2 exceeds the wall's height of 40. An angle of 180 continues the
    // base in its own plane, 0 folds the wall back onto it, and a wall from y = 70 to 90 lies past
    // the edge of the plate, which ends at 60.
    CornerShape corner;
    double radius;
    const char* reason;
  } cases[] = {
    {{}, 45, "outer radius of 47 mm"},
    {{.openAngle = 180}, 3, "Its walls are parallel."},
    {{.openAngle = 0}, 3, "Its walls are parallel."},
    {{.start = 70, .end = 90}, 3, "Extend the walls to their common corner"},
  };
  for (const auto& bad : cases) {
    Corner part(bad.corner, {.bendRadius = bad.radius});
    ExpectError(part, part.AddBend(part.base, part.wall), bad.reason);
  }
}

// At its wide end the bend would go past the top of the wall.
TEST(Bend, SaysWhichRadiusOfAConeDoesNotFit)
{
  Corner part;
  ExpectError(part, AddConicalBend(part, part.base, part.wall, 3, 45), "outer radius of 47 mm");
}

// A tube cannot be cut from one sheet, unless one corner stays open.
TEST(Bend, DoesNotCloseATube)
{
  SheetPart part;
  std::vector<ZELISpecObject_var> walls, bends;
  for (const SketchPlane& plane : {SketchPlane{{0, 0, 0}, {1, 0, 0}, {0, 1, 0}}, {{50, 60, 0}, {0, -1, 0}, {0, 0, 1}},
                                   {{50, 0, 50}, {-1, 0, 0}, {0, 1, 0}}, {{0, 0, 0}, {0, 1, 0}, {0, 0, 1}}})
    walls.push_back(part.AddWall(plane.vertical[2] == 0 ? Rectangle(50, 60) : Rectangle(60, 50), plane));
  // The last bend leads from the fourth wall back to the first and would close the ring, so it
  // alone may fail.
  for (int corner = 0; corner < 4; ++corner) bends.push_back(part.AddBend(walls[corner], walls[(corner + 1) % 4]));
  ExpectError(part, bends[3], "a closed run of walls must be open at one corner");
  // The first three bends stay in place. They shorten the walls at six ends by 5 mm each and add
  // 5.969026 each.
  const double length = 4 * 50 - 6 * 5 + 3 * 5.969026;
  ExpectSolid(part.Flat(), {.volume = 60 * 2 * length, .size = {length, 60, 2}});
}

TEST(Bend, AsksForItsSupports)
{
  for (const auto& [hasFirst, hasSecond, reason] :
       {std::tuple(true, false, "has no second support"), {false, true, "has no first support"}, {false, false, "has no supports"}}) {
    Corner part;
    // A missing support is not refused when the bend is created, but reported by the update.
    ExpectError(part, part.AddBend(hasFirst ? part.base : nullptr, hasSecond ? part.wall : nullptr), reason);
  }
}

TEST(Bend, SaysWhatIsWrongWithItsSupports)
{
  Corner part({.start = 10, .end = 45});
  const ZELISpecObject_var feature = part.AddBend(part.base, part.wall);
  const ZELIJovBend_var bend = feature;
  ZELListValZELISpecObject_var ends;
  bend->GetExtremities(ends);
  const ZELISmBendExtremityRelief2L_var relief = ends[1];
  ZELISmBendExtremityManageParam_var(ends[1])->SetType(2);
  relief->SetRadialLength(120);
  // The plate is 100 mm long and gives 5 mm to the bend, so 95 mm are left for the relief.
  ExpectError(part, feature, "The relief at its end is 120 mm deep, and the wall beside it only 95 mm.");
  relief->SetRadialLength(4);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);

  const ZELIPwuParm_var activity = ZELISpecAttrAccess_var(part.wall)->GetActivityParameter();
  activity->ValuateBoolean(false);
  ExpectError(part, feature, "does not find the side of Wall.2");
  activity->ValuateBoolean(true);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);

  // This wall is made after the bend. Unlike the other mistakes it is refused at once by
  // SetSecondSupport and not by the update.
  const ZELISpecObject_var later = part.AddWall(Rectangle(10, 10));
  const HRESULT status = bend->SetSecondSupport(later);
  EXPECT_TRUE(ZELError::ZELGetLastError(status)->GetNLSDiagnostic().starts_with("Wall.3 cannot be a support of Bend.1"));
  LifeCycleObject_var(later)->remove(0);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(part.base, {0, 30, 2}), {.withBend = true});
  const ZELISpecObject_var onFlange = part.AddBend(part.base, flange);
  ExpectError(part, onFlange, "The second support of Bend.2 is no wall in one plane");
  // Removed in reverse order, the bend before the flange that supports it, so that the part is
  // back to its first bend for the last check.
  LifeCycleObject_var(onFlange)->remove(0);
  LifeCycleObject_var(flange)->remove(0);
  LifeCycleObject_var(part.wall)->remove(0);
  ExpectError(part, feature, "has no second support");
}
