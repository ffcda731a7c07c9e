// A part's sheet-metal parameters for other products.
#include "interfaces/ZELIJovInternalParameter.h"
#include "interfaces/ZELIJovParameter.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

// Keeps no values itself: the calls go to ZELISmParameter or ZELIJovParameter on the same object,
// through Ask for values and through Hand for parameters.
class ZELEJovInternalParameter : public virtual ZELIJovInternalParameter
{
public:
  HRESULT GetThicknessParm(ZELIPwuParm_var& parm) override { return Hand(&ZELISmParameter::GetThicknessParm, parm); }
  HRESULT GetThickness(double& value) override { return Ask(&ZELISmParameter::GetThickness, value); }
  HRESULT SetThickness(const double& value) override { return Ask(&ZELISmParameter::SetThickness, value); }
  HRESULT GetKFactorParm(ZELIPwuParm_var& parm) override { return Hand(&ZELISmParameter::GetKFactorParm, parm); }
  HRESULT GetKFactor(double& value) override { return Ask(&ZELISmParameter::GetKFactor, value); }
  HRESULT SetKFactor(const double& value) override { return Ask(&ZELISmParameter::SetKFactor, value); }
  HRESULT DeactivateStandardKFactor() override
  {
    return ChangeKFactorMode([](const ZELISmRootManageKFactor_var& manager) { return manager->DeactivateStandardKFactor(); });
  }
  HRESULT SetStandardKFactor() override
  {
    return ChangeKFactorMode([](const ZELISmRootManageKFactor_var& manager) { return manager->SetStandardKFactor(1); });
  }
  HRESULT GetDefaultBendRadiusParm(ZELIPwuParm_var& parm) override { return Hand(&ZELISmParameter::GetDefaultBendRadiusParm, parm); }
  HRESULT GetDefaultBendRadius(double& value) override { return Ask(&ZELISmParameter::GetDefaultBendRadius, value); }
  HRESULT SetDefaultBendRadius(double value) override { return Ask(&ZELISmParameter::SetDefaultBendRadius, value); }

  HRESULT InitSheetMetalParameters() override
  {
    const ZELISmParameter_var parameters(this);
    if (!parameters) return E_FAIL;
    // Asked before anything is created, since the answer also decides the result at the end.
    const bool wereThere = SUCCEEDED(parameters->CheckParameters());
    if (!wereThere)
      if (const HRESULT status = parameters->CreateParameters(); FAILED(status)) return status;
    // Runs for existing parameters too, so that a part that lacks some of the sets gets them. It
    // has to follow CreateParameters, because InitParameterSets does nothing and still returns
    // S_OK when it finds no parameters feature.
    const HRESULT status = Ask(&ZELIJovParameter::InitParameterSets);
    // S_FALSE tells the caller that the parameters already existed, even if sets were added just
    // now. A failure is passed on unchanged.
    return SUCCEEDED(status) && wereThere ? S_FALSE : status;
  }

  HRESULT GetBendExtremityTypeParm(ZELIPwuParm_var& parm) override { return Hand(&ZELIJovParameter::GetBendExtremityTypeParm, parm); }
  HRESULT GetBendExtremityType(int& type) override { return Ask(&ZELIJovParameter::GetBendExtremityType, type); }
  HRESULT SetBendExtremityType(int type) override
  {
    // An unknown type becomes the first one here, whereas ZELIJovParameter would refuse it. IsType
    // counts from 1, hence the shift: for -1 it is asked about 0, which is no type, so 0 is passed
    // on.
    return Ask(&ZELIJovParameter::SetBendExtremityType, ZELSmBendEnd::IsType(type + 1) ? type : 0);
  }
  HRESULT GetReliefRadialLengthParm(ZELIPwuParm_var& parm) override { return Hand(&ZELIJovParameter::GetReliefRadialLengthParm, parm); }
  HRESULT GetReliefRadialLength(double& value) override { return Ask(&ZELIJovParameter::GetReliefRadialLength, value); }
  HRESULT SetReliefRadialLength(double value) override { return Ask(&ZELIJovParameter::SetReliefRadialLength, value); }
  HRESULT GetReliefAxialLengthParm(ZELIPwuParm_var& parm) override { return Hand(&ZELIJovParameter::GetReliefAxialLengthParm, parm); }
  HRESULT GetReliefAxialLength(double& value) override { return Ask(&ZELIJovParameter::GetReliefAxialLength, value); }
  HRESULT SetReliefAxialLength(double value) override { return Ask(&ZELIJovParameter::SetReliefAxialLength, value); }

private:
  // The operation's parameters and the arguments are deduced apart, because they may differ in
  // const and reference: SetThickness takes a const double& where a double is passed. An object
  // without the wanted interface gives E_FAIL.
  template <class Interface, class... Parameters, class... Arguments>
  HRESULT Ask(HRESULT (Interface::*operation)(Parameters...), Arguments&&... arguments) const
  {
    const ZELHandle<Interface> target(this);
    return target ? (target.Get()->*operation)(std::forward<Arguments>(arguments)...) : E_FAIL;
  }

  // The queries give a general object, but the callers want a ZELIPwuParm, so the conversion
  // happens here.
  template <class Interface> HRESULT Hand(HRESULT (Interface::*query)(ZELISpecObject_var&), ZELIPwuParm_var& parm) const
  {
    ZELISpecObject_var found;
    const HRESULT status = Ask(query, found);
    parm = found;
    // The converted handle decides, not the status alone. If the query succeeds with an object
    // that is no ZELIPwuParm, the result is E_FAIL; if the query fails, its own status is kept.
    return parm ? S_OK : FAILED(status) ? status : E_FAIL;
  }

  // A part whose K factor follows nothing has no mode to change, which is no failure.
  template <class Change> HRESULT ChangeKFactorMode(const Change& change) const
  {
    ZELISpecObject_var object;
    const HRESULT status = Ask(&ZELISmParameter::GetKFactorObject, object);
    const ZELISmRootManageKFactor_var manager = SUCCEEDED(status) ? object : nullptr;
    // Without a manager the status of the query is the result: a success if there was simply
    // nothing to manage, otherwise the failure.
    return manager ? change(manager) : status;
  }
};
ZEL_DIRECT(ZELIJovInternalParameter, ZELEJovInternalParameter, "ZELSheetMetalRootParameters", "MechanicalPart")
