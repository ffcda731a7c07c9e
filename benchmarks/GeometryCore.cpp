/*
 * Times what a factory does with a body: taking in a kernel shape, finding the cells around an
 * edge, removing, purging, saving and loading, with a plain kernel walk over the same plate as a
 * yardstick. The plate is built from the benchmark's argument before the loop, so only the loop
 * body counts, less what is paused. Register and Purge run the same cycle and each pauses the half
 * that the other one times.
 */
#include "geometry/ZELGeoFactory.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <TopExp.hxx>
#include <benchmark/benchmark.h>
#include <sstream>

// On plates with the given number of faces.
namespace {

int Faces(const benchmark::State& state)
{
  return static_cast<int>(state.range(0));
}

// What the kernel itself needs to go through the shape.
void BareWalk(benchmark::State& state)
{
  const TopoDS_Shape plate = PlateWithFaces(Faces(state));
  for (auto _ : state) {
    TopTools_IndexedMapOfShape shapes;
    TopExp::MapShapes(plate, shapes);
  }
}

void Register(benchmark::State& state)
{
  const TopoDS_Shape plate = PlateWithFaces(Faces(state));
  ZELGeoFactory factory;
  for (auto _ : state) {
    factory.Remove(factory.CreateBody(plate));
    state.PauseTiming();
    // Without this purge the removed bodies would pile up in the factory and later rounds would
    // run under other conditions.
    factory.Purge();
    state.ResumeTiming();
  }
}

void Purge(benchmark::State& state)
{
  const TopoDS_Shape plate = PlateWithFaces(Faces(state));
  ZELGeoFactory factory;
  for (auto _ : state) {
    state.PauseTiming();
    factory.Remove(factory.CreateBody(plate));
    state.ResumeTiming();
    factory.Purge();
  }
}

void PurgeOfNothing(benchmark::State& state)
{
  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody(PlateWithFaces(Faces(state)));
  // The body is still held and was not removed, so this times a purge beside a living body of the
  // given size.
  for (auto _ : state) factory.Purge();
}

void FacesAtAnEdge(benchmark::State& state)
{
  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody(PlateWithFaces(Faces(state)));
  const ZELListPtrZELCell edges = CellsOf(body, 1);
  for (auto _ : state) {
    ZELListPtrZELCell faces;
    edges[1]->GetBoundedCells(body, faces);
  }
}

void LyingOn(benchmark::State& state, const gp_Pnt& start, const gp_Pnt& end)
{
  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody(PlateWithFaces(Faces(state)));
  // This edge is made apart from the plate, so its support has to be found from where it lies.
  const ZELCell_var edge = factory.GetCell(BRepBuilderAPI_MakeEdge(start, end));
  for (auto _ : state) {
    ZELListPtrZELCell supports;
    edge->GetBoundedCells(body, supports);
    if (supports.Size() != 1) state.SkipWithError("the edge lies on one cell");
  }
}

void EdgeOnAnEdge(benchmark::State& state) { LyingOn(state, {1, 0, 2}, {9, 0, 2}); }
void EdgeInAFace(benchmark::State& state) { LyingOn(state, {1, 1, 2}, {1, 9, 2}); }

void SaveAndLoad(benchmark::State& state)
{
  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody(PlateWithFaces(Faces(state)));
  for (auto _ : state) {
    // A new stream each round lets Load read just what this round has saved.
    std::stringstream data;
    factory.Save(data);
    ZELGeoFactory::Load(data);
  }
}

}

#define ON_PLATES(FUNCTION) \
  BENCHMARK(FUNCTION)->Name("Geometry/" #FUNCTION)->Arg(10)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond)

ON_PLATES(BareWalk);
ON_PLATES(Register);
ON_PLATES(Purge);
ON_PLATES(PurgeOfNothing);
ON_PLATES(FacesAtAnEdge);
ON_PLATES(EdgeOnAnEdge);
ON_PLATES(EdgeInAFace);
ON_PLATES(SaveAndLoad);
