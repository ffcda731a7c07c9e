/*
 * Records sweep operators to a file and runs them again from it in a factory of their own. A
 * recorder writes down the operators that run while it lives, and Replay picks one by its
 * position, counted from 1; if that fails, it gives nothing and message holds the reason.
 */
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTRecorder.h"
#include "support/Plate.h"
#include "support/RecordedSweep.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

class RecorderTest : public testing::Test
{
protected:
  ~RecorderTest() override { std::filesystem::remove(path); }

  void Sweep(double length)
  {
    const ZELSoftwareConfiguration_var configuration = ZELMake<ZELSoftwareConfiguration>();
    configuration->Add({ZELUuid::FromName("sweep"), 7});
    const ZELBody_var profile = factory->CreateBody(SquareHole(0, 0, 10));
    RecordedSweep(factory, ZELTopData(configuration), profile, length).Run();
  }

  std::unique_ptr<ZELTopOperator> Replay(int position)
  {
    return std::unique_ptr<ZELTopOperator>(ZELHVTRecorder::Replay(path, position, replayed, message));
  }

  ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>(), replayed;
  // The path holds the process number, so tests in processes side by side do not remove each
  // other's file.
  ZELUnicodeString message, path = testing::TempDir() + "operators." + std::to_string(getpid());
};

TEST_F(RecorderTest, RecordedOperatorRunsAgainInANewFactory)
{
  {
    const ZELHVTRecorder recorder(path);
    Sweep(5);
    Sweep(8);
  }
  Sweep(9);                                                // nobody records any more

  const auto sweep = Replay(2);
  ASSERT_TRUE(sweep) << message;
  EXPECT_TRUE(sweep->IsReplayMode());
  EXPECT_NE(replayed, factory);
  EXPECT_EQ(sweep->GetInputBodies().Size(), 1);
  EXPECT_EQ(sweep->GetTopData().GetSoftwareConfiguration()->GetLevelFromIID(ZELUuid::FromName("sweep")), 7);
  EXPECT_EQ(sweep->Run(), 0);
  // The second record is the sweep of length 8: the square's four sides of 10 give 40 * 8.
  EXPECT_NEAR(ZELMeasure(sweep->GetResult()).area, 40 * 8, 1e-9);

  EXPECT_FALSE(Replay(3));
  EXPECT_EQ(message, path + " has no record number 3.");
}

TEST_F(RecorderTest, DamagedRecordIsRefused)
{
  {
    const ZELHVTRecorder recorder(path);
    Sweep(5);
  }
  const auto size = std::filesystem::file_size(path);
  // The file is cut in place, so the sizes must fall: growing it again would add zero bytes, not
  // the lost data.
  for (const auto kept : {size - 1, size / 2, size / 10}) {
    std::filesystem::resize_file(path, kept);
    EXPECT_FALSE(Replay(1));
    EXPECT_EQ(message, "Record number 1 of " + path + " is damaged.") << kept << " of " << size << " bytes are left";
  }
  // The temporary stream closes the file at the end of the statement, before Replay opens it.
  std::ofstream(path) << "no record";
  EXPECT_FALSE(Replay(1));
  EXPECT_EQ(message, path + " has no record number 1.");
  EXPECT_THROW(ZELHVTRecorder("/no/such/folder/record"), ZELError_var);
}

}
