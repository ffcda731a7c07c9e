/*
 * Keeps reports of how geometric objects were made, changed and deleted, and answers from them
 * where an object comes from and what became of it. Two indexes lead from an object to the reports
 * that start or end with it; Ancestry walks them back to the originals, Descent walks them forward
 * to the living objects. Compact uses both walks to replace chains of reports by direct ones, and
 * keeps as steps what the new reports leave out. Later walks read steps and reports together, so
 * items, indexes and steps have to change together.
 */
#include "geometry/JournalReports.h"
#include <ranges>

using Objects = ZELListPtrZELGeometry;
using ObjectSet = JournalReports::ObjectSet;

static void AddOnce(Objects& objects, ZELGeometry* added)
{
  if (!objects.Locate(added)) objects.Append(added);
}

static void Remove(Objects& objects, const ObjectSet& removed)
{
  Objects kept;
  for (ZELGeometry* const object : objects)
    if (!removed.contains(object)) kept.Append(object);
  objects = std::move(kept);
}

// The return type is deduced, so this definition has to stand above its callers.
auto JournalReports::Active(const Index& index, const ZELGeometry* object)
{
  // Static because the filter only refers to the list it is given: a local list would be gone
  // before the caller walks the view.
  static const ZELListPtrZELHVTJournalItem none;
  const auto found = index.find(object);
  return (found == index.end() ? none : found->second) | std::views::filter(&ZELHVTJournalItem::IsActive);
}

// Finds the origins of objects; each is looked up once.
class JournalReports::Ancestry
{
public:
  explicit Ancestry(const JournalReports& followed) : reports(followed) {}

  const JournalOrigin& Of(ZELGeometry* object)
  {
    // The entry is made before the parents are followed, so a loop comes back to a half-filled
    // origin and ends there. References into the map stay valid while the recursion adds further
    // entries.
    const auto [place, isNew] = found.try_emplace(object);
    JournalOrigin& origin = place->second;
    if (!isNew) return origin;                             // a loop adds nothing
    if (!reports.IsMade(object)) Start(origin, object);
    for (const ZELHVTJournalItem* const item : Active(reports.ending, object)) {
      origin.created |= item->GetType() == ZELHVTJournalItem::Creation;
      for (ZELGeometry* const first : item->GetFirstObjs())
        if (first != object) Add(origin, Of(first));
      // A report's own info replaces what came from the parents, and among several reports the
      // last one with info wins.
      if (const auto info = item->GetAssociatedInfo()) origin.info = *info;
    }
    return origin;
  }

private:
  // Begins with what is known apart from the reports: the object is its own origin, unless a step
  // from an earlier Compact remembers where it came from.
  void Start(JournalOrigin& origin, ZELGeometry* object)
  {
    const auto step = reports.steps.find(object);
    if (step == reports.steps.end()) {
      origin.objects.Append(object);
      return;
    }
    const JournalOrigin& earlier = step->second.origin;
    origin.created = earlier.created;
    origin.info = earlier.info;
    // The remembered originals are followed further, since a journal inserted later may tell of
    // their parents. The object itself is added directly, because its own entry is still being
    // filled.
    for (ZELGeometry* const first : earlier.objects) {
      if (first == object) AddOnce(origin.objects, object);
      else Add(origin, Of(first));
    }
  }

  // Joins a parent's origin to that of its child: originals stay unique and in order, a creation
  // marks all that follows from it, and the first info found is kept.
  static void Add(JournalOrigin& origin, const JournalOrigin& parent)
  {
    for (ZELGeometry* const object : parent.objects) AddOnce(origin.objects, object);
    origin.created |= parent.created;
    if (!origin.info) origin.info = parent.info;
  }

  const JournalReports& reports;
  std::unordered_map<const ZELGeometry*, JournalOrigin> found;
};

// Collects what became of an object.
class JournalReports::Descent
{
public:
  Descent(const JournalReports& followed, bool followsCreations) : reports(followed), withCreations(followsCreations) {}

