/*
 * Gives tests objects from a small catalogue of their own. The constructor loads the start-ups
 * from the text below, and Make looks them up by name and creates instances in the container. The
 * free functions work on any object, catalogue or status.
 */
#include "support/SpecDocument.h"
#include "document/ZELSpecCatalogue.h"
#include "object-modeler/ZELError.h"
#include "support/TemporaryFolder.h"

namespace {

constexpr char kStartUps[] = R"(
startup TestItem
  Integer      integer in
  Double       double in
  Boolean      boolean in
  String       string in
  Link         link in
  SecondLink   link in
  Made         link out
  Remark       link neutral
  ListInteger  list integer in
  ListLink     list link in
startup TestFeature : TestItem
startup TestExtension
  Shown        link in extended
  Link         link in
startup TestResult
)";

}

SpecDocument::SpecDocument()
{
  // Make finds the catalogue by this name, so the two must agree.
  LoadCatalogue("TestStartUps", kStartUps);
}

ZELSpecObject_var SpecDocument::Make(const char* startUp, const ZELISpecObject_var& extended) const
{
  return ZELSpecCatalogue::Instanciate(ZELSpecCatalogue::Get("TestStartUps")->Find(startUp), container, extended);
}

ZELSpecObject_var SpecDocument::MakeUpToDate(const char* startUp) const
{
  const ZELSpecObject_var object = Make(startUp);
  BringUpToDate(object);
  return object;
}

ZELISpecAttrKey* Key(const char* name)
{
  return ZELISpecAttrKey::Of(name);
}

void BringUpToDate(const ZELISpecObject_var& object)
{
  // The update happens within the life of this object; nothing else is called on it.
  const ZELSpecUpdate update(object);
}

HRESULT LoadCatalogue(const char* name, const ZELUnicodeString& text)
{
  // Removed at the end of the function, so the file exists until Load has returned.
  const TemporaryFolder folder;
  return ZELSpecCatalogue::Load(folder.Write(std::string(name) + ".feat", text));
}

ZELUnicodeString Reason(HRESULT status)
{
  const ZELError_var error = ZELError::ZELGetLastError(status);
  return error ? error->GetNLSMessage() : "";
}
