/*
 * Holds preset numbers for new features in one map that lasts as long as the process. The first
 * get, set or GetFaults call builds it: if a company file is named, the delivered file is parsed
 * for its keys, then the company's file is checked against them, and complaints are gathered as
 * text. Getters and setters of each type share the map, so a set value replaces the file's for
 * later gets. The named settings at the end bypass it.
 */
#include "sheet-metal/Settings.h"
#include "runtime/ZELResources.h"
#include "runtime/ZELSettings.h"
#include "setup-data/Faults.h"
#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace {

using Values = std::map<ZELUnicodeString, double>;

// The delivered file has every key that means something.
Values Read(const std::filesystem::path& path, const Values* delivered, Faults& faults)
{
  Values values;
  if (const ZELUnicodeString fault = ZELPwuFindFileFault(path); !fault.empty()) faults.Add(fault);
  std::ifstream file(path);
  const ZELUnicodeString name = path.filename();
  ZELUnicodeString line;
  for (int number = 1; std::getline(file, line); ++number) {
    if (number == 1 && line.starts_with("\xEF\xBB\xBF")) line.erase(0, 3);
    line.resize(std::min(line.size(), line.find('#')));
    // Blanks go even inside a key, and so does the carriage return of a Windows line:
    // "Extrude_StartLength = 30 # mm" ends as "Extrude_StartLength=30". The unsigned type keeps
    // UTF-8 bytes above 127 from counting as negative and being erased.
    std::erase_if(line, [](unsigned char character) { return character <= ' '; });
    if (line.empty()) continue;

    const ZELUnicodeString place = name + ", line " + std::to_string(number) + ": ";
    const std::size_t sign = line.find('=');
    const ZELUnicodeString key = line.substr(0, sign);
    double value;
    if (sign == line.npos || !ZELPwuReadNumber(line.substr(sign + 1), value))
      faults.Add(place + "\"" + line + "\" is not a key and a number, such as \"Extrude_StartLength = 30\"");
    else {
      // An unknown key is reported but still stored, and a key given twice keeps its last number.
      if (delivered && !delivered->contains(key)) faults.Add(place + "there is no key \"" + key + "\"");
      values[key] = value;
    }
  }
  return values;
}

// What the company's file says, read once.
struct Presets
{
  Presets()
  {
    const char* const path = ZELGetEnv("ZELSmDefaultValues");
    if (!path) return;
    Faults found(faults);
    // Only the keys of the delivered file count here; its numbers do not become presets.
    const Values delivered = Read(ZELResources::Find("NewFeatures.txt"), nullptr, found);
    values = Read(path, &delivered, found);
  }

  Values values;
  ZELUnicodeString faults;
};

Presets& GetPresets()
{
  static Presets presets;
  return presets;
}

template <class T> HRESULT Read(const ZELUnicodeString& key, T& value)
{
  const Values& values = GetPresets().values;
  const auto found = values.find(key);
  if (found == values.end()) return E_FAIL;
  // A whole-number caller loses the fraction: 2.7 is read as 2.
  value = static_cast<T>(found->second);
  return S_OK;
}

}

HRESULT ZELSm_DefaultValues::GetDefaultValue(const ZELUnicodeString& key, int& value) const { return Read(key, value); }
HRESULT ZELSm_DefaultValues::GetDefaultValue(const ZELUnicodeString& key, double& value) const { return Read(key, value); }
HRESULT ZELSm_DefaultValues::GetDefaultValue(const ZELUnicodeString& key, unsigned char& value) const { return Read(key, value); }

HRESULT ZELSm_DefaultValues::SetDefaultValue(const ZELUnicodeString& key, int value) const
{
  // The cast selects the double overload; without it this method would call itself without end.
  return SetDefaultValue(key, double(value));
}
HRESULT ZELSm_DefaultValues::SetDefaultValue(const ZELUnicodeString& key, unsigned char value) const
{
  return SetDefaultValue(key, double(value));
}
HRESULT ZELSm_DefaultValues::SetDefaultValue(const ZELUnicodeString& key, double value) const
{
  GetPresets().values[key] = value;
  return S_OK;
}

ZELUnicodeString ZELSm_DefaultValues::GetFaults() { return GetPresets().faults; }

bool ZELSheetMetal::IsActive(const char* name)
{
  const char* const value = ZELGetEnv(name);
  return value && std::string_view(value) != "0";
}

int ZELSHMInfraEnvValue(const char* name)
{
  const char* const value = ZELGetEnv(name);
  // Leading digits are enough, so "12abc" gives 12, while text without digits gives 0, just like
  // an undefined setting.
  return value ? std::atoi(value) : 0;
}
