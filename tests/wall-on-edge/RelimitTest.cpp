/*
 * Checks how walls on the edges of a plate are parted from their neighbours. Walls builds the
 * plate from an outline and a skin on each chosen edge, with a journal that ties each skin to the
 * plate. Its Relimit runs the operator on these skins, and Thicken turns the result into sheets
 * whose distance and overlap can be measured. The tests compare these, or the areas of the skins,
 * with values from plain geometry, and also cover warnings, a failure, the origin of borders and a
 * replay from a record.
 */
#include "ZELJovDNewWallOnEdge/corners/ZELJovNewWallOnEdgeRelimitOperator.h"
#include "geometry/TopCreation.h"
#include "geometry/TopOffset.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELHVTRecorder.h"
#include "support/Measure.h"
#include "support/TemporaryFolder.h"
#include <BRepAlgoAPI_Common.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <TopoDS_Face.hxx>
#include <cmath>
#include <gtest/gtest.h>

namespace {

using Outline = std::vector<ZELMathPoint>;

// The corners must lie in one plane. The first is not repeated at the end, because Close joins the
// last one to it.
TopoDS_Face FaceInside(const Outline& corners)
{
  BRepBuilderAPI_MakePolygon border;
  for (const ZELMathPoint& corner : corners) border.Add(gp_Pnt(corner));
  border.Close();
  return BRepBuilderAPI_MakeFace(border.Wire());
}

// Walls on edges of a plate, before they are parted. The sheet of each lies inside the outer skin that is drawn here.
struct Walls
{
  // The same values hold for all walls of a test. A negative limit lengthens a wall: -8 on an edge
  // of 100 gives 116.
  struct Shape
  {
    double length = 30;
    double lean = 0;                                       // outwards, in degrees
    double clearance = 2;                                  // from the edge to the outer skin
    double limit = 0;                                      // shortens both ends
    double thickness = 2;
  };

  // Edge i runs from corner i of the outline to the next, and the last edge returns to corner 0.
  // The walls are added in the order of the given edges, which need not be that of the outline.
  Walls(const Outline& outline, const std::vector<int>& edges, const Shape& given) : shape(given)
  {
    factory = ZELMake<ZELGeoFactory>();
    const std::unique_ptr<ZELTopOperator> prism(
      ZELCreateTopPrism(factory, ZELTopData(), factory->CreateBody(FaceInside(outline)), {0, 0, 1}, 0, given.thickness));
    prism->Run();
    plate = prism->GetResult();
    walls = factory->CreateBody();
    const ZELListPtrZELCell borders = CellsOf(plate, 1);
    for (const int edge : edges) {
      const ZELMathPoint start = outline[edge], end = outline[(edge + 1) % outline.size()];
      for (ZELCell* const border : borders) {
        ZELMathPoint middle = PointOf(border);
        // The plate also has upper and upright edges. Comparing the middles picks the one at z = 0
        // that belongs to this side of the outline.
        if (middle.DistanceTo(Middle(start, end)) < 1e-6) AddWall(border, start, end);
      }
    }
  }

  void AddWall(ZELCell* edge, const ZELMathPoint& start, const ZELMathPoint& end)
  {
    // Points away from the plate if the outline runs anticlockwise: the first edge of kPlate,
    // along (1, 0, 0), gives (0, -1, 0). A clockwise outline would put the walls on the wrong
    // side.
    const ZELMathDirection along = end - start, outwards = along ^ ZELMathVector(0, 0, 1);
    const double lean = shape.lean * ZELDegreeToRadian;
    // A lean of 0 gives straight up and 90 gives outwards, so that the wall continues the plate.
    // The vector keeps the length 1, so the length of a wall is measured along its slope.
    const ZELMathVector up = ZELMathVector(0, 0, std::cos(lean)) + outwards * std::sin(lean);
    const ZELMathPoint foot = start + outwards * shape.clearance + along * shape.limit, farFoot = end + outwards * shape.clearance - along * shape.limit;
    const ZELBody_var wall = factory->CreateBody(FaceInside({foot, foot + up * shape.length, farFoot + up * shape.length, farFoot}));
    const ZELBody_var edgeBody = factory->CreateBody(edge->GetShape());
    ZELListPtrZELCell sides;
    edge->GetBoundedCells(plate, sides);
    for (ZELCell* const side : sides) {
      const ZELMathPoint middle = PointOf(side);
      // The edge bounds the bottom of the plate, at z = 0, and a side face, whose middle is at 1
      // for a thickness of 2. Only the side face is reported as the origin of the wall.
      if (middle.z > 0.5) journal.ReportCreation({side}, {wall->GetDomain(1)->GetCell(1).Get()});
    }
    walls->AddDomain(wall->GetDomain(1));
    // Grows in step with the domains of walls: the edge at a position belongs to the wall at the
    // same position.
    edges.Append(edgeBody.Get());
  }

