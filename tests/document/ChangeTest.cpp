/*
 * Changes one object and looks which others go out of date. The change runs from an input to what
 * is made from it, step by step, and also between a maker or generator and what it makes, and
 * through extensions and results to their feature. It stops at links that an object says it does
 * not need, and at an object's own writes while it is being built. GetInputs and the refusal of
 * loops must follow the same dependencies, so several tests check them together.
 */
#include "document/ZELSpecCatalogue.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

namespace {

// An object with an input that it does not need.
class Independent : public ZELSpecObject
{
public:
  explicit Independent(const SpecDocument& document) : ZELSpecObject(document.container, document.Make("TestItem")) {}

protected:
  // Just links to a TestFeature are needless; a TestItem in the same attribute would still be an
  // input.
  bool Needs(const ZELISpecObject_var& linked) const override { return linked->GetLateType() != "TestFeature"; }
};

class Change : public testing::Test
{
protected:
  SpecDocument document;
  ZELSpecObject_var source = document.MakeUpToDate("TestItem"), user = document.MakeUpToDate("TestItem"),
                    last = document.MakeUpToDate("TestItem");

  // last uses user, and user uses source. Setting the links puts objects out of date, so all three
  // are brought up to date at the end, inputs first.
  void Chain()
  {
    user->SetSpecObject(Key("Link"), source);
    last->SetSpecObject(Key("Link"), user);
    for (const auto& object : {source, user, last}) BringUpToDate(object);
  }
};

}

TEST_F(Change, ReachesEverythingThatDependsOnIt)
{
  Chain();
  source->SetInteger(Key("Integer"), 1);
  EXPECT_FALSE(last->IsUpToDate());

  BringUpToDate(last);                                     // alone: what it is made from is still out of date
  // user is out of date already when this change arrives. The mark must not stop there, or last
  // would wrongly stay up to date.
  source->SetInteger(Key("Integer"), 2);
  EXPECT_FALSE(last->IsUpToDate());
}

TEST_F(Change, OfTheMakerReachesWhatItMakes)
{
  source->SetInteger(Key("Integer"), 1);
  // Through this attribute source is the maker of user. It is out of date itself at this moment,
  // which passes to user at once.
  source->SetSpecObject(Key("Made"), user);
  EXPECT_FALSE(user->IsUpToDate());
  BringUpToDate(user);
  // Bringing what is made up to date does not do the same for its maker.
  EXPECT_FALSE(source->IsUpToDate());
  source->SetInteger(Key("Integer"), 2);
  EXPECT_FALSE(user->IsUpToDate());
}

TEST_F(Change, ByTheObjectItselfWhileItIsBuiltMarksNobody)
{
  Chain();
  {
    // As long as this object lives, source counts as being built, and its own writes mark nobody.
    const ZELSpecUpdate update(source);
    EXPECT_TRUE(source->IsInUpdate());
    source->SetInteger(Key("Integer"), 1);
    EXPECT_TRUE(last->IsUpToDate());
    {
      // The innermost build is the one that writes. To user, source is a foreign object, so this
      // write is a change like any other and reaches last.
      const ZELSpecUpdate inner(user);
      source->SetInteger(Key("Integer"), 2);               // another one writes
    }
    EXPECT_FALSE(last->IsUpToDate());
  }
  // The end of the scope leaves source up to date, even after the write from inside the other
  // build.
  EXPECT_TRUE(source->IsUpToDate());
  EXPECT_FALSE(source->IsInUpdate());
}

TEST_F(Change, PassesFromAFeatureThroughItsResult)
{
  const auto feature = document.Make("TestFeature"), extension = document.Make("TestExtension", feature);
  const auto result = document.Make("TestResult");
  // The result hangs under the extension, yet its node is the extended feature. The path to be
  // checked is source, extension, feature, result, last.
  extension->Append(result);
  EXPECT_EQ(extension->GetSpecObject(Key("Shown")), feature);
  EXPECT_EQ(result->GetNode(), feature);
  last->SetSpecObject(Key("Link"), result);
  extension->SetSpecObject(Key("Link"), source);
  BringUpToDate(feature);
  BringUpToDate(last);
  EXPECT_TRUE(extension->IsUpToDate());

  source->SetInteger(Key("Integer"), 1);
  EXPECT_FALSE(feature->IsUpToDate());
  EXPECT_FALSE(last->IsUpToDate());

  ZELListValZELISpecObject_var inputs;
  // GetInputs appends to the list, so both calls fill one: source comes from the feature by way of
  // its extension, and the feature from last, in place of the result that last links to.
  feature->GetInputs(inputs);
  last->GetInputs(inputs);
  EXPECT_EQ(inputs, (ZELListValZELISpecObject_var{source, feature}));
  // last depends on the feature through the result, and the result belongs to the feature, so
  // either link would close a loop.
  EXPECT_TRUE(FAILED(feature->SetSpecObject(Key("Link"), last)));
  EXPECT_TRUE(FAILED(feature->SetSpecObject(Key("Link"), result)));
  extension->SetInputResult(Key("Link"), last);            // a tool may do so
  EXPECT_EQ(extension->GetSpecObject(Key("Link")), last);
}

TEST_F(Change, PassesFromAGeneratedFeatureToItsGenerator)
{
  const ZELISpecObject_var startUp = ZELSpecCatalogue::Get("ZELSmNewCatalogueStartUps.feat")->Find("SHM_NewGenTool");
  const ZELSpecObject_var tool = ZELSpecCatalogue::Instanciate(startUp, document.container);
  // The tool stands between, but the generator of user is source, the father of the tool.
  source->Append(tool);
  tool->Append(user);
  tool->Append(last);
  EXPECT_EQ(user->GetGenerator(), source);
  BringUpToDate(source);
  user->SetInteger(Key("Integer"), 1);
  EXPECT_FALSE(source->IsUpToDate());
  BringUpToDate(source);
  // Losing a generated feature is a change for the generator just as a write to one is.
  last->Delete();
  EXPECT_FALSE(source->IsUpToDate());
}

TEST_F(Change, DoesNotPassThroughALinkThatIsNotNeeded)
{
  const auto independent = ZELMake<Independent>(document);
  const auto needless = document.Make("TestFeature");
  independent->SetSpecObject(Key("Link"), needless);
  BringUpToDate(independent);
  needless->SetInteger(Key("Integer"), 1);
  EXPECT_TRUE(independent->IsUpToDate());
  ZELListValZELISpecObject_var inputs;
  independent->GetInputs(inputs);
  EXPECT_EQ(inputs.Size(), 0);
  // As the first link is no dependency, the link in the other direction closes no loop and is
  // accepted.
  EXPECT_EQ(needless->SetSpecObject(Key("Link"), independent), S_OK);
}

// So an object can follow its owner and yet be built before it.
TEST_F(Change, PassesThroughAConnectionFromTheValue)
{
  const auto owner = user, owned = last;
  owner->SetSpecObject(Key("Link"), source);
  EXPECT_EQ(owned->Connect(Key("Link"), owner, Key("Link")), S_OK);
  // owner now uses owned while owned reads its link from owner. This is no loop, because owned
  // depends on the value it reads, source, and not on owner, as its inputs show.
  EXPECT_EQ(owner->SetSpecObject(Key("SecondLink"), owned), S_OK);
  ZELListValZELISpecObject_var inputs;
  owned->GetInputs(inputs);
  EXPECT_EQ(inputs, ZELListValZELISpecObject_var{source});

  BringUpToDate(owned);
  source->SetInteger(Key("Integer"), 1);
  EXPECT_FALSE(owned->IsUpToDate());
}
