/*
 * Makes the parallel of a wire within a plane. Each edge is first shifted sideways by itself, then
 * neighbours are joined where their shifted curves cross, and finally the edges are rebuilt
 * between the common vertices. The tool brings the distance, the side and the skin whose normal
 * defines left and right. Lines and circles are supported; other curves, and distances that leave
 * neighbours without a crossing, end in an input error.
 */
#include "geometry/TopParallel.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "runtime/ZELMsgCatalog.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRep_Tool.hxx>
#include <GeomAPI_ExtremaCurveCurve.hxx>
#include <Geom_Circle.hxx>
#include <Geom_Line.hxx>
#include <TopExp.hxx>
#include <TopoDS.hxx>

class TopParallel : public ZELTopOperator
{
public:
  TopParallel(const ZELExtrapParTangencyTool& moving, ZELIn<ZELBody> moved) :
    ZELTopOperator(moving.factory, moving.topData), tool(moving), body(moved.Get()) {}

private:
  struct Moved
  {
    TopoDS_Edge source;                                    // as the wire runs
    Handle(Geom_Curve) curve;
    gp_Pnt start, end;                                     // before neighbours are joined
  };

  int RunOperator() override;
  void MoveWire(const ZELWire&, TopoDS_Compound& result, HistoryRecorder&) const;
  Moved Move(const TopoDS_Edge&) const;
  TopoDS_Vertex Join(const Moved&, const Moved& next) const;

  // A copy, so the tool passed to the constructor may go before the operator runs.
  ZELExtrapParTangencyTool tool;
  ZELBody_var body;
};

int TopParallel::RunOperator()
{
  HistoryRecorder recorder(GetFactory(), GetJournal());
  recorder.Input(body->GetShape());
  TopoDS_Compound result = CompoundOf({});
  // A domain that yields no wire is skipped.
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = body->GetDomain(position)) MoveWire(*wire, result, recorder);
  SetResult(result, recorder);
  return 0;
}

void TopParallel::MoveWire(const ZELWire& wire, TopoDS_Compound& result, HistoryRecorder& recorder) const
{
  std::vector<Moved> edges;
  for (int number = 1; number <= wire.GetNumberOfEdges(); ++number)
    edges.push_back(Move(TopoDS::Edge(ShapeIn(body, wire.GetEdge(number)))));

  // Edge i lies between slots i and i + 1. An open wire of three edges has slots 0 to 3, with
  // joints in 1 and 2 and free ends in 0 and 3. In a closed wire the first and last slot hold the
  // same vertex, which closes the result. The wire needs at least one edge, since front and back
  // are read.
  std::vector<TopoDS_Vertex> vertices(edges.size() + 1);   // before each edge, and after the last
  for (std::size_t index = 1; index < edges.size(); ++index) vertices[index] = Join(edges[index - 1], edges[index]);
  if (wire.IsClosed()) vertices.front() = vertices.back() = Join(edges.back(), edges.front());
  else {
    vertices.front() = BRepBuilderAPI_MakeVertex(edges.front().start);
    vertices.back() = BRepBuilderAPI_MakeVertex(edges.back().end);
  }

  for (std::size_t index = 0; index < edges.size(); ++index) {
    const TopoDS_Edge& source = edges[index].source;
    const bool runsAsCurve = source.Orientation() == TopAbs_FORWARD;
    // The slots follow the wire, but an edge is built along its curve, so a reversed edge swaps
    // its two vertices. FirstVertex and LastVertex below also follow the curve, which keeps old
    // and new vertices paired.
    const TopoDS_Vertex &first = vertices[runsAsCurve ? index : index + 1], &last = vertices[runsAsCurve ? index + 1 : index];
    const TopoDS_Edge moved = BRepBuilderAPI_MakeEdge(edges[index].curve, first, last);
    BRep_Builder().Add(result, moved.Oriented(source.Orientation()));
    recorder.Add(source, moved, ZELHVTJournalItem::Modification);
    recorder.Add(TopExp::FirstVertex(source), first, ZELHVTJournalItem::Modification);
    recorder.Add(TopExp::LastVertex(source), last, ZELHVTJournalItem::Modification);
  }
}

