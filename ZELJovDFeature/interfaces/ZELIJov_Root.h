#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIJov_Root)

// Marks the features of this module.
class ZEL_EXPORT ZELIJov_Root : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIJov_Root, "9948C2DC-164A-11D6-9F10-0002B31E0DB8") };
