/*
 * Runs the operators that intersect, split, lay, project, assemble, cut and simplify bodies, and
 * checks the results against lengths, areas and edge counts that can be worked out by hand. The
 * fixture builds flat skins and polygon wires whose direction follows from the order of their
 * corners. Its factory and topData are shared by the operators of a test. An operator is created,
 * given its settings and then run, mostly through RunAndCheck. Left and right of a wire are meant
 * as seen against the skin's normal, so intersecting and splitting have to agree on the direction
 * of wires.
 */
#include "geometry/TopBoolean.h"
#include "geometry/TopOffset.h"
#include "geometry/ZELGeoFactory.h"
#include "support/Measure.h"
#include "support/Reports.h"
#include "support/SweptSkin.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Vertex.hxx>
#include <TopoDS_Wire.hxx>
#include <gp_Circ.hxx>
#include <gp_Pln.hxx>
#include <gtest/gtest.h>

namespace {

class BooleanTest : public testing::Test
{
protected:
  ZELBody_var Polygon(std::initializer_list<gp_Pnt> corners)
  {
    BRepBuilderAPI_MakePolygon polygon;
    // The polygon isn't closed, so two corners give a wire of a single edge.
    for (const gp_Pnt& corner : corners) polygon.Add(corner);
    return factory.CreateBody(polygon.Wire());
  }

  // A planar skin on the left of its corners, seen against its normal, which is that of the first corner.
  ZELBody_var Skin(const std::vector<gp_Pnt>& corners)
  {
    BRepBuilderAPI_MakePolygon outline;
    for (const gp_Pnt& corner : corners) outline.Add(corner);
    outline.Close();
    // For the corners (0, 0, 0), (20, 0, 0), ..., (0, 10, 0) this is x cross y, so z. First,
    // second and last corner must not lie in one line, since a zero vector has no direction, and a
    // first corner that bends inwards would turn the skin over.
    const gp_Vec normal = gp_Vec(corners[0], corners[1]) ^ gp_Vec(corners[0], corners.back());
    return factory.CreateBody(BRepBuilderAPI_MakeFace(gp_Pln(corners[0], normal), outline.Wire()));
  }

  // With the normal first side x second side.
  ZELBody_var Rectangle(const gp_Pnt& corner, const gp_Vec& side1, const gp_Vec& side2)
  {
    // Exchanging the two sides keeps the place and reverses the normal; that is how the tests get
    // a skin that looks the other way.
    return Skin({corner, corner.Translated(side1), corner.Translated(side1 + side2), corner.Translated(side2)});
  }

  // From the start to the end of a wire of one edge.
  static ZELMathVector DirectionOf(const ZELBody_var& body)
  {
    const ZELWire_var wire = body->GetDomain(1);
    ZELVertex_var first, last;
    wire->GetExtremities(first, last);
    // On a wire with bends this is the chord between its ends, which is still enough for the sign
    // of a dot product.
    return PointOf(last) - PointOf(first);
  }

  ZELGeoFactory factory;
  ZELTopData topData;
};

}

