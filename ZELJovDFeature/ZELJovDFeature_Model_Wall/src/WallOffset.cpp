/*
 * Creates the offset parameter in the wall's container and ties it to the wall.
 */
#include "ZELJovDFeature_Model_Wall/src/WallOffset.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParm.h"

ZELISpecObject_var CreateWallOffset(const ZELISpecObject_var& wall)
{
  // The range reaches below 0, so an offset may also run against the material direction.
  const ZELPwuRange range = ZELJovRange(-ZELJovLongestLength, ZELPwuRange::Excluded, ZELJovLongestLength, ZELPwuRange::None);
  const ZELISpecObject_var offset = ZELJovCreateLength(wall->GetFeatContainer(), "Wall_Offset", 0, range);
  // Without a parameter the wall is left untouched.
  if (!offset) return nullptr;
  ZELIJov_Wall_var(wall)->SetOffsetParm(offset);
  ZELINewDescendants_var(wall)->Append(offset);
  return offset;
}
