/*
 * Puts readable roles and values on the entries that describe a swept sheet. The entries come from
 * the caller's lists: those that count for the present limit types get a role, and the others are
 * taken out. The texts are looked up in the catalogue, inputs under the prefix of the feature's
 * class and limit types under fixed keys.
 */
#include "ZELJovDFeature_Model_Extrude/src/SweptSheetSpecScan.h"

void SweptSheetSpecScan::DescribeProfile(ZELSmAttrWithRoleList& parents) const
{
  ZELISpecObject_var profile;
  ZELIJov_Extrude_var(this)->GetProfile(profile);
  parents.ModifyRoleOfGivenAttr(profile, GetOwnText("Profile"), {});
}

void SweptSheetSpecScan::DescribeLimit(int side, ZELSmAttrWithRoleList& parents) const
{
  const ZELIJov_Extrude_var sheet(this);
  // Sides count from 0 but the catalogue keys from 1, so side 0 reads LimitDimension_1.
  const ZELUnicodeString number = std::to_string(side + 1);
  int type = -1, startType = -1;
  ZELISpecObject_var length, element;
  sheet->GetLimitType(side, type);
  // The start type is needed for side 1 too: when the start is MidPlane, the length of side 1 is
  // taken out while that of side 0 keeps its role.
  sheet->GetLimitType(0, startType);
  sheet->GetLengthParm(side, length);
  sheet->GetLimit(side, element);
  const bool endsAtElement = type == ZELIJov_Extrude::UpToPlane || type == ZELIJov_Extrude::UpToSurface;
  if (endsAtElement) parents.ModifyRoleOfGivenAttr(element, GetOwnText("LimitGeometry_" + number), {});
  else parents.RemoveGivenAttrEntry(element);
  if (endsAtElement || (side == 1 && startType == ZELIJov_Extrude::MidPlane)) parents.RemoveGivenAttrEntry(length);
  else parents.ModifyRoleOfGivenAttr(length, GetOwnText("LimitDimension_" + number), {});
}

void SweptSheetSpecScan::Describe(ZELListPtrZELSmPrimitiveAttrInfo& values, const char* attribute, const ZELUnicodeString& value,
                                  const ZELUnicodeString& role)
{
  const int place = LocateAttrInsidePrimitiveAttrInfoList(values, attribute);
  // Places count from 1, and 0 means that the attribute is not in the list; nothing is added then.
  if (!place) return;
  values[place].ReplaceAttrValueStr(value);
  values[place].ReplaceAttrRole(role);
}

void SweptSheetSpecScan::DescribeLimitTypes(ZELListPtrZELSmPrimitiveAttrInfo& values) const
{
  const ZELIJov_Extrude_var sheet(this);
  const auto nameOf = [&](int side) {
    int type = -1;
    sheet->GetLimitType(side, type);
    switch (type) {
      case ZELIJov_Extrude::Dimension: return GetText("ZELEJovExtrusionSmSpecScan.LimitType.Dimension");
      case ZELIJov_Extrude::UpToPlane: return GetText("ZELEJovExtrusionSmSpecScan.LimitType.UpToPlane");
      case ZELIJov_Extrude::UpToSurface: return GetText("ZELEJovExtrusionSmSpecScan.LimitType.UpToSurface");
      case ZELIJov_Extrude::MidPlane: return GetText("ZELEJovExtrusionSmSpecScan.LimitType.MidPlane");
      default: return ZELUnicodeString();
    }
  };
  Describe(values, "Extrude_StartLimitType", nameOf(0), GetText("ZELEJovExtrusionSmSpecScan.StartLimitType"));
  Describe(values, "Extrude_EndLimitType", nameOf(1), GetText("ZELEJovExtrusionSmSpecScan.EndLimitType"));
  int mode = 0;
  sheet->GetMirroredExtent(mode);
  // Unlike the two limit types, this entry is appended and not looked up, so a second call on the
  // same list would add it twice.
  values.Append({"MirroredExtent", mode == ZELIJov_Extrude::Mirrored ? "true" : "false", GetText("ZELEJovExtrusionSmSpecScan.MirroredExtent")});
}
