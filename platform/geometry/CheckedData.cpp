/*
 * Frames a string with a raw 24-byte header of mark, length and check value, and reads it back.
 * Reading tests the mark first, then the length, then the check value, so that each failure gets
 * its own error.
 */
#include "geometry/CheckedData.h"
#include "object-modeler/ZELError.h"
#include <array>
#include <istream>
#include <ostream>

namespace {

struct Header
{
  std::array<char, 8> name = {'Z', 'E', 'L', 'S', 'h', 'a', 'p', 'e'};
  std::uint64_t size = 0, check = 0;
};

std::uint64_t Check(const std::string& data)
{
  return ZELUuid::FromName(data).high;
}

[[noreturn]] void Refuse(const char* reason, std::vector<ZELUnicodeString> parameters = {})
{
  ZELError::Throw(ZELMake<ZELInputError>(reason, "ZELGeometryError", std::move(parameters)));
}

}

void WriteChecked(std::ostream& output, const std::string& data)
{
  const Header header{.size = data.size(), .check = Check(data)};
  output.write(reinterpret_cast<const char*>(&header), sizeof header);
  output << data;
}

std::string ReadChecked(std::istream& input)
{
  Header header;
  input.read(reinterpret_cast<char*>(&header), sizeof header);
  if (!input || header.name != Header().name) Refuse("NotGeometry");

  std::string data;
  char part[65536];
  while (input && data.size() < header.size) {             // a wrong size must not ask for all memory
    // The last read stops at the end of the data, so whatever follows in the stream stays unread:
    // 70000 bytes are read as 65536 and 4464.
    input.read(part, static_cast<std::streamsize>(std::min<std::uint64_t>(sizeof part, header.size - data.size())));
    data.append(part, static_cast<std::size_t>(input.gcount()));
  }
  if (data.size() < header.size) Refuse("CutGeometry", {std::to_string(data.size()), std::to_string(header.size)});
  if (Check(data) != header.check) ThrowDamagedGeometry();
  return data;
}

void ThrowDamagedGeometry()
{
  Refuse("DamagedGeometry");
}
