/*
 * Answers questions about a swept sheet by passing them on to the object from GetSheet, and
 * returns that object's status. Elements are converted between the two interfaces on the way.
 * Stored numbers are checked in both directions: Hand guards what is read, Known what is written.
 */
#include "ZELJovDFeature_Model_Extrude/src/InternalSweptSheet.h"
#include "geometry/ZELMath.h"
#include "mechanical/ZELMechanicalFeature.h"

namespace {

// A failed call or a number outside 0 to highest leaves the caller's answer untouched, though the
// status is still returned.
HRESULT Hand(HRESULT status, int value, int highest, int& answer)
{
  if (SUCCEEDED(status) && value >= 0 && value <= highest) answer = value;
  return status;
}

// Unlike Hand, this replaces a number out of range: with highest 3, both 4 and -1 become 0.
int Known(int value, int highest)
{
  return value > 0 && value <= highest ? value : 0;
}

}

HRESULT InternalSweptSheet::GetProfile(ZELIMmiMechanicalFeature_var& profile)
{
  ZELISpecObject_var sketch;
  const HRESULT status = GetSheet()->GetProfile(sketch);
  profile = sketch;
  return status;
}

HRESULT InternalSweptSheet::GetExtrudeType(int& type)
{
  int stored = 0;
  const HRESULT status = GetSheet()->GetExtrudeType(stored);
  return Hand(status, stored, ZELIJov_Extrude::Middle, type);
}

HRESULT InternalSweptSheet::SetExtrudeType(int type)
{
  return GetSheet()->SetExtrudeType(Known(type, ZELIJov_Extrude::Middle));
}

HRESULT InternalSweptSheet::GetLimit(int side, ZELIMmiMechanicalFeature_var& limit) const
{
  ZELISpecObject_var element;
  const HRESULT status = GetSheet()->GetLimit(side, element);
  limit = element;
  return status;
}

HRESULT InternalSweptSheet::GetLimitType(int side, int& type) const
{
  int stored = 0;
  const HRESULT status = GetSheet()->GetLimitType(side, stored);
  return Hand(status, stored, ZELIJov_Extrude::MidPlane, type);
}

HRESULT InternalSweptSheet::SetLimitType(int side, int type) const
{
  return GetSheet()->SetLimitType(side, Known(type, ZELIJov_Extrude::MidPlane));
}

HRESULT InternalSweptSheet::IsMirroredExtent(bool& mirrored)
{
  int mode = ZELIJov_Extrude::Mirrored;
  const HRESULT status = GetSheet()->GetMirroredExtent(mode);
  // Any other mode leaves the caller's value as it was.
  if (mode == ZELIJov_Extrude::Mirrored || mode == ZELIJov_Extrude::OfItsOwn) mirrored = mode == ZELIJov_Extrude::Mirrored;
  return status;
}

HRESULT InternalSweptSheet::GetMaterialSideDirections(ZELMathPoint (&ends)[2], ZELMathVector (&directions)[2])
{
  int type = 0;
  if (const HRESULT status = GetSheet()->GetExtremityDirections(ends, directions); FAILED(status)) return status;
  if (const HRESULT status = GetSheet()->GetExtrudeType(type); FAILED(status) || type != ZELIJov_Extrude::Top) return status;
  // Only the type Top reaches this line; for other types the directions go out as the sheet gave
  // them.
  for (ZELMathVector& direction : directions) direction = -direction;
  return S_OK;
}
