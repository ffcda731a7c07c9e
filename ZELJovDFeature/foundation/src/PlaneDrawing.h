#pragma once
#include "geometry/ZELBody.h"

ZEL_DECLARE(ZELIContainer)
ZEL_DECLARE(ZELISpecObject)

// A new sketch on a plane of the part, in which points and edges of the part are drawn.
class PlaneDrawing
{
public:
  PlaneDrawing(const ZELIContainer_var&, const ZELMathPoint& origin, const ZELMathVector& horizontal, const ZELMathVector& vertical);

  const ZELISpecObject_var& GetSketch() const { return sketch; }

  // In the plane.
  std::array<double, 2> Write(const ZELMathPoint&) const;
  std::array<double, 2> Write(const ZELMathVector&) const;

  // Points on this line are drawn further on.
  void Stretch(const ZELMathLine& border, const ZELMathVector& by) { stretched.emplace_back(border, by); }

  // The new element. A curve keeps its form: where its end is stretched, a line goes on from it. Only lines and arcs can run backwards.
  ZELISpecObject_var Draw(const ZELEdge&, bool backwards = false) const;
  void Constrain() const;                                  // all that is drawn, fully

  // The outline of a wall on this edge of the part. It stays as long as the edge.
  HRESULT DrawWall(const ZELListPtrZELCell& lines, const ZELISpecObject_var& part, const ZELEdge_var& edge) const;

private:
  ZELISpecObject_var DrawArc(const std::array<double, 2>& from, const std::array<double, 2>& middle, const std::array<double, 2>& to) const;
  ZELISpecObject_var Project(const ZELEdge&) const;

  ZELISpecObject_var sketch;
  ZELMathPoint origin;
  ZELMathVector horizontal, vertical;
  std::vector<std::pair<ZELMathLine, ZELMathVector>> stretched;
};
