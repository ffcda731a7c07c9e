#pragma once
#include <algorithm>
#include <numbers>
#include <string_view>

// What a value measures. Programs and formulas use metres and radians, everything else millimetres and degrees.
enum class ZELPwuMeasure { Plain, Length, Angle };

// Millimetres in a metre, degrees in a radian.
constexpr double ZELPwuStoredSize(ZELPwuMeasure measure)
{
  return measure == ZELPwuMeasure::Length ? 1000 : measure == ZELPwuMeasure::Angle ? 180 / std::numbers::pi : 1;
}

// A unit that people may write in formulas and headers of tables.
struct ZELPwuUnit
{
  std::string_view name;
  ZELPwuMeasure measure;
  double size;                                             // in millimetres or degrees

  static constexpr const ZELPwuUnit* Find(std::string_view name);      // null when there is none of the name
};

inline constexpr ZELPwuUnit kZELPwuUnits[] = {
  {"mm", ZELPwuMeasure::Length, 1}, {"cm", ZELPwuMeasure::Length, 10}, {"m", ZELPwuMeasure::Length, 1000},
  {"in", ZELPwuMeasure::Length, 25.4}, {"ft", ZELPwuMeasure::Length, 304.8},
  {"deg", ZELPwuMeasure::Angle, 1}, {"rad", ZELPwuMeasure::Angle, 180 / std::numbers::pi},
};

constexpr const ZELPwuUnit* ZELPwuUnit::Find(std::string_view name)
{
  const auto found = std::ranges::find(kZELPwuUnits, name, &ZELPwuUnit::name);
  return found == std::end(kZELPwuUnits) ? nullptr : found;
}
