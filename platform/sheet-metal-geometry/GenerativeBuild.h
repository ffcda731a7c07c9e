#pragma once
#include "document/ZELIBuild.h"

// Builds what a feature has generated, in order. One that fails does not keep the others from being built; the feature fails with the
// first error.
class ZEL_EXPORT ZELSHM_NewGenerative_BuildImpl : public virtual ZELIBuild
{
public:
  HRESULT Build() override;
};
