#pragma once
#include "geometry/ZELDomain.h"

class ZELSmartBodyDuplicator;

using ZELBodyFreezeMode = int;                             // selects nothing: every body can be changed

class ZEL_EXPORT ZELBody : public ZELGeometry
{
  ZEL_INTERFACE(ZELBody)
public:
  explicit ZELBody(ZELGeoFactory&);

  int GetNumberOfDomains() const { return static_cast<int>(domains.size()); }
  ZELDomain_var GetDomain(int position) const;             // from 1; null outside

  // A new domain, not yet in the body, for cells of the dimension: a wire 1, a shell 2, a single vertex 0.
  ZELDomain_var CreateDomain(int dimension);
  ZELWire_var CreateWire();
  ZELShell_var CreateShell();

  // Appends the domains that the other body does not have. A long common beginning or end costs nothing.
  HRESULT GetDomainsNotIn(ZELIn<ZELBody> other, ZELListPtrZELDomain&) const;

  // Takes the domain over as it is; other bodies may hold it too.
  HRESULT AddDomain(ZELIn<ZELDomain>, int = 3);
  void AddDomainsOf(const ZELBody&);

  HRESULT GetAllCells(ZELListPtrZELCell&, int dimension = -1) const;
  HRESULT GetDomainsOf(ZELIn<ZELCell>, ZELListPtrZELDomain&) const;
  bool IsCellIn(ZELIn<ZELCell>) const;
  HRESULT GetOrientation(ZELIn<ZELCell>, short& orientation) const;            // as `ZELDomain` does
  short GetMaxDimension(int = 1) const;                    // -1 when the body is empty
  HRESULT GetBoundingBox(ZELMathBox&) const;               // tight

  // Nothing needs this: queries bring a changed body up to date themselves.
  HRESULT Complete(bool = true, const char* = "", void* = nullptr);

  ZELSmartBodyDuplicator* CreateDuplicator(ZELIn<ZELBody> source, const ZELTopData&);  // copies into this body; the caller's

  TopoDS_Shape GetShape() const;                           // a compound of one shape for each domain

  // Puts the shape's domains in place of the body's own. Those that the factory knows stay the same objects.
  void SetShape(const TopoDS_Shape&);

private:
  friend class ZELGeoFactory;

  std::vector<ZELKept<ZELDomain>> domains;
};

// The wire that is all of a body; null for any other body.
inline ZELWire_var OnlyWireOf(ZELIn<ZELBody> body)
{
  return body && body->GetNumberOfDomains() == 1 ? body->GetDomain(1) : ZELDomain_var();
}

// What a person would measure on a body.
class ZEL_EXPORT ZELMeasure
{
public:
  explicit ZELMeasure(ZELIn<ZELBody>);

  double volume = 0;                                       // of its solids
  double area = 0;                                         // of its faces
  ZELMathVector size;                                      // along the axes
};
