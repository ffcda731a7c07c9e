#pragma once
#include "geometry/ZELBody.h"
#include <functional>

ZEL_DECLARE(ZELSoftwareConfiguration)

// Finds the way from the joint of an extrusion and its part to both of them. The folded shape of an extrusion holds its skin as shells, and
// as wires the edges of the part along which they were joined.
class ZELJovBodyCellMatcher
{
public:
  // Without a factory it is that of the body that is split.
  ZELJovBodyCellMatcher(ZELSoftwareConfiguration*, const ZELGeoFactory_var&);
  virtual ~ZELJovBodyCellMatcher() = default;

  // Two new bodies, the caller's. The wires stay null when there are none.
  HRESULT SplitShellsAndWires(const ZELBody_var& body, ZELBody_var& shells, ZELBody_var& wires);

  // For each edge of the wires its edge in the thick body. The faces on its two sides come once each: a skin face, then a narrow one. For
  // each of the first faces there are the edge and the face of the skin beside the wire, half the thickness away. All lists are
  // appended to.
  HRESULT MatchProfileCells(const ZELBody_var& wires, const ZELBody_var& thickBody, const ZELBody_var& skin, ZELListPtrZELCell& thickEdges,
                            ZELListPtrZELCell& firstFaces, ZELListPtrZELCell& secondFaces, ZELListPtrZELCell& skinEdges,
                            ZELListPtrZELCell& skinFaces);

  double thickness = 0;

private:
  ZELCell* FindInPart(const ZELEdge& joint, const ZELBody_var& thickBody) const;
  ZELCell* FindOnSkin(const ZELEdge& joint, const ZELBody_var& thickBody, const ZELFace_var& face, const ZELBody_var& skin) const;
  ZELCell* FindBeside(const ZELEdge& joint, const ZELListPtrZELCell& edges,
                      const std::function<ZELMathPoint(const ZELMathPoint&)>& move) const;

  ZELGeoFactory_var geoFactory;
  ZELSoftwareConfiguration* configuration;
};
