#pragma once
#include "document/ZELSpecObject.h"
#include "mechanical/ZELPrtPart.h"

// What an explode does to a part: the extrusion is switched off, and new objects take its place. Unless the explode is kept, all of it is
// undone at the end.
class ExplodeLog
{
public:
  ~ExplodeLog();

  // New features come right behind the extrusion, and stand on what it stands on.
  HRESULT Begin(const ZELISpecObject_var& extrusion);
  void Keep();

  // Notes a new object; the newest is deleted first.
  void Add(const ZELISpecObject_var& made) { created.Append(made); }

private:
  void Undo();

  ZELISpecObject_var extrusion, ownActivity, current;
  ZELIPrtPart_var part;
  ZELListValZELISpecObject_var created;
  bool wasActive = true;
};
