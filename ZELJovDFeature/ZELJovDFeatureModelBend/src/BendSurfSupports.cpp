// The supports of a bend: which of their faces it joins, and the surface between them.
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "ZELJovDFeatureModelBend/src/ZELJovBendSurfImpl.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/FeatureFaces.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BooleanTool.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/LightPreview.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/Settings.h"

namespace {

// Finds the faces of the supports that a bend joins and makes the surface between them.
// GetOpenAngleFromGeometry leads the work: it checks walls and thickness, turns the faces of each
// support into a body, has the surface computed and stores the angle measured on it. The faces
// come from the result that enters the bend, which GetInput fetches for the folded or the flat
// view. GetFeatureFaces sorts them by orientation, where 1 wants the first skin and any other
// value the second. Further methods judge which features can be supports and which of the two
// stays fixed.
constexpr short kChecksWalls = 244;                        // level of the sheet-metal configuration

bool LieInOnePlane(const ZELListPtrZELFace& faces)
{
  // With either setting active, supports may spread over several planes, so the test does not
  // apply.
  if (ZELSheetMetal::IsActive("ZELJovBendMultiSupports") || ZELSheetMetal::IsActive("ZELJovBendPropagateSupports")) return true;
  // An empty list passes too; GetSupportFaces relies on this when it is told not to look at the
  // faces.
  if (faces.Size() < 2) return true;
  const ZELPlane_var first = faces[1]->GetSurface()->GetSupport();
  // Parallel normals are not enough: two faces 5 apart have the same normal but lie in different
  // planes. So a point of each face is also measured against the first plane, within the
  // resolution of the factory. A curved face has no plane and fails.
  return first && std::ranges::all_of(faces, [&](const ZELFace* face) {
    const ZELPlane_var plane = face->GetSurface()->GetSupport();
    ZELMathPoint point;
    face->GetPoint(point);
    return plane && plane->GetMathPlane().GetNormal().IsParallel(first->GetMathPlane().GetNormal()) &&
           std::abs(first->GetMathPlane().DistanceTo(point)) < face->GetFactory()->GetResolution();
  });
}

// Later features may have exchanged the skins of the sheet: what counts is the kind that the face had when it was picked.
ZELSmFaceType GetKindAsMade(const ZELIMfFsur_var& picked, ZELIn<ZELFace> now)
{
  // The result of the picked feature itself shows the face before later features changed the
  // sheet.
  ZELListPtrZELFace made;
  picked->GetFaces(ZELMfResult::ResultOf(picked->GetFeature(), ZELMfView::Folded), 0, made);
  // If the face cannot be found in that result, its present kind is the best answer left.
  return SheetSkins::GetKind(made.Size() ? *made[1] : *now);
}

}

HRESULT ZELJovBendSurfImpl::GetInput(const char* view, ZELISpecObject_var& result)
{
  // Callers here ignore the status and look at the result, so it must be null when there is no
  // bend.
  result = nullptr;
  const ZELISHMBaseComponent_var bend = GetBend();
  return bend ? bend->GetResultIN(result, view) : E_FAIL;
}

HRESULT ZELJovBendSurfImpl::GetResults(const char* view, const ZELISpecObject_var& support1, const ZELISpecObject_var& support2,
                                       ZELISpecObject_var& result1, ZELISpecObject_var& result2)
{
  ZELISpecObject_var input;
  GetInput(view, input);
  // Both supports lie in the one result that enters the bend, so they get the same object. With a
  // first support alone, result1 is that input, result2 is null and the call succeeds; it fails if
  // both are null.
  result1 = support1 ? input : nullptr;
  result2 = support2 ? input : nullptr;
  return result1 || result2 ? S_OK : E_FAIL;
}

HRESULT ZELJovBendSurfImpl::GetSupportResultsFD(ZELISpecObject_var& result1, ZELISpecObject_var& result2)
{
  return GetResults(ZELMfView::Folded, GetSupport(1).element, GetSupport(2).element, result1, result2);
}

HRESULT ZELJovBendSurfImpl::GetSupportResultsFDOf(const ZELISpecObject_var& support1, const ZELISpecObject_var& support2,
                                                  ZELISpecObject_var& result1, ZELISpecObject_var& result2)
{
  // The variants that take supports serve for elements other than those stored in the bend.
  return GetResults(ZELMfView::Folded, support1, support2, result1, result2);
}

HRESULT ZELJovBendSurfImpl::GetSupportResultsFP(ZELISpecObject_var& result1, ZELISpecObject_var& result2)
{
  return GetResults(ZELMfView::Flat, GetSupport(1).element, GetSupport(2).element, result1, result2);
}

