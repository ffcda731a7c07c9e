#pragma once
#include "geometry/ZELDomain.h"
#include <TopTools_ListOfShape.hxx>
#include <memory>
#include <unordered_set>
#include <vector>

// The faces of solids away from the place where they are worked on. A large part has thousands, so they are only gone through for who
// asks for them.
class ZEL_EXPORT FarFaces
{
public:
  void Append(const FarFaces&);
  void Append(const ZELDomain& solid);
  TopTools_ListOfShape Take(const ZELMathBox&);            // out of these, the ones that meet the box

  template <class Visit> void VisitAll(const Visit&) const;
  TopTools_ListOfShape GetAll() const;
  int Count() const;
  bool IsClosedBy(const TopTools_ListOfShape& connected) const;                // whether they make one closed border with these

private:
  struct Solid
  {
    ZELDomain_var domain;
    std::shared_ptr<const std::unordered_set<const ZELCell*>> taken;
  };

  std::vector<Solid> solids;
};

// The border of solids: the faces around the place where they are worked on, and those further away.
struct ZEL_EXPORT LocalBorder
{
  static LocalBorder Of(const ZELDomain& solid, const ZELMathBox& place);
  static LocalBorder Of(const TopoDS_Shape& smallSolids);  // all faces are near
  TopTools_ListOfShape Widen(const ZELMathBox&);           // the place; gives the faces that come near by it
  TopoDS_Shape MakeSolids() const;                         // a compound

  ZELMathBox place;                                        // all faces that meet it are near
  TopTools_ListOfShape near;
  FarFaces far;
};
