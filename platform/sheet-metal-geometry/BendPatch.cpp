/*
 * Builds the cylinder or cone that touches two planes and two balls, then cuts faces from it. The
 * constructor settles the surface, the angles of both contact lines and the linear step from
 * height to second parameter; the other methods work from these, so IsDone has to be asked first.
 * MakeFace turns the heights of a strip into corners, joins them by edges that are exact where
 * they follow a parameter line, and closes them to one outline.
 */
#include "sheet-metal-geometry/BendPatch.h"
#include "geometry/BendCylinder.h"
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepLib.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <ElSLib.hxx>
#include <Geom2d_BezierCurve.hxx>
#include <Geom2d_Line.hxx>
#include <Geom_ConicalSurface.hxx>
#include <Precision.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Wire.hxx>

namespace {

constexpr double kResolution = 0.001;

gp_Pnt AtHeight(const gp_Lin& line, double height)
{
  const gp_Vec direction = line.Direction();
  return line.Location().Translated(direction * (height - direction.Dot(gp_Vec(line.Location().XYZ()))));
}

struct Corner
{
  explicit Corner(const gp_Pnt2d& onSurface) : place(onSurface) {}

  gp_Pnt2d place;                                          // on the surface
  TopoDS_Vertex vertex;
};

// Between two corners in the surface's parameters: straight, or leaving both along the first one.
Handle(Geom2d_Curve) Draw(const gp_Pnt2d& from, const gp_Pnt2d& to, bool curved)
{
  // From (0, 0) to (3, 6) the inner poles are (1, 2) and (2, 4) when straight, (1, 0) and (2, 6)
  // when curved.
  const gp_Vec2d third((to.X() - from.X()) / 3, curved ? 0 : (to.Y() - from.Y()) / 3);
  TColgp_Array1OfPnt2d poles(1, 4);
  poles(1) = from;
  poles(2) = from.Translated(third);
  poles(3) = to.Translated(-third);
  poles(4) = to;
  return new Geom2d_BezierCurve(poles);
}

TopoDS_Edge Join(const Handle(Geom_Surface)& surface, const Corner& from, const Corner& to, bool curved = false)
{
  const gp_Pnt2d &start = from.place, &end = to.place;
  Handle(Geom2d_Curve) onSurface;
  Handle(Geom_Curve) exact;                                // the kernel would approximate lines and circles too
  std::pair<double, double> range;
  // Exact comparison works, since corners on one wall or at one height get their numbers from the
  // same expression.
  if (start.X() == end.X()) {
    // The line starts at zero, so that it shares its parameter and range with the isoline. Ranges
    // must rise, so callers pass the lower corner, or the one on the first wall, first.
    onSurface = new Geom2d_Line({start.X(), 0}, gp::DY2d());
    exact = surface->UIso(start.X());
    range = {start.Y(), end.Y()};
  }
  else if (start.Y() == end.Y()) {
    onSurface = new Geom2d_Line({0, start.Y()}, gp::DX2d());
    exact = surface->VIso(start.Y());
    range = {start.X(), end.X()};
  }
  else {
    onSurface = Draw(start, end, curved);
    range = {onSurface->FirstParameter(), onSurface->LastParameter()};
  }

  const BRep_Builder builder;
  TopoDS_Edge edge;
  builder.MakeEdge(edge, exact, Precision::Confusion());
  builder.UpdateEdge(edge, onSurface, surface, TopLoc_Location(), Precision::Confusion());
  builder.Add(edge, from.vertex.Oriented(TopAbs_FORWARD));
  builder.Add(edge, to.vertex.Oriented(TopAbs_REVERSED));
  // The range is set on the curves the edge already has, so this has to follow them.
  builder.Range(edge, range.first, range.second);
  if (exact.IsNull()) BRepLib::BuildCurve3d(edge);
  return edge;
}

}

