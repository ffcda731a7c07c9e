// The neighbours to which a wall is tangent: their faces, and how the wall lies on them.
#include "ZELJovDFeature_Model_Wall/src/ProfileContact.h"
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "ZELJovDFeature_Model_Wall/src/ZELJov_WallImpl.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELTransfoManager.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal-geometry/FeatureFaces.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

namespace {

// Levels of the sheet-metal configuration.
constexpr short kComparesWithinResolution = 232;
constexpr short kSimplifiesTangentWalls = 419;

ZELISpecObject_var GetInput(const ZELBaseUnknown* wall)
{
  return ZELMfResult::InputOf(ZELISpecObject_var(wall), ZELMfView::Folded);
}

ZELBody_var GetInputBody(const ZELBaseUnknown* wall)
{
  return ZELSmModelTools::GetBodyFromSpec(GetInput(wall));
}

// The faces that an element has in the part before the wall. A face that was cut since gives all its pieces.
void AppendFacesOf(const ZELISpecObject_var& element, const ZELISpecObject_var& input, ZELListPtrZELFace& faces)
{
  // A sheet-metal feature is asked for its shape in the folded view, anything else is read through
  // its BRep reference. When there is no result, nothing is appended and nothing is reported, so
  // callers have to look at the size.
  if (const ZELISHMBaseComponent_var feature = element) {
    ZELISpecObject_var shape;
    feature->GetShape(shape, ZELMfView::Folded);
    if (!shape || !input) return;
    ZELSmRetrieveFeatureFaces made(element, input);
    made.GetTopBottomFacesInReference(faces, faces);
    return;
  }
  const ZELIMfBRep_var reference = element;
  const std::unique_ptr<ZELListPtrZELCell> cells(reference ? reference->GetCells(nullptr) : nullptr);
  if (!cells) return;
  for (ZELCell* const cell : *cells) AppendWithLinked(cell, faces);
}

// Where an extrusion was joined to a plate, a seam stays. A wall that reaches over it takes the place of both.
void AppendBeyondSeams(const ZELIJov_Wall_var& wall, const ZELBody_var& part, ZELListPtrZELFace& faces)
{
  ZELListPtrZELFace inPlane = faces;
  for (int position = 1; position <= inPlane.Size(); ++position) {             // also beyond those that are found here
    const ZELPlane_var plane = inPlane[position]->GetSurface();
    ZELListPtrZELCell neighbours;
    if (plane) inPlane[position]->GetAdjacentCells(part, neighbours);
    for (ZELCell* const neighbour : neighbours) {
      const ZELFace_var face(neighbour);
      const ZELPlane_var other = face->GetSurface();
      // A neighbour touches the face, so parallel normals put both in one plane.
      if (other && other->GetMathPlane().GetNormal().IsParallel(plane->GetMathPlane().GetNormal())) inPlane.Append(face.Get());
    }
    // Neighbours find each other, so without this the list would grow with every step and the loop
    // would not end.
    inPlane.RemoveDuplicates();
  }
  if (inPlane.Size() == faces.Size()) return;

  ZELJovWorkingBody laid;
  if (FAILED(LayProfile(wall, part->GetFactory(), nullptr, part, laid))) return;
  // Of the faces in the plane, only those with a piece of the profile inside them are taken; a
  // coplanar face that the wall does not reach stays out.
  for (const EdgeContact& contact : FindContacts(laid, part))
    for (ZELCell* const skin : contact.skins)
      if (contact.isInside && inPlane.Locate(ZELFace_var(skin).Get())) AppendWithLinked(skin, faces);
  faces.RemoveDuplicates();
}

// A wall can be joined to one sheet only: that of the first element along which its profile runs.
void KeepOneSheet(const ZELIJov_Wall_var& wall, const ZELBody_var& part, std::vector<ZELListPtrZELFace>& ofElements)
{
  // Each list must hold a face, since its first one stands for the whole element; GetTangentFaces
  // passes no empty lists.
  const ZELSHMBaseBody sheets(part);
  const auto sheetOf = [&](const ZELListPtrZELFace& faces) { return sheets.GetDomain(faces[1]); };
  ZELDomain_var kept = sheetOf(ofElements[0]);
  // Captures the kept sheet by reference: the test below uses the first element's sheet, the final
  // erase the one chosen from the profile.
  const auto isElsewhere = [&](const ZELListPtrZELFace& faces) { return sheetOf(faces) != kept; };
  if (std::ranges::none_of(ofElements, isElsewhere)) return;

  ZELJovWorkingBody laid;
  LayProfile(wall, part->GetFactory(), nullptr, part, laid);
  ZELListPtrZELFace along;
  for (const EdgeContact& contact : FindContacts(laid, part))
    if (!contact.isInside)
      for (ZELCell* const skin : contact.skins) AppendWithLinked(skin, along);
  const auto isAlong = [&](const ZELListPtrZELFace& faces) {
    return std::ranges::any_of(faces, [&](ZELFace* face) { return along.Locate(face) != 0; });
  };
  // With A on one sheet, B and C on another and the profile along B, the second sheet is kept and
  // A drops out. If the profile runs along none of them, the first element's sheet stays.
  if (const auto first = std::ranges::find_if(ofElements, isAlong); first != ofElements.end()) kept = sheetOf(*first);
  std::erase_if(ofElements, isElsewhere);
}

}

