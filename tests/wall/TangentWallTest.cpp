/*
 * Joins walls to neighbouring sheets through tangency and measures the folded and flat bodies, the
 * error texts and the warnings that result. The tests share a fixture that adds the plate at the
 * start, while the extension comes from a helper or from the test itself. A sheet must be built
 * before a face or edge can be picked from it, and a new tangency shows in the bodies only after
 * the next update, which is why updates and picks alternate.
 */
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParm.h"
#include "support/Extrusions.h"
#include <gtest/gtest.h>

namespace {

// A plate of 100 x 60 x 2, and a second one of 40 x 60 that goes on from its right side.
class TangentWall : public testing::Test
{
protected:
  // The first update builds the plate, so that there is a face to pick. The tangency is only
  // recorded here; the caller still has to update, as ExpectJoined does. A left below 100 makes
  // the wall overlap the plate.
  void AddExtension(double left = 100)
  {
    extension = part.AddWall(Rectangle(40, 60), {.origin = {left, 0, 0}});
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extension);
    ASSERT_EQ(ZELIJov_Wall_var(extension)->AddTangentTo(PickFace(plate, {50, 30, 0})), S_OK);
  }

  // Updates the part and expects one sheet 60 wide and 2 thick, hence 120 of volume for each unit
  // of length: 140 gives 16800. It holds only while the part's thickness is 2.
  void ExpectJoined(double length)
  {
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
    for (const ZELBody_var& body : {part.Folded(), part.Flat()}) ExpectSolid(body, {.volume = length * 120, .size = {length, 60, 2}});
  }

  int TangencyCount()
  {
    ZELListValZELISpecObject_var elements;
    ZELIJov_Wall_var(extension)->GetListTangentTo(elements);
    return elements.Size();
  }

  SheetPart part;
  // Members are initialised in the order of their declaration, so part has to stand before plate,
  // whose initialiser adds a wall to it.
  ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60)), extension;
};

}

TEST_F(TangentWall, IsJoinedToThePlateItContinues)
{
  AddExtension();
  ExpectJoined(140);
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) {
    const ZELListPtrZELCell faces = CellsOf(body, 2);
    // A plain box has six faces. The count of eight fits two whole skins, two ends, and two long
    // sides that are each still divided where the walls meet.
    EXPECT_EQ(faces.Size(), 8);                            // no seam runs across the skins
  }
}

TEST_F(TangentWall, CarriesBends)
{
  AddExtension();
  ExpectJoined(140);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(extension, {140, 30, 2}), {.height = 40, .withBend = true});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
  // The joined sheet is 140 long and the flange adds its thickness of 2, which gives 142 as outer
  // length. The flat length comes to about 177.969.
  const double length = 142 + 40 - 4.0309740;              // the outer lengths, less the deduction of the bend
  ExpectSolid(part.Flat(), {.volume = 120 * length, .size = {length, 60, 2}});
}

TEST_F(TangentWall, KeepsWhatStandsOnIt)
{
  extension = part.AddWall(Rectangle(40, 60), {.origin = {100, 0, 0}});
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(extension, {120, 60, 2}), {.height = 40});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  // The flange was built on the edge of a separate wall. Joining replaces that wall's body by a
  // common one, and the flange must still find its edge there.
  ZELIJov_Wall_var(extension)->AddTangentTo(PickFace(plate, {50, 30, 0}));
  EXPECT_EQ(part.Update(), 0) << ErrorOf(flange);
  // Of the flange's height of 40 the lowest 2 lie beside the wall's thickness and add no volume,
  // so 38 remain. The flange has no bend and stays a solid of its own.
  ExpectSolid(part.Folded(), {.volume = 140 * 120 + 40 * 38 * 2, .size = {140, 62, 40}, .solids = 2});
}

TEST_F(TangentWall, TakesThePlaceOfWhatItOverlaps)
{
  AddExtension(80);
  // The strip from x = 80 to 100 belongs to both walls and must count once, so the sheet is 80 +
  // 40 = 120 long.
  ExpectJoined(120);
  ZELISpecObject_var face = PickFace(plate, {50, 30, 0});
  EXPECT_EQ(ZELIJov_Wall_var(extension)->FindTangentToFace(ZELIPrtContainer_var(part.GetContainer())->GetGeometricContainer(), face), S_OK);
}

