/*
 * Compares operators with the kernel calls behind them, row by row from one table. While the
 * program starts, each row is registered twice, once for the kernel and once for the operator, and
 * both runs build the same Part before their loop. The kernel functions read its shapes, the
 * operator functions its bodies, which were made from those shapes. A new comparison needs only a
 * new row, provided that both of its functions use the same inputs and measures.
 */
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/TopFillet.h"
#include "geometry/TopOffset.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "support/Plate.h"
#include <BRepAlgoAPI_Common.hxx>
#include <BRepAlgoAPI_Section.hxx>
#include <BRepAlgoAPI_Splitter.hxx>
#include <BRepBuilderAPI_Copy.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepBuilderAPI_Transform.hxx>
#include <BRepExtrema_DistShapeShape.hxx>
#include <BRepFilletAPI_MakeFillet.hxx>
#include <BRepOffset_MakeOffset.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <BRep_Builder.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopoDS.hxx>
#include <benchmark/benchmark.h>
#include <gp_Pln.hxx>

// Each operator beside the bare call of the geometric kernel that it stands on.
namespace {

TopoDS_Shape Plane(const gp_Pnt& origin, const gp_Dir& normal, double size)
{
  // The bounds run from -size to size both ways, so a size of 50 gives a square of 100 with the
  // origin in its middle.
  return BRepBuilderAPI_MakeFace(gp_Pln(origin, normal), -size, size, -size, size);
}

TopoDS_Shape Line(const gp_Pnt& start, const gp_Pnt& end)
{
  return BRepBuilderAPI_MakeWire(BRepBuilderAPI_MakeEdge(start, end));
}

// A shape for the kernel, and the same as a body.
struct Input
{
  Input(ZELGeoFactory& factory, const TopoDS_Shape& made) : shape(made), body(factory.CreateBody(made)) {}

  TopTools_ListOfShape AsList() const
  {
    TopTools_ListOfShape list;
    list.Append(shape);
    return list;
  }

  TopoDS_Shape shape;
  ZELBody_var body;
};

// A plate with square holes, and what is brought to it.
struct Part
{
  explicit Part(int faces) : plate(PlateWithFaces(faces)) {}

  TopoDS_Shape Flat() const
  {
    // Works on a copy, since the member plate must keep its thickness for the solid.
    Plate flat = plate;
    flat.thickness = 0;
    return flat;
  }

  // The plate's bottom and its first side.
  TopoDS_Shape Bent() const
  {
    // The first and the last face that the explorer meets are taken, so this depends on the order
    // in which the plate lists its faces. The two have to share an edge, or CornerOfBent finds no
    // corner.
    std::vector<TopoDS_Shape> faces;
    for (TopExp_Explorer face(TopoDS_Shape(plate), TopAbs_FACE); face.More(); face.Next()) faces.push_back(face.Current());
    TopoDS_Shell skin;
    BRep_Builder().MakeShell(skin);
    for (const TopoDS_Shape& face : {faces.front(), faces.back()}) BRep_Builder().Add(skin, face);
    return skin;
  }

