/*
 * Checks that the journal of an operator accounts for its result. ExpectReported gathers the
 * inputs with their cells, counts how many reports end at each object and compares these counts
 * with the cells of the result. RunAndCheck owns the operator, runs it and adds a check of
 * validity.
 */
#include "support/Reports.h"
#include "support/Measure.h"
#include <gtest/gtest.h>
#include <unordered_set>

using Objects = std::unordered_set<const ZELGeometry*>;

static Objects WithCells(const ZELListPtrZELGeometry& inputs)
{
  Objects objects(inputs.begin(), inputs.end());
  for (ZELGeometry* const input : inputs) {
    ZELListPtrZELCell cells;
    if (const auto body = dynamic_cast<ZELBody*>(input)) body->GetAllCells(cells);
    objects.insert(cells.begin(), cells.end());
  }
  return objects;
}

void ExpectReported(const ZELHVTJournalList& journal, const ZELListPtrZELGeometry& inputs, ZELIn<ZELBody> result)
{
  ASSERT_TRUE(result) << "there is no result";
  const Objects originals = WithCells(inputs);

  std::unordered_map<const ZELGeometry*, int> reports;
  for (auto item = journal.Next(nullptr); item; item = journal.Next(item)) {
    for (const ZELGeometry* const last : item->GetLastObjs()) ++reports[last];
    for (const ZELGeometry* const first : item->GetFirstObjs())
      EXPECT_TRUE(originals.contains(first)) << "a report of type " << item->GetType() << " starts from no cell of the inputs";
  }

  ZELListPtrZELCell cells;
  result->GetAllCells(cells);
  for (ZELCell* const cell : cells) {
    if (cell->GetDimension() == 3) continue;               // names are those of faces, edges and vertices
    ZELMathPoint place = PointOf(cell);
    // A cell taken over from the inputs may have no report or one: 2 reports are compared with 1
    // and fail. A new cell needs exactly one, and a cell that no report names counts as 0.
    const int expected = originals.contains(cell) ? std::min(reports[cell], 1) : 1;
    EXPECT_EQ(reports[cell], expected) << "reports of the cell of dimension " << cell->GetDimension() << " at (" << place.x << ", "
                                       << place.y << ", " << place.z << ")";
  }
}

ZELBody_var RunAndCheck(ZELTopOperator* created, const ZELListPtrZELGeometry& inputs)
{
  const std::unique_ptr<ZELTopOperator> modeler(created);
  if (!modeler) return nullptr;
  modeler->Run();
  const ZELBody_var result = modeler->GetResult();
  // The status of the run is not looked at: a missing result is what tells the caller of a
  // failure.
  if (!result) return nullptr;
  EXPECT_TRUE(IsValid(result->GetShape()));
  ExpectReported(*modeler->GetJournal(), inputs, result);
  return result;
}
