/*
 * Checks cutting and joining of solids when only the part of a border near the other solid takes
 * part. Each test takes a LocalBorder from a plate, a comb or some boxes, runs LocalBoolean
 * against a box with a resolution of 1e-3 and closes the result with MakeSolids. Volumes worked
 * out by hand, the validity of the shape and counts of solids or faces then show whether the near
 * part was put together properly with the rest.
 */
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/LocalBoolean.h"
#include "support/Measure.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepPrimAPI_MakeBox.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <TopExp.hxx>
#include <gtest/gtest.h>

// A plate of 100 x 60 x 2 with a square hole of 10 around (35, 35), and a box in different places.
TEST(LocalBoolean, CutsAndJoinsWhereverTheSolidsMeet)
{
  // The volumes follow from the common part. Sunk into the plate, a box of 10 x 10 x 3 shares 100
  // with it, so 11700 remain after the cut and 12000 after the join. Touching in a face gives one
  // solid, touching in an edge or standing free in the hole gives two. The box around the plate
  // leaves nothing of it, and the empty result has to be valid too.
  const struct
  {
    const char* name;
    gp_Pnt low, high;
    double common;                                         // volume
    int parts = 1;                                         // when they are joined
  } cases[] = {
    {"on the plate", {10, 10, 2}, {20, 20, 5}, 0},
    {"sunk into it", {10, 10, 1}, {20, 20, 5}, 100},
    {"through it", {10, 10, -1}, {20, 20, 5}, 200},
    {"inside it", {10, 10, 0.5}, {20, 20, 1.5}, 100},
    {"beyond the border, in its planes", {90, 10, 0}, {110, 20, 2}, 200},
    {"beyond the border, higher", {90, 10, 1}, {110, 20, 3}, 100},
    {"beside the border", {100, 10, 0}, {110, 20, 2}, 0},
    {"over the corner", {90, 50, 0}, {110, 70, 2}, 200},
    {"only at the corner's edge", {100, 60, 0}, {110, 70, 2}, 0, 2},
    {"the end of the plate", {90, 0, 0}, {100, 60, 2}, 1200},
    {"over the hole", {25, 25, 2}, {45, 45, 4}, 0},
    {"at the hole's border", {30, 30, 0}, {40, 40, 2}, 0},
    {"in the hole", {32, 32, 0}, {38, 38, 2}, 0, 2},
    {"around the plate", {-10, -10, -10}, {110, 70, 10}, 11800},
  };
  ZELGeoFactory factory;
  // 100 x 60 x 2 less the hole of 10 x 10 x 2 makes the 11800 used below.
  const ZELBody_var plate = factory.CreateBody(Plate{.thickness = 2, .holes = {SquareHole(35, 35, 10)}});
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    const TopoDS_Shape box = BRepPrimAPI_MakeBox(test.low, test.high).Shape();
    ZELMathBox place(test.low, test.high);
    // The region is a little larger than the box, so faces that the box only touches, such as the
    // border at x = 100, lie inside it and not just on its limit.
    place.Inflate(0.01);
    const LocalBorder border = LocalBorder::Of(*plate->GetDomain(1), place);
    const TopoDS_Shape cut = LocalBoolean(LocalBoolean::Cut, {border}, LocalBorder::Of(box), 1e-3).GetResult().MakeSolids();
    const TopoDS_Shape joined = LocalBoolean(LocalBoolean::Join, {border}, LocalBorder::Of(box), 1e-3).GetResult().MakeSolids();
    EXPECT_TRUE(IsValid(cut));
    EXPECT_TRUE(IsValid(joined));
    EXPECT_NEAR(Volume(cut), 11800 - test.common, 1e-6);
    // The common volume is in both solids and counts once.
    EXPECT_NEAR(Volume(joined), 11800 + Volume(box) - test.common, 1e-6);
    EXPECT_EQ(Count(joined, TopAbs_SOLID), test.parts);
  }
}

