// How other products show, copy and change an extrude.
#include "document/ZELSpecExtensions.h"
#include "extrude/ExtrudePart.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/PartParameters.h"
#include <gtest/gtest.h>

namespace {

constexpr double kPi = 3.14159265358979;
// Two straight parts of 40 and 25 with a quarter bend of inner radius 5 between them. The expected
// volumes below are built from these numbers.
const Drawing kAngle = Path().Line(40).Arc(5, 90).Line(25);

}

TEST(ExtrudeDescription, TakesAnotherProfile)
{
  ExtrudePart part;
  const ZELISpecObject_var feature = part.AddExtrude(kAngle);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  const ZELISpecObject_var longer = part.AddSketch(Path().Line(60).Arc(5, 90).Line(25));
  const ZELIReplace_var replace = feature;
  // Returns the message for a sketch that might replace the profile, and checks that it is empty
  // exactly when the sketch is valid.
  const auto getFault = [&](const ZELISpecObject_var& sketch) {
    sketch->Update();
    ZELUnicodeString message;
    // Neither answer is -1, so a call that leaves it untouched does not pass for a valid sketch.
    int valid = -1;
    replace->IsElementValidForReplace("Extrude_Profile", sketch, message, valid, {});
    EXPECT_EQ(message.empty(), valid == 1);
    return message;
  };
  EXPECT_EQ(getFault(longer), "");
  EXPECT_EQ(getFault(part.AddSketch(Rectangle(20, 20))), "Its profile is closed: leave an opening.");
  EXPECT_EQ(getFault(part.AddSketch(Path().Line(40).Corner(20).Arc(10, 60))),
            "An arc of its profile meets its neighbour at an angle at (40, 0): make them tangent.");
  ZELBaseUnknown_var element = longer;
  ASSERT_EQ(replace->Replace("Extrude_Profile", element, {}), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  // 120 is the thickness 2 times the length 60. The flat length of the bend is a quarter circle of
  // radius 5.8, which is the inner radius 5 plus 0.4 times the thickness.
  EXPECT_NEAR(ZELMeasure(part.Flat()).volume, 120 * (60 + 25 + 5.8 * kPi / 2), 1e-2);
}

TEST(ExtrudeDescription, IsShownBeforeItIsBuilt)
{
  ExtrudePart part;
  const ZELISpecObject_var feature = part.AddExtrude(kAngle);
  part.Update();
  const int before = part.CountBodies();
  ZELBody_var shown;
  ASSERT_EQ(ZELISmPreview_var(feature)->ComputePreview("", shown), S_OK);
  EXPECT_NEAR(ZELMeasure(shown).volume, 1.98 * 60 * (40 + 25 + 6 * kPi / 2), 1e-2);                  // 0.01 thinner on each side
  // The preview's body belongs to the caller, who must remove it through its own factory, or it
  // would stay in the part and the count would grow.
  shown->GetFactory()->Remove(shown);
  EXPECT_EQ(part.CountBodies(), before);
}

// Its walls and bends follow the new part too.
TEST(PastedExtrude, FollowsItsNewPart)
{
  SheetPart source({.thickness = 5, .bendRadius = 8, .kFactor = 0.3});
  ExtrudePart target;
  ZELISpecObject_var pasted;                               // a copy still hangs on its old part
  ASSERT_EQ(target.GetFactory()->CreateExtrude(source.GetPart(), pasted), S_OK);
  const ZELIJov_Extrude_var sheet = pasted;
  sheet->SetProfile(target.AddSketch(kAngle), true, true, true);
  sheet->SetLength(0, 60);
  target.Update();
  // This hangs the copy on the part that now holds it, so it must come before the parameters are
  // changed.
  EXPECT_EQ(ZELIMmiCCPPostProcess_var(pasted)->PostProcessPaste(), S_OK);
  target.SetThickness(1.5);
  ZELISmParameter_var(target.GetPart())->SetKFactor(0.44);
  // The old part gets different values as well, so a feature still reading them would give another
  // volume.
  source.SetThickness(7);
  ZELISmParameter_var(source.GetPart())->SetKFactor(0.1);
  EXPECT_EQ(target.Update(), 0) << ErrorOf(pasted);
  // 90 is 60 times the new thickness 1.5, and the bend is measured at radius 5 + 0.44 * 1.5 =
  // 5.66. The 5 comes from the profile's arc, not from the source's bend radius 8.
  EXPECT_NEAR(ZELMeasure(target.Flat()).volume, 90 * (40 + 25 + (5 + 0.44 * 1.5) * kPi / 2), 1e-2);
}
