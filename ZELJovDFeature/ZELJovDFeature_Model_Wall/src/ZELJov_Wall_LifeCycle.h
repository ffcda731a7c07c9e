#pragma once
#include "document/ZELLifeCycleObject.h"

// What a deleted wall leaves behind: its sketch goes back into the part, and the elements that it had hidden are shown again.
class ZELJov_Wall_LifeCycle : public ZELMfLifeCycleObjectAdapter
{
public:
  void remove(int option) override;
};
