/*
 * Thickens skins between two distances along their normals and checks the results against volumes
 * and areas worked out from the section. Thicken returns the new shape together with maps from a
 * face of the skin to its images at the first and second distance, and with the sides that rise
 * from the skin's border. Equal distances give a moved skin instead of a solid. The last tests
 * take skins that are hard for the kernel, and some that must be refused.
 */
#include "geometry/Thicken.h"
#include "object-modeler/ZELError.h"
#include "support/Measure.h"
#include "support/SweptSkin.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepAlgoAPI_Cut.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepBuilderAPI_Sewing.hxx>
#include <BRepPrimAPI_MakeBox.hxx>
#include <BRepPrimAPI_MakeCylinder.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <GC_MakeArcOfCircle.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <gp_Elips.hxx>
#include <gp_Lin.hxx>
#include <gp_Pln.hxx>
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kRightAngle = std::numbers::pi / 2;

// Lies between two distances to the outer side of a bend; the matter ends at the bend's axis.
double BendVolume(double radius, double angle, double width, double distance1, double distance2)
{
  // A sector's area is r * r * angle / 2, and a radius beyond the axis counts as 0: from 1 to -5 a
  // bend of 5 gives (36 - 0) * angle / 2.
  const auto sector = [&](double distance) { return std::pow(std::max(radius + distance, 0.), 2) * angle / 2; };
  return std::abs(sector(distance2) - sector(distance1)) * width;
}

// Shows whether work on a shape has loosened its edges: the kernel raises their tolerances when it
// has to cover gaps.
double LargestTolerance(const TopoDS_Shape& shape)
{
  double largest = 0;
  for (TopExp_Explorer edges(shape, TopAbs_EDGE); edges.More(); edges.Next())
    largest = std::max(largest, BRep_Tool::Tolerance(TopoDS::Edge(edges.Current())));
  return largest;
}

}

TEST(Thicken, FillsTheSpaceBetweenBothDistances)
{
  // Some pairs come in both orders, since the volume must not depend on it. Some leave out the
  // skin itself, and -5 reaches the bend's axis.
  constexpr double distances[][2] = {{0, 2}, {2, 0}, {0, -2}, {1, -1}, {-1, 1}, {1, 3}, {-1, -3}, {0, -5}, {1, -5}};
  const TopoDS_Shape bent = SweptSkin({Straight(20), Turn(5, kRightAngle), Straight(30)}, 10);
  const TopoDS_Shape flat = SweptSkin({Straight(20)}, 10);
  const TopoDS_Shape bend = SweptSkin({Turn(5, kRightAngle)}, 10);
  for (const auto& [distance1, distance2] : distances) {
    SCOPED_TRACE(testing::Message() << distance1 << " to " << distance2);
    const double thickness = std::abs(distance2 - distance1);
    const double bendVolume = BendVolume(5, kRightAngle, 10, distance1, distance2);
    // The walls of 20 and 30 are 10 wide, which gives 500 to multiply by the thickness. The bend
    // is added on its own, as its volume does not grow in proportion.
    for (const auto& [skin, volume] : {std::pair(bent, thickness * 500 + bendVolume), {flat, thickness * 200}, {bend, bendVolume}}) {
      const TopoDS_Shape sheet = Thicken(skin, distance1, distance2).shape;
      EXPECT_NEAR(Volume(sheet), volume, 1e-6);
      EXPECT_TRUE(IsValid(sheet));
      EXPECT_EQ(Count(sheet, TopAbs_SOLID), 1);
    }
  }
}