TEST_F(BooleanTest, IntersectionFindsWiresElseVertices)
{
  const ZELBody_var plate = Rectangle({0, 0, 0}, {20, 0, 0}, {0, 10, 0});
  // The dimension is that of the expected result: 1 for a wire, 0 for a vertex, and -1 for no body
  // at all.
  const struct
  {
    const char* what;
    ZELBody_var other;
    double length;
    int dimension, edges;
  } cases[] = {
    {"crossing", Rectangle({5, -5, -5}, {0, 20, 0}, {0, 0, 10}), 10, 1, 1},
    {"crossing the border", Rectangle({5, 5, -5}, {0, 20, 0}, {0, 0, 10}), 5, 1, 1},
    {"overlapping in one plane", Rectangle({10, 5, 0}, {20, 0, 0}, {0, 10, 0}), 30, 1, 4},
    {"lying inside", Rectangle({5, 5, 0}, {2, 0, 0}, {0, 2, 0}), 8, 1, 4},
    {"neighbour in one plane", Rectangle({20, 4, 0}, {20, 0, 0}, {0, 10, 0}), 6, 1, 1},
    {"common corner", Rectangle({20, 10, 0}, {20, 0, 0}, {0, 10, 0}), 0, 0, 0},
    {"wire through the skin", Polygon({{3, 3, -5}, {3, 3, 5}}), 0, 0, 0},
    {"wire on the skin", Polygon({{15, 3, 0}, {35, 3, 0}}), 5, 1, 1},
    {"apart", Rectangle({0, 0, 1}, {20, 0, 0}, {0, 10, 0}), 0, -1, 0},
  };
  // The plate covers x from 0 to 20 and y from 0 to 10. Overlapping skins give the outline of the
  // common area and not the area itself: 10 x 5 has an outline of 30. The neighbour shares the
  // border from y = 4 to y = 10, so 6, and the wire on the skin is cut off at x = 20, so 5.
  for (const auto& [what, other, length, dimension, edges] : cases) {
    SCOPED_TRACE(what);
    const ZELBody_var common = RunAndCheck(ZELCreateTopIntersect(factory, topData, plate, other), {plate.Get(), other.Get()});
    ASSERT_EQ(bool(common), dimension >= 0);
    if (!common) continue;
    EXPECT_EQ(common->GetMaxDimension(), dimension);
    EXPECT_EQ(common->GetNumberOfDomains(), 1);
    EXPECT_NEAR(Length(common->GetShape()), length, 1e-6);
    EXPECT_EQ(Count(common->GetShape(), TopAbs_EDGE), edges);
    ZELListPtrZELCell cells;
    common->GetAllCells(cells);
    // The result consists of new cells, even where it runs along the border of an input.
    for (const ZELCell* const cell : cells) EXPECT_FALSE(cell->IsIn(plate) || cell->IsIn(other));
  }
}

TEST_F(BooleanTest, IntersectionRunsAlongNormalBTimesNormalA)
{
  const ZELBody_var up = Rectangle({0, 0, 0}, {20, 0, 0}, {0, 10, 0}), down = Rectangle({0, 0, 0}, {0, 10, 0}, {20, 0, 0});
  const ZELBody_var right = Rectangle({5, -5, -5}, {0, 20, 0}, {0, 0, 10}), left = Rectangle({5, -5, -5}, {0, 0, 10}, {0, 20, 0});
  const ZELBody_var neighbour = Rectangle({20, 0, 0}, {20, 0, 0}, {0, 10, 0}), turned = Rectangle({20, 0, 0}, {0, 10, 0}, {20, 0, 0});
  // The normal of up is z and that of right is x; x cross z is -y, so their wire runs by -10 in y.
  // Turning one skin or exchanging the two reverses it.
  const struct { ZELBody_var a, b; double y; } cases[] = {
    {up, right, -10}, {down, right, 10}, {up, left, 10}, {right, up, 10},
    {up, neighbour, 10}, {down, neighbour, -10}, {up, turned, 10}, {neighbour, up, -10},         // in one plane as A's border runs
  };
  // In one plane the cross product is zero and A's border decides: at x = 20 the border of up runs
  // up in y, and that of neighbour, whose left side this is, runs down.
  for (const auto& [a, b, y] : cases) {
    const ZELBody_var common = RunAndCheck(ZELCreateTopIntersect(factory, topData, a, b), {a.Get(), b.Get()});
    EXPECT_NEAR(DirectionOf(common).y, y, 1e-6);
  }
}

