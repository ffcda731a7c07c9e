#include "knowledge/ZELPwuParm.h"
#include "document/ZELSpecCatalogue.h"
#include "knowledge/ZELPwuRelation.h"
#include "object-modeler/ZELError.h"
#include <charconv>
#include <cmath>

namespace {

constexpr double kLastDigit = 1e-9;                        // a value that comes back from metres or radians may miss a bound by this

const char* UnitOf(ZELPwuMeasure measure)
{
  return measure == ZELPwuMeasure::Length ? " mm" : measure == ZELPwuMeasure::Angle ? " deg" : "";
}

ZELISpecObject_var StartUp()
{
  return ZELSpecCatalogue::FindByPath("`ZELPwuParm`@`ZELSmNewCatalogueStartUps.feat`");
}

}

ZELUnicodeString ZELPwuNumberText(double number)
{
  char text[32];
  const auto end = std::to_chars(text, text + sizeof text, number, std::chars_format::general, 10).ptr;
  return {text, end};
}

void ZELPwuRange::SetBounds(double lowest, int kindOfLowest, double highest, int kindOfHighest)
{
  lower = lowest, lowerKind = kindOfLowest, upper = highest, upperKind = kindOfHighest;
}

void ZELPwuRange::GetBounds(double& lowest, int& kindOfLowest, double& highest, int& kindOfHighest) const
{
  lowest = lower, kindOfLowest = lowerKind, highest = upper, kindOfHighest = upperKind;
}

bool ZELPwuRange::Allows(double value) const
{
  if (lowerKind == Included && value < lower - kLastDigit) return false;
  if (lowerKind == Excluded && value <= lower) return false;
  if (upperKind == Included && value > upper + kLastDigit) return false;
  return upperKind != Excluded || value < upper;
}

ZELUnicodeString ZELPwuRange::GetText(const char* unit) const
{
  ZELUnicodeString text;
  if (lowerKind != None) text = (lowerKind == Included ? "at least " : "more than ") + ZELPwuNumberText(lower) + unit;
  if (upperKind != None) {
    if (!text.empty()) text += " and ";
    text += (upperKind == Included ? "at most " : "less than ") + ZELPwuNumberText(upper) + unit;
  }
  return text;
}

ZELPwuParm::ZELPwuParm(const ZELIContainer_var& container, const ZELUnicodeString& parameter, Kind ofValue) :
  ZELSpecObject(container, StartUp()), kind(ofValue)
{
  name = parameter;
}

ZELPwuParm_var ZELPwuParm::Of(const ZELISpecObject_var& object)
{
  return object && object->GetFeatContainer() ? ZELPwuParm_var(object) : nullptr;
}

void ZELPwuParm::SetChoices(const ZELIEnumere_var& type)
{
  choices.RemoveAll();
  if (type) type->GetValues(choices);
}

void ZELPwuParm::CopyValue(ZELPwuParm& source)
{
  kind = source.kind;
  stored = source.stored;
  text = source.text;
  choices = source.choices;
  range = source.range;
  access = source.access;
  valuated = source.valuated;
  Changed();
}

ZELPwuMeasure ZELPwuParm::GetMeasure() const
{
  return kind == Kind::Length ? ZELPwuMeasure::Length : kind == Kind::Angle ? ZELPwuMeasure::Angle : ZELPwuMeasure::Plain;
}

ZELUnicodeString ZELPwuParm::GetText() const
{
  if (kind == Kind::String) return text;
  if (kind == Kind::Boolean) return stored != 0 ? "true" : "false";
  if (kind == Kind::Enumerated) return stored >= 1 && stored <= choices.Size() ? choices[static_cast<int>(stored)] : ZELUnicodeString();
  return ZELPwuNumberText(stored) + UnitOf(GetMeasure());
}

const ZELPwuValue* ZELPwuParm::GetValue()
{
  value.real = stored / ZELPwuStoredSize(GetMeasure());
  value.text = IsNumber() ? ZELPwuNumberText(stored) : GetText();
  return &value;
}

HRESULT ZELPwuParm::Valuate(double number)
{
  return IsNumber() ? Store(number * ZELPwuStoredSize(GetMeasure())) : RefuseValue(ZELPwuNumberText(number));
}

HRESULT ZELPwuParm::ValuateBoolean(bool on)
{
  return kind == Kind::Boolean ? Store(on ? 1 : 0) : RefuseValue(on ? "true" : "false");
}

