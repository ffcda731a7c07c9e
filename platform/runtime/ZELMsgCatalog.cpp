/*
 * Looks up user texts by catalogue and key, fills in their parameters, and recognises a finished
 * text as a given message. A catalogue's file is read at its first use and kept from then on, so
 * later changes to the file are not seen. BuildMessage searches the kept texts; IsMessage builds
 * the message with marks for the unknown parameters and compares the pieces between them.
 */
#include "runtime/ZELMsgCatalog.h"
#include "runtime/ZELResources.h"
#include "runtime/ZELTrace.h"
#include <cmath>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>

namespace {

struct Catalogue
{
  std::map<std::string, std::string, std::less<>> texts;
  std::string fault;                                       // what is wrong with the file; its good lines count all the same
};

std::string_view Trim(std::string_view text)
{
  const auto first = text.find_first_not_of(" \t\r");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

// Only the first fault is kept, and bad lines are skipped. A file that cannot be opened gives a
// catalogue without texts whose fault names the path.
Catalogue Read(const std::string& path)
{
  Catalogue catalogue;
  std::ifstream file(path);
  if (!file) catalogue.fault = path + ": no such file";
  std::string line;
  for (int number = 1; std::getline(file, line); ++number) {
    const std::string_view text = Trim(line);
    if (text.empty() || text.front() == '#') continue;
    const auto equals = text.find('=');
    const std::string_view key = Trim(text.substr(0, equals));
    if (equals == std::string_view::npos || key.empty()) {
      if (catalogue.fault.empty()) catalogue.fault = path + ", line " + std::to_string(number) + ": expected \"key = text\"";
      continue;
    }
    // Only the first '=' divides the line: "a = b = c" gives the key "a" and the text "b = c". A
    // later line with the same key replaces the earlier one.
    catalogue.texts.insert_or_assign(std::string(key), std::string(Trim(text.substr(equals + 1))));
  }
  if (!catalogue.fault.empty()) ZELTrace::Write(catalogue.fault);
  return catalogue;
}

const Catalogue& Get(std::string_view name)
{
  static std::mutex lock;
  // A map does not move its entries when it grows, so the reference answered stays valid after the
  // lock is released.
  static std::map<std::string, Catalogue, std::less<>> catalogues;   // entries stay where they are
  const std::lock_guard guard(lock);
  auto found = catalogues.find(name);
  if (found == catalogues.end())
    found = catalogues.emplace(name, Read(ZELResources::Find("messages/" + std::string(name) + ".txt"))).first;
  return found->second;
}

// One pass, so that a parameter's own text is never taken for a place holder.
std::string FillIn(std::string_view text, const std::vector<std::string>& parameters)
{
  std::string result;
  for (std::size_t at = 0; at < text.size(); ++at) {
    if (text[at] == '{' && at + 2 < text.size() && text[at + 2] == '}') {
      // A character below '0' becomes a huge number here and fails the range check. With two
      // parameters, "{3}" stays in the text as written.
      const auto number = static_cast<std::size_t>(text[at + 1] - '0');
      if (number >= 1 && number <= parameters.size()) {
        result += parameters[number - 1];
        at += 2;
        continue;
      }
    }
    result += text[at];
  }
  return result;
}

}

ZELUnicodeString ZELMsgCatalog::BuildMessage(std::string_view catalogue, std::string_view key,
                                             const std::vector<ZELUnicodeString>& parameters, std::string_view defaultText)
{
  const Catalogue& texts = Get(catalogue);
  if (const auto found = texts.texts.find(key); found != texts.texts.end()) return FillIn(found->second, parameters);
  // When the file was read without fault and only the key is missing, the answer without a default
  // text is empty.
  return defaultText.empty() ? texts.fault : FillIn(defaultText, parameters);
}

bool ZELMsgCatalog::IsMessage(const ZELUnicodeString& text, std::string_view catalogue, std::string_view key,
                              std::vector<ZELUnicodeString> parameters)
{
  constexpr char anything = '\0';
  // Fills the parameters up to nine with a null character, which marks where any text may stand.
  parameters.resize(9, {anything});
  const ZELUnicodeString message = BuildMessage(catalogue, key, parameters);
  std::size_t read = 0, start = 0;                         // of the text; where a piece of the message begins
  // The first piece must begin the text; each later one is taken at its earliest place, which
  // leaves the most room for the rest. For "A wall is {1} mm" with {1} open, the text "A wall is 5
  // mm" matches the first 10 characters, and the remaining "5 mm" ends with " mm", so it is that
  // message.
  for (std::size_t end; (end = message.find(anything, start)) != message.npos; start = end + 1) {
    const std::size_t found = text.find(message.substr(start, end - start), read);
    if (start == 0 ? found != 0 : found == text.npos) return false;
    read = found + end - start;
  }
  return start == 0 ? text == message : text.substr(read).ends_with(message.substr(start));
}

ZELUnicodeString InWords(double number)
{
  std::ostringstream text;
  // The stream writes six significant digits: 1234.5678 becomes "1234.57".
  text << (std::abs(number) < 1e-6 ? 0 : number);          // nobody reads the remainder of a calculation
  return text.str();
}

std::vector<ZELUnicodeString> InWords(const std::vector<double>& numbers)
{
  std::vector<ZELUnicodeString> words;
  for (const double number : numbers) words.push_back(InWords(number));
  return words;
}
