/*
 * Draws points, lines, circles and arcs given in the coordinates of the sketch, and the edges or
 * vertices of a body as seen on its plane. All of them are made through Draw and so become
 * children of the sketch. A projection is drawn as the body lies at that moment; nothing here ties
 * it to the body afterwards.
 */
#include "document/ZELIBuild.h"
#include "geometry/ZELBody.h"
#include "object-modeler/ZELError.h"
#include "sketcher/ZEL2DElements.h"
#include "sketcher/ZELSketch.h"
#include <BRep_Tool.hxx>
#include <Geom2d_Line.hxx>
#include <ProjLib.hxx>
#include <TopoDS.hxx>

namespace {

gp_Pnt2d Point(const double uv[2])
{
  return {uv[0], uv[1]};
}

}

ZELListValZELISpecObject_var ZELSketch::GetComponents(const char* className)
{
  ZELListValZELISpecObject_var components;
  GetAllChildren(className, components);
  return components;
}

ZELISpecObject_var ZELSketch::CreatePoint(const double uv[2])
{
  return Draw<ZEL2DPoint>(Point(uv));
}

ZELISpecObject_var ZELSketch::CreateLine(const double start[2], const double end[2])
{
  return Draw<ZEL2DLine>(Point(start), Point(end));
}

ZELISpecObject_var ZELSketch::CreateCircle(const double centre[2], double radius)
{
  return CreateArc(centre, radius, 0, 2 * ZELPI);
}

ZELISpecObject_var ZELSketch::CreateArc(const double centre[2], double radius, double startAngle, double endAngle)
{
  // An arc runs counterclockwise, so an end before the start is taken one turn later: 270 to 90
  // degrees becomes 270 to 450, half a circle.
  const double turn = endAngle < startAngle ? 2 * ZELPI : 0;
  if (radius > 0) return Draw<ZEL2DCurve>(ZELSketchCurve::Arc(Point(centre), radius, startAngle, endAngle + turn));
  ZELError::GetReturn(0, ZELMake<ZELInputError>("Radius", "ZELSketcherError"));
  return {};
}

HRESULT ZELSketch::Project(const ZELISpecObject_var& element, ZELListValZELISpecObject_var& created)
{
  // Emptied before the check, so a failure leaves no former elements in the list.
  created.RemoveAll();
  const ZELIGeometricalElement_var geometry = element;
  const ZELBody_var body = geometry ? geometry->GetBodyResult() : ZELBody_var();
  if (!body) return ZELError::GetReturn(0, ZELMake<ZELInputError>("NothingToProject", "ZELSketcherError"));

  ZELListPtrZELCell vertices;
  const ZELListPtrZELCell edges = CellsOf(body, 1);
  for (const ZELCell* const edge : edges) {
    const auto seen = ZELSketchCurve::Project(TopoDS::Edge(edge->GetShape()), axis, ZELGetDefaultTolerance().GetLength());
    // An edge seen from its end draws nothing. If that holds for all edges, the list stays empty
    // and the call still succeeds.
    if (!seen) continue;
    // Decided by the curve that is seen: an arc seen from its side has become a line, and is drawn
    // as one that can be constrained like others.
    if (seen->curve->IsKind(STANDARD_TYPE(Geom2d_Line))) created.Append(Draw<ZEL2DLine>(seen->GetStart(), seen->GetEnd()));
    else created.Append(Draw<ZEL2DCurve>(*seen));
  }
  // Vertices are drawn just for a body without edges; otherwise the ends of its edges would appear
  // as further points.
  if (edges.Size() == 0) body->GetAllCells(vertices, 0);
  for (const ZELCell* const vertex : vertices)
    created.Append(Draw<ZEL2DPoint>(ProjLib::Project(gp_Pln(axis), BRep_Tool::Pnt(TopoDS::Vertex(vertex->GetShape())))));
  return S_OK;
}