TEST_F(BooleanTest, SplitKeepsTheSideAskedFor)
{
  const ZELBody_var up = Rectangle({0, 0, 0}, {20, 0, 0}, {0, 10, 0}), down = Rectangle({0, 0, 0}, {0, 10, 0}, {20, 0, 0});
  const ZELBody_var across = Polygon({{5, 0, 0}, {5, 10, 0}}), back = Polygon({{5, 10, 0}, {5, 0, 0}});
  const ZELBody_var inner = Polygon({{5, 3, 0}, {5, 6, 0}}), corner = Polygon({{8, 10, 0}, {8, 4, 0}, {20, 4, 0}});
  const ZELBody_var beside = Polygon({{25, 3, 0}, {25, 6, 0}});
  const ZELBody_var twoLegs = Skin({{0, 0, 0}, {20, 0, 0}, {20, 10, 0}, {15, 10, 0}, {15, 5, 0}, {5, 5, 0}, {5, 10, 0}, {0, 10, 0}});
  const ZELBody_var inLeg = Polygon({{1, 8, 0}, {4, 8, 0}});
  // The wire across runs along y at x = 5. Its left side on up is 5 x 10 = 50; with the skin
  // turned or the wire reversed it is the other 150. The inner wire ends short of the border and
  // still splits the skin from side to side. The corner wire cuts off 12 x 6 = 72.
  const struct { ZELBody_var skin, tool; int side; double area; } cases[] = {
    {up, across, ZELSplitSide::Left, 50}, {up, across, ZELSplitSide::Right, 150},
    {down, across, ZELSplitSide::Left, 150}, {up, back, ZELSplitSide::Left, 150},
    {up, inner, ZELSplitSide::Left, 50}, {up, inner, ZELSplitSide::Right, 150},
    {up, corner, ZELSplitSide::Left, 72}, {up, corner, ZELSplitSide::Right, 128},
    {twoLegs, inLeg, ZELSplitSide::Left, 10}, {twoLegs, inLeg, ZELSplitSide::Right, 140},
    {up, beside, ZELSplitSide::Left, 200}, {up, beside, ZELSplitSide::Right, 0},
  };
  // The skin with two legs measures 20 x 5 + 2 * 25 = 150. The wire in one leg cuts off 5 x 2 =
  // 10; if it also cut the other leg, the left side would be 20. The wire beside the skin cuts
  // nothing, and the whole skin lies on its left.
  for (const auto& [skin, tool, side, area] : cases) {
    SCOPED_TRACE(testing::Message() << "expected " << area);
    const ZELBody_var kept = RunAndCheck(ZELCreateTopSplitShell(factory, topData, skin, tool, side, 1), {skin.Get(), tool.Get()});
    // An empty side gives no body, which counts as area 0 here.
    EXPECT_NEAR(kept ? ZELMeasure(kept).area : 0, area, 1e-6);
  }
}

// The wire where two skins cross tells their sides, and still does when both are moved.
TEST_F(BooleanTest, SkinsTrimEachOther)
{
  const ZELBody_var bent = factory.CreateBody(SweptSkin({Straight(20), Turn(5, ZELPIBY2), Straight(30)}, 10));
  // The normal is z cross x, so y: moved by 2, the plane goes from y = 4 to y = 6.
  const ZELBody_var plane = Rectangle({-50, 4, -50}, {0, 0, 100}, {100, 0, 0});        // the wire runs against x
  const double length = 50 + 5 * ZELPIBY2;
  // The round with distance 0 goes through ZELThick too, so both rounds take the same path.
  for (const double distance : {0., 2.}) {
    const auto move = [&](const ZELBody_var& skin) {
      ZELListPtrZELFace faces;
      for (ZELCell* const cell : CellsOf(skin, 2)) faces.Append(dynamic_cast<ZELFace*>(cell));
      ZELThick* const moving = new ZELThick(topData, skin);
      moving->Append(faces, distance);
      return RunAndCheck(moving, {skin.Get()});
    };
    const ZELBody_var a = move(bent), b = move(plane);
    const ZELBody_var wire = RunAndCheck(ZELCreateTopIntersect(factory, topData, a, b), {a.Get(), b.Get()});
    EXPECT_EQ(wire->GetNumberOfDomains(), 1);
    // One edge for each straight part and one for the bend.
    EXPECT_EQ(Count(wire->GetShape(), TopAbs_EDGE), 3);
    const ZELBody_var left = RunAndCheck(ZELCreateTopSplitShell(factory, topData, a, wire, ZELSplitSide::Left, 1), {a.Get(), wire.Get()});
    // Of the width 10 the part beyond the plane is kept: 6, or 4 after the move. Moving also
    // widens the bend from radius 5 to 7, which adds 2 * pi / 2 to the length. That makes about
    // 347.1 for distance 0 and 244.0 for distance 2.
    EXPECT_NEAR(ZELMeasure(left).area, (length + distance * ZELPIBY2) * (6 - distance), 1e-6);
  }
}

