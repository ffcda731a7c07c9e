#pragma once
#include "ZELJovDFeature_Model_Extrude/src/RolledSheet.h"
#include "geometry/ZELTopData.h"
#include "sheet-metal-geometry/FoldMap.h"

// What it takes to unroll a rolled wall about the line that stays in place.
class ZELJov_RolledWall_Transfos_Data_Tools
{
public:
  explicit ZELJov_RolledWall_Transfos_Data_Tools(const ZELISpecObject_var& rolledWall) : wall(rolledWall) {}

  // Cuts a profile of one arc where the wall stays in place by choice, else in its middle. Two arcs stay as they are.
  HRESULT DisconnectProfile(const ZELBody_var& profile, const ZELTopData&, ZELBody_var& cut) const;

  // Lays both faces of the folded wall into the plane that touches it at that line.
  HRESULT CreateCylindricMap(ZELIMapTransformation_var&) const;

private:
  HRESULT ComputeUnfoldedWidth(const RolledSheet&, double& width) const;
  HRESULT FindReference(const RolledProfile&, double& place) const;

  ZELISpecObject_var wall;
};
