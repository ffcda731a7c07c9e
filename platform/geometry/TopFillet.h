#pragma once
#include "geometry/BendCylinder.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELTopOperator.h"

ZEL_DECLARE(ZELDynFilletRadius)
ZEL_DECLARE(ZELDynEdgeFilletRibbon)

// The radius of a ribbon; a cell and parameters on it select nothing.
class ZEL_EXPORT ZELDynFilletRadius
{
public:
  explicit ZELDynFilletRadius(double value, ZELIn<ZELCell> = nullptr, double* = nullptr, double* = nullptr) : radius(value) {}
  double GetRadius() const { return radius; }

private:
  double radius;
};

// Edges rounded with one radius, the first of the list. Propagation, limits and crossing select nothing.
class ZEL_EXPORT ZELDynEdgeFilletRibbon
{
public:
  ZELDynEdgeFilletRibbon(const ZELListPtrZELEdge& ribbonEdges, const ZELListPtrZELDynFilletRadius& radii, int propagation = 1,
                         const ZELListPtrZELCell& limits = {}, int crossing = 0);

  const ZELListPtrZELEdge& GetEdges() const { return edges; }
  double GetRadius() const { return radius; }

private:
  ZELListPtrZELEdge edges;
  double radius = 0;
};

// A skin with rounded edges. The journal leads from the two faces at an edge to the face that rounds it.
class ZEL_EXPORT ZELDynFillet : public ZELTopOperator
{
public:
  ZELDynFillet(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> skin);
  void Append(const ZELDynEdgeFilletRibbon* ribbon);       // only read here

protected:
  int RunOperator() override;

private:
  struct RoundedEdge
  {
    ZELEdge* edge;
    double radius;
  };

  ZELBody_var skin;
  std::vector<RoundedEdge> roundedEdges;
};

ZEL_EXPORT ZELDynFillet* ZELCreateDynFillet(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> skin);
