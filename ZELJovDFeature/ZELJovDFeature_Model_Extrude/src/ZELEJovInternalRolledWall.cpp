/*
 * Serves ZELIJovInternalRolledWall by passing its calls on to the interfaces of the feature
 * itself. Values are adapted on the way: unfold references are held to the known ones, and lengths
 * are handed out as parameters. The limit references are worked out from the profile's normal and
 * one of its extremities.
 */
#include "ZELJovDFeature_Model_Extrude/src/InternalSweptSheet.h"
#include "geometry/ZELMath.h"
#include "interfaces/ZELIJovInternalRolledWall.h"
#include "interfaces/ZELIJov_RolledWall.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELRegistration.h"

class ZELEJovInternalRolledWall : public InternalSweptSheet, public virtual ZELIJovInternalRolledWall
{
public:
  HRESULT GetUnfoldReference(int& reference) override
  {
    int stored = 0;
    const HRESULT status = ZELIJov_RolledWall_var(this)->GetUnfoldReference(stored);
    // A stored value outside this range leaves the caller's reference as it was, although the
    // status may still be a success. That happens with the -1 that an attribute without a value
    // gives.
    if (stored >= ZELIJov_RolledWall::Start && stored <= ZELIJov_RolledWall::Middle) reference = stored;
    return status;
  }
  HRESULT SetUnfoldReference(const int& reference) override
  {
    // Whatever is neither End nor Middle is stored as Start.
    const bool isKnown = reference == ZELIJov_RolledWall::End || reference == ZELIJov_RolledWall::Middle;
    return ZELIJov_RolledWall_var(this)->SetUnfoldReference(isKnown ? reference : ZELIJov_RolledWall::Start);
  }

  HRESULT SetProfile(const ZELIMmiMechanicalFeature_var& profile) override { return GetSheet()->SetProfile(profile, true, true, true); }
  HRESULT GetStartLengthParm(ZELIPwuParm_var& parameter) override { return GetLengthParm(0, parameter); }
  HRESULT GetEndLengthParm(ZELIPwuParm_var& parameter) override { return GetLengthParm(1, parameter); }

  HRESULT GetLimitReference(ZELMathPoint& start, ZELMathPoint& end, ZELMathVector& startDirection, ZELMathVector& endDirection) override
  {
    ZELMathVector normal, across[2];
    ZELMathPoint ends[2];
    if (const HRESULT status = GetSheet()->GetProfileNormal(normal); FAILED(status)) return status;
    if (const HRESULT status = GetSheet()->GetExtremityDirections(ends, across); FAILED(status)) return status;
    normal.Normalize();

    // Both limits are measured from the same extremity, the start along the normal and the end
    // against it. One side with a length is enough for success, and the outputs of the other stay
    // untouched: with a start up to a plane and an end by length, only end and endDirection are
    // set.
    HRESULT status = E_FAIL;
    if (IsLength(0)) start = ends[0], startDirection = normal, status = S_OK;
    if (IsLength(1)) end = ends[0], endDirection = -normal, status = S_OK;
    return status;
  }

private:
  HRESULT GetLengthParm(int side, ZELIPwuParm_var& parameter) const
  {
    ZELISpecObject_var length;
    GetSheet()->GetLengthParm(side, length);
    parameter = length;
    return S_OK;
  }

  bool IsLength(int side) const
  {
    int type = -1;
    // MidPlane is a type of its own, so a centred side does not count as a length here.
    return SUCCEEDED(GetSheet()->GetLimitType(side, type)) && type == ZELIJov_Extrude::Dimension;
  }
};

ZEL_DIRECT(ZELIJovInternalRolledWall, ZELEJovInternalRolledWall, "ZELJov_RolledWall")
