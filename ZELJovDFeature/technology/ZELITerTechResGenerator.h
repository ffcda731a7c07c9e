#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELITerTechResGenerator)

// Makes results for manufacturing out of processes. The application does all of it; its name is known here, so that features answer it.
class ZEL_EXPORT ZELITerTechResGenerator : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELITerTechResGenerator, "7186665C-7F5E-4FF1-AD15-0DF6A9449592")
};
