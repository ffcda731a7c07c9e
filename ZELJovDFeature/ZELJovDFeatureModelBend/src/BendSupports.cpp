// The supports of a bend, and the sides on which it joins them.
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "ZELJovDFeatureModelBend/src/ZELJovBendImpl.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/GivenElements.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/BooleanTool.h"

// Stores the two supports of a bend with their orientations, 1 or -1 for the skin on which the
// bend joins them. A Side pairs the attribute keys of one support, and the public methods for the
// first and second support pass the matching constant to one shared method. A picked face goes
// through SetSupportBRep, which makes it a lasting face, and then through SetSupport, which checks
// and stores it. Setting a support leaves the orientations alone, so the caller has to follow it
// with UpdateOrientations. The tests at the end judge candidates without changing the bend.
struct ZELJovBendImpl::Side
{
  ZELJovAttributes::Key support, orientation;
};

using Keys = ZELKeySetZELJovCatalogueStartUps;
// The shared methods reach the attributes through the Side that they are given, so both keys in a
// constant must belong to the same support.
const ZELJovBendImpl::Side ZELJovBendImpl::first{Keys::GetKeyZELJov_BendBend_FirstSupport, Keys::GetKeyZELJov_BendBend_FirstOrientation};
const ZELJovBendImpl::Side ZELJovBendImpl::second{Keys::GetKeyZELJov_BendBend_SecondSupport, Keys::GetKeyZELJov_BendBend_SecondOrientation};

HRESULT ZELJovBendImpl::GetSupport(const Side& side, ZELISpecObject_var& support)
{
  // The status comes from the support itself, so an attribute that is not set counts as a failure.
  ZELJovAttributes(this).Get(side.support, support);
  return support ? S_OK : E_FAIL;
}

// A reference serves both sides when a bend joins two pieces of one face.
HRESULT ZELJovBendImpl::SetSupport(const Side& side, const ZELISpecObject_var& support)
{
  const ZELISpecObject_var bend(this);
  if (!bend) return E_FAIL;
  ZELISpecObject_var old;
  GetSupport(side, old);
  // Setting the same support again must end here: further down, the old reference is given up for
  // deletion, and it would be the one still in use.
  if (support == old) return S_OK;
  const ZELISmPrtBooleanOperator_var tool = bend;
  // Null skips this test, because CheckSupport clears a lost support by setting null.
  if (support && tool && !tool->IsAllowedSupport(support))
    return ZELJovFail(bend, "ZELJovD_Bend_Error_RefusedSupport", kBendErrors, {ZELSpecNameOf(ZELMfMakerOf(support))});

  if (const HRESULT status = ZELJovAttributes(bend).Set(side.support, support); FAILED(status)) return status;
  // The old reference may go only after the attribute has let go of it. If the write fails, the
  // method has already returned and the old support stays.
  ZELMfDeleteUnused(old);
  return S_OK;
}

HRESULT ZELJovBendImpl::SetSupportBRep(const Side& side, const ZELIBRepAccess_var& picked)
{
  const ZELIFeaturize_var cell = picked;
  // A picked cell lasts no longer than the present geometry, so a permanent face is made from it,
  // which can be found again after an update.
  const ZELISpecObject_var face = cell ? cell->Featurize(MfPermanentBody) : nullptr;
  if (!face) return E_FAIL;
  const HRESULT status = SetSupport(side, face);
  // The face was made for this call alone; when the bend refuses it, it would stay behind in the
  // part with no user.
  if (FAILED(status)) ZELGmoUtilitiesServices::RemoveBRep(face);
  return status;
}

HRESULT ZELJovBendImpl::SetFirstSupport(const ZELISpecObject_var& support) { return SetSupport(first, support); }
HRESULT ZELJovBendImpl::SetSecondSupport(const ZELISpecObject_var& support) { return SetSupport(second, support); }
HRESULT ZELJovBendImpl::SetFirstSupportBRep(const ZELIBRepAccess_var& picked) { return SetSupportBRep(first, picked); }
HRESULT ZELJovBendImpl::SetSecondSupportBRep(const ZELIBRepAccess_var& picked) { return SetSupportBRep(second, picked); }

HRESULT ZELJovBendImpl::GetMakerOfSupport(const Side& side, ZELISpecObject_var& feature)
{
  // The output serves as a working variable: it first holds the support and then the feature that
  // made it.
  GetSupport(side, feature);
  feature = ZELMfMakerOf(feature);
  return feature ? S_OK : E_FAIL;
}

HRESULT ZELJovBendImpl::GetFSurSupport1(ZELISpecObject_var& feature) { return GetMakerOfSupport(first, feature); }
HRESULT ZELJovBendImpl::GetFSurSupport2(ZELISpecObject_var& feature) { return GetMakerOfSupport(second, feature); }

// A support that only fails for one update comes back with the next.
HRESULT ZELJovBendImpl::CheckSupport(const Side& side)
{
  ZELISpecObject_var support;
  const ZELIJovBendSurf_var surface = GetBendSurface();
  // Without a surface the faces cannot be looked up, which says nothing about the support, so it
  // is kept.
  if (const HRESULT status = GetSupport(side, support); FAILED(status) || !surface) return E_FAIL;
  ZELListPtrZELFace faces, opposite;
  // The 1 is an arbitrary choice: it decides which list gets which skin, and a face in either list
  // is enough here.
  surface->GetFeatureFaces(support, 1, faces, opposite);
  if (faces.Size() || opposite.Size()) return S_OK;
  const ZELISpecObject_var maker = ZELMfMakerOf(support);
  // The support is cleared only if its maker is gone or stands in no container. The check fails in
  // both cases, so the caller learns of the trouble even when the support is kept.
  if (!maker || !maker->GetFeatContainer()) SetSupport(side, nullptr);
  return E_FAIL;
}

