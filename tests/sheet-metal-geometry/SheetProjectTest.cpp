#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetProject.h"
#include "support/SweptSkin.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <gtest/gtest.h>

// A skin that goes 20 mm ahead and then up, and a line 1 mm above its first leg.
TEST(SheetProject, FindsTheNearestImage)
{
  const ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  const ZELBody_var skin = factory->CreateBody(SweptSkin({Straight(20), Turn(0, ZELPI / 2), Straight(30)}, 60));
  const auto project = [&](double x, double reach) {
    const ZELBody_var line = factory->CreateBody(BRepBuilderAPI_MakeEdge(gp_Pnt(x, 10, 1), gp_Pnt(x, 40, 1)).Shape());
    const std::unique_ptr<ZELSmProject> projection(ZELSmCreateProject(factory, {}, line, skin));
    projection->SetMaxDistance(reach);
    projection->KeepMinDistance(true);
    projection->Run();
    ZELListPtrZELCell edges;
    if (projection->GetResult()) projection->GetResult()->GetAllCells(edges, 1);
    EXPECT_EQ(projection->GetSupportFaces().Size(), edges.Size());
    ZELMathPoint middle(-1, -1, -1);
    if (edges.Size() == 1) edges[1]->GetPoint(middle);
    return middle;
  };
  EXPECT_LT(project(0, 1.001).DistanceTo({0, 25, 0}), 1e-9);                   // on the border
  EXPECT_LT(project(12, 100).DistanceTo({12, 25, 0}), 1e-9);                   // the other leg is 8 mm away
  EXPECT_LT(project(12, 0.999).DistanceTo({-1, -1, -1}), 1e-9);                // too far
}
