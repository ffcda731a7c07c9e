#include "sheet-metal-geometry/WireFromWires.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetError.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepExtrema_DistShapeShape.hxx>
#include <TopExp.hxx>
#include <TopoDS.hxx>

namespace {

// A point of a wire: on which of its edges, and where on that edge's curve.
struct Place
{
  std::size_t edge = 0;
  double parameter = 0;
};

// The corner between two wires that follow each other.
struct Corner
{
  TopoDS_Vertex vertex;
  Place onFirst, onSecond;
};

using Edges = std::vector<TopoDS_Edge>;                    // in running order, as the wire runs

Edges EdgesOf(ZELBody* body)
{
  Edges edges;
  const ZELWire_var wire = OnlyWireOf(body);
  if (!wire) ThrowSheetError("OpenOutline");
  for (int position = 1; position <= wire->GetNumberOfCells(); ++position) {
    short orientation = 1;
    const ZELCell_var edge = wire->GetCell(position, orientation);
    edges.push_back(TopoDS::Edge(edge->GetShape().Oriented(orientation < 0 ? TopAbs_REVERSED : TopAbs_FORWARD)));
  }
  return edges;
}

Corner FindCorner(const Edges& first, const Edges& second, double resolution)
{
  for (std::size_t onFirst = 0; onFirst < first.size(); ++onFirst) {
    for (std::size_t onSecond = 0; onSecond < second.size(); ++onSecond) {
      BRepExtrema_DistShapeShape nearest(first[onFirst], second[onSecond]);
      if (!nearest.IsDone() || nearest.NbSolution() == 0 || nearest.Value() > resolution) continue;
      const auto parameterOf = [](const TopoDS_Edge& edge, BRepExtrema_SupportType type, const TopoDS_Shape& support, auto&& onEdge) {
        if (type == BRepExtrema_IsVertex) return BRep_Tool::Parameter(TopoDS::Vertex(support), edge);
        double parameter = 0;
        onEdge(parameter);
        return parameter;
      };
      Corner corner;
      corner.onFirst = {onFirst, parameterOf(first[onFirst], nearest.SupportTypeShape1(1), nearest.SupportOnShape1(1),
                                             [&](double& parameter) { nearest.ParOnEdgeS1(1, parameter); })};
      corner.onSecond = {onSecond, parameterOf(second[onSecond], nearest.SupportTypeShape2(1), nearest.SupportOnShape2(1),
                                               [&](double& parameter) { nearest.ParOnEdgeS2(1, parameter); })};
      BRep_Builder().MakeVertex(corner.vertex, nearest.PointOnShape1(1), std::max(Precision::Confusion(), 2 * nearest.Value()));
      return corner;
    }
  }
  ThrowSheetError("OpenOutline");
}

// The stretch of a wire from one corner to the next, its edges turned to run that way.
class Stretch
{
public:
  Stretch(const Edges& wire, double usedResolution, HistoryRecorder& history) : edges(wire), resolution(usedResolution), recorder(history) {}

  Edges Cut(const Place& from, const TopoDS_Vertex& start, const Place& to, const TopoDS_Vertex& end)
  {
    if (IsBefore(to, from)) {
      Edges backwards = Cut(to, end, from, start);
      std::ranges::reverse(backwards);
      for (TopoDS_Edge& edge : backwards) edge.Reverse();
      return backwards;
    }
    Edges pieces;
    for (std::size_t index = from.edge; index <= to.edge; ++index) {
      const TopoDS_Edge& edge = edges[index];
      const bool isFirst = index == from.edge, isLast = index == to.edge;
      if (!isFirst && !isLast) pieces.push_back(edge);
      else Append(pieces, edge, isFirst ? start : TopExp::FirstVertex(edge, true), isFirst ? from.parameter : ParameterAt(edge, true),
                  isLast ? end : TopExp::LastVertex(edge, true), isLast ? to.parameter : ParameterAt(edge, false));
    }
    return pieces;
  }

private:
  static double ParameterAt(const TopoDS_Edge& edge, bool start)
  {
    double first, last;
    BRep_Tool::Range(edge, first, last);
    return (edge.Orientation() == TopAbs_REVERSED) == start ? last : first;
  }

  bool IsBefore(const Place& a, const Place& b) const
  {
    if (a.edge != b.edge) return a.edge < b.edge;
    return edges[a.edge].Orientation() == TopAbs_REVERSED ? a.parameter > b.parameter : a.parameter < b.parameter;
  }

  void Append(Edges& pieces, const TopoDS_Edge& edge, const TopoDS_Vertex& start, double atStart, const TopoDS_Vertex& end, double atEnd)
  {
    if (BRep_Tool::Pnt(start).Distance(BRep_Tool::Pnt(end)) < resolution) return;
    double first, last;
    const Handle(Geom_Curve) curve = BRep_Tool::Curve(edge, first, last);
    const bool backwards = edge.Orientation() == TopAbs_REVERSED;
    BRepBuilderAPI_MakeEdge make(curve, backwards ? end : start, backwards ? start : end, std::min(atStart, atEnd), std::max(atStart, atEnd));
    if (!make.IsDone()) ThrowSheetError("OpenOutline");
    recorder.Add(edge, make.Edge(), ZELHVTJournalItem::Modification);
    pieces.push_back(TopoDS::Edge(make.Edge().Oriented(edge.Orientation())));
  }

  const Edges& edges;
  double resolution;
  HistoryRecorder& recorder;
};

}

ZELSmWireFromListOfWiresOperator::ZELSmWireFromListOfWiresOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                                   const ZELListPtrZELBody& open) :
  ZELTopOperator(factory, topData), wires(open) {}

int ZELSmWireFromListOfWiresOperator::RunOperator()
{
  const std::size_t count = wires.Size();
  if (count < 3) ThrowSheetError("OpenOutline");
  HistoryRecorder recorder(GetFactory(), GetJournal());
  std::vector<Edges> open;
  for (ZELBody* const wire : wires) {
    open.push_back(EdgesOf(wire));
    recorder.Input(wire->GetShape());
  }
  std::vector<Corner> corners;                             // behind each wire
  for (std::size_t index = 0; index < count; ++index)
    corners.push_back(FindCorner(open[index], open[(index + 1) % count], GetResolution()));

  TopoDS_Wire outline;
  BRep_Builder().MakeWire(outline);
  for (std::size_t index = 0; index < count; ++index) {
    const Corner &before = corners[(index + count - 1) % count], &behind = corners[index];
    Stretch stretch(open[index], GetResolution(), recorder);
    for (const TopoDS_Edge& edge : stretch.Cut(before.onSecond, before.vertex, behind.onFirst, behind.vertex))
      BRep_Builder().Add(outline, edge);
  }
  outline.Closed(true);
  SetResult(CompoundOf({outline}), recorder);
  return 0;
}

ZELSmWireFromListOfWiresOperator* ZELSmCreateWireFromListOfWiresOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                                         const ZELListPtrZELBody& wires)
{
  return factory ? new ZELSmWireFromListOfWiresOperator(factory, topData, wires) : nullptr;
}
