/*
 * Checks that references to faces and edges still find the right cells after the part has changed.
 * A test picks a cell in the result of one feature, changes sizes, order or joints, updates the
 * part and asks the reference again in the result of a chosen feature. Found cells are mostly
 * compared by the middle of their box along x, so the expected numbers follow from the dimensions
 * in each test. Results are kept for each feature and for the folded and flat views, and which one
 * is asked matters as much as the reference.
 */
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "geometry/HistoryRecorder.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfGNServices.h"
#include "mechanical/ZELMfProcReport.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtPart.h"
#include "support/BlockPart.h"
#include "support/Measure.h"
#include "support/SpecDocument.h"
#include <BRepAlgoAPI_Cut.hxx>
#include <BRepPrimAPI_MakeBox.hxx>
#include <gtest/gtest.h>
#include <sstream>

namespace {

ZELISpecObject_var ResultOf(const ZELISpecObject_var& feature, const char* view = ZELMfView::Folded)
{
  return ZELMfResult::ResultOf(feature, view);
}

// The middles of what a reference finds in a result, by x.
std::vector<double> FindIn(const ZELISpecObject_var& result, const ZELIMfBRep_var& reference)
{
  // The caller owns the returned list. A reference that finds nothing gives an empty vector, which
  // then differs from any expected place.
  const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(result));
  std::vector<double> middles;
  for (const ZELCell* const cell : *cells) {
    ZELMathBox box;
    ZELMathPoint low, high;
    cell->GetBoundingBox(box);
    box.GetLowHigh(low, high);
    // Rounds the middle to three decimals, so that places can be compared exactly: for 0 and 45,
    // 45 * 500 = 22500 and divided by 1000 this is 22.5.
    middles.push_back(std::round((low.x + high.x) * 500) / 1000);
  }
  // Makes the answer independent of the order in which cells are found.
  std::ranges::sort(middles);
  return middles;
}

// What a result tells of each of its cells, as numbers.
std::vector<unsigned long> AskAll(const ZELISpecObject_var& result)
{
  // Walks over all cells of the body and notes the cells they bound, their orientation, and for
  // each of their names the cells it leads to and its age. Order counts, so two answers are equal
  // only if the cells come in the same order too.
  const ZELIGeometricalElement_var element = result;
  const ZELBody_var body = element->GetBodyResult();
  ZELListPtrZELCell cells;
  body->GetAllCells(cells);
  std::vector<unsigned long> answers;
  const auto add = [&](const ZELListPtrZELCell& found) {
    for (const ZELCell* const cell : found) answers.push_back(cell->GetPersistentTag());
  };
  for (ZELCell* const cell : cells) {
    ZELListPtrZELCell bounded;
    ZELListPtrZELMfName names;
    short orientation = 0;
    cell->GetBoundedCells(body, bounded);
    element->GetScope()->GetNames(cell, names);
    body->GetOrientation(cell, orientation);
    add(bounded);
    // The 1 keeps an orientation of -1 from wrapping around in an unsigned number.
    answers.push_back(orientation + 1);
    for (const ZELMfName* const name : names) {
      ZELListPtrZELCell named;
      element->GetScope()->GetCells(name, named);
      add(named);
      answers.push_back(name->GetAge());
    }
  }
  return answers;
}

// The members are built in the order written here: the plate needs the part, and the sketch is
// read from the plate. SetUp then updates the part, so that each test can pick on a finished
// plate.
class Naming : public testing::Test
{
protected:
  BlockPart part;
  const ZELISpecObject_var plate = part.AddBlock(Rectangle(100, 60), 5);
  const ZELISpecObject_var sketch = ZELISpecAttrAccess_var(plate)->GetSpecObject(Key("Profile"));

  void SetUp() override { ASSERT_EQ(part.Update(), 0); }
};

using Places = std::vector<double>;

}

