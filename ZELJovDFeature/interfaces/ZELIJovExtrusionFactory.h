#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIJovExtrusionFactory)

// Creates extrusions after others; a part's feature container answers it. The parameters feature is the part's sheet-metal parameters, or
// the part. With `insert` the extrusion stands in the part and is filled. The result is null when it cannot be made, and then nothing is
// left behind.
class ZEL_EXPORT ZELIJovExtrusionFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovExtrusionFactory)
public:
  // With the limits, the side of the material and the bends of the template, on another profile.
  virtual ZELISpecObject_var CreateExtrusion(const ZELISpecObject_var& parameters, const ZELISpecObject_var& model,
                                             ZELISpecObject_var profile, bool insert) { return {}; }

  virtual ZELISpecObject_var CreateExtrusionFromParameters(const ZELISpecObject_var& parameters, bool insert) { return {}; }
};
