#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJov_Wall.h"

// Brings the tangency list of a wall up to date with the part before it, each time before the wall is built.
//
// What designates nothing any more is removed. What only lies away from the profile now, or on a second sheet, stays what the designer
// chose: the wall is built without it until that changes. Both are warned of. An element whose feature failed or is switched off only
// waits: the wall cannot be built without it.
class WallTangencyResolution
{
public:
  WallTangencyResolution(const ZELIJov_Wall_var&, const ZELISpecObject_var& input, const ZELGeoFactory_var&, ZELSoftwareConfiguration*);

  // None for a wall that stands alone.
  HRESULT Run(ZELListPtrZELFace& tangentFaces);

private:
  enum class State { Resolves, Waits, Gone };
  State GetState(const ZELISpecObject_var& element) const;

  void RemoveGone();
  void FindAwayFromProfile();
  void FindOnOtherSheets();
  void Warn() const;

  ZELIJov_Wall_var wall;
  ZELISpecObject_var input;
  ZELGeoFactory_var factory;
  ZELSoftwareConfiguration* configuration;
  ZELBody_var body;
  bool removed = false, waits = false;                     // for a part of an element
  ZELListValZELISpecObject_var elements, away, onOtherSheets;
};
