// The legs of an extrusion that is exploded: which of them become walls, and how they hang together.
#include "ZELJovExtrusion/src/ExtrusionCorner.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionExploder.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"

// Only for flat faces: the support must be a plane.
static ZELMathPlane PlaneOf(const ZELFace_var& face)
{
  return ZELPlane_var(face->GetSurface()->GetSupport())->GetMathPlane();
}

// Whether the second part of the profile begins where the first one ends, and turns by less than the angle there.
static bool GoesOnSmoothly(const ZELListPtrZELCell& first, const ZELListPtrZELCell& second, double angle)
{
  // Lists count from 1, so these are the last edge of the first part and the first edge of the
  // second; neither part may be empty. Edges without a common vertex do not go on smoothly.
  const ZELEdge_var before(first[first.Size()]), next(second[1]);
  ZELListPtrZELCell corner;
  before->GetCommonCells(next.Get(), 0, 0, corner);
  return corner.Size() && before->GetContinuity(ZELVertex_var(corner[1]), next, angle) == 2;
}

static bool IsPlanar(const ZELFace_var& face)
{
  return ZELSHMBaseSurface(face->GetSurface()).IsPlanar();
}

// The legs of all pieces of the profile, in its order.
void ZELJovExtrusionExploder::SortLegs()
{
  ZELISpecObject_var profile;
  extrude->GetProfile(profile);
  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
  for (int piece = 1; piece <= drawn->GetNumberOfDomains(); ++piece) {
    const ZELDomain_var wire = drawn->GetDomain(piece);
    for (int position = 1; position <= wire->GetNumberOfCells(); ++position) AddLeg(wire->GetCell(position).Get(), piece);
  }
  // Must wait until all legs are there, since an arc is judged by the legs on both sides. The loop
  // below in turn needs the final isArc.
  ChooseArcs();

  // No bend joins any other curved leg to the next one: they stay together.
  const auto isCurved = [&](const Leg& leg) { return !leg.isArc && !IsPlanar(leg.face); };
  for (std::size_t index = 1; index < legs.size(); ++index) {
    Leg &leg = legs[index], &before = legs[index - 1];
    if (leg.piece == before.piece && (isCurved(leg) || isCurved(before))) leg.isWall = before.isWall = false;
  }

  ZELListPtrZELCell faces, edges;
  if (const auto* const positioning = ZELJovExtrusionPositioningAttribute::Of(foldedBody)) positioning->GetPositioning(faces, edges);
  // The leg whose face the positioning attribute names first stays in place. Without such a face,
  // fixed keeps its value.
  for (const Leg& leg : legs)
    if (faces.Size() && leg.face.Get() == faces[1]) fixed = leg.number;
}

// Lines that go on straight ahead may be one leg.
void ZELJovExtrusionExploder::AddLeg(ZELCell* edge, int piece)
{
  ZELListPtrZELCell children;
  ZELMfJournalToolsBox::FindChildren(journal.get(), edge, children, 1);
  const auto isFace = [&](ZELCell* child) { return child->GetDimension() == 2 && child->IsIn(foldedBody.Get()); };
  const auto face = std::ranges::find_if(children, isFace);
  // A line that left no face in the folded body yields no leg.
  if (face == children.end()) return;
  // The line before gave the same face, so this one only joins its edges and no new leg is
  // numbered.
  if (!legs.empty() && legs.back().face.Get() == *face) {
    legs.back().profileEdges.Append(edge);
    return;
  }
  // The number is the index in legs; FindBefore and GetOutwards rely on that.
  Leg leg{ZELFace_var(*face), nullptr, {edge}, piece, legs.size()};
  leg.isWall = IsPlanar(leg.face);
  // Only a first guess: any cylinder passes here, and ChooseArcs strikes out those that are no
  // bends.
  leg.isArc = ZELSmRevolFace(leg.face).IsCylindrical();

  // Lines that go on nearly straight have no bend between them: they stay together.
  if (leg.isWall && !legs.empty() && IsPlanar(legs.back().face) &&
      GoesOnSmoothly(legs.back().profileEdges, leg.profileEdges, kSmoothAngle))
    legs.back().isWall = leg.isWall = false;
  legs.push_back(leg);
}

