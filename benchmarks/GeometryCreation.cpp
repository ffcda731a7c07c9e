/*
 * Times three operators that make or move shapes, two of them beside the bare kernel call with the
 * same measures. Run puts the shape into a factory once, then in each round has the given function
 * create an operator and runs it. Creating and running count; clearing away the result is paused.
 */
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_Transform.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <BRep_Builder.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS_Compound.hxx>
#include <benchmark/benchmark.h>

// Operators beside the bare calls of the kernel that they stand on, for plates with the given number of faces.
namespace {

using Create = ZELTopOperator* (*)(ZELGeoFactory&, const ZELBody_var&);

void Run(benchmark::State& state, const TopoDS_Shape& shape, Create create)
{
  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody(shape);
  for (auto _ : state) {
    std::unique_ptr<ZELTopOperator> modeler(create(factory, body));
    modeler->Run();
    // The result is fetched before the operator is deleted, and the purge comes last, when the
    // operator is gone. Each round thus starts with only the input body in use.
    state.PauseTiming();
    factory.Remove(modeler->GetResult());
    modeler.reset();
    factory.Purge();
    state.ResumeTiming();
  }
}

TopoDS_Shape Solid(const benchmark::State& state)
{
  return PlateWithFaces(static_cast<int>(state.range(0)));
}

TopoDS_Shape Profile(const benchmark::State& state)
{
  Plate plate = PlateWithFaces(static_cast<int>(state.range(0)));
  // Without thickness the plate is a flat profile, which the prism can sweep into a solid.
  plate.thickness = 0;
  return plate;
}

void BareMove(benchmark::State& state)
{
  const TopoDS_Shape plate = Solid(state);
  gp_Trsf move;
  // The last argument below asks for copied geometry; otherwise a mere shift would only change the
  // location of the shape.
  move.SetTranslation({0, 0, 5});
  for (auto _ : state) BRepBuilderAPI_Transform(plate, move, true).Shape();
}

void Move(benchmark::State& state)
{
  // The return type is spelled out because a lambda converts only to a function pointer with
  // exactly the same return type.
  Run(state, Solid(state), [](ZELGeoFactory& factory, const ZELBody_var& body) -> ZELTopOperator* {
    const auto move = ZELCreateDynTransformation(factory, {}, body);
    move->SetTransformation(ZELMathVector(0, 0, 5));
    return move;
  });
}

void BarePrism(benchmark::State& state)
{
  const TopoDS_Shape profile = Profile(state);
  for (auto _ : state) BRepPrimAPI_MakePrism(profile, gp_Vec(0, 0, 5), true).Shape();
}

void Prism(benchmark::State& state)
{
  Run(state, Profile(state), [](ZELGeoFactory& factory, const ZELBody_var& body) -> ZELTopOperator* {
    return ZELCreateTopPrism(factory, {}, body, {0, 0, 1}, 0, 5);
  });
}

void ShellFromClosedWires(benchmark::State& state)
{
  TopoDS_Compound wires;
  BRep_Builder().MakeCompound(wires);
  // Only the wires go into the compound, without their face, so the operator has to make the face
  // on the plane it is given.
  for (TopExp_Explorer wire(Profile(state), TopAbs_WIRE); wire.More(); wire.Next()) BRep_Builder().Add(wires, wire.Current());
  Run(state, wires, [](ZELGeoFactory& factory, const ZELBody_var& body) {
    return ZELCreateShellFromClosedWire(factory, {}, body, factory.CreatePlane({}));
  });
}

}

#define ON_PLATES(FUNCTION) \
  BENCHMARK(FUNCTION)->Name("Geometry/" #FUNCTION)->Arg(10)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond)

ON_PLATES(BareMove);
ON_PLATES(Move);
ON_PLATES(BarePrism);
ON_PLATES(Prism);
ON_PLATES(ShellFromClosedWires);