// Faces are collected per element first, because the choice of a sheet needs to know whose they
// are; then they are merged and extended over seams. A wall that is tangent to nothing gives S_OK
// and an empty list, one whose elements yield no face gives E_FAIL.
HRESULT ZELJov_WallImpl::GetTangentFaces(ZELListPtrZELFace& faces)
{
  faces.RemoveAll();
  ZELListValZELISpecObject_var elements, without;
  GetListTangentTo(elements);
  if (elements.Size() == 0) return S_OK;
  const ZELISpecObject_var input = GetInput(this);
  std::vector<ZELListPtrZELFace> ofElements;
  for (const ZELISpecObject_var& element : elements) {
    ZELListPtrZELFace own;
    AppendFacesOf(element, input, own);
    // An element without faces is tried again along the profile if it is a sheet-metal feature,
    // else it is passed over.
    if (own.Size()) ofElements.push_back(own);
    else if (ZELISHMBaseComponent_var(element)) without.Append(element);
  }
  if (without.Size()) {                                    // they are found where the profile runs along them
    ZELListPtrZELFace along;
    GetTangentFacesAlongProfile(without, along);
    if (along.Size()) ofElements.push_back(along);
  }
  const ZELBody_var part = GetInputBody(this);
  if (part && ofElements.size() > 1) KeepOneSheet(ZELIJov_Wall_var(this), part, ofElements);
  for (const ZELListPtrZELFace& own : ofElements) faces.Append(own);
  faces.RemoveDuplicates();
  if (part) AppendBeyondSeams(ZELIJov_Wall_var(this), part, faces);
  return faces.Size() ? S_OK : E_FAIL;
}

// Lays the profile on the part and keeps the touched faces that one of the elements made.
// GetTangentFaces falls back on this for features without faces, so it must not call back there.
HRESULT ZELJov_WallImpl::GetTangentFacesAlongProfile(const ZELListValZELISpecObject_var& elements, ZELListPtrZELFace& faces)
{
  if (elements.Size() == 0) return E_FAIL;
  faces.RemoveAll();
  const ZELBody_var body = GetInputBody(this);
  const ZELGeoFactory_var factory = GetFeatureGeoFactory(this);
  if (!body || !factory) return E_FAIL;
  ZELJovWorkingBody laid;
  if (const HRESULT status = LayProfile(ZELIJov_Wall_var(this), factory, nullptr, body, laid); FAILED(status)) return status;
  for (const EdgeContact& contact : FindContacts(laid, body)) {
    ZELListValZELISpecObject_var makers;
    // A contact with more or fewer than one skin leaves the makers empty and so adds no face.
    if (contact.skins.Size() == 1) AppendMakers(contact.skins[1], body, makers);
    if (std::ranges::any_of(makers, [&](const auto& maker) { return elements.Locate(maker) != 0; })) AppendWithLinked(contact.skins[1], faces);
  }
  faces.RemoveDuplicates();
  return faces.Size() ? S_OK : E_FAIL;
}

