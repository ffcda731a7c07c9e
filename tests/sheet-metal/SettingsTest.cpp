/*
 * Checks default values that come from a preset file or are set at run time. A static initialiser
 * writes the file and names it in the environment before the tests run.
 */
#include "sheet-metal/Settings.h"
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <random>

// The file is read once for the whole process, so it must be there before anybody asks.
static const bool presets = [] {
  const std::string path = std::filesystem::temp_directory_path() / ("presets-" + std::to_string(std::random_device()()));
  // The text mixes what the reader must cope with: a byte order mark, a remark, both kinds of line
  // end, a decimal comma and a blank line, which counts in the line numbers of the faults.
  std::ofstream(path) << "\xEF\xBB\xBFJov_Wall_SketchPosition = 1 # in the middle\r\nExtrude_StartLength=30,5\n"
                            "\nExtrude_EndLength = 5 mm\nExtrude_Length = 4\n";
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
  EXPECT_EQ(length, 30.5);
  for (const char* const key : {"Extrude_EndLength", "Unknown"}) EXPECT_EQ(values.GetDefaultValue(key, length), E_FAIL);
  EXPECT_EQ(length, 30.5);
  const ZELUnicodeString faults = values.GetFaults();
  EXPECT_NE(faults.find(", line 4: \"Extrude_EndLength=5mm\" is not a key and a number"), faults.npos) << faults;
  EXPECT_NE(faults.find(", line 5: there is no key \"Extrude_Length\""), faults.npos) << faults;

  // A key that failed above now has a value, and a new object sees it, so the values are shared
  // between objects.
  values.SetDefaultValue("Unknown", 4.5);
  EXPECT_EQ(ZELSm_DefaultValues().GetDefaultValue("Unknown", length), S_OK);
  EXPECT_EQ(length, 4.5);
}
