// Where the wall stands: what the edge tells of the part around it, and the frame of the wall's profile.
#include "ZELJovDFeature_Model_WallOnEdge/src/ZELJov_WallOnEdgeImpl.h"
#include "geometry/ZELBody.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

namespace {

// Of the faces on one surface the one that the edge bounds.
ZELFace_var FaceAt(ZELCell& edge, ZELIRSur& surface)
{
  ZELListPtrZELFace faces;
  surface.GetFaces(faces);
  for (ZELFace* const face : faces) {
    ZELListPtrZELCell edges;
    face->GetAllCells(edges, 1);
    if (edges.Locate(&edge)) return ZELFace_var(face);
  }
  return nullptr;
}

}

HRESULT ZELJov_WallOnEdgeImpl::GetEdgeExtremities(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end)
{
  const ZELIMfBRep_var reference = edge;
  const ZELBody_var body = reference ? reference->GetBody() : nullptr;
  const ZELWire_var wire = body && body->GetNumberOfDomains() == 1 ? body->GetDomain(1) : nullptr;
  ZELVertex_var first, last;
  if (!wire || FAILED(wire->GetExtremities(first, last)) || !first || !last) return E_FAIL;
  const HRESULT status = first->GetPoint(start);
  return FAILED(status) ? status : last->GetPoint(end);
}

HRESULT ZELJov_WallOnEdgeImpl::GetEdgeSupportFaces(const ZELISpecObject_var&, const ZELISpecObject_var& edge, ZELIRSur_var& skin,
                                                   ZELFace_var& skinFace, ZELMathDirection& skinDirection, ZELIRSur_var& side,
                                                   ZELFace_var& sideFace, ZELMathDirection& sideDirection)
{
  skin = side = nullptr;
  skinFace = sideFace = nullptr;
  const ZELISHMBaseComponent_var component(this);
  const ZELIMfBRep_var reference = edge;
  ZELISpecObject_var part;
  ZELBody_var body;
  if (component) component->GetResultIN(part, "MfDefault3DView");              // the feature itself uses the edge up
  ZELSmModelTools::GetBodyFromSpec(part, body);
  ZELMathPoint start, end;
  if (!reference || !body || FAILED(GetEdgeExtremities(edge, start, end))) return E_FAIL;

  const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(part));
  const std::unique_ptr<ZELListPtrZELIRSur> surfaces(reference->GetSupportSurfaces(part));
  if (cells->Size() != 1 || surfaces->Size() != 2) return E_FAIL;
  for (ZELIRSur* const surface : *surfaces) {
    const ZELFace_var face = FaceAt(*(*cells)[1], *surface);
    ZELMathVector outwards;
    if (!face || FAILED(ZELSmNewTopoTools().GetVectorInverseMatter(face, start, body, outwards))) return E_FAIL;
    const bool isSide = SheetSkins::GetKind(face) == ZELSmSideFace;
    (isSide ? side : skin) = ZELIRSur_var(surface);
    (isSide ? sideFace : skinFace) = face;
    (isSide ? sideDirection : skinDirection) = outwards;
  }
  return skin && side && !skinDirection.IsParallel(sideDirection) ? S_OK : E_FAIL;
}

HRESULT ZELJov_WallOnEdgeImpl::ComputeWallAxis(const ZELISpecObject_var& feature, const ZELISpecObject_var& edge, ZELMathAxis& axis)
{
  ZELIRSur_var skin, side;
  ZELFace_var skinFace, sideFace;
  ZELMathDirection up, out;                                // from the part's skin and from its narrow face
  if (const HRESULT status = GetEdgeSupportFaces(feature, edge, skin, skinFace, up, side, sideFace, out); FAILED(status)) return status;
  ZELMathPoint start, end;
  if (const HRESULT status = GetEdgeExtremities(edge, start, end); FAILED(status)) return status;
  double angle;
  if (const HRESULT status = GetAngle(angle); FAILED(status)) return status;
  int position, material;
  GetPosition(position);
  GetMaterialDir(material);

  const double opening = (position == 1 ? angle : 180 - angle) * ZELDegreeToRadian;
  const ZELMathDirection along = up ^ out;
  const ZELMathDirection wall = std::sin(opening) * up - std::cos(opening) * out;
  const ZELMathDirection normal = along ^ wall;

  ZELMathPoint origin = Middle(start, end);
  bool hasClearance;
  GetClearance(hasClearance);
  if (hasClearance) {                                      // the bend then lies between the part and the wall and shortens neither
    double thickness = 0, offset;
    ZELSmModelTools::GetPartThickness(feature, thickness);
    GetOffset(offset);
    origin += position == 1 ? offset * up : -(offset + thickness) * up;
    origin += (material == 1 ? offset : offset + thickness) * normal;
  }
  axis.SetOrigin(origin);
  return axis.SetDirections(along, position * wall, material * normal);
}

bool ZELJov_WallOnEdgeImpl::IsEdgeCurveOfType(ZELIn<ZELEdge> edge)
{
  const std::unique_ptr<ZELSHMBaseEdge> wrapper(ZELCreateZELSHMBaseEdge(nullptr, edge));
  const std::unique_ptr<ZELSHMBaseCurve> curve(wrapper->GetCurve());
  return curve && curve->IsATypeOf(ZELGeometryType::Line);
}
