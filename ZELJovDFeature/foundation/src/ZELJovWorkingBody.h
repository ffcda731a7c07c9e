#pragma once
#include "geometry/ZELGeoFactory.h"

// A body that an operation makes on its way. It leaves its factory with this object, or when another body takes its place, unless
// it is handed out.
class ZELJovWorkingBody
{
public:
  ZELJovWorkingBody() = default;
  explicit ZELJovWorkingBody(const ZELBody_var& made) : body(made) {}
  ZELJovWorkingBody(ZELJovWorkingBody&& other) noexcept : body(other.HandOut()) {}
  ~ZELJovWorkingBody() { Remove(); }

  ZELJovWorkingBody& operator=(ZELJovWorkingBody&& other) noexcept { return *this = other.HandOut(); }

  ZELJovWorkingBody& operator=(const ZELBody_var& made)
  {
    if (made != body) Remove();
    body = made;
    return *this;
  }

  const ZELBody_var& Get() const { return body; }
  operator const ZELBody_var&() const { return body; }
  ZELBody* operator->() const { return body.operator->(); }
  explicit operator bool() const { return static_cast<bool>(body); }

  ZELBody_var HandOut() { return std::exchange(body, nullptr); }

private:
  void Remove()
  {
    if (!body) return;
    if (const ZELGeoFactory_var factory = body->GetFactory()) factory->Remove(body);
  }

  ZELBody_var body;
};