TEST_F(BooleanTest, LaidWireIsThePartOnTheSupport)
{
  const ZELBody_var plate = Rectangle({0, 0, 0}, {20, 0, 0}, {0, 10, 0}), next = Rectangle({20, 0, 0}, {0, 10, 0}, {0, 0, 10});
  const ZELBody_var both = RunAndCheck(ZELCreateTopAssemble(factory, topData, {plate.Get(), next.Get()}), {plate.Get(), next.Get()});
  const ZELBody_var along = Polygon({{30, 3, 0}, {5, 3, 0}, {5, 30, 0}}), border = Polygon({{5, 0, 0}, {15, 0, 0}});
  const ZELBody_var above = Polygon({{15, 3, 4}, {35, 3, 7}});
  // The wire along enters the plate at (20, 3), bends at (5, 3) and leaves at (5, 10), so 15 + 7 =
  // 22. The standing face adds nothing, since the wire meets it at a point. The wire above lies
  // over the plate from x = 15 to x = 20, so its image is 5 long.
  const struct { const char* what; ZELBody_var wire, support; double length; } cases[] = {
    {"over the border", along, plate, 22}, {"on the border", border, plate, 10}, {"on two faces", along, both, 22},
    {"projected on a single face", above, plate, 5}, {"never projected on two faces", above, both, 0},
  };
  for (const auto& [what, wire, support, length] : cases) {
    SCOPED_TRACE(what);
    const ZELBody_var laid = RunAndCheck(ZELCreateTopPoseSur(factory, topData, wire, support), {wire.Get()});
    ASSERT_EQ(bool(laid), length > 0);
    if (!laid) continue;
    EXPECT_NEAR(Length(laid->GetShape()), length, 1e-6);
    EXPECT_EQ(laid->GetNumberOfDomains(), 1);
    // The laid wire may be shorter than the drawn one but has to run the same way, so just the
    // sign is compared.
    EXPECT_GT(DirectionOf(laid) * DirectionOf(wire), 0);
    // Laid edges are new ones, also on the border, where the support already has an edge in the
    // same place.
    for (const ZELCell* const cell : CellsOf(laid, 1)) EXPECT_FALSE(cell->IsIn(wire) || cell->IsIn(support));
  }

  const ZELListPtrZELCell faces = CellsOf(both, 2);
  const ZELBody_var overBoth = Polygon({{18, 2, 0}, {20, 2, 0}, {20, 2, 5}});
  ZELHybProject* const laying = ZELCreateTopPoseSur(factory, topData, overBoth, both);
  // The wire has 2 on the flat face and 5 on the standing one; with this restriction, set before
  // the run, only the 5 remain.
  laying->SetCoveredFaces({faces[2]});                     // the standing one
  EXPECT_NEAR(Length(RunAndCheck(laying, {overBoth.Get()})->GetShape()), 5, 1e-6);
}

TEST_F(BooleanTest, ProjectionKeepsLinesAndArcs)
{
  BRepBuilderAPI_MakeWire drawn(BRepBuilderAPI_MakeEdge(gp_Pnt(0, 0, 5), gp_Pnt(10, 0, 5)));
  drawn.Add(BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2({10, 5, 5}, {0, 0, 1}), 5), gp_Pnt(10, 0, 5), gp_Pnt(15, 5, 5)));
  const ZELBody_var wire = factory.CreateBody(drawn.Wire()), floor = Rectangle({-50, -50, 0}, {100, 0, 0}, {0, 100, 0});
  // On its way down from z = 5 the wire gains 5 in y, so (0, 0, 5) lands on (0, 5, 0). The floor
  // is parallel to the plane of the wire, which is why even a slanting projection keeps the
  // lengths and the circle; on a tilted floor the arc would become part of an ellipse.
  const ZELBody_var projected = RunAndCheck(ZELCreateTopProject(factory, topData, wire, floor, {0, 1, -1}), {wire.Get()});
  EXPECT_NEAR(Length(projected->GetShape()), 10 + 2.5 * ZELPI, 1e-6);
  const ZELWire_var image = projected->GetDomain(1);
  ASSERT_EQ(image->GetNumberOfEdges(), 2);
  // The right length isn't enough: the image must still be a line and a circle, not some general
  // curve of the same shape.
  EXPECT_TRUE(image->GetEdge(1)->GetCurve()->IsATypeOf(ZELGeometryType::Line));
  EXPECT_TRUE(image->GetEdge(2)->GetCurve()->IsATypeOf(ZELGeometryType::Circle));
  ZELMathPoint start;
  image->GetEdge(1)->EvalPoint(image->GetEdge(1)->GetStartParam(), start);
  EXPECT_NEAR(start.y, 5, 1e-9);
}

