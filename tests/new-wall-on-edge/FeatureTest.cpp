/*
 * Asks a wall on an edge for its values without ever building it: the fixture updates the part
 * once, before the wall is created, and the tests then call setters and read back what depends on
 * them. A radius, an angle or a clearance can come from the wall itself, from the part's defaults
 * or from a chosen plane, and the tests follow such a value as its source changes. Lengths are
 * read in millimetres, but parameters are given their values in metres. Edges and the ends of an
 * edge are numbered from 1.
 */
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
    // The plate is already in the part, because members are initialised before this body runs;
    // that is why part has to stay declared before plate. The update gives the plate its shape,
    // which PickEdge searches below.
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
  // The getter comes as a pointer to a member, so one helper serves both the radius and the
  // clearance. Valuate takes metres: 0.005 stands for 5 mm. The getter's own status is dropped,
  // and the status returned is that of the new value.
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
  // Clearance starts at 7 so that the expected 0 can come only from the getter.
  int position = 0, material = 0, clearance = 7;
  wall->GetPosition(position);
  wall->GetMaterialDir(material);
  wall->GetClearanceType(clearance);
  EXPECT_EQ(std::tuple(position, material, clearance), std::tuple(1, 1, 0));
  ZELListValZELISpecObject_var ends;
  EXPECT_EQ(wall->GetBendExtremities(ends), S_OK);
  EXPECT_EQ(ends.Size(), 2);

  // The wall has no radius of its own yet, so it follows the part from 3 to 4 at once, without an
  // update.
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(4);
  EXPECT_EQ(Radius(), 4);
  EXPECT_EQ(wall->SetWidthOffset(5, 2), S_OK);
  double offset = 0;
  EXPECT_EQ(wall->GetWidthOffset(offset, 2), S_OK);
  EXPECT_EQ(offset, 5);
  // An edge has two ends, so a third is refused. The length can be measured in the ways 0 to 4,
  // which makes 5 the first invalid one, and a radius of -0.5 mm is refused by the parameter
  // itself.
  EXPECT_TRUE(FAILED(wall->SetWidthOffset(5, 3)));
  EXPECT_TRUE(FAILED(wall->SetLengthCotation(5)));
  EXPECT_TRUE(FAILED(Valuate(wall, &ZELIJovNewWallOnEdge::GetBendRadiusParm, -0.0005)));
}

TEST_F(NewWallOnEdge, KeepsWhatBelongsToAnEdge)
{
  const ZELISpecObject_var left = PickEdge(plate, {0, 30, 2});
  ASSERT_EQ(wall->SetEdgeList({right, back, left}), S_OK);
  // Number 2 is back here. In the next list back comes first, so its swap has to be found under
  // number 1, while right, now number 2, must not inherit it.
  ASSERT_EQ(wall->InvertSwapLimit(2), S_OK);
  EXPECT_EQ(wall->SetEdgeList({back, right}), S_OK);
  EXPECT_TRUE(wall->AreEdgeLimitsSwapped(1));
  EXPECT_FALSE(wall->AreEdgeLimitsSwapped(2));

  ZELMathPoint start, end;
  ASSERT_EQ(wall->GetStartAndEndPointsOfEdge(back, start, end), S_OK);
  // The first call turns the whole wall and the second turns it back, but the swap of back alone
  // does not survive them. Its start is therefore at the other end of the 100 mm edge afterwards.
  ASSERT_EQ(wall->InvertSwapLimits(), S_OK);
  ASSERT_EQ(wall->InvertSwapLimits(), S_OK);               // all as they were drawn
  ZELMathPoint other;
  ASSERT_EQ(wall->GetStartAndEndPointsOfEdge(back, other, end), S_OK);
  EXPECT_NEAR(start.DistanceTo(other), 100, 1e-9);

  // A list with a null edge is refused as a whole: back is not in it, yet can still be removed in
  // the next step, so the former list was kept.
  EXPECT_TRUE(FAILED(wall->SetEdgeList({right, nullptr})));
  EXPECT_EQ(wall->RemoveEdge(back), S_OK);
  EXPECT_TRUE(FAILED(wall->RemoveEdge(back)));
  ZELListValZELISpecObject_var edges;
  EXPECT_EQ(wall->GetEdgeList(edges), S_OK);
  EXPECT_EQ(edges, ZELListValZELISpecObject_var{right});
}

