#include "sketcher/ZELPlacement.h"
#include "document/ZELIBuild.h"
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "object-modeler/ZELError.h"

namespace {

ZELBody_var GetBody(const ZELISpecObject_var& element)
{
  const ZELIGeometricalElement_var geometry = element;
  return geometry ? geometry->GetBodyResult() : ZELBody_var();
}

}

std::optional<ZELMathLine> ZELFindLine(const ZELISpecObject_var& element)
{
  const ZELBody_var body = GetBody(element);
  const ZELWire_var wire = body && body->GetNumberOfDomains() == 1 ? body->GetDomain(1) : ZELDomain_var();
  if (!wire || wire->GetNumberOfEdges() != 1 || !ZELLine_var(wire->GetEdge(1)->GetCurve())) return {};

  ZELVertex_var first, last;
  ZELMathPoint start, end;
  wire->GetExtremities(first, last);
  first->GetPoint(start);
  last->GetPoint(end);
  return ZELMathLine(start, end);
}

std::optional<ZELMathPlane> ZELFindPlane(const ZELISpecObject_var& element)
{
  if (const ZELPlane_var plane = element) return plane->GetMathPlane();

  ZELListPtrZELCell faces;
  const ZELBody_var body = GetBody(element);
  if (body) body->GetAllCells(faces, 2);
  const ZELPlane_var plane = faces.Size() == 1 ? ZELFace_var(faces[1])->GetSurface() : ZELSurface_var();
  if (!plane) return {};

  short orientation = 1;
  body->GetOrientation(faces[1], orientation);
  ZELMathPoint origin;
  ZELMathVector first, second;
  plane->GetAxis(origin, first, second);
  return ZELMathPlane(origin, first, second * orientation);
}

std::optional<ZELMathPlane> ZELReadPlane(const double origin[3], const double first[3], const double second[3])
{
  const ZELMathVector u(first[0], first[1], first[2]), v(second[0], second[1], second[2]);
  if (!u.IsParallel(v)) return ZELMathPlane({origin[0], origin[1], origin[2]}, u, v);
  ZELError::GetReturn(0, ZELMake<ZELInputError>("ParallelDirections", "ZELSketcherError"));
  return {};
}
