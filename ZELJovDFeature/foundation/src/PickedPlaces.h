#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELMath.h"

ZEL_DECLARE(ZELIMfBRep)

// The faces, edges and corners of a feature that later ones stand on, by their places. When other features replace it, the references mean
// from then on what lies there.
class ZEL_EXPORT PickedPlaces
{
public:
  explicit PickedPlaces(const ZELISpecObject_var& feature);
  void MoveTo(const ZELISpecObject_var& successor) const;  // a reference that finds nothing there stays as it is

private:
  std::vector<std::pair<ZELIMfBRep_var, ZELMathPoint>> places;
};
