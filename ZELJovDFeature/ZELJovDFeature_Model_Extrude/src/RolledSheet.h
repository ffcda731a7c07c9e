#pragma once
#include "ZELJovDFeature_Model_Extrude/src/RolledProfile.h"
#include "document/ZELSpecObject.h"

// A rolled wall as it stands folded.
struct RolledSheet
{
  static std::optional<RolledSheet> Of(const ZELISpecObject_var& rolledWall);  // nothing without profile or thickness

  RolledProfile profile;
  double thickness;
  double innerRadius;                                      // negative when the sheet is thicker than there is room for it
};
