#pragma once
#include "geometry/ZELDomain.h"
#include <TopTools_ListOfShape.hxx>

// The border of solids: the faces around the place where they are worked on, and those further away.
struct ZEL_EXPORT LocalBorder
{
  static LocalBorder Of(const ZELDomain& solid, const ZELMathBox& place);
  static LocalBorder Of(const TopoDS_Shape& smallSolids);  // all faces are near
  void Widen(const ZELMathBox&);                           // the place
  TopoDS_Shape MakeSolids() const;                         // a compound

  ZELMathBox place;                                        // all faces that meet it are near
  TopTools_ListOfShape near, far;
};
