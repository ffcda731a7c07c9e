#pragma once
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeOperator.h"

// A wall whose outline is drawn in a sketch: closed wires, those inside another are its holes.
class ZEL_EXPORT ZELJovNewWallOnEdgeSketchBasedOperator : public RecordedOperator<ZELJovNewWallOnEdgeSketchBasedOperator, ZELJovNewWallOnEdgeOperator>
{
public:
  ZELJovNewWallOnEdgeSketchBasedOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> edge, double thickness);

  void SetWallProfile(const ZELBody_var& drawn, const ZELMathTransformation& motion) override { profile = drawn, placement = motion; }
  void GetEndVertices(ZELVertex_var& first, ZELVertex_var& last) override;     // where the wall meets the plane at its foot
  HRESULT CheckWallShapeWire() override;

  void RequireDefinitionOfInputAndOutputObjects() override;
  void Dump(ZELHVTOutput&) override;

  static constexpr short recordedVersion = 2;
  template <class Record> void Exchange(Record&);

protected:
  HRESULT DrawWall(ZELJovWorkingBody& face, ZELHVTJournalList&) override;

private:
  ZELBody_var profile;
  ZELMathTransformation placement;
  ZELJovWorkingBody lowerLimit;
};

ZEL_EXPORT ZELJovNewWallOnEdgeSketchBasedOperator* ZELJovCreateNewWallOnEdgeSketchBasedOperator(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                                                                ZELIn<ZELBody> edge, double thickness);
