/*
 * Declares the builder of the flat walls: Build runs the private steps in turn and leaves the
 * result in the BuiltWalls base.
 */
#pragma once
#include "ZELJovDNewWallOnEdge/builds/BuiltWalls.h"
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"
#include "ZELJovDNewWallOnEdge/tools/WallMaps.h"

// The flat shape: the folded one, laid into the pattern.
class FlatWalls : WallInputs, public BuiltWalls
{
public:
  explicit FlatWalls(const WallInputs& inputs) : WallInputs(inputs), BuiltWalls(inputs.configuration) {}

  HRESULT Build();

private:
  // Also sets up the maps, which the check for neighbours reads afterwards.
  HRESULT LayFaces(const ZELBody_var& folded, WallMaps&, ZELJovWorkingBody& faces, ZELJovWorkingBody& flat);
  HRESULT LayWires(const ZELBody_var& folded, ZELJovWorkingBody& wires, ZELJovWorkingBody& flat);
  ZELBody_var GetFoldedPart() const;                       // before the feature
  void WarnOfNeighbours(const ZELBody_var& folded, const WallMaps&) const;
};
