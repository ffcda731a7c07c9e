#pragma once
#include "ZELJovDNewWallOnEdge/builds/BuiltWalls.h"
#include "ZELJovDNewWallOnEdge/walls/SweptWalls.h"

class ZELSmCylindricalFilletOperator;

// The bends between the part and its walls, one at each edge.
class EdgeBends : WallInputs
{
public:
  // Without a profile the swept walls are null. Beside its bend a wall that is wider loses what would touch the part, or everything when it has
  // to keep clear.
  EdgeBends(const WallInputs& inputs, BuiltWalls& walls, const SweptWalls* sweptWalls, bool keepClear) :
    WallInputs(inputs), built(walls), swept(sweptWalls), keepsClear(keepClear) {}

  HRESULT Add(EdgeStrip&, ZELJovWorkingBody& piece);       // the piece becomes the wall with its bend

private:
  ZELBody_var CreateSupport(const EdgeStrip&, const BendEnds&) const;
  HRESULT FailOnBend(const ZELSmCylindricalFilletOperator&, const EdgeStrip&) const;

  BuiltWalls& built;
  const SweptWalls* swept;
  bool keepsClear;
};
