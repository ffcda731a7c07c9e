#pragma once
#include "sheet-metal-geometry/BendPatch.h"
#include "sheet-metal-geometry/BendWall.h"
#include "sheet-metal-geometry/Extremities.h"
#include "sheet-metal-geometry/SkinCut.h"

// Two planar walls and the bend that joins them. The bend has a high end, to which its axis points, and a low one. Where neither
// wall reaches their corner it is interrupted, and consists of several strips.
class BendJoint
{
public:
  enum Side
  {
    Low = -1,
    High = 1
  };

  // Of all pairs of planes in the two skins those belong together that a bend touches along the longest stretch. With the skins of
  // the wrong side there is none. Throws an input error that says why.
  static BendJoint Find(ZELIn<ZELBody> skin1, ZELIn<ZELBody> skin2, double highRadius, double lowRadius);

  const BendWall& GetWall(int wall) const { return walls[wall]; }
  const BendPatch& GetPatch() const { return patch; }
  BendPatch GetCorner() const;                             // where both walls would meet without a bend
  BendWall::Span GetCommonHeights() const;                 // where both walls lie beside the bend

  // Whether a flange of the part stands on the wider wall beside the other one, where a longer bend would cut it off.
  bool HasFlangeBeside(Side, ZELIn<ZELBody> part) const;

  // Comes before the questions below. The radii of a conical bend are those at its ends, and where these lie depends on the extremities.
  void SetEnds(const ZELSmExtremity& atLow, const ZELSmExtremity& atHigh);

  // True when the walls lead away from their common corner towards the bend. Where they overlap there, small bends fit on their other
  // skins too.
  bool IsAtEndOfWalls() const;

  std::vector<BendPatch::Strip> GetStrips(const ZELSmExtremity& atLow, const ZELSmExtremity& atHigh) const;

  // What bounds the piece that a wall loses, where it is wider than the bend: from the end of the contact line to the wall's border,
  // around the relief, or straight on where the bend has a limit or the wall ends in line with it. Empty where the wall ends with the bend.
  std::vector<SkinCut::Edge> DrawContour(int wall, Side, const BendPatch::End&, const ZELSmExtremity&, bool endsAtBend) const;

private:
  BendJoint(const BendWall& first, const BendWall& second, double high, double low, double usedResolution) :
    walls{first, second}, highRadius(high), lowRadius(low), resolution(usedResolution) {}

  bool IsConical() const { return std::abs(highRadius - lowRadius) >= resolution; }
  bool Join();
  bool Touch(const BendPatch::Ball& low, const BendPatch::Ball& high);
  double GetLengthToCorner(int wall, double height) const; // from the bend to where both walls meet
  gp_Dir GetWayAcross(int wall) const;                     // behind the bend, at right angles to where both walls meet
  double FindLengthInFront(int wall, const BendWall::Span& common) const;
  bool IsHole(int wall, double height) const;
  bool IsHole(int wall, const BendWall::Span& before, const BendWall::Span& after) const;
  void LeaveStretchesOfOneWall();
  void Limit(const ZELSmExtremity& atLow, const ZELSmExtremity& atHigh);
  double GetBorder(int wall, Side side) const { return side == High ? heights[wall].back().high : heights[wall].front().low; }
  int GetWiderWall(Side) const;                            // the one that goes further there
  bool GoesOnBeside(int wall, Side) const;
  BendPatch::End GetEnd(Side, const ZELSmExtremity&) const;

  std::array<BendWall, 2> walls;
  std::array<std::vector<BendWall::Span>, 2> heights;      // between which each wall lies beside the bend
  std::array<BendWall::Span, 2> extents;                   // of the walls there, also beyond the bend's limits
  std::array<double, 2> lengthsInFront{};                  // from the bend to the ends of the walls
  BendPatch patch;
  double highRadius, lowRadius, resolution;
};
