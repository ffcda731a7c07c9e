/*
 * Measures a cylindrical or conical face and answers questions about its axis, radius and angles
 * from the stored values. SetFace and SetSearchCylinder both measure anew, so the order in which
 * they are called does not matter. The questions about the axis fail while the radius is zero, as
 * it is without a face or on one of another kind. The face is kept as a plain pointer and has to
 * outlive its use here.
 */
#include "sheet-metal-geometry/RevolFace.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELTransfoManager.h"
#include <BRepAdaptor_Surface.hxx>
#include <Geom_CylindricalSurface.hxx>
#include <ShapeCustom_Surface.hxx>
#include <TopoDS.hxx>

void ZELSmRevolFace::SetFace(ZELIn<ZELFace> other)
{
  face = other;
  Measure();
}

void ZELSmRevolFace::SetSearchCylinder(bool search)
{
  searches = search;
  Measure();
}

void ZELSmRevolFace::Measure()
{
  radius = angle = coneAngle = 0;
  if (!face) return;
  ZELFace_var canonic;
  // Stays null for a face that is on an exact cylinder already, or on none within the resolution;
  // the face itself is then measured.
  if (searches) FaceToCanonic({}, canonic);
  const BRepAdaptor_Surface surface(TopoDS::Face((canonic ? canonic.Get() : face)->GetShape()));       // within the face's limits
  if (surface.GetType() == GeomAbs_Cylinder) {
    axis = surface.Cylinder().Position();
    radius = surface.Cylinder().Radius();
  }
  else if (surface.GetType() == GeomAbs_Cone) {
    const gp_Cone cone = surface.Cone();
    axis = cone.Position();
    coneAngle = std::abs(cone.SemiAngle());
    const auto radiusAt = [&](double v) { return std::abs(cone.RefRadius() + v * std::sin(cone.SemiAngle())); };
    // The radius changes evenly along v: with a reference radius of 10, a half angle of 30 degrees
    // and v from 0 to 4 the ends have 10 and 12, and 10 is kept.
    radius = std::min(radiusAt(surface.FirstVParameter()), radiusAt(surface.LastVParameter()));
  }
  else return;
  angle = surface.LastUParameter() - surface.FirstUParameter();
}

HRESULT ZELSmRevolFace::GetConeAngle(double& halfAngle) const
{
  halfAngle = coneAngle;
  return radius > 0 ? S_OK : E_FAIL;
}

HRESULT ZELSmRevolFace::GetRevolAxis(ZELMathPoint& origin, ZELMathVector& first, ZELMathVector& second, ZELMathVector& along) const
{
  if (radius <= 0) return E_FAIL;
  origin = axis.Location();
  first = axis.XDirection();
  second = axis.YDirection();
  along = axis.Direction();
  return S_OK;
}

bool ZELSmRevolFace::HasAxisOf(const ZELSmRevolFace& other) const
{
  if (radius <= 0 || other.radius <= 0) return false;
  const ZELGeoFactory_var factory = face->GetFactory();
  return axis.Axis().IsCoaxial(other.axis.Axis(), factory->GetResolution(1), factory->GetResolution());
}

HRESULT ZELSmRevolFace::GetMappingAxis(ZELIn<ZELCell> entryEdge, ZELMathAxis& frame) const
{
  ZELMathPoint entry, foot, inside;
  if (!entryEdge || FAILED(entryEdge->GetPoint(entry)) || FAILED(GetProjectedPointOnAxis(entry, foot))) return E_FAIL;
  face->GetPoint(inside);
  const ZELMathVector toEntry = entry - foot;
  // Of a bend of more than half a turn the middle is still less than half a turn away.
  const ZELMathVector onwards = ZELMathVector(axis.Direction()) ^ toEntry;
  // The second direction points away from the face. With the axis along z, the entry at (5,0,0)
  // and the inner point at (0,5,0), onwards is (0,5,0) and the product 25, so against becomes
  // (0,-5,0) and the third direction runs along -z.
  const ZELMathVector against = onwards * (inside - foot) > 0 ? -onwards : onwards;
  frame.SetOrigin(foot);
  return frame.SetDirections(toEntry, against, toEntry ^ against);
}

HRESULT ZELSmRevolFace::GetProjectedPointOnAxis(const ZELMathPoint& point, ZELMathPoint& onAxis) const
{
  if (radius <= 0) return E_FAIL;
  const ZELMathPoint origin = axis.Location();
  const ZELMathVector along = axis.Direction();
  // Needs a direction of length one, which a gp_Dir has.
  onAxis = origin + along * ((point - origin) * along);
  return S_OK;
}

HRESULT ZELSmRevolFace::FaceToCanonic(const ZELTopData& topData, ZELFace_var& canonic) const
{
  canonic = nullptr;
  if (!face) return E_FAIL;
  const ZELGeoFactory_var factory = face->GetFactory();
  const ZELSurface_var surface = face->GetSurface();
  const Handle(Geom_Surface) exact = ShapeCustom_Surface(surface->GetSurface()).ConvertToAnalytical(factory->GetResolution(), false);
  // A conversion to a plane or a cone is turned down as well; success with a null face tells the
  // caller to go on with the original.
  if (exact.IsNull() || !exact->IsKind(STANDARD_TYPE(Geom_CylindricalSurface))) return S_OK;

  ZELTransfoManager replace({}, factory, ZELTransfoManager::ReplacesSurfaces, topData.GetSoftwareConfiguration());
  const ZELBody_var alone = factory->CreateBody(face->GetShape());
  replace.Add(surface, factory->GetSurface(exact));
  replace.Add(alone);
  replace.Run();
  canonic = ZELFace_var(replace.ReadImage(face));
  replace.WriteReport(face, topData.GetJournal());
  factory->Remove(ZELBody_var(replace.ReadImage(alone)));
  factory->Remove(alone);
  return canonic ? S_OK : E_FAIL;
}

ZELSmRevolSurf::ZELSmRevolSurf(ZELIn<ZELBody> wrapped, ZELIn<ZELSoftwareConfiguration>) : body(wrapped.Get())
{
  ZELListPtrZELCell faces;
  if (body) body->GetAllCells(faces, 2);
  for (ZELCell* const cell : faces) {
    SetFace(ZELFace_var(cell));
    // Without a cylinder or cone in the body the last face stays set, but with radius zero, so
    // GetFace gives null.
    if (GetMinusRadius() > 0) return;
  }
}
