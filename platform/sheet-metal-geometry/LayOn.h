#pragma once
#include "geometry/ZELTopOperator.h"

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
  // the oriented normal 1 is left of the edge.
  void GetLyingOnEdges(ZELListPtrZELCell& edges, ZELRawCollint& sides, bool keepSides) const;

protected:
  int RunOperator() override;

private:
  bool LiesOnSupport(const ZELCell& edge) const;

  ZELBody_var shape, support;
  ZELListPtrZELCell edges, coveredFaces, lyingEdges;
  ZELRawCollint lyingSides;
};

ZEL_EXPORT ZELSmMerge* ZELSmCreateMerge(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> shape, ZELIn<ZELBody> support,
                                        const ZELListPtrZELCell& edges, bool = true);
