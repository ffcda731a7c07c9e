/*
 * Creates walls and bends through the factory of the extrude's container, and offers static
 * helpers to check an extrude's version, update a feature, find a plane and compare vertices and
 * wires. Only the creating methods use the extrude data held by the object; the helpers work from
 * their arguments. A bend takes two steps: CreateEmptyBend makes the feature, and CompleteBend
 * later gives it the surface.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Tools.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Data.h"
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELSettings.h"
#include "sheet-metal/Generative.h"

HRESULT ZELJov_Extrude_Tools::CreateWall(ZELISpecObject_var& wall) const
{
  wall = ZELIJov_Factory_var(data.container)->CreateWall(data.part, 1);
  return wall ? S_OK : E_FAIL;
}

HRESULT ZELJov_Extrude_Tools::CreateEmptyBend(ZELISpecObject_var& bend) const
{
  return ZELIJov_Factory_var(data.container)->CreateBend(bend);
}

HRESULT ZELJov_Extrude_Tools::CompleteBend(const ZELISpecObject_var& bend, const ZELISpecObject_var& surface) const
{
  return ZELIJov_Factory_var(data.container)->InitOffsetBend(data.part, bend, surface, 1);
}

HRESULT ZELJov_Extrude_Tools::IsExtrudeVersionValid(const ZELISpecObject_var& extrude)
{
  const ZELISHM_NewGenerative_var generator = extrude;
  if (!ZELGetEnv("JOV_EXTRUDE_CHECK_VERSION") || !generator) return S_OK;
  const ZELJov_Extrude_Data data(extrude);
  if (!data.isNewConfiguration) return S_OK;
  ZELListValZELISpecObject_var generated;
  const HRESULT status = generator->GetAllGeneratedFeatures(generated);
  // Any generated feature leads to the error, whatever the query returned. Without one, the status
  // of the query itself is the result.
  return generated.Size() ? data.Fail("ZELJovD_Extrude_Error_ERR_0002") : status;
}

HRESULT ZELJov_Extrude_Tools::UpdateFeature(const ZELISpecObject_var& feature)
{
  if (!feature) return E_FAIL;
  try {
    return feature->Update();
  }
  catch (const ZELError_var&) {
    return E_FAIL;
  }
}

HRESULT ZELJov_Extrude_Tools::GetPlaneImplementation(const ZELISpecObject_var& element, ZELPlane_var& plane)
{
  // No element is not a failure, but the plane stays as it was, so a caller has to look at the
  // plane and not only at the status.
  if (!element) return S_OK;
  const std::unique_ptr<ZELListPtrZELGeometry> results(element->ListGeometry("ZELGeometry"));
  for (ZELGeometry* const result : *results) {
    const ZELFace_var face(result);
    if (const ZELPlane_var found = face ? ZELPlane_var(face->GetSurface()->GetSupport()) : nullptr) {
      plane = found;
      return S_OK;
    }
  }
  return E_FAIL;
}

bool ZELJov_Extrude_Tools::AreVertexEqual(ZELIn<ZELGeoFactory> factory, ZELIn<ZELVertex> first, ZELIn<ZELVertex> second, double tolerance)
{
  if (!factory || !first || !second) return false;
  ZELMathPoint place, other;
  first->GetPoint(place);
  second->GetPoint(other);
  // The comparison is strict: vertices exactly as far apart as the tolerance are not equal.
  return place.DistanceTo(other) < (tolerance > 0.001 ? tolerance : factory->GetResolution());
}

HRESULT ZELJov_Extrude_Tools::SetConsistentOrientationBetweenParallelWires(ZELIn<ZELGeoFactory> factory, const ZELWire_var& reference,
                                                                           const ZELEdge_var& referenceEdge, double distance,
                                                                           const ZELWire_var& wire, const ZELEdge_var& edge, int& inverted)
{
  inverted = 0;
  if (!factory || !reference || !referenceEdge || !wire || !edge || distance < 0) return E_FAIL;
  short referenceOrientation = 0, orientation = 0;
  reference->GetOrientation(referenceEdge, referenceOrientation);
  wire->GetOrientation(edge, orientation);

  ZELVertex_var referenceStart, start, end;
  referenceEdge->GetVertices(&referenceStart, nullptr);
  edge->GetVertices(start, end);
  // Matching ends of parallel edges lie `distance` apart, and the 5 percent leave room for
  // rounding: at a distance of 2, anything below 2.1 matches. For a distance of 0 the resolution
  // applies instead.
  const auto isOpposite = [&](const ZELVertex_var& vertex) { return AreVertexEqual(factory, referenceStart, vertex, 1.05 * distance); };
  // On a short edge both ends can be near enough; the start is then preferred.
  const bool startsAtEnd = isOpposite(end) && !isOpposite(start);

  ZELMathVector referenceTangent, tangent;
  if (FAILED(referenceEdge->EvalTangent(referenceEdge->GetStartParam(), referenceTangent))) return E_FAIL;
  // The tangent of an arc turns along its length, so it has to be taken at the end that lies
  // opposite the start of the reference edge.
  if (FAILED(edge->EvalTangent(startsAtEnd ? edge->GetEndParam() : edge->GetStartParam(), tangent))) return E_FAIL;
  // The orientations turn the tangents of the curves into the directions of the wires. Opposite
  // tangents with orientations 1 and -1 give a positive product and the wire stays; with 1 and 1
  // the product is negative and it is turned. Perpendicular directions change nothing.
  if (referenceTangent * referenceOrientation * (tangent * orientation) >= 0) return S_OK;
  inverted = 1;
  return wire->InvertOrientation();
}
