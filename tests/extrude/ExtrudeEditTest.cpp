// What becomes of the walls and bends when their extrude is edited.
#include "document/ZELLifeCycleObject.h"
#include "extrude/ExtrudePart.h"
#include "interfaces/ZELIJovBend.h"
#include "knowledge/ZELIPwuParm.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include <gtest/gtest.h>
#include <numbers>
#include <numeric>

namespace {

constexpr double kQuarter = std::numbers::pi / 2;
constexpr int kNew = Drawing::New;

// An edge of the channel as `Top`: 60 mm long, 25 x 35 x 25 mm with bends of the inner radius 5, flat 85 + 2 x 5.8 x quarter.
Drawing Channel() { return Path().Line(25).Arc(5, 90).Line(35).Arc(5, 90).Line(25); }

// The 120 is the extruded length of 60 mm times the thickness of 2 mm, so it holds for parts that
// keep both. The channel, 103.22 mm flat, gives 12386.5 cubic mm. A failed ASSERT leaves just this
// helper; the calling test goes on.
void ExpectFlat(const ExtrudePart& part, double length, int sheets = 1)
{
  const ZELBody_var flat = part.Flat();
  ASSERT_TRUE(flat);
  EXPECT_EQ(flat->GetNumberOfDomains(), sheets);
  EXPECT_NEAR(ZELMeasure(flat).volume, 120 * length, 1e-3);
}

ZELISpecObject_var ProfileOf(const ZELISpecObject_var& extrude)
{
  ZELISpecObject_var sketch;
  ZELIJov_Extrude_var(extrude)->GetProfile(sketch);
  return sketch;
}

}

// Builds a part for each case, edits the sketch in place and compares the generated features by
// identity. Curves named in the list of kept ones should find their old wall or bend again, unless
// two walls merge into one. The flat volume then shows that the geometry has followed the edit.
TEST(EditedExtrude, KeepsTheFeaturesThatItsProfileStillHas)
{
  const double bend = 5.8 * kQuarter;
  // The corner of 30 degrees splits the lines of 20 and 15 mm into two walls, and without a bend
  // these are separate sheets: 4 features. In the next drawing the lines run straight on and make
  // one wall: 3 features.
  const Drawing corner = Path().Line(20).Corner(30).Line(15).Arc(5, 90).Line(25);
  const Drawing straight = Path().Line(20).Line(15).Arc(5, 90).Line(25);
  struct Case
  {
    const char* what;
    Drawing before, after;
    std::vector<int> kept;                                 // the old curve that each curve is
    int stay, all, sheets;
    double length;                                         // flat, of all sheets
  };
  // The bend terms depend on the side of the sheet. A left arc of radius 8 counts with 8 + 0.8; a
  // right arc of radius 5 has the sheet on its inside and counts with 5 - 2 + 0.8 = 3.8. Turning
  // the first line round moves the sheet to the other side, so both bends of the channel then
  // count with 3.8.
  const Case cases[] = {
    {"longer", Channel(), Path().Line(30).Arc(5, 90).Line(40).Arc(5, 90).Line(20), {0, 1, 2, 3, 4}, 5, 5, 1, 90 + 2 * bend},
    {"another radius", Channel(), Path().Line(25).Arc(8, 90).Line(35).Arc(5, 90).Line(25), {0, 1, 2, 3, 4}, 5, 5, 1,
     85 + bend + 8.8 * kQuarter},
    {"a line in the middle", Channel(), Path().Line(25).Arc(5, 90).Line(20).Corner(20).Line(15).Arc(5, 90).Line(25), {0, 1, 2, kNew, 3, 4},
     5, 6, 2, 85 + 2 * bend},
    {"two lines put in one", corner, straight, {0, 1, 2, 3}, 3, 3, 1, 60 + bend},
    {"one wall gets a corner", straight, corner, {0, 1, 2, 3}, 3, 4, 2, 60 + bend},
    {"an arc drawn anew", Channel(), Channel(), {0, kNew, 2, 3, 4}, 4, 5, 1, 85 + 2 * bend},
    {"a line drawn anew", Channel(), Channel(), {0, 1, kNew, 3, 4}, 4, 5, 1, 85 + 2 * bend},
    {"both lines at an arc drawn anew", Channel(), Channel(), {kNew, 1, kNew, 3, 4}, 3, 5, 1, 85 + 2 * bend},
    {"the first line deleted", Channel(), Path().Arc(5, 90).Line(35).Arc(5, 90).Line(25), {1, 2, 3, 4}, 4, 4, 1, 60 + 2 * bend},
    {"the line before a turn to the right deleted", Path().Line(25).Arc(5, -90).Line(35), Path().Arc(5, -90).Line(35), {1, 2}, 2, 2, 1,
     35 + 3.8 * kQuarter},
    {"the first line turned", Channel(), Polyline({{25, 0}, {0, 0}}) + Path({25, 0}).Arc(5, 90).Line(35).Arc(5, 90).Line(25),
     {0, 1, 2, 3, 4}, 5, 5, 1, 85 + 2 * 3.8 * kQuarter},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    ExtrudePart part;
    const ZELISpecObject_var extrude = part.AddExtrude(test.before);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
    const ZELListValZELISpecObject_var before = GeneratedBy(extrude);

    test.after.Edit(ProfileOf(extrude), test.kept);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
    const ZELListValZELISpecObject_var after = GeneratedBy(extrude);
    EXPECT_EQ(after.Size(), test.all);
    // Counts survivors: Locate gives a position above 0 for a feature of the old list. One that
    // was deleted and made again at the same place would not count.
    EXPECT_EQ(std::ranges::count_if(after, [&](const ZELISpecObject_var& feature) { return before.Locate(feature) > 0; }), test.stay);
    ExpectFlat(part, test.length, test.sheets);
  }
}