  // All inputs are set before the run. The operator is returned even after a failure, for its
  // result, journal and messages, while the status stays here. It gets the address of the journal,
  // so keep this object alive as long as the operator.
  std::unique_ptr<ZELJovNewWallOnEdgeRelimitOperator> Relimit(double gap)
  {
    std::unique_ptr<ZELJovNewWallOnEdgeRelimitOperator> relimit(ZELJovCreateNewWallOnEdgeRelimitOperator(factory, ZELTopData(), walls));
    relimit->SetWallShapeJournal(&journal);
    relimit->SetResultInBody(plate);
    relimit->SetThicknessAndGap(shape.thickness, gap);
    relimit->SetNeighbourBodies(edges);
    status = relimit->Run();
    return relimit;
  }

  // The walls as sheets.
  std::vector<ZELBody_var> Thicken(const ZELBody_var& skins) const
  {
    std::vector<ZELBody_var> sheets;
    for (int position = 1; position <= skins->GetNumberOfDomains(); ++position) {
      // Each domain gets a body of its own, so that every wall becomes a separate sheet. The
      // sheets follow the order of the domains, which the tests match with their list of edges.
      const ZELBody_var skin = factory->CreateBody();
      skin->AddDomain(skins->GetDomain(position));
      const std::unique_ptr<ZELTopOperator> thicken(ZELCreateThickenOp(factory, ZELTopData(), skin, 0, shape.thickness));
      thicken->Run();
      sheets.push_back(thicken->GetResult());
    }
    return sheets;
  }

  Shape shape;
  ZELGeoFactory_var factory;
  ZELBody_var plate, walls;
  ZELListPtrZELBody edges;
  ZELHVTJournalList journal;
  int status = 0;
};

double Distance(const ZELBody_var& a, const ZELBody_var& b)
{
  const std::unique_ptr<ZELDistanceMinTopo> distance(ZELCreateDistanceMinTopo(a->GetFactory(), ZELTopData(), a, b));
  distance->Run();
  return distance->GetDistance();
}

double CommonVolume(const ZELBody_var& a, const ZELBody_var& b) { return Volume(BRepAlgoAPI_Common(a->GetShape(), b->GetShape()).Shape()); }

ZELUnicodeString ReasonOf(const ZELJovNewWallOnEdgeRelimitOperator& relimit)
{
  const ZELError_var reason = ZELError::ZELGetLastError(relimit.GetRunStatus());
  return reason ? reason->GetNLSMessage() : "no reason";
}

// The corners lie on a circle, anticlockwise as AddWall needs them. Six corners with a side of 50
// give a radius of 50 / (2 * 0.5) = 50.
Outline RegularPolygon(int corners, double side)
{
  Outline outline;
  const double radius = side / (2 * std::sin(ZELPI / corners));
  for (int corner = 0; corner < corners; ++corner) {
    const double angle = 2 * ZELPI * corner / corners;
    outline.emplace_back(radius * std::cos(angle), radius * std::sin(angle), 0);
  }
  return outline;
}

const Outline kPlate = {{0, 0, 0}, {100, 0, 0}, {100, 60, 0}, {0, 60, 0}};
// The inner corner is (40, 40), between edges 2 and 3.
const Outline kAngle = {{0, 0, 0}, {100, 0, 0}, {100, 40, 0}, {40, 40, 0}, {40, 100, 0}, {0, 100, 0}};

}