TEST_F(BooleanTest, AssembledSkinsShareTheirBorders)
{
  // The second skin looks against z and the first along it; they are joined into one domain all
  // the same.
  const ZELBody_var first = Rectangle({0, 0, 0}, {20, 0, 0}, {0, 10, 0}), second = Rectangle({20, 0, 0}, {0, 10, 0}, {20, 0, 0});
  const ZELBody_var standing = Rectangle({0, 0, 0}, {0, 10, 0}, {0, 0, 10});
  const ZELListPtrZELGeometry inputs = {first.Get(), second.Get(), standing.Get()};
  const ZELListPtrZELBody bodies = {first.Get(), second.Get(), standing.Get()};
  const ZELBody_var joined = RunAndCheck(ZELCreateTopAssemble(factory, topData, bodies), inputs);
  EXPECT_EQ(joined->GetNumberOfDomains(), 1);
  // Three rectangles have 12 edges. The first shares one with the second at x = 20 and one with
  // the standing skin at x = 0, which leaves 10.
  EXPECT_EQ(Count(joined->GetShape(), TopAbs_EDGE), 10);
  EXPECT_NEAR(ZELMeasure(joined).area, 500, 1e-6);

  // The edge between both halves of the plate disappears, when it was given as an edge of one of them or when both faces were.
  ZELListPtrZELCell faces;
  ZELListPtrZELCell edges = CellsOf(first, 1);
  // GetAllCells adds to the list, so after both rounds it holds the faces of both halves.
  for (const ZELBody_var& half : {first, second}) half->GetAllCells(faces, 2);
  for (const ZELListPtrZELCell& cells : {edges, faces}) {
    ZELHybAssemble* const merging = ZELCreateTopAssemble(factory, topData, bodies);
    merging->SetCellsToMerge(cells);
    const ZELBody_var merged = RunAndCheck(merging, inputs);
    EXPECT_EQ(Count(merged->GetShape(), TopAbs_FACE), 2);
    // Just the edge at x = 20 goes. The one at x = 0 is among the given edges too, but the faces
    // there meet at a right angle. The long borders stay divided at x = 20, so 10 - 1 = 9.
    EXPECT_EQ(Count(merged->GetShape(), TopAbs_EDGE), 9);
    EXPECT_NEAR(ZELMeasure(merged).area, 500, 1e-6);
  }
}

TEST_F(BooleanTest, DisconnectCutsEdgesAtPoints)
{
  const ZELBody_var point = factory.CreateBody(BRepBuilderAPI_MakeVertex({5, 0, 0}).Vertex());
  // With -x as its first axis the circle starts and ends at (-5, 0, 0), and the point lies halfway
  // round. A circle that started at (5, 0, 0) would already have a vertex there.
  const ZELBody_var circle = factory.CreateBody(BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2({0, 0, 0}, {0, 0, 1}, {-1, 0, 0}), 5)).Edge());
  const ZELBody_var opened = RunAndCheck(ZELCreateTopDisconnectWire(factory, topData, circle, point), {circle.Get()});
  EXPECT_EQ(Count(opened->GetShape(), TopAbs_EDGE), 2);
  // The two halves still meet at the old start, so they remain one domain.
  EXPECT_EQ(opened->GetNumberOfDomains(), 1);

  const ZELBody_var plate = Rectangle({0, 0, 0}, {20, 0, 0}, {0, 10, 0});
  const ZELBody_var cut = RunAndCheck(ZELCreateTopDisconnectShell(factory, topData, plate, point), {plate.Get()});
  // The point lies on one of the four sides and divides it in two.
  EXPECT_EQ(Count(cut->GetShape(), TopAbs_EDGE), 5);
}

