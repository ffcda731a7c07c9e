/*
 * Holds the table of stamp kinds and builds parameter sets from it. Create gets a bare set from
 * the derived factory and, if asked, has it filled; for a stamping set that means one string
 * parameter for each row of the table. Each parameter becomes a child of the set and is also
 * linked through an attribute named after its row, by which it is found again from its kind.
 */
#include "knowledge/ZELIPwuParmFactory.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/PartParameters.h"

namespace {

// The part's standard for each kind of stamp.
class StampingParameters : public virtual ZELISmStampingParameters
{
public:
  HRESULT SetStandardParm(const int& kind, const ZELISpecObject_var& parameter) override
  {
    ZELISpecAttrKey* const key = Key(kind);
    return key && parameter ? ZELISpecAttrAccess_var(this)->SetSpecObject(key, parameter) : E_FAIL;
  }

  HRESULT GetStandardParm(const int& kind, ZELISpecObject_var& parameter) override
  {
    parameter = ZELISpecAttrAccess_var(this)->GetSpecObject(Key(kind));
    return parameter ? S_OK : E_FAIL;
  }

private:
  // Turns a kind into the key of its attribute: 16 is BeadStd in the table, hence
  // StampingParameters_BeadStd. A kind outside the table, such as 20, gives null.
  ZELISpecAttrKey* Key(int kind) const
  {
    for (const ZELSmStampKind& each : ZELSmGetStampKinds())
      if (each.kind == kind)
        return ZELISpecAttrAccess_var(this)->GetAttrKey(ZELUnicodeString("StampingParameters_") + each.standard);
    return nullptr;
  }
};

}

ZEL_DIRECT(ZELISmStampingParameters, StampingParameters, "ZELJov_StampingParameters")

const std::vector<ZELSmStampKind>& ZELSmGetStampKinds()
{
  static const std::vector<ZELSmStampKind> kinds{
    {15, "ExtrudedHoleStd"}, {16, "BeadStd"},         {17, "CircularStampStd"}, {18, "FlangedCutoutStd"}, {19, "SurfaceStampStd"},
    {22, "CurveStampStd"},   {23, "StiffeningRibStd"}, {24, "BridgeStd"},        {25, "LouverStd"},        {26, "DowelStd"}};
  return kinds;
}

HRESULT ZELSmParameterSetFactory::Create(ZELISpecObject_var& set, const unsigned char& withLitterals)
{
  set = InstanciateParametersStartUp({});
  if (!set) return E_FAIL;
  // Without the flag the bare set counts as success. If filling fails, the set is deleted and the
  // caller's handle cleared, so no half-filled set is handed out.
  const HRESULT status = withLitterals ? CreateLitterals(set) : S_OK;
  if (FAILED(status)) {
    ZELSpecObject_var(set)->Delete();
    set = nullptr;
  }
  return status;
}

HRESULT ZELSmStampingParametersFactory::CreateLitterals(ZELISpecObject_var& set)
{
  const ZELISmStampingParameters_var standards = set;
  const ZELIPwuParmFactory_var factory = container;
  if (!standards || !factory) return E_FAIL;
  for (const auto& [kind, name] : ZELSmGetStampKinds()) {
    const ZELISpecObject_var standard = factory->CreateString(name, "");
    ZELIDescendants_var(set)->Append(standard);
    standards->SetStandardParm(kind, standard);
  }
  return S_OK;
}
