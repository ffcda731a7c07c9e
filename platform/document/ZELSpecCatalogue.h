#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELIEnumere)

// The names that an enumerated parameter can take, in order; indices count from 1.
class ZEL_EXPORT ZELIEnumere : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIEnumere)
public:
  virtual void GetValues(ZELListValZELUnicodeString&) {}
};

// The start-ups of one file: types of objects with their attributes.
//
//   startup NAME [: BASES]                               its attributes follow, each on an indented line:
//     NAME [list] KIND DIRECTION [own] [extended]        integer, double, boolean, string or link; in, out or neutral
//   enum NAME VALUES
//
// `own` tells that the value is a child; `extended`, that the attribute reads as the extended feature. # begins a comment.
class ZEL_EXPORT ZELSpecCatalogue
{
public:
  // The catalogue with or without ".feat", loaded once. Null when it is missing or refused; the newest error says why.
  static ZELSpecCatalogue* Get(const ZELUnicodeString& name);

  // Reads a catalogue that lies elsewhere than the delivered ones; from then on `Get` knows it by the name of its file.
  static HRESULT Load(const ZELUnicodeString& path);

  // The start-up itself, which belongs to no document; null when unknown.
  ZELISpecObject_var Find(const ZELUnicodeString& startUp) const;
  static ZELISpecObject_var FindByPath(const ZELUnicodeString& path);              // `Type`@`Catalogue`
  static ZELISpecObject_var FindInPlatform(const ZELUnicodeString& startUp);       // throws when its catalogue cannot be read

  // A new object without father. With a feature to extend it becomes the last of its extensions: make the folded one first.
  static ZELISpecObject_var Instanciate(const ZELISpecObject_var& startUp, const ZELIContainer_var&,
                                        const ZELISpecObject_var& extended = {});

private:
  class Reader;

  std::map<ZELUnicodeString, ZELISpecObject_var> startUps;
};
