/*
 * Checks the surface behind a bend from two directions: the one that a bend makes for itself,
 * whose radius the part drives until it is released, and one made beforehand on which a bend is
 * then built. SurfaceOf fetches the first kind, AddSurface makes the second. The expected volumes
 * and lengths belong to a sheet 2 mm thick that is bent with an inner radius of 3 mm.
 */
#include "Corner.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "knowledge/ZELIPwuRelation.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/FeatureFactory.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"
#include "support/SpecDocument.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <gp_Cylinder.hxx>
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr double kPi = std::numbers::pi;

ZELISpecObject_var SurfaceOf(const ZELIJovBend_var& bend)
{
  ZELISpecObject_var surface;
  bend->GetSurface(surface);
  return surface;
}

// A feature that holds a surface, as other products make one.
ZELISpecObject_var AddSurface(SheetPart& part, const TopoDS_Shape& shape)
{
  ZELISpecObject_var surface;
  ZELBaseUnknown_var unused;
  ZELISHM_Factory_var(part.GetContainer())->CreateTopoStorage(surface, unused);
  const ZELBody_var body = part.Folded()->GetFactory()->CreateBody(shape);
  // ASSERT_EQ cannot stand in a function that returns a value, so a failure is only recorded here
  // and the surface is returned all the same.
  EXPECT_EQ(ZELSmModelTools::CreateProcReport(surface, body, nullptr, std::make_unique<ZELHVTJournalList>(), {}, {}, false), S_OK);
  return surface;
}

}

TEST(BendSurface, FollowsTheRadiusOfThePartUntilItGetsItsOwn)
{
  Corner part;
  const ZELIJovCylindricalBendSurf_var surface = SurfaceOf(part.AddBend(part.base, part.wall));
  const auto radius = [&] {
    double millimetres;
    surface->GetRadius(millimetres);
    return millimetres;
  };
  const auto setPart = [&](double millimetres) { ZELISmParameter_var(part.GetPart())->SetDefaultBendRadius(millimetres); };
  setPart(5);
  EXPECT_EQ(radius(), 5);
  const ZELErrorScope scope;
  // As long as the relation to the part is active, a value of its own is refused, and the message
  // has to say what drives the radius.
  EXPECT_EQ(surface->SetRadiusValue(7), E_FAIL);
  EXPECT_NE(ZELError::ZELGetLastError()->GetNLSMessage().find("drives it"), ZELUnicodeString::npos);

  ZELISpecObject_var parameter;
  surface->GetRadiusParm(parameter);
  // With the relation switched off the surface takes its own value. A negative one is still
  // refused and leaves the 5 in place.
  ZELIPwuParm_var(parameter)->GetDrivingRelation()->Deactivate();
  EXPECT_TRUE(FAILED(surface->SetRadiusValue(-1)));
  EXPECT_EQ(radius(), 5);
  EXPECT_EQ(surface->SetRadiusValue(7), S_OK);
  // The 6 of the part must not reach a surface that holds its own 7. SetRadius without a value
  // ties it to the part again.
  setPart(6);
  EXPECT_EQ(radius(), 7);
  EXPECT_EQ(surface->SetRadius(), S_OK);
  EXPECT_EQ(radius(), 6);
  EXPECT_EQ(ZELIPwuParm_var(parameter)->GetRelations(2).Size(), 1);            // they do not pile up
}

TEST(BendSurface, TellsTheAngleBetweenItsWalls)
{
  for (const double openAngle : {45., 90., 135.}) {
    for (const bool isCone : {false, true}) {              // which counts also where a cone goes further about its axis
      Corner part({.openAngle = openAngle});
      const ZELIJovBend_var bend = isCone ? AddConicalBend(part, part.base, part.wall, 3, 6) : part.AddBend(part.base, part.wall);
      ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
      double degrees;
      EXPECT_EQ(bend->GetOpenAngle(degrees), S_OK);
      EXPECT_NEAR(degrees, openAngle, 1e-9);
    }
  }
}

// Walls and rounding as an extruded profile gives them: each ends where the next one begins. The last rounding has no wall behind it.
TEST(BendSurface, CanBeGiven)
{
  for (const auto& [isTurned, hasWall] : {std::pair(false, true), {true, true}, {false, false}}) {
    SheetPart part;
    const ZELISpecObject_var base = part.AddWall(Rectangle(95, 60));
    ZELISpecObject_var wall, bend;
    if (hasWall) wall = part.AddWall(Rectangle(60, 35), {.origin = {100, 60, 5}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}});
    ASSERT_EQ(part.Update(), 0);
    // The axis runs along y through x = 95, z = 5. At -pi / 2 the face lies at x = 100, z = 5,
    // where the wall begins, and at 0 it lies at x = 95, z = 0, where the base ends.
    TopoDS_Shape rounding = BRepBuilderAPI_MakeFace(gp_Cylinder(gp_Ax3({95, 0, 5}, {0, 1, 0}, {0, 0, -1}), 5), -kPi / 2, 0, 0, 60).Shape();
    // This flips only the orientation of the face, not its place, so the bend must come out the
    // same.
    if (isTurned) rounding.Reverse();
    const ZELISpecObject_var surface = AddSurface(part, rounding);

    ASSERT_EQ(part.GetFactory()->CreateBend(bend), S_OK);
    ZELMake<ZELSHM_ForAllFactory>()->InsertionFeature(part.GetContainer(), bend);
    ASSERT_EQ(part.GetFactory()->InitOffsetBend(part.GetPart(), bend, surface), S_OK);
    EXPECT_EQ(ZELIJovBend_var(bend)->SetFirstSupport(base), S_OK);
    EXPECT_EQ(ZELIJovBend_var(bend)->SetSecondSupport(wall), S_OK);
    ASSERT_EQ(part.Update(), 0) << ErrorOf(bend);
    // Flat, the rounding is pi / 2 * 3.8 = 5.969026 long. With a wall the sheet has 95 + 5.969026
    // + 35 = 135.969026 mm, without one 100.969026 mm.
    const double height = hasWall ? 40 : 5, length = 95 + 5.969026 + height - 5;
    ExpectSolid(part.Folded(), {.volume = 60 * (2 * (95 + height - 5) + kPi / 4 * (25 - 9)), .size = {100, 60, height}});
    ExpectSolid(part.Flat(), {.volume = length * 60 * 2, .size = {length, 60, 2}});

    if (!hasWall) continue;
    // The base now ends at x = 80 while the given rounding still begins at x = 95.
    Rectangle(80, 60).Redraw(ZELISpecAttrAccess_var(base)->GetSpecObject(Key("Wall_Profile")));
    EXPECT_EQ(part.Update(), 1);
    EXPECT_EQ(ErrorOf(bend), "Bend.1 cannot be built.\nBend.1 finds no side on which it can join Wall.1 and Wall.2. "
                             "The surface given for it does not touch both: choose one that goes on from each of them.");
  }
}
