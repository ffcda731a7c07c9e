/*
 * Makes sheet-metal features from start-ups of a catalogue and links each to its input through
 * attributes such as "Input" and "Kind". The factories share one path: instantiate in the
 * container, then write the input link, and fail when no feature came out. The adapters at the top
 * keep no state of their own; they read and write the attributes of the feature they extend. The
 * registrations tie them, and the build that stores nothing, to the type names that the start-ups
 * carry.
 */
#include "sheet-metal/ReadyMadeFeatures.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELPrtDocument.h"
#include "mechanical/ZELPrtPart.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/FeatureTree.h"

namespace {

constexpr char kCatalogue[] = "ZELSmNewCatalogueStartUps.feat";

class StampFactory : public virtual ZELISmStampFactory
{
public:
  // Takes the container from the input, so the stamp lands beside the feature it is made for.
  // `kind` is only read here, although it comes by reference.
  HRESULT CreateStamp(const ZELISpecObject_var& input, int& kind, ZELISpecObject_var& stamp) override
  {
    // Cleared before the first return, so a missing input or container leaves no earlier stamp in
    // the caller's hands.
    stamp = nullptr;
    const ZELIContainer_var container = input ? input->GetFeatContainer() : nullptr;
    if (!container) return E_FAIL;
    ZELSHM_ForAllFactory factory;
    stamp = factory.InstanciateSHMMiniStartUpByOsm(kCatalogue, "ZELJovStamp", container);
    const ZELISpecAttrAccess_var access = stamp;
    access->SetSpecObject(access->GetAttrKey("Input"), input);
    access->SetInteger(access->GetAttrKey("Kind"), kind);
    // Insertion comes last, when the stamp already has its input and kind, and its status is the
    // result of the whole call.
    return factory.InsertionFeature(container, stamp);
  }
  HRESULT CreateStampWithReference(const ZELISpecObject_var& input, int& kind, ZELISpecObject_var& stamp) override
  {
    return CreateStamp(input, kind, stamp);
  }
};

// One class answers both interfaces and is registered for both under the same type. That is why
// GetPunch can hand out the stamp itself.
class Stamp : public virtual ZELISmStamp, public virtual ZELISmPunch
{
public:
  // The comma first assigns the punch and then yields S_OK, whatever the conversion gave.
  HRESULT GetPunch(ZELISmPunch_var& punch) override { return punch = ZELISmPunch_var(this), S_OK; }
  HRESULT SetStandard(const ZELUnicodeString& standard) override
  {
    const ZELISpecAttrAccess_var access(this);
    return access->SetString(access->GetAttrKey("Standard"), standard);
  }
  int GetKind() override
  {
    const ZELISpecAttrAccess_var access(this);
    return access->GetInteger(access->GetAttrKey("Kind"));
  }
};

class OrderProcess : public virtual ZELISHMOrderProcess
{
public:
  HRESULT GetToolSpec(ZELISpecObject_var& tool) override
  {
    // The tool is the part's main tool; without a part, or with a part that has none, the call
    // fails and `tool` is null.
    const ZELIPrtPart_var part = PartOf(ZELISpecObject_var(this));
    tool = part ? part->GetMainTool() : nullptr;
    return tool ? S_OK : E_FAIL;
  }
};

}

// The type names must match the start-up names used by the factories: "ZELJovStamp" here is the
// one that CreateStamp instantiates. A type left out of the list does not get the adapter from
// here.
ZEL_DIRECT(ZELISmStampFactory, StampFactory, "ZELJovStampFactory")
ZEL_DIRECT(ZELISmStamp, Stamp, "ZELJovStamp")
ZEL_DIRECT(ZELISmPunch, Stamp, "ZELJovStamp")
ZEL_DIRECT(ZELISHMOrderProcess, OrderProcess, "ZELSHMOrderProcess")
ZEL_DIRECT(ZELIBuild, ZELSmTransparentBuild, "ZELJovClosedCornerExtFD", "ZELJovClosedCornerExtFP", "ZELJovJogExtFD",
           "ZELJovJogExtFP", "ZELJovMultiCornerReliefExtFD", "ZELJovMultiCornerReliefExtFP", "ZELJovStamp", "ZELJovUnfoldStamp",
           "ZELJovRemoveFace", "ZELJovProtectedArea")

