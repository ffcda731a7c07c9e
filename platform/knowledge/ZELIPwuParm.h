#pragma once
#include "document/ZELSpecObject.h"
#include <functional>

ZEL_DECLARE(ZELIParmAsStored)
ZEL_DECLARE(ZELIParmEvents)
ZEL_DECLARE(ZELIPwuParm)
ZEL_DECLARE(ZELIPwuRelation)

// A parameter is one named value: a length, an angle, a number, a switch, a choice or a text.
//
// Programs and formulas use metres and radians. What people or geometry see is stored: millimetres and degrees. So are ranges, steps,
// tables and messages.

// The value as programs see it.
class ZEL_EXPORT ZELPwuValue
{
public:
  double AsReal() const { return real; }
  int AsInteger() const { return static_cast<int>(real); }
  bool AsBoolean() const { return real != 0; }
  const ZELUnicodeString& AsString() const { return text; }            // the chosen name; of a number its stored value

private:
  friend class ZELPwuParm;

  double real = 0;
  ZELUnicodeString text;
};

// Which values a parameter takes, in stored units. An included bound also admits what differs from it by the last digit.
class ZEL_EXPORT ZELPwuRange
{
public:
  enum BoundKind { None = 0, Included = 1, Excluded = 2 };             // without a bound its number is kept all the same

  ZELPwuRange() = default;
  ZELPwuRange(double lowest, int kindOfLowest, double highest = 0, int kindOfHighest = None, double difference = 0) :
    lower(lowest), upper(highest), step(difference), lowerKind(kindOfLowest), upperKind(kindOfHighest) {}
  static ZELPwuRange Between(double lowest, double highest) { return {lowest, Included, highest, Included}; }

  void SetBounds(double lowest, int kindOfLowest, double highest, int kindOfHighest);
  void GetBounds(double& lowest, int& kindOfLowest, double& highest, int& kindOfHighest) const;
  double GetStep() const { return step; }

  bool Allows(double stored) const;
  ZELUnicodeString GetText(const char* unit) const;                    // "more than 0 mm and at most 5 mm"

private:
  double lower = 0, upper = 0, step = 0;
  int lowerKind = None, upperKind = None;
};

// A value out of range is refused, and the old one stays. A parameter that a relation drives takes a value too; the relation writes
// over it when it evaluates next.
class ZEL_EXPORT ZELIPwuParm : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPwuParm)
public:
  virtual const ZELPwuValue* GetValue() { return nullptr; }            // good until the next change
  virtual HRESULT Valuate(double) { return E_NOTIMPL; }                // metres, radians, plain; a whole number for an integer
  virtual HRESULT ValuateBoolean(bool) { return E_NOTIMPL; }
  virtual HRESULT ValuateString(const ZELUnicodeString&) { return E_NOTIMPL; }
  virtual HRESULT ValuateIndex(int) { return E_NOTIMPL; }              // of an enumerated one, from 1
  virtual bool HasBeenValuated() { return false; }                     // since it was made, by hand or by a relation

  // Its own range: a change counts at once, but does not touch the present value. Null for a boolean, a text and a choice.
  virtual ZELPwuRange* GetRange() { return nullptr; }
  virtual void SetRange(const ZELPwuRange&) {}

  // In order of creation. 0: all in which it takes part, 1: those that use it, 2: those that constrain it.
  virtual ZELListValZELISpecObject_var GetRelations(int kind) { return {}; }

  // The active relation that constrains the parameter; without one the newest inactive one, or null.
  virtual ZELIPwuRelation_var GetDrivingRelation() { return {}; }

  virtual void SetAccess(int) {}
  virtual int GetAccess() { return 0; }                                // the user sees nothing (0), reads (1), reads and writes (3)
};

class ZEL_EXPORT ZELIParmAsStored : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIParmAsStored)
public:
  virtual double GetStoredValue() { return 0; }

  // Records what a computation has found: neither range nor relation is asked.
  virtual HRESULT SetStoredValue(double) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIParmEvents : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIParmEvents)
public:
  virtual ZELUnicodeString GetNotification() { return {}; }            // the name of "value has changed"
  virtual int Subscribe(const ZELUnicodeString& notification, std::function<void()>) { return 0; }     // an identifier from 1
  virtual void Unsubscribe(int) {}                                     // nothing happens for 0 and unknown identifiers
};
