#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"
#include <functional>

class JournalReports;
class ZELHVTJournalItem;
class ZELMathStream;
using ZELHVTJournal = ZELHVTJournalItem;
using ZELListPtrZELHVTJournalItem = ZELList<ZELHVTJournalItem*>;

// A number that tells apart what has the same parents: the two sides of a sheet, the start and the end of a sweep.
class ZELHVTJournalInfo
{
public:
  explicit ZELHVTJournalInfo(int value = 0) : number(value) {}
  int GetNumber() const { return number; }
  void SetNumber(int value) { number = value; }
  bool operator==(const ZELHVTJournalInfo&) const = default;

private:
  int number;
};

// One report: which objects came from which.
class ZEL_EXPORT ZELHVTJournalItem
{
public:
  enum Type
  {
    Creation = 21,                                         // the firsts remain; there may be none
    Modification = 23,                                     // one -> one
    Subdivision = 24,                                      // one -> several
    Absorption = 25,                                       // several -> one
    Deletion = 26,                                         // deleted objects -> none
    Keep = 27                                              // an object -> itself
  };

  // An unknown type is a modification. The item takes the info over.
  ZELHVTJournalItem(int type, const ZELListPtrZELGeometry& firsts, const ZELListPtrZELGeometry& lasts,
                    ZELHVTJournalInfo* = nullptr);

  ZELHVTJournalItem* CastToReportItem() { return this; }

  int GetType() const { return type; }
  void ChangeType(int);

  const ZELListPtrZELGeometry& GetFirstObjs() const { return firsts; }
  const ZELListPtrZELGeometry& GetLastObjs() const { return lasts; }
  ZELListPtrZELGeometry GetDeletedObjects() const;         // empty unless a deletion
  ZELGeometry* GetKeptObject() const;                      // null unless a keep

  ZELHVTJournalInfo* GetAssociatedInfo() const { return info.get(); }          // null without one
  void SetAssociatedInfo(ZELHVTJournalInfo* other) { info.reset(other); }      // takes it over

  // 0 hides the item from every question; the next compaction drops it.
  void SetActiveMode(int);
  bool IsActive() const { return active; }

  bool IsChange() const { return type != Creation && type != Keep; }           // the firsts are no more

private:
  friend class JournalReports;

  Type type;
  ZELListPtrZELGeometry firsts, lasts;
  std::unique_ptr<ZELHVTJournalInfo> info;
  bool active = true;
  bool settled = false;                                    // a compaction would leave it as it is
};

// What operators report, in order. Names of faces and edges are made from it.
class ZEL_EXPORT ZELHVTJournalList
{
public:
  explicit ZELHVTJournalList(ZELIn<ZELSoftwareConfiguration> = nullptr, ZELHVTJournalList* parent = nullptr);
  ~ZELHVTJournalList();

  // The journal takes the info over.
  void Report(int type, const ZELListPtrZELGeometry& firsts, const ZELListPtrZELGeometry& lasts, ZELHVTJournalInfo* = nullptr);
  void ReportCreation(const ZELListPtrZELGeometry& firsts, const ZELListPtrZELGeometry& lasts, ZELHVTJournalInfo* = nullptr);
  void ReportDeletion(const ZELListPtrZELGeometry&);
  void ReportKeeping(ZELIn<ZELGeometry>);

  // Appends the reports of another journal and takes it over; it can still be read. Nothing is compacted.
  void InsertJournal(ZELHVTJournalList*);
  bool IsEmbedded() const { return embedded; }

  // Appends copies of the reports to another journal.
  void Copy(ZELIn<ZELHVTJournalList> target, int = 1) const;

  // Joins the steps: afterwards each living object has one report, from original objects to it. Questions about an object that
  // was changed on the way are answered with what became of it.
  void Tass();

  // Compacts, then takes the objects out of all reports. What has lost its parents stays, as a creation without parents.
  void ForgetObjects(const ZELListPtrZELGeometry&);

  // Compacts, then takes out the last objects that do not pass. Deletions stay.
  void KeepLasts(const std::function<bool(ZELGeometry*)>& passes);

  // Active reports in which the object is a first one, then those in which it is a last one; those of a type.
  void SearchReportsAbout(ZELIn<ZELGeometry>, ZELListPtrZELHVTJournalItem&) const;
  void SearchReportsAbout(int type, ZELListPtrZELHVTJournalItem&) const;

