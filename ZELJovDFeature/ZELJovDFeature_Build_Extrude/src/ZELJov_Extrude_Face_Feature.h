#pragma once
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Data.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Feature_Provider.h"

// The surface on which a generated feature lies. An object below the feature keeps it, named after the profile and the limits.
class ZELJov_Extrude_Face_Feature
{
public:
  // Stores the surface of the piece, unless the same is there already: then nothing has to be built again.
  HRESULT CreateFace(const ZELJov_Extrude_Data&, ZELJov_Extrude_Feature_Provider& piece, const ZELISpecObject_var& generated,
                     ZELISpecObject_var& storage) const;
};
