/*
 * Checks the dictionary that maps an interface and a type of object to the function creating the
 * answer. Every entry is tried on a bare object of its type. For the classes of one module, the
 * name, interface, lifetime and type are compared with a list kept in a text file. The lifetime is
 * found by asking twice and comparing what comes back.
 */
#include "object-modeler/ZELFillDictionary.h"
#include "object-modeler/ZELList.h"
#include "object-modeler/ZELOMModule.h"
#include "object-modeler/ZELObject.h"
#include <gtest/gtest.h>
#include <algorithm>
#include <dlfcn.h>
#include <fstream>
#include <set>
#include <sstream>

namespace {

// What one interface is answered with on one type of object.
struct Answer
{
  ZELCreationFunction create;
  const ZELIID* interface;

  ZELBaseUnknown_var On(const ZELHandle<ZELObject>& object) const
  {
    // The function returns an untyped pointer to the interface, or null if it has no answer for
    // this object. The interface's own converter turns it into the base type.
    void* const made = create(object.Get(), nullptr);
    return made ? ZELBaseUnknown_var::Adopt(interface->back(made)) : nullptr;
  }
};

Answer FindAnswer(const ZELUnicodeString& lateType, const ZELUnicodeString& interface)
{
  const ZELIID* const id = ZELMetaClass::FindInterface(interface)->interface;
  return {ZELFillDictionary::Find(ZELMetaClass::OfLateType(lateType), *id), id};
}

// How long the object lives that answers.
const char* LifeOf(const Answer& answer, const ZELHandle<ZELObject>& object)
{
  // Both answers are held at once, so different addresses really mean two objects and not one
  // address used again.
  const ZELBaseUnknown_var first = answer.On(object), second = answer.On(object);
  if (first.Get() == second.Get()) return first->GetMetaObject()->kind == ZELClassKind::Kept ? "kept" : "shared";
  Dl_info line;
  // For answers made anew each time, the symbol name of the creating function tells the two kinds
  // apart.
  dladdr(reinterpret_cast<void*>(answer.create), &line);
  return std::string_view(line.dli_sname).starts_with("CreateBOA") ? "direct" : "forwarding";
}

using Line = std::array<ZELUnicodeString, 4>;              // class, interface, life, type of object

std::set<Line> ReadLines()
{
  std::set<Line> lines;
  std::ifstream file("tests/foundation/classes.txt");
  for (std::string text; std::getline(file, text);) {
    std::istringstream words(text);
    ZELUnicodeString name, interface, life, lateType;
    // The rest of the line is a list of types, and each gives an entry of its own: three words and
    // two types make two entries. Lines whose first word is "#" give none.
    words >> name >> interface >> life;
    while (name != "#" && words >> lateType) lines.insert({name, interface, life, lateType});
  }
  return lines;
}

}

TEST(Registrations, EachClassServesABareObject)
{
  for (const auto& [lateType, interface] : ZELFillDictionary::Entries()) {
    SCOPED_TRACE(interface + " on " + lateType);
    const Answer answer = FindAnswer(lateType, interface);
    const auto object = ZELMake<ZELObject>(lateType);
    // An entry may decline a bare object, which is no failure here.
    if (const ZELBaseUnknown_var made = answer.On(object)) {
      EXPECT_EQ(made->GetImpl(), object.Get());
    }
  }
}

TEST(Registrations, AreThoseOnWhichOtherProductsRely)
{
  std::set<Line> found;
  for (const auto& [lateType, interface] : ZELFillDictionary::Entries()) {
    const Answer answer = FindAnswer(lateType, interface);
    const auto object = ZELMake<ZELObject>(lateType);
    const ZELBaseUnknown_var made = answer.On(object);
    const ZELMetaClass* const meta = made ? made->GetMetaObject() : nullptr;
    if (!meta || meta->module != ZELOMModule::Find("ZELJovDFeature")) continue;
    found.insert({meta->name, interface, LifeOf(answer, object), lateType});
  }
  const std::set<Line> promised = ReadLines();
  ASSERT_FALSE(promised.empty()) << "run the tests from the folder of the sources";
  std::vector<Line> differences;
  // Both sets are sorted, as this algorithm requires. The result holds entries that are missing on
  // either side.
  std::ranges::set_symmetric_difference(found, promised, std::back_inserter(differences));
  EXPECT_EQ(differences, std::vector<Line>());
}
