#include "sheet-metal/Settings.h"
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <random>

// The file is read once for the whole process, so it must be there before anybody asks.
static const bool presets = [] {
  const std::string path = std::filesystem::temp_directory_path() / ("presets-" + std::to_string(std::random_device()()));
  std::ofstream(path) << "Jov_Wall_SketchPosition = 1\nExtrude_StartLength=12.5\n\nBroken = 1,5\n";
  return setenv("ZELSmDefaultValues", path.c_str(), 1) == 0;
}();

TEST(DefaultValues, WriteOnlyWhatIsPreset)
{
  const ZELSm_DefaultValues values;
  int position = 0;
  double length = 3;
  EXPECT_EQ(values.GetDefaultValue("Jov_Wall_SketchPosition", position), S_OK);
  EXPECT_EQ(position, 1);
  EXPECT_EQ(values.GetDefaultValue("Extrude_StartLength", length), S_OK);
  EXPECT_EQ(length, 12.5);
  for (const char* const key : {"Broken", "Unknown"}) EXPECT_EQ(values.GetDefaultValue(key, length), E_FAIL);
  EXPECT_EQ(length, 12.5);

  values.SetDefaultValue("Unknown", 4.5);
  EXPECT_EQ(ZELSm_DefaultValues().GetDefaultValue("Unknown", length), S_OK);
  EXPECT_EQ(length, 4.5);
}
