#pragma once
#include "object-modeler/ZELHandle.h"
#include <algorithm>
#include <vector>

// Throws the internal error "there is no such position in the list".
[[noreturn]] ZEL_EXPORT void ZELThrowOutsideList(int position, int size);

// What old callers say when they empty a list; it selects nothing.
struct ZELCollec
{
  enum MemoryHandling { ReleaseAllocation, KeepAllocation };
};

namespace ZELListDetail {

template <class D, class E> inline constexpr bool Widens = std::is_pointer_v<D> && std::is_convertible_v<D, E>;
template <class D, class E> inline constexpr bool Widens<ZELHandle<D>, ZELHandle<E>> = std::is_convertible_v<D*, E*>;

}

// Every list: positions count from 1, and 0 means absent. A list of plain pointers owns nothing.
template <class E> class ZELList
{
public:
  ZELList() = default;
  ZELList(std::initializer_list<E> list) : entries(list) {}
  ZELList(int count, const E& entry) : entries(static_cast<std::size_t>(count), entry) {}
  template <class D> requires (!std::is_same_v<D, E> && ZELListDetail::Widens<D, E>)
  ZELList(const ZELList<D>& other) : entries(other.begin(), other.end()) {}

  int Size() const { return static_cast<int>(entries.size()); }

  E& operator[](int position) { return entries[Index(position)]; }
  const E& operator[](int position) const { return entries[Index(position)]; }

  int Append(const E& entry)
  {
    entries.push_back(entry);
    return Size();
  }
  int Append(const ZELList& other)
  {
    const std::size_t count = other.entries.size();        // the list itself may be the other one
    entries.reserve(entries.size() + count);
    for (std::size_t index = 0; index < count; ++index) entries.push_back(other.entries[index]);
    return Size();
  }

  int InsertAt(int position, const E& entry)
  {
    if (position < 1 || position > Size() + 1) ZELThrowOutsideList(position, Size());
    entries.insert(entries.begin() + position - 1, entry);
    return position;
  }

  // The first position from the given one on, 0 when absent.
  int Locate(const E& entry, int from = 1) const
  {
    if (from < 1 || from > Size()) return 0;
    const auto found = std::find(entries.begin() + from - 1, entries.end(), entry);
    return found == entries.end() ? 0 : static_cast<int>(found - entries.begin()) + 1;
  }

  void RemovePosition(int position, unsigned count = 1)
  {
    const auto first = entries.begin() + static_cast<std::ptrdiff_t>(Index(position));
    entries.erase(first, first + std::min<std::ptrdiff_t>(count, entries.end() - first));
  }

  // The position of the removed first match, 0 when absent.
  int RemoveValue(const E& entry)
  {
    const int position = Locate(entry);
    if (position) RemovePosition(position);
    return position;
  }

  void RemoveAll(ZELCollec::MemoryHandling = ZELCollec::ReleaseAllocation) { entries.clear(); }

  // Both answer how many were removed. The order stays, and so does the first of equals.
  int RemoveNulls() { return static_cast<int>(std::erase_if(entries, [](const E& entry) { return !entry; })); }
  int RemoveDuplicates(ZELList* removed = nullptr)
  {
    ZELList kept;
    const int before = Size();
    for (const E& entry : entries) {
      if (!kept.Locate(entry)) kept.Append(entry);
      else if (removed) removed->Append(entry);
    }
    entries = std::move(kept.entries);
    return before - Size();
  }

  bool operator==(const ZELList&) const = default;

  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

private:
  std::size_t Index(int position) const
  {
    if (position < 1 || position > Size()) ZELThrowOutsideList(position, Size());
    return static_cast<std::size_t>(position - 1);
  }

  std::vector<E> entries;
};

// A line for each class that a header names: declares it with its handle and its lists.
#define ZEL_DECLARE(C)                                                                                  \
  class C;                                                                                              \
  using C##_var = ZELHandle<C>;                                                                         \
  using ZELListPtr##C = ZELList<C*>;                                                                    \
  using ZELListVal##C##_var = ZELList<C##_var>;

ZEL_DECLARE(ZELBaseUnknown)

using ZELListValZELUnicodeString = ZELList<std::string>;
using ZELRawCollint = ZELList<int>;
using ZELRawColldouble = ZELList<double>;
using ZELRawCollPV = ZELList<void*>;
using ZELListPV = ZELList<const ZELIID*>;
using ZELListPtrZELListPV = ZELList<ZELListPV*>;
