/*
 * Keeps an ordered history of which geometric objects came from which, and answers questions about
 * it. Reporting wraps lists of objects in items that a `JournalReports` stores. Copying,
 * streaming, dumping and the search by type walk them through `Next`, which passes over inactive
 * items; origins and images are asked of the store itself. `Next` shares one remembered position
 * among all walks of a journal, so walks may be mixed, at the price of a search.
 */
#include "geometry/JournalReports.h"
#include "geometry/StreamedObjects.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELMathStream.h"

ZELHVTJournalItem::ZELHVTJournalItem(int reportType, const ZELListPtrZELGeometry& before, const ZELListPtrZELGeometry& after,
                                     ZELHVTJournalInfo* ownInfo) : firsts(before), lasts(after), info(ownInfo)
{
  // `type` has no initial value, so this call has to supply it.
  ChangeType(reportType);
}

void ZELHVTJournalItem::ChangeType(int other)
{
  // The numbers have a gap: 24 stays a subdivision, but 22 and 28 both end as `Modification`.
  const bool known = other == Creation || (other >= Modification && other <= Keep);
  type = known ? static_cast<Type>(other) : Modification;
  // Another type can change what a compaction makes of the item, so the mark goes.
  settled = false;
}

void ZELHVTJournalItem::SetActiveMode(int mode)
{
  active = mode != 0;
  settled = false;
}

ZELListPtrZELGeometry ZELHVTJournalItem::GetDeletedObjects() const
{
  return type == Deletion ? firsts : ZELListPtrZELGeometry();
}

ZELGeometry* ZELHVTJournalItem::GetKeptObject() const
{
  return type == Keep && firsts.Size() > 0 ? firsts[1] : nullptr;
}

ZELHVTJournalList::ZELHVTJournalList(ZELIn<ZELSoftwareConfiguration>, ZELHVTJournalList*) :
  reports(std::make_unique<JournalReports>()) {}

// Defined here because destroying the `unique_ptr` needs the complete `JournalReports`, which the
// header only declares.
ZELHVTJournalList::~ZELHVTJournalList() = default;

void ZELHVTJournalList::Report(int type, const ZELListPtrZELGeometry& firsts, const ZELListPtrZELGeometry& lasts,
                               ZELHVTJournalInfo* info)
{
  reports->Append(std::make_unique<ZELHVTJournalItem>(type, firsts, lasts, info));
}

void ZELHVTJournalList::ReportCreation(const ZELListPtrZELGeometry& firsts, const ZELListPtrZELGeometry& lasts,
                                       ZELHVTJournalInfo* info)
{
  Report(ZELHVTJournalItem::Creation, firsts, lasts, info);
}

void ZELHVTJournalList::ReportDeletion(const ZELListPtrZELGeometry& objects)
{
  Report(ZELHVTJournalItem::Deletion, objects, {});
}

void ZELHVTJournalList::ReportKeeping(ZELIn<ZELGeometry> object)
{
  Report(ZELHVTJournalItem::Keep, {object.Get()}, {object.Get()});
}

void ZELHVTJournalList::InsertJournal(ZELHVTJournalList* journal)
{
  // A refused journal is not taken over: it stays with the caller.
  if (!journal || journal == this || journal->embedded) return;
  journal->Copy(*this);
  reports->AppendSteps(*journal->reports);
  journal->embedded = true;
  // It lives on until this journal dies, so pointers to its items stay valid after the insertion.
  inserted.emplace_back(journal);
}

void ZELHVTJournalList::Copy(ZELIn<ZELHVTJournalList> target, int) const
{
  for (auto item = Next(nullptr); item; item = Next(item)) {
    const auto info = item->GetAssociatedInfo();
    // Each item deletes its own info, so a copy needs a new one; a shared pointer would be deleted
    // twice.
    target->Report(item->GetType(), item->GetFirstObjs(), item->GetLastObjs(), info ? new ZELHVTJournalInfo(*info) : nullptr);
  }
}

void ZELHVTJournalList::Tass()
{
  // With an empty list nothing is forgotten and only the joining of steps remains.
  if (!reports->IsCompact()) ForgetObjects({});
}

void ZELHVTJournalList::ForgetObjects(const ZELListPtrZELGeometry& objects)
{
  reports->Compact(objects, [](ZELGeometry*) { return true; });
}

void ZELHVTJournalList::KeepLasts(const std::function<bool(ZELGeometry*)>& passes)
{
  reports->Compact({}, passes);
}

void ZELHVTJournalList::SearchReportsAbout(ZELIn<ZELGeometry> object, ZELListPtrZELHVTJournalItem& found) const
{
  reports->SearchAbout(object, found);
}

