/*
 * Gives objects registered under "SHM_NewRoot" a shape for scripts, whose name is the object's
 * alias.
 */
#include "automation/MORVAShapes.h"
#include "document/ZELSpecAlias.h"
#include "object-modeler/ZELRegistration.h"

namespace {

class Shape : public virtual MORVAShape
{
public:
  HRESULT get_Name(ZELUnicodeString& name) override { return ZELIAlias_var(this)->GetAlias(name); }
};

}

ZEL_DIRECT(MORVAShape, Shape, "SHM_NewRoot")
