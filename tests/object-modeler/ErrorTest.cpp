/*
 * Checks that an error left with GetReturn can be found again through the HRESULT it gave back,
 * and for how long. A first argument of 2 yields a status of its own for that error, while 0
 * yields the shared E_FAIL. ZELErrorScope bounds how long the reasons live.
 */
#include "object-modeler/ZELError.h"
#include <gtest/gtest.h>

namespace {

ZELError_var Error(const char* text)
{
  return ZELMake<ZELInternalError>(text, "");
}

// Gives empty text when no error is kept under the status, so the tests can compare without
// checking for null.
ZELUnicodeString TextOf(HRESULT status)
{
  const ZELError_var error = ZELError::ZELGetLastError(status);
  return error ? error->GetNLSMessage() : "";
}

}

TEST(Error, StandsForItsStatus)
{
  const ZELErrorScope scope;
  EXPECT_EQ(ZELError::GetReturn(true), S_OK);
  EXPECT_EQ(ZELError::GetReturn(false), E_FAIL);
  const HRESULT first = ZELError::GetReturn(2, Error("first"));
  const HRESULT second = ZELError::GetReturn(2, Error("second"));
  EXPECT_TRUE(FAILED(first));
  EXPECT_NE(first, E_FAIL);
  EXPECT_EQ(TextOf(first), "first");
  EXPECT_EQ(TextOf(second), "second");
  EXPECT_EQ(TextOf(E_FAIL), "");                           // nobody left a reason

  EXPECT_EQ(ZELError::GetReturn(0, Error("reason")), E_FAIL);
  EXPECT_EQ(TextOf(E_FAIL), "reason");
  ZELError::Flush(first);
  EXPECT_EQ(TextOf(first), "");
}

TEST(Error, IsForgottenWithItsScope)
{
  const ZELErrorScope outer;
  const HRESULT outside = ZELError::GetReturn(2, Error("outside"));
  ZELError::GetReturn(0, Error("earlier"));
  HRESULT inside;
  {
    const ZELErrorScope inner;
    EXPECT_FALSE(ZELError::ZELGetLastError());             // sees only the innermost scope
    EXPECT_EQ(TextOf(E_FAIL), "");                         // which many operations share
    EXPECT_EQ(TextOf(outside), "outside");
    // Must leave the outer scope's E_FAIL reason alone; "earlier" is looked for again after the
    // inner scope ends.
    ZELError::Flush(E_FAIL);
    inside = ZELError::GetReturn(2, Error("inside"));
    EXPECT_EQ(ZELError::ZELGetLastError()->GetNLSMessage(), "inside");
  }
  EXPECT_EQ(TextOf(inside), "");
  EXPECT_EQ(TextOf(outside), "outside");
  EXPECT_EQ(TextOf(E_FAIL), "earlier");
}
