#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"
#include "sheet-metal/Settings.h"
#include <source_location>

ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELIContainer)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELSmExtremity)
class ZELPwuRange;

// The geometric factory of the part that holds a feature; null when there is none.
ZELGeoFactory_var GetFeatureGeoFactory(const ZELBaseUnknown* feature);

// A failure in the words of a feature's catalogue. The feature's name is the first parameter of both texts, the details follow.
HRESULT ZELJovFail(const ZELISpecObject_var& feature, const char* key, const char* catalogue,
                   const std::vector<ZELUnicodeString>& details = {}, std::source_location = std::source_location::current());

// A length parameter as new features get it: its range and step, in millimetres, follow the scale of the model. Null when the
// container makes no parameters.
ZELISpecObject_var ZELJovCreateLength(const ZELIContainer_var&, const char* name, double metres, const ZELPwuRange&);

// In millimetres: the bound of lengths. Where a range has none, it names this one all the same.
inline constexpr double ZELJovLongestLength = 99999;

// With a step of 1.
ZELPwuRange ZELJovRange(double lowest, int kindOfLowest, double highest, int kindOfHighest);

// What a company presets for new features, else the given value.
template <class T> T ZELJovPreset(const char* key, T value)
{
  ZELSm_DefaultValues().GetDefaultValue(key, value);
  return value;
}

// The geometry of bend ends, each new and the caller's. A lost end is the shortest one.
HRESULT ZELJovCreateExtremities(const ZELListValZELISpecObject_var& features, ZELListPtrZELSmExtremity& ends);

// The values of bend ends that their types do not need.
ZELListValZELISpecObject_var ZELJovUnusedValuesOf(const ZELListValZELISpecObject_var& ends);

// Ends the build of a feature: throws its update error, in the words of the newest error or, without one, in those of the key. Of the
// inputs, references to faces and edges that are lost are named as the cause.
[[noreturn]] void ZELJovFailBuild(const ZELISpecObject_var& feature, const char* key, const char* catalogue,
                                  const ZELListValZELISpecObject_var& inputs = {},
                                  std::source_location = std::source_location::current());

// Gives a bend, or a feature with bends, the values that decide how long another one's are flat. What follows the part goes on to do so.
HRESULT ZELJovCopyFlatLength(const ZELISpecObject_var& from, const ZELISpecObject_var& to);

// True when an active sheet-metal feature precedes this one: its walls then belong to the part's flat sheet only through a bend.
bool ZELJovStandsOnSheet(const ZELISpecObject_var& feature);

// The sheet-metal feature that last shaped a face or edge of the part; null for any other element.
ZELISpecObject_var ZELJovOwnerOf(const ZELISpecObject_var& reference);
