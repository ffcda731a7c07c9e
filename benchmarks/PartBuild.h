#pragma once
#include "support/SheetPart.h"
#include <benchmark/benchmark.h>
#include <memory>

// The time for one feature in a part that is built for the first time. Adding the features, as many as the benchmark's first argument
// says, does not count.
template <class Add> void MeasureFirstUpdate(benchmark::State& state, const Add& add)
{
  const auto count = static_cast<int>(state.range(0));
  for (auto _ : state) {
    state.PauseTiming();
    auto part = std::make_unique<SheetPart>();
    add(*part, count);
    state.ResumeTiming();
    if (part->Update() != 0) state.SkipWithError("a feature was not built");
    state.PauseTiming();
    part.reset();
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * count);
}
