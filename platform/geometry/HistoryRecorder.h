#pragma once
#include "geometry/ZELHVTJournal.h"
#include <TopTools_ListOfShape.hxx>

// Turns the histories of the kernel's algorithms into reports. Algorithms that work on each other's results are recorded in their
// order; the reports lead from the cells of the inputs to those of the result.
class ZEL_EXPORT HistoryRecorder
{
public:
  HistoryRecorder(ZELIn<ZELGeoFactory>, ZELIn<ZELHVTJournalList>);

  void Input(const TopoDS_Shape&);

  // Any class with `Modified`, `Generated` and `IsDeleted`.
  template <class Algorithm> void Record(Algorithm& algorithm)
  {
    for (int index = 1, count = known.Extent(); index <= count; ++index) {     // images join the known ones meanwhile
      const TopoDS_Shape source = known(index);
      for (const TopoDS_Shape& image : TopTools_ListOfShape(algorithm.Modified(source)))
        Add(source, image, ZELHVTJournalItem::Modification);
      for (const TopoDS_Shape& image : TopTools_ListOfShape(algorithm.Generated(source))) Add(source, image);
      if (algorithm.IsDeleted(source)) Delete(source);
    }
  }

  // What no algorithm tells. An info number other than 0 tells apart what has the same sources; a null source is none.
  void Add(const TopoDS_Shape& source, const TopoDS_Shape& image, int type = ZELHVTJournalItem::Creation, int info = 0);
  void Delete(const TopoDS_Shape& source);

  // Reports the cells of the result. A new one that nothing was said of comes from what lies around it: a face from its edges, an
  // edge from its faces, a vertex from its edges.
  void Finish(ZELIn<ZELBody> result);

private:
  struct Origin
  {
    TopTools_IndexedMapOfShape sources;
    bool created = false, deleted = false;
    int info = 0;
  };

  ZELGeoFactory* factory;
  ZELHVTJournalList* journal;
  TopTools_IndexedMapOfShape known;                        // the cells of the inputs, then their images
  std::vector<Origin> origins;                             // of these
  int inputCount = 0;
};
