/*
 * Reads and writes a wall on an edge as attributes of its feature, and converts its length between
 * the designer's height and the length of the profile. Dimensions sit in parameters: the Parm
 * methods exchange the parameter itself, the plain getters read its stored value. For values that
 * exist once per side, a helper first picks the key. The wall and the bend are not stored here but
 * asked of the feature's generator. Both conversions overwrite the same length parameter, so the
 * caller has to know which of the two lengths it holds at the moment.
 */
#include "ZELJovDFeature_Model_WallOnEdge/src/ZELJov_WallOnEdgeImpl.h"
#include "ZELJovDFeature_Model_WallOnEdge/src/WallOnEdgeHeights.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParm.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/Generative.h"

ZEL_DIRECT(ZELIJov_WallOnEdge, ZELJov_WallOnEdgeImpl, "ZELJov_WallOnEdge")

using Keys = ZELKeySetZELJovCatalogueStartUps;

namespace {

HRESULT GetElement(const ZELBaseUnknown* feature, ZELJovAttributes::Key key, ZELISpecObject_var& element)
{
  // Cleared first, so that an old value of the caller's cannot pass for a result. Success is
  // judged by the element and not by the status of the read: an attribute without a value counts
  // as a failure.
  element = nullptr;
  ZELJovAttributes(feature).Get(key, element);
  return element ? S_OK : E_FAIL;
}

// Fails for a null parameter, which takes the attribute's value away.
HRESULT SetParameter(const ZELBaseUnknown* feature, ZELJovAttributes::Key key, const ZELISpecObject_var& parameter)
{
  // There is no key for a side that the helpers below do not know.
  if (!key) return E_FAIL;
  const HRESULT status = ZELJovAttributes(feature).Set(key, parameter);
  return parameter ? status : E_FAIL;
}

// The last generated feature that answers the interface.
HRESULT GetGenerated(const ZELBaseUnknown* feature, const char* interfaceName, ZELISpecObject_var& found)
{
  found = nullptr;
  const ZELISHM_NewGenerative_var generator(feature);
  if (!generator) return E_FAIL;
  ZELListValZELISpecObject_var features;
  // This status tells whether the generator could answer, not whether it had anything to give. It
  // can be a success with found still null, so callers test the handle as well.
  const HRESULT status = generator->GetGeneratedFeatures(interfaceName, features);
  // The list counts from 1: of three features the one at index 3 is taken.
  if (features.Size()) found = features[features.Size()];
  return status;
}

}

HRESULT ZELJov_WallOnEdgeImpl::GetEdge(ZELISpecObject_var& edge)
{
  return GetElement(this, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Edge, edge);
}

// Fails when the edge is the one already set, and also for null when there is none, so a failure
// can simply mean that nothing has changed.
HRESULT ZELJov_WallOnEdgeImpl::SetEdge(const ZELISpecObject_var& edge)
{
  ZELISpecObject_var old;
  GetEdge(old);
  return edge == old ? E_FAIL : ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Edge, edge);
}

// Gives what the parameter holds now: the designer's height or, after ConvertLengthToWallLength,
// the length of the profile.
HRESULT ZELJov_WallOnEdgeImpl::GetLength(double& length)
{
  return ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Length, length);
}

HRESULT ZELJov_WallOnEdgeImpl::GetLengthParm(ZELISpecObject_var& parameter)
{
  return GetElement(this, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Length, parameter);
}

HRESULT ZELJov_WallOnEdgeImpl::SetLengthParm(const ZELISpecObject_var& parameter)
{
  return SetParameter(this, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Length, parameter);
}

// In degrees; the code that computes with it converts it to radians.
HRESULT ZELJov_WallOnEdgeImpl::GetAngle(double& angle)
{
  return ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Angle, angle);
}

HRESULT ZELJov_WallOnEdgeImpl::GetAngleParm(ZELISpecObject_var& parameter)
{
  return GetElement(this, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Angle, parameter);
}

HRESULT ZELJov_WallOnEdgeImpl::SetAngleParm(const ZELISpecObject_var& parameter)
{
  return SetParameter(this, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Angle, parameter);
}

// Counts for the place and the height of the wall just when the clearance applies.
HRESULT ZELJov_WallOnEdgeImpl::GetOffset(double& offset)
{
  return ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Offset, offset);
}

