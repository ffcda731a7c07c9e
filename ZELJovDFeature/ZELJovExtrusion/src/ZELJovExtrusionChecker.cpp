/*
 * Tests a profile and a fixed element by their geometry and answers with a bare status. Both
 * methods read the bodies of the features as they are and update nothing, so the answer holds for
 * the last built state.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionChecker.h"
#include "construction-geometry/ZELGSMUtilitiesBody.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMfBRep.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"
#include <memory>

static bool MeetsItself(const ZELBody_var& wire)
{
  const std::unique_ptr<ZELChecker> checker(ZELCreateWireIntersectionChecker(wire->GetFactory(), {}, wire));
  try {
    // The checker is run for its yes or no and freed on either way out.
    checker->Run();
    return checker->GetLogicalResult();
  }
  catch (const ZELError_var&) {
    return false;                                          // the sweep will say what is wrong
  }
}

HRESULT ZELJovExtrusionChecker::CheckProfile(const ZELISpecObject_var& profile, unsigned char skipsSelfIntersection) const
{
  if (!profile) return E_FAIL;
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(profile);
  ZELMathPlane plane;
  // A sketch is planar by itself, so the test is left to other profiles.
  if (!ZELISketch_var(profile) && ZELGSMUtilitiesBody::IsAPlanarWire(GetFeatureGeoFactory(extrusion.Get()), body, plane) != 1) return E_FAIL;
  if (!body) return S_OK;
  const ZELWire_var wire = body->GetDomain(1);
  // Two separate lines make two domains and fail here, as does a closed rectangle.
  if (body->GetNumberOfDomains() != 1 || !wire || wire->IsClosed()) return E_FAIL;
  return !skipsSelfIntersection && MeetsItself(body) ? E_FAIL : S_OK;
}

HRESULT ZELJovExtrusionChecker::CheckForFixedTopology(const ZELISpecObject_var& profile, const ZELISpecObject_var& fixed) const
{
  ZELBody_var body, fixedBody;
  if (!profile || !fixed || FAILED(ZELSmModelTools::GetBodyFromSpec(profile, body)) || !body) return E_FAIL;
  ZELListPtrZELCell cells;
  // The list from GetCells belongs to the caller and is freed once it has been copied.
  if (const ZELIMfBRep_var reference = fixed) cells = *std::unique_ptr<ZELListPtrZELCell>(reference->GetCells());
  else if (SUCCEEDED(ZELSmModelTools::GetBodyFromSpec(fixed, fixedBody)) && fixedBody) fixedBody->GetAllCells(cells);
  if (cells.Size() == 0) return E_FAIL;
  for (ZELCell* const cell : cells) {
    if (!cell->IsIn(body)) return E_FAIL;
    if (const ZELEdge_var edge{cell}; edge && !ZELLine_var(edge->GetCurve()->GetSupport())) return E_FAIL;
    ZELListPtrZELCell edges;
    if (cell->GetDimension() == 0) cell->GetBoundedCells(body, edges);
    // Three lines in a row have four vertices: the outer two bound one edge each and pass, the
    // inner two bound two and fail. For an edge the list stays empty.
    if (edges.Size() == 2) return E_FAIL;
  }
  return S_OK;
}
