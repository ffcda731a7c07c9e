/*
 * Works out where a rolled wall stays in place and how it unrolls about that line. Places along
 * the profile are angles from its start, between 0 and the angle of the arc. FindReference turns
 * the wall's setting into such a place; DisconnectProfile cuts the arc there, and
 * CreateCylindricMap combines it with the unfolded width to position the flat pattern.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_RolledWall_Transfos_Data_Tools.h"
#include "ZELJovDFeature_Model_Extrude/src/RolledWallErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "interfaces/ZELIJov_RolledWall.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal/ModelTools.h"

HRESULT ZELJov_RolledWall_Transfos_Data_Tools::DisconnectProfile(const ZELBody_var& profile, const ZELTopData& topData,
                                                                 ZELBody_var& cut) const
{
  // Set first, so that a profile of several edges comes back uncut with S_OK.
  cut = profile;
  const std::optional<RolledProfile> arc = RolledProfile::Of(profile);
  if (!arc) return ZELJovFail(wall, "ZELJovD_RolledWall_Error_ERR_0101", kRolledWallErrors);
  const ZELWire_var wire = profile->GetDomain(1);
  if (wire->GetNumberOfEdges() != 1) return S_OK;

  // Only a chosen point can move the cut. With Start, End or Middle the place stays 0, which
  // counts as an end and becomes the middle below.
  double place = 0;
  int reference = ZELIJov_RolledWall::Start;
  ZELIJov_RolledWall_var(wall)->GetUnfoldReference(reference);
  if (reference == ZELIJov_RolledWall::Point)
    if (const HRESULT status = FindReference(*arc, place); FAILED(status)) return status;
  const ZELGeoFactory_var factory = profile->GetFactory();
  // The difference of angles is multiplied by the radius, so that a length is compared with the
  // resolution. On an arc of angle 2, a point at 2 would cut nothing off, so the cut goes to 1; a
  // point at 0.5 stays.
  const auto isAtEnd = [&](double at) { return std::abs(place - at) * arc->GetRadius() <= factory->GetResolution(); };
  if (isAtEnd(0) || isAtEnd(arc->GetAngle())) place = arc->GetAngle() / 2;

  const ZELMathPoint point = arc->GetCentre() + arc->GetFrame(place).GetFirstDirection() * arc->GetRadius();
  // The vertex is made with empty data of its own, so only the cut is reported through the
  // caller's topData.
  const std::unique_ptr<ZELTopOperator> vertex(ZELCreateTopVertex(factory, ZELTopData(), factory->CreateCartesianPoint(point)));
  vertex->Run();
  const ZELJovWorkingBody tool(vertex->GetResult());
  const std::unique_ptr<ZELTopOperator> disconnect(ZELCreateTopDisconnectWire(factory, topData, profile, tool.Get()));
  disconnect->Run();
  cut = disconnect->GetResult();
  return cut ? S_OK : E_FAIL;
}

// The width and the reference are found before the map is created: when either fails, the caller's
// map is left as it was.
HRESULT ZELJov_RolledWall_Transfos_Data_Tools::CreateCylindricMap(ZELIMapTransformation_var& map) const
{
  const std::optional<RolledSheet> sheet = RolledSheet::Of(wall);
  if (!sheet) return ZELJovFail(wall, "ZELJovD_RolledWall_Error_ERR_0400", kRolledWallErrors);
  const RolledProfile& profile = sheet->profile;
  double width = 0, place = 0;
  if (const HRESULT status = ComputeUnfoldedWidth(*sheet, width); FAILED(status)) return status;
  if (const HRESULT status = FindReference(profile, place); FAILED(status)) return status;

  if (const HRESULT status = ZELMapContainer().CreateMap(ZELIMapCylindric::ClassName(), map); FAILED(status)) return status;
  const ZELMathAxis start = profile.GetFrame(0);
  const ZELIMapCylindric_var unrolling = map;
  unrolling->SetAxis(start);
  unrolling->SetAngle(profile.GetAngle());
  unrolling->SetLength(width);

  // The map begins where the profile does: its plane is moved so far that the chosen line comes back to its place.
  ZELMathAxis flat = start;
  // The share of the width that lies before the chosen line is taken off the origin. With width
  // 30, angle 3 and place 1, the origin moves back by 10 along the second direction. At place 0
  // both axes are the start frame and nothing moves.
  flat.SetOrigin(start.GetOrigin() - start.GetSecondDirection() * (width * place / profile.GetAngle()));
  return unrolling->SetTransformation(ZELMathTransformation(flat, profile.GetFrame(place)));
}

// The neutral layer keeps its length.
HRESULT ZELJov_RolledWall_Transfos_Data_Tools::ComputeUnfoldedWidth(const RolledSheet& sheet, double& width) const
{
  double kFactor = 0;
  const ZELISmFeatureReadValues_var values = wall;
  if (!values || FAILED(values->GetKFactor(kFactor))) return ZELJovFail(wall, "ZELJovD_RolledWall_Error_ERR_0400", kRolledWallErrors);
  // With inner radius 5, K factor 0.4, thickness 2 and angle 3, the width is (5 + 0.8) * 3 = 17.4.
  width = (sheet.innerRadius + kFactor * sheet.thickness) * sheet.profile.GetAngle();
  const double resolution = GetFeatureGeoFactory(wall.Get())->GetResolution();
  // A width that is negative beyond the resolution has its own error; one that is zero within the
  // resolution, of either sign, gets the next.
  if (width < -resolution) return ZELJovFail(wall, "ZELJovD_RolledWall_Error_ERR_0302", kRolledWallErrors);
  if (width < resolution) return ZELJovFail(wall, "ZELJovD_RolledWall_Error_ERR_0301", kRolledWallErrors);
  return S_OK;
}

HRESULT ZELJov_RolledWall_Transfos_Data_Tools::FindReference(const RolledProfile& profile, double& place) const
{
  const ZELIJov_RolledWall_var references = wall;
  // Matches no case, so a reference that is not filled in ends in the default error.
  int reference = -1;
  references->GetUnfoldReference(reference);
  switch (reference) {
    case ZELIJov_RolledWall::Start: return place = 0, S_OK;
    case ZELIJov_RolledWall::End: return place = profile.GetAngle(), S_OK;
    case ZELIJov_RolledWall::Middle: return place = profile.GetAngle() / 2, S_OK;
    case ZELIJov_RolledWall::Point: break;
    default: return ZELJovFail(wall, "ZELJovD_RolledWall_Error_NoReference", kRolledWallErrors);
  }
  ZELISpecObject_var chosen;
  ZELBody_var body;
  references->GetFixedPoint(chosen);
  if (!chosen) return ZELJovFail(wall, "ZELJovD_RolledWall_Error_ERR_0102", kRolledWallErrors);
  if (const HRESULT status = references->IsFixedPointAuthorized(chosen, false); FAILED(status)) return status;
  ZELSmModelTools::GetBodyFromSpec(chosen, body);
  const ZELListPtrZELCell vertices = CellsOf(body, 0);
  ZELMathPoint point = PointOf(vertices[1]);
  place = profile.GetPlaceOf(point);
  return S_OK;
}
