/*
 * Checks the list's one-based positions, where 0 from Locate means not found, and the error thrown
 * for positions outside it.
 */
#include "object-modeler/ZELError.h"
#include <gtest/gtest.h>

TEST(List, CountsFromOne)
{
  ZELRawCollint list{7, 8, 9, 8, 7};
  EXPECT_EQ(list[1], 7);
  EXPECT_EQ(list.Locate(8), 2);
  EXPECT_EQ(list.Locate(8, 3), 4);
  EXPECT_EQ(list.Locate(5), 0);
  EXPECT_EQ(list.RemoveDuplicates(), 2);
  EXPECT_EQ(list, (ZELRawCollint{7, 8, 9}));
  // 9 stands fourth after the insertion; once it is gone, dropping two positions from the first
  // leaves 8.
  EXPECT_EQ(list.InsertAt(2, 1), 2);
  EXPECT_EQ(list.RemoveValue(9), 4);
  list.RemovePosition(1, 2);
  EXPECT_EQ(list, ZELRawCollint{8});
  EXPECT_EQ(list.Append(list), 2);
}

TEST(List, RefusesPositionsOutside)
{
  const ZELRawCollint list{7};
  for (const int position : {0, 2, -1}) {
    try {
      (void)list[position];
      FAIL() << position;
    }
    catch (const ZELError_var& error) {
      EXPECT_EQ(error->GetNLSMessage(), "There is no position " + std::to_string(position) + " in a list of 1.");
    }
  }
}
