#pragma once
#include "geometry/CellNumbers.h"
#include "mechanical/NameTable.h"
#include <unordered_map>

// The names of a domain's cells. They are given once, go with the domain from body to body, and end with it.
//
// Most cells stay the same through many results, and so do their names. Therefore a cell itself keeps the names that it gets
// first, and a domain only those that differ.
class DomainNames : public ZELHVTAttribute
{
public:
  using Names = NameTable::Names;

  // Null when the domain was in no result yet.
  static DomainNames* Of(ZELIn<const ZELDomain>);
  static DomainNames& PutOn(ZELDomain&);

  void Add(ZELCell&, const Names&);                        // a list of the part's table
  void AddOthers(const DomainNames& before, const CellNumbers& added);                 // of all cells in common but these

  const Names& GetOwn(const ZELCell&) const;               // of a cell of the domain, without border names
  ZELMfName* GetOldest(const ZELCell&, NameTable&) const;  // null for a cell without any name
  void GetAll(const ZELCell&, NameTable&, ZELListPtrZELMfName&) const;
  void GetAround(const ZELCell&, ZELListPtrZELMfName&) const;

  void GetCells(const ZELMfName*, ZELListPtrZELCell&) const;

  const ZELHVTAttrId* GetHVTAttrId() const override { return &identifier; }
  std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const override { return nullptr; }     // a copy is a new domain

private:
  explicit DomainNames(const ZELDomain& owner) : domain(owner) {}

  std::vector<ZELCell*> FindCells(const ZELMfName*) const;
  std::vector<ZELCell*> GetFacesAt(const ZELCell&) const;
  ZELListPtrZELMfName GetBorderNames(const ZELCell&, NameTable&) const;
  bool LiesBetween(const ZELCell&, const ZELListPtrZELMfName& faceNames) const;

  static ZELHVTAttrId identifier;

  const ZELDomain& domain;
  std::unordered_map<ZELCell*, const Names*> different;
};
