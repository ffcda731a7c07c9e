#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELMath.h"

// Interfaces by which a feature describes itself to other products, which ask them when they copy it, replace its inputs, repeat it
// or show it. The platform itself calls few of them.

ZEL_DECLARE(ZELIMmiMechanicalFeature)
ZEL_DECLARE(ZELIMmiUseMfBRep)
ZEL_DECLARE(ZELIAncestry)
ZEL_DECLARE(ZELISpecScan)
ZEL_DECLARE(ZELISpecVisibleChild)
ZEL_DECLARE(ZELIWykCustomNaming)
ZEL_DECLARE(ZELIShapeFeatureProperties)
ZEL_DECLARE(ZELIShapeFeaturePropertiesPro)
ZEL_DECLARE(ZELPathElement)
ZEL_DECLARE(ZELIReplacable)
ZEL_DECLARE(ZELIAttrBehavior)
ZEL_DECLARE(ZELIReplaceUI)
ZEL_DECLARE(ZELIReplace)
ZEL_DECLARE(ZELIUdfExternalView)
ZEL_DECLARE(ZELIMechanicalCCP)
ZEL_DECLARE(ZELIMmiCCPPostProcess)
ZEL_DECLARE(ZELICutAndPastable)
ZEL_DECLARE(ZELIUpgrade)
class ZELUpgradeContext;

// An object that an attribute holds.
struct ZELSpecLink
{
  ZELUnicodeString attribute;
  ZELISpecObject_var object;
};
ZEL_EXPORT std::vector<ZELSpecLink> ZELSpecGetLinks(const ZELISpecAttrAccess_var&, ZELAttrInOut = ZELAttrInOut::In);     // in their order

// What the feature is made from.
class ZEL_EXPORT ZELIAncestry : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIAncestry)
public:
  virtual HRESULT GetParents(ZELListValZELBaseUnknown_var& parents) { return E_NOTIMPL; }      // appends, a missing input as null
  virtual ZELListValZELBaseUnknown_var GetParents()
  {
    ZELListValZELBaseUnknown_var parents;
    GetParents(parents);
    return parents;
  }
  HRESULT GetAncestors(ZELListValZELBaseUnknown_var& parents) { return GetParents(parents); }  // another name in use
  ZELListValZELBaseUnknown_var GetAncestors() { return GetParents(); }
};

class ZEL_EXPORT ZELISpecScan : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISpecScan)
public:
  virtual ZELListValZELISpecObject_var* GetInputs() { return nullptr; }        // a new list, the caller deletes it
};

class ZEL_EXPORT ZELISpecVisibleChild : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISpecVisibleChild)
public:
  // 0 hidden in the tree, 1 shown, 2 shown with its children.
  virtual HRESULT IsVisibleChild(const ZELISpecObject_var& unread, const ZELISpecObject_var& child, int& visibility) { return E_NOTIMPL; }
};

// How the tree calls an object that has no name of its own.
class ZEL_EXPORT ZELIWykCustomNaming : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIWykCustomNaming)
public:
  virtual bool HasUsualName() { return true; }             // the default name, not that of `GetName`
  virtual bool CanBeRenamed() { return true; }
  virtual bool IsShown() { return true; }
  virtual ZELUnicodeString GetName() { return {}; }
};

class ZEL_EXPORT ZELIShapeFeatureProperties : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIShapeFeatureProperties)
public:
  virtual int IsAContextualFeature() { return 0; }
  virtual int IsAFreeFormFeature() { return 0; }
  virtual ZELUnicodeString GetPolarity() { return "Add"; }
  virtual HRESULT GiveMeYourSketches(ZELListValZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GiveMeYourBRepSpecifications(ZELListValZELIMmiUseMfBRep_var&) { return E_NOTIMPL; }
  virtual int CanBePatterned() { return 0; }
  virtual ZELListValZELISpecObject_var GiveMeYourSketches() { return {}; }
  virtual ZELListValZELISpecObject_var GiveMeYourBRepSpecifications() { return {}; }
  virtual int HasAnAxis(ZELBaseUnknown_var element) { return 0; }
  virtual int HasAnAxis() { return 0; }
  virtual ZELMathPlane GetBoundingPlane(ZELUnicodeString& unread) { return {}; }
};

class ZEL_EXPORT ZELIShapeFeaturePropertiesPro : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIShapeFeaturePropertiesPro)
public:
  virtual int HasAnAxis(ZELBaseUnknown_var element) { return 0; }
  virtual int HasAnAxis() { return 0; }
  virtual ZELMathPlane GetBoundingPlane(ZELUnicodeString& unread) { return {}; }
};

// What was picked: the objects from the part down to the element.
class ZEL_EXPORT ZELPathElement : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELPathElement)
public:
  explicit ZELPathElement(const ZELListValZELBaseUnknown_var& objects) : path(objects) {}

  // The last object that answers the interface, or one of several; null without one. The path keeps it.
  ZELBaseUnknown* SearchObject(const char* className) const;
  ZELBaseUnknown* SearchObject(const std::vector<const ZELIID*>& interfaces) const;

