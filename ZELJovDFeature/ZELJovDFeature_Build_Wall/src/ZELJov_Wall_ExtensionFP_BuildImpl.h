#pragma once
#include "ZELJovDFeature_Build_Wall/src/WallBuild.h"

// Builds a wall flat: its folded shape, moved as a whole. A wall without tangency stays where it is until a bend connects it; a
// tangent one goes with the face on which it lies.
class ZELJov_Wall_ExtensionFP_BuildImpl : public WallBuild
{
protected:
  HRESULT BuildSlaveShape() override;
  HRESULT BuildSlaveResult() override;

private:
  HRESULT MakeMap();
  HRESULT FollowSupport(ZELIMapTransformation_var& ofSupport);
  HRESULT MoveShape();
  HRESULT LayOnFlatSupport();
  void BindMap();

  // The rigid motion by which a map carries the wall, at an edge of it on the support.
  HRESULT ComputeAnalyticUnfoldTransformation(const ZELEdge_var&, ZELIMapTransformation&, ZELMathTransformation&);
  HRESULT ComputeInducedUnfoldTransformation(const ZELEdge_var&, ZELIMapTransformation&, ZELMathTransformation&);

  ZELISpecObject_var foldedInput, flatInput;
  ZELBody_var foldedShape;
  ZELListPtrZELCell lyingEdges;                            // of the folded shape, on the support
  int side = 0;                                            // of the support's skin
  ZELIMapTransformation_var map;
};
