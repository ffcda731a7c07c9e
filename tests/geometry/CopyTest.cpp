/*
 * Moves, duplicates and re-surfaces a flat plate with a hole, and checks which cells are new and
 * which are kept. Originals and images live in the fixture's one factory, so identity tells a
 * shared cell from a copied one. A ZELTransfoManager first takes its inputs through Add, then
 * runs, and after that ReadImage gives the image of an input.
 */
#include "geometry/NoteAttribute.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELTransfoManager.h"
#include "support/Measure.h"
#include "support/Plate.h"
#include "support/Reports.h"
#include <gtest/gtest.h>

namespace {

class CopyTest : public testing::Test
{
protected:
  ZELGeoFactory factory;
  // Built with the factory, so it has to be declared after it.
  ZELBody_var plate = factory.CreateBody(Plate{.length = 100, .width = 60, .holes = {RoundHole(30, 30, 10)}});
};

TEST_F(CopyTest, MovedBodyKeepsSizeAndAttributesAndIsReported)
{
  plate->PutAttribute(NoteAttribute::Create("base"));
  // A quarter turn about the z axis, which exchanges the sizes 100 and 60.
  const ZELMathTransformation quarterTurn(ZELPIBY2, ZELMathLine({}, ZELMathVector(0, 0, 1)));
  ZELDynTransformation* const move = ZELCreateDynTransformation(factory, {}, plate);
  move->SetTransformation(quarterTurn);
  const ZELBody_var moved = RunAndCheck(move, {plate.Get()});
  EXPECT_EQ(NoteAttribute::On(moved), "base");
  const ZELMeasure measure(moved), original(plate);
  EXPECT_NEAR(measure.area, original.area, 1e-9);
  EXPECT_LT((measure.size - ZELMathVector(60, 100, 0)).Norm(), 1e-6);
  EXPECT_LT((original.size - ZELMathVector(100, 60, 0)).Norm(), 1e-6);
}

TEST_F(CopyTest, FaceIsPutOnAnotherSurfaceWithItsOwnEdges)
{
  const ZELListPtrZELCell faces = CellsOf(plate, 2);
  const ZELListPtrZELCell edges = CellsOf(plate, 1);
  const auto face = static_cast<ZELFace*>(faces[1]);
  short before = 0;
  plate->GetOrientation(face, before);

  // In the same place, but looking the other way.
  ZELMathVector normal = ZELPlane_var(face->GetSurface())->GetMathPlane().GetNormal();
  const ZELPlane_var opposite = factory.CreatePlane({{10, 0, 0}, -normal});
  ZELTransfoManager replacement({}, factory, ZELTransfoManager::ReplacesSurfaces);
  replacement.Add(plate);
  // The manager needs both: the body to rebuild and the pair of old and new surface.
  replacement.Add(face->GetSurface(), opposite);
  EXPECT_EQ(replacement.Run(), 0);

  const ZELBody_var image = replacement.ReadImage(plate);
  ASSERT_TRUE(image);
  EXPECT_TRUE(IsValid(image->GetShape()));
  EXPECT_NEAR(ZELMeasure(image).area, 100 * 60 - ZELPI * 100, 1e-6);
  // The image keeps the very edges of the plate; just the face is new.
  for (ZELCell* const edge : edges) EXPECT_TRUE(image->IsCellIn(edge));
  const ZELFace_var newFace = replacement.ReadImage(face);
  EXPECT_EQ(newFace->GetSurface(), opposite);
  short after = 0;
  image->GetOrientation(newFace, after);
  // The new surface has the opposite normal, so the sign has to change as well for their product,
  // the side of the matter, to stay the same.
  EXPECT_EQ(after, -before) << "the matter has changed sides";

  ZELHVTJournalList journal;
  replacement.WriteReport(plate, journal);
  ExpectReported(journal, {plate.Get()}, image);
}

TEST_F(CopyTest, SurfacesCurvesAndPointsAreMovedAlone)
{
  const ZELGeometry_var originals[] = {factory.CreatePlane({}), factory.CreateLine({0, 0, 0}, {4, 0, 0}),
                                       factory.CreateCartesianPoint({1, 0, 0})};
  ZELTransfoManager mover(ZELMathVector(0, 0, 5), factory, ZELTransfoManager::MovesGeometry);
  for (const ZELGeometry_var& original : originals) mover.Add(original);
  mover.Run();
  EXPECT_EQ(ZELPlane_var(mover.ReadImage(originals[0]))->GetMathPlane().GetOrigin().z, 5);
  EXPECT_EQ(ZELLine_var(mover.ReadImage(originals[1]))->GetOrigin().z, 5);
  // The move shifts the line's origin and leaves its limits alone, so it still ends at 4.
  EXPECT_EQ(ZELLine_var(mover.ReadImage(originals[1]))->GetLimits().GetHigh(), 4);
  EXPECT_EQ(ZELPoint_var(mover.ReadImage(originals[2]))->GetMathPoint().z, 5);
  // The plate wasn't added, so it has no image.
  EXPECT_FALSE(mover.ReadImage(plate));
}

TEST_F(CopyTest, DuplicateCanBeTurnedOverAndKeepsItsCells)
{
  const std::unique_ptr<ZELSmartBodyDuplicator> duplicator(factory.CreateDuplicator(plate, {}));
  duplicator->Run();
  const ZELBody_var copy = duplicator->GetResult();
  const ZELDomain_var skin = duplicator->GetImage(plate->GetDomain(1));
  EXPECT_EQ(skin, copy->GetDomain(1));
  // This succeeds because the copy has a domain of its own; one held by two bodies can't be
  // turned.
  EXPECT_EQ(skin->InvertOrientation(), S_OK);

  ZELListPtrZELCell cells;
  plate->GetAllCells(cells);
  short original = 0, turned = 0;
  plate->GetOrientation(cells[1], original);
  copy->GetOrientation(cells[1], turned);
  // The same cell has opposite signs in the two bodies, so turning the copy left the plate as it
  // was.
  EXPECT_EQ(turned, -original);
  for (ZELCell* const cell : cells) EXPECT_TRUE(copy->IsCellIn(cell));
}

TEST_F(CopyTest, FullDuplicateHasNewCells)
{
  const ZELBody_var copy = factory.CreateBody();
  // A duplicator made by a body fills that body, which is why the checks read copy and not a
  // result.
  ZELSmartBodyDuplicator* const duplicator = copy->CreateDuplicator(plate, {});
  duplicator->SetFullDuplication(1);
  RunAndCheck(duplicator, {plate.Get()});
  EXPECT_NEAR(ZELMeasure(copy).area, ZELMeasure(plate).area, 1e-9);
  ZELListPtrZELCell cells;
  plate->GetAllCells(cells);
  for (ZELCell* const cell : cells) EXPECT_FALSE(copy->IsCellIn(cell));
  ZELListPtrZELBody bodies;
  factory.GetBodies(bodies);
  // The plate and the copy; no third body is left from the run.
  EXPECT_EQ(bodies.Size(), 2);
}

}
