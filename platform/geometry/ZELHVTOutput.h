/*
 * Passes each value on to a standard stream that the caller must keep alive.
 */
#pragma once
#include <ostream>

// Where diagnostic dumps are written.
class ZELHVTOutput
{
public:
  explicit ZELHVTOutput(std::ostream& target) : stream(target) {}

  template <class T> ZELHVTOutput& operator<<(const T& value)
  {
    stream << value;
    return *this;
  }

private:
  std::ostream& stream;
};