TopParallel::Moved TopParallel::Move(const TopoDS_Edge& edge) const
{
  const BRepAdaptor_Curve curve(edge);
  // True respects the orientation, so start and end are as the wire runs.
  const gp_Pnt start = BRep_Tool::Pnt(TopExp::FirstVertex(edge, true)), end = BRep_Tool::Pnt(TopExp::LastVertex(edge, true));
  const auto shift = [&](const gp_Pnt& point) -> gp_Vec {
    // With the normal (0,0,1) and the tangent (1,0,0) this is (0,1,0). Side 1 and distance 2 then
    // move the point by 2 along y, side -1 by 2 against it.
    const ZELMathDirection left = tool.GetNormal() ^ TangentAt(edge, point);
    return left * (tool.distance.GetSide() * tool.distance.GetDistance());
  };
  const gp_Pnt movedStart = start.Translated(shift(start)), movedEnd = end.Translated(shift(end));
  if (curve.GetType() == GeomAbs_Line)
    return {edge, new Geom_Line(movedStart, curve.Line().Direction()), movedStart, movedEnd};
  if (curve.GetType() != GeomAbs_Circle) ThrowInputError("ParallelCurve");

  gp_Circ circle = curve.Circle();
  // Only the outward part of the shift changes the radius. On a circle of radius 10 run
  // anticlockwise about the normal, left points to the centre: side 1 and distance 3 give 7, while
  // distance 12 would give -2 and ends in the error below.
  const double radius = circle.Radius() + shift(start).Dot(gp_Dir(gp_Vec(circle.Location(), start)));
  if (radius < GetResolution()) ThrowInputError("ParallelTooFar", {InWords(tool.distance.GetDistance())});
  circle.SetRadius(radius);
  return {edge, new Geom_Circle(circle), movedStart, movedEnd};
}

TopoDS_Vertex TopParallel::Join(const Moved& edge, const Moved& next) const
{
  // Neighbours that meet smoothly still touch after the shift. Their curves may even be parts of
  // one line, which has no single crossing to search for.
  if (edge.end.IsEqual(next.start, Precision::Confusion())) return BRepBuilderAPI_MakeVertex(edge.end);
  GeomAPI_ExtremaCurveCurve crossings(edge.curve, next.curve);
  gp_Pnt joint, onNext;
  double nearest = ZELMathInfinite;
  for (int number = 1; number <= crossings.NbExtrema(); ++number) {
    gp_Pnt point;
    crossings.Points(number, point, onNext);
    // Extrema also include near misses, and circles can cross twice. Only points where the curves
    // meet within the resolution count, and the one nearest to the old end wins. The curves are
    // longer than the edges, so corners can extend: a right angle moved 2 outwards with ends
    // (10,-2) and (12,0) is joined at (12,-2).
    if (crossings.Distance(number) > GetResolution() || point.Distance(edge.end) >= nearest) continue;
    nearest = point.Distance(edge.end);
    joint = point;
  }
  if (nearest == ZELMathInfinite) ThrowInputError("ParallelTooFar", {InWords(tool.distance.GetDistance())});
  return BRepBuilderAPI_MakeVertex(joint);
}

ZELLawUtilities::ZELLawUtilities(ZELIn<ZELGeoFactory> owner) : factory(owner.Get()) {}

ZELLaw_var ZELLawUtilities::CreatePiecewiseConstantLaw(int boundCount, const double*, const double* values) const
{
  // Two bounds enclose one interval, which has one value. Other counts give null, and the bounds
  // themselves are not read.
  return factory && boundCount == 2 ? ZELMake<ZELLaw>(*factory, values[0]) : nullptr;
}

ZELTopEuclidianDistanceTool* ZELCreateTopEuclidianDistanceTool(ZELIn<ZELGeoFactory> factory, const ZELTopData&, int side,
                                                               ZELIn<ZELLaw> law)
{
  return factory && law ? new ZELTopEuclidianDistanceTool(side, law) : nullptr;
}

ZELExtrapParTangencyTool::ZELExtrapParTangencyTool(ZELIn<ZELGeoFactory> owner, const ZELTopData& data,
                                                   ZELIn<ZELTopEuclidianDistanceTool> wanted, ZELIn<ZELBody> plane) :
  factory(owner.Get()), topData(data), distance(*wanted), skin(plane.Get()) {}

ZELMathVector ZELExtrapParTangencyTool::GetNormal() const
{
  const ZELListPtrZELCell faces = CellsOf(skin, 2);
  if (faces.Size() == 0) ThrowInputError("ParallelPlane");
  // The normal is taken at the origin, wherever the face lies. That suits a plane, whose normal is
  // the same everywhere; further faces are not looked at.
  return NormalAt(TopoDS::Face(ShapeIn(skin, faces[1])), {});
}

ZELTopOperator* ZELCreateTopParallel(ZELIn<ZELExtrapParTangencyTool> tool, ZELIn<ZELBody> wire)
{
  return tool && wire ? new TopParallel(*tool, wire) : nullptr;
}
