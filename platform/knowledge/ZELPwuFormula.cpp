/*
 * Computes a formula in one pass by recursive descent, without building a tree: each grammar rule
 * is a method that returns the value of what it has read, together with its power of length. Sum
 * calls Product, Product calls Factor, and Factor comes back to Sum for brackets and functions.
 * All share one reading position, which only moves forward. An error leaves the recursion as a
 * thrown Fault, which Evaluate turns into a message, so no exception of this kind reaches the
 * caller.
 */
#include "knowledge/ZELPwuFormula.h"
#include "knowledge/ZELPwuUnit.h"
#include <cctype>
#include <charconv>
#include <cmath>
#include <numbers>

namespace {

using Quantity = ZELPwuFormula::Quantity;

// Every recursion passes through Factor, which counts. A number in 99 brackets uses all 100
// levels; one more bracket is refused before the stack can run out.
constexpr int kDeepest = 100;                              // levels of nesting; the text may come from a file

constexpr std::string_view kFunctions[] = {"abs", "sin", "cos", "tan", "min", "max"};

bool IsNameCharacter(char c)
{
  // isalnum is undefined for negative values, which a plain char may have. Bytes from 0x80 belong
  // to multi-byte characters and must not split a name.
  const auto code = static_cast<unsigned char>(c);
  return std::isalnum(code) || c == '_' || code >= 0x80;   // letters of all languages
}

std::string_view Trim(std::string_view text)
{
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  return text;
}

// Returns a position from 1, or 0. The numbered form wins over names: "a2" is the second argument
// even if another one is called a2. With only one argument, "a2" is looked up as a name. Of equal
// names the first counts.
int FindArgument(std::string_view name, const std::vector<ZELUnicodeString>& names)
{
  int number = 0;
  if (name.size() > 1 && name.front() == 'a') {
    const auto [end, fault] = std::from_chars(name.data() + 1, name.data() + name.size(), number);
    if (fault == std::errc() && end == name.data() + name.size() && number >= 1 && number <= static_cast<int>(names.size())) return number;
  }
  const auto found = std::ranges::find(names, name);
  return found == names.end() ? 0 : static_cast<int>(found - names.begin()) + 1;
}

struct Fault
{
  ZELUnicodeString reason;
  std::size_t position;
};

// Evaluates while it reads.
class Reader
{
public:
  Reader(std::string_view formula, const std::vector<ZELPwuFormula::Argument>& given) : text(formula), arguments(given)
  {
    for (const ZELPwuFormula::Argument& argument : arguments) names.push_back(argument.name);
  }

  Quantity Read()
  {
    const Quantity result = Sum();
    SkipBlanks();
    // Whatever no rule has taken is an error, as the second number in "2 3".
    if (at < text.size()) FailHere();
    return result;
  }

private:
  Quantity Sum()
  {
    Quantity sum = Product();
    for (char sign; (sign = Accept("+-"));) {
      // Remembers where the right operand starts, so that a mismatch is reported there and not
      // behind it.
      const std::size_t place = at;
      const Quantity next = Product();
      Match(sum, next, place);
      sum.value += sign == '+' ? next.value : -next.value;
    }
    return sum;
  }

  Quantity Product()
  {
    Quantity product = Factor();
    for (char sign; (sign = Accept("*/"));) {
      const std::size_t place = at;
      const Quantity next = Factor();
      // Powers add and subtract: 2mm*3mm is an area with power 2, and 6mm/2mm is the plain number
      // 3.
      if (sign == '*') product = {product.value * next.value, product.lengthPower + next.lengthPower};
      else if (next.value == 0) Fail("division by zero", place);
      else product = {product.value / next.value, product.lengthPower - next.lengthPower};
    }
    return product;
  }

  Quantity Factor()
  {
    if (++depth > kDeepest) Fail("too many brackets");
    Quantity factor{};
    if (Accept("-")) {
      // The minus binds to the next factor only, so -a1*2 is (-a1)*2. Repeated signs as in 2*--3
      // are accepted and count as levels.
      factor = Factor();
      factor.value = -factor.value;
    }
    else if (Accept("(")) {
      factor = Sum();
      Expect(')');
    }
    else if (SkipBlanks(); at < text.size() && (std::isdigit(static_cast<unsigned char>(text[at])) || text[at] == '.')) factor = Number();
    else factor = Named();
    --depth;
    return factor;
  }

  Quantity Number()
  {
    double value = 0;
    const auto [end, fault] = std::from_chars(text.data() + at, text.data() + text.size(), value);
    // Also reached by a lone point and by a number too large for a double.
    if (fault != std::errc()) Fail("this is not a number");
    at = static_cast<std::size_t>(end - text.data());
    const std::size_t place = at;
    // Name skips no blanks, so in "5 mm" the number ends before the blank and mm is then not
    // expected.
    const std::string_view name = Name();
    if (name.empty()) return {value, 0};
    const ZELPwuUnit* const unit = ZELPwuUnit::Find(name);
    if (!unit) Fail("there is no unit \"" + std::string(name) + "\"", place);
    // Converts to metres or radians: 5mm becomes 0.005 with power 1, while 180deg becomes about
    // 3.14159 with power 0.
    return {value * unit->size / ZELPwuStoredSize(unit->measure), unit->measure == ZELPwuMeasure::Length};
  }