TEST_F(TangentWall, FollowsThePartInEveryPosition)
{
  AddExtension();
  const ZELIJov_Wall_var wall = extension;
  for (const double thickness : {3., 1.5}) {
    part.SetThickness(thickness);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
    ExpectSolid(part.Flat(), {.volume = 140 * 60 * thickness, .size = {140, 60, thickness}});
  }
  // ExpectJoined reckons with a thickness of 2, so it has to be restored before the next check.
  part.SetThickness(2);

  ZELIJov_Wall_var(plate)->SetPosition(1);                 // both are drawn in the middle of the sheet
  wall->SetPosition(1);
  ExpectJoined(140);
}

TEST_F(TangentWall, IsTurnedAndMovedOntoItsSupport)
{
  extension = part.AddWall(Rectangle(40, 60), {.origin = {100, 0, -5}});
  const ZELIJov_Wall_var wall = extension;
  ZELISpecObject_var offset;
  wall->GetOffsetParm(offset);
  // Valuate takes metres, while the stored value checked below is in millimetres.
  ZELIPwuParm_var(offset)->Valuate(-0.005);
  wall->SetMaterialDir(-1);                                // 5 mm above its sketch, and drawn to the wrong side
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extension);
  ASSERT_EQ(wall->AddTangentTo(PickFace(plate, {50, 30, 0})), S_OK);
  // The second pass shows that a wall already turned is not turned back by another update.
  for (int update = 0; update < 2; ++update) {
    ExpectJoined(140);
    // With the material on side -1, an offset of -5 puts the start of the wall at z = -5 + 5 = 0,
    // from where it grows downwards. Once turned to side 1 it needs +5 to start at the same
    // height, so the sign changes together with the side.
    EXPECT_EQ(ZELIParmAsStored_var(offset)->GetStoredValue(), 5);
    extension->SetToBeUpdated();
  }
}

TEST_F(TangentWall, StandsAloneWhenItsNeighbourIsDeleted)
{
  AddExtension();
  ExpectJoined(140);
  LifeCycleObject_var(plate)->remove(0);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) ExpectSolid(body, {.volume = 4800, .size = {40, 60, 2}});
  // Deleting the neighbour also removes the tangency, unlike a neighbour that merely fails to
  // build.
  EXPECT_EQ(TangencyCount(), 0);

  const ZELListValZELUnicodeString warnings = WarningsOf(extension);
  ASSERT_EQ(warnings.Size(), 2);
  // These lists count from 1, so this is the first of the two warnings.
  EXPECT_NE(warnings[1].find("No element is left"), ZELUnicodeString::npos) << warnings[1];
}

TEST_F(TangentWall, WaitsForANeighbourThatFailed)
{
  AddExtension();
  ExpectJoined(140);
  const ZELIJov_Wall_var neighbour = plate;
  ZELISpecObject_var sketch;
  neighbour->GetProfile(sketch);
  Polygon({{0, 0}, {100, 60}, {100, 0}, {0, 60}}).Redraw(sketch);              // a mistyped dimension
  // The outline now crosses itself, so the plate fails and takes the wall that waits for it along:
  // two errors. The tangency has to survive this, or the repaired sketch would not bring the joint
  // back by itself.
  EXPECT_EQ(part.Update(), 2);
  EXPECT_NE(ErrorOf(extension).find("could not be built"), ZELUnicodeString::npos) << ErrorOf(extension);
  EXPECT_EQ(TangencyCount(), 1);
  Rectangle(100, 60).Redraw(sketch);
  ExpectJoined(140);
}

TEST_F(TangentWall, StaysJoinedWhenItsOutlineWasWrongForAWhile)
{
  AddExtension();
  ExpectJoined(140);
  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(extension)->GetProfile(sketch);
  Polygon({{10, 0}, {40, 60}, {40, 0}, {10, 60}}).Redraw(sketch);
  // Only the wall's own outline is wrong here, so the plate is built and there is a single error.
  EXPECT_EQ(part.Update(), 1);
  Rectangle(40, 60).Redraw(sketch);
  ExpectJoined(140);
}