// Around outer and inner corners, upright and leaning, outside and inside the plate's end, in any order: neighbours stand exactly the
// gap apart.
TEST(Relimit, NeighboursStandTheGapApart)
{
  const struct
  {
    const char* name;
    Outline outline;
    std::vector<int> edges;
    Walls::Shape shape;
  } cases[] = {
    {"tray", kPlate, {0, 1, 2, 3}, {}},
    {"in another order", kPlate, {2, 0, 3, 1}, {}},
    {"sheet inside the end", kPlate, {0, 1, 2, 3}, {.clearance = 0}},
    {"two edges", kPlate, {1, 2}, {}},
    {"triangle", RegularPolygon(3, 100), {0, 1, 2}, {}},
    {"hexagon", RegularPolygon(6, 50), {0, 1, 2, 3, 4, 5}, {}},
    {"leaning inwards", kPlate, {0, 1, 2, 3}, {.lean = -30}},
    {"leaning outwards", kPlate, {0, 1, 2, 3}, {.lean = 30, .clearance = 1}},
    {"inner corner", kAngle, {2, 3}, {}},
    {"all around an angle", kAngle, {0, 1, 2, 3, 4, 5}, {}},
    {"reaching past their corners", kPlate, {0, 1, 2, 3}, {.limit = -8}},
  };
  for (const auto& [name, outline, edges, shape] : cases) {
    // With a gap of 0 the neighbours must touch.
    for (const double gap : {0., 0.5}) {
      SCOPED_TRACE(name + std::string(gap ? " with a gap" : ""));
      Walls walls(outline, edges, shape);
      const auto relimit = walls.Relimit(gap);
      ASSERT_EQ(walls.status, 0) << ReasonOf(*relimit);
      const std::vector<ZELBody_var> sheets = walls.Thicken(relimit->GetResult());
      ASSERT_EQ(sheets.size(), edges.size());
      for (std::size_t first = 0; first < sheets.size(); ++first) {
        EXPECT_GT(ZELMeasure(sheets[first]).volume, 0);
        for (std::size_t second = first + 1; second < sheets.size(); ++second) {
          const int apart = std::abs(edges[first] - edges[second]);
          // The first and the last edge are neighbours too: 0 and 3 of a rectangle differ by 3,
          // which is 4 - 1.
          const bool beside = apart == 1 || apart == static_cast<int>(outline.size()) - 1;
          if (beside) {
            EXPECT_NEAR(Distance(sheets[first], sheets[second]), gap, 1e-6) << edges[first] << edges[second];
          }
          // Distance cannot tell touching sheets from overlapping ones, so the common volume is
          // checked for every pair, neighbours or not.
          EXPECT_NEAR(CommonVolume(sheets[first], sheets[second]), 0, 1e-6) << edges[first] << edges[second];
        }
      }
    }
  }
}

// Walls that continue the plate: parted halfway between their feet in an inner corner, and in the middle where they stand in one line.
TEST(Relimit, FlatWallsShareWhatBothCover)
{
  // Edges 2 and 6 both lie on y = 40, with a notch of 20 between them. Made 15 longer at each end,
  // the walls cover x from 45 to 115 and from -15 to 55. They are parted at 50, and each keeps 50
  // + 15 - 0.25 = 64.75 of its length.
  const Outline notched = {{0, 0, 0}, {100, 0, 0}, {100, 40, 0}, {60, 40, 0}, {60, 30, 0}, {40, 30, 0}, {40, 40, 0}, {0, 40, 0}};
  const struct
  {
    const char* name;
    Outline outline;
    std::vector<int> edges;
    double limit;
    double area;                                           // of both
  } cases[] = {
    // Each is a rectangle of 60 x 20 less the triangle behind the diagonal, from which the gap takes a strip of 0.25.
    {"inner corner", kAngle, {2, 3}, 0, 2 * (60 * 20 - 200 - 0.25 * std::sqrt(2.) * 20)},
    {"in one line", notched, {2, 6}, -15, 2 * (50 + 15 - 0.25) * 20},
    {"apart in one line", notched, {2, 6}, 0, 2 * 40 * 20},
  };
  for (const auto& [name, outline, edges, limit, area] : cases) {
    SCOPED_TRACE(name);
    // Leaning by 90 degrees and without clearance, the walls lie flat and start at the edges.
    Walls walls(outline, edges, {.length = 20, .lean = 90, .clearance = 0, .limit = limit});
    const auto relimit = walls.Relimit(0.5);
    ASSERT_EQ(walls.status, 0) << ReasonOf(*relimit);
    EXPECT_NEAR(ZELMeasure(relimit->GetResult()).area, area, 1e-6);
    ZELListValZELUnicodeString warnings;
    relimit->GetWarningMessages(warnings);
    EXPECT_EQ(warnings.Size(), 0);
  }
}

// A wall that reaches over to the middle of another one ends there; the other one stays whole.
TEST(Relimit, EndsAtTheMiddleOfAnotherWall)
{
  const Outline arms = {{0, 0, 0}, {100, 0, 0}, {100, 40, 0}, {70, 40, 0}, {70, 20, 0}, {30, 20, 0}, {30, 100, 0}, {0, 100, 0}};
  // The order of the edges must not decide which wall is cut.
  for (const std::vector<int>& edges : {std::vector{2, 5}, {5, 2}}) {
    Walls walls(arms, edges, {.limit = -45});
    const auto relimit = walls.Relimit(0.5);
    ASSERT_EQ(walls.status, 0) << ReasonOf(*relimit);
    // The wall on edge 5 keeps its whole length of 80 + 90 = 170. The one on edge 2 reaches from x
    // = 145 towards 25, but meets the outer skin of the other at 30 + 2 and stops the gap before
    // it, at 32.5. Both are 30 high, which makes 8475.
    EXPECT_NEAR(ZELMeasure(relimit->GetResult()).area, 30 * ((80 + 90) + (145 - 32.5)), 1e-6);
  }
}