// Compares the sheet of the element's first face with that of the wall's first tangent face. A
// wall without tangent elements fails as well, since GetTangentFaces then succeeds with an empty
// list.
HRESULT ZELJov_WallImpl::CheckTangentTo(const ZELISpecObject_var& element)
{
  const ZELBody_var body = GetInputBody(this);
  if (!element || !body) return E_FAIL;
  ZELListPtrZELFace own, all;
  AppendFacesOf(element, GetInput(this), own);
  if (own.Size() == 0 && ZELISHMBaseComponent_var(element)) GetTangentFacesAlongProfile({element}, own);
  if (const HRESULT status = GetTangentFaces(all); FAILED(status)) return status;
  if (own.Size() == 0 || all.Size() == 0) return E_FAIL;

  // All tangent faces have to lie on one sheet.
  const ZELSHMBaseBody sheets(body);
  const ZELDomain_var sheet = sheets.GetDomain(own[1]);
  return sheet && sheet == sheets.GetDomain(all[1]) ? S_OK : E_FAIL;
}

// Answers S_OK when the laid profile runs along a face of the element. The element is read and not
// replaced; null stands for the one from GetTangentTo.
HRESULT ZELJov_WallImpl::FindTangentToFace(const ZELGeoFactory_var& factory, ZELISpecObject_var& element)
{
  const ZELBody_var body = GetInputBody(this);
  if (!factory || !GetInput(this)) return E_FAIL;
  ZELISpecObject_var wanted = element;
  if (!wanted) GetTangentTo(wanted);
  ZELListPtrZELFace faces;
  AppendFacesOf(wanted, GetInput(this), faces);

  ZELJovWorkingBody laid;
  if (!body || FAILED(LayProfile(ZELIJov_Wall_var(this), factory, nullptr, body, laid))) return FailOnProfile("ZELJovD_Wall_Error_ERR_0015");
  const auto runsAlong = [&](const EdgeContact& contact) {             // inside a face it only overlaps the sheet
    return !contact.isInside && std::ranges::any_of(contact.skins, [&](ZELCell* face) { return faces.Locate(ZELFace_var(face).Get()) != 0; });
  };
  return std::ranges::any_of(FindContacts(laid, body), runsAlong) ? S_OK : FailOnProfile("ZELJovD_Wall_Error_ERR_0015");
}

// Moves the profile if asked, lays it on the support and returns the first contact edge along a
// tangent face, with that face. After a move the profile is the image, which the caller has to
// look after, on failure too. S_OK with a null face means contact without tangency, so callers
// have to test the face.
HRESULT ZELJov_WallImpl::PlaceProfileOnSupport(const ZELGeoFactory_var& factory, const ZELBody_var& support, ZELBody_var& profile,
                                               ZELFace_var& face, ZELListPtrZELCell& cells, const ZELMathTransformation& transformation)
{
  face = nullptr;
  cells.RemoveAll();
  if (!factory || !support || !profile) return E_FAIL;
  if (!transformation.IsIdentity()) {
    ZELTransfoManager move(transformation, factory, ZELTransfoManager::MovesBodies);
    move.Add(profile);
    move.Run();
    if (const ZELBody_var moved = move.ReadImage(profile)) profile = moved;
  }
  ZELJovWorkingBody laid;
  if (const HRESULT status = LayBody(factory, profile, support, laid); FAILED(status)) return status;
  // Dimension 1 is an edge: a profile that meets the support in points alone is refused.
  if (!laid || laid->GetMaxDimension() < 1) return FailOnProfile("ZELJovD_Wall_Error_ERR_0015");

  ZELListPtrZELFace tangentFaces;
  GetTangentFaces(tangentFaces);
  for (const EdgeContact& contact : FindContacts(laid, support)) {
    if (contact.isInside) continue;
    for (ZELCell* const skin : contact.skins)
      if (tangentFaces.Locate(ZELFace_var(skin).Get())) {
        face = ZELFace_var(skin);
        cells = {contact.edge};
        return S_OK;
      }
  }
  return S_OK;                                             // it touches, but no tangent face
}

