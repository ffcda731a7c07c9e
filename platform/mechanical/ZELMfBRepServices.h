#pragma once
#include "mechanical/ZELMfScope.h"
#include <unordered_map>

ZEL_DECLARE(ZELIContainer)

class ZEL_EXPORT ZELMfBRepServices
{
public:
  // The cells of `to` that carry one of the names that the cell has in `from`: a folded face leads to its flat one.
  static HRESULT GetCellsOfSameLabel(ZELIn<ZELCell>, const ZELISpecObject_var& from, const ZELISpecObject_var& to, ZELListPtrZELCell&);
  static HRESULT GetCellsOfSameLabel(ZELIn<ZELCell>, ZELMfScope* from, ZELMfScope* to, ZELListPtrZELCell&);

  // By which a reference finds its cell, also when that is gone.
  static void GetNames(const ZELISpecObject_var& reference, ZELListPtrZELMfName&);

  // Cells take the place of others, given by their oldest names. All references of the part to what was made from the others, in any number
  // of steps, mean from now on what is made from their successors. With a maker, only what it made from them changes. Answers these references.
  static ZELListValZELISpecObject_var FollowSuccessors(const std::unordered_map<ZELMfName*, ZELMfName*>& successors,
                                                       const ZELIContainer_var& part, const ZELISpecObject_var& maker = {});
};