// A plate of 40 x 20 with a round end, which runs on smoothly from the sides, and an oval hole.
TEST(Thicken, PlatesHaveCurvedBorders)
{
  const auto edge = [](const auto&... shape) { return BRepBuilderAPI_MakeEdge(shape...).Edge(); };
  const gp_Pnt corners[] = {{0, 0, 0}, {40, 0, 0}, {40, 20, 0}, {0, 20, 0}};
  const TopoDS_Edge roundEnd = edge(GC_MakeArcOfCircle(corners[1], gp_Pnt(50, 10, 0), corners[2]).Value());
  BRepBuilderAPI_MakeWire outline(edge(corners[0], corners[1]), roundEnd, edge(corners[2], corners[3]), edge(corners[3], corners[0]));
  BRepBuilderAPI_MakeFace plate(gp_Pln(), outline);
  plate.Add(TopoDS::Wire(BRepBuilderAPI_MakeWire(edge(gp_Elips({{20, 10, 0}, {0, 0, 1}}, 8, 5))).Wire().Reversed()));
  // Reversing the skin turns its normal, so the sheet grows to the other side with the same
  // volume.
  for (const TopoDS_Shape& skin : {plate.Shape(), plate.Shape().Reversed()}) {
    for (const auto& [distance1, distance2] : {std::pair(0., 2.), {2., 0.}, {-1., 1.}, {0., -2.}}) {
      const ThickSkin sheet = Thicken(skin, distance1, distance2);
      // The half circle of radius 10 adds 100 * pi / 2, and the oval takes away 8 * 5 * pi.
      EXPECT_NEAR(Volume(sheet.shape), 2 * (40 * 20 + std::numbers::pi * (100. / 2 - 8 * 5)), 1e-4);
      EXPECT_TRUE(IsValid(sheet.shape));
      // There is one side for each of the four outline edges and one for the oval.
      EXPECT_EQ(sheet.sides.Extent(), 5);
    }
  }
}

// Two sides may end up to the tolerance of their common corner beside it.
TEST(Thicken, PlatesAreValidWhereSidesNearlyMeet)
{
  const gp_Pnt ends[] = {{0, 0, 0}, {40.0009, 0, 0}, {40.0009, 20, 0}};
  TopoDS_Vertex corners[3];
  // The second corner stands at 40 while its sides end at 40.0009: the gap of 0.0009 is within its
  // tolerance of 0.001, so the wire counts as joined.
  for (const int corner : {0, 1, 2}) BRep_Builder().MakeVertex(corners[corner], corner == 1 ? gp_Pnt(40, 0, 0) : ends[corner], corner == 1 ? 1e-3 : 1e-7);
  BRepBuilderAPI_MakeWire outline;
  for (const int side : {0, 1, 2}) {
    const int next = (side + 1) % 3;
    outline.Add(BRepBuilderAPI_MakeEdge(gp_Lin(ends[side], gp_Vec(ends[side], ends[next])), corners[side], corners[next]));
  }
  const TopoDS_Shape sheet = Thicken(BRepBuilderAPI_MakeFace(gp_Pln(), outline).Shape(), 0, 2).shape;
  EXPECT_TRUE(IsValid(sheet));
  EXPECT_NEAR(Volume(sheet), 800, 0.05);
}

TEST(Thicken, MovesASkinByEqualDistances)
{
  const TopoDS_Shape skin = SweptSkin({Straight(20), Turn(5, kRightAngle), Straight(30)}, 10);
  // At 2 the bend's radius is 7, at -2 it is 3. At -6 the walls pass the axis by 1 and lose 1
  // each: (19 + 29) * 10 is 480.
  constexpr struct { double distance, area; int faces; } cases[] = {
    {2, 500 + 7 * kRightAngle * 10, 3}, {-2, 500 + 3 * kRightAngle * 10, 3},
    {-5, 500, 2},                                          // the bend has become a corner
    {-6, 480, 2},                                          // and beyond its axis the walls cut each other off
  };
  for (const auto& [distance, area, faces] : cases) {
    const TopoDS_Shape moved = Thicken(skin, distance, distance).shape;
    EXPECT_NEAR(Area(moved), area, 1e-6) << distance;
    EXPECT_EQ(Count(moved, TopAbs_FACE), faces) << distance;
    EXPECT_EQ(Count(moved, TopAbs_SHELL), 1) << distance;
  }
}

