/*
 * Builds a stamping parameter set from its catalogue start-up and appends it to the part, so that
 * tests can look up standards for stamps.
 */
#pragma once
#include "sheet-metal/PartParameters.h"
#include <gtest/gtest.h>

// The part's set of standards for stamps, as the module makes it.
inline ZELISpecObject_var AddStampingSet(const ZELISpecObject_var& part)
{
  struct Factory : ZELSmStampingParametersFactory
  {
    using ZELSmStampingParametersFactory::ZELSmStampingParametersFactory;
    // The base class leaves the choice of start-up to this override, which
    // CreateStampingPropertiesParameters relies on for the object it fills.
    ZELISpecObject_var InstanciateParametersStartUp(ZELISpecObject_var) override
    {
      return InstanciateSHMMiniStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_StampingParameters", container);
    }
  };
  ZELISpecObject_var set;
  EXPECT_EQ(Factory(part->GetFeatContainer()).CreateStampingPropertiesParameters(set, 1), S_OK);
  EXPECT_EQ(ZELISHMPartRequest_var(part)->AppendParameterSet(set), S_OK);
  return set;
}
