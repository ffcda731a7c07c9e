// A designer can give a bend other supports.
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovBend.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/BooleanTool.h"
#include "sheet-metal/ReplaceFamily.h"

namespace {

// Lets the first and second support of a bend be exchanged for other elements through the replace
// framework. The ability, attribute behavior and external view classes hand one shared table of
// inputs to their bases, while the replace and UI classes add checks of their own to what their
// bases do. The UI class settles which element a pick stands for, IsElementValidForReplace accepts
// or refuses an element, and Replace writes it to the bend and has the orientations computed
// again. The search and the check both use CanBeBent, so they apply the same face test.
constexpr char kFirst[] = "Bend_FirstSupport";
constexpr char kSecond[] = "Bend_SecondSupport";

const ZELSmReplaceTable* GetInputs()
{
  // The statics are built on the first call and live until the program ends, so the base classes
  // may keep the returned pointer.
  static const std::vector<const ZELIID*> supports{&ZELISHMBaseComponent::ClassId(), &ZELIMfBRep::ClassId()};
  static const ZELSmReplaceTable table{
    .rows = {{kFirst, true, supports}, {kSecond, true, supports}},
    .excludedFromUserFeature = {"Bend_KFactor", "Bend_KFactorRadius", "Bend_Thickness", "Bend_FlatLengthComputeMode", "Bend_Allowance",
                                "Bend_FLCM_Deduction"}};
  return &table;
}

bool IsSupport(const ZELUnicodeString& attribute)
{
  return attribute == kFirst || attribute == kSecond;
}

// A whole feature, or a face on a skin of the sheet.
bool CanBeBent(const ZELIJovBend_var& bend, const ZELBaseUnknown_var& element)
{
  // BuildFilletShape builds no shape here: it tests whether the picked cells are faces that a bend
  // can join, so a pick can be judged before any reference to it is stored.
  if (const ZELIBRepAccess_var picked = element) return bend->BuildFilletShape(picked);
  const ZELISpecObject_var support = element;
  // GetSupportFaces answers for whole features such as walls, and GetResultFaces for stored face
  // references, so one yes is enough. A null element fails both conversions and is refused.
  return support && (bend->GetSupportFaces(support, 1) || bend->GetResultFaces(support));
}

}

struct ZELJovBendReplaceAbilityImpl : ZELSHMReplaceAbility { ZELJovBendReplaceAbilityImpl() : ZELSHMReplaceAbility(GetInputs()) {} };
struct ZELJovBendReplaceAttrBehaviorImpl : ZELSHMReplaceAttrBehavior
{
  ZELJovBendReplaceAttrBehaviorImpl() : ZELSHMReplaceAttrBehavior(GetInputs()) {}
};
struct ZELJovBendReplaceUdfExternalView : ZELSHMUdfExternalView
{
  ZELJovBendReplaceUdfExternalView() : ZELSHMUdfExternalView(GetInputs()) {}
};

class ZELJovBendReplaceImpl : public ZELSHMReplace
{
public:
  HRESULT IsElementValidForReplace(const ZELUnicodeString& attribute, const ZELBaseUnknown_var& element, ZELUnicodeString& message,
                                   int& valid, const ZELBaseUnknown_var& old) override
  {
    const HRESULT status = ZELSHMReplace::IsElementValidForReplace(attribute, element, message, valid, old);
    const ZELIJovBend_var bend(this);
    // A refusal by the base class stands, and attributes other than the two supports get no
    // further test.
    if (!valid || !bend || !IsSupport(attribute)) return status;
    const ZELIBRepAccess_var picked = element;
    // A pick has to be traced back to its feature, because IsAllowedSupport and the message both
    // need a feature and not a cell.
    const ZELISpecObject_var support = picked ? picked->GetFeature() : ZELISpecObject_var(element);
    const ZELISmPrtBooleanOperator_var tool = bend;
    if (CanBeBent(bend, element) && tool->IsAllowedSupport(support)) return status;
    // The refusal is told through valid and message; the status stays that of the base class.
    valid = 0;
    message = ZELMsgCatalog::BuildMessage(kBendErrors, "ZELJovD_Bend_Error_RefusedSupport", {ZELSpecNameOf(bend), ZELSpecNameOf(support)});
    return status;
  }

  HRESULT Replace(const ZELUnicodeString& attribute, ZELBaseUnknown_var& newElement, const ZELBaseUnknown_var&) override
  {
    const ZELIJovBend_var bend(this);
    const ZELIBRepAccess_var picked = newElement;
    const ZELISpecObject_var support = newElement;
    if (!bend || !IsSupport(attribute) || (!picked && !support)) return E_FAIL;
    const bool isFirst = attribute == kFirst;
    // The pick is tried first, because a cell needs the BRep setters, which turn it into a lasting
    // face before it is stored. A feature or an existing reference is stored as it is.
    const HRESULT status = picked ? isFirst ? bend->SetFirstSupportBRep(picked) : bend->SetSecondSupportBRep(picked)
                                  : isFirst ? bend->SetFirstSupport(support) : bend->SetSecondSupport(support);
    // The old orientations belonged to the replaced support. The outcome is not returned, since
    // UpdateOrientations also fails for a bend that has just one support, and the replacement has
    // succeeded even then.
    if (SUCCEEDED(status)) bend->UpdateOrientations();
    return status;
  }
};

class ZELJovBendReplaceUIImpl : public ZELSHMReplaceUI
{
public:
  HRESULT FindValidElementForReplace(const ZELUnicodeString& attribute, const ZELPathElement* path, const ZELBaseUnknown* picked,
                                     ZELBaseUnknown*& found) override
  {
    const HRESULT status = ZELSHMReplaceUI::FindValidElementForReplace(attribute, path, picked, found);
    const ZELIJovBend_var bend(this);
    if (FAILED(status) || !bend || !IsSupport(attribute) || CanBeBent(bend, ZELBaseUnknown_var(found))) return status;
    // The element that the base class found cannot be bent, so the same pick is searched again,
    // first for a whole feature and then for a face. The first result that passes CanBeBent wins.
    for (const ZELIID* const kind : {&ZELISHMBaseComponent::ClassId(), &ZELIRSur::ClassId()})
      if (SUCCEEDED(ZELSHMReplaceUI::FindValidElementForReplace(*kind, attribute, path, picked, found)) &&
          CanBeBent(bend, ZELBaseUnknown_var(found)))
        return S_OK;
    // The last try may have left an element that was refused, and it must not reach the caller.
    found = nullptr;
    return E_FAIL;
  }
};

ZEL_DIRECT(ZELIReplacable, ZELJovBendReplaceAbilityImpl, "ZELJov_Bend")
ZEL_DIRECT(ZELIAttrBehavior, ZELJovBendReplaceAttrBehaviorImpl, "ZELJov_Bend")
ZEL_DIRECT(ZELIReplace, ZELJovBendReplaceImpl, "ZELJov_Bend")
ZEL_DIRECT(ZELIReplaceUI, ZELJovBendReplaceUIImpl, "ZELJov_Bend")
ZEL_DIRECT(ZELIUdfExternalView, ZELJovBendReplaceUdfExternalView, "ZELJov_Bend")
