// Stairs around a plate: a profile of many parts swept along many edges. WallsOnEdges/Chain has the same stairs on one edge, made of single
// features.
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "support/SheetPart.h"
#include <benchmark/benchmark.h>
#include <cmath>
#include <numbers>

namespace {

// Even parts rise by 20 and odd ones go 20 sideways, so three parts give the corners (0, 0), (0,
// 20), (20, 20) and (20, 40).
Drawing Stairs(int parts)
{
  std::vector<Drawing::Point> corners{{0, 0}};
  for (int part = 0; part < parts; ++part) {
    const Drawing::Point last = corners.back();
    corners.push_back(part % 2 ? Drawing::Point{last.u + 20, last.v} : Drawing::Point{last.u, last.v + 20});
  }
  return Polyline(corners);
}

// Along the first edges of a plate with twelve of 100 mm.
void Sweep(benchmark::State& state)
{
  // Turning by 30 degrees at each corner closes the outline after twelve edges. Eleven points are
  // added to the first, and the twelfth edge leads back to it.
  constexpr double side = 100, turn = std::numbers::pi / 6;
  std::vector<Drawing::Point> outline{{0, 0}};
  for (int edge = 0; edge < 11; ++edge)
    outline.push_back({outline.back().u + side * std::cos(edge * turn), outline.back().v + side * std::sin(edge * turn)});
  for (auto _ : state) {
    state.PauseTiming();
    auto part = std::make_unique<SheetPart>();
    const ZELISpecObject_var plate = part->AddWall(Polygon(outline));
    // The plate is built before the timer starts, so that its edges can be picked and only the
    // walls count.
    part->Update();
    const ZELIJovNewWallOnEdge_var wall = part->GetFactory()->CreateNewWallOnEdge(part->GetPart());
    wall->SetType(ZELIJovNewWallOnEdge::Profile);
    for (int edge = 0; edge < state.range(1); ++edge) {
      // The remainder takes the last edge from point 11 back to point 0.
      const Drawing::Point &start = outline[edge], &end = outline[(edge + 1) % 12];
      wall->SetEdge(PickEdge(plate, {(start.u + end.u) / 2, (start.v + end.v) / 2, 2}));
    }
    wall->SetWallProfile(part->AddSketch(Stairs(static_cast<int>(state.range(0))), {.origin = {0, 0, 2}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}}));
    state.ResumeTiming();
    if (part->Update() != 0) state.SkipWithError("the walls were not built");
    state.PauseTiming();
    part.reset();
    state.ResumeTiming();
  }
  // One item is one part of the profile along one edge, so 10 parts on 12 edges count as 120.
  state.SetItemsProcessed(state.iterations() * state.range(0) * state.range(1));
}

}

BENCHMARK(Sweep)->Name("SweptWalls/PartsAndEdges")->ArgsProduct({{2, 5, 10}, {1, 4, 12}})->Unit(benchmark::kMillisecond);
