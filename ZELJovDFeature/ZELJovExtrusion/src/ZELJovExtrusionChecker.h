#pragma once
#include "document/ZELSpecObject.h"

// Tells whether an extrusion can be built from a profile, and whether an element can be its fixed point. The answer is 0 or E_FAIL;
// callers say why in their own words.
class ZEL_EXPORT ZELJovExtrusionChecker
{
public:
  ZELJovExtrusionChecker() = default;
  explicit ZELJovExtrusionChecker(const ZELISpecObject_var& checked) : extrusion(checked) {}
  virtual ~ZELJovExtrusionChecker() = default;

  // One open wire in one plane that does not meet itself. A sketch that has not been built yet passes.
  HRESULT CheckProfile(const ZELISpecObject_var& profile, unsigned char skipsSelfIntersection) const;

  // Straight lines and ends of the profile.
  HRESULT CheckForFixedTopology(const ZELISpecObject_var& profile, const ZELISpecObject_var& fixed) const;

private:
  ZELISpecObject_var extrusion;
};
