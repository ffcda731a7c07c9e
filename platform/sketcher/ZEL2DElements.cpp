/*
 * Holds the points and curves drawn in a sketch and derives the run of a curve from where its end
 * points lie now. A curve keeps the shape it was drawn with unchanged; only points move. Moving or
 * replacing a point marks the owners for update, and the next GetCurve fits the shape to the new
 * places.
 */
#include "sketcher/ZEL2DElements.h"
#include "document/ZELSpecCatalogue.h"
#include <Precision.hxx>

namespace {

bool IsSame(const gp_Pnt2d& a, const gp_Pnt2d& b)
{
  return a.IsEqual(b, Precision::Confusion());
}

}

ZELSketchElement::ZELSketchElement(const ZELIContainer_var& container) :
  ZELSpecObject(container, ZELSpecCatalogue::FindByPath("`ZELSketchElement`@`ZELSmNewCatalogueStartUps.feat`")) {}

void ZELSketchElement::SetToBeUpdated(int)
{
  // Climbs one owner at a time: a point tells its curve, and the curve tells its own father.
  // Without a father nothing happens.
  if (const ZELISpecObject_var father = GetFather()) father->SetToBeUpdated();
}

HRESULT ZEL2DElement::GetConstruction(int& current)
{
  current = construction;
  return S_OK;
}

HRESULT ZEL2DElement::SetConstruction(int wanted)
{
  if (std::exchange(construction, wanted) != wanted) SetToBeUpdated();
  return S_OK;
}

ZEL2DPoint::ZEL2DPoint(const ZELIContainer_var& container, const gp_Pnt2d& point) : ZEL2DElement(container), place(point) {}

HRESULT ZEL2DPoint::GetCoordinates(double uv[2])
{
  place.Coord(uv[0], uv[1]);
  return S_OK;
}

HRESULT ZEL2DPoint::SetCoordinates(const double uv[2])
{
  if (!GetFather()) return E_FAIL;
  const gp_Pnt2d wanted(uv[0], uv[1]);
  if (IsSame(place, wanted)) return S_OK;                  // the sketch stays up to date
  place = wanted;
  SetToBeUpdated();
  return S_OK;
}

ZEL2DCurve::ZEL2DCurve(const ZELIContainer_var& container, const ZELSketchCurve& shape) : ZEL2DElement(container), drawn(shape)
{
  const gp_Pnt2d first = drawn.GetStart(), last = drawn.GetEnd();
  // Both tests are needed: an arc lies on a closed circle too, but its ends differ, so it gets
  // points. For a full circle start and end stay null.
  if (drawn.curve->IsClosed() && IsSame(first, last)) return;
  start = DrawPoint(first);
  end = DrawPoint(last);
}

HRESULT ZEL2DCurve::GetStartPoint(ZELI2DPoint_var& point)
{
  point = GetStart();
  return S_OK;
}

HRESULT ZEL2DCurve::GetEndPoint(ZELI2DPoint_var& point)
{
  point = GetEnd();
  return S_OK;
}

ZELSketchCurve ZEL2DCurve::GetCurve() const
{
  if (!start) return drawn;
  const gp_Pnt2d first = drawn.GetStart(), last = drawn.GetEnd();
  const gp_Pnt2d& newFirst = start->GetPlace();
  const gp_Pnt2d& newLast = end->GetPlace();
  if (IsSame(first, newFirst) && IsSame(last, newLast)) return drawn;
  // Angle raises an exception for a vector of no length, so coinciding ends must leave before it.
  if (IsSame(newFirst, newLast)) return ZELSketchCurve::Line(newFirst, newLast);

  const gp_Vec2d before(first, last), now(newFirst, newLast);
  gp_Trsf2d turn, scale, move;
  turn.SetRotation(first, before.Angle(now));
  scale.SetScale(first, now.Magnitude() / before.Magnitude());
  move.SetTranslation(first, newFirst);
  // Applied from right to left. Drawn from (0,0) to (10,0) with ends now at (5,5) and (5,25), the
  // curve turns by 90 degrees, doubles in size and moves by (5,5): its end goes to (0,10), (0,20),
  // (5,25).
  const gp_Trsf2d whole = move * scale * turn;
  // The limits must be converted as well: on a line they are lengths and grow with the scale, on a
  // circle they are angles and stay.
  return {Handle(Geom2d_Curve)::DownCast(drawn.curve->Transformed(whole)), drawn.curve->TransformedParameter(drawn.start, whole),
          drawn.curve->TransformedParameter(drawn.end, whole)};
}

ZEL2DPoint_var ZEL2DCurve::DrawPoint(const gp_Pnt2d& place)
{
  const ZEL2DPoint_var point = ZELMake<ZEL2DPoint>(GetFeatContainer(), place);
  Append(point);
  return point;
}

// The point may have been deleted, alone or with the curve that had drawn it.
const ZEL2DPoint_var& ZEL2DCurve::Renew(ZEL2DPoint_var& point)
{
  // Drawn again at its last place, but only while the curve itself has an owner, so a deleted
  // curve gets no new children.
  if (point && !point->GetFather() && GetFather()) point = DrawPoint(point->GetPlace());
  return point;
}

HRESULT ZEL2DCurve::EndAt(ZEL2DPoint_var& former, const ZELI2DPoint_var& wanted)
{
  const ZEL2DPoint_var point = wanted;
  if (!former || !point) return E_FAIL;                    // a full circle has no ends
  if (former == point) return S_OK;
  // Only a point that this curve owns is deleted; one drawn by others stays for them.
  if (IsDescendant(former)) former->Delete();
  former = point;
  SetToBeUpdated();
  return S_OK;
}

ZEL2DLine::ZEL2DLine(const ZELIContainer_var& container, const gp_Pnt2d& first, const gp_Pnt2d& last) :
  ZEL2DCurve(container, ZELSketchCurve::Line(first, last)) {}

HRESULT ZEL2DLine::GetLine(double origin[2], double direction[2])
{
  const ZELSketchCurve line = GetCurve();
  line.curve->Value(0).Coord(origin[0], origin[1]);
  line.curve->DN(0, 1).Coord(direction[0], direction[1]);
  return S_OK;
}

HRESULT ZEL2DLine::SetLine(const double origin[2], const double vector[2])
{
  const double last[] = {origin[0] + vector[0], origin[1] + vector[1]};
  const HRESULT status = GetStart()->SetCoordinates(origin);
  return SUCCEEDED(status) ? GetEnd()->SetCoordinates(last) : status;
}

ZELSketchCurve ZEL2DLine::GetCurve() const
{
  return ZELSketchCurve::Line(start->GetPlace(), end->GetPlace());
}
