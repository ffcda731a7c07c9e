/*
 * Asks cells what they bound in a body, or what they lie on if they come from elsewhere, and
 * compares the answers as short texts. Bounded turns the list from GetBoundedCells into a number
 * and a kind, so that a table can hold the expected answers. A cell of the body gets its
 * neighbours of the next higher dimension. A foreign cell gets the lowest kind of cell that
 * carries it, such as an edge before the faces that meet there. The last tests add neighbours and
 * points in line with corners.
 */
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELTopData.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <TopExp.hxx>
#include <gp_Circ.hxx>
#include <gtest/gtest.h>
#include <map>

namespace {

TopoDS_Shape Point(double x, double y, double z) { return BRepBuilderAPI_MakeVertex({x, y, z}); }
TopoDS_Shape Line(const gp_Pnt& start, const gp_Pnt& end) { return BRepBuilderAPI_MakeEdge(start, end); }

TopoDS_Shape Arc(double radius, double start, double end)  // about the hole of the plate
{
  // Centre and height fit RoundHole(30, 30, 10) in a plate of thickness 10, seen on its top;
  // radius 10 runs along the hole's border. Angles are in radians.
  return BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2({30, 30, 10}, gp::DZ()), radius), start, end);
}

// "2 edges", "1 face", "nothing": what the cell bounds or lies on.
std::string Bounded(const ZELCell_var& cell, const ZELBody_var& body)
{
  ZELListPtrZELCell found;
  EXPECT_EQ(cell->GetBoundedCells(body, found), S_OK);
  // This has to come before found[1], which an empty list doesn't have.
  if (found.Size() == 0) return "nothing";
  constexpr const char* names[] = {"vertex", "edge", "face", "volume"};
  // One kind is named for the whole list, so the cells must agree in dimension. The name stays
  // singular: two edges read "2 edge".
  for (const ZELCell* const each : found) EXPECT_EQ(each->GetDimension(), found[1]->GetDimension());
  return std::to_string(found.Size()) + " " + names[found[1]->GetDimension()];
}

}

TEST(BoundedCells, OfTheBodyAreNextHigher)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.thickness = 10});
  // Indexed by dimension: three edges meet at a corner of the box, two faces at an edge, and a
  // face bounds the one volume.
  const char* const expected[] = {"3 edge", "2 face", "1 volume", "nothing"};
  for (int dimension = 0; dimension <= 3; ++dimension) {
    for (ZELCell* const cell : CellsOf(plate, dimension)) EXPECT_EQ(Bounded(ZELCell_var(cell), plate), expected[dimension]);
  }

  const ZELBody_var wire = factory.CreateBody(Line({0, 0, 0}, {1, 0, 0}));
  EXPECT_EQ(Bounded(ZELWire_var(wire->GetDomain(1))->GetEdge(1), wire), "nothing");

  const ZELBody_var pipe = factory.CreateBody(Plate{.thickness = 10, .holes = {RoundHole(30, 30, 10)}});
  std::map<std::string, int> found;
  for (ZELCell* const edge : CellsOf(pipe, 1)) ++found[Bounded(ZELCell_var(edge), pipe)];
  EXPECT_EQ(found, (std::map<std::string, int>{{"1 face", 1}, {"2 face", 14}})) << "the hole's seam bounds one face twice";
}

