#pragma once
#include "knowledge/ZELIPwuParm.h"
#include "knowledge/ZELPwuUnit.h"

class ZELPwuRelation;
ZEL_DECLARE(ZELIEnumere)
ZEL_DECLARE(ZELPwuParm)

class ZEL_EXPORT ZELPwuParm : public ZELSpecObject, public virtual ZELIPwuParm, public virtual ZELIParmAsStored,
                              public virtual ZELIParmEvents
{
  ZEL_INTERFACE(ZELPwuParm)
public:
  enum class Kind { Length, Angle, Real, Integer, Boolean, String, Enumerated };

  ZELPwuParm(const ZELIContainer_var&, const ZELUnicodeString& name, Kind);

  static ZELPwuParm_var Of(const ZELISpecObject_var&);                 // null for other objects and removed parameters

  Kind GetKind() const { return kind; }
  ZELPwuMeasure GetMeasure() const;
  bool IsNumber() const { return kind <= Kind::Integer; }
  void SetChoices(const ZELIEnumere_var&);                             // of an enumerated one
  void CopyValue(ZELPwuParm& source);                                  // all that it is, but its relations
  void SetAsNew() { valuated = false; }

  // What a relation or a table writes: checked like any other value, in stored units.
  HRESULT Store(double stored);
  HRESULT Store(const ZELUnicodeString&);
  HRESULT Follow(const ZELPwuParm& source);                            // of the same kind, whichever it is
  ZELUnicodeString GetText() const;                                    // the value in words, as messages and texts show it

  const ZELPwuValue* GetValue() override;
  HRESULT Valuate(double) override;
  HRESULT ValuateBoolean(bool) override;
  HRESULT ValuateString(const ZELUnicodeString&) override;
  HRESULT ValuateIndex(int) override;
  bool HasBeenValuated() override { return valuated; }
  ZELPwuRange* GetRange() override;
  void SetRange(const ZELPwuRange& other) override { range = other; }
  ZELListValZELISpecObject_var GetRelations(int) override;
  ZELIPwuRelation_var GetDrivingRelation() override;
  void SetAccess(int mode) override { access = mode; }
  int GetAccess() override { return access; }

  double GetStoredValue() override { return stored; }
  HRESULT SetStoredValue(double) override;

  ZELUnicodeString GetNotification() override { return "ValueChanged"; }
  int Subscribe(const ZELUnicodeString&, std::function<void()>) override;
  void Unsubscribe(int) override;

protected:
  void OnRemoved() override;

private:
  friend class ZELPwuRelation;

  HRESULT Refuse(const char* key, std::vector<ZELUnicodeString> parameters);
  HRESULT RefuseValue(const ZELUnicodeString& value);                  // of another kind
  void Changed();

  Kind kind;
  double stored = 0;                                                   // a boolean 0 or 1, a choice its index
  ZELUnicodeString text;
  ZELListValZELUnicodeString choices;
  ZELPwuRange range;
  int access = 3;
  bool valuated = false;
  ZELPwuValue value;
  std::vector<ZELPwuRelation*> relations;                              // in order of creation
  std::map<int, std::function<void()>> subscribers;
  int lastSubscriber = 0;
};

// Numbers as people read them, whatever the locale.
ZEL_EXPORT ZELUnicodeString ZELPwuNumberText(double);
