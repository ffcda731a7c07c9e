#include "geometry/KernelFailure.h"
#include "runtime/ZELTrace.h"
#include <sstream>

void ThrowKernelError(const Standard_Failure& failure)
{
  ZELTrace::Write(ZELUnicodeString(failure.DynamicType()->Name()) + ": " + failure.GetMessageString());
  ZELError::Throw(ZELMake<ZELInternalError>("Kernel", "ZELGeometryError"));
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
