#pragma once
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include <optional>

// How the bend of a wall all around a closed border ends where it meets itself.
struct BendEndsAround
{
  int type;                                                // of the bend ends
  int corner;                                              // 1 for an outer one, 2 for an inner one, 0 for neither

  // Nothing for a border that is open, or when the wall is wider or narrower than its edges.
  static std::optional<BendEndsAround> Find(const ZELIJovNewWallOnEdge_var& wall, const ZELISpecObject_var& part);
};