HRESULT ZELJovBendSurfImpl::GetSupportResultsFPOf(const ZELISpecObject_var& support1, const ZELISpecObject_var& support2,
                                                  ZELISpecObject_var& result1, ZELISpecObject_var& result2)
{
  return GetResults(ZELMfView::Flat, support1, support2, result1, result2);
}

HRESULT ZELJovBendSurfImpl::GetSupportShapesFD(const ZELGeoFactory_var&, ZELBody_var& supports)
{
  supports = nullptr;
  ZELISpecObject_var input;
  if (const HRESULT status = GetInput(ZELMfView::Folded, input); FAILED(status)) return status;
  // The body is read from the input and not built, which is why the factory has no use here and
  // callers may pass null.
  ZELSmModelTools::GetBodyFromSpec(input, supports);
  return supports ? S_OK : E_FAIL;
}

HRESULT ZELJovBendSurfImpl::GetFeatureFaces(const ZELISpecObject_var& support, const int& orientation, ZELListPtrZELFace& faces,
                                            ZELListPtrZELFace& opposite)
{
  // The lists are emptied before anything can fail, because callers such as IsInFlatSheet ignore
  // the status and go by the faces alone.
  faces.RemoveAll();
  opposite.RemoveAll();
  const ZELSmFaceType wanted = orientation == 1 ? ZELSmFirstSkin : ZELSmSecondSkin;
  ZELISpecObject_var input;
  if (const HRESULT status = GetInput(ZELMfView::Folded, input); FAILED(status)) return status;

  // For a whole feature, its own result tells which skin a face was when the feature made it,
  // while the input tells which faces are there now.
  if (const ZELISHMBaseComponent_var feature = support) {
    ZELISpecObject_var own;
    feature->GetResultOUT(own, ZELMfView::Folded);
    return ZELSmRetrieveFeatureFaces(support, input).GetFacesWithTypeInFeatureLevel(own, wanted, faces, opposite);
  }

  // Of a picked face the whole sheet counts: the orientation says on which side of it the bend lies.
  const ZELIMfFsur_var picked = support;
  ZELListPtrZELFace found;
  if (picked) picked->GetFaces(input, 0, found);
  // The picked face no longer exists in the input, so there is nothing from which to find the
  // sheet.
  if (found.Size() == 0) return E_FAIL;
  // The first face found decides for the others. If the face was made as second skin and the
  // orientation is 1, isWanted is false: the picked faces go to opposite, and those linked to
  // them, on the other side of the sheet, go to faces.
  const bool isWanted = GetKindAsMade(picked, *found[1]) == wanted;
  for (ZELFace* const face : found) {
    (isWanted ? faces : opposite).Append(face);
    ZELListPtrZELCell linked;
    ZELSmExtractTools::GetLinkedFaces(*face, linked);
    for (ZELCell* const other : linked) (isWanted ? opposite : faces).Append(ZELFace_var(other).Get());
  }
  return S_OK;
}

HRESULT ZELJovBendSurfImpl::GetFacesAsBody(const Support& support, ZELBody_var& body)
{
  body = nullptr;
  ZELBody_var part;
  ZELListPtrZELFace faces, opposite;
  if (const HRESULT status = GetSupportShapesFD(nullptr, part); FAILED(status)) return status;
  if (const HRESULT status = GetFeatureFaces(support.element, support.orientation, faces, opposite); FAILED(status)) return status;
  // A support can be found and still have no face on the wanted side, which counts as a failure
  // here.
  return faces.Size() ? ZELSHMBaseBody(part).CreateBody(faces, body) : E_FAIL;
}

HRESULT ZELJovBendSurfImpl::GetFirstSupportData(ZELBody_var& faces)
{
  return GetFacesAsBody(GetSupport(1), faces);
}

HRESULT ZELJovBendSurfImpl::GetSecondSupportData(ZELBody_var& faces)
{
  return GetFacesAsBody(GetSupport(2), faces);
}

HRESULT ZELJovBendSurfImpl::GetFacesOfSupports(const unsigned char& withFaces, ZELISpecObject_var& result1, ZELISpecObject_var& result2,
                                               ZELBody_var& supports, ZELListPtrZELFace& faces)
{
  faces.RemoveAll();
  Support fixed, moved;
  // The supports may come back exchanged, so result1 belongs to the fixed support, which is not
  // necessarily the first one of the bend. The status can be ignored, as GetResults fails when
  // there is no support at all.
  GetOrientedSupports(fixed.element, fixed.orientation, moved.element, moved.orientation);
  if (const HRESULT status = GetResults(ZELMfView::Folded, fixed.element, moved.element, result1, result2); FAILED(status)) return status;
  ZELListPtrZELFace opposite;
  // The faces are an extra for the caller; if they cannot be found, the list stays empty and the
  // call goes on.
  if (withFaces && moved.element) GetFeatureFaces(moved.element, moved.orientation, faces, opposite);
  return GetSupportShapesFD(nullptr, supports);
}

