// How far an extrude reaches, and what it refuses.
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELLifeCycleObject.h"
#include "extrude/ExtrudePart.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include <gtest/gtest.h>

using LimitType = ZELIJov_Extrude::LimitType;

namespace {

// Gives each test a new part with one angle. The members are made in the order in which they
// stand: the part first, then the extrude in it, then the handle through which the tests change
// it. Another order would use a member before it exists.
class ExtrudeExtent : public testing::Test
{
protected:
  // Between these heights: the profile lies at 0.
  void ExpectExtent(double lowest, double highest)
  {
    ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
    ExpectHeights(Folded(extrude), lowest, highest);
    // The angle has 40 + 25 mm of straight sheet and a bend of 5.8 x 1.5708 = 9.11 mm, together
    // 74.11. From -10 to 60 the flat volume is then 2 x 70 x 74.11 = 10375 cubic mm.
    const double length = 65 + 5.8 * ZELPIBY2;
    ExpectSolid(Flat(extrude), {.volume = 2 * (highest - lowest) * length, .size = {length, 2, highest - lowest}});
  }

  ExtrudePart part;
  const ZELISpecObject_var extrude = part.AddExtrude(Path().Line(40).Arc(5, 90).Line(25));
  const ZELIJov_Extrude_var sheet = extrude;
};

}

TEST_F(ExtrudeExtent, IsTwoLengthsCentredOrMirrored)
{
  int mode;
  // Index 0 reaches upwards from the profile and index 1 downwards, so the 60 from AddExtrude and
  // this 10 give -10 to 60.
  EXPECT_EQ(sheet->SetLength(1, 10), S_OK);
  ExpectExtent(-10, 60);

  EXPECT_EQ(sheet->SetMirroredExtent(1), S_OK);
  ExpectExtent(-60, 60);
  EXPECT_EQ(sheet->SetLength(0, 30), S_OK);
  ExpectExtent(-30, 30);
  // When mirroring ends, the lower side keeps the mirrored 30 and does not go back to the 10 that
  // was set before it. The next line then changes the upper side alone.
  EXPECT_EQ(sheet->SetMirroredExtent(2), S_OK);
  EXPECT_EQ(sheet->SetLength(0, 20), S_OK);
  ExpectExtent(-30, 20);

  EXPECT_EQ(sheet->SetLimitType(0, LimitType::MidPlane), S_OK);
  ExpectExtent(-10, 10);
  EXPECT_EQ(sheet->GetMirroredExtent(mode), S_OK);
  EXPECT_EQ(mode, 2);
  EXPECT_EQ(sheet->SetMirroredExtent(mode), S_OK);         // as a dialog does that is confirmed without a change
  // While the extent is centred this has no effect, but the value is stored: once the type is
  // Dimension again, the sheet reaches from 0 to 50.
  EXPECT_EQ(sheet->SetLength(1, 0), S_OK);                 // the end follows the start
  ExpectExtent(-10, 10);
  for (const int type : {LimitType::MidPlane, LimitType::Dimension}) EXPECT_EQ(sheet->SetLimitType(1, type), S_OK);
  ExpectExtent(-10, 10);
  EXPECT_EQ(sheet->SetLength(0, 50), S_OK);
  ExpectExtent(-25, 25);
  EXPECT_EQ(sheet->SetLimitType(0, LimitType::Dimension), S_OK);
  ExpectExtent(0, 50);
  // A negative length puts the start below the profile: with -20 here and 50 on the other side the
  // sheet lies between -50 and -20, away from its own sketch.
  EXPECT_EQ(sheet->SetLength(0, -20), S_OK);
  EXPECT_EQ(sheet->SetLength(1, 50), S_OK);
  ExpectExtent(-50, -20);

  EXPECT_EQ(sheet->SetLength(0, 40), S_OK);
  EXPECT_EQ(sheet->SetMirroredExtent(1), S_OK);
  // While the extent is mirrored, whatever is set on side 1 must neither change the sheet nor
  // switch the mirroring off.
  for (const double length : {40, 15, 0}) {
    EXPECT_EQ(sheet->SetLength(1, length), S_OK);
    ExpectExtent(-40, 40);
    EXPECT_EQ(sheet->GetMirroredExtent(mode), S_OK);
    EXPECT_EQ(mode, 1);
  }
}

