#pragma once
#include <bit>
#include <cstdint>
#include <vector>

class ZELCell;

// Gives cells numbers from 0, in the order in which they come. It lies in two flat lists: large parts are numbered again at every
// feature, and a node for each cell costs far more.
class CellNumbers
{
public:
  void Expect(std::size_t count)
  {
    cells.reserve(count);
    if (slots.empty()) slots.assign(std::bit_ceil(2 * count + 1), -1);
  }

  int Add(ZELCell* cell)                                   // its number, also when it was there
  {
    if (2 * cells.size() >= slots.size()) Grow();
    int& slot = slots[FindSlot(cell)];
    if (slot < 0) {
      slot = GetCount();
      cells.push_back(cell);
    }
    return slot;
  }

  int Find(const ZELCell* cell) const { return cells.empty() ? -1 : slots[FindSlot(cell)]; }         // -1 when absent
  int GetCount() const { return static_cast<int>(cells.size()); }
  const std::vector<ZELCell*>& GetCells() const { return cells; }

private:
  // Its own, or the free one that it will get.
  std::size_t FindSlot(const ZELCell* cell) const
  {
    std::size_t slot = reinterpret_cast<std::uintptr_t>(cell) * 0x9E3779B97F4A7C15 >> 32;
    for (slot &= slots.size() - 1; slots[slot] >= 0 && cells[slots[slot]] != cell;) slot = (slot + 1) & (slots.size() - 1);
    return slot;
  }

  void Grow()
  {
    slots.assign(slots.empty() ? 16 : 2 * slots.size(), -1);
    for (int number = 0; number < GetCount(); ++number) slots[FindSlot(cells[number])] = number;
  }

  std::vector<ZELCell*> cells;
  std::vector<int> slots;                                  // the numbers where their cells are looked for; as many as a power of two
};
