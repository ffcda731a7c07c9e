#pragma once
#include "geometry/ZELCurve.h"
#include "geometry/ZELSurface.h"
#include <TopoDS_Shape.hxx>

class ZELTopData;
ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELCell)
ZEL_DECLARE(ZELVertex)
ZEL_DECLARE(ZELEdge)
ZEL_DECLARE(ZELFace)
ZEL_DECLARE(ZELVolume)
ZEL_DECLARE(ZELWire)

using ZELCellSet = ZELListPtrZELCell;

// A vertex, edge, face or volume. There is one object for it, whatever bodies hold it.
//
// The cell has no orientation of its own; that it gets from the body. Queries append to the lists, each cell once.
class ZEL_EXPORT ZELCell : public ZELGeometry
{
  ZEL_INTERFACE(ZELCell)
public:
  ~ZELCell() override;

  virtual short GetDimension() const = 0;

  HRESULT GetAllCells(ZELListPtrZELCell& borderCells, int dimension) const;

  // A cell of the body gives its cells of one dimension more: both faces of an edge of a solid, the edges at a vertex. Any other
  // cell gives those of its own dimension that contain it, for an edge also those it runs along. When there are none it gives
  // the faces that contain it, for a vertex first the edges. Each domain of the body answers for itself.
  HRESULT GetBoundedCells(ZELIn<ZELBody>, ZELListPtrZELCell&) const;

  // Cells of the body of the same dimension that share a border cell: faces across an edge, edges at a vertex.
  HRESULT GetAdjacentCells(ZELIn<ZELBody>, ZELListPtrZELCell&) const;

  HRESULT GetCommonCells(ZELIn<ZELCell> other, int, short dimension, ZELListPtrZELCell& borderCells) const;

  bool IsIn(ZELIn<ZELBody>) const;

  // The place of a vertex, the middle of an edge, a point inside a face.
  virtual HRESULT GetPoint(ZELMathPoint&) const = 0;
  HRESULT GetBoundingBox(ZELMathBox&) const;
  const ZELMathBox& GetLooseBox() const;                   // at least as large, and kept: most cells are in many results

  const TopoDS_Shape& GetShape() const { return shape; }   // in its own orientation

  // The cells of one dimension less around it, in the kernel's order; a seam is there twice. The cell keeps them.
  const std::vector<ZELKept<ZELCell>>& GetBorder() const;

  // The living cells that found this one in their border, in whatever bodies they are.
  const std::vector<ZELCell*>& GetBounded() const { return bounded; }

protected:
  ZELCell(ZELGeoFactory&, const TopoDS_Shape&);

private:
  void AppendSupports(const ZELBody&, ZELListPtrZELCell&) const;
  void FindBorder(const TopoDS_Shape&) const;

  TopoDS_Shape shape;
  std::vector<ZELCell*> bounded;
  mutable std::vector<ZELKept<ZELCell>> border;            // these are empty until they are asked for
  mutable ZELMathBox looseBox;
};

class ZEL_EXPORT ZELVertex : public ZELCell
{
  ZEL_INTERFACE(ZELVertex)
public:
  ZELVertex(ZELGeoFactory& owner, const TopoDS_Shape& vertex) : ZELCell(owner, vertex) {}

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Vertex; }
  short GetDimension() const override { return 0; }
  HRESULT GetPoint(ZELMathPoint&) const override;
  ZELPoint_var GetPoint() const;

private:
  mutable ZELKept<ZELPoint> point;
};

