#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/GenerativeBuild.h"

// Builds the generated wall and bend, once they are in their place.
class ZELJov_WallOnEdge_BuildImpl : public ZELSHM_NewGenerative_BuildImpl {};

ZEL_DIRECT(ZELIBuild, ZELJov_WallOnEdge_BuildImpl, "ZELJov_WallOnEdge")

// The generated features build their flat state themselves.
class ZELJov_WallOnEdge_ExtensionFP_BuildImpl : public virtual ZELIBuild
{
public:
  HRESULT Build() override { return S_OK; }
};

ZEL_DIRECT(ZELIBuild, ZELJov_WallOnEdge_ExtensionFP_BuildImpl, "ZELJov_WallOnEdge_ExtFP_Nom_STUP")
