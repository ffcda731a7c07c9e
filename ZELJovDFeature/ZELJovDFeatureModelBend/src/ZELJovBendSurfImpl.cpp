/*
 * Reads and connects the attributes of a bend's surface. Each `Connect...` method makes one
 * attribute of the surface follow an attribute of the bend, or of its folded extension for the
 * incoming support, and the getters later read the surface's own attributes. So the connections
 * have to be made before supports, thickness or ends can be read. The bend itself is found as the
 * father of the surface. The open angle is the one value written here, through a parameter of the
 * surface.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendSurfImpl.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "ZELJovDFeatureModelBend/src/OwnParameter.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/BooleanTool.h"
#include "sheet-metal/LightPreview.h"

ZEL_FORWARDING(ZELIJovBendSurf, ZELJovBendSurfImpl, "ZELJov_BendSurf")
ZEL_DIRECT(ZELISHM_FeatForTopoStorage, ZELJovBendSurfImpl, "ZELJov_BendSurf")

namespace {

using Keys = ZELKeySetZELJovCatalogueStartUps;

// Key and name of the parameter stand here once, so that the setter and both getters below always
// reach the same one.
OwnParameter OpenAngleOf(const ZELBaseUnknown* surface)
{
  return {surface, Keys::GetKeyZELJov_BendSurfBendSurf_OpenAngle, "BendSurf_OpenAngle"};
}

}

// Null when this object cannot be reached as a feature; `GetBooleanOperator` relies on that and
// tests the result.
ZELISpecObject_var ZELJovBendSurfImpl::GetBend()
{
  const ZELISpecObject_var surface(this);
  return surface ? surface->GetFather() : nullptr;
}

// The error is put on the bend and not on its surface. `place` comes from the caller and is handed
// on, because a location taken here would name this helper.
HRESULT ZELJovBendSurfImpl::Fail(const char* key, const std::vector<ZELUnicodeString>& details, std::source_location place)
{
  return ZELJovFail(GetBend(), key, kBendErrors, details, place);
}

// Each key is looked up on the object that owns the attribute: `own` on the surface, `followed` on
// the bend. A null `bend`, or one without attribute access, gives E_FAIL before anything is
// connected.
HRESULT ZELJovBendSurfImpl::Connect(ZELJovAttributes::Key own, const ZELISpecObject_var& bend, ZELJovAttributes::Key followed)
{
  const ZELISpecAttrAccess_var surface(this), access = bend;
  return surface && access ? surface->Connect(own(surface), bend, followed(access)) : E_FAIL;
}

// The source is the folded extension of the bend and not the bend. Without a component the
// extension stays null, and `Connect` turns that into E_FAIL.
HRESULT ZELJovBendSurfImpl::ConnectSupportIN(const ZELISpecObject_var& bend)
{
  const ZELISHMBaseComponent_var component = bend;
  ZELISpecObject_var extension;
  if (component) component->GetExtension(extension, ZELMfView::Folded);
  return Connect(Keys::GetKeyZELJov_BendSurfBendSurf_SupportIN, extension,
                 ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_ExtensionFDSHM_ExtensionFD_AttribShapeIn);
}

HRESULT ZELJovBendSurfImpl::ConnectExtremities(const ZELISpecObject_var& bend)
{
  return Connect(Keys::GetKeyZELJov_BendSurfBendSurf_Extremities, bend, Keys::GetKeyZELJov_BendBend_Extremities);
}

HRESULT ZELJovBendSurfImpl::ConnectThickness(const ZELISpecObject_var& bend)
{
  return Connect(Keys::GetKeyZELJov_BendSurfBendSurf_Thickness, bend, Keys::GetKeyZELJov_BendBend_Thickness);
}

HRESULT ZELJovBendSurfImpl::ConnectFirstSupport(const ZELISpecObject_var& bend)
{
  return Connect(Keys::GetKeyZELJov_BendSurfBendSurf_FirstSupport, bend, Keys::GetKeyZELJov_BendBend_FirstSupport);
}

HRESULT ZELJovBendSurfImpl::ConnectFirstOrientation(const ZELISpecObject_var& bend)
{
  return Connect(Keys::GetKeyZELJov_BendSurfBendSurf_FirstOrientation, bend, Keys::GetKeyZELJov_BendBend_FirstOrientation);
}

HRESULT ZELJovBendSurfImpl::ConnectSecondSupport(const ZELISpecObject_var& bend)
{
  return Connect(Keys::GetKeyZELJov_BendSurfBendSurf_SecondSupport, bend, Keys::GetKeyZELJov_BendBend_SecondSupport);
}

HRESULT ZELJovBendSurfImpl::ConnectSecondOrientation(const ZELISpecObject_var& bend)
{
  return Connect(Keys::GetKeyZELJov_BendSurfBendSurf_SecondOrientation, bend, Keys::GetKeyZELJov_BendBend_SecondOrientation);
}

HRESULT ZELJovBendSurfImpl::ConnectSupportTool(const ZELISpecObject_var& bend)
{
  return Connect(Keys::GetKeyZELJov_BendSurfBendSurf_SupportTool, bend, Keys::GetKeyZELJov_BendBend_SupportTool);
}

// The result decides and not the status of the read, so an attribute that is there but empty fails
// as well.
HRESULT ZELJovBendSurfImpl::GetSupportIN(ZELISpecObject_var& result)
{
  ZELJovAttributes(this).Get(Keys::GetKeyZELJov_BendSurfBendSurf_SupportIN, result);
  return result ? S_OK : E_FAIL;
}

// Any number but 1 reads the second support. The reads are not tested here: callers look for a
// null element or an orientation of 0.
ZELJovBendSurfImpl::Support ZELJovBendSurfImpl::GetSupport(int number)
{
  const ZELJovAttributes attributes(this);
  Support support;
  attributes.Get(number == 1 ? Keys::GetKeyZELJov_BendSurfBendSurf_FirstSupport : Keys::GetKeyZELJov_BendSurfBendSurf_SecondSupport,
                 support.element);
  attributes.Get(number == 1 ? Keys::GetKeyZELJov_BendSurfBendSurf_FirstOrientation : Keys::GetKeyZELJov_BendSurfBendSurf_SecondOrientation,
                 support.orientation);
  return support;
}

// The stored element may be a face, so the feature that made it is returned. `GetSupport` keeps
// the element as it is for those who need the face.
HRESULT ZELJovBendSurfImpl::GetFSurSupport1(ZELISpecObject_var& feature)
{
  feature = ZELMfMakerOf(GetSupport(1).element);
  return feature ? S_OK : E_FAIL;
}

HRESULT ZELJovBendSurfImpl::GetFSurSupport2(ZELISpecObject_var& feature)
{
  feature = ZELMfMakerOf(GetSupport(2).element);
  return feature ? S_OK : E_FAIL;
}

// An orientation of 0 means that there is none and gives E_FAIL; `side` is overwritten with 0 in
// that case.
HRESULT ZELJovBendSurfImpl::GetFirstOrientation(int& side)
{
  side = GetSupport(1).orientation;
  return side ? S_OK : E_FAIL;
}

HRESULT ZELJovBendSurfImpl::GetSecondOrientation(int& side)
{
  side = GetSupport(2).orientation;
  return side ? S_OK : E_FAIL;
}

// The caller has to test the status before using the value, as nothing is preset here.
HRESULT ZELJovBendSurfImpl::GetThickness(double& millimetres)
{
  return ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_BendSurfBendSurf_Thickness, millimetres);
}

// In degrees. `SetOpenAngleFromDirections` of the canonical kinds ends here too.
HRESULT ZELJovBendSurfImpl::SetOpenAngle(const double& degrees)
{
  return OpenAngleOf(this).RecordAngle(degrees);
}

HRESULT ZELJovBendSurfImpl::GetOpenAngle(double& degrees)
{
  return OpenAngleOf(this).GetValue(degrees);
}

HRESULT ZELJovBendSurfImpl::GetOpenAngleParm(ZELISpecObject_var& parameter)
{
  return OpenAngleOf(this).Get(parameter);
}

HRESULT ZELJovBendSurfImpl::GetExtremities(ZELListValZELISpecObject_var& ends)
{
  ZELJovAttributes(this).Get(Keys::GetKeyZELJov_BendSurfBendSurf_Extremities, ends);
  // Nulls go before the count: two ends of which one is null give a list of one and S_OK, two
  // nulls give an empty list and E_FAIL.
  ends.RemoveNulls();
  return ends.Size() ? S_OK : E_FAIL;
}

// A relief keeps its end also when the other one is missing.
HRESULT ZELJovBendSurfImpl::GetSmExtremities(ZELListPtrZELSmExtremity& ends)
{
  // Nulls are left in, unlike in `GetExtremities`: taking out a missing first end would move the
  // second to its place.
  ZELListValZELISpecObject_var features;
  ZELJovAttributes(this).Get(Keys::GetKeyZELJov_BendSurfBendSurf_Extremities, features);
  return ZELJovCreateExtremities(features, ends);
}

// Cleared first, so that a failure leaves no feature of an earlier call with the caller.
HRESULT ZELJovBendSurfImpl::GetBooleanOperator(ZELISpecObject_var& feature)
{
  feature = nullptr;
  const ZELISmLightPrtBooleanOperator_var bend = GetBend();
  return bend ? bend->GetBooleanOperator(feature) : E_FAIL;
}

// The answer comes from the light interface of the same object; a surface without that interface
// answers 0, which cannot be told from one that is not cylindrical.
unsigned char ZELJovBendSurfImpl::GetLightFlag1()
{
  const ZELIJovLightBendSurf_var surface(this);
  return surface ? surface->IsCylindrical() : 0;
}

unsigned char ZELJovBendSurfImpl::GetLightFlag2()
{
  const ZELIJovLightBendSurf_var surface(this);
  return surface ? surface->IsConical() : 0;
}
