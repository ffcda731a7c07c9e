// The inputs and values of a wall on several edges, with the roles that they play for it.
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ParameterManagers.h"

namespace {

using Wall = ZELIJovNewWallOnEdge;
using ObjectQuery = HRESULT (Wall::*)(ZELISpecObject_var&);
using NumberQuery = HRESULT (Wall::*)(int&);

ZELUnicodeString GetText(const ZELUnicodeString& key)
{
  return ZELMsgCatalog::BuildMessage("ZELJovSpecScan", key, {}, key);
}

// Lets the scan name a query as a value and keep several in a list. The status is dropped: a query
// that finds nothing leaves the handle empty, and callers treat that as an absent input.
ZELISpecObject_var Get(const ZELIJovNewWallOnEdge_var& wall, ObjectQuery query)
{
  ZELISpecObject_var object;
  ((*wall).*query)(object);
  return object;
}

int Get(const ZELIJovNewWallOnEdge_var& wall, NumberQuery query)
{
  // A query that does not set the number reads as 0, the first value of a choice.
  int number = 0;
  ((*wall).*query)(number);
  return number;
}

// The side is an extra argument, so this query does not fit ObjectQuery and needs a helper of its
// own. An empty result means no limit on that side.
ZELISpecObject_var GetWidthLimit(const ZELIJovNewWallOnEdge_var& wall, short side)
{
  ZELISpecObject_var limit;
  wall->GetWidthLimit(limit, side);
  return limit;
}

Wall::ZELSmNewWallOnEdgeType GetType(const ZELIJovNewWallOnEdge_var& wall)
{
  // A wall whose type is not set by the query is described as sketch based, the case that shows
  // the fewest parameters.
  Wall::ZELSmNewWallOnEdgeType type = Wall::SketchBased;
  wall->GetType(type);
  return type;
}

// A choice in words: the key of its role, and those of its values from 0 on.
struct Choice
{
  const char* attribute;
  NumberQuery query;
  const char* role;
  std::vector<const char*> values;

