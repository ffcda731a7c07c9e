// Parts with many walls on edges, as one feature for each edge or for all of them, beside the same part made of walls and bends.
#include "PartBuild.h"
#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "support/EdgeWalls.h"
#include <benchmark/benchmark.h>

namespace {

// A plate with a tongue of 60 mm for each wall.
ZELISpecObject_var AddPlate(SheetPart& part, int count)
{
  std::vector<Drawing::Point> outline{{0, 0}};
  for (int number = 0; number < count; ++number) {
    const double low = 70 * number;
    // Each round draws one tongue and the notch after it, 10 mm deep and 10 mm wide. Two walls
    // give the tongues 0 to 60 and 70 to 130 at x = 100, and an outline of 10 points.
    outline.insert(outline.end(), {{100, low}, {100, low + 60}, {90, low + 60}, {90, low + 70}});
  }
  outline.push_back({0, 70. * count});
  return part.AddWall(Polygon(outline));
}

ZELListValZELISpecObject_var AddTongues(SheetPart& part, int count)
{
  const ZELISpecObject_var plate = AddPlate(part, count);
  // Edges can only be picked on a plate that is built.
  part.Update();
  ZELListValZELISpecObject_var edges;
  // The point is the middle of the tongue's end, on the upper side of the plate: (100, 30, 2),
  // then (100, 100, 2). All edges are picked before any wall is added.
  for (int number = 0; number < count; ++number) edges.Append(PickEdge(plate, {100, 70. * number + 30, 2}));
  return edges;
}

void AddWallsAndBends(SheetPart& part, int count)
{
  const ZELISpecObject_var plate = AddPlate(part, count);
  SketchPlane plane{.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}};
  // The origin is the far end of a tongue and the wall runs back from there: from y = 60 to 0,
  // then from 130 to 70. So each wall covers its whole tongue.
  for (int number = 0; number < count; ++number, plane.origin[1] += 70) part.AddBend(plate, part.AddWall(Rectangle(60, 40), plane));
}

using AddOnEdge = ZELISpecObject_var(SheetPart&, const ZELISpecObject_var& edge);

ZELISpecObject_var AddEdgeWall(SheetPart& part, const ZELISpecObject_var& edge)
{
  return AddEdgeWalls(part, {edge}, {.length = 40});
}

ZELISpecObject_var AddFlange(SheetPart& part, const ZELISpecObject_var& edge)
{
  return part.AddFlange(edge, {.height = 40, .withBend = true});
}

template <AddOnEdge Add = AddEdgeWall> ZELListValZELISpecObject_var AddOneByOne(SheetPart& part, int count)
{
  ZELListValZELISpecObject_var walls;
  // Makes one feature for each edge. AddTongues has updated the plate by now, but the walls are
  // left for the caller to build.
  for (const ZELISpecObject_var& edge : AddTongues(part, count)) walls.Append(Add(part, edge));
  return walls;
}

// Each wall stands on the end of the one before, so its edge can only be picked when that is there.
template <class Update> ZELListValZELISpecObject_var AddChain(SheetPart& part, int count, AddOnEdge add, const Update& update)
{
  ZELListValZELISpecObject_var walls;
  ZELISpecObject_var last = part.AddWall(Rectangle(40, 60));
  part.Update();
  ZELMathPoint edge{40, 30, 2};
  for (int number = 0; number < count; ++number) {
    walls.Append(last = add(part, PickEdge(last, edge)));
    // Must come before the next pick, which needs the wall just added. It is handed in so that a
    // benchmark can time this step alone.
    update();
    // The picked point climbs like stairs: from (40, 30, 2) to (42, 30, 40), then (80, 30, 42),
    // then (82, 30, 80).
    edge = number % 2 == 0 ? edge + ZELMathVector{2, 0, 38} : edge + ZELMathVector{38, 0, 2};
  }
  return walls;
}

template <AddOnEdge Add = AddEdgeWall> ZELListValZELISpecObject_var AddChain(SheetPart& part, int count)
{
  // For callers that do not time the single updates. The last wall is built too when this returns.
  return AddChain(part, count, Add, [&] { part.Update(); });
}

void AddTogether(SheetPart& part, int count)
{
  // The same edges and length as one by one, but a single feature holds all the walls.
  AddEdgeWalls(part, AddTongues(part, count), {.length = 40});
}

template <auto Add> void Build(benchmark::State& state)
{
  MeasureFirstUpdate(state, Add);
}

void Lengthen(const ZELISpecObject_var& walls, double length)
{
  // The conversion is null for a feature of the other kind, so one benchmark serves both kinds of
  // wall.
  if (ZELIJovNewWallOnEdge_var(walls)) Change(walls, EdgeWalls{.length = length});
  else Change(walls, Flange{.height = length, .withBend = true});
}

