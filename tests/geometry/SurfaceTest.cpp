/*
 * Looks at the surfaces under the faces of a body: their kind, their parameters and limits, and
 * the loops of a face. FaceOn picks a face by the kind of its surface, and the tests compare it
 * with the plate or plane that they made.
 */
#include "geometry/ZELGeoFactory.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <gtest/gtest.h>

namespace {

// The first face of a body that lies on a surface of this type.
template <class Surface> ZELFace_var FaceOn(const ZELBody_var& body)
{
  for (ZELCell* const face : CellsOf(body, 2)) {
    // The handle is empty if the surface is of another type.
    if (ZELHandle<Surface>(ZELFace_var(face)->GetSurface())) return ZELFace_var(face);
  }
  return nullptr;
}

}

TEST(Surface, OfAHoleIsACylinder)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.thickness = 2, .holes = {RoundHole(30, 20, 10)}});
  const ZELFace_var hole = FaceOn<ZELCylinder>(plate);
  const ZELCylinder_var cylinder = hole->GetSurface();
  ZELMathAxis axis;
  cylinder->GetAxis(axis);
  EXPECT_EQ(cylinder->GetRadius(), 10);
  EXPECT_TRUE(axis.GetThirdDirection().IsParallel({0, 0, 1}));

  ZELSurParam nearest;
  ZELMathPoint point;
  // The hole's axis stands at (30, 20), so the point is 30 away from it; the nearest place on the
  // wall is 10 away, at (30, 30, 1).
  EXPECT_EQ(cylinder->ProjectParam({30, 50, 1}, nearest), S_OK);
  cylinder->Evaluate(nearest, point);
  EXPECT_LT(point.DistanceTo({30, 30, 1}), 1e-9);
}

TEST(Surface, ParametersRespectHolesAndLimits)
{
  ZELGeoFactory factory;
  // A hole of radius 29 leaves 1 at the narrowest places, and the middle of the plate is empty: a
  // point of the face must come from the rim.
  const ZELBody_var ring = factory.CreateBody(Plate{.length = 60, .width = 60, .holes = {RoundHole(30, 30, 29)}});
  const ZELFace_var face = FaceOn<ZELPlane>(ring);
  ZELMathPoint inside;
  EXPECT_EQ(face->GetPoint(inside), S_OK);
  EXPECT_GT(inside.DistanceTo({30, 30, 0}), 29);
  EXPECT_FALSE(face->IsInfinite());

  ZELListPtrZELWire loops;
  face->GetLoops(loops);
  ASSERT_EQ(loops.Size(), 2);
  EXPECT_EQ(loops[1]->GetNumberOfEdges(), 4);
}

TEST(Surface, PlanesHaveWideLimits)
{
  ZELGeoFactory factory;
  const ZELPlane_var plane = factory.CreatePlane(ZELMathPlane({0, 0, 5}, {1, 0, 0}, {1, 1, 0}));
  const ZELSurLimits& limits = plane->GetLimits();
  const ZELBody_var feature = factory.CreateBody(BRepBuilderAPI_MakeFace(
    plane->GetSurface(), limits.GetLow().u, limits.GetHigh().u, limits.GetLow().v, limits.GetHigh().v, 1e-7).Shape());
  const ZELFace_var face = FaceOn<ZELPlane>(feature);
  EXPECT_TRUE(face->IsInfinite());
  EXPECT_EQ(face->GetSurface(), plane);

  ZELMathPoint point;
  // This is halfway in u and at the end in v. The second direction (1, 1, 0) is made square to the
  // first, so the point has no x; the limit is 100000.
  plane->Evaluate(plane->GetParam(0.5, 1), point);
  EXPECT_LT(point.DistanceTo({0, 100000, 5}), 1e-6);
}
