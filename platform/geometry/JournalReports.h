#pragma once
#include "geometry/ZELHVTJournal.h"
#include <optional>
#include <unordered_map>
#include <unordered_set>

// Where an object comes from.
struct JournalOrigin
{
  ZELListPtrZELGeometry objects;                           // itself when nothing made it, none when it has no parents
  bool created = false;                                    // a creation is among its ancestors
  std::optional<ZELHVTJournalInfo> info;
};

// The reports of a journal. Each object is made once, so they can be followed whatever their order: a journal that tells where an
// operator's inputs came from may be inserted after the operator's own.
class JournalReports
{
public:
  using Items = std::vector<std::unique_ptr<ZELHVTJournalItem>>;
  using ObjectSet = std::unordered_set<const ZELGeometry*>;
  using Test = std::function<bool(ZELGeometry*)>;

  const Items& GetItems() const { return items; }
  void Append(std::unique_ptr<ZELHVTJournalItem>);
  void AppendSteps(const JournalReports& inserted);

  void SearchAbout(ZELGeometry*, ZELListPtrZELHVTJournalItem& found) const;

  JournalOrigin GetOrigin(ZELGeometry*) const;

  // What became of the object, itself while it lives. Through creations too, or only through changes.
  ZELListPtrZELGeometry GetImages(ZELGeometry*, bool withCreations) const;

  bool IsCompact() const;

  // Afterwards there is one report for each living object that passes, from originals to it, without the forgotten ones.
  void Compact(const ZELListPtrZELGeometry& forgotten, const Test& passes);

private:
  class Ancestry;
  class Descent;

  // What is remembered of an object between the originals and the living ones.
  struct Step
  {
    JournalOrigin origin;
    ZELListPtrZELGeometry images, descendants;
  };
  using Steps = std::unordered_map<ZELGeometry*, Step>;
  using Index = std::unordered_map<const ZELGeometry*, ZELListPtrZELHVTJournalItem>;

  static auto Active(const Index&, const ZELGeometry*);
  bool IsLiving(ZELGeometry*) const;
  bool IsMade(ZELGeometry*) const;
  bool IsSettled(const ZELHVTJournalItem&) const;
  ZELListPtrZELGeometry GetLiving() const;
  ZELListPtrZELGeometry GetDeleted(Ancestry&) const;
  Steps GetSteps(Ancestry&, const ObjectSet& untold, const ObjectSet& forgotten) const;

  Items items;
  Index starting, ending;                                  // the items by their first objects, and by their last ones
  Steps steps;
};
