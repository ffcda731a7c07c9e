// A designer can give an extrusion another profile and other limits, and let other places of the profile stay in place, tear or have bend
// values of their own.
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionChecker.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionImpl.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ReplaceFamily.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"

namespace {

// These names stand in the table and are compared again in Replace, where lists need their own
// treatment; one constant keeps both in step.
constexpr char kTearFaces[] = "Extrude_TearFacesList";
constexpr char kBends[] = "Extrude_CellsForKFactor";

using Feature = const ZELISpecObject_var&;

// Describes for each attribute whether it can be replaced, what kinds of element it accepts and
// how a new one is stored. The table is built at the first call and then shared by the classes
// below; being static, it outlives each of them, so they can keep the pointer.
const ZELSmReplaceTable* GetInputs()
{
  static const std::vector<const ZELIID*> picked{&ZELIBRepAccess::ClassId()};
  static const std::vector<const ZELIID*> placesOfProfile{
    &ZELIMfZeroDimResult::ClassId(), &ZELIMfMonoDimResult::ClassId(), &ZELIMfRedge::ClassId(), &ZELEdge::ClassId(),
    &ZELIMfBorderFvertex::ClassId(), &ZELIMfWireRedge::ClassId(), &ZELPoint::ClassId(), &ZELIMfPoint::ClassId(), &ZELIWireREdge::ClassId()};
  static const std::vector<const ZELIID*> limits{&ZELIMfPlane::ClassId(), &ZELPlane::ClassId(), &ZELIMfBiDimResult::ClassId(),
                                                 &ZELIMfFsur::ClassId(), &ZELSurface::ClassId()};
  static const std::vector<const ZELIID*> elements{&ZELISpecObject::ClassId(), &ZELIMfBRep::ClassId(), &ZELIBRepAccess::ClassId()};
  // Makes the function that stores a limit, for side 0 the start and for side 1 the end. The side
  // is captured by value because the function is called long after setLimit has returned.
  const auto setLimit = [](int side) {
    return [side](Feature extrusion, Feature limit) { return ZELIJov_Extrude_var(extrusion)->SetLimit(side, limit); };
  };
  static const ZELSmReplaceTable table{
    .rows = {{.attribute = "Extrude_Profile", .replaceable = true, .accepted = {&ZELISketch::ClassId(), &ZELI2DOutput::ClassId()},
              .searched = {&ZELISketch::ClassId()},
              .accepts = [](Feature extrusion, Feature profile) {
                // An unsuitable profile throws, so that the user gets the message of the
                // catalogue; this function never returns false.
                if (FAILED(ZELJovExtrusionChecker(extrusion).CheckProfile(profile, 0))) ThrowExtrusionError("ZELJovExtrusion_ERR_006");
                return true;
              },
              .store = [](Feature extrusion, Feature profile) {
                return ZELIJov_Extrude_var(extrusion)->SetProfile(profile, false, false, true);
              }},
             {.attribute = "Extrude_FixedPoint", .replaceable = true, .accepted = placesOfProfile, .searched = picked,
              .store = [](Feature extrusion, Feature point) { return ZELIJov_Extrude_var(extrusion)->SetFixedPoint(point, false); }},
             {.attribute = kBends, .replaceable = true, .accepted = placesOfProfile, .searched = picked,
              .accepts = [](Feature extrusion, Feature bend) { return MeansBend(*ZELIJov_Extrude_var(extrusion), bend); }},
             {.attribute = kTearFaces, .replaceable = true,
              .accepted = {&ZELIMfRsur::ClassId(), &ZELIRSur::ClassId(), &ZELIMfBiDimResult::ClassId(), &ZELIMfFsur::ClassId()},
              .searched = picked},
             {.attribute = "Extrude_StartLimit", .replaceable = true, .accepted = limits, .searched = elements, .store = setLimit(0)},
             {.attribute = "Extrude_EndLimit", .replaceable = true, .accepted = limits, .searched = elements, .store = setLimit(1)},
             {.attribute = "Extrude_Thickness", .replaceable = false, .accepted = {}},
             {.attribute = "Extrude_Radius", .replaceable = false, .accepted = {}},
             {.attribute = "Extrude_FlatLengthComputeMode", .replaceable = false, .accepted = {}},
             {.attribute = "Extrude_Allowance", .replaceable = false, .accepted = {}},
             {.attribute = "Extrude_Deduction", .replaceable = false, .accepted = {}}},
    .excludedFromUserFeature = {"SHM_KFacteur", "Extrude_Radius", "Extrude_Thickness", "Extrude_FlatLengthComputeMode", "Extrude_Allowance",
                                "Extrude_Deduction"}};
  return &table;
}

}

