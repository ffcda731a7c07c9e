#pragma once
#include "geometry/ZELBody.h"

class ZELTopData;

// The face inside the closed wires of a sketch, on the sketch's plane; wires inside another are holes.
//
// Fails with the designer's words when the profile crosses itself, is open or empty, or encloses several separate plates; nothing
// is left in the factory then.
HRESULT MakeSkinFromWires(const ZELGeoFactory_var&, const ZELBody_var& profile, const ZELSurface_var& plane, const ZELTopData&,
                          ZELBody_var& skin);

// The face inside any profile: a sketch's with its plane, else a body that is a face already or a border to be filled.
//
// The face of a sketch is named without its profile, so that it keeps its name when the profile is drawn anew. Each of its edges is made from
// its line, however the wall is moved or joined: what stands on it stays there.
HRESULT MakeSkinFromProfile(const ZELGeoFactory_var&, const ZELBody_var& profile, const ZELSurface_var& sketchPlane, const ZELTopData&,
                            ZELBody_var& skin);
