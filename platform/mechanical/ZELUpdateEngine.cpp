#include "mechanical/ZELUpdateEngine.h"
#include "mechanical/NodeUpdate.h"
#include "mechanical/PartContainer.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"

ZEL_DIRECT(ZELIUpdateEngine, ZELUpdateEngine, "ZELFeatCont")

// What an object is made from may be a long chain, so it is followed on a list and not by recursion.
static void BringUpToDate(const ZELSpecObject_var& object)
{
  if (object->IsUpToDate()) return;
  std::deque<NodeUpdate> open;
  open.emplace_back(object);
  while (!open.empty()) {
    if (const ZELSpecObject_var input = open.back().GetNextInput()) open.emplace_back(input);
    else {
      open.back().Build();
      open.pop_back();
    }
  }
}

static bool HoldsParameters(const ZELISpecObject_var& object)
{
  return object && object->IsOfLateType("SHM_PartParameters");
}

static bool IsParameterSet(ZELISpecObject& object)
{
  return HoldsParameters(object.GetFather());
}

// The part's parameters may give features another input, such as a bend table: so they go before any feature.
static void UpdateParameters(const PartContainer& container)
{
  for (ZELISpecObject* const object : std::set(container.failed)) {
    if (!IsParameterSet(*object)) continue;
    object->SetToBeUpdated();                              // the file that it missed may be there now
    object->GetFather()->SetToBeUpdated();                 // by which the update comes to it
  }
  const ZELSpecObject_var root = container.part;
  ZELISpecObject_var child;
  for (int position = 1; root && SUCCEEDED(root->GetChild(position, child)); ++position)
    if (HoldsParameters(child)) BringUpToDate(child);
}

HRESULT ZELUpdateEngine::Update(const ZELISpecObject_var& object, ZELISpecObject_var* failed)
{
  if (!object) return E_FAIL;
  if (ZELMfResult::IsResult(object)) return S_OK;         // asking it never starts its feature
  const ZELSpecObject_var node = ZELSpecObject_var(object)->GetNode();
  UpdateParameters(PartContainer::Of(node->GetFeatContainer()));
  BringUpToDate(node);

  // A generated feature is not built when its generator cannot be.
  const ZELISpecObject_var built = node->IsUpToDate() ? node->GetNode() : node->GetGenerator();
  const ZELMfErrUpdate_var error = built && built->IsUpToDate() ? ZELIUpdateError_var(built)->GetUpdateError() : nullptr;
  if (!error) return S_OK;
  if (failed) *failed = built;
  ZELError::Throw(error);
}

int ZELUpdateEngine::Update(const ZELIPrtPart_var& part)
{
  const ZELSpecObject_var root = part;
  const PartContainer& container = PartContainer::Of(root->GetFeatContainer());
  UpdateParameters(container);
  const ZELMechanicalTool_var tool = part->GetMainTool();
  const auto updateChildren = [&](ZELSpecObject& father) {
    ZELISpecObject_var child;
    for (int position = 1; SUCCEEDED(father.GetChild(position, child)); ++position)
      if (child != tool) BringUpToDate(child);
  };

  updateChildren(*root);
  ZELISpecObject_var feature = tool->GetFeature(1);
  for (; feature; feature = tool->GetFeature(tool->GetPlace(feature) + 1)) {   // a build may insert or remove some
    if (ZELSpecObject_var(feature)->IsUpToDate()) continue;
    BringUpToDate(feature);
    container.factory->LetDomainsRest();
    container.factory->Purge();                            // what the update before has left would slow down the next features
  }
  updateChildren(*tool);

  container.factory->Purge();
  return std::ranges::count_if(container.failed, [&](ZELISpecObject* object) {
    const ZELISpecObject_var father = object->GetFather(); // what fails inside a feature is the feature's failure
    return father == tool || father == root || IsParameterSet(*object);
  });
}
