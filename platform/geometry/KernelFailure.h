#pragma once
#include "object-modeler/ZELError.h"
#include <Standard_Failure.hxx>

// The kernel has exceptions of its own; none of them leaves an operator. Their words are for developers and go to the trace.
[[noreturn]] void ThrowKernelError(const Standard_Failure&);

template <class Computation> auto WithKernelErrors(Computation&& compute)
{
  try {
    return compute();
  }
  catch (const Standard_Failure& failure) {
    ThrowKernelError(failure);
  }
}

// What the designer can mend, in the words of the geometric modeler's catalogue.
[[noreturn]] void ThrowInputError(const char* key, const std::vector<ZELUnicodeString>& parameters = {},
                                  std::source_location = std::source_location::current());