TEST(Relimit, WarnsOfFlatWallsThatCannotBeParted)
{
  // Edges 3 and 5 face each other across a slot of 20. Flat walls of 15 from both sides overlap
  // between x = 45 and 55.
  const Outline slotted = {{0, 0, 0}, {100, 0, 0}, {100, 80, 0}, {60, 80, 0}, {60, 30, 0}, {40, 30, 0}, {40, 80, 0}, {0, 80, 0}};
  Walls walls(slotted, {3, 5}, {.length = 15, .lean = 90, .clearance = 0});
  const auto relimit = walls.Relimit(0.5);
  ASSERT_EQ(walls.status, 0) << ReasonOf(*relimit);
  // Both walls stay whole, and the run still succeeds with a warning.
  EXPECT_NEAR(ZELMeasure(relimit->GetResult()).area, 2 * 15 * 50, 1e-6);
  ZELListValZELUnicodeString warnings;
  relimit->GetWarningMessages(warnings);
  ASSERT_EQ(warnings.Size(), 1);
  // The message counts the edges by their position in the given list, from 1, not by their index
  // in the outline.
  EXPECT_NE(warnings[1].find("edges 1 and 2"), std::string::npos) << warnings[1];
}

TEST(Relimit, NamesTheWallThatIsTooShortForTheGap)
{
  const Outline narrow = {{0, 0, 0}, {100, 0, 0}, {100, 5, 0}, {0, 5, 0}};
  Walls walls(narrow, {0, 1}, {});
  // At a right angle each end draws back by 8 / sqrt(2). The second wall is only 5 long, so
  // nothing of it would remain.
  const auto relimit = walls.Relimit(8);                   // takes 5.66 from each
  EXPECT_NE(walls.status, 0);
  EXPECT_FALSE(relimit->GetResult());
  EXPECT_EQ(relimit->GetFailureCause(), ZELJovNewWallOnEdgeRelimitOperator::WallTooShort);
  EXPECT_NE(ReasonOf(*relimit).find("edge 2 is too short for the gap of 8 mm"), std::string::npos) << ReasonOf(*relimit);
}

// The side faces of a wall come from the borders of its skin: names last when each new border comes from one of the old ones.
TEST(Relimit, SidesKeepTheirOrigin)
{
  Walls walls(kPlate, {0, 1, 2, 3}, {});
  const ZELListPtrZELCell before = CellsOf(walls.walls, 1);
  const auto relimit = walls.Relimit(0.5);
  ASSERT_EQ(walls.status, 0) << ReasonOf(*relimit);
  ZELListPtrZELCell origins;
  const ZELListPtrZELCell after = CellsOf(relimit->GetResult(), 1);
  // Four walls with four borders each.
  ASSERT_EQ(after.Size(), 16);
  for (ZELCell* const border : after) {
    ZELListPtrZELCell parents;
    ZELMfJournalToolsBox::FindParents(relimit->GetJournal(), border, parents);
    ASSERT_EQ(parents.Size(), 1);
    // Locate gives 0 for what is not in the list. Each parent must be a border from before the run
    // and not be taken yet, so the 16 new borders match the 16 old ones one to one.
    EXPECT_NE(before.Locate(parents[1]), 0);
    EXPECT_EQ(origins.Locate(parents[1]), 0);
    origins.Append(parents[1]);
  }
}

TEST(Relimit, RunsAgainFromItsRecord)
{
  const TemporaryFolder folder;
  const ZELUnicodeString path = folder.GetPath() / "walls";
  Walls walls(kPlate, {0, 1, 2, 3}, {});
  {
    // The block ends the recorder before its record is read.
    const ZELHVTRecorder recorder(path);
    walls.Relimit(0.5);
  }
  ZELUnicodeString message;
  ZELGeoFactory_var factory;
  std::unique_ptr<ZELTopOperator> recorded;
  // The record can hold other operators as well, so the positions are tried until the wanted one
  // comes. If it is not there, the assertion ends the loop once nothing more can be replayed.
  for (int position = 1; !recorded || recorded->GetOperatorId() != "ZELJovNewWallOnEdgeRelimitOperator"; ++position) {
    recorded.reset(ZELHVTRecorder::Replay(path, position, factory, message));
    ASSERT_TRUE(recorded) << message;
  }
  EXPECT_EQ(recorded->Run(), 0);
  // The four walls measure 2 * (100 + 60) = 320 in length and 30 in height. Each of their 8 ends
  // draws back by 0.25 * sqrt(2), about 0.354, which puts neighbours 0.5 apart across the corner
  // and leaves about 9515.1.
  EXPECT_NEAR(ZELMeasure(recorded->GetResult()).area, 30 * (2 * 160 - 8 * 0.25 * std::sqrt(2.)), 1e-6);
}