// An arc is a bend between two straight legs that it joins smoothly. Near half a turn these have no corner that would place it.
void ZELJovExtrusionExploder::ChooseArcs()
{
  // The corner lies radius * tan(turn / 2) beyond the arc's ends: at 90 degrees one radius away,
  // at 170 already about 11.4, and at 180 the legs are parallel and never meet.
  constexpr double tangent = 0.05 * ZELDegreeToRadian, largestTurn = 171 * ZELDegreeToRadian;
  for (std::size_t index = 0; index < legs.size(); ++index) {
    Leg& leg = legs[index];
    // The tests of the index come first, so that no neighbour is read beyond the ends. The first
    // and last leg are therefore never arcs, which lets FindBefore step over an arc without a
    // check.
    leg.isArc &= index > 0 && index + 1 < legs.size() && IsPlanar(legs[index - 1].face) && IsPlanar(legs[index + 1].face) &&
                 ZELSmRevolFace(leg.face).GetAngle() < largestTurn &&
                 GoesOnSmoothly(legs[index - 1].profileEdges, leg.profileEdges, tangent) &&
                 GoesOnSmoothly(leg.profileEdges, legs[index + 1].profileEdges, tangent);
  }
}

static bool IsRectangle(const ZELFace_var& face)
{
  const ZELListPtrZELCell edges = CellsOf(face, 1);
  std::vector<ZELMathDirection> directions;
  for (ZELCell* const edge : edges)
    if (const ZELLine_var line = ZELEdge_var(edge)->GetCurve()) directions.push_back(line->GetDirection());
  const auto isSquare = [&](const ZELMathDirection& other) {
    // The cosine with the first side must be near 0 or 1. A slanted side at 80 degrees gives 0.17
    // and is refused.
    const double cosine = std::abs(other * directions.front());
    return cosine < 1e-6 || cosine > 1 - 1e-6;
  };
  // The count is checked before isSquare runs, as that reads the first direction. A curved border
  // adds no direction and so fails here.
  return edges.Size() == 4 && directions.size() == 4 && std::ranges::all_of(directions, isSquare);
}

// One end of the profile may go straight on from a plate. Then the other legs hang on this one, and follow the plate with it.
void ZELJovExtrusionExploder::FindLegOnPlate(const ZELListPtrZELCell& partEdges, const ZELListPtrZELCell& partFaces,
                                             const ZELListPtrZELCell& feet, const ZELListPtrZELCell& joined)
{
  ZELListPtrZELCell tears;
  extrude->GetTearFaceCells(tears);
  if (joined.Size() == 0 || tears.Size()) return;          // a wall on an edge does not know where the sheet is torn
  // The first leg is tried before the last, and the search stops at the first that fits.
  for (Leg* const leg : {&legs.front(), &legs.back()}) {
    // The position in joined also serves for partFaces and feet, so the three lists must run in
    // step. A face that is joined in several places has no single foot and is passed over.
    const int position = joined.Locate(leg->face.Get());
    if (!leg->isWall || !position || std::ranges::count(joined, leg->face.Get()) > 1) continue;
    const ZELFace_var plate(partFaces[position]);
    const ZELEdge_var foot(feet[position]);
    const ZELLine_var line = foot->GetCurve(), drawn = ZELEdge_var(leg->profileEdges[1])->GetCurve();
    // The foot has to run square to the drawn line, that is, across the end of the leg and not
    // along its side.
    const bool isAtEnd = line && drawn && std::abs(ZELMathVector(line->GetDirection()) * drawn->GetDirection()) < 1e-6;
    if (!isAtEnd || !IsRectangle(leg->face) || !ZELSHMBaseSurface(plate->GetSurface()).IsPlanar() ||
        !PlaneOf(plate).GetNormal().IsParallel(PlaneOf(leg->face).GetNormal()))
      continue;
    ZELMathPoint middle = PointOf(foot);
    const auto isThere = [&](ZELCell* edge) {
      const ZELLine_var other = ZELEdge_var(edge)->GetCurve();
      // The edge of the part need not lie on the foot itself: its line may pass up to one
      // thickness from the middle of the foot. Curved edges do not count.
      return other && ZELMathLine(other->GetOrigin(), other->GetDirection()).DistanceTo(middle) < thickness;
    };
    const auto edge = std::ranges::find_if(partEdges, isThere);
    if (edge == partEdges.end()) continue;
    leg->partEdge = ZELEdge_var(*edge);
    leg->foot = foot;
    leg->isOnEdge = true;
    // This replaces the leg chosen in SortLegs. FindLegsOnEdges has to run afterwards, because
    // FindBefore counts from the fixed leg.
    fixed = leg->number;
    return;
  }
}

