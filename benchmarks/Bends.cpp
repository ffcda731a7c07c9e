// Parts with many bends, beside the bare kernel operations that one bend needs.
#include "PartBuild.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_Wall.h"
#include "support/Path.h"
#include <BRepAlgoAPI_Cut.hxx>
#include <BRepAlgoAPI_Fuse.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepOffset_MakeOffset.hxx>
#include <BRepPrimAPI_MakeBox.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <BRepPrimAPI_MakeRevol.hxx>
#include <benchmark/benchmark.h>
#include <gp_Circ.hxx>
#include <gp_Pln.hxx>

namespace {

using Walls = std::vector<ZELISpecObject_var>;

// Steps of 40 mm.
Walls AddStairs(SheetPart& part, int bends)
{
  Walls walls;
  ZELISpecObject_var last = part.AddWall(Rectangle(40, 60));
  for (int number = 0; number < bends; ++number) {
    // Each wall overlaps the one before by 2 mm, so the steps repeat every 38 mm. The origins run
    // (40, 0), (38, 40), (78, 38), (76, 78) in length and height, with the 2 mm shifts below
    // included.
    const double along = 40 * (number / 2 + 1) - 2 * (number / 2), up = 40 * ((number + 1) / 2) - 2 * ((number + 1) / 2);
    const ZELISpecObject_var next = number % 2 == 0
      ? part.AddWall(Rectangle(60, 40), {.origin = {along, 60, up}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}})
      : part.AddWall(Rectangle(40, 60), {.origin = {along - 2, 60, up + 2}, .horizontal = {1, 0, 0}, .vertical = {0, -1, 0}});
    // The bend joins the new wall to the one before it, so walls have to be added in order. The
    // first wall is not in the list: walls[0] is the first riser.
    part.AddBend(last, next);
    walls.push_back(next);
    last = next;
  }
  return walls;
}

// The same sheet as one feature, from one profile.
void AddExtrude(SheetPart& part, int bends)
{
  Path stairs = Path().Line(35);
  // Turning by 90 and -90 in turn keeps the stairs climbing. Two bends give legs of 35, 30 and 30
  // with arcs of radius 3, the same profile that KernelAloneForExtrude sweeps.
  for (int number = 0; number < bends; ++number) stairs.Arc(3, number % 2 == 0 ? 90 : -90).Line(30);
  ZELISpecObject_var feature;
  part.GetFactory()->CreateExtrude(part.GetPart(), feature);
  const ZELIJov_Extrude_var extrude = feature;
  extrude->SetProfile(part.AddSketch(stairs), false, false, true);
  extrude->SetLength(0, 60);
}

// Along one edge of a long base.
Walls AddFlanges(SheetPart& part, int bends)
{
  Walls walls;
  // The base grows with the number of bends, 70 mm for each. The flanges take 50 mm of that, so
  // neighbours never touch.
  const ZELISpecObject_var base = part.AddWall(Rectangle(100, 70 * bends));
  SketchPlane plane{.origin = {100, 60, 0}, .horizontal = {0, -1, 0}, .vertical = {0, 0, 1}};
  for (int number = 0; number < bends; ++number, plane.origin[1] += 70) {
    walls.push_back(part.AddWall(Rectangle(50, 40), plane));
    part.AddBend(base, walls.back());
  }
  return walls;
}

TopoDS_Shape Box(double x, double y, double z, double length, double width, double height)
{
  // The last three numbers are sizes, not the opposite corner: a box from x = 95 with length 5
  // ends at 100.
  return BRepPrimAPI_MakeBox(gp_Pnt(x, y, z), length, width, height).Shape();
}

TopoDS_Shape Fuse(const TopoDS_Shape& first, const TopoDS_Shape& second, const TopoDS_Shape& third)
{
  // One operation joins all three shapes, with one as argument and two as tools. Two fusions in a
  // row would intersect the first result again and measure more than a bend needs.
  TopTools_ListOfShape arguments, tools;
  arguments.Append(first);
  tools.Append(second);
  tools.Append(third);
  BRepAlgoAPI_Fuse fuse;
  fuse.SetArguments(arguments);
  fuse.SetTools(tools);
  fuse.Build();
  return fuse.Shape();
}

// Both walls lose 5 mm, and one sheet is made of them and the bend: folded, and again flat.
void KernelAlone(benchmark::State& state)
{
  for (auto _ : state) {
    const TopoDS_Shape base = BRepAlgoAPI_Cut(Box(0, 0, 0, 100, 60, 2), Box(95, 0, 0, 5, 60, 2)).Shape();
    const TopoDS_Shape wall = BRepAlgoAPI_Cut(Box(98, 0, 0, 2, 60, 40), Box(98, 0, 0, 2, 60, 5)).Shape();
    // The end face of the shortened base, 60 wide and 2 high, is turned about an axis at height 5.
    // That gives an inner radius of 3 and an outer one of 5, and the quarter turn ends at x = 98
    // to 100 and z = 5, just where the shortened wall begins.
    const TopoDS_Shape end = BRepBuilderAPI_MakeFace(gp_Pln(gp_Ax3({95, 0, 0}, {1, 0, 0}, {0, 1, 0})), 0, 60, 0, 2).Shape();
    benchmark::DoNotOptimize(Fuse(base, wall, BRepPrimAPI_MakeRevol(end, gp_Ax1({95, 0, 5}, {0, -1, 0}), M_PI / 2).Shape()));
    // Flat, the bend is 6 mm long, from 95 to 101. The wall is cut back to 101 and keeps 35 mm, as
    // it does folded from height 5 to 40.
    const TopoDS_Shape flat = BRepAlgoAPI_Cut(Box(96, 0, 0, 40, 60, 2), Box(96, 0, 0, 5, 60, 2)).Shape();
    const TopoDS_Shape flatBase = BRepAlgoAPI_Cut(Box(0, 0, 0, 100, 60, 2), Box(95, 0, 0, 5, 60, 2)).Shape();
    benchmark::DoNotOptimize(Fuse(flatBase, flat, Box(95, 0, 0, 6, 60, 2)));
  }
}

