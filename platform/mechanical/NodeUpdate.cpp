/*
 * Brings one object up to date in two stages. GetNextInput is called until it gives null, and each
 * object it names is to be updated in between; Build then does the work. The generator and the
 * previous feature come first, and only after them does Begin open the update, mark the object in
 * its tool and gather the inputs. Build runs the extensions before the object itself and passes a
 * failure down that chain. The destructor gives the tool back the feature that was in update
 * before.
 */
#include "mechanical/NodeUpdate.h"
#include "document/ZELIBuild.h"
#include "geometry/KernelFailure.h"
#include "mechanical/CellReference.h"
#include "mechanical/PartContainer.h"
#include "mechanical/StoredResult.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "runtime/ZELTrace.h"

// What stands behind a feature that is in update has to wait: it is built on that feature.
bool NodeUpdate::IsDue(const ZELSpecObject_var& object)
{
  if (object->IsUpToDate() || object->IsInUpdate()) return false;
  // Checked for the generators as well, since a generated feature waits wherever its generator has
  // to. With place 3 in update, a feature at place 5 is not due, but one at place 2 is.
  for (ZELISpecObject_var feature = object; feature; feature = ZELSpecObject_var(feature)->GetGenerator()) {
    const ZELMechanicalTool_var holder = ZELMechanicalTool::Of(feature);
    if (holder && holder->inUpdate && holder->GetPlace(feature) > holder->GetPlace(holder->inUpdate)) return false;
  }
  return true;
}

ZELSpecObject_var NodeUpdate::GetNextInput()
{
  if (!update) {
    if (!IsDue(node)) return {};
    const ZELSpecObject_var generator = node->GetGenerator();
    // Null is returned here without Begin, so a later Build does nothing.
    if (generator && !generator->IsInUpdate()) return IsDue(generator) ? generator : nullptr;        // it builds this one in its turn
    if (const ZELSpecObject_var previous = FindPrevious(); previous && IsDue(previous)) return previous;
    Begin();
  }
  // The position moves on before the test, so each entry is offered at most once, even if its
  // update leaves it due.
  while (nextInput <= inputs.Size())
    if (const ZELSpecObject_var input = inputs[nextInput++]; IsDue(input)) return input;
  return {};
}

// All that belongs to a feature sees the part as the feature before has left it.
ZELISpecObject_var NodeUpdate::FindPrevious() const
{
  // The search starts with the object itself, so a feature finds its predecessor, and a sketch
  // below it finds the same one.
  for (ZELISpecObject_var above = node; above; above = above->GetFather())
    if (const ZELMechanicalTool_var holder = ZELMechanicalTool::Of(above)) return holder->GetFeature(holder->GetPlace(above) - 1);
  return {};
}

void NodeUpdate::Begin()
{
  update.emplace(node);
  tool = ZELMechanicalTool::Of(node);
  // Updates can nest in one tool, so the feature that was marked before is remembered for the
  // destructor.
  if (tool) outer = std::exchange(tool->inUpdate, node);
  if (const ZELIMfSynchroFailureReportMng_var reports = tool ? PartContainer::Of(node->GetFeatContainer()).GetFailureReportMng() : nullptr)
    reports->SetFeature(node);

  ZELListValZELISpecObject_var children;
  ZELISpecObject_var child;
  for (int position = 1; SUCCEEDED(node->GetChild(position, child)); ++position) {
    const ZELMechanicalTool_var childTool = child;
    // A tool below the feature holds what it generates. That is no input: IsDue and GetNextInput
    // leave it to its generator.
    if (childTool) generated = childTool;
    else children.Append(child);
  }
  // Comes before any input is handed out, so references have followed the part by the time a
  // sketch on them is built.
  if (tool) FollowPart(children);
  node->GetInputs(inputs);
  inputs.Append(children);
}

// A sketch may lie on a face of the part as the feature gets it now.
void NodeUpdate::FollowPart(const ZELListValZELISpecObject_var& children)
{
  ZELListValZELISpecObject_var below = children;
  for (const ZELISpecObject_var& child : children) ZELIDescendants_var(child)->GetAllChildren(ZELIMfBRep::ClassName(), below);
  for (const ZELIMfBRep_var reference : below)
    if (auto* const follower = dynamic_cast<CellReference*>(reference.Get())) follower->Follow();
}

