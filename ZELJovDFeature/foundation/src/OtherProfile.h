#pragma once
#include "document/ZELSpecObject.h"

// After a feature got another profile: what stands on it at a line of the old one goes to the line that takes its place, and so does what the
// feature has for single places of its profile. Where no line does, it waits for the old profile. A line that runs the other way exchanges the
// sides of a wall that stands there.
ZEL_EXPORT void ZELJovFollowProfile(const ZELISpecObject_var& feature, const ZELISpecObject_var& old, const ZELISpecObject_var& profile);