class ZELJovExtrusionReplaceAbility : public ZELSHMReplaceAbility
{
public:
  // Only an attribute whose row says so is refused; one that is not in the table counts as
  // replaceable. So "Extrude_Thickness" gives 0, while "Extrude_Profile" and an unlisted name give
  // 1.
  HRESULT IsAttributeReplaceable(const ZELUnicodeString& attribute, const ZELBaseUnknown_var&, int& replaceable) override
  {
    replaceable = std::ranges::none_of(GetInputs()->rows, [&](const ZELSmReplaceRow& row) {
      return row.attribute == attribute && !row.replaceable;
    });
    return S_OK;
  }
};
// This class and the next two add no behaviour: they hand the common table to their base classes,
// so that all agree on what can be replaced.
struct ZELJovExtrusionReplaceAttrBehavior : ZELSHMReplaceAttrBehavior
{
  ZELJovExtrusionReplaceAttrBehavior() : ZELSHMReplaceAttrBehavior(GetInputs()) {}
};
struct ZELJovExtrusionReplaceUI : ZELSHMReplaceUI { ZELJovExtrusionReplaceUI() : ZELSHMReplaceUI(GetInputs()) {} };
struct ZELJovExtrusionReplaceUdfExternalView : ZELSHMUdfExternalView
{
  ZELJovExtrusionReplaceUdfExternalView() : ZELSHMUdfExternalView(GetInputs()) {}
};

// Replaces one input by another. Tear faces and bends are entries of lists and need checks against
// the other entries; the remaining attributes are left to the base class and the table.
class ZELJovExtrusionReplace : public ZELSHMReplace
{
public:
  ZELJovExtrusionReplace() : ZELSHMReplace(GetInputs()) {}

  // The new element is also an output: a tear face or bend that was picked as geometry comes back
  // as the feature made from it.
  HRESULT Replace(const ZELUnicodeString& attribute, ZELBaseUnknown_var& newElement, const ZELBaseUnknown_var& old) override
  {
    if (!newElement) return E_INVALIDARG;
    if (attribute == kTearFaces) return ReplaceTearFace(newElement, old);
    return attribute == kBends ? ReplaceBend(newElement, old) : ZELSHMReplace::Replace(attribute, newElement, old);
  }

private:
  HRESULT ReplaceTearFace(ZELBaseUnknown_var& newElement, const ZELISpecObject_var& old)
  {
    const ZELIJov_Extrude_var extrusion(this);
    ZELListValZELISpecObject_var faces;
    // The old face must be in the list as this very feature; an equal reference to the same
    // geometry is not enough here.
    if (!extrusion || FAILED(extrusion->GetTearFaces(faces)) || !faces.Locate(old)) return E_FAIL;
    const ZELISpecObject_var face = FeaturizeElement(newElement);
    if (!face) return E_FAIL;
    newElement = face;
    // Needed because AddTearFace would find the face listed and add nothing, and RemoveTearFace
    // would then take away the only entry for it.
    if (FindSame({old}, face)) return S_OK;
    // The new face is added before the old one goes, so if adding fails the list is as before. If
    // the new face is already listed as another entry, the list just becomes shorter by one.
    const HRESULT status = extrusion->AddTearFace(face);
    return FAILED(status) ? status : extrusion->RemoveTearFace(old);
  }

  // The new bend takes over the values of the old one. It has none yet.
  HRESULT ReplaceBend(ZELBaseUnknown_var& newElement, const ZELISpecObject_var& old)
  {
    const ZELIJov_Extrude_var sheet(this);
    const ZELISpecAttrAccess_var extrusion = sheet;
    ZELISpecAttrKey* const list = ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_ExtrusionExtrude_CellsForKFactor(extrusion);
    // The search runs from the last position down to 1 and ends with 0 if the old bend is not
    // listed, which makes the replacement fail below before any feature is made.
    int place = extrusion->GetListSize(list);
    while (place > 0 && !(extrusion->GetSpecObject(list, place) == old)) --place;
    const ZELISpecObject_var bend = place && old ? FeaturizeElement(newElement) : nullptr;
    if (!bend) return E_FAIL;
    ZELListValZELISpecObject_var listed, values;
    sheet->GetLocalParameters(listed, values, 1);
    // The new pick may mean the same bend as the old one. It is then in the list already, so it
    // must be let through before the test for duplicates.
    const bool isKept = FindSame({old}, bend);
    // Refuses a place that is no bend and one that already has values of its own, since a bend
    // listed twice would have two sets of values.
    if (!isKept && (!MeansBend(*sheet, bend) || FindSame(listed, bend))) {
      // If the new element was not a feature itself, the one made from it above has no use after
      // the refusal and is removed. This needs the original element, so newElement may be
      // overwritten only afterwards.
      if (!ZELISpecObject_var(newElement)) ZELGmoUtilitiesServices::RemoveBRep(bend);
      return E_FAIL;
    }
    newElement = bend;
    // For the same bend the list keeps its old entry, though the caller gets the new feature; else
    // the base class makes the exchange.
    return isKept ? S_OK : ZELSHMReplace::Replace(kBends, newElement, old);
  }
};

ZEL_DIRECT(ZELIReplacable, ZELJovExtrusionReplaceAbility, "ZELJov_Extrusion")
ZEL_DIRECT(ZELIAttrBehavior, ZELJovExtrusionReplaceAttrBehavior, "ZELJov_Extrusion")
ZEL_DIRECT(ZELIReplaceUI, ZELJovExtrusionReplaceUI, "ZELJov_Extrusion")
ZEL_DIRECT(ZELIReplace, ZELJovExtrusionReplace, "ZELJov_Extrusion")
ZEL_DIRECT(ZELIUdfExternalView, ZELJovExtrusionReplaceUdfExternalView, "ZELJov_Extrusion")
