/*
 * Times how an object is asked for an interface, with and without success, and how a line is added
 * to the dictionary. The queries all start from a test object that Square makes outside the timed
 * loop.
 */
#include "object-modeler/ZELFillDictionary.h"
#include "object-modeler/ZELOMModule.h"
#include "object-modeler/ZELObject.h"
#include "support/TestShapes.h"
#include <benchmark/benchmark.h>

namespace {

ZELHandle<ZELObject> Square()
{
  ZELUnicodeString message;
  // Being static, the module is loaded once, by the first call; each call still makes its own
  // object, or gives null if loading failed.
  static const bool loaded = ZELOMModule::Load("ZELTestShapes", message) != nullptr;
  return loaded ? ZELMake<ZELObject>("TestSquare") : nullptr;
}

template <class Interface> void Query(benchmark::State& state)
{
  const auto square = Square();
  for (auto _ : state) benchmark::DoNotOptimize(ZELHandle<Interface>(square));
}

void ChainedQueryAgain(benchmark::State& state)
{
  const auto square = Square();
  // Keeps the first answer alive, so that the timed queries ask again for something already in
  // use.
  const ZELTestShape_var held = square;
  for (auto _ : state) benchmark::DoNotOptimize(ZELTestShape_var(square));
}

class NobodysInterface : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(NobodysInterface)
};

void FillDictionary(benchmark::State& state)
{
  const ZELMetaClass* const interface = ZELTestArea::MetaObject();
  // Gives each round a type name of its own: BenchmarkType0, BenchmarkType1 and so on.
  int round = 0;
  for (auto _ : state) {
    const std::string name = "BenchmarkType" + std::to_string(round++);
    const ZELMetaClass implementation{"Implementation", ZELClassKind::Direct, interface, {ZELMetaClass::OfLateType(name)}};
    ZELFillDictionary::Register(&implementation, interface, nullptr, nullptr, 1);
  }
}

}

BENCHMARK(Query<ZELTestArea>)->Name("ObjectModeler/Query");
BENCHMARK(ChainedQueryAgain)->Name("ObjectModeler/ChainedQueryAgain");
BENCHMARK(Query<NobodysInterface>)->Name("ObjectModeler/FailedQuery");
// With a fixed count the library need not call the function repeatedly to find one, which would
// start the names at 0 again.
BENCHMARK(FillDictionary)->Name("ObjectModeler/RegisterOneLine")->Iterations(10000);
