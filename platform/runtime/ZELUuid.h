#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string_view>

// 128-bit identifier, known at compile time: read from its text form or made from a name.
class ZELUuid
{
public:
  constexpr ZELUuid() = default;

  // "9948C2DC-0411-4A3F-9F1E-2F6A7D3C5B10", in any letter case; other characters than digits are passed over.
  static constexpr ZELUuid FromText(std::string_view text)
  {
    ZELUuid id;
    for (const char character : text) {
      const int digit = Digit(character);
      if (digit < 0) continue;
      id.high = id.high << 4 | id.low >> 60;
      id.low = id.low << 4 | static_cast<std::uint64_t>(digit);
    }
    return id;
  }

  static constexpr ZELUuid FromName(std::string_view name)
  {
    ZELUuid id;
    id.high = Hash(name, 0xcbf29ce484222325u);
    id.low = Hash(name, 0x9e3779b97f4a7c15u);
    return id;
  }

  constexpr bool operator==(const ZELUuid&) const = default;

  std::uint64_t high = 0;
  std::uint64_t low = 0;

private:
  static constexpr int Digit(char character)
  {
    if (character >= '0' && character <= '9') return character - '0';
    if (character >= 'a' && character <= 'f') return character - 'a' + 10;
    if (character >= 'A' && character <= 'F') return character - 'A' + 10;
    return -1;
  }

  // FNV-1a with a start value of its own for each half.
  static constexpr std::uint64_t Hash(std::string_view name, std::uint64_t start)
  {
    std::uint64_t hash = start;
    for (const char character : name) {
      hash ^= static_cast<unsigned char>(character);
      hash *= 0x100000001b3u;
    }
    return hash;
  }
};

template <> struct std::hash<ZELUuid>
{
  std::size_t operator()(const ZELUuid& id) const noexcept { return static_cast<std::size_t>(id.high ^ id.low); }
};