// The second wall has references of its own.
TEST_F(NewWallOnEdge, KnowsItsEdgesByThoseOfAnother)
{
  ASSERT_EQ(wall->SetEdgeList({right, back}), S_OK);
  const ZELIJovNewWallOnEdge_var other = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
  // The picks are the ones that the first wall got before. Swapping, reordering and removing must
  // still find them in the second wall's list, and must leave the first wall's list alone.
  ASSERT_EQ(other->SetEdgeList({right, back}), S_OK);
  ASSERT_EQ(other->InvertSwapLimit(2), S_OK);
  EXPECT_EQ(other->SetEdgeList({back, right}), S_OK);
  EXPECT_TRUE(other->AreEdgeLimitsSwapped(1));
  EXPECT_FALSE(other->AreEdgeLimitsSwapped(2));
  EXPECT_EQ(other->RemoveEdge(back), S_OK);
  ZELListValZELISpecObject_var edges;
  EXPECT_EQ(other->GetEdgeList(edges), S_OK);
  EXPECT_EQ(edges.Size(), 1);
  EXPECT_EQ(wall->GetEdgeList(edges), S_OK);
  EXPECT_TRUE(edges.Locate(back));
}

TEST_F(NewWallOnEdge, FillsItsClearanceWithTheBend)
{
  ASSERT_EQ(wall->SetClearanceType(ZELIJovNewWallOnEdge::MonoDir, 0), S_OK);
  // With this type the clearance and the radius are one value: the clearance starts as the radius
  // of 3, and typing 5 mm for it makes the radius 5 too.
  ASSERT_EQ(wall->SetClearanceType(ZELIJovNewWallOnEdge::BiDir, 0), S_OK);
  EXPECT_EQ(wall->GetClearance(), 3);
  EXPECT_EQ(Valuate(wall, &ZELIJovNewWallOnEdge::GetClearanceParm, 0.005), S_OK);
  EXPECT_EQ(Radius(), 5);

  ASSERT_EQ(wall->SetClearanceType(ZELIJovNewWallOnEdge::NoClearance, 0), S_OK);
  EXPECT_EQ(Radius(), 3);                                  // that of the part again
  // Here the pair follows the part's default again, so both turn to 4 with it.
  EXPECT_EQ(wall->SetClearanceType(ZELIJovNewWallOnEdge::BiDir, 1), S_OK);
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(4);
  EXPECT_EQ(std::pair(wall->GetClearance(), Radius()), std::pair(4., 4.));
}

TEST_F(NewWallOnEdge, AllowsAFlatAngleOnlyWithoutABend)
{
  EXPECT_TRUE(FAILED(wall->SetAngle(180)));
  EXPECT_EQ(wall->SetWithBend(0), S_OK);
  EXPECT_EQ(wall->SetAngle(180), S_OK);
  // Switching the bend on is accepted although the angle is still 180. The refusal comes from
  // SetAngle, so the order of the two calls matters.
  EXPECT_EQ(wall->SetWithBend(1), S_OK);
  EXPECT_TRUE(FAILED(wall->SetAngle(180)));
}

