// Extrusions with many legs, exploded; beside the update of the features that come out.
#include "ZELJovExtrusion/src/ZELJovExtrusionExploder.h"
#include "support/SheetPart.h"
#include <benchmark/benchmark.h>

namespace {

std::unique_ptr<SheetPart> MakeStairs(int legs, ZELISpecObject_var& extrusion)
{
  std::vector<Drawing::Point> corners{{0, 0}};
  // Legs go 30 ahead and 30 up in turn, each from the last corner. Five legs run through (30, 0),
  // (30, 30), (60, 30), (60, 60) and (90, 60), so there is always one corner more than legs.
  for (int leg = 0; leg < legs; ++leg) corners.push_back({corners.back().u + (leg % 2 ? 0 : 30), corners.back().v + (leg % 2 ? 30 : 0)});
  auto part = std::make_unique<SheetPart>();
  part->GetFactory()->CreateExtrusion(part->GetPart(), extrusion);
  ZELIJov_Extrude_var(extrusion)->SetProfile(part->AddSketch(Polyline(corners)), true, true, true);
  // The extrusion has to be built before it can be exploded, and here this falls outside the
  // measured time.
  part->Update();
  return part;
}

template <class Exploder> void Explode(benchmark::State& state)
{
  for (auto _ : state) {
    state.PauseTiming();
    ZELISpecObject_var extrusion;
    // A new part for each round, since exploding uses the extrusion up.
    auto part = MakeStairs(static_cast<int>(state.range(0)), extrusion);
    state.ResumeTiming();
    if (FAILED(Exploder(extrusion).Run())) state.SkipWithError("the extrusion was not exploded");
    state.PauseTiming();
    part.reset();
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * state.range(0));
}

// The features that an explode makes, built in one go.
void BuildWalls(benchmark::State& state)
{
  for (auto _ : state) {
    state.PauseTiming();
    ZELISpecObject_var extrusion;
    auto part = MakeStairs(static_cast<int>(state.range(0)), extrusion);
    ZELJovExtrusionExploder(extrusion).Run();
    // Another thickness puts all the new features out of date, so the update below builds every
    // one of them.
    part->SetThickness(1.9);
    state.ResumeTiming();
    part->Update();
    state.PauseTiming();
    part.reset();
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * state.range(0));
}

}

BENCHMARK(BuildWalls)->Name("Extrusions/Exploded/Update")->Arg(5)->Arg(50)->Unit(benchmark::kMillisecond);
// Both exploders get the same stairs as the plain update above. As all count legs, their rates can
// be compared directly.
BENCHMARK(Explode<ZELJovExtrusionExploder>)->Name("Extrusions/Explode/Bends")->Arg(5)->Arg(50)->Unit(benchmark::kMillisecond);
BENCHMARK(Explode<ZELJovExtrusionNewExploder>)->Name("Extrusions/Explode/Edges")->Arg(5)->Arg(50)->Unit(benchmark::kMillisecond);
