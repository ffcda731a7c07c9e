#pragma once
#include "geometry/ZELBody.h"

// Puts the side to keep on a geometric object, and reads it back.
class ZEL_EXPORT ZELJov_KeepSideUtilities
{
public:
  ZELJov_KeepSideUtilities() = default;
  explicit ZELJov_KeepSideUtilities(const ZELGeometry_var& bearer) : geometry(bearer) {}
  virtual ~ZELJov_KeepSideUtilities() = default;

  void SetGeometry(const ZELGeometry_var& bearer) { geometry = bearer; }

  HRESULT CreateIntegerAttribute(int side);
  HRESULT GetIntegerAttribute(int& side) const;            // 0 when it fails

  // The edges of a body that have a side to keep.
  struct SplittingElement
  {
    ZELCell* edge;
    int side;
  };
  static std::vector<SplittingElement> GetSplittingElements(ZELIn<ZELBody>);
  static void SetSplittingElements(const ZELListPtrZELGeometry& edges, const ZELRawCollint& sides);

private:
  ZELGeometry_var geometry;
};
