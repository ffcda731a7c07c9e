/*
 * Gives objects their update error and puts its text together. UpdateError holds the error and
 * keeps the part container's set of failed objects in step with it. ZELMfErrUpdate borrows its
 * words from the cause and adds the feature's name where they lack it.
 */
#include "mechanical/ZELMfErrUpdate.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecObject.h"
#include "mechanical/PartContainer.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"

namespace {

constexpr char kCatalogue[] = "ZELMechanicalError";

class UpdateError : public virtual ZELIUpdateError
{
public:
  // Takes the object out of the failed set, where its entry must not outlive it.
  ~UpdateError() override { SetUpdateError(nullptr); }

  HRESULT SetUpdateError(ZELIn<ZELMfErrUpdate> other) override
  {
    if (!error && !other) return S_OK;
    error = ZELMfErrUpdate_var(other.Get());
    const ZELISpecObject_var object(this);
    // Only the first object to get the error becomes its feature. If A fails and B is then given
    // the same error, both are in the failed set, but the text still names A.
    if (error && !error->GetAssociatedFeature()) error->SetAssociatedFeature(object);
    if (const ZELIContainer_var container = object->GetFeatContainer()) {
      auto& failed = PartContainer::Of(container).failed;
      if (error) failed.insert(object.Get());
      else failed.erase(object.Get());
    }
    return S_OK;
  }
  ZELMfErrUpdate_var GetUpdateError() override { return error; }
  HRESULT ClearUpdateError() override { return SetUpdateError(nullptr); }

private:
  ZELMfErrUpdate_var error;
};

}

ZEL_KEPT(ZELIUpdateError, UpdateError, "ZELSpecObject")

ZELMfErrUpdate::ZELMfErrUpdate() : ZELError("UnknownFailure", kCatalogue) {}

// The cause is read at once for its key and catalogue, so it must not be null.
ZELMfErrUpdate::ZELMfErrUpdate(const ZELError_var& cause) : ZELError(cause->GetKey(), cause->GetCatalogue()), reason(cause) {}

void ZELMfErrUpdate::AddSickFeature(const ZELISpecObject_var& input)
{
  if (input && !IsSick(input)) sickFeatures.Append(input);
}

bool ZELMfErrUpdate::IsSick(const ZELISpecObject_var& input) const
{
  return sickFeatures.Locate(input) > 0;
}

void ZELMfErrUpdate::SetAssociatedFeature(const ZELISpecObject_var& failed)
{
  feature = failed;
  name = ZELSpecNameOf(failed);
}

bool ZELMfErrUpdate::NamesFeature(const ZELUnicodeString& text) const
{
  return text.find(name) != text.npos;
}

// The cause's request is used only when it names the feature; otherwise the catalogue's message
// with the name stands in for it.
ZELUnicodeString ZELMfErrUpdate::GetNLSRequest() const
{
  const ZELUnicodeString request = reason ? reason->GetNLSRequest() : "";
  return !request.empty() && NamesFeature(request) ? request : ZELMsgCatalog::BuildMessage(kCatalogue, "Feature", {name});
}

ZELUnicodeString ZELMfErrUpdate::GetNLSDiagnostic() const
{
  if (const auto shown = diagnostics.find(1); shown != diagnostics.end()) return shown->second;
  if (!reason) return ZELError::GetNLSDiagnostic();
  const ZELUnicodeString step = reason->GetNLSRequest();
  // A step that does not name the feature was left out by GetNLSRequest, so it goes before the
  // diagnostic here: "Offset" and "Too thick." give "Offset Too thick." A step that does name it
  // is already in the request and would appear twice.
  return step.empty() || NamesFeature(step) ? reason->GetNLSDiagnostic() : step + " " + reason->GetNLSDiagnostic();
}
