/*
 * Both functions end by throwing the program's own errors; a kernel failure first leaves its type
 * and message in the trace, since its error carries only fixed keys.
 */
#include "geometry/KernelFailure.h"
#include "runtime/ZELTrace.h"

void ThrowKernelError(const Standard_Failure& failure)
{
  ZELTrace::Write(ZELUnicodeString(failure.DynamicType()->Name()) + ": " + failure.GetMessageString());
  ZELError::Throw(ZELMake<ZELInternalError>("Kernel", "ZELGeometryError"));
}

void ThrowInputError(const char* key, const std::vector<ZELUnicodeString>& parameters, std::source_location place)
{
  ZELError::Throw(ZELMake<ZELInputError>(key, "ZELGeometryError", parameters), place);
}