// A comb 2 mm thick: its back is 80 x 200, and it has ten teeth of 20 x 10.
TEST(LocalBoolean, KeepsALongBorder)
{
  // The line begins with the back and adds four points for each tooth, which makes 42 corners and,
  // with the two skins, 44 faces. The volume is 80 x 200 x 2 for the back and 20 x 10 x 2 for each
  // tooth, 36000 together.
  BRepBuilderAPI_MakePolygon outline(gp_Pnt(0, 200, 0), gp_Pnt(0, 0, 0));
  for (int low = 0; low < 200; low += 20)
    for (const auto& [x, y] : {std::pair(100, low), {100, low + 10}, {80, low + 10}, {80, low + 20}}) outline.Add(gp_Pnt(x, y, 0));
  outline.Close();
  ZELGeoFactory factory;
  const TopoDS_Shape face = BRepBuilderAPI_MakeFace(outline.Wire());
  const ZELBody_var comb = factory.CreateBody(BRepPrimAPI_MakePrism(face, gp_Vec(0, 0, 2), true).Shape());
  // The faces are counted from the 44 of the whole comb. Shortening a tooth changes none, a notch
  // in a corner or between teeth adds two, and a hole adds four. A cut across a tooth or through
  // the back leaves a second block with six faces of its own, hence 50.
  const struct
  {
    const char* name;
    gp_Pnt low, high;
    double common;
    int parts, faces;                                      // when it is cut
  } cases[] = {
    {"the end of a tooth", {90, 100, 0}, {110, 110, 2}, 200, 1, 44},
    {"across a tooth", {85, 95, -1}, {90, 115, 3}, 100, 2, 50},
    {"between two teeth", {75, 110, -1}, {80, 120, 3}, 100, 1, 46},
    {"a corner of the back", {-5, -5, -1}, {5, 5, 3}, 50, 1, 46},
    {"in the middle of the back", {40, 90, -1}, {50, 100, 3}, 200, 1, 48},
    {"through the back", {40, -5, -1}, {50, 205, 3}, 4000, 2, 50},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    const TopoDS_Shape box = BRepPrimAPI_MakeBox(test.low, test.high).Shape();
    // Here the region is exactly the box, without a margin, even where their planes coincide with
    // those of a tooth.
    const LocalBorder border = LocalBorder::Of(*comb->GetDomain(1), {test.low, test.high});
    const TopoDS_Shape cut = LocalBoolean(LocalBoolean::Cut, {border}, LocalBorder::Of(box), 1e-3).GetResult().MakeSolids();
    const TopoDS_Shape joined = LocalBoolean(LocalBoolean::Join, {border}, LocalBorder::Of(box), 1e-3).GetResult().MakeSolids();
    EXPECT_TRUE(IsValid(cut));
    EXPECT_TRUE(IsValid(joined));
    EXPECT_NEAR(Volume(cut), 36000 - test.common, 1e-6);
    EXPECT_NEAR(Volume(joined), 36000 + Volume(box) - test.common, 1e-6);
    EXPECT_EQ(Count(cut, TopAbs_SOLID), test.parts);
    EXPECT_EQ(Count(cut, TopAbs_FACE), test.faces);
  }
}

// What lies closer than the resolution becomes one.
TEST(LocalBoolean, ClosesSmallGaps)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.thickness = 2});
  // Gaps and overlaps of 2e-4 are below the resolution of 1e-3 and have to disappear; 0.1 is above
  // it and must stay open.
  for (const auto& [gap, parts] : {std::pair(0., 1), {2e-4, 1}, {-2e-4, 1}, {0.1, 2}}) {
    SCOPED_TRACE(gap);
    const TopoDS_Shape box = BRepPrimAPI_MakeBox(gp_Pnt(100 + gap, 10, 0), gp_Pnt(110, 20, 2)).Shape();
    // The region reaches from 99 to 111, so the plate's border at x = 100 is in it for each of the
    // gaps.
    const LocalBorder border = LocalBorder::Of(*plate->GetDomain(1), {{99, 9, -1}, {111, 21, 3}});
    const TopoDS_Shape joined = LocalBoolean(LocalBoolean::Join, {border}, LocalBorder::Of(box), 1e-3).GetResult().MakeSolids();
    EXPECT_TRUE(IsValid(joined));
    EXPECT_EQ(Count(joined, TopAbs_SOLID), parts);
    // The widest gap takes 0.1 x 10 x 2 = 2 from the box, so one tolerance of 2.1 serves all
    // cases.
    EXPECT_NEAR(Volume(joined), 12200, 2.1);
  }
}

TEST(LocalBoolean, LeavesFacesFurtherAwayAsTheyAre)
{
  // The number of replaced faces has to be the same for a small and a large plate.
  for (const int count : {102, 402}) {
    SCOPED_TRACE(count);
    ZELGeoFactory factory;
    const ZELBody_var plate = factory.CreateBody(PlateWithFaces(count));
    const TopoDS_Shape box = BRepPrimAPI_MakeBox(gp_Pnt(-5, 5, 0), gp_Pnt(5, 10, 2)).Shape();
    const LocalBorder border = LocalBorder::Of(*plate->GetDomain(1), {{-5, 5, 0}, {5, 10, 2}});
    const TopoDS_Shape joined = LocalBoolean(LocalBoolean::Join, {border}, LocalBorder::Of(box), 1e-3).GetResult().MakeSolids();
    EXPECT_TRUE(IsValid(joined));
    TopTools_IndexedMapOfShape cells;
    TopExp::MapShapes(joined, cells);
    ZELListPtrZELCell faces = CellsOf(plate, 2);
    // The map compares the underlying shape and its location but not the orientation. A face that
    // was copied would not be found, even with equal geometry.
    const auto stays = [&](const ZELCell* face) { return cells.Contains(face->GetShape()); };
    EXPECT_EQ(std::ranges::count_if(faces, stays), faces.Size() - 3);          // both skins and the border with the box
  }
}

