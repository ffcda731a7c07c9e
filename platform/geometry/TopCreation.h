#pragma once
#include "geometry/ZELTopOperator.h"

// Operators that make new bodies. Each creation function gives a new operator, the caller's, and null when a needed argument is
// missing.

// A body of one vertex.
ZEL_EXPORT ZELTopOperator* ZELCreateTopVertex(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELPoint>);

// A body of one face, over the limits.
ZEL_EXPORT ZELTopOperator* ZELCreateTopSkin(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELSurface>, const ZELSurLimits&);

// Puts cells into the body: connected faces as shells, edges as wires, single vertices. Without orientations they are turned as
// they fit. The new domains are appended to the list.
ZEL_EXPORT ZELTopOperator* ZELCreateTopCreateDomains(ZELIn<ZELBody>, const ZELListPtrZELCell& cells, const ZELRawCollint& orientations,
                                                     ZELListPtrZELDomain& domains, const ZELTopData&);
ZEL_EXPORT ZELTopOperator* ZELCreateTopCreateDomains(ZELIn<ZELBody>, const ZELListPtrZELCell& cells, const ZELRawCollint& orientations,
                                                     const ZELTopData&);

// Faces inside closed wires, bounded by the wires' own edges. Wires inside another are its holes. The skin has the surface's normal.
ZEL_EXPORT ZELTopOperator* ZELCreateShellFromClosedWire(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> wire, ZELIn<ZELSurface>);
ZEL_EXPORT ZELTopOperator* ZELCreateShellFromClosedWire(ZELIn<ZELGeoFactory>, const ZELTopData&, const ZELListPtrZELBody& wires,
                                                        const ZELListPtrZELSurface&);

// A skin inside the contour that the bodies' edges draw, planar or not.
ZEL_EXPORT ZELTopOperator* ZELCreateTopologicalAutomaticFill(ZELIn<ZELGeoFactory>, const ZELTopData&, const ZELListPtrZELBody& contour,
                                                             int type = 0);

// A wire of one straight edge.
ZEL_EXPORT ZELTopOperator* ZELCreateTopLine(ZELIn<ZELGeoFactory>, const ZELTopData&, const ZELMathPoint& start, const ZELMathPoint& end);

// The same from the line's origin as far to both sides, and exact there however long it is.
ZEL_EXPORT ZELTopOperator* ZELCreateTopLine(ZELIn<ZELGeoFactory>, const ZELTopData&, const ZELMathLine&, double reach);

class ZEL_EXPORT ZELTopExtrude : public ZELTopOperator
{
public:
  using ZELTopOperator::ZELTopOperator;

  // Ends the sweep on a side (0 start, 1 end) at a surface or a body instead of at a length. What stands between selects nothing.
  void SetLimit(int side, int kind, int flag, double offset, ZELIn<ZELGeometry> geometry, ZELIn<ZELBody> body, int = 0, double = 0);
  void SetRelimitationMode(int, int) {}

protected:
  struct Limit
  {
    ZELGeometry_var geometry;
    ZELBody_var body;
    explicit operator bool() const { return geometry || body; }
  };
  Limit limits[2];
};

// A body swept along a direction between two lengths or limits, in any order and of any sign. A swept skin has the normal
// direction x tangent, as its wire runs.
class ZEL_EXPORT ZELTopPrism : public ZELTopExtrude
{
public:
  ZELTopPrism(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> profile, const ZELMathDirection&, double start, double end);

protected:
  int RunOperator() override;

private:
  bool SweepUpwards(int lowSide);                          // from this side to the other; false when nothing lies between them

  ZELBody_var profile;
  ZELMathDirection direction;
  double start, end;
};

ZEL_EXPORT ZELTopPrism* ZELCreateTopPrism(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> profile, const ZELMathDirection&,
                                          double start, double end);

// A moved copy of a body.
class ZEL_EXPORT ZELDynTransformation : public ZELTopOperator
{
public:
  ZELDynTransformation(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody>);
  void SetTransformation(const ZELMathTransformation& other) { transformation = other; }

protected:
  int RunOperator() override;

private:
  ZELBody_var body;
  ZELMathTransformation transformation;
};

ZEL_EXPORT ZELDynTransformation* ZELCreateDynTransformation(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody>);
