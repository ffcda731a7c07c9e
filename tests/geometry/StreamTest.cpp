/*
 * Writes a record with nested blocks and reads it back whole, with a wrong type, and cut off at
 * each length. Closing a block leads to its end, however much of it was read, and a read that
 * fails leaves its variable as it was.
 */
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELMathStream.h"
#include <gtest/gtest.h>

namespace {

std::string WriteRecord(const ZELGeoFactory& factory, ZELIn<ZELGeometry> object)
{
  ZELHVTStream stream(const_cast<ZELGeoFactory&>(factory));
  stream.OpenWriteStreamHeader(2);
  stream.WriteShort(-5, "offset");
  stream.WriteString("Wall.1");
  stream.OpenWriteStreamHeader(1);
  stream.WriteDouble(0.5);
  stream.WriteTransformation(ZELMathVector(1, 2, 3));
  stream.CloseWriteStreamHeader();
  stream.WriteBoolean(true);
  stream.StreamGeometry(object);
  stream.StreamGeometry(nullptr);
  stream.CloseWriteStreamHeader();
  // It stands behind the outer block, so it shows whether a reader has left that block at the
  // right place.
  stream.WritePoint({7, 8, 9});
  return stream.GetData();
}

}

TEST(Stream, GivesBackWhatWasWritten)
{
  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody();
  ZELHVTStream stream(factory, WriteRecord(factory, body));

  short offset = 0;
  std::string name;
  double number = 0;
  bool flag = false;
  ZELMathPoint point;
  EXPECT_EQ(stream.OpenReadStreamHeader(), 2);
  stream.ReadShort(offset);
  stream.ReadString(name);
  EXPECT_EQ(stream.OpenReadStreamHeader(), 1);
  stream.ReadDouble(number);
  stream.CloseReadStreamHeader();                          // without the transformation
  stream.ReadBoolean(flag);
  EXPECT_EQ(stream.UnStreamGeometry(), body.Get());
  // The null object was written too and takes its own place in the order.
  EXPECT_EQ(stream.UnStreamGeometry(), nullptr);
  stream.CloseReadStreamHeader();
  stream.ReadPoint(point);
  EXPECT_EQ(std::tuple(offset, name, number, flag, point.z), std::tuple(-5, "Wall.1", 0.5, true, 9));
  EXPECT_TRUE(stream.IsAtEnd());
  EXPECT_FALSE(stream.HasFailed());
}

TEST(Stream, LeavesPresetsWhereTheDataDiffers)
{
  ZELGeoFactory factory;
  ZELHVTStream stream(factory, WriteRecord(factory, nullptr));
  long number = 77;
  short offset = 3;
  ZELMathPoint point;
  stream.OpenReadStreamHeader();
  stream.ReadLong(number);                                 // a short is there
  // The short that stands here is -5, but after the failed read it is not fetched any more, so the
  // preset stays.
  stream.ReadShort(offset);
  EXPECT_EQ(number, 77);
  EXPECT_EQ(offset, 3);
  EXPECT_TRUE(stream.HasFailed());
  stream.CloseReadStreamHeader();
  stream.ReadPoint(point);
  EXPECT_EQ(point.x, 7);
}

TEST(Stream, SurvivesCutData)
{
  ZELGeoFactory factory;
  const std::string whole = WriteRecord(factory, nullptr);
  for (std::size_t size = 0; size < whole.size(); ++size) {
    ZELHVTStream stream(factory, whole.substr(0, size));
    short offset = 0;
    std::string name = "none";
    ZELMathPoint point;
    // Without a header there is no block to close.
    const bool hasBlock = stream.OpenReadStreamHeader() != 0;
    stream.ReadShort(offset);
    stream.ReadString(name);
    if (hasBlock) stream.CloseReadStreamHeader();
    stream.ReadPoint(point);
    // The point comes last in the record, so a cut at whatever length leaves it incomplete.
    EXPECT_TRUE(stream.HasFailed()) << size;
    // A text that is cut off is not handed over in part.
    EXPECT_TRUE(name == "none" || name == "Wall.1");
  }
}