private:
  const ZELListValZELBaseUnknown_var path;
};

// Replacement of what an attribute holds. Attributes are given by name.
class ZEL_EXPORT ZELIReplacable : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIReplacable)
public:
  virtual HRESULT IsAttributeReplaceable(const ZELUnicodeString& attribute, const ZELBaseUnknown_var& element, int& answer) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIAttrBehavior : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIAttrBehavior)
public:
  // Accepted interfaces, a list for each alternative. The caller deletes the lists.
  virtual HRESULT GetRequestedBehavior(const ZELUnicodeString* attribute, ZELListPtrZELListPV** interfaces) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIReplaceUI : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIReplaceUI)
public:
  virtual HRESULT FindValidElementForReplace(const ZELUnicodeString& attribute, const ZELPathElement* selection,
                                             const ZELBaseUnknown* element, ZELBaseUnknown*& found) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIReplace : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIReplace)
public:
  virtual HRESULT IsElementValidForReplace(const ZELUnicodeString& attribute, const ZELBaseUnknown_var& element,
                                           ZELUnicodeString& message, int& valid, const ZELBaseUnknown_var& old) { return E_NOTIMPL; }
  virtual HRESULT Replace(const ZELUnicodeString& attribute, ZELBaseUnknown_var& newElement, const ZELBaseUnknown_var& old) { return E_NOTIMPL; }
  virtual HRESULT GetRequestedBehavior(const ZELUnicodeString* attribute, ZELListPtrZELListPV** interfaces) { return E_NOTIMPL; }
};

// What a feature that a user puts together from others shows of them. Lists that are null are made; the caller deletes them.
class ZEL_EXPORT ZELIUdfExternalView : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIUdfExternalView)
public:
  virtual HRESULT GetDuplicateComponents(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates) { return E_NOTIMPL; }
  virtual HRESULT GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates,
                                                     ZELListValZELISpecObject_var*& parents, int, int,
                                                     ZELListValZELBaseUnknown_var*& extra) { return E_NOTIMPL; }
};

// Copying and pasting.
class ZEL_EXPORT ZELIMechanicalCCP : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMechanicalCCP)
public:
  virtual ZELListValZELISpecObject_var GiveMeYourFavoriteSpecifications() { return {}; }
  virtual int IsElementValidForPaste(const ZELISpecObject_var& element) { return 0; }
  virtual HRESULT GetAnchorPoint(ZELMathPoint&) { return E_NOTIMPL; }
  virtual HRESULT GetReferenceNormal(ZELMathVector&) { return E_NOTIMPL; }
  virtual int CanBeDeleted() { return 0; }
  virtual int CanBeCopied() { return 0; }
};

class ZEL_EXPORT ZELIMmiCCPPostProcess : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMmiCCPPostProcess)
public:
  virtual HRESULT PostProcessPaste() { return E_NOTIMPL; }
  virtual HRESULT PostProcessRemove() { return E_NOTIMPL; }
  virtual HRESULT UpdateAttributes() { return E_NOTIMPL; }
  virtual HRESULT CheckAfterUpdate() { return E_NOTIMPL; }
  virtual HRESULT PostProcessAfterPaste() { return E_NOTIMPL; }
  virtual HRESULT CheckSheetMetalParameters() { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELICutAndPastable : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELICutAndPastable)
public:
  // The picked element in place of the given reference; null when the path holds none of its kind.
  virtual ZELISpecObject_var FeaturizeElement(ZELPathElement*, ZELISpecObject_var& reference) { return {}; }
  virtual int BoundaryRemove(ZELListValZELBaseUnknown_var& removed, ZELListValZELBaseUnknown_var* optional = nullptr, int format = 0) { return 0; }
};

class ZEL_EXPORT ZELIUpgrade : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIUpgrade)
public:
  virtual HRESULT Upgrade(const ZELUpgradeContext*) { return E_NOTIMPL; }
};

// Bases of the classes that answer for sheet-metal features.
class ZEL_EXPORT ZELMmUpgradeAdapter : public virtual ZELIUpgrade {};
class ZEL_EXPORT ZELPrtShapeCnPExt : public virtual ZELICutAndPastable {};
class ZEL_EXPORT ZELSpecReplaceExt : public virtual ZELIReplace {};

// Duplicated is what lies under the components; external parents are all other inputs.
class ZEL_EXPORT ZELMmrUdfExternalViewAdapter : public virtual ZELIUdfExternalView
{
public:
  HRESULT GetDuplicateComponents(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates) override;
  HRESULT GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates,
                                             ZELListValZELISpecObject_var*& parents, int, int,
                                             ZELListValZELBaseUnknown_var*& extra) override;
};
