#pragma once
#include "ZELJovDFeature_Build_Wall/src/ZELJovWallShapeOperator.h"
#include "foundation/src/OperatorRecord.h"

// The flat shape of a wall, made from its folded shape that was moved into the flat pattern. A tangent wall is laid on the skin on
// which it stands.
class ZELJovWallFPShapeOperator : public RecordedOperator<ZELJovWallFPShapeOperator, ZELJovWallShapeOperator>
{
public:
  ZELJovWallFPShapeOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> movedShape, ZELIn<ZELBody> flatSupport);
  ~ZELJovWallFPShapeOperator() override;

  void SetTangentWallCreation(const bool& tangent) { isTangent = tangent; }
  void SetExtractBody(const ZELBody_var& body) { skinOfSupport = body; }
  void SetEdgesToMerge(const ZELListPtrZELCell& edges) { edgesToMerge = edges; }

  void RequireDefinitionOfInputAndOutputObjects() override;
  void Dump(ZELHVTOutput&) override;

  template <class Record> void Exchange(Record&);

protected:
  int RunOperator() override;

private:
  ZELBody_var shape, support, skinOfSupport;               // the support itself is only recorded
  bool isTangent = false;
  ZELListPtrZELCell edgesToMerge;
};
