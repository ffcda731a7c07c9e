/*
 * Loads catalogues of start-ups, the patterns from which objects are made, and makes objects from
 * them. Faulty texts go through LoadCatalogue, which must refuse them with the file and line of
 * the fault and leave nothing behind. The delivered catalogues are fetched by name, and their
 * start-ups are looked up, counted for attributes and turned into features. Calls that fail leave
 * a message, which Reason gives back as text.
 */
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecCatalogue.h"
#include "support/SpecDocument.h"
#include <gtest/gtest.h>

TEST(Catalogue, RefusesAFileWholeAndSaysWhere)
{
  const std::pair<const char*, const char*> cases[] = {
    {"startup BadA\n  Width lenght in", "Bad.feat, line 2: \"lenght\" is unknown."},
    {"# Comment\n\nfeature BadA", "Bad.feat, line 3: \"feature\" is unknown."},
    {"startup BadA\n  Width double in owned", "Bad.feat, line 2: \"owned\" is unknown."},
    {"startup BadA\n  Width list", "Bad.feat, line 2: the kind of the list's values is missing."},
    {"startup BadA\n  Width double # in", "Bad.feat, line 2: the direction of the attribute is missing."},
    {"startup BadA\n  Width double in\n  Width double in", "Bad.feat, line 3: the start-up has an attribute \"Width\" already."},
    {"startup BadA\nstartup BadB : BadA BadC", "Bad.feat, line 2: there is no start-up \"BadC\" before this one."},
    {"startup BadA\nstartup BadA", "Bad.feat, line 2: there is a start-up \"BadA\" already."},
    {"enum BadA One\n  Width double in", "Bad.feat, line 2: the attribute \"Width\" belongs to no start-up."},
    {"enum BadA", "Bad.feat, line 1: the first value is missing."},
  };
  // Each text is loaded under the same name and most define BadA, so something left over from a
  // refused one could turn up in a later message.
  for (const auto& [text, message] : cases) EXPECT_EQ(Reason(LoadCatalogue("Bad", text)), message);
  EXPECT_EQ(ZELSpecCatalogue::Get("Bad"), nullptr);
  // Get gives no result code, just null, so E_FAIL stands in for one to obtain the message that
  // the lookup above has left. The two lines belong together.
  EXPECT_EQ(Reason(E_FAIL), "Bad.feat: no such file.");
  EXPECT_EQ(LoadCatalogue("Bad", "startup BadA\n  Width double in"), S_OK);   // nothing was left of the others
}

