/*
 * Checks what the module offers once it is loaded: its table of entries, the factory that names
 * its library, and the integer that marks a side on a geometry. The integer is an attribute of the
 * geometry and is copied with it, but in fewer bits than it has in memory.
 */
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELIHVTStreamFactory.h"
#include "object-modeler/ZELFillDictionary.h"
#include "object-modeler/ZELOMModule.h"
#include "object-modeler/ZELObject.h"
#include <gtest/gtest.h>

TEST(StartUp, AnnouncesTheTableBetweenNullSlots)
{
  const ZELOMModule* const module = ZELOMModule::Find("ZELJovDFeature");
  ASSERT_TRUE(module);
  // The first slot is null, so a difference above 1 means at least one real entry.
  ASSERT_GT(module->Info().end - module->Info().begin, 1);
  EXPECT_EQ(*module->Info().begin, nullptr);
  EXPECT_EQ(std::count(module->Info().begin + 1, module->Info().end, nullptr), 0);
  // The end is itself a null slot, so it may be read here.
  EXPECT_EQ(*module->Info().end, nullptr);
}

TEST(StartUp, StreamFactoryNamesTheLibrary)
{
  const ZELIHVTStreamFactory_var factory = ZELFillDictionary::Create("ZELJovStreamFactory");
  ASSERT_TRUE(factory);
  char *first = nullptr, *second = nullptr;
  EXPECT_EQ(factory->GetLibraryName(nullptr, first), first);
  factory->GetLibraryName(nullptr, second);
  EXPECT_STREQ(first, "ZELJovDFeature");
  EXPECT_NE(first, second);                                // each caller has its own
  // The names are allocated for the caller, who frees them as arrays.
  delete[] first;
  delete[] second;
}

TEST(KeepSide, TravelsWithTheGeometryIn16Bits)
{
  ZELGeoFactory factory;
  const ZELGeometry_var point = factory.CreateCartesianPoint({1, 2, 3});
  ZELJov_KeepSideUtilities side(point);
  int value = 7;
  EXPECT_EQ(side.GetIntegerAttribute(value), E_FAIL);
  // A failing read sets the value to 0 and does not leave the 7.
  EXPECT_EQ(value, 0);

  // The copy keeps the lowest 16 bits as a signed number: 70000 - 65536 = 4464, while -1 survives.
  for (const auto& [given, kept] : {std::pair{-1, -1}, {70000, 4464}}) {
    EXPECT_EQ(side.CreateIntegerAttribute(given), S_OK);
    EXPECT_EQ(side.GetIntegerAttribute(value), S_OK);
    EXPECT_EQ(value, given);

    const ZELGeometry_var copy = factory.CreateCartesianPoint({});
    copy->CopyAttributes(*point.Get());                    // as it is saved and read
    EXPECT_EQ(ZELJov_KeepSideUtilities(copy).GetIntegerAttribute(value), S_OK);
    EXPECT_EQ(value, kept);
  }
  // Without a geometry there is nothing to carry the attribute.
  EXPECT_EQ(ZELJov_KeepSideUtilities().CreateIntegerAttribute(1), E_FAIL);
}

TEST(KeepSide, NamesItsDomain)
{
  const ZELIHVTDomainBinder_var binder = ZELMake<ZELObject>("ZELJOVKEEPSIDE");
  ASSERT_TRUE(binder);
  EXPECT_STREQ(binder->GetDomainName(), "ZELJOVKEEPSIDE");
}
