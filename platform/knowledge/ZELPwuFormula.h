#pragma once
#include "runtime/ZELExport.h"
#include "runtime/ZELUnicodeString.h"
#include <optional>
#include <string_view>
#include <vector>

// Computes a formula text.
//
//   sum     = product { ("+" | "-") product }
//   product = factor { ("*" | "/") factor }
//   factor  = "-" factor | "(" sum ")" | number [unit] | name | name "(" sum { "," sum } ")"
//
// Lengths are metres and angles radians, which are plain numbers. Names are PI, a1 to an for the arguments in their order, or an
// argument's own name. Units (mm cm m in ft deg rad) stand right behind the number; the functions are abs sin cos tan min max.
class ZEL_EXPORT ZELPwuFormula
{
public:
  struct Quantity
  {
    double value;
    int lengthPower;                                       // 1 is a length, 2 an area, 0 a plain number
  };
  struct Argument
  {
    ZELUnicodeString name;
    std::optional<Quantity> quantity;                      // a text has none
  };

  // Fails with the place and the reason: lengths are not added to numbers, names must be known, the result must be finite.
  static bool Evaluate(std::string_view text, const std::vector<Argument>&, Quantity& result, ZELUnicodeString& message);

  // The position from 1 of the argument that is the whole text, which may then hold any kind of value; else 0.
  static int FindOnlyArgument(std::string_view text, const std::vector<ZELUnicodeString>& names);

  static bool Mentions(std::string_view text, std::string_view name);
};
