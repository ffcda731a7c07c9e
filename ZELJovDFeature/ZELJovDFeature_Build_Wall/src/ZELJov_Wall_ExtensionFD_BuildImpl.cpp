/*
 * Builds a wall folded, in two steps. The first finds the body on which the wall stands, checks
 * the profile and lets the shape operator make the face; the second thickens that face to the
 * material side. Both share the input, the tangency and the trim data, so the shape has to be
 * built before the result. An attribute on the shape's body carries the tangency and the simplify
 * mode over to the flat build.
 */
#include "ZELJovDFeature_Build_Wall/src/ZELJov_Wall_ExtensionFD_BuildImpl.h"
#include "ZELJovDFeature_Build_Wall/src/WallTangencyResolution.h"
#include "ZELJovDFeature_Build_Wall/src/ZELJovWallFDShapeOperator.h"
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuRelation.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/SimplifyAttribute.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"

ZEL_FORWARDING(ZELIBuild, ZELJov_Wall_ExtensionFD_BuildImpl, "ZELJov_Wall_ExtFD")

namespace {

constexpr char kFailure[] = "ZELJovD_Wall_Error_ERR_0100"; // when nothing says more

// From this level of the sheet-metal configuration on, a wall that is drawn on the wrong side of its support is turned over.
constexpr short kTurnsWalls = 102;

}

HRESULT ZELJov_Wall_ExtensionFD_BuildImpl::BuildMasterShape()
{
  const ZELISHMBaseComponent_var component = _Feature;
  const ZELIJov_Wall_var wall = _Feature;
  if (!component || !wall) return S_OK;                    // another feature's extension: nothing to shape

  if (const ZELISHM_InsideGenerative_var generated = _Feature) {
    if (FAILED(generated->GetInputSpecification(input, ZELMfView::Folded))) ThrowUpdateError(kFailure);
  }
  else component->GetResultIN(input, ZELMfView::Folded);
  ZELSmModelTools::GetBodyFromSpec(input, inputBody);

  ZELISpecObject_var profile;
  wall->GetProfile(profile);
  // Without a profile or a configuration the wall is not asked at all, and the failure is reported
  // on the profile.
  HRESULT status = profile && _Configuration ? wall->IsSketchAuthorized(nullptr, profile) : FailOnProfile("ZELJovD_Wall_Error_ERR_0017");
  if (SUCCEEDED(status)) status = ComputeFoldedShape(profile);
  if (FAILED(status)) ThrowUpdateError(kFailure);

  component->GetShape(_CurrentSpec, ZELMfView::Folded);
  _FirstInputs.Append(profile);
  return S_OK;
}

HRESULT ZELJov_Wall_ExtensionFD_BuildImpl::ComputeFoldedShape(const ZELISpecObject_var& profile)
{
  const ZELIJov_Wall_var wall = _Feature;
  // Emptied first, because a wall that has lost its tangency must not keep the edges and the skin
  // of its last build.
  trim = {};
  ZELListPtrZELFace tangentFaces;
  if (const HRESULT status = WallTangencyResolution(wall, input, _Factory, _Configuration.Get()).Run(tangentFaces); FAILED(status))
    return status;
  // This one answer decides whether the wall is laid on its support, whether it can be turned over
  // and whether its body gets the attribute.
  isTangent = tangentFaces.Size() != 0;

  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
  ZELJovWallFDShapeOperator shape(_Factory, ZELTopData(_Configuration, _Journal.get()), drawn, inputBody);
  if (const ZELISketch_var sketch = profile) shape.SetProfile2DAxisSurface(ZELSurface_var(sketch->GetAxis()));
  if (isTangent) {
    int position;
    short simplifyMode;
    wall->GetPosition(position);
    wall->GetSimplifyMode(simplifyMode);
    shape.SetTangentFaces(tangentFaces);
    shape.SetMiddlePositionOption(position == ZELIJov_Wall::InMiddle);
    // Half the sheet: a thickness of 2 gives 1. The operator uses one field for this distance and
    // for that of an offset wall, so the order of the two calls matters.
    shape.SetOffsetForMiddlePosSketch(_Thickness / 2);
    trim.simplified = simplifyMode != 0;
    if (trim.simplified) shape.SetSimplifyMode(kMergesFaces);
  }
  double offset;
  wall->GetOffsetValue(offset);
  if (wall->IsOffsetWall(offset)) {
    int direction;
    wall->GetMaterialDir(direction);
    shape.SetOffsetModeForWall(true);
    // The sign carries the side: direction -1 and offset 5 give -5.
    shape.SetOffsetValueToOffsetWall(direction * offset);
  }

  if (shape.Run() != 0) return ZELError::GetReturn(2, shape.GetError());
  _ShapeBody = shape.GetResult();
  if (!_ShapeBody) return E_FAIL;
  shape.GetLyingOnEdges(trim.edges, trim.sides);
  // Only a tangent wall needs the skin; for others the shape is complete.
  return isTangent ? FindSupportSkin() : S_OK;
}