// The sheet of an extrude with two bends: swept and thickened, and again flat.
void KernelAloneForExtrude(benchmark::State& state)
{
  for (auto _ : state) {
    BRepBuilderAPI_MakeWire folded;
    folded.Add(BRepBuilderAPI_MakeEdge(gp_Pnt(0, 0, 0), gp_Pnt(35, 0, 0)));
    // The arc starts at (35, 0) below its centre and ends at (38, 3). Each edge must begin where
    // the last one ended, or the wire cannot be joined.
    folded.Add(BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2({35, 3, 0}, {0, 0, 1}, {0, -1, 0}), 3), 0, M_PI / 2));
    folded.Add(BRepBuilderAPI_MakeEdge(gp_Pnt(38, 3, 0), gp_Pnt(38, 33, 0)));
    // The axis points the other way here, so this arc turns back: from (38, 33) to (41, 36).
    folded.Add(BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2({41, 33, 0}, {0, 0, -1}, {-1, 0, 0}), 3), 0, M_PI / 2));
    folded.Add(BRepBuilderAPI_MakeEdge(gp_Pnt(41, 36, 0), gp_Pnt(71, 36, 0)));
    BRepBuilderAPI_MakePolygon flat;
    // The same legs of 35, 30 and 30, with 6 mm in place of each arc, make 107 in all.
    for (const double x : {0., 35., 41., 71., 77., 107.}) flat.Add({x, 0, 0});
    for (const TopoDS_Wire& profile : {folded.Wire(), flat.Wire()}) {
      const TopoDS_Shape skin = BRepPrimAPI_MakePrism(profile, gp_Vec(0, 0, 60), true).Shape();
      // The last argument makes a solid of the offset skin. Without it only the shifted skin would
      // come out.
      benchmark::DoNotOptimize(BRepOffset_MakeOffset(skin, 2, 1e-4, BRepOffset_Skin, false, false, GeomAbs_Intersection, true).Shape());
    }
  }
}

// With the adder as template argument, each instance has the signature that the benchmark library
// calls.
template <auto Add> void Build(benchmark::State& state)
{
  MeasureFirstUpdate(state, Add);
}

// The update after one wall was drawn anew: the second argument says which of them.
template <Walls Add(SheetPart&, int), int Width, int Height> void Change(benchmark::State& state)
{
  SheetPart part;
  const Walls walls = Add(part, static_cast<int>(state.range(0)));
  // The first build stays outside the loop, so only the update after a change is measured.
  part.Update();
  ZELISpecObject_var sketch;
  // The benchmark argument counts from 1, the vector from 0.
  ZELIJov_Wall_var(walls[state.range(1) - 1])->GetProfile(sketch);
  for (int change = 0; auto _ : state) {
    state.PauseTiming();
    // The height alternates between one more and the given one, so each round really changes the
    // sketch and the part does not grow over many rounds.
    Rectangle(Width, Height + ++change % 2).Redraw(sketch);
    state.ResumeTiming();
    if (part.Update() != 0) state.SkipWithError("a feature was not built");
  }
  ReportHeldMemory(state);
}

}

BENCHMARK(KernelAlone)->Name("Bends/KernelAlone")->Unit(benchmark::kMillisecond);
BENCHMARK(Build<AddStairs>)->Name("Bends/Stairs")->Arg(1)->Arg(10)->Arg(50)->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(KernelAloneForExtrude)->Name("Bends/Extrude/KernelAlone")->Unit(benchmark::kMillisecond);
BENCHMARK(Build<AddExtrude>)->Name("Bends/Extrude")->Arg(1)->Arg(2)->Arg(10)->Arg(50)->Unit(benchmark::kMillisecond);
BENCHMARK(Build<AddFlanges>)->Name("Bends/Flanges")->Arg(1)->Arg(10)->Arg(100)->Unit(benchmark::kMillisecond);
// With 150 flanges the first, the middle and the last one are changed, which separates the effect
// of the place from that of the size of the part.
BENCHMARK(Change<AddFlanges, 50, 40>)->Name("Bends/ChangeFlange")->Args({1, 1})->Args({100, 100})->Args({150, 1})->Args({150, 75})
  ->Args({150, 150})->Unit(benchmark::kMillisecond);
BENCHMARK(Change<AddStairs, 60, 40>)->Name("Bends/ChangeStair")->Args({100, 100})->Unit(benchmark::kMillisecond);
