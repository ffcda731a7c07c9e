/*
 * Builds the solid that a planar face sweeps when it moves by a vector, and maps the face, its
 * edges and its vertices to their images at both ends. Run makes a side for each border edge, then
 * the two caps, and puts them all into one shell. Neighbouring sides share the edge that Grow
 * makes once per vertex. The caps are put together from edges that MakeSide has bound, so the
 * sides have to come first. The maps and the result fill up during a run, so a Prism serves for
 * one face only.
 */
#include "geometry/PlanarPrism.h"
#include "geometry/KernelTools.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <Geom2d_Line.hxx>
#include <GeomAdaptor_Curve.hxx>
#include <GeomAdaptor_SurfaceOfLinearExtrusion.hxx>
#include <Geom_CylindricalSurface.hxx>
#include <Geom_Line.hxx>
#include <Geom_Plane.hxx>
#include <Geom_SurfaceOfLinearExtrusion.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Shell.hxx>
#include <TopoDS_Solid.hxx>
#include <TopoDS_Vertex.hxx>
#include <TopoDS_Wire.hxx>

namespace {

using Images = TopTools_DataMapOfShapeShape;

constexpr double kSmooth = 1e-4;                           // angle

class Prism
{
public:
  explicit Prism(const gp_Vec& vector) : shift(vector), back(vector.Reversed()) {}

  ThickSkin Run(const TopoDS_Shape& face)                  // turned as its surface
  {
    const gp_Pln plane = BRepAdaptor_Surface(TopoDS::Face(face), false).Plane();
    // The cross product of the axes is the normal that the surface's u and v give; in a
    // left-handed plane the plane's own axis points the other way. The orientations of sides and
    // caps all hang on this sign.
    const bool growsAlongNormal = shift * gp_Vec(plane.XAxis().Direction() ^ plane.YAxis().Direction()) > 0;

    TopoDS_Shell shell;
    builder.MakeShell(shell);
    for (TopExp_Explorer border(face, TopAbs_EDGE); border.More(); border.Next()) {
      const bool runsAsCurve = border.Current().Orientation() == TopAbs_FORWARD;
      const TopoDS_Face side = MakeSide(TopoDS::Edge(border.Current()));
      // A side's surface normal is the curve's tangent crossed with the direction back. Take a
      // face in the XY plane, a shift along +Z and a forward edge along +X: the face lies towards
      // +Y, and X ^ -Z = +Y points into the solid, so the side is reversed. Turning round either
      // the edge or the shift changes the answer, turning round both does not.
      builder.Add(shell, side.Oriented(runsAsCurve == growsAlongNormal ? TopAbs_REVERSED : TopAbs_FORWARD));
    }
    builder.Add(shell, MakeCap(face, plane, sheet.first).Oriented(growsAlongNormal ? TopAbs_REVERSED : TopAbs_FORWARD));
    builder.Add(shell, MakeCap(face, plane.Translated(shift), sheet.second).Oriented(growsAlongNormal ? TopAbs_FORWARD : TopAbs_REVERSED));
    shell.Closed(true);
    TopoDS_Solid solid;
    builder.MakeSolid(solid);
    builder.Add(solid, shell);
    sheet.shape = solid;
    return sheet;
  }

private:
  // The edge between a vertex and its image, and one of the sides beside it.
  struct Riser
  {
    TopoDS_Edge edge;
    TopoDS_Face side = {};
    gp_Vec tangent = {};                                   // of the side, across the edge
  };

  // The first edge at a vertex makes the riser and both images of the vertex, later ones find
  // them. The map's keys ignore orientation, so the end of one edge and the start of the next are
  // the same key.
  TopoDS_Edge Grow(const TopoDS_Vertex& vertex)
  {
    if (const Riser* grown = risers.Seek(vertex)) return grown->edge;
    const gp_Pnt place = BRep_Tool::Pnt(vertex);
    const double tolerance = BRep_Tool::Tolerance(vertex);
    TopoDS_Vertex near, far;
    builder.MakeVertex(near, place, tolerance);
    builder.MakeVertex(far, place.Translated(shift), tolerance);
    sheet.first.Bind(vertex, near);
    sheet.second.Bind(vertex, far);
    const TopoDS_Edge riser = EdgeOn(new Geom_Line(place, shift), 0, shift.Magnitude(), near, far, tolerance);
    risers.Bind(vertex, {riser});
    return riser;
  }

  // Where sides run on smoothly into each other, as at a round corner, a designer sees no edge.
  void Join(const TopoDS_Vertex& vertex, const TopoDS_Face& side, const gp_Vec& tangent)
  {
    Riser& riser = risers(vertex);
    // The first side is only remembered, the second one is compared with it. Tangents follow the
    // curves and not the border, so at a smooth corner they may be opposed, which IsParallel
    // accepts as well.
    if (riser.side.IsNull()) riser.side = side, riser.tangent = tangent;
    else if (tangent.IsParallel(riser.tangent, kSmooth)) builder.Continuity(riser.edge, riser.side, side, GeomAbs_G1);
  }

