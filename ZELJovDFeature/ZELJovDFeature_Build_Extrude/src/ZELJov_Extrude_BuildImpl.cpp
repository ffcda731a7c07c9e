#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/GenerativeBuild.h"

// Builds the generated walls and bends, once they have their inputs.
class ZELJov_Extrude_BuildImpl : public ZELSHM_NewGenerative_BuildImpl {};

ZEL_DIRECT(ZELIBuild, ZELJov_Extrude_BuildImpl, "ZELJov_Extrude")

// They build their flat state themselves.
class ZELJov_Extrude_ExtensionFP_BuildImpl : public virtual ZELIBuild
{
public:
  HRESULT Build() override { return S_OK; }
};

ZEL_FORWARDING(ZELIBuild, ZELJov_Extrude_ExtensionFP_BuildImpl, "ZELJov_Extrude_ExtFP")
