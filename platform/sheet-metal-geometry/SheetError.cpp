#include "sheet-metal-geometry/SheetError.h"
#include <sstream>

std::vector<ZELUnicodeString> InWords(const std::vector<double>& millimetres)
{
  std::vector<ZELUnicodeString> words;
  for (const double length : millimetres) {
    std::ostringstream text;
    text << length;
    words.push_back(text.str());
  }
  return words;
}

void ThrowSheetError(const char* key, const std::vector<double>& millimetres)
{
  ZELError::Throw(ZELMake<ZELSmModelInputError>(key, "ZELSheetGeometryError", InWords(millimetres)));
}
