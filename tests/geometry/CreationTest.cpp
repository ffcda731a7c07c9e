/*
 * Runs the operators that sweep, fill and sort cells into domains on small drawn shapes, and
 * compares the results with areas, normals and messages worked out by hand. A test draws its input
 * into the fixture's factory, creates an operator with the shared topData, runs it and measures
 * the skin that comes back. FailureOf turns the error of a refused run into its text; most other
 * runs go through RunAndCheck. Positions in lists and domains count from 1.
 */
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "support/Measure.h"
#include "support/Plate.h"
#include "support/Reports.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRep_Builder.hxx>
#include <Standard_Failure.hxx>
#include <TopoDS_Compound.hxx>
#include <gp_Cylinder.hxx>
#include <gtest/gtest.h>
#include <map>

namespace {

class CreationTest : public testing::Test
{
protected:
  ZELBody_var Polygon(std::initializer_list<gp_Pnt> corners, bool closed)
  {
    BRepBuilderAPI_MakePolygon polygon;
    for (const gp_Pnt& corner : corners) polygon.Add(corner);
    // Closing adds the edge from the last corner back to the first, so callers do not repeat the
    // first corner.
    if (closed) polygon.Close();
    return factory.CreateBody(polygon.Wire());
  }

  // Around a line along y at z = 20, with a radius of 10.
  ZELBody_var Pipe(double length)
  {
    const gp_Cylinder cylinder(gp_Ax3({0, 0, 20}, {0, 1, 0}), 10);
    // The second range runs along the axis and is centred on y = 0: Pipe(100) covers y from -50 to
    // 50, Pipe(4) only from -2 to 2.
    return factory.CreateBody(BRepBuilderAPI_MakeFace(cylinder, 0, 2 * ZELPI, -length / 2, length / 2));
  }

  // Of a face of the first domain, as it is oriented there.
  static ZELMathVector NormalOf(const ZELBody_var& skin, int position, ZELMathPoint& inside)
  {
    short orientation = 0;
    // GetCell also fills in the sense of the face in the domain. The normal is multiplied by it at
    // the end, since the surface alone does not tell which side the skin shows.
    const ZELFace_var face = skin->GetDomain(1)->GetCell(position, orientation);
    ZELSurParam parameter;
    ZELMathVector normal;
    face->GetParam(parameter);
    face->EvalNormal(parameter, normal);
    face->GetPoint(inside);
    return normal * orientation;
  }

  // The error that a run throws.
  static ZELUnicodeString FailureOf(ZELTopOperator& failing)
  {
    // A run that succeeds gives an empty text, which matches none of the expected messages. Only
    // ZELError_var is caught; another exception leaves this function and fails the test.
    try {
      failing.Run();
      return "";
    }
    catch (const ZELError_var& error) {
      return error->GetNLSMessage();
    }
  }