  ZELUnicodeString GetValueText(int value) const
  {
    // A number outside the list gives an empty text instead of reading past its end. With the five
    // texts of kCotation, 4 is the last that finds one and 5 gives nothing.
    return value >= 0 && value < static_cast<int>(values.size()) ? GetText(values[value]) : ZELUnicodeString();
  }
};

// The position of a text is the number that the query returns: 0 reads as no clearance, 1 as one
// direction and 2 as two. A new value in the interface needs its text at the same position, here
// and in the choices below.
const Choice kClearance{"NewWallOnEdge_ClearanceType", &Wall::GetClearanceType, "ZELEJovNewWallOnEdgeSpecScan.ClearanceType",
                        {"ZELEJovNewWallOnEdgeSpecScan.ClearanceType.NoClearance", "ZELEJovNewWallOnEdgeSpecScan.ClearanceType.MonoDirection",
                         "ZELEJovNewWallOnEdgeSpecScan.ClearanceType.BiDirection"}};
const Choice kExtrapolation{"NewWallOnEdge_SupportExtrapolType", &Wall::GetSupportExtrapolType,
                            "ZELEJovNewWallOnEdgeSpecScan.ExtrapolationType",
                            {"ZELEJovNewWallOnEdgeSpecScan.ExtrapolationType.WallSupportExtrapolation",
                             "ZELEJovNewWallOnEdgeSpecScan.ExtrapolationType.WallCreatedExtrapolation"}};
const Choice kCotation{"NewWallOnEdge_LengthCotation", &Wall::GetLengthCotation, "ZELEJovNewWallOnEdgeSpecScan.CotationType",
                       {"ZELEJovNewWallOnEdgeSpecScan.NewWallOnEdge_WOEHeightCotationType_OML",
                        "ZELEJovNewWallOnEdgeSpecScan.NewWallOnEdge_WOEHeightCotationType_IML",
                        "ZELEJovNewWallOnEdgeSpecScan.NewWallOnEdge_WOEHeightCotationType_SML",
                        "ZELEJovNewWallOnEdgeSpecScan.NewWallOnEdge_WOEHeightCotationType_EML",
                        "ZELEJovNewWallOnEdgeSpecScan.NewWallOnEdge_WOEHeightCotationType_NML"}};

// Values that the scan has found already, and shows as numbers.
const Choice kNumbers[] = {
  {"NewWallOnEdge_HeightLimitPosition", &Wall::GetHeightLimitPosition, "ZELEJovNewWallOnEdgeSpecScan.HeightLimitPosition",
   {"ZELEJovNewWallOnEdgeSpecScan.HeightLimitPosition.Interior", "ZELEJovNewWallOnEdgeSpecScan.HeightLimitPosition.Outside"}},
  {"NewWallOnEdge_WidthLimit1Position", &Wall::GetWidthLimit1Position, "ZELEJovNewWallOnEdgeSpecScan.WidthLimit1Position",
   {"ZELEJovNewWallOnEdgeSpecScan.WidthLimit1Position.Interior", "ZELEJovNewWallOnEdgeSpecScan.WidthLimit1Position.Outside"}},
  {"NewWallOnEdge_WidthLimit2Position", &Wall::GetWidthLimit2Position, "ZELEJovNewWallOnEdgeSpecScan.WidthLimit2Position",
   {"ZELEJovNewWallOnEdgeSpecScan.WidthLimit2Position.Interior", "ZELEJovNewWallOnEdgeSpecScan.WidthLimit2Position.Outside"}},
  {"NewWallOnEdge_HeightLimitType", &Wall::GetHeightLimitType, "ZELEJovNewWallOnEdgeSpecScan.HeightLimitType",
   {"ZELEJovNewWallOnEdgeSpecScan.HeightLimitType.Lenght", "ZELEJovNewWallOnEdgeSpecScan.HeightLimitType.UpToPlaneSurface",
    "ZELEJovNewWallOnEdgeSpecScan.HeightLimitType.UpToVertex"}},
  {"NewWallOnEdge_OrientationType", &Wall::GetOrientationType, "ZELEJovNewWallOnEdgeSpecScan.OrientationType",
   {"ZELEJovNewWallOnEdgeSpecScan.OrientationType.OrientationAngleType",
    "ZELEJovNewWallOnEdgeSpecScan.OrientationType.OrientationSupportType"}},
};

}