TEST_F(Naming, OfAFaceThatIsCutInTwo)
{
  const auto whole = PickFace(plate, {50, 30, 5});
  // The pad is centred on the face, so the groove runs from x = 45 to 55, and its width of 100
  // goes right across the plate. It leaves 0 to 45 and 55 to 100, with the middles 22.5 and 77.5.
  const auto groove = part.AddPad(PickFace(plate, {50, 30, 5}), {.length = 10, .width = 100, .height = 2, .joint = TestJoint::Cut});
  ASSERT_EQ(part.Update(), 0) << ErrorOf(groove);
  EXPECT_EQ(FindIn(ResultOf(groove), whole), (Places{22.5, 77.5}));
  // The plate's own result comes before the groove and must still show the uncut face.
  EXPECT_EQ(FindIn(ResultOf(plate), whole), Places{50});

  // These are picked after the cut and mean the left piece alone, whereas the earlier reference
  // means both pieces.
  const auto piece = PickFace(groove, {10, 30, 5}), edge = PickEdge(groove, {10, 0, 5});
  Rectangle(200, 60).Redraw(sketch);
  part.Update();
  // On a plate of 200 the groove moves with the middle of the face, to 95 to 105. The left piece
  // is then 0 to 95, with its middle at 47.5.
  EXPECT_EQ(FindIn(ResultOf(groove), piece), Places{47.5});
  EXPECT_EQ(FindIn(ResultOf(groove), edge), Places{47.5});
  EXPECT_EQ(FindIn(ResultOf(groove, ZELMfView::Flat), piece), Places{47.5});
}

TEST_F(Naming, OfWhatWasLeftOfAnEdge)
{
  // The notch takes x = 0 to 50 from the front edge and the groove 40 to 60, so just one piece is
  // left, 60 to 100, with its middle at 80.
  const auto notch = part.AddBlock(Rectangle(50, 10), 5, TestJoint::Cut, {.origin = {0, 0, 5}});
  const auto groove = part.AddBlock(Rectangle(20, 10), 5, TestJoint::Cut, {.origin = {40, 0, 5}});
  ASSERT_EQ(part.Update(), 0);
  const auto edge = PickEdge(groove, {80, 0, 5});
  // Now the groove alone cuts the edge and leaves 0 to 40 as well as 60 to 100. The reference was
  // taken when there was one piece, and it must not pick up the new one at 20.
  LifeCycleObject_var(notch)->remove(0);
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(FindIn(ResultOf(groove), edge), Places{80});   // the edge has a second piece now
}

// Results that are no longer used give up what they can find again.
TEST_F(Naming, OfAnEarlyResultCanBeAskedMuchLater)
{
  const auto groove = part.AddPad(PickFace(plate, {50, 30, 5}), {.length = 10, .width = 100, .height = 2, .joint = TestJoint::Cut});
  part.Update();
  const auto edge = PickEdge(groove, {10, 0, 5});
  const auto top = PickFace(plate, {50, 30, 5});
  const auto askEarly = [&] {
    return std::vector{AskAll(ResultOf(plate)), AskAll(ResultOf(groove)), AskAll(ResultOf(groove, ZELMfView::Flat))};
  };
  // Taken before the long chain of features. The same questions must give the same answers once
  // these results have long been out of use.
  const auto early = askEarly();
  ZELISpecObject_var last;
  // Fifteen blocks of 20, at x = 100 to 380, lengthen the plate to 400.
  for (double x = 100; x < 400; x += 20) last = part.AddBlock(Rectangle(20, 60), 5, TestJoint::Merged, {.origin = {x, 0, 0}});
  ASSERT_EQ(part.Update(), 0);
  std::stringstream saved;
  Folded(last)->GetFactory()->Save(saved);
  // The body of the groove is looked up in the saved data by its tag. The volume shows that it was
  // written in full, 30000 - 1200 = 28800, although later features have replaced it.
  const ZELBody_var loaded = ZELGeoFactory::Load(saved)->GetObjectFromTag(Folded(groove)->GetPersistentTag());
  ASSERT_TRUE(loaded);
  EXPECT_NEAR(ZELMeasure(loaded).volume, 100 * 60 * 5 - 10 * 60 * 2, 1e-6);
  EXPECT_EQ(askEarly(), early);
  EXPECT_EQ(FindIn(ResultOf(groove), edge), Places{22.5});

  Rectangle(80, 60).Redraw(sketch);
  ASSERT_EQ(part.Update(), 0);
  // With a plate of 80 the groove lies at 35 to 45, so the left piece of the edge is 0 to 35 with
  // its middle at 17.5. Going back to 100 has to restore 22.5.
  EXPECT_EQ(FindIn(ResultOf(groove), edge), Places{17.5});
  Rectangle(100, 60).Redraw(sketch);
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(FindIn(ResultOf(groove), edge), Places{22.5});

  // The groove parts the long face into 0 to 45 and 55 to 400, with the middles 22.5 and 227.5.
  // Once the groove is removed, 0 to 400 is one face with its middle at 200.
  EXPECT_EQ(FindIn(ResultOf(last), top), (Places{22.5, 227.5}));
  LifeCycleObject_var(groove)->remove(0);
  ASSERT_EQ(part.Update(), 0);
  EXPECT_EQ(FindIn(ResultOf(last), top), Places{200});
}