  // Its surface runs along the curve, and back against the prism's direction.
  TopoDS_Face MakeSide(const TopoDS_Edge& edge)
  {
    double first = 0, last = 0;
    const double tolerance = BRep_Tool::Tolerance(edge);
    const Handle(Geom_Curve) curve = BRep_Tool::Curve(edge, first, last);
    // Without regard to the edge's orientation, so that start belongs to the parameter first and
    // end to last.
    const TopoDS_Vertex start = TopExp::FirstVertex(edge), end = TopExp::LastVertex(edge);
    const TopoDS_Edge atStart = Grow(start), atEnd = Grow(end);
    const Handle(Geom_Curve) near = Handle(Geom_Curve)::DownCast(curve->Copy()), far = Handle(Geom_Curve)::DownCast(curve->Translated(shift));
    const TopoDS_Edge atFirst = EdgeOn(near, first, last, sheet.first(start), sheet.first(end), tolerance);
    const TopoDS_Edge atSecond = EdgeOn(far, first, last, sheet.second(start), sheet.second(end), tolerance);

    const GeomAdaptor_SurfaceOfLinearExtrusion surface(new GeomAdaptor_Curve(near, first, last), back);
    Handle(Geom_Surface) support;
    // The adaptor recognises an extruded line or circle. On a cylinder, as on the general surface,
    // u stays the curve's parameter and v the length along back, which the curves set below rely
    // on.
    if (surface.GetType() == GeomAbs_Plane) support = new Geom_Plane(surface.Plane());
    else if (surface.GetType() == GeomAbs_Cylinder) support = new Geom_CylindricalSurface(surface.Cylinder());
    else support = new Geom_SurfaceOfLinearExtrusion(near, back);

    TopoDS_Face side;
    TopoDS_Wire border;
    builder.MakeFace(side, support, Precision::Confusion());
    builder.MakeWire(border);
    // In u and v the border goes down at first, along the far edge at the negative v, up at last
    // and back along the near edge: counterclockwise, with the face on its left.
    builder.Add(border, atStart.Oriented(TopAbs_FORWARD));
    builder.Add(border, atEnd.Oriented(TopAbs_REVERSED));
    builder.Add(border, atFirst.Oriented(TopAbs_REVERSED));
    builder.Add(border, atSecond.Oriented(TopAbs_FORWARD));
    border.Closed(true);
    builder.Add(side, border);
    if (surface.GetType() != GeomAbs_Plane) {              // which needs no curves on it
      const auto line = [](double u, double v, const gp_Dir2d& direction) { return new Geom2d_Line({u, v}, direction); };
      // A riser's parameter is its length from the near vertex, and v counts against the shift.
      // With a shift of length 5, the riser's point at 2 has v = -2, and the far edge lies at v =
      // -5.
      const Handle(Geom2d_Curve) atU0 = line(first, 0, {0, -1}), atU1 = line(last, 0, {0, -1});
      // A closed curve has one riser for both ends. It is a seam and needs both its curves in one
      // call: the first for its forward use, at u = first, the second for its reversed use, at u =
      // last.
      if (atStart.IsSame(atEnd)) builder.UpdateEdge(atStart, atU0, atU1, side, tolerance);
      else builder.UpdateEdge(atStart, atU0, side, tolerance), builder.UpdateEdge(atEnd, atU1, side, tolerance);
      builder.UpdateEdge(atFirst, line(0, 0, {1, 0}), side, tolerance);
      builder.UpdateEdge(atSecond, line(0, -shift.Magnitude(), {1, 0}), side, tolerance);
    }
    Join(start, side, curve->DN(first, 1));
    Join(end, side, curve->DN(last, 1));
    sheet.first.Bind(edge, atFirst);
    sheet.second.Bind(edge, atSecond);
    sheet.sides.Bind(edge, side);
    return side;
  }

  // Repeats the face's wires with the images of their edges, each oriented as in the original.
  // Every edge of the face must already be bound in images.
  TopoDS_Face MakeCap(const TopoDS_Shape& face, const gp_Pln& plane, Images& images) const
  {
    TopoDS_Face cap;
    builder.MakeFace(cap, new Geom_Plane(plane), Precision::Confusion());
    for (TopoDS_Iterator border(face); border.More(); border.Next()) {
      TopoDS_Wire wire;
      builder.MakeWire(wire);
      for (TopoDS_Iterator edge(border.Value(), false); edge.More(); edge.Next())
        builder.Add(wire, images(edge.Value()).Oriented(edge.Value().Orientation()));
      wire.Closed(true);
      builder.Add(cap, wire.Oriented(border.Value().Orientation()));
    }
    images.Bind(face, cap);
    return cap;
  }

  const gp_Vec shift;
  const gp_Dir back;
  const BRep_Builder builder{};
  NCollection_DataMap<TopoDS_Shape, Riser, TopTools_ShapeMapHasher> risers;    // by vertex
  ThickSkin sheet;
};

}

ThickSkin PlanarPrism(const TopoDS_Face& face, const gp_Vec& vector)
{
  return Prism(vector).Run(face.Oriented(TopAbs_FORWARD));
}
