/*
 * Helpers around the Open CASCADE kernel that cut and join shapes, collect the pieces, measure on
 * edges and faces, and widen tolerances. RunBoolean prepares and runs an operation; PiecesOfAll
 * gathers what a history made of a shape and gives the pieces the sense of their sources through
 * TurnedAs. That sense, like the direction into a face, rests on TangentAt and NormalAt, which
 * take orientation into account. Failures come as the kernel's own exceptions.
 */
#include "geometry/KernelTools.h"
#include "geometry/Boxes.h"
#include "geometry/DomainIndex.h"
#include "geometry/ZELGeoFactory.h"
#include <BOPTools_AlgoTools3D.hxx>
#include <BRepAdaptor_Curve.hxx>
#include <BRepAdaptor_Surface.hxx>
#include <BRepGProp.hxx>
#include <BRepLib.hxx>
#include <BRepTools.hxx>
#include <BRep_Tool.hxx>
#include <GProp_GProps.hxx>
#include <Geom2d_Line.hxx>
#include <GeomAPI_ProjectPointOnCurve.hxx>
#include <GeomAPI_ProjectPointOnSurf.hxx>
#include <Geom_Line.hxx>
#include <Geom_TrimmedCurve.hxx>
#include <IntTools_Context.hxx>
#include <IntTools_Tools.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_MapOfShape.hxx>
#include <TopoDS.hxx>

TopTools_ListOfShape ListOf(const TopoDS_Shape& shape)
{
  TopTools_ListOfShape list;
  list.Append(shape);
  return list;
}

TopoDS_Shape ShapeIn(ZELIn<ZELBody> body, ZELIn<ZELCell> cell)
{
  short orientation = 1;
  body->GetOrientation(cell, orientation);
  // Oriented sets the orientation outright, so the one stored with the cell's shape has no
  // influence.
  return cell->GetShape().Oriented(orientation > 0 ? TopAbs_FORWARD : TopAbs_REVERSED);
}

void DrawBordersOnPlanes(const TopoDS_Shape& shape)
{
  for (TopExp_Explorer cell(shape, TopAbs_FACE); cell.More(); cell.Next()) {
    const TopoDS_Face& face = TopoDS::Face(cell.Current());
    // The flag false spares the search for the face's bounds, as only the kind of surface is asked
    // for.
    if (BRepAdaptor_Surface(face, false).GetType() != GeomAbs_Plane) continue;
    for (TopExp_Explorer edge(face, TopAbs_EDGE); edge.More(); edge.Next())
      BRepLib::BuildPCurveForEdgeOnPlane(TopoDS::Edge(edge.Current()), face);
  }
}

void RunBoolean(BRepAlgoAPI_BuilderAlgo& operation, const TopTools_ListOfShape& arguments, double resolution)
{
  for (const TopoDS_Shape& argument : arguments) DrawBordersOnPlanes(argument);
  operation.SetArguments(arguments);
  operation.SetFuzzyValue(resolution);
  operation.SetNonDestructive(true);
  operation.Build();
  // Thrown as a kernel exception, so that WithKernelErrors treats it like the kernel's own.
  if (!operation.IsDone() || operation.HasErrors()) throw Standard_Failure("the shapes cannot be cut or joined");
}

TopoDS_Compound PiecesOfAll(const TopoDS_Shape& shape, BRepTools_History& history)
{
  // Each cell is taken with the highest kind it belongs to: a face of a solid comes with the
  // solid, and only faces outside of solids are visited for themselves. TopAbs_SHAPE excludes
  // nothing.
  constexpr std::pair<TopAbs_ShapeEnum, TopAbs_ShapeEnum> kinds[] = {
    {TopAbs_SOLID, TopAbs_SHAPE}, {TopAbs_FACE, TopAbs_SOLID}, {TopAbs_EDGE, TopAbs_FACE}, {TopAbs_VERTEX, TopAbs_EDGE}};
  TopoDS_Compound pieces = CompoundOf({});
  // Compares without orientation, so a piece shared by two cells is added once, with the sense of
  // the first.
  TopTools_MapOfShape found;
  for (const auto& [kind, outside] : kinds) {
    for (TopExp_Explorer cell(shape, kind, outside); cell.More(); cell.Next()) {
      if (history.IsRemoved(cell.Current())) continue;
      for (const TopoDS_Shape& piece : PiecesOf(cell.Current(), history))
        if (found.Add(piece)) BRep_Builder().Add(pieces, TurnedAs(cell.Current(), piece));
    }
  }
  return pieces;
}

