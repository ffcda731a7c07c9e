#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELMath.h"

ZEL_DECLARE(ZELIAncestry)
ZEL_DECLARE(ZELIAttrBehavior)
ZEL_DECLARE(ZELICutAndPastable)
ZEL_DECLARE(ZELIMechanicalCCP)
ZEL_DECLARE(ZELIMmiCCPPostProcess)
ZEL_DECLARE(ZELIMmiMechanicalFeature)
ZEL_DECLARE(ZELIMmiUseMfBRep)
ZEL_DECLARE(ZELIReplacable)
ZEL_DECLARE(ZELIReplace)
ZEL_DECLARE(ZELIReplaceUI)
ZEL_DECLARE(ZELIShapeFeatureProperties)
ZEL_DECLARE(ZELIShapeFeaturePropertiesPro)
ZEL_DECLARE(ZELISpecScan)
ZEL_DECLARE(ZELISpecVisibleChild)
ZEL_DECLARE(ZELIUdfExternalView)
ZEL_DECLARE(ZELIUpgrade)
ZEL_DECLARE(ZELIWykCustomNaming)
ZEL_DECLARE(ZELPathElement)

// By these interfaces features describe themselves to the products around them. Nothing in the document calls them.

// What a feature was made from.
class ZEL_EXPORT ZELIAncestry : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIAncestry)
public:
  virtual HRESULT GetParents(ZELListValZELBaseUnknown_var&) { return E_NOTIMPL; }        // appends; a missing input is null
  virtual ZELListValZELBaseUnknown_var GetParents() { return {}; }
  HRESULT GetAncestors(ZELListValZELBaseUnknown_var& parents) { return GetParents(parents); }  // another name in use
  ZELListValZELBaseUnknown_var GetAncestors() { return GetParents(); }
};

// The inputs that are shown again when the feature is removed.
class ZEL_EXPORT ZELISpecScan : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISpecScan)
public:
  virtual ZELListValZELISpecObject_var* GetInputs() { return nullptr; }                  // a new list, the caller's
};

class ZEL_EXPORT ZELISpecVisibleChild : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISpecVisibleChild)
public:
  enum Visibility { Hidden = 0, Shown = 1, ShownWithChildren = 2 };

  virtual HRESULT IsVisibleChild(const ZELISpecObject_var&, const ZELISpecObject_var& child, int& visibility) { return E_NOTIMPL; }
};

// How an object is called in the tree.
class ZEL_EXPORT ZELIWykCustomNaming : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIWykCustomNaming)
public:
  virtual bool CanBeRenamed() { return true; }
  virtual bool IsNumbered() { return true; }
  virtual bool HasName() { return false; }                 // of its own
  virtual ZELUnicodeString GetName() { return {}; }
  virtual ZELISpecObject_var GetNamedObject() { return {}; }                   // after which it is called
};

class ZEL_EXPORT ZELIShapeFeatureProperties : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIShapeFeatureProperties)
public:
  virtual int IsAContextualFeature() { return 0; }
  virtual int IsAFreeFormFeature() { return 0; }
  virtual ZELUnicodeString GetPolarity() { return {}; }    // "Add" when the feature adds matter
  virtual HRESULT GiveMeYourSketches(ZELListValZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GiveMeYourBRepSpecifications(ZELListValZELIMmiUseMfBRep_var&) { return E_NOTIMPL; }
  virtual int CanBePatterned() { return 0; }
  virtual ZELListValZELISpecObject_var GiveMeYourSketches() { return {}; }
  virtual ZELListValZELISpecObject_var GiveMeYourBRepSpecifications() { return {}; }
  virtual int HasAnAxis(ZELBaseUnknown_var) { return 0; }
  virtual int HasAnAxis() { return 0; }
  virtual ZELMathPlane GetBoundingPlane(ZELUnicodeString&) { return {}; }
};

class ZEL_EXPORT ZELIShapeFeaturePropertiesPro : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIShapeFeaturePropertiesPro)
public:
  virtual int HasAnAxis(ZELBaseUnknown_var) { return 0; }
  virtual int HasAnAxis() { return 0; }
  virtual ZELMathPlane GetBoundingPlane(ZELUnicodeString&) { return {}; }
};

// The objects from the part down to what was picked.
class ZEL_EXPORT ZELPathElement : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELPathElement)
public:
  explicit ZELPathElement(const ZELListValZELBaseUnknown_var& path) : objects(path) {}

  // The last one that answers the interface, null when there is none. The path keeps it.
  ZELBaseUnknown* SearchObject(const char* interfaceName) const;

private:
  ZELListValZELBaseUnknown_var objects;
};

