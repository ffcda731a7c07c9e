/*
 * Lays a skin flat that was made by sweeping a curve straight ahead. A point in space becomes a
 * parameter on that curve, and the parameter becomes a signed length from the entry line, measured
 * on the curve moved to the middle of the sheet. Frames on the skin turn both into a rigid motion
 * for each place. Create has to set the skin before it looks for the limits, since all other steps
 * read it, and Stream and UnStream must keep the same order of values.
 */
#include "sheet-metal-geometry/SweptMap.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRep_Tool.hxx>
#include <GCPnts_AbscissaPoint.hxx>
#include <GeomAPI_ProjectPointOnCurve.hxx>
#include <GeomAdaptor_Curve.hxx>
#include <GeomTools.hxx>
#include <Geom_OffsetCurve.hxx>
#include <Geom_RectangularTrimmedSurface.hxx>
#include <iomanip>
#include <sstream>

namespace {

// The kernel offsets a curve along its tangent crossed with the given direction. The normal of
// GetFrame points the same way, so distances measured along that normal can be passed here with
// their sign.
Handle(Geom_Curve) Beside(const Handle(Geom_SurfaceOfLinearExtrusion)& surface, double distance)
{
  const Handle(Geom_Curve) curve = surface->BasisCurve();
  return std::abs(distance) < gp::Resolution() ? curve : Handle(Geom_Curve)(new Geom_OffsetCurve(curve, distance, surface->Direction()));
}

}

// Beside the skin the sheet has other parameters: places are compared in space.
class SweptMap::Flat : public FlatSurface
{
public:
  // The map is held by reference and has to outlive this surface.
  Flat(const SweptMap& used, const Handle(Geom_Surface)& laid, const gp_Ax3& plane) : FlatSurface(plane), map(used), surface(laid) {}

  gp_Pnt2d Lay(const gp_Pnt2d& place) const override
  {
    const gp_Pnt point = surface->Value(place.X(), place.Y());
    // Across the curve the bent length counts; along the sweep nothing is stretched, so the height
    // is simply read off the plane's second axis.
    return {map.GetLengthTo(map.FindPlace(point)), gp_Vec(GetPlane().Location(), point).Dot(GetPlane().YDirection())};
  }
  Handle(Geom2d_Curve) Lay(const Handle(Geom2d_Curve)& curve, double first, double last) const override
  {
    const gp_Pnt2d start = curve->Value(first), end = curve->Value(last);
    const bool isStraight = std::abs(start.X() - end.X()) < 1e-9 || std::abs(start.Y() - end.Y()) < 1e-9;
    return isStraight ? Segment(Lay(start), Lay(end)) : Interpolate(curve, first, last);
  }

private:
  const SweptMap& map;
  Handle(Geom_Surface) surface;
};

ZELIMapTransformation_var SweptMap::Create(const TopoDS_Face& face, const ZELMathPoint& onEntryLine, double toMiddle)
{
  Handle(Geom_Surface) surface = BRep_Tool::Surface(face);
  // A trimmed surface hides the swept one beneath it, and the cast below would fail.
  if (const auto trimmed = Handle(Geom_RectangularTrimmedSurface)::DownCast(surface); !trimmed.IsNull()) surface = trimmed->BasisSurface();
  const ZELHandle<SweptMap> map = ZELMake<SweptMap>();
  map->skin = Handle(Geom_SurfaceOfLinearExtrusion)::DownCast(surface);
  if (map->skin.IsNull()) return nullptr;
  const BRepAdaptor_Surface limits(face);
  const double low = limits.FirstUParameter(), high = limits.LastUParameter();
  // The second axis of the frame is square to the curve. It equals the sweep direction where the
  // curve itself runs square to the sweep, which is tested at both limits and halfway.
  for (const double place : {low, (low + high) / 2, high})
    if (!map->GetFrame(place).YDirection().IsEqual(map->skin->Direction(), 1e-6)) return nullptr;    // swept askew
  map->begin = map->FindPlace(onEntryLine);
  // The bend ends at the limit farther from the entry line: with limits 0 and 10 and the entry at
  // 0, it is 10.
  map->end = std::abs(map->begin - low) < std::abs(map->begin - high) ? high : low;
  map->middle = toMiddle;
  return map;
}

HRESULT SweptMap::GetTransformation(ZELMathTransformation& motion)
{
  return GetTransformationAt(skin->Value(end, 0), motion);
}

