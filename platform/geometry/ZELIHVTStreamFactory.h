#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIHVTStreamFactory)

// Tells the recorder of geometric operators which library makes an operator again.
class ZEL_EXPORT ZELIHVTStreamFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIHVTStreamFactory)
public:
  // Gives a new buffer, also as its answer; the caller deletes it. Null when there is no such library.
  virtual char* GetLibraryName(const char* operatorId, char*& name) { return name = nullptr; }
};

class ZEL_EXPORT ZELExtHVTReplay : public virtual ZELIHVTStreamFactory
{
};

// The base of a library's own stream factory.
class ZEL_EXPORT ZELCXSHMStreamFactory : public ZELExtHVTReplay
{
public:
  explicit ZELCXSHMStreamFactory(unsigned char) {}
};
