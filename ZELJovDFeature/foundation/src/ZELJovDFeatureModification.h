#pragma once
#include "geometry/ZELTopData.h"

// The module's own record in the software configuration of a feature.
extern const ZELSoftwareModification ZELJovDFeatureModification;
