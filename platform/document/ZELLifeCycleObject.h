#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(LifeCycleObject)

// The end of an object. Option 0 is the user's deletion; any other has no side effects on other objects.
class ZEL_EXPORT LifeCycleObject : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(LifeCycleObject)
public:
  virtual void remove(int option) {}
};

class ZEL_EXPORT ZELMfLifeCycleObjectAdapter : public virtual LifeCycleObject
{
public:
  void remove(int option) override;
};
