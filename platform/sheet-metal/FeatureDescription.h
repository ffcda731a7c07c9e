#pragma once
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecExtensions.h"
#include "object-modeler/ZELError.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELCell)
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELISmBaseFeatureForSurfacicFlange)
ZEL_DECLARE(ZELISmFeatureDiagnosisManager)
ZEL_DECLARE(ZELISmFeatureToPattern)
ZEL_DECLARE(ZELISmInitialFeatureAccess)
ZEL_DECLARE(ZELISmPreview)
ZEL_DECLARE(ZELISmSpecScan)

// Elements with the roles that they play for a feature, as its user reads them. Null elements are ignored.
class ZEL_EXPORT ZELSmAttrWithRoleList
{
public:
  struct Entry
  {
    ZELISpecObject_var element;
    ZELUnicodeString role, text;
  };

  void Append(const ZELISpecObject_var& element, const ZELUnicodeString& role);
  int Locate(const ZELISpecObject_var& element, const ZELUnicodeString& text = {}) const;      // from 1; an empty text fits all
  void ModifyRoleOfGivenAttr(const ZELISpecObject_var& element, const ZELUnicodeString& role, const ZELUnicodeString& text);
  void RemoveGivenAttrEntry(const ZELISpecObject_var& element);
  void RemoveAll() { entries.clear(); }

  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

private:
  std::vector<Entry> entries;
};

// A single value of a feature: its attribute, the value and its role as texts.
class ZELSmPrimitiveAttrInfo
{
public:
  ZELSmPrimitiveAttrInfo(const ZELUnicodeString& attribute, const ZELUnicodeString& text, const ZELUnicodeString& roleText) :
    name(attribute), value(text), role(roleText) {}

  const ZELUnicodeString& GetAttrName() const { return name; }
  const ZELUnicodeString& GetAttrValueStr() const { return value; }
  const ZELUnicodeString& GetAttrRole() const { return role; }
  void ReplaceAttrValueStr(const ZELUnicodeString& text) { value = text; }
  void ReplaceAttrRole(const ZELUnicodeString& text) { role = text; }

  bool operator==(const ZELSmPrimitiveAttrInfo&) const = default;

private:
  ZELUnicodeString name, value, role;
};
using ZELListPtrZELSmPrimitiveAttrInfo = ZELList<ZELSmPrimitiveAttrInfo>;

// Lists what a feature is made from and what it makes.
class ZEL_EXPORT ZELISmSpecScan : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmSpecScan)
public:
  virtual HRESULT RetrieveRequiredParentsWithRoles(ZELSmAttrWithRoleList&) { return E_NOTIMPL; }
  virtual HRESULT RetrieveRequiredOutputsWithRoles(ZELSmAttrWithRoleList&) { return E_NOTIMPL; }
  virtual HRESULT RetrievePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo&, ZELAttrInOut) { return E_NOTIMPL; }
};

// Lists all inputs and values of the feature; the feature drops some and gives the others their roles.
class ZEL_EXPORT ZELSmSpecScanAdaptor : public virtual ZELISmSpecScan
{
public:
  HRESULT RetrieveRequiredParentsWithRoles(ZELSmAttrWithRoleList&) override;
  HRESULT RetrieveRequiredOutputsWithRoles(ZELSmAttrWithRoleList&) override;
  HRESULT RetrievePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo&, ZELAttrInOut) override;
  virtual void GetFeatureNLSName(ZELUnicodeString&) {}

protected:
  virtual HRESULT UpdateParentsWithRoles(ZELSmAttrWithRoleList&) { return S_OK; }
  virtual HRESULT UpdateOutputsWithRoles(ZELSmAttrWithRoleList&) { return S_OK; }
  virtual HRESULT UpdatePrimitiveAttrInfo(ZELListPtrZELSmPrimitiveAttrInfo&, ZELAttrInOut) { return S_OK; }
  virtual HRESULT UpadateBendExtremityRole(ZELListPtrZELSmPrimitiveAttrInfo&) { return S_OK; }
  virtual HRESULT UpadateBendExtremityRole(ZELSmAttrWithRoleList&);
  virtual HRESULT FilterOutParentListByFeature(ZELSmAttrWithRoleList&) { return S_OK; }
  virtual HRESULT FilterOutPrimitiveAttrInfoByFeature(ZELListPtrZELSmPrimitiveAttrInfo&, ZELAttrInOut) { return S_OK; }
  virtual void GetChildSpecsToConsiderForMoreAttrInfo(ZELListValZELISpecObject_var&) {}
  virtual void GetListOfBendExtremityToExport(ZELListValZELISpecObject_var&) {}
  virtual HRESULT DoAddCreationViewParm() { return S_OK; }

  // The place of the attribute, from 1.
  static int LocateAttrInsidePrimitiveAttrInfoList(const ZELListPtrZELSmPrimitiveAttrInfo&, const ZELUnicodeString& name);

  static void RemoveAttrFromPrimitiveAttrInfoList(ZELListPtrZELSmPrimitiveAttrInfo&, const ZELListValZELUnicodeString& names);
  static ZELUnicodeString GetResourceValueFromKey(const ZELUnicodeString& catalogue, const ZELUnicodeString& key);     // or the key
};

