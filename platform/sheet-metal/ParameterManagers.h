#pragma once
#include "knowledge/ZELIParmPublisher.h"

ZEL_DECLARE(ZELISmManageDesignTable)
ZEL_DECLARE(ZELISmManageKFactor)
ZEL_DECLARE(ZELISmRootManageKFactor)
class ZELSmSMParameters;

// Relations on one parameter of a feature.
class ZEL_EXPORT ZELSmPwuParm
{
public:
  ZELSmPwuParm(const ZELISpecObject_var& part, const ZELISpecObject_var& parameter);

  // Under the feature. Null when the body cannot be evaluated.
  ZELIPwuRelation_var CreateFormula(const ZELUnicodeString& name, const ZELUnicodeString& comment, const ZELUnicodeString& body,
                                    const ZELListValZELISpecObject_var& arguments, const ZELISpecObject_var& feature,
                                    const unsigned char& hidden = 1, const unsigned char& active = 1) const;

  // Those that constrain the parameter, and the active one of them or null.
  HRESULT GetRelationsOnParm(ZELListValZELISpecObject_var& relations, ZELISpecObject_var& driving) const;

  // Of these the ones that sheet-metal features made, active or not. The designer's own are not among them.
  ZELListValZELIPwuRelation_var GetInternalRelations() const;

private:
  ZELISpecObject_var parameter;
};

class ZEL_EXPORT ZELSmPwuRelation
{
public:
  explicit ZELSmPwuRelation(const ZELISpecObject_var& object) : relation(object) {}

  unsigned char IsInternalRelation() const;                // a sheet-metal feature made it, not the designer
  unsigned char IsRelationLinkToParm(const ZELISpecObject_var& argument) const;
  HRESULT Remove() const;

private:
  ZELISpecObject_var relation;
};

// Ties parameters of a feature to standard ones, which are usually the part's. A tie is a formula that copies the standard; it lies
// beside the parameter. Arguments without a name are not read.
class ZEL_EXPORT ZELSmManageParamRoot : public virtual ZELBaseUnknown
{
public:
  virtual HRESULT GetSHMFeature(ZELISpecObject_var&);      // whose parameters these are

  unsigned char IsParmStandard(const ZELISpecObject_var&, const unsigned char&, const ZELISpecObject_var& parameter,
                               const ZELISpecObject_var&, const ZELISpecObject_var& standard, const ZELUnicodeString& = {});

  // Switched on, it ends every other relation on the parameter.
  HRESULT SetStandardParm(const unsigned char&, const ZELISpecObject_var& parameter, const ZELISpecObject_var&,
                          const ZELISpecObject_var& standard, const ZELUnicodeString& formulaName,
                          const ZELUnicodeString& commentKey, const ZELUnicodeString&, const unsigned char& on);
  HRESULT DeactivateStandardParm(const unsigned char&, const ZELISpecObject_var& parameter, const ZELISpecObject_var&,
                                 const ZELISpecObject_var& standard, const ZELUnicodeString& = {});
  HRESULT RemoveStandardRelation(const ZELISpecObject_var& parameter, const ZELISpecObject_var& standard);
  HRESULT CreateDeactivateStandardLengthParm(const unsigned char&, const ZELISpecObject_var& parameter,
                                             const ZELUnicodeString& formulaName, const ZELUnicodeString& commentKey,
                                             const ZELISpecObject_var& standard);

  HRESULT GetKeyWithAttrName(const ZELUnicodeString& attribute, ZELISpecAttrKey_var&);
  HRESULT GetPart(ZELISpecObject_var&);
  HRESULT GetParmFactory(ZELIPwuParmFactory_var&);
  HRESULT GetSHMFeatureByFather(ZELISpecObject_var&);      // the nearest sheet-metal feature above
};