TEST_F(NewWallOnEdge, CountsItsAngleFromItsPlane)
{
  // The plane's upward direction leans 30 degrees outwards, which makes 120 degrees with the
  // plate.
  const double origin[] = {110, 0, 0}, along[] = {0, 1, 0}, up[] = {0.5, 0, std::sqrt(0.75)};
  const ZELISpecObject_var plane = ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along, up);
  ASSERT_EQ(wall->SetPlaneSupport(plane), S_OK);
  EXPECT_EQ(wall->GetAngle(), 90);
  ASSERT_EQ(wall->SetEdge(right), S_OK);                   // edge and plane are there now
  // The typed angle now counts from the plane, so it starts at 0 and the effective one is 120.
  // Typing -30 gives 90, and 61 would give 181, which is past flat.
  EXPECT_EQ(wall->GetAngle(), 0);
  EXPECT_NEAR(Angle(), 120, 1e-9);
  EXPECT_EQ(wall->SetAngle(-30), S_OK);
  EXPECT_NEAR(Angle(), 90, 1e-9);
  EXPECT_TRUE(FAILED(wall->SetAngle(61)));

  // The edge lies 2 above the plane's origin; the plane is the outer side of the sheet.
  double offset = 0, angle = 0;
  ASSERT_EQ(wall->ComputeReferencePlanePosition(offset, angle), S_OK);
  // At the height of the edge the plane is at 110 + 2 / sqrt(3) = 111.155. The sheet takes 2 /
  // sqrt(0.75) = 2.309 of that, measured level, which leaves 8.845 from the edge at 100.
  EXPECT_NEAR(offset, 10 + 2 / std::sqrt(3) - 2 / std::sqrt(0.75), 1e-9);

  ASSERT_EQ(wall->SetPlaneSupport({}), S_OK);
  EXPECT_EQ(Angle(), 90);
}

TEST_F(NewWallOnEdge, KnowsWhereItsBendBegins)
{
  struct Case
  {
    const char* what;
    double radius, angle;
    int position, material, clearanceType;
    double clearance, behindEnd;                           // 0: on the plate
  };
  // The bend begins at the outer sharp corner less (radius + 2) * tan(half the turn), plus the
  // clearance. Upright that is 102 - 5 = 97, so a clearance of 13 leads to 110, 10 behind the end.
  // Leaning down it is 102.309 - 1.732 = 100.577 without any clearance. A filled clearance puts
  // the beginning on the edge itself.
  const Case cases[] = {
    {"upright", 3, 90, 1, 1, 0, 0, 0},
    {"leaning down", 1, 120, -1, 1, 0, 0, 1 / std::sqrt(3)},
    {"short clearance", 3, 90, 1, 1, 1, 1, 0},
    {"long clearance", 3, 90, 1, 1, 1, 13, 10},
    {"long clearance, sheet inside", 3, 90, 1, -1, 1, 13, 8},
    {"long clearance, down", 3, 90, -1, 1, 1, 13, 10},
    {"clearance filled", 3, 60, 1, 1, 2, 3, 0},
    {"clearance filled, down", 3, 120, -1, 1, 2, 3, 0},
  };
  ASSERT_EQ(wall->SetEdge(right), S_OK);
  for (const Case& expected : cases) {
    SCOPED_TRACE(expected.what);
    // The same wall goes through all cases, so each case has to set every value. The clearance
    // type comes before the clearance, since it decides what that value is tied to.
    wall->SetClearanceType(expected.clearanceType, 0);
    Valuate(wall, &ZELIJovNewWallOnEdge::GetClearanceParm, expected.clearance / 1000);
    ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(expected.radius);
    wall->SetAngle(expected.angle);
    wall->SetPosition(expected.position);
    wall->SetMaterialDir(expected.material);
    unsigned char isRequired = 2;
    double length = -1;
    EXPECT_EQ(wall->ComputeExtrapolationData(isRequired, length), S_OK);
    EXPECT_EQ(isRequired, expected.behindEnd > 0);
    EXPECT_NEAR(length, expected.behindEnd, 1e-9);
  }
}

TEST_F(NewWallOnEdge, HasTheDevelopedLengthOfItsBend)
{
  // The turn in radians times 3 + 0.4 * 2 = 3.8: a quarter turn gives 5.969. An angle of 60 means
  // a turn of 120 degrees, hence the longer 7.959.
  EXPECT_NEAR(wall->ComputeBendFlatLength(), 5.969026, 1e-6);
  wall->SetAngle(60);
  EXPECT_NEAR(wall->ComputeBendFlatLength(), 7.958701, 1e-6);
}