void ZELJovExtrusionExploder::FindLegsOnEdges()
{
  for (Leg& leg : legs) {
    const Leg* const before = leg.isWall ? FindBefore(leg) : nullptr;
    // A leg with nothing before it keeps its isOnEdge, so the mark set by FindLegOnPlate survives.
    if (before)
      leg.isOnEdge = before->isWall && IsRectangle(before->face) && IsRectangle(leg.face) &&
                     !PlaneOf(leg.face).GetNormal().IsParallel(PlaneOf(before->face).GetNormal());
  }
}

bool ZELJovExtrusionExploder::TouchesExtrusion(const Leg& leg) const
{
  // A neighbour that is neither wall nor arc stays part of the extrusion. Arcs do not count, as
  // they are bends between walls.
  return std::ranges::any_of(legs, [&](const Leg& other) {
    const bool isNeighbour = other.number + 1 == leg.number || leg.number + 1 == other.number;
    return isNeighbour && other.piece == leg.piece && !other.isWall && !other.isArc;
  });
}

std::vector<ZELJovExtrusionExploder::Leg*> ZELJovExtrusionExploder::GetOutwards()
{
  // Starts at the fixed leg, goes to the end and then back to the beginning: five legs with number
  // 2 fixed give 2, 3, 4, 1, 0. So each leg comes after the one that FindBefore gives for it. The
  // pointers hold only as long as legs does not grow.
  std::vector<Leg*> outwards;
  for (std::size_t index = fixed; index < legs.size(); ++index) outwards.push_back(&legs[index]);
  for (std::size_t index = fixed; index > 0; --index) outwards.push_back(&legs[index - 1]);
  return outwards;
}

const ZELJovExtrusionExploder::Leg* ZELJovExtrusionExploder::FindBefore(const Leg& leg) const
{
  // The leg before is the next one towards the fixed leg. With leg 0 fixed and leg 1 an arc, leg 2
  // hangs on leg 0. Null means that the leg hangs on nothing: it is the fixed one, the neighbour
  // belongs to another piece, or no arc lies between and automatic bends are off.
  if (leg.number == fixed) return nullptr;
  const bool isBehind = leg.number > fixed;
  const Leg& before = legs[isBehind ? leg.number - 1 : leg.number + 1];
  if (before.piece != leg.piece) return nullptr;
  if (before.isArc) return &legs[isBehind ? leg.number - 2 : leg.number + 2];
  return automaticBend ? &before : nullptr;
}

