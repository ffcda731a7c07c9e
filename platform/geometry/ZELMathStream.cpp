/*
 * Keeps values in one string of bytes, each as a one-character type mark followed by its contents,
 * and reads them back in the order they were written. Writing goes through Put, reading through
 * Get, which moves the position on but not past End(), the end of the innermost open block. The
 * stack of blocks holds starts while writing and ends while reading, so the two must not be mixed.
 * ZELHVTStream stores a geometric object as its tag and asks its factory for the object on
 * reading.
 */
#include "geometry/ZELMathStream.h"
#include "geometry/ZELGeoFactory.h"
#include <array>
#include <bit>
#include <cstring>

// Put and Get copy numbers as they lie in memory, so the other byte order would read the same data
// as different numbers.
static_assert(std::endian::native == std::endian::little, "the stored form is little-endian");

void ZELMathStream::Put(Type type, const void* value, std::size_t size)
{
  data += static_cast<char>(type);
  data.append(static_cast<const char*>(value), size);
}

bool ZELMathStream::Get(Type type, void* value, std::size_t size)
{
  // At the end of the block the first test already holds, so data[position] is not looked at. The
  // difference is unsigned and relies on the position not passing End().
  if (End() - position < size + 1 || data[position] != static_cast<char>(type)) {
    failed = true;
    position = End();                                      // what follows cannot be trusted
    return false;
  }
  std::memcpy(value, data.data() + position + 1, size);
  position += size + 1;
  return true;
}

void ZELMathStream::OpenWriteStreamHeader(short version, const char*)
{
  const BlockHeader header{.version = version, .size = 0};
  Put(Type::Block, &header, sizeof header);
  blocks.push_back(data.size());
}

void ZELMathStream::CloseWriteStreamHeader()
{
  if (blocks.empty()) return;
  const std::uint64_t size = data.size() - blocks.back();
  // The size is the last member of the header and so lies just before the contents; until now it
  // was 0. For a first block with one double the contents start at 17 (1 + 16), the data is 26
  // long, and the size 9 goes to offset 9.
  std::memcpy(data.data() + blocks.back() - sizeof size, &size, sizeof size);
  blocks.pop_back();
}

short ZELMathStream::OpenReadStreamHeader(short, const char*)
{
  // Another value here is no failure: the position stays, and that value can still be read.
  if (IsAtEnd() || data[position] != static_cast<char>(Type::Block)) return 0;
  BlockHeader header;
  if (!Get(Type::Block, &header, sizeof header)) return 0;
  // A block that claims more than is left is cut to its enclosing block. It is open all the same
  // and must be closed.
  if (header.size > End() - position) {
    failed = true;
    header.size = End() - position;
  }
  blocks.push_back(position + header.size);
  return header.version;
}

void ZELMathStream::CloseReadStreamHeader()
{
  if (blocks.empty()) return;
  // After a failed Get the position already stands here, so reading goes on behind the block while
  // HasFailed stays true.
  position = blocks.back();
  blocks.pop_back();
}

void ZELMathStream::WriteShort(short value, const char*) { Put(Type::Short, &value, sizeof value); }
void ZELMathStream::WriteUShort(unsigned short value, const char*) { Put(Type::UShort, &value, sizeof value); }
void ZELMathStream::WriteLong(long value, const char*) { Put(Type::Long, &value, sizeof value); }
void ZELMathStream::WriteULong(unsigned long value, const char*) { Put(Type::ULong, &value, sizeof value); }
void ZELMathStream::WriteDouble(double value, const char*) { Put(Type::Double, &value, sizeof value); }
void ZELMathStream::WriteBoolean(bool value, const char*) { Put(Type::Boolean, &value, sizeof value); }

void ZELMathStream::WriteString(std::string_view text, const char*)
{
  const std::uint64_t size = text.size();
  // The length carries the mark and the characters follow bare: "abc" takes 1 + 8 + 3 = 12 bytes.
  Put(Type::String, &size, sizeof size);
  data += text;
}

