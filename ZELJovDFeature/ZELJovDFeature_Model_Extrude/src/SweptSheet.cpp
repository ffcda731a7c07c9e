#include "ZELJovDFeature_Model_Extrude/src/SweptSheet.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/OtherProfile.h"
#include "foundation/src/ZELJovAttributes.h"
#include "geometry/ZELBody.h"
#include "knowledge/ZELIPwuRelation.h"
#include "mechanical/GivenElements.h"
#include "mechanical/ZELMfBRep.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/Settings.h"
#include "sheet-metal/UserValue.h"
#include "sketcher/ZELISketch.h"

using Keys = ZELKeySetZELJovCatalogueStartUps;

namespace {

// The attributes of a side.
struct Side
{
  ZELJovAttributes::Key limit, limitType, length;
  const char* preset;
};

const Side* SideOf(int side)
{
  static const Side sides[] = {
    {Keys::GetKeyZELJov_ExtrudeExtrude_StartLimit, Keys::GetKeyZELJov_ExtrudeExtrude_StartLimitType,
     Keys::GetKeyZELJov_ExtrudeExtrude_StartLength, "Extrude_StartLength"},
    {Keys::GetKeyZELJov_ExtrudeExtrude_EndLimit, Keys::GetKeyZELJov_ExtrudeExtrude_EndLimitType,
     Keys::GetKeyZELJov_ExtrudeExtrude_EndLength, "Extrude_EndLength"}};
  return side == 0 || side == 1 ? &sides[side] : nullptr;
}

constexpr int kUnset = -1;

HRESULT GetNumber(const ZELBaseUnknown* feature, ZELJovAttributes::Key key, int& value)
{
  value = SweptSheet::kUnknown;
  const ZELJovAttributes attributes(feature);
  int stored;
  if (const HRESULT status = attributes.Get(key, stored); FAILED(status)) return status;
  value = attributes.IsValuated(key) ? stored : kUnset;
  return S_OK;
}

}

HRESULT SweptSheet::InitFromDefaultValues()
{
  const ZELSm_DefaultValues presets{ZELISpecObject_var(this)};
  double start = ZELExtremeScaleServices::ScaleTheValue(100, ZELBaseUnknown_var(this)), end = 0;
  presets.GetDefaultValue(SideOf(0)->preset, start);
  presets.GetDefaultValue(SideOf(1)->preset, end);
  SetLength(0, start);
  return SetLength(1, end);
}

HRESULT SweptSheet::SaveAsDefaultValues()
{
  const ZELSm_DefaultValues presets{ZELISpecObject_var(this)};
  int type;
  GetLimitType(0, type);
  HRESULT status = E_FAIL;
  for (const int side : {0, 1}) {
    double length;
    status = GetLength(side, length);
    if (SUCCEEDED(status)) presets.SetDefaultValue(SideOf(side)->preset, type == MidPlane ? 2 * length : length);
  }
  return status;
}

HRESULT SweptSheet::GetThickness(double& thickness)
{
  return ZELJovAttributes(this).GetStoredValue(Keys::GetKeyZELJov_ExtrudeExtrude_Thickness, thickness);
}

HRESULT SweptSheet::GetProfile(ZELISpecObject_var& profile)
{
  return ZELJovAttributes(this).Get(Keys::GetKeyZELJov_ExtrudeExtrude_Profile, profile);
}

HRESULT SweptSheet::ReplaceProfile(const ZELISpecObject_var& profile, bool aggregate)
{
  const ZELISpecObject_var feature(this);
  ZELISpecObject_var old;
  if (const HRESULT status = GetProfile(old); FAILED(status)) return status;
  if (const HRESULT status = ZELJovAttributes(this).Set(Keys::GetKeyZELJov_ExtrudeExtrude_Profile, profile); FAILED(status)) return status;
  if (old && (old != profile || !aggregate)) ZELSmModelAggregationTools::DisaggregateSketch(old, feature);
  ZELJovFollowProfile(feature, old, profile);
  return aggregate ? ZELSmModelAggregationTools::AggregateSketch(profile, feature) : S_OK;
}

HRESULT SweptSheet::GetProfileNormal(ZELMathVector& normal)
{
  normal = {};
  ZELISpecObject_var profile;
  const HRESULT status = GetProfile(profile);
  const ZELISketch_var sketch = profile;
  if (const ZELPlane_var plane = sketch ? ZELPlane_var(sketch->GetAxis()) : nullptr) normal = plane->GetMathPlane().GetNormal();
  return status;
}

HRESULT SweptSheet::GetLengthParm(int side, ZELISpecObject_var& parameter)
{
  parameter = nullptr;
  const Side* const attributes = SideOf(side);
  return attributes ? ZELJovAttributes(this).Get(attributes->length, parameter) : E_FAIL;
}

HRESULT SweptSheet::GetLength(int side, double& length)
{
  length = 0;
  const Side* const attributes = SideOf(side);
  if (!attributes) return E_FAIL;
  if (const HRESULT status = ZELJovAttributes(this).GetStoredValue(attributes->length, length); FAILED(status)) return status;
  int type;
  GetLimitType(0, type);
  if (type == MidPlane) length /= 2;
  return S_OK;
}

// The end of a centred or mirrored sheet follows its start, whatever length it is given.
HRESULT SweptSheet::SetLength(int side, double length)
{
  ZELIPwuRelation_var symmetry;
  if (side == 1 && SUCCEEDED(FindSymmetry(symmetry)) && symmetry->IsActive()) return S_OK;
  ZELISpecObject_var parameter;
  if (const HRESULT status = GetLengthParm(side, parameter); FAILED(status)) return status;
  const ZELIParmAsStored_var value = parameter;
  return value && std::abs(value->GetStoredValue() - length) < 1e-9 ? S_OK : ZELSmSetUserValue(parameter, length / 1000);
}

