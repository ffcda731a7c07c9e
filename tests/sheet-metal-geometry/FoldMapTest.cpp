#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/MapTools.h"
#include "support/Measure.h"
#include <BRepAlgoAPI_Cut.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepPrimAPI_MakeCylinder.hxx>
#include <Geom_CylindricalSurface.hxx>
#include <gtest/gtest.h>

namespace {

constexpr double kRadius = 5, kLength = 6, kAngle = ZELPI / 2;

// A quarter of a cylinder of 40 mm length about the z axis. It begins at (5, 0) and goes on towards y.
class Quarter : public testing::Test
{
protected:
  Quarter()
  {
    ZELIMapTransformation_var made;
    ZELMapContainer().CreateMap(ZELIMapCylindric::ClassName(), made);
    map = made;
    map->SetAxis({{0, 0, 0}, {1, 0, 0}, {0, -1, 0}, {0, 0, -1}});
    map->SetAngle(kAngle);
    map->SetLength(kLength);
  }

  ZELBody_var Lay(const TopoDS_Shape& shape) const
  {
    const ZELBody_var folded = factory->CreateBody(shape);
    map->SetInput(folded);
    EXPECT_EQ(map->Run({}), S_OK);
    return map->GetImage(folded);
  }

  ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  ZELIMapCylindric_var map;
};

TopoDS_Face QuarterFace(const gp_Ax3& position, double start)
{
  return BRepBuilderAPI_MakeFace(new Geom_CylindricalSurface(position, kRadius), start, start + kAngle, 0, 40, 1e-7);
}

}

// However the surface is described: with its start elsewhere, beyond its period, its axis reversed, and as a left-handed one.
TEST_F(Quarter, IsLaidIntoThePlaneAtItsEntry)
{
  gp_Ax3 mirrored;
  mirrored.YReverse();
  const std::pair<gp_Ax3, double> surfaces[] = {
    {gp_Ax3(), 0}, {gp_Ax3(gp::Origin(), gp::DZ(), -gp::DX()), ZELPI}, {gp_Ax3(), 2 * ZELPI}, {mirrored, 1.5 * ZELPI},
    {gp_Ax3(gp_Pnt(0, 0, 40), -gp::DZ(), gp::DX()), 1.5 * ZELPI}};
  for (const auto& [position, start] : surfaces) {
    const ZELBody_var flat = Lay(QuarterFace(position, start));
    ASSERT_TRUE(flat);
    EXPECT_TRUE(IsValid(flat->GetShape()));
    ZELMathBox box;
    ZELMathPoint low, high;
    flat->GetBoundingBox(box);
    box.GetLowHigh(low, high);
    EXPECT_LT(low.DistanceTo({kRadius, 0, 0}), 1e-6);
    EXPECT_LT(high.DistanceTo({kRadius, kLength, 40}), 1e-6);
  }
}

TEST_F(Quarter, KeepsItsHoles)
{
  for (const double tilt : {0., 0.3, 0.8}) {
    const gp_Ax2 drill({0, 0, 20}, gp_Dir(1, 1, tilt));
    const TopoDS_Shape drilled = BRepAlgoAPI_Cut(QuarterFace(gp_Ax3(), 0), BRepPrimAPI_MakeCylinder(drill, 2, 20)).Shape();
    const ZELBody_var flat = Lay(drilled);
    EXPECT_TRUE(IsValid(flat->GetShape()));
    EXPECT_NEAR(Area(flat->GetShape()), Area(drilled) * kLength / (kRadius * kAngle), 1e-4);
  }
}

// What stands on the exit line goes on in the plane, and points keep their distance from the skin.
TEST_F(Quarter, CarriesWhatLiesBesideIt)
{
  const ZELISHMMapCylindric_var points = map;
  ZELMathPoint flat;
  EXPECT_EQ(points->GetImage({0, 7, 3}, flat), S_OK);
  EXPECT_LT(flat.DistanceTo({7, kLength, 3}), 1e-9);
  const double half = 4 / std::sqrt(2.0);
  EXPECT_EQ(points->GetImage({half, half, 3}, flat), S_OK);
  EXPECT_LT(flat.DistanceTo({4, kLength / 2, 3}), 1e-9);

  ZELMathTransformation exit;
  map->GetTransformation(exit);
  EXPECT_LT((exit * ZELMathPoint(-10, kRadius, 3)).DistanceTo({kRadius, kLength + 10, 3}), 1e-9);

  // So does what touches the skin along another line.
  map->GetTransformationAt({kRadius, 0, 3}, exit);
  EXPECT_LT((exit * ZELMathPoint(kRadius, -10, 3)).DistanceTo({kRadius, -10, 3}), 1e-9);
  map->GetTransformationAt({half, half, 3}, exit);
  EXPECT_LT((exit * ZELMathPoint(half - 10, half + 10, 3)).DistanceTo({4, kLength / 2 + 10 * std::sqrt(2.0), 3}), 1e-9);

  // After a move the entry and all that follows are elsewhere.
  const ZELMathTransformation move(ZELMathVector(0, 0, 100));
  const ZELIMapAnalytic_var moved = ZELMapManager(factory, {}).CreateClone(map, move);
  moved->GetTransformation(exit);
  EXPECT_LT((exit * ZELMathPoint(-10, kRadius, 3)).DistanceTo({kRadius, kLength + 10, 103}), 1e-9);
}