TEST_F(TangentWall, WaitsForAFlangeThatFailed)
{
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(plate, {100, 30, 2}), {.height = 30});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange);
  extension = part.AddWall(Rectangle(60, 20), {.origin = {102, 0, 30}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(ZELIJov_Wall_var(extension)->AddTangentTo(PickFace(flange, {102, 30, 20})), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
  // A flange this low cannot be built on a sheet of 2, and the wall above it fails with it.
  Change(flange, {.height = 0.1});
  EXPECT_EQ(part.Update(), 2);
  EXPECT_EQ(TangencyCount(), 1);
  Change(flange, {.height = 30});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
  EXPECT_EQ(TangencyCount(), 1);
}

TEST_F(TangentWall, LeavesNoBodiesBehind)
{
  AddExtension();
  ExpectJoined(140);
  const ZELGeoFactory_var factory = ZELIPrtContainer_var(part.GetContainer())->GetGeometricContainer();
  const auto count = [&] {
    ZELListPtrZELBody bodies;
    factory->GetBodies(bodies);
    return bodies.Size();
  };
  // Counted after the first joined build, so the bodies a joint needs are already included and
  // only what a rebuild leaves over would raise the number.
  const int before = count();
  for (int update = 0; update < 3; ++update) {
    plate->SetToBeUpdated();
    ExpectJoined(140);
  }
  EXPECT_EQ(count(), before);
}

TEST_F(TangentWall, IsRefusedAtAnAngle)
{
  extension = part.AddWall(Rectangle(60, 30), {.origin = {100, 0, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extension);
  ASSERT_EQ(ZELIJov_Wall_var(extension)->AddTangentTo(PickFace(plate, {50, 30, 0})), S_OK);
  // The wall was built without trouble before the tangency was added. Now it alone fails, and the
  // folded part falls back to the plate.
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(extension).find("stands at an angle"), ZELUnicodeString::npos) << ErrorOf(extension);
  ExpectSolid(part.Folded(), {.volume = 12000, .size = {100, 60, 2}});
}

TEST_F(TangentWall, LeavesASheetAloneThatItOnlyTouches)
{
  part.AddWall(Rectangle(60, 30), {.origin = {140, 0, -10}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  AddExtension();
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
  // The upright sheet touches the end of the extension at x = 140 but is no tangent neighbour. It
  // adds 60 * 30 * 2 = 3600 and remains the second solid.
  for (const ZELBody_var& body : {part.Folded(), part.Flat()}) ExpectSolid(body, {.volume = 16800 + 3600, .size = {142, 60, 30}, .solids = 2});
}

// In the middle of a sheet of another thickness, the wall leaves the plate as well.
TEST_F(TangentWall, IsJoinedAgainWhenItsNeighbourComesBack)
{
  AddExtension();
  ExpectJoined(140);
  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(plate)->GetProfile(sketch);
  // Checks twice, because the warning and the separate solids must also come out of a repeated
  // update of the wall alone. The loop marks the wall after each pass, the last one included. It
  // reads extension by reference and so follows the other wall assigned to it further down.
  const auto expectApart = [&](const Solid& expected) {
    for (int update = 0; update < 2; ++update, extension->SetToBeUpdated()) {
      EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
      for (const ZELBody_var& body : {part.Folded(), part.Flat()}) ExpectSolid(body, expected);
      ASSERT_EQ(WarningsOf(extension).Size(), 1);
      EXPECT_NE(WarningsOf(extension)[1].find(ZELSpecNameOf(plate)), ZELUnicodeString::npos) << WarningsOf(extension)[1];
    }
  };
  Rectangle(90, 60).Redraw(sketch);
  // The plate ends at 90 and the wall begins at 100. The gap takes 10 * 120 from the volume but
  // leaves the overall length at 140.
  expectApart({.volume = 130 * 120, .size = {140, 60, 2}, .solids = 2});
  Rectangle(100, 60).Redraw(sketch);
  ExpectJoined(140);
  EXPECT_EQ(WarningsOf(extension).Size(), 0);

  extension = part.AddWall(Rectangle(30, 60), {.origin = {140, 0, 1}});
  ZELIJov_Wall_var(extension)->SetPosition(1);
  ASSERT_EQ(ZELIJov_Wall_var(extension)->AddTangentTo(PickFace(plate, {50, 30, 0})), S_OK);
  ExpectJoined(170);
  part.SetThickness(3);
  // The new wall is centred on z = 1. At a thickness of 2 it fills 0 to 2 like the plate, but at 3
  // it reaches from -0.5 to 2.5 while the plate fills 0 to 3. The skins no longer meet, and both
  // together are 3.5 high.
  expectApart({.volume = 170 * 180, .size = {170, 60, 3.5}, .solids = 2});
  part.SetThickness(2);
  ExpectJoined(170);
}

// The extrusion keeps a seam to the plate, and the wall reaches over it.
TEST_F(TangentWall, TakesThePlaceOfBothSidesOfASeam)
{
  const ZELIJov_Extrude_var strip = AddExtrusion(part, Polyline({{0, 0}, {20, 0}}), {.origin = {100, 60, 0}, .vertical = {0, 0, 1}});
  strip->SetExtrudeType(ZELIJov_Extrude::Bottom);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(strip);
  // From x = 90 to 140 the wall covers the last 10 of the plate and the whole strip up to 120. It
  // names only the strip as tangent, yet the plate must be joined as well.
  extension = part.AddWall(Rectangle(50, 60), {.origin = {90, 0, 0}});
  ASSERT_EQ(ZELIJov_Wall_var(extension)->AddTangentTo(PickFace(strip, {110, 30, 0})), S_OK);
  ExpectJoined(140);
  EXPECT_EQ(WarningsOf(extension).Size(), 0);
}

TEST_F(TangentWall, NamesTheSecondSheetThatItCannotJoin)
{
  const ZELISpecObject_var other = part.AddWall(Rectangle(50, 60), {.origin = {140, 0, 0}});
  AddExtension();
  ASSERT_EQ(ZELIJov_Wall_var(extension)->AddTangentTo(PickFace(other, {150, 30, 0})), S_OK);
  const auto expectWarningOf = [&](const ZELISpecObject_var& sheet) {
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
    ASSERT_EQ(WarningsOf(extension).Size(), 1);
    EXPECT_NE(WarningsOf(extension)[1].find(ZELSpecNameOf(sheet)), ZELUnicodeString::npos) << WarningsOf(extension)[1];
  };
  // The wall fits between both sheets but joins only the plate. The other sheet stays a second
  // solid and is named in the warning, whatever the thickness.
  for (const double thickness : {2., 3.}) {
    part.SetThickness(thickness);
    expectWarningOf(other);
    for (const ZELBody_var& body : {part.Folded(), part.Flat()})
      ExpectSolid(body, {.volume = 11400 * thickness, .size = {190, 60, thickness}, .solids = 2});
  }

  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(plate)->GetProfile(sketch);
  Rectangle(90, 60).Redraw(sketch);                        // now the other one is free to join
  expectWarningOf(plate);
  // The thickness is still 3 from the loop: (90 + 40 + 50) * 60 * 3 = 32400.
  ExpectSolid(part.Flat(), {.volume = 32400, .size = {190, 60, 3}, .solids = 2});
}

TEST_F(TangentWall, ContinuesAWallOnAnEdge)
{
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(plate, {100, 30, 2}), {.height = 30, .withBend = true});
  extension = part.AddWall(Rectangle(60, 20), {.origin = {100, 0, 30}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extension);
  // Here the tangency names the whole flange and not one of its faces.
  ASSERT_EQ(ZELIJov_Wall_var(extension)->AddTangentTo(flange), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extension);
  EXPECT_EQ(TangencyCount(), 1);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  // The outer lengths are 102 and 50. Less the deduction of 4.0309740 used in CarriesBends, this
  // gives the same 147.969.
  EXPECT_NEAR(ZELMeasure(part.Flat()).size.x, 100 + 48 - 6 + 3.8 * 3.14159265358979 / 2, 1e-6);
}

// A tab in the plane of a flange in a notch lies over the plate's other leg when flat, although it hangs below the plate when folded.
TEST(TangentWalls, WarnOfSheetsThatTheyCoverWhenFlat)
{
  SheetPart part({1, 1, 0.5});
  const ZELISpecObject_var plate = part.AddWall(Polygon({{0, 0}, {120, 0}, {120, 50}, {60, 50}, {60, 100}, {0, 100}}));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(plate, {90, 50, 0}), {.height = 40, .withBend = true});
  const ZELISpecObject_var tab = part.AddWall(Rectangle(20, 10), {.origin = {40, 50, -20}, .vertical = {0, 0, 1}});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(flange) << ErrorOf(tab);
  ASSERT_EQ(ZELIJov_Wall_var(tab)->AddTangentTo(flange), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(tab);
  // The sheet is 1 thick, so areas and volumes have the same numbers. The blank is about 11361.4.
  // Folded, the tab adds its 20 * 10 = 200; flat, it lies within the plate's outline and adds
  // nothing.
  const double blank = 120 * 50 + 60 * 50 + 60 * (40 - 2 - 1 + 1.5 * ZELPI / 2);          // the bend begins 1 before the edge
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, blank + 200, 1e-3);
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, blank, 1e-3);
  ASSERT_EQ(WarningsOf(tab).Size(), 1);
  EXPECT_NE(WarningsOf(tab)[1].find("Wall.1 and Wall.2 cover each other"), ZELUnicodeString::npos) << WarningsOf(tab)[1];
}
