/*
 * Builds small trees of test objects and checks which parameters an object publishes and which
 * notes and addresses it keeps. AddParameter hangs a parameter below an owner, and Published
 * gathers the names that VisitChildren hands out, so the tests compare plain text. The constructor
 * loads the module with the test objects before a test asks the document to make one.
 */
#include "knowledge/ZELIParmPublisher.h"
#include "object-modeler/ZELOMModule.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

class Publisher : public testing::Test
{
protected:
  Publisher()
  {
    ZELUnicodeString message;
    // EXPECT and not ASSERT, because ASSERT returns from the function and a constructor does not
    // allow that.
    EXPECT_TRUE(ZELOMModule::Load("ZELTestPublisher", message)) << message;
  }

  ZELIPwuParm_var AddParameter(const ZELISpecObject_var& owner, const char* name)
  {
    const ZELIPwuParm_var parameter = ZELIPwuParmFactory_var(document.container)->CreateReal(name, 1);
    ZELIDescendants_var(owner)->Append(parameter);
    return parameter;
  }

  // Each name is followed by a space, the last one too, and the order is that of the visit.
  ZELUnicodeString Published(const ZELIParmPublisher_var& publisher, int deep)
  {
    ZELUnicodeString names;
    publisher->VisitChildren([&](const ZELISpecObject_var& parameter) { names += ZELSpecObject_var(parameter)->name + " "; }, deep);
    return names;
  }

  SpecDocument document;
};

}

TEST_F(Publisher, ShowsWhatTheUserMaySee)
{
  const ZELISpecObject_var item = document.Make("TestItem"), between = document.Make("TestResult"), inner = document.Make("TestItem");
  ZELIDescendants_var(item)->Append(between);
  ZELIDescendants_var(between)->Append(inner);
  AddParameter(item, "Length");
  AddParameter(item, "Hidden")->SetAccess(0);
  AddParameter(inner, "Width");
  EXPECT_EQ(Published(item, 0), "Length ");
  // The deep visit goes through TestResult to the inner item. Hidden stays out because its access
  // is 0.
  EXPECT_EQ(Published(item, 1), "Length Width ");
}

TEST_F(Publisher, KeepsACommentAndAddresses)
{
  const ZELIAllowUserInfo_var info = document.Make("TestItem");
  ZELUnicodeString text;
  EXPECT_EQ(info->GetComment(text), S_OK);
  EXPECT_EQ(text, "");
  info->SetComment("Edge is visible");
  info->GetComment(text);
  EXPECT_EQ(text, "Edge is visible");

  info->SetURL("drawings/a.pdf", "Drawing");
  info->SetURL("orders/7", "Order");
  info->SetURL("drawings/a.pdf", "First drawing");         // the address keeps its place
  EXPECT_EQ(info->GetNameOfURL(1, text), S_OK);
  EXPECT_EQ(text, "First drawing");
  // The entry goes as a whole: once removed by its name it is not found by its address either.
  EXPECT_EQ(info->RemoveURLByName("First drawing"), S_OK);
  EXPECT_TRUE(FAILED(info->RemoveURL("drawings/a.pdf")));
  ZELListValZELUnicodeString addresses;
  info->GetURLs(addresses);
  EXPECT_EQ(addresses, ZELListValZELUnicodeString{"orders/7"});
}
