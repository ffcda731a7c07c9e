/*
 * Writes, reads, unsets and connects attributes of objects made from one start-up, and watches
 * which writes are refused and which put an object out of date. A test usually brings an object up
 * to date, does one thing to it and then asks for its state, because a flag that was already down
 * would prove nothing. Values are reached through keys, lists also through a place. Links and
 * connections make one object depend on another, and those that would close a loop are refused.
 */
#include "support/SpecDocument.h"
#include <functional>
#include <gtest/gtest.h>

namespace {

class Attribute : public testing::Test
{
protected:
  SpecDocument document;
  // The order of these members matters: they are made in it and so become TestItem.1, TestItem.2
  // and TestItem.3, the names that the expected messages contain.
  ZELSpecObject_var item = document.MakeUpToDate("TestItem");
  ZELSpecObject_var one = document.MakeUpToDate("TestItem"), two = document.MakeUpToDate("TestItem");
};

}

TEST_F(Attribute, EachKindStartsUnvaluedAndKeepsWhatIsWritten)
{
  using Object = ZELSpecObject&;
  // The name is both the key of the attribute and the label in a failure report. Except for the
  // link, write stores the very value that an unvalued attribute reads as, so that "written" and
  // "unvalued" must be told apart by IsValuated; change stores a different one.
  struct Case
  {
    const char* name;
    std::function<HRESULT(Object)> write, change;
    std::function<bool(Object)> isEmpty, isWritten;
  };
  const Case cases[] = {
    {"Integer", [](Object o) { return o.SetInteger(Key("Integer"), 0); }, [](Object o) { return o.SetInteger(Key("Integer"), 7); },
     [](Object o) { return o.GetInteger(Key("Integer")) == 0; }, [](Object o) { return o.GetInteger(Key("Integer")) == 7; }},
    {"Double", [](Object o) { return o.SetDouble(Key("Double"), 0); }, [](Object o) { return o.SetDouble(Key("Double"), 0.1); },
     [](Object o) { return o.GetDouble(Key("Double")) == 0; }, [](Object o) { return o.GetDouble(Key("Double")) == 0.1; }},
    {"Boolean", [](Object o) { return o.SetBoolean(Key("Boolean"), false); }, [](Object o) { return o.SetBoolean(Key("Boolean"), true); },
     [](Object o) { return !o.GetBoolean(Key("Boolean")); }, [](Object o) { return o.GetBoolean(Key("Boolean")); }},
    {"String", [](Object o) { return o.SetString(Key("String"), ""); }, [](Object o) { return o.SetString(Key("String"), "é"); },
     [](Object o) { return o.GetString(Key("String")).empty(); }, [](Object o) { return o.GetString(Key("String")) == "é"; }},
    {"Link", [&](Object o) { return o.SetSpecObject(Key("Link"), one); }, [&](Object o) { return o.SetSpecObject(Key("Link"), two); },
     [](Object o) { return !o.GetSpecObject(Key("Link")); }, [&](Object o) { return o.GetSpecObject(Key("Link")) == two; }},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    BringUpToDate(item);
    EXPECT_FALSE(item->IsValuated(Key(each.name)));
    // Reading an unvalued attribute is no failure: it gives 0, false, an empty string or null.
    EXPECT_TRUE(each.isEmpty(*item));

    EXPECT_EQ(each.write(*item), S_OK);                    // 0, false and empty are values too
    EXPECT_TRUE(item->IsValuated(Key(each.name)));
    EXPECT_FALSE(item->IsUpToDate());
    // Without this the item would still be out of date from the first write, and the equal write
    // could not be judged.
    BringUpToDate(item);
    EXPECT_EQ(each.write(*item), S_OK);
    EXPECT_TRUE(item->IsUpToDate());                       // an equal value is no change
    EXPECT_EQ(each.change(*item), S_OK);
    EXPECT_TRUE(each.isWritten(*item));
    EXPECT_FALSE(item->IsUpToDate());

    BringUpToDate(item);
    // Unsetting is a change as well, and the attribute reads as unvalued again afterwards.
    EXPECT_EQ(item->Unset(Key(each.name)), S_OK);
    EXPECT_FALSE(item->IsValuated(Key(each.name)));
    EXPECT_FALSE(item->IsUpToDate());
  }
}

TEST_F(Attribute, ListKeepsItsPlaces)
{
  ZELISpecAttrKey* const key = Key("ListLink");
  // Without a place, a write to a list appends, so the list becomes one, two, one. Places count
  // from 1; reading at 0 or past the end gives null.
  item->SetSpecObject(key, one);
  item->SetSpecObject(key, two);
  item->SetSpecObject(key, one);
  EXPECT_EQ(item->GetListSize(key), 3);
  EXPECT_EQ(item->GetSpecObject(key, 2), two);
  EXPECT_FALSE(item->GetSpecObject(key, 0));
  EXPECT_FALSE(item->GetSpecObject(key, 4));

  // Null empties the place but does not close it up: one, null, one.
  EXPECT_EQ(item->SetSpecObject(key, nullptr, 2), S_OK);
  EXPECT_EQ(item->GetListSize(key), 3);
  // A write reaches existing places only, so place 4 of 3 is refused instead of making the list
  // longer.
  EXPECT_EQ(Reason(item->SetSpecObject(key, two, 4)), "TestItem.1 has no place 4 in \"ListLink\", which holds 3 values.");
  EXPECT_EQ(item->RemoveValue(key, one), S_OK);            // the first of the two
  // The removal before this one took the first entry and closed the gap, leaving null, one. A
  // value that is not in the list still counts as success.
  EXPECT_EQ(item->RemoveValue(key, two), S_OK);            // not there
  EXPECT_EQ(item->GetListSize(key), 2);
  EXPECT_FALSE(item->GetSpecObject(key, 1));
  EXPECT_EQ(item->GetSpecObject(key, 2), one);
  EXPECT_EQ(item->RemoveValue(key, 2), S_OK);
  EXPECT_EQ(item->GetListSize(key), 1);
}

