#pragma once
#include "runtime/ZELExport.h"
#include "runtime/ZELUnicodeString.h"
#include <string_view>
#include <vector>

// Texts for users, by catalogue and key. A catalogue is the resource `messages/<catalogue>.txt`: UTF-8, one `key = text` a line,
// # begins a comment line, {1} stands for the first parameter.
class ZEL_EXPORT ZELMsgCatalog
{
public:
  // The default text when the catalogue has no such key. Of a catalogue that is missing or damaged, and without a default text,
  // the answer says so and names the file.
  static ZELUnicodeString BuildMessage(std::string_view catalogue, std::string_view key,
                                       const std::vector<ZELUnicodeString>& parameters = {}, std::string_view defaultText = {});

  // Whether a text is a message, with these first parameters and whatever others.
  static bool IsMessage(const ZELUnicodeString& text, std::string_view catalogue, std::string_view key,
                        std::vector<ZELUnicodeString> parameters);
};

// Numbers as parameters of a message.
ZEL_EXPORT ZELUnicodeString InWords(double);
ZEL_EXPORT std::vector<ZELUnicodeString> InWords(const std::vector<double>&);
