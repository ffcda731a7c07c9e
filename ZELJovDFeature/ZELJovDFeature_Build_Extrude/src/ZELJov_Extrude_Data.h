#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELTopData.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_Factory.h"
#include <source_location>

ZEL_DECLARE(ZELISHM_NewGenerative)

// What one build of an extrude works with.
class ZELJov_Extrude_Data
{
public:
  explicit ZELJov_Extrude_Data(const ZELISpecObject_var& extrude);

  HRESULT Fail(const char* key, const std::vector<ZELUnicodeString>& details = {},             // in the words of `kExtrudeErrors`
               std::source_location = std::source_location::current()) const;

  const ZELISpecObject_var feature;
  const ZELIJov_Extrude_var extrude;
  const ZELISHM_NewGenerative_var generator;
  const ZELIContainer_var container;                       // of the part's features
  const ZELGeoFactory_var factory;
  ZELISpecObject_var part, profile;
  ZELSoftwareConfiguration_var configuration;
  bool isNewConfiguration = false;                         // it is not stored on the extrude yet
};
