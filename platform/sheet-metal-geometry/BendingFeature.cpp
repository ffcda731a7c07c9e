#include "sheet-metal-geometry/BendingFeature.h"
#include "mechanical/ZELMfBRepServices.h"

HRESULT ZELSmBendingFeatureImpl::GetExtremities(ZELListValZELISpecObject_var& ends)
{
  unsigned char ordered;
  return GetExtremitiesOfFace(nullptr, ends, ordered);
}

HRESULT ZELSmBendingFeatureImpl::GetResultCellsSon(const ZELListPtrZELCell& cells, const ZELISpecObject_var& from, const ZELISpecObject_var& to,
                                                   ZELListPtrZELCell& descendants)
{
  for (ZELCell* const cell : cells)
    if (const HRESULT status = ZELMfBRepServices::GetCellsOfSameLabel(cell, from, to, descendants); FAILED(status)) return status;
  descendants.RemoveDuplicates();
  return S_OK;
}
