#pragma once
#include "mechanical/ZELMfScope.h"

// Questions about names: what became of the cells that had them.
class ZEL_EXPORT ZELMfGNServices
{
public:
  // Fails when the object has no result.
  static HRESULT GetScope(const ZELISpecObject_var&, ZELMfScope*&);

  // The names in the scope that are this one, or were made from it in any number of steps.
  static HRESULT UnGroup(ZELMfName*, ZELMfScope* in, int, ZELListPtrZELMfName&);

  // The name itself when the scope has it, else those of the names it was made from, down to a number of levels.
  static HRESULT GetAncestors(ZELMfName*, ZELMfScope* in, int levels, ZELListPtrZELMfName&);

  static HRESULT GetAssociatedObject(ZELMfName*, ZELMfScope* in, ZELListPtrZELCell&);
};
