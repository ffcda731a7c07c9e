/*
 * Gives the default answers of features that have bends. The feature's own ends come from
 * GetExtremitiesOfFace, which a derived class must override, since the interface's version returns
 * E_NOTIMPL. Faces of a bend are picked by comparing axes, and cells are followed into a later
 * result by their labels.
 */
#include "sheet-metal-geometry/BendingFeature.h"
#include "mechanical/ZELMfBRepServices.h"
#include "sheet-metal-geometry/FeatureFaces.h"
#include "sheet-metal-geometry/RevolFace.h"

HRESULT ZELSmBendingFeatureImpl::GetExtremities(ZELListValZELISpecObject_var& ends)
{
  unsigned char ordered;
  return GetExtremitiesOfFace(nullptr, ends, ordered);
}

HRESULT ZELSmBendingFeatureImpl::GetFeatureBendingFaces(const ZELISpecObject_var& madeBy, const ZELISpecObject_var& inResult, ZELIn<ZELFace> bend,
                                                        ZELListPtrZELFace& second, ZELListPtrZELFace& first)
{
  const ZELSmRevolFace round(bend);
  // Emptied ahead of the checks, so that a failure leaves no faces of an earlier call in them.
  second.RemoveAll();
  first.RemoveAll();
  if (!round.GetFace()) return E_FAIL;
  ZELListPtrZELFace ofSecond, ofFirst;
  if (const HRESULT status = ZELSmRetrieveFeatureFaces(madeBy, inResult).GetTopBottomFacesInReference(ofSecond, ofFirst); FAILED(status))
    return status;
  for (const auto& [skin, bends] : {std::pair(&ofSecond, &second), {&ofFirst, &first}})
    for (ZELFace* const face : *skin)
      if (round.HasAxisOf(ZELSmRevolFace(face))) bends->Append(face);
  return second.Size() || first.Size() ? S_OK : E_FAIL;
}

HRESULT ZELSmBendingFeatureImpl::GetResultCellsSon(const ZELListPtrZELCell& cells, const ZELISpecObject_var& from, const ZELISpecObject_var& to,
                                                   ZELListPtrZELCell& descendants)
{
  // The first failure ends the loop; what was gathered until then stays in descendants, duplicates
  // included.
  for (ZELCell* const cell : cells)
    if (const HRESULT status = ZELMfBRepServices::GetCellsOfSameLabel(cell, from, to, descendants); FAILED(status)) return status;
  descendants.RemoveDuplicates();
  return S_OK;
}
