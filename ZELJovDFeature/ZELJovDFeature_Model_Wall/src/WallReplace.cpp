// A designer can give a wall another profile, and other neighbours to join.
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "construction-geometry/ZELIGSMPlane.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/GivenElements.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ReplaceFamily.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELISketch.h"

namespace {

constexpr char kProfile[] = "Wall_Profile";
constexpr char kNeighbour[] = "Wall_TangentTo";            // of older walls
constexpr char kNeighbourList[] = "Wall_ListTangentTo";

// The table is built on the first call and lives as long as the program, so the classes below can
// keep the pointer. Each row joins an attribute to the kinds it accepts and to the way a picked
// element is read.
const ZELSmReplaceTable* GetInputs()
{
  // Of a picked face the face counts, otherwise the feature.
  static const std::vector<const ZELIID*> picked{&ZELIRSur::ClassId(), &ZELISpecObject::ClassId()};
  // Both neighbour attributes use this one list, so old and new walls accept the same kinds.
  static const std::vector<const ZELIID*> joined{&ZELISHMBaseComponent::ClassId(), &ZELIMfBiDimResult::ClassId(), &ZELIMfBRep::ClassId(),
                                                 &ZELIRSur::ClassId()};
  static const std::vector<const ZELIID*> thickened{
    &ZELISketch::ClassId(),     &ZELIWireREdge::ClassId(), &ZELIRSur::ClassId(),          &ZELIMfFsur::ClassId(),  &ZELIGSMTransfo::ClassId(),
    &ZELIGSMProject::ClassId(), &ZELIGSMOffset::ClassId(), &ZELIMfBiDimResult::ClassId(), &ZELIGSMCircle::ClassId(),
    &ZELIGSMExtractMulti::ClassId(), &ZELIMfRsur::ClassId(), &ZELIGSMTrim::ClassId(), &ZELI2DOutput::ClassId(), &ZELIMfMonoDimResult::ClassId()};
  static const ZELSmReplaceTable table{
    .rows = {{kNeighbour, true, joined, picked}, {kNeighbourList, true, joined, picked}, {kProfile, true, thickened, picked}}};
  return &table;
}

// Older walls keep one neighbour in an attribute of its own, others keep a list; both are treated
// alike from here on.
bool IsNeighbour(const ZELUnicodeString& attribute)
{
  return attribute == kNeighbour || attribute == kNeighbourList;
}

// One face on a skin of the sheet; a whole feature is joined along its skins too.
bool CanBeJoined(const ZELBaseUnknown_var& element)
{
  ZELListPtrZELCell cells;
  // GetCells hands over a list that has to be deleted. The temporary pointer does so at the end of
  // the statement, after the copy into cells.
  if (const ZELIMfBRep_var reference = element) cells = *std::unique_ptr<ZELListPtrZELCell>(reference->GetCells());
  else if (const ZELIBRepAccess_var picked = element) picked->GetCells(cells);
  else return true;
  ZELSmFaceType kind;
  // No cell, several cells or a face whose type can't be found all count as not joinable, just
  // like a side face.
  return cells.Size() == 1 && SUCCEEDED(ZELSmExtractTools::GetFaceType(cells[1], kind)) && kind != ZELSmSideFace;
}

}

// These three are given the same table, so what is offered, what is accepted and what the dialog
// shows cannot drift apart.
struct ZELJov_WallReplaceAbility : ZELSHMReplaceAbility { ZELJov_WallReplaceAbility() : ZELSHMReplaceAbility(GetInputs()) {} };
struct ZELJov_WallAttrBehavior : ZELSHMReplaceAttrBehavior { ZELJov_WallAttrBehavior() : ZELSHMReplaceAttrBehavior(GetInputs()) {} };
struct ZELJov_WallReplaceUI : ZELSHMReplaceUI { ZELJov_WallReplaceUI() : ZELSHMReplaceUI(GetInputs()) {} };
struct ZELJov_WallReplaceUdfExternalView : ZELSHMUdfExternalView {};

