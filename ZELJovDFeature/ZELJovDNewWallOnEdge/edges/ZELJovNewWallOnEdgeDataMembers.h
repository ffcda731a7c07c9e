#pragma once
#include "ZELJovDNewWallOnEdge/edges/EdgeFrames.h"
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include <vector>

// What a build reads of a wall on edge before it begins, for one edge. It keeps the frames that it was asked for.
class ZEL_EXPORT ZELJovNewWallOnEdgeDataMembers : public EdgeFrames
{
public:
  virtual ~ZELJovNewWallOnEdgeDataMembers();

  // Reads the feature's values, and those of the edge. What the feature cannot tell stays as it is.
  void Read(const ZELIJovNewWallOnEdge_var& feature, const ZELISpecObject_var& edge);

  HRESULT CreateLimitPlaneFromSelectedEdge(ZELMathAxis&);
  HRESULT CreatePlaneForHeightLimit(ZELMathAxis&);
  HRESULT CreatePlaneForWidthLimit(ZELMathAxis&, int side);
  HRESULT CreateWallShapePlaneFromEdge(ZELMathAxis&);
  unsigned char IsA180DegreWallOnEdge() const { return IsFlat(); }

  void SetLevel(int other) { level = other; }
  void Dump() const;                                       // to the standard output

private:
  ZELMathAxis wallPlane, footPlane, heightPlane, widthPlane1, widthPlane2;
};

// The same for all edges of a feature.
class ZEL_EXPORT ZELJovNewWallOnEdgeGlobalDataMembers
{
public:
  virtual ~ZELJovNewWallOnEdgeGlobalDataMembers() = default;

  // From 1; null outside. It lives until the next update.
  ZELJovNewWallOnEdgeDataMembers* GetEdgeData(int edge);
  HRESULT UpdateData(const ZELIJovNewWallOnEdge_var& feature);

private:
  std::vector<ZELJovNewWallOnEdgeDataMembers> edges{1};
};

// The number of the feature's edge whose line is nearest to a point; 0 without edges.
int FindNearestEdge(const ZELIJovNewWallOnEdge_var& feature, const ZELMathPoint&);

// That of the edge on which a face of the feature's folded shape stands, however far it leans over others.
int FindEdgeUnder(const ZELIJovNewWallOnEdge_var& feature, const ZELBody_var& shape, ZELIn<ZELCell> face);
