/*
 * Checks how new plates are joined to a part made of separate plates, one domain each. Sheet
 * builds a plate and marks its two skins, Add puts its domain into the shared part, and Join runs
 * the operator on the part and a new plate. Join also leaves the seams and warnings in the
 * fixture, where the next call replaces them, so they must be read before joining again. The
 * expected domains, volumes and seam lengths follow from the plates' coordinates in mm.
 */
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetJoint.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "support/Measure.h"
#include <BRepPrimAPI_MakeBox.hxx>
#include <gtest/gtest.h>

namespace {

// Sheets of 2 mm in the plane z = 0; the first skin is the lower one, or with `turned` the upper one.
class SheetJoint : public testing::Test
{
protected:
  ZELBody_var Sheet(double x, double y, double length, double width, bool turned = false) const
  {
    const ZELBody_var sheet = factory->CreateBody(BRepPrimAPI_MakeBox(gp_Pnt(x, y, 0), length, width, 2).Shape());
    SheetSkins::SetKind(FaceAt(sheet, {x + length / 2, y + width / 2, 0}), turned ? ZELSmSecondSkin : ZELSmFirstSkin);
    SheetSkins::SetKind(FaceAt(sheet, {x + length / 2, y + width / 2, 2}), turned ? ZELSmFirstSkin : ZELSmSecondSkin);
    return sheet;
  }
  // Finds a face by the middle of its bounding box, within 1e-5, and gives null if there is none.
  // For a plate at the origin of 100 x 60, (50, 30, 0) is the lower skin and (100, 30, 1) the
  // narrow face at its end.
  static ZELCell* FaceAt(const ZELBody_var& body, const ZELMathPoint& middle)
  {
    ZELListPtrZELCell faces = CellsOf(body, 2);
    const auto isThere = [&](ZELCell* face) {
      ZELMathBox box;
      ZELMathPoint low, high;
      face->GetBoundingBox(box);
      box.GetLowHigh(low, high);
      return Middle(low, high).DistanceTo(middle) < 1e-5;
    };
    const auto found = std::ranges::find_if(faces, isThere);
    return found == faces.end() ? nullptr : *found;
  }
  void Add(const ZELBody_var& sheet) { part->AddDomain(sheet->GetDomain(1)); }

  ZELBody_var Join(const ZELBody_var& sheet, const ZELListPtrZELCell& covered = {}, const ZELListPtrZELCell& tears = {})
  {
    const std::unique_ptr<ZELSmBooleanOperator> join(ZELCreateSmBooleanOperator(factory, {}, part, sheet));
    join->SetCoveredFaces(covered, tears);
    EXPECT_EQ(join->Run(), 0);
    seams = join->GetIntersection();
    warnings.RemoveAll();
    join->GetWarnings(warnings);
    EXPECT_TRUE(IsValid(join->GetResult()->GetShape()));
    return join->GetResult();
  }

  ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  ZELBody_var part = factory->CreateBody(), seams;
  ZELListValZELUnicodeString warnings;
};

}

// However the plates were made: their first skins may lie on opposite sides.
TEST_F(SheetJoint, TakesUpThePlatesThatItTouches)
{
  for (const bool firstTurned : {false, true}) {
    for (const bool secondTurned : {false, true}) {
      // A fresh part for each combination, since Add only ever adds domains.
      part = factory->CreateBody();
      const ZELBody_var second = Sheet(120, 0, 50, 40, secondTurned);
      Add(Sheet(0, 0, 100, 60, firstTurned));
      Add(Sheet(0, 100, 100, 60));
      Add(second);
      const ZELBody_var joined = Join(Sheet(100, 0, 20, 40));
      // The plate at y = 100 stays alone, while the other two and the new one become a single
      // domain that comes after it.
      ASSERT_EQ(joined->GetNumberOfDomains(), 2);
      EXPECT_EQ(joined->GetDomain(1), part->GetDomain(2));                     // it touches nothing
      EXPECT_NEAR(Volume(joined->GetDomain(2)->GetShape()), 2 * (6000 + 800 + 2000), 1e-6);

      // The joined domain takes its sides from the plate added first: a second plate turned the
      // other way has its skins swapped in the result.
      const ZELSmFaceType upper = firstTurned ? ZELSmFirstSkin : ZELSmSecondSkin;
      for (const double x : {110., 145.}) EXPECT_EQ(SheetSkins::GetKind(FaceAt(joined, {x, 20, 2})), upper);
      // The swap happens in the result only; the plate that went in keeps its own marks.
      EXPECT_EQ(SheetSkins::GetKind(FaceAt(second, {145, 20, 2})), secondTurned ? ZELSmFirstSkin : ZELSmSecondSkin);
      ASSERT_TRUE(seams);
      EXPECT_EQ(seams->GetNumberOfDomains(), 2);
      // One seam at x = 100 and one at x = 120, each as long as the new sheet is wide: 2 x 40.
      EXPECT_NEAR(Length(seams->GetShape()), 80, 1e-6);
      ZELMathPoint low, high;
      ZELMathBox box;
      seams->GetBoundingBox(box);
      box.GetLowHigh(low, high);
      // Seams lie on the first skin of the joined domain, which is at z = 2 when the first plate
      // is turned.
      EXPECT_NEAR(low.z, firstTurned ? 2 : 0, 1e-6);
    }
  }
}

