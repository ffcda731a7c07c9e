#pragma once
#include "geometry/ZELHVTJournal.h"
#include <BRepTools_History.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopTools_ListOfShape.hxx>

// Turns the histories of the kernel's algorithms into reports. Algorithms that work on each other's results are recorded in their
// order; the reports lead from the cells of the inputs to those of the result.
class ZEL_EXPORT HistoryRecorder
{
public:
  HistoryRecorder(ZELIn<ZELGeoFactory>, ZELIn<ZELHVTJournalList>);

  // Each input comes before the first algorithm that works on it. Of a large one that is as near as the algorithms will get.
  void Input(const TopoDS_Shape&);

  // Any class with `Modified`, `Generated` and `IsDeleted`.
  template <class Algorithm> void Record(Algorithm& algorithm)
  {
    for (int index = 1, count = cells.Extent(); index <= count; ++index) {     // images join the cells meanwhile
      const TopoDS_Shape source = cells(index);
      for (const TopoDS_Shape& image : algorithm.Modified(source)) Add(source, image, ZELHVTJournalItem::Modification);
      for (const TopoDS_Shape& image : algorithm.Generated(source)) Add(source, image);
      if (algorithm.IsDeleted(source)) Delete(source);
    }
  }

  void Record(BRepTools_History& history)
  {
    struct
    {
      const TopTools_ListOfShape& Modified(const TopoDS_Shape& cell) { return history.Modified(cell); }
      const TopTools_ListOfShape& Generated(const TopoDS_Shape& cell) { return history.Generated(cell); }
      bool IsDeleted(const TopoDS_Shape& cell) { return history.IsRemoved(cell); }
      BRepTools_History& history;
    } algorithm{history};
    Record(algorithm);
  }

  // What no algorithm tells. An info number other than 0 tells apart what has the same parents.
  void Add(const TopoDS_Shape& source, const TopoDS_Shape& image, int type = ZELHVTJournalItem::Creation, int info = 0);
  void Add(ZELIn<ZELGeometry> parent, const TopoDS_Shape& created, int info);            // the parent may be null
  void Delete(const TopoDS_Shape& source);

  // Reports the cells of the result. A new one that nothing was said of comes from what lies around it: a face from its edges, an
  // edge from its faces, a vertex from its edges.
  void Finish(ZELIn<ZELBody> result);

  // The same for some faces of the result, in its order. All others are as they were, and nothing is reported of them.
  void Finish(ZELIn<ZELBody> result, const TopTools_ListOfShape& faces);

private:
  struct Origin
  {
    std::vector<int> inputs;                               // by their index; of an input only what was merged into it
    ZELGeometry* parent = nullptr;                         // that is no cell of an input
    int info = 0;
    bool isInput = false;
    bool created = false;
    bool changed = false;                                  // is itself no more
    bool living = false;                                   // is in the result, itself or changed
  };

  Origin& Know(const TopoDS_Shape& cell);
  bool IsInput(const TopoDS_Shape& cell) const;
  bool IsUnchanged(const TopoDS_Shape& cell) const;
  void Report(ZELCell&);
  template <class GetBounded> bool Report(const ZELListPtrZELCell&, const GetBounded&);    // gives whether some are unchanged
  void ReportDeletions();

  ZELGeoFactory* factory;
  ZELHVTJournalList* journal;
  TopTools_IndexedMapOfShape cells;                        // of the inputs, and their images
  std::vector<Origin> origins;                             // of these
};