TEST_F(NewWallOnEdge, ContinuesThePartOnlyAtItsEnd)
{
  ASSERT_EQ(wall->SetEdge(right), S_OK);
  wall->SetWithBend(0);
  EXPECT_FALSE(wall->IsTangentToSupport());
  wall->SetAngle(180);
  EXPECT_TRUE(wall->IsTangentToSupport());
  wall->SetClearanceType(ZELIJovNewWallOnEdge::MonoDir, 0);
  Valuate(wall, &ZELIJovNewWallOnEdge::GetClearanceParm, 0.005);
  EXPECT_FALSE(wall->IsTangentToSupport());
}

TEST_F(NewWallOnEdge, StandsOnOneSideOfThePart)
{
  ASSERT_EQ(wall->SetEdge(right), S_OK);
  unsigned char isDuplicate = 0;
  ZELISpecObject_var below = PickEdge(plate, {50, 60, 0});
  ASSERT_EQ(wall->CheckEdgeSupport(below, isDuplicate), S_OK);
  // Both edges stay in the wall's list, as the duplicates found below show: SetEdge adds an edge
  // and does not replace the one before.
  ASSERT_EQ(wall->SetEdge(below), S_OK);                   // the edge above it
  ZELMathPoint start, end;
  wall->GetStartAndEndPointsOfEdge(below, start, end);
  EXPECT_EQ(std::pair(start.z, end.z), std::pair(2., 2.));

  for (const ZELMathPoint& taken : {ZELMathPoint(100, 30, 0), ZELMathPoint(100, 30, 2)}) {
    ZELISpecObject_var edge = PickEdge(plate, taken);
    EXPECT_TRUE(FAILED(wall->CheckEdgeSupport(edge, isDuplicate)));
    EXPECT_EQ(isDuplicate, 1);
  }
  // Without an edge the list itself is checked. It passes until back is added, which is the same
  // upper edge that below already stands for.
  ZELISpecObject_var none;
  EXPECT_EQ(wall->CheckEdgeSupport(none, isDuplicate), S_OK);
  wall->SetEdge(back);
  EXPECT_TRUE(FAILED(wall->CheckEdgeSupport(none, isDuplicate)));
  EXPECT_EQ(isDuplicate, 1);
  ZELISpecObject_var upright = PickEdge(plate, {100, 60, 1});
  EXPECT_TRUE(FAILED(wall->CheckEdgeSupport(upright, isDuplicate)));
}

TEST_F(NewWallOnEdge, GoesAllAroundThePart)
{
  ZELListValZELISpecObject_var edges, others;
  ASSERT_EQ(wall->GetFeaturizedEdges(right, edges), S_OK);
  EXPECT_EQ(edges.Size(), 4);
  ASSERT_EQ(wall->SetEdgeList({right, back}), S_OK);
  int count = 0, corner = 0;
  // The count covers all edges that could carry a wall, while the list holds just the two that are
  // not taken yet.
  EXPECT_EQ(wall->GetEdgeListFeaturizedEdges(others, count, 1), S_OK);
  EXPECT_EQ(std::pair(count, others.Size()), std::pair(4, 2));
  EXPECT_EQ(wall->UpdateBendExtremities(corner), 0);

  ASSERT_EQ(wall->SetEdgeList(edges), S_OK);
  // Two neighbouring edges leave the chain open and give 0; all four close it, and the last one
  // meets the first at a corner.
  EXPECT_EQ(wall->UpdateBendExtremities(corner), 1);
  EXPECT_EQ(corner, 1);
}

TEST_F(NewWallOnEdge, RefusesPlanesThatItsEdgeDoesNotFit)
{
  const auto check = [&](const std::array<double, 3>& along, const std::array<double, 3>& up) {
    const double origin[] = {100, 0, 2};
    int reason = -1;
    const HRESULT status =
      wall->CheckEdgeAndPlaneSupport(right, ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, along.data(), up.data()), reason);
    // The status and the reason have to agree: a failure needs a reason other than 0. Starting
    // from -1 shows that the reason is written on success too.
    EXPECT_EQ(FAILED(status), reason != 0);
    return reason;
  };
  EXPECT_EQ(check({0, 1, 0}, {0, 0, 1}), 0);
  EXPECT_EQ(check({1, 0, 0}, {0, 0, 1}), 1);               // across the edge
  EXPECT_EQ(check({1, 0, 0}, {0, 1, 0}), 2);               // in the plate
}
