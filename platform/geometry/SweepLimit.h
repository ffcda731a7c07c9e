#pragma once
#include "geometry/HistoryRecorder.h"

// A surface or a body at which a sweep ends: what lies beyond it, looking outwards, is taken away.
class SweepLimit
{
public:
  // A plane has no end; neither has a body of one planar face. The geometry becomes the parent of the edges at the limit, unless it
  // is a body. The direction is that of the sweep.
  SweepLimit(const ZELGeometry_var& geometry, const ZELBody_var& body, const ZELMathDirection& direction, bool isStart);

  // Throws an input error when a part of the far end stays, because the limit does not reach across the whole sweep.
  TopoDS_Shape Cut(const TopoDS_Shape& swept, const TopoDS_Shape& farEnd, int info, double tolerance, HistoryRecorder&) const;

  const TopoDS_Shape& GetShape() const { return shape; }

private:
  bool IsBeyond(const TopoDS_Shape& piece, double tolerance) const;

  ZELGeometry_var parent;
  ZELMathDirection outwards;
  TopoDS_Shape shape;
};