// A slot that ends inside the plate leaves it in one piece, one that runs past the far side at 110
// divides it.
TEST(LocalBoolean, DividesALargePlate)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(PlateWithFaces(402));           // 110 x 110 x 2, with holes of 5 x 5 every 10 mm
  const double volume = Volume(plate->GetShape());
  for (const auto& [end, parts] : {std::pair(50, 1), {111, 2}}) {
    const gp_Pnt low(14, -1, -1), high(16, end, 3);
    const LocalBorder border = LocalBorder::Of(*plate->GetDomain(1), {low, high});
    const LocalBorder slot = LocalBorder::Of(BRepPrimAPI_MakeBox(low, high).Shape());
    const TopoDS_Shape cut = LocalBoolean(LocalBoolean::Cut, {border}, slot, 1e-3).GetResult().MakeSolids();
    EXPECT_TRUE(IsValid(cut));
    EXPECT_EQ(Count(cut, TopAbs_SOLID), parts);
    // The slot is 2 wide and the plate 2 thick, and only the length within the plate counts: 200
    // are removed for an end at 50, and 440 for 111, which is limited to 110. The 1 mm before the
    // plate removes nothing.
    EXPECT_NEAR(Volume(cut), volume - 2 * 2 * std::min(end, 110), 1e-6);
  }
}

// Both pieces keep holes, so each hole has to go to the solid in which it lies.
TEST(LocalBoolean, KeepsHolesOnBothSidesOfASlot)
{
  ZELGeoFactory factory;
  const TopoDS_Shape plate = PlateWithFaces(100);
  const TopoDS_Shape slot = BRepPrimAPI_MakeBox(gp_Pnt(14, -1, -1), gp_Pnt(16, 61, 3)).Shape();
  const LocalBorder border = LocalBorder::Of(*factory.CreateBody(plate)->GetDomain(1), {{14, -1, -1}, {16, 61, 3}});
  const TopoDS_Shape cut = LocalBoolean(LocalBoolean::Cut, {border}, LocalBorder::Of(slot), 1e-3).GetResult().MakeSolids();
  EXPECT_TRUE(IsValid(cut));
  EXPECT_EQ(Count(cut, TopAbs_SOLID), 2);
  // The slot stands out by 1 mm at both ends, so 60 of its 62 mm remove material.
  EXPECT_NEAR(Volume(cut), Volume(plate) - 2 * 60 * 2, 1e-6);
}

// Two boxes that touch in an edge have two corners in one place. The third fills the gap beside it.
TEST(LocalBoolean, JoinsSolidsThatTouchInAnEdge)
{
  // The first two boxes share just the edge at (10, 10). The third one lies against a side of
  // each, at x = 10 and at y = 10, and so makes one solid of them.
  const auto box = [](const gp_Pnt& low, const gp_Pnt& high) { return BRepPrimAPI_MakeBox(low, high).Shape(); };
  const LocalBorder touching = LocalBorder::Of(CompoundOf({box({0, 0, 0}, {10, 10, 2}), box({10, 10, 0}, {20, 20, 2})}));
  const LocalBorder gap = LocalBorder::Of(box({10, 5, 0}, {15, 10, 2}));
  const TopoDS_Shape joined = LocalBoolean(LocalBoolean::Join, {touching}, gap, 1e-3).GetResult().MakeSolids();
  EXPECT_TRUE(IsValid(joined));
  EXPECT_EQ(Count(joined, TopAbs_SOLID), 1);
  // Two boxes of 200 and the filling of 5 x 5 x 2.
  EXPECT_NEAR(Volume(joined), 450, 1e-6);
}

// The first call shows that the border is complete and gives two solids. Once a face is taken
// away, MakeSolids has to throw instead of answering with the solid that is still closed.
TEST(LocalBoolean, SaysWhenASolidIsOpenBesideAnotherOne)
{
  const auto box = [](const gp_Pnt& low, const gp_Pnt& high) { return LocalBorder::Of(BRepPrimAPI_MakeBox(low, high).Shape()); };
  LocalBorder touching = LocalBoolean(LocalBoolean::Join, {box({0, 0, 0}, {10, 10, 2})}, box({10, 10, 0}, {20, 20, 2}), 1e-3).GetResult();
  EXPECT_EQ(Count(touching.MakeSolids(), TopAbs_SOLID), 2);
  touching.near.RemoveFirst();
  EXPECT_THROW(touching.MakeSolids(), Standard_Failure);
}