HRESULT ZELJov_WallOnEdgeImpl::GetOffsetParm(ZELISpecObject_var& parameter)
{
  return GetElement(this, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Offset, parameter);
}

HRESULT ZELJov_WallOnEdgeImpl::SetOffsetParm(const ZELISpecObject_var& parameter)
{
  return SetParameter(this, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Offset, parameter);
}

// Shared by the three limit methods, so that a side means the same parameter in each of them.
static ZELJovAttributes::Key LimitOf(short side)
{
  return ZELJovAttributes::OfSide(side, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Limit1, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Limit2);
}

HRESULT ZELJov_WallOnEdgeImpl::GetLimit(double& limit, short side)
{
  return ZELJovAttributes(this).GetStoredValue(LimitOf(side), limit);
}

HRESULT ZELJov_WallOnEdgeImpl::GetLimitParm(ZELISpecObject_var& parameter, short side)
{
  return GetElement(this, LimitOf(side), parameter);
}

HRESULT ZELJov_WallOnEdgeImpl::SetLimitParm(const ZELISpecObject_var& parameter, short side)
{
  return SetParameter(this, LimitOf(side), parameter);
}

static ZELJovAttributes::Key PlaneOf(short side)
{
  return ZELJovAttributes::OfSide(side, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_RefPlane1, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_RefPlane2);
}

HRESULT ZELJov_WallOnEdgeImpl::GetRefPlane(ZELISpecObject_var& plane, short side)
{
  return GetElement(this, PlaneOf(side), plane);
}

// Points the side at another plane, or at none when plane is null, and keeps the wall's children
// in step. An unknown side and a plane that is already set are refused before anything changes.
HRESULT ZELJov_WallOnEdgeImpl::SetRefPlane(const ZELISpecObject_var& plane, short side)
{
  const ZELJovAttributes::Key key = PlaneOf(side);
  ZELISpecObject_var old;
  // Must be read before the attribute is overwritten, or the plane to remove would be lost.
  GetRefPlane(old, side);
  const ZELINewDescendants_var children(this);
  if (!key || plane == old || !children) return E_FAIL;
  // If the attribute refuses the plane, the children stay as they are.
  if (const HRESULT status = ZELJovAttributes(this).Set(key, plane); FAILED(status)) return status;
  // Just a plane that belongs to this wall is removed; one that lives elsewhere in the part was
  // merely referred to.
  if (old && children->IsDescendant(old)) children->Remove(old);
  if (plane && !plane->GetFather()) children->Append(plane);                   // a plane of the part stays there
  return S_OK;
}

static ZELJovAttributes::Key LimitModeOf(short side)
{
  return ZELJovAttributes::OfSide(side, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_RefLimit1, Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_RefLimit2);
}

// An unknown side reads as mode 0 with success, whereas SetRefLimit fails for it.
HRESULT ZELJov_WallOnEdgeImpl::GetRefLimit(int& mode, short side)
{
  mode = 0;
  const ZELJovAttributes::Key key = LimitModeOf(side);
  return key ? ZELJovAttributes(this).Get(key, mode) : S_OK;
}

HRESULT ZELJov_WallOnEdgeImpl::SetRefLimit(int mode, short side)
{
  const ZELJovAttributes::Key key = LimitModeOf(side);
  // A mode other than AtPlane is stored as EndOfEdge, so no unknown number gets into the
  // attribute.
  return key ? ZELJovAttributes(this).Set(key, mode == AtPlane ? AtPlane : EndOfEdge) : E_FAIL;
}

HRESULT ZELJov_WallOnEdgeImpl::GetClearance(bool& applies)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Clearance, applies);
}

HRESULT ZELJov_WallOnEdgeImpl::SetClearance(bool applies)
{
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Clearance, applies);
}

HRESULT ZELJov_WallOnEdgeImpl::GetWithBend(bool& withBend)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_WithBend, withBend);
}

HRESULT ZELJov_WallOnEdgeImpl::SetWithBend(bool withBend)
{
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_WithBend, withBend);
}

HRESULT ZELJov_WallOnEdgeImpl::GetMaterialDir(int& sign)
{
  return ZELJovAttributes(this).GetSign(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_MaterialDir, sign);
}

