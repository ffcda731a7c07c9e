/*
 * Keeps the definition of an extrusion in its feature and turns it into an operator that computes
 * the shape. A profile is accepted only if it lies in a plane, whose normal gives the direction;
 * the sign of the direction is stored apart, so that inverting does not touch the profile. To make
 * the operator, the references to limits, fixed point and bends are translated into geometry, and
 * what is missing or does not fit is thrown as an error before the shape is computed.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionImpl.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionChecker.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "construction-geometry/ZELGSMUtilitiesBody.h"
#include "foundation/src/LimitBody.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/Settings.h"
#include "sketcher/ZELISketch.h"

ZEL_DIRECT(ZELIJov_Extrude, ZELJovExtrusionImpl, "ZELJov_Extrusion")

using Keys = ZELKeySetZELJovCatalogueStartUps;

HRESULT ZELJovExtrusionImpl::InitFromDefaultValues()
{
  int type = Top;
  ZELSm_DefaultValues(ZELISpecObject_var(this)).GetDefaultValue("Extrude_ExtrudeType", type);
  // A stored default outside the range from `Top` to `Middle` falls back to `Top`, so a type added
  // to the enumeration beyond these two would be lost here.
  SetExtrudeType(type >= Top && type <= Middle ? type : Top);
  const HRESULT status = SweptSheet::InitFromDefaultValues();
  SetAutomaticBend(true);
  ZELJovAttributes(this).Set(Keys::GetKeyZELJov_ExtrusionExtrude_InvertExtrusionDirection, 1);
  return status;
}

HRESULT ZELJovExtrusionImpl::SaveAsDefaultValues()
{
  int type;
  if (const HRESULT status = GetExtrudeType(type); FAILED(status)) return status;
  ZELSm_DefaultValues(ZELISpecObject_var(this)).SetDefaultValue("Extrude_ExtrudeType", type);
  return SweptSheet::SaveAsDefaultValues();
}

HRESULT ZELJovExtrusionImpl::SetProfile(const ZELISpecObject_var& profile, bool check, bool fixedPointFromProfile, bool aggregate)
{
  const ZELISpecObject_var extrusion(this);
  if (!profile || !extrusion) return E_FAIL;
  // The plane is required even when `check` is false, since without it the extrusion has no
  // direction.
  if (!FindPlaneOfProfile(profile) || (check && FAILED(ZELJovExtrusionChecker(extrusion).CheckProfile(profile, 0))))
    return FailOnExtrusion("ZELJovExtrusion_ERR_006");

  ZELISpecObject_var old, fixedPoint;
  GetProfile(old);
  // Setting the same profile again changes nothing, not even the fixed point.
  if (old == profile) return S_OK;
  if (const HRESULT status = ReplaceProfile(profile, aggregate); FAILED(status)) return status;
  GetFixedPoint(fixedPoint);
  const ZELIMfBRep_var place = fixedPoint;
  if (fixedPoint && !(place && place->GetSupport() == profile)) SetFixedPoint(nullptr, false);       // it lies on an old profile
  if (fixedPointFromProfile) FixByItself(*this);
  return S_OK;
}

std::optional<ZELMathPlane> FindPlaneOfProfile(const ZELISpecObject_var& profile)
{
  // A sketch gives its plane through its axis, whatever is drawn in it; any other profile needs a
  // body whose wire is planar.
  if (const ZELISketch_var sketch = profile) return ZELPlane_var(sketch->GetAxis())->GetMathPlane();
  ZELBody_var body;
  ZELMathPlane plane;
  ZELSmModelTools::GetBodyFromSpec(profile, body);
  return body && ZELGSMUtilitiesBody::IsAPlanarWire(body->GetFactory(), body, plane) == 1 ? std::optional(plane) : std::nullopt;
}

ZELMathVector ZELJovExtrusionImpl::GetPlaneNormal()
{
  ZELISpecObject_var profile;
  GetProfile(profile);
  const std::optional<ZELMathPlane> plane = FindPlaneOfProfile(profile);
  return plane ? ZELMathVector(plane->GetNormal()) : ZELMathVector();
}

HRESULT ZELJovExtrusionImpl::GetProfileNormal(ZELMathVector& normal)
{
  normal = GetPlaneNormal();
  int sign = 1;
  GetInvertDirection(sign);
  if (sign == -1) normal = -normal;
  return S_OK;
}

HRESULT ZELJovExtrusionImpl::GetLimitSurface(int side, ZELSurface_var& surface)
{
  surface = nullptr;
  ZELISpecObject_var element;
  ZELBody_var body;
  GetLimit(side, element);
  if (element) ZELSmModelTools::GetBodyFromSpec(element, body);
  // Only the first cell of the first domain is looked at. The surface stays null without an
  // element, with an empty body, or when that cell is no face.
  const ZELFace_var face = body && body->GetNumberOfDomains() ? body->GetDomain(1)->GetCell(1) : nullptr;
  if (face) surface = face->GetSurface();
  return E_FAIL;
}

HRESULT ZELJovExtrusionImpl::InvertDirection()
{
  int sign = 1;
  // A direction that was not set reads as -1, so inverting it stores 1.
  if (const HRESULT status = GetInvertDirection(sign); FAILED(status)) return status;
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_ExtrusionExtrude_InvertExtrusionDirection, -sign);
}

HRESULT ZELJovExtrusionImpl::GetInvertDirection(int& sign)
{
  const HRESULT status = ZELJovAttributes(this).Get(Keys::GetKeyZELJov_ExtrusionExtrude_InvertExtrusionDirection, sign);
  // The sign is usable after a failure too: `GetProfileNormal` and `CreateExtrusionOperator`
  // ignore the status and go on with 1.
  if (FAILED(status)) sign = 1;
  else if (sign == 0) sign = -1;                           // not set
  return status;
}

HRESULT ZELJovExtrusionImpl::SetAutomaticBend(bool automatic)
{
  return ZELJovAttributes(this).Set(Keys::GetKeyZELJov_ExtrusionExtrude_AutomaticBend, automatic);
}

HRESULT ZELJovExtrusionImpl::GetAutomaticBend(bool& automatic)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_ExtrusionExtrude_AutomaticBend, automatic);
}

namespace {

// A side ends at its length or at its element.
struct End
{
  double length = 0;
  ZELBody_var limit;
  bool upToPlane = true;
};

End FindEnd(ZELIJov_Extrude& extrusion, int side)
{
  End end;
  int type;
  extrusion.GetLimitType(side, type);
  // The sides differ: at the start only the two named types use an element and any other uses the
  // length, while at the end everything except `Dimension` needs an element. An element without a
  // limit body is an error and does not fall back to a length.
  const bool isUpToElement =
    side == 0 ? type == ZELIJov_Extrude::UpToPlane || type == ZELIJov_Extrude::UpToSurface : type != ZELIJov_Extrude::Dimension;
  if (!isUpToElement) {
    extrusion.GetLength(side, end.length);
    return end;
  }
  ZELISpecObject_var element;
  extrusion.GetLimit(side, element);
  end.limit = ZELJovLimitBodyOf(element);
  if (!end.limit) ThrowExtrusionError(side == 0 ? "ZELJovExtrusion_ERR_002" : "ZELJovExtrusion_ERR_003");
  end.upToPlane = type != ZELIJov_Extrude::UpToSurface;
  return end;
}

// The edge or the end of the profile at the fixed point; null without one.
ZELCell_var FindFixedCell(ZELIJov_Extrude& extrusion, const ZELBody_var& profile)
{
  ZELISpecObject_var fixedPoint;
  extrusion.GetFixedPoint(fixedPoint);
  if (!fixedPoint) return nullptr;
  ZELBody_var body;
  ZELListPtrZELCell cells;
  ZELSmModelTools::GetBodyFromSpec(fixedPoint, body);
  if (body) body->GetAllCells(cells, 1);
  // Vertices are tried only when there are no edges, because an edge brings its own end vertices
  // along. The one cell found must belong to this very profile body, in which the operator looks
  // for it.
  if (body && cells.Size() == 0) body->GetAllCells(cells, 0);
  if (cells.Size() != 1 || !cells[1]->IsIn(profile)) ZELError::Throw(ZELError::ZELGetLastError(FailOnFixedPoint(fixedPoint)));
  return ZELCell_var(cells[1]);
}

}

ZELJovExtrusionOperator* ZELJovExtrusionImpl::CreateExtrusionOperator(ZELTopData* topData, bool preview)
{
  const ZELISpecObject_var extrusion(this);
  ZELSmSMParameters parameters(extrusion);
  parameters.SetFeature(extrusion);
  double thickness = 0, radius = 0;
  parameters.GetThickness(thickness);
  parameters.GetDefaultRadius(radius);

  ZELISpecObject_var profile;
  ZELBody_var profileBody;
  GetProfile(profile);
  if (profile) ZELSmModelTools::GetBodyFromSpec(profile, profileBody);
  if (!profileBody) ThrowExtrusionError("ZELJovExtrusion_ERR_004");
  // Limits, fixed cell and bend values can throw, so they are read before the operator is made;
  // otherwise it would be left without an owner.
  const End start = FindEnd(*this, 0), end = FindEnd(*this, 1);
  const ZELCell_var fixedCell = FindFixedCell(*this, profileBody);
  ZELListPtrZELCell bends;
  ZELRawColldouble values;
  if (FAILED(GetLocalKFactors(bends, values))) ThrowExtrusionError("ZELJovExtrusion_ERR_007");

  bool hasBends = false;
  int type, sign = 1;
  GetAutomaticBend(hasBends);
  GetExtrudeType(type);
  GetInvertDirection(sign);

  ZELJovExtrusionOperator* const made = ZELCreateJovExtrusionOperator(GetFeatureGeoFactory(this), topData, profileBody);
  if (!made) return nullptr;
  // The normal goes in unturned because `sign` is passed separately below. That of
  // `GetProfileNormal` already contains the sign, which would then be applied twice and cancel
  // itself.
  made->SetExtrusionDirection(GetPlaneNormal());
  made->SetThickness(thickness);
  if (hasBends) made->SetBendRadius(radius, true);
  // A side that ends at an element has length 0, and one that ends at its length has a null limit,
  // so both are set without asking which applies.
  made->SetStartLength(start.length);
  made->SetEndLength(end.length);
  made->SetStartLimit(start.limit, start.upToPlane);
  made->SetEndLimit(end.limit, end.upToPlane);
  made->SetOrientations(type == Bottom ? -1 : 1, static_cast<short>(sign));
  made->SetFixedTopology(fixedCell);
  made->SetCellsForKFactor(bends, values);
  if (type == Middle) made->SetMiddleProfileMode();
  if (preview) made->SetPreviewMode();
  return made;
}
