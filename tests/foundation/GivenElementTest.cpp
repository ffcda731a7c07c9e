// What features are given: faces and edges, picked once or twice, and things of which nothing can be made.
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELISketch.h"
#include "support/EdgeWalls.h"
#include "support/Extrusions.h"
#include <gtest/gtest.h>

namespace {

using Spec = ZELISpecObject_var;

// A kind of feature that stands on a plate of 100 x 60, at one of two places, and uses its lower or upper face.
struct User
{
  // Builds the feature at place 0 or 1 with everything but the plate's face, so the part must not
  // be updated before the other function has run.
  std::function<Spec(SheetPart&, int place)> add;
  // Hands the face to the input that the feature still lacks, or replaces the one it has. Work
  // calls it a second time on the same feature for that.
  std::function<HRESULT(const Spec& feature, const Spec& face)> give;
};

// The profile is a line from x = 200 to x = 240, beside the plate and 30 below it. End 0 has
// length 0, and end 1 goes up to a plane that is not set here. The face given later becomes that
// plane.
Spec AddExtrude(SheetPart& part, int place)
{
  Spec made;
  part.GetFactory()->CreateExtrude(part.GetPart(), made);
  const ZELIJov_Extrude_var extrude = made;
  extrude->SetProfile(part.AddSketch(Polyline({{0, 0}, {40, 0}}), {.origin = {200, 100. * place, -30}}), false, false, true);
  extrude->SetLength(0, 0);
  extrude->SetLimitType(1, ZELIJov_Extrude::UpToPlane);
  return made;
}

// The upright wall starts at x = 10 for place 0 and at x = 50 for place 1. It is 30 wide, so two
// of them fit beside each other along the plate. The bend gets its second support here and waits
// for the first, which is the given face.
Spec AddBendBeside(SheetPart& part, int place)
{
  Spec bend;
  const Spec upright = part.AddWall(Rectangle(30, 40), {.origin = {10 + 40. * place, -3, 5}, .vertical = {0, 0, 1}});
  part.GetFactory()->CreateCylindricalBend(part.GetPart(), bend);
  ZELIJovBend_var(bend)->SetSecondSupport(upright);
  return bend;
}

// The walls stand on an edge of a lower plate of their own, 50 below the shared one. Their height
// has the type "up to an element" but no element yet, which the given face supplies.
Spec AddWallsUpTo(SheetPart& part, int place)
{
  const Spec lower = part.AddWall(Rectangle(30, 30), {.origin = {400, 100. * place, -50}});
  // The edge is picked from built geometry, so the lower plate has to be updated before the pick.
  part.Update();
  const Spec walls = AddEdgeWalls(part, {PickEdge(lower, {430, 100. * place + 15, -48})});
  ZELIJovNewWallOnEdge_var(walls)->SetHeightLimitType(ZELIJovNewWallOnEdge::UpToElement);
  return walls;
}

// The index in this table is what the trace in the test prints. The entries keep apart in x (10 to
// 100, 200, 400 and 600) and use the place for an offset along the plate or in y, so two features
// of the same kind do not coincide.
const User kUsers[] = {
  {[](SheetPart& part, int place) { return part.AddWall(Rectangle(20, 30), {.origin = {100, 30. * place, 0}}); },
   [](const Spec& wall, const Spec& face) { return ZELIJov_Wall_var(wall)->AddTangentTo(face); }},
  {AddExtrude, [](const Spec& extrude, const Spec& face) { return ZELIJov_Extrude_var(extrude)->SetLimit(1, face); }},
  {AddBendBeside, [](const Spec& bend, const Spec& face) { return ZELIJovBend_var(bend)->SetFirstSupport(face); }},
  {AddWallsUpTo, [](const Spec& walls, const Spec& face) { return ZELIJovNewWallOnEdge_var(walls)->SetHeightLimit(face); }},
  {[](SheetPart& part, int place) { return part.AddWall(Rectangle(30, 30), {.origin = {600, 100. * place, 0}}); },
   [](const Spec& wall, const Spec& face) {
     // This kind passes the face to the sketch of the wall's profile, as its support, and not to
     // the wall itself.
     Spec sketch;
     ZELIJov_Wall_var(wall)->GetProfile(sketch);
     return ZELISketch_var(sketch)->SetSupport(face);
   }}};

// The volume after each of these steps: the features are built, the first one gets another face, it is deleted, the sheet becomes thicker.
std::vector<double> Work(const User& first, const User& second, bool isPickedOnce)
{
  SheetPart part;
  const Spec plate = part.AddWall(Rectangle(100, 60));
  EXPECT_EQ(part.Update(), 0);
  // Each call makes a new pick. The plate is 2 thick, so height 0 gives its lower face and height
  // 2 its upper one.
  const auto pick = [&](double height) { return PickFace(plate, {50, 30, height}); };
  // Initialisers in braces run from left to right, so the face is picked before the features are
  // added, and the first feature comes before the second in the part.
  const Spec face = pick(0), features[] = {first.add(part, 0), second.add(part, 1)};
  EXPECT_EQ(first.give(features[0], face), S_OK);
  // This is the one difference between the two runs: the second feature gets the very same object
  // as the first, or a pick of its own at the same point.
  EXPECT_EQ(second.give(features[1], isPickedOnce ? face : pick(0)), S_OK);

  std::vector<double> volumes;
  const auto measure = [&] {
    // The update comes before the measurement, since the volume is read from built geometry. Both
    // features must build at every step.
    EXPECT_EQ(part.Update(), 0) << ErrorOf(features[0]) << ErrorOf(features[1]);
    volumes.push_back(ZELMeasure(part.Flat()).volume);
  };
  measure();
  // The first feature turns to the upper face. If the face is shared, the second must keep the
  // lower one, or its volume would differ from the run with two picks.
  first.give(features[0], pick(2));
  measure();
  // Deleting the first feature must not take with it a face that the second still uses.
  LifeCycleObject_var(features[0])->remove(0);
  measure();
  // The last step makes the remaining feature find its face again on a plate of another thickness.
  // No pick follows, so the heights above need not follow the change.
  part.SetThickness(3);
  measure();
  return volumes;
}

}

