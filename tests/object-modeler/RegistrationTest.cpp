/*
 * Loads a library of test implementations and checks which one answers when an object's handle is
 * converted to an interface handle, and how long it lives. The fixture loads the library and
 * declares the late types before the tests make objects by type name. The counter behind Next
 * tells a shared implementation from a fresh one: it goes on in the first case and restarts at 1
 * in the second. The last tests cover refused libraries and calls on empty handles.
 */
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELFillDictionary.h"
#include "object-modeler/ZELOMModule.h"
#include "object-modeler/ZELObject.h"
#include "support/TestShapes.h"
#include <gtest/gtest.h>

namespace {

class Registration : public testing::Test
{
protected:
  // Runs once for the suite. TestSquare and TestCircle get TestRoot as their base, which the test
  // of inheritance relies on.
  static void SetUpTestSuite()
  {
    ZELUnicodeString message;
    ASSERT_TRUE(ZELOMModule::Load("ZELTestShapes", message)) << message;
    ZELFillDictionary::DeclareLateType("TestSquare", {"TestRoot"});
    ZELFillDictionary::DeclareLateType("TestCircle", {"TestRoot"});
  }
};

}

TEST_F(Registration, DirectMakesANewImplementationEachTime)
{
  const auto square = ZELMake<ZELObject>("TestSquare");
  const ZELTestArea_var first = square;
  const ZELTestArea_var second = square;
  EXPECT_NE(first.Get(), second.Get());
  EXPECT_EQ(first, second);                                // both mean the square
  EXPECT_EQ(first->GetArea(), 1);
  EXPECT_STREQ(first->IsA(), "DirectArea");
}

TEST_F(Registration, ChainedSharesOneWhileItIsHeld)
{
  const auto square = ZELMake<ZELObject>("TestSquare");
  {
    const ZELTestShape_var shape = square;
    const ZELTestName_var name = square;
    EXPECT_EQ(shape->Next(), 1);
    // 2 proves that the handle made from name reached the implementation that shape already
    // counted on.
    EXPECT_EQ(ZELTestShape_var(name)->Next(), 2);
  }
  EXPECT_EQ(ZELTestShape_var(square)->Next(), 1);          // a new one
}

TEST_F(Registration, KeptLivesAsLongAsItsObject)
{
  ZELHandle<ZELObject> circle = ZELMake<ZELObject>("TestCircle");
  // This handle dies at the end of the statement, yet the next one counts on to 2, because the
  // circle keeps the implementation.
  EXPECT_EQ(ZELTestShape_var(circle)->Next(), 1);
  EXPECT_EQ(ZELTestShape_var(circle)->Next(), 2);
  ZELTestShape_var shape = circle;
  circle = nullptr;                                        // the handle on the interface holds the circle
  EXPECT_EQ(shape->Next(), 3);
  EXPECT_TRUE(ZELTestArea_var(shape));
}

TEST_F(Registration, DerivedTypeHidesItsBase)
{
  EXPECT_TRUE(ZELTestName_var(ZELMake<ZELObject>("TestCircle")));          // from the common base
  EXPECT_FALSE(ZELTestName_var(ZELMake<ZELObject>("TestRoot")));           // the class does not serve it
  EXPECT_STREQ(ZELTestName_var(ZELMake<ZELObject>("TestSquare"))->IsA(), "ChainedShape");
  EXPECT_FALSE(ZELTestArea_var(ZELMake<ZELObject>("TestUnknown")));
}

TEST_F(Registration, CreatesByClassName)
{
  const ZELTestShape_var shape = ZELFillDictionary::Create("NamedShape");
  ASSERT_TRUE(shape);
  EXPECT_EQ(shape->Next(), 7);
  EXPECT_FALSE(ZELFillDictionary::Create("NobodysShape"));
}

TEST_F(Registration, TableStandsBetweenNullSlots)
{
  const ZELOMModuleInfo& info = ZELOMModule::Find("ZELTestShapes")->Info();
  // One null slot comes before seven entries; end points at the closing null slot, so it may be
  // read here.
  EXPECT_EQ(info.end - info.begin, 1 + 7);
  EXPECT_EQ(*info.begin, nullptr);
  EXPECT_EQ(*info.end, nullptr);
}

TEST(Library, SaysWhyItCannotBeLoaded)
{
  const std::pair<const char*, const char*> cases[] = {
    {"ZELNobodysLibrary", "libZELNobodysLibrary.so"},
    {"../ZELTestShapes", "is no library name"},
    {"ZELTestTwice", "SecondName cannot answer ZELTestName on \"TestTwice\": FirstName does already.\n"
                     "Movable is registered with differing late types, first on \"TestOne\", then on \"TestTwo\"."},
  };
  for (const auto& [name, reason] : cases) {
    ZELUnicodeString message;
    EXPECT_FALSE(ZELOMModule::Load(name, message));
    EXPECT_NE(message.find(reason), std::string::npos) << message;
  }
  // The refused load still leaves the first of the two rival classes answering.
  EXPECT_STREQ(ZELTestName_var(ZELMake<ZELObject>("TestTwice"))->IsA(), "FirstName");
}

TEST(Handle, CallOnNothingNamesTheInterface)
{
  const auto expectNamed = [](const auto& nothing) {
    try {
      nothing->GetArea();
      FAIL();
    }
    catch (const ZELError_var& error) {
      EXPECT_EQ(error->GetNLSMessage(), "The object does not answer the interface ZELTestArea, or there is none.");
    }
  };
  expectNamed(ZELTestArea_var());
  expectNamed(ZELIn<ZELTestArea>());
}
