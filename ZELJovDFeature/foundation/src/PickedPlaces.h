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
  bool CanMoveTo(const ZELListValZELISpecObject_var& successors) const;        // not when a wall loses its edge because sheets touch there
  void MoveTo(const ZELListValZELISpecObject_var& successors) const;           // a reference that finds nothing there stays as it is

private:
  ZELIContainer_var container;
  struct Picked
  {
    ZELIMfBRep_var reference;
    int dimension;
    ZELMathPoint place;
    ZELMathVector along;                                   // an edge, from its start
    bool carriesUser;                                      // false for a wall that cannot stand there anyway
  };
  std::vector<Picked> places;
  std::vector<std::pair<ZELMfName*, ZELMathPoint>> made;
};