unsigned char ZELJovBendSurfImpl::GetSupportFaces(const ZELISpecObject_var& support, const unsigned char& checksFaces)
{
  if (!ZELISHMBaseComponent_var(support) || ZELISHM_NewGenerative_var(support)) return 0;
  if (ZELIJov_Wall_var(support)) {
    ZELListPtrZELFace faces, opposite;
    // Without the check the list stays empty, and the wall passes by its kind alone.
    if (checksFaces) GetFeatureFaces(support, 1, faces, opposite);
    return LieInOnePlane(faces);
  }
  if (const ZELIJovLightBend_var bend = support) {
    ZELISpecObject_var surface;
    bend->GetSurface(surface);
    // A bend may be joined to another bend but not to itself, and comparing the surfaces tells
    // them apart.
    return surface != ZELISpecObject_var(this);
  }
  return support->IsOfLateType("ZELJov_RolledWall");
}

HRESULT ZELJovBendSurfImpl::CheckWalls()
{
  const ZELISHMSoftConfiguration_var configuration = GetBend();
  // Parts below this level skip the check, so walls that they already use are not refused. A bend
  // without a configuration is checked.
  if (configuration && configuration->GetLevel() < kChecksWalls) return S_OK;
  for (const auto& [number, key] : {std::pair(1, "ZELJovD_Bend_Error_ERR_0019"), {2, "ZELJovD_Bend_Error_ERR_0020"}}) {
    const ZELISpecObject_var support = GetSupport(number).element;
    // Picked faces are exempt, because GetSupportFaces judges whole features. A missing support is
    // no error here either.
    if (support && !ZELIMfFsur_var(support) && !GetSupportFaces(support, 1)) return Fail(key);
  }
  return S_OK;
}

// Walls are as thick as the part, whatever they have stored.
HRESULT ZELJovBendSurfImpl::CheckThickness()
{
  // The thickness of the part starts at 0, so if none can be read, the comparison does not work
  // with a random number.
  double own, ofWalls = 0;
  GetThickness(own);
  ZELSmModelTools::GetPartThickness(GetBend(), ofWalls);
  // Values such as 2 and 2.5 fail, and both are put into the message; the tolerance absorbs
  // rounding.
  return std::abs(own - ofWalls) < 1e-6 ? S_OK : Fail("ZELJovD_Bend_Error_Thickness", InWords({own, ofWalls}));
}

HRESULT ZELJovBendSurfImpl::FailOnSick(const ZELListValZELISpecObject_var& supports)
{
  const ZELISmPrtBooleanOperator_var bend = GetBend();
  if (const HRESULT status = bend ? bend->CheckTool() : S_OK; FAILED(status)) return status;           // it knows the reason
  ZELUnicodeString names;
  // The names are joined for the message, as in "Wall.1, Wall.2".
  for (const ZELISpecObject_var& support : supports) names += (names.empty() ? "" : ", ") + ZELSpecNameOf(support);
  const auto error = ZELMake<ZELMfErrUpdate>(
    ZELMake<ZELSmModelInputError>("ZELJovD_Bend_Error_ERR_0013", kBendErrors, std::vector{ZELSpecNameOf(GetBend()), names}));
  error->SetAssociatedFeature(GetBend());
  // The supports are attached to the error as well as named in its text, so the application can
  // point to the features themselves.
  for (const ZELISpecObject_var& support : supports) error->AddSickFeature(support);
  return ZELError::GetReturn(2, error);
}

HRESULT ZELJovBendSurfImpl::GetOpenAngleFromGeometry(const ZELGeoFactory_var& factory, const ZELTopData& topData, const unsigned char&,
                                                     ZELBody_var& body)
{
  // The output stays null until everything has succeeded, so no failing path hands out a surface.
  body = nullptr;
  // The walls and the thickness are checked before any body is made, so these errors are reported
  // ahead of failures in the geometry.
  if (const HRESULT status = CheckWalls(); FAILED(status)) return status;
  if (const HRESULT status = CheckThickness(); FAILED(status)) return status;
  std::array<ZELJovWorkingBody, 2> faces;
  ZELListValZELISpecObject_var sick;
  for (const int number : {1, 2}) {
    const Support support = GetSupport(number);
    // A bend may have just one support; the other body then stays empty and goes to
    // ComputeSurfaceBody that way.
    if (!support.element) continue;
    ZELBody_var found;
    if (FAILED(GetFacesAsBody(support, found))) sick.Append(support.element);  // it failed, is switched off, or has lost this side
    faces[number - 1] = found;
  }
  // Both supports are tried before this point, so a single error can name them both.
  if (sick.Size()) return FailOnSick(sick);
  // Without a factory the call is a mere check: it succeeds with no body and leaves the opening
  // angle alone.
  if (!factory) return S_OK;

  ZELBody_var made;
  if (const HRESULT status = ComputeSurfaceBody(factory, topData, faces[0], faces[1], made); FAILED(status)) return status;
  ZELJovWorkingBody surface(made);
  if (!surface) return E_FAIL;
  // The angle is stored before the body is handed out, so the caller does not get a surface whose
  // angle could not be taken.
  if (const HRESULT status = TakeOpenAngle(surface); FAILED(status)) return status;
  body = surface.HandOut();
  return S_OK;
}

