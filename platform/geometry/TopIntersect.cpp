/*
 * Intersects two bodies and returns the connected parts of the intersection, each with a settled
 * direction. The kernel's section supplies the geometry, and one Ground per body then maps the
 * section's cells back to the cells they lie on. That mapping feeds both the journal and the
 * choice of direction. The grounds read the section's history when they are constructed, so the
 * section must have run before.
 */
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
#include <unordered_map>

namespace {

// The directions of a body where an edge lies on it; zero for those that it has not.
struct Directions
{
  ZELMathVector normal;                                    // of a face
  ZELMathVector border;                                    // along the border of a skin, or along a wire
};

// The cells of a body on which the intersection lies.
class Ground
{
public:
  // Inverts the history: it leads from source to image, while the other methods ask from image to
  // source. Faces are collected before edges, and DirectionsUnder looks at the first cell of a
  // list. The keys are the addresses of the underlying shapes, so location and orientation play no
  // part in a match.
  Ground(const ZELBody_var& crossed, BRepAlgoAPI_Section& section) : body(crossed)
  {
    ZELListPtrZELCell cells;
    for (const int dimension : {2, 1}) body->GetAllCells(cells, dimension);
    for (ZELCell* const cell : cells) {
      for (const auto& images : {section.Generated(cell->GetShape()), section.Modified(cell->GetShape())})
        for (const TopoDS_Shape& image : images) known[image.TShape().get()].Append(cell);
    }
  }

  // The kernel's history leaves out a face on which an edge of the other body lies.
  ZELListPtrZELCell Under(const ZELCell& cell) const
  {
    if (const auto found = known.find(cell.GetShape().TShape().get()); found != known.end()) return found->second;
    ZELListPtrZELCell cells;
    cell.GetBoundedCells(body, cells);
    return cells;
  }

  void Report(const TopoDS_Shape& part, HistoryRecorder& recorder) const
  {
    // The map holds a vertex shared by two edges once, so each pair of source and image is
    // reported once per part.
    TopTools_IndexedMapOfShape cells;
    for (const TopAbs_ShapeEnum type : {TopAbs_EDGE, TopAbs_VERTEX}) TopExp::MapShapes(part, type, cells);
    for (int index = 1; index <= cells.Extent(); ++index)
      for (const ZELCell* const source : Under(*body->GetFactory()->GetCell(cells(index))))
        recorder.Add(source->GetShape(), cells(index));
  }

  // On a face only its normal counts. On an edge the first face beside it gives the normal, and
  // the edge's tangent is added if fewer than two faces meet there: one means the border of a
  // skin, none a wire. An inner edge between two faces therefore has no border direction.
  Directions DirectionsUnder(const ZELCell& edge) const
  {
    ZELMathPoint place;
    edge.GetPoint(place);
    const auto normalOf = [&](ZELIn<ZELCell> face) { return NormalAt(TopoDS::Face(ShapeIn(body, face)), place); };
    const ZELListPtrZELCell cells = Under(edge);
    if (cells.Size() == 0) return {};
    if (cells[1]->GetDimension() == 2) return {normalOf(cells[1]), {}};

    Directions directions;
    ZELListPtrZELCell faces;
    cells[1]->GetBoundedCells(body, faces);
    if (faces.Size() > 0) directions.normal = normalOf(faces[1]);
    if (faces.Size() < 2) directions.border = TangentAt(TopoDS::Edge(ShapeIn(body, cells[1])), place);
    return directions;
  }

private:
  ZELBody_var body;
  std::unordered_map<const void*, ZELListPtrZELCell> known;
};

// Along normal B x normal A. In one plane, or for a wire on a skin, as the border of A runs, else as that of B.
ZELMathVector WantedDirection(const Directions& onA, const Directions& onB)
{
  const ZELMathVector crossing = onB.normal ^ onA.normal;
  // The length of the product is the sine of the angle between unit normals, so parallel faces
  // fall through to the borders. So does a wire, whose normal is zero. For normal A = (0,0,1) and
  // normal B = (1,0,0) the result is (0,-1,0).
  if (crossing.Norm() > ZELGetDefaultTolerance().GetAngle()) return crossing;
  if (onA.border.SquareNorm() > 0) return onA.border;
  // With opposite normals the border of B runs the other way round as seen from A, hence the sign.
  // A zero normal gives the product 0 and keeps the border as it is.
  return onA.normal * onB.normal < 0 ? -onB.border : onB.border;
}

bool RunsBackwards(const TopoDS_Shape& part, const Ground& a, const Ground& b, ZELGeoFactory& factory)
{
  for (TopExp_Explorer edges(part, TopAbs_EDGE); edges.More(); edges.Next()) {
    const TopoDS_Edge edge = TopoDS::Edge(edges.Current());
    const ZELCell_var cell = factory.GetCell(edge);
    const double sense = WantedDirection(a.DirectionsUnder(*cell), b.DirectionsUnder(*cell)) * TangentAt(edge, MiddleOf(edge));
    // The first edge with a clear answer decides for the whole part. Zero means that no direction
    // is wanted or that the edge runs square to it, so the next edge is asked. A single vertex has
    // no edges and is not reversed.
    if (sense != 0) return sense < 0;
  }
  return false;
}

}

ZELHybIntersect::ZELHybIntersect(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> first,
                                 ZELIn<ZELBody> second) :
  ZELTopOperator(factory, topData), a(first.Get()), b(second.Get()) {}

int ZELHybIntersect::RunOperator()
{
  const TopoDS_Shape shapeA = a->GetShape(), shapeB = b->GetShape();
  HistoryRecorder recorder(GetFactory(), GetJournal());
  recorder.Input(shapeA);
  recorder.Input(shapeB);
  BRepAlgoAPI_Section section;
  RunBoolean(section, ListOf(shapeA), ListOf(shapeB), GetResolution());

  const Ground groundA(a, section), groundB(b, section);
  // One edge anywhere makes this a result of wires, and single points are then dropped. Bodies
  // that cross in a line and also touch at a point give only the line.
  const TopAbs_ShapeEnum type = TopExp_Explorer(section.Shape(), TopAbs_EDGE).More() ? TopAbs_WIRE : TopAbs_VERTEX;
  std::vector<TopoDS_Shape> parts;
  for (const TopoDS_Shape& part : ConnectedParts(section.Shape())) {
    if (part.ShapeType() != type) continue;
    groundA.Report(part, recorder);
    groundB.Report(part, recorder);
    // Reversing changes the orientation only, so the cells reported above are still those of the
    // result.
    parts.push_back(RunsBackwards(part, groundA, groundB, *GetFactory()) ? part.Reversed() : part);
  }
  SetResult(CompoundOf(parts), recorder);
  return 0;
}

ZELHybIntersect* ZELCreateTopIntersect(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> a, ZELIn<ZELBody> b)
{
  return factory && a && b ? new ZELHybIntersect(factory, topData, a, b) : nullptr;
}
