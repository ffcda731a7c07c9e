/*
 * Updates the K factor only after the base class has connected the surface; a failed connection is
 * returned at once.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovCanonicalBendSurfFactory.h"
#include "interfaces/ZELIJovBendSurf.h"

HRESULT ZELJovCanonicalBendSurfFactory::ConnectToBend()
{
  const HRESULT status = ZELJovBendSurfFactory::ConnectToBend();
  return FAILED(status) ? status : ZELIJovBendSurf_var(surface)->UpdateKFactorRadius();
}