NodeUpdate::~NodeUpdate()
{
  if (update && tool) tool->inUpdate = outer;
}

void NodeUpdate::Build()
{
  if (!update) return;
  const ZELErrorScope scope;
  // Old errors have to go first, because Run adds a general error only where none is set.
  ZELIUpdateError_var(node)->ClearUpdateError();
  // The build starts from the result before it. An inactive feature leaves just below, and so
  // passes that result on unchanged.
  Show(&ZELMfResult::InputOf, node);
  if (ZELIMechanicalProperties_var(node)->IsInactive()) return;

  // Once this is false, nothing further is run; the remaining steps only reset what they held.
  bool isBuilt = !TakeErrorOfOwnInput();
  ZELListValZELISpecObject_var extensions;
  node->GetExtensions(extensions);
  for (const ZELISpecObject_var& extension : extensions) isBuilt = Build(extension, isBuilt);
  // Taken before the object's own build, so that a failure there still shows the generated
  // features. A failed input or extension rules them out.
  const bool generates = isBuilt && generated;
  isBuilt = Build(node, isBuilt);
  const ZELISpecObject_var last = generates ? generated->GetLastFeature() : nullptr;
  if (last) Show(&ZELMfResult::ResultOf, last);            // also when one of the generated ones has failed
  else if (!isBuilt) Show(&ZELMfResult::InputOf, node);
}

// The results take over what is found for the other feature.
void NodeUpdate::Show(Find find, const ZELISpecObject_var& feature)
{
  // An object without a stored result is skipped, while a missing one on the other side empties
  // the object's own.
  for (const char* const view : ZELMfView::Both) {
    const StoredResult_var result = StoredResult::Of(ZELMfResult::ResultOf(node, view));
    const StoredResult_var shown = StoredResult::Of(find(feature, view));
    if (result) result->Take(shown ? shown->Share() : nullptr);
  }
}

// A feature fails with the words of its sketch.
bool NodeUpdate::TakeErrorOfOwnInput()
{
  ZELListValZELISpecObject_var used;
  node->GetInputs(used);
  for (const ZELISpecObject_var& input : used) {
    // Only errors of inputs below the feature are taken over, and the first one found decides.
    if (!node->IsDescendant(input)) continue;
    const ZELMfErrUpdate_var error = ZELIUpdateError_var(input)->GetUpdateError();
    if (error) return SUCCEEDED(ZELIUpdateError_var(node)->SetUpdateError(error));
  }
  return false;
}

// What a part held itself is lost when it cannot be built again.
bool NodeUpdate::Build(const ZELISpecObject_var& part, bool canBuild)
{
  const ZELIBuild_var build = part;
  // A part that cannot be built at all hands on `canBuild` as it came and keeps its result. When
  // `canBuild` is false, Run is not called.
  if (!build || (canBuild && Run(*build))) return canBuild;
  if (const StoredResult_var own = StoredResult::Of(part)) own->ResetResult();
  return false;
}

bool NodeUpdate::Run(ZELIBuild& build)
{
  ZELError_var reason;
  try {
    const HRESULT status = WithKernelErrors([&] { return build.Build(); });
    if (SUCCEEDED(status)) return true;
    // Asks first for the error that goes with this status, then for the last one of any kind.
    reason = ZELError::ZELGetLastError(status);
    if (!reason) reason = ZELError::ZELGetLastError();
  }
  catch (const ZELError_var& error) {
    reason = error;
  }
  catch (const std::exception& fault) {
    // The text goes to the trace alone; `reason` stays empty, and the object gets an update error
    // without one.
    ZELTrace::Write(fault.what());
  }

  const ZELIUpdateError_var errors = node;
  const auto own = ZELMfErrUpdate_var(reason);
  // An update error replaces what is there. Any other reason is wrapped, but only if the build has
  // not set an error itself.
  if (own) errors->SetUpdateError(own);
  else if (!errors->GetUpdateError()) errors->SetUpdateError(reason ? ZELMake<ZELMfErrUpdate>(reason) : ZELMake<ZELMfErrUpdate>());
  return false;
}
