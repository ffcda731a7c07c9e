#pragma once
#include "document/ZELIBuild.h"
#include "mechanical/ZELPrtPart.h"

// Builds what is out of date: the part's parameters first, then each object after what it is made from. A failure stays with its
// feature: what follows is built on the part without it.
class ZEL_EXPORT ZELUpdateEngine : public virtual ZELIUpdateEngine
{
public:
  // Brings the whole part up to date. Answers how many of its features have failed.
  //
  // A formula that fails inside a feature does not count: the feature goes on with the old value, and only the formula has an update error.
  static int Update(const ZELIPrtPart_var&);

  HRESULT Update(const ZELISpecObject_var& object, ZELISpecObject_var* failed) override;
};
