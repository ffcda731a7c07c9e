#include "ZELJovDFeature_Model_Wall/src/ZELJov_WallImpl.h"
#include "ZELJovDFeature_Model_Wall/src/WallOffset.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/OtherProfile.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ModelTools.h"

ZEL_DIRECT(ZELIJov_Wall, ZELJov_WallImpl, "ZELJov_Wall")
ZEL_CHAINED(ZELISmGeometricalFeature, ZELJov_WallImpl, "ZELJov_Wall")

using Keys = ZELKeySetZELJovCatalogueStartUps;

namespace {

// Faces that the wall refers to are its own children; whole features and sketches are not.
HRESULT ChangeDescendants(const ZELIDescendants_var& wall, HRESULT (ZELIDescendants::*change)(const ZELISpecObject_var&),
                          const ZELISpecObject_var& element)
{
  if (!wall || ZELISHMBaseComponent_var(element)) return S_OK;
  try {
    (wall.Get()->*change)(element);
    return S_OK;
  }
  catch (const ZELError_var&) {
    return E_FAIL;
  }
}

}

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
  if (old) ZELSmModelAggregationTools::DisaggregateSketch(old, wall);
  ZELSmModelAggregationTools::AggregateSketch(profile, wall, 1);
  const ZELINewDescendants_var children = wall;
  if (ZELIMfBRep_var(old)) children->Remove(old);
  if (ZELIMfBRep_var(profile)) children->Append(profile);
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
  const ZELISpecAttrAccess_var access(this);
  if (!element || !access) return E_FAIL;
  ZELISpecAttrKey* const list = Keys::GetKeyZELJov_WallWall_ListTangentTo(access);

  // The one element of an older wall counts only while the list is empty: it moves there first.
  ZELISpecObject_var older;
  if (access->GetListSize(list) == 0 && SUCCEEDED(GetTangentTo(older)) && older && older != element)
    access->SetSpecObject(list, older);

  if (const HRESULT status = access->SetSpecObject(list, element); FAILED(status)) return status;
  return ChangeDescendants(access, &ZELIDescendants::Append, element);
}

HRESULT ZELJov_WallImpl::GetListTangentTo(ZELListValZELISpecObject_var& elements)
{
  const HRESULT status = ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallWall_ListTangentTo, elements);
  ZELISpecObject_var single;
  if (elements.Size() == 0 && SUCCEEDED(GetTangentTo(single)) && single) elements.Append(single);
  return status;
}

HRESULT ZELJov_WallImpl::RemoveTangentTo(int position, const ZELISpecObject_var& element)
{
  const ZELISpecAttrAccess_var access(this);
  if (!access) return E_FAIL;
  ZELISpecAttrKey* const list = Keys::GetKeyZELJov_WallWall_ListTangentTo(access);
  const int size = access->GetListSize(list);
  const bool isThere = position >= 1 && position <= size;
  if (!element) {                                          // the place of an element that was deleted
    if (!isThere || access->GetSpecObject(list, position)) return E_FAIL;
    access->RemoveValue(list, position);
    return S_OK;
  }

  ZELISpecObject_var single;
  const bool isSingle = SUCCEEDED(GetTangentTo(single)) && single == element;
  if (!isThere && !isSingle) return E_FAIL;
  if (isThere) access->RemoveValue(list, position);
  if (isSingle) SetTangentTo(nullptr);
  return ChangeDescendants(access, &ZELIDescendants::Remove, element);
}

HRESULT ZELJov_WallImpl::GetOffsetParm(ZELISpecObject_var& parameter)
{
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
  if (const HRESULT status = GetOffsetParm(parameter); FAILED(status)) return status;
  return ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_WallWall_OffsetValue, millimetres);
}

bool ZELJov_WallImpl::IsOffsetWall(const double& offset)
{
  const ZELGeoFactory_var factory = GetFeatureGeoFactory(this);
  return factory && std::abs(offset) > factory->GetResolution(0);
}
