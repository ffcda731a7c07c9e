#pragma once
#include "document/ZELSpecObject.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "interfaces/ZELIJov_Wall.h"
#include <vector>

// What an edge of a laid profile touches on a body.
struct EdgeContact
{
  ZELCell* edge;
  bool isInside;                                           // it lies inside a face, not along the border of one
  ZELListPtrZELCell skins, sides;                          // the faces there
};

// The wall's profile, placed where the wall is, where it lies on a body. Null, with success, when it touches nothing.
HRESULT LayProfile(const ZELIJov_Wall_var&, const ZELGeoFactory_var&, ZELSoftwareConfiguration*, const ZELBody_var& body,
                   ZELJovWorkingBody& laid);

// The same for a profile that stands in its place already.
HRESULT LayBody(const ZELGeoFactory_var&, const ZELBody_var& profile, const ZELBody_var& body, ZELJovWorkingBody& laid);

std::vector<EdgeContact> FindContacts(const ZELBody_var& laid, const ZELBody_var& body);

// The feature that made a face of the body, and the one that has generated it.
void AppendMakers(ZELIn<ZELCell> face, const ZELBody_var& body, ZELListValZELISpecObject_var& features);

// The face with those that face it on the other skin.
void AppendWithLinked(ZELIn<ZELCell> face, ZELListPtrZELFace&);