TEST_F(ExtrudeExtent, EndsAtAPlaneAndFollowsIt)
{
  const ZELIGSMFactory_var planes = part.GetContainer();
  const double origin[] = {0, 0, 0}, first[] = {1, 0, 0}, second[] = {0, 1, 0};
  // The parameter counts in metres and the lengths of the extrude in millimetres: 0.07 puts the
  // plane at 70. The plane hangs on this parameter, so a new value moves it without touching the
  // extrude.
  const ZELIPwuParm_var height = ZELIPwuParmFactory_var(part.GetContainer())->CreateLength("Height", 0.07);
  const ZELISpecObject_var plane = planes->CreatePlaneOffset(planes->CreatePlane(origin, first, second), height);
  EXPECT_EQ(sheet->SetLimitType(0, LimitType::UpToPlane), S_OK);
  EXPECT_EQ(sheet->SetLimit(0, plane), S_OK);
  EXPECT_EQ(sheet->SetLength(1, 5), S_OK);
  ExpectExtent(-5, 70);
  height->Valuate(-0.03);                                  // behind the sketch, and behind the other end
  ExpectExtent(-30, -5);
  height->Valuate(0.045);
  ExpectExtent(-5, 45);

  // Another extrude ends there too: the plane stays when the first one gets a fixed length.
  const ZELISpecObject_var other = part.AddExtrude(Path().Line(20), ZELIJov_Extrude::Top, {.origin = {200, 0, 0}});
  EXPECT_EQ(ZELIJov_Extrude_var(other)->SetLimitType(0, LimitType::UpToPlane), S_OK);
  EXPECT_EQ(ZELIJov_Extrude_var(other)->SetLimit(0, plane), S_OK);
  EXPECT_EQ(sheet->SetLimit(0, plane), S_OK);
  ExpectExtent(-5, 45);
  EXPECT_EQ(sheet->SetLimitType(0, LimitType::Dimension), S_OK);
  // The 60 from AddExtrude was kept while the plane was the limit, and it counts again now.
  ExpectExtent(-5, 60);
  height->Valuate(0.03);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(other);
  // What is left after taking off the first extrude is the other one: 20 mm wide, 2 mm thick and
  // 30 mm high, so it has followed the plane down.
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume - ZELMeasure(Folded(extrude)).volume, 20 * 2 * 30, 1e-6);
}

// From a wall that lies above the profile, to which the extrude reaches.
TEST(ExtrudeLimit, IsAFaceOfAnotherWall)
{
  ExtrudePart part;
  const auto plateAt = [](double height) { return SketchPlane{.origin = {-10, -10, height}}; };
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60), plateAt(40));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var extrude = part.AddExtrude(Path().Line(40).Arc(5, 90).Line(25));
  const ZELIJov_Extrude_var sheet = extrude;
  EXPECT_EQ(sheet->SetLimitType(0, LimitType::UpToSurface), S_OK);
  EXPECT_EQ(sheet->SetLimit(0, PickFace(plate, {30, 30, 40})), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(extrude);
  // The section of the angle: 65 mm of straight sheet, 2 mm thick, and a quarter of the ring
  // between the radii 5 and 7, together 148.85 square mm. The 12000 is the plate, 100 x 60 x 2.
  const double area = 2 * 65 + ZELPI / 4 * (49 - 25);
  EXPECT_NEAR(ZELMeasure(Folded(extrude)).volume, 12000 + 40 * area, 1e-6);

  // A dialog that is confirmed without a change sets another reference to the same face.
  ZELISpecObject_var face, same;
  sheet->GetLimit(0, face);
  EXPECT_EQ(sheet->SetLimit(0, PickFace(plate, {30, 30, 40})), S_OK);
  sheet->GetLimit(0, same);
  EXPECT_EQ(same, face);

  // The wall goes: the extrude never falls back on an old length.
  LifeCycleObject_var(plate)->remove(0);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(extrude).find("at its start is missing"), ZELUnicodeString::npos) << ErrorOf(extrude);
  // The way out for the designer: with a fixed length the extrude no longer needs the lost face
  // and builds again.
  EXPECT_EQ(sheet->SetLimitType(0, LimitType::Dimension), S_OK);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(extrude);
}

// The kernel divides a half tube at its crown.
TEST(ExtrudeLimit, IsTheCrownOfATube)
{
  ExtrudePart part;
  ZELISpecObject_var tube;
  part.GetFactory()->CreateRolledWall(part.GetPart(), tube);
  const ZELIJov_Extrude_var roof = tube;
  roof->SetProfile(part.AddSketch(Arc({0, 0}, 50, 0, 180), {.horizontal = {1, 0, 0}, .vertical = {0, 0, 1}}), true, true, true);
  roof->SetMirroredExtent(1);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(tube);
  const double tubeVolume = ZELMeasure(part.Folded()).volume;
  // The integral of sqrt(2500 - x²) for x from -10 to 10 is 993.29; less the 20 x 10 below the
  // start that leaves 793.29 square mm. Times the thickness of 2 it is what the support adds.
  const double section = 10 * std::sqrt(2400.) + 2500 * std::asin(0.2) - 20 * 10;        // 20 wide, from 10 up to the tube

  const ZELISpecObject_var support = part.AddExtrude(Polyline({{-10, 0}, {10, 0}}), ZELIJov_Extrude::Top, {.origin = {0, 0, 10}});
  const ZELIJov_Extrude_var sheet = support;
  EXPECT_EQ(sheet->SetLimitType(0, LimitType::UpToSurface), S_OK);
  // The picked face ends at x = 0, while the support reaches from -10 to 10. The volume fits only
  // if the extrude goes on to the neighbouring face of the tube.
  EXPECT_EQ(sheet->SetLimit(0, PickFace(tube, {10, 0, std::sqrt(2400.)})), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(support);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, tubeVolume + 2 * section, 0.01);
}

