#include "ZELJovDFeature_Model_Extrude/src/RolledSheet.h"
#include "interfaces/ZELIJovInternalRolledWall.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "sheet-metal/ModelTools.h"

std::optional<RolledSheet> RolledSheet::Of(const ZELISpecObject_var& rolledWall)
{
  const ZELIJov_Extrude_var sheet = rolledWall;
  const ZELIJovInternalRolledWall_var sides = rolledWall;
  ZELISpecObject_var sketch;
  ZELBody_var drawn;
  double thickness = 0;
  if (!sheet || !sides || FAILED(sheet->GetProfile(sketch)) || !sketch || FAILED(sheet->GetThickness(thickness))) return {};
  ZELSmModelTools::GetBodyFromSpec(sketch, drawn);
  const std::optional<RolledProfile> profile = RolledProfile::Of(drawn);
  ZELMathPoint ends[2];
  ZELMathVector towardsMatter[2];
  int type = ZELIJov_Extrude::Top;
  if (!profile || FAILED(sides->GetMaterialSideDirections(ends, towardsMatter)) || FAILED(sheet->GetExtrudeType(type))) return {};

  double inwards = towardsMatter[0] * (profile->GetCentre() - ends[0]) > 0 ? thickness : 0;
  if (type == ZELIJov_Extrude::Middle) inwards = thickness / 2;
  return RolledSheet{*profile, thickness, profile->GetRadius() - inwards};
}
