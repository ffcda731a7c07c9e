/*
 * Sorts the elements that a wall is tangent to by whether they can still be used, and hands out
 * the tangent faces. Run first removes the dead elements from the wall itself, then compares the
 * rest with the edges of the profile as laid on the part, and warns. Only after that does it fail
 * for elements that wait, or return the faces.
 */
#include "ZELJovDFeature_Build_Wall/src/WallTangencyResolution.h"
#include "ZELJovDFeature_Model_Wall/src/ProfileContact.h"
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "document/ZELSpecAlias.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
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
  // The search goes up from generator to generator and ends at a feature that has none.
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
  // A maker that has been deleted has no container and does not count as lacking here.
  return std::ranges::any_of(makers, [](const ZELISpecObject_var& maker) { return maker && maker->GetFeatContainer() && FailedOrInactive(maker); });
}

}

WallTangencyResolution::WallTangencyResolution(const ZELIJov_Wall_var& tangentWall, const ZELISpecObject_var& inputResult,
                                               const ZELGeoFactory_var& geoFactory, ZELSoftwareConfiguration* softwareConfiguration) :
  wall(tangentWall), input(inputResult), factory(geoFactory), configuration(softwareConfiguration)
{
  // The body stays null when the input has none; GetState then lets each element wait whose maker
  // still exists.
  ZELSmModelTools::GetBodyFromSpec(input, body);
}

HRESULT WallTangencyResolution::Run(ZELListPtrZELFace& tangentFaces)
{
  // Comes before the list is read, so that elements holds only what remains on the wall.
  RemoveGone();
  wall->GetListTangentTo(elements);
  if (body && elements.Size()) {
    FindAwayFromProfile();
    FindOnOtherSheets();
  }
  // Stands before the returns, so the designer is told of removed elements even when the build
  // fails.
  Warn();

  if (waits || std::ranges::any_of(elements, [&](const ZELISpecObject_var& element) { return GetState(element) == State::Waits; }))
    return FailOnProfile("ZELJovD_Wall_Error_ERR_0021");
  // With three elements, all of them away, the faces are left untouched and the wall stands alone;
  // an empty list ends the same way, 0 being equal to 0. With two of three away, the wall is asked
  // for its faces.
  return elements.Size() == away.Size() ? S_OK : wall->GetTangentFaces(tangentFaces);
}

WallTangencyResolution::State WallTangencyResolution::GetState(const ZELISpecObject_var& element) const
{
  // The order of the tests matters. An element is judged unsolvable only once its maker is known
  // to be sound, since a failed maker would otherwise cost the designer the element. One that is
  // no boundary reference, such as a whole feature, resolves as soon as its maker does.
  const ZELIMfBRep_var reference = element;
  const ZELISpecObject_var maker = ZELMfMakerOf(element);
  if (!maker || !maker->GetFeatContainer()) return State::Gone;                // deleted
  if (!body || FailedOrInactive(maker)) return State::Waits;
  return !reference || reference->IsSolvable() ? State::Resolves : State::Gone;
}

void WallTangencyResolution::RemoveGone()
{
  ZELListValZELISpecObject_var held;
  wall->GetListTangentTo(held);
  // Runs from the end because elements are removed by position: taking out the third of four
  // leaves the first and second where they were.
  for (int position = held.Size(); position > 0; --position) {
    const ZELISpecObject_var& element = held[position];
    if (GetState(element) != State::Gone) continue;
    wall->RemoveTangentTo(position, element);
    ZELGmoUtilitiesServices::RemoveBRep(element);
    removed = true;
  }
}

void WallTangencyResolution::FindAwayFromProfile()
{
  ZELListPtrZELFace faces;
  ZELListValZELISpecObject_var features;
  try {
    ZELJovWorkingBody laid;
    // When the profile cannot be laid, no element is put away.
    if (FAILED(LayProfile(wall, factory, configuration, body, laid))) return;
    for (const EdgeContact& contact : FindContacts(laid, body)) {
      if (contact.isInside || contact.skins.Size() != 1) continue;             // it overlaps the sheet there
      AppendWithLinked(contact.skins[1], faces);
      // Features are collected beside the faces, since an element may be a whole feature and has
      // then no cells to compare.
      AppendMakers(contact.skins[1], body, features);
      if (contact.sides.Size() == 1) AppendMakers(contact.sides[1], body, features);
    }
  }
  catch (const ZELError_var&) {
    return;                                                // that says nothing about the elements
  }

  for (const ZELISpecObject_var& element : elements) {
    if (GetState(element) != State::Resolves) continue;
    const ZELIMfBRep_var reference = element;
    // An element is along the profile if it is itself one of the makers, or if a single one of its
    // cells is among the faces.
    bool isAlong = features.Locate(element) != 0;
    if (reference) {
      const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(nullptr));
      for (ZELCell* const cell : *cells) isAlong = isAlong || faces.Locate(ZELFace_var(cell).Get());
    }
    if (isAlong) continue;
    // The face may be missing only because one of its makers failed. The element is then not given
    // up as away, and the whole run waits.
    if (LacksAMaker(element)) waits = true;
    else away.Append(element);
  }
}

void WallTangencyResolution::FindOnOtherSheets()
{
  // A single element has no other whose sheet it could differ from.
  if (elements.Size() < 2) return;
  // These elements are only collected for a warning; Run does not count them as away.
  for (const ZELISpecObject_var& element : elements)
    if (GetState(element) == State::Resolves && !away.Locate(element) && FAILED(wall->CheckTangentTo(element))) onOtherSheets.Append(element);
}

void WallTangencyResolution::Warn() const
{
  const ZELISpecObject_var feature = wall;
  const auto warn = [&](const char* key, const std::vector<ZELUnicodeString>& words = {}) {
    ZELMfWarn(feature, ZELMsgCatalog::BuildMessage(kWallErrors, key, words));
  };
  for (const ZELISpecObject_var& element : onOtherSheets) warn("Wall_OtherSheet", {ZELSpecNameOf(ZELMfMakerOf(element))});
  for (const ZELISpecObject_var& element : away) warn("Wall_AwayFromProfile", {ZELSpecNameOf(ZELMfMakerOf(element))});
  if (!removed) return;
  // The first message is for a wall that keeps some elements, the second for one that has lost
  // them all; the third follows either.
  warn(elements.Size() ? "Wall_BreakTangency_1" : "Wall_BreakTangency_2");
  warn("Wall_BreakTangency_3");
}
