#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"
#include "sheet-metal-geometry/FoldMap.h"

// The rigid motion with which a map carries what stands on an edge: the frame of the edge (point, tangent, normal of the skin) onto that
// of its image.
class ZEL_EXPORT ZELSmComputeInduceAnalyticTransformation
{
public:
  ZELSmComputeInduceAnalyticTransformation(const ZELTopData&, const ZELListPtrZELCell& cells, ZELIn<ZELIMapTransformation>);

  void SetContainerOfSuportingCell(ZELIn<ZELBody> folded) { foldedSkin = ZELBody_var(folded.Get()); }
  void SetTargetOfPoseSur(ZELIn<ZELBody> flat) { flatSkin = ZELBody_var(flat.Get()); }
  void SetApplyMode(int) {}
  void SetContext(const ZELISpecObject_var&) {}

  int Run();                                               // 1 when it fails
  ZELMathTransformation* GetInduceMathTransfo() const;     // new, the caller's; null when there is none

private:
  HRESULT GetFrame(const ZELBody_var& skin, const ZELMathPoint& start, const ZELMathPoint& end, ZELMathAxis&) const;

  ZELListPtrZELCell cells;
  ZELIMapTransformation_var map;
  ZELBody_var foldedSkin, flatSkin;
  ZELMathTransformation transformation;
  bool done = false;
};
