/*
 * Finds the inner radius of a bend face and, with it, the K factor, for which the bend table goes
 * before the feature's own values.
 */
#include "ZELJovDNewWallOnEdge/edges/WallKFactor.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/StandardTables.h"

double GetInnerRadius(const ZELBody_var& skin, const ZELFace_var& bend, double thickness)
{
  const ZELSmRevolFace round(bend);
  const ZELMathPoint place = PointOf(bend);
  ZELMathPoint onAxis;
  round.GetProjectedPointOnAxis(place, onAxis);
  // The normal points into the sheet; when it leads towards the axis, the face is the outer side,
  // and a radius of 5 with a thickness of 2 gives 3.
  const bool isOuter = NormalOf(skin, bend) * (onAxis - place) > 0;
  return round.GetMinusRadius() - (isOuter ? thickness : 0);
}

HRESULT GetKFactorOfBend(const ZELIJovNewWallOnEdge_var& wall, const ZELBody_var& skin, const ZELFace_var& bend, double thickness, double angle,
                         double& radius, double& kFactor)
{
  double own = 0;
  wall->GetBendRadius(own);
  radius = GetInnerRadius(skin, bend, thickness);
  // Within the tolerance the feature's exact value is used, so that the table is not asked with a
  // rounding difference.
  if (std::abs(radius - own) <= ZELGetDefaultTolerance().GetLength()) radius = own;

  const ZELISmManageDesignTable_var table = wall;
  unsigned char found = 0;
  HRESULT status = S_OK;
  if (table) status = table->GetKFactor(radius, thickness, angle, kFactor, found);
  if (found) return status;
  const ZELISmManageKFactor_var values = wall;
  return values ? values->GetKFactor(radius, angle, kFactor) : E_FAIL;
}