// The skin under the first edge that lies on one.
HRESULT ZELJov_Wall_ExtensionFD_BuildImpl::FindSupportSkin()
{
  ZELListPtrZELCell lyingEdges;
  const ZELFace_var support = FindSupport(_ShapeBody, inputBody, lyingEdges);
  if (!support) return FailOnProfile("ZELJovD_Wall_Error_ERR_0015");
  // The first skin counts as 1, anything else as -1. The flat build derives its side in the same
  // way.
  const int side = SheetSkins::GetKind(support) == ZELSmFirstSkin ? 1 : -1;
  return trim.ExtractSkin(input, side, _Thickness, ZELTopData(_Configuration));
}

HRESULT ZELJov_Wall_ExtensionFD_BuildImpl::BuildMasterResult()
{
  const ZELIJov_Wall_var wall = _Feature;
  if (!wall) ThrowUpdateError(kFailure);
  int direction;
  wall->GetMaterialDir(direction);
  // Has to come before the sheet is built, because it can reverse the direction that is passed on.
  if (isTangent && FAILED(TurnTowardsSupport(direction))) ThrowUpdateError(kFailure);
  if (FAILED(BuildSheet(ZELMfView::Folded, input, direction, false))) ThrowUpdateError(kFailure);

  if (isTangent) {
    auto* const attribute = new ZELSHMSimplifyAttribute;   // the body takes it over; the flat build reads it
    // Also with 0 the attribute has a meaning: that it is there at all tells the flat build that
    // the wall is tangent.
    attribute->SetSimplifyMode(trim.simplified ? kMergesFaces : 0);
    _ShapeBody->PutAttribute(attribute);
  }
  return S_OK;
}

// The plate stays where it is: an offset counts along the material side, so it changes its sign with it.
HRESULT ZELJov_Wall_ExtensionFD_BuildImpl::TurnTowardsSupport(int& direction)
{
  const ZELIJov_Wall_var wall = _Feature;
  int sides = 0;
  if (ZELSHMSoftwareConfiguration::Of(_Configuration.Get()).GetLevel() < kTurnsWalls) return S_OK;
  // At 1 the wall already lies on the right side. A comparison that fails leaves the wall as it
  // is, too.
  if (FAILED(wall->CompareNormalWithSupport(_Factory, 0, sides)) || sides == 1) return S_OK;
  if (sides == 0) return FailOnProfile("ZELJovD_Wall_Error_ERR_0023");

  double offset;
  wall->GetOffsetValue(offset);
  if (wall->IsOffsetWall(offset)) {
    ZELISpecObject_var parameter;
    wall->GetOffsetParm(parameter);
    const ZELIPwuParm_var value = parameter;
    const ZELIPwuRelation_var relation = value->GetDrivingRelation();
    // An active relation determines the offset, so its sign cannot be changed here.
    if (relation && relation->IsActive()) return FailOnProfile("ZELJovD_Wall_Error_ERR_0022");
    // The parameter takes the value divided by 1000: an offset of 5 is written as -0.005. The
    // shape is already built with direction times offset, and it stays valid because 1 times 5
    // equals -1 times -5.
    if (const HRESULT status = value->Valuate(-offset / 1000); FAILED(status)) return status;
  }
  direction = -direction;
  // Stored in the wall as well, because the flat build reads the direction from there.
  return wall->SetMaterialDir(direction);
}
