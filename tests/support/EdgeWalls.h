#pragma once
#include "support/SheetPart.h"

// Walls on one or several edges, in millimetres and degrees. The numbers of kinds are those of ZELIJovNewWallOnEdge.
struct EdgeWalls
{
  double length = 30, angle = 90;
  int cotation = 0, position = 1, material = 1;
  int clearanceType = 0;
  double clearance = 0;
  bool withBend = true;
  std::array<double, 2> offsets = {0, 0};
};

inline constexpr double kBendGap = 0.005;                 // between a bend and an earlier one in a corner

ZELISpecObject_var AddEdgeWalls(SheetPart&, const ZELListValZELISpecObject_var& edges, const EdgeWalls& = {});
void Change(const ZELISpecObject_var& walls, const EdgeWalls&);
void SetGap(const ZELISpecObject_var& walls, double gap);
