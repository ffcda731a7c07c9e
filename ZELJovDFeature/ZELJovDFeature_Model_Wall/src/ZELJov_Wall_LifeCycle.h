#pragma once
#include "document/ZELLifeCycleObject.h"

// What a designer drew or chose for a feature stays when he deletes it: its sketch and planes go back into the part, and the elements that
// it had hidden are shown again. A face or edge that he picked for other features too goes to one of them.
class ZELJov_Wall_LifeCycle : public ZELMfLifeCycleObjectAdapter
{
public:
  void remove(int option) override;
};
