/*
 * Turns the name or number that a script gives into a position from 1, and walks through a list in
 * steps. Next and Skip advance one count of passed elements, and a clone starts from that count,
 * after which the two walks are independent.
 */
#include "automation/ZELBaseCollection.h"
#include <algorithm>
#include <cmath>

namespace {

int FindByName(const ZELListValZELBaseUnknown_var& elements, const ZELUnicodeString& wanted)
{
  for (int position = 1; position <= elements.Size(); ++position) {
    const MORVAShape_var shape = elements[position];
    ZELUnicodeString name;
    if (shape && SUCCEEDED(shape->get_Name(name)) && name == wanted) return position;
  }
  return 0;
}

}

HRESULT ZELBaseCollection::get_Application(ZELBaseUnknown_var& application)
{
  application = nullptr;
  return E_NOTIMPL;
}

HRESULT ZELBaseCollection::GetSpecObjectByVariantIndex(const ZELAutomationVariant& index, const ZELListValZELBaseUnknown_var& elements,
                                                       int& position)
{
  position = 0;
  if (const auto* const name = std::get_if<ZELUnicodeString>(&index)) {
    position = FindByName(elements, *name);
    return position ? S_OK : E_FAIL;
  }
  const auto* const whole = std::get_if<int>(&index);
  const double number = whole ? *whole : std::get<double>(index);
  // The range test is negated so that NaN is refused too. With 3 elements, 2.0 gives 2, while 0,
  // 2.5 and 4 are refused.
  if (!(number >= 1 && number <= elements.Size()) || number != std::floor(number)) return E_INVALIDARG;
  position = static_cast<int>(number);
  return S_OK;
}

HRESULT ZELEnumDisp::Next(int wanted, ZELListValZELBaseUnknown_var& given, int& fetched)
{
  given.RemoveAll();
  while (given.Size() < wanted && passed < objects.Size()) given.Append(objects[++passed]);
  fetched = given.Size();
  return fetched < wanted ? S_FALSE : S_OK;
}

HRESULT ZELEnumDisp::Skip(int count)
{
  // With 5 objects and 3 passed, Skip(4) moves 2 and returns S_FALSE. A negative count moves
  // nothing and returns S_OK.
  const int skipped = std::clamp(count, 0, objects.Size() - passed);
  passed += skipped;
  return skipped < count ? S_FALSE : S_OK;
}

HRESULT ZELEnumDisp::Clone(IEnumVARIANT_var& clone)
{
  clone = ZELMake<ZELEnumDisp>(objects, passed);
  return S_OK;
}
