#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJov_Wall.h"

// Brings the tangency list of a wall up to date with the part before it, each time before the wall is built.
//
// What designates nothing any more, or no longer lies along the profile, is removed, and the designer is warned. An element whose
// feature failed or is switched off only waits: it is kept, and the wall cannot be built without it.
class WallTangencyResolution
{
public:
  WallTangencyResolution(const ZELIJov_Wall_var&, const ZELISpecObject_var& input, const ZELGeoFactory_var&, ZELSoftwareConfiguration*);

  HRESULT Run(ZELListPtrZELFace& tangentFaces);

private:
  enum class State { Resolves, Waits, Gone };
  State GetState(const ZELISpecObject_var& element) const;

  void RemoveGone();
  void RemoveFromOtherSheets();
  void RemoveAwayFromProfile();
  bool GivesASheet() const;
  void Remove(int position, const ZELISpecObject_var& element);
  void Warn() const;

  ZELIJov_Wall_var wall;
  ZELISpecObject_var input;
  ZELGeoFactory_var factory;
  ZELSoftwareConfiguration* configuration;
  ZELBody_var body;
  bool removed = false, waits = false;                     // for a part of an element
  std::vector<ZELUnicodeString> onOtherSheets;             // features to which the wall would have to be joined as well
};
