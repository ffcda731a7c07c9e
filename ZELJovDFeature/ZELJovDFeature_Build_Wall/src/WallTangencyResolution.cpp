#include "ZELJovDFeature_Build_Wall/src/WallTangencyResolution.h"
#include "ZELJovDFeature_Model_Wall/src/ProfileContact.h"
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELError.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

namespace {

// A generated feature is as good as the one that generates it.
bool FailedOrInactive(const ZELISpecObject_var& feature)
{
  const ZELIUpdateError_var errors = feature;
  const ZELIMechanicalProperties_var properties = feature;
  if ((errors && errors->GetUpdateError()) || (properties && properties->IsInactive())) return true;
  ZELISpecObject_var generator;
  if (const ZELISHM_InsideGenerative_var generated = feature) generated->GetGenerativeFeature(generator);
  return generator && FailedOrInactive(generator);
}

// Where sheets were joined, several features have made one face. It may have reached the wall by one of them alone.
bool LacksAMaker(const ZELISpecObject_var& element)
{
  ZELListValZELISpecObject_var makers;
  if (const ZELIMove_var history = element) history->GetRelatedObjects(makers);
  return std::ranges::any_of(makers, [](const ZELISpecObject_var& maker) { return maker && maker->GetFeatContainer() && FailedOrInactive(maker); });
}

}

WallTangencyResolution::WallTangencyResolution(const ZELIJov_Wall_var& tangentWall, const ZELISpecObject_var& inputResult,
                                               const ZELGeoFactory_var& geoFactory, ZELSoftwareConfiguration* softwareConfiguration) :
  wall(tangentWall), input(inputResult), factory(geoFactory), configuration(softwareConfiguration)
{
  ZELSmModelTools::GetBodyFromSpec(input, body);
}

HRESULT WallTangencyResolution::Run(ZELListPtrZELFace& tangentFaces)
{
  ZELListValZELISpecObject_var elements;
  wall->GetListTangentTo(elements);
  if (elements.Size() == 0) return S_OK;
  RemoveGone();
  if (body) {
    RemoveFromOtherSheets();
    RemoveAwayFromProfile();
  }
  if (removed || !onOtherSheets.empty()) Warn();

  wall->GetListTangentTo(elements);
  if (elements.Size() == 0) return S_OK;
  if (waits || std::ranges::any_of(elements, [&](const ZELISpecObject_var& element) { return GetState(element) == State::Waits; }))
    return FailOnProfile("ZELJovD_Wall_Error_ERR_0021");
  return wall->GetTangentFaces(tangentFaces);
}

WallTangencyResolution::State WallTangencyResolution::GetState(const ZELISpecObject_var& element) const
{
  const ZELIMfBRep_var reference = element;
  const ZELISpecObject_var maker = ZELMfMakerOf(element);
  if (!maker || !maker->GetFeatContainer()) return State::Gone;                // deleted
  if (!body || FailedOrInactive(maker)) return State::Waits;
  return !reference || reference->IsSolvable() ? State::Resolves : State::Gone;
}

void WallTangencyResolution::RemoveGone()
{
  ZELListValZELISpecObject_var elements;
  wall->GetListTangentTo(elements);
  for (int position = elements.Size(); position > 0; --position)
    if (GetState(elements[position]) == State::Gone) Remove(position, elements[position]), removed = true;
}

void WallTangencyResolution::RemoveFromOtherSheets()
{
  ZELListValZELISpecObject_var elements;
  wall->GetListTangentTo(elements);
  if (elements.Size() < 2) return;
  for (int position = elements.Size(); position > 0; --position) {
    const ZELISpecObject_var element = elements[position];
    if (GetState(element) != State::Resolves || SUCCEEDED(wall->CheckTangentTo(element))) continue;
    onOtherSheets.push_back(ZELSpecNameOf(ZELMfMakerOf(element)));
    Remove(position, element);
  }
}

void WallTangencyResolution::RemoveAwayFromProfile()
{
  ZELListPtrZELFace faces;
  ZELListValZELISpecObject_var features;
  try {
    ZELJovWorkingBody laid;
    if (FAILED(LayProfile(wall, factory, configuration, body, laid))) return;
    for (const EdgeContact& contact : FindContacts(laid, body)) {
      if (contact.isInside || contact.skins.Size() != 1) continue;             // it overlaps the sheet there
      AppendWithLinked(contact.skins[1], faces);
      AppendMakers(contact.skins[1], body, features);
      if (contact.sides.Size() == 1) AppendMakers(contact.sides[1], body, features);
    }
  }
  catch (const ZELError_var&) {
    return;                                                // that says nothing about the elements
  }

  ZELListValZELISpecObject_var elements;
  wall->GetListTangentTo(elements);
  for (int position = elements.Size(); position > 0; --position) {
    const ZELISpecObject_var& element = elements[position];
    if (GetState(element) != State::Resolves) continue;
    const ZELIMfBRep_var reference = element;
    bool isAlong = features.Locate(element) != 0;
    if (reference) {
      const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(nullptr));
      for (ZELCell* const cell : *cells) isAlong = isAlong || faces.Locate(ZELFace_var(cell).Get());
    }
    if (isAlong || !GivesASheet()) continue;
    if (LacksAMaker(element)) waits = true;
    else Remove(position, element), removed = true;
  }
}

// While its outline is wrong, a wall is not built, and where it lies says nothing about the elements.
bool WallTangencyResolution::GivesASheet() const
{
  ZELBody_var sheet;
  const HRESULT status = wall->CreateThickBody(factory, sheet);
  const ZELJovWorkingBody made(sheet);
  return SUCCEEDED(status);
}

void WallTangencyResolution::Remove(int position, const ZELISpecObject_var& element)
{
  wall->RemoveTangentTo(position, element);
  ZELGmoUtilitiesServices::RemoveBRep(element);
}

void WallTangencyResolution::Warn() const
{
  ZELListValZELISpecObject_var left;
  wall->GetListTangentTo(left);
  const ZELISpecObject_var feature = wall;
  const ZELIPrtContainer_var container = feature->GetFeatContainer();
  const ZELIMfSynchroFailureReportMng_var reports = container ? container->GetFailureReportMng() : nullptr;
  if (!reports) return;
  for (const ZELUnicodeString& name : onOtherSheets)
    reports->AddReport(feature, ZELMsgCatalog::BuildMessage(kWallErrors, "Wall_OtherSheet", {name}));
  if (!removed) return;
  for (const char* key : {left.Size() ? "Wall_BreakTangency_1" : "Wall_BreakTangency_2", "Wall_BreakTangency_3"})
    reports->AddReport(feature, ZELMsgCatalog::BuildMessage(kWallErrors, key));
}
