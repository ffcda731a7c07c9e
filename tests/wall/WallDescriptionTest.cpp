/*
 * Queries a wall through the interfaces by which the rest of the program sees it: roles of inputs,
 * sketches and faces, preview, sketch position, copying and pasting. The fixture builds two
 * adjoining walls that are not yet tangent and keeps the sketch of the second. Tests that need a
 * neighbour add it themselves, and most checks then read the specification without another update.
 */
#include "document/ZELSpecExtensions.h"
#include "geometry/ZELMath.h"
#include "interfaces/ZELIJovInternalWall.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/PartParameters.h"
#include "support/SheetPart.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

class WallDescription : public testing::Test
{
protected:
  // A constructor cannot return early, so the fatal ASSERT macros are not usable here and EXPECT
  // takes their place.
  WallDescription()
  {
    EXPECT_EQ(part.Update(), 0);
    wall->GetProfile(sketch);
  }

  // Returns the very reference given to the wall, so that a test can look for it among the wall's
  // inputs. The part is not updated.
  ZELISpecObject_var AddNeighbour()
  {
    const ZELISpecObject_var face = PickFace(plate, {50, 30, 0});
    wall->AddTangentTo(face);
    return face;
  }

  SheetPart part{{.thickness = 2}};
  // The initialisers run in order of declaration: both walls need part, and the interface below
  // needs feature.
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60)), feature = part.AddWall(Rectangle(40, 60), {.origin = {100, 0, 0}});
  const ZELIJov_Wall_var wall = feature;
  ZELISpecObject_var sketch;
};

}

TEST_F(WallDescription, TellsTheRolesOfItsInputs)
{
  ZELISpecObject_var offset;
  wall->GetOffsetParm(offset);
  const ZELISpecObject_var neighbour = AddNeighbour();
  ZELSmAttrWithRoleList parents;
  EXPECT_EQ(ZELISmSpecScan_var(feature)->RetrieveRequiredParentsWithRoles(parents), S_OK);
  for (const auto& [input, role] : {std::pair(sketch, "Profile"), {offset, "Offset"}, {neighbour, "Faces to connect"}}) {
    const int place = parents.Locate(input);
    ASSERT_GT(place, 0) << role;
    // Locate counts from 1, while begin() points to the first element, hence the step back by one.
    EXPECT_EQ(parents.begin()[place - 1].role, role);
  }

  for (const auto& [position, text] : {std::pair(0, "At an outer face of the sheet"), {1, "In the middle of the sheet"}}) {
    wall->SetPosition(position);
    ZELListPtrZELSmPrimitiveAttrInfo values;
    ZELISmSpecScan_var(feature)->RetrievePrimitiveAttrInfo(values, ZELAttrInOut::In);
    EXPECT_EQ(values, (ZELListPtrZELSmPrimitiveAttrInfo{{"Wall_Position", text, "Sketch position"}}));
  }
}

TEST_F(WallDescription, NamesItsSketchOrItsFace)
{
  const ZELIShapeFeatureProperties_var properties = feature;
  const ZELListValZELISpecObject_var none;
  EXPECT_EQ(properties->GiveMeYourSketches(), (ZELListValZELISpecObject_var{sketch}));
  EXPECT_EQ(properties->GiveMeYourBRepSpecifications(), none);
  EXPECT_EQ(ZELIAncestry_var(feature)->GetParents(), (ZELListValZELBaseUnknown_var{sketch}));

  const ZELISpecObject_var face = PickFace(plate, {50, 30, 2});
  // A face as profile takes the place of the sketch, so the two answers change roles: no sketches,
  // one face.
  wall->SetProfile(face);
  EXPECT_EQ(properties->GiveMeYourSketches(), none);
  EXPECT_EQ(properties->GiveMeYourBRepSpecifications(), (ZELListValZELISpecObject_var{face}));
}

