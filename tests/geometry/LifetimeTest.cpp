/*
 * Checks how long geometry lives in a factory and how attributes travel with it. Remove only gives
 * an object up; Purge then deletes what no handle, body or attribute link holds any more. The
 * tests therefore drop their holds one at a time, purge, and look objects up by tag, because a tag
 * does not keep its object alive. The attribute tests cover replacing, copying and following a
 * journal.
 */
#include "geometry/NoteAttribute.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "object-modeler/ZELError.h"
#include "support/Plate.h"
#include <gtest/gtest.h>

namespace {

int CountObjects(ZELGeoFactory& factory)
{
  ZELListValZELBaseUnknown_var members;
  factory.ListMembers(ZELGeometry::ClassName(), members);
  return members.Size();
}

ZELCell_var FirstCell(const ZELBody_var& body, int dimension)
{
  const ZELListPtrZELCell cells = CellsOf(body, dimension);
  return ZELCell_var(cells[1]);
}

}

TEST(Lifetime, RemovedCellsAreReadableUntilThePurge)
{
  ZELGeoFactory factory;
  ZELBody_var body = factory.CreateBody(Plate{.thickness = 2});
  // A plain pointer on purpose does not hold the edge: it is valid only until the purge below. Its
  // tag can be asked for after that.
  ZELCell* const edge = FirstCell(body, 1).Get();
  const unsigned long tag = edge->GetPersistentTag();

  factory.Remove(body);
  factory.Remove(body);
  factory.Remove(nullptr);
  // The handle has to go before the purge, or it would keep the body and its cells.
  body = nullptr;
  EXPECT_EQ(ZELEdge_var(edge)->GetLength(), 2);
  EXPECT_EQ(factory.GetObjectFromTag(tag), ZELGeometry_var(edge));

  factory.Purge();
  EXPECT_FALSE(factory.GetObjectFromTag(tag));
  EXPECT_EQ(CountObjects(factory), 0);
  // Tags are not given out again, so an old tag cannot lead to a newer object.
  EXPECT_GT(factory.CreateBody()->GetPersistentTag(), tag);
}

TEST(Lifetime, WhatAnotherBodyHoldsStays)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.thickness = 2}), result = factory.CreateBody();
  const ZELFace_var face = FirstCell(plate, 2);
  const unsigned long surface = face->GetSurface()->GetPersistentTag();
  result->AddDomain(plate->GetDomain(1));
  // A body made from the shape of a known face gets that same face, not a second one. So the face
  // has three bodies, and stays until the last of them is gone.
  const ZELBody_var skin = factory.CreateBody(face->GetShape());

  factory.Remove(plate);
  factory.Purge();
  EXPECT_TRUE(face->IsIn(result));
  factory.Remove(result);
  factory.Purge();
  EXPECT_TRUE(face->IsIn(skin));
  EXPECT_EQ(FirstCell(skin, 2), face);
  EXPECT_EQ(face->GetSurface()->GetPersistentTag(), surface);
}

TEST(Lifetime, HandlesAndLinksKeepObjects)
{
  ZELGeoFactory factory;
  ZELBody_var plate = factory.CreateBody(Plate{.thickness = 2});
  const ZELBody_var marked = factory.CreateBody();
  ZELCell_var held = FirstCell(plate, 2);
  // Only the tag of the edge is kept here. The handle from FirstCell ends with this statement and
  // cannot distort the count below.
  const unsigned long linked = FirstCell(plate, 1)->GetPersistentTag(), heldTag = held->GetPersistentTag();

  NoteAttribute* const note = NoteAttribute::Create("beside");
  note->AddLink(factory.GetObjectFromTag(linked));
  note->AddLink(marked);                                   // its own object: no reason to live on
  marked->PutAttribute(note);
  factory.Remove(plate);
  plate = nullptr;
  factory.Purge();
  EXPECT_EQ(CountObjects(factory), 1 + 9);                 // the marked body; the face with its edges, one of them linked, and vertices

  // With the handle gone the face goes too, but its linked edge stays until the attribute with the
  // link is removed.
  held = nullptr;
  factory.Purge();
  EXPECT_FALSE(factory.GetObjectFromTag(heldTag));
  EXPECT_TRUE(factory.GetObjectFromTag(linked));
  marked->RemoveAttribute(NoteAttribute::_UAID);
  factory.Purge();
  EXPECT_FALSE(factory.GetObjectFromTag(linked));
}

