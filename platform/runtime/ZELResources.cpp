/*
 * Builds the paths of delivered files from the place of the platform library, not from the working
 * directory.
 */
#include "runtime/ZELResources.h"
#include <dlfcn.h>
#include <filesystem>

ZELUnicodeString ZELResources::GetLibraryFolder()
{
  static const ZELUnicodeString folder = [] {
    Dl_info library{};
    // Asks the loader which library holds this very function.
    dladdr(reinterpret_cast<void*>(&ZELResources::GetLibraryFolder), &library);
    return std::filesystem::absolute(library.dli_fname ? library.dli_fname : "").parent_path().string();
  }();
  return folder;
}

ZELUnicodeString ZELResources::Find(std::string_view name)
{
  return GetLibraryFolder() + "/resources/" + ZELUnicodeString(name);
}
