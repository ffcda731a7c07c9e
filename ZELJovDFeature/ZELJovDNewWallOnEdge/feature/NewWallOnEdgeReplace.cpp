// A designer can give a wall on several edges other edges, limits, another plane or another sketch.
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeEdgeList.h"
#include "construction-geometry/ZELIGSMPlane.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "mechanical/GivenElements.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/ReplaceFamily.h"
#include "sketcher/ZELISketch.h"

namespace {

// The attribute names are shared by the table and by the comparisons in the classes below, so that
// a row and its treatment cannot drift apart.
constexpr char kEdge[] = "NewWallOnEdge_Edge", kEdgeList[] = "NewWallOnEdge_EdgeList", kHeightLimit[] = "NewWallOnEdge_HeightLimit",
               kWidthLimit1[] = "NewWallOnEdge_WidthLimit1", kWidthLimit2[] = "NewWallOnEdge_WidthLimit2",
               kPlaneSupport[] = "NewWallOnEdge_PlaneSupport", kProfile[] = "NewWallOnEdge_WallProfile";

// One table serves the classes below. It is static, so the pointer that their base classes receive
// stays valid after the call.
const ZELSmReplaceTable* GetInputs()
{
  static const std::vector<const ZELIID*> picked{&ZELISpecObject::ClassId(), &ZELIRSur::ClassId(), &ZELIBRepAccess::ClassId()};
  static const std::vector<const ZELIID*> edges{&ZELIREdge::ClassId(), &ZELIMfRedge::ClassId(), &ZELEdge::ClassId()};
  // The height limit, the width limits and the plane support share this wide list, which also
  // admits points. What suits each attribute is narrowed down in IsElementValidForReplace.
  static const std::vector<const ZELIID*> limits{
    &ZELIMfBiDimResult::ClassId(),   &ZELIMfRsur::ClassId(),          &ZELPlane::ClassId(), &ZELSurface::ClassId(),
    &ZELIGSMPointOnPlane::ClassId(), &ZELIMfBorderFvertex::ClassId(), &ZELPoint::ClassId(), &ZELIMfPoint::ClassId()};
  static const ZELSmReplaceTable table{
    .rows = {{kEdge, true, edges, picked},
             {kEdgeList, true, edges, picked},
             {kHeightLimit, true, limits, picked},
             {kWidthLimit1, true, limits, picked},
             {kWidthLimit2, true, limits, picked},
             {kPlaneSupport, true, limits, picked},
             {kProfile, true, {&ZELISketch::ClassId()}, picked}},
    .excludedFromUserFeature = {"SHM_KFacteur", "NewWallOnEdge_FlatLengthComputeMode", "NewWallOnEdge_Allowance", "NewWallOnEdge_Deduction"}};
  return &table;
}

bool IsEdge(const ZELUnicodeString& attribute)
{
  return attribute == kEdge || attribute == kEdgeList;
}

// Gives the cells behind a reference or a pick, and an empty list for anything else, such as a
// plane feature.
ZELListPtrZELCell PickedCellsOf(const ZELBaseUnknown_var& element)
{
  ZELListPtrZELCell cells;
  // GetCells hands over a list that the caller owns. The unique_ptr deletes it once its content
  // has been copied into the result.
  if (const ZELIMfBRep_var reference = element) return *std::unique_ptr<ZELListPtrZELCell>(reference->GetCells());
  if (const ZELIBRepAccess_var picked = element) picked->GetCells(cells);
  return cells;
}

// An edge of a skin of the sheet.
bool LiesOnSkin(const ZELBaseUnknown_var& element)
{
  // Collects the surfaces on both sides of the edge, from an edge, a reference or both. One
  // surface whose first face is not a side face is enough: an edge between skin and side passes,
  // one between two side faces does not. An element without surfaces is refused.
  ZELListValZELIRSur_var found;
  if (const ZELIREdge_var edge = element)
    for (const int side : {1, 2})
      if (ZELIRSur_var support; SUCCEEDED(edge->GetSupport(side, support)) && support) found.Append(support);
  if (const ZELIMfBRep_var reference = element) {
    const std::unique_ptr<ZELListPtrZELIRSur> supports(reference->GetSupportSurfaces());
    for (ZELIRSur* const support : *supports) found.Append(ZELIRSur_var(support));
  }
  return std::ranges::any_of(found, [](const ZELIRSur_var& support) {
    ZELListPtrZELFace faces;
    support->GetFaces(faces);
    return faces.Size() && SheetSkins::GetKind(faces[1]) != ZELSmSideFace;
  });
}

// Planes, surfaces, faces and points.
bool CanLimit(const ZELBaseUnknown_var& element)
{
  // A pick that has none of the listed types still counts when it is a single cell of dimension 0,
  // which is a vertex. The size is tested first, since an empty list has no entry 1.
  return ZELIMfBiDimResult_var(element) || ZELIMfRsur_var(element) || ZELIRSur_var(element) || ZELPlane_var(element) || ZELPoint_var(element) ||
         ZELIMfPoint_var(element) || ZELIMfBorderFvertex_var(element) || (ZELIBRepAccess_var(element) && PickedCellsOf(element).Size() == 1 &&
                                                                          PickedCellsOf(element)[1]->GetDimension() == 0);
}

// A pick is judged by its first cell. Without cells the element is a feature, and the wall finds
// the plane as it does when it is built from that support.
bool IsPlane(const ZELIJovNewWallOnEdge_var& wall, const ZELBaseUnknown_var& element)
{
  const ZELListPtrZELCell cells = PickedCellsOf(element);
  if (!cells.Size()) return static_cast<bool>(wall->GetPlaneFromElement(element));
  return static_cast<bool>(PlaneOf(cells[1]));
}

}

