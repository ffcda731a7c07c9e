#pragma once
#include "geometry/ZELIHVTStreamFactory.h"

// Tells the recorder that this library makes the module's operators again.
class ZELJovStreamFactory : public ZELCXSHMStreamFactory
{
public:
  using ZELCXSHMStreamFactory::ZELCXSHMStreamFactory;

  char* GetLibraryName(const char* unread, char*& name) override;
};
