/*
 * Rolls curved skins out into the plane, as points, curves or whole bodies. CurvedMap does the
 * common work: it takes or makes a surface, gets the matching FlatSurface from the derived map,
 * lays curves on it and applies the entry motion last. BendMap adds the frame and angle, from
 * which the cylindric and conic maps derive their surfaces and the rigid motion at a given turn.
 * Create fills a map before it is used. Streams hold the base's data first, and reading has to
 * follow the same order.
 */
#include "sheet-metal-geometry/BendMaps.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRep_Tool.hxx>
#include <ElCLib.hxx>
#include <GeomAPI_ProjectPointOnSurf.hxx>
#include <GeomAdaptor_Surface.hxx>
#include <GeomLib.hxx>
#include <GeomProjLib.hxx>
#include <Geom_ConicalSurface.hxx>
#include <Geom_CylindricalSurface.hxx>
#include <Geom_Plane.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>

namespace {

void Write(ZELMathStream& stream, const ZELMathAxis& frame)
{
  stream.WritePoint(frame.GetOrigin());
  stream.WriteVector(frame.GetFirstDirection());
  stream.WriteVector(frame.GetSecondDirection());
  stream.WriteVector(frame.GetThirdDirection());
}

void Read(ZELMathStream& stream, ZELMathAxis& frame)
{
  ZELMathPoint origin;
  ZELMathVector first(1, 0, 0), second(0, 1, 0), third(0, 0, 1);
  stream.ReadPoint(origin);
  stream.ReadVector(first);
  stream.ReadVector(second);
  stream.ReadVector(third);
  frame = ZELMathAxis(origin, first, second, third);
}

gp_Ax3 PositionOf(const Handle(Geom_Surface)& surface)
{
  const GeomAdaptor_Surface geometry(surface);
  return geometry.GetType() == GeomAbs_Cone ? geometry.Cone().Position() : geometry.Cylinder().Position();
}

// Distance from the axis and height along it drop out. The angle lies between -pi and pi, so
// FindEntry has to choose the period.
double ParameterOf(const gp_Ax3& position, const ZELMathPoint& point)
{
  const gp_Vec toPoint(position.Location(), point);
  return std::atan2(toPoint.Dot(position.YDirection()), toPoint.Dot(position.XDirection()));
}

// The frame turned about its third direction, as the bend goes on.
ZELMathAxis Turned(const ZELMathAxis& frame, double angle)
{
  const ZELMathVector first = frame.GetFirstDirection(), second = frame.GetSecondDirection();
  return {frame.GetOrigin(), first * std::cos(angle) - second * std::sin(angle), first * std::sin(angle) + second * std::cos(angle),
          frame.GetThirdDirection()};
}

}

HRESULT CurvedMap::GetImage(const ZELMathPoint& folded, ZELMathPoint& flat)
{
  const Handle(Geom_Surface) surface = GetSurfaceThrough(folded);
  // A point on the axis has no surface through it; flat is then left as it was.
  if (surface.IsNull()) return E_FAIL;
  double u = 0, v = 0;
  GeomAPI_ProjectPointOnSurf(folded, surface).LowerDistanceParameters(u, v);
  // The angle serves twice, as the coordinate to lay and as the place that picks the period, so
  // both belong to the same turn.
  const std::unique_ptr<FlatSurface> layer = Lay(surface, u);
  flat = GetEntry() * ZELMathPoint(ElCLib::To3d(layer->GetPlane().Ax2(), layer->Lay(gp_Pnt2d(u, v))));
  return S_OK;
}

Handle(Geom_Curve) CurvedMap::Draw(const Handle(Geom2d_Curve)& onSurface, double first, double last, const FlatSurface& flat) const
{
  const Handle(Geom_Curve) curve = GeomLib::To3d(flat.GetPlane().Ax2(), flat.Lay(onSurface, first, last));
  curve->Transform(GetEntry());
  return curve;
}

TopoDS_Face CurvedMap::Lay(const TopoDS_Face& face, Unrolling& unrolling) const
{
  const BRepAdaptor_Surface limits(face);
  // One place settles the period for the whole face, so all its borders are laid from the same
  // entry line. The middle is farthest from both ends.
  const std::unique_ptr<FlatSurface> flat = Lay(BRep_Tool::Surface(face), (limits.FirstUParameter() + limits.LastUParameter()) / 2);
  return unrolling.Lay(face, new Geom_Plane(flat->GetPlane().Transformed(GetEntry())), [&](const TopoDS_Edge& border) {
    double first = 0, last = 0;
    const Handle(Geom2d_Curve) onSurface = BRep_Tool::CurveOnSurface(border, face, first, last);
    return Draw(onSurface, first, last, *flat);
  });
}