// Five kinds in both roles make 25 pairs, including each kind with itself. The order matters
// because the first feature is the one that changes its face and is deleted.
TEST(GivenFace, ServesTwoFeaturesAsIfItWerePickedTwice)
{
  for (const User& first : kUsers)
    for (const User& second : kUsers) {
      SCOPED_TRACE(testing::Message() << &first - kUsers << " and " << &second - kUsers);
      // Two lists of four volumes are compared without a tolerance, since both runs are to build
      // the same geometry.
      EXPECT_EQ(Work(first, second, true), Work(first, second, false));
    }
}

TEST(GivenEdge, StaysWithTheFirstOfTwoWalls)
{
  const std::function<Spec(SheetPart&, const Spec&)> kinds[] = {
    [](SheetPart& part, const Spec& edge) { return part.AddFlange(edge, {.withBend = true}); },
    [](SheetPart& part, const Spec& edge) { return AddEdgeWalls(part, {edge}); }};
  for (const auto& first : kinds)
    for (const auto& second : kinds) {
      SheetPart part;
      const Spec plate = part.AddWall(Rectangle(100, 60));
      ASSERT_EQ(part.Update(), 0);
      const Spec edge = PickEdge(plate, {100, 30, 2}), walls[] = {first(part, edge), second(part, edge)};
      // Both walls stand on one edge. The update answers 1 instead of 0, and the first wall stays
      // without an error, whichever of the two kinds it is.
      EXPECT_EQ(part.Update(), 1);
      EXPECT_EQ(ErrorOf(walls[0]), "");
    }
}

