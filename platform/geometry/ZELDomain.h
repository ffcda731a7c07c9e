#pragma once
#include "geometry/ZELCell.h"

class DomainIndex;
ZEL_DECLARE(ZELDomain)
ZEL_DECLARE(ZELLump)
ZEL_DECLARE(ZELShell)
ZEL_DECLARE(ZELVertexInVolume)

// A connected part of a body: cells in order, each with an orientation. Several bodies may hold the same domain; then it can no
// longer be changed.
//
// A face's own normal times its orientation points into the matter.
class ZEL_EXPORT ZELDomain : public ZELGeometry
{
  ZEL_INTERFACE(ZELDomain)
public:
  ~ZELDomain() override;

  virtual short GetDimension() const = 0;                  // of the cells that it lists

  // The faces of a shell or solid, the edges of a wire in running order, a vertex; counted from 1.
  int GetNumberOfCells() const;
  ZELCell_var GetCell(int position, short& orientation) const;
  ZELCell_var GetCell(int position) const;
  int GetPosition(ZELIn<ZELCell>) const;                   // 0 when absent

  // With the border cells. -1: all, the highest dimension first.
  HRESULT GetAllCells(ZELListPtrZELCell&, int dimension = -1) const;
  bool IsCellIn(ZELIn<ZELCell>) const;

  // 1 or -1; of a border cell as in the first cell that it bounds. It stays when the cell is not there.
  HRESULT GetOrientation(ZELIn<ZELCell>, short& orientation) const;

  // These fail for a solid, and while more than one body holds the domain.
  HRESULT AddCell(ZELIn<ZELCell>, int orientation = 1);
  HRESULT InsertCell(int position, ZELIn<ZELCell>, int orientation);
  HRESULT InvertOrientation();                             // a wire then runs backwards

  const TopoDS_Shape& GetShape() const;                    // null while the domain is empty
  const DomainIndex& GetIndex() const;                     // read it at once: a domain that rests gives it up

  // Each result has new domains for what changed, most of them never looked at again. Those that some features did not use rest:
  // they give up what they can find again, and so do their attributes.
  void Use() const;

protected:
  explicit ZELDomain(ZELGeoFactory&);

private:
  friend class DomainIndex;
  friend class ZELGeoFactory;

  static constexpr int kRests = 8;                         // a feature asks several earlier results

  struct Member
  {
    ZELKept<ZELCell> cell;                                 // which keeps its border
    short orientation;
  };

  bool CanChange() const;
  void Changed();
  void Refresh() const;                                    // after changes
  void Rebuild();
  void Take(const TopoDS_Shape&);
  bool MayRest();                                          // asked after each feature
  short OrientationOf(const TopoDS_Shape&) const;
  TopoDS_Shape ShapeOf(const ZELCell&) const;              // as it comes first

  TopoDS_Shape shape;                                      // null after a change
  std::vector<Member> members;                             // what the domain lists
  ZELKept<ZELCell> volume;                                 // of a solid
  mutable std::unique_ptr<DomainIndex> index;
  mutable int featuresSinceUse = kRests;
};

class ZEL_EXPORT ZELWire : public ZELDomain
{
  ZEL_INTERFACE(ZELWire)
public:
  using ZELDomain::ZELDomain;

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Wire; }
  short GetDimension() const override { return 1; }

  bool IsClosed() const;
  int GetNumberOfEdges() const { return GetNumberOfCells(); }
  ZELEdge_var GetEdge(int position) const { return GetCell(position); }

  // Both tangents run along the wire. A closed wire gives its start twice.
  HRESULT GetExtremities(ZELVertex_var& first, ZELVertex_var& last, ZELMathVector* atFirst = nullptr,
                         ZELMathVector* atLast = nullptr) const;
  HRESULT GetExtremity(int end, ZELVertex_var&, ZELEdge_var&, ZELMathVector& tangent) const;         // 0: start, 1: end
};

class ZEL_EXPORT ZELShell : public ZELDomain
{
  ZEL_INTERFACE(ZELShell)
public:
  using ZELDomain::ZELDomain;

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Shell; }
  short GetDimension() const override { return 2; }
};

// A solid. Its faces are looked up as those of any shell.
class ZEL_EXPORT ZELLump : public ZELShell
{
  ZEL_INTERFACE(ZELLump)
public:
  using ZELShell::ZELShell;
};

// A vertex that stands alone.
class ZEL_EXPORT ZELVertexInVolume : public ZELDomain
{
  ZEL_INTERFACE(ZELVertexInVolume)
public:
  using ZELDomain::ZELDomain;

  short GetDimension() const override { return 0; }
};
