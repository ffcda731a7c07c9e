/*
 * Answers questions about an edge from its kernel shape and its curve: ends, parameters, points,
 * tangents and length. The curve is fetched at the first request and kept, while the parameter
 * range is read from the shape each time. Continuity at a vertex and sharpness between faces both
 * come down to comparing two directions, one of them negated, with the given angle.
 */
#include "geometry/LyingOn.h"
#include "geometry/ZELGeoFactory.h"
#include <BRep_Tool.hxx>
#include <GCPnts_AbscissaPoint.hxx>
#include <GeomAdaptor_Curve.hxx>
#include <Geom_Circle.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Vertex.hxx>
#include <gp_Pln.hxx>

namespace {

const TopoDS_Edge& ShapeOf(const ZELEdge& edge)
{
  return TopoDS::Edge(edge.GetShape());
}

// The direction in which the edge leaves one of its vertices; false when it does not end there.
bool LeavesVertex(const ZELEdge& edge, const ZELVertex_var& vertex, ZELMathVector& direction)
{
  ZELVertex_var start, end;
  edge.GetVertices(start, end);
  if (vertex != start && vertex != end) return false;
  // A closed edge has the same vertex at both ends and is taken to leave from its start.
  if (vertex == start) return SUCCEEDED(edge.EvalTangent(edge.GetStartParam(), direction));
  const HRESULT status = edge.EvalTangent(edge.GetEndParam(), direction);
  // At the end the tangent points out of the edge; turned round, it leads from the vertex back
  // into it.
  direction *= -1;
  return SUCCEEDED(status);
}

// The face's normal at a point of the edge, turned so that the face lies to the left of the edge.
HRESULT EvalNormalAt(const ZELFace& face, const ZELEdge& edge, const ZELMathPoint& point, ZELMathVector& normal)
{
  // The edge is looked up in the face because only there does it carry the orientation that
  // decides the sign below.
  TopExp_Explorer border(face.GetShape(), TopAbs_EDGE);
  while (border.More() && !border.Current().IsSame(edge.GetShape())) border.Next();
  ZELSurParam parameter;
  if (!border.More() || FAILED(face.GetSurface()->ProjectParam(point, parameter))) return E_FAIL;
  const HRESULT status = face.EvalNormal(parameter, normal);
  if (border.Current().Orientation() == TopAbs_REVERSED) normal *= -1;
  return status;
}

}

HRESULT ZELEdge::GetPoint(ZELMathPoint& middle) const
{
  // The middle of the parameter range, which need not be half the length.
  return EvalPoint((GetStartParam() + GetEndParam()) / 2, middle);
}

HRESULT ZELEdge::GetVertices(ZELVertex_var* start, ZELVertex_var* end) const
{
  TopoDS_Vertex first, last;
  TopExp::Vertices(ShapeOf(*this), first, last);
  // Both ends are handed over before the check, so an edge with one vertex gives it along with
  // E_FAIL.
  if (start) *start = GetFactory()->GetCell(first);
  if (end) *end = GetFactory()->GetCell(last);
  return first.IsNull() || last.IsNull() ? E_FAIL : S_OK;
}

ZELCurve_var ZELEdge::GetCurve(short* sense) const
{
  if (sense) *sense = 1;
  if (!curve) {
    double start = 0, end = 0;
    // The range that comes with the curve is dropped here.
    curve = ZELKept(GetFactory()->GetCurve(BRep_Tool::Curve(ShapeOf(*this), start, end)).Get());
  }
  return ZELCurve_var(curve.Get());
}

ZELCrvParam ZELEdge::GetStartParam() const
{
  double start = 0, end = 0;
  BRep_Tool::Range(ShapeOf(*this), start, end);
  return start;
}

ZELCrvParam ZELEdge::GetEndParam() const
{
  double start = 0, end = 0;
  BRep_Tool::Range(ShapeOf(*this), start, end);
  return end;
}

ZELCrvParam ZELEdge::GetParamOf(ZELIn<ZELVertex> vertex) const
{
  const TopoDS_Vertex& end = TopoDS::Vertex(vertex->GetShape());
  double parameter = 0;
  return BRep_Tool::Parameter(end, ShapeOf(*this), parameter) ? parameter : NearestParameter(ShapeOf(*this), BRep_Tool::Pnt(end));
}

HRESULT ZELEdge::EvalPoint(ZELCrvParam at, ZELMathPoint& point) const
{
  const ZELCurve_var own = GetCurve();
  if (!own) return E_FAIL;
  own->Evaluate(at, point);
  return S_OK;
}

HRESULT ZELEdge::EvalTangent(ZELCrvParam at, ZELMathVector& tangent, int) const
{
  const ZELCurve_var own = GetCurve();
  if (!own) return E_FAIL;
  ZELMathPoint point;
  own->Evaluate(at, point, &tangent);
  return S_OK;
}

double ZELEdge::GetLength() const
{
  const ZELCurve_var own = GetCurve();
  // Measures only the edge's own range: a quarter of a circle of radius 2 gives pi.
  return own ? GCPnts_AbscissaPoint::Length(GeomAdaptor_Curve(own->GetCurve(), GetStartParam(), GetEndParam())) : 0;
}

int ZELEdge::GetContinuity(ZELIn<ZELVertex> vertex, ZELIn<ZELEdge> other, double angle) const
{
  const ZELVertex_var common(vertex.Get());
  ZELMathVector own, others;
  if (!common || !other || !LeavesVertex(*this, common, own) || !LeavesVertex(*other, common, others)) return 0;
  // Both directions lead away from the vertex, so a smooth passage makes them opposite: (-1,0,0)
  // and (1,0,0) give an angle of 0 and the answer 2.
  return (-own).GetAngleTo(others) <= angle ? 2 : 1;
}

HRESULT ZELEdge::GetSharpness(const ZELTopData&, ZELIn<ZELFace> first, ZELIn<ZELFace> second, int& answer, void*, void*, bool, bool,
                              void*, double angle) const
{
  ZELMathPoint middle;
  ZELMathVector firstNormal, secondNormal;
  if (!first || !second || FAILED(GetPoint(middle)) || FAILED(EvalNormalAt(*first, *this, middle, firstNormal)) ||
      FAILED(EvalNormalAt(*second, *this, middle, secondNormal))) return E_FAIL;
  // The faces lie on opposite sides of the edge, each to the left of its own sense, so on a flat
  // passage the normals are opposite, such as +z and -z, and the angle is 0. Only the middle of
  // the edge is tested.
  answer = firstNormal.GetAngleTo(-secondNormal) <= angle ? 2 : 1;
  return S_OK;
}
