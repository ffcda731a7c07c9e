// Parts of half tubes beside the bare operations of the geometric kernel that one of them needs.
#include "PartBuild.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "sheet-metal/FeatureDescription.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepOffset_MakeOffset.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <benchmark/benchmark.h>
#include <gp_Circ.hxx>

namespace {

// The tubes are half circles of radius 50, set 200 apart along z, so number 3 starts at 600. The
// number must be new for each tube, or two would lie in the same place.
ZELISpecObject_var AddHalfTube(SheetPart& part, int number)
{
  ZELISpecObject_var wall;
  part.GetFactory()->CreateRolledWall(part.GetPart(), wall);
  ZELIJov_Extrude_var(wall)->SetProfile(part.AddSketch(Arc({0, 0}, 50, 0, 180), {.origin = {0, 0, 200. * number}}), true, true, true);
  return wall;
}

// The time for one half tube, in a part that grows to the given number.
void BuildTubes(benchmark::State& state)
{
  MeasureFirstUpdate(state, [](SheetPart& part, int count) {
    for (int number = 0; number < count; ++number) AddHalfTube(part, number);
  });
}

void AddOneTube(benchmark::State& state)
{
  SheetPart part;
  auto number = static_cast<int>(state.range(0));
  for (int tube = 0; tube < number; ++tube) AddHalfTube(part, tube);
  part.Update();
  for (auto _ : state) {
    state.PauseTiming();
    // The number goes on rising, so each tube comes behind the last and the part keeps growing.
    AddHalfTube(part, number++);
    state.ResumeTiming();
    part.Update();
  }
}

void ShowTube(benchmark::State& state)
{
  SheetPart part;
  const ZELISmPreview_var tube = AddHalfTube(part, 0);
  part.Update();
  for (auto _ : state) {
    ZELBody_var shown;
    if (FAILED(tube->ComputePreview("", shown))) state.SkipWithError("the half tube is not shown");
    // Takes the shown body out of its factory again, so that previews do not gather there; this is
    // part of the measured time.
    shown->GetFactory()->Remove(shown);
  }
}

// Two quarters are swept and thickened; flat, two rectangles are made and thickened.
void KernelAlone(benchmark::State& state)
{
  const gp_Circ circle(gp_Ax2(), 50);
  // Thickening is switched on by the last argument, so the result is a sheet of 2 and not just an
  // offset skin.
  const auto thicken = [](const TopoDS_Shape& skin) {
    BRepOffset_MakeOffset sheet(skin, 2, 1e-4, BRepOffset_Skin, false, false, GeomAbs_Intersection, true);
    benchmark::DoNotOptimize(sheet.Shape());
  };
  const auto sweep = [](BRepBuilderAPI_MakeWire profile) { return BRepPrimAPI_MakePrism(profile.Wire(), gp_Vec(0, 0, 100), true).Shape(); };
  for (auto _ : state) {
    thicken(sweep({BRepBuilderAPI_MakeEdge(circle, 0, M_PI / 2), BRepBuilderAPI_MakeEdge(circle, M_PI / 2, M_PI)}));
    // The flat length of 160 in two pieces of 80 stands in for the half circle, which is about 157
    // long at radius 50.
    thicken(sweep({BRepBuilderAPI_MakeEdge(gp_Pnt(0, 0, 0), gp_Pnt(0, 80, 0)), BRepBuilderAPI_MakeEdge(gp_Pnt(0, 80, 0), gp_Pnt(0, 160, 0))}));
  }
}

}

BENCHMARK(KernelAlone)->Name("RolledWalls/KernelAlone")->Unit(benchmark::kMicrosecond);
BENCHMARK(BuildTubes)->Name("RolledWalls/Build")->Arg(1)->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond);
// The fixed 50 rounds bound the growth: starting from 100 tubes, the part ends with 150.
BENCHMARK(AddOneTube)->Name("RolledWalls/AddOneBehind")->Arg(1)->Arg(100)->Iterations(50)->Unit(benchmark::kMicrosecond);
BENCHMARK(ShowTube)->Name("RolledWalls/Preview")->Unit(benchmark::kMicrosecond);
