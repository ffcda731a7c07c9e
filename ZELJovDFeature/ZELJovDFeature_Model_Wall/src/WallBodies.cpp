// The wall's own geometry, made when it is asked for. The builds have operators of their own.
#include "ZELJovDFeature_Model_Wall/src/WallSkin.h"
#include "ZELJovDFeature_Model_Wall/src/ZELJov_WallImpl.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopCreation.h"
#include "geometry/TopOffset.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELTransfoManager.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sketcher/ZELISketch.h"
#include <memory>

namespace {

// The skeleton before its offset.
HRESULT MakeSkeleton(const ZELIJov_Wall_var& wall, const ZELGeoFactory_var& factory, const ZELTopData& topData, ZELBody_var& skeleton)
{
  ZELISpecObject_var profile;
  wall->GetProfile(profile);
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(profile);
  const ZELISketch_var sketch = profile;
  // Only a sketch brings a plane of its own; for any other profile MakeSkinFromProfile gets a null
  // plane.
  const ZELSurface_var plane = sketch ? ZELSurface_var(sketch->GetAxis()) : nullptr;
  return MakeSkinFromProfile(factory, body, plane, topData, skeleton);
}

// The normal along which the wall is moved: that of the body, or of the profile's plane when the body has no face.
HRESULT GetPlainNormal(const ZELIJov_Wall_var& wall, const ZELGeoFactory_var& factory, ZELSoftwareConfiguration* configuration,
                       const ZELBody_var& body, ZELMathVector& normal)
{
  ZELMathPoint point;
  // A body with a face answers for itself, wherever the profile lies. The point is only there
  // because the call fills it.
  if (body && body->GetMaxDimension() >= 2) return ZELSmTopoTools::GetShellMathNormal(body, point, normal);

  ZELISpecObject_var profile;
  wall->GetProfile(profile);
  // For a sketch the normal is read from its axis plane, so no geometry has to be built.
  if (const ZELISketch_var sketch = profile) {
    const ZELPlane_var plane = sketch->GetAxis();
    if (!plane) return E_FAIL;
    normal = plane->GetMathPlane().GetNormal();
    return S_OK;
  }
  // Any other profile needs a skeleton made just to read its normal; the working body holds it for
  // the length of this call.
  ZELBody_var made;
  if (const HRESULT status = MakeSkeleton(wall, factory, ZELTopData(configuration), made); FAILED(status)) return status;
  const ZELJovWorkingBody skeleton(made);
  return ZELSmTopoTools::GetShellMathNormal(skeleton.Get(), point, normal);
}

}

// Makes the surface that the thickness is later put on, with the wall's offset applied. Without a
// profile body it fails before journal and topData are touched, so the caller must set both to
// null first. After that point they are allocated even when a later step fails, and the caller has
// to delete them in either case.
HRESULT ZELJov_WallImpl::CreateSkeletonBody(const ZELGeoFactory_var& factory, ZELSoftwareConfiguration* configuration,
                                            ZELHVTJournalList*& journal, ZELTopData*& topData, ZELBody_var& body)
{
  ZELISpecObject_var profile;
  GetProfile(profile);
  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
  if (!drawn) return E_FAIL;

  journal = new ZELHVTJournalList(configuration);          // both are the caller's
  topData = new ZELTopData(configuration, journal);
  const ZELIJov_Wall_var wall(this);
  ZELBody_var made;
  if (const HRESULT status = MakeSkeleton(wall, factory, *topData, made); FAILED(status)) return status;
  ZELJovWorkingBody skeleton(made);

  double offset;
  GetOffsetValue(offset);
  // Only an offset moves the skeleton here. The middle position does not, since CreateThickBody
  // deals with it by starting half a thickness to one side; moving here as well would count it
  // twice.
  if (IsOffsetWall(offset)) {
    if (const HRESULT status = TranslateBody(factory, configuration, made); FAILED(status)) return status;
    // TranslateBody has put the moved body into made, so the working body must change over to that
    // one before it is handed out.
    skeleton = made;
  }
  body = skeleton.HandOut();
  return S_OK;
}

