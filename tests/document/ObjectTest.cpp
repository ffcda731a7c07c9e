/*
 * Follows objects through their life in a document: made, named, hung under each other, listed,
 * and removed. Removal is the centre of it: it takes children along, empties the links of other
 * objects and puts those that depended on the removed one out of date, while handles to it can
 * still be used. Two small classes help, one that logs the calls it receives and one that carries
 * a ready body. The tests hold the document themselves, since objects lose their container when it
 * goes.
 */
#include "document/ZELIBuild.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecExtensions.h"
#include "geometry/ZELGeoFactory.h"
#include "support/SpecDocument.h"
#include <BRepPrimAPI_MakeBox.hxx>
#include <gtest/gtest.h>

namespace {

// Writes down what is asked of it.
class Watched : public ZELSpecObject
{
public:
  Watched(const SpecDocument& document, std::string& text) :
    ZELSpecObject(document.container, document.Make("TestItem")), log(text) {}

protected:
  // The number of children at this moment shows whether the object is told before or after its
  // children are gone.
  void OnRemoved() override { log += name + std::to_string(GetChildCount()) + " "; }
  void OnChildrenChanged() override { log += "changed "; }

private:
  // Just a reference, so the string must outlive the object and with it the document.
  std::string& log;
};

class Plate : public ZELSpecObject, public virtual ZELIGeometricalElement
{
public:
  Plate(const SpecDocument& document, const ZELBody_var& shape) :
    ZELSpecObject(document.container, document.Make("TestItem")), body(shape) {}
  // This is where the geometry listed for the object comes from; a plain TestItem lists none.
  ZELBody_var GetBodyResult() override { return body; }

private:
  const ZELBody_var body;
};

}

TEST(Object, RemovalLeavesNullsAndPutsItsUsersOutOfDate)
{
  const SpecDocument document;
  const auto removed = document.Make("TestItem"), single = document.Make("TestItem"), list = document.Make("TestItem"),
             reader = document.Make("TestItem"), remark = document.Make("TestItem");
  removed->SetString(Key("String"), "text");
  single->SetSpecObject(Key("Link"), removed);
  list->SetSpecObject(Key("ListLink"), single);
  list->SetSpecObject(Key("ListLink"), removed);
  reader->Connect(Key("String"), removed, Key("String"));
  remark->SetSpecObject(Key("Remark"), removed);
  // All start up to date, so whatever is out of date below was put there by the removal.
  for (const auto& object : {removed, single, list, reader, remark}) BringUpToDate(object);

  LifeCycleObject_var(removed)->remove(0);
  EXPECT_FALSE(single->IsValuated(Key("Link")));
  // The list keeps its two places, with null in the second, so the places of other values do not
  // shift.
  EXPECT_EQ(list->GetListSize(Key("ListLink")), 2);
  EXPECT_FALSE(list->GetSpecObject(Key("ListLink"), 2));
  EXPECT_FALSE(reader->IsValuated(Key("String")));
  EXPECT_FALSE(remark->IsValuated(Key("Remark")));
  for (const auto& object : {single, list, reader}) EXPECT_FALSE(object->IsUpToDate());
  // A remark is emptied too, but it is no dependency and leaves its owner up to date.
  EXPECT_TRUE(remark->IsUpToDate());

  EXPECT_FALSE(removed->GetFeatContainer());               // the handle is still good
  EXPECT_EQ(removed->GetString(Key("String")), "");
  EXPECT_TRUE(FAILED(removed->SetString(Key("String"), "text")));
  // The object has left the document already; deleting it once more has to return without trouble.
  removed->Delete();
}

TEST(Object, RemovalTakesChildrenWithIt)
{
  std::string log;                                         // is still written to when the document ends
  const SpecDocument document;
  const auto top = ZELMake<Watched>(document, log), father = ZELMake<Watched>(document, log);
  top->Append(father);
  for (const char* name : {"first", "second"}) {
    const auto child = ZELMake<Watched>(document, log);
    child->name = name;
    father->Append(child);
  }
  father->name = "father";
  // The log must hold nothing but what the removal writes.
  log.clear();
  EXPECT_EQ(top->RemoveChild(father), S_OK);
  // The father is told first, while it still has both children, and then the children from last to
  // first. "changed" appears once, from top: the father does not report the loss of its own
  // children.
  EXPECT_EQ(log, "father2 second0 first0 changed ");       // the last is told to the father that stays
  EXPECT_EQ(top->GetChildCount(), 0);
}

