#pragma once
#include "document/ZELFeatCont.h"

// A document without geometry. Its objects come from the test's own start-ups:
//   TestItem         an attribute of each kind and direction, named after them (Integer, ListLink, Made, Remark...)
//   TestFeature      a TestItem that can be extended by TestExtension, which can own a TestResult
struct SpecDocument
{
  SpecDocument();

  ZELSpecObject_var Make(const char* startUp, const ZELISpecObject_var& extended = {}) const;
  ZELSpecObject_var MakeUpToDate(const char* startUp) const;

  ZELFeatCont_var container = ZELMake<ZELFeatCont>();
};

ZELISpecAttrKey* Key(const char* name);
void BringUpToDate(const ZELISpecObject_var&);

// Writes the catalogue to a file and reads it.
HRESULT LoadCatalogue(const char* name, const ZELUnicodeString& text);

// What went wrong, in the user's words.
ZELUnicodeString Reason(HRESULT);
