#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "interfaces/ZELIJovConicalBendSurf.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "interfaces/ZELIJovOffsetBendSurf.h"
#include "knowledge/ZELIPwuRelation.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"
#include "support/Measure.h"
#include "support/SheetPart.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <gp_Cylinder.hxx>
#include <gtest/gtest.h>

namespace {

constexpr double kPi = 3.14159265358979, t = 2;

void Set(const ZELISpecAttrAccess_var& feature, const char* attribute, int value)
{
  feature->SetInteger(feature->GetAttrKey(attribute), value);
}
void Set(const ZELISpecAttrAccess_var& feature, const char* attribute, const ZELISpecObject_var& value)
{
  feature->SetSpecObject(feature->GetAttrKey(attribute), value);
}

// A bend that has its supports and a surface, and is itself never built.
struct BareBend
{
  BareBend(SheetPart& part, const ZELISpecObject_var& support1, const ZELISpecObject_var& support2,
           const char* kind = "ZELJov_CylindricalBendSurf")
  {
    const char* const catalogue = "ZELJovCatalogueStartUps.feat";
    const auto factory = ZELMake<ZELSHM_ForAllFactory>();
    feature = factory->InstanciateSHMStartUpByOsm(catalogue, "ZELJov_Bend", "`ZELJov_Bend_ExtFP`@`ZELJovCatalogueExtensions.feat`",
                                                  "`ZELJov_Bend_ExtFD`@`ZELJovCatalogueExtensions.feat`", part.GetContainer());
    surface = factory->InstanciateSHMStartUpByOsm(catalogue, kind, "", "", part.GetContainer());
    factory->InsertionFeature(part.GetContainer(), feature);
    factory->AggregateFeature(surface, feature);
    ZELISpecObject_var thickness;
    ZELSmSMParameters(feature).GetThicknessParm(thickness);
    Set(feature, "Bend_Thickness", thickness);
    Set(feature, "Bend_FirstSupport", support1);
    Set(feature, "Bend_SecondSupport", support2);
    SetOrientations(1, 1);
    for (const auto connect : {&ZELIJovBendSurf::ConnectSupportIN, &ZELIJovBendSurf::ConnectThickness,
                               &ZELIJovBendSurf::ConnectFirstSupport, &ZELIJovBendSurf::ConnectFirstOrientation,
                               &ZELIJovBendSurf::ConnectSecondSupport, &ZELIJovBendSurf::ConnectSecondOrientation})
      EXPECT_EQ(((*ZELIJovBendSurf_var(surface)).*connect)(feature), S_OK);
    if (const ZELIJovCylindricalBendSurf_var cylinder = surface) cylinder->SetRadius();
  }

  void SetOrientations(int first, int second)
  {
    Set(feature, "Bend_FirstOrientation", first);
    Set(feature, "Bend_SecondOrientation", second);
  }

  // What went wrong; nothing for success.
  ZELUnicodeString Build()
  {
    int first, second;
    if (SUCCEEDED(ZELIJovBendSurf_var(surface)->ComputeOrientations(first, second))) SetOrientations(first, second);
    try {
      surface->Update();
      return "";
    }
    catch (const ZELError_var& error) {
      return error->GetNLSMessage();
    }
  }

  double GetArea() const
  {
    ZELBody_var skin;
    return SUCCEEDED(ZELIJovBendSurf_var(surface)->GetBody(skin)) ? Area(skin->GetShape()) : 0;
  }
  double GetOpenAngle() const
  {
    double degrees;
    return SUCCEEDED(ZELIJovBendSurf_var(surface)->GetOpenAngle(degrees)) ? degrees : 0;
  }

  ZELISpecObject_var feature, surface;
};

// A base of 100 x 60 with a wall of 40 mm height on its far edge, drawn up to their common outer corner.
struct Corner : SheetPart
{
  explicit Corner(double openAngle = 90)
  {
    const double angle = openAngle * kPi / 180;
    base = AddWall(Rectangle(100, 60));
    const std::array<double, 3> upwards{-std::cos(angle), 0, std::sin(angle)};
    wall = AddWall(Rectangle(60, 40), {.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = upwards});
    EXPECT_EQ(Update(), 0);
  }

  ZELISpecObject_var base, wall;
};

}

TEST(BendSurface, RoundsTheOuterCornerOfItsWalls)
{
  for (const double openAngle : {45., 90., 135.}) {
    Corner part(openAngle);
    const double area = 60 * (3 + t) * (180 - openAngle) * kPi / 180;
    BareBend ofWalls(part, part.base, part.wall);
    const ZELISpecObject_var inside = PickFace(part.base, {50, 30, 2}), other = PickFace(part.wall, {100, 30, 20});
    BareBend ofFaces(part, inside, other);
    for (BareBend* const bend : {&ofWalls, &ofFaces}) {
      EXPECT_EQ(bend->Build(), "");
      EXPECT_NEAR(bend->GetArea(), area, 1e-6);
      EXPECT_NEAR(bend->GetOpenAngle(), openAngle, 1e-9);
    }
  }
}