// The parameters that decide how long the flat pattern of a bend is. In millimetres and degrees; the angle is the open one, 180
// for a flat sheet.
class ZEL_EXPORT ZELISmRootManageKFactor : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmRootManageKFactor)
public:
  // What gives the length: the K factor, the length of the bend itself, or what is taken off the outer lengths of its walls.
  enum DevelopType { ByKFactor = 1, ByAllowance = 2, ByDeduction = 3 };

  // A parameter that is set to standard follows the part's.
  virtual HRESULT SetStandardKFactor(const unsigned char& on) { return E_NOTIMPL; }
  virtual HRESULT SetStandardKFactorLocalUpdate(const unsigned char& on, const unsigned char& local) { return E_NOTIMPL; }
  virtual unsigned char IsSetToStandard() { return 0; }
  virtual HRESULT DeactivateStandardKFactor() { return E_NOTIMPL; }
  virtual HRESULT SetStandardDevelopType(const unsigned char& on, const unsigned char& local) { return E_NOTIMPL; }
  virtual unsigned char IsDevelopTypeSetToStandard() { return 0; }
  virtual unsigned char IsDevelopTypeSetToStandardForSMP(const ZELISpecObject_var& parameters) { return 0; }
  virtual HRESULT DeactivateStandardDevelopType() { return E_NOTIMPL; }
  virtual HRESULT SetStandardRadius(const unsigned char& on) { return E_NOTIMPL; }
  virtual unsigned char IsRadiusSetToStandard() { return 0; }
  virtual HRESULT DeactivateStandardRadius() { return E_NOTIMPL; }
  virtual HRESULT UpdateStandardDevelopType() { return E_NOTIMPL; }

  // Makes the parameters that are missing. A given radius parameter becomes the standard of the radius.
  virtual HRESULT CreateKFactor(const double& kFactor, const double& radius, const ZELISpecObject_var& parameters,
                                const DevelopType&) { return E_NOTIMPL; }
  virtual HRESULT CreateKFactor(const double& kFactor, const ZELISpecObject_var& radius, const ZELISpecObject_var& parameters,
                                const DevelopType&) { return E_NOTIMPL; }

  virtual HRESULT GetDevelopTypeParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual DevelopType GetDevelopType() { return ByKFactor; }
  virtual HRESULT SetDevelopType(const DevelopType&) { return E_NOTIMPL; }

  // The K factor that an allowance or a deduction stands for.
  virtual HRESULT GetDevelopTypeKFactor(const double& value, const double& radius, const double& angle,
                                        double& kFactor) { return E_NOTIMPL; }

  virtual HRESULT UpdateTypeAfterSetTable() { return E_NOTIMPL; }
  virtual HRESULT UpdateTypeAfterUnsetTable() { return E_NOTIMPL; }
  virtual HRESULT GetElementsToHide(ZELListValZELISpecObject_var& parameters,
                                    ZELListValZELISpecObject_var& ties) { return E_NOTIMPL; }
  virtual HRESULT PostTreatmentUpgradeDevelopType() { return E_NOTIMPL; }
  virtual HRESULT GetDevelopTypeCreatedParams(ZELListValZELISpecObject_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELISmManageKFactor : public virtual ZELISmRootManageKFactor
{
  ZEL_INTERFACE(ZELISmManageKFactor)
public:
  virtual HRESULT SetKFactor(const double&) { return E_NOTIMPL; }
  virtual HRESULT SetKFactorRadius(const double&) { return E_NOTIMPL; }
  virtual HRESULT SetKFactorRadius(const ZELUnicodeString& formula,
                                   const ZELListValZELISpecObject_var& arguments) { return E_NOTIMPL; }
  virtual HRESULT SetKFactorRadius(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetAllowance(const double&) { return E_NOTIMPL; }
  virtual HRESULT SetDeduction(const double&) { return E_NOTIMPL; }

  virtual HRESULT GetKFactor(const double& radius, const double& angle, double&) { return E_NOTIMPL; } // by the develop type
  virtual HRESULT GetKFactor(double&) { return E_NOTIMPL; }
  virtual HRESULT GetKFactorParm(ZELISpecObject_var&) { return E_NOTIMPL; }    // the part's, unless the feature has its own
  virtual HRESULT GetKFactorRadiusParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetKFactorRadius(double&) { return E_NOTIMPL; }
  virtual HRESULT GetAllowanceParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetDeductionParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual unsigned char IsSetToStandardForSMP(const ZELISpecObject_var& parameters) { return 0; }
};

// How a feature calls one of these parameters, and the formula that ties it to the standard. Without an attribute it has no such
// parameter.
struct ZELSmParmNames
{
  const char* attribute = "";
  const char* parameter = "";
  const char* formula = "";
  const char* comment = "";
};

struct ZELSmKFactorNames
{
  ZELSmParmNames kFactor = {}, kFactorRadius = {}, developType = {}, allowance = {}, deduction = {};
  ZELSmParmNames radius = {};                              // on the feature that carries the radius
  const char* formulaBody = "a1";
  bool radiusFormulaHidden = true;
  int radiusAccess = 3;                                    // of the user, to the K-factor radius
};

// Manages the parameters of a feature, which says only their names and its angle.
class ZEL_EXPORT ZELSmManageKFactorRootImpl : public ZELSmManageParamRoot, public virtual ZELISmRootManageKFactor
{
public:
  HRESULT SetStandardKFactor(const unsigned char& on) override;
  HRESULT SetStandardKFactorLocalUpdate(const unsigned char& on, const unsigned char& local) override;
  unsigned char IsSetToStandard() override;
  HRESULT DeactivateStandardKFactor() override;
  HRESULT SetStandardDevelopType(const unsigned char& on, const unsigned char& local) override;
  unsigned char IsDevelopTypeSetToStandard() override;
  unsigned char IsDevelopTypeSetToStandardForSMP(const ZELISpecObject_var& parameters) override;
  HRESULT DeactivateStandardDevelopType() override;
  HRESULT SetStandardRadius(const unsigned char& on) override;
  unsigned char IsRadiusSetToStandard() override;
  HRESULT DeactivateStandardRadius() override;
  HRESULT UpdateStandardDevelopType() override;
  HRESULT CreateKFactor(const double& kFactor, const double& radius, const ZELISpecObject_var& parameters,
                        const DevelopType&) override;
  HRESULT CreateKFactor(const double& kFactor, const ZELISpecObject_var& radius, const ZELISpecObject_var& parameters,
                        const DevelopType&) override;
  HRESULT GetDevelopTypeParm(ZELISpecObject_var& parameter) override { return GetParm(names.developType, parameter); }
  DevelopType GetDevelopType() override;
  HRESULT SetDevelopType(const DevelopType&) override;
  HRESULT GetDevelopTypeKFactor(const double& value, const double& radius, const double& angle, double& kFactor) override;
  HRESULT UpdateTypeAfterSetTable() override { return S_OK; }
  HRESULT UpdateTypeAfterUnsetTable() override { return S_OK; }
  HRESULT GetElementsToHide(ZELListValZELISpecObject_var& parameters, ZELListValZELISpecObject_var& ties) override;
  HRESULT PostTreatmentUpgradeDevelopType() override { return UpgradeParms(); }
  HRESULT GetDevelopTypeCreatedParams(ZELListValZELISpecObject_var& parameters) override { return parameters.RemoveAll(), S_OK; }

protected:
  explicit ZELSmManageKFactorRootImpl(const ZELSmKFactorNames& table) : names(table) {}

  virtual ZELISpecObject_var GetRadiusFeature();           // that carries the radius; this feature unless overridden
  virtual HRESULT GetAngle(double& degrees);               // the open angle; fails unless overridden
  virtual HRESULT UpgradeParms();                          // makes missing parameters

  HRESULT GetStandardKFactorParam(const unsigned char& local, ZELISpecObject_var&);
  HRESULT GetParmValue(const ZELISpecObject_var& parameter, double& stored);
  HRESULT CreateOnlyKFactorParm(const double& kFactor, ZELISpecObject_var&);
  HRESULT SetKFactorParm(const ZELISpecObject_var&);

  ZELISpecObject_var GetParm(const ZELSmParmNames&);       // null when the feature has none
  HRESULT GetParm(const ZELSmParmNames& parameter, ZELISpecObject_var& found)
  {
    return found = GetParm(parameter), found ? S_OK : E_FAIL;
  }
  HRESULT CreateParm(const ZELSmParmNames&, const ZELIPwuParm_var& created);   // puts it under the feature
  HRESULT SetParm(const ZELISpecObject_var& parameter, double value);          // ends its tie; metres

  // Builds the feature anew also when the value stays the same: who has chosen it decides whether the bend table must list it.
  HRESULT Renew(HRESULT ofChoice);

  // The allowance or the deduction, as the develop type says; null for the K factor. Until it is given, the K factor decides, and it shows
  // the length that comes out.
  ZELISpecObject_var GetLength();
  void ShowLength();

  const ZELSmKFactorNames names;

private:
  // A parameter with what it can follow.
  struct Follower
  {
    ZELISpecObject_var parameter;
    const ZELSmParmNames& names;
    HRESULT (ZELSmSMParameters::*getStandard)(ZELISpecObject_var&) const;
  };
  Follower KFactor();
  Follower Type();
  Follower Radius();
  ZELISpecObject_var GetStandard(const Follower&, bool local);
  HRESULT Tie(const Follower&, bool on, bool local = true);
  unsigned char IsTied(const Follower&, const ZELISpecObject_var& standard);
};

class ZEL_EXPORT ZELSmManageKFactorImpl : public ZELSmManageKFactorRootImpl, public virtual ZELISmManageKFactor
{
public:
  HRESULT SetKFactor(const double&) override;
  HRESULT SetKFactorRadius(const double&) override;
  HRESULT SetKFactorRadius(const ZELUnicodeString& formula, const ZELListValZELISpecObject_var& arguments) override;
  HRESULT SetKFactorRadius(const ZELISpecObject_var& parameter) override;
  HRESULT SetAllowance(const double&) override;
  HRESULT SetDeduction(const double&) override;
  HRESULT GetKFactor(const double& radius, const double& angle, double&) override;
  HRESULT GetKFactor(double&) override;
  HRESULT GetKFactorParm(ZELISpecObject_var&) override;
  HRESULT GetKFactorRadiusParm(ZELISpecObject_var& parameter) override { return GetParm(names.kFactorRadius, parameter); }
  HRESULT GetKFactorRadius(double& radius) override { return GetParmValue(GetParm(names.kFactorRadius), radius); }
  HRESULT GetAllowanceParm(ZELISpecObject_var& parameter) override { return GetParm(names.allowance, parameter); }
  HRESULT GetDeductionParm(ZELISpecObject_var& parameter) override { return GetParm(names.deduction, parameter); }
  unsigned char IsSetToStandardForSMP(const ZELISpecObject_var& parameters) override;

protected:
  using ZELSmManageKFactorRootImpl::ZELSmManageKFactorRootImpl;
};

// For features that call these parameters as every sheet-metal feature does, or nearly so.
class ZEL_EXPORT ZELSmNewRootManageKFactorImpl : public ZELSmManageKFactorImpl
{
public:
  static const ZELSmKFactorNames& GetDefaultNames();       // to copy and to change

protected:
  explicit ZELSmNewRootManageKFactorImpl(const ZELSmKFactorNames& table = GetDefaultNames()) : ZELSmManageKFactorImpl(table) {}
};

// Reads bend deductions and K factors from the bend table that a feature has.
class ZEL_EXPORT ZELISmManageDesignTable : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmManageDesignTable)
public:
  virtual unsigned char HasBendTableAttr() { return 0; }
  virtual HRESULT CreateBendTableAttr() { return E_NOTIMPL; }                  // for the part's table, if there is one

  // In millimetres and degrees. A case that the table does not hold is a success without `found`. One whose value cannot be read is found,
  // but fails: no other value may take its place.
  virtual HRESULT GetDeduction(const double& radius, const double& thickness, const double& angle, double&,
                               unsigned char& found) { return E_NOTIMPL; }
  virtual HRESULT GetDeduction(const ZELISpecObject_var& radius, const double& thickness, const double& angle, double&,
                               unsigned char& found) { return E_NOTIMPL; }
  virtual HRESULT GetKFactor(const double& radius, const double& thickness, const double& angle, double&,
                             unsigned char& found) { return E_NOTIMPL; }
  virtual HRESULT GetKFactor(const ZELISpecObject_var& radius, const double& thickness, const double& angle, double&,
                             unsigned char& found) { return E_NOTIMPL; }

  virtual HRESULT GetBendTableKey(ZELISpecAttrKey_var&) { return E_NOTIMPL; }
  virtual HRESULT GetPartBendTableParam(ZELISpecObject_var& table) { return E_NOTIMPL; }
  virtual bool IsBendTableAllowed() { return true; }
};