// The extent of a cone about its axis is not the angle between the walls.
HRESULT ZELJovBendSurfImpl::TakeOpenAngle(const ZELBody_var& body)
{
  const ZELSmRevolSurf surface(body);
  double angle = surface.GetAngle();
  if (surface.IsConical()) {
    ZELMathPoint point1, point2;
    ZELMathVector normal1, normal2;
    if (const HRESULT status = GetSupportDirections(point1, normal1, point2, normal2); FAILED(status)) return status;
    // For a cone the angle is taken between the normals of the two supports, which is the turn
    // that the sheet makes from one to the other.
    angle = normal1.GetAngleTo(normal2);
  }
  // The surface spans the turn of the sheet in radians, while the opening is its supplement in
  // degrees: a turn of 60 degrees opens at 120, and a flat sheet with no turn at 180.
  return SetOpenAngle(180 - angle * ZELRadianToDegree);
}

HRESULT ZELJovBendSurfImpl::GetSupportDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2, ZELMathVector& normal2)
{
  const auto getDirection = [&](int number, ZELMathPoint& point, ZELMathVector& normal) {
    ZELBody_var found;
    const HRESULT status = GetFacesAsBody(GetSupport(number), found);
    const ZELJovWorkingBody faces(found);
    return FAILED(status) ? status : ZELSmTopoTools::GetShellMathNormal(faces.Get(), point, normal);
  };
  const HRESULT status = getDirection(1, point1, normal1);
  // With one support the call succeeds after the first direction and leaves point2 and normal2 as
  // they were.
  return FAILED(status) || !GetSupport(2).element ? status : getDirection(2, point2, normal2);
}

HRESULT ZELJovBendSurfImpl::GetMaterialDirection(ZELMathPoint& point, ZELMathVector& intoSheet, int& side)
{
  side = 0;
  ZELBody_var body;
  if (const HRESULT status = GetBody(body); FAILED(status)) return status;
  // The side is 1 as soon as there is a body, since the direction is read from the shell itself; 0
  // means that there was no body.
  side = 1;
  return ZELSmTopoTools::GetShellMathNormal(body, point, intoSheet);
}

HRESULT ZELJovBendSurfImpl::GetMaterialDirectionOfBody(ZELMathVector& intoSheet, int& side)
{
  ZELMathPoint point;
  return GetMaterialDirection(point, intoSheet, side);
}

HRESULT ZELJovBendSurfImpl::GetOrientedSupports(ZELISpecObject_var& support1, int& orientation1, ZELISpecObject_var& support2,
                                                int& orientation2)
{
  Support fixed = GetSupport(1), moved = GetSupport(2);
  // The supports change places in two cases: when the first is missing, or when the second already
  // lies in the flat sheet and the first does not. If both or neither lie in it, the stored order
  // stays.
  if (!fixed.element || (moved.element && !IsInFlatSheet(fixed) && IsInFlatSheet(moved))) std::swap(fixed, moved);
  // Element and orientation are taken together, so that they still belong to each other after an
  // exchange.
  std::tie(support1, orientation1) = std::tie(fixed.element, fixed.orientation);
  std::tie(support2, orientation2) = std::tie(moved.element, moved.orientation);
  return support1 ? S_OK : E_FAIL;
}

// A wall that no bend has connected yet lies flat where it stands, in no sheet.
bool ZELJovBendSurfImpl::IsInFlatSheet(const Support& support)
{
  const ZELISHMTransformation_var maps = GetBend();
  ZELListPtrZELFace faces, opposite;
  GetFeatureFaces(support.element, support.orientation, faces, opposite);
  // One face with a map other than number 0 is enough. A bend that offers no maps, or a support
  // without faces, gives false, and a false for both supports leaves their order alone.
  return maps && std::ranges::any_of(faces, [&](ZELFace* face) {
    ZELIMapTransformation_var map;
    return SUCCEEDED(maps->GetMap(*face, map)) && map->GetIdentifier() != 0;
  });
}
