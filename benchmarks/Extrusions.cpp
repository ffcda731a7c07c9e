// Parts with many extrusions, beside the bare kernel operations that one of them needs.
#include "PartBuild.h"
#include "geometry/Thicken.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtPart.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal/FeatureDescription.h"
#include <BRepAlgoAPI_Fuse.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepFilletAPI_MakeFillet.hxx>
#include <BRepPrimAPI_MakeBox.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <benchmark/benchmark.h>

namespace {

// A channel on the edge of a plate: 20 ahead, 30 up, 20 on.
const std::vector<Drawing::Point> kSection{{100, 0}, {120, 0}, {120, 30}, {140, 30}};

void AddExtrusions(SheetPart& part, int count)
{
  // The plates are 60 wide and start every 70 mm, so a gap of 10 keeps them apart.
  for (int number = 0; number < count; ++number) part.AddWall(Rectangle(100, 60), {.origin = {0, 70.0 * number, 0}});
  // Only the plates are built here. The extrusions are added afterwards and wait for the update of
  // the caller.
  part.Update();
  for (int number = 0; number < count; ++number) {
    ZELISpecObject_var made;
    part.GetFactory()->CreateExtrusion(part.GetPart(), made);
    const ZELIJov_Extrude_var extrusion = made;
    // The sketch stands upright at the side of its own plate, so the section begins at x = 100, on
    // the plate's edge.
    extrusion->SetProfile(part.AddSketch(Polyline(kSection), {.origin = {0, 70.0 * number, 0}, .vertical = {0, 0, 1}}), true, true, true);
    extrusion->SetExtrudeType(ZELIJov_Extrude::Bottom);
    extrusion->SetLength(0, 60);
    extrusion->SetLength(1, 0);
  }
}

// Sweep, offset, fillets, thickening and joining; then thickening and joining of the flat skin with its legs and bends.
void KernelAlone(benchmark::State& state)
{
  // The plate is the same in each round and is made only once, outside the measured time.
  const TopoDS_Shape plate = BRepPrimAPI_MakeBox(100, 60, 2).Shape();
  for (auto _ : state) {
    BRepBuilderAPI_MakePolygon section;
    for (const auto& [u, v] : kSection) section.Add({u, 0, v});
    const TopoDS_Shape middle = Thicken(BRepPrimAPI_MakePrism(section.Wire(), gp_Vec(0, 60, 0), true).Shape(), 1, 1).shape;
    BRepFilletAPI_MakeFillet fillet(middle);
    for (TopExp_Explorer edge(middle, TopAbs_EDGE); edge.More(); edge.Next()) {
      const TopoDS_Edge corner = TopoDS::Edge(edge.Current());
      // The explorer meets an edge once for each face that has it, and adding one edge can take in
      // others along a tangent. Contour gives 0 only for an edge that is not covered yet, so none
      // is added twice.
      if (fillet.Contour(corner) == 0) fillet.Add(4, corner);
    }
    fillet.Build();
    benchmark::DoNotOptimize(BRepAlgoAPI_Fuse(plate, Thicken(fillet.Shape(), 1, -1).shape).Shape());
    BRepBuilderAPI_MakePolygon legs;
    // Shifted by 1, the legs of the section are 19, 30 and 21 long. A fillet of radius 4 takes 4
    // from each leg it touches, which leaves 15, 22 and 17. With 6 for each bend this gives the
    // places from 100 to 166. The skin lies at height 1, halfway up the plate.
    for (const double x : {100, 115, 121, 143, 149, 166}) legs.Add({x, 0, 1});
    const TopoDS_Shape flat = BRepPrimAPI_MakePrism(legs.Wire(), gp_Vec(0, 60, 0), true).Shape();
    benchmark::DoNotOptimize(BRepAlgoAPI_Fuse(plate, Thicken(flat, 1, -1).shape).Shape());
  }
}

void Build(benchmark::State& state)
{
  MeasureFirstUpdate(state, AddExtrusions);
}

void ListBends(benchmark::State& state)
{
  MeasureListOfBends(state, AddExtrusions, 2);
}

// What the application asks of the last extrusion, however many stand before it.
class LastExtrusion
{
public:
  explicit LastExtrusion(int count)
  {
    AddExtrusions(part, count);
    // The questions below are about a feature that is already built, so this update belongs to the
    // preparation.
    part.Update();
    feature = ZELMechanicalTool_var(ZELIPrtPart_var(part.GetPart())->GetMainTool())->GetResultFeature();
  }

  // Stands before the feature, so that it is destroyed after the handle to one of its objects.
  SheetPart part;
  ZELISpecObject_var feature;
};

void Preview(benchmark::State& state)
{
  const LastExtrusion last(static_cast<int>(state.range(0)));
  for (auto _ : state) {
    ZELBody_var sheet;
    ZELISmPreview_var(last.feature)->ComputePreview(ZELMfView::Folded, sheet);
    // Each preview makes a new body. Removing it keeps them from piling up over the rounds, and
    // its cost is part of the measured time.
    sheet->GetFactory()->Remove(sheet);
  }
}

void ReadKFactors(benchmark::State& state)
{
  const LastExtrusion last(static_cast<int>(state.range(0)));
  const ZELISpecObject_var result = ZELMfResult::ResultOf(last.feature, ZELMfView::Folded);
  const ZELBody_var body = last.part.Folded();
  // Takes the last domain alone, so that the number of faces does not grow with the number of
  // plates and the two sizes can be compared.
  const ZELListPtrZELCell faces = CellsOf(body->GetDomain(body->GetNumberOfDomains()), 2);
  const ZELISmFeatureReadValues_var bends = last.feature;
  for (auto _ : state)
    for (ZELCell* const face : faces) {
      double kFactor;
      // One round asks for all these faces, flat ones included, so the time is that of the whole
      // set and not of a single question.
      benchmark::DoNotOptimize(bends->GetKFactor(kFactor, result, ZELFace_var(face)));
    }
}

}

BENCHMARK(KernelAlone)->Name("Extrusions/KernelAlone")->Unit(benchmark::kMillisecond);
BENCHMARK(Build)->Name("Extrusions/OnPlates")->Arg(1)->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(ListBends)->Name("Extrusions/ListBends")->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(Preview)->Name("Extrusions/Preview")->Arg(1)->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadKFactors)->Name("Extrusions/ReadKFactors")->Arg(1)->Arg(100)->Unit(benchmark::kMicrosecond);