// These three only hand the table to their base classes, which do the work from its rows.
struct ZELEJovNewWallOnEdgeReplaceAbility : ZELSHMReplaceAbility { ZELEJovNewWallOnEdgeReplaceAbility() : ZELSHMReplaceAbility(GetInputs()) {} };
struct ZELEJovNewWallOnEdgeAttrBehavior : ZELSHMReplaceAttrBehavior { ZELEJovNewWallOnEdgeAttrBehavior() : ZELSHMReplaceAttrBehavior(GetInputs()) {} };
struct ZELEJovNewWallOnEdgeReplaceUI : ZELSHMReplaceUI { ZELEJovNewWallOnEdgeReplaceUI() : ZELSHMReplaceUI(GetInputs()) {} };

class ZELEJovNewWallOnEdgeReplace : public ZELSHMReplace
{
public:
  // The base class judges first and its refusal stands. The profile and attributes outside the
  // table keep its verdict, while edges, limits and the plane support must also pass the geometric
  // tests above.
  HRESULT IsElementValidForReplace(const ZELUnicodeString& attribute, const ZELBaseUnknown_var& element, ZELUnicodeString& message,
                                   int& valid, const ZELBaseUnknown_var& old) override
  {
    const HRESULT status = ZELSHMReplace::IsElementValidForReplace(attribute, element, message, valid, old);
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!valid || !wall || attribute == kProfile || !GetInputs()->Find(attribute)) return status;
    const bool wantsPlane = attribute == kPlaneSupport;
    // The conditional covers everything after the colon: an edge is tested only against the skins,
    // and a plane support must be able to limit and also have a plane.
    valid = IsEdge(attribute) ? LiesOnSkin(element) : CanLimit(element) && (!wantsPlane || IsPlane(wall, element));
    if (valid) return status;
    // The message names what was asked for. The plane support is a limit as well, so it is singled
    // out before the general text.
    const char* const reason = IsEdge(attribute) ? "Replace_NoEdge" : wantsPlane ? "Replace_NoPlane" : "Replace_NoLimit";
    message = ZELMsgCatalog::BuildMessage(kNewWallOnEdgeErrors, reason);
    return E_FAIL;
  }

  HRESULT Replace(const ZELUnicodeString& attribute, ZELBaseUnknown_var& newElement, const ZELBaseUnknown_var& old) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!newElement) return E_INVALIDARG;
    if (!wall) return E_FAIL;
    // Attributes that the table does not list are left to the base class, before the element is
    // turned into a feature.
    if (!GetInputs()->Find(attribute)) return ZELSHMReplace::Replace(attribute, newElement, old);
    const ZELISpecObject_var element = FeaturizeElement(newElement);
    if (!element) return E_FAIL;
    // The caller gets the feature back in place of the raw pick, since that is what the wall now
    // refers to.
    newElement = element;
    if (IsEdge(attribute)) return ReplaceEdge(wall, element, old);
    if (attribute == kHeightLimit) return wall->SetHeightLimit(element);
    if (attribute == kWidthLimit1) return wall->SetWidthLimit(element, 1, 1);
    if (attribute == kWidthLimit2) return wall->SetWidthLimit(element, 2, 1);
    // The edges and limits have returned by now, so what remains from the table is the plane
    // support or the profile.
    return attribute == kPlaneSupport ? wall->SetPlaneSupport(element) : wall->SetWallProfile(element);
  }

