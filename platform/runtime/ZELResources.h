#pragma once
#include "runtime/ZELExport.h"
#include "runtime/ZELUnicodeString.h"
#include <string_view>

// Files that are delivered with the libraries: they lie in the folder `resources` beside the platform library.
class ZEL_EXPORT ZELResources
{
public:
  // The whole path of a resource such as "messages/ZELJovD_Wall_Error.txt", whether it is there or not.
  static ZELUnicodeString Find(std::string_view name);

  // The folder of the platform library, where the libraries that stand on it lie too.
  static ZELUnicodeString GetLibraryFolder();
};
