/*
 * Measures single operations on a document of linked objects: reading and writing values, setting
 * links, marking as out of date and making objects. All but the last share one chain, built on
 * first use and never rebuilt, so each finds it as the one before left it. Those that need a
 * certain state bring the chain up to date themselves.
 */
#include "support/SpecDocument.h"
#include <benchmark/benchmark.h>

namespace {

// 10,000 objects with 10 values each, every one made from the one before it.
struct Chain : SpecDocument
{
  Chain()
  {
    for (int index = 0; index < 10000; ++index) {
      const auto object = Make("TestItem");
      // The first object has nothing to link to and so has nine values. The others have ten: the
      // link, four single values and five in the list.
      if (!objects.empty()) object->SetSpecObject(Key("Link"), objects.back());
      object->SetInteger(Key("Integer"), index);
      object->SetDouble(Key("Double"), index);
      object->SetBoolean(Key("Boolean"), true);
      object->SetString(Key("String"), "a text of some length");
      for (int place = 0; place < 5; ++place) object->SetInteger(Key("ListInteger"), place);
      objects.push_back(object);
    }
  }

  void Update()
  {
    // Goes from the front, so that the object each one is made from is up to date before it.
    for (const auto& object : objects) BringUpToDate(object);
  }

  std::vector<ZELSpecObject_var> objects;
};

Chain& Document()
{
  // Built during the first call, which the benchmarks make before their timed loops.
  static Chain chain;
  return chain;
}

void ReadAttribute(benchmark::State& state)
{
  ZELSpecObject& object = *Document().objects[5000];
  ZELISpecAttrKey* const key = Key("Double");
  for (auto _ : state) benchmark::DoNotOptimize(object.GetDouble(key));
}

// The first object; all others are out of date already.
void WriteAttribute(benchmark::State& state)
{
  ZELSpecObject& head = *Document().objects.front();
  ZELISpecAttrKey* const key = Key("Double");
  double value = 0;
  // A new value each time, so that no write repeats the one before.
  for (auto _ : state) head.SetDouble(key, ++value);
}

void WriteLink(benchmark::State& state)
{
  ZELSpecObject& head = *Document().objects.front();
  ZELISpecAttrKey* const key = Key("SecondLink");
  const ZELISpecObject_var linked[] = {Document().Make("TestItem"), Document().Make("TestItem")};
  int turn = 0;
  // Takes the two objects in turn, so each write changes the link.
  for (auto _ : state) head.SetSpecObject(key, linked[++turn % 2]);
}

void MarkDependents(benchmark::State& state)
{
  ZELSpecObject& head = *Document().objects.front();
  for (auto _ : state) {
    state.PauseTiming();
    // Marking leaves the chain out of date, so it has to be brought up to date again before each
    // round, off the clock.
    Document().Update();
    state.ResumeTiming();
    head.SetToBeUpdated();
  }
}

void FindOutOfDate(benchmark::State& state)
{
  Document().Update();
  Document().objects[9990]->SetToBeUpdated();
  for (auto _ : state) {
    int count = 0;
    for (const auto& object : Document().objects) count += !object->IsUpToDate();
    // Marking object 9990 reaches everything behind it: 9990 to 9999 are 10 objects.
    if (count != 10) state.SkipWithError("wrong count");
  }
}

void MakeObject(benchmark::State& state)
{
  // A document of its own keeps the new objects out of the shared one.
  const SpecDocument document;
  for (auto _ : state) document.Make("TestItem");
}

}

BENCHMARK(ReadAttribute)->Name("Document/ReadAttribute");
BENCHMARK(WriteAttribute)->Name("Document/WriteAttributeBefore10000Dependents");
BENCHMARK(WriteLink)->Name("Document/WriteLinkBefore10000Dependents");
BENCHMARK(MarkDependents)->Name("Document/Mark10000Dependents");
BENCHMARK(FindOutOfDate)->Name("Document/FindOutOfDateAmong10000");
// The number of rounds is fixed, so each run makes equally many objects, however fast the machine
// is.
BENCHMARK(MakeObject)->Name("Document/MakeObject")->Iterations(100000);