TopoDS_Edge CurvedMap::Lay(const TopoDS_Edge& edge, Unrolling& unrolling) const
{
  // A loose edge is laid on the surface through its middle, so one beside the skin keeps its own
  // distance. The whole edge has to stay on that surface, for its curve is projected onto it.
  const Handle(Geom_Surface) under = GetSurfaceThrough(MiddleOf(edge));
  double first = 0, last = 0;
  const Handle(Geom_Curve) curve = BRep_Tool::Curve(edge, first, last);
  const Handle(Geom2d_Curve) onSurface = GeomProjLib::Curve2d(curve, first, last, under);
  return unrolling.Lay(edge, Draw(onSurface, first, last, *Lay(under, onSurface->Value((first + last) / 2).X())));
}

ZELBody_var CurvedMap::Lay(ZELBody& folded, ZELHVTJournalList* journal) const
{
  Unrolling unrolling;
  const TopoDS_Shape shape = folded.GetShape();
  TopoDS_Compound flat = CompoundOf({});
  for (TopExp_Explorer face(shape, TopAbs_FACE); face.More(); face.Next())
    BRep_Builder().Add(flat, Lay(TopoDS::Face(face.Current()), unrolling));
  for (TopExp_Explorer edge(shape, TopAbs_EDGE, TopAbs_FACE); edge.More(); edge.Next())
    BRep_Builder().Add(flat, Lay(TopoDS::Edge(edge.Current()), unrolling));
  const ZELGeoFactory_var factory = folded.GetFactory();
  const ZELBody_var image = factory->CreateBody(flat);
  image->CopyAttributes(folded);
  for (const int dimension : {2, 1, 0})
    for (ZELCell* const cell : CellsOf(&folded, dimension)) HandOn(*cell, unrolling.GetImages(cell->GetShape()), journal);
  return image;
}

ZELIMapTransformation_var BendMap::Create(const ZELSmRevolFace& bend, ZELIn<ZELCell> entryEdge, double neutralRadius)
{
  ZELMathAxis axis;
  if (FAILED(bend.GetMappingAxis(entryEdge, axis))) return nullptr;
  if (bend.IsCylindrical()) {
    const ZELHandle<CylindricMap> cylinder = ZELMake<CylindricMap>();
    cylinder->SetAxis(axis);
    cylinder->SetAngle(bend.GetAngle());
    cylinder->SetLength(neutralRadius * bend.GetAngle());
    return cylinder;
  }
  double coneAngle = 0;
  bend.GetConeAngle(coneAngle);
  const ZELHandle<ConicMap> cone = ZELMake<ConicMap>();
  // Over the cosine, the minus radius is measured square to the skin, as the neutral radius is.
  // Their difference over the tangent is the gain in slant distance: at 45 degrees, radii 1 and
  // 1.6 give 1.6 - 1.414 = 0.186.
  cone->SetCone(bend, entryEdge, (neutralRadius - bend.GetMinusRadius() / std::cos(coneAngle)) / std::tan(coneAngle));
  return cone;
}

HRESULT BendMap::GetTransformationAt(const ZELMathPoint& folded, ZELMathTransformation& motion)
{
  const ZELMathVector fromAxis = folded - frame.GetOrigin();
  const double turned = std::atan2(-(fromAxis * frame.GetSecondDirection()), fromAxis * frame.GetFirstDirection());
  // The arc tangent gives at most half a turn each way, so the angle is moved into the period
  // centred on the middle of the bend. In a bend of 270 degrees a point at 200 comes out as -160;
  // less 135 that is -295, the remainder is 65, and adding 135 gives 200.
  motion = GetEntry() * GetMotionAt(std::remainder(turned - angle / 2, 2 * ZELPI) + angle / 2);
  return S_OK;
}

double BendMap::FindEntry(const Handle(Geom_Surface)& surface, double place) const
{
  const gp_Ax3 position = PositionOf(surface);
  const double entry = ParameterOf(position, frame.GetOrigin() + frame.GetFirstDirection());
  const ZELMathVector about = position.XDirection() ^ position.YDirection();
  // 1 where the surface's parameter grows as the bend goes on, which is against the second
  // direction of the frame.
  const double sense = about * (frame.GetFirstDirection() ^ frame.GetSecondDirection()) < 0 ? 1 : -1;
  const double onwards = std::remainder((place - entry) * sense - angle / 2, 2 * ZELPI) + angle / 2;
  // With the entry line at -10 degrees, a bend of 90 and a place at 370, the place is 20 onwards
  // and the entry comes out as 350.
  return place - onwards * sense;
}

void BendMap::Stream(ZELMathStream& stream) const
{
  FoldMap::Stream(stream);
  Write(stream, frame);
  stream.WriteDouble(angle);
}

void BendMap::UnStream(ZELMathStream& stream)
{
  FoldMap::UnStream(stream);
  Read(stream, frame);
  stream.ReadDouble(angle);
}

HRESULT CylindricMap::AddSurface(ZELIn<ZELSurface> surface, ZELIn<ZELSurface>)
{
  return surface && ZELCylinder_var(surface->GetSupport()) ? S_OK : E_FAIL;
}

void CylindricMap::Stream(ZELMathStream& stream) const
{
  BendMap::Stream(stream);
  stream.WriteDouble(length);
}

