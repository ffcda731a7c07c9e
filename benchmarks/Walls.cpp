// Parts of separate plates, each with a hole, beside the bare operations of the geometric kernel that one plate needs.
#include "PartBuild.h"
#include "interfaces/ZELIJov_Wall.h"
#include <BOPAlgo_ArgumentAnalyzer.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepBuilderAPI_Transform.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <BRep_Builder.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Compound.hxx>
#include <TopoDS_Edge.hxx>
#include <gp_Circ.hxx>
#include <gp_Pln.hxx>
#include <benchmark/benchmark.h>
#include <sys/resource.h>

namespace {

const Drawing kPlate = Rectangle(100, 60).WithHole({30, 30}, 10);

ZELISpecObject_var AddPlate(SheetPart& part, int number)
{
  // The plates are stacked 10 apart along z, so number 5 lies at 50.
  return part.AddWall(kPlate, {.origin = {0, 0, 10. * number}});
}

// Linux gives the peak in kilobytes, hence the division. It is the peak of the whole process and
// never falls, so a benchmark that ran earlier can determine the figure.
void ReportMemory(benchmark::State& state)
{
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  state.counters["peak_MB"] = static_cast<double>(usage.ru_maxrss) / 1024;
}

// The time for one plate, in a part that grows to the given number.
void BuildPlates(benchmark::State& state)
{
  MeasureFirstUpdate(state, [](SheetPart& part, int count) {
    for (int number = 0; number < count; ++number) AddPlate(part, number);
  });
  ReportMemory(state);
}

// One more plate behind the others.
void AddOnePlate(benchmark::State& state)
{
  SheetPart part;
  auto number = static_cast<int>(state.range(0));
  for (int plate = 0; plate < number; ++plate) AddPlate(part, plate);
  part.Update();
  for (auto _ : state) {
    state.PauseTiming();
    // Drawing the plate is paused and only the update counts. The number rises with each round, so
    // no two plates coincide.
    AddPlate(part, number++);
    state.ResumeTiming();
    part.Update();
  }
}

// A plate that was drawn anew.
void ChangePlate(benchmark::State& state)
{
  SheetPart part;
  ZELISpecObject_var sketch;
  ZELIJov_Wall_var(AddPlate(part, 0))->GetProfile(sketch);
  part.Update();
  for (int change = 0; auto _ : state) {
    state.PauseTiming();
    // The width alternates between 61 and 60, starting with 61, so each round differs from the one
    // before and the update has work to do. The new drawing has no hole.
    Rectangle(100, 60 + ++change % 2).Redraw(sketch);
    state.ResumeTiming();
    part.Update();
  }
}

void UpdateUnchangedPart(benchmark::State& state)
{
  SheetPart part;
  for (int plate = 0; plate < state.range(0); ++plate) AddPlate(part, plate);
  // This first update builds everything, so the timed ones meet a part in which nothing has
  // changed.
  part.Update();
  for (auto _ : state) part.Update();
}

TopoDS_Wire PlateOutline()
{
  BRepBuilderAPI_MakePolygon outline;
  for (const gp_Pnt& corner : {gp_Pnt(0, 0, 0), {100, 0, 0}, {100, 60, 0}, {0, 60, 0}}) outline.Add(corner);
  // Adds the fourth side, from the last corner back to the first.
  outline.Close();
  return outline.Wire();
}

// The same plate and its flat pattern, from lines and a circle: wires that do not cross themselves, a face with a hole, two sheets.
void KernelAlone(benchmark::State& state)
{
  for (auto _ : state) {
    const TopoDS_Wire outline = PlateOutline();
    const TopoDS_Edge circle = BRepBuilderAPI_MakeEdge(gp_Circ({{30, 30, 0}, {0, 0, 1}}, 10));
    const TopoDS_Wire hole = BRepBuilderAPI_MakeWire(circle);
    // The check takes a single shape, so both wires go into one compound. That way it also finds a
    // hole that crosses the outline, not only a wire that crosses itself.
    TopoDS_Compound drawn;
    BRep_Builder().MakeCompound(drawn);
    for (const TopoDS_Wire& wire : {outline, hole}) BRep_Builder().Add(drawn, wire);

    BOPAlgo_ArgumentAnalyzer check;
    check.SetShape1(drawn);
    check.SelfInterMode() = true;
    check.Perform();
    if (check.HasFaulty()) state.SkipWithError("the drawing crosses itself");

    BRepBuilderAPI_MakeFace face(gp_Pln(), outline);
    // Outline and circle both run counterclockwise about z. The hole has to run the other way, so
    // that the material lies outside it.
    face.Add(TopoDS::Wire(hole.Reversed()));
    // The transformation is the identity; what matters is the copy, a second face with its own
    // geometry for the flat sheet.
    BRepBuilderAPI_Transform move(face.Face(), gp_Trsf(), true);
    benchmark::DoNotOptimize(BRepPrimAPI_MakePrism(face.Face(), gp_Vec(0, 0, 2), true).Shape());
    benchmark::DoNotOptimize(BRepPrimAPI_MakePrism(move.Shape(), gp_Vec(0, 0, 2), true).Shape());
  }
}

// A row of plates, each tangent to the one before it.
void BuildTangentPlates(benchmark::State& state)
{
  const auto count = static_cast<int>(state.range(0));
  for (auto _ : state) {
    state.PauseTiming();
    auto part = std::make_unique<SheetPart>();
    ZELISpecObject_var last = part->AddWall(kPlate);
    // The first plate is built before the timer starts, so the timed update deals with the plates
    // that follow it.
    part->Update();
    for (int number = 1; number < count; ++number) {
      // Each plate is 100 long and moved on by 100, so it begins where the one before it ends;
      // number 3 starts at x = 300.
      const ZELISpecObject_var next = part->AddWall(kPlate, {.origin = {100. * number, 0, 0}});
      ZELIJov_Wall_var(next)->AddTangentTo(last);
      last = next;
    }
    state.ResumeTiming();
    if (part->Update() != 0) state.SkipWithError("a plate was not built");
    // The part is deleted while the timer is paused, as only the update is to count.
    state.PauseTiming();
    part.reset();
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * count);
}

}

BENCHMARK(KernelAlone)->Name("Walls/KernelAlone")->Unit(benchmark::kMicrosecond);
BENCHMARK(BuildPlates)->Name("Walls/Build")->Arg(1)->Arg(10)->Arg(100)->Arg(500)->Unit(benchmark::kMillisecond);
// The number of rounds is fixed because each one leaves a plate behind: a part of 500 ends with
// 550.
BENCHMARK(AddOnePlate)->Name("Walls/AddOneBehind")->Arg(1)->Arg(100)->Arg(500)->Iterations(50)->Unit(benchmark::kMicrosecond);
BENCHMARK(ChangePlate)->Name("Walls/Change")->Unit(benchmark::kMicrosecond);
BENCHMARK(UpdateUnchangedPart)->Name("Walls/UpdateUnchanged")->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK(BuildTangentPlates)->Name("Walls/BuildTangent")->Arg(2)->Arg(10)->Unit(benchmark::kMillisecond);
