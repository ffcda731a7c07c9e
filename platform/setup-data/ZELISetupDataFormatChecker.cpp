/*
 * Tells whether the setup folder can be reached, by asking the file system at each call.
 */
#include "setup-data/ZELISetupDataFormatChecker.h"
#include "runtime/ZELSettings.h"
#include <filesystem>

bool ZELOmyOnlineOfflineSwitch::IsOnline()
{
  const char* const folder = ZELGetEnv("ZELSmSetupData");
  std::error_code unreachable;
  return folder && std::filesystem::is_directory(folder, unreachable);
}
