/*
 * Keeps one level for each identifier and turns the list into text and back. Adding, looking up a
 * level and reading a stored text all rest on one linear search by identifier. FromText fills its
 * configuration through Add, so a text that names an identifier twice leaves the later level.
 */
#include "geometry/ZELTopData.h"
#include <algorithm>
#include <sstream>

static auto Find(auto& modifications, const ZELUuid& identifier)
{
  return std::ranges::find(modifications, identifier, &ZELSoftwareModification::GetIdentifier);
}

void ZELSoftwareConfiguration::Add(const ZELSoftwareModification& record, short level)
{
  const ZELSoftwareModification added(record.GetIdentifier(), level);
  const auto present = Find(modifications, record.GetIdentifier());
  // Replaced in place, so the order of the entries, and with it the text, does not depend on
  // repeated adding.
  if (present != modifications.end()) *present = added;
  else modifications.push_back(added);
}

short ZELSoftwareConfiguration::GetLevelFromIID(const ZELUuid& identifier) const
{
  const auto present = Find(modifications, identifier);
  return present != modifications.end() ? present->GetLevel() : 0;
}

// Three numbers for each modification: both halves of its identifier in hexadecimal digits, and the level.
ZELUnicodeString ZELSoftwareConfiguration::GetText() const
{
  std::ostringstream text;
  for (const ZELSoftwareModification& modification : modifications) {
    const auto& [high, low] = modification.GetIdentifier();
    // The base sticks to the stream, hence the switch back for the level: the halves 0x1A and 2 at
    // level 12 give "1a 2 12 ".
    text << std::hex << high << ' ' << low << ' ' << std::dec << modification.GetLevel() << ' ';
  }
  return text.str();
}

ZELSoftwareConfiguration_var ZELSoftwareConfiguration::FromText(const ZELUnicodeString& stored)
{
  const ZELSoftwareConfiguration_var configuration = ZELMake<ZELSoftwareConfiguration>();
  std::istringstream text(stored);
  // Every record ends with a space, so white space is skipped before the test for the end.
  // Otherwise the loop would try to read one more record and answer null.
  while (!(text >> std::ws).eof()) {
    ZELUuid identifier;
    short level = 0;
    if (!(text >> std::hex >> identifier.high >> identifier.low >> std::dec >> level)) return nullptr;
    configuration->Add({identifier, level});
  }
  return configuration;
}

ZELTopData::ZELTopData(ZELIn<ZELSoftwareConfiguration> usedConfiguration, ZELIn<ZELHVTJournalList> usedJournal) :
  configuration(usedConfiguration.Get()), journal(usedJournal) {}
