#pragma once
#include <string>

// Texts are UTF-8 everywhere.
using ZELUnicodeString = std::string;
using ZELString = std::string;
