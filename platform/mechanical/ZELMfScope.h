#pragma once
#include "geometry/ZELBody.h"
#include "runtime/ZELUnicodeString.h"

ZEL_DECLARE(ZELISpecObject)
class NameTable;
class ZELMfName;
using ZELListPtrZELMfName = ZELList<ZELMfName*>;

// Says how a cell came to be: which feature made it, with which number, from which other cells. Equal construction gives the same
// name at every update and in both views. A name lives as long as its part.
class ZEL_EXPORT ZELMfName
{
public:
  void GetComponents(ZELListPtrZELMfName&) const;          // the names of what it was made from, in the order of the parents
  HRESULT GetLabel(ZELUnicodeString&) const;               // for people: "Wall.2.1"
};

// The names of a body's faces, edges and vertices. It lives as long as a result holds the body.
class ZEL_EXPORT ZELMfScope
{
public:
  // The oldest first. Those that only tell between which faces an edge or vertex lies come last.
  HRESULT GetNames(ZELIn<ZELCell>, ZELListPtrZELMfName&);

  // Of all cells, without those last ones.
  HRESULT GetNames(ZELListPtrZELMfName&);
};