// Checks and carries out a replacement. The profile and the neighbours have their own ways; other
// attributes are left to the base.
class ZELJov_WallReplace : public ZELSHMReplace
{
public:
  HRESULT IsElementValidForReplace(const ZELUnicodeString& attribute, const ZELBaseUnknown_var& element, ZELUnicodeString& message,
                                   int& valid, const ZELBaseUnknown_var& old) override
  {
    // The base judges first, and the skin test can only narrow its answer. A refusal shows in
    // valid and message while the status stays that of the base, so callers must read valid.
    const HRESULT status = ZELSHMReplace::IsElementValidForReplace(attribute, element, message, valid, old);
    if (valid && IsNeighbour(attribute) && !CanBeJoined(element)) {
      valid = 0;
      message = ZELMsgCatalog::BuildMessage(kWallErrors, "Wall_NoSkin");
    }
    return status;
  }

  // The old element matters only for a neighbour, where it is needed to find the places to change.
  // A profile is simply set anew.
  HRESULT Replace(const ZELUnicodeString& attribute, ZELBaseUnknown_var& newElement, const ZELBaseUnknown_var& old) override
  {
    if (attribute == kProfile) return ReplaceProfile(newElement);
    return IsNeighbour(attribute) ? ReplaceNeighbour(newElement, old) : ZELSHMReplace::Replace(attribute, newElement, old);
  }

private:
  HRESULT ReplaceProfile(const ZELBaseUnknown_var& element)
  {
    // SetProfile takes a feature, so a picked face is made into one first. If that fails, the wall
    // keeps its present profile.
    const ZELISpecObject_var profile = FeaturizeElement(element);
    return profile ? ZELIJov_Wall_var(this)->SetProfile(profile) : E_FAIL;
  }

  // Wherever the wall holds it, whatever attribute the caller names.
  HRESULT ReplaceNeighbour(ZELBaseUnknown_var& newElement, const ZELISpecObject_var& old)
  {
    using Keys = ZELKeySetZELJovCatalogueStartUps;
    const ZELISpecAttrAccess_var wall(this);
    ZELISpecAttrKey* const single = Keys::GetKeyZELJov_WallWall_TangentTo(wall);
    ZELISpecAttrKey* const list = Keys::GetKeyZELJov_WallWall_ListTangentTo(wall);
    // Collects every place where the old neighbour stands before anything is changed. Place 0 is
    // for the single attribute, while the list counts from 1: an old neighbour at the second and
    // third list places gives {list, 2} and {list, 3}.
    std::vector<std::pair<ZELISpecAttrKey*, int>> places;
    if (wall->GetSpecObject(single) == old) places.emplace_back(single, 0);
    for (int place = 1; place <= wall->GetListSize(list); ++place)
      if (wall->GetSpecObject(list, place) == old) places.emplace_back(list, place);
    // A null old element would match an empty single attribute in the search above, so it is
    // refused here, before anything is stored.
    if (!old || places.empty()) return E_FAIL;

    const ZELISpecObject_var element = FeaturizeElement(newElement);
    if (!element) return E_FAIL;
    ZELISpecObject_var held;
    // Stores what ZELMfGiveElements passes in, which need not be the element given to it. One
    // element was given, so own[1] is its counterpart, and it goes to all the places found. The
    // first failure ends the loop.
    const auto store = [&](const ZELListValZELISpecObject_var& own) {
      held = own[1];
      for (const auto& [attribute, place] : places)
        if (const HRESULT status = wall->SetSpecObject(attribute, held, place); FAILED(status)) return status;
      return S_OK;
    };
    if (const HRESULT status = ZELMfGiveElements(wall, {element}, store); FAILED(status)) return status;
    // Must come after the storing: until then the wall still refers to the old element, and it
    // would not count as unused.
    ZELMfDeleteUnused(old);
    // The caller gets back the element that the wall now holds, not the one that was picked.
    newElement = held;
    return S_OK;
  }
};

ZEL_DIRECT(ZELIReplacable, ZELJov_WallReplaceAbility, "ZELJov_Wall")
ZEL_DIRECT(ZELIAttrBehavior, ZELJov_WallAttrBehavior, "ZELJov_Wall")
ZEL_DIRECT(ZELIReplaceUI, ZELJov_WallReplaceUI, "ZELJov_Wall")
ZEL_DIRECT(ZELIReplace, ZELJov_WallReplace, "ZELJov_Wall")
ZEL_DIRECT(ZELIUdfExternalView, ZELJov_WallReplaceUdfExternalView, "ZELJov_Wall")
