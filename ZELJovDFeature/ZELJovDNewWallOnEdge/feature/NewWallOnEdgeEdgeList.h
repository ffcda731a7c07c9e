#pragma once
#include "document/ZELSpecObject.h"

// The edges of a wall, each with the sign that says whether its limits are exchanged, so that they stay together. Edges that no longer
// exist are left out. A feature on a single edge keeps only the last one.
class NewWallOnEdgeEdgeList
{
public:
  struct Place
  {
    ZELISpecObject_var edge;
    int sign;
  };

  explicit NewWallOnEdgeEdgeList(const ZELBaseUnknown* feature);
  HRESULT Store() const;                                   // what stands on a wall goes along to its new edge

  Place* Find(const ZELISpecObject_var& edge);             // also by another reference to it; null when it is not there
  Place* At(int position);                                 // from 1; null outside

  std::vector<Place> places;
  int commonSign;                                          // of all edges that have none of their own

private:
  const ZELBaseUnknown* feature;
  bool isSingle;
};