TEST(Thicken, MovedSkinsKeepTheirNormals)
{
  const TopoDS_Shape skin = SweptSkin({Straight(20), Turn(5, kRightAngle), Straight(30)}, 10);
  // Had the first move turned the normals, the second would go the wrong way: -5 and then -1 has
  // to end where -6 does.
  for (const auto& [first, then] : {std::pair(2., 1.), {-2., -1.}, {-5., -1.}, {-6., -1.}, {0., 3.}}) {
    const TopoDS_Shape moved = Thicken(skin, first, first).shape;
    const double area = Area(Thicken(moved, then, then).shape);
    EXPECT_NEAR(area, Area(Thicken(skin, first + then, first + then).shape), 1e-6) << first << " and " << then;
  }
}

TEST(Thicken, TellsWhatBecameOfEachFace)
{
  const TopoDS_Shape skin = SweptSkin({Straight(20), Turn(5, kRightAngle), Straight(30)}, 10);
  const auto radiusOf = [](const TopoDS_Shape* face) {
    // A missing image counts as radius 0, which is what 5 - 5 gives below.
    return face ? BRepAdaptor_Surface(TopoDS::Face(*face)).Cylinder().Radius() : 0;
  };
  TopExp_Explorer faces(skin, TopAbs_FACE);
  faces.Next();
  const TopoDS_Shape bend = faces.Current();
  for (const double inner : {-2., -5.}) {
    const ThickSkin sheet = Thicken(skin, 1, inner);
    EXPECT_DOUBLE_EQ(radiusOf(sheet.first.Seek(bend)), 6);
    EXPECT_DOUBLE_EQ(radiusOf(sheet.second.Seek(bend)), 5 + inner);            // at its axis it has no image
    EXPECT_EQ(sheet.sides.Extent(), 8);                    // two edges at the ends, three on each side
  }
}

TEST(Thicken, SharpCornersMeet)
{
  TopoDS_Shell tray;
  BRep_Builder().MakeShell(tray);
  TopExp_Explorer faces(BRepPrimAPI_MakeBox(30, 20, 10).Shape(), TopAbs_FACE);
  for (faces.Next(); faces.More(); faces.Next()) BRep_Builder().Add(tray, faces.Current());          // open at x = 0
  // Outwards the box grows by 2 at the closed end and on its four long sides, to 32 x 24 x 14.
  // Inwards a hollow of 28 x 16 x 6 is left. At the open end nothing is added.
  EXPECT_NEAR(Volume(Thicken(tray, 0, 2).shape), 32 * 24 * 14 - 30 * 20 * 10, 1e-6);
  EXPECT_NEAR(Volume(Thicken(tray, 0, -2).shape), 30 * 20 * 10 - 28 * 16 * 6, 1e-6);
}

// With holes and sloping ends too a bend may lose its inner radius: nothing jumps on the way there.
TEST(Thicken, ReachesTheAxisOfABend)
{
  const TopoDS_Shape bent = SweptSkin({Straight(20), Turn(5, kRightAngle), Straight(20)}, 30);
  const TopoDS_Shape hole = BRepPrimAPI_MakeCylinder(gp_Ax2({17, 12, -30}, {0.3, 0.1, 1}), 4, 80).Shape();
  const TopoDS_Shape slope = BRepPrimAPI_MakeCylinder(gp_Ax2({23, 40, -30}, gp::DZ()), 25, 80).Shape();
  for (const TopoDS_Shape& tool : {hole, slope}) {
    const TopoDS_Shape skin = BRepAlgoAPI_Cut(bent, tool).Shape();
    const TopoDS_Shape full = Thicken(skin, 0, -5).shape, nearly = Thicken(skin, 0, -4.99).shape;
    EXPECT_TRUE(IsValid(full));
    EXPECT_EQ(Count(full, TopAbs_SOLID), 1);
    // The walls grow in proportion to the distance, hence the factor. The bend does not quite, as
    // it is almost full at 4.99 already, and the tolerance allows for that.
    EXPECT_NEAR(Volume(full), Volume(nearly) * 5 / 4.99, 1e-3 * Volume(full));
  }
}

