#pragma once
#include <cstdint>
#include <vector>

class ZELGeometry;

// Finds an object by the kernel's object that it stands for. Each feature looks for all faces of the part: a flat list needs one
// access to memory for each.
class ObjectTable
{
public:
  ZELGeometry* Find(const void* kernelObject) const        // null when absent
  {
    return entries.empty() ? nullptr : entries[FindPlace(kernelObject)].object;
  }

  void Put(const void* kernelObject, ZELGeometry* object)  // in place of one that was there
  {
    if (2 * ++count > entries.size()) Grow();
    Entry& entry = entries[FindPlace(kernelObject)];
    if (entry.object) --count;
    entry = {kernelObject, object};
  }

  void Remove(const void* kernelObject)                    // which is there
  {
    std::size_t free = FindPlace(kernelObject);
    for (std::size_t place = Next(free); entries[place].object; place = Next(place)) {
      const std::size_t wanted = HomeOf(entries[place].kernelObject);
      if (((place - wanted) & Last()) < ((place - free) & Last())) continue;   // it would not be found in the free place
      entries[free] = entries[place];
      free = place;
    }
    entries[free] = {};
    --count;
  }

private:
  struct Entry
  {
    const void* kernelObject = nullptr;
    ZELGeometry* object = nullptr;
  };

  std::size_t Last() const { return entries.size() - 1; }  // the size is a power of two
  std::size_t Next(std::size_t place) const { return (place + 1) & Last(); }
  std::size_t HomeOf(const void* kernelObject) const
  {
    return reinterpret_cast<std::uintptr_t>(kernelObject) * 0x9E3779B97F4A7C15 >> 32 & Last();
  }

  std::size_t FindPlace(const void* kernelObject) const    // its own, or the free one that it will get
  {
    std::size_t place = HomeOf(kernelObject);
    while (entries[place].object && entries[place].kernelObject != kernelObject) place = Next(place);
    return place;
  }

  void Grow()
  {
    std::vector<Entry> before(entries.empty() ? 64 : 2 * entries.size());
    before.swap(entries);
    for (const Entry& entry : before)
      if (entry.object) entries[FindPlace(entry.kernelObject)] = entry;
  }

  std::vector<Entry> entries;
  std::size_t count = 0;
};
