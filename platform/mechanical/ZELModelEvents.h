#pragma once
#include "object-modeler/ZELList.h"
#include <functional>

ZEL_DECLARE(ZELIMMNotifier)
ZEL_DECLARE(ZELIModelEvents)

// Something happened to an object.
class ZEL_EXPORT ZELEvent
{
public:
  explicit ZELEvent(const ZELBaseUnknown_var& changed) : object(changed) {}
  virtual ~ZELEvent() = default;

  const ZELBaseUnknown_var& GetObject() const { return object; }

private:
  ZELBaseUnknown_var object;
};

class ZEL_EXPORT ZELModify : public ZELEvent
{
public:
  ZELModify(const ZELBaseUnknown_var& changed, const ZELIID&, int) : ZELEvent(changed) {}
};

class ZEL_EXPORT ZELModifyShowAttribut : public ZELEvent
{
public:
  ZELModifyShowAttribut(const ZELBaseUnknown_var& changed, int, int, int) : ZELEvent(changed) {}
};

// Answered by every object and by the container.
class ZEL_EXPORT ZELIModelEvents : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIModelEvents)
public:
  using Listener = std::function<void(const ZELEvent&)>;

  // To the listeners of the object, then to those of its container.
  virtual void Dispatch(const ZELEvent&) {}
  virtual void AddListener(const Listener&) {}
};

// Some callers also tell here what they change. Nobody has to listen: the events say it already.
class ZEL_EXPORT ZELIMMNotifier : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMMNotifier)
public:
  virtual void Notify(int) {}
};
