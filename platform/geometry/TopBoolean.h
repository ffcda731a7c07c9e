#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELTopOperator.h"
#include <TopTools_MapOfShape.hxx>

class BRepTools_History;

// Operators that cut bodies with each other or join them. Each creation function gives a new operator, the caller's, and null
// when a body is missing. All find points closer than the resolution to be the same.

// Where two bodies meet: wires, else vertices. Where skins cross, the wire runs along normal B x normal A; in one plane it runs
// as the border of A. It shares no edge with them.
class ZEL_EXPORT ZELHybIntersect : public ZELTopOperator
{
public:
  ZELHybIntersect(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> a, ZELIn<ZELBody> b);

protected:
  int RunOperator() override;

private:
  ZELBody_var a, b;
};

ZEL_EXPORT ZELHybIntersect* ZELCreateTopIntersect(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> a,
                                                  ZELIn<ZELBody> b);

// Which part of a skin stays when a wire splits it: left and right of the wire, seen against the skin's normal.
namespace ZELSplitSide {
inline constexpr int Left = 1, Right = 4;
}

// With extrapolation 1 the tool's ends go on along their tangents until they leave the skin.
ZEL_EXPORT ZELTopOperator* ZELCreateTopSplitShell(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> skin,
                                                  ZELIn<ZELBody> tool, int side, int extrapolation);

// The part of a wire that lies on a support. On a single face, as a construction plane has, a wire away from it is projected.
class ZEL_EXPORT ZELHybProject : public ZELTopOperator
{
public:
  ZELHybProject(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> wire, ZELIn<ZELBody> support);

  // Only these faces of the support count.
  void SetCoveredFaces(const ZELListPtrZELCell& faces) { coveredFaces = faces; }

protected:
  int RunOperator() override;

private:
  TopTools_ListOfShape GetFacesNear(const TopoDS_Shape&) const;

  ZELBody_var wire, support;
  ZELListPtrZELCell coveredFaces;
};

ZEL_EXPORT ZELHybProject* ZELCreateTopPoseSur(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> wire,
                                              ZELIn<ZELBody> support);

// Wires and vertices projected on a support along a direction.
ZEL_EXPORT ZELTopOperator* ZELCreateTopProject(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> body,
                                               ZELIn<ZELBody> support, const ZELMathDirection&);

// One body of several, in which coincident borders are shared.
class ZEL_EXPORT ZELHybAssemble : public ZELTopOperator
{
public:
  ZELHybAssemble(ZELIn<ZELGeoFactory>, const ZELTopData&, const ZELListPtrZELBody& bodies);

  // Of these edges, and between two of these faces, one within a single surface disappears, and its faces become one.
  void SetCellsToMerge(const ZELListPtrZELCell& cells) { cellsToMerge = cells; }

protected:
  int RunOperator() override;

private:
  TopoDS_Shape Merge(const TopoDS_Shape& assembled, BRepTools_History& joining, HistoryRecorder&) const;

  ZELList<ZELBody_var> bodies;
  ZELListPtrZELCell cellsToMerge;
};

ZEL_EXPORT ZELHybAssemble* ZELCreateTopAssemble(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                const ZELListPtrZELBody& bodies);

// The wire opened at the points, or a shell whose border edges are cut there.
ZEL_EXPORT ZELTopOperator* ZELCreateTopDisconnectWire(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                      ZELIn<ZELBody> wire, ZELIn<ZELBody> points);
ZEL_EXPORT ZELTopOperator* ZELCreateTopDisconnectShell(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                       ZELIn<ZELBody> shell, ZELIn<ZELBody> points);

// Merges cells inside a body, in place: edges of one line or circle, or faces of one surface.
class ZEL_EXPORT ZELSimplifyOperator : public ZELTopOperator
{
public:
  using ZELTopOperator::ZELTopOperator;

  void SetBody(ZELIn<ZELBody> simplified, ZELIn<ZELDomain> = nullptr) { body = ZELBody_var(simplified.Get()); }
  void SetCells(ZELCellSet* set) { cells = set; }          // the caller's; without it all cells may merge
  void SetMode(int dimension) { mode = dimension; }        // 1 edges, 2 faces

protected:
  int RunOperator() override;

private:
  TopTools_MapOfShape GetKept() const;

  ZELBody_var body;
  ZELCellSet* cells = nullptr;
  int mode = 2;
};
