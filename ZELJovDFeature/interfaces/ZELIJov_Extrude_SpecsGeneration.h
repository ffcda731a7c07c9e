#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIJov_Extrude_SpecsGeneration)
ZEL_DECLARE(ZELISpecObject)
class ZELJov_Extrude_Data;
class ZELJov_Extrude_Feature_Provider;
class ZELJov_Extrude_Sketch;

// Walls and bends answer this: through it an extrude gives those that it generates their inputs.
class ZEL_EXPORT ZELIJov_Extrude_SpecsGeneration : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJov_Extrude_SpecsGeneration, "2E9CFD30-E0C9-45D3-8082-A792AE9C0549")
public:
  // For the piece of the profile on which the new feature lies.
  virtual HRESULT CreateSpecifications(const ZELJov_Extrude_Data* extrude, ZELJov_Extrude_Sketch* profile,
                                       ZELJov_Extrude_Feature_Provider* piece) { return E_NOTIMPL; }

  // The feature finds its piece again. 1 when the profile no longer has it.
  virtual HRESULT UpdateSpecifications(const ZELJov_Extrude_Data* extrude, ZELJov_Extrude_Sketch* profile) { return E_NOTIMPL; }

  // The object that holds the surface of the feature.
  virtual HRESULT GetFaceStorageFeature(const ZELJov_Extrude_Data* extrude, ZELISpecObject_var& storage) { return E_NOTIMPL; }
};