std::vector<ZELJovExtrusionExploder::Gain> ZELJovExtrusionExploder::FindGains(const Leg& leg) const
{
  std::vector<Gain> gains;
  for (const Leg& other : legs) {
    const Leg* const arc = other.piece == leg.piece ? FindArc(leg, other) : nullptr;
    // A leg that hangs on the edge of this one needs it to reach the full corner.
    if (other.isOnEdge && FindBefore(other) == &leg) {
      const Corner corner = FindCorner(leg, other);
      gains.push_back({corner, corner.reach});
    }
    else if (arc && arc->isArc && !(leg.isOnEdge && FindBefore(leg) == &other)) {
      const Corner corner = FindCorner(leg, other);
      const double innerRadius = ZELSmRevolFace(arc->face).GetMinusRadius() - thickness / 2;
      // Stays a tenth short of the corner of the inner skin. An inner radius of 2 and a
      // right-angle turn give 0.9 * 2 * 1 = 1.8.
      gains.push_back({corner, 0.9 * innerRadius * std::tan(corner.turn / 2)});
    }
  }
  return gains;
}

ZELMathVector ZELJovExtrusionExploder::FindDrawnSide(const Leg& leg) const
{
  const ZELMathVector normal = PlaneOf(leg.face).GetNormal();
  // The normal enters twice, so the result does not depend on which way it points. It leads from
  // the plane of the face to the drawn line and is zero if the line lies in that plane.
  return normal * (normal * (PointOf(leg.profileEdges[1]) - PlaneOf(leg.face).GetOrigin()));
}

// The legs end beside each other: the middle planes of both sheets meet further on.
ZELJovExtrusionExploder::Corner ZELJovExtrusionExploder::FindCorner(const Leg& leg, const Leg& other) const
{
  // The planes must not be parallel, or there is no common line to measure from.
  ZELMathLine common;
  PlaneOf(leg.face).Intersect(PlaneOf(other.face), common);
  const ZELMathVector axis = common.GetDirection();
  // Finds the border along the common line that lies nearest to it, puts its middle into end, and
  // returns the direction from the leg towards the corner, square to that line.
  const auto leave = [&](const Leg& from, ZELMathPoint& end) {
    double nearest = ZELMathInfinite;
    for (ZELCell* const edge : CellsOf(from.face, 1)) {
      const ZELMathPoint middle = PointOf(edge);
      const ZELLine_var line = ZELEdge_var(edge)->GetCurve();                  // null where the leg ends at a round sheet
      if (!line || !axis.IsParallel(line->GetDirection()) || common.DistanceTo(middle) > nearest) continue;
      nearest = common.DistanceTo(middle);
      end = middle;
    }
    const ZELMathVector across = end - PointOf(from.face);
    return ZELMathDirection(across - axis * (across * axis));
  };
  Corner corner;
  ZELMathPoint start;
  const ZELMathVector ahead = leave(leg, corner.place), back = leave(other, start);
  corner.ahead = ahead;
  // The part of back that is square to ahead. If this leg runs along +x and the other rises along
  // +y from the corner, back is -y, and so is outwards: the outer side of the bend.
  corner.outwards = ZELMathDirection(back - ahead * (back * ahead));
  // Legs in one line have opposite directions, which gives 0; a right angle gives 90 degrees.
  // Without the clamp a product rounded to just beyond 1 would make acos yield no number.
  corner.turn = std::acos(std::clamp(-(ahead * back), -1., 1.));
  // A profile on the inner skin lies half a thickness against outwards, one on the middle plane
  // lies at 0; a quarter separates the two.
  corner.isInside = FindDrawnSide(leg) * corner.outwards < -thickness / 4;
  // The distance to the middle corner, corrected to the skin on which the profile lies. For an end
  // 5 before the line, thickness 2 and a right angle this is 5 + 1 = 6 outside and 5 - 1 = 4
  // inside. Any point of the common line will do, as ahead is square to it.
  corner.reach = (common.GetOrigin() - corner.place) * ahead + (corner.isInside ? -1 : 1) * thickness / 2 * std::tan(corner.turn / 2);
  return corner;
}