TEST_F(WallDescription, ShowsThePlateBeforeItIsBuilt)
{
  struct Case
  {
    int side, position;
    double low, high;
  };
  // Side 1 grows upwards from the sketch and side -1 downwards. In the middle position the side
  // does not matter, and the thickness of 2 is split into -1 to 1.
  for (const Case& preview : {Case{1, 0, 0, 2}, {-1, 0, -2, 0}, {-1, 1, -1, 1}}) {
    wall->SetMaterialDir(preview.side);
    wall->SetPosition(preview.position);
    for (const bool isGenerated : {false, true}) {
      ZELISpecObject_var thickness;
      ZELISmParameter_var(part.GetPart())->GetThicknessParm(thickness);
      wall->SetThickness(isGenerated ? nullptr : thickness);                   // generated walls hold no thickness
      ZELBody_var plateShown;
      // Without a thickness on the wall the preview has to fall back on that of the part, so both
      // passes expect the same plate.
      ASSERT_EQ(ZELISmPreview_var(feature)->ComputePreview("", plateShown), S_OK);
      ExpectSolid(plateShown, {.volume = 4800, .size = {40, 60, 2}});
      ExpectHeights(plateShown, preview.low, preview.high);
    }
  }
}

TEST_F(WallDescription, IsReadAndChangedByOtherProducts)
{
  const ZELIJovInternalWall_var other = feature;
  struct Case
  {
    int position, side, both;
  };
  // The other interface packs position and side into one number: 0 and 2 are the outer positions
  // on side 1 and side -1, and 1 is the middle for either side.
  for (const Case& sketched : {Case{0, 1, 0}, {0, -1, 2}, {1, 1, 1}, {1, -1, 1}}) {
    wall->SetPosition(sketched.position);
    wall->SetMaterialDir(sketched.side);
    // Starts at a value that is not a position, so that an answer left unset is noticed.
    int both = -1;
    EXPECT_EQ(other->GetSketchPosition(both), S_OK);
    EXPECT_EQ(both, sketched.both);
  }
  // The last case left the wall in the middle with side -1. Setting 0 changes only the position,
  // so reading it back gives 2 and not 0.
  EXPECT_EQ(other->SetSketchPosition(0), S_OK);            // the material stays on its side
  int both;
  other->GetSketchPosition(both);
  EXPECT_EQ(both, 2);

  ZELMathPoint center;
  ZELMathVector normal;
  EXPECT_EQ(other->GetProfileCenterAndNormal(center, normal), S_OK);
  // The wall spans 100 to 140 and 0 to 60, which puts its centre at (120, 30). The normal points
  // down because the side is still -1.
  EXPECT_LT(center.DistanceTo({120, 30, 0}), 1e-6);
  EXPECT_NEAR(normal.z, -1, 1e-9);

  const ZELISpecObject_var neighbour = AddNeighbour();
  ZELListValZELIMmiMechanicalFeature_var neighbours;
  EXPECT_EQ(other->GetListTangentTo(neighbours), S_OK);
  EXPECT_EQ(neighbours, (ZELListValZELIMmiMechanicalFeature_var{neighbour}));
  EXPECT_EQ(other->RemoveTangentTo(1, neighbours[1]), S_OK);
  // Emptied first, so that what is counted afterwards comes from the new query alone.
  neighbours.RemoveAll();
  other->GetListTangentTo(neighbours);
  EXPECT_EQ(neighbours.Size(), 0);
}

TEST_F(WallDescription, IsCopiedWithWhatItStandsOn)
{
  const ZELIMechanicalCCP_var copy = feature;
  const ZELISpecObject_var neighbour = AddNeighbour();
  EXPECT_EQ(copy->GiveMeYourFavoriteSpecifications(), (ZELListValZELISpecObject_var{sketch, neighbour}));
  EXPECT_TRUE(copy->CanBeCopied());
}

TEST_F(WallDescription, FollowsThePartIntoWhichItIsPasted)
{
  SheetPart source{{.thickness = 5}};
  ZELISpecObject_var foreign;
  ZELISmParameter_var(source.GetPart())->GetThicknessParm(foreign);
  ZELISpecAttrAccess_var(feature)->SetSpecObject(Key("Wall_Thickness"), foreign);        // a copy still hangs on the part from which it comes
  EXPECT_EQ(ZELIMmiCCPPostProcess_var(feature)->PostProcessPaste(), S_OK);
  // The two parts now get different thicknesses. A wall still tied to its source would report 7.
  source.SetThickness(7);
  part.SetThickness(3);
  double thickness = 0;
  wall->GetThickness(thickness);
  EXPECT_EQ(thickness, 3);
  EXPECT_EQ(part.Update(), 0);
  ExpectSolid(part.Flat(), {.volume = 140 * 60 * 3, .size = {140, 60, 3}, .solids = 2});
}
