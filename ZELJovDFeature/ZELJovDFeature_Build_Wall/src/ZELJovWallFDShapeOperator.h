#pragma once
#include "ZELJovDFeature_Build_Wall/src/ZELJovWallShapeOperator.h"
#include "foundation/src/OperatorRecord.h"

// The folded shape of a wall: the face inside its profile, where the sheet is thickened from. A wall that is tangent to faces of its
// support is laid on them.
class ZEL_EXPORT ZELJovWallFDShapeOperator : public RecordedOperator<ZELJovWallFDShapeOperator, ZELJovWallShapeOperator>
{
public:
  ZELJovWallFDShapeOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> profile, ZELIn<ZELBody> support);
  ~ZELJovWallFDShapeOperator() override;

  void SetProfile2DAxisSurface(ZELSurface_var plane) { sketchPlane = plane; }
  void SetTangentFaces(const ZELListPtrZELFace& faces) { tangentFaces = faces; }
  void SetMiddlePositionOption(unsigned char middle) { isMiddle = middle != 0; }
  void SetOffsetModeForWall(unsigned char moved) { isMoved = moved != 0; }
  void SetOffsetForMiddlePosSketch(double distance) { offset = distance; }
  void SetOffsetValueToOffsetWall(double distance) { offset = distance; }

  void RequireDefinitionOfInputAndOutputObjects() override;
  void Dump(ZELHVTOutput&) override;

  template <class Record> void Exchange(Record&);

protected:
  int RunOperator() override;

private:
  HRESULT MakeSkin(const ZELTopData&, ZELBody_var& skin);
  HRESULT Move(const ZELTopData&, ZELBody_var& skin);
  HRESULT LayOnTangentFaces(const ZELTopData&, ZELBody_var& skin);

  ZELBody_var profile, support;
  ZELSurface_var sketchPlane;
  ZELListPtrZELFace tangentFaces;
  bool isMiddle = false, isMoved = false;
  double offset = 0;
};
