#pragma once
#include "object-modeler/ZELIContainer.h"
#include "runtime/ZELUnicodeString.h"
#include <cstdint>
#include <string_view>
#include <vector>

class ZELMathPoint;
class ZELMathTransformation;
class ZELMathVector;
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELGeometry)

// A sequence of values, written or read. Labels are not stored.
//
// Each value carries its type. A reader that meets another type, or the end of its block, leaves this and all further variables of
// the block as they are, and the stream has failed.
class ZEL_EXPORT ZELMathStream
{
public:
  ZELMathStream() = default;                               // to write
  explicit ZELMathStream(std::string stored) : data(std::move(stored)) {}      // to read
  virtual ~ZELMathStream() = default;

  const std::string& GetData() const { return data; }
  bool HasFailed() const { return failed; }
  void SetFailed() { failed = true; }
  bool IsAtEnd() const { return position == End(); }       // of the block that is read

  // The container that the streamed objects live in; null when there is none.
  virtual ZELIContainer_var GetContainer() const { return nullptr; }

  // A block: what its reader leaves unread is passed over. Opening for reading gives its version; 0 when there is none, and then
  // nothing is read or to be closed.
  void OpenWriteStreamHeader(short version, const char* label = "");
  void CloseWriteStreamHeader();
  short OpenReadStreamHeader(short version = 1, const char* label = "");
  void CloseReadStreamHeader();

  void WriteShort(short, const char* label = "");
  void WriteUShort(unsigned short, const char* label = "");
  void WriteLong(long, const char* label = "");
  void WriteULong(unsigned long, const char* label = "");
  void WriteDouble(double, const char* label = "");
  void WriteBoolean(bool, const char* label = "");
  void WriteString(std::string_view, const char* label = "");
  void WritePoint(const ZELMathPoint&, const char* label = "");
  void WriteVector(const ZELMathVector&, const char* label = "");
  void WriteTransformation(const ZELMathTransformation&, const char* label = "");

  void ReadShort(short&, const char* label = "");
  void ReadUShort(unsigned short&, const char* label = "");
  void ReadLong(long&, const char* label = "");
  void ReadULong(unsigned long&, const char* label = "");
  void ReadDouble(double&, const char* label = "");
  void ReadBoolean(bool&, const char* label = "");
  void ReadString(ZELUnicodeString&, const char* label = "");
  void ReadPoint(ZELMathPoint&, const char* label = "");
  void ReadVector(ZELMathVector&, const char* label = "");
  void ReadTransformation(ZELMathTransformation&, const char* label = "");

private:
  enum class Type : char { Block = 'B', Short = 's', UShort = 'S', Long = 'l', ULong = 'L', Double = 'd', Boolean = 'b',
                           String = 't', Point = 'p', Vector = 'v', Transformation = 'T' };

  struct BlockHeader
  {
    std::int64_t version;
    std::uint64_t size;
  };

  void Put(Type, const void* value, std::size_t size);
  bool Get(Type, void* value, std::size_t size);
  std::size_t End() const { return blocks.empty() ? data.size() : blocks.back(); }

  std::string data;
  std::size_t position = 0;
  std::vector<std::size_t> blocks;                         // written: where they start; read: where they end
  bool failed = false;
};

// A stream whose geometric objects live in a factory; they are stored by their tags.
class ZEL_EXPORT ZELHVTStream : public ZELMathStream
{
public:
  explicit ZELHVTStream(ZELIn<ZELGeoFactory>);
  ZELHVTStream(ZELIn<ZELGeoFactory>, std::string stored);

  const ZELGeoFactory_var& GetFactory() const { return factory; }
  ZELIContainer_var GetContainer() const override;

  void StreamGeometry(ZELIn<ZELGeometry>, const char* label = "");
  ZELGeometry* UnStreamGeometry(const char* label = "");   // null when none was given or it is gone

private:
  ZELGeoFactory_var factory;
};
