// What an update costs beside the plates that it does not touch.
#include "support/BlockPart.h"
#include <benchmark/benchmark.h>

namespace {

struct Plates : BlockPart
{
  // Plates 20 long start every 30 and so stay 10 apart; the fourth begins at 90. They are only
  // drawn here, and the caller updates.
  explicit Plates(int count)
  {
    for (int index = 0; index < count; ++index)
      last = AddBlock(Rectangle(20, 10), 1, TestJoint::Apart, {.origin = {30.0 * index, 0, 0}});
  }

  ZELISpecObject_var last;
};

void BuildPlates(benchmark::State& state)
{
  for (auto _ : state) {
    state.PauseTiming();
    {
      // The inner block ends while the timer is paused, so taking the part down does not count.
      Plates part(state.range(0));
      state.ResumeTiming();
      part.Update();
      state.PauseTiming();
    }
    state.ResumeTiming();
  }
  // Inverting the rate turns it into time per plate: 100 plates in 0.5 s give 200 per second,
  // shown as 0.005 s.
  state.counters["per plate"] = benchmark::Counter(state.range(0), benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}

void ChangeLastPlate(benchmark::State& state)
{
  Plates part(state.range(0));
  part.Update();
  double height = 1;
  for (auto _ : state) {
    // The height is new each round, 2, 3 and so on, so there is always a change to update.
    SetHeight(part.last, ++height);
    part.Update();
  }
}

void UpdateNothing(benchmark::State& state)
{
  Plates part(state.range(0));
  part.Update();
  for (auto _ : state) part.Update();
}

void DrawPlates(benchmark::State& state)
{
  for (auto _ : state) Plates part(state.range(0));
}

}

BENCHMARK(DrawPlates)->Arg(10)->Arg(500)->Unit(benchmark::kMillisecond);
BENCHMARK(BuildPlates)->Arg(1)->Arg(10)->Arg(100)->Arg(500)->Unit(benchmark::kMillisecond);
BENCHMARK(ChangeLastPlate)->Arg(1)->Arg(10)->Arg(100)->Arg(500)->Unit(benchmark::kMillisecond);
BENCHMARK(UpdateNothing)->Arg(1)->Arg(500)->Unit(benchmark::kMillisecond);
