/*
 * Reads and writes what a wall stores as attributes of its feature, through a ZELJovAttributes
 * made for each call, so that these methods keep no data in the object. Several getters make up
 * for a missing value: the thickness falls back to the part's, the tangent list to the single
 * tangent element, and an absent offset parameter is created. Changing the profile also releases
 * the old sketch from the wall and puts the new one under it.
 */
#include "ZELJovDFeature_Model_Wall/src/ZELJov_WallImpl.h"
#include "ZELJovDFeature_Model_Wall/src/WallOffset.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/OtherProfile.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ModelTools.h"

ZEL_DIRECT(ZELIJov_Wall, ZELJov_WallImpl, "ZELJov_Wall")
ZEL_CHAINED(ZELISmGeometricalFeature, ZELJov_WallImpl, "ZELJov_Wall")

using Keys = ZELKeySetZELJovCatalogueStartUps;

HRESULT ZELJov_WallImpl::GetMaterialDir(int& sign)
{
  sign = 1;
  bool alongNormal;
  if (const HRESULT status = ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallWall_MaterialDir, alongNormal); FAILED(status))
    return status;
  sign = alongNormal ? 1 : -1;
  return S_OK;
}

HRESULT ZELJov_WallImpl::SetMaterialDir(const int& sign)
{
  // Zero counts as negative: it is stored as false and read back as -1.
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallWall_MaterialDir, sign > 0);
}

HRESULT ZELJov_WallImpl::GetThickness(double& millimetres)
{
  const HRESULT status = ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_WallWall_Thickness, millimetres);
  if (SUCCEEDED(status)) return status;
  return ZELSmModelTools::GetPartThickness(ZELISpecObject_var(this), millimetres);       // a generated wall holds none itself
}

HRESULT ZELJov_WallImpl::SetThickness(const ZELISpecObject_var& parameter)
{
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallWall_Thickness, parameter);
}

HRESULT ZELJov_WallImpl::GetProfile(ZELISpecObject_var& profile)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallWall_Profile, profile);
}

HRESULT ZELJov_WallImpl::SetProfile(const ZELISpecObject_var& profile)
{
  ZELISpecObject_var old;
  if (const HRESULT status = GetProfile(old); FAILED(status)) return status;
  if (const HRESULT status = ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallWall_Profile, profile); FAILED(status)) return status;

  const ZELISpecObject_var wall(this);
  // The old sketch is released before the new one is taken. If both are the same, the other order
  // would end with the sketch released.
  if (old) ZELSmModelAggregationTools::DisaggregateSketch(old, wall);
  ZELSmModelAggregationTools::AggregateSketch(profile, wall, 1);
  ZELJovFollowProfile(wall, old, profile);
  return S_OK;
}

HRESULT ZELJov_WallImpl::GetTangentTo(ZELISpecObject_var& element)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallWall_TangentTo, element);
}

HRESULT ZELJov_WallImpl::SetTangentTo(const ZELISpecObject_var& element)
{
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallWall_TangentTo, element);
}

HRESULT ZELJov_WallImpl::SetPosition(const int& position)
{
  // Strict on writing, whereas GetPosition takes any stored value other than InMiddle for OnSkin.
  if (position != OnSkin && position != InMiddle) return E_FAIL;
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallWall_Position, position);
}

HRESULT ZELJov_WallImpl::GetPosition(int& position)
{
  const HRESULT status = ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallWall_Position, position);
  if (position != InMiddle) position = OnSkin;
  return status;
}

HRESULT ZELJov_WallImpl::AddTangentTo(const ZELISpecObject_var& element)
{
  if (!element) return E_FAIL;
  const ZELJovAttributes wall(this);
  const ZELJovAttributes::Key list = Keys::GetKeyZELJov_WallWall_ListTangentTo;
  ZELListValZELISpecObject_var elements;
  GetListTangentTo(elements);                              // the one element of an older wall moves to the list with it
  // An older wall with A alone starts from [A]: adding B stores [A, B], adding A stores [A] and
  // not [A, A].
  if (wall.IsValuated(list) || !elements.Locate(element)) elements.Append(element);
  return wall.Set(list, elements);
}

HRESULT ZELJov_WallImpl::GetListTangentTo(ZELListValZELISpecObject_var& elements)
{
  const HRESULT status = ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallWall_ListTangentTo, elements);
  ZELISpecObject_var single;
  // The single element counts while the list is empty. The status is that of the list, so it says
  // nothing about this fallback.
  if (elements.Size() == 0 && SUCCEEDED(GetTangentTo(single)) && single) elements.Append(single);
  return status;
}

HRESULT ZELJov_WallImpl::RemoveTangentTo(int position, const ZELISpecObject_var& element)
{
  const ZELJovAttributes wall(this);
  const ZELJovAttributes::Key list = Keys::GetKeyZELJov_WallWall_ListTangentTo;
  ZELListValZELISpecObject_var elements;
  wall.Get(list, elements);
  const bool isThere = position >= 1 && position <= elements.Size();
  // With a null element the entry goes only if the position is valid, counted from 1, and the
  // entry itself is empty; a living element is not removed this way.
  if (!element) return isThere && !elements[position] ? wall.Remove(list, position) : E_FAIL;          // it was deleted

  ZELISpecObject_var single;
  const bool isSingle = SUCCEEDED(GetTangentTo(single)) && single == element;
  if (!isThere && !isSingle) return E_FAIL;
  if (isThere) wall.Remove(list, position);
  // The single element is cleared along with the list entry, otherwise GetListTangentTo would
  // bring it back once the list is empty.
  return isSingle ? SetTangentTo(nullptr) : S_OK;
}

HRESULT ZELJov_WallImpl::GetOffsetParm(ZELISpecObject_var& parameter)
{
  // A failed read is returned as it is; a successful one without a parameter leads on to creation,
  // so this getter can change the feature.
  if (const HRESULT status = ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallWall_OffsetValue, parameter); FAILED(status) || parameter)
    return status;
  parameter = CreateWallOffset(ZELISpecObject_var(this));  // a wall from before there were offsets
  return parameter ? S_OK : E_FAIL;
}

HRESULT ZELJov_WallImpl::SetOffsetParm(const ZELISpecObject_var& parameter)
{
  return parameter ? ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallWall_OffsetValue, parameter) : E_FAIL;
}

HRESULT ZELJov_WallImpl::GetOffsetValue(double& millimetres)
{
  millimetres = 0;
  ZELISpecObject_var parameter;
  // The parameter has to exist before its value is read, and this call creates it where it is
  // absent.
  if (const HRESULT status = GetOffsetParm(parameter); FAILED(status)) return status;
  return ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_WallWall_OffsetValue, millimetres);
}

bool ZELJov_WallImpl::IsOffsetWall(const double& offset)
{
  const ZELGeoFactory_var factory = GetFeatureGeoFactory(this);
  // The sign does not matter: -5 is an offset as 5 is, while anything within the resolution counts
  // as none. Without a factory the answer is false.
  return factory && std::abs(offset) > factory->GetResolution(0);
}