// The kernel's own thickening fails here, and spoils the skin that it is given.
TEST(Thicken, TakesObliqueHolesAcrossABend)
{
  const TopoDS_Shape bent = SweptSkin({Straight(20), Turn(5, kRightAngle), Straight(20)}, 30);
  for (const double tilt : {0., 0.3, 0.6, 0.9}) {
    for (const double place : {14., 17., 20., 23.}) {
      SCOPED_TRACE(testing::Message() << "tilt " << tilt << ", place " << place);
      const gp_Dir axis(std::sin(tilt), 0.1, std::cos(tilt));
      // The start is drawn back by 40 along the axis, so the middle of the 80 long cylinder is at
      // (place, 12, 0) at any tilt.
      const gp_Pnt start = gp_Pnt(place, 12, 0).Translated(gp_Vec(axis) * -40);
      const TopoDS_Shape skin = BRepAlgoAPI_Cut(bent, BRepPrimAPI_MakeCylinder(gp_Ax2(start, axis), 4, 80).Shape()).Shape();

      const TopoDS_Shape outer = Thicken(skin, 0, 2).shape, inner = Thicken(skin, -2, 0).shape, both = Thicken(skin, -2, 2).shape;
      EXPECT_TRUE(IsValid(outer) && IsValid(inner) && IsValid(both));
      EXPECT_GT(Volume(inner), 0);
      // Both halves meet in the skin, so together they make up the whole sheet. All three runs use
      // the same skin, which must come through without looser edges.
      EXPECT_NEAR(Volume(outer) + Volume(inner), Volume(both), 1e-3 * Volume(both));
      EXPECT_LT(LargestTolerance(skin), 1e-3);
    }
  }
}

// The kernel would crash, search for ever, or give a sheet without an end.
TEST(Thicken, RefusesWhatTheKernelDoesNotBear)
{
  const auto wall = [](std::initializer_list<gp_Pnt> corners) {
    BRepBuilderAPI_MakePolygon outline;
    for (const gp_Pnt& corner : corners) outline.Add(corner);
    outline.Close();
    return BRepBuilderAPI_MakeFace(outline.Wire(), true).Shape();
  };
  BRepBuilderAPI_Sewing sewing;                            // the lip goes on in the line of the corner, past its end
  sewing.Add(wall({{0, 0, 0}, {0, 60, 0}, {0, 60, 28}, {0, 0, 28}}));
  // The point (0, 60, 28) is given as a corner of its own, so that the edge before it has the same
  // ends as the wall's upper edge and can be sewn to it.
  sewing.Add(wall({{0, 0, 28}, {0, 60, 28}, {0, 65, 28}, {12, 65, 28}, {12, 0, 28}}));
  sewing.Perform();
  const TopoDS_Shape bracket = sewing.SewedShape();
  // An arc that is not tangent to the walls beside it cuts itself off when it is moved.
  const TopoDS_Shape crossing = SweptSkin({Straight(16), Turn(3.5, 0.7), Turn(0, 1.2), Straight(27)}, 30);
  const auto failure = [](const TopoDS_Shape& skin, double distance1, double distance2) -> std::string {
    try {
      Thicken(skin, distance1, distance2);
      // An empty text stands for success.
      return "";
    }
    catch (const ZELError_var& error) {
      return error->GetNLSDiagnostic();
    }
  };
  const auto expectFailure = [&](const TopoDS_Shape& skin, double distance1, double distance2, const char* words) {
    const std::string reason = failure(skin, distance1, distance2);
    EXPECT_NE(reason.find(words), reason.npos) << distance1 << " to " << distance2 << ": " << reason;
  };
  for (const double distance : {2., -2.}) expectFailure(bracket, 0, distance, "do not meet");
  // Thickened outwards, this skin still works. Moved by -2 the arc keeps a radius of 1.5, so it is
  // the faces that miss each other, not the bend's axis, that make it fail.
  EXPECT_EQ(failure(crossing, 0, 2), "");
  expectFailure(crossing, -2, -2, "do not meet");
}
