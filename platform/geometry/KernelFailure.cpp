#include "geometry/KernelFailure.h"
#include <sstream>

void ThrowKernelError(const Standard_Failure& failure)
{
  const ZELUnicodeString text = *failure.GetMessageString() ? failure.GetMessageString() : failure.DynamicType()->Name();
  ZELError::Throw(ZELMake<ZELInternalError>("Kernel", "ZELGeometryError", std::vector{text}));
}

void ThrowInputError(const char* key, const std::vector<ZELUnicodeString>& parameters)
{
  ZELError::Throw(ZELMake<ZELInputError>(key, "ZELGeometryError", parameters));
}

ZELUnicodeString NumberText(double value)
{
  std::ostringstream text;
  text << value;
  return text.str();
}