TEST_F(SheetJoint, StandsAloneWithoutContact)
{
  // With an empty part the new sheet is the whole result, and there is no seam body at all rather
  // than an empty one.
  EXPECT_EQ(Join(Sheet(0, 0, 20, 20))->GetNumberOfDomains(), 1);
  EXPECT_FALSE(seams);
  Add(Sheet(0, 0, 100, 60));
  for (const ZELBody_var& sheet : {Sheet(110, 0, 20, 20), Sheet(100, 60, 20, 20)}) {     // beside it, and at its corner
    // Sharing only the upright edge at (100, 60) is no contact. The count stays at 2 in both
    // rounds because Join leaves the part as it was.
    EXPECT_EQ(Join(sheet)->GetNumberOfDomains(), 2);
    EXPECT_FALSE(seams);
  }
}

TEST_F(SheetJoint, StaysOpenAtTears)
{
  const ZELBody_var first = Sheet(0, 0, 100, 60), second = Sheet(120, 0, 50, 60);
  Add(first);
  Add(second);
  // The tear is the end face at x = 120 where the new sheet would meet the second plate, so only
  // the seam at x = 100 is made.
  const ZELBody_var joined = Join(Sheet(100, 0, 20, 60), {}, {FaceAt(second, {120, 30, 1})});
  EXPECT_EQ(joined->GetNumberOfDomains(), 2);
  EXPECT_EQ(seams->GetNumberOfDomains(), 1);
  EXPECT_EQ(warnings.Size(), 0);
  Join(Sheet(100, 0, 20, 60), {}, {FaceAt(second, {170, 30, 1})});
  EXPECT_EQ(seams->GetNumberOfDomains(), 2);
  EXPECT_EQ(warnings.Size(), 1);                           // that face is elsewhere
}

// Flat sheets may overlap.
TEST_F(SheetJoint, JoinsOnlyWhatHoldsCoveredFaces)
{
  const ZELBody_var plate = Sheet(0, 0, 100, 60);
  Add(plate);
  Add(Sheet(110, 10, 30, 30));
  // The new sheet covers x = 100 to 120 and so overlaps the small one, which begins at 110. Only
  // the plate whose face is listed as covered is joined; the small sheet keeps its very domain.
  const ZELBody_var joined = Join(Sheet(100, 0, 20, 60), {FaceAt(plate, {50, 30, 0})});
  EXPECT_EQ(joined->GetNumberOfDomains(), 2);
  EXPECT_EQ(joined->GetDomain(1), part->GetDomain(2));
}

// They may overlap, as the legs of a sharp corner do.
TEST_F(SheetJoint, KeepsNewSheetsApart)
{
  Add(Sheet(0, 0, 100, 60));
  const ZELBody_var sheets = Sheet(100, 0, 20, 60);
  sheets->AddDomain(Sheet(118, 0, 30, 60)->GetDomain(1));
  const ZELBody_var joined = Join(sheets);
  ASSERT_EQ(joined->GetNumberOfDomains(), 2);
  // The plate of 100 and the first new sheet of 20 make 120 x 60 x 2. The other new sheet overlaps
  // that one from x = 118 to 120 and still remains a domain of its own.
  EXPECT_NEAR(Volume(joined->GetDomain(1)->GetShape()), 2 * 60 * 120, 1e-6);
  EXPECT_EQ(seams->GetNumberOfDomains(), 1);
}
