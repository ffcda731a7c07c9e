#pragma once
#include "support/SheetPart.h"
#include "technology/ZELIStmTechnologicalFactory.h"
#include <benchmark/benchmark.h>
#include <malloc.h>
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

inline void ReportHeldMemory(benchmark::State& state)
{
  state.counters["held_MB"] = static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd) / (1 << 20);
}

// The list of all bends of a part that is up to date.
template <class Add> void MeasureListOfBends(benchmark::State& state, const Add& add, int bendsEach)
{
  const auto count = static_cast<int>(state.range(0));
  SheetPart part;
  add(part, count);
  part.Update();
  const ZELIStmTechnologicalFactory_var processes = part.GetFactory()->CreateOrderProcess();
  for (auto _ : state) {
    ZELListPtrZELIStmTechnologicalProcess bends;
    if (FAILED(processes->CreateAllTechProcess({}, bends)) || bends.Size() != bendsEach * count) state.SkipWithError("a bend is missing");
    for (ZELIStmTechnologicalProcess* const bend : bends) bend->Release();
  }
  ReportHeldMemory(state);
}
