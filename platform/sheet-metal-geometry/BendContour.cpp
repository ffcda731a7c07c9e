/*
 * Draws, edge by edge, the border of what a wall loses at one end of a bend. Points are given as a
 * distance outwards along the contact line and a depth behind it, where a negative depth lies in
 * front of the bend. The caller chains the steps so that each begins where the last one ended:
 * LeaveGap first, as it moves the origin, and GoIntoRelief before one of the two ways to leave the
 * relief.
 */
#include "sheet-metal-geometry/BendContour.h"
#include "geometry/KernelTools.h"
#include "sheet-metal-geometry/SheetError.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <GC_MakeArcOfCircle.hxx>

static double GetStraight(const ZELSmExtremity::Relief& relief)
{
  // A round relief ends in an arc that takes up half its width. With radial 5 and axial 4 the
  // straight sides are 3 long; with radial 1 they would be -1, so there are none and the arc
  // begins at the contact line.
  return relief.round ? std::max(0.0, relief.radial - relief.axial / 2) : relief.radial;
}

std::optional<BendWall::Span> ContactEnd::GetReach(const BendWall& wall, double lengthInFront, double resolution) const
{
  const gp_Lin across(origin, behind);
  const std::optional<BendWall::Span> reach = wall.GetReach(across, resolution);
  // The window stops short of both ends by the resolution, so that a mere touch does not count.
  // Taking the low end of the first span passes over holes between it and the bend.
  const std::vector<BendWall::Span> spans = wall.GetSpans(across, resolution, {resolution - lengthInFront, -resolution});
  if (spans.empty()) return reach;
  return BendWall::Span{spans.front().low, reach ? reach->high : spans.back().high};
}

BendContour::BendContour(const BendWall& ofWall, const ContactEnd& atBend, double lengthBeside, double lengthInFront, double usedResolution) :
  wall(ofWall), contact(atBend), beside(lengthBeside), inFront(lengthInFront), resolution(usedResolution)
{
  // What lies outside of a line that goes behind the bend is on its left, or on its right.
  const bool isLeft = (gp_Vec(wall.GetPlane().Axis().Direction()) ^ contact.behind).Dot(contact.outwards) > 0;
  keepSide = isLeft ? -1 : 1;
}

void BendContour::Draw(const gp_Pnt& from, const gp_Pnt& to)
{
  // Points that coincide are skipped, as the kernel cannot make an edge of them. Callers can
  // therefore pass steps of no length, such as the sides of a relief without a straight part.
  if (from.Distance(to) > resolution) edges.push_back({BRepBuilderAPI_MakeEdge(from, to), keepSide});
}

void BendContour::LeaveGap(double width)
{
  const gp_Pnt end = contact.At(width, 0);
  Draw(contact.origin, end);
  contact.origin = end;
}

void BendContour::GoBack(double low)
{
  // Looks against the outward direction, hence the minus sign for the distance that is found.
  const std::optional<BendWall::Span> width = wall.GetReach(gp_Lin(contact.At(0, low), -contact.outwards), resolution);
  if (width) Draw(contact.At(0, low), contact.At(-width->high, low));
}

void BendContour::GoOnInLine(double from, double behind)
{
  const std::optional<BendWall::Span> reach = wall.GetReach(gp_Lin(contact.origin, contact.outwards), resolution);
  const bool endsHere = reach && reach->high < from + resolution;              // at the bend of an earlier wall
  if (endsHere || beside <= from) return;
  Draw(contact.At(from, 0), contact.At(from, behind));
  Draw(contact.At(from, behind), contact.At(beside, behind));
}

// It may end in a hole or in another relief, but not beyond the wall.
void BendContour::GoIntoRelief(const ZELSmExtremity::Relief& relief)
{
  // The end of the last span is the wall's far border, whatever holes lie before it. The line must
  // meet the wall, or there is no last span.
  const double depth = wall.GetSpans(gp_Lin(contact.origin, contact.behind), resolution).back().high;
  if (relief.radial >= depth) ThrowSheetError("DeepRelief", {relief.radial, depth});
  const gp_Pnt start = contact.At(0, GetStraight(relief)), finish = contact.At(relief.axial, GetStraight(relief));
  Draw(contact.origin, start);
  if (!relief.round) return Draw(start, finish);
  const GC_MakeArcOfCircle arc(start, contact.At(relief.axial / 2, relief.radial), finish);
  edges.push_back({BRepBuilderAPI_MakeEdge(arc.Value()), keepSide});
}

void BendContour::LeaveReliefInLine(const ZELSmExtremity::Relief& relief)
{
  Draw(contact.At(relief.axial, GetStraight(relief)), contact.At(relief.axial, 0));
  GoOnInLine(relief.axial);
}

void BendContour::LeaveReliefBehind(const ZELSmExtremity::Relief& relief, double low)
{
  const gp_Pnt finish = contact.At(relief.axial, GetStraight(relief));
  const ContactEnd beyond{contact.At(relief.axial, 0), contact.outwards, contact.behind};
  const std::optional<BendWall::Span> back = beyond.GetReach(wall, inFront, resolution);
  // With low -2, a wall that reaches to -10 and a relief 3 wide, 8 is more than 3: the contour
  // goes to -2 and back across the relief. If the wall reaches only to -4, it runs on to -4.
  if (back && low - back->low > relief.axial) {            // in a cut-out the wall goes on beside the flange
    Draw(finish, beyond.At(0, low));
    Draw(beyond.At(0, low), contact.At(0, low));
  }
  else Draw(finish, beyond.At(0, back ? back->low : low)); // there may be another relief in between
}