  Quantity Named()
  {
    const std::size_t place = at;
    const std::string_view name = Name();
    if (name.empty()) FailHere();
    // A bracket makes any name a function, even that of an argument. PI likewise comes before an
    // argument called PI.
    if (Accept("(")) return Function(name, place);
    if (name == "PI") return {std::numbers::pi, 0};
    const int number = FindArgument(name, names);
    if (number == 0) Fail("there is no \"" + std::string(name) + "\"", place);
    const std::optional<Quantity>& quantity = arguments[static_cast<std::size_t>(number) - 1].quantity;
    if (!quantity) Fail("\"" + std::string(name) + "\" is not a number", place);
    return *quantity;
  }

  Quantity Function(std::string_view name, std::size_t place)
  {
    if (std::ranges::find(kFunctions, name) == std::end(kFunctions)) Fail("there is no function \"" + std::string(name) + "\"", place);
    Quantity result = Sum();
    if (name == "min" || name == "max") {
      // Only min and max take more values. In "sin(1,2)" the comma is met by Expect, which reports
      // the missing bracket.
      while (Accept(",")) {
        const std::size_t next = at;
        const Quantity other = Sum();
        Match(result, other, next);
        result.value = name == "min" ? std::min(result.value, other.value) : std::max(result.value, other.value);
      }
    }
    else if (name == "abs") result.value = std::abs(result.value);
    else {
      // Angles are plain radians, so the code can refuse a length here but cannot tell an angle
      // from any other number.
      if (result.lengthPower != 0) Fail(std::string(name) + " wants an angle", place);
      result.value = name == "sin" ? std::sin(result.value) : name == "cos" ? std::cos(result.value) : std::tan(result.value);
    }
    Expect(')');
    return result;
  }

  void Match(const Quantity& a, const Quantity& b, std::size_t place)
  {
    if (a.lengthPower != b.lengthPower) Fail("a length and a number do not go together; write the unit, as in 1mm", place);
  }

  std::string_view Name()
  {
    const std::size_t start = at;
    while (at < text.size() && IsNameCharacter(text[at])) ++at;
    return text.substr(start, at - start);
  }

  char Accept(std::string_view characters)
  {
    SkipBlanks();
    // Consumes the character only if it is one of those wanted; the null character otherwise ends
    // the callers' loops.
    return at < text.size() && characters.find(text[at]) != std::string_view::npos ? text[at++] : '\0';
  }

  void Expect(char character)
  {
    if (!Accept({&character, 1})) Fail(std::string("\"") + character + "\" is missing");
  }

  void SkipBlanks() { while (at < text.size() && text[at] == ' ') ++at; }

  [[noreturn]] void FailHere()
  {
    if (at == text.size()) Fail("something is missing");
    const std::size_t place = at;
    const std::string_view word = Name();
    // A single byte is enough where no name starts, since all bytes of multi-byte characters count
    // as name characters.
    Fail("\"" + std::string(word.empty() ? text.substr(place, 1) : word) + "\" is not expected", place);
  }
  [[noreturn]] void Fail(const std::string& reason) { Fail(reason, at); }
  [[noreturn]] void Fail(const std::string& reason, std::size_t place) { throw Fault{reason, place}; }

  // The text and the arguments are not copied and must outlive the reader.
  std::string_view text;
  const std::vector<ZELPwuFormula::Argument>& arguments;
  std::vector<ZELUnicodeString> names;
  std::size_t at = 0;
  int depth = 0;
};

}

bool ZELPwuFormula::Evaluate(std::string_view text, const std::vector<Argument>& arguments, Quantity& result, ZELUnicodeString& message)
{
  try {
    const Quantity computed = Reader(text, arguments).Read();
    // Overflow on the way, as in 1e300*1e300, shows up only here and is reported at the first
    // character.
    if (!std::isfinite(computed.value)) throw Fault{"the result is not finite", 0};
    result = computed;
    return true;
  }
  catch (const Fault& fault) {
    const auto isFirstByte = [](char c) { return (c & 0xC0) != 0x80; };
    // Positions are bytes, but people count characters, so UTF-8 continuation bytes are left out:
    // in "ä+b" the b starts at byte offset 3 and is character 3.
    const auto before = std::ranges::count_if(text.substr(0, fault.position), isFirstByte);
    message = "character " + std::to_string(before + 1) + " of \"" + ZELUnicodeString(text) + "\": " + fault.reason;
    return false;
  }
}

int ZELPwuFormula::FindOnlyArgument(std::string_view text, const std::vector<ZELUnicodeString>& names)
{
  return FindArgument(Trim(text), names);
}

bool ZELPwuFormula::Mentions(std::string_view text, std::string_view name)
{
  // Finds whole names only: in "a10+a1" the first hit for a1 is passed over because a 0 follows,
  // and the second counts.
  for (std::size_t at = text.find(name); at != text.npos; at = text.find(name, at + 1)) {
    const std::size_t end = at + name.size();
    if ((at == 0 || !IsNameCharacter(text[at - 1])) && (end == text.size() || !IsNameCharacter(text[end]))) return true;
  }
  return false;
}