TEST(Lifetime, ObjectsOutliveTheirFactory)
{
  ZELBody_var body;
  {
    ZELGeoFactory factory;
    body = factory.CreateBody(Plate{.thickness = 2});
  }
  EXPECT_FALSE(body->GetFactory());
  EXPECT_NEAR(ZELMeasure(body).volume, 100 * 60 * 2, 1e-6);
}

TEST(Lifetime, RefusedShapesLeaveNothing)
{
  ZELGeoFactory factory;
  gp_Trsf move;
  move.SetTranslation({0, 0, 5});
  const TopoDS_Shape moved = TopoDS_Shape(Plate{.thickness = 2}).Moved(move);
  EXPECT_THROW(factory.CreateBody(moved), ZELError_var);   // the same edges would be in two places
  // Cells entered before the refusal must be gone after a purge. An empty shape, in contrast, is
  // accepted and gives a body without domains.
  factory.Purge();
  EXPECT_EQ(CountObjects(factory), 0);
  EXPECT_EQ(factory.CreateBody(TopoDS_Shape())->GetNumberOfDomains(), 0);
}

TEST(Attribute, OneOfEachKindIsCopiedWithItsData)
{
  ZELGeoFactory factory;
  const ZELBody_var first = factory.CreateBody(), second = factory.CreateBody();
  EXPECT_EQ(NoteAttribute::On(first), "");
  first->PutAttribute(NoteAttribute::Create("old"));
  first->PutAttribute(NoteAttribute::Create("new"));
  // The second note has replaced the first, so "new" is copied. The copy is independent: removing
  // the note from its source does not touch it.
  second->CopyAttributes(*first);
  first->RemoveAttribute(NoteAttribute::_UAID);
  EXPECT_EQ(NoteAttribute::On(first), "");
  EXPECT_EQ(NoteAttribute::On(second), "new");

  ZELHVTAttrId other;
  EXPECT_EQ(other.SecureInit("Other", "TESTNOTE", ZELHVTStreamAttribute::_UAID, 1, nullptr), E_FAIL);
  EXPECT_FALSE(ZELHVTAttribute::CreateAttribute(other));
}

TEST(Attribute, FollowsChangesButNotCreations)
{
  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody(Plate{.thickness = 2});
  ZELListPtrZELGeometry faces;
  ZELListPtrZELCell cells = CellsOf(body, 2);
  faces.Append(cells);

  ZELHVTJournalList journal;
  journal.Report(ZELHVTJournalItem::Subdivision, {faces[1]}, {faces[2], faces[3]});
  journal.ReportCreation({faces[1]}, {faces[4]});
  journal.Report(ZELHVTJournalItem::Modification, {faces[3]}, {faces[5]});
  faces[1]->PutAttribute(NoteAttribute::Create("skin"));
  faces[2]->PutAttribute(NoteAttribute::Create("own"));
  // The note of face 1 passes to its parts 2 and 3, and on to 5, which replaces 3. Face 2 keeps
  // its own note, face 4 gets none because it was created, not changed, and the replaced face 3
  // ends without one. Face 6 is in no report.
  ZELHVTAttribute::Follow(NoteAttribute::_UAID, journal);

  std::string notes;
  for (ZELGeometry* const face : faces) notes += NoteAttribute::On(ZELGeometry_var(face)) + '/';
  EXPECT_EQ(notes, "skin/own///skin//");
}
