/*
 * Reads start-ups from text files and makes objects from them. Get loads a catalogue at its first
 * use through Load, whose Reader gathers start-ups and late types by itself. Only when the whole
 * file was read are the types declared and the start-ups entered, both in the table of all
 * catalogues and in the catalogue's own. A file that the Reader refuses therefore leaves nothing
 * in these tables, and the next Get tries it again. The platform's catalogue is loaded before any
 * other, so its start-ups can serve as bases.
 */
#include "document/ZELSpecCatalogue.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELFillDictionary.h"
#include "runtime/ZELResources.h"
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

constexpr char kPlatformCatalogue[] = "ZELSmNewCatalogueStartUps";
constexpr char kSuffix[] = ".feat";

class Enumeration : public ZELSpecObject, public virtual ZELIEnumere
{
public:
  Enumeration(const ZELUnicodeString& name, const ZELListValZELUnicodeString& names) : ZELSpecObject(name), values(names) {}
  void GetValues(ZELListValZELUnicodeString& list) override { list.Append(values); }

private:
  ZELListValZELUnicodeString values;
};

using StartUps = std::map<ZELUnicodeString, ZELISpecObject_var>;

// Of all catalogues: a base may stand in another one.
StartUps& AllStartUps()
{
  // Made on the heap and never destroyed, so the start-ups stay usable while the process ends.
  static auto& all = *new StartUps;
  return all;
}

std::map<ZELUnicodeString, ZELSpecCatalogue>& Catalogues()
{
  static auto& catalogues = *new std::map<ZELUnicodeString, ZELSpecCatalogue>;
  return catalogues;
}

}

// Reads the lines of one file. What is wrong is thrown, with file and line.
class ZELSpecCatalogue::Reader
{
public:
  explicit Reader(const std::filesystem::path& path) : file(path.filename())
  {
    std::ifstream lines(path);
    std::string text;
    if (std::error_code error; !std::filesystem::is_regular_file(path, error) || !lines) Refuse("NoFile");
    while (std::getline(lines, text)) {
      ++line;
      words = std::istringstream(text.substr(0, text.find('#')));
      const std::string first = Next();
      if (first.empty()) continue;
      // Only a leading blank makes a line an attribute; one that begins with a tab is taken for a
      // keyword line.
      if (text.starts_with(' ')) ReadAttribute(first);
      else if (first == "startup") ReadStartUp();
      else if (first == "enum") ReadEnumeration();
      else Refuse("UnknownWord", first);
    }
  }

  StartUps startUps;
  std::vector<std::pair<ZELUnicodeString, std::vector<ZELUnicodeString>>> lateTypes;   // with their bases, in order

private:
  void ReadStartUp()
  {
    const std::string name = NextName();
    std::vector<ZELUnicodeString> bases;
    const auto startUp = ZELISpecObject_var::Adopt(new ZELSpecObject(name));
    current = ZELSpecObject::Of(startUp);
    // The colon has to be a word of its own: in "startup Wall: Base" the name would be "Wall:" and
    // "Base" would be refused.
    if (const std::string colon = Next(); !colon.empty() && colon != ":") Refuse("UnknownWord", colon);
    for (std::string base = Next(); !base.empty(); base = Next()) {
      const auto own = startUps.find(base);
      const auto other = AllStartUps().find(base);
      if (own == startUps.end() && other == AllStartUps().end()) Refuse("UnknownBase", base);
      // Attributes are copied from the base as it stands now, so a base has to come earlier. When
      // two bases share an attribute name, that of the first one wins.
      for (const auto& inherited : ZELSpecObject::Of(own == startUps.end() ? other->second : own->second)->attributes)
        if (!current->Find(inherited.key)) current->attributes.push_back(inherited);
      bases.push_back(base);
    }
    if (bases.empty()) bases = {"ZELSpecObject"};
    startUps.emplace(name, startUp);
    lateTypes.emplace_back(name, bases);
  }

  void ReadAttribute(const std::string& name)
  {
    if (!current) Refuse("NoStartUp", name);
    // Inherited attributes count too, so a start-up cannot redefine one of its base.
    if (current->GetAttrKey(name)) Refuse("RepeatedAttribute", name);
    std::string word = Next("the kind of the attribute");
    const bool isList = word == "list";
    if (isList) word = Next("the kind of the list's values");
    const int itemKind = Choose<int>(word, {{"integer", ZELAttrKind::Integer}, {"double", ZELAttrKind::Double},
                                            {"boolean", ZELAttrKind::Boolean}, {"string", ZELAttrKind::String},
                                            {"link", ZELAttrKind::Link}});
    const ZELAttrInOut direction = Choose<ZELAttrInOut>(Next("the direction of the attribute"),
      {{"neutral", ZELAttrInOut::Neutral}, {"in", ZELAttrInOut::In}, {"out", ZELAttrInOut::Out}});
    bool isExtended = false;
    for (word = Next(); !word.empty(); word = Next())
      isExtended |= Choose<bool>(word, {{"own", false}, {"extended", true}});
    current->attributes.push_back({ZELISpecAttrKey::Of(name), isList ? ZELAttrKind::List : itemKind, itemKind, direction, isExtended});
  }