class ZEL_EXPORT ZELEdge : public ZELCell
{
  ZEL_INTERFACE(ZELEdge)
public:
  ZELEdge(ZELGeoFactory& owner, const TopoDS_Shape& edge) : ZELCell(owner, edge) {}

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Edge; }
  short GetDimension() const override { return 1; }
  HRESULT GetPoint(ZELMathPoint&) const override;

  // In the edge's own sense, that of its curve.
  HRESULT GetVertices(ZELVertex_var& start, ZELVertex_var& end) const { return GetVertices(&start, &end); }
  HRESULT GetVertices(ZELVertex_var* start, ZELVertex_var* end) const;         // either may be left out

  ZELCurve_var GetCurve(short* sense = nullptr) const;     // null for an edge without length; the sense is always 1

  ZELCrvParam GetStartParam() const;
  ZELCrvParam GetEndParam() const;
  ZELCrvParam GetParam(int = 0) const { return GetStartParam(); }              // one definite place on the edge
  ZELCrvParam GetParamOf(ZELIn<ZELVertex>) const;          // of another vertex, where the edge comes nearest

  HRESULT EvalPoint(ZELCrvParam, ZELMathPoint&) const;
  HRESULT EvalTangent(ZELCrvParam, ZELMathVector&, int = 1) const;             // not normalised
  double GetLength() const;

  // How the edge goes on in the other one at their vertex. 2: tangent within the angle, 1: sharp, 0: they do not meet there.
  int GetContinuity(ZELIn<ZELVertex>, ZELIn<ZELEdge> other, double angle) const;

  // The answer has the bit 2 when the faces meet smoothly within the angle, else the bit 1. What stands between selects nothing.
  HRESULT GetSharpness(const ZELTopData&, ZELIn<ZELFace>, ZELIn<ZELFace>, int& answer, void*, void*, bool, bool, void*,
                       double angle) const;

private:
  mutable ZELKept<ZELCurve> curve;
};

class ZEL_EXPORT ZELFace : public ZELCell
{
  ZEL_INTERFACE(ZELFace)
public:
  ZELFace(ZELGeoFactory& owner, const TopoDS_Shape& face) : ZELCell(owner, face) {}

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Face; }
  short GetDimension() const override { return 2; }
  HRESULT GetPoint(ZELMathPoint&) const override;

  ZELSurface_var GetSurface(short* sense = nullptr) const; // the sense is always 1
  HRESULT GetLoops(ZELListPtrZELWire&) const;              // the outer one first; they run with the matter on their left

  HRESULT GetParam(ZELSurParam&) const;                    // inside the face, holes respected
  HRESULT EvalNormal(const ZELSurParam&, ZELMathVector&, int = 1) const;       // unit, the surface's own
  HRESULT GetExactParamBox(ZELSurLimits&) const;

  bool IsInfinite() const;                                 // a face over the whole default limits of its plane

private:
  mutable ZELKept<ZELSurface> surface;
};

class ZEL_EXPORT ZELVolume : public ZELCell
{
  ZEL_INTERFACE(ZELVolume)
public:
  ZELVolume(ZELGeoFactory& owner, const TopoDS_Shape& solid) : ZELCell(owner, solid) {}

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Volume; }
  short GetDimension() const override { return 3; }
  HRESULT GetPoint(ZELMathPoint&) const override;          // the centre of mass
};

// What the operations above put into their arguments, as a new value. The cells are those of a body, a domain or a cell.
template <class Holder> ZELListPtrZELCell CellsOf(const Holder& holder, int dimension)
{
  ZELListPtrZELCell cells;
  holder->GetAllCells(cells, dimension);
  return cells;
}
inline ZELListPtrZELCell CellsAround(const ZELCell& cell, ZELIn<ZELBody> body)            // which it bounds
{
  ZELListPtrZELCell cells;
  cell.GetBoundedCells(body, cells);
  return cells;
}
inline ZELMathPoint PointOf(ZELIn<ZELCell> cell)
{
  ZELMathPoint point;
  cell->GetPoint(point);
  return point;
}

// Old callers ask here for a face's box in the parameters of its surface.
struct ZELTopTools
{
  static HRESULT Get2DExactBoundingBox(ZELIn<ZELFace> face, ZELSurLimits& box) { return face->GetExactParamBox(box); }
};