// A wall is tangent to faces and features. Anything else is no part of it.
TEST(GivenElement, IsNotTakenAwayFromOthers)
{
  SheetPart part;
  // The second wall begins where the plate ends, at x = 100, so a missing tangency shows as two
  // separate solids.
  const Spec plate = part.AddWall(Rectangle(100, 60)), wall = part.AddWall(Rectangle(20, 60), {.origin = {100, 0, 0}});
  Spec sketch, parameters;
  ZELListValZELISpecObject_var lines;
  ZELIJov_Wall_var(plate)->GetProfile(sketch);
  ZELINewDescendants_var(sketch)->GetDescendants(ZELISpecObject::ClassName(), lines);
  ZELISmParameter_var(part.GetPart())->GetKFactorObject(parameters);
  // Lists count from 1, so this is the first descendant of the plate's sketch. The other element
  // belongs to the part's parameters.
  for (const Spec& element : {lines[1], parameters}) {
    // A feature that takes an element in becomes its father. An unchanged father therefore shows
    // that the element stayed where it was.
    const Spec father = element->GetFather();
    ZELIJov_Wall_var(wall)->AddTangentTo(element);
    EXPECT_EQ(element->GetFather(), father);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(plate) << ErrorOf(wall);
    // The areas 100 x 60 and 20 x 60 make 7200, times a thickness of 2 gives 14400.
    ExpectSolid(part.Folded(), {.volume = 14400, .size = {120, 60, 2}, .solids = 2});
    EXPECT_GT(WarningsOf(wall).Size(), 0);
  }
}

// Every setter here gets an element from a second part. That part lives in the inner block and is
// gone before the last update, so a reference kept by mistake would show in the rebuild.
TEST(GivenElement, OfAnotherPartIsRefused)
{
  SheetPart part;
  const Spec plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const Spec flange = part.AddFlange(PickEdge(plate, {100, 30, 2})), walls = AddEdgeWalls(part, {PickEdge(plate, {0, 30, 2})});
  const Spec upright = part.AddWall(Rectangle(60, 40), {.origin = {10, -3, 5}, .vertical = {0, 0, 1}}), bend = part.AddBend(plate, upright);
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{300, 0}, {340, 0}}));
  const ZELIJov_Extrude_var extrude = AddExtrude(part, 0);
  // The helper leaves this end waiting for a plane. With a length of 60 the extrude builds without
  // one.
  extrude->SetLimitType(1, ZELIJov_Extrude::Dimension);
  extrude->SetLength(1, 60);
  ASSERT_EQ(part.Update(), 0);
  const double volume = ZELMeasure(part.Flat()).volume;
  {
    SheetPart other;
    const Spec wall = other.AddWall(Rectangle(50, 60));
    ASSERT_EQ(other.Update(), 0);
    const Spec face = PickFace(wall, {25, 30, 0}), edge = PickEdge(wall, {50, 30, 0}), line = other.AddSketch(Polyline({{300, 0}, {320, 0}}));
    // The alias marks the foreign elements, so that the error message can be checked for naming
    // the one that was refused.
    for (const ZELIAlias_var element : {wall, line, face, edge}) element->SetAlias("Stranger");
    const std::pair<const char*, std::function<HRESULT()>> refused[] = {
      {"profile of a wall", [&] { return ZELIJov_Wall_var(plate)->SetProfile(line); }},
      {"profile of an extrude", [&] { return extrude->SetProfile(line, true, true, true); }},
      {"profile of an extrusion", [&] { return extrusion->SetProfile(line, true, true, true); }},
      {"fixed point", [&] { return extrusion->SetFixedPoint(edge, false); }},
      {"limit", [&] { return extrusion->SetLimit(1, face); }},
      {"tear face", [&] { return extrusion->AddTearFace(face); }},
      {"tangent face", [&] { return ZELIJov_Wall_var(plate)->AddTangentTo(face); }},
      {"tangent wall", [&] { return ZELIJov_Wall_var(plate)->AddTangentTo(wall); }},
      {"support", [&] { return ZELIJovBend_var(bend)->SetFirstSupport(face); }},
      {"edge", [&] { return ZELIJov_WallOnEdge_var(flange)->SetEdge(edge); }},
      {"edges", [&] { return ZELIJovNewWallOnEdge_var(walls)->SetEdgeList({edge}); }},
      {"plane", [&] { return ZELIJovNewWallOnEdge_var(walls)->SetPlaneSupport(face); }}};
    for (const auto& [what, call] : refused) {
      SCOPED_TRACE(what);
      const ZELErrorScope scope;
      EXPECT_TRUE(FAILED(call()));
      const ZELError_var reason = ZELError::ZELGetLastError();
      ASSERT_TRUE(reason);
      EXPECT_NE(reason->GetNLSMessage().find("Stranger"), ZELUnicodeString::npos) << reason->GetNLSMessage();
    }
  }
  // The refused calls may have left nothing to update, so the rebuild is forced before the volume
  // is compared.
  part.GetPart()->SetToBeUpdated(1);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, volume, 1e-6);
}

