/*
 * Rounds the corner between two supports with a fillet operator that the derived kinds create. The
 * same operator answers three questions: what the skin looks like, which sides of the supports fit
 * together, and where the supports point. The thickness is read before each of them, because the
 * kinds need it to size the fillet. A null operator means E_FAIL in all three. Computing the skin
 * also passes the splitting edges and their sides to `ZELJov_KeepSideUtilities`, outside this
 * object.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovCanonicalBendSurfImpl.h"
#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal/PartParameters.h"

ZEL_CHAINED(ZELIJovCanonicalBendSurf, ZELJovCanonicalBendSurfImpl, "ZELJov_CanonicalBendSurf")
ZEL_CHAINED(ZELIJovBendSurf, ZELJovCanonicalBendSurfImpl, "ZELJov_CanonicalBendSurf")
ZEL_DIRECT(ZELISHM_FeatForTopoStorage, ZELJovCanonicalBendSurfImpl, "ZELJov_CanonicalBendSurf")

std::unique_ptr<ZELSmFilletOperator> ZELJovCanonicalBendSurfImpl::CreateFilletOperator(
  const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var&, const ZELBody_var&, double)
{
  // A kind that does not override this fails with E_FAIL wherever a fillet is needed.
  return nullptr;
}

HRESULT ZELJovCanonicalBendSurfImpl::ComputeSurfaceBody(const ZELGeoFactory_var& factory, const ZELTopData& topData,
                                                        const ZELBody_var& faces1, const ZELBody_var& faces2, ZELBody_var& body)
{
  // Cleared first, so that no failure below leaves an old skin with the caller.
  body = nullptr;
  // The message tells which support is missing: 0016 when only the second is, 0015 when only the
  // first is, 0014 when both are.
  if (!faces1 || !faces2)
    return Fail(faces1 ? "ZELJovD_Bend_Error_ERR_0016" : faces2 ? "ZELJovD_Bend_Error_ERR_0015" : "ZELJovD_Bend_Error_ERR_0014");

  ZELListPtrZELSmExtremity ends;
  if (const HRESULT status = GetSmExtremities(ends); FAILED(status)) return status;
  // `GetSmExtremities` hands over raw pointers, and every return from here on has to free them.
  // Being declared before the fillet, they are also destroyed after it.
  const std::vector<std::unique_ptr<ZELSmExtremity>> owned(ends.begin(), ends.end());
  double thickness;
  if (const HRESULT status = GetThickness(thickness); FAILED(status)) return status;

  const std::unique_ptr<ZELSmFilletOperator> fillet = CreateFilletOperator(factory, topData, faces1, faces2, thickness);
  if (!fillet) return E_FAIL;
  // A bend without ends is allowed; the fillet then simply gets none.
  if (ends.Size())
    if (const HRESULT status = fillet->SetExtremities(ends); FAILED(status)) return status;
  ZELBody_var part;
  GetSupportShapesFD(factory, part);
  fillet->SetSurroundings({.thickness = thickness, .part = part});
  if (!fillet->Run()) return ZELError::GetReturn(2, fillet->GetError());
  body = fillet->GetResult();
  // A warning on the surface and no failure: the skin is still returned.
  WarnOfClosedNotches(ZELISpecObject_var(this), fillet->GetClosedHoles());

  ZELListPtrZELGeometry edges;
  ZELRawCollint sides;
  // Reached only after a successful run, so a failed one leaves the splitting elements as they
  // were.
  fillet->GetSplittingElements(edges, sides);
  ZELJov_KeepSideUtilities::SetSplittingElements(edges, sides);
  return S_OK;
}

// Looks for sides with which the fillet can be made and returns them without storing them. Both
// are 0 after a failure.
HRESULT ZELJovCanonicalBendSurfImpl::ComputeOrientations(int& first, int& second)
{
  first = second = 0;
  const ZELGeoFactory_var factory = GetFeatureGeoFactory(this);
  double thickness;
  if (const HRESULT status = GetThickness(thickness); FAILED(status)) return status;
  Support support1 = GetSupport(1), support2 = GetSupport(2);
  if (!support1.element || !support2.element) return E_FAIL;
  // Everything but -1 counts as 1, also the 0 of a side that was never stored, so the search
  // always starts from a valid pair.
  const int stored1 = support1.orientation == -1 ? -1 : 1, stored2 = support2.orientation == -1 ? -1 : 1;

  ZELUnicodeString reason;                                 // why the stored ones do not fit
  // The stored pair comes first and is kept if it fits; each later pair turns one side of the pair
  // before. Stored 1 and -1 are tried as (1, -1), (1, 1), (-1, 1), (-1, -1).
  for (const auto& [side1, side2] : {std::pair(stored1, stored2), {stored1, -stored2}, {-stored1, -stored2}, {-stored1, stored2}}) {
    support1.orientation = side1;
    support2.orientation = side2;
    ZELBody_var found1, found2;
    // Found anew in each round, because the faces of a support depend on its side.
    GetFacesAsBody(support1, found1);
    GetFacesAsBody(support2, found2);
    const ZELJovWorkingBody faces1(found1), faces2(found2);
    const std::unique_ptr<ZELSmFilletOperator> fillet = CreateFilletOperator(factory, {}, faces1, faces2, thickness);
    if (!fillet) return E_FAIL;
    const HRESULT status = fillet->CheckOrientation();
    if (SUCCEEDED(status)) {
      first = side1;
      second = side2;
      return S_OK;
    }
    // The first text is kept, normally that of the stored sides, as the user knows those. It has
    // to be read before the error is flushed.
    if (reason.empty()) reason = ZELError::ZELGetLastError(status)->GetNLSDiagnostic();
    // A pair that does not fit is part of the search, so its error must not remain when a later
    // pair succeeds.
    ZELError::Flush(status);
  }
  ZELISpecObject_var feature1, feature2;
  GetFSurSupport1(feature1);
  GetFSurSupport2(feature2);
  return Fail("ZELJovD_Bend_Error_ERR_0007", {ZELSpecNameOf(feature1), ZELSpecNameOf(feature2), reason});
}

// The fillet is created but not run: it only tells a point and a normal for each support.
HRESULT ZELJovCanonicalBendSurfImpl::GetSupportDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2,
                                                          ZELMathVector& normal2)
{
  ZELBody_var found1, found2;
  GetFirstSupportData(found1);
  GetSecondSupportData(found2);
  const ZELJovWorkingBody faces1(found1), faces2(found2);
  double thickness;
  if (const HRESULT status = GetThickness(thickness); FAILED(status)) return status;
  const std::unique_ptr<ZELSmFilletOperator> fillet = CreateFilletOperator(GetFeatureGeoFactory(this), {}, faces1, faces2, thickness);
  return fillet ? fillet->GetSupportDirections(point1, normal1, point2, normal2) : E_FAIL;
}

// The angle between the directions comes in radians and is turned into the angle left open:
// directions that agree give 180, a flat sheet; 90 degrees apart give 90, and 120 apart give 60.
HRESULT ZELJovCanonicalBendSurfImpl::SetOpenAngleFromDirections(const ZELMathVector& first, const ZELMathVector& second)
{
  return SetOpenAngle(180 - first.GetAngleTo(second) * ZELRadianToDegree);
}

// Asked by way of the bend, since the surface holds no default radius of its own.
HRESULT ZELJovCanonicalBendSurfImpl::GetDefaultRadiusParm(ZELISpecObject_var& parameter)
{
  return ZELSmSMParameters(GetBend()).GetDefaultRadiusParm(parameter);
}