// The bend of the first sheet covers only 7 of the 60 mm that the second one is wide.
TEST(ExtrudeLimit, MustReachAcrossTheProfile)
{
  ExtrudePart part;
  const ZELISpecObject_var angle = part.AddExtrude(Path().Line(40).Arc(5, 90).Line(25));
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var extrude = part.AddExtrude(Path().Line(60), ZELIJov_Extrude::Top,
                                                     {.origin = {100, -20, 30}, .horizontal = {0, 1, 0}, .vertical = {0, 0, 1}});
  const ZELIJov_Extrude_var sheet = extrude;
  EXPECT_EQ(sheet->SetLimitType(1, LimitType::UpToSurface), S_OK);
  // The middle of the bend's outer face: radius 7 around (40, 5), at 45 degrees. This face spans y
  // from -2 to 5, and the profile spans -20 to 40.
  EXPECT_EQ(sheet->SetLimit(1, PickFace(angle, {40 + 7 * std::sqrt(.5), 5 - 7 * std::sqrt(.5), 30})), S_OK);
  EXPECT_EQ(part.Update(), 1);
  EXPECT_NE(ErrorOf(extrude).find("at its end is missing, lost, or does not reach across"), ZELUnicodeString::npos) << ErrorOf(extrude);
}

// Each case is refused with a message that names the extrude and the cause, and leaves no
// features. The same extrude then gets a sound profile and length, to show that a refusal does not
// spoil it for later updates.
TEST(RefusedExtrude, SaysWhatToChange)
{
  const Drawing angle = Path().Line(40).Arc(5, 90).Line(25);
  struct Case
  {
    const char* what;
    Drawing profile;
    const char* message;
    double length = 60;
  };
  const Case cases[] = {
    {"closed", Rectangle(40, 30), "closed"},
    {"two outlines", Polyline({{0, 0}, {10, 0}}) + Polyline({{0, 20}, {10, 20}}), "2 separate outlines"},
    {"arcs only", Arc({0, 0}, 20, 0, 90), "only arcs"},
    {"a sharp arc", Path().Line(40).Corner(20).Arc(10, 60).Line(25), "at an angle at (40, 0)"},
    {"an arc tighter than the sheet", Path().Line(40).Arc(1.5, -90).Line(25), "radius of 1.5 mm"},
    {"no length", angle, "lengths of 0 mm and 0 mm", 0},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    ExtrudePart part;
    const ZELISpecObject_var extrude = part.AddExtrude(test.profile);
    ZELIJov_Extrude_var(extrude)->SetLength(0, test.length);
    EXPECT_EQ(part.Update(), 1);
    EXPECT_NE(ErrorOf(extrude).find("Extrude.1"), ZELUnicodeString::npos) << ErrorOf(extrude);
    EXPECT_NE(ErrorOf(extrude).find(test.message), ZELUnicodeString::npos) << ErrorOf(extrude);
    EXPECT_EQ(GeneratedBy(extrude).Size(), 0);

    ZELIJov_Extrude_var(extrude)->SetProfile(part.AddSketch(angle), false, false, true);
    ZELIJov_Extrude_var(extrude)->SetLength(0, 60);
    EXPECT_EQ(part.Update(), 0) << ErrorOf(extrude);
    EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 120 * (65 + 5.8 * ZELPIBY2), 1e-6);

    // Later the features wait for a mended input.
    const ZELListValZELISpecObject_var features = GeneratedBy(extrude);
    // Unlike the first refusal, this one meets features that exist already. They must be the same
    // objects once the length is back, or whatever stands on them would lose its support.
    ZELIJov_Extrude_var(extrude)->SetLength(0, 0);
    EXPECT_EQ(part.Update(), 1);
    ZELIJov_Extrude_var(extrude)->SetLength(0, 60);
    EXPECT_EQ(part.Update(), 0);
    EXPECT_EQ(GeneratedBy(extrude), features);
  }
}
