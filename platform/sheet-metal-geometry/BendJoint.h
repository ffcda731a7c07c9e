#pragma once
#include "sheet-metal-geometry/BendPatch.h"
#include "sheet-metal-geometry/BendWall.h"
#include "sheet-metal-geometry/Extremities.h"
#include "sheet-metal-geometry/SkinCut.h"

// Two planar walls and the bend that joins them. The bend has a high end, to which its axis points, and a low one. Where both walls are open
// it is interrupted, and consists of several strips.
class BendJoint
{
public:
  enum Side
  {
    High,                                                  // as the extremities are ordered
    Low
  };

  // Of all pairs of planes in the two skins those belong together that a bend touches along the longest stretch. With the skins of
  // the wrong side there is none. Throws an input error that says why.
  static BendJoint Find(ZELIn<ZELBody> skin1, ZELIn<ZELBody> skin2, double highRadius, double lowRadius);

  const BendWall& GetWall(int wall) const { return walls[wall]; }
  const BendPatch& GetPatch() const { return patch; }
  const BendPatch& GetCorner() const { return corner; }    // where both walls would meet without a bend
  BendWall::Span GetCommonHeights() const;                 // where both walls lie beside the bend

  // True when the walls lead away from their common corner towards the bend. Where they overlap there, small bends fit on their other
  // skins too.
  bool IsAtEndOfWalls() const;

  // How the bend ends, and what its walls lose there.
  struct End
  {
    struct Loss
    {
      ZELSmExtremity::Relief relief = {};
      bool isInLine = false;                               // all beside the bend, in line with its beginning; else only what lies in front of it
      double behind = 0;                                   // how far behind the bend's beginning that line lies: as far as an earlier bend goes
      bool isParted = false;                               // a foot that stays begins with the earlier bend, behind the gap
    };

    BendPatch::End place;
    std::array<Loss, 2> losses;
  };

  // Comes before the questions below. The radii of a conical bend are those at its ends, and where these lie depends on the radii.
  void FindEnds(const ZELSmExtremity& atHigh, const ZELSmExtremity& atLow, const BendSurroundings&);

  std::vector<BendPatch::Strip> GetStrips() const;
  bool ClosesNotch() const;

  // What bounds the piece that a wall loses at an end. Empty where the wall ends with the bend.
  std::vector<SkinCut::Edge> DrawContour(int wall, Side) const;

private:
  // Between two neighbouring corners of a wall's border near the bend, or turns of its arcs, what lies across the bend is of one kind.
  struct Stretch
  {
    BendWall::Span heights;
    double behind = 0;                                     // how far the wall goes behind the line at which the bend begins, without a gap
    double beyondCorner = -ZELMathInfinite;                // the same in front, from the corner with the other wall; negative before that
    std::optional<gp_Pnt> endInFront;
  };

  // The bend that this one meets at an end.
  struct Neighbour
  {
    std::optional<double> stop;                            // where both walls end because of it
    double inFront = 0;                                    // how far an earlier one goes on in front of a wall's border there
    std::optional<double> beforeBend = {};                 // then the new one ends a hair before that
  };

  BendJoint(const BendWall& first, const BendWall& second, double high, double low, double usedResolution) :
    walls{first, second}, corner(first.GetPlane(), second.GetPlane(), {0, 0}, {0, 1}), highRadius(high), lowRadius(low), resolution(usedResolution) {}

  bool IsConical() const { return std::abs(highRadius - lowRadius) >= resolution; }
  bool Join();
  double FitRadius(double) const;
  bool Touch(const BendPatch::Ball& low, const BendPatch::Ball& high);
  double GetLengthToCorner(int wall, double height) const; // from the bend to where both walls meet
  double GetLengthInFront(int wall, double height) const;  // to the end of the wall
  double GetOverhang(int wall) const;                      // how far beyond their corner the other wall leans over this sheet
  gp_Dir GetWayAcross(int wall) const;                     // behind the bend, at right angles to where both walls meet
  std::vector<Stretch> FindStretches(int wall, const BendWall::Span& heights) const;
  double FindEndBeyondCorner(int wall) const;
  bool IsOpen(int wall, double height) const;
  std::vector<BendWall::Span> FindOpenings(int wall) const;
  bool FindExtents();
  double GetBorder(int wall, Side side) const { return side == High ? extents[wall].high : extents[wall].low; }
  std::vector<TopoDS_Edge> FindBendsAt(int wall, const gp_Pnt&) const;         // where those of the part begin
  double GetBendInFront(int wall, double height) const;
  double GetFlatContact(double bendInFront) const;
  double BeforeBend(Side side, double height) const;       // both would hang together else, or touch in a line
  bool EndsAtBend(int wall, const Stretch&) const;         // in front of the new one
  std::optional<double> FindEarlierBend(Side) const;
  double FindLongEnd(Side, int wall, double shorter, double longer) const;
  BendWall::Span GetBeside(int wall, Side, double height) const;               // what the wall has beyond a bend that ends there
  bool IsTooth(int wall, Side, double height) const;
  bool MakesWay(Side, double height) const;
  bool StandsInPart(Side, double height) const;
  bool EndsWithin(int wall, Side, double height, double width) const;
  End FindEnd(Side, const ZELSmExtremity&) const;
  Neighbour FindNeighbour(Side) const;
  BendPatch::End FindPlace(Side, ZELSmExtremity::Line, const Neighbour&) const;
  End::Loss FindLoss(Side, int wall, double height, const ZELSmExtremity::Relief&, const Neighbour&) const;

  std::array<BendWall, 2> walls;
  std::array<std::vector<BendWall::Span>, 2> heights;      // between which each wall lies beside the bend
  std::array<BendWall::Span, 2> extents;                   // from the first of them to the last
  std::array<std::vector<Stretch>, 2> stretches;           // where both walls lie beside the bend
  std::array<double, 2> beyondCorner{};                    // how much further each wall goes
  BendPatch corner, patch;
  BendSurroundings surroundings;
  std::array<End, 2> ends;
  double highRadius, lowRadius, resolution;
};
