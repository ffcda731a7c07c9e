/*
 * Redraws a profile of lines and arcs so that joints that were nearly smooth become exactly
 * tangent. RunOperator reads the edges into pieces, notes which joints are smooth, fits the arcs
 * one after the other, and draws new edges that share their vertices. Lines keep their directions
 * throughout, while arcs change their turn and, between two tangent neighbours, their ends. The
 * history recorder links each drawn edge and vertex to its new one.
 */
#include "geometry/ProfileJoints.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELTopOperator.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRep_Tool.hxx>
#include <Geom_Circle.hxx>
#include <Geom_Line.hxx>
#include <Precision.hxx>
#include <TopExp.hxx>
#include <TopoDS.hxx>

namespace {

// A line or an arc as the profile runs.
struct Piece
{
  // The edge as it was read, kept for the history; the other fields change during the fit.
  TopoDS_Edge drawn;
  ZELMathPoint start, end;
  ZELMathVector ahead, leave;                              // its directions there
  double turn = 0;                                         // to the left; 0 for a line

  bool IsArc() const { return turn != 0; }
};

class ProfileJoints : public ZELTopOperator
{
public:
  ProfileJoints(const ZELTopData& reports, const ZELBody_var& profile, const ZELMathDirection& up, double angle) :
    ZELTopOperator(profile->GetFactory(), reports), body(profile), normal(up), smoothAngle(angle) {}

private:
  int RunOperator() override;
  Piece Read(const TopoDS_Edge&) const;
  bool IsSmooth(std::size_t joint) const;                  // before the piece of this number, as it was drawn
  void Fit(std::size_t arc);
  void FitBetween(Piece& arc, Piece& before, Piece& next) const;
  TopoDS_Edge Draw(const Piece&, const TopoDS_Vertex& start, const TopoDS_Vertex& end) const;

  // The angle to the left from one direction to another, at most half a turn away from the expected one.
  double TurnBetween(const ZELMathVector& from, const ZELMathVector& to, double expected) const
  {
    // The arctangent knows only angles up to half a turn. An arc drawn with 270 degrees to the
    // left gives -90 here, and the expected 270 brings it back to 270.
    const double turn = std::atan2((from ^ to) * normal, from * to);
    return expected + std::remainder(turn - expected, 2 * ZELPI);
  }
  ZELMathVector Turn(const ZELMathVector& direction, double angle) const
  {
    return direction * std::cos(angle) + (normal ^ direction) * std::sin(angle);
  }

