#pragma once
#include "document/ZELSpecObject.h"
#include "mechanical/ZELMfScope.h"

ZEL_DECLARE(ZELIMfBRep)

// What a feature has made, and what later ones stand on there, by its place. When other features replace it, all references mean from then
// on what lies there, or what is made from that.
class ZEL_EXPORT PickedPlaces
{
public:
  explicit PickedPlaces(const ZELISpecObject_var& feature);
  void MoveTo(const ZELISpecObject_var& successor) const;  // a reference that finds nothing there stays as it is

private:
  ZELCell* FindCell(const ZELMfScope&, const ZELMathPoint& place, int dimension) const;
  bool IsNew(const ZELMfScope&, ZELIn<ZELCell>) const;

  ZELIContainer_var container;
  int newest = 0;                                          // age of the youngest name that the part had there
  struct Picked
  {
    ZELIMfBRep_var reference;
    int dimension;
    ZELMathPoint place;
  };
  std::vector<Picked> places;
  std::vector<std::pair<ZELMfName*, ZELMathPoint>> made;
};