BendPatch::BendPatch(const gp_Pln& plane1, const gp_Pln& plane2, const Ball& low, const Ball& high)
{
  const BendCylinder narrow(plane1, plane2, low.radius);
  if (!narrow.IsDone()) return;
  along = narrow.Contact1().Direction();
  if (std::abs(high.radius - low.radius) < kResolution) {
    surface = narrow.Surface();
    angles = {BendCylinder::Start(), BendCylinder::Start() + narrow.Angle()};
    start = gp_Vec(along).Dot(gp_Vec(surface->Location().XYZ()));
    return;
  }

  const BendCylinder wide(plane1, plane2, high.radius);
  const gp_Pnt centre = AtHeight(gp_Lin(narrow.Surface()->Axis()), low.height);
  const gp_Pnt farCentre = AtHeight(gp_Lin(wide.Surface()->Axis()), high.height);
  const gp_Vec axis(centre, farCentre);
  const double sine = (high.radius - low.radius) / axis.Magnitude(), cosine = std::sqrt(1 - sine * sine);
  // With a sine beyond 1 the cosine is not a number, but it goes unused on this way out.
  if (high.height <= low.height || std::abs(sine) >= 1) return;

  // The balls touch the cone on circles beside their centres, through their contact points with the planes.
  const gp_Pnt circle = centre.Translated(gp_Dir(axis).XYZ() * -low.radius * sine);
  const gp_Vec toContact(circle, AtHeight(narrow.Contact1(), low.height));
  // The first contact comes to lie along Y, a quarter turn from this X direction.
  surface = new Geom_ConicalSurface(gp_Ax3(circle, axis, toContact ^ axis), std::asin(sine), low.radius * cosine);
  angles[0] = BendCylinder::Start();
  double ignored = 0;
  ElSLib::Parameters(Handle(Geom_ConicalSurface)::DownCast(surface)->Cone(), AtHeight(narrow.Contact2(), low.height), angles[1], ignored);
  start = low.height;
  // Slant distance for each unit of height. Between planes at right angles, radii 1 and 2 at
  // heights 1.41 apart have centres 2 apart: the sine is 0.5, the slant distance 1.73 and the
  // slope 1.22.
  slope = axis.Magnitude() * cosine / (high.height - low.height);
}

gp_Pnt BendPatch::PointAt(int wall, double height) const
{
  return surface->Value(angles[wall], ParameterAt(height));
}

gp_Lin BendPatch::GetContactLine(int wall) const
{
  return gp_Lin(PointAt(wall, start), gp_Vec(PointAt(wall, start), PointAt(wall, start + 1)));
}

gp_Dir BendPatch::GetWayBehind(int wall) const
{
  gp_Pnt point;
  gp_Vec onwards, upwards;
  surface->D1(angles[wall], ParameterAt(start), point, onwards, upwards);
  // Angles grow from the first wall to the second, so the way out of the patch is backwards at the
  // first.
  return wall == 0 ? -onwards : onwards;
}

TopoDS_Face BendPatch::MakeFace(const Strip& strip) const
{
  const BRep_Builder builder;
  std::array<std::vector<Corner>, 2> corners;              // upwards along the contact lines
  for (const int wall : {0, 1}) {
    std::vector<double> heights = strip.breaks[wall];
    heights.insert(heights.begin(), strip.low.heights[wall]);
    heights.push_back(strip.high.heights[wall]);
    for (const double height : heights) {
      Corner& corner = corners[wall].emplace_back(gp_Pnt2d(angles[wall], ParameterAt(height)));
      // Each corner has one vertex, which the two edges meeting there share; separate ones would
      // leave the outline unconnected.
      builder.MakeVertex(corner.vertex, PointAt(wall, height), Precision::Confusion());
    }
  }

  // Seen from outside, with the axis upwards, the second contact line is on the right.
  TopoDS_Wire outline;
  builder.MakeWire(outline);
  // Join is given rising parameters throughout, so the high end and the first wall's edges are
  // reversed to run round the outline.
  builder.Add(outline, Join(surface, corners[0].front(), corners[1].front(), strip.low.curved));
  for (std::size_t next = 1; next < corners[1].size(); ++next) builder.Add(outline, Join(surface, corners[1][next - 1], corners[1][next]));
  builder.Add(outline, Join(surface, corners[0].back(), corners[1].back(), strip.high.curved).Reversed());
  for (std::size_t next = corners[0].size() - 1; next > 0; --next)
    builder.Add(outline, Join(surface, corners[0][next - 1], corners[0][next]).Reversed());
  outline.Closed(true);
  TopoDS_Face face;
  builder.MakeFace(face, surface, Precision::Confusion());
  builder.Add(face, outline);
  return TopoDS::Face(face.Reversed());                    // the axis is on the matter's side
}
