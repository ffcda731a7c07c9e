/*
 * Checks two operations on the skins of a part with two plates: copying it with one plate turned
 * over, and laying an edge on a skin. The fixture marks the skins and keeps the lower face of each
 * plate, by which the tests say which plate they mean. In the first test the journal written by
 * the copy leads both the turning and the checks from an old face to its new one.
 */
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/LayOn.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/TurnSkins.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <gtest/gtest.h>

namespace {

// Two sheets of 100 x 60 x 2 above each other; their lower skins are the first ones.
class Sheets : public testing::Test
{
protected:
  Sheets()
  {
    for (int number = 0; number < 2; ++number) {
      const ZELBody_var plate = factory->CreateBody(Plate{.thickness = 2});
      for (ZELCell* const face : CellsOf(plate, 2)) {
        // A point within the face tells the skins from the narrow sides, whose points lie between
        // z = 0 and 2 and which get no mark here.
        const ZELMathPoint inside = PointOf(face);
        if (inside.z == 0) SheetSkins::SetKind(face, ZELSmFirstSkin);
        if (inside.z == 2) SheetSkins::SetKind(face, ZELSmSecondSkin);
        if (inside.z == 0) lower[number] = ZELFace_var(face);
      }
      part->AddDomain(plate->GetDomain(1));
    }
  }

  ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  ZELBody_var part = factory->CreateBody();
  ZELFace_var lower[2];
};

}

TEST_F(Sheets, AreTurnedOverAsCopies)
{
  ZELHVTJournalList journal;
  ZELSHMBaseHVTTopOperators operators(factory, {});
  // Comes first, because the turning below needs both the copied body and the journal that ties
  // its faces to the old ones.
  ASSERT_EQ(operators.DuplicateBody(part, {lower[0].Get()}, journal), S_OK);
  ZELSHMManageReportBodyAttribute attributes;
  attributes.SetJournal(journal);
  attributes.SetOuputBody(operators.GetResult());
  attributes.SetInverseSkinMode(true);
  attributes.SetInverseCells({lower[0].Get()});
  EXPECT_EQ(attributes.Run(), 0);

  EXPECT_EQ(SheetSkins::GetKind(lower[0]), ZELSmFirstSkin);
  // The copy has a face of its own, so its mark can change while that of the original stays.
  const ZELCell_var turned(ZELMfJournalToolsBox::FindNewCell(journal, lower[0], 2));
  EXPECT_EQ(SheetSkins::GetKind(turned), ZELSmSecondSkin);
  EXPECT_NE(operators.GetResult()->GetDomain(1), part->GetDomain(1));
  EXPECT_EQ(operators.GetResult()->GetDomain(2), part->GetDomain(2));          // it holds none of the faces
}

TEST_F(Sheets, AreCutByEdgesOnlyWhereThoseLie)
{
  // Runs from x = 50 to 150, but the plate ends at 100: 50 mm of it can lie on the skin.
  const ZELBody_var wire = factory->CreateBody(BRepBuilderAPI_MakeEdge(gp_Pnt(50, 30, 0), gp_Pnt(150, 30, 0)).Shape());
  ZELBody_var skin;
  ZELSHMBaseBody(part).CreateBody({lower[0].Get()}, skin);
  const ZELShell_var shell(skin->GetDomain(1));
  const ZELListPtrZELCell edges = CellsOf(wire, 1);
  ZELSmLyingOnEdge lying(edges[1], lower[0], -1, shell);

  ZELSHMCuttingEdgeLyingOnOperator lay(factory, {});
  lay.SetBody(wire);
  lay.SetSupport(skin);
  // The list holds the address of a local object, which has to live until Run is over.
  lay.SetLyingOnEdges({&lying});
  EXPECT_EQ(lay.Run(), 0);
  ZELListPtrZELSmCuttingEdge cutting;
  lay.GetCuttingEdges(cutting);
  ASSERT_EQ(cutting.Size(), 1);
  // The list gives plain pointers; the test takes this one over and deletes it.
  const std::unique_ptr<ZELSmCuttingEdge> edge(cutting[1]);
  EXPECT_NEAR(ZELEdge_var(edge->GetEdge())->GetLength(), 50, 1e-6);
  // Side and shell come out as they were given with the lying edge.
  EXPECT_EQ(edge->GetSide(), -1);
  EXPECT_EQ(edge->GetShell(), shell.Get());
}
