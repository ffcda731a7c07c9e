/*
 * Manages the features that a generative feature makes, and lets each of these find its generator
 * and its input. The generator keeps them in a tool among its descendants, which is looked up
 * again on each call that needs it. Listing, inserting, extracting and the handling of helpers
 * fail when there is no tool; updating works on the feature alone.
 */
#include "sheet-metal/Generative.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"

namespace {

class GeneratedFeature : public virtual ZELISHM_InsideGenerative
{
public:
  // Restricts the extension to features that have a generator, although it is registered for a
  // type that others may share.
  static bool CanExtend(const ZELObject& object) { return GeneratorOf(ZELSpecObject_var(&object)) != nullptr; }

  HRESULT GetInputSpecification(ZELISpecObject_var& input, const ZELUnicodeString& view) override
  {
    // A null input still counts as success, so callers must test the object as well as the status.
    input = ZELMfResult::InputOf(ZELISpecObject_var(this), view.c_str());
    return S_OK;
  }
  HRESULT GetGenerativeFeature(ZELISpecObject_var& generator) override
  {
    generator = GeneratorOf(ZELSpecObject_var(this));
    return generator ? S_OK : E_FAIL;
  }

private:
  static ZELISpecObject_var GeneratorOf(const ZELSpecObject_var& feature) { return feature ? feature->GetGenerator() : nullptr; }
};

// The tool that holds what the feature generates; null when it has none.
ZELISpecObject_var ToolOf(const ZELSHM_NewGenerativeImpl* generative)
{
  ZELListValZELISpecObject_var tools;
  if (const ZELINewDescendants_var feature{generative}) feature->GetDescendants(ZELIMechanicalTool::ClassName(), tools);
  // Lists count from 1. If there are several tools, the first one is used.
  return tools.Size() ? tools[1] : nullptr;
}

}

ZEL_DIRECT(ZELISHM_InsideGenerative, GeneratedFeature, "SHM_NewRoot")

HRESULT ZELSHM_NewGenerativeImpl::GetAllGeneratedFeatures(ZELListValZELISpecObject_var& features)
{
  return GetGeneratedFeatures(ZELISHMBaseComponent::ClassName(), features);
}

HRESULT ZELSHM_NewGenerativeImpl::GetGeneratedFeatures(const char* interfaceName, ZELListValZELISpecObject_var& features)
{
  // Emptied before the tool is looked up, so a failure leaves no old entries behind.
  features.RemoveAll();
  const ZELINewDescendants_var tool = ToolOf(this);
  if (!tool) return E_FAIL;
  ZELListValZELISpecObject_var children;
  tool->GetDescendants(interfaceName, children);
  // The interface asked for may also be answered by helpers in the tool, so each child must be a
  // sheet metal feature too.
  for (const ZELISpecObject_var& child : children)
    if (ZELISHMBaseComponent_var(child)) features.Append(child);                         // no sketch or plane
  return S_OK;
}

HRESULT ZELSHM_NewGenerativeImpl::InsertInGeneratedFeatures(const ZELISHMBaseComponent_var& feature,
                                                            const ZELISHMBaseComponent_var& after)
{
  const ZELIMechanicalTool_var tool = ToolOf(this);
  return tool && feature ? tool->Insert(feature, after) : E_FAIL;
}

HRESULT ZELSHM_NewGenerativeImpl::UpdateInsertedFeature(const ZELISHMBaseComponent_var& feature)
{
  // Does not check that the feature lies in the tool; inserting it first is up to the caller.
  return feature ? ZELISpecObject_var(feature)->Update() : E_FAIL;
}

HRESULT ZELSHM_NewGenerativeImpl::ExtractFromGeneratedFeatures(const ZELISHMBaseComponent_var& feature)
{
  const ZELIMechanicalTool_var tool = ToolOf(this);
  return tool && feature ? tool->Extract(feature) : E_FAIL;
}

HRESULT ZELSHM_NewGenerativeImpl::AppendInTool(const ZELISpecObject_var& helper)
{
  const ZELIDescendants_var tool = ToolOf(this);
  return tool && helper ? tool->Append(helper) : E_FAIL;
}

HRESULT ZELSHM_NewGenerativeImpl::RemoveFromTool(const ZELISpecObject_var& helper)
{
  const ZELIDescendants_var tool = ToolOf(this);
  return tool && helper ? tool->Remove(helper) : E_FAIL;
}