TEST_F(Naming, SurvivesAFeatureThatComesBefore)
{
  const auto top = PickFace(plate, {50, 30, 5});
  const auto tower = part.AddPad(PickFace(plate, {50, 30, 5}), {.length = 20, .width = 10, .height = 30});
  const auto tip = part.AddPad(PickFace(plate, {50, 0, 2.5}), {.length = 2, .width = 2, .height = 10});
  // Makes the plate the current feature, so that the bar is inserted right after it and before the
  // tower and the tip, which already hold references to the plate.
  ZELIPrtPart_var(part.GetPart())->SetCurrentFeature(plate);
  const auto bar = part.AddBlock(Rectangle(50, 60), 5, TestJoint::Merged, {.origin = {100, 0, 0}});
  const ZELIMechanicalTool_var tool = ZELIPrtPart_var(part.GetPart())->GetMainTool();
  ZELListValZELISpecObject_var features;
  tool->GetFeatures(features);
  EXPECT_EQ(features, (ZELListValZELISpecObject_var{plate, bar, tower, tip}));

  // The plate and bar give 45000, the tower 6000 and the tip 40. The total of 51040 shows that
  // both pads still stand on the part in full.
  constexpr double volume = 150 * 60 * 5 + 20 * 10 * 30 + 2 * 2 * 10;
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(FindIn(ResultOf(bar), top), Places{75});       // one face now
  EXPECT_NEAR(Volume(Folded(tip)->GetShape()), volume, 1e-6);

  const auto merged = PickFace(bar, {75, 30, 5});
  // The plate and the bar change places, and the plate now has the joint that merges faces. The
  // reference to the merged face has to survive although its two sources come in the other order.
  ZELISpecAttrAccess_var(plate)->SetInteger(Key("Joint"), static_cast<int>(TestJoint::Merged));
  tool->Insert(bar, {});
  EXPECT_EQ(part.Update(), 0) << ErrorOf(tower) << ErrorOf(tip);
  EXPECT_EQ(FindIn(ResultOf(tip), merged), Places{75});
  EXPECT_NEAR(Volume(Folded(tip)->GetShape()), volume, 1e-6);

  ZELISpecAttrAccess_var(plate)->SetInteger(Key("Joint"), static_cast<int>(TestJoint::Joined));
  EXPECT_EQ(part.Update(), 0);                             // the merged face has come apart
  // Apart again, the faces have their middles at 50 and 125; the reference is expected to settle
  // on the plate's.
  EXPECT_EQ(FindIn(ResultOf(tip), merged), Places{50});
}

TEST_F(Naming, FindsAFaceOfTheFinishedPartForAnEarlyFeature)
{
  const auto early = part.AddPad(PickFace(plate, {50, 30, 5}), {.length = 2, .width = 2, .height = 10});
  const auto last = part.AddBlock(Rectangle(20, 20), 5, TestJoint::Apart, {.origin = {200, 0, 0}});
  part.Update();

  // This is the plate's end face at x = 100, but picked in the result of the last feature, which
  // is built after the feature that is going to use it.
  const auto side = PickFace(last, {100, 30, 2.5});
  EXPECT_EQ(ZELISpecAttrAccess_var(early)->SetSpecObject(Key("Profile"), side), S_OK);
  // The link in the attribute does not make the reference part of the feature's own tree; this
  // adds it there.
  ZELIDescendants_var(early)->Append(side);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(early);
  ZELMathBox box;
  ZELMathPoint low, high;
  Folded(early)->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  // The pad now stands on the end face and reaches 10 beyond it, from 100 to 110.
  EXPECT_NEAR(high.x, 110, 1e-6);

  // The last block gets another height, which leaves the plate's end face as it was. The early
  // feature must not be built again merely because its reference was picked in that block's
  // result.
  const int builds = CountBuilds(early);
  SetHeight(last, 8);
  EXPECT_EQ(part.Update(), 0);
  EXPECT_EQ(CountBuilds(early), builds);
}