  // The corner is the edge with two faces; the other edges of the two-face skin border only one.
  // The map counts from 1, and the search relies on such an edge being there.
  TopoDS_Shape CornerOfBent() const
  {
    TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges;
    TopExp::MapShapesAndAncestors(bent.shape, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
    int corner = 1;
    while (facesAtEdges(corner).Extent() != 2) ++corner;
    return facesAtEdges.FindKey(corner);
  }

  // The order of these members matters: the inputs below are made with the factory and from the
  // plate, so both must come first. On destruction the bodies go before their factory.
  Plate plate;
  ZELGeoFactory factory;
  ZELTopData topData;
  Input solid{factory, plate}, face{factory, Flat()}, bent{factory, Bent()};
  // The plane cuts across at x = 7. The line runs at x = 1 from 1 before the plate to 1 beyond its
  // width, so that it parts the face completely.
  Input plane{factory, Plane({7, 0, 0}, gp::DX(), 1000)}, line{factory, Line({1, -1, 0}, {1, plate.width + 1, 0})};
  // A square of 100 that covers x from -100 to 0 and so ends at the line x = 0.
  Input flange{factory, Plane({-50, 0, 0}, gp::DZ(), 50)};
};

// Runs any kernel operation that takes arguments and tools; the callers pass a temporary and drop
// the result.
template <class Operation> void Bring(Operation&& operation, const Input& argument, const Input& tool)
{
  operation.SetArguments(argument.AsList());
  operation.SetTools(tool.AsList());
  operation.SetFuzzyValue(0.001);
  // The same shapes serve every round, so the operation must leave its inputs unchanged.
  operation.SetNonDestructive(true);
  operation.Build();
}

// One row of the table. The operator's function needs a Part that it may change, as it creates
// through the factory, and it hands the new operator over to the caller.
struct Comparison
{
  const char* name;
  void (*kernel)(const Part&);
  ZELTopOperator* (*create)(Part&);
};

constexpr Comparison comparisons[] = {
  {"Prism", [](const Part& part) { BRepPrimAPI_MakePrism(part.face.shape, gp_Vec(0, 0, 2), true); },
   [](Part& part) -> ZELTopOperator* { return ZELCreateTopPrism(part.factory, part.topData, part.face.body, {0, 0, 1}, 0, 2); }},
  {"Move", [](const Part& part) { BRepBuilderAPI_Transform(part.solid.shape, ZELMathTransformation({5, 0, 0}), true); },
   [](Part& part) -> ZELTopOperator* {
     auto* const moving = ZELCreateDynTransformation(part.factory, part.topData, part.solid.body);
     moving->SetTransformation(ZELMathVector(5, 0, 0));
     return moving;
   }},
  {"Intersect", [](const Part& part) { Bring(BRepAlgoAPI_Section(), part.solid, part.plane); },
   [](Part& part) -> ZELTopOperator* { return ZELCreateTopIntersect(part.factory, part.topData, part.solid.body, part.plane.body); }},
  {"Split", [](const Part& part) { Bring(BRepAlgoAPI_Splitter(), part.face, part.line); },
   [](Part& part) { return ZELCreateTopSplitShell(part.factory, part.topData, part.face.body, part.line.body, 1, 0); }},
  {"Lay", [](const Part& part) { Bring(BRepAlgoAPI_Common(), part.line, part.solid); },
   [](Part& part) -> ZELTopOperator* { return ZELCreateTopPoseSur(part.factory, part.topData, part.line.body, part.solid.body); }},
  {"Assemble", [](const Part& part) {
     // Here the skins are joined as equals, all of them arguments and none a tool, so Bring does
     // not fit.
     BRepAlgoAPI_BuilderAlgo joining;
     TopTools_ListOfShape skins = part.face.AsList();
     skins.Append(part.flange.shape);
     joining.SetArguments(skins);
     joining.SetFuzzyValue(0.001);
     joining.SetNonDestructive(true);
     joining.Build();
   },
   [](Part& part) -> ZELTopOperator* {
     return ZELCreateTopAssemble(part.factory, part.topData, {part.face.body.Get(), part.flange.body.Get()});
   }},
  {"Fillet", [](const Part& part) {
     BRepFilletAPI_MakeFillet fillet(part.bent.shape);
     // The corner is searched for within the timed call, here as well as in the operator's
     // function, so both sides bear that cost.
     fillet.Add(1, TopoDS::Edge(part.CornerOfBent()));
     fillet.Build();
   },
   [](Part& part) -> ZELTopOperator* {
     auto* const rounding = ZELCreateDynFillet(part.factory, part.topData, part.bent.body);
     ZELDynFilletRadius radius(1);
     const ZELEdge_var corner = part.factory.GetCell(part.CornerOfBent());
     const ZELDynEdgeFilletRibbon ribbon({corner.Get()}, {&radius});
     rounding->Append(&ribbon);
     return rounding;
   }},
  {"Thicken", [](const Part& part) {
     // Only the topology is copied; false leaves the geometry shared, which keeps the copy cheap.
     BRepBuilderAPI_Copy copy(part.bent.shape, false);                         // on what it offsets the kernel writes
     BRepOffset_MakeOffset(copy.Shape(), 0.5, 1e-4, BRepOffset_Skin, false, false, GeomAbs_Intersection, true);
   },
   [](Part& part) -> ZELTopOperator* { return ZELCreateThickenOp(part.factory, part.topData, part.bent.body, 0, 0.5); }},
  {"Distance", [](const Part& part) { BRepExtrema_DistShapeShape(part.solid.shape, part.flange.shape); },
   [](Part& part) -> ZELTopOperator* {
     return ZELCreateDistanceMinTopo(part.factory, part.topData, part.solid.body, part.flange.body);
   }},
};

// The part is built before the loop and does not count.
void RunKernel(benchmark::State& state, const Comparison& comparison)
{
  const Part part(static_cast<int>(state.range(0)));
  for (auto _ : state) comparison.kernel(part);
}

void RunOperator(benchmark::State& state, const Comparison& comparison)
{
  Part part(static_cast<int>(state.range(0)));
  for (auto _ : state) {
    const std::unique_ptr<ZELTopOperator> modeler(comparison.create(part));
    modeler->Run();
    state.PauseTiming();
    part.factory.Remove(modeler->GetResult());
    // The operator lives until the end of the round, so it has to let go of the removed body
    // before the purge. Its own deletion comes after the timer has resumed and is counted.
    modeler->SetResult(nullptr);
    part.factory.Purge();
    state.ResumeTiming();
  }
}

void Register(const Comparison& comparison, const char* kind, void (*run)(benchmark::State&, const Comparison&))
{
  // The row Prism becomes Geometry/Prism/Kernel and Geometry/Prism/Operator, each run with 10, 100
  // and 1000 faces.
  const std::string name = std::string("Geometry/") + comparison.name + "/" + kind;
  benchmark::RegisterBenchmark(name.c_str(), run, comparison)->Arg(10)->Arg(100)->Arg(1000)->Unit(benchmark::kMillisecond);
}

// Initialising this constant is what registers the benchmarks; its value is not read. Nine rows of
// two kinds and three sizes make 54 runs. The table is constexpr and therefore ready beforehand.
const bool registered = [] {
  for (const Comparison& comparison : comparisons) {
    Register(comparison, "Kernel", RunKernel);
    Register(comparison, "Operator", RunOperator);
  }
  return true;
}();

}
