/*
 * Reads lines and planes out of elements of the part, and carries a former coordinate frame over
 * to a plane that has moved. Elements that do not fit give an empty optional.
 */
#include "sketcher/ZELPlacement.h"
#include "document/ZELIBuild.h"
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "object-modeler/ZELError.h"
#include <gp_Quaternion.hxx>

namespace {

ZELBody_var GetBody(const ZELISpecObject_var& element)
{
  const ZELIGeometricalElement_var geometry = element;
  return geometry ? geometry->GetBodyResult() : ZELBody_var();
}

// Turned about their common line, or moved along the normal. A plane that has only changed its side stays where it is.
ZELMathPlane BringOnto(const ZELMathPlane& plane, const ZELMathPlane& frame)
{
  const ZELMathVector before = frame.GetNormal(), now = plane.GetNormal();
  // For a normal that went from (0,0,1) to (0,0,-1) the old one is kept, so the turn is none
  // instead of half a revolution.
  const ZELMathVector normal = before.IsParallel(now) && before * now < 0 ? -now : now;
  ZELMathLine hinge;
  // Points on the common line keep their place in the turn. Parallel planes have no such line, so
  // the former origin serves.
  const ZELMathPoint centre = frame.Intersect(plane, hinge) == 1 ? hinge.GetOrigin() : frame.GetOrigin();

  const gp_Quaternion turn(before, normal);
  const ZELMathPoint turned = centre + ZELMathVector(turn.Multiply(frame.GetOrigin() - centre));
  ZELMathVector first, second;
  frame.GetDirections(first, second);
  // The distance has to be signed along the normal: from origin 0 to a plane at z = 5 it is -5,
  // and subtracting it gives z = 5.
  return {turned - now * plane.DistanceTo(turned), turn.Multiply(first), turn.Multiply(second)};
}

}

std::optional<std::array<ZELMathPoint, 2>> ZELFindEnds(const ZELISpecObject_var& element)
{
  const ZELBody_var body = GetBody(element);
  const ZELWire_var wire = OnlyWireOf(body);
  if (!wire || wire->GetNumberOfEdges() != 1 || !ZELLine_var(wire->GetEdge(1)->GetCurve())) return {};

  ZELVertex_var first, last;
  wire->GetExtremities(first, last);
  return std::array{PointOf(first), PointOf(last)};
}

std::optional<ZELMathLine> ZELFindLine(const ZELISpecObject_var& element)
{
  const auto ends = ZELFindEnds(element);
  return ends ? std::optional(ZELMathLine((*ends)[0], (*ends)[1])) : std::nullopt;
}

std::optional<ZELSupportPlane> ZELFindPlane(const ZELISpecObject_var& element, const std::optional<ZELMathPlane>& former)
{
  // A plane element is returned as it is; the former frame plays no part.
  if (const ZELPlane_var plane = element) return ZELSupportPlane{plane->GetMathPlane(), plane->GetMathPlane().GetNormal()};

  ZELListPtrZELCell faces;
  const ZELBody_var body = GetBody(element);
  if (body) body->GetAllCells(faces, 2);
  // Exactly one face is accepted, and it must be flat. A surface found here also means that body
  // is not null below.
  const ZELPlane_var surface = faces.Size() == 1 ? ZELFace_var(faces[1])->GetSurface() : ZELSurface_var();
  if (!surface) return {};

  short orientation = 1;
  body->GetOrientation(faces[1], orientation);
  const ZELMathPlane plane = surface->GetMathPlane();
  // The second member follows the face's orientation, even where the frame kept its former side.
  return ZELSupportPlane{former ? BringOnto(plane, *former) : plane, plane.GetNormal() * orientation};
}

std::optional<ZELMathPlane> ZELReadPlane(const double origin[3], const double first[3], const double second[3])
{
  const ZELMathVector u(first[0], first[1], first[2]), v(second[0], second[1], second[2]);
  // Parallel directions span no plane; the error is reported before the empty result.
  if (!u.IsParallel(v)) return ZELMathPlane({origin[0], origin[1], origin[2]}, u, v);
  ZELError::GetReturn(0, ZELMake<ZELInputError>("ParallelDirections", "ZELSketcherError"));
  return {};
}
