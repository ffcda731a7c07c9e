/*
 * Keeps an object's subscriptions to parameter events under ids of its own, so that one can be
 * ended singly and the rest on destruction, and finds the part and sheet-metal feature the object
 * belongs to.
 */
#include "sheet-metal/FeatureTree.h"
#include "sheet-metal/ParameterManagers.h"

ZELSmParmRestoreRoot::~ZELSmParmRestoreRoot()
{
  for (const auto& [id, callback] : callbacks) callback.events->Unsubscribe(callback.number);
}

// Returns 0 when the parameter offers no events, so real ids start at 1. The next id follows the
// highest one left: with 1, 2 and 3 taken, removing 3 gives 3 out again, while removing 2 leads to
// 4.
int ZELSmParmRestoreRoot::AddCallback(const ZELISpecObject_var& parameter, const ZELUnicodeString& notification,
                                      const std::function<void()>& called)
{
  const ZELIParmEvents_var events = parameter;
  if (!events) return 0;
  const int id = callbacks.empty() ? 1 : callbacks.rbegin()->first + 1;
  callbacks[id] = {events, events->Subscribe(notification, called)};
  return id;
}

void ZELSmParmRestoreRoot::RemoveCallback(int id)
{
  const auto callback = callbacks.find(id);
  if (callback == callbacks.end()) return;
  callback->second.events->Unsubscribe(callback->second.number);
  callbacks.erase(callback);
}

HRESULT ZELSmParmRestoreRoot::GetPart(ZELISpecObject_var& part)
{
  part = PartOf(ZELISpecObject_var(this));
  return part ? S_OK : E_FAIL;
}

HRESULT ZELSmParmRestoreRoot::GetSHMFeature(ZELISpecObject_var& feature)
{
  feature = SheetMetalFeatureOf(ZELISpecObject_var(this));
  return feature ? S_OK : E_FAIL;
}