// The first wall becomes longer or shorter. All others are built on the part behind it.
template <auto Add> void ChangeFirst(benchmark::State& state)
{
  SheetPart part;
  // The list counts from 1, so this is the wall at the front.
  const ZELISpecObject_var first = Add(part, static_cast<int>(state.range(0)))[1];
  part.Update();
  for (int change = 0; auto _ : state) {
    state.PauseTiming();
    // Gives 41, 40, 41 and so on. The walls were made with 40, so the first round is a change as
    // well.
    Lengthen(first, 40 + ++change % 2);
    state.ResumeTiming();
    if (part.Update() != 0) state.SkipWithError("a wall was not built");
  }
  ReportHeldMemory(state);
}

void BuildChain(benchmark::State& state)
{
  const auto count = static_cast<int>(state.range(0));
  for (auto _ : state) {
    // The clock stands still for the whole round except inside the function below. The update of
    // the first plate in AddChain therefore does not count either.
    state.PauseTiming();
    auto part = std::make_unique<SheetPart>();
    AddChain(*part, count, AddEdgeWall, [&] {              // picking and adding does not count
      state.ResumeTiming();
      if (part->Update() != 0) state.SkipWithError("a wall was not built");
      state.PauseTiming();
    });
    // Taking the part down is not measured. The clock must run again at the end of the round, as
    // it did at its start.
    part.reset();
    state.ResumeTiming();
  }
  // Gives a rate per wall, so chains of 10 and 100 can be compared directly.
  state.SetItemsProcessed(state.iterations() * count);
}

// A feature with several walls becomes single ones. Beside that, their update alone: they are what a program would have made, sketches included.
template <bool CountsExplode> void Explode(benchmark::State& state)
{
  for (auto _ : state) {
    state.PauseTiming();
    auto part = std::make_unique<SheetPart>();
    ZELISpecObject_var walls = AddEdgeWalls(*part, AddTongues(*part, static_cast<int>(state.range(0))), {.length = 40});
    part->Update();
    // With the flag, the time covers separating, removing the old feature and the update. Without
    // it, the clock stays off until only the update is left.
    if (CountsExplode) state.ResumeTiming();
    if (FAILED(ZELJovNewWallOnEdgeExplode(walls).Explode())) state.SkipWithError("the walls were not separated");
    // The feature with all the walls goes once the single ones are made, so the update below
    // builds each wall only once.
    LifeCycleObject_var(walls)->remove(0);
    if (!CountsExplode) {
      part->SetThickness(1.9);                             // all of them are built again
      state.ResumeTiming();
    }
    if (part->Update() != 0) state.SkipWithError("a wall was not built");
    state.PauseTiming();
    // The handle is let go before the part it belongs to, and both while the clock stands still.
    walls = {};
    part.reset();
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * state.range(0));
}

void ListBends(benchmark::State& state)
{
  MeasureListOfBends(state, AddOneByOne<>, 1);
}

}

BENCHMARK(Build<AddWallsAndBends>)->Name("WallsOnEdges/AsWallsAndBends")->Arg(1)->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(Build<AddOneByOne<>>)->Name("WallsOnEdges/OneByOne")->Arg(1)->Arg(4)->Arg(10)->Arg(12)->Arg(40)->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(Build<AddTogether>)->Name("WallsOnEdges/Together")->Arg(4)->Arg(12)->Arg(40)->Arg(100)->Unit(benchmark::kMillisecond);
// Explode and Exploded/Update take the same numbers of walls, so the difference between them is
// the cost of separating.
BENCHMARK(Explode<true>)->Name("WallsOnEdges/Explode")->Arg(4)->Arg(12)->Arg(40)->Unit(benchmark::kMillisecond);
BENCHMARK(Explode<false>)->Name("WallsOnEdges/Exploded/Update")->Arg(4)->Arg(12)->Arg(40)->Unit(benchmark::kMillisecond);
BENCHMARK(BuildChain)->Name("WallsOnEdges/Chain")->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(ListBends)->Name("WallsOnEdges/ListBends")->Arg(10)->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);
BENCHMARK(ChangeFirst<AddOneByOne<>>)->Name("WallsOnEdges/ChangeFirst")->Arg(10)->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);
BENCHMARK(ChangeFirst<AddOneByOne<AddFlange>>)->Name("WallsOnEdges/ChangeFirstClassic")->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);
BENCHMARK(ChangeFirst<AddChain<>>)->Name("WallsOnEdges/ChangeFirstOfChain")->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);
BENCHMARK(ChangeFirst<AddChain<AddFlange>>)->Name("WallsOnEdges/ChangeFirstOfChainClassic")->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);
