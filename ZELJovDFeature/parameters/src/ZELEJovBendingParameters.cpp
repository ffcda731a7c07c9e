/*
 * Keep the parameters of a bending set in attributes of that set and give them back. The setters
 * and getters pass through SetSetParm and GetSetParm, so a null parameter is refused and a missing
 * one is a failure. On top of them, the type of bend ends can be read and written as a number,
 * which is shifted by one between the caller and the parameter. A second class decides which of
 * the same parameters are published as children of the set.
 */
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "object-modeler/ZELRegistration.h"
#include "parameters/src/SetParameters.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/Publishers.h"

namespace {

using Keys = ZELKeySetZELJovCatalogueStartUps;
// The last two keys are easily confused: SetBendTableParm uses kBendTable, where the factory's
// string ends up, while SetBendTableParamParm uses kBendTableParam.
constexpr ZELJovAttributes::Key kExtremityType = Keys::GetKeyZELJov_BendingParametersBendingParameters_BendExtremityType,
                                kRadialLength = Keys::GetKeyZELJov_BendingParametersBendingParameters_ReliefRadialLength,
                                kAxialLength = Keys::GetKeyZELJov_BendingParametersBendingParameters_ReliefAxialLength,
                                kBendTable = Keys::GetKeyZELJov_BendingParametersBendingParameters_BendTable,
                                kBendTableParam = Keys::GetKeyZELJov_BendingParametersBendingParameters_BendTableParam;

}

class ZELEJovBendingParameters : public ZELSmBendingParametersAdapter
{
public:
  HRESULT SetBendExtremityTypeParm(const ZELISpecObject_var& parm) override { return SetSetParm(this, kExtremityType, parm); }
  HRESULT GetBendExtremityTypeParm(ZELISpecObject_var& parm) override { return GetSetParm(this, kExtremityType, parm); }
  HRESULT SetReliefRadialLengthParm(const ZELISpecObject_var& parm) override { return SetSetParm(this, kRadialLength, parm); }
  HRESULT GetReliefRadialLengthParm(ZELISpecObject_var& parm) override { return GetSetParm(this, kRadialLength, parm); }
  HRESULT SetReliefAxialLengthParm(const ZELISpecObject_var& parm) override { return SetSetParm(this, kAxialLength, parm); }
  HRESULT GetReliefAxialLengthParm(ZELISpecObject_var& parm) override { return GetSetParm(this, kAxialLength, parm); }
  HRESULT SetBendTableParamParm(const ZELISpecObject_var& table) override { return SetSetParm(this, kBendTableParam, table); }
  HRESULT GetBendTableParamParm(ZELISpecObject_var& table) override { return GetSetParm(this, kBendTableParam, table); }
  HRESULT SetBendTableParm(const ZELISpecObject_var& parm) override { return SetSetParm(this, kBendTable, parm); }
  HRESULT GetBendTableParm(ZELISpecObject_var& parm) override { return GetSetParm(this, kBendTable, parm); }

  HRESULT GetBendExtremityType(int& type) override
  {
    // The caller gets the first type even if the parameter is missing and the call fails.
    type = 0;
    ZELISpecObject_var object;
    if (const HRESULT status = GetBendExtremityTypeParm(object); FAILED(status)) return status;
    // A stored 3 is returned as 2; a number that is no type is returned as 0.
    type = ReadBendExtremityType(object);
    return S_OK;
  }

  HRESULT SetBendExtremityType(const int& type) override
  {
    ZELISpecObject_var object;
    const HRESULT status = GetBendExtremityTypeParm(object);
    // The reverse of the shift in ReadBendExtremityType: type 2 is stored as 3. Both have to
    // change together, or a value would drift with every round trip.
    return FAILED(status) ? status : ZELIPwuParm_var(object)->Valuate(type + 1);
  }
};
ZEL_FORWARDING(ZELISmBendingParameters, ZELEJovBendingParameters, "ZELJov_BendingParameters")

class ZELEJovBendingParametersParmPublisher : public ZELESHMParametersPublisherAdapter
{
public:
  HRESULT GetDirectChildren(const char* type, ZELListValZELISpecObject_var& children) override
  {
    const HRESULT status = ZELESHMParametersPublisherAdapter::GetDirectChildren(type, children);
    ZELISpecObject_var extremityType;
    // Its status is not needed: without the parameter the handle is empty and the list stays as
    // the base class filled it. The returned status is that of the base class.
    GetSetParm(this, kExtremityType, extremityType);
    if (extremityType) children.RemoveValue(extremityType);            // a number says nothing to the user
    return status;
  }
};
ZEL_DIRECT(ZELIParmPublisher, ZELEJovBendingParametersParmPublisher, "ZELJov_BendingParameters")
