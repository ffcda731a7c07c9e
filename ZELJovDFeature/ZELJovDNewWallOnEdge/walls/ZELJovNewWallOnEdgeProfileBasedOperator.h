#pragma once
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeOperator.h"

// The walls that an open profile draws when it is swept along an edge: one skin, with a face for each part of the profile.
class ZEL_EXPORT ZELJovNewWallOnEdgeProfileBasedOperator : public ZELJovNewWallOnEdgeOperator
{
public:
  ZELJovNewWallOnEdgeProfileBasedOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> edge, double thickness);

  void SetWallProfile(const ZELBody_var& drawn, const ZELMathTransformation& motion) override { profile = drawn, placement = motion; }
  void SetExtrusionDirection(const ZELMathDirection& along) { direction = along; }

  // From the profile on; a plane ends the sweep there. A null plane leaves the one that was set before.
  void SetExtrusionLimits(double start, double end, const ZELPlane_var& startPlane, const ZELPlane_var& endPlane);

  HRESULT CheckWallShapeWire() override;

protected:
  HRESULT DrawWall(ZELJovWorkingBody& skin, ZELHVTJournalList&) override;

private:
  void ReportEnds(ZELHVTJournalList&, ZELIn<ZELCell> face, const ZELListPtrZELGeometry& parents) const;

  ZELBody_var profile;
  ZELMathTransformation placement;
  ZELMathDirection direction;
  double lengths[2] = {0, 0};
  ZELPlane_var planes[2];
};

ZEL_EXPORT ZELJovNewWallOnEdgeProfileBasedOperator* ZELJovCreateNewWallOnEdgeProfileBasedOperator(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                                                                  ZELIn<ZELBody> edge, double thickness);
