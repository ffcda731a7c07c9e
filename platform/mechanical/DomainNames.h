#pragma once
#include "mechanical/NameTable.h"
#include <unordered_map>

// The names of a domain's cells. They are given once, go with the domain from body to body, and end with it.
class DomainNames : public ZELHVTAttribute
{
public:
  using Names = std::vector<ZELMfName*>;                   // in order of age, each once

  // Null when the domain was in no result yet.
  static DomainNames* Of(ZELIn<const ZELDomain>);
  static DomainNames& PutOn(ZELDomain&);

  void Add(ZELCell&, Names);

  const Names& GetOwn(const ZELCell&) const;               // without border names
  ZELMfName* GetOldest(const ZELCell&, NameTable&) const;  // null for a cell without any name
  void GetAll(const ZELCell&, NameTable&, ZELListPtrZELMfName&) const;
  void GetAll(ZELListPtrZELMfName&) const;

  void GetAround(const ZELCell&, ZELListPtrZELMfName&) const;

  void GetCells(const ZELMfName*, ZELListPtrZELCell&) const;

  const ZELHVTAttrId* GetHVTAttrId() const override { return &identifier; }
  std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const override { return nullptr; }     // a copy is a new domain

private:
  explicit DomainNames(const ZELDomain& owner) : domain(owner) {}

  std::vector<ZELCell*> GetFacesAt(const ZELCell&) const;
  ZELListPtrZELMfName GetBorderNames(const ZELCell&, NameTable&) const;
  bool LiesBetween(const ZELCell&, const ZELListPtrZELMfName& faceNames) const;

  static ZELHVTAttrId identifier;

  const ZELDomain& domain;
  std::unordered_map<const ZELCell*, Names> names;
  std::unordered_map<const ZELMfName*, std::vector<ZELCell*>> cells;
};