// Whoever edits the extrude: what a designer has set on a bend stays, and so does what stands on a wall.
TEST(EditedExtrude, CarriesWhatStandsOnIt)
{
  using enum ZELIJov_Extrude::ExtrudeType;
  ExtrudePart part;
  const ZELISpecObject_var extrude = part.AddExtrude(Channel());
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
  const ZELListValZELISpecObject_var features = GeneratedBy(extrude);
  const auto bend = std::ranges::find_if(features, [](const ZELISpecObject_var& feature) { return bool(ZELIJovBend_var(feature)); });
  ASSERT_EQ(ZELISmManageKFactor_var(*bend)->SetKFactor(0.25), S_OK);
  const ZELISpecObject_var flange = part.AddFlange(PickEdge(extrude, {0, 0, 30}), {.height = 20, .withBend = true});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude) << ErrorOf(flange);

  struct Case
  {
    int type;
    // The radius on the inside of the sheet for a drawn radius of 5: Top leaves 5, Bottom takes
    // off the thickness, 5 - 2 = 3, and Middle half of it, 5 - 0.75 = 4.25 at 1.5 mm.
    double thickness, innerRadius, kFactor = 0.4;
  };
  // The cases run one after the other on the same part, so the bend's own value and the flange
  // must outlast the whole series of edits, not just one.
  for (const Case& test : {Case{Top, 2, 5}, {Middle, 2, 4}, {Bottom, 2, 3}, {Middle, 1.5, 4.25}, {Top, 1.5, 5}, {Top, 1.5, 5, 0.3}}) {
    SCOPED_TRACE(testing::Message() << "type " << test.type << ", " << test.thickness << " mm, K factor " << test.kFactor);
    ZELIJov_Extrude_var(extrude)->SetExtrudeType(test.type);
    part.SetThickness(test.thickness);
    ZELISmParameter_var(part.GetPart())->SetKFactor(test.kFactor);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude) << ErrorOf(flange);
    // One bend has its own K factor of 0.25, the other follows the part. The first case gives 85 +
    // (10 + 0.65 x 2) x quarter = 102.75 mm.
    const double length = 85 + (2 * test.innerRadius + (0.25 + test.kFactor) * test.thickness) * kQuarter;
    EXPECT_NEAR(ZELMeasure(Flat(extrude)).volume, 60 * test.thickness * length, 1e-3);
    EXPECT_GT(ZELMeasure(part.Flat()).volume, 60 * test.thickness * (length + 10));      // with the flange
    EXPECT_EQ(GeneratedBy(extrude), features);
  }
}

// A bend to a wall that was drawn by itself, and an extrude that ends at a face of the channel.
TEST(EditedExtrude, KeepsItsFacesForLaterFeatures)
{
  using enum ZELIJov_Extrude::ExtrudeType;
  ExtrudePart part;
  const ZELISpecObject_var extrude = part.AddExtrude(Path().Line(60).Arc(5, 90).Line(45));
  const SketchPlane upright{.origin = {0, -2, 0}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}};
  const ZELISpecObject_var wall = part.AddWall(Rectangle(40, 60), upright);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
  const ZELISpecObject_var bend = part.AddBend(GeneratedBy(extrude)[1], wall);
  const ZELISpecObject_var post = part.AddExtrude(Path().Line(20).Arc(5, 90).Line(10), Top, {.origin = {100, 0, 0}});
  EXPECT_EQ(ZELIJov_Extrude_var(post)->SetLimitType(0, ZELIJov_Extrude::UpToSurface), S_OK);
  EXPECT_EQ(ZELIJov_Extrude_var(post)->SetLimit(0, PickFace(extrude, {30, -1, 60})), S_OK);

  const auto expectHeight = [&](double height) {
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude) << ErrorOf(bend) << ErrorOf(post);
    EXPECT_EQ(part.Flat()->GetNumberOfDomains(), 2) << "the wall has lost its bend";
    // The body after the post less the body after the bend is the post alone. Its arc counts with
    // the mean radius 5 + 1 = 6, so a height of 60 gives 2 x 60 x 39.42 = 4731 cubic mm.
    EXPECT_NEAR(ZELMeasure(Folded(post)).volume - ZELMeasure(Folded(bend)).volume, 2 * height * (30 + 6 * kQuarter), 1e-3);
  };
  expectHeight(60);
  ZELIJov_Extrude_var(extrude)->SetLength(0, 50);
  expectHeight(50);
  // The first wall shifts from y = -2..0 to -1..1, then 0..2, and back. With Bottom the point
  // picked at y = -1 lies outside the sheet, so the limit has to hold on to the face and not to
  // the place.
  for (const int type : {Middle, Bottom, Top}) {
    ZELIJov_Extrude_var(extrude)->SetExtrudeType(type);
    expectHeight(50);
  }
  const Drawing wider = Path().Line(60).Arc(8, 90).Line(20);
  wider.Edit(ProfileOf(extrude), {0, 1, 2});
  expectHeight(50);
}

