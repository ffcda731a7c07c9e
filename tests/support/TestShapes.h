#pragma once
#include "object-modeler/ZELList.h"

// Interfaces of the small library ZELTestShapes.
ZEL_DECLARE(ZELTestArea)
ZEL_DECLARE(ZELTestName)
ZEL_DECLARE(ZELTestShape)

class ZEL_EXPORT ZELTestArea : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELTestArea)
public:
  virtual int GetArea() { return 0; }
};

class ZEL_EXPORT ZELTestName : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELTestName)
};

class ZEL_EXPORT ZELTestShape : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELTestShape)
public:
  virtual int Next() { return 0; }                         // counts the calls on one implementation
};