TEST_F(BooleanTest, SimplifyMergesInsideTheBody)
{
  // The operator changes the body it is given, so the result of RunAndCheck is dropped and the
  // checks below read that same body. Mode 1 merges edges and mode 2 faces; without a set of cells
  // it merges wherever it can.
  const auto simplify = [&](const ZELBody_var& body, int mode, ZELCellSet* cells) {
    const auto modeler = new ZELSimplifyOperator(factory, topData);
    modeler->SetBody(body);
    modeler->SetCells(cells);
    modeler->SetMode(mode);
    // The cells have to be listed before the run, because some of them are no longer in the body
    // afterwards.
    ZELListPtrZELCell before;
    body->GetAllCells(before);
    RunAndCheck(modeler, before);
  };
  const ZELBody_var wire = Polygon({{0, 0, 0}, {5, 0, 0}, {9, 0, 0}, {20, 0, 0}, {20, 10, 0}});
  const ZELListPtrZELCell edges = CellsOf(wire, 1);
  // The line along x consists of pieces that end at 5, 9 and 20. Merging the first two leaves 0 to
  // 9, 9 to 20 and the side, so 3 edges. The second run joins the rest of the line but not the
  // corner at (20, 0, 0), so 2.
  ZELCellSet chosen = {edges[1], edges[2]};
  simplify(wire, 1, &chosen);
  EXPECT_EQ(Count(wire->GetShape(), TopAbs_EDGE), 3);
  EXPECT_TRUE(edges[4]->IsIn(wire));
  simplify(wire, 1, nullptr);
  EXPECT_EQ(Count(wire->GetShape(), TopAbs_EDGE), 2);

  const ZELBody_var left = Rectangle({0, 0, 0}, {20, 0, 0}, {0, 10, 0}), right = Rectangle({20, 0, 0}, {20, 0, 0}, {0, 10, 0});
  const ZELBody_var plate = RunAndCheck(ZELCreateTopAssemble(factory, topData, {left.Get(), right.Get()}), {left.Get(), right.Get()});
  simplify(plate, 2, nullptr);
  EXPECT_EQ(Count(plate->GetShape(), TopAbs_FACE), 1);
  EXPECT_NEAR(ZELMeasure(plate).area, 400, 1e-9);
}

TEST_F(BooleanTest, EmptyBodiesGiveNothingOrAnErrorAndLeaveNothingBehind)
{
  const ZELBody_var plate = Rectangle({0, 0, 0}, {20, 0, 0}, {0, 10, 0}), empty = factory.CreateBody();
  // A missing body gives no operator at all, whereas an empty one below gives an operator that can
  // be run.
  EXPECT_FALSE(ZELCreateTopIntersect(factory, topData, plate, nullptr));
  const auto countBodies = [&] {
    ZELListPtrZELBody bodies;
    factory.GetBodies(bodies);
    return bodies.Size();
  };
  const int before = countBodies();
  for (const auto& [a, b] : {std::pair(plate, empty), {empty, plate}, {empty, empty}}) {
    // The four operators are created before the first of them runs. Each is deleted at the end of
    // its turn, so they are gone when the bodies are counted.
    for (ZELTopOperator* const created : std::initializer_list<ZELTopOperator*>{
           ZELCreateTopIntersect(factory, topData, a, b), ZELCreateTopSplitShell(factory, topData, a, b, ZELSplitSide::Left, 1),
           ZELCreateTopPoseSur(factory, topData, a, b), ZELCreateTopProject(factory, topData, a, b, {0, 0, 1})}) {
      const std::unique_ptr<ZELTopOperator> modeler(created);
      try {
        // Both ending quietly and throwing an error with a message are accepted; in either case
        // there must be no result.
        modeler->Run();
      }
      catch (const ZELError_var& error) {
        EXPECT_NE(error->GetNLSMessage(), "");
      }
      EXPECT_FALSE(modeler->GetResult());
    }
  }
  // Bodies that the operators made for their work must not stay behind in the factory.
  EXPECT_EQ(countBodies(), before);
}