HRESULT ZELJovBendImpl::CheckFirstSupport() { return CheckSupport(first); }
HRESULT ZELJovBendImpl::CheckSecondSupport() { return CheckSupport(second); }

// A bend that nobody has filled yet lies on the second side.
HRESULT ZELJovBendImpl::GetOrientation(const Side& side, int& orientation)
{
  const ZELJovAttributes bend(this);
  bend.Get(side.orientation, orientation);
  // A missing value is replaced by -1, so a new bend gets a usable side, while a stored 0 is
  // reported as a failure.
  if (!bend.IsValuated(side.orientation)) orientation = -1;
  return orientation ? S_OK : E_FAIL;
}

HRESULT ZELJovBendImpl::InvertOrientation(const Side& side)
{
  int orientation;
  double angle;
  if (const HRESULT status = GetOrientation(side, orientation); FAILED(status)) return status;
  // Turning from one skin to the other changes 1 into -1 and back, so inverting twice restores the
  // side.
  ZELJovAttributes(this).Set(side.orientation, -orientation);
  const HRESULT status = GetOpenAngle(angle);
  // Seen from the other side of the sheet, the opening is the supplement: 60 degrees become 120,
  // and 90 stay 90. The angle must change together with the orientation, or the bend would
  // describe another shape.
  return FAILED(status) ? status : SetOpenAngle(180 - angle);
}

HRESULT ZELJovBendImpl::GetFirstOrientation(int& side) { return GetOrientation(first, side); }
HRESULT ZELJovBendImpl::GetSecondOrientation(int& side) { return GetOrientation(second, side); }
HRESULT ZELJovBendImpl::SetFirstOrientation(const int& side) { return ZELJovAttributes(this).Set(first.orientation, side); }
HRESULT ZELJovBendImpl::SetSecondOrientation(const int& side) { return ZELJovAttributes(this).Set(second.orientation, side); }
HRESULT ZELJovBendImpl::InvertFirstOrientation() { return InvertOrientation(first); }
HRESULT ZELJovBendImpl::InvertSecondOrientation() { return InvertOrientation(second); }

HRESULT ZELJovBendImpl::ComputeOrientations()
{
  const ZELIJovBendSurf_var surface = GetBendSurface();
  int side1, side2;
  // The sides have no values until the surface has computed them, so a failure must return before
  // they are stored.
  if (const HRESULT status = surface ? surface->ComputeOrientations(side1, side2) : E_FAIL; FAILED(status)) return status;
  SetFirstOrientation(side1);
  return SetSecondOrientation(side2);
}

HRESULT ZELJovBendImpl::UpdateOrientations()
{
  ZELISpecObject_var feature1, feature2;
  GetFSurSupport1(feature1);
  GetFSurSupport2(feature2);
  // The sides can be compared only if both supports have makers in the same container. Otherwise
  // the stored orientations stay as they are.
  if (!feature1 || !feature2 || feature1->GetFeatContainer() != feature2->GetFeatContainer()) return E_FAIL;
  return ComputeOrientations();
}

// The skins of a wall are named as they were made; what counts is what they are in the part now.
HRESULT ZELJovBendImpl::GetBendFaces(const ZELISpecObject_var& support, const int& orientation, int& side)
{
  // A side of 0 marks failure; the paths that find a face give 1 or -1.
  side = 0;
  const ZELIJovBendSurf_var surface = GetBendSurface();
  ZELListPtrZELFace faces, opposite;
  if (const HRESULT status = surface ? surface->GetFeatureFaces(support, orientation, faces, opposite) : E_FAIL; FAILED(status))
    return status;
  if (faces.Size() == 0) return E_FAIL;
  // These lists count from 1, so this is the first face. If a wall is asked for orientation 1 but
  // that skin is now the second skin of the part, the answer is -1.
  side = SheetSkins::GetKind(faces[1]) == ZELSmFirstSkin ? 1 : -1;
  return S_OK;
}

unsigned char ZELJovBendImpl::GetSupportFaces(const ZELISpecObject_var& candidate, const unsigned char& checksFaces)
{
  const ZELIJovBendSurf_var surface = GetBendSurface();
  return surface ? surface->GetSupportFaces(candidate, checksFaces) : 0;
}

bool ZELJovBendImpl::AreValidSupportFaces(const ZELListPtrZELCell& cells)
{
  // The size is tested by itself because all_of is true for an empty range. A cell that is no face
  // converts to null and is refused, and so is a side face, since a bend joins the skins of a
  // sheet.
  return cells.Size() && std::ranges::all_of(cells, [](ZELCell* cell) {
    const ZELFace_var face(cell);
    return face && SheetSkins::GetKind(face) != ZELSmSideFace && ZELSmFilletOperator::IsValidSupportCell(face);
  });
}

unsigned char ZELJovBendImpl::GetResultFaces(const ZELISpecObject_var& candidate)
{
  const ZELIMfFsur_var reference = candidate;
  ZELListPtrZELFace faces;
  // A candidate that is not a face reference leaves the list empty, which the test below refuses.
  if (reference) reference->GetFaces({}, 0, faces);
  return AreValidSupportFaces(faces);
}

unsigned char ZELJovBendImpl::BuildFilletShape(const ZELIBRepAccess_var& picked)
{
  ZELListPtrZELCell cells;
  // The cells are tested directly, without making a lasting face, so trying out a pick leaves
  // nothing behind in the part.
  if (picked) picked->GetCells(cells);
  return AreValidSupportFaces(cells);
}
