#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"
#include "interfaces/ZELIJov_Extrude.h"

// Looks at the profile of an extrude or a rolled wall: which curves it has, in which order.
class ZELJov_ExtrudeProfileTools
{
public:
  enum EdgeKind { Line = 0, Circle = 1, OtherCurve = 2 };
  enum SketchKind { Lines = 1, OneCircle = 2, Circles = 3, LinesAndCircles = 4, OtherCurves = 5 };
  static constexpr double kSmooth = 0.05 * ZELDegreeToRadian;                  // edges within this angle go on in each other

  explicit ZELJov_ExtrudeProfileTools(const ZELISpecObject_var& sketch) : profile(sketch) {}

  // What the profile consists of. Two arcs of one circle count as one circle.
  HRESULT ComputeSketchType(int& kind) const;

  // The edges as the wire runs, with their kinds, and the vertex between each and the next one; the last one has none. Fails unless the
  // profile is one wire.
  HRESULT GetOrderedEdges(ZELListPtrZELCell& edges, ZELRawCollint& kinds, ZELListPtrZELVertex& vertices) const;

  // What keeps an extrude from taking the profile: the key of a message of `kExtrudeErrors` and its details. The key is null when nothing
  // does: one open wire of lines, and of arcs that go on smoothly in their neighbours.
  struct Fault
  {
    const char* key = nullptr;
    std::vector<ZELUnicodeString> details = {};
  };
  Fault FindFault() const;

  // The line that was drawn first: the wall on it stays in place in the flat pattern. Fails without one.
  HRESULT GetReferenceLine(ZELMathPoint& start, ZELMathPoint& end) const;
  static bool IsEdgeOnSegment(ZELIn<ZELEdge>, const ZELMathPoint& start, const ZELMathPoint& end);     // over the segment's middle

  // A copy of the profile's body in which neighbours that lie in one line are one edge; null when there are none.
  HRESULT MergeCollinearEdges(const ZELTopData&, ZELBody_var& simplified) const;

  static EdgeKind GetEdgeKind(ZELIn<ZELEdge>);

  // The angle is that of the arc, not of its circle. Fails for any other edge.
  static HRESULT GetArcData(ZELIn<ZELEdge>, ZELMathPoint& centre, double& radius, double& angle);

  // How much of the sheet's thickness lies between an arc of the profile, oriented as the wire runs, and its centre: from 0 to 1.
  static double GetPartInside(ZELIJov_Extrude&, ZELIn<ZELEdge> arc, short orientation);

private:
  ZELISpecObject_var profile;
};