// The faces are chosen by box, widened by the resolution, so one in the list need not touch the
// shape. They are turned as the body uses them.
TopTools_ListOfShape FacesNear(ZELIn<ZELBody> body, const TopoDS_Shape& shape)
{
  ZELMathBox box = LooseBox(shape);
  box.Inflate(body->GetFactory()->GetResolution());
  TopTools_ListOfShape faces;
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position) {
    for (ZELCell* const face : body->GetDomain(position)->GetIndex().GetNear(box, 2)) faces.Append(ShapeIn(body, face));
  }
  return faces;
}

bool RunsOnLine(const TopoDS_Edge& edge)
{
  double start = 0, end = 0;
  TopLoc_Location location;
  // The form with a location gives the stored curve without a transformed copy. Only the exact
  // type counts: a trimmed line, or an edge without a curve, gives false.
  const Handle(Geom_Curve)& curve = BRep_Tool::Curve(edge, location, start, end);
  return !curve.IsNull() && curve->IsInstance(STANDARD_TYPE(Geom_Line));
}

Handle(Geom_Curve) WholeCurveOf(const TopoDS_Edge& edge, double& start, double& end)
{
  Handle(Geom_Curve) curve = BRep_Tool::Curve(edge, start, end);
  // A trimmed curve shares the parameters of its basis, so start and end still hold for the curve
  // returned. It is null if the edge has none.
  while (!curve.IsNull() && curve->DynamicType() == STANDARD_TYPE(Geom_TrimmedCurve))        // quicker than a cast that mostly fails
    curve = static_cast<const Geom_TrimmedCurve&>(*curve).BasisCurve();
  return curve;
}

// The caller sees to it that from lies at start and to at end, within the tolerance; the
// orientations given to the vertices mark them as first and last.
TopoDS_Edge EdgeOn(const Handle(Geom_Curve)& curve, double start, double end, const TopoDS_Shape& from, const TopoDS_Shape& to, double tolerance)
{
  const BRep_Builder builder;
  TopoDS_Edge edge;
  builder.MakeEdge(edge, curve, tolerance);
  builder.Add(edge, from.Oriented(TopAbs_FORWARD));
  builder.Add(edge, to.Oriented(TopAbs_REVERSED));
  builder.Range(edge, start, end);
  return edge;
}

ZELMathVector TangentAt(const TopoDS_Edge& edge, const ZELMathPoint& place)
{
  double start = 0, end = 0;
  const Handle(Geom_Curve) curve = BRep_Tool::Curve(edge, start, end);
  gp_Pnt point;
  gp_Vec tangent;
  // The place is projected onto the whole curve and may lie beyond the edge. The tangent is not of
  // unit length, so it serves for directions and signs.
  curve->D1(GeomAPI_ProjectPointOnCurve(place, curve).LowerDistanceParameter(), point, tangent);
  return edge.Orientation() == TopAbs_REVERSED ? tangent.Reversed() : tangent;
}

ZELMathVector NormalAt(const TopoDS_Face& face, const ZELMathPoint& place)
{
  const Handle(Geom_Surface) surface = BRep_Tool::Surface(face);
  double u = 0, v = 0;
  gp_Dir normal;
  GeomAPI_ProjectPointOnSurf(place, surface).LowerDistanceParameters(u, v);
  BOPTools_AlgoTools3D::GetNormalToSurface(surface, u, v, normal);
  return face.Orientation() == TopAbs_REVERSED ? normal.Reversed() : normal;
}

ZELMathPoint MiddleOf(const TopoDS_Edge& edge)
{
  const BRepAdaptor_Curve curve(edge);
  // The middle of the parameters, which need not be the middle of the length.
  return curve.Value((curve.FirstParameter() + curve.LastParameter()) / 2);
}

double AreaOf(const TopoDS_Shape& shape)
{
  GProp_GProps properties;
  BRepGProp::SurfaceProperties(shape, properties);
  return properties.Mass();
}

// Between four lines along the parameters of its surface, as most bends are.
static bool IsRectangle(const TopoDS_Face& face)
{
  int lines = 0, others = 0;
  VisitEdges(face, [&](const TopoDS_Edge& edge) {
    double start = 0, end = 0;
    const Handle(Geom2d_Line) line = Handle(Geom2d_Line)::DownCast(BRep_Tool::CurveOnSurface(edge, face, start, end));
    // The product vanishes only if one part does: direction (0, 1) gives 0, a diagonal one about
    // 0.5. Borders that are no lines count as others.
    const bool isAlong = line && std::abs(line->Direction().X() * line->Direction().Y()) < Precision::Angular();
    ++(isAlong ? lines : others);
  });
  // A side divided in two makes five lines, and FindInside then takes the general way.
  return lines == 4 && others == 0;
}

