// A bend end has no geometry of its own: the bend is shaped by it.
#include "document/ZELIBuild.h"
#include "object-modeler/ZELRegistration.h"

class ZELJovBendExtremityBuildImpl : public virtual ZELIBuild
{
public:
  HRESULT Build() override { return S_OK; }
};
class ZELJovBendExtremityExtensionFDBuildImpl : public ZELJovBendExtremityBuildImpl {};
class ZELJovBendExtremityExtensionFPBuildImpl : public ZELJovBendExtremityBuildImpl {};

ZEL_DIRECT(ZELIBuild, ZELJovBendExtremityBuildImpl, "ZELJov_BendExtremity")
ZEL_DIRECT(ZELIBuild, ZELJovBendExtremityExtensionFDBuildImpl, "ZELJov_BendExtremity_ExtFD")
ZEL_DIRECT(ZELIBuild, ZELJovBendExtremityExtensionFPBuildImpl, "ZELJov_BendExtremity_ExtFP")