void ZELMathStream::WritePoint(const ZELMathPoint& point, const char*)
{
  const std::array values{point.x, point.y, point.z};
  Put(Type::Point, &values, sizeof values);
}

void ZELMathStream::WriteVector(const ZELMathVector& vector, const char*)
{
  const std::array values{vector.x, vector.y, vector.z};
  Put(Type::Vector, &values, sizeof values);
}

void ZELMathStream::WriteTransformation(const ZELMathTransformation& transformation, const char*)
{
  const ZELMath3x3Matrix matrix = transformation.GetMatrix();
  const ZELMathVector vector = transformation.GetVector();
  const std::array values{matrix(1, 1), matrix(1, 2), matrix(1, 3), matrix(2, 1), matrix(2, 2), matrix(2, 3),
                          matrix(3, 1), matrix(3, 2), matrix(3, 3), vector.x, vector.y, vector.z};
  Put(Type::Transformation, &values, sizeof values);
}

void ZELMathStream::ReadShort(short& value, const char*) { Get(Type::Short, &value, sizeof value); }
void ZELMathStream::ReadUShort(unsigned short& value, const char*) { Get(Type::UShort, &value, sizeof value); }
void ZELMathStream::ReadLong(long& value, const char*) { Get(Type::Long, &value, sizeof value); }
void ZELMathStream::ReadULong(unsigned long& value, const char*) { Get(Type::ULong, &value, sizeof value); }
void ZELMathStream::ReadDouble(double& value, const char*) { Get(Type::Double, &value, sizeof value); }

void ZELMathStream::ReadBoolean(bool& value, const char*)
{
  // Read as a char, since a bool must not hold a byte other than 0 or 1.
  char stored = 0;
  if (Get(Type::Boolean, &stored, sizeof stored)) value = stored != 0;
}

void ZELMathStream::ReadString(ZELUnicodeString& text, const char*)
{
  std::uint64_t size = 0;
  if (!Get(Type::String, &size, sizeof size)) return;
  // Compared with what is left, not added to the position, so a huge size cannot overflow.
  if (size > End() - position) {
    failed = true;
    position = End();
    return;
  }
  text = data.substr(position, size);
  position += size;
}

void ZELMathStream::ReadPoint(ZELMathPoint& point, const char*)
{
  std::array<double, 3> values;
  if (Get(Type::Point, &values, sizeof values)) point = {values[0], values[1], values[2]};
}

void ZELMathStream::ReadVector(ZELMathVector& vector, const char*)
{
  std::array<double, 3> values;
  if (Get(Type::Vector, &values, sizeof values)) vector = {values[0], values[1], values[2]};
}

void ZELMathStream::ReadTransformation(ZELMathTransformation& transformation, const char*)
{
  std::array<double, 12> v;
  if (!Get(Type::Transformation, &v, sizeof v)) return;
  transformation.SetMatrix({v[0], v[1], v[2], v[3], v[4], v[5], v[6], v[7], v[8]});
  transformation.SetVector({v[9], v[10], v[11]});
}

ZELHVTStream::ZELHVTStream(ZELIn<ZELGeoFactory> owner) : factory(owner.Get()) {}

ZELHVTStream::ZELHVTStream(ZELIn<ZELGeoFactory> owner, std::string stored) : ZELMathStream(std::move(stored)), factory(owner.Get()) {}

ZELIContainer_var ZELHVTStream::GetContainer() const
{
  return factory;
}

void ZELHVTStream::StreamGeometry(ZELIn<ZELGeometry> object, const char* label)
{
  WriteULong(object ? object->GetPersistentTag() : 0, label);
}

ZELGeometry* ZELHVTStream::UnStreamGeometry(const char* label)
{
  unsigned long tag = 0;
  ReadULong(tag, label);
  // After a failed read the tag is still 0, the value stored for a null object.
  return factory ? factory->GetObjectFromTag(tag).Get() : nullptr;
}