  void Follow(ZELGeometry* object)
  {
    // Ends loops, and also keeps an object that is reached on two ways from being listed twice.
    if (!visited.insert(object).second) return;
    if (reports.IsLiving(object)) images.Append(object);
    for (const ZELHVTJournalItem* const item : Active(reports.starting, object))
      if (withCreations || item->IsChange()) Follow(item->GetLastObjs());
    // A step leads past objects that the reports no longer mention. Its descendants include what
    // was created on the way, its images only what came from changes.
    const auto step = reports.steps.find(object);
    if (step != reports.steps.end()) Follow(withCreations ? step->second.descendants : step->second.images);
  }

  Objects images;

private:
  void Follow(const Objects& objects)
  {
    for (ZELGeometry* const object : objects) Follow(object);
  }

  const JournalReports& reports;
  bool withCreations;
  ObjectSet visited;
};

void JournalReports::Append(std::unique_ptr<ZELHVTJournalItem> item)
{
  // The indexes hold plain pointers to reports owned by items, so they are filled before the
  // pointer is moved away, and must be cleared whenever items is.
  for (const ZELGeometry* const object : item->GetFirstObjs()) starting[object].Append(item.get());
  for (const ZELGeometry* const object : item->GetLastObjs()) ending[object].Append(item.get());
  items.push_back(std::move(item));
}

void JournalReports::AppendSteps(const JournalReports& inserted)
{
  for (const auto& [object, step] : inserted.steps) {
    const auto [place, isNew] = steps.try_emplace(object, step);
    if (isNew) continue;
    Step& own = place->second;                             // the inserted journal knows what happened later
    // The object leaves its own images, as the inserted step says whether it still lives. With
    // images {A, B} for A here and {C} in the inserted step, {B, C} remains. The origin stays as
    // it was.
    own.images.RemoveValue(object);
    own.images.Append(step.images);
    own.descendants.RemoveValue(object);
    own.descendants.Append(step.descendants);
  }
}

void JournalReports::SearchAbout(ZELGeometry* object, ZELListPtrZELHVTJournalItem& found) const
{
  // Collected apart, so that only these reports are freed of duplicates and not what the caller
  // already has in found. A report that keeps an object stands in both indexes and would come
  // twice.
  ZELListPtrZELHVTJournalItem reports;
  for (ZELHVTJournalItem* const item : Active(starting, object)) reports.Append(item);
  for (ZELHVTJournalItem* const item : Active(ending, object)) reports.Append(item);
  const auto step = steps.find(object);
  if (step != steps.end())
    for (const ZELGeometry* const image : step->second.images)
      for (ZELHVTJournalItem* const item : Active(ending, image)) reports.Append(item);
  reports.RemoveDuplicates();
  found.Append(reports);
}

JournalOrigin JournalReports::GetOrigin(ZELGeometry* object) const
{
  // The origin is copied out, as the map that holds it ends with this temporary Ancestry.
  return Ancestry(*this).Of(object);
}

Objects JournalReports::GetImages(ZELGeometry* object, bool withCreations) const
{
  Descent descent(*this, withCreations);
  descent.Follow(object);
  return descent.images;
}

bool JournalReports::IsLiving(ZELGeometry* object) const
{
  const auto step = steps.find(object);
  // An object lives until something else is told: by its step, if that does not list it among its
  // images, then by the reports that start with it. Creations use up nothing and are passed over.
  // The last of the other reports decides; a deletion has no last objects and so ends the life.
  bool living = step == steps.end() || step->second.images.Locate(object);
  for (const ZELHVTJournalItem* const item : Active(starting, object))
    if (item->GetType() != ZELHVTJournalItem::Creation) living = item->GetLastObjs().Locate(object);
  return living;
}

// An object that is only reported as kept, or as its own parent, is an original.
bool JournalReports::IsMade(ZELGeometry* object) const
{
  return std::ranges::any_of(Active(ending, object),
                             [object](const ZELHVTJournalItem* item) { return !item->GetFirstObjs().Locate(object); });
}