HRESULT ZELPwuParm::ValuateString(const ZELUnicodeString& other)
{
  return kind == Kind::String ? Store(other) : RefuseValue("\"" + other + "\"");
}

HRESULT ZELPwuParm::ValuateIndex(int index)
{
  return kind == Kind::Enumerated ? Store(index) : RefuseValue(std::to_string(index));
}

HRESULT ZELPwuParm::Store(double number)
{
  if (kind >= Kind::Integer && number != std::round(number)) return RefuseValue(ZELPwuNumberText(number));
  if (kind == Kind::Enumerated && (number < 1 || number > choices.Size()))
    return Refuse("Choice", {ZELPwuNumberText(number), std::to_string(choices.Size())});
  const char* const unit = UnitOf(GetMeasure());
  if (IsNumber() && !range.Allows(number)) return Refuse("Range", {ZELPwuNumberText(number) + unit, range.GetText(unit)});
  const HRESULT status = SetStoredValue(number);
  valuated |= SUCCEEDED(status);
  return status;
}

HRESULT ZELPwuParm::Store(const ZELUnicodeString& other)
{
  if (kind == Kind::Enumerated) {
    const int index = choices.Locate(other);
    return index ? Store(index) : RefuseValue("\"" + other + "\"");
  }
  if (kind != Kind::String) return RefuseValue("\"" + other + "\"");
  valuated = true;
  if (std::exchange(text, other) != other) Changed();
  return S_OK;
}

HRESULT ZELPwuParm::Follow(const ZELPwuParm& source)
{
  return kind == Kind::String ? Store(source.text) : Store(source.stored);
}

HRESULT ZELPwuParm::SetStoredValue(double number)
{
  if (kind == Kind::String || !std::isfinite(number)) return RefuseValue(ZELPwuNumberText(number));
  if (stored == number) return S_OK;
  stored = number;
  Changed();
  return S_OK;
}

ZELPwuRange* ZELPwuParm::GetRange()
{
  return IsNumber() ? &range : nullptr;
}

ZELListValZELISpecObject_var ZELPwuParm::GetRelations(int wanted)
{
  ZELListValZELISpecObject_var list;
  for (ZELPwuRelation* const relation : relations)
    if (wanted == 0 || (wanted == 1 ? relation->Uses(*this) : relation->Constrains(*this))) list.Append(ZELISpecObject_var(relation));
  return list;
}

ZELIPwuRelation_var ZELPwuParm::GetDrivingRelation()
{
  ZELPwuRelation* newest = nullptr;
  for (ZELPwuRelation* const relation : relations) {
    if (!relation->Constrains(*this)) continue;
    newest = relation;
    if (relation->IsActive()) break;
  }
  return ZELIPwuRelation_var(newest);
}

int ZELPwuParm::Subscribe(const ZELUnicodeString& notification, std::function<void()> callback)
{
  if (notification != GetNotification() || !callback) return 0;
  subscribers.emplace(++lastSubscriber, std::move(callback));
  return lastSubscriber;
}

void ZELPwuParm::Unsubscribe(int identifier)
{
  subscribers.erase(identifier);
}

// What is called here may delete relations and subscriptions: work on copies.
void ZELPwuParm::Changed()
{
  SetToBeUpdated();
  const ZELPwuParm_var alive(this);
  std::vector<ZELHandle<ZELPwuRelation>> users;
  for (ZELPwuRelation* const relation : relations)
    if (relation->IsActive() && relation->Uses(*this)) users.emplace_back(relation);
  for (const auto& relation : users)
    if (relation->IsActive()) relation->Evaluate();
  for (const auto& [identifier, callback] : std::map(subscribers))
    if (subscribers.contains(identifier)) callback();
}

void ZELPwuParm::OnRemoved()
{
  while (!relations.empty()) relations.back()->Lose(*this);
}

HRESULT ZELPwuParm::Refuse(const char* key, std::vector<ZELUnicodeString> parameters)
{
  parameters.insert(parameters.begin(), name);
  return ZELError::GetReturn(0, ZELMake<ZELInputError>(key, "ZELPwuError", parameters));
}

HRESULT ZELPwuParm::RefuseValue(const ZELUnicodeString& other)
{
  constexpr const char* kinds[] = {"a length", "an angle", "a number", "a whole number", "true or false", "a text", "one of its choices"};
  return Refuse("Kind", {other, kinds[static_cast<int>(kind)]});
}
