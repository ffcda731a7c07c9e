#pragma once
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_RolledWall.h"
#include "support/SheetPart.h"

struct Roll
{
  int side = ZELIJov_Extrude::Top;
  int reference = ZELIJov_RolledWall::Start;
  double length = 60;
};

// A rolled wall whose start side is up along z, and a vertex of a sketch: the end of a line of its own.
ZELISpecObject_var AddRolledWall(SheetPart&, const Drawing&, const Roll& = {});
void Change(const ZELISpecObject_var& rolledWall, const Roll&);
ZELISpecObject_var AddPoint(SheetPart&, Drawing::Point);

// How long a sheet of 2 becomes: its neutral layer lies at 0.4 of the thickness from the inner side.
double FlatLength(double innerRadius, double degrees);

// Of the flat part along a direction.
struct Span
{
  double low, high;
};
void ExpectSpan(const ZELBody_var&, const ZELMathVector& direction, const Span&);