TEST_F(Attribute, RefusesWhatItDoesNotHold)
{
  // Kinds are not converted, not even an integer for a double, and the refused write leaves the
  // attribute unvalued.
  EXPECT_EQ(Reason(item->SetInteger(Key("Double"), 1)), "TestItem.1 has no attribute \"Double\" for such a value.");
  EXPECT_FALSE(item->IsValuated(Key("Double")));
  EXPECT_TRUE(FAILED(item->SetInteger(nullptr, 1)));
  EXPECT_EQ(item->GetAttrKey("Later"), nullptr);
  EXPECT_EQ(item->AddAttribute("Later", ZELAttrKind::Integer), S_OK);
  EXPECT_EQ(item->SetInteger(item->GetAttrKey("Later"), 1), S_OK);
  // Adding a name that exists already succeeds but changes nothing, even with another kind: the
  // value 1 can still be read as an integer. The added attribute belongs to this object alone, not
  // to others of its start-up.
  EXPECT_EQ(item->AddAttribute("Later", ZELAttrKind::String), S_OK);
  EXPECT_EQ(item->GetInteger(Key("Later")), 1);
  EXPECT_EQ(one->GetAttrKey("Later"), nullptr);
}

TEST_F(Attribute, ConnectedReadsTheOther)
{
  item->SetInteger(Key("ListInteger"), 3);
  EXPECT_EQ(one->Connect(Key("ListInteger"), item, Key("ListInteger")), S_OK);
  EXPECT_EQ(two->Connect(Key("ListInteger"), one, Key("ListInteger")), S_OK);
  // The value is read through two connections, from two over one to item.
  EXPECT_EQ(two->GetInteger(Key("ListInteger"), 1), 3);
  BringUpToDate(two);
  item->SetInteger(Key("ListInteger"), 4, 1);
  EXPECT_EQ(two->GetInteger(Key("ListInteger"), 1), 4);
  EXPECT_FALSE(two->IsUpToDate());
  // The write returns S_OK, yet the connection stays and still decides what is read: the size is
  // 1, the size of item's list, and not 2.
  EXPECT_EQ(two->SetInteger(Key("ListInteger"), 5), S_OK);
  EXPECT_EQ(two->GetListSize(Key("ListInteger")), 1);

  EXPECT_TRUE(FAILED(item->Connect(Key("ListInteger"), two, Key("ListInteger"))));             // would read itself
  EXPECT_EQ(item->GetInteger(Key("ListInteger"), 1), 4);

  ZELISpecObject_var other;
  ZELISpecAttrKey* otherKey = nullptr;
  // The answer is the next object in the chain, not item at its end.
  two->GetConnection(Key("ListInteger"), other, otherKey);
  EXPECT_EQ(other, one);
  EXPECT_EQ(otherKey, Key("ListInteger"));
  // Connecting to null cuts the connection. The value that was read through it is not kept as a
  // copy.
  EXPECT_EQ(two->Connect(Key("ListInteger"), nullptr, nullptr), S_OK);
  EXPECT_FALSE(two->IsValuated(Key("ListInteger")));
}

TEST_F(Attribute, CannotHoldWhatDependsOnItsOwner)
{
  // one is made from item and two from one, here through a list. A link from item to two would
  // close the loop over two steps.
  one->SetSpecObject(Key("Link"), item);
  two->SetSpecObject(Key("ListLink"), one);
  EXPECT_EQ(Reason(item->SetSpecObject(Key("Link"), two)), "TestItem.1 cannot use TestItem.3.\nTestItem.3 is itself made from TestItem.1.");
  EXPECT_FALSE(item->IsValuated(Key("Link")));
  EXPECT_TRUE(FAILED(item->SetSpecObject(Key("Link"), item)));
  EXPECT_EQ(item->SetSpecObject(Key("Remark"), two), S_OK);            // neither does it depend on a remark
  // If the remark counted, item would now depend on two and through it on one, and this link would
  // be refused.
  EXPECT_EQ(one->SetSpecObject(Key("SecondLink"), item), S_OK);
}

TEST_F(Attribute, ActivityIsAChildAndAnInput)
{
  EXPECT_FALSE(item->GetActivityParameter());
  EXPECT_EQ(item->SetActivityParameter(one), S_OK);
  EXPECT_EQ(item->GetActivityParameter(), one);
  // Setting the activity parameter also hangs it under the item, and a change of it puts the item
  // out of date like any input.
  EXPECT_EQ(one->GetFather(), item);
  BringUpToDate(item);
  one->SetToBeUpdated();
  EXPECT_FALSE(item->IsUpToDate());
}