HRESULT SweptMap::GetTransformationAt(const ZELMathPoint& folded, ZELMathTransformation& motion)
{
  const double place = FindPlace(folded);
  const gp_Ax3 start = GetFrame(begin);
  gp_Trsf onwards;
  // Carries the frame at this place onto the start frame, moved ahead in its tangent by the flat
  // length.
  onwards.SetDisplacement(GetFrame(place), start.Translated(gp_Vec(start.XDirection()) * GetLengthTo(place)));
  motion = GetEntry() * ZELMathTransformation(onwards);
  return S_OK;
}

void SweptMap::Stream(ZELMathStream& stream) const
{
  CurvedMap::Stream(stream);
  std::ostringstream surface;
  // With 17 digits each double is read back exactly.
  surface << std::setprecision(17);
  GeomTools::Write(skin, surface);
  stream.WriteString(surface.str());
  for (const double value : {begin, end, middle}) stream.WriteDouble(value);
}

void SweptMap::UnStream(ZELMathStream& stream)
{
  CurvedMap::UnStream(stream);
  ZELUnicodeString stored;
  stream.ReadString(stored);
  std::istringstream text(stored);
  Handle(Geom_Surface) surface;
  if (!stored.empty()) GeomTools::Read(surface, text);
  skin = Handle(Geom_SurfaceOfLinearExtrusion)::DownCast(surface);
  for (double* const value : {&begin, &end, &middle}) stream.ReadDouble(*value);
  if (skin.IsNull()) stream.SetFailed();
}

std::unique_ptr<FlatSurface> SweptMap::Lay(const Handle(Geom_Surface)& surface, double place) const
{
  gp_Pnt point;
  gp_Vec alongU, alongV;
  surface->D1(place, 0, point, alongU, alongV);
  const gp_Ax3 there = GetFrame(FindPlace(point)), start = GetFrame(begin);
  const double distance = gp_Vec(there.Location(), point).Dot(there.Direction());
  // The flat plane looks to the same side as the surface it stands for, which may be turned
  // against the skin.
  const gp_Dir normal = (alongU ^ alongV).Dot(there.Direction()) > 0 ? start.Direction() : start.Direction().Reversed();
  const gp_Ax3 plane(start.Location().Translated(gp_Vec(start.Direction()) * distance), normal, start.XDirection());
  return std::make_unique<Flat>(*this, surface, plane);
}

Handle(Geom_Surface) SweptMap::GetSurfaceThrough(const gp_Pnt& point) const
{
  const gp_Ax3 there = GetFrame(FindPlace(point));
  const double distance = gp_Vec(there.Location(), point).Dot(there.Direction());
  return new Geom_SurfaceOfLinearExtrusion(Beside(skin, distance), skin->Direction());
}

double SweptMap::FindPlace(const gp_Pnt& point) const
{
  const Handle(Geom_Curve) curve = skin->BasisCurve();
  const gp_Pnt start = curve->Value(curve->FirstParameter());
  const gp_Vec along = skin->Direction();
  // The point first slides along the sweep into the plane of the curve, so its height cannot
  // disturb the search.
  const GeomAPI_ProjectPointOnCurve nearest(point.Translated(along * -along.Dot({start, point})), curve);
  if (nearest.NbPoints()) return nearest.LowerDistanceParameter();
  // A point beyond the ends has no perpendicular foot on the curve; the nearer end stands in.
  const bool isAtStart = point.Distance(start) < point.Distance(curve->Value(curve->LastParameter()));
  return isAtStart ? curve->FirstParameter() : curve->LastParameter();
}

double SweptMap::GetLengthTo(double place) const
{
  if (std::abs(place - begin) < gp::Resolution()) return 0;
  const GeomAdaptor_Curve curve(Beside(skin, middle));
  // The length is taken upwards and gets its sign afterwards. A quarter circle of radius 10 with
  // the middle 1 further out gives 11 × π / 2, about 17.3, instead of 15.7.
  const double length = GCPnts_AbscissaPoint::Length(curve, std::min(begin, place), std::max(begin, place), 1e-9);
  return place < begin ? -length : length;
}

gp_Ax3 SweptMap::GetFrame(double place) const
{
  gp_Pnt point;
  gp_Vec alongU, alongV;
  skin->D1(place, 0, point, alongU, alongV);
  return {point, alongU ^ alongV, alongU};
}
