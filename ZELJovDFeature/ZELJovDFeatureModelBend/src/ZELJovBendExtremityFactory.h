#pragma once
#include "sheet-metal/FeatureFactory.h"

// Makes the ends of bends, which belong to the bend or to another feature that has some.
class ZELJovBendExtremityFactory : public ZELSHM_ForAllFactory
{
public:
  // The part's sheet-metal parameters, which new ends follow when the defaults are used.
  ZELJovBendExtremityFactory(const ZELISpecObject_var& partParameters, const ZELIContainer_var& features, unsigned char defaults) :
    parameters(partParameters), container(features), useDefaults(defaults) {}

  HRESULT CreateBendExtremity(const ZELISpecObject_var& father, ZELISpecObject_var& extremity);

private:
  HRESULT Init(const ZELISpecObject_var& extremity) const;

  const ZELISpecObject_var parameters;
  const ZELIContainer_var container;
  const unsigned char useDefaults;
};