  void ReadEnumeration()
  {
    const std::string name = NextName();
    ZELListValZELUnicodeString values{Next("the first value")};
    for (std::string value = Next(); !value.empty(); value = Next()) values.Append(value);
    startUps.emplace(name, ZELMake<Enumeration>(name, values));
    lateTypes.push_back({name, {"ZELSpecObject"}});
    // An attribute line after an enumeration is thereby refused instead of going to the start-up
    // before it.
    current = nullptr;
  }

  // The next word of the line, empty at its end.
  std::string Next()
  {
    std::string word;
    words >> word;
    return word;
  }

  std::string Next(const char* what)
  {
    const std::string word = Next();
    if (word.empty()) Refuse("MissingWord", what);
    return word;
  }

  // A name must be new among all loaded catalogues, because bases are looked up by name alone.
  std::string NextName()
  {
    const std::string name = Next("the name");
    if (startUps.contains(name) || AllStartUps().contains(name)) Refuse("RepeatedStartUp", name);
    return name;
  }

  template <class T> T Choose(const std::string& word, std::initializer_list<std::pair<std::string_view, T>> choices)
  {
    const auto* const found = std::ranges::find(choices, word, &std::pair<std::string_view, T>::first);
    if (found == choices.end()) Refuse("UnknownWord", word);
    return found->second;
  }

  [[noreturn]] void Refuse(const char* key, const std::string& word = {})
  {
    ZELError::Throw(ZELMake<ZELInputError>(key, "ZELSpecModelerError", std::vector{file, std::to_string(line), word}));
  }

  const ZELUnicodeString file;
  int line = 0;
  std::istringstream words;
  ZELSpecObject* current = nullptr;                        // the start-up whose attributes follow
};

HRESULT ZELSpecCatalogue::Load(const ZELUnicodeString& path)
{
  const ZELUnicodeString name = std::filesystem::path(path).stem();
  // A second file with the same stem is not read, even from another folder; the first one stays.
  if (Catalogues().contains(name)) return S_OK;
  // The platform's catalogue is exempt, or Get and Load would call each other without end.
  if (name != kPlatformCatalogue && !Get(kPlatformCatalogue)) return E_FAIL;
  try {
    const Reader reader(path);
    // Goes in the order of the file, which puts a base before the types that name it.
    for (const auto& [lateType, bases] : reader.lateTypes) ZELFillDictionary::DeclareLateType(lateType, bases);
    AllStartUps().insert(reader.startUps.begin(), reader.startUps.end());
    Catalogues()[name].startUps = reader.startUps;
    return S_OK;
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(0, error);
  }
}

ZELSpecCatalogue* ZELSpecCatalogue::Get(const ZELUnicodeString& name)
{
  // The size of the suffix includes its closing zero, hence the + 1: "Shapes.feat" has 11
  // characters, and 11 - 6 + 1 leaves the 6 of "Shapes".
  const ZELUnicodeString stem = name.ends_with(kSuffix) ? name.substr(0, name.size() - std::size(kSuffix) + 1) : name;
  if (!Catalogues().contains(stem) && FAILED(Load(ZELResources::Find(stem + kSuffix)))) return nullptr;
  // The pointer stays good while other catalogues are loaded, since a map does not move its
  // entries.
  return &Catalogues()[stem];
}

ZELISpecObject_var ZELSpecCatalogue::Find(const ZELUnicodeString& startUp) const
{
  const auto found = startUps.find(startUp);
  return found == startUps.end() ? nullptr : found->second;
}

// With the quotes erased, Wall@Shapes is cut at position 4 into start-up and catalogue. A path
// without @ gives null.
ZELISpecObject_var ZELSpecCatalogue::FindByPath(const ZELUnicodeString& path)
{
  ZELUnicodeString plain = path;
  std::erase(plain, '`');
  const std::size_t at = plain.find('@');
  if (at == plain.npos) return {};
  const ZELSpecCatalogue* const catalogue = Get(plain.substr(at + 1));
  return catalogue ? catalogue->Find(plain.substr(0, at)) : nullptr;
}

ZELISpecObject_var ZELSpecCatalogue::FindInPlatform(const ZELUnicodeString& startUp)
{
  const ZELSpecCatalogue* const catalogue = Get(kPlatformCatalogue);
  // Null is kept for an unknown start-up; a catalogue that cannot be read throws instead.
  if (!catalogue) ZELError::Throw(ZELError::ZELGetLastError(E_FAIL));
  return catalogue->Find(startUp);
}

ZELISpecObject_var ZELSpecCatalogue::Instanciate(const ZELISpecObject_var& startUp, const ZELIContainer_var& container,
                                                 const ZELISpecObject_var& extended)
{
  if (!startUp || !container) return {};
  const auto object = ZELMake<ZELSpecObject>(container, startUp);
  if (extended) object->Extend(*ZELSpecObject::Of(extended));
  return object;
}
