/*
 * Names the library for the stream factory, in a fresh buffer for each call.
 */
#include "foundation/src/ZELJovStreamFactory.h"
#include "object-modeler/ZELRegistration.h"
#include <algorithm>

ZEL_BY_NAME(ZELJovStreamFactory, 1)
ZEL_COMPONENT(ZELIHVTStreamFactory, ZELJovStreamFactory)

char* ZELJovStreamFactory::GetLibraryName(const char*, char*& name)
{
  constexpr char library[] = "ZELJovDFeature";
  // The size includes the closing zero: 14 letters make 15 characters.
  name = new char[sizeof library];                         // the caller deletes it
  std::ranges::copy(library, name);
  return name;
}