// A wall is switched off while the arc beside it is drawn anew: the new bend cannot be made, and the part is as before.
TEST(EditedExtrude, TellsWhichFeatureFails)
{
  ExtrudePart part;
  const ZELISpecObject_var extrude = part.AddExtrude(Channel());
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
  const ZELIPwuParm_var isActive = ZELISpecAttrAccess_var(GeneratedBy(extrude)[4])->GetActivityParameter();
  isActive->ValuateBoolean(false);
  // The second arc counts as new: its old bend goes, and another has to be made while a feature
  // that it depends on is inactive.
  Channel().Edit(ProfileOf(extrude), {0, 1, 2, kNew, 4});
  EXPECT_EQ(part.Update(), 1);
  // The channel already had two bends, so the one for the new arc gets the number 3.
  EXPECT_NE(ErrorOf(extrude).find("Bend.3 cannot be built"), ZELUnicodeString::npos) << ErrorOf(extrude);
  // Five features less the bend of the replaced arc; the failed bend is not listed.
  EXPECT_EQ(GeneratedBy(extrude).Size(), 4);
  isActive->ValuateBoolean(true);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrude);
  ExpectFlat(part, 85 + 2 * 5.8 * kQuarter);
}

TEST(EditedExtrude, KeepsItsMiddleProfile)
{
  ExtrudePart part;
  const ZELISpecObject_var extrude = part.AddExtrude(Path().Line(30).Arc(5, 90).Line(20), ZELIJov_Extrude::Middle);
  // Updates the part, then adds up the edges of the profile that the extrude keeps under this
  // attribute. Without a body the list stays empty and the sum is 0, which is how the test sees
  // that there is no such profile.
  const auto getLength = [&] {
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrude);
    const ZELISpecAttrAccess_var attributes = extrude;
    ZELBody_var body;
    ZELSmModelTools::GetBodyFromSpec(attributes->GetSpecObject(attributes->GetAttrKey("Extrude_MiddleThicknessProfile")), body);
    ZELListPtrZELCell edges;
    if (body) body->GetAllCells(edges, 1);
    return std::accumulate(edges.begin(), edges.end(), 0., [](double sum, ZELCell* edge) { return sum + ZELEdge_var(edge)->GetLength(); });
  };
  // The arc counts with the radius 4, which is the drawn 5 less half the thickness: 30 + 20 + 4 x
  // quarter = 56.28 mm.
  EXPECT_NEAR(getLength(), 50 + 4 * kQuarter, 1e-6);
  ZELIJov_Extrude_var(extrude)->SetExtrudeType(ZELIJov_Extrude::Bottom);
  EXPECT_EQ(getLength(), 0);
}

TEST(EditedExtrude, GivesItsSketchBackWhenItIsDeleted)
{
  ExtrudePart part;
  const ZELISpecObject_var extrude = part.AddExtrude(Channel()), sketch = ProfileOf(extrude);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
  LifeCycleObject_var(extrude)->remove(0);
  EXPECT_EQ(part.Update(), 0);
  const ZELIJov_Extrude_var other = part.AddExtrude(Path().Line(10));
  // Replaces the 10 mm line that AddExtrude has set. The channel's flat length below shows that
  // the sketch outlived its first extrude unchanged.
  EXPECT_EQ(other->SetProfile(sketch, false, false, true), S_OK);
  EXPECT_EQ(part.Update(), 0);
  ExpectFlat(part, 85 + 2 * 5.8 * kQuarter);
}

TEST(EditedExtrude, LeavesNothingBehind)
{
  ExtrudePart part;
  const ZELISpecObject_var extrude = part.AddExtrude(Path().Line(20).Line(5).Arc(5, 90).Line(25), ZELIJov_Extrude::Middle);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
  const auto countAt = [&](double length) {
    ZELIJov_Extrude_var(extrude)->SetLength(0, length);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrude);
    return part.CountBodies();
  };
  // The reference is also taken after a change of length, so that like is compared with like. The
  // lengths 60 to 69 differ from one another, which gives the extrude something to rebuild at each
  // update.
  const int before = countAt(50);
  for (int update = 0; update < 10; ++update) EXPECT_EQ(countAt(60 + update), before);
}