TEST_F(Naming, LeadsFromFoldedToFlat)
{
  // With this joint the faces stay separate in the folded view and merge in the flat one.
  const auto bar = part.AddBlock(Rectangle(50, 60), 5, TestJoint::MergedFlat, {.origin = {100, 0, 0}});
  ASSERT_EQ(part.Update(), 0);
  struct Case
  {
    ZELMathPoint folded;
    int dimension;
    double flat;                                           // the middle
  };
  // Both folded faces, picked at 50 and 125, lead to the same flat face from 0 to 150, whose
  // middle is 75. The end face and its upper edge lie at x = 0 in both views. The first case names
  // its type so that the others can be bare braces.
  for (const auto& [point, dimension, flat] : {Case{{50, 30, 5}, 2, 75}, {{125, 30, 5}, 2, 75}, {{0, 30, 2.5}, 2, 0}, {{0, 30, 5}, 1, 0}}) {
    const ZELIMfBRep_var picked = dimension == 2 ? PickFace(bar, point) : PickEdge(bar, point);
    const std::unique_ptr<ZELListPtrZELCell> cells(picked->GetCells(ResultOf(bar)));
    ASSERT_EQ(cells->Size(), 1);
    ZELListPtrZELCell found;
    // The way through the label and the way through the reference must agree, so both are tried on
    // the same cell.
    EXPECT_EQ(ZELMfBRepServices::GetCellsOfSameLabel((*cells)[1], ResultOf(bar), ResultOf(bar, ZELMfView::Flat), found), S_OK);
    EXPECT_EQ(found.Size(), 1);
    EXPECT_EQ(FindIn(ResultOf(bar, ZELMfView::Flat), picked), Places{flat});
  }
}

TEST_F(Naming, TellsWhatBecameOfADrawnLine)
{
  ZELMfScope *drawn = nullptr, *built = nullptr;
  ASSERT_EQ(ZELMfGNServices::GetScope(sketch, drawn), S_OK);
  ASSERT_EQ(ZELMfGNServices::GetScope(ResultOf(plate), built), S_OK);
  ZELListPtrZELCell faces;
  const ZELListPtrZELCell lines = CellsOf(ZELIGeometricalElement_var(sketch)->GetBodyResult(), 1);
  ZELListPtrZELMfName line, descendants, ancestors;
  drawn->GetNames(lines[1], line);
  ASSERT_EQ(line.Size(), 1);
  ZELUnicodeString label;
  line[1]->GetLabel(label);
  // The label is the name of the sketch, a dot, and the number of the sketch.
  EXPECT_EQ(label, ZELSpecNameOf(sketch) + "." + std::to_string(ZELMfGetDiezele(sketch)));

  // Goes forward from the drawn line to the names it has in the built scope. Only the faces among
  // their cells are counted; edges and points are passed over.
  EXPECT_EQ(ZELMfGNServices::UnGroup(line[1], built, 1, descendants), S_OK);
  for (ZELMfName* const name : descendants) {
    ZELListPtrZELCell cells;
    ZELMfGNServices::GetAssociatedObject(name, built, cells);
    for (ZELCell* const cell : cells)
      if (cell->GetDimension() == 2) faces.Append(cell);
    ZELMfGNServices::GetAncestors(name, drawn, 3, ancestors);
  }
  EXPECT_EQ(faces.Size(), 3);                              // the side over the line, and both skins whose outline it belongs to
  EXPECT_TRUE(ancestors.Locate(line[1]));
}