void CylindricMap::UnStream(ZELMathStream& stream)
{
  BendMap::UnStream(stream);
  stream.ReadDouble(length);
}

std::unique_ptr<FlatSurface> CylindricMap::Lay(const Handle(Geom_Surface)& surface, double place) const
{
  // Length per radian is handed on, not the radius of the surface: 3 over 1.5 radians gives 2, for
  // each layer alike. The angle must not be zero.
  return FlatSurface::OfCylinder(surface, FindEntry(surface, place), length / angle);
}

Handle(Geom_Surface) CylindricMap::GetSurfaceThrough(const gp_Pnt& point) const
{
  // This axis picks its own X direction, so parameter zero is not the entry line; FindEntry makes
  // up for that.
  const gp_Ax3 axis(frame.GetOrigin(), frame.GetThirdDirection());
  const double radius = gp_Lin(axis.Axis()).Distance(point);
  if (radius < gp::Resolution()) return nullptr;
  return new Geom_CylindricalSurface(axis, radius);
}

ZELMathTransformation CylindricMap::GetMotionAt(double turned) const
{
  ZELMathAxis flat = frame;
  // With length 3 and angle 1.5, a turn of 0.5 moves the origin by 1. At no turn both frames
  // agree.
  flat.SetOrigin(frame.GetOrigin() - frame.GetSecondDirection() * (length * turned / angle));
  return {Turned(frame, turned), flat};
}

void ConicMap::SetCone(const ZELSmRevolFace& bend, ZELIn<ZELCell> entryEdge, double excessOfNeutral)
{
  bend.GetConeAngle(halfAngle);
  angle = bend.GetAngle();
  excess = excessOfNeutral;
  ZELMathAxis onAxis;
  bend.GetMappingAxis(entryEdge, onAxis);
  const ZELMathPoint apex = GeomAdaptor_Surface(bend.GetFace()->GetSurface()->GetSurface()).Cone().Apex();
  // The axis origin must lie off the apex, since the third direction is taken from one to the
  // other, whichever way the mapping axis runs.
  frame = {apex, onAxis.GetFirstDirection(), onAxis.GetSecondDirection(), onAxis.GetOrigin() - apex};
}

void ConicMap::Stream(ZELMathStream& stream) const
{
  BendMap::Stream(stream);
  stream.WriteDouble(halfAngle);
  stream.WriteDouble(excess);
}

void ConicMap::UnStream(ZELMathStream& stream)
{
  BendMap::UnStream(stream);
  stream.ReadDouble(halfAngle);
  stream.ReadDouble(excess);
}

// Of a surface beside the skin the apex lies elsewhere on the axis.
std::unique_ptr<FlatSurface> ConicMap::Lay(const Handle(Geom_Surface)& surface, double place) const
{
  const ZELMathVector fromApex = ZELMathPoint(GeomAdaptor_Surface(surface).Cone().Apex()) - frame.GetOrigin();
  // With a half angle of 60 degrees and an apex 2 farther along the axis, slant distances on that
  // surface are 2 * 0.5 = 1 shorter, so the excess grows by 1.
  return FlatSurface::OfCone(surface, FindEntry(surface, place), excess + fromApex * AlongSkin(frame));
}

Handle(Geom_Surface) ConicMap::GetSurfaceThrough(const gp_Pnt& point) const
{
  const gp_Lin axis(frame.GetOrigin(), frame.GetThirdDirection());
  const double radius = axis.Distance(point);
  if (radius < gp::Resolution()) return nullptr;
  // The reference circle is put level with the point and passes through it. The half angle is
  // kept, so the apex moves along the axis.
  return new Geom_ConicalSurface(gp_Ax3(ElCLib::Value(ElCLib::Parameter(axis, point), axis), axis.Direction()), halfAngle, radius);
}

ZELMathVector ConicMap::AlongSkin(const ZELMathAxis& place) const
{
  return place.GetThirdDirection() * std::cos(halfAngle) + place.GetFirstDirection() * std::sin(halfAngle);
}

// The flat line is the entry line turned in the plane about the apex of the neutral layer.
ZELMathTransformation ConicMap::GetMotionAt(double turned) const
{
  const auto frameOnSkin = [this](const ZELMathAxis& place) {
    const ZELMathVector along = AlongSkin(place), across = place.GetSecondDirection();
    return ZELMathAxis(place.GetOrigin(), along, across, along ^ across);
  };
  const ZELMathAxis entry = frameOnSkin(frame);
  // A cone unrolls to a smaller angle: at a half angle of 30 degrees, 90 round the axis become 45
  // in the plane.
  ZELMathAxis flat = Turned(entry, turned * std::sin(halfAngle));
  // The neutral apex lies the excess behind the origin, so turning about it carries the origin
  // along; with no excess the origin stays.
  flat.SetOrigin(entry.GetOrigin() + (flat.GetFirstDirection() - entry.GetFirstDirection()) * excess);
  return {frameOnSkin(Turned(frame, turned)), flat};
}