  ZELBody_var body;
  ZELMathVector normal;
  // In radians, as it is compared with the turns of arcs.
  double smoothAngle;
  std::vector<Piece> pieces;
  // One more than there are pieces: entry i is the joint before piece i, and the last one is the
  // profile's end.
  std::vector<bool> smooth;
};

int ProfileJoints::RunOperator()
{
  HistoryRecorder recorder(GetFactory(), GetJournal());
  recorder.Input(body->GetShape());
  const ZELWire_var wire = body->GetDomain(1);
  for (int number = 1; number <= wire->GetNumberOfEdges(); ++number)
    pieces.push_back(Read(TopoDS::Edge(ShapeIn(body, wire->GetEdge(number)))));
  // Decided for all joints before any direction changes, as fitting one arc would otherwise alter
  // the answer for the next.
  for (std::size_t joint = 0; joint <= pieces.size(); ++joint) smooth.push_back(IsSmooth(joint));
  // A line's direction is taken from its end points, since the new edge will run exactly between
  // them and the arcs have to be tangent to that.
  for (Piece& piece : pieces)
    if (!piece.IsArc()) piece.ahead = piece.leave = ZELMathDirection(piece.end - piece.start);
  // In the order of the profile, because an arc that follows another takes over the direction in
  // which the fitted one leaves.
  for (std::size_t number = 0; number < pieces.size(); ++number)
    if (pieces[number].IsArc()) Fit(number);

  TopoDS_Compound result = CompoundOf({});
  TopoDS_Vertex start = BRepBuilderAPI_MakeVertex(pieces.front().start);
  recorder.Add(TopExp::FirstVertex(pieces.front().drawn, true), start, ZELHVTJournalItem::Modification);
  for (const Piece& piece : pieces) {
    const TopoDS_Vertex end = BRepBuilderAPI_MakeVertex(piece.end);
    const TopoDS_Edge edge = Draw(piece, start, end);
    BRep_Builder().Add(result, edge);
    recorder.Add(piece.drawn, edge, ZELHVTJournalItem::Modification);
    recorder.Add(TopExp::LastVertex(piece.drawn, true), end, ZELHVTJournalItem::Modification);
    // The next edge starts at the same vertex, which is what connects the edges.
    start = end;
  }
  SetResult(result, recorder);
  return 0;
}

Piece ProfileJoints::Read(const TopoDS_Edge& edge) const
{
  const BRepAdaptor_Curve curve(edge);
  Piece piece{edge, BRep_Tool::Pnt(TopExp::FirstVertex(edge, true)), BRep_Tool::Pnt(TopExp::LastVertex(edge, true)), {}, {}};
  piece.ahead = ZELMathDirection(TangentAt(edge, piece.start));
  piece.leave = ZELMathDirection(TangentAt(edge, piece.end));
  if (curve.GetType() == GeomAbs_Circle) {
    // The normal crossed with the direction ahead points to the left, so a center on that side
    // means a left turn. Curves other than circles keep the turn 0 and are drawn as lines.
    const bool isLeft = (normal ^ piece.ahead) * (ZELMathPoint(curve.Circle().Location()) - piece.start) > 0;
    piece.turn = (curve.LastParameter() - curve.FirstParameter()) * (isLeft ? 1 : -1);
  }
  return piece;
}

bool ProfileJoints::IsSmooth(std::size_t joint) const
{
  // The two ends of the profile have no neighbour and count as not smooth. This also lets Fit use
  // the pieces before and after an arc without checking that they exist.
  return joint > 0 && joint < pieces.size() && pieces[joint - 1].leave.GetAngleTo(pieces[joint].ahead) < smoothAngle;
}

// Its ends stay in place, unless it has to be tangent at both. A second arc goes on from the first one.
void ProfileJoints::Fit(std::size_t number)
{
  Piece& arc = pieces[number];
  const bool isNearlyStraight = std::abs(arc.turn) < 2 * smoothAngle;         // then its ends say nothing about its radius
  const bool isTangentAtStart = smooth[number] && !isNearlyStraight;
  // If an arc follows, the joint is left to it: it will be fitted to the direction in which this
  // one leaves.
  const bool isTangentAtEnd = smooth[number + 1] && !isNearlyStraight && !pieces[number + 1].IsArc();
  if (isTangentAtStart && isTangentAtEnd) FitBetween(arc, pieces[number - 1], pieces[number + 1]);
  else {
    const ZELMathVector across = ZELMathDirection(arc.end - arc.start);
    // The angle between an arc's tangent and its chord is half its turn. If the line before runs
    // along X and the chord rises at 45 degrees, the arc turns by 90.
    if (isTangentAtStart) arc.turn = 2 * TurnBetween(pieces[number - 1].leave, across, arc.turn / 2);
    if (isTangentAtEnd) arc.turn = 2 * TurnBetween(across, pieces[number + 1].ahead, arc.turn / 2);
    arc.ahead = Turn(across, -arc.turn / 2);
  }
  arc.leave = Turn(arc.ahead, arc.turn);
}

// Its ends slide along the lines, and its radius changes, all as little as possible.
void ProfileJoints::FitBetween(Piece& arc, Piece& before, Piece& next) const
{
  const double radius = (arc.end - arc.start).Norm() / (2 * std::abs(std::sin(arc.turn / 2)));
  arc.ahead = before.leave;
  arc.turn = TurnBetween(arc.ahead, next.ahead, arc.turn);
  // The arc's directions now follow from its neighbours, so only its size and place are still
  // open. The chord has to be a multiple of this vector.
  const ZELMathVector unit = (Turn(arc.ahead, arc.turn / 2)) * (2 * std::abs(std::sin(arc.turn / 2)));         // from end to end at radius 1
  // By how much the drawn chord differs from that of an arc with the new directions and the old
  // radius.
  const ZELMathVector missing = arc.end - arc.start - unit * radius;

  // The shortest combination of the three steps that closes the gap.
  const ZELMathVector steps[] = {before.IsArc() ? ZELMathVector() : before.leave, -next.ahead, unit};
  // The vectors are solved in two coordinates, along the arc's first direction and to its left.
  const ZELMathVector side = normal ^ arc.ahead;
  double xx = 0, xy = 0, yy = 0;
  for (const ZELMathVector& step : steps) {
    const double x = step * arc.ahead, y = step * side;
    xx += x * x, xy += x * y, yy += y * y;
  }
  const double x = missing * arc.ahead, y = missing * side, scale = xx * yy - xy * xy;
  // Solves the least squares for the smallest steps; the product of a step with weight is how far
  // to go along it. The scale is zero if all steps lie on one line, which nearly straight arcs
  // come close to; Fit keeps those away.
  const ZELMathVector weight = (arc.ahead * (yy * x - xy * y) + side * (xx * y - xy * x)) / scale;
  // For a chord (1.1, 1) drawn with a quarter turn between lines along X and Y, the start moves to
  // x = 0.05 and the end to y = 1.05, so the chord becomes (1.05, 1.05). Both points stay on their
  // lines, whose directions remain valid. The new radius is not stored, as Draw derives it from
  // chord and turn.
  before.end = arc.start = arc.start + steps[0] * (steps[0] * weight);
  next.start = arc.end = arc.end - steps[1] * (steps[1] * weight);
}

TopoDS_Edge ProfileJoints::Draw(const Piece& piece, const TopoDS_Vertex& start, const TopoDS_Vertex& end) const
{
  const ZELMathVector across = piece.end - piece.start;
  if (!piece.IsArc()) return EdgeOn(new Geom_Line(piece.start, gp_Vec(across)), 0, across.Norm(), start, end, Precision::Confusion());

  const double angle = std::abs(piece.turn), radius = across.Norm() / (2 * std::sin(angle / 2));
  // The axis is turned over for a right turn, because a circle's parameter grows counterclockwise
  // around its axis.
  const ZELMathVector up = piece.turn > 0 ? normal : -normal, inwards = up ^ piece.ahead;
  // From the center to the middle of the arc. The circle's X axis points the opposite way, so the
  // middle has the parameter pi, and a quarter turn runs from 135 to 225 degrees.
  const ZELMathVector first = piece.ahead * std::sin(angle / 2) - inwards * std::cos(angle / 2);
  const Handle(Geom_Circle) circle = new Geom_Circle(gp_Ax2(piece.start + inwards * radius, gp_Vec(up), gp_Vec(-first)), radius);
  // Away from the start of the circle.
  return EdgeOn(circle, ZELPI - angle / 2, ZELPI + angle / 2, start, end, Precision::Confusion());
}

}

// The wire must consist of lines and arcs in a plane with this normal, which also decides what
// counts as left.
ZELBody_var JoinExactly(const ZELTopData& reports, const ZELBody_var& wire, const ZELMathDirection& normal, double angle)
{
  ProfileJoints joints(reports, wire, normal, angle);
  joints.Run();
  return joints.GetResult();
}