Objects JournalReports::GetLiving() const
{
  // In the order in which the reports first name them, which later becomes the order of the
  // compacted reports.
  Objects living;
  ObjectSet seen;
  for (const auto& item : items)
    if (item->IsActive())
      for (ZELGeometry* const object : item->GetLastObjs())
        if (seen.insert(object).second && IsLiving(object)) living.Append(object);
  return living;
}

// The originals of which nothing is left.
Objects JournalReports::GetDeleted(Ancestry& ancestry) const
{
  // A deleted object counts for its originals, and only when no change leads from them to a living
  // object. If A was cut into B and C and only B was deleted, A still has C and is not listed.
  // Things merely created from A do not save it.
  Objects deleted;
  ObjectSet seen;
  for (const auto& item : items)
    if (item->IsActive())
      for (ZELGeometry* const object : item->GetDeletedObjects())
        for (ZELGeometry* const original : ancestry.Of(object).objects)
          if (seen.insert(original).second && GetImages(original, false).Size() == 0) deleted.Append(original);
  return deleted;
}

// What the reports themselves will tell needs no step. What is forgotten leaves no trace: an object that was changed into nothing
// else is as it was before.
JournalReports::Steps JournalReports::GetSteps(Ancestry& ancestry, const ObjectSet& untold, const ObjectSet& forgotten) const
{
  Steps now;
  const auto add = [&](ZELGeometry* object) {
    if (forgotten.contains(object) || now.contains(object)) return;
    Step step{ancestry.Of(object), GetImages(object, false), GetImages(object, true)};
    // Asked before the forgotten objects are taken out, to tell an object that was really deleted,
    // whose step stays, from one whose images are all forgotten, whose step is dropped.
    const bool deleted = step.images.Size() == 0;
    Remove(step.origin.objects, forgotten);
    Remove(step.images, forgotten);
    Remove(step.descendants, forgotten);
    if (deleted || step.images.Size() > 0) now.emplace(object, std::move(step));
  };
  ObjectSet seen;                                          // a face with many holes is the first object of as many reports
  // Steps are needed for objects between original and result, and for originals that are gone
  // without a report to tell of it.
  for (const auto& item : items)
    if (item->IsActive())
      for (ZELGeometry* const object : item->GetFirstObjs())
        if (seen.insert(object).second && (IsMade(object) || (untold.contains(object) && !IsLiving(object)))) add(object);
  // Earlier steps are worked out anew, so that they lead on to what lives now.
  for (const auto& [object, step] : steps) add(object);
  return now;
}

namespace {

struct Report
{
  int type;
  JournalOrigin origin;
  Objects lasts;
};

// The image is one of as many as its only original has.
int TypeOf(bool created, const Objects& originals, const ZELGeometry* image, int imageCount)
{
  // The order of the questions counts: a creation stays one however many originals it has. Without
  // originals, perhaps because they were forgotten, nothing but a creation can be told. Lists
  // count from 1.
  if (created || originals.Size() == 0) return ZELHVTJournalItem::Creation;
  if (originals.Size() > 1) return ZELHVTJournalItem::Absorption;
  if (originals[1] == image) return ZELHVTJournalItem::Keep;
  return imageCount == 1 ? ZELHVTJournalItem::Modification : ZELHVTJournalItem::Subdivision;
}

// Finds the types of the reports, and joins the pieces into which an object was cut.
std::vector<Report> Classify(std::vector<Report> reports)
{
  // Counts the images of each original, itself left out. If A became C, and together with B became
  // D, A counts 2, so C is reported as a piece of A and not as its modification.
  std::unordered_map<const ZELGeometry*, int> imageCounts;
  for (const Report& report : reports)
    if (!report.origin.created)
      for (const ZELGeometry* const original : report.origin.objects)
        if (original != report.lasts[1]) ++imageCounts[original];

  std::vector<Report> classified;
  // Where the latest report on the pieces of an original stands in classified.
  std::unordered_map<const ZELGeometry*, std::size_t> cut;
  for (Report& report : reports) {
    const Objects& originals = report.origin.objects;
    const int imageCount = originals.Size() == 1 ? imageCounts[originals[1]] : 0;
    report.type = TypeOf(report.origin.created, originals, report.lasts[1], imageCount);
    if (report.type == ZELHVTJournalItem::Subdivision) {
      const auto [place, isNew] = cut.try_emplace(originals[1], classified.size());
      // Pieces are joined only while their info is equal, and compared with the latest report
      // alone: infos X, Y, X in turn give three reports.
      if (!isNew && classified[place->second].origin.info == report.origin.info) {
        classified[place->second].lasts.Append(report.lasts);
        continue;
      }
      place->second = classified.size();
    }
    classified.push_back(std::move(report));
  }
  return classified;
}

}

