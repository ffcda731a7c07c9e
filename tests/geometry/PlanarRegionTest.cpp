/*
 * Asks a planar face whether points lie inside it, outside it or on its border, and asks it for a
 * point of its own. The same fork and the same points are turned together, so the expected answers
 * hold in all 60 positions.
 */
#include "geometry/PlanarRegion.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_Transform.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <gtest/gtest.h>

// A fork of 100 x 60 with a gap of 80 x 20 and a round hole in its back, turned into many directions: lines through its corners, also
// those along its edges, must not be mistaken.
TEST(PlanarRegion, KnowsItsPointsInEveryDirection)
{
  BRepBuilderAPI_MakePolygon outline;
  for (const auto& [x, y] : {std::pair(0, 0), {100, 0}, {100, 20}, {20, 20}, {20, 40}, {100, 40}, {100, 60}, {0, 60}}) outline.Add(gp_Pnt(x, y, 0));
  outline.Close();
  BRepBuilderAPI_MakeFace face(outline.Wire());
  // The hole's wire is reversed so that it runs against the outline and bounds a gap.
  face.Add(TopoDS::Wire(RoundHole(10, 30, 5).Reversed()));
  // The hole has a radius of 5 around (10, 30): (10, 36) is 6 away and in the face, (10, 35) is on
  // the border, (10, 34) in the hole.
  const struct
  {
    double x, y;
    TopAbs_State place;
  } cases[] = {
    {10, 10, TopAbs_IN},  {10, 20, TopAbs_IN},  {10, 40, TopAbs_IN},   {50, 10, TopAbs_IN},   {10, 36, TopAbs_IN},   {20, 10, TopAbs_IN},
    {60, 30, TopAbs_OUT}, {100, 30, TopAbs_OUT}, {-5, 20, TopAbs_OUT}, {110, 20, TopAbs_OUT}, {10, 30, TopAbs_OUT},  {10, 34, TopAbs_OUT},
    {60, 20, TopAbs_ON},  {100, 50, TopAbs_ON},  {20, 40, TopAbs_ON},  {10, 35, TopAbs_ON},   {15, 30, TopAbs_ON},   {0, 60, TopAbs_ON},
  };
  for (int turn = 0; turn < 60; ++turn) {
    gp_Trsf move, tilt;
    move.SetRotation(gp_Ax1({7, 3, 1}, {0, 0, 1}), turn * 0.1);
    tilt.SetRotation(gp_Ax1({1, 2, 3}, {1, 1, 0}), turn * 0.3);
    // The turn within the plane is done first and the tilt after it.
    move.PreMultiply(tilt);
    const PlanarRegion region(BRepBuilderAPI_Transform(face.Face(), move, true).Shape());
    for (const auto& [x, y, place] : cases) EXPECT_EQ(region.Find(gp_Pnt(x, y, 0).Transformed(move)), place) << turn << ": " << x << ", " << y;
    EXPECT_TRUE(region.Contains(region.FindInside().value())) << turn;
    const PlanarRegion straight(BRepBuilderAPI_Transform(BRepBuilderAPI_MakeFace(outline.Wire()).Face(), move, true).Shape());
    EXPECT_TRUE(straight.Contains(straight.FindInside().value())) << turn;
  }
}
