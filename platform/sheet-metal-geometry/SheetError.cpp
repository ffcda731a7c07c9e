#include "sheet-metal-geometry/SheetError.h"
#include <sstream>

void ThrowSheetError(const char* key, const std::vector<double>& values)
{
  std::vector<ZELUnicodeString> parameters;
  for (const double value : values) {
    std::ostringstream text;
    text << value;
    parameters.push_back(text.str());
  }
  ZELError::Throw(ZELMake<ZELSmModelInputError>(key, "ZELSheetGeometryError", parameters));
}