TEST(BoundedCells, OfOtherCellsAreWhatTheyLieOn)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.length = 100, .width = 60, .thickness = 10, .holes = {RoundHole(30, 30, 10)}});
  const struct
  {
    const char* name;
    TopoDS_Shape cell;
    const char* expected;
  } cases[] = {
    {"vertex on a corner", Point(100, 60, 10), "1 vertex"},
    {"vertex on an edge", Point(50, 60, 10), "1 edge"},
    {"vertex inside a face", Point(50, 30, 10), "1 face"},
    {"vertex in the hole", Point(30, 30, 10), "nothing"},
    {"vertex within the resolution", Point(50, 60.0004, 10.0004), "1 edge"},
    {"vertex beyond the resolution", Point(50, 60.002, 10), "nothing"},
    {"copy of an edge", Line({0, 0, 10}, {100, 0, 10}), "1 edge"},
    {"part of an edge, backwards", Line({70, 0, 10}, {20, 0, 10}), "1 edge"},
    {"edge that runs out over the corner", Line({50, 0, 10}, {150, 0, 10}), "1 edge"},
    {"edge that ends where the border begins", Line({-50, 0, 10}, {0, 0, 10}), "nothing"},
    {"edge that leaves the border at once", Line({50, 0, 10}, {50, -40, 10}), "nothing"},
    {"edge across the face", Line({60, 0, 10}, {60, 60, 10}), "1 face"},
    {"edge across the hole", Line({30, 15, 10}, {30, 45, 10}), "nothing"},
    {"edge above the face", Line({60, 0, 10.002}, {60, 60, 10.002}), "nothing"},
    {"half of the hole's border", Arc(10, 1, 4), "1 edge"},
    {"arc over the start of the hole's border", Arc(10, 5, 8), "1 edge"},
    {"circle around the hole", Arc(15, 0, 2 * ZELPI), "1 face"},
    {"chord of the hole's border", Line({20, 30, 10}, {30, 40, 10}), "nothing"},
  };
  // The accepted vertex is about 0.0006 from the edge, the refused one 0.002. An edge has to share
  // a stretch with the border: one that touches it at (0, 0, 10) gets nothing, one from x = 50 to
  // 150 shares 50 of it. Nor do two ends on the face suffice, as the edge from y = 15 to 45
  // crosses the hole between 20 and 40. The arc from 5 to 8 passes 2 * pi, where the circle begins
  // again.
  for (const auto& test : cases) EXPECT_EQ(Bounded(factory.GetCell(test.cell), plate), test.expected) << test.name;

  // At 40 x 15 this face stays clear of the hole, which begins at y = 20.
  const TopoDS_Shape lower = Plate{.length = 40, .width = 15};
  TopTools_IndexedMapOfShape faces;
  TopExp::MapShapes(lower, TopAbs_FACE, faces);
  EXPECT_EQ(Bounded(factory.GetCell(faces(1)), plate), "1 face");
}

TEST(BoundedCells, OfALongEdgeAreAllThatItCovers)
{
  ZELGeoFactory factory;
  const ZELBody_var wire = factory.CreateBody(BRepBuilderAPI_MakePolygon({0, 0, 0}, {40, 0, 0}, {70, 0, 0}, {70, 30, 0}).Shape());
  EXPECT_EQ(Bounded(factory.GetCell(Line({0, 0, 0}, {70, 0, 0})), wire), "2 edge");
  // From 30 to 50 the line covers a part of both edges. The one below ends at 40, where it touches
  // the second edge at a mere point, so that edge doesn't count.
  EXPECT_EQ(Bounded(factory.GetCell(Line({30, 0, 0}, {50, 0, 0})), wire), "2 edge");
  EXPECT_EQ(Bounded(factory.GetCell(Line({30, 0, 0}, {40, 0, 0})), wire), "1 edge");
}

TEST(BoundedCells, NeighboursShareABorder)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.thickness = 10});
  ZELListPtrZELCell edges, neighbours, common, adjacent;
  const ZELListPtrZELCell faces = CellsOf(plate, 2);
  EXPECT_EQ(faces[1]->GetAdjacentCells(plate, neighbours), S_OK);
  // The opposite face shares no edge and isn't a neighbour.
  EXPECT_EQ(neighbours.Size(), 4);
  EXPECT_EQ(faces[1]->GetCommonCells(neighbours[1], 1, 1, common), S_OK);
  EXPECT_EQ(common.Size(), 1);
  EXPECT_EQ(common[1]->GetAdjacentCells(plate, adjacent), S_OK);
  // At each end of the edge two others meet it.
  EXPECT_EQ(adjacent.Size(), 4);

  int answer = 0;
  EXPECT_EQ(ZELEdge_var(common[1])->GetSharpness(ZELTopData(), ZELFace_var(faces[1]), ZELFace_var(neighbours[1]), answer, nullptr,
                                                 nullptr, true, false, nullptr, 0.01), S_OK);
  // The answer was 0 before the call; 1 is what two faces at a right angle give.
  EXPECT_EQ(answer, 1);
}

TEST(BoundedCells, OfPointsLevelWithCorners)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.length = 100, .width = 60, .thickness = 10, .holes = {SquareHole(50, 30, 20)}});
  // Counting border crossings along x would pass right through the corners at y = 20 and y = 40,
  // where two edges meet and one crossing could count twice. At y = 30 there is no such corner.
  for (const double y : {20, 30, 40}) {                    // the hole's corners lie at 20 and 40
    EXPECT_EQ(Bounded(factory.GetCell(Point(10, y, 10)), plate), "1 face");
    EXPECT_EQ(Bounded(factory.GetCell(Point(90, y, 10)), plate), "1 face");
    EXPECT_EQ(Bounded(factory.GetCell(Point(110, y, 10)), plate), "nothing");
  }
  EXPECT_EQ(Bounded(factory.GetCell(Point(50, 25, 10)), plate), "nothing");
}
