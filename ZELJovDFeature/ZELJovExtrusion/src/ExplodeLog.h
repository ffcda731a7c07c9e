#pragma once
#include "foundation/src/CreationLog.h"

// What an explode does to a part: the extrusion is switched off, and new objects take its place. Unless the explode is kept, all of it is
// undone at the end.
class ExplodeLog : public CreationLog
{
public:
  ~ExplodeLog();

  // New features come right behind the extrusion, and stand on what it stands on.
  HRESULT Begin(const ZELISpecObject_var& extrusion);
  void Keep();

private:
  void SwitchOn();

  ZELISpecObject_var extrusion, ownActivity;
  bool wasActive = true;
};
