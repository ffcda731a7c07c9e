/*
 * Checks how lines become one closed outline and what reversing does to a wire. The fixture makes
 * each line as a body of its own with a factory shared within the test; the tests then follow
 * edges and vertices from these bodies into the results.
 */
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/WireFromWires.h"
#include <gtest/gtest.h>

namespace {

class Outline : public testing::Test
{
protected:
  ZELBody* Line(const ZELMathPoint& start, const ZELMathPoint& end)
  {
    const std::unique_ptr<ZELTopOperator> line(ZELCreateTopLine(factory, {}, start, end));
    line->Run();
    return line->GetResult().Get();
  }

  ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
};

}

TEST_F(Outline, IsCutFromLinesThatCross)
{
  // The lines at y = 0, x = 40, y = 30 and x = 0 enclose 40 x 30, hence a length of 140. What
  // stands out beyond the crossings must be gone.
  ZELBody* const lower = Line({-500, 0, 0}, {500, 0, 0});
  const ZELListPtrZELBody lines{lower, Line({40, 300, 0}, {40, -300, 0}), Line({-500, 30, 0}, {500, 30, 0}), Line({0, -300, 0}, {0, 300, 0})};
  const std::unique_ptr<ZELTopOperator> join(ZELSmCreateWireFromListOfWiresOperator(factory, {}, lines));
  join->Run();
  const ZELBody_var outline = join->GetResult();
  ASSERT_TRUE(outline && outline->GetNumberOfDomains() == 1);
  const ZELWire_var wire = outline->GetDomain(1);
  EXPECT_TRUE(wire->IsClosed());
  ASSERT_EQ(wire->GetNumberOfEdges(), 4);
  double length = 0;
  for (int position = 1; position <= 4; ++position) length += wire->GetEdge(position)->GetLength();
  EXPECT_NEAR(length, 140, 1e-9);

  // The long line has one edge, and its only last image has to be a side of the outline.
  const ZELListPtrZELCell edges = CellsOf(lower, 1);
  ZELListPtrZELGeometry images;
  join->GetJournal()->FindLasts(edges[1], 0, images);
  EXPECT_TRUE(images.Size() == 1 && outline->IsCellIn(ZELCell_var(images[1])));

  // Three parallel lines never cross, so no outline can be closed.
  const std::unique_ptr<ZELTopOperator> open(ZELSmCreateWireFromListOfWiresOperator(factory, {}, {lower, Line({0, 1, 0}, {9, 1, 0}), lines[2]}));
  EXPECT_THROW(open->Run(), ZELError_var);
}

// The ends are compared as vertices and not by position: the reversed body has to use the same
// two, in exchanged order.
TEST_F(Outline, TurnsRoundWithItsBody)
{
  const ZELBody_var line(Line({0, 0, 0}, {10, 0, 0}));
  ZELBody_var turned;
  ASSERT_EQ(ZELSHMBaseBody(line).CreateReversedBody(turned), S_OK);
  ZELVertex_var first, last, before, after;
  ZELWire_var(line->GetDomain(1))->GetExtremities(first, last);
  ZELWire_var(turned->GetDomain(1))->GetExtremities(before, after);
  EXPECT_EQ(before, last);
  EXPECT_EQ(after, first);
}