// The shape of a feature before it is built.
class ZEL_EXPORT ZELISmPreview : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmPreview)
public:
  virtual HRESULT ComputePreview(const ZELUnicodeString& view, ZELBody_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELSmPreviewAdaptor : public virtual ZELISmPreview
{
public:
  HRESULT ComputePreview(const ZELUnicodeString&, ZELBody_var&) override { return E_FAIL; }

protected:
  HRESULT GetGeoFactory(ZELGeoFactory_var&);               // of the part
};

// Whether a pattern can copy a feature, and how.
class ZEL_EXPORT ZELISmFeatureToPattern : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmFeatureToPattern)
public:
  virtual HRESULT GetThickOperator(const ZELUnicodeString& view, int&) { return E_NOTIMPL; }
  virtual HRESULT GetDuplication(const ZELUnicodeString& view, unsigned char&) { return E_NOTIMPL; }
  virtual HRESULT GetRemoveUselessEdges(const ZELUnicodeString& view, unsigned char&) { return E_NOTIMPL; }
  virtual HRESULT IsPatternSupported(unsigned char&) { return E_NOTIMPL; }
  virtual HRESULT GetShapeThickeningInfo(int& materialDirection, int& position) { return E_NOTIMPL; }
  virtual HRESULT IsShapeLaidOnBodyIN(const ZELUnicodeString& view, const unsigned char&, unsigned char&) { return E_NOTIMPL; }
  virtual unsigned char HasNullRadius() { return 0; }
  virtual HRESULT IsFeatureTPSimplified(unsigned char&) { return E_NOTIMPL; }
  virtual HRESULT GetBuildType(int&) { return E_NOTIMPL; }
  virtual HRESULT WarnForSheetSeperation() { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELSmFeatureToPatternAdapter : public virtual ZELISmFeatureToPattern
{
public:
  HRESULT GetThickOperator(const ZELUnicodeString&, int& kind) override { return kind = 0, S_OK; }
  HRESULT GetDuplication(const ZELUnicodeString&, unsigned char& duplicates) override { return duplicates = 0, S_OK; }
  HRESULT GetRemoveUselessEdges(const ZELUnicodeString&, unsigned char& removes) override { return removes = 0, S_OK; }
  HRESULT IsPatternSupported(unsigned char& supported) override { return supported = 0, S_OK; }
  HRESULT GetShapeThickeningInfo(int& materialDirection, int& position) override
  {
    return materialDirection = 1, position = 0, S_OK;
  }
  HRESULT IsShapeLaidOnBodyIN(const ZELUnicodeString&, const unsigned char&, unsigned char& laid) override
  {
    return laid = 0, S_OK;
  }
  HRESULT IsFeatureTPSimplified(unsigned char& simplified) override { return simplified = 0, S_OK; }
  HRESULT GetBuildType(int& kind) override { return kind = 0, S_OK; }
  HRESULT WarnForSheetSeperation() override { return S_OK; }
};

// A feature that adds matter, can be patterned, and has neither sketches nor references.
class ZEL_EXPORT ZELESmShapeFeaturePropertiesAdaptor : public virtual ZELIShapeFeatureProperties,
                                                       public virtual ZELIShapeFeaturePropertiesPro
{
public:
  ZELUnicodeString GetPolarity() override { return "Add"; }
  HRESULT GiveMeYourSketches(ZELListValZELIMmiMechanicalFeature_var&) override;
  HRESULT GiveMeYourBRepSpecifications(ZELListValZELIMmiUseMfBRep_var&) override;
  int CanBePatterned() override { return 1; }
  ZELListValZELISpecObject_var GiveMeYourSketches() override { return {}; }
  ZELListValZELISpecObject_var GiveMeYourBRepSpecifications() override { return {}; }
  int HasAnAxis(ZELBaseUnknown_var) override { return 0; }
  int HasAnAxis() override { return 0; }
  ZELMathPlane GetBoundingPlane(ZELUnicodeString&) override { return {}; }     // z = 0
};

// The name that the user gave, else one that the feature makes from what it is.
class ZEL_EXPORT ZELSHM_FeatureAliasImpl : public ZELSpecAlias
{
public:
  HRESULT GetAlias(ZELUnicodeString&) override;

protected:
  virtual HRESULT GetDefaultAlias(ZELUnicodeString&);      // the usual name unless overridden
};

// The faces from which a feature started.
class ZEL_EXPORT ZELISmInitialFeatureAccess : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmInitialFeatureAccess)
public:
  virtual HRESULT GetInitialFaces(ZELListPtrZELCell&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELSmInitialFeatureAccessAdapter : public virtual ZELISmInitialFeatureAccess
{
public:
  HRESULT GetInitialFaces(ZELListPtrZELCell&) override { return E_FAIL; }

protected:
  HRESULT GetMasterShape(ZELISpecObject_var& holder);      // the folded shape
};

// The cells that are shown with the error of a feature.
class ZEL_EXPORT ZELISmFeatureDiagnosisManager : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmFeatureDiagnosisManager)
public:
  virtual HRESULT CleanDiagnosisData() { return E_NOTIMPL; }
  virtual HRESULT SetDiagnosisData(const ZELListPtrZELCell&) { return E_NOTIMPL; }
  virtual HRESULT GetDiagnosisData(ZELListPtrZELCell&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELSmFeatureDiagnosisManagerAdapter : public virtual ZELISmFeatureDiagnosisManager
{
public:
  HRESULT CleanDiagnosisData() override;
  HRESULT SetDiagnosisData(const ZELListPtrZELCell&) override;
  HRESULT GetDiagnosisData(ZELListPtrZELCell&) override;
};

// Answered by features on which a flange with a curved surface could stand. There is no such flange, so nothing is asked.
class ZEL_EXPORT ZELISmBaseFeatureForSurfacicFlange : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmBaseFeatureForSurfacicFlange)
};
class ZELSmBaseFeatureForSurfacicFlangeAdpt : public virtual ZELISmBaseFeatureForSurfacicFlange {};
