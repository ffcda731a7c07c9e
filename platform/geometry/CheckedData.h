#pragma once
#include <iosfwd>
#include <string>

// Data in a file or a longer stream, with its length and a check value.
void WriteChecked(std::ostream&, const std::string& data);

// Throws an error that says what is wrong when these are not exactly the written bytes.
std::string ReadChecked(std::istream&);

// That error, for data that does not hold what it should.
[[noreturn]] void ThrowDamagedGeometry();
