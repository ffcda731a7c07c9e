// Holes and stamps follow the part's standards table: a column for each kind names the standard.
#include "geometry/ZELTopData.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIPwuRelation.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELRegistration.h"
#include "parameters/src/ParameterSetFactories.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include "sheet-metal/StandardTables.h"

namespace {

// An object without a standard for its kind keeps the one it has.
template <class Object> HRESULT Give(const ZELHandle<Object>& object, const ZELUnicodeString& standard)
{
  const HVTTkCompatCtx compatibility;
  return standard.empty() ? S_OK : object->SetStandard(standard);
}

// Such a set has no table of its own: whoever asks for one connects the set with the part's.
template <class Base> class PartStandards : public Base
{
public:
  HRESULT CreateDesignTable(const ZELBaseUnknown_var&, const ZELUnicodeString&, const ZELUnicodeString&, ZELIDesignTable_var&) override
  {
    return Connect();
  }
  HRESULT CreateDesignTable(const ZELUnicodeString&, const ZELUnicodeString&, const ZELUnicodeString&, ZELIDesignTable_var&) override
  {
    return Connect();
  }
  HRESULT ConnectStandardTable(ZELIDesignTable_var&) override
  {
    const HRESULT status = Connect();
    const ZELISpecObject_var part = ZELIMechanicalFeature_var(this)->GetPart();
    if (const ZELIJovParameter_var parameters = part) UpdateObjects(part, parameters);
    return status;
  }

protected:
  virtual HRESULT Connect() = 0;
  virtual void UpdateObjects(const ZELISpecObject_var& part, const ZELIJovParameter_var& parameters) = 0;
};

}

class ZELEJovHolePropertiesParameterManageStandardTables : public PartStandards<ZELSmManageStandardTablesAdpt>
{
protected:
  HRESULT Connect() override
  {
    const ZELISpecObject_var set(this);
    const ZELISmHolePropertiesParameters_var own = set;
    const ZELISmParameter_var parameters = set ? set->GetFather() : nullptr;
    ZELIDesignTable_var standards;
    if (!own || !parameters || FAILED(parameters->GetDesignTable(standards))) return E_FAIL;
    ZELISpecObject_var cutout;
    own->GetStandardParm(ZELJovCircularCutout, cutout);
    ZELSmStandardTables::ConnectColumns(standards, {{cutout, "CircularCutoutStd"}});
    return S_OK;
  }

  void UpdateObjects(const ZELISpecObject_var& part, const ZELIJovParameter_var& parameters) override
  {
    ZELSmStandardTables::UpdateDriven(part, ZELISHMHole::ClassId(), "Hole Parameters Table", [&](const ZELISpecObject_var& object) {
      const ZELISHMHole_var hole = object;
      ZELUnicodeString standard;
      parameters->ForwardToSmParameter(hole->GetKind(), standard);
      return Give(hole, standard);
    });
  }
};
ZEL_FORWARDING(ZELISmManageStandardTables, ZELEJovHolePropertiesParameterManageStandardTables, "ZELJov_HolePropertiesParameters")

class ZELEJovStampingParameterManageStandardTables : public PartStandards<ZELESmStampingParameterManageStandardTables>
{
protected:
  // A part without standards has nothing to connect.
  HRESULT Connect() override
  {
    const ZELISpecObject_var set(this), father = set ? set->GetFather() : nullptr;
    const ZELISmParameter_var parameters = father;
    ZELIDesignTable_var standards;
    if (!father) return E_FAIL;
    if (!parameters || FAILED(parameters->GetDesignTable(standards))) return S_OK;
    std::vector<ZELSmStandardTables::Column> connected;
    for (int place = 1; place <= kinds.Size(); ++place) {
      ZELISpecObject_var standard;
      parameters->GetStampingStandardParm(kinds[place], standard);
      connected.push_back({standard, columns[place].c_str()});
    }
    ZELSmStandardTables::ConnectColumns(standards, connected, [&](const ZELISpecObject_var& standard, const ZELISpecObject_var& column) {
      ZELISpecObject_var relation;
      if (!Follows(standard, column)) CreateRelation(standard, column, relation);
    });
    return S_OK;
  }

  void UpdateObjects(const ZELISpecObject_var& part, const ZELIJovParameter_var& parameters) override
  {
    ZELSmStandardTables::UpdateDriven(part, ZELISmStamp::ClassId(), "Stamp Parameters Table", [&](const ZELISpecObject_var& object) {
      const ZELISmStamp_var stamp = object;
      ZELISmPunch_var punch;
      ZELUnicodeString standard;
      stamp->GetPunch(punch);
      if (punch) parameters->GetStampingStandard(punch->GetKind(), standard);
      return Give(stamp, standard);
    });
  }

private:
  static bool Follows(const ZELISpecObject_var& standard, const ZELISpecObject_var& column)
  {
    const ZELIPwuParm_var parameter = standard;
    const ZELIPwuRelation_var driving = parameter ? parameter->GetDrivingRelation() : nullptr;
    return driving && driving->GetArguments().Locate(column);
  }
};
ZEL_FORWARDING(ZELISmManageStandardTables, ZELEJovStampingParameterManageStandardTables, "ZELJov_StampingParameters")