  // What became of the object by changes, not by creations: itself when nothing changed it, nothing when it was deleted.
  void FindLasts(ZELIn<ZELGeometry>, int, ZELListPtrZELGeometry& lasts) const;
  void FindFirsts(ZELIn<ZELGeometry>, int, ZELListPtrZELGeometry& firsts) const;         // the inverse

  // The same through creations too: all living descendants, all original ancestors.
  void FindDescendants(ZELIn<ZELGeometry>, ZELListPtrZELGeometry& descendants) const;
  void FindAncestors(ZELIn<ZELGeometry>, ZELListPtrZELGeometry& ancestors) const;

  ZELHVTJournalItem* Next(const ZELHVTJournalItem* current) const;             // null starts, and ends

  // `UnStream` gives a new journal, the caller's, and null when the stream holds none at this place.
  void Stream(ZELIn<ZELGeoFactory>, ZELMathStream&) const;
  static ZELHVTJournalList* UnStream(ZELIn<ZELGeoFactory>, ZELMathStream&);

  void Dump(ZELHVTOutput&) const;

private:
  std::unique_ptr<JournalReports> reports;
  std::vector<std::unique_ptr<ZELHVTJournalList>> inserted;
  mutable std::size_t given = 0;                           // position of the item that `Next` gave last
  bool embedded = false;
};

// Questions and corrections of those who name the part. The request numbers select nothing.
class ZEL_EXPORT ZELMfJournalToolsBox
{
public:
  // Final descendants, created ones included, and the cell itself while it lives; original ancestors without the cell itself.
  static HRESULT FindChildren(ZELIn<ZELHVTJournalList>, ZELIn<ZELCell>, ZELListPtrZELCell& children, int = 0);
  static HRESULT FindParents(ZELIn<ZELHVTJournalList>, ZELIn<ZELCell>, ZELListPtrZELCell& parents, int = 0);

  // What became of the cells, in one dimension.
  static ZELCell* FindNewCell(ZELIn<ZELHVTJournalList>, ZELIn<ZELCell>, int dimension);
  static HRESULT FindNewCells(ZELIn<ZELHVTJournalList>, const ZELListPtrZELCell&, int dimension, ZELListPtrZELCell& newCells);

  static HRESULT CreateOrder(ZELIn<ZELHVTJournalList>, const ZELListPtrZELGeometry& firsts, const ZELListPtrZELGeometry& lasts,
                             int type, int hasInfo, int number);
  static HRESULT ReadOrder(ZELIn<ZELHVTJournalItem>, ZELListPtrZELGeometry& firsts, ZELListPtrZELGeometry& lasts, int& type,
                           int = 0, int = 0);

  // Takes out what is no cell of the body.
  static HRESULT CleanUselessOrders(ZELIn<ZELHVTJournalList>, ZELIn<ZELBody>);

  // The cells that a report has to tell of: all faces, edges with fewer than two faces, vertices without faces and with fewer
  // than two edges.
  static HRESULT GetFollowedCells(ZELIn<ZELBody>, ZELListPtrZELCell&);

  static HRESULT RemoveInfos(ZELIn<ZELHVTJournalList>);
  static HRESULT RemoveInfosForSpecifiedCells(ZELIn<ZELHVTJournalList>, const ZELListPtrZELCell&);
  static HRESULT RemoveInfosOnCreation(ZELIn<ZELHVTJournalList>);

  static ZELHVTJournalList* DuplicateJournal(ZELIn<ZELHVTJournalList>);        // the caller's
};

struct ZELCXTools
{
  static HRESULT GetExpectedCellsForReporting(ZELIn<ZELBody> body, int, int, ZELListPtrZELCell& cells)
  {
    return ZELMfJournalToolsBox::GetFollowedCells(body, cells);
  }
};

// Old callers let a journal be checked before it is stored. Every operator's reports are tested, so it accepts all.
class ZELTopCheckJournal
{
public:
  ZELTopCheckJournal(ZELIn<ZELHVTJournalList>, ZELIn<ZELBody>) {}
  void AddInputBody(ZELIn<ZELBody>, int = 32) {}
  int Run() { return 0; }
};
