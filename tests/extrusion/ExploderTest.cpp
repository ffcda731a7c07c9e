/*
 * Takes extrusions apart into separate features and checks that the sheet stays the same. The
 * common path is ExplodeAndCompare: it measures the part, runs an exploder, deletes the extrusion,
 * updates and measures again. The exploder is a template parameter, because the results differ:
 * ZELJovExtrusionExploder makes 5 features of Zed, its walls and bends, and
 * ZELJovExtrusionNewExploder 3, a wall and two walls on edges. Several tests then change the
 * thickness, a sketch or a flange, to show that the new features still follow the part.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionExploder.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "extrusion/ExtrusionPart.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIDesignTable.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/Settings.h"
#include "sheet-metal/StandardTables.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"
#include "support/EdgeWalls.h"
#include "support/FeatureResults.h"
#include "support/Path.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>

namespace {

// The two opposite corners of the bounding box. Together they tell where a body lies as well as
// how large it is, which a volume cannot.
std::array<ZELMathPoint, 2> PlaceOf(const ZELBody_var& body)
{
  ZELMathBox box;
  ZELMathPoint low, high;
  body->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  return {low, high};
}

// As the application's command does it. The part stays the same, folded and flat.
template <class Exploder = ZELJovExtrusionExploder>
void ExplodeAndCompare(SheetPart& part, const ZELISpecObject_var& extrusion, int features)
{
  // The part has to be built before it is measured. When this or another ASSERT fails, just the
  // helper ends, and the rest of the calling test still runs.
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  const double folded = ZELMeasure(part.Folded()).volume, flat = ZELMeasure(part.Flat()).volume;
  const std::array<ZELMathPoint, 2> place = PlaceOf(part.Flat());
  // Declared outside the block, because the list is needed after the exploder is gone. The
  // exploder itself ends with the block, before the extrusion that it was made for is removed.
  ZELListValZELISpecObject_var made;
  {
    Exploder exploder(extrusion);
    const HRESULT status = exploder.Run();
    ASSERT_EQ(status, S_OK) << (ZELError::ZELGetLastError(status) ? ZELError::ZELGetLastError(status)->GetNLSMessage() : "");
    exploder.GetExplodedFeatures(made);
  }
  // The exploder leaves the extrusion in the part, and removing it is up to the caller. Until then
  // the sheet is there twice, so the part is updated and measured after this.
  LifeCycleObject_var(extrusion)->remove(0);
  EXPECT_EQ(made.Size(), features);
  EXPECT_EQ(part.Update(), 0);
  for (const ZELISpecObject_var& feature : made) {
    EXPECT_EQ(ErrorOf(feature), "");
    ZELISpecObject_var profile;
    // Starts with the value that is expected below, so that a bend or a remaining extrusion, for
    // which no profile is fetched, passes. A sketch overwrites it with its own status and has to
    // report 4 itself.
    int constraints = 4;
    if (const ZELIJov_Wall_var wall = feature) wall->GetProfile(profile);
    if (const ZELIJovNewWallOnEdge_var wall = feature) wall->GetWallProfile(profile);
    // Walls and walls on edges must have a profile; a bend or a piece that stays an extrusion must
    // give none here.
    EXPECT_EQ(static_cast<bool>(profile), !ZELIJovBend_var(feature) && !ZELIJov_Extrude_var(feature));
    if (profile) ZELISketch_var(profile)->GetStatus(constraints);
    EXPECT_EQ(constraints, 4);
  }
  // One domain means that the new features hang together, and also that they have not come loose
  // from a plate or a flange beside them.
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  // The tolerance grows with the volume, since a fixed one would be too strict for a large part or
  // too loose for a small one.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, folded, 1e-6 * folded);
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, flat, 1e-6 * flat);
  // Equal volumes would not notice a flat pattern that has been moved or turned. Both corners of
  // its box must stay within a thousandth of a millimetre.
  for (const int corner : {0, 1}) EXPECT_LT(PlaceOf(part.Flat())[corner].DistanceTo(place[corner]), 1e-3);
}

ZELISpecObject_var PickFaceOf(const ZELISpecObject_var& plane)
{
  // The plane needs a result before a face can be taken from it. Featurize then makes an object of
  // that face which can serve as a limit, like one picked on the screen.
  plane->Update();
  const ZELListPtrZELCell faces = CellsOf(ZELIGeometricalElement_var(plane)->GetBodyResult(), 2);
  return ZELIFeaturize_var(ZELBRepDecode(faces[1], plane))->Featurize(MfPermanentBody);
}

}

TEST(ExtrusionExploder, GivesTheSameSheet)
{
  for (const Drawing& drawing : {Zed(), Hook()})
    for (const int type : {ZELIJov_Extrude::Top, ZELIJov_Extrude::Bottom, ZELIJov_Extrude::Middle}) {
      SheetPart part;
      const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing);
      extrusion->SetExtrudeType(type);
      // Three walls and two bends, whichever side of the profile the sheet lies on.
      ExplodeAndCompare(part, extrusion, 5);
    }
}

TEST(ExtrusionExploder, KeepsWhatIsNoBendTogether)
{
  struct Case
  {
    Drawing drawing;
    int features;
  };
  // Where two lines and what lies between them cannot be made into walls with a bend, they stay in
  // one feature. In the last case the arc of 60 degrees is taken apart, while the arc of 180
  // degrees keeps its two parallel lines, so there are 3 features and not 5.
  const Case cases[] = {{Path().Line(30).Line(15).Corner(90).Line(25), 2},     // two lines in a row are one wall
                        {Path().Line(25).Arc(12, 30).Corner(40).Line(20), 1},  // the arc does not join the second line
                        {Path().Line(40).Arc(15, 200).Line(25), 1},            // the lines have no corner
                        {Path().Line(40).Arc(8, 60).Line(30).Arc(15, 180).Line(25), 3}};
  for (const auto& [drawing, features] : cases) {
    SheetPart part;
    ExplodeAndCompare<ZELJovExtrusionNewExploder>(part, AddExtrusion(part, drawing), features);
  }
}

// One wall, and the legs behind it on its edges.
TEST(ExtrusionExploder, MakesWallsOnEdges)
{
  // The third drawing has a rising and a falling leg, so that corners other than right angles are
  // covered as well.
  for (const Drawing& drawing : {Zed(), Hook(), Polyline({{0, 0}, {40, 0}, {60, 30}, {95, 10}})})
    for (const int type : {ZELIJov_Extrude::Top, ZELIJov_Extrude::Bottom, ZELIJov_Extrude::Middle}) {
      SheetPart part;
      const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing);
      extrusion->SetExtrudeType(type);
      ExplodeAndCompare<ZELJovExtrusionNewExploder>(part, extrusion, 3);
    }
}

TEST(ExtrusionExploder, KeepsAllLegsAsWideAsTheFirst)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ExplodeAndCompare<ZELJovExtrusionNewExploder>(part, extrusion, 3);
  const double folded = ZELMeasure(part.Folded()).volume, flat = ZELMeasure(part.Flat()).volume;
  // With the extrusion gone, the first feature of the main tool is the wall on which the other
  // legs stand. Just its sketch is changed below.
  const ZELIJov_Wall_var first = ZELMechanicalTool_var(ZELIPrtPart_var(part.GetPart())->GetMainTool())->GetFeature(1);
  ZELISpecObject_var profile;
  first->GetProfile(profile);
  double origin[3], horizontal[3], vertical[3];
  ZELISketch_var(profile)->GetAbsoluteAxis(origin, horizontal, vertical);
  for (const ZELI2DPoint_var corner : ZELISketch_var(profile)->GetComponents(ZELI2DPoint::ClassName())) {
    double place[2];
    corner->GetCoordinates(place);
    // The width runs along z. If the sketch's horizontal axis points that way, the first
    // coordinate holds the width, otherwise the second one. Scaling it by 1.5 widens the wall from
    // 60 to 90 mm.
    place[std::abs(horizontal[2]) > 0.5 ? 0 : 1] *= 1.5;
    corner->SetCoordinates(place);
  }
  EXPECT_EQ(part.Update(), 0);
  // The volume of the whole part has to grow by half. If the other legs had kept their old width,
  // it would grow by the share of the first wall alone.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 1.5 * folded, 1e-6 * folded);
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 1.5 * flat, 1e-6 * flat);
}

// The profile stays on its side of the sheet, and its last leg where it is in the flat pattern.
template <class Exploder> void ExplodeAndMakeThicker(int type, double lowest, int features)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed(), {.vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(type);
  // The fixed point is the end of the last leg, so this leg keeps its place when the sheet is
  // unfolded.
  extrusion->SetFixedPoint(PickInProfile(extrusion, {80, 0, 30}, 0), true);
  ExplodeAndCompare<Exploder>(part, extrusion, features);
  part.SetThickness(3);
  ASSERT_EQ(part.Update(), 0);
  // The profile rises by 30 and the sheet is now 3 mm thick, which makes 33. With Top the sheet
  // lies below the line, from -3 to 30, with Bottom above it, from 0 to 33.
  ExpectHeights(part.Folded(), lowest, lowest + 33);
  // The flat pattern lies at the height of the last leg: 27 to 30 for Top and 30 to 33 for Bottom.
  // Had the fixed point been lost, it would lie at the first leg.
  ExpectHeights(part.Flat(), lowest + 30, lowest + 33);
  EXPECT_NEAR(ZELMeasure(part.Folded()).size.x, 80, 1e-6);
}

TEST(ExtrusionExploder, LeavesTheDrawnSideInPlace)
{
  for (const auto& [type, lowest] : {std::pair(ZELIJov_Extrude::Top, -3), {ZELIJov_Extrude::Bottom, 0}}) {
    ExplodeAndMakeThicker<ZELJovExtrusionExploder>(type, lowest, 5);
    ExplodeAndMakeThicker<ZELJovExtrusionNewExploder>(type, lowest, 3);
  }
}

// An arc at the end of the profile joins no wall: it stays an extrusion, together with its line.
TEST(ExtrusionExploder, LeavesTheFixedPointOfAnArcInPlace)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Path().Line(40).Arc(6, 90), {.vertical = {0, 0, 1}});
  extrusion->SetFixedPoint(PickInProfile(extrusion, {46, 0, 6}, 0), true);
  ExplodeAndCompare(part, extrusion, 1);
  // The arc ends upright at z = 6, so the flat pattern hangs down from there by the line of 40 and
  // the bend of 6.8 x 1.5708 = 10.68 mm, to -44.68.
  ExpectHeights(part.Flat(), 6 - 40 - 6.8 * ZELPI / 2, 6);
}

// One that the extrusion had chosen by itself may still move.
TEST(ExtrusionExploder, LeavesTheFixedPointFreeToFollowTheProfile)
{
  SheetPart part;
  ExplodeAndCompare(part, AddExtrusion(part, Path().Line(40).Arc(6, 90)), 1);
  const ZELIJov_Extrude_var smaller = ZELMechanicalTool_var(ZELIPrtPart_var(part.GetPart())->GetMainTool())->GetFeature(1);
  ZELISpecObject_var profile;
  smaller->GetProfile(profile);
  double origin[3], horizontal[3], vertical[3], lip[2], start[2];
  ZELISketch_var(profile)->GetAbsoluteAxis(origin, horizontal, vertical);
  for (const int axis : {0, 1}) {
    const double* const direction = axis ? vertical : horizontal;
    // Finds the world origin, where the profile begins, in the coordinates of the sketch. The
    // exploder may have given the sketch other axes, so the place is worked out and not assumed.
    // Leaving z out is enough, as the profile lies at z = 0.
    start[axis] = -(origin[0] * direction[0] + origin[1] * direction[1]);
    lip[axis] = start[axis] + 12 * direction[1];
  }
  // The old start of the profile is now a corner. A fixed point that had been pinned there,
  // although nobody chose it, could not move on to the new end.
  ZELI2DWFFactory_var(profile)->CreateLine(lip, start);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(smaller);
}

TEST(ExtrusionExploder, LeavesTearsToTheLegsThatTheyOpen)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const ZELISpecObject_var second = part.AddWall(Rectangle(50, 60), {.origin = {160, 0, 30}});
  const Drawing step = Polyline({{100, 0}, {130, 0}, {130, 30}, {160, 30}});
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, step, {.origin = {0, 60, 0}, .vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
  part.Update();
  // Tears the sheet open at the end face of the second plate, where the last leg arrives. A tear
  // handed on to a leg that does not touch this face would have nothing to open, and the check
  // below expects no warnings from the new features.
  extrusion->AddTearFace(PickFace(second, {160, 30, 31}));
  ZELJovExtrusionExploder exploder(extrusion);
  ASSERT_EQ(exploder.Run(), S_OK);
  ZELListValZELISpecObject_var made;
  exploder.GetExplodedFeatures(made);
  for (const ZELISpecObject_var& feature : made) EXPECT_EQ(WarningsOf(feature).Size(), 0);
}

template <class Exploder> void ExplodeUnderFlange(int type, int features)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  extrusion->SetExtrudeType(type);
  part.Update();
  // Each pick needs the geometry of the feature before it, hence the updates in between. The wall
  // starts at the end of the last leg, at y = 30, and is 20 mm long: it ends at y = 50 for Top and
  // at y = 10 for Bottom, which is where the flange is picked.
  const ZELISpecObject_var wall = AddEdgeWalls(part, {PickEdge(extrusion, {80, 30, 30})}, {.length = 20});
  part.Update();
  part.AddFlange(PickEdge(wall, {82, type == ZELIJov_Extrude::Top ? 50. : 10., 30}), {.height = 20, .withBend = true});
  // The edge wall and the flange count in the measured volumes, so losing either of them, or its
  // place on the sheet, would show in the comparison.
  ExplodeAndCompare<Exploder>(part, extrusion, features);
}

TEST(ExtrusionExploder, CarriesWhatStoodOnTheExtrusion)
{
  for (const int type : {ZELIJov_Extrude::Top, ZELIJov_Extrude::Bottom}) {
    ExplodeUnderFlange<ZELJovExtrusionExploder>(type, 5);
    ExplodeUnderFlange<ZELJovExtrusionNewExploder>(type, 3);
  }
}

// Its offsets and reliefs count from there.
TEST(ExtrusionExploder, LeavesAWallTheEndAtWhichItStarts)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const SketchPlane across{.origin = {100, 60, 0}, .vertical = {0, 0, 1}};
  const ZELIJov_Extrude_var first = AddExtrusion(part, Polyline({{0, 0}, {15, 0}, {15, 40}}), across);
  // Goes on where the first extrusion ends, at (15, 40), in the same direction. The leg between z
  // = 0 and 60 is thus made of two extrusions, which are taken apart one after the other.
  const ZELIJov_Extrude_var second = AddExtrusion(part, Polyline({{15, 40}, {15, 60}, {40, 60}}), across);
  for (const ZELIJov_Extrude_var& extrusion : {first, second}) extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
  part.Update();
  const ZELIJovNewWallOnEdge_var wall = AddEdgeWalls(part, {PickEdge(second, {140, 30, 60})}, {.offsets = {-20, 0}});
  ASSERT_EQ(part.Update(), 0);
  ZELMathPoint start, end, newStart;
  wall->GetStartAndEndPoints(start, end);
  // The second extrusion goes first, since the wall stands on it; after that the sheet below is
  // replaced as well. The offset of -20 belongs to one end of the wall, so if start and end were
  // exchanged it would turn up at the opposite side.
  for (const ZELIJov_Extrude_var& extrusion : {second, first}) {
    ExplodeAndCompare<ZELJovExtrusionNewExploder>(part, extrusion, 2);
    wall->GetStartAndEndPoints(newStart, end);
    EXPECT_LT(newStart.DistanceTo(start), 1e-4);
  }
}

TEST(ExtrusionExploder, KeepsTheDefaultsOfNewWallsOut)
{
  // Writes the defaults that the panel for new walls on edges starts with. They are settings and
  // not part of the document, so the test puts them back to 0 at its end.
  const auto set = [](int choice, double length) {
    const ZELSm_DefaultValues values;
    for (const char* const key : {"WallOnEdgeType", "OrientationType", "ClearanceType"})
      values.SetDefaultValue(ZELUnicodeString("Jov_NewWOEPanel_") + key, choice);
    for (const char* const key : {"ClearanceValue", "WidthLimitLeft", "WidthLimitRight"})
      values.SetDefaultValue(ZELUnicodeString("Jov_NewWOEPanel_") + key, length);
  };
  set(1, 3);
  SheetPart part;
  // Had the exploder taken the defaults over, clearances and width limits of 3 mm would change the
  // volumes. A failed comparison ends just the helper, so the reset below is still reached.
  ExplodeAndCompare<ZELJovExtrusionNewExploder>(part, AddExtrusion(part, Zed()), 3);
  set(0, 0);
}

// What stays an extrusion ends at the plane too, also when the designer picked the plane's face.
template <class Exploder> void ExplodeOnPlate(int features, bool picksFace)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{100, 0}, {120, 0}, {120, 30}, {150, 30}}), {.vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
  const double back[] = {0, 60, 0}, along[] = {1, 0, 0}, up[] = {0, 0, 1};
  extrusion->SetLimitType(0, ZELIJov_Extrude::UpToPlane);
  const ZELISpecObject_var plane = ZELIGSMFactory_var(part.GetContainer())->CreatePlane(back, along, up);
  // The plane lies at y = 60 and the sketch at y = 0, so the sheet covers the full edge of the
  // plate. The limit is either the plane itself or a face of its body, which are different objects
  // at the same place.
  extrusion->SetLimit(0, picksFace ? PickFaceOf(plane) : plane);
  // Without this the sheet would also reach out on the other side of the sketch, beyond the plate.
  extrusion->SetLength(1, 0);
  ExplodeAndCompare<Exploder>(part, extrusion, features);
}

TEST(ExtrusionExploder, LeavesTheSheetOnItsPlate)
{
  for (const bool picksFace : {false, true}) {
    ExplodeOnPlate<ZELJovExtrusionExploder>(5, picksFace);
    ExplodeOnPlate<ZELJovExtrusionNewExploder>(3, picksFace);
  }
}

// Its sharp legs touch the side of the plate, or the ends of the bends behind which they go on.
TEST(ExtrusionExploder, TouchesWhatLiesBesideItsJoint)
{
  const SketchPlane front{.origin = {50, 100, 0}, .vertical = {0, 0, 1}};
  SheetPart part;
  part.AddWall(Polygon({{0, 0}, {100, 0}, {100, 50}, {50, 50}, {50, 100}, {0, 100}}));
  const ZELIJov_Extrude_var bracket = AddExtrusion(part, Polyline({{0, 0}, {20, 0}, {20, 40}}), front);
  bracket->SetExtrudeType(ZELIJov_Extrude::Bottom);
  // Reaches from y = 100 to 50, exactly along the edge of the notch. There the end of the bracket
  // meets the other side of the plate, at y = 50.
  bracket->SetLength(1, 50);
  ExplodeAndCompare(part, bracket, 3);

  SheetPart channels;
  const Drawing channel = Polyline({{0, 40}, {0, 0}, {80, 0}, {80, 40}});
  AddExtrusion(channels, channel, front);
  // Lies end to end with the first channel at y = 40. It stays one extrusion, where the same
  // exploder makes 5 features of a free profile with three legs.
  ExplodeAndCompare(channels, AddExtrusion(channels, channel, {.origin = {50, 40, 0}, .vertical = {0, 0, 1}}), 1);
}

// The plate has the drawn line on its upper side. When it gets thicker the legs go up with it.
TEST(ExtrusionExploder, FollowsAThickerPlate)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const Drawing drawing = Polyline({{100, 2}, {120, 2}, {120, 30}, {150, 30}});
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing, {.origin = {0, 50, 0}, .vertical = {0, 0, 1}});
  extrusion->SetLength(1, 40);
  ExplodeAndCompare<ZELJovExtrusionNewExploder>(part, extrusion, 3);
  part.SetThickness(3);
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
  // The plate's upper side rises from 2 to 3, and the legs, drawn 28 mm apart, go up with it: 3 +
  // 28 = 31. Legs that stayed in place would end at 30.
  ExpectHeights(part.Folded(), 0, 31);
}

// The bend of the flange shortens the edge on which the sheet stands.
TEST(ExtrusionExploder, StaysInPlaceWhenAFlangeBesideItChanges)
{
  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  part.Update();
  const ZELISpecObject_var flange = AddEdgeWalls(part, {PickEdge(plate, {50, 0, 2})});
  part.Update();
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Polyline({{100, 0}, {130, 0}, {130, 40}}), {.origin = {0, 60, 0}, .vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
  // Covers y from 60 to 30, half of the edge at x = 100, and keeps clear of the flange at y = 0.
  extrusion->SetLength(1, 30);
  ExplodeAndCompare<ZELJovExtrusionNewExploder>(part, extrusion, 2);
  // A larger radius takes more from the end of the edge. A leg whose place was measured from that
  // end would be pushed along, out over the plate's other end.
  ZELISmManageKFactor_var(flange)->SetKFactorRadius(5);
  EXPECT_EQ(part.Update(), 0);
  // The 60 mm of the plate and the 2 mm of the flange before it. A leg that sticks out at y = 60
  // would add to this.
  EXPECT_NEAR(ZELMeasure(part.Folded()).size.y, 62, 1e-4);
}

// With drawn arcs the walls end where the bends begin, and in a thinner sheet these begin further on.
template <class Exploder> void ExplodeAndMakeThinner(int type, bool isOnPlate, int features)
{
  SheetPart part;
  if (isOnPlate) part.AddWall(Rectangle(100, 60));
  // Puts the sheet between 0 and 2, level with the plate, for each type: Top lies below its line,
  // Middle on both sides of it and Bottom above it.
  const double height = type == ZELIJov_Extrude::Top ? 2 : type == ZELIJov_Extrude::Middle ? 1 : 0;
  const Drawing profile = Path({100, height}).Line(40).Arc(8, 70).Line(40).Arc(6, -110).Line(25);
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, profile, {.origin = {0, 60, 0}, .vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(type);
  ExplodeAndCompare<Exploder>(part, extrusion, features);
  // For Top and Middle the drawn line would stay at 2 or 1 while a plate of 1.7 mm has its upper
  // side and its middle lower, so just the explosion is tested for them.
  if (isOnPlate && type != ZELIJov_Extrude::Bottom) return;                    // the plate's upper side moves
  part.SetThickness(1.7);
  EXPECT_EQ(part.Update(), 0);
  // If the walls did not follow the shifted ends of the bends, gaps would open and the part would
  // fall into several domains.
  EXPECT_EQ(part.Folded()->GetNumberOfDomains(), 1);
}

TEST(ExtrusionExploder, FollowsAThinnerPart)
{
  for (const int type : {ZELIJov_Extrude::Top, ZELIJov_Extrude::Bottom, ZELIJov_Extrude::Middle})
    for (const bool isOnPlate : {false, true}) {
      ExplodeAndMakeThinner<ZELJovExtrusionExploder>(type, isOnPlate, 5);
      ExplodeAndMakeThinner<ZELJovExtrusionNewExploder>(type, isOnPlate, 3);
    }
}

template <class Exploder> void ExplodeBetweenPlates(double height, int features)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  part.AddWall(Rectangle(70, 60), {.origin = {180, 0, height}});
  // Four legs with three corners bridge the gap of 80 mm between the plates, which makes the 7
  // walls and bends of the first exploder. A negative height leads down instead of up, so the
  // corners turn the other way.
  const Drawing steps = Polyline({{100, 0}, {125, 0}, {135, height / 2}, {155, height}, {180, height}});
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, steps, {.origin = {0, 60, 0}, .vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
  // The comparison asks for one domain, so the new features must hold on to the plates at both
  // ends.
  ExplodeAndCompare<Exploder>(part, extrusion, features);
}

TEST(ExtrusionExploder, LeavesTwoPlatesJoined)
{
  for (const double height : {-30, 30}) {
    ExplodeBetweenPlates<ZELJovExtrusionExploder>(height, 7);
    ExplodeBetweenPlates<ZELJovExtrusionNewExploder>(height, 5);
  }
}

// It turns up at the plate's edge: there is no wall on the arc's first side that a bend could join.
TEST(ExtrusionExploder, LeavesAnArcOnItsPlate)
{
  SheetPart part;
  part.AddWall(Rectangle(100, 60));
  const Drawing profile = Path().Arc(6, 90).Line(30).Corner(-90).Line(20);
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, profile, {.origin = {100, 60, 0}, .vertical = {0, 0, 1}});
  extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
  // The arc and its line of 30 mm stay one extrusion; the sharp corner behind them gives a bend
  // and a wall, so there are 3 features.
  ExplodeAndCompare(part, extrusion, 3);
}

// The part tells whether K factors or allowances count.
template <class Exploder> void ExplodeWithOwnValues(int features, int developType)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Hook());
  extrusion->SetLimitType(1, ZELIJov_Extrude::UpToPlane);
  extrusion->SetLimit(1, PlaneAt(part, 35));
  ZELISpecObject_var parameter;
  // The sharp corner is picked as a point and the drawn arc as a curve, which the last argument
  // tells. The two get different K factors, so that values handed to the wrong bend would change
  // the flat volume.
  extrusion->SetLocalKFactor(PickInProfile(extrusion, {45, 25, 0}, 0), 0.3, parameter, 1);
  extrusion->SetLocalKFactor(PickInProfile(extrusion, {43.5, 1.5, 0}, 1), 0.2, parameter, 1);
  ZELISmManageKFactor_var(extrusion)->SetStandardDevelopType(1, 1);
  ZELSmSMParameters(part.GetPart()).GetDevelopLengthTypeParm(parameter);
  // Switches the whole part. The flat sheet is then measured before and after in the same mode,
  // once with K factors and once with allowances.
  ZELIPwuParm_var(parameter)->Valuate(developType);
  ExplodeAndCompare<Exploder>(part, extrusion, features);
}

// The part's bend table has another K factor for both corners.
template <class Exploder> void ExplodeBesideBendTable(int features)
{
  const TemporaryFolder folder;
  folder.Write("Steel.csv", "Thickness;DefaultBendRadius;BendTable\n2;3;Bends\n");
  folder.Write("Bends.csv", "Thickness;Radius;OpenAngle;Deduction;KFactor\n2;3;90;;0,2\n");
  // Must be set before the design table is created, as the tables are looked up by name in this
  // folder.
  setenv("ZELSmStandardTables", folder.GetPath().c_str(), 1);
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ZELISpecObject_var root, parameter;
  ZELIDesignTable_var steel;
  ZELISmParameter_var(part.GetPart())->GetKFactorObject(root);
  ASSERT_EQ(ZELISmManageStandardTables_var(root)->CreateDesignTable("Steel", "Steel", "", steel), S_OK);
  steel->SetConfiguration(1);
  // This corner has its own 0.3 and so departs from the table, whose 0.2 counts for the other one.
  // After the explosion the table must not win here.
  extrusion->SetLocalKFactor(PickInProfile(extrusion, {40, 30, 0}, 0), 0.3, parameter, 1);
  ExplodeAndCompare<Exploder>(part, extrusion, features);
  // The straight pieces are 37, 22 and 35 mm. At the inner radius 3 the table's corner counts with
  // 3 + 0.2 x 2 = 3.4 and the other with 3 + 0.3 x 2 = 3.6, in all 105 mm of flat length.
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 2 * 60 * (37 + 22 + 35 + (3.4 + 3.6) * ZELPI / 2), 1e-2);
  unsetenv("ZELSmStandardTables");
}

TEST(ExtrusionExploder, KeepsTheOwnValueOfACornerBesideABendTable)
{
  ExplodeBesideBendTable<ZELJovExtrusionExploder>(5);
  ExplodeBesideBendTable<ZELJovExtrusionNewExploder>(3);
}

TEST(ExtrusionExploder, KeepsWhatEndsAtPlanesAndTheValuesOfBends)
{
  for (const int developType : {ZELISmManageKFactor::ByKFactor, ZELISmManageKFactor::ByAllowance}) {
    ExplodeWithOwnValues<ZELJovExtrusionExploder>(5, developType);
    ExplodeWithOwnValues<ZELJovExtrusionNewExploder>(3, developType);
  }
}

// No leg is a rectangle.
TEST(ExtrusionExploder, FollowsASlopingEnd)
{
  SheetPart part;
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  // The plane rises with x: the sheet is 40 mm high at x = 0 and 56 mm at x = 80. The new exploder
  // gives 5 features here, not the 3 that it makes of the same drawing with a level end.
  const double origin[] = {0, 0, 40}, along[] = {1, 0, 0.2}, across[] = {0, 1, 0};
  extrusion->SetExtrudeType(ZELIJov_Extrude::Middle);
  extrusion->SetLimitType(1, ZELIJov_Extrude::UpToPlane);
  extrusion->SetLimit(1, ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, across));
  ExplodeAndCompare<ZELJovExtrusionNewExploder>(part, extrusion, 5);
}

// Its legs have curved borders: an arc across the tube, else a piece of an ellipse.
template <class Exploder> void ExplodeBelowTube(const Drawing& drawing, int features)
{
  SheetPart part;
  ZELISpecObject_var tube;
  part.GetFactory()->CreateRolledWall(part.GetPart(), tube);
  const ZELIJov_Extrude_var roof = tube;
  roof->SetProfile(part.AddSketch(Arc({0, 0}, 80, 20, 160), {.origin = {0, 60, 0}, .vertical = {0, 0, 1}}), true, true, true);
  roof->SetLength(1, 100);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(tube);
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, drawing);
  extrusion->SetLimitType(1, ZELIJov_Extrude::UpToSurface);
  // Both halves of the tube are given as limit and as faces to tear, because the sheet below
  // crosses the crown and touches each of them.
  for (const double x : {30, -30}) {                       // the kernel divides the tube at its crown
    const ZELISpecObject_var half = PickFace(tube, {x, 0, std::sqrt(80 * 80 - x * x)});
    extrusion->SetLimit(1, half);
    extrusion->AddTearFace(half);
  }
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  // Measured here and not through ExplodeAndCompare, whose relative tolerance is too narrow for
  // this part: the volumes may differ by 5 cubic mm.
  const double folded = ZELMeasure(part.Folded()).volume, flat = ZELMeasure(part.Flat()).volume;
  Exploder exploder(extrusion);
  const HRESULT status = exploder.Run();
  ASSERT_EQ(status, S_OK) << ZELError::ZELGetLastError(status)->GetNLSMessage();
  LifeCycleObject_var(extrusion)->remove(0);
  EXPECT_EQ(part.Update(), 0);
  ZELListValZELISpecObject_var made;
  exploder.GetExplodedFeatures(made);
  EXPECT_EQ(made.Size(), features);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, folded, 5);                    // the ends of bends are straight
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, flat, 5);
}

TEST(ExtrusionExploder, FollowsARoundTube)
{
  const std::pair<Drawing, int> cases[] = {{Path({-20, 0}).Line(40).Arc(5, 90).Line(25), 3},
                                           {Path({-20, 0}).Line(20).Arc(5, 45).Line(30).Arc(4, -80).Line(30), 5}};
  // Both exploders give the same number here: walls and bends, 3 for two legs and 5 for three.
  for (const auto& [drawing, features] : cases) {
    ExplodeBelowTube<ZELJovExtrusionExploder>(drawing, features);
    ExplodeBelowTube<ZELJovExtrusionNewExploder>(drawing, features);
  }
}

TEST(ExtrusionExploder, LeavesThePartAsItWasAfterAFailure)
{
  // Neither nothing nor a plain wall can be exploded: both are turned down with E_FAIL.
  EXPECT_EQ(ZELJovExtrusionExploder(nullptr).Run(), E_FAIL);
  SheetPart part;
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60), {.origin = {0, 0, -10}});
  EXPECT_EQ(ZELJovExtrusionExploder(wall).Run(), E_FAIL);
  const ZELIJov_Extrude_var extrusion = AddExtrusion(part, Zed());
  ASSERT_EQ(part.Update(), 0);
  const double volume = ZELMeasure(part.Folded()).volume;
  // Counts the objects in the container, including those that a half finished explosion might have
  // left without a place in the part.
  const auto count = [&] {
    ZELListValZELBaseUnknown_var members;
    part.GetContainer()->ListMembers(ZELISpecObject::ClassName(), members);
    return members.Size();
  };
  const int before = count();
  // With 30 mm of thickness the legs of the profile are too short for their bends, so the
  // explosion has to fail after the extrusion was accepted.
  part.SetThickness(30);
  // The setting makes no difference in this case: the run fails with either value and gives the
  // same diagnostic.
  for (const char* const ignoresErrors : {"0", "1"}) {     // nothing was made that could be kept
    setenv("ZELSHMIgnoreErrorDuringExplode", ignoresErrors, 1);
    ZELJovExtrusionExploder exploder(extrusion);
    const HRESULT status = exploder.Run();
    ASSERT_TRUE(FAILED(status));
    EXPECT_NE(ZELError::ZELGetLastError(status)->GetNLSDiagnostic().find("no room for a bend"), ZELUnicodeString::npos);
  }
  unsetenv("ZELSHMIgnoreErrorDuringExplode");
  part.SetThickness(2);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrusion);
  // The same number of objects and the same volume as before the two failed runs: what they had
  // begun is gone, and the extrusion builds as it did.
  EXPECT_EQ(count(), before);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, volume, 1e-6);
}
