// A designer can give an extrude or a rolled wall another profile and other limits, and a rolled wall another fixed point.
#include "ZELJovDFeature_Model_Extrude/src/ExtrudeErrors.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeProfileTools.h"
#include "construction-geometry/ZELIGSMPlane.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_RolledWall.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ReplaceFamily.h"
#include "sketcher/ZELISketch.h"

namespace {

using Feature = const ZELISpecObject_var&;

// A rolled wall throws the reason itself.
bool AcceptsProfile(Feature sheet, Feature sketch)
{
  // Passing false for quietly makes a rolled wall throw on a sketch of the wrong kind. An extrude
  // only returns a status, and 1 counts as success there, so the result is compared with S_OK and
  // not tested with SUCCEEDED.
  if (ZELIJov_Extrude_var(sheet)->IsSketchAuthorized(sketch, false) == S_OK) return true;
  // The status does not say what is wrong, so the profile is examined once more to get the message
  // key and its details, such as the place of a bad joint. Without a key nothing is thrown and the
  // sketch is just not accepted.
  const auto [key, details] = ZELJov_ExtrudeProfileTools(sketch).FindFault();
  if (key) ZELError::Throw(ZELError::ZELGetLastError(ZELJovFail(sheet, key, kExtrudeErrors, details)));
  return false;
}

// The table is built on the first call and lives until the program ends, so the adaptors below can
// all hold the same pointer to it.
const ZELSmReplaceTable* GetInputs()
{
  static const std::vector<const ZELIID*> ends{&ZELIMfBRep::ClassId(), &ZELIGSMPlane::ClassId()};
  static const std::vector<const ZELIID*> picked{&ZELIRSur::ClassId(), &ZELISpecObject::ClassId()};
  // Makes the store function of one limit, 0 for the start and 1 for the end. The side is captured
  // by value because the function is called long after GetInputs has returned.
  const auto replaceLimit = [](int side) {
    return [side](Feature sheet, Feature element) { return ZELIJov_Extrude_var(sheet)->SetLimit(side, element); };
  };
  static const ZELSmReplaceTable table{
    .rows = {{.attribute = "Extrude_Profile", .replaceable = true, .accepted = {&ZELISketch::ClassId()},
              .accepts = AcceptsProfile,
              .store = [](Feature sheet, Feature sketch) { return ZELIJov_Extrude_var(sheet)->SetProfile(sketch, true, true, true); }},
             {.attribute = "Extrude_StartLimit", .replaceable = true, .accepted = ends, .searched = picked, .store = replaceLimit(0)},
             {.attribute = "Extrude_EndLimit", .replaceable = true, .accepted = ends, .searched = picked, .store = replaceLimit(1)},
             {.attribute = "RolledWall_FixedPoint", .replaceable = true, .accepted = {&ZELIMfPoint::ClassId()},
              .searched = {&ZELIBRepAccess::ClassId(), &ZELISpecObject::ClassId()},
              .accepts = [](Feature sheet, Feature point) {
                // The table also serves extrudes, which have no rolled wall interface. For them
                // wall is null and the point is not accepted. For a rolled wall, false lets a
                // point off the profile throw its own message.
                const ZELIJov_RolledWall_var wall = sheet;
                return wall && wall->IsFixedPointAuthorized(point, false) == S_OK;
              },
              .store = [](Feature sheet, Feature point) {
                // Tested again here, since storing is a separate call from accepting; an extrude
                // gets E_FAIL.
                const ZELIJov_RolledWall_var wall = sheet;
                return wall ? wall->SetFixedPoint(point) : E_FAIL;
              }}},
    .excludedFromUserFeature = {"SHM_KFacteur"}};
  return &table;
}

}

struct ZELEJov_GeneralExtrude_Replace_Ability : ZELSHMReplaceAbility
{
  ZELEJov_GeneralExtrude_Replace_Ability() : ZELSHMReplaceAbility(GetInputs()) {}
};
struct ZELEJov_GeneralExtrude_Replace_AttrBehavior : ZELSHMReplaceAttrBehavior
{
  ZELEJov_GeneralExtrude_Replace_AttrBehavior() : ZELSHMReplaceAttrBehavior(GetInputs()) {}
};
struct ZELEJov_GeneralExtrude_Replace_UI : ZELSHMReplaceUI { ZELEJov_GeneralExtrude_Replace_UI() : ZELSHMReplaceUI(GetInputs()) {} };
struct ZELEJov_GeneralExtrude_Replace : ZELSHMReplace { ZELEJov_GeneralExtrude_Replace() : ZELSHMReplace(GetInputs()) {} };
struct ZELEJov_GeneralExtrude_ReplaceUdfExternalView : ZELSHMUdfExternalView
{
  ZELEJov_GeneralExtrude_ReplaceUdfExternalView() : ZELSHMUdfExternalView(GetInputs()) {}
};

// Each adaptor is registered for both features, so the functions in the table must cope with
// either one.
ZEL_DIRECT(ZELIReplacable, ZELEJov_GeneralExtrude_Replace_Ability, "ZELJov_Extrude", "ZELJov_RolledWall")
ZEL_DIRECT(ZELIAttrBehavior, ZELEJov_GeneralExtrude_Replace_AttrBehavior, "ZELJov_Extrude", "ZELJov_RolledWall")
ZEL_DIRECT(ZELIReplaceUI, ZELEJov_GeneralExtrude_Replace_UI, "ZELJov_Extrude", "ZELJov_RolledWall")
ZEL_DIRECT(ZELIReplace, ZELEJov_GeneralExtrude_Replace, "ZELJov_Extrude", "ZELJov_RolledWall")
ZEL_DIRECT(ZELIUdfExternalView, ZELEJov_GeneralExtrude_ReplaceUdfExternalView, "ZELJov_Extrude", "ZELJov_RolledWall")
