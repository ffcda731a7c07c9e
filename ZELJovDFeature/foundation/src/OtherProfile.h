#pragma once
#include "document/ZELSpecObject.h"

// After a feature got another profile: what stands on it at a line of the old one goes to the line that takes its place, and so does what the
// feature has for single places of its profile. Where no line does, it waits for the old profile.
ZEL_EXPORT void ZELJovFollowProfile(const ZELISpecObject_var& feature, const ZELISpecObject_var& old, const ZELISpecObject_var& profile);