HRESULT ZELSmTransparentBuild::Build()
{
  // A warning and not a failure: S_OK lets the feature count as built although it has no geometry.
  ZELMfWarn(ZELSpecObject_var(this)->GetNode(), ZELMsgCatalog::BuildMessage("ZELSmModelInputError", "NoGeometry"));
  return S_OK;
}

ZELSmReadyMadeFactory::ZELSmReadyMadeFactory(const ZELISpecObject_var& feature, const ZELIContainer_var& features,
                                             const ZELUnicodeString& types, const ZELUnicodeString& type,
                                             const ZELUnicodeString& flat, const ZELUnicodeString& folded) :
  input(feature),
  container(features),
  catalogue(types),
  startUp(type),
  flatExtension(flat),
  foldedExtension(folded)
{}

ZELISpecObject_var ZELSmReadyMadeFactory::GetPart() const
{
  // Null when the features are held by a container that is not one of a part.
  const ZELIPrtContainer_var part = container;
  return part ? part->GetPart() : nullptr;
}

HRESULT ZELSmReadyMadeFactory::Create(ZELISpecObject_var& feature)
{
  // The feature is handed out before its input is linked, so the caller can hold a new feature
  // even when the returned status is a failure.
  feature = InstanciateSHMStartUpByOsm(catalogue, startUp, flatExtension, foldedExtension, container);
  const ZELISpecAttrAccess_var access = feature;
  return access ? access->SetSpecObject(access->GetAttrKey("Input"), input) : E_FAIL;
}

HRESULT ZELSmJogFactory::CreateJog(ZELISpecObject_var& created)
{
  const HRESULT status = Create(created);
  // Kept whatever the status, because CreateJogSpecs and GetJog work on this member and not on the
  // caller's variable.
  jog = created;
  return status;
}

HRESULT ZELSmJogFactory::CreateJogSpecs()
{
  // The ends come before the type; if they fail, the type is not touched.
  if (const HRESULT status = CreateJogExtremities(); FAILED(status)) return status;
  const ZELISmJog_var made = jog;
  return made ? made->CreateDefaultJogType() : E_FAIL;
}

HRESULT ZELSmFlangeFactory::CreatePredefinedFlange(ZELISpecObject_var& flange)
{
  flange = nullptr;
  // The outcome is judged by the flange, not by the status: it was cleared above, so an override
  // that makes nothing leads to E_FAIL below.
  InstanciatePredefinedFlange(flange);
  const ZELISpecAttrAccess_var access = flange;
  return access ? access->SetSpecObject(access->GetAttrKey("Input"), input) : E_FAIL;
}

ZELJovUnfoldStampFactory::ZELJovUnfoldStampFactory(const ZELISpecObject_var& feature, const ZELIContainer_var& features) :
  ZELSmReadyMadeFactory(feature, features, kCatalogue, "ZELJovUnfoldStamp") {}

ZELJovRemoveFaceFactory::ZELJovRemoveFaceFactory(const ZELISpecObject_var& feature, const ZELIContainer_var& features) :
  ZELSmReadyMadeFactory(feature, features, kCatalogue, "ZELJovRemoveFace") {}

// The only one of these factories that passes no input feature.
ZELJovProtectedAreaFactory::ZELJovProtectedAreaFactory(const ZELIContainer_var& features) :
  ZELSmReadyMadeFactory({}, features, kCatalogue, "ZELJovProtectedArea") {}

HRESULT ZELSmJogAdaptor::SetExtremities(const ZELListValZELISpecObject_var& extremities)
{
  const ZELISpecAttrAccess_var access(this);
  ZELISpecAttrKey* const key = access->GetAttrKey("Extremities");
  // Emptied first, so the new ends replace the old ones. When a later write fails, the old ends
  // are gone and those written so far remain.
  access->Unset(key);
  for (const ZELISpecObject_var& extremity : extremities)
    if (const HRESULT status = access->SetSpecObject(key, extremity); FAILED(status)) return status;
  return S_OK;
}

HRESULT ZELSmJogAdaptor::CreateJogType(ZELSHMJogDefine::JogMode mode)
{
  const ZELISpecAttrAccess_var access(this);
  return access->SetInteger(access->GetAttrKey("JogType"), mode);
}

HRESULT ZELSHMOrderProcessFactory::CreateSHMOrderProcess(ZELISpecObject_var& process)
{
  process = InstanciateSHMMiniStartUpByOsm(kCatalogue, "ZELSHMOrderProcess", container);
  return process ? S_OK : E_FAIL;
}