class ZEL_EXPORT ZELSmManageDesignTableImpl : public virtual ZELISmManageDesignTable
{
public:
  unsigned char HasBendTableAttr() override;
  HRESULT CreateBendTableAttr() override;
  HRESULT GetDeduction(const double& radius, const double& thickness, const double& angle, double&, unsigned char& found) override;
  HRESULT GetDeduction(const ZELISpecObject_var& radius, const double& thickness, const double& angle, double&,
                       unsigned char& found) override;
  HRESULT GetKFactor(const double& radius, const double& thickness, const double& angle, double&, unsigned char& found) override;
  HRESULT GetKFactor(const ZELISpecObject_var& radius, const double& thickness, const double& angle, double&,
                     unsigned char& found) override;
  HRESULT GetBendTableKey(ZELISpecAttrKey_var&) override;
  HRESULT GetPartBendTableParam(ZELISpecObject_var& table) override;

protected:
  virtual ZELUnicodeString GetBendTableAttrName() { return {}; }
  virtual ZELUnicodeString GetBendTableComment() { return {}; }
  virtual ZELUnicodeString GetDefaultFormulaName() { return "DefaultValue"; }
  virtual ZELUnicodeString GetDefaultFormulaComment() { return "Default value for feature parameter is SheetMetal parameter"; }
  virtual ZELUnicodeString GetDefaultFormulaBody() { return "a1"; }
  virtual bool MustBeListed() { return true; }             // a bend that its table does not list gives a warning

private:
  ZELIDesignTable_var GetTable();
  void WarnOfMissingRow(double radius, double thickness, double angle);
  HRESULT Find(const char* column, double radius, double thickness, double angle, double& value, unsigned char& found);
};

// Lets a feature react when a parameter changes. `Restore` registers what is to be called; it ends with the feature.
class ZEL_EXPORT ZELSmParmRestoreRoot : public virtual ZELIParmRestore, public virtual ZELIPwuManageUndo
{
public:
  ~ZELSmParmRestoreRoot() override;
  HRESULT Restore() override { return S_OK; }
  HRESULT SuppressEvents() override { return S_OK; }
  HRESULT RestoreEvents() override { return Restore(); }

protected:
  // Returns its number, from 1.
  int AddCallback(const ZELISpecObject_var& parameter, const ZELUnicodeString& notification, const std::function<void()>&);
  void RemoveCallback(int);

  HRESULT GetPart(ZELISpecObject_var&);
  HRESULT GetSHMFeature(ZELISpecObject_var&);              // the sheet-metal feature itself, or the one above
  int IsLocalUpdate() const { return 0; }                  // the part's parameters count, not those of the feature

private:
  struct Callback
  {
    ZELIParmEvents_var events;
    int number;
  };
  std::map<int, Callback> callbacks;
};

class ZEL_EXPORT ZELSmParmRestore : public ZELSmParmRestoreRoot
{
protected:
  virtual HRESULT ManageChangeSMPThickness() { return S_OK; }
};
