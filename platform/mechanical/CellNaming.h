#pragma once
#include "geometry/ZELHVTJournal.h"
#include "mechanical/DomainNames.h"
#include <unordered_map>
#include <unordered_set>

// Names the cells of a body's new domains, from the journal and from the names of what they came from.
//
// Domains that were in an earlier result are passed over. What was cut, joined, merged or moved is a new domain.
class CellNaming
{
public:
  // The names that it makes belong to the feature.
  CellNaming(const ZELISpecObject_var& feature, NameTable&, ZELHVTJournalList&);

  // The part before, which lies in the new body.
  void AddCarried(ZELIn<ZELBody>);

  // What the new body was made from. It may be a piece of another one: a reference has the scope of the body that it looks in.
  void AddSource(ZELIn<ZELBody>, const ZELMfScope&);

  void Name(ZELBody&);

private:
  using Names = DomainNames::Names;

  struct Parent
  {
    ZELCell& cell;
    const DomainNames& names;                              // of the domain in which it lies
  };

  void Name(ZELDomain&) const;
  const DomainNames* FindGivenUp(ZELCell&) const;
  const DomainNames* FindNames(ZELCell&) const;
  std::vector<Parent> GetParents(const ZELHVTJournalItem&) const;
  bool IsMergedInto(ZELCell& parent, const ZELCell& product, const ZELHVTJournalItem&) const;
  const Names& NameCreated(const ZELCell&, const ZELHVTJournalItem&) const;
  const Names& NameChanged(const ZELHVTJournalItem&) const;
  const Names& NameKept(ZELCell&) const;

  const ZELISpecObject_var feature;
  NameTable& table;
  ZELHVTJournalList& journal;
  std::vector<ZELBody_var> carried;
  ZELListPtrZELDomain sources;
  ZELListPtrZELDomain lost;                                // carried ones that the new body no longer has
  std::vector<ZELDomain*> newDomains;
  std::unordered_map<ZELCell*, const ZELHVTJournalItem*> reports;              // of what a cell came from
  std::unordered_set<const ZELGeometry*> continued;        // what the journal follows into something
};
