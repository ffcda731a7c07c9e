#include "document/ZELIBuild.h"
#include "object-modeler/ZELRegistration.h"

// A rolled wall is built by its folded and its flat extension.
class ZELJov_RolledWall_BuildImpl : public virtual ZELIBuild
{
public:
  HRESULT Build() override { return S_OK; }
};

ZEL_DIRECT(ZELIBuild, ZELJov_RolledWall_BuildImpl, "ZELJov_RolledWall")