class ZELEJovNewWallOnEdgeSpecScan : public ZELSmSpecScanAdaptor
{
public:
  void GetFeatureNLSName(ZELUnicodeString& name) override { name = ZELMsgCatalog::BuildMessage("ZELJovCatalogueStartUpsNLS", "ShmWallOnEdge"); }

protected:
  // Parameters that the wall does not use as it is defined now, and those that are shown as values.
  HRESULT FilterOutParentListByFeature(ZELSmAttrWithRoleList& parents) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall) return E_FAIL;
    // These four are choices. UpdatePrimitiveAttrInfo puts them into words where they apply, so
    // their parameters would appear twice.
    std::vector<ObjectQuery> unused{&Wall::GetTypeParm, &Wall::GetLengthCotationParm, &Wall::GetClearanceTypeParm, &Wall::GetSupportExtrapolTypeParm};
    // A sketch gives the outline of the wall, so neither length nor height offset applies to it.
    // For other walls one of the two remains: the length with AfterLength, and the offset with a
    // limiting element.
    const bool isDrawn = GetType(wall) == Wall::SketchBased, hasLength = Get(wall, &Wall::GetHeightLimitType) == Wall::AfterLength;
    if (isDrawn || !hasLength) unused.push_back(&Wall::GetLengthParm);
    if (isDrawn || hasLength) unused.push_back(&Wall::GetHeightLimitOffsetParm);
    if (Get(wall, &Wall::GetClearanceType) == Wall::NoClearance) unused.push_back(&Wall::GetClearanceParm);
    for (const ObjectQuery query : unused) parents.RemoveGivenAttrEntry(Get(wall, query));
    // The width offsets are taken out for a sketch-based wall only, and only on a side where the
    // wall has such a parameter.
    for (const short side : {1, 2})
      if (ZELISpecObject_var offset; isDrawn && SUCCEEDED(wall->GetWidthOffsetParm(offset, side))) parents.RemoveGivenAttrEntry(offset);
    return S_OK;
  }

  HRESULT UpdateParentsWithRoles(ZELSmAttrWithRoleList& parents) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall) return E_FAIL;
    // Skips absent inputs, so the calls below can pass on what a query gives without testing it.
    const auto setRole = [&](const ZELISpecObject_var& input, const char* key) {
      if (input) parents.ModifyRoleOfGivenAttr(input, GetText(key), {});
    };
    // The angle gets the role of a rotation only for a sketch-based wall or one that goes up to an
    // element. In other cases it keeps the role it came with.
    if (GetType(wall) == Wall::SketchBased || Get(wall, &Wall::GetHeightLimitType) == Wall::UpToElement)
      setRole(Get(wall, &Wall::GetAngleParm), "ZELEJovNewWallOnEdgeSpecScan.RotationAngle");
    ZELListValZELISpecObject_var edges;
    // A wall that gives no list is described by its one edge. If that is absent too, the list has
    // one empty entry, which setRole passes over.
    if (FAILED(wall->GetEdgeList(edges))) edges = {Get(wall, &Wall::GetEdge)};
    for (const ZELISpecObject_var& edge : edges) setRole(edge, "ZELEJovNewWallOnEdgeSpecScan.Edges");
    // A gap lies between neighbouring edges, so with a single edge it has no meaning.
    if (edges.Size() == 1) parents.RemoveGivenAttrEntry(Get(wall, &Wall::GetGapValueParm));
    setRole(Get(wall, &Wall::GetWallProfile), "ZELEJovNewWallOnEdgeSpecScan.Profile");
    setRole(Get(wall, &Wall::GetPlaneSupport), "ZELEJovNewWallOnEdgeSpecScan.PlaneSupport");
    setRole(Get(wall, &Wall::GetHeightLimit), "ZELEJovNewWallOnEdgeSpecScan.HeightLimit");
    setRole(GetWidthLimit(wall, 1), "ZELEJovNewWallOnEdgeSpecScan.WidthReferenceLimit1");
    setRole(GetWidthLimit(wall, 2), "ZELEJovNewWallOnEdgeSpecScan.WidthReferenceLimit2");

    ZELISpecObject_var kFactor;
    if (const ZELISmManageKFactor_var lengths = wall) lengths->GetKFactorParm(kFactor);
    // The K factor may be among the parents already. It then only gets its role, as appending it
    // would show it twice.
    if (parents.Locate(kFactor)) setRole(kFactor, "KFactor");
    else parents.Append(kFactor, GetText("KFactor"));
    return S_OK;
  }

  HRESULT FilterOutPrimitiveAttrInfoByFeature(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut direction) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall || !values.Size()) return E_FAIL;
    // The rules below concern the inputs. Values in another direction are left as they are, which
    // is no failure.
    if (direction != ZELAttrInOut::In) return S_OK;
    const bool isDrawn = GetType(wall) == Wall::SketchBased;
    // These describe how the wall is held internally, and are taken out for every type of wall.
    ZELListValZELUnicodeString unused{"NewWallOnEdge_Extremity1Type", "NewWallOnEdge_Extremity2Type", "NewWallOnEdge_Position",
                                      "NewWallOnEdge_MaterialDir",    "NewWallOnEdge_SwapLimits",     "NewWallOnEdge_OverrideSwapLimit",
                                      "NewWallOnEdge_SwapLimitsList"};
    // The height type and the orientation are not asked for when a sketch defines the wall.
    if (isDrawn) unused.Append(ZELListValZELUnicodeString{"NewWallOnEdge_HeightLimitType", "NewWallOnEdge_OrientationType"});
    // The position tells on which side of a limiting element the wall ends, so a wall with a plain
    // length does not need it.
    if (isDrawn || Get(wall, &Wall::GetHeightLimitType) == Wall::AfterLength) unused.Append("NewWallOnEdge_HeightLimitPosition");
    if (isDrawn || !GetWidthLimit(wall, 1)) unused.Append("NewWallOnEdge_WidthLimit1Position");
    if (!GetWidthLimit(wall, 2)) unused.Append("NewWallOnEdge_WidthLimit2Position");
    RemoveAttrFromPrimitiveAttrInfoList(values, unused);
    return S_OK;
  }

  HRESULT UpdatePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut direction) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall) return E_FAIL;
    if (direction != ZELAttrInOut::In) return S_OK;
    // Adds a choice as attribute, text of its present value and text of its role. A clearance of
    // 1, for instance, is shown with the text for one direction.
    const auto append = [&](const Choice& choice) {
      values.Append({choice.attribute, choice.GetValueText(Get(wall, choice.query)), GetText(choice.role)});
    };
    const Wall::ZELSmNewWallOnEdgeType type = GetType(wall);
    // A type that is neither sketch based nor a profile is described as automatic.
    values.Append({"NewWallOnEdge_Type",
                   GetText(type == Wall::SketchBased ? "ZELEJovNewWallOnEdgeSpecScan.DefinitionType.SketchBased"
                           : type == Wall::Profile   ? "ZELEJovNewWallOnEdgeSpecScan.DefinitionType.Profile"
                                                     : "ZELEJovNewWallOnEdgeSpecScan.DefinitionType.Automatic"),
                   GetText("ZELEJovNewWallOnEdgeSpecScan.DefinitionType")});
    append(kClearance);
    // Starts at 0, so the extrapolation is shown only when the wall reports that it really
    // lengthens something.
    unsigned char isLengthened = 0;
    double length;
    if (SUCCEEDED(wall->ComputeExtrapolationData(isLengthened, length)) && isLengthened) append(kExtrapolation);
    // The dimensioning of the length and the numbers below are described for an automatic wall
    // only.
    if (type != Wall::Automatic) return S_OK;
    if (Get(wall, &Wall::GetHeightLimitType) == Wall::AfterLength) append(kCotation);
    // These are already in the list as bare numbers, so they are rewritten in place instead of
    // being appended. Positions count from 1, and 0 means that the attribute is not in the list,
    // as after the filter above, so it is skipped. An orientation type of 1, for instance, becomes
    // the text for orientation by a support.
    for (const Choice& choice : kNumbers)
      if (const int place = LocateAttrInsidePrimitiveAttrInfoList(values, choice.attribute)) {
        values[place].ReplaceAttrValueStr(choice.GetValueText(Get(wall, choice.query)));
        values[place].ReplaceAttrRole(GetText(choice.role));
      }
    return S_OK;
  }

  void GetListOfBendExtremityToExport(ZELListValZELISpecObject_var& ends) override
  {
    // Collected apart and then appended, so that what the caller already has in the list stays. A
    // wall without a bend adds nothing, even if bend ends are stored on it.
    ZELListValZELISpecObject_var own;
    if (const ZELIJovNewWallOnEdge_var wall{this}; wall && wall->IsWithBend()) wall->GetBendExtremities(own);
    ends.Append(own);
  }
  // The same bend ends are the children whose values are looked into, so both lists follow one
  // rule.
  void GetChildSpecsToConsiderForMoreAttrInfo(ZELListValZELISpecObject_var& children) override { GetListOfBendExtremityToExport(children); }
};
ZEL_DIRECT(ZELISmSpecScan, ZELEJovNewWallOnEdgeSpecScan, "ZELJov_NewWallOnEdge")