TEST_F(Naming, LetsAReferenceAnswerForItsCell)
{
  const auto tower = part.AddPad(PickFace(plate, {50, 30, 5}), {.length = 20, .width = 10, .height = 30});
  part.Update();
  const ZELIMfBRep_var edge = PickEdge(tower, {50, 0, 5});
  // The edge was picked in the tower's result but was made by the plate. The feature is the maker,
  // and the support is the result in which it was picked.
  EXPECT_EQ(edge->GetFeature(), plate);
  EXPECT_EQ(edge->GetSupport(), ResultOf(tower));
  EXPECT_TRUE(ZELIMfMonoDimResult_var(edge));
  EXPECT_FALSE(ZELIMfWireRedge_var(edge));
  EXPECT_NEAR(Length(edge->GetBody()->GetShape()), 100, 1e-6);
  // Asking twice must give the same body, not a new one each time.
  EXPECT_EQ(edge->GetBody(), edge->GetBody());

  // An edge lies between two faces. With the number 2 just the second is returned, and it has to
  // be the one at place 2 of the full list.
  const std::unique_ptr<ZELListPtrZELIRSur> both(edge->GetSupportSurfaces()), second(edge->GetSupportSurfaces({}, 2));
  ASSERT_EQ(both->Size(), 2);
  ASSERT_EQ(second->Size(), 1);
  ZELListPtrZELFace face, same;
  (*both)[2]->GetFaces(face);
  (*second)[1]->GetFaces(same);
  EXPECT_EQ(face, same);

  const ZELIBRepAccess_var top = ZELBRepDecodeCellInBody(face[1], Folded(tower));
  EXPECT_EQ(top->GetElement(), ResultOf(tower));
  EXPECT_EQ(top->GetFeature(), plate);
  // A face of the solid is not found in the sketch, and the answer is null.
  EXPECT_FALSE(ZELBRepDecode(face[1], sketch));

  const ZELCell_var drawn = ZELIGeometricalElement_var(sketch)->GetBodyResult()->GetDomain(1)->GetCell(1);
  const ZELISpecObject_var line = ZELIFeaturize_var(ZELBRepDecode(drawn, sketch))->Featurize(MfPermanentBody);
  EXPECT_TRUE(ZELIMfWireRedge_var(line)->IsSolvable());
  // A reference that stands for a line cannot be made to stand for a face instead.
  EXPECT_EQ(ZELIMfBRep_var(line)->ReFeaturize(top, {}, 0), E_FAIL);            // a face

  // Called on a feature this leaves it in its container; called on a reference it takes the
  // reference out, and from then on it can no longer be solved.
  ZELGmoUtilitiesServices::RemoveBRep(tower);
  ZELGmoUtilitiesServices::RemoveBRep(edge);
  EXPECT_TRUE(tower->GetFeatContainer());
  EXPECT_FALSE(ZELISpecObject_var(edge)->GetFeatContainer());
  EXPECT_FALSE(edge->IsSolvable());
}

// Operators of sheets report changed faces as made from others. A face that is gone otherwise lives on in them.
TEST_F(Naming, PassesToWhatAFaceHasBecome)
{
  const auto top = PickFace(plate, {50, 30, 5}), side = PickFace(plate, {0, 30, 2.5});
  const auto& shape = Folded(plate)->GetShape();
  const ZELGeoFactory_var factory = ZELIPrtContainer_var(part.GetContainer())->GetGeometricContainer();
  auto journal = std::make_unique<ZELHVTJournalList>();
  HistoryRecorder recorder(factory, *journal);
  // The box goes 1 beyond the plate on three sides and above, so that none of these faces
  // coincide. It cuts a step 1 deep from x = 80 to the end.
  const TopoDS_Shape corner = BRepPrimAPI_MakeBox(gp_Pnt(80, -1, 4), gp_Pnt(101, 61, 6)).Shape();
  // Both shapes are made known to the recorder before the operation is recorded, and the journal
  // is finished with the final body before it is handed on.
  recorder.Input(shape);
  recorder.Input(corner);
  BRepAlgoAPI_Cut cut(shape, corner);
  recorder.Record(cut);
  const ZELBody_var body = factory->CreateBody(cut.Shape());
  recorder.Finish(body);
  for (ZELHVTJournalItem* item = journal->Next(nullptr); item; item = journal->Next(item))
    if (item->GetLastObjs().Size() > 0) item->ChangeType(ZELHVTJournalItem::Creation);

  const auto result = ZELIMechanicalRootFactory_var(part.GetContainer())->CreateSet("Cut", {});
  const ZELIMfProcReport_var report = result;
  report->CreateProcReport(nullptr, {ResultOf(plate)}, {}, 0, {});
  // The report takes over the journal here. The recorder refers to the same journal, so its work
  // must be done by now.
  report->TakeJournal(journal.release());
  EXPECT_EQ(report->StoreBody(body, 0, 0, {}), S_OK);
  report->Close();
  // What is left of the upper face runs from 0 to 80, with its middle at 40. The side at x = 0 is
  // not touched by the box.
  EXPECT_EQ(FindIn(result, top), Places{40});
  EXPECT_EQ(FindIn(result, side), Places{0});
}

TEST(NamedCells, OutliveTheirPart)
{
  // Declared outside the block, so that the handle lives longer than the part. The body must still
  // be whole when the document around it has gone.
  ZELBody_var body;
  {
    BlockPart part;
    const auto plate = part.AddBlock(Rectangle(100, 60), 5);
    part.Update();
    body = Folded(plate);
  }
  EXPECT_NEAR(ZELMeasure(body).volume, 100 * 60 * 5, 1e-6);
}