// The relation by which the end length follows the start length. Users' own relations have other names.
HRESULT SweptSheet::FindSymmetry(ZELIPwuRelation_var& relation)
{
  relation = nullptr;
  ZELISpecObject_var holder;
  GetLengthParm(1, holder);
  if (const ZELIPwuParm_var length = holder)
    for (const ZELISpecObject_var& each : length->GetRelations(2))
      if (ZELSpecNameOf(each) == "Extrude_Symmetrical_Length") relation = each;
  return relation ? S_OK : E_FAIL;
}

HRESULT SweptSheet::GetMirroredExtent(int& mode)
{
  mode = kUnknown;
  ZELIPwuRelation_var symmetry;
  if (const HRESULT status = FindSymmetry(symmetry); FAILED(status)) return status;
  int type;
  GetLimitType(0, type);
  mode = symmetry->IsActive() && type != MidPlane ? Mirrored : OfItsOwn;
  return S_OK;
}

HRESULT SweptSheet::SetMirroredExtent(int mode)
{
  if (IsMarker(mode)) return E_FAIL;
  ZELIPwuRelation_var symmetry;
  if (const HRESULT status = FindSymmetry(symmetry); FAILED(status)) return status;
  int type;
  GetLimitType(0, type);
  if (type == MidPlane) return S_OK;                       // a centred sheet stays centred
  if (mode == Mirrored && !symmetry->IsActive()) return symmetry->Activate();
  return mode == OfItsOwn ? symmetry->Deactivate() : S_OK;
}

HRESULT SweptSheet::GetLimit(int side, ZELISpecObject_var& element)
{
  element = nullptr;
  const Side* const attributes = SideOf(side);
  return attributes ? ZELJovAttributes(this).Get(attributes->limit, element) : E_FAIL;
}

HRESULT SweptSheet::SetLimit(int side, const ZELISpecObject_var& element)
{
  ZELISpecObject_var old;
  if (const HRESULT status = GetLimit(side, old); FAILED(status)) return status;
  const ZELIMfBRep_var reference = old;
  if (element == old || (element && reference && reference->IsSame(element))) return S_OK;
  if (const HRESULT status = ZELJovAttributes(this).Set(SideOf(side)->limit, element); FAILED(status)) return status;
  return ReplaceAggregatedFeature(old, element);
}

HRESULT SweptSheet::ReplaceAggregatedFeature(const ZELISpecObject_var& old, const ZELISpecObject_var& element)
{
  const ZELISpecObject_var feature(this);
  ZELMfDeleteUnused(old);
  ZELSmModelAggregationTools::DisaggregateUnused(old, feature);
  return ZELSmModelAggregationTools::AggregateFeatureOnFly(element, feature);
}

HRESULT SweptSheet::GetLimitType(int side, int& type)
{
  type = kUnknown;
  const Side* const attributes = SideOf(side);
  return attributes ? GetNumber(this, attributes->limitType, type) : E_FAIL;
}

HRESULT SweptSheet::SetLimitType(int side, int type)
{
  int old;
  if (const HRESULT status = GetLimitType(side, old); FAILED(status) || type == old) return status;
  if (const HRESULT status = ZELJovAttributes(this).Set(SideOf(side)->limitType, type); FAILED(status)) return status;

  HRESULT status = old == UpToPlane || old == UpToSurface ? SetLimit(side, nullptr) : S_OK;
  if (side == 0) {
    ZELIPwuRelation_var symmetry;
    if (const HRESULT missing = FindSymmetry(symmetry); FAILED(missing)) status = missing;
    else if (type != MidPlane) symmetry->Deactivate();
    else if (!symmetry->IsActive()) status = symmetry->Activate();
  }
  if (old == MidPlane) SetLength(1, 0);
  return status;
}

HRESULT SweptSheet::GetExtrudeType(int& type)
{
  return GetNumber(this, Keys::GetKeyZELJov_ExtrudeExtrude_ExtrudeType, type);
}

HRESULT SweptSheet::SetExtrudeType(int type)
{
  return IsMarker(type) ? E_FAIL : ZELJovAttributes(this).Set(Keys::GetKeyZELJov_ExtrudeExtrude_ExtrudeType, type);
}

HRESULT SweptSheet::GetProfileExtremities(ZELMathPoint (&ends)[2], ZELMathVector (&tangents)[2])
{
  ends[0] = {-10, 0, 0};
  ends[1] = {10, 0, 0};
  tangents[0] = tangents[1] = {0, 0, 1};
  ZELISpecObject_var profile;
  ZELBody_var body;
  GetProfile(profile);
  if (!profile || FAILED(ZELSmModelTools::GetBodyFromSpec(profile, body)) || !body || body->GetNumberOfDomains() != 1) return E_FAIL;
  const ZELWire_var wire = body->GetDomain(1);
  if (!wire) return E_FAIL;
  ZELVertex_var vertices[2];
  if (const HRESULT status = wire->GetExtremities(vertices[0], vertices[1], &tangents[0], &tangents[1]); FAILED(status)) return status;
  for (const int end : {0, 1}) {
    vertices[end]->GetPoint(ends[end]);
    tangents[end].Normalize();
  }
  return S_OK;
}

HRESULT SweptSheet::GetExtremityDirections(ZELMathPoint (&ends)[2], ZELMathVector (&directions)[2])
{
  ZELMathVector tangents[2], normal;
  if (const HRESULT status = GetProfileExtremities(ends, tangents); FAILED(status)) return status;
  if (const HRESULT status = GetProfileNormal(normal); FAILED(status)) return status;
  for (const int end : {0, 1}) directions[end] = ZELMathDirection(normal ^ tangents[end]);
  return S_OK;
}
