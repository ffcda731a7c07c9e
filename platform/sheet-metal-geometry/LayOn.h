#pragma once
#include "geometry/ZELTopOperator.h"
#include "sheet-metal-geometry/CuttingEdge.h"

// Lays a shape on a support: cuts the shape's edges where they enter and leave the support. The support itself does not change, and
// none of its faces comes into the result.
class ZEL_EXPORT ZELSmMerge : public ZELTopOperator
{
public:
  // Only the given edges of the shape count; without any, all of them.
  ZELSmMerge(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> shape, ZELIn<ZELBody> support, const ZELListPtrZELCell& edges);

  void SetCoveredFaces(const ZELListPtrZELCell& faces) { coveredFaces = faces; }         // only these faces of the support count
  void SetCheckMappingMode() {}

  // Appends the edges that lie on the support and for each its side: where the shape is, or with true where it is not. Seen against
  // the oriented normal 1 is left of the edge; 0 for an edge of a wire.
  void GetLyingOnEdges(ZELListPtrZELCell& edges, ZELRawCollint& sides, bool keepSides) const;

protected:
  ZELSmMerge(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData) : ZELTopOperator(factory, topData) {}

  int RunOperator() override;

  ZELBody_var shape, support;
  ZELListPtrZELCell edges, coveredFaces, lyingEdges;

private:
  bool LiesOnSupport(const ZELCell& edge) const;

  ZELRawCollint lyingSides;
};

ZEL_EXPORT ZELSmMerge* ZELSmCreateMerge(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> shape, ZELIn<ZELBody> support,
                                        const ZELListPtrZELCell& edges, bool = true);

// The same function with other words.
class ZEL_EXPORT ZELSHMLyingOnOperator : public ZELSmMerge
{
public:
  ZELSHMLyingOnOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData) : ZELSmMerge(factory, topData) {}

  void SetBody(ZELIn<ZELBody> laid) { shape = ZELBody_var(laid.Get()); }
  void SetSupport(ZELIn<ZELBody> under) { support = ZELBody_var(under.Get()); }
  void SetEdges(const ZELListPtrZELCell& wanted) { edges = wanted; }
};

// Lays the shape along edges that cut the support; they keep their sides and shells.
class ZEL_EXPORT ZELSHMCuttingEdgeLyingOnOperator : public ZELSHMLyingOnOperator
{
public:
  using ZELSHMLyingOnOperator::ZELSHMLyingOnOperator;

  void SetLyingOnEdges(const ZELListPtrZELSmLyingOnEdge&);
  void GetCuttingEdges(ZELListPtrZELSmCuttingEdge&) const; // new records, the caller's

private:
  ZELListPtrZELSmLyingOnEdge given;
};
