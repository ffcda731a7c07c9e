// Angle, bend and clearance, which hang together: a bend leaves no flat angle, a plane gives the angle from which the designer's counts,
// and with a clearance in both directions the bend fills it.
#include "ZELJovDNewWallOnEdge/feature/ZELEJovNewWallOnEdge.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "knowledge/ZELIPwuRelation.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"

double ZELEJovNewWallOnEdge::GetAngle()
{
  double angle;
  ZELJovAttributes(this).GetStoredValue(Keys::Angle, angle);
  return angle;
}

// The angle is filled in even when the call fails. It fails when the range still counts from a
// plane but that plane is gone, because the designer's angle then has nothing to refer to.
HRESULT ZELEJovNewWallOnEdge::GetEffectiveAngle(double& angle, const ZELISpecObject_var& edge)
{
  double offset, planeAngle;
  const HRESULT status = GetPlanePosition(offset, planeAngle, edge);
  angle = GetAngle() + planeAngle;
  return CountsFromPlane() && !Has(Keys::PlaneSupport) ? E_FAIL : status;
}

// The bounds are shifted so that the sum with the plane's angle stays between 0 and 180: a plane
// at 30 gives -30 to 150. With a bend both ends move inwards by the angular tolerance, which shuts
// out the flat angles.
void ZELEJovNewWallOnEdge::SetAngleRange(bool withBend, double planeAngle)
{
  const ZELIPwuParm_var angle = GetParm(Keys::Angle);
  if (!angle) return;
  const double least = withBend ? ZELGetDefaultTolerance().GetAngle() * ZELRadianToDegree : 0;
  angle->GetRange()->SetBounds(least - planeAngle, ZELPwuRange::Included, 180 - planeAngle - least, ZELPwuRange::Included);
}

// The middle of the range stands upright on the part.
double ZELEJovNewWallOnEdge::GetPlaneAngleOfRange()
{
  // The range itself remembers the plane: -30 to 150 has its middle at 60, and 90 - 60 gives back
  // 30. The tolerance that a bend takes off both ends cancels out, and without a parameter the
  // result is 0.
  const ZELIPwuParm_var angle = GetParm(Keys::Angle);
  double lowest = 0, highest = 180;
  int kindOfLowest, kindOfHighest;
  if (angle) angle->GetRange()->GetBounds(lowest, kindOfLowest, highest, kindOfHighest);
  return 90 - (lowest + highest) / 2;
}

bool ZELEJovNewWallOnEdge::HasCountedFromPlane()
{
  return std::abs(GetPlaneAngleOfRange()) > 1e-6;
}

// The range counts as well as the plane, so an angle measured from a plane that was since removed
// is still recognised. Walls that are not automatic never count from one.
bool ZELEJovNewWallOnEdge::CountsFromPlane()
{
  return IsAutomaticType() && (Has(Keys::PlaneSupport) || HasCountedFromPlane());
}

void ZELEJovNewWallOnEdge::ResetAngleParameter()
{
  // The range is renewed before the value, since one left by a plane at 120 would run from -120 to
  // 60 and not hold 90.
  SetAngleRange(IsWithBend());
  SetAngle(90);
}

HRESULT ZELEJovNewWallOnEdge::GetWithBend(int& withBend)
{
  // Set before the parameter is looked for, because IsWithBend ignores the status and must read a
  // missing parameter as no bend.
  withBend = 0;
  const ZELIPwuParm_var parameter = GetParm(Keys::WithBend);
  if (!parameter) return E_FAIL;
  withBend = parameter->GetValue()->AsBoolean();
  return S_OK;
}

bool ZELEJovNewWallOnEdge::IsWithBend()
{
  int withBend;
  GetWithBend(withBend);
  return withBend == 1;
}