// To replace an input of a feature: whether it can be, by what, and the deed itself. An input is given by its attribute's name.
class ZEL_EXPORT ZELIReplacable : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIReplacable)
public:
  virtual HRESULT IsAttributeReplaceable(const ZELUnicodeString& attribute, const ZELBaseUnknown_var&, int& replaceable) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIAttrBehavior : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIAttrBehavior)
public:
  // Alternatives: the new element answers all interfaces of one of them. The lists are the caller's.
  virtual HRESULT GetRequestedBehavior(const ZELUnicodeString* attribute, ZELListPtrZELListPV** alternatives) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIReplaceUI : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIReplaceUI)
public:
  // What the user meant with his pick; it carries no reference.
  virtual HRESULT FindValidElementForReplace(const ZELUnicodeString& attribute, const ZELPathElement* path, const ZELBaseUnknown* picked,
                                             ZELBaseUnknown*& found) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELIReplace : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIReplace)
public:
  virtual HRESULT IsElementValidForReplace(const ZELUnicodeString& attribute, const ZELBaseUnknown_var& element, ZELUnicodeString& message,
                                           int& valid, const ZELBaseUnknown_var& context) { return E_NOTIMPL; }
  virtual HRESULT Replace(const ZELUnicodeString& attribute, ZELBaseUnknown_var& newElement, const ZELBaseUnknown_var& oldElement) { return E_NOTIMPL; }
  virtual HRESULT GetRequestedBehavior(const ZELUnicodeString* attribute, ZELListPtrZELListPV** alternatives) { return E_NOTIMPL; }
};

class ZELSpecReplaceExt : public virtual ZELIReplace {};

// What a user-defined feature takes in with its components, and what it asks its user for.
class ZEL_EXPORT ZELIUdfExternalView : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIUdfExternalView)
public:
  virtual HRESULT GetDuplicateComponents(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates) { return E_NOTIMPL; }

  // The three lists that come out are the caller's; one that is given is emptied and filled.
  virtual HRESULT GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates,
                                                     ZELListValZELISpecObject_var*& parents, int, int,
                                                     ZELListValZELBaseUnknown_var*& extra) { return E_NOTIMPL; }
};

// Duplicates are what the components aggregate, parents their other inputs. There are no extra objects.
class ZEL_EXPORT ZELMmrUdfExternalViewAdapter : public virtual ZELIUdfExternalView
{
public:
  HRESULT GetDuplicateComponents(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates) override;
  HRESULT GetDuplicateComponentsAndExtParent(ZELListValZELISpecObject_var* components, ZELListValZELISpecObject_var*& duplicates,
                                             ZELListValZELISpecObject_var*& parents, int, int, ZELListValZELBaseUnknown_var*& extra) override;
};

// Copy and paste.
class ZEL_EXPORT ZELIMechanicalCCP : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMechanicalCCP)
public:
  virtual ZELListValZELISpecObject_var GiveMeYourFavoriteSpecifications() { return {}; } // that are copied with the feature
  virtual int IsElementValidForPaste(const ZELBaseUnknown_var&) { return 0; }
  virtual HRESULT GetAnchorPoint(ZELMathPoint&) { return E_NOTIMPL; }
  virtual HRESULT GetReferenceNormal(ZELMathVector&) { return E_NOTIMPL; }
  virtual int CanBeDeleted() { return 0; }
  virtual int CanBeCopied() { return 0; }
};

class ZEL_EXPORT ZELICutAndPastable : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELICutAndPastable)
public:
  // The input of a pasted feature, made from what the user picked for it.
  virtual ZELISpecObject_var FeaturizeElement(ZELPathElement* path, ZELISpecObject_var& input) { return {}; }
  virtual int BoundaryRemove(ZELListValZELISpecObject_var& removed, ZELListValZELISpecObject_var* others, int format) { return 0; }
};

class ZELPrtShapeCnPExt : public virtual ZELICutAndPastable {};

// Called on a feature after the steps of a paste, and before its removal.
class ZEL_EXPORT ZELIMmiCCPPostProcess : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMmiCCPPostProcess)
public:
  virtual HRESULT PostProcessPaste() { return E_NOTIMPL; }
  virtual HRESULT PostProcessRemove() { return E_NOTIMPL; }
  virtual HRESULT UpdateAttributes() { return E_NOTIMPL; }
  virtual HRESULT CheckAfterUpdate() { return E_NOTIMPL; }
  virtual HRESULT PostProcessAfterPaste() { return E_NOTIMPL; }
};

// Brings a feature of an older release to this one.
struct ZELUpgradeContext {};

class ZEL_EXPORT ZELIUpgrade : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIUpgrade)
public:
  virtual HRESULT Upgrade(const ZELUpgradeContext*) { return E_NOTIMPL; }
};

class ZELMmUpgradeAdapter : public virtual ZELIUpgrade {};