  ZELGeoFactory factory;
  ZELTopData topData;
};

TEST_F(CreationTest, PrismHasTheLengthsAndSenseAskedFor)
{
  const ZELBody_var profile = Polygon({{0, 0, 0}, {30, 0, 0}, {30, 20, 0}}, false);
  // Each range is 10 long, so with edges of 30 and 20 each skin has an area of 500. The third pair
  // runs backwards over the heights of the second; its faces must not turn over for that.
  for (const auto& [start, end] : {std::pair(0., 10.), {-4., 6.}, {6., -4.}, {3., 13.}}) {
    const ZELBody_var skin = RunAndCheck(ZELCreateTopPrism(factory, topData, profile, {0, 0, 1}, start, end), {profile.Get()});
    ASSERT_TRUE(skin);
    EXPECT_NEAR(ZELMeasure(skin).area, 50 * std::abs(end - start), 1e-9);
    ZELMathBox box;
    skin->GetBoundingBox(box);
    ZELMathPoint low, high;
    box.GetLowHigh(low, high);
    EXPECT_NEAR(low.z, std::min(start, end), 1e-6);

    ZELMathPoint inside;                                   // direction x tangent is z x x for the first edge
    EXPECT_NEAR(NormalOf(skin, 1, inside).y, 1, 1e-9) << start << " to " << end;
  }
  EXPECT_FALSE(RunAndCheck(ZELCreateTopPrism(factory, topData, profile, {0, 0, 1}, 5, 5), {profile.Get()}));
}

// A square tube, 10 wide, around the z axis.
TEST_F(CreationTest, PrismEndsAtItsLimits)
{
  const ZELBody_var profile = Polygon({{-5, -5, 0}, {5, -5, 0}, {5, 5, 0}, {-5, 5, 0}}, true);
  const ZELPlane_var level = factory.CreatePlane({{0, 0, -7}, ZELMathVector(0, 0, 1)});
  // This is the plane x + z = 20. It cuts the wall at x = 5 at a height of 15 and the wall at x =
  // -5 at 25.
  const ZELPlane_var slope = factory.CreatePlane({{0, 0, 20}, ZELMathVector(1, 0, 1)});
  const ZELBody_var pipe = Pipe(100), shortPipe = Pipe(4);
  // The underside of the pipe is at z = 20 - sqrt(100 - x * x). The walls at x = 5 and x = -5 are
  // 10 wide and end at 20 - sqrt(75), about 11.34. The other two end on the arc: the square root,
  // integrated from -5 to 5, is 5 * sqrt(75) + 50 * pi / 3, and is taken from 10 * 20. Together
  // this is about 435.5.
  const double underPipe = 20 * (20 - std::sqrt(75)) + 2 * (200 - 5 * std::sqrt(75) - 50 * ZELPI / 3);

  const struct
  {
    const char* name;
    // An end without a geometry stays at its length, 0 or 10. A limit replaces the length
    // altogether: the plane at -7 as the end gives a tube from 0 down to -7.
    ZELGeometry_var start, end;
    double area;
  } cases[] = {
    {"end on a slope", nullptr, slope, 40 * 20},           // which is 20 high on average
    {"start on a plane", level, nullptr, 40 * (7 + 10)},
    {"both ends on planes", level, slope, 40 * (7 + 20)},
    {"the same in the other order", slope, level, 40 * (7 + 20)},
    {"end on a plane below the start", nullptr, level, 40 * 7},
    {"start on a slope above the end", slope, nullptr, 40 * (20 - 10)},
    {"end at a pipe", nullptr, pipe, underPipe},
  };
  for (const auto& [name, start, end, area] : cases) {
    SCOPED_TRACE(name);
    ZELTopPrism* const prism = ZELCreateTopPrism(factory, topData, profile, {0, 0, 1}, 0, 10);
    prism->SetLimit(0, 1, 1, 0, start, ZELBody_var(start));
    prism->SetLimit(1, 1, 0, 0, end, ZELBody_var(end));
    const ZELBody_var skin = RunAndCheck(prism, {profile.Get(), level.Get(), slope.Get()});
    ASSERT_TRUE(skin);
    EXPECT_NEAR(ZELMeasure(skin).area, area, 1e-5);
    EXPECT_EQ(Count(skin->GetShape(), TopAbs_FACE), 4);
    // The wall at y = -5 has the tangent x, and z x x is y, so it faces inwards. The axis point is
    // taken at the height of the face point, which leaves only the horizontal way between them.
    for (int position = 1; position <= 4; ++position) {    // direction x tangent points to the axis of the tube
      ZELMathPoint inside;
      const ZELMathVector normal = NormalOf(skin, position, inside);
      EXPECT_GT(normal * (ZELMathPoint(0, 0, inside.z) - inside), 0);
    }
  }

  const std::unique_ptr<ZELTopPrism> missing(ZELCreateTopPrism(factory, topData, profile, {0, 0, 1}, 0, 10));
  // This pipe ends at y = -2 and y = 2, but the tube reaches from y = -5 to 5, so part of the
  // sweep never meets it.
  missing->SetLimit(1, 1, 0, 0, shortPipe, shortPipe);
  EXPECT_EQ(FailureOf(*missing), "The limit does not reach across the whole sweep: choose another one, or a length.");
  EXPECT_FALSE(missing->GetResult());
}

TEST_F(CreationTest, KeepsTheWordsOfTheKernelToItself)
{
  struct Failing : ZELTopOperator
  {
    using ZELTopOperator::ZELTopOperator;
    // Run has to turn this kernel exception into a ZELError with a text for the user. FailureOf
    // would let a Standard_Failure through, and the test would fail.
    int RunOperator() override { throw Standard_Failure("BRep_API: command not done"); }
  };
  Failing failing(factory, topData);
  EXPECT_EQ(FailureOf(failing), "The shape cannot be computed.\n"
                                "Some of its edges or faces are very short, or only just touch. Change the drawing or a length a little.");
}

TEST_F(CreationTest, EdgesAtALimitComeFromItsSurface)
{
  const ZELBody_var profile = Polygon({{0, 0, 0}, {30, 0, 0}}, false);
  const ZELPlane_var limit = factory.CreatePlane({{0, 0, 20}, ZELMathVector(0, 0, 1)});
  const std::unique_ptr<ZELTopPrism> prism(ZELCreateTopPrism(factory, topData, profile, {0, 0, 1}, 0, 10));
  prism->SetLimit(1, 1, 0, 0, limit, nullptr);
  prism->Run();

  const ZELListPtrZELCell edges = CellsOf(prism->GetResult(), 1);
  std::map<int, ZELGeometry*> parents;                     // of the edges without a parent in the profile, by their info
  for (ZELCell* const edge : edges) {
    ZELListPtrZELHVTJournalItem reports;
    prism->GetJournal()->SearchReportsAbout(edge, reports);
    ASSERT_EQ(reports.Size(), 1);
    // Reports without an info are passed over. One with an info but no first objects is entered as
    // null, so that "has no parent" differs from "was not reported".
    if (const auto info = reports[1]->GetAssociatedInfo())
      parents[info->GetNumber()] = reports[1]->GetFirstObjs().Size() > 0 ? reports[1]->GetFirstObjs()[1] : nullptr;
  }
  EXPECT_EQ(parents, (std::map<int, ZELGeometry*>{{1, nullptr}, {2, limit.Get()}}));
}

TEST_F(CreationTest, ClosedWiresBoundFacesWithHolesOnTheGivenSurface)
{
  const ZELPlane_var below = factory.CreatePlane({{0, 0, 0}, ZELMathVector(0, 0, -1)});
  TopoDS_Compound wires;
  BRep_Builder().MakeCompound(wires);
  // The squares of 100, 60 and 20 lie inside one another, and that of 10 lies apart. They are
  // added out of order, so the nesting has to be found from their positions.
  for (const auto& [middle, side] : {std::pair(0, 20), {0, 100}, {200, 10}, {0, 60}})
    BRep_Builder().Add(wires, SquareHole(middle, 0, side));
  const ZELBody_var contour = factory.CreateBody(wires);
  const ZELBody_var skin = RunAndCheck(ZELCreateShellFromClosedWire(factory, topData, contour, below), {contour.Get()});
  ASSERT_TRUE(skin);
  // The square of 60 is a hole, and that of 20 is a face again inside it: 6400 + 400 + 100 = 6900,
  // in three faces.
  EXPECT_NEAR(ZELMeasure(skin).area, 100 * 100 - 60 * 60 + 20 * 20 + 10 * 10, 1e-6);

  ZELListPtrZELCell edges;
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  EXPECT_EQ(faces.Size(), 3);
  for (ZELCell* const face : faces) {
    short orientation = 0;
    skin->GetOrientation(face, orientation);
    EXPECT_EQ(orientation, 1);
    EXPECT_EQ(static_cast<ZELFace*>(face)->GetSurface(), below);
  }
  skin->GetAllCells(edges, 1);
  for (ZELCell* const edge : edges) EXPECT_TRUE(contour->IsCellIn(edge));
}

TEST_F(CreationTest, FillsPlanarAndBentContours)
{
  const ZELBody_var flat = Polygon({{0, 0, 5}, {30, 0, 5}, {30, 20, 5}}, true);
  EXPECT_NEAR(ZELMeasure(RunAndCheck(ZELCreateTopologicalAutomaticFill(factory, topData, {flat.Get()}), {flat.Get()})).area, 300, 1e-6);

  // Two halves of one contour, drawn apart.
  const ZELBody_var one = Polygon({{0, 0, 5}, {30, 0, 5}, {30, 20, 5}}, false), other = Polygon({{30, 20, 5}, {0, 20, 5}, {0, 0, 5}}, false);
  EXPECT_NEAR(ZELMeasure(RunAndCheck(ZELCreateTopologicalAutomaticFill(factory, topData, {one.Get(), other.Get()}),
                                     {one.Get(), other.Get()})).area, 600, 1e-6);

  // The saddle z = xy / 100 over a square of 10 has nearly the square's area.
  const ZELBody_var bent = Polygon({{0, 0, 0}, {10, 0, 0}, {10, 10, 1}, {0, 10, 0}}, true);
  // The slope of this saddle adds about half the integral of (x * x + y * y) / 10000, which is
  // 0.33. The margin leaves room for a filling of a slightly different form.
  EXPECT_NEAR(ZELMeasure(RunAndCheck(ZELCreateTopologicalAutomaticFill(factory, topData, {bent.Get()}), {bent.Get()})).area, 100.3, 0.2);
}

TEST_F(CreationTest, RefusesContoursThatBoundNothing)
{
  const ZELPlane_var plane = factory.CreatePlane({});
  const struct
  {
    ZELBody_var contour;
    const char* failure;
  } cases[] = {
    {Polygon({{0, 0, 0}, {40, 0, 0}, {40, 12, 0}}, false), "The contour cannot be filled.\nIt is open between (40, 12, 0) and (0, 0, 0)."},
    {Polygon({{0, 0, 0}, {40, 0, 0}, {0, 30, 0}, {40, 30, 0}}, true), "The contour cannot be filled.\nIt crosses itself near (40, 0, 0)."},
  };
  ZELListPtrZELBody before, after;
  // Taken when the contours exist already, so they are in both lists. The second list follows the
  // destruction of the operators, and anything it has in addition comes from a refused run.
  factory.GetBodies(before);
  for (const auto& [contour, failure] : cases) {
    const std::unique_ptr<ZELTopOperator> fill(ZELCreateShellFromClosedWire(factory, topData, contour, plane));
    EXPECT_EQ(FailureOf(*fill), failure);
  }
  factory.GetBodies(after);
  EXPECT_EQ(after, before) << "something was left in the factory";

}

TEST_F(CreationTest, NothingComesFromNothing)
{
  const ZELPlane_var plane = factory.CreatePlane({});
  const ZELBody_var empty = factory.CreateBody();
  // A missing body and one without cells are treated alike: no error and no result. No operator
  // may leave a body of its own either, as the list at the end shows.
  for (const ZELBody_var& body : {ZELBody_var(), empty}) {
    EXPECT_FALSE(RunAndCheck(ZELCreateShellFromClosedWire(factory, topData, body, plane), {}));
    EXPECT_FALSE(RunAndCheck(ZELCreateTopologicalAutomaticFill(factory, topData, {body.Get()}), {}));
    EXPECT_FALSE(RunAndCheck(ZELCreateTopPrism(factory, topData, body, {}, 0, 1), {}));
    EXPECT_FALSE(RunAndCheck(ZELCreateDynTransformation(factory, topData, body), {}));
  }
  ZELListPtrZELBody left;
  factory.GetBodies(left);
  EXPECT_EQ(left, ZELListPtrZELBody{empty.Get()});
}

TEST_F(CreationTest, PutsCellsIntoDomainsThatFit)
{
  const ZELBody_var box = factory.CreateBody(Plate{.length = 30, .width = 20, .thickness = 10});
  const ZELBody_var path = Polygon({{0, 0, 50}, {10, 0, 50}, {10, 10, 50}, {0, 20, 50}}, false);
  const ZELListPtrZELCell faces = CellsOf(box, 2);
  const ZELListPtrZELCell edges = CellsOf(path, 1);

  short outwards = 0;                                      // the first face, and the others with it, turned over
  box->GetOrientation(faces[1], outwards);
  outwards = -outwards;
  // One sense is given for nine cells: the other faces have to be turned to fit the first. The
  // edges come as third, first, second, so their order in the list cannot be used for the wire.
  ZELRawCollint orientations{outwards};
  ZELListPtrZELCell cells = faces;
  cells.Append({edges[3], edges[1], edges[2]});

  const ZELBody_var target = factory.CreateBody();
  ZELListPtrZELDomain domains;
  const std::unique_ptr<ZELTopOperator> creation(ZELCreateTopCreateDomains(target, cells, orientations, domains, topData));
  EXPECT_EQ(creation->Run(), 0);
  ASSERT_EQ(domains.Size(), 2);
  for (ZELCell* const face : faces) {
    short inBox = 0, inTarget = 0;
    box->GetOrientation(face, inBox);
    domains[1]->GetOrientation(face, inTarget);
    EXPECT_EQ(inTarget, -inBox);
  }
  ZELVertex_var first, last;
  // Chained correctly, the path ends at (0, 0, 50) and (0, 20, 50), whichever way the wire runs.
  static_cast<ZELWire*>(domains[2])->GetExtremities(first, last);
  EXPECT_NEAR(PointOf(first).DistanceTo(PointOf(last)), 20, 1e-9);
}

}