private:
  // At the place of the old one, with what belongs to it.
  HRESULT ReplaceEdge(const ZELIJovNewWallOnEdge_var& wall, const ZELISpecObject_var& edge, const ZELISpecObject_var& old)
  {
    // Putting an edge in its own place changes nothing, and going on would hand an edge still in
    // use to the cleanup at the end.
    if (edge == old) return S_OK;
    NewWallOnEdgeEdgeList list(this);
    NewWallOnEdgeEdgeList::Place* const place = list.Find(old);
    // Without an old edge this is a first choice, which SetEdge takes. An old edge that the list
    // does not have is an error.
    if (!place) return old ? E_FAIL : wall->SetEdge(edge);
    // Only the edge in the entry is exchanged, so its position in the list and its sign stay. The
    // former edge is held here for the cleanup.
    const ZELISpecObject_var own = std::exchange(place->edge, edge);
    // If the list cannot be stored, the former edge is not deleted, because the wall may still
    // refer to it.
    if (const HRESULT status = list.Store(); FAILED(status)) return status;
    // The plane may have another angle to the new edge.
    if (ZELISpecObject_var plane; SUCCEEDED(wall->GetPlaneSupport(plane)) && plane) wall->SetPlaneSupport(plane);
    // Comes last, when the stored list no longer names the former edge. It goes only if nothing
    // else uses it.
    ZELMfDeleteUnused(own);
    return S_OK;
  }
};

// A user-defined feature does not ask for the parameters that its own wall has.
class ZELEJovNewWallOnEdgeReplaceUdfExternalView : public ZELSHMUdfExternalView
{
public:
  ZELEJovNewWallOnEdgeReplaceUdfExternalView() : ZELSHMUdfExternalView(GetInputs()) {}
  HRESULT GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates,
                                             ZELListValZELISpecObject_var*& parents, int first, int second,
                                             ZELListValZELBaseUnknown_var*& extra) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall) return E_FAIL;
    const HRESULT status =
      ZELSHMUdfExternalView::GetDuplicateComponentsAndExtParent(components, duplicates, parents, first, second, extra);
    // Starts as no clearance, so a query that leaves it unset counts as not BiDir and the radius
    // is excluded.
    int clearance = ZELIJovNewWallOnEdge::NoClearance;
    wall->GetClearanceType(clearance);
    // The bend radius is kept from the external inputs unless the clearance is BiDir. This needs
    // the lists that the base class has just filled.
    if (clearance != ZELIJovNewWallOnEdge::BiDir) AddExclusion("NewWallOnEdge_BendRadiusValue", parents, duplicates, 0);
    // The base class may have allocated this list. It is released here and the caller's pointer
    // set to null, so the caller has nothing to read or free.
    delete std::exchange(extra, nullptr);
    return status;
  }
};

// The interfaces are tied to the wall's type by its name, which has to be the same string in the
// five lines.
ZEL_DIRECT(ZELIReplacable, ZELEJovNewWallOnEdgeReplaceAbility, "ZELJov_NewWallOnEdge")
ZEL_DIRECT(ZELIAttrBehavior, ZELEJovNewWallOnEdgeAttrBehavior, "ZELJov_NewWallOnEdge")
ZEL_DIRECT(ZELIReplaceUI, ZELEJovNewWallOnEdgeReplaceUI, "ZELJov_NewWallOnEdge")
ZEL_DIRECT(ZELIReplace, ZELEJovNewWallOnEdgeReplace, "ZELJov_NewWallOnEdge")
ZEL_DIRECT(ZELIUdfExternalView, ZELEJovNewWallOnEdgeReplaceUdfExternalView, "ZELJov_NewWallOnEdge")
