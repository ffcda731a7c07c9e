#include "geometry/ConnectedParts.h"
#include "geometry/KernelTools.h"
#include "geometry/TopBoolean.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepAlgoAPI_Section.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Edge.hxx>

namespace {

// The directions of a body where an edge lies on it; zero for those that it has not.
struct Directions
{
  ZELMathVector normal;                                    // of a face
  ZELMathVector border;                                    // along the border of a skin, or along a wire
};

Directions DirectionsAt(ZELIn<ZELBody> body, ZELIn<ZELCell> edge)
{
  ZELMathPoint place;
  edge->GetPoint(place);
  const auto normalOf = [&](ZELIn<ZELCell> face) { return NormalAt(TopoDS::Face(ShapeIn(body, face)), place); };
  ZELListPtrZELCell supports, faces;
  edge->GetBoundedCells(body, supports);
  if (supports.Size() == 0) return {};
  if (supports[1]->GetDimension() == 2) return {normalOf(supports[1]), {}};

  Directions directions;
  supports[1]->GetBoundedCells(body, faces);
  if (faces.Size() > 0) directions.normal = normalOf(faces[1]);
  if (faces.Size() < 2) directions.border = TangentAt(TopoDS::Edge(ShapeIn(body, supports[1])), place);
  return directions;
}

}

ZELHybIntersect::ZELHybIntersect(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> first,
                                 ZELIn<ZELBody> second) :
  ZELTopOperator(factory, topData), a(first.Get()), b(second.Get()) {}

int ZELHybIntersect::RunOperator()
{
  HistoryRecorder recorder(GetFactory(), GetJournal());
  for (const ZELBody_var& body : {a, b}) recorder.Input(body->GetShape());

  BRepAlgoAPI_Section section;
  RunBoolean(section, ListOf(a->GetShape()), ListOf(b->GetShape()), GetResolution());
  const TopAbs_ShapeEnum type = TopExp_Explorer(section.Shape(), TopAbs_EDGE).More() ? TopAbs_WIRE : TopAbs_VERTEX;
  std::vector<TopoDS_Shape> parts;
  for (const TopoDS_Shape& part : ConnectedParts(section.Shape())) {
    if (part.ShapeType() != type) continue;
    parts.push_back(RunsBackwards(part) ? part.Reversed() : part);
    ReportSources(part, recorder);
  }
  SetResult(CompoundOf(parts), recorder);
  return 0;
}

// The kernel's history leaves out the faces on which an edge of the other body lies.
void ZELHybIntersect::ReportSources(const TopoDS_Shape& part, HistoryRecorder& recorder) const
{
  TopTools_IndexedMapOfShape cells;
  TopExp::MapShapes(part, TopAbs_EDGE, cells);
  TopExp::MapShapes(part, TopAbs_VERTEX, cells);
  for (int index = 1; index <= cells.Extent(); ++index) {
    for (const ZELBody_var& body : {a, b}) {
      ZELListPtrZELCell supports;
      GetFactory()->GetCell(cells(index))->GetBoundedCells(body, supports);
      for (const ZELCell* const support : supports) recorder.Add(support->GetShape(), cells(index));
    }
  }
}

bool ZELHybIntersect::RunsBackwards(const TopoDS_Shape& part) const
{
  for (TopExp_Explorer edges(part, TopAbs_EDGE); edges.More(); edges.Next()) {
    const ZELCell_var edge = GetFactory()->GetCell(edges.Current());
    const Directions onA = DirectionsAt(a, edge), onB = DirectionsAt(b, edge);
    ZELMathVector wanted = onB.normal ^ onA.normal;
    if (wanted.Norm() < GetResolution(1)) {                // in one plane, or a wire on a skin
      wanted = onA.border;
      if (wanted.SquareNorm() == 0) wanted = onA.normal * onB.normal < 0 ? -onB.border : onB.border;
    }
    ZELMathPoint place;
    edge->GetPoint(place);
    if (const double sense = wanted * TangentAt(TopoDS::Edge(edges.Current()), place); sense != 0) return sense < 0;
  }
  return false;
}

ZELHybIntersect* ZELCreateTopIntersect(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> a, ZELIn<ZELBody> b)
{
  return factory && a && b ? new ZELHybIntersect(factory, topData, a, b) : nullptr;
}
