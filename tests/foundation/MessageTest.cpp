/*
 * Searches the sources for message keys and checks that the catalogues have a text for each one
 * found. The sources and the catalogue texts go through the same collector with different
 * patterns, and the two sets are compared. The folders are relative, so the working directory
 * matters. A second test builds a message and recognises it again from its key and first
 * parameter.
 */
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"     // a false alarm in <regex> when the address sanitizer is on
#include "runtime/ZELMsgCatalog.h"
#include <gtest/gtest.h>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

namespace {

std::string Read(const std::filesystem::path& path)
{
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

// What the pattern's groups match in the files of the sources with this extension.
std::set<std::string> Collect(const char* extension, const std::regex& pattern)
{
  std::set<std::string> found;
  for (const char* const folder : {"platform", "ZELJovDFeature"})
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      // The extension is compared with its dot, as in ".cpp".
      if (entry.path().extension() != extension) continue;
      const std::string text = Read(entry.path());
      for (std::sregex_iterator match(text.begin(), text.end(), pattern), end; match != end; ++match)
        for (std::size_t group = 1; group < match->size(); ++group)
          if ((*match)[group].matched) found.insert((*match)[group]);
    }
  return found;
}

}

TEST(Messages, EachKeyHasItsText)
{
  // The alternatives capture in different groups, so a match leaves some of them unset. The
  // collector skips those, and group 0, which is the whole match.
  const std::regex keys(
    R"re("(\w+_ERR_\d{3,}|\w+SpecScan\.[\w.]+)")re"                            // begins with the name of its catalogue
    R"re(|"(\w+)",\s*(?:"ZEL\w+Error"|k\w+Errors)|(?:"ZEL\w+Error"|k\w+Errors),\s*"(\w+)")re"     // stands beside it
    R"re(|\b(?:Fail|Refuse|Throw)\w*\((?:\w+, )?"(\w+)")re");                  // is given to a function that knows it
  const std::set<std::string> written = Collect(".cpp", keys);
  // The suffix is left out of the key: "Cycle.Diagnostic = " is collected as "Cycle".
  const std::set<std::string> texts = Collect(".txt", std::regex(R"(([\w.]+?)(?:\.Request|\.Diagnostic)? = )"));
  ASSERT_FALSE(written.empty()) << "run the tests from the folder of the sources";
  for (const std::string& key : written) EXPECT_TRUE(texts.contains(key)) << key;
}

TEST(Messages, AreKnownByTheirKeyAndFirstParameters)
{
  constexpr const char *catalogue = "ZELSpecModelerError", *key = "Cycle.Diagnostic";
  const ZELUnicodeString text = ZELMsgCatalog::BuildMessage(catalogue, key, {"Wall.1", "Bend.2"});
  ASSERT_TRUE(text.starts_with("Bend.2")) << "the first parameter comes later in the text";
  EXPECT_TRUE(ZELMsgCatalog::IsMessage(text, catalogue, key, {"Wall.1"}));
  // Only the first parameter is given, and it must differ to be noticed even though the text
  // begins with the second.
  EXPECT_FALSE(ZELMsgCatalog::IsMessage(text, catalogue, key, {"Wall.2"}));
  EXPECT_FALSE(ZELMsgCatalog::IsMessage(text, catalogue, "OwnAncestor", {"Wall.1"}));
}
