/*
 * Turns a message key and measured lengths into a thrown input error that carries the caller's
 * source location.
 */
#include "sheet-metal-geometry/SheetError.h"
#include "runtime/ZELMsgCatalog.h"

void ThrowSheetError(const char* key, const std::vector<double>& millimetres, std::source_location place)
{
  ZELError::Throw(ZELMake<ZELSmModelInputError>(key, "ZELSheetGeometryError", InWords(millimetres)), place);
}
