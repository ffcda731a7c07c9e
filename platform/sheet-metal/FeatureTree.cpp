/*
 * Climbs the fathers of an object to its sheet metal feature, and finds its part through its
 * mechanical interface.
 */
#include "sheet-metal/FeatureTree.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "sheet-metal/BaseComponent.h"

ZELISpecObject_var SheetMetalFeatureOf(const ZELISpecObject_var& object)
{
  ZELISpecObject_var feature = object;
  while (feature && !ZELISHMBaseComponent_var(feature)) feature = feature->GetFather();
  return feature;
}

ZELISpecObject_var PartOf(const ZELISpecObject_var& object)
{
  // An object outside any container is not asked for its part.
  const bool isInPart = object && object->GetFeatContainer();
  return isInPart ? ZELIMechanicalFeature_var(object)->GetPart() : nullptr;
}
