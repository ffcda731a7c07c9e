// The inputs and values of an extrusion, with the roles that they play for it.
#include "ZELJovDFeature_Model_Extrude/src/SweptSheetSpecScan.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/LightPreview.h"

// Gives the inputs and values of an extrusion readable roles, on top of what is common to swept
// sheets. Inputs that are features are named in UpdateParentsWithRoles, plain values in
// UpdatePrimitiveAttrInfo.
class ZELEJovExtrusionSmSpecScan : public SweptSheetSpecScan
{
public:
  ZELEJovExtrusionSmSpecScan() : SweptSheetSpecScan("ZELEJovExtrusionSmSpecScan") {}

  void GetFeatureNLSName(ZELUnicodeString& name) override { name = ZELJov_FeatureDefs("JovExtrude").GetNLSPublicName(); }

protected:
  HRESULT UpdateParentsWithRoles(ZELSmAttrWithRoleList& parents) override
  {
    const ZELIJov_Extrude_var extrusion(this);
    if (!extrusion) return E_FAIL;
    ZELISpecObject_var fixedPoint;
    extrusion->GetFixedPoint(fixedPoint);
    DescribeProfile(parents);
    // The status of GetFixedPoint is not looked at; without a fixed point the role goes to a null
    // element.
    parents.ModifyRoleOfGivenAttr(fixedPoint, GetOwnText("FixedGeom"), {});
    for (const int side : {0, 1}) DescribeLimit(side, parents);

    ZELListValZELISpecObject_var tears, bends, values;
    extrusion->GetTearFaces(tears);
    extrusion->GetLocalParameters(bends, values, 1);
    // Each list is numbered from 1 by itself, so the second tear face gets the text for "TearFace"
    // followed by " 2". The values are asked for with kind 1, that of the K factor, whichever kind
    // the extrusion uses.
    for (const auto& [elements, role] : {std::pair(&tears, "TearFace"), {&bends, "BendGeometry"}, {&values, "LocalKFactor"}})
      for (int position = 1; position <= elements->Size(); ++position)
        parents.ModifyRoleOfGivenAttr((*elements)[position], GetOwnText(role) + " " + std::to_string(position), {});
    return S_OK;
  }

  HRESULT UpdatePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut direction) override
  {
    const ZELIJov_Extrude_var extrusion(this);
    if (!extrusion) return E_FAIL;
    if (direction != ZELAttrInOut::In) return S_OK;
    static constexpr const char* names[] = {".Top", ".Bottom", ".Middle"};
    // Stays -1 if the type can't be read. The range is tested before it serves as an index, so the
    // names must stand in the order of the enumeration from Top to Middle; outside it the role is
    // the plain text for "ExtrudeType".
    int type = -1;
    extrusion->GetExtrudeType(type);
    const bool isKnown = type >= ZELIJov_Extrude::Top && type <= ZELIJov_Extrude::Middle;
    Describe(values, "Extrude_ExtrudeType", GetOwnText(ZELUnicodeString("ExtrudeType") + (isKnown ? names[type] : "")),
             GetOwnText("ExtrudeType"));
    // The place counts from 1, and 0 means that the value is not in the list and has no role to
    // change.
    if (const int place = LocateAttrInsidePrimitiveAttrInfoList(values, "Extrude_AutomaticBend"))
      values[place].ReplaceAttrRole(GetOwnText("AutoBend"));
    DescribeLimitTypes(values);
    return S_OK;
  }

  HRESULT FilterOutPrimitiveAttrInfoByFeature(ZELListPtrZELSmPrimitiveAttrInfo& values, ZELAttrInOut direction) override
  {
    if (values.Size() == 0) return E_FAIL;
    // The inverted direction is left out of the inputs only; for other directions the list stays
    // as it is. An empty list has already been answered with a failure.
    if (direction == ZELAttrInOut::In) RemoveAttrFromPrimitiveAttrInfoList(values, {"Extrude_InvertExtrusionDirection"});
    return S_OK;
  }

  void GetChildSpecsToConsiderForMoreAttrInfo(ZELListValZELISpecObject_var& children) override { GetListOfBendExtremityToExport(children); }

  // The extremities matter only if the extrusion makes bends by itself, so without automatic bends
  // nothing is added. The flag also stays false without an extrusion, which keeps the last line
  // from using a null pointer.
  void GetListOfBendExtremityToExport(ZELListValZELISpecObject_var& ends) override
  {
    const ZELIJov_Extrude_var extrusion(this);
    ZELListValZELISpecObject_var own;
    bool hasBends = false;
    if (extrusion) extrusion->GetAutomaticBend(hasBends);
    if (hasBends && SUCCEEDED(extrusion->GetBendExtremities(own))) ends.Append(own);
  }
};
ZEL_DIRECT(ZELISmSpecScan, ZELEJovExtrusionSmSpecScan, "ZELJov_Extrusion")
