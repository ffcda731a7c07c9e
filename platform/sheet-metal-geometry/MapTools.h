#pragma once
#include "geometry/ZELTopData.h"
#include "sheet-metal-geometry/FoldMap.h"
#include <memory>

class ZELTransfoManager;

// Copies of maps that are done.
class ZEL_EXPORT ZELMapManager
{
public:
  ZELMapManager(ZELIn<ZELGeoFactory>, const ZELTopData&) {}
  void SetOption(int) {}

  // The map followed by a motion. It belongs to no sheet yet.
  ZELIMapTransformation_var CreateClone(ZELIn<ZELIMapTransformation>, const ZELMathTransformation&, bool = false);
};

// Moves flat bodies with their maps.
class ZEL_EXPORT ZELMapTopTools
{
public:
  ZELMapTopTools(ZELIn<ZELGeoFactory>, const ZELTopData&);
  ~ZELMapTopTools();

  // A moved copy, the caller's. Its maps belong to the sheet, without one to that of the originals.
  ZELBody_var MoveUnfoldBody(const ZELMathTransformation&, ZELIn<ZELIMapGraph> sheet, ZELIn<ZELBody> flat);

  ZELHVTJournalList* GetJournal() const { return journal.get(); }              // which cell was moved where
  void InsertJournal();                                    // hands it to the journal of the top data

  // A new journal, the caller's, from the cells of a body to their images.
  static ZELHVTJournalList* JournalMaker(ZELIn<ZELBody>, const ZELTransfoManager&, int = 1);

private:
  ZELGeoFactory* factory;
  ZELTopData topData;
  std::unique_ptr<ZELHVTJournalList> journal;
};
