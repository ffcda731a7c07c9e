#include "sheet-metal/Settings.h"
#include "runtime/ZELSettings.h"
#include <charconv>
#include <cstdlib>
#include <fstream>

namespace {

// What the file says is read once, as numbers.
std::map<ZELUnicodeString, double>& DefaultValues()
{
  static std::map<ZELUnicodeString, double> values = [] {
    std::map<ZELUnicodeString, double> read;
    const char* const path = ZELGetEnv("ZELSmDefaultValues");
    std::ifstream file(path ? path : "");
    for (ZELUnicodeString line; std::getline(file, line);) {
      std::erase_if(line, [](unsigned char character) { return character <= ' '; });
      const std::size_t sign = line.find('=');
      double value;
      const char* const end = line.data() + line.size();
      if (sign != line.npos && std::from_chars(line.data() + sign + 1, end, value).ptr == end) read[line.substr(0, sign)] = value;
    }
    return read;
  }();
  return values;
}

template <class T> HRESULT Read(const ZELUnicodeString& key, T& value)
{
  const auto found = DefaultValues().find(key);
  if (found == DefaultValues().end()) return E_FAIL;
  value = static_cast<T>(found->second);
  return S_OK;
}

}

HRESULT ZELSm_DefaultValues::GetDefaultValue(const ZELUnicodeString& key, int& value) const { return Read(key, value); }
HRESULT ZELSm_DefaultValues::GetDefaultValue(const ZELUnicodeString& key, double& value) const { return Read(key, value); }
HRESULT ZELSm_DefaultValues::GetDefaultValue(const ZELUnicodeString& key, unsigned char& value) const { return Read(key, value); }

HRESULT ZELSm_DefaultValues::SetDefaultValue(const ZELUnicodeString& key, int value) const
{
  return SetDefaultValue(key, double(value));
}
HRESULT ZELSm_DefaultValues::SetDefaultValue(const ZELUnicodeString& key, unsigned char value) const
{
  return SetDefaultValue(key, double(value));
}
HRESULT ZELSm_DefaultValues::SetDefaultValue(const ZELUnicodeString& key, double value) const
{
  DefaultValues()[key] = value;
  return S_OK;
}

bool ZELSheetMetal::IsActive(const char* name)
{
  const char* const value = ZELGetEnv(name);
  return value && std::string_view(value) != "0";
}

int ZELSHMInfraEnvValue(const char* name)
{
  const char* const value = ZELGetEnv(name);
  return value ? std::atoi(value) : 0;
}
