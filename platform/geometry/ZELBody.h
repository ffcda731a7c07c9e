#pragma once
#include "geometry/ZELCell.h"
#include <TopTools_IndexedMapOfShape.hxx>

class DomainIndex;
class ZELSmartBodyDuplicator;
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
  HRESULT RemoveCell(ZELIn<ZELCell>);
  HRESULT InvertOrientation();                             // a wire then runs backwards

  const TopoDS_Shape& GetShape() const;
  const DomainIndex& GetIndex() const;

protected:
  explicit ZELDomain(ZELGeoFactory&, const TopoDS_Shape& = {});

private:
  friend class ZELBody;

  struct Member
  {
    ZELCell* cell;
    short orientation;
  };

  bool CanChange() const;
  void Refresh() const;                                    // after a change
  virtual TopoDS_Shape Build() const = 0;

  mutable TopoDS_Shape shape;
  mutable TopTools_IndexedMapOfShape shapes;               // the cells as the domain orients them, each with its object
  mutable std::vector<ZELCell*> cells;
  mutable std::unique_ptr<DomainIndex> index;
  std::vector<Member> members;
};

class ZEL_EXPORT ZELWire : public ZELDomain
{
  ZEL_INTERFACE(ZELWire)
public:
  explicit ZELWire(ZELGeoFactory& owner, const TopoDS_Shape& wire = {}) : ZELDomain(owner, wire) {}

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Wire; }
  short GetDimension() const override { return 1; }

  bool IsClosed() const;
  int GetNumberOfEdges() const { return GetNumberOfCells(); }
  ZELEdge_var GetEdge(int position) const { return GetCell(position); }

  // Both tangents run along the wire. A closed wire gives its start twice.
  HRESULT GetExtremities(ZELVertex_var& first, ZELVertex_var& last, ZELMathVector* atFirst = nullptr,
                         ZELMathVector* atLast = nullptr) const;
  HRESULT GetExtremity(int end, ZELVertex_var&, ZELEdge_var&, ZELMathVector& tangent) const;         // 0: start, 1: end

private:
  TopoDS_Shape Build() const override;
};

class ZEL_EXPORT ZELShell : public ZELDomain
{
  ZEL_INTERFACE(ZELShell)
public:
  explicit ZELShell(ZELGeoFactory& owner, const TopoDS_Shape& shell = {}) : ZELDomain(owner, shell) {}

  bool IsATypeOf(unsigned code) const override { return code == ZELGeometryType::Shell; }
  short GetDimension() const override { return 2; }

private:
  TopoDS_Shape Build() const override;
};

// A solid. Its border is looked up like any shell.
class ZEL_EXPORT ZELLump : public ZELShell
{
  ZEL_INTERFACE(ZELLump)
public:
  ZELLump(ZELGeoFactory& owner, const TopoDS_Shape& solid) : ZELShell(owner, solid) {}

  ZELVolume_var GetVolume() const;
};

// A vertex that stands alone.
class ZEL_EXPORT ZELVertexInVolume : public ZELDomain
{
  ZEL_INTERFACE(ZELVertexInVolume)
public:
  explicit ZELVertexInVolume(ZELGeoFactory& owner, const TopoDS_Shape& vertex = {}) : ZELDomain(owner, vertex) {}

  bool IsATypeOf(unsigned) const override { return false; }
  short GetDimension() const override { return 0; }

private:
  TopoDS_Shape Build() const override;
};

class ZEL_EXPORT ZELBody : public ZELGeometry
{
  ZEL_INTERFACE(ZELBody)
public:
  ZELBody(ZELGeoFactory&, const char* name);
  ~ZELBody() override;

  bool IsATypeOf(unsigned) const override { return false; }

  int GetNumberOfDomains() const { return static_cast<int>(domains.size()); }
  ZELDomain_var GetDomain(int position) const;             // from 1; null outside

  // A new domain, not yet in the body, for cells of the dimension: a wire 1, a shell 2, a single vertex 0.
  ZELDomain_var CreateDomain(int dimension);
  ZELWire_var CreateWire();
  ZELShell_var CreateShell();

  // Takes the domain over as it is; other bodies may hold it too.
  HRESULT AddDomain(ZELIn<ZELDomain>, int = 3);

  HRESULT GetAllCells(ZELListPtrZELCell&, int dimension = -1) const;
  HRESULT GetDomainsOf(ZELIn<ZELCell>, ZELListPtrZELDomain&) const;
  bool IsCellIn(ZELIn<ZELCell>) const;
  HRESULT GetOrientation(ZELIn<ZELCell>, short& orientation) const;            // as `ZELDomain` does
  short GetMaxDimension(int = 1) const;                    // -1 when the body is empty
  HRESULT GetBoundingBox(ZELMathBox&) const;               // tight
  ZELCellSet* CreateCellSet(int dimension) const;          // the caller's

  // Nothing needs this: queries bring a changed body up to date themselves.
  HRESULT Complete(bool = true, const char* = "", void* = nullptr);

  ZELSmartBodyDuplicator* CreateDuplicator(ZELIn<ZELBody> source, const ZELTopData&);  // copies into this body; the caller's

  TopoDS_Shape GetShape() const;                           // a compound of one shape for each domain

  // Puts the shape's domains in place of the body's own. Those that the factory knows stay the same objects.
  void SetShape(const TopoDS_Shape&);

private:
  std::string name;
  std::vector<ZELDomain*> domains;
};

// What a person would measure on a body.
class ZEL_EXPORT ZELMeasure
{
public:
  explicit ZELMeasure(ZELIn<ZELBody>);

  double volume = 0;                                       // of its solids
  double area = 0;                                         // of its faces
  ZELMathVector size;                                      // along the axes
};
