#pragma once
#include "object-modeler/ZELHandle.h"
#include "runtime/ZELUnicodeString.h"
#include <vector>

class ZELHVTJournalList;
class ZELSoftwareConfiguration;
using ZELSoftwareConfiguration_var = ZELHandle<ZELSoftwareConfiguration>;

// Names a change of the software. Features built before it keep what they had.
class ZELSoftwareModification
{
public:
  constexpr ZELSoftwareModification(const ZELUuid& guid, short newestLevel) : identifier(guid), level(newestLevel) {}

  const ZELUuid& GetIdentifier() const { return identifier; }
  short GetLevel() const { return level; }

private:
  ZELUuid identifier;
  short level;
};

// The modifications that a feature was built with, each at its level of that time.
class ZEL_EXPORT ZELSoftwareConfiguration : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELSoftwareConfiguration)
public:
  // At the record's own level, or at another. The level of a modification that is there already is replaced.
  void Add(const ZELSoftwareModification& record) { Add(record, record.GetLevel()); }
  void Add(const ZELSoftwareModification&, short level);

  // 0 when absent.
  short GetModificationLevel(const ZELSoftwareModification& record) const { return GetLevelFromIID(record.GetIdentifier()); }
  short GetLevelFromIID(const ZELUuid&) const;

  // Null for a text that no configuration has written.
  ZELUnicodeString GetText() const;
  static ZELSoftwareConfiguration_var FromText(const ZELUnicodeString&);

private:
  std::vector<ZELSoftwareModification> modifications;
};

// What geometric operators work with: the configuration, and the journal that gets their reports. It owns neither, but keeps the
// configuration alive. Functions that take top data also take a pointer to them.
class ZEL_EXPORT ZELTopData
{
public:
  ZELTopData(ZELIn<ZELSoftwareConfiguration> = nullptr, ZELIn<ZELHVTJournalList> = nullptr);
  ZELTopData(const ZELTopData* other) : ZELTopData(other ? *other : ZELTopData()) {}

  ZELSoftwareConfiguration* GetSoftwareConfiguration() const { return configuration.Get(); }
  ZELHVTJournalList* GetJournal() const { return journal; }
  void SetJournal(ZELIn<ZELHVTJournalList> other) { journal = other; }

private:
  ZELSoftwareConfiguration_var configuration;
  ZELHVTJournalList* journal;
};

// Stands around calls of geometric operators. Their errors need no translation, so it only passes on what was caught.
class HVTTkCompatCtx
{
public:
  HVTTkCompatCtx() {}
  [[noreturn]] static void Rethrow() { throw; }
};