// Tells how the wall's matter lies to the sheet it touches: sides is 1 when both normals agree, 2
// when they are opposed, and 0 when they are not parallel or could not be compared.
HRESULT ZELJov_WallImpl::CompareNormalWithSupport(const ZELGeoFactory_var& factory, int, int& sides)
{
  sides = 0;
  const ZELBody_var body = GetInputBody(this);
  ZELISpecObject_var profile;
  GetProfile(profile);
  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
  if (!factory || !body || !drawn) return E_FAIL;
  ZELMathVector oriented, plain;
  if (const HRESULT status = GetMaterialNormal(oriented, &plain); FAILED(status)) return status;

  double offset, thickness;
  int position, direction;
  GetOffsetValue(offset);
  GetThickness(thickness);
  GetPosition(position);
  GetMaterialDir(direction);
  ZELMathTransformation toPlace;
  // The plain normal carries no sign, so the material direction has to come in here: direction -1
  // and offset 5 shift by 5 against it. The offset wins over the middle position, where a
  // thickness of 2 shifts by 1 along the normal.
  if (IsOffsetWall(offset)) toPlace = plain * (direction * offset);
  else if (position == InMiddle) toPlace = plain * (thickness / 2);

  ZELBody_var placed = drawn;
  ZELFace_var face;
  ZELListPtrZELCell cells;
  const HRESULT status = PlaceProfileOnSupport(factory, body, placed, face, cells, toPlace);
  // Taken over before the status is looked at, since the image can exist even when the laying
  // failed. The drawn body stays out, as it belongs to the profile's feature.
  const ZELJovWorkingBody moved(placed == drawn ? ZELBody_var() : placed);
  if (FAILED(status)) return status;
  if (!face) return E_FAIL;

  // Both normals point into the matter.
  ZELMathPoint point;
  ZELSurParam parameter;
  ZELMathVector normal;
  short orientation = 1;
  cells[1]->GetPoint(point);
  face->GetSurface()->ProjectParam(point, parameter);
  if (FAILED(face->EvalNormal(parameter, normal))) return E_FAIL;
  body->GetOrientation(face, orientation);
  normal *= orientation;
  const short level = ZELSHMSoftwareConfiguration(ZELISpecObject_var(this)).GetLevel();
  const double tolerance = level < kComparesWithinResolution ? 1e-5 : factory->GetResolution(0);
  // The cross product vanishes for parallel normals, and the sign of the dot product tells the
  // side: (0,0,1) against (0,0,-1) gives 0 and -1, hence 2.
  if ((oriented ^ normal).Norm() <= tolerance) sides = oriented * normal > 0 ? 1 : 2;
  return S_OK;
}

void ZELJov_WallImpl::GetSimplifyMode(short& mode)
{
  mode = 0;
  if (ZELSHMSoftwareConfiguration(ZELISpecObject_var(this)).GetLevel() < kSimplifiesTangentWalls) return;
  ZELListPtrZELFace faces;
  GetTangentFaces(faces);
  if (faces.Size() == 0) return;

  // Only faces that unroll by themselves can be merged with the wall's.
  ZELMapContainer container;
  // One map that is not analytic is enough to leave the mode at 0; a face without maps does not
  // hinder it.
  for (ZELFace* const face : faces) {
    ZELListValZELIMapTransformation_var maps;
    container.GetMapObjects(face, maps);
    for (const ZELIMapTransformation_var& map : maps)
      if (!ZELIMapAnalytic_var(map)) return;
  }
  mode = 1;
}
