#pragma once
#include <cstdint>
#include <vector>

// Values by address, for thousands that are looked up at each feature: a flat list needs one access to memory for each.
template <class Value> class PointerTable
{
public:
  struct Entry
  {
    const void* key = nullptr;
    Value value = {};
  };

  const Value* Find(const void* key) const                 // null when absent
  {
    if (entries.empty()) return nullptr;
    const Entry& entry = entries[FindPlace(key)];
    return entry.key ? &entry.value : nullptr;
  }

  Value& operator[](const void* key)                       // made when absent
  {
    if (2 * count >= entries.size()) Grow();
    Entry& entry = entries[FindPlace(key)];
    if (!entry.key) ++count;
    entry.key = key;
    return entry.value;
  }

  void Remove(const void* key)                             // which is there
  {
    std::size_t free = FindPlace(key);
    for (std::size_t place = Next(free); entries[place].key; place = Next(place)) {
      if (((place - HomeOf(entries[place].key)) & Last()) < ((place - free) & Last())) continue;     // it would not be found in the free place
      entries[free] = entries[place];
      free = place;
    }
    entries[free] = {};
    --count;
  }

  const std::vector<Entry>& GetEntries() const { return entries; }             // those without a key are free

private:
  std::size_t Last() const { return entries.size() - 1; }  // the size is a power of two
  std::size_t Next(std::size_t place) const { return (place + 1) & Last(); }
  std::size_t HomeOf(const void* key) const { return reinterpret_cast<std::uintptr_t>(key) * 0x9E3779B97F4A7C15 >> 32 & Last(); }

  std::size_t FindPlace(const void* key) const             // its own, or the free one that it will get
  {
    std::size_t place = HomeOf(key);
    while (entries[place].key && entries[place].key != key) place = Next(place);
    return place;
  }

  void Grow()
  {
    std::vector<Entry> before(entries.empty() ? 64 : 2 * entries.size());
    before.swap(entries);
    for (const Entry& entry : before)
      if (entry.key) entries[FindPlace(entry.key)] = entry;
  }

  std::vector<Entry> entries;
  std::size_t count = 0;
};