void ZELHVTJournalList::SearchReportsAbout(int type, ZELListPtrZELHVTJournalItem& found) const
{
  for (auto item = Next(nullptr); item; item = Next(item))
    if (item->GetType() == type) found.Append(item);
}

void ZELHVTJournalList::FindLasts(ZELIn<ZELGeometry> object, int, ZELListPtrZELGeometry& lasts) const
{
  // The flag says whether creations are followed too: not here, but in `FindDescendants`.
  lasts.Append(reports->GetImages(object, false));
}

void ZELHVTJournalList::FindFirsts(ZELIn<ZELGeometry> object, int, ZELListPtrZELGeometry& firsts) const
{
  // A created object is its own first, as the way back by changes ends there. `FindAncestors` goes
  // on to what it was created from.
  const JournalOrigin origin = reports->GetOrigin(object);
  if (origin.created) firsts.Append(object);
  else firsts.Append(origin.objects);
}

void ZELHVTJournalList::FindDescendants(ZELIn<ZELGeometry> object, ZELListPtrZELGeometry& descendants) const
{
  descendants.Append(reports->GetImages(object, true));
}

void ZELHVTJournalList::FindAncestors(ZELIn<ZELGeometry> object, ZELListPtrZELGeometry& ancestors) const
{
  ancestors.Append(reports->GetOrigin(object).objects);
}

// Callers ask for the item after the one that they got last.
ZELHVTJournalItem* ZELHVTJournalList::Next(const ZELHVTJournalItem* current) const
{
  const auto& items = reports->GetItems();
  std::size_t position = 0;
  if (current) {
    // A plain walk finds its item at `given` without searching. The bound is tested first, because
    // an item that was not found leaves `given` at the size of the list; the answer is then null.
    if (given >= items.size() || items[given].get() != current)
      given = std::ranges::find(items, current, &std::unique_ptr<ZELHVTJournalItem>::get) - items.begin();
    position = given + 1;
  }
  while (position < items.size() && !items[position]->IsActive()) ++position;
  if (position >= items.size()) return nullptr;
  given = position;
  return items[position].get();
}

void ZELHVTJournalList::Stream(ZELIn<ZELGeoFactory>, ZELMathStream& stream) const
{
  stream.OpenWriteStreamHeader(1);
  for (auto item = Next(nullptr); item; item = Next(item)) {
    const auto info = item->GetAssociatedInfo();
    // `UnStream` reads the fields in just this order. No count of items is written; the reader
    // goes on to the end of the section.
    stream.WriteShort(item->GetType());
    StreamObjects(item->GetFirstObjs(), stream);
    StreamObjects(item->GetLastObjs(), stream);
    stream.WriteBoolean(info);
    if (info) stream.WriteLong(info->GetNumber());
  }
  stream.CloseWriteStreamHeader();
}

ZELHVTJournalList* ZELHVTJournalList::UnStream(ZELIn<ZELGeoFactory> factory, ZELMathStream& stream)
{
  if (!stream.OpenReadStreamHeader()) return nullptr;
  auto journal = std::make_unique<ZELHVTJournalList>();
  while (!stream.IsAtEnd()) {
    short type = 0;
    bool hasInfo = false;
    long number = 0;
    stream.ReadShort(type);
    const ZELListPtrZELGeometry firsts = UnStreamObjects(*factory, stream);
    const ZELListPtrZELGeometry lasts = UnStreamObjects(*factory, stream);
    stream.ReadBoolean(hasInfo);
    if (hasInfo) stream.ReadLong(number);
    // After a failed read the values may be incomplete, so they make no item; the whole journal is
    // dropped below.
    if (!stream.HasFailed()) journal->Report(type, firsts, lasts, hasInfo ? new ZELHVTJournalInfo(number) : nullptr);
  }
  stream.CloseReadStreamHeader();
  return stream.HasFailed() ? nullptr : journal.release();
}

// A modification of tag 5 into tag 7 with the info 1 gives `23: 5 -> 7 (1)`.
void ZELHVTJournalList::Dump(ZELHVTOutput& output) const
{
  for (auto item = Next(nullptr); item; item = Next(item)) {
    output << item->GetType() << ":";
    for (const ZELGeometry* const first : item->GetFirstObjs()) output << " " << first->GetPersistentTag();
    output << " ->";
    for (const ZELGeometry* const last : item->GetLastObjs()) output << " " << last->GetPersistentTag();
    if (const auto info = item->GetAssociatedInfo()) output << " (" << info->GetNumber() << ")";
    output << "\n";
  }
}
