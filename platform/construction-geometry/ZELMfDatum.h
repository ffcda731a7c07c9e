/*
 * Stores its curves once, on construction, and adds no Compute of its own.
 */
#pragma once
#include "sketcher/ZELConstructionFeature.h"

// Fixed curves.
class ZELMfDatum : public ZELConstructionFeature
{
public:
  ZELMfDatum(const ZELIContainer_var& container, const TopoDS_Shape& curves) : ZELConstructionFeature(container, "ZELMfDatum")
  {
    Store(curves);
  }
};
