#pragma once
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include <memory>
#include <source_location>

// What every step of a build knows of the feature and of the part that it changes.
struct WallInputs
{
  ZELIJovNewWallOnEdge_var feature;
  ZELISpecObject_var specification;
  ZELSoftwareConfiguration_var configuration;
  ZELGeoFactory_var factory;
  std::shared_ptr<ZELJovNewWallOnEdgeBuildTools> tools;
  ZELBody_var part;
  double thickness = 0, resolution = 0;
  bool isPreview = false, isExploding = false;

  HRESULT Fail(const char* key, const std::vector<double>& values = {}, std::source_location = std::source_location::current()) const;

  // The designer looks at the element first.
  HRESULT FailOn(const ZELISpecObject_var& element, const char* key, const std::vector<double>& values = {},
                 std::source_location = std::source_location::current()) const;
  HRESULT AddSickFeature(const ZELListValZELISpecObject_var& withoutBody) const;

  // Only when the part itself is built.
  void Warn(const ZELUnicodeString&, std::source_location = std::source_location::current()) const;
};
