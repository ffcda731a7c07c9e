#include "sheet-metal-geometry/SheetError.h"
#include <cmath>
#include <sstream>

std::vector<ZELUnicodeString> InWords(const std::vector<double>& millimetres)
{
  std::vector<ZELUnicodeString> words;
  for (const double length : millimetres) {
    std::ostringstream text;
    text << (std::abs(length) < 1e-9 ? 0 : length);        // nobody reads the remainder of a calculation
    words.push_back(text.str());
  }
  return words;
}

void ThrowSheetError(const char* key, const std::vector<double>& millimetres)
{
  ZELError::Throw(ZELMake<ZELSmModelInputError>(key, "ZELSheetGeometryError", InWords(millimetres)));
}