HRESULT ZELJov_WallImpl::CreateThickBody(const ZELGeoFactory_var& factory, ZELBody_var& body)
{
  const ZELISpecObject_var specification(this);
  if (!specification || !factory) return E_FAIL;
  const ZELSoftwareConfiguration_var configuration = ZELSHMSoftwareConfiguration(specification).GetConfiguration();

  ZELHVTJournalList* madeJournal = nullptr;
  ZELTopData* madeTopData = nullptr;
  ZELBody_var made;
  const HRESULT status = CreateSkeletonBody(factory, configuration.Get(), madeJournal, madeTopData, made);
  // Taken over before the status is looked at, because a failed call may have allocated them too.
  // The order matters as well: topData was built on the journal, and being declared later it is
  // destroyed first.
  const std::unique_ptr<ZELHVTJournalList> journal(madeJournal);
  const std::unique_ptr<ZELTopData> topData(madeTopData);
  if (FAILED(status)) return status;
  const ZELJovWorkingBody skeleton(made);

  double thickness;
  int direction, position;
  GetThickness(thickness);
  GetMaterialDir(direction);
  GetPosition(position);
  // The sign of the direction decides on which side of the skeleton the sheet grows. With
  // thickness 2 and direction -1, whole is -2: a wall on its skin reaches from 0 to -2, one in the
  // middle from 1 to -1.
  const double whole = direction * thickness;
  const double first = position == InMiddle ? -whole / 2 : 0;
  const std::unique_ptr<ZELTopOperator> thicken(ZELCreateThickenOp(factory, ZELTopData(configuration), skeleton.Get(), first, first + whole));
  thicken->Run();
  body = thicken->GetResult();
  // The operator reports no status that is read here, so a missing result is what counts as
  // failure.
  return body ? S_OK : E_FAIL;
}

HRESULT ZELJov_WallImpl::GetMaterialNormal(ZELMathVector& oriented, ZELMathVector* plain)
{
  const ZELISpecObject_var specification(this);
  const ZELGeoFactory_var factory = GetFeatureGeoFactory(this);
  if (!specification || !factory) return E_FAIL;
  ZELMathVector normal;
  const ZELSoftwareConfiguration_var configuration = ZELSHMSoftwareConfiguration(specification).GetConfiguration();
  // No body is passed, so the normal comes from the profile: from the plane of a sketch, or else
  // from a skeleton made for the purpose. On failure neither output is changed.
  const HRESULT status = GetPlainNormal(ZELIJov_Wall_var(this), factory, configuration.Get(), nullptr, normal);
  if (FAILED(status)) return status;
  int direction;
  GetMaterialDir(direction);
  if (plain) *plain = normal;
  // The plain normal ignores the material direction; the oriented one is turned to the side on
  // which the material lies.
  oriented = normal * direction;
  return S_OK;
}

HRESULT ZELJov_WallImpl::TranslateBody(const ZELGeoFactory_var& factory, ZELSoftwareConfiguration* configuration, ZELBody_var& body)
{
  if (!factory) return E_FAIL;
  double offset, thickness;
  int direction;
  GetOffsetValue(offset);
  GetThickness(thickness);
  GetMaterialDir(direction);
  // An offset takes precedence over the half thickness and follows the material direction: offset
  // 5 with direction -1 moves by -5 along the normal. Without an offset the move is half the
  // thickness, 1 for a sheet of 2, whatever the direction or position. Callers must therefore
  // decide beforehand whether a move is wanted at all.
  const double distance = IsOffsetWall(offset) ? direction * offset : thickness / 2;

  ZELMathVector normal;
  const HRESULT status = GetPlainNormal(ZELIJov_Wall_var(this), factory, configuration, body, normal);
  if (FAILED(status)) return status;
  ZELTransfoManager move(normal * distance, factory, ZELTransfoManager::MovesBodies, configuration);
  move.Add(body);
  move.Run();
  // The image is tested before body is replaced, so after a failure the caller still has the body
  // it passed in.
  const ZELBody_var moved = move.ReadImage(body);
  if (!moved) return E_FAIL;
  body = moved;                                            // the old one stays: it may be a sketch's own
  return S_OK;
}

HRESULT ZELJov_WallImpl::RebuildBodyFromEdges(const ZELGeoFactory_var& factory, ZELSoftwareConfiguration*, ZELBody_var& body)
{
  ZELListPtrZELCell edges;
  // A null body gives an empty edge list, and it is left to CreateBody to accept or refuse that.
  // The caller's body is replaced only on success.
  if (body) body->GetAllCells(edges, 1);
  ZELBody_var wires;
  if (const HRESULT status = ZELSHMBaseBody::CreateBody(factory, edges, wires); FAILED(status)) return status;
  body = wires;
  return S_OK;
}
