#pragma once
#include "sheet-metal-geometry/BendWall.h"
#include "sheet-metal-geometry/Extremities.h"
#include "sheet-metal-geometry/SkinCut.h"

// The end of a bend's contact line in the plane of its wall.
struct ContactEnd
{
  gp_Pnt origin;
  gp_Vec outwards, behind;                                 // along the line, away from the bend; across it, into the wall that stays

  gp_Pnt At(double outside, double depth) const { return origin.Translated(outwards * outside + behind * depth); }

  // How far the wall goes behind the bend there, and in front of it, where holes do not end it within this length.
  std::optional<BendWall::Span> GetReach(const BendWall&, double lengthInFront, double resolution) const;
};

// Drawn along what a wall loses at the end of a bend: from there to its border.
class BendContour
{
public:
  // The wall goes on beside the end of the bend, and in front of it.
  BendContour(const BendWall&, const ContactEnd&, double lengthBeside, double lengthInFront, double resolution);

  void LeaveGap(double width);                             // all else begins beside it
  void GoAcross(double low) { Draw(contact.origin, contact.At(0, low)); }
  void GoBack(double low);                                 // in front of the bend, up to the side of an arm
  void GoOnInLine(double from, double behind = 0);         // with the bend's beginning, or behind it, up to the end of the wall

  void GoIntoRelief(const ZELSmExtremity::Relief&);
  void LeaveReliefInLine(const ZELSmExtremity::Relief&);
  void LeaveReliefBehind(const ZELSmExtremity::Relief&, double low);

  const std::vector<SkinCut::Edge>& GetEdges() const { return edges; }

private:
  void Draw(const gp_Pnt& from, const gp_Pnt& to);

  const BendWall& wall;
  ContactEnd contact;
  double beside, inFront, resolution;
  int keepSide;
  std::vector<SkinCut::Edge> edges;
};
