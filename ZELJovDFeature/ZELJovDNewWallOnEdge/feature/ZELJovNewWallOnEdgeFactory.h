#pragma once
#include "sheet-metal/FeatureFactory.h"

// Creates walls on several edges, with all their parameters. A company can preset the values.
class ZELJovNewWallOnEdgeFactory : public ZELSHM_ForAllFactory
{
public:
  // The part's sheet-metal parameters, and the container that holds its features.
  ZELJovNewWallOnEdgeFactory(const ZELISpecObject_var& partParameters, const ZELIContainer_var& features) :
    parameters(partParameters), container(features) {}

  HRESULT CreateNewWallOnEdge(ZELISpecObject_var& wall);
  HRESULT CreateLitterals(const ZELISpecObject_var& wall); // once it stands in the part

private:
  HRESULT CreateExtremities(const ZELISpecObject_var& wall);

  ZELISpecObject_var parameters;
  ZELIContainer_var container;
};