// One object that comes straight from originals of which nothing else is told but creations, and that nothing was made from.
bool JournalReports::IsSettled(const ZELHVTJournalItem& item) const
{
  const Objects &firsts = item.GetFirstObjs(), &lasts = item.GetLastObjs();
  if (!item.IsActive() || lasts.Size() != 1) return false;
  ZELGeometry* const last = lasts[1];
  // The type has to be the one that Compact would give to a single image, so a subdivision with
  // just one piece is not settled.
  if (item.GetType() != TypeOf(item.GetType() == ZELHVTJournalItem::Creation, firsts, last, 1)) return false;
  // The report must already be in this journal's index, or at() throws. The object may have no
  // other report that ends with it.
  if (ending.at(last).Size() != 1 || steps.contains(last) || !IsLiving(last)) return false;
  if (starting.contains(last) && !firsts.Locate(last)) return false;

  return std::ranges::all_of(firsts, [&](ZELGeometry* first) {
    if (first == last) return true;
    if (ending.contains(first) || steps.contains(first)) return false;
    // Several creations may start from the same original, but only one change, as two would have
    // to be joined or counted as pieces.
    return !item.IsChange() || std::ranges::count_if(Active(starting, first), &ZELHVTJournalItem::IsChange) == 1;
  });
}

bool JournalReports::IsCompact() const
{
  // The answer is remembered in the report, so later calls look only at new ones. A new report
  // that goes on from an object made by a settled one fails its own test, because that object is
  // found in ending.
  return std::ranges::all_of(items, [this](const auto& item) { return item->settled || (item->settled = IsSettled(*item)); });
}

void JournalReports::Compact(const Objects& forgottenObjects, const Test& passes)
{
  const ObjectSet forgotten(forgottenObjects.begin(), forgottenObjects.end());
  // Shared by the steps below, so each origin is worked out once. It reads items, indexes and
  // steps, which therefore stay untouched until the last question is answered. If A became B and B
  // was cut into C and D, one report from A to C and D results, and a step for B.
  Ancestry ancestry(*this);

  std::vector<Report> reports;
  ObjectSet untold;                                        // objects whose changes no report will tell of
  for (ZELGeometry* const object : GetLiving()) {
    const JournalOrigin& origin = ancestry.Of(object);
    const bool reported = !forgotten.contains(object) && passes(object);
    // A creation does not say that its originals changed, and an object without a report says
    // nothing at all; GetSteps has to remember those originals.
    if (origin.created || !reported) untold.insert(origin.objects.begin(), origin.objects.end());
    if (!reported) continue;
    reports.push_back({0, origin, {object}});
    if (!forgotten.empty()) Remove(reports.back().origin.objects, forgotten);
  }
  Objects deleted = GetDeleted(ancestry);
  Remove(deleted, forgotten);
  steps = GetSteps(ancestry, untold, forgotten);

  items.clear();
  starting.clear();
  ending.clear();
  for (const Report& report : Classify(std::move(reports)))
    Append(std::make_unique<ZELHVTJournalItem>(report.type, report.origin.objects, report.lasts,
                                               report.origin.info ? new ZELHVTJournalInfo(*report.origin.info) : nullptr));
  for (ZELGeometry* const object : deleted)
    Append(std::make_unique<ZELHVTJournalItem>(ZELHVTJournalItem::Deletion, Objects{object}, Objects()));
  // Needed because IsSettled turns down deletions and reports with several pieces, and IsCompact
  // would otherwise be false right after this.
  for (const auto& item : items) item->settled = true;
}
