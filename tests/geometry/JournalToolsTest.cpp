/*
 * Checks the helpers that choose which cells of a body to report, follow cells through a journal
 * and strip reports or infos from it. The second test builds one small journal by CreateOrder and
 * passes it through the helpers in turn, so each step depends on those before it.
 */
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <gtest/gtest.h>

namespace {

using Tools = ZELMfJournalToolsBox;

class JournalToolsTest : public testing::Test
{
protected:
  ZELBody_var Skin() { return factory.CreateBody(Plate{.length = 30, .width = 20, .holes = {RoundHole(10, 10, 3)}}); }

  ZELGeoFactory factory;
  ZELHVTJournalList journal;
};

TEST_F(JournalToolsTest, CellsToReportAreThoseThatNoOtherNames)
{
  const TopoDS_Shape path = BRepBuilderAPI_MakePolygon(gp_Pnt(0, 0, 0), gp_Pnt(1, 0, 0), gp_Pnt(1, 1, 0)).Wire();
  // A cell counts if no larger cell is enough to name it. The edges of the box lie between two
  // faces and drop out; the skin keeps its four outer edges and that of the hole; the wire keeps
  // its end vertices but not the one in the middle.
  const struct
  {
    ZELBody_var body;
    int faces, edges, vertices;
  } cases[] = {
    {factory.CreateBody(Plate{.length = 30, .width = 20, .thickness = 2}), 6, 0, 0},
    {Skin(), 1, 5, 0},
    {factory.CreateBody(path), 0, 2, 2},
  };
  for (const auto& [body, faces, edges, vertices] : cases) {
    ZELListPtrZELCell followed;
    EXPECT_EQ(Tools::GetFollowedCells(body, followed), S_OK);
    int counts[3] = {};
    for (const ZELCell* const cell : followed) ++counts[cell->GetDimension()];
    EXPECT_EQ(counts[2], faces);
    EXPECT_EQ(counts[1], edges);
    EXPECT_EQ(counts[0], vertices);
  }
}

TEST_F(JournalToolsTest, FollowsCellsAndCleansReports)
{
  const ZELBody_var profile = Skin(), first = Skin(), result = Skin();
  ZELCell *const edge = CellsOf(profile, 1)[1], *const trimmed = CellsOf(first, 1)[1];
  ZELCell *const face = CellsOf(result, 2)[1], *const border = CellsOf(result, 1)[1];
  // The edge becomes trimmed, which yields both a face and a border. As a mere step in between,
  // trimmed must not turn up among the children or parents.
  Tools::CreateOrder(journal, {edge}, {trimmed}, 23, 0, 0);
  Tools::CreateOrder(journal, {trimmed}, {face}, 21, 1, 5);
  Tools::CreateOrder(journal, {trimmed}, {border}, 23, 0, 0);

  ZELListPtrZELCell children, parents;
  Tools::FindChildren(journal, edge, children);
  Tools::FindParents(journal, face, parents, 1);
  EXPECT_EQ(children, (ZELListPtrZELCell{face, border}));
  EXPECT_EQ(parents, ZELListPtrZELCell{edge});
  EXPECT_EQ(Tools::FindNewCell(journal, edge, 1), border);
  EXPECT_EQ(Tools::FindNewCell(journal, edge, 2), nullptr);

  // Copied before the journal is stripped and emptied, so the last check still has reports to work
  // on.
  const std::unique_ptr<ZELHVTJournalList> copy(Tools::DuplicateJournal(journal));
  Tools::RemoveInfosForSpecifiedCells(journal, {border});
  journal.Tass();
  // Naming border leaves the info alone, since it belongs to the report about face.
  ASSERT_TRUE(journal.Next(nullptr)->GetAssociatedInfo());
  Tools::RemoveInfosForSpecifiedCells(journal, {face});
  EXPECT_FALSE(journal.Next(nullptr)->GetAssociatedInfo());

  Tools::CleanUselessOrders(journal, first);               // it has no cell of the result
  EXPECT_EQ(journal.Next(nullptr), nullptr);
  Tools::CleanUselessOrders(*copy, result);
  EXPECT_EQ(copy->Next(nullptr)->GetLastObjs(), ZELListPtrZELGeometry{face});
}

}