TEST(BendSurface, FollowsTheRadiusOfThePartUntilItGetsItsOwn)
{
  Corner part;
  const BareBend bend(part, part.base, part.wall);
  const ZELIJovCylindricalBendSurf_var surface = bend.surface;
  const auto radius = [&] {
    double millimetres;
    surface->GetRadius(millimetres);
    return millimetres;
  };
  const auto setPart = [&](double millimetres) { ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(millimetres); };
  setPart(5);
  EXPECT_EQ(radius(), 5);
  EXPECT_EQ(surface->SetRadiusValue(7), E_FAIL);           // the part drives it

  ZELISpecObject_var parameter;
  surface->GetRadiusParm(parameter);
  ZELIPwuParm_var(parameter)->GetDrivingRelation()->Deactivate();
  EXPECT_TRUE(FAILED(surface->SetRadiusValue(-1)));
  EXPECT_EQ(radius(), 5);
  EXPECT_EQ(surface->SetRadiusValue(7), S_OK);
  setPart(6);
  EXPECT_EQ(radius(), 7);
  EXPECT_EQ(surface->SetRadius(), S_OK);
  EXPECT_EQ(radius(), 6);
  EXPECT_EQ(ZELIPwuParm_var(parameter)->GetRelations(2).Size(), 1);            // they do not pile up
}

TEST(BendSurface, IsConicalBetweenTwoRadii)
{
  Corner part;
  BareBend bend(part, part.base, part.wall, "ZELJov_ConicalBendSurf");
  const ZELIJovConicalBendSurf_var cone = bend.surface;
  EXPECT_EQ(cone->SetFirstRadius(3), S_OK);
  EXPECT_EQ(cone->SetSecondRadius(6), S_OK);
  EXPECT_EQ(bend.Build(), "");
  EXPECT_NEAR(bend.GetOpenAngle(), 90, 1e-9);              // that of the walls, not of the cone about its axis

  EXPECT_TRUE(FAILED(cone->SetFirstRadius(-1)));
  double radius;
  cone->GetFirstRadius(radius);
  EXPECT_EQ(radius, 3);
}

TEST(BendSurface, SaysWhatIsWrongWithItsSupports)
{
  Corner part;
  const ZELISpecObject_var above = part.AddWall(Rectangle(100, 60), {.origin = {0, 0, 20}}), off = part.AddWall(Rectangle(60, 20));
  ZELIPwuParm_var(ZELISpecAttrAccess_var(off)->GetActivityParameter())->ValuateBoolean(false);
  ASSERT_EQ(part.Update(), 0);
  const struct
  {
    ZELISpecObject_var first, second;
    const char* reason;
  } cases[] = {
    {part.base, above, "Its walls are parallel."},
    {part.base, off, "does not find the side of Wall.4"},
    {nullptr, part.wall, "has no first support"},
    {part.base, nullptr, "has no second support"},
    {nullptr, nullptr, "has no supports"},
  };
  for (const auto& bad : cases) {
    const ZELUnicodeString message = BareBend(part, bad.first, bad.second).Build();
    EXPECT_TRUE(message.starts_with("Bend.")) << message;
    EXPECT_NE(message.find(bad.reason), ZELUnicodeString::npos) << message;
  }
  ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(45);
  EXPECT_NE(BareBend(part, part.base, part.wall).Build().find("outer radius of 47 mm"), ZELUnicodeString::npos);
}

// Walls and rounding as an extruded profile gives them: each ends where the next one begins.
TEST(BendSurface, FitsAGivenSurfaceIntoTheSheet)
{
  for (const auto& [isTurned, hasWall] : {std::pair(false, true), {true, true}, {false, false}}) {
    SheetPart part;
    const ZELISpecObject_var base = part.AddWall(Rectangle(95, 60));
    ZELISpecObject_var wall;
    if (hasWall) wall = part.AddWall(Rectangle(60, 35), {.origin = {100, 60, 5}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
    ASSERT_EQ(part.Update(), 0);
    TopoDS_Shape rounding = BRepBuilderAPI_MakeFace(gp_Cylinder(gp_Ax3({95, 0, 5}, {0, 1, 0}, {0, 0, -1}), 5), -kPi / 2, 0, 0, 60).Shape();
    if (isTurned) rounding.Reverse();
    const ZELGeoFactory_var factory = Folded(base)->GetFactory();
    ZELISpecObject_var given;
    ZELBaseUnknown_var unused;
    ZELISHM_Factory_var(part.GetContainer())->CreateTopoStorage(given, unused);
    ASSERT_EQ(ZELSmModelTools::CreateProcReport(given, factory->CreateBody(rounding), nullptr, std::make_unique<ZELHVTJournalList>(), {},
                                                {}, false), S_OK);

    const BareBend bend(part, base, wall, "ZELJov_OffsetBendSurf");
    const ZELIJovOffsetBendSurf_var surface = bend.surface;
    surface->SetSurface(given, 1);
    ZELBody_var skin;
    ASSERT_EQ(surface->GetOpenAngleFromGeometry(factory, {}, 1, skin), S_OK);
    EXPECT_NEAR(Area(skin->GetShape()), 60 * 5 * kPi / 2, 1e-6);
    EXPECT_NEAR(bend.GetOpenAngle(), 90, 1e-9);
    ZELMathPoint point;
    ZELMathVector intoSheet;
    ZELSmTopoTools::GetShellMathNormal(skin, point, intoSheet);
    EXPECT_LT(intoSheet.x, 0);                             // towards the axis
    EXPECT_GT(intoSheet.z, 0);
  }
}