TEST(Object, ChildrenKeepTheirOrder)
{
  const SpecDocument document;
  const auto top = document.Make("TestItem"), one = document.Make("TestItem"), two = document.Make("TestItem"),
             three = document.Make("TestFeature");
  top->Append(one);
  top->Append(two);
  one->Append(three);
  // Writes the order of all descendants as digits. An object comes before its own children and
  // these before its next sibling, so one with three under it, followed by two, gives "132".
  const auto order = [&] {
    ZELListValZELISpecObject_var all;
    top->GetAllChildren(ZELISpecObject::ClassName(), all);
    std::string text;
    for (const ZELISpecObject_var& object : all) text += object == one ? "1" : object == two ? "2" : "3";
    return text;
  };
  EXPECT_EQ(order(), "132");
  // With null as the one to follow, the child goes to the front.
  EXPECT_EQ(top->InsertChild(two, nullptr), S_OK);
  EXPECT_EQ(order(), "213");
  EXPECT_EQ(top->InsertChild(three, two), S_OK);           // moves it
  // three now stands behind two and under top, no longer under one.
  EXPECT_EQ(order(), "231");
  EXPECT_EQ(one->GetChildCount(), 0);
  EXPECT_EQ(Reason(three->Append(top)), "TestItem.1 cannot come under TestFeature.1, which belongs to it.");
  // Remove merely takes the object from its father; it stays in the container, whereas RemoveChild
  // above removes it altogether.
  EXPECT_EQ(top->Remove(three), S_OK);
  EXPECT_FALSE(three->GetFather());
  EXPECT_TRUE(three->GetFeatContainer());
}

TEST(Object, HasTheNameThatItWasGiven)
{
  const SpecDocument document;
  document.Make("TestItem");
  const auto second = document.Make("TestItem");
  EXPECT_EQ(ZELMfGetDiezele(second), 2);
  EXPECT_EQ(ZELSpecNameOf(second), "TestItem.2");
  // An alias replaces the whole name, number included.
  ZELIAlias_var(second)->SetAlias("Left wall");
  EXPECT_EQ(ZELSpecNameOf(second), "Left wall");
}

TEST(Object, DocumentListsAndRemovesItsObjects)
{
  SpecDocument document;
  const auto top = document.Make("TestItem"), child = document.Make("TestItem");
  top->Append(child);
  ZELListValZELBaseUnknown_var members;
  document.container->ListMembers(LifeCycleObject::ClassName(), members);
  EXPECT_EQ(members, (ZELListValZELBaseUnknown_var{top, child}));
  // Giving up the container ends it, though the two handles still hold the objects. They must then
  // answer with null for their container and father.
  document.container = nullptr;
  EXPECT_FALSE(child->GetFeatContainer());
  EXPECT_FALSE(child->GetFather());
}

TEST(Object, ListsTheGeometryOfItsResult)
{
  const SpecDocument document;
  const auto factory = ZELMake<ZELGeoFactory>();
  const TopoDS_Shape box = BRepPrimAPI_MakeBox(100, 60, 2).Solid();
  const auto plate = ZELMake<Plate>(document, factory->CreateBody(box));
  const auto count = [](ZELSpecObject& object, const char* className) {
    // ListGeometry returns a new list that the caller has to delete, hence the unique_ptr.
    return std::unique_ptr<ZELListPtrZELGeometry>(object.ListGeometry(className))->Size();
  };
  EXPECT_EQ(count(*plate, "ZELBody"), 1);
  // A box has 6 faces, 12 edges and 8 vertices, so 6 means the faces, without edges, vertices or
  // the body.
  EXPECT_EQ(count(*plate, "ZELGeometry"), 6);
  EXPECT_EQ(count(*document.Make("TestItem"), "ZELGeometry"), 0);
}

TEST(Object, CanBeOneOfAVeryLongChain)
{
  const SpecDocument document;
  const auto first = document.MakeUpToDate("TestItem");
  ZELSpecObject_var last = first;
  // Each of the 10000 objects is both child and user of the one before. Marking, searching for
  // loops and deleting all have to run down the whole chain, where one nested call per object
  // could use up the stack.
  for (int count = 1; count < 10000; ++count) {
    const auto next = document.Make("TestItem");
    last->Append(next);
    next->SetSpecObject(Key("Link"), last);
    last = next;
  }
  BringUpToDate(last);
  first->SetInteger(Key("Integer"), 7);
  EXPECT_FALSE(last->IsUpToDate());
  EXPECT_TRUE(FAILED(first->SetSpecObject(Key("Link"), last)));
  first->Delete();
  EXPECT_FALSE(last->GetFeatContainer());
}

TEST(Object, ShowsAUserFeatureWhatComesFromOutside)
{
  const SpecDocument document;
  const auto component = document.Make("TestItem"), sketch = document.Make("TestItem"), plane = document.Make("TestItem");
  component->Append(sketch);
  // The sketch is both a child of the component and used by it, so it has to be copied along. The
  // plane is used by the sketch but belongs to neither, so it is reported as a parent outside.
  component->SetSpecObject(Key("Link"), sketch);
  sketch->SetSpecObject(Key("ListLink"), plane);
  ZELListValZELISpecObject_var components{component}, *duplicates = nullptr, *parents = nullptr;
  ZELListValZELBaseUnknown_var* extra = nullptr;
  ZELMmrUdfExternalViewAdapter().GetDuplicateComponentsAndExtParent(&components, duplicates, parents, 0, 0, extra);
  EXPECT_EQ(*duplicates, ZELListValZELISpecObject_var{sketch});
  EXPECT_EQ(*parents, ZELListValZELISpecObject_var{plane});
  // The call allocates both lists and leaves them to the caller.
  delete duplicates;
  delete parents;
}
