#pragma once
#include "geometry/ZELTopOperator.h"
#include <unordered_map>

// Makes copies of bodies, surfaces, curves and points; attributes are copied with them.
class ZEL_EXPORT ZELCloneManager
{
public:
  explicit ZELCloneManager(ZELIn<ZELGeoFactory>, int type = 1, ZELIn<ZELSoftwareConfiguration> = nullptr);

  // What is added without an image gets one by the run.
  void Add(ZELIn<ZELGeometry>, ZELIn<ZELGeometry> image = nullptr);
  int Run();

  // Of an added object, or of a cell of an added body; null when there is none.
  ZELGeometry_var ReadImage(ZELIn<ZELGeometry>) const;

  // Reports the image of the object, or those of a body's cells. An object that is its own image needs no report.
  HRESULT WriteReport(ZELIn<ZELGeometry>, ZELIn<ZELHVTJournalList>, int type = ZELHVTJournalItem::Modification, bool = false) const;

protected:
  ZELMathTransformation transformation;
  bool replacesSurfaces = false;

private:
  ZELGeometry_var MakeImage(ZELGeometry&);
  ZELBody_var Move(ZELBody&);
  ZELBody_var ReplaceSurfaces(ZELBody&);

  ZELGeoFactory_var factory;
  ZELListPtrZELGeometry added;
  std::unordered_map<const ZELGeometry*, ZELGeometry_var> images;
};

// Makes moved copies.
class ZEL_EXPORT ZELTransfoManager : public ZELCloneManager
{
public:
  enum Type
  {
    MovesBodies = 10,
    ReplacesSurfaces = 50,                                 // nothing moves: faces on an added surface are put on its image
    MovesGeometry = 90                                     // surfaces, curves and points
  };

  ZELTransfoManager(const ZELMathTransformation&, ZELIn<ZELGeoFactory>, int type, ZELIn<ZELSoftwareConfiguration> = nullptr);
};

// Copies domains into another body. The copies have the same cells, so that they can be turned over without losing names. With full
// duplication they get new cells, which are reported.
class ZEL_EXPORT ZELSmartBodyDuplicator : public ZELTopOperator
{
public:
  ZELSmartBodyDuplicator(ZELIn<ZELBody> target, ZELIn<ZELBody> source, const ZELTopData&);

  void SetFullDuplication(int mode) { full = mode != 0; }
  void SetDuplicateLyingOn(int) {}

  ZELDomain_var Duplicate(ZELIn<ZELDomain>);               // of the source; each is copied once
  ZELGeometry_var GetImage(ZELIn<ZELGeometry>) const;      // of a domain or a cell; null when it was not copied

protected:
  int RunOperator() override;                              // copies all domains

private:
  ZELDomain_var Clone(const ZELDomain&);

  ZELBody_var target, source;
  ZELCloneManager clones;
  std::unordered_map<const ZELGeometry*, ZELDomain_var> copies;
  bool full = false;
};