bool FindInside(const TopoDS_Face& face, gp_Pnt& point, gp_Pnt2d& parameters)
{
  const BRepAdaptor_Surface surface(face, false);
  if (surface.GetType() == GeomAbs_Plane || !IsRectangle(face))
    return BOPTools_AlgoTools3D::PointInFace(face, point, parameters, new IntTools_Context) == 0;
  double lowU = 0, highU = 0, lowV = 0, highV = 0;         // the kernel would find the same point, with a long search
  // Since the face fills its rectangle of parameters, a place between the bounds is inside without
  // a test.
  BRepTools::UVBounds(face, lowU, highU, lowV, highV);
  parameters = {IntTools_Tools::IntermediatePoint(lowU, highU), IntTools_Tools::IntermediatePoint(lowV, highV)};
  point = surface.Value(parameters.X(), parameters.Y());
  return true;
}

ZELMathDirection DirectionInto(const TopoDS_Face& face, const TopoDS_Edge& border, const ZELMathPoint& place)
{
  // The border is looked up in the face because its orientation there counts, not that of the edge
  // passed in. It must belong to the face, as the search has no other end. With normal (0, 0, 1)
  // and tangent (1, 0, 0) the result is (0, 1, 0).
  TopExp_Explorer edge(face, TopAbs_EDGE);
  while (!edge.Current().IsSame(border)) edge.Next();
  return NormalAt(face, place) ^ TangentAt(TopoDS::Edge(edge.Current()), place);         // a face is left of its border
}

// Turns the shape to run or face like the other, which it must lie on. Vertices and solids come
// back as they are.
TopoDS_Shape TurnedAs(const TopoDS_Shape& other, const TopoDS_Shape& shape)
{
  if (shape.ShapeType() == TopAbs_EDGE) {
    const TopoDS_Edge edge = TopoDS::Edge(shape);
    const ZELMathPoint middle = MiddleOf(edge);
    return TangentAt(edge, middle) * TangentAt(TopoDS::Edge(other), middle) > 0 ? shape : shape.Reversed();
  }
  if (shape.ShapeType() == TopAbs_FACE) {
    const TopoDS_Face face = TopoDS::Face(shape), otherFace = TopoDS::Face(other);
    // On one and the same surface the orientations alone decide, which spares two projections.
    // Otherwise the normals are compared at a corner, so the face needs a vertex.
    if (BRep_Tool::Surface(face) == BRep_Tool::Surface(otherFace)) return face.Oriented(other.Orientation());
    const ZELMathPoint place = BRep_Tool::Pnt(TopoDS::Vertex(TopExp_Explorer(face, TopAbs_VERTEX).Current()));
    return NormalAt(face, place) * NormalAt(otherFace, place) > 0 ? shape : shape.Reversed();
  }
  return shape;
}

// To the corners that lie at least so far from their plane.
static void FitTolerances(const TopoDS_Shape& shape, double leastDistance)
{
  bool isExact = true;
  for (TopExp_Explorer face(shape, TopAbs_FACE); face.More(); face.Next()) {
    const BRepAdaptor_Surface surface(TopoDS::Face(face.Current()), false);
    if (surface.GetType() != GeomAbs_Plane) continue;
    const gp_Pln plane = surface.Plane();
    VisitEdges(face.Current(), [&](const TopoDS_Edge& edge) {
      for (TopoDS_Iterator end(edge); end.More(); end.Next()) {
        const double distance = plane.Distance(BRep_Tool::Pnt(TopoDS::Vertex(end.Value())));
        if (distance < leastDistance) continue;
        // UpdateEdge only ever raises a tolerance. A corner 0.002 off its plane gives its edge
        // 0.002 plus the kernel's smallest distance, so that the edge reaches both plane and
        // corner.
        BRep_Builder().UpdateEdge(edge, distance + Precision::Confusion());
        isExact = false;
      }
    });
  }
  if (!isExact) BRepLib::UpdateTolerances(shape, false);   // true narrows vertices that edges outside of the shape need wide
}

void WidenTolerances(const TopoDS_Shape& shape)
{
  // With 0 no corner is passed over, so edges of plane faces get at least the smallest tolerance.
  // Shapes whose vertices are all exact are left alone.
  if (BRep_Tool::MaxTolerance(shape, TopAbs_VERTEX) > Precision::Confusion()) FitTolerances(shape, 0);
}

void WidenTolerancesOfMerged(const TopoDS_Shape& shape)
{
  // Does not ask for the vertices' tolerances first, but widens only where a corner is measurably
  // off its plane.
  FitTolerances(shape, Precision::Confusion());
}