// Features and their keys rely on these start-ups, with at least so many attributes, the inherited ones included.
TEST(Catalogue, HoldsEveryStartUpWithItsAttributes)
{
  // The number is a lower bound: a start-up may gain attributes without a change here, but fails
  // when it falls below. 0 asks no more than that the start-up exists.
  struct Delivered
  {
    const char* catalogue;
    std::vector<std::pair<std::string, int>> startUps;
  };
  const Delivered platform{"ZELSmNewCatalogueStartUps", {
    {"MechanicalPart", 0}, {"MechanicalTool", 0}, {"MfREDGE", 1}, {"MfRSUR", 1}, {"MfRVERTEX", 1}, {"MfWireREDGE", 1}, {"ShePart", 15},
    {"SHM_NewGenTool", 0}, {"SHM_NewRelay", 0}, {"SHM_NewRoot", 5}, {"SHM_NewGenerative", 5}, {"SHM_TopoStorage", 0},
    {"SHM_ExtensionFD", 2}, {"SHM_ExtensionFP", 2}, {"SHM_Result", 0}, {"ZELGSMPlane", 0}, {"ZELJov_NewWallOnEdge_Nom_STUP", 0},
    {"ZELJov_Root", 5}, {"ZELJov_WallOnEdge_ExtFP_Nom_STUP", 0}, {"ZELJovProtectedArea", 6}, {"ZELJovRemoveFace", 6}, {"ZELJovStamp", 8},
    {"ZELJovUnfoldStamp", 6}, {"ZELKel_JoggleParameters", 0}, {"ZELMfDatum", 0}, {"ZELMfSet", 0}, {"ZELPwuParm", 0}, {"ZELPwuRelation", 0},
    {"ZELPwuDesignTable", 0}, {"ZELSheetMetalRootParameters", 0}, {"ZELSHMOrderProcess", 5}, {"ZELSketch", 0}, {"ZELSketchElement", 0},
    {"ZELSmParametersFeatureForTool", 0}}};
  const Delivered features{"ZELJovCatalogueStartUps", {
    {"NewWallOnEdge_ClearanceType_Enum", 0}, {"NewWallOnEdge_UpToVertexMode_Enum", 0}, {"NewWallOnEdge_WOEExtrapolation_Enum", 0},
    {"NewWallOnEdge_WOEHeightCotationType_Enum", 0}, {"NewWallOnEdge_WOEType_Enum", 0}, {"ZELJov_Bend", 18}, {"ZELJov_BendExtremity", 3},
    {"ZELJov_BendingParameters", 5}, {"ZELJov_BendSurf", 9}, {"ZELJov_CanonicalBendSurf", 9}, {"ZELJov_ConicalBendSurf", 12},
    {"ZELJov_CylindricalBendSurf", 10}, {"ZELJov_Extrude", 15}, {"ZELJov_Extrusion", 28}, {"ZELJov_HolePropertiesParameters", 1},
    {"ZELJov_NewWallOnEdge", 40}, {"ZELJov_OffsetBendSurf", 10}, {"ZELJov_PredefinedFlange", 6}, {"ZELJov_RolledWall", 17},
    {"ZELJov_StampingParameters", 10}, {"ZELJov_UnfoldRemoveFaces", 6}, {"ZELJov_Wall", 12}, {"ZELJov_WallOnEdge", 21},
    {"ZELJovClosedCorner", 6}, {"ZELJovJog", 8}, {"ZELJovMultiCornerRelief", 6}}};
  // These names are put together from a feature and a view, as "ZELJov_Bend_" and "ExtFD" give
  // "ZELJov_Bend_ExtFD".
  Delivered extensions{"ZELJovCatalogueExtensions", {}};
  for (const char* feature : {"ZELJov_Bend_", "ZELJov_BendExtremity_", "ZELJov_NewWallOnEdge_", "ZELJov_Wall_", "ZELJov_WallOnEdge_"})
    for (const char* view : {"ExtFD", "ExtFP"}) extensions.startUps.emplace_back(feature + std::string(view), 3);
  // The last three have no underscore before the view, so the result is "ZELJovJogExtFD". A new
  // entry needs the underscore in its own text if its start-up has one.
  for (const char* feature : {"ZELJov_Extrude_", "ZELJov_Extrusion_", "ZELJov_PredefinedFlange_", "ZELJov_RolledWall_",
                              "ZELJov_UnfoldRemoveFaces_", "ZELJovClosedCorner", "ZELJovJog", "ZELJovMultiCornerRelief"})
    for (const char* view : {"ExtFD", "ExtFP"}) extensions.startUps.emplace_back(feature + std::string(view), 2);

  for (const Delivered& each : {platform, features, extensions}) {
    const ZELSpecCatalogue* const catalogue = ZELSpecCatalogue::Get(each.catalogue);
    // A missing catalogue or start-up ends the test, since the pointer is used right afterwards; a
    // wrong count lets the others be checked too.
    ASSERT_TRUE(catalogue) << Reason(E_FAIL);
    for (const auto& [name, count] : each.startUps) {
      const ZELISpecAttrAccess_var startUp = catalogue->Find(name);
      ASSERT_TRUE(startUp) << name;
      ZELListPtrZELISpecAttrKey keys;
      startUp->ListAttrKeys(keys);
      EXPECT_GE(keys.Size(), count) << name;
    }
  }
}

TEST(Catalogue, MakesAFeatureWithItsExtension)
{
  const SpecDocument document;
  // The path names the start-up first and the catalogue after the @. A start-up that does not
  // exist gives a null handle, as the last check of this test shows.
  const auto make = [&](const char* path, const ZELISpecObject_var& extended = {}) -> ZELSpecObject_var {
    return ZELSpecCatalogue::Instanciate(ZELSpecCatalogue::FindByPath(path), document.container, extended);
  };
  const ZELSpecObject_var wall = make("`ZELJov_Wall`@`ZELJovCatalogueStartUps.feat`");
  // An extension is made with the feature that it extends, and the checks below find that feature
  // both through GetExtendedFeature and in the extension's own attribute.
  const ZELSpecObject_var folded = make("`ZELJov_Wall_ExtFD`@`ZELJovCatalogueExtensions.feat`", wall);
  // The name is formed from the start-up's without "ZELJov_", with a number after it.
  EXPECT_EQ(ZELSpecNameOf(wall), "Wall.1");
  // A feature also counts as being of the types that its start-up is derived from, not just of its
  // own.
  EXPECT_TRUE(wall->IsOfLateType("SHM_NewRoot"));
  EXPECT_TRUE(wall->IsOfLateType("ZELSpecObject"));
  EXPECT_EQ(folded->GetExtendedFeature(), wall);
  EXPECT_EQ(folded->GetSpecObject(Key("WallExtFD_SpecIN")), wall);
  // The key set must hand out the same key as a lookup by the attribute's name, or features using
  // one would miss values stored with the other.
  EXPECT_EQ(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_WallWall_Profile(wall), Key("Wall_Profile"));

  ZELListValZELUnicodeString values;
  // An enumeration is found like any start-up and gives its values through an interface of its
  // own.
  ZELIEnumere_var(ZELSpecCatalogue::Get("ZELJovCatalogueStartUps")->Find("NewWallOnEdge_WOEType_Enum"))->GetValues(values);
  EXPECT_EQ(values.Locate("NewWallOnEdge_WOEType_SketchBased"), 2);
  EXPECT_FALSE(make("`ZELJov_Wal`@`ZELJovCatalogueStartUps`"));
}
