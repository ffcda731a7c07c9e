// What happens when the library is loaded, in this order; the object modeler runs the registration lines of the other files later.
#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "foundation/src/ZELJovDFeatureModification.h"
#include "foundation/src/ZELJov_KeepSideAttribute.h"
#include "object-modeler/ZELRegistration.h"

ZEL_MODULE(ZELJovDFeature)

ZELHVTAttrId ZELJov_KeepSideAttribute::_UAID;
short ZELJov_KeepSideAttribute::level = ZELJov_KeepSideAttribute::Register();

const ZELSoftwareModification ZELJovDFeatureModification(ZELUuid::FromText("3F197F42-389B-4A32-9785-38750ACBC6C0"), 1);

ZELHVTAttrId ZELJovExtrusionPositioningAttribute::_UAID;
short ZELJovExtrusionPositioningAttribute::registered = ZELJovExtrusionPositioningAttribute::ZELHVTAttrIdSecureInit();

extern "C" ZEL_EXPORT int ZELJovDFeature_InternalMarker()
{
  return 1;
}
