#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIContainer)

// What holds objects: the feature container, the geometric factory.
class ZEL_EXPORT ZELIContainer : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIContainer)
public:
  // Appends the members that answer the interface, in order of creation.
  virtual HRESULT ListMembers(const char* interfaceName, ZELListValZELBaseUnknown_var& members) { return E_NOTIMPL; }
};
