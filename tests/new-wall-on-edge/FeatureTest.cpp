#include "construction-geometry/ZELIGSMFactory.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "knowledge/ZELIPwuParm.h"
#include "sheet-metal/PartParameters.h"
#include "support/SheetPart.h"
#include <gtest/gtest.h>

namespace {

// A plate of 100 x 60 x 2, a new wall, and the upper edges of the plate.
class NewWallOnEdge : public testing::Test
{
protected:
  NewWallOnEdge()
  {
    EXPECT_EQ(part.Update(), 0);
    feature = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
    wall = feature;
    right = PickEdge(plate, {100, 30, 2});
    back = PickEdge(plate, {50, 60, 2});
  }

  double Angle()
  {
    double angle = 0;
    EXPECT_EQ(wall->GetEffectiveAngle(angle), S_OK);
    return angle;
  }
  double Radius()
  {
    double radius = 0;
    EXPECT_EQ(wall->GetBendRadius(radius), S_OK);
    return radius;
  }

  SheetPart part;
  const ZELISpecObject_var plate = part.AddWall(Rectangle(100, 60));
  ZELISpecObject_var feature, right, back;
  ZELIJovNewWallOnEdge_var wall;
};

template <class T> HRESULT Valuate(const ZELIJovNewWallOnEdge_var& wall, T getParm, double value)
{
  ZELISpecObject_var parameter;
  (wall.Get()->*getParm)(parameter);
  return ZELIPwuParm_var(parameter)->Valuate(value);
}

}

TEST_F(NewWallOnEdge, BeginsWithUsefulValues)
{
  ASSERT_TRUE(wall);
  EXPECT_EQ(Angle(), 90);
  EXPECT_EQ(Radius(), 3);
  EXPECT_TRUE(wall->IsWithBend());
  EXPECT_TRUE(wall->IsMultiEdge());
  EXPECT_TRUE(wall->IsAutomaticType());
  EXPECT_FALSE(wall->AreLimitsSwapped());
  int position = 0, material = 0, clearance = 7;
  wall->GetPosition(position);
  wall->GetMaterialDir(material);
  wall->GetClearanceType(clearance);
  EXPECT_EQ(std::tuple(position, material, clearance), std::tuple(1, 1, 0));
  ZELListValZELISpecObject_var ends;
  EXPECT_EQ(wall->GetBendExtremities(ends), S_OK);
  EXPECT_EQ(ends.Size(), 2);

  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(4);
  EXPECT_EQ(Radius(), 4);
  EXPECT_EQ(wall->SetWidthOffset(5, 2), S_OK);
  double offset = 0;
  EXPECT_EQ(wall->GetWidthOffset(offset, 2), S_OK);
  EXPECT_EQ(offset, 5);
  EXPECT_TRUE(FAILED(wall->SetWidthOffset(5, 3)));
  EXPECT_TRUE(FAILED(wall->SetLengthCotation(5)));
}

TEST_F(NewWallOnEdge, KeepsWhatBelongsToAnEdge)
{
  const ZELISpecObject_var left = PickEdge(plate, {0, 30, 2});
  ASSERT_EQ(wall->SetEdgeList({right, back, left}), S_OK);
  ASSERT_EQ(wall->InvertSwapLimit(2), S_OK);
  EXPECT_EQ(wall->SetEdgeList({back, right}), S_OK);
  EXPECT_TRUE(wall->AreEdgeLimitsSwapped(1));
  EXPECT_FALSE(wall->AreEdgeLimitsSwapped(2));

  ZELMathPoint start, end;
  ASSERT_EQ(wall->GetStartAndEndPointsOfEdge(back, start, end), S_OK);
  ASSERT_EQ(wall->InvertSwapLimits(), S_OK);
  ASSERT_EQ(wall->InvertSwapLimits(), S_OK);               // all as they were drawn
  ZELMathPoint other;
  ASSERT_EQ(wall->GetStartAndEndPointsOfEdge(back, other, end), S_OK);
  EXPECT_NEAR(start.DistanceTo(other), 100, 1e-9);

  EXPECT_TRUE(FAILED(wall->SetEdgeList({right, nullptr})));
  EXPECT_EQ(wall->RemoveEdge(back), S_OK);
  EXPECT_TRUE(FAILED(wall->RemoveEdge(back)));
  ZELListValZELISpecObject_var edges;
  EXPECT_EQ(wall->GetEdgeList(edges), S_OK);
  EXPECT_EQ(edges, ZELListValZELISpecObject_var{right});
}

TEST_F(NewWallOnEdge, FillsItsClearanceWithTheBend)
{
  ASSERT_EQ(wall->SetClearanceType(ZELIJovNewWallOnEdge::MonoDir, 0), S_OK);
  ASSERT_EQ(wall->SetClearanceType(ZELIJovNewWallOnEdge::BiDir, 0), S_OK);
  EXPECT_EQ(wall->GetClearance(), 3);
  EXPECT_EQ(Valuate(wall, &ZELIJovNewWallOnEdge::GetClearanceParm, 0.005), S_OK);
  EXPECT_EQ(Radius(), 5);

  ASSERT_EQ(wall->SetClearanceType(ZELIJovNewWallOnEdge::NoClearance, 0), S_OK);
  EXPECT_EQ(Radius(), 3);                                  // that of the part again
  EXPECT_EQ(wall->SetClearanceType(ZELIJovNewWallOnEdge::BiDir, 1), S_OK);
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(4);
  EXPECT_EQ(std::pair(wall->GetClearance(), Radius()), std::pair(4., 4.));
}

TEST_F(NewWallOnEdge, AllowsAFlatAngleOnlyWithoutABend)
{
  EXPECT_TRUE(FAILED(wall->SetAngle(180)));
  EXPECT_EQ(wall->SetWithBend(0), S_OK);
  EXPECT_EQ(wall->SetAngle(180), S_OK);
  EXPECT_EQ(wall->SetWithBend(1), S_OK);
  EXPECT_TRUE(FAILED(wall->SetAngle(180)));
}

TEST_F(NewWallOnEdge, CountsItsAngleFromItsPlane)
{
  const double origin[] = {110, 0, 0}, along[] = {0, 1, 0}, up[] = {0.5, 0, std::sqrt(0.75)};
  const ZELISpecObject_var plane = ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up);
  ASSERT_EQ(wall->SetPlaneSupport(plane), S_OK);
  EXPECT_EQ(wall->GetAngle(), 90);
  ASSERT_EQ(wall->SetEdge(right), S_OK);                   // edge and plane are there now
  EXPECT_EQ(wall->GetAngle(), 0);
  EXPECT_NEAR(Angle(), 120, 1e-9);
  EXPECT_EQ(wall->SetAngle(-30), S_OK);
  EXPECT_NEAR(Angle(), 90, 1e-9);
  EXPECT_TRUE(FAILED(wall->SetAngle(61)));

  // The edge lies 2 above the plane's origin; the plane is the outer side of the sheet.
  double offset = 0, angle = 0;
  ASSERT_EQ(wall->ComputeReferencePlanePosition(offset, angle), S_OK);
  EXPECT_NEAR(offset, 10 + 2 / std::sqrt(3) - 2 / std::sqrt(0.75), 1e-9);

  ASSERT_EQ(wall->SetPlaneSupport({}), S_OK);
  EXPECT_EQ(Angle(), 90);
}
