#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/FeatureDescription.h"

class ZELJovRolledWallBaseFeatureForSurfacicFlangeImpl : public ZELSmBaseFeatureForSurfacicFlangeAdpt {};
ZEL_DIRECT(ZELISmBaseFeatureForSurfacicFlange, ZELJovRolledWallBaseFeatureForSurfacicFlangeImpl, "ZELJov_RolledWall")
