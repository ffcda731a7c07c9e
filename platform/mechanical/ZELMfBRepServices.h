#pragma once
#include "mechanical/ZELMfScope.h"

class ZEL_EXPORT ZELMfBRepServices
{
public:
  // The cells of `to` that carry one of the names that the cell has in `from`: a folded face leads to its flat one.
  static HRESULT GetCellsOfSameLabel(ZELIn<ZELCell>, const ZELISpecObject_var& from, const ZELISpecObject_var& to, ZELListPtrZELCell&);
  static HRESULT GetCellsOfSameLabel(ZELIn<ZELCell>, ZELMfScope* from, ZELMfScope* to, ZELListPtrZELCell&);
};
