#pragma once
#include <TopoDS_Shape.hxx>
#include <bit>
#include <cstdint>
#include <vector>

// Gives shapes numbers from 0, in the order in which they come, whatever their orientation. It answers like the kernel's own map,
// but lies in two flat lists: large parts are numbered again at every feature, and a node for each cell costs far more.
class ShapeNumbers
{
public:
  void Expect(std::size_t count)
  {
    shapes.reserve(count);
    if (slots.empty()) slots.assign(std::bit_ceil(2 * count + 1), -1);
  }

  int Add(const TopoDS_Shape& shape)                       // its number, also when it was there
  {
    if (2 * shapes.size() >= slots.size()) Grow();
    int& slot = slots[FindSlot(shape)];
    if (slot < 0) {
      slot = GetCount();
      shapes.push_back(shape);
    }
    return slot;
  }

  int Find(const TopoDS_Shape& shape) const { return shapes.empty() ? -1 : slots[FindSlot(shape)]; }           // -1 when absent
  int GetCount() const { return static_cast<int>(shapes.size()); }
  const TopoDS_Shape& operator[](int number) const { return shapes[number]; }  // as it came first

private:
  // Its own, or the free one that it will get.
  std::size_t FindSlot(const TopoDS_Shape& shape) const
  {
    const TopoDS_TShape* const key = shape.TShape().get();
    std::size_t slot = reinterpret_cast<std::uintptr_t>(key) * 0x9E3779B97F4A7C15 >> 32;
    for (slot &= slots.size() - 1; slots[slot] >= 0 && shapes[slots[slot]].TShape().get() != key;) slot = (slot + 1) & (slots.size() - 1);
    return slot;
  }

  void Grow()
  {
    slots.assign(slots.empty() ? 16 : 2 * slots.size(), -1);
    for (int number = 0; number < GetCount(); ++number) slots[FindSlot(shapes[number])] = number;
  }

  std::vector<TopoDS_Shape> shapes;
  std::vector<int> slots;                                  // the numbers where their shapes are looked for; as many as a power of two
};
