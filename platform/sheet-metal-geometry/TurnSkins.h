#pragma once
#include "geometry/ZELTopOperator.h"
#include "sheet-metal-geometry/SheetSkins.h"

// Makes bodies whose skins are exchanged: what was the one side of a sheet is then the other.

class ZEL_EXPORT ZELSHMBaseHVTTopOperators
{
public:
  ZELSHMBaseHVTTopOperators(ZELIn<ZELGeoFactory> usedFactory, const ZELTopData& usedData, int = 0) :
    factory(usedFactory), topData(usedData) {}

  // A copy in which the domains that hold one of the faces have new cells, and shells among them are turned over. The others are taken
  // over. The journal tells which cell is whose copy.
  HRESULT DuplicateBody(ZELIn<ZELBody>, const ZELListPtrZELCell& facesToInvert, ZELIn<ZELHVTJournalList>);
  ZELBody_var GetResult() const { return result; }

  // Operators of the modeler; those without a result fail. Integers and flags select nothing.
  HRESULT CreatePrism(ZELIn<ZELBody>, const ZELMathDirection&, double start, double end, int = 0, bool = false);
  HRESULT CreateDynTransfo(ZELIn<ZELBody>, const ZELMathTransformation&);      // a moved copy
  HRESULT CreateAssembleBodies(const ZELListPtrZELBody&, const ZELListPtrZELCell& cellsToMerge);
  HRESULT CreateThick(ZELIn<ZELBody> skin, double distance, int = 0, short = 0);         // moves the skin along its normals
  // The edge at the end of a wire, lengthened straight on up to the limit.
  HRESULT CreateExtrapolWire(ZELIn<ZELBody> wire, ZELIn<ZELVertex> end, int, ZELIn<ZELBody>, ZELIn<ZELBody> limit, double);

private:
  HRESULT Run(ZELTopOperator*);

  ZELGeoFactory* factory;
  ZELTopData topData;
  ZELBody_var result;
};

// Gives the kinds and maps of a body's faces to what the journal says became of them.
class ZEL_EXPORT ZELSHMManageReportBodyAttribute
{
public:
  void SetSoftwareConfiguration(ZELIn<ZELSoftwareConfiguration>) {}
  void SetJournal(ZELIn<ZELHVTJournalList> other) { journal = other; }
  void SetObject(ZELIn<ZELBody>) {}
  void SetOuputBody(ZELIn<ZELBody> other) { output = ZELBody_var(other.Get()); }

  // The images of these faces get the kind of the other skin.
  void SetInverseSkinMode(bool inverse) { inverts = inverse; }
  void SetInverseCells(const ZELListPtrZELCell& faces) { inverseFaces = faces; }

  int Run();                                               // 0 for success

private:
  ZELHVTJournalList* journal = nullptr;
  ZELBody_var output;
  ZELListPtrZELCell inverseFaces;
  bool inverts = false;
};
