#pragma once
#include "document/ZELSpecObject.h"

// Asks for a feature or a parameter and hands it out as another interface of it. Fails when there is nobody to ask.
template <class Asked, class Interface, class Answer>
HRESULT HandOut(const Asked& asked, HRESULT (Interface::*query)(ZELISpecObject_var&), ZELHandle<Answer>& answer)
{
  ZELISpecObject_var found;
  const HRESULT status = asked ? ((*asked).*query)(found) : E_FAIL;
  answer = found;
  return status;
}