TEST(GivenPlane, StaysWithAWallThatStillEndsThere)
{
  SheetPart part;
  const Spec plate = part.AddWall(Rectangle(100, 60));
  ASSERT_EQ(part.Update(), 0);
  const Spec walls = AddEdgeWalls(part, {PickEdge(plate, {100, 30, 2})}), plane = PlaneAt(part, 25);
  const ZELIJovNewWallOnEdge_var limits = walls;
  limits->SetHeightLimit(plane);
  limits->SetWidthLimit(plane, 1, 1);
  // The height now ends at another plane, but the width still ends at the first one, so the walls
  // keep it as their child. They give it up when the width limit is cleared too.
  limits->SetHeightLimit(PlaneAt(part, 30));
  EXPECT_TRUE(plane->GetFather() == walls);
  limits->SetWidthLimit({}, 1, 1);
  EXPECT_FALSE(plane->GetFather() == walls);
}

TEST(GivenEnds, AreTakenWithoutNull)
{
  SheetPart part;
  const Spec plate = part.AddWall(Rectangle(100, 60)), upright = part.AddWall(Rectangle(60, 40), {.origin = {10, -3, 5}, .vertical = {0, 0, 1}});
  const ZELIJovBend_var bend = part.AddBend(plate, upright);
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{300, 0}, {340, 0}}));
  ZELListValZELISpecObject_var ends;
  bend->GetExtremities(ends);
  const Spec end = ends[2];
  // The call fails because of the null, yet the end beside it is taken. Both features list exactly
  // that one end afterwards.
  EXPECT_TRUE(FAILED(bend->SetExtremities({nullptr, end})));
  EXPECT_TRUE(FAILED(extrusion->SetBendExtremities({nullptr, end})));
  bend->GetExtremities(ends);
  EXPECT_EQ(ends, ZELListValZELISpecObject_var{end});
  extrusion->GetBendExtremities(ends);
  EXPECT_EQ(ends, ZELListValZELISpecObject_var{end});
}

TEST(GivenThickness, LeavesAWallAsThickAsItsPart)
{
  // Neither null nor the bend radius parameter gives the wall a thickness of its own. Both are
  // answered with S_OK, and the wall follows the part from 2 to 3, which makes 12000 and then
  // 18000.
  for (const bool isNone : {true, false}) {
    SheetPart part;
    const Spec plate = part.AddWall(Rectangle(100, 60));
    Spec radius;
    ZELISmParameter_var(part.GetPart())->GetDefaultBendRadiusParm(radius);
    EXPECT_EQ(ZELIJov_Wall_var(plate)->SetThickness(isNone ? nullptr : radius), S_OK);
    for (const double thickness : {2, 3}) {
      part.SetThickness(thickness);
      EXPECT_EQ(part.Update(), 0) << ErrorOf(plate);
      ExpectSolid(part.Flat(), {.volume = 6000 * thickness, .size = {100, 60, thickness}});
    }
  }
}

TEST(GivenThickness, OfABendMustBeThatOfItsWalls)
{
  SheetPart part;
  const Spec plate = part.AddWall(Rectangle(100, 60)), upright = part.AddWall(Rectangle(60, 40), {.origin = {10, -3, 5}, .vertical = {0, 0, 1}});
  const Spec bend = part.AddBend(plate, upright);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
  // Lengths are created in metres, so 0.004 is the 4 mm of the message below.
  ZELIJovBend_var(bend)->SetThickness(ZELIPwuParmFactory_var(part.GetContainer())->CreateLength("Four", 0.004));
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(bend).find("is 4 mm thick, and its walls 2 mm"), ZELUnicodeString::npos) << ErrorOf(bend);
  // The walls follow the part to 4 mm and now match the bend, whose own thickness was not touched.
  part.SetThickness(4);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(bend);
}
