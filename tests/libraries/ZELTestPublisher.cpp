// Items that publish the parameters right under them.
#include "knowledge/ZELIParmPublisher.h"
#include "object-modeler/ZELRegistration.h"

// Answers for the direct children of an item by asking the item itself for its descendants of the
// wanted type, with S_OK also when there are none.
ZEL_MODULE(ZELTestPublisher)

class TestPublisher : public ZELMfOtherParmPublisherExt
{
public:
  HRESULT GetDirectChildren(const char* type, ZELListValZELISpecObject_var& parameters) override
  {
    ZELINewDescendants_var(this)->GetDescendants(type, parameters);
    return S_OK;
  }
};
ZEL_CHAINED(ZELIParmPublisher, TestPublisher, "TestItem")
ZEL_CHAINED(ZELIAllowUserInfo, TestPublisher, "TestItem")
