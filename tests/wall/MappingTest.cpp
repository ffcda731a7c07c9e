/*
 * Runs the mapping operator twice on a folded wall, once for its shells and once for a wire taken
 * from an edge, and checks that area and length survive the way into the flat pattern. Both runs
 * name the second wall, not the one that is mapped, as their feature.
 */
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/MappingOperator.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "support/Measure.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>

// A feature knows the maps of the part on which it stands.
TEST(Mapping, BringsSkinsAndLinesOnThemIntoTheFlatPattern)
{
  SheetPart part;
  const ZELISpecObject_var wall = part.AddWall(Rectangle(100, 60), {.vertical = {0, 0, 1}});
  const ZELISpecObject_var next = part.AddWall(Rectangle(10, 10), {.origin = {0, 0, 200}});
  ASSERT_EQ(part.Update(), 0);
  const ZELBody_var folded = Folded(wall);
  const ZELGeoFactory_var factory = folded->GetFactory();

  const std::unique_ptr<ZELSHMMappingOperator> skins(ZELCreateSHMMappingOperator(factory, {}, folded));
  skins->SetKind(ZELSHMMappingOperator::Shells);
  skins->SetFeature(next);
  skins->Run();
  ASSERT_TRUE(skins->GetResult());
  EXPECT_NEAR(Area(skins->GetResult()->GetShape()), 2 * 6000, 1e-6);           // the sides have no maps
  ZELMathBox box, flat;
  skins->GetResult()->GetBoundingBox(box);
  Flat(wall)->GetBoundingBox(flat);
  // The two boxes may differ in the last digits, so the outer one is widened a little before the
  // comparison.
  flat.Inflate(1e-6);
  EXPECT_TRUE(flat.IsContaining(box));

  ZELListPtrZELCell edges;
  ZELListPtrZELCell faces = CellsOf(folded, 2);
  (*std::ranges::find(faces, ZELSmFirstSkin, SheetSkins::GetKind))->GetAllCells(edges, 1);
  const ZELBody_var line = factory->CreateBody(edges[1]->GetShape());
  const std::unique_ptr<ZELSHMMappingOperator> wires(ZELCreateSHMMappingOperator(factory, {}, line));
  wires->SetFeature(next);
  // The wire is a body of its own, so the folded body from which its edge was taken is named as
  // the reference.
  wires->SetReferenceBody(folded);
  wires->Run();
  ASSERT_TRUE(wires->GetResult());
  EXPECT_NEAR(Length(wires->GetResult()->GetShape()), Length(edges[1]->GetShape()), 1e-6);
}
