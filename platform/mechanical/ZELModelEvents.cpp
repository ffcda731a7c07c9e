/*
 * Hands an event to the listeners of an object and then to its container, where the same method
 * runs again.
 */
#include "mechanical/ZELModelEvents.h"
#include "document/ZELSpecObject.h"
#include "object-modeler/ZELRegistration.h"

namespace {

class ModelEvents : public virtual ZELIModelEvents
{
public:
  void Dispatch(const ZELEvent& event) override
  {
    // Adding to the vector during the loop could move its elements; a listener added now hears
    // only later events.
    const std::vector<Listener> present = listeners;       // a listener may add others
    for (const Listener& listener : present) listener(event);
    // What is no spec object passes the event no further.
    const ZELISpecObject_var object(this);
    if (const ZELIModelEvents_var container = object ? object->GetFeatContainer() : nullptr) container->Dispatch(event);
  }
  void AddListener(const Listener& listener) override { listeners.push_back(listener); }

private:
  std::vector<Listener> listeners;
};

}

ZEL_KEPT(ZELIModelEvents, ModelEvents, "ZELSpecObject", "ZELFeatCont")
