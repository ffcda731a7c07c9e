/*
 * Looks up the type named by each dictionary entry in three catalogues and fails with the
 * interface and the type when none has it.
 */
#include "document/ZELSpecCatalogue.h"
#include "object-modeler/ZELFillDictionary.h"
#include <gtest/gtest.h>
#include <set>

// A line for a type that no catalogue has would never answer.
TEST(Registrations, NameTypesThatExist)
{
  // These types are accepted without a lookup, as are names that begin with Test.
  const std::set<ZELUnicodeString> otherObjects{"ZELSpecObject", "ZELFeatCont", "ZELNull", "ZELJovStampFactory"};
  for (const auto& [lateType, interface] : ZELFillDictionary::Entries()) {
    bool exists = otherObjects.contains(lateType) || lateType.starts_with("Test");
    for (const char* const catalogue : {"ZELSmNewCatalogueStartUps", "ZELJovCatalogueStartUps", "ZELJovCatalogueExtensions"})
      exists = exists || ZELSpecCatalogue::Get(catalogue)->Find(lateType);
    EXPECT_TRUE(exists) << interface << " on " << lateType;
  }
}
