#pragma once
#include "support/SheetPart.h"

// A base of 100 x 60 and a wall of 40 mm height on its far edge, drawn up to their common outer corner. The wall covers a part of the edge.
struct CornerShape
{
  double openAngle = 90, start = 0, end = 60;
  Drawing base = Rectangle(100, 60);
};

struct Corner : SheetPart
{
  explicit Corner(const CornerShape& = {}, const Sheet& = {});

  ZELISpecObject_var base, wall;
};

// How much metal the corner has once a bend with the inner radius 3 and the K factor 0.4 joins its walls, and how long it is then when flat.
struct BentCorner
{
  explicit BentCorner(double openAngle = 90);

  double folded, flat, flatLength;
};

ZELISpecObject_var AddConicalBend(SheetPart&, const ZELISpecObject_var& first, const ZELISpecObject_var& second, double radius1,
                                  double radius2);
