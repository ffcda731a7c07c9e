/*
 * Builds the surface under a bend and reports it together with the features it came from. Build
 * finds the bend as the father of the surface, clears its old error and calls the virtual
 * BuildSurface, whose failures and exceptions it puts on the bend. The common BuildSurface makes
 * the body and asks CollectReportInputs for the sources; the canonical and offset kinds supply
 * these and add a step of their own before or after it.
 */
#include "ZELJovDFeatureBuildBend/src/ZELJovBendSurfBuildImpl.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELHVTJournal.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovOffsetBendSurf.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

ZEL_DIRECT(ZELIBuild, ZELJovBendSurfBuildImpl, "ZELJov_BendSurf")
ZEL_DIRECT(ZELIBuild, ZELJovCanonicalBendSurfBuildImpl, "ZELJov_CanonicalBendSurf")
ZEL_DIRECT(ZELIBuild, ZELJovCylindricalBendSurfBuildImpl, "ZELJov_CylindricalBendSurf")
ZEL_DIRECT(ZELIBuild, ZELJovConicalBendSurfBuildImpl, "ZELJov_ConicalBendSurf")
ZEL_DIRECT(ZELIBuild, ZELJovOffsetBendSurfBuildImpl, "ZELJov_OffsetBendSurf")

HRESULT ZELJovBendSurfBuildImpl::Build()
{
  const ZELISpecObject_var surface(this), bend = surface ? surface->GetFather() : nullptr;
  if (!bend) return E_FAIL;
  // The error is cleared before the test for inactivity, so a bend that was switched off because
  // it failed does not go on showing the old error.
  ZELIUpdateError_var(bend)->ClearUpdateError();
  if (ZELIMechanicalProperties_var(bend)->IsInactive()) return S_OK;

  HRESULT status = E_FAIL;
  try {
    status = BuildSurface();
  }
  catch (const ZELError_var& error) {
    status = ZELError::GetReturn(2, error);
  }
  if (FAILED(status)) ZELJovFailBuild(bend, "ZELJovD_Bend_Error_ERR_0003", kBendErrors);
  return status;
}

HRESULT ZELJovBendSurfBuildImpl::BuildSurface()
{
  const ZELISpecObject_var feature(this);
  const ZELIJovBendSurf_var surface = feature;
  const ZELSoftwareConfiguration_var configuration = ZELSHMSoftwareConfiguration(feature->GetFather()).GetConfiguration();
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  ZELBody_var made;
  // Besides its status this call gives back the body in made, and that body is what gets reported
  // below. The journal is filled by the same call, so it must exist before it and go into the
  // report with the body.
  const HRESULT status = surface->GetOpenAngleFromGeometry(GetFeatureGeoFactory(this), ZELTopData(configuration, journal.get()), 1, made);
  if (FAILED(status)) return status;

  ZELJovWorkingBody body(made);
  ZELListValZELBaseUnknown_var sources;
  if (const HRESULT collected = CollectReportInputs(sources); FAILED(collected)) return collected;
  return ZELSmModelTools::CreateProcReport(feature, body.HandOut(), configuration, std::move(journal), {}, sources, false);
}

// Two walls can be joined on one pair of sides only: a bend that has no sides yet, or whose walls have turned, takes those. On others it
// might succeed and cut a wall away.
HRESULT ZELJovCanonicalBendSurfBuildImpl::BuildSurface()
{
  const ZELIJovBend_var bend = ZELISpecObject_var(this)->GetFather();
  // A failure here does not stop the build: the surface is still made, and the failure is returned
  // afterwards. If both fail, the status of the surface wins; if only the orientations fail, Build
  // still marks the bend as failed.
  const HRESULT found = bend ? bend->UpdateOrientations() : E_FAIL;
  const HRESULT status = ZELJovBendSurfBuildImpl::BuildSurface();
  return FAILED(status) ? status : found;
}

HRESULT ZELJovCanonicalBendSurfBuildImpl::CollectReportInputs(ZELListValZELBaseUnknown_var& supports)
{
  ZELISpecObject_var result1, result2;
  const HRESULT status = ZELIJovBendSurf_var(this)->GetSupportResultsFD(result1, result2);
  // The source is appended even if the call has failed. That does no harm, as BuildSurface returns
  // on a failed status before it uses the list.
  if (result1) supports.Append(result1);
  return status;
}

HRESULT ZELJovOffsetBendSurfBuildImpl::CollectReportInputs(ZELListValZELBaseUnknown_var& surfaces)
{
  ZELISpecObject_var surface;
  const HRESULT status = ZELIJovOffsetBendSurf_var(this)->GetSurface(surface);
  if (surface) surfaces.Append(surface);
  return status;
}

HRESULT ZELJovOffsetBendSurfBuildImpl::BuildSurface()
{
  const HRESULT status = ZELJovBendSurfBuildImpl::BuildSurface();
  // The K factor radius is updated only once the new surface has been reported; if that update
  // fails, the whole build counts as failed.
  return FAILED(status) ? status : ZELIJovBendSurf_var(this)->UpdateKFactorRadius();
}
