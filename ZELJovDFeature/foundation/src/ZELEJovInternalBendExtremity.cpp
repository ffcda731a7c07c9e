// The end of a bend for other products.
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BendExtremity.h"
#include "technology/ZELIStmInternal.h"

// Passes calls on to the interfaces of the same bend end, asked for anew at each call, so it keeps
// no state of its own. Types and lengths go through as plain values; parameters go through Hand,
// which turns the object found into the parameter interface that callers expect.
class ZELEJovInternalBendExtremity : public virtual ZELIStmInternalBendExtremity
{
public:
  // An unknown type is refused before it reaches the manager, so the stored type stays as it was.
  HRESULT SetType(int type) override { return ZELSmBendEnd::IsType(type) ? GetManager()->SetType(type) : E_FAIL; }
  HRESULT CreateTypeFormula() override { return GetManager()->CreateTypeFormula(1); }
  unsigned char IsTypeStandard() override { return GetManager()->IsTypeStandard(0); }
  HRESULT GetType(int& type) override
  {
    const ZELISmBendExtremityManageParam_var manager = GetManager();
    if (!manager) return E_FAIL;
    const int stored = manager->GetType();
    // Callers therefore get a known type even when the stored number is not one.
    type = ZELSmBendEnd::IsType(stored) ? stored : ZELSmBendEnd::Minimum;              // as such an end is built
    return S_OK;
  }
  HRESULT GetTypeParm(ZELIPwuParm_var& parameter) override
  {
    return Hand(parameter, [&](ZELISpecObject_var& found) { return ZELISmBendExtremity_var(this)->GetTypeParm(found); });
  }

  // The lengths are handed on unconverted, in millimetres both ways.
  HRESULT SetRadialLength(double millimetres) override { return GetRelief()->SetRadialLength(millimetres); }
  HRESULT SetAxialLength(double millimetres) override { return GetRelief()->SetAxialLength(millimetres); }
  HRESULT GetRadialLength(double& millimetres) override { return GetRelief()->GetRadialLength(millimetres); }
  HRESULT GetAxialLength(double& millimetres) override { return GetRelief()->GetAxialLength(millimetres); }
  HRESULT GetRadialLengthParm(ZELIPwuParm_var& parameter) override
  {
    return Hand(parameter, [&](ZELISpecObject_var& found) { return GetRelief()->GetRadialLengthParm(found); });
  }
  HRESULT GetAxialLengthParm(ZELIPwuParm_var& parameter) override
  {
    return Hand(parameter, [&](ZELISpecObject_var& found) { return GetRelief()->GetAxialLengthParm(found); });
  }

private:
  ZELISmBendExtremityManageParam_var GetManager() const { return ZELISmBendExtremityManageParam_var(this); }
  ZELISmBendExtremityRelief2L_var GetRelief() const { return ZELISmBendExtremityRelief2L_var(this); }

  // The status of the query is dropped and the outcome judged by what was found: an object that is
  // missing or is no parameter leaves the result null and gives E_FAIL.
  template <class Query> static HRESULT Hand(ZELIPwuParm_var& parameter, const Query& query)
  {
    ZELISpecObject_var found;
    query(found);
    parameter = found;
    return parameter ? S_OK : E_FAIL;
  }
};

ZEL_DIRECT(ZELIStmInternalBendExtremity, ZELEJovInternalBendExtremity, "ZELJov_BendExtremity")
