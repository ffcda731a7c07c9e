#pragma once
#include "geometry/ZELBody.h"

class ZELHVTJournalList;

class ZEL_EXPORT ZELSmTopoTools
{
public:
  // The oriented normal of a skin's first face, and the point where it was taken.
  static HRESULT GetShellMathNormal(ZELIn<ZELBody> skin, ZELMathPoint& point, ZELMathVector& normal);
};

class ZEL_EXPORT ZELSmModelJournalTools
{
public:
  // Changes become creations: the images get new names instead of those of their originals.
  static HRESULT ChangeItemCreation(ZELIn<ZELHVTJournalList>);
};
