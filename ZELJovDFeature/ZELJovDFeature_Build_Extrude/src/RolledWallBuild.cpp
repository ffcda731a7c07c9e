/*
 * Thickens the shape of a rolled wall and puts it beside the sheets of the part that comes in. The
 * first feature of a part has no such body and builds alone.
 */
#include "ZELJovDFeature_Build_Extrude/src/RolledWallBuild.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

HRESULT RolledWallBuild::BuildSheet(const char* view)
{
  const ZELIJov_Extrude_var wall = _Feature;
  const ZELISHMBaseComponent_var component = _Feature;
  double thickness = 0;
  int type = -1;
  if (!wall || !component || FAILED(wall->GetThickness(thickness)) || FAILED(wall->GetExtrudeType(type))) return E_FAIL;
  // The extrude type is the index, so the order must match its enumerators. A thickness of 2 gives
  // 0 and 2, 0 and -2, or -1 and 1.
  const std::pair<double, double> distances[] = {{0, thickness}, {0, -thickness}, {-thickness / 2, thickness / 2}};
  if (type < ZELIJov_Extrude::Top || type > ZELIJov_Extrude::Middle) return E_FAIL;

  ZELISpecObject_var input;
  ZELBody_var part;
  component->GetResultIN(input, view);
  ZELSmModelTools::GetBodyFromSpec(input, part);
  const auto& [first, second] = distances[type];
  if (const HRESULT status = BuildSheetBeside(part, first, second); FAILED(status)) return status;
  if (part) _FirstInputs.Append(input);
  return component->GetResultOUT(_CurrentSpec, view);
}
