#pragma once
#include "document/ZELSpecObject.h"
#include "mechanical/ZELPrtPart.h"

// New objects of an operation that can fail. Unless they are kept, they are deleted at the end, and the part is as it was before.
class ZEL_EXPORT CreationLog
{
public:
  CreationLog() = default;
  CreationLog(const CreationLog&) = delete;
  CreationLog& operator=(const CreationLog&) = delete;
  ~CreationLog() { Undo(); }

  // New features come right behind the given one. Without a beginning they come where the part stands.
  HRESULT Begin(const ZELISpecObject_var& before);

  void Add(const ZELISpecObject_var& made) { created.Append(made); }
  void Keep();
  void Undo();                                             // the newest is deleted first

protected:
  ZELIPrtPart_var part;                                    // from the beginning until it is decided
  ZELISpecObject_var current;                              // the part's current feature at the beginning

private:
  ZELListValZELISpecObject_var created;
};
