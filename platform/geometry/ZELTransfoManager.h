#pragma once
#include "geometry/ZELTopOperator.h"

// Copies objects. What is added without an image gets one by the run.
class ZEL_EXPORT ZELCloneManager
{
public:
  explicit ZELCloneManager(ZELIn<ZELGeoFactory>, int type = 1, ZELIn<ZELSoftwareConfiguration> = nullptr);
  virtual ~ZELCloneManager() = default;

  void Add(ZELIn<ZELGeometry>, ZELIn<ZELGeometry> image = nullptr);
  virtual int Run();

  // Of an added object or one of its cells; null when there is none.
  ZELGeometry_var ReadImage(ZELIn<ZELGeometry>) const;

  // Reports the image in the journal.
  HRESULT WriteReport(ZELIn<ZELGeometry>, ZELIn<ZELHVTJournalList>, int type = ZELHVTJournalItem::Modification, bool = false) const;
};

// Moves objects; the originals stay.
class ZEL_EXPORT ZELTransfoManager : public ZELCloneManager
{
public:
  enum Type
  {
    MovesBodies = 10,
    ReplacesSurfaces = 50,                                 // faces get the surface that was added as the image of theirs
    MovesGeometry = 90                                     // surfaces and curves alone
  };

  ZELTransfoManager(const ZELMathTransformation&, ZELIn<ZELGeoFactory>, int type, ZELIn<ZELSoftwareConfiguration> = nullptr);
  int Run() override;
};

// Copies domains of one body into another. The copies have the same cells; with full duplication they get new ones, which are
// reported.
class ZEL_EXPORT ZELSmartBodyDuplicator : public ZELTopOperator
{
public:
  ZELSmartBodyDuplicator(ZELIn<ZELBody> target, ZELIn<ZELBody> source, const ZELTopData&);

  void SetFullDuplication(int mode) { full = mode != 0; }
  void SetDuplicateLyingOn(int) {}

  int Run() override;                                      // all domains that are not copied yet
  ZELDomain_var Duplicate(ZELIn<ZELDomain>);
  ZELGeometry_var GetImage(ZELIn<ZELGeometry>) const;      // of a domain or a cell

private:
  ZELBody_var target, source;
  bool full = false;
};