HRESULT ZELEJovNewWallOnEdge::SetWithBend(int withBend)
{
  const ZELIPwuParm_var parameter = GetParm(Keys::WithBend), angle = GetParm(Keys::Angle);
  if (!parameter || !angle) return E_FAIL;
  // Whether the choice is new has to be asked before the parameter takes its value; afterwards the
  // two would agree.
  const bool isWanted = withBend == 1, isNew = isWanted != IsWithBend();
  if (const HRESULT status = parameter->ValuateBoolean(isWanted); FAILED(status) || !isNew) return status;
  // The plane's angle is read from the old range before the new bounds replace it, so switching
  // the bend keeps the angle from which the designer counts.
  SetAngleRange(isWanted, GetPlaneAngleOfRange());
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::GetBendExtremities(ZELListValZELISpecObject_var& ends)
{
  ZELJovAttributes(this).Get(Keys::BendExtremities, ends);
  ends.RemoveNulls();
  return ends.Size() ? S_OK : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::SetBendExtremities(const ZELListValZELISpecObject_var& ends)
{
  return ends.Size() && !ends.Locate({}) ? ZELJovAttributes(this).Set(Keys::BendExtremities, ends) : E_FAIL;
}

HRESULT ZELEJovNewWallOnEdge::GetSmExtremities(ZELListPtrZELSmExtremity& ends)
{
  ends.RemoveAll();
  ZELListValZELISpecObject_var features;                   // one that the designer deleted has left its place
  ZELJovAttributes(this).Get(Keys::BendExtremities, features);
  // A single end gets an empty partner, so the list handed on has at least two places. Unlike in
  // GetBendExtremities, empty places are kept here, as they tell which end is which.
  if (features.Size() == 1) features.Append(ZELISpecObject_var());
  return features.Size() ? ZELJovCreateExtremities(features, ends) : E_FAIL;
}

double ZELEJovNewWallOnEdge::GetClearance()
{
  double clearance;
  ZELJovAttributes(this).GetStoredValue(Keys::Clearance, clearance);
  return clearance;
}

// With a reference plane its offset is the base: an offset of 2 and a clearance of 3 give 5, but
// only 2 when the type is NoClearance, whatever value is still stored.
HRESULT ZELEJovNewWallOnEdge::GetEffectiveClearance(double& clearance, const ZELISpecObject_var& edge)
{
  clearance = GetClearance();
  if (!HasReferencePlane()) return S_OK;
  double offset, planeAngle;
  const HRESULT status = GetPlanePosition(offset, planeAngle, edge);
  int type = NoClearance;
  GetClearanceType(type);
  clearance = type == NoClearance ? offset : offset + clearance;
  return status;
}

HRESULT ZELEJovNewWallOnEdge::GetEffectiveClearanceType(int& type, const ZELISpecObject_var& edge)
{
  if (const HRESULT status = GetClearanceType(type); FAILED(status) || type == BiDir) return status;
  double offset, planeAngle;
  const HRESULT status = GetPlanePosition(offset, planeAngle, edge);
  // A plane away from the edge leaves a gap even if the designer chose no clearance, so the wall
  // has to be built as with one in a single direction.
  if (offset != 0) type = MonoDir;
  return status;
}

HRESULT ZELEJovNewWallOnEdge::SetClearanceType(const int& wanted, int followsDefaultRadius)
{
  const int type = wanted == MonoDir || wanted == BiDir ? wanted : NoClearance;
  const ZELIPwuParm_var clearance = GetParm(Keys::Clearance);
  int old;
  // All that is needed later is checked before anything changes. A wanted type other than MonoDir
  // or BiDir has become NoClearance by now.
  if (!clearance || !GetParm(Keys::BendRadius) || !GetDefaultRadiusParm() || FAILED(GetClearanceType(old))) return E_FAIL;

  if (type != NoClearance) {                               // towards the part only when the bend does not fill it
    double lowest, highest;
    int kindOfLowest, kindOfHighest;
    clearance->GetRange()->GetBounds(lowest, kindOfLowest, highest, kindOfHighest);
    // The upper bound serves as the measure because BiDir sets the lower one to 0: with 100 above,
    // MonoDir gets -100 to 100 again after it.
    clearance->GetRange()->SetBounds(type == MonoDir ? -highest : 0, kindOfLowest, highest, kindOfHighest);
  }
  if (type == BiDir) {
    double radius;
    GetBendRadius(radius);
    // The bend radius is about to follow the clearance, so a clearance of nothing first takes over
    // the present radius; otherwise the bend would shrink to none.
    if (GetClearance() <= ZELGetDefaultTolerance().GetLength()) clearance->Valuate(radius / 1000);
    SetDefaultRadiusLink(false);
    if (const HRESULT status = CreateClearanceRelations(followsDefaultRadius == 1); FAILED(status)) return status;
  }
  else {
    DiscardClearanceRelations();
    // Only BiDir switches the link off, so only leaving it switches the link on again; other
    // changes leave it as it is.
    if (old == BiDir) SetDefaultRadiusLink(true);
  }
  return SetChoice(Keys::ClearanceType, type);
}

ZELISpecObject_var ZELEJovNewWallOnEdge::GetDefaultRadiusParm()
{
  ZELISpecObject_var parameter;
  ZELSmSMParameters(ZELISpecObject_var(this)).GetDefaultRadiusParm(parameter);
  return parameter;
}

HRESULT ZELEJovNewWallOnEdge::CreateClearanceRelations(bool followsDefaultRadius)
{
  // Earlier relations go first, so that repeated calls do not pile them up. The chain then runs
  // from the default radius, if wanted, to the clearance and from there to the bend radius.
  DiscardClearanceRelations();
  if (const HRESULT status = Follow(Keys::BendRadius, GetParm(Keys::Clearance), "BendRadiusClearanceWallOnEdge"); FAILED(status)) return status;
  return followsDefaultRadius ? Follow(Keys::Clearance, GetDefaultRadiusParm(), "ClearanceSHMParamWallOnEdge") : S_OK;
}

// A formula of the designer's own stays in force.
HRESULT ZELEJovNewWallOnEdge::Follow(Key key, const ZELISpecObject_var& source, const char* name)
{
  const ZELISpecObject_var feature(this);
  const ZELIPwuParm_var follower = GetParm(key);
  // A relation that does not descend from this feature counts as the designer's. That is reported
  // as success, though no formula is made.
  for (const ZELISpecObject_var& relation : follower->GetRelations(2))
    if (!ZELINewDescendants_var(feature)->IsDescendant(relation)) return S_OK;
  return ZELSmPwuParm({}, follower).CreateFormula(name, "", "a1", {source}, feature, 0) ? S_OK : E_FAIL;
}

void ZELEJovNewWallOnEdge::SetDefaultRadiusLink(bool on)
{
  const ZELISpecObject_var standard = GetDefaultRadiusParm();
  for (const ZELIPwuRelation_var relation : GetParm(Keys::BendRadius)->GetRelations(2))
    if (relation->GetArguments().Locate(standard)) on ? relation->Activate() : relation->Deactivate();
}

void ZELEJovNewWallOnEdge::DiscardClearanceRelations()
{
  const ZELINewDescendants_var children(this);
  const ZELISpecObject_var radius = GetParm(Keys::BendRadius), standard = GetDefaultRadiusParm();
  for (const ZELISpecObject_var& relation : GetParm(Keys::Clearance)->GetRelations(0)) {
    const ZELListValZELISpecObject_var parameters = ZELIPwuRelation_var(relation)->GetParameters();
    // Only a relation that belongs to the feature and ties the clearance to one of the two radii
    // goes; other formulas on the clearance stay.
    if (children->IsDescendant(relation) && (parameters.Locate(radius) || parameters.Locate(standard))) ZELSmPwuRelation(relation).Remove();
  }
}
