// What the wall is made from: plain values, the plane or profile on which it stands, its limits.
#include "ZELJovDNewWallOnEdge/feature/ZELEJovNewWallOnEdge.h"
#include "foundation/src/OtherProfile.h"
#include "knowledge/ZELIPwuParm.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ModelTools.h"

ZEL_CHAINED(ZELIJovNewWallOnEdge, ZELEJovNewWallOnEdge, "ZELJov_NewWallOnEdge")

bool ZELEJovNewWallOnEdge::Has(Key key)
{
  ZELISpecObject_var object;
  return SUCCEEDED(GetObject(key, object));
}

// The status of Get is dropped: the object alone decides, so an attribute that exists but is empty
// gives E_FAIL as well.
HRESULT ZELEJovNewWallOnEdge::GetObject(Key key, ZELISpecObject_var& object)
{
  ZELJovAttributes(this).Get(key, object);
  return object ? S_OK : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::SetObject(Key key, const ZELISpecObject_var& object)
{
  return object ? ZELJovAttributes(this).Set(key, object) : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::SetAggregated(Key key, const ZELISpecObject_var& element, bool aggregate)
{
  const ZELISpecObject_var feature(this);
  ZELISpecObject_var old;
  // Read before the write below, which would lose the element that has to be released.
  GetObject(key, old);
  if (const HRESULT status = ZELJovAttributes(this).Set(key, element); FAILED(status)) return status;
  // Giving the same element again must not release and take it anew, so aggregation is left alone
  // then.
  if (aggregate && element != old) {
    ZELSmModelAggregationTools::DisaggregateUnused(old, feature);
    ZELSmModelAggregationTools::AggregateFeatureOnFly(element, feature);
  }
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetNumber(Key key, int highest, int& value)
{
  ZELISpecAttrKey_var attribute;
  if (const HRESULT status = ZELJovAttributes(this).GetKey(key, attribute); FAILED(status)) return status;
  const ZELISpecAttrAccess_var feature(this);
  // A missing value becomes -1 and so fails the range test below. The status is S_OK even then, so
  // a caller needs a sensible value in place beforehand.
  const int stored = feature->IsValuated(attribute) ? feature->GetInteger(attribute) : -1;
  if (stored >= 0 && stored <= highest) value = stored;
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::SetSwitch(Key key, int value)
{
  return ZELJovAttributes(this).Set(key, value == 1 ? 1 : 0);
}

ZELIPwuParm_var ZELEJovNewWallOnEdge::GetParm(Key key)
{
  ZELISpecObject_var parameter;
  GetObject(key, parameter);
  return parameter;
}

HRESULT ZELEJovNewWallOnEdge::GetChoice(Key key, int& value)
{
  const ZELIPwuParm_var parameter = GetParm(key);
  if (!parameter) return E_FAIL;
  // The parameter counts from 1 and the enumerations from 0: index 1 is read as 0, and SetChoice
  // writes 0 back as index 1.
  value = parameter->GetValue()->AsInteger() - 1;
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::SetChoice(Key key, int value)
{
  const ZELIPwuParm_var parameter = GetParm(key);
  return parameter ? parameter->ValuateIndex(value + 1) : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::SetChoiceParm(Key key, const Own::Choice& choice, const ZELISpecObject_var& parameter)
{
  // A parameter of another kind is refused before it is stored, because GetChoice later reads its
  // index without looking at what it is.
  return Own::IsChoice(choice, parameter) ? SetObject(key, parameter) : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::Valuate(Key key, double value)
{
  const ZELIPwuParm_var parameter = GetParm(key);
  return parameter ? parameter->Valuate(value) : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::GetType(ZELSmNewWallOnEdgeType& type)
{
  int choice;
  const HRESULT status = GetChoice(Keys::Type, choice);
  if (SUCCEEDED(status)) type = static_cast<ZELSmNewWallOnEdgeType>(choice);
  return status;
}

HRESULT ZELEJovNewWallOnEdge::SetType(const ZELSmNewWallOnEdgeType& type)
{
  return ChangePlace([&] {
    // Has to be asked before SetChoice. Afterwards the type would already be Automatic and the
    // angle would not be reset.
    const bool becomesAutomatic = type == Automatic && !IsAutomaticType();
    const HRESULT status = SetChoice(Keys::Type, type);
    if (SUCCEEDED(status) && becomesAutomatic) ResetAngleParameter();
    return status;
  });
}

bool ZELEJovNewWallOnEdge::IsAutomaticType()
{
  ZELSmNewWallOnEdgeType type;
  return SUCCEEDED(GetType(type)) && type == Automatic;
}

HRESULT ZELEJovNewWallOnEdge::SetWallProfile(const ZELISpecObject_var& profile)
{
  return ChangePlace([&] {
    const ZELISpecObject_var feature(this);
    ZELISpecObject_var old;
    GetWallProfile(old);
    const HRESULT status = ZELJovAttributes(this).Set(Keys::WallProfile, profile);
    // With an unchanged profile there is nothing to release, to aggregate or to follow.
    if (FAILED(status) || profile == old) return status;
    ZELSmModelAggregationTools::DisaggregateSketch(old, feature);
    ZELSmModelAggregationTools::AggregateSketch(profile, feature);
    // Gets both sketches, so the old one must still be at hand after the attribute has been
    // overwritten.
    ZELJovFollowProfile(feature, old, profile);
    return status;
  });
}

HRESULT ZELEJovNewWallOnEdge::SetPlaneSupport(const ZELISpecObject_var& plane)
{
  return ChangePlace([&] {
    // Asked while the plane is still held, as SetAggregated is about to clear it. Swapping one
    // plane for another does not count as taking it away.
    const bool isTakenAway = !plane && CountsFromPlane();
    const HRESULT status = SetAggregated(Keys::PlaneSupport, plane);
    if (SUCCEEDED(status) && isTakenAway) ResetAngleParameter();
    return status;
  });
}

HRESULT ZELEJovNewWallOnEdge::GetOrientationType(int& type)
{
  type = 0;
  return GetNumber(Keys::OrientationType, 1, type);
}

HRESULT ZELEJovNewWallOnEdge::GetMaterialDir(int& sign)
{
  const HRESULT status = ZELJovAttributes(this).GetSign(Keys::MaterialDir, sign);
  // Stays in force when the feature holds no clearance type, since GetClearanceType then leaves
  // its argument alone.
  int clearance = NoClearance;
  GetClearanceType(clearance);
  // BiDir overrules the stored sign, but the status is still that of reading the attribute.
  if (clearance == BiDir) sign = OutsidePlane;
  return status;
}

// Features of older parts get the mode when they need it.
HRESULT ZELEJovNewWallOnEdge::SetHeightLimitType(const int& type)
{
  const ZELISpecObject_var feature(this);
  if (!feature) return E_FAIL;
  // The mode is made before the type is stored, so when it cannot be made the old type remains.
  if (type == UpToVertex && !Has(Keys::UpToVertexMode)) {
    const ZELISpecObject_var mode = NewWallOnEdgeParameters(feature).Choose(NewWallOnEdgeParameters::UpToVertexMode, 0);
    if (!mode) return E_FAIL;
    SetUpToVertexModeParm(mode);
  }
  // A value other than UpToElement or UpToVertex ends as AfterLength, so no unknown type gets
  // stored.
  return ZELJovAttributes(this).Set(Keys::HeightLimitType, type == UpToElement || type == UpToVertex ? type : AfterLength);
}

HRESULT ZELEJovNewWallOnEdge::GetGapValue(double& gap)
{
  // Goes through a local so that a failed read leaves the caller's gap untouched.
  double stored;
  const HRESULT status = ZELJovAttributes(this).GetStoredValue(Keys::GapValue, stored);
  if (SUCCEEDED(status)) gap = stored;
  return status;
}