HRESULT ZELJov_WallOnEdgeImpl::SetMaterialDir(int sign)
{
  // Stored as a flag: a positive sign becomes true, zero and negative ones become false. GetSign
  // turns the flag back into a sign.
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_MaterialDir, sign > 0);
}

HRESULT ZELJov_WallOnEdgeImpl::GetPosition(int& sign)
{
  return ZELJovAttributes(this).GetSign(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Position, sign);
}

HRESULT ZELJov_WallOnEdgeImpl::SetPosition(int sign)
{
  // Kept as a flag in the same way as the material direction.
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Position, sign > 0);
}

HRESULT ZELJov_WallOnEdgeImpl::GetReference(int& reference)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Reference, reference);
}

HRESULT ZELJov_WallOnEdgeImpl::SetReference(int reference)
{
  // Whatever is not LengthOfProfile is stored as HeightAbovePart.
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_Reference,
                                    reference == LengthOfProfile ? LengthOfProfile : HeightAbovePart);
}

HRESULT ZELJov_WallOnEdgeImpl::GetLengthCotation(int& cotation)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_LengthCotation, cotation);
}

HRESULT ZELJov_WallOnEdgeImpl::SetLengthCotation(int cotation)
{
  // Likewise, FromOutside stands in for a value that is not known.
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_WallOnEdgeWallOnEdge_LengthCotation,
                                    cotation == FromInside ? FromInside : FromOutside);
}

HRESULT ZELJov_WallOnEdgeImpl::GetWall(ZELISpecObject_var& wall)
{
  return GetGenerated(this, ZELIJov_Wall::ClassName(), wall);
}

HRESULT ZELJov_WallOnEdgeImpl::GetBend(ZELISpecObject_var& bend)
{
  return GetGenerated(this, ZELIJovBend::ClassName(), bend);
}

// Succeeds even if no owner is found. In that case owner keeps what the caller put into it, so it
// should be set beforehand.
HRESULT ZELJov_WallOnEdgeImpl::GetBRepOwnerFeature(const ZELISpecObject_var& element, ZELISpecObject_var& owner)
{
  if (const ZELISpecObject_var feature = ZELJovOwnerOf(element)) owner = feature;
  return S_OK;
}

// Computes without storing. Example: at 90 degrees, thickness 2, measured from outside, on the
// picked side with the material at OutsideEdge and no clearance, a height of 20 gives a profile of
// 18. With a clearance and an offset of 3 it gives 15. On failure wallLength is not set.
HRESULT ZELJov_WallOnEdgeImpl::ComputeWallLength(double& wallLength, double thickness)
{
  double height;
  const HRESULT status = GetLength(height);
  if (SUCCEEDED(status)) wallLength = WallOnEdgeHeights(ZELIJov_WallOnEdge_var(this), thickness).GetProfileLength(height);
  return status;
}

// Replaces the height by the profile's length in the same parameter. Nothing marks that this has
// been done: a second run would take 18 for a height and store 16.
HRESULT ZELJov_WallOnEdgeImpl::ConvertLengthToWallLength(double thickness)
{
  double wallLength;
  const HRESULT status = ComputeWallLength(wallLength, thickness);
  return FAILED(status) ? status : StoreLength(wallLength);
}

// The way back: in the example above 18 becomes 20 again. That holds just if thickness, angle and
// modes are the same as on the way there, since the heights are computed anew from the attributes.
HRESULT ZELJov_WallOnEdgeImpl::ConvertWallLengthToLength(double thickness)
{
  double wallLength;
  const HRESULT status = GetLength(wallLength);
  return FAILED(status) ? status : StoreLength(WallOnEdgeHeights(ZELIJov_WallOnEdge_var(this), thickness).GetHeight(wallLength));
}

HRESULT ZELJov_WallOnEdgeImpl::StoreLength(double length)
{
  ZELISpecObject_var holder;
  GetLengthParm(holder);
  // GetLengthParm leaves a null holder when there is no parameter, which makes this handle null
  // too, so its status need not be looked at.
  const ZELIParmAsStored_var parameter = holder;
  return parameter ? parameter->SetStoredValue(length) : E_FAIL;
}
