#include "geometry/KernelFailure.h"

void ThrowKernelError(const Standard_Failure& failure)
{
  const ZELUnicodeString text = *failure.GetMessageString() ? failure.GetMessageString() : failure.DynamicType()->Name();
  ZELError::Throw(ZELMake<ZELInternalError>("Kernel", "ZELGeometryError", std::vector{text}));
}
