/*
 * Saves a factory, loads it into a new one and compares both, and checks that damaged data is
 * refused with a fitting reason. Describe turns the bodies into text so that two factories can be
 * compared at once; single objects are found again by their persistent tags, which must survive
 * saving.
 */
#include "geometry/NoteAttribute.h"
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELError.h"
#include "support/Plate.h"
#include <gtest/gtest.h>
#include <sstream>

namespace {

std::string Save(const ZELGeoFactory_var& factory)
{
  std::ostringstream output;
  factory->Save(output);
  return output.str();
}

ZELGeoFactory_var Load(const std::string& data)
{
  std::istringstream input(data);
  return ZELGeoFactory::Load(input);
}

// All objects with what a reader would compare: tags, kinds and orientations of cells in every body.
std::string Describe(const ZELGeoFactory_var& factory)
{
  std::ostringstream text;
  ZELListPtrZELBody bodies;
  factory->GetBodies(bodies);
  for (const ZELBody* const body : bodies) {
    text << "body " << body->GetPersistentTag();
    for (int position = 1; position <= body->GetNumberOfDomains(); ++position) {
      text << " domain " << body->GetDomain(position)->GetPersistentTag();
    }
    ZELListPtrZELCell cells;
    body->GetAllCells(cells);
    for (ZELCell* const cell : cells) {
      // If GetOrientation sets nothing, the 2 stays and the tag shows up doubled in the text.
      short orientation = 2;
      body->GetOrientation(cell, orientation);
      text << ' ' << cell->GetPersistentTag() * orientation;
    }
    text << '\n';
  }
  return text.str();
}

// Its identifier is known but nothing can make it, as for a library that is not loaded.
class ForeignNote : public NoteAttribute
{
public:
  // With no function to make it, a loaded factory cannot build this attribute, yet it has to keep
  // its data: the test looks for the identifier after a second saving.
  ForeignNote() { identifier.SecureInit("ForeignNote", "TESTFOREIGN", NoteAttribute::_UAID, 1, nullptr); }
  const ZELHVTAttrId* GetHVTAttrId() const override { return &identifier; }

private:
  ZELHVTAttrId identifier;
};

}

// A sheet, and a skin on one of its faces: they share the face with its edges.
TEST(Save, GivesBackTwoBodiesThatShareEdges)
{
  const auto factory = ZELMake<ZELGeoFactory>();
  // It is made first and removed before saving, so loading must keep the gap in the tags and not
  // number the objects anew.
  const ZELBody_var gone = factory->CreateBody(Plate{});
  const ZELBody_var sheet = factory->CreateBody(Plate{.thickness = 2, .holes = {RoundHole(30, 30, 10)}});
  const ZELListPtrZELCell faces = CellsOf(sheet, 2);
  const ZELBody_var skin = factory->CreateBody(faces[7]->GetShape()), empty = factory->CreateBody();
  skin->GetDomain(1)->InvertOrientation();
  const ZELListPtrZELCell edges = CellsOf(skin, 1);
  const ZELEdge_var edge(edges[1]);

  const unsigned long surface = ZELFace_var(faces[7])->GetSurface()->GetPersistentTag();
  // No body uses this plane, so Describe does not show it and it is looked up by its tag.
  const ZELPlane_var plane = factory->CreatePlane(ZELMathPlane({0, 0, 7}, {0, 1, 0}));
  plane->SetLimits({{-1, -2}, {3, 4}});
  edge->PutAttribute(NoteAttribute::Create("left"));
  sheet->PutAttribute(new ForeignNote);
  factory->Remove(gone);

  const std::string saved = Save(factory);
  const ZELGeoFactory_var loaded = Load(saved);
  const std::string again = Save(loaded);
  EXPECT_EQ(again.size(), saved.size());
  EXPECT_NE(again.find("TESTFOREIGN"), std::string::npos);
  EXPECT_EQ(Describe(loaded), Describe(factory));
  EXPECT_EQ(NoteAttribute::On(loaded->GetObjectFromTag(edge->GetPersistentTag())), "left");
  const ZELPlane_var loadedPlane = loaded->GetObjectFromTag(plane->GetPersistentTag());
  EXPECT_EQ(loadedPlane->GetLimits().GetHigh().v, 4);
  EXPECT_EQ(loadedPlane->GetMathPlane().GetOrigin().z, 7);

  // Purge must not take away what the bodies need, such as the surface under a face.
  loaded->Purge();
  EXPECT_EQ(Describe(loaded), Describe(factory));
  EXPECT_EQ(ZELFace_var(loaded->GetObjectFromTag(faces[7]->GetPersistentTag()))->GetSurface()->GetPersistentTag(), surface);
  EXPECT_FALSE(loaded->GetObjectFromTag(gone->GetPersistentTag()));
  // New tags go on above the loaded ones; otherwise a new object could get the tag of an old one.
  EXPECT_GT(loaded->CreateBody()->GetPersistentTag(), plane->GetPersistentTag());
}

TEST(Save, RefusesDamagedDataWithTheReason)
{
  const auto factory = ZELMake<ZELGeoFactory>();
  factory->CreateBody(Plate{.thickness = 2});
  const std::string whole = Save(factory);
  std::string changed = whole;
  // One flipped bit leaves the beginning and the length as they were, so the content itself has to
  // be checked.
  changed[whole.size() / 2] ^= 1;

  // The message about cut data counts the bytes after the first 24: of data cut to 124 bytes, 100
  // are there.
  const struct
  {
    std::string data;
    std::string reason;
  } cases[] = {
    {"", "The data does not begin as saved geometry does."},
    {"DBRep_DrawableShape, and more of a quite different file", "The data does not begin as saved geometry does."},
    {whole.substr(0, 24 + 100), "The data is cut off: 100 of " + std::to_string(whole.size() - 24) + " bytes are there."},
    {changed, "The data was changed after it was saved."},
  };
  for (const auto& test : cases) {
    try {
      Load(test.data);
      ADD_FAILURE() << test.reason;
    }
    catch (const ZELError_var& error) {
      EXPECT_EQ(error->GetNLSMessage(), "The geometry cannot be read.\n" + test.reason);
    }
  }
}
