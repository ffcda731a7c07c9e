// What a wall can say of its profile without building anything.
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "ZELJovDFeature_Model_Wall/src/ZELJov_WallImpl.h"
#include "construction-geometry/ZELGSMUtilitiesBody.h"
#include "construction-geometry/ZELIGSMPlane.h"
#include "geometry/ZELBody.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"
#include <memory>

namespace {

// The support of the surface settles the plain case. Only when it is no plane is the face wrapped
// and its shape examined, so a flat surface of another type passes too.
bool IsPlanar(const ZELFace_var& face)
{
  const ZELSurface_var surface = face->GetSurface();
  if (surface && ZELPlane_var(surface->GetSupport())) return true;
  const std::unique_ptr<ZELSHMBaseFace> wrapper(ZELCreateZELSHMBaseFace(nullptr, face));
  const std::unique_ptr<ZELSHMBaseSurface> shape(wrapper->GetSurface());
  return shape && shape->IsPlanar();
}

// Every wire has to be closed, and flat unless it comes from a sketch, which lies in a plane
// anyway. The first wire that fails decides the message.
HRESULT CheckWires(const ZELISpecObject_var& candidate, const ZELBody_var& body)
{
  if (body->GetNumberOfDomains() == 0) return FailOnProfile("ZELJovD_Wall_Error_ERR_0018");
  const bool isSketch = static_cast<bool>(ZELISketch_var(candidate));
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position) {
    const ZELWire_var wire = body->GetDomain(position);
    // Domains that are not wires are passed over.
    if (!wire) continue;
    if (!wire->IsClosed()) return FailOnOpenWire(wire);
    ZELMathPlane plane;
    if (!isSketch && !ZELGmoUtilitiesBody::IsAPlanarWire(candidate, plane, 1, 0, nullptr))
      return FailOnProfile("ZELJovD_Wall_Error_ERR_0013");
  }
  return S_OK;
}

}

// Accepts a single flat face, or closed wires when there is no face. With a face present the wires
// are not checked at all.
HRESULT ZELJov_WallImpl::IsSketchAuthorized(const ZELISpecObject_var&, const ZELISpecObject_var& candidate)
{
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(candidate);
  if (!body) return E_FAIL;
  const ZELListPtrZELCell faces = CellsOf(body, 2);
  if (faces.Size() > 1) return FailOnProfile("ZELJovD_Wall_Error_ERR_0016");
  if (faces.Size() == 0) return CheckWires(candidate, body);
  return IsPlanar(ZELFace_var(faces[1])) ? S_OK : FailOnProfile("ZELJovD_Wall_Error_ERR_0014");
}

// The support is cleared first, so it is null after any failure: a profile that is no sketch, or a
// sketch without support.
HRESULT ZELJov_WallImpl::GetSketchSupport(ZELISpecObject_var& support)
{
  support = nullptr;
  ZELISpecObject_var profile;
  GetProfile(profile);
  const ZELISketch_var sketch = profile;
  if (!sketch) return E_FAIL;
  sketch->GetSupport(support);
  return support ? S_OK : E_FAIL;
}

// A support that is no such plane gives success with a null plane, so callers must test the plane
// and not only the status.
HRESULT ZELJov_WallImpl::GetSketchSupportPlaneAngle(ZELISpecObject_var& plane)
{
  plane = nullptr;
  ZELISpecObject_var support;
  if (const HRESULT status = GetSketchSupport(support); FAILED(status)) return status;
  if (ZELIGSMPlaneAngle_var(support)) plane = support;
  return S_OK;
}

// This is the middle of the bounding box, not the centre of gravity: a box from (0, 0, 0) to (10,
// 4, 0) gives (5, 2, 0), even if the profile is L-shaped and has nothing there.
HRESULT ZELJov_WallImpl::GetProfileCenter(ZELMathPoint& center)
{
  ZELISpecObject_var profile;
  GetProfile(profile);
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(profile);
  ZELMathBox box;
  if (!body || FAILED(body->GetBoundingBox(box)) || box.IsEmpty()) return E_FAIL;
  ZELMathPoint low, high;
  box.GetLowHigh(low, high);
  center = Middle(low, high);
  return S_OK;
}
