/*
 * Runs the extrusion operator directly on profile bodies taken from sketches and checks volumes,
 * positioning data, the naming of cells, error texts and the replay of a record. The fixture hands
 * out a configured operator and keeps the profile body it works on, so cells for further settings
 * are looked up after the operator is made and before it runs. Unless a test overrides them, the
 * expected numbers follow from a thickness of 2, an inner bend radius of 3 and a depth of 20 + 40
 * = 60.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "extrusion/ExtrusionPart.h"
#include "geometry/ZELHVTRecorder.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal/ModelTools.h"
#include "support/Measure.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <memory>
#include <set>

namespace {

class ExtrusionOperator : public testing::Test
{
protected:
  // Each call replaces the shared profile, so cells found for an earlier operator do not belong to
  // the next one. Both lengths count outwards from the sketch plane: the sheet reaches from z =
  // -20 to z = 40. Material 1 puts it on the right of the profile, -1 on the left.
  std::unique_ptr<ZELJovExtrusionOperator> Extrude(const Drawing& drawing, short material = 1)
  {
    const ZELISpecObject_var sketch = part.AddSketch(drawing);
    sketch->Update();
    ZELSmModelTools::GetBodyFromSpec(sketch, profile);
    std::unique_ptr<ZELJovExtrusionOperator> extrusion(ZELCreateJovExtrusionOperator(profile->GetFactory(), {}, profile));
    extrusion->SetThickness(2);
    extrusion->SetBendRadius(3, true);
    extrusion->SetStartLength(20);
    extrusion->SetEndLength(40);
    extrusion->SetExtrusionDirection({0, 0, 1});
    extrusion->SetOrientations(material, 1);
    return extrusion;
  }

  // Takes the nearest cell, so a rough place is enough: (43.5, 1.5) finds the arc whose middle is
  // (43.54, 1.46). The profile needs at least one cell of the dimension.
  ZELCell* CellAt(const ZELMathPoint& place, int dimension) const
  {
    ZELListPtrZELCell cells = CellsOf(profile, dimension);
    const auto distance = [&](ZELCell* cell) { return PointOf(cell).DistanceTo(place); };
    return *std::ranges::min_element(cells, {}, distance);
  }

  SheetPart part;
  ZELBody_var profile;
};

double RadiusOf(ZELIn<ZELCell> face)
{
  return ZELSmRevolFace(ZELFace_var(face.Get())).GetMinusRadius();
}

ZELUnicodeString FailureOf(ZELJovExtrusionOperator& extrusion)
{
  try {
    extrusion.Run();
    return "";
  }
  catch (const ZELError_var& error) {
    return error->GetNLSDiagnostic();
  }
}

}

TEST_F(ExtrusionOperator, GivesASheetWithBends)
{
  // Hook on side 1, measured along the middle of the sheet: 40, the arc at radius 6 (9.425), 20 -
  // 3, the bend at radius 4 (6.283) and 30 - 3 make 99.708, times 2 * 60. On side -1 the arc runs
  // at radius 4 and the corner takes 5 from each line. Zed turns once each way, so its two sides
  // give the same volume.
  const struct
  {
    Drawing drawing;
    short material;
    double volume;
  } cases[] = {{Hook(), 1, 11964.956}, {Hook(), -1, 11107.964}, {Zed(), 1, 12787.964}, {Zed(), -1, 12787.964}};
  for (const auto& [drawing, material, volume] : cases)
    for (const short direction : {1, -1}) {
      const auto extrusion = Extrude(drawing, material);
      extrusion->SetOrientations(material, direction);
      extrusion->SetPreviewMode();
      ASSERT_EQ(extrusion->Run(), 0);
      EXPECT_NEAR(ZELMeasure(extrusion->GetResult()).volume, volume, 1e-3);
      EXPECT_TRUE(IsValid(extrusion->GetResult()->GetShape()));
    }
}

TEST_F(ExtrusionOperator, TellsWhereTheSkinStaysAndWhichBendsHaveValues)
{
  const auto extrusion = Extrude(Hook());
  extrusion->SetFixedTopology(ZELCell_var(CellAt({15, 25, 0}, 0)));
  // An arc, a sharp corner and the smooth join of line and arc; cells and values are paired by
  // position.
  extrusion->SetCellsForKFactor({CellAt({43.5, 1.5, 0}, 1), CellAt({45, 25, 0}, 0), CellAt({40, 0, 0}, 0)}, {0.3, 0.42, 0.5});
  extrusion->SetContext(2);
  ASSERT_EQ(extrusion->Run(), 0);

  auto* const positioning = dynamic_cast<ZELJovExtrusionPositioningAttribute*>(
    extrusion->GetResult()->GetAttribute(ZELJovExtrusionPositioningAttribute::GetId()));
  ASSERT_TRUE(positioning);
  ZELListPtrZELCell faces, edges, bends, arcs;
  ZELRawColldouble values;
  positioning->GetPositioning(faces, edges);
  ASSERT_EQ(faces.Size(), 1);
  // These lists count from 1. Half the thickness moves the free end from y = 25 to 26, and z = 10
  // is halfway between -20 and 40.
  const ZELMathPoint point = PointOf(edges[1]);                               // in the middle of the sheet
  EXPECT_NEAR(point.DistanceTo({15, 26, 10}), 0, 1e-9);

  positioning->GetFacesForKFactor(bends, values);
  EXPECT_EQ(values, ZELRawColldouble({0.3, 0.42, 0.5}));
  // Radii on the middle surface: 5 + 1 for the drawn arc, 3 + 1 for the bend made at the corner.
  EXPECT_NEAR(RadiusOf(bends[1]), 6, 1e-9);
  EXPECT_NEAR(RadiusOf(bends[2]), 4, 1e-9);
  EXPECT_FALSE(bends[3]);                                  // the profile is smooth there
  // Only the arc drawn in the profile is expected here, not the bend made at the corner.
  positioning->GetNonPlanarFaces(arcs);
  EXPECT_EQ(arcs, ZELListPtrZELCell({bends[1]}));
}

TEST_F(ExtrusionOperator, NamesEachCellByItsLineAndItsSide)
{
  const auto extrusion = Extrude(Zed());
  ASSERT_EQ(extrusion->Run(), 0);
  ZELListPtrZELCell followed;
  ZELMfJournalToolsBox::GetFollowedCells(extrusion->GetResult(), followed);
  // Three flat parts and two bends are 5 faces; the outline of that strip has 5 edges at the
  // start, 5 at the end and one at each free end.
  EXPECT_EQ(followed.Size(), 5 + 12);
  std::set<std::tuple<short, std::vector<ZELGeometry*>, int>> origins;
  for (ZELCell* const cell : followed) {
    ZELListPtrZELHVTJournalItem reports;
    extrusion->GetJournal()->SearchReportsAbout(cell, reports);
    ASSERT_EQ(reports.Size(), 1);
    const ZELListPtrZELGeometry& parents = reports[1]->GetFirstObjs();
    const auto info = reports[1]->GetAssociatedInfo();
    // The edges of one line at the start and at the end share dimension and parent, so the number
    // has to tell them apart. Equal keys would collapse in the set and bring its size below 17.
    origins.insert({cell->GetDimension(), {parents.begin(), parents.end()}, info ? info->GetNumber() : 0});
    for (ZELGeometry* const parent : parents) EXPECT_TRUE(ZELCell_var(parent)->IsIn(profile));
  }
  EXPECT_EQ(origins.size(), 17u);
}

TEST_F(ExtrusionOperator, SaysWhatDoesNotFit)
{
  const auto fold = [&](double flange, double radius) {
    const auto extrusion = Extrude(Polyline({{0, 0}, {40, 0}, {40, 30}, {40 - flange, 30}}));
    extrusion->SetBendRadius(radius, true);
    return FailureOf(*extrusion);
  };
  // At a right angle the bend takes its radius, 20, from each line, but the last line has only 15.
  EXPECT_EQ(fold(15, 20), "At the corner (40, 30, 0) there is no room for a bend of radius 20: "
                          "make the lines beside it longer, or the radius smaller.");
  // An arc of 1 mm between two corners.
  const auto lost = Extrude(Drawing({Drawing::Line{{0, 0}, {40, 0}}, Drawing::Arc{{40, 3}, 3, -90, -70}, Drawing::Line{{41.02606, 0.18092}, {41.02606, 30}}}));
  // The arc leaves a turn of 70 degrees, so the bend needs about 3 * tan(35°) = 2.1 on either
  // side, more than the arc is long.
  EXPECT_TRUE(FailureOf(*lost).starts_with("At the corner (41.0261, "));
  const auto narrow = Extrude(Drawing({Drawing::Line{{0, 0}, {40, 0}}, Drawing::Arc{{40, 1}, 1, -90, 0}, Drawing::Line{{41, 1}, {41, 20}}}), -1);
  // On side -1 the sheet lies inside an arc of radius 1, which cannot hold a thickness of 2; the
  // message names the middle of the arc.
  EXPECT_TRUE(FailureOf(*narrow).starts_with("The profile is too narrow at (40.7071, 0.292893, 0) for a sheet of 2 mm"));
  const auto empty = Extrude(Zed());
  // The start already lies at z = -20, so this end coincides with it.
  empty->SetEndLength(-20);
  EXPECT_EQ(FailureOf(*empty), "Its start and its end leave nothing between them: choose another length or element.");
}

TEST_F(ExtrusionOperator, IsReplayedFromItsRecord)
{
  const TemporaryFolder folder;
  const ZELUnicodeString path = folder.GetPath() / "extrusion";
  {
    // Made before the operator and destroyed with this scope, so that recording is over when the
    // replay begins.
    const ZELHVTRecorder recorder(path);
    const auto extrusion = Extrude(Zed());
    // The radius listed for one corner takes the place of the general radius of 3, which leaves
    // the other corner sharp.
    extrusion->SetRadiiData({CellAt({40, 30, 0}, 0)}, {5});
    extrusion->SetPreviewMode();
    ASSERT_EQ(extrusion->Run(), 0);
  }
  ZELUnicodeString message;
  for (int position = 1;; ++position) {
    // Declared before the operator, so that it is destroyed after it.
    ZELGeoFactory_var factory;
    const std::unique_ptr<ZELTopOperator> recorded(ZELHVTRecorder::Replay(path, position, factory, message));
    // Also ends the loop: a position that yields no operator fails the test with the message.
    // Operators of other kinds are skipped without being run.
    ASSERT_TRUE(recorded) << message;
    if (recorded->GetOperatorId() != "ZELJovExtrusionOperator") continue;
    ASSERT_EQ(recorded->Run(), 0);
    // Only the second corner is rounded: the sheet is as long as its middle, the first corner as long as without a bend.
    EXPECT_NEAR(ZELMeasure(recorded->GetResult()).volume, 60 * 2 * (110 - 2 * 6 + 6 * ZELPI / 2), 1e-3);
    return;
  }
}
