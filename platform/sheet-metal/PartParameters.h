#pragma once
#include "sheet-metal/FeatureFactory.h"

ZEL_DECLARE(ZELIDesignTable)
ZEL_DECLARE(ZELISHMParameter)
ZEL_DECLARE(ZELISHMPartRequest)
ZEL_DECLARE(ZELISmBendingParameters)
ZEL_DECLARE(ZELISmHolePropertiesParameters)
ZEL_DECLARE(ZELISmParameter)
ZEL_DECLARE(ZELISmStampingParameters)

// The sheet-metal parameters of a part: those that all its features follow. The part answers this, and so does its parameters
// feature, which holds them. Values are in millimetres.
class ZEL_EXPORT ZELISmParameter : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmParameter)
public:
  virtual HRESULT CheckParameters() { return E_NOTIMPL; }  // S_OK when the part has them
  virtual HRESULT CreateParameters() { return E_NOTIMPL; } // thickness 2 mm, bend radius 4 mm, K factor 0.5

  virtual HRESULT GetKFactorObject(ZELISpecObject_var&) { return E_NOTIMPL; }  // answers `ZELISmRootManageKFactor`

  // To set a value switches off the rule or formula that drives the parameter. A standards table writes over it when a row is chosen.
  virtual HRESULT GetThicknessParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetThickness(double&) { return E_NOTIMPL; }
  virtual HRESULT SetThickness(const double&) { return E_NOTIMPL; }
  virtual HRESULT GetKFactorParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetKFactor(double&) { return E_NOTIMPL; }
  virtual HRESULT SetKFactor(const double&) { return E_NOTIMPL; }
  virtual HRESULT GetDefaultBendRadiusParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetDefaultBendRadius(double&) { return E_NOTIMPL; }
  virtual HRESULT SetDefaultBendRadius(const double&) { return E_NOTIMPL; }

  virtual HRESULT GetDesignTable(ZELIDesignTable_var& standards) { return E_NOTIMPL; }   // fails without one
  virtual HRESULT GetBendingParameters(ZELISmBendingParameters_var&) { return E_NOTIMPL; }
  virtual HRESULT GetHoleStandard(ZELUnicodeString& standard, const int& kind) { return E_NOTIMPL; }   // empty for an unknown kind
  virtual HRESULT GetStampingStandardParm(const int& kind, ZELISpecObject_var&) { return E_NOTIMPL; }

  // The thickness must be positive.
  virtual HRESULT CheckCompatibility(const unsigned char&, const unsigned char&) { return E_NOTIMPL; }
};

// Reads the parameters that apply to a feature: the nearest secondary ones above it, else the part's. It starts from anything in
// the part. Without parameters its questions fail and leave a value as it was.
class ZEL_EXPORT ZELSmSMParameters
{
public:
  explicit ZELSmSMParameters(const ZELISpecObject_var& anything = {});
  virtual ~ZELSmSMParameters() = default;

  void SetFeature(const ZELISpecObject_var&);

  HRESULT GetThickness(double& millimetres) const;
  HRESULT GetDefaultRadius(double& millimetres) const;
  HRESULT GetThicknessParm(ZELISpecObject_var&) const;
  HRESULT GetDefaultRadiusParm(ZELISpecObject_var&) const;
  HRESULT GetKFactorParm(ZELISpecObject_var&) const;
  HRESULT GetDevelopLengthTypeParm(ZELISpecObject_var&) const;

  // The object that holds them. It answers `ZELIJovParameter`.
  HRESULT GetShePart(ZELISpecObject_var&) const;

  unsigned char IsNotLinkToStandard() const { return 0; }  // features always follow their parameters
  unsigned char IsSecondarySheetMetalParameters(const ZELISpecObject_var&) const;
  void UpdateParametersOnTool(const ZELISpecObject_var&, unsigned char) const {}         // a part has one tool

private:
  ZELISpecObject_var parameters;
};

// Values of single parameters.
class ZEL_EXPORT ZELSmParameterTools
{
public:
  static HRESULT GetLengthValue(const ZELISpecObject_var& parameter, double& stored);
  static HRESULT SetLengthValueInMM(const ZELISpecObject_var& parameter, double millimetres);
  static HRESULT GetStringValue(const ZELISpecObject_var& parameter, ZELUnicodeString&);
};

// Answered by the part and by its parameters feature.
class ZEL_EXPORT ZELISHMPartRequest : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMPartRequest)
public:
  virtual HRESULT AppendParameterSet(const ZELISpecObject_var& set) { return E_NOTIMPL; }              // to the parameters
  virtual HRESULT GetObjects(const ZELIID&, ZELListValZELISpecObject_var&) { return E_NOTIMPL; }       // of the whole part
};

// Marks parameters that other products add to a part.
class ZEL_EXPORT ZELISHMParameter : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELISHMParameter) };

// The three sets of parameters below the parameters feature.
class ZEL_EXPORT ZELISmBendingParameters : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmBendingParameters)
public:
  virtual HRESULT SetBendExtremityTypeParm(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetBendExtremityTypeParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetBendExtremityType(int&) { return E_NOTIMPL; }             // a `ZELSmBendEnd::Type` less one
  virtual HRESULT SetBendExtremityType(const int&) { return E_NOTIMPL; }
  virtual HRESULT SetReliefRadialLengthParm(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetReliefRadialLengthParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT SetReliefAxialLengthParm(const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetReliefAxialLengthParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT SetBendTableParamParm(const ZELISpecObject_var& designTable) { return E_NOTIMPL; }
  virtual HRESULT GetBendTableParamParm(ZELISpecObject_var& designTable) { return E_NOTIMPL; }
  virtual HRESULT SetBendTableParm(const ZELISpecObject_var&) { return E_NOTIMPL; }      // the name of the table's standard
  virtual HRESULT GetBendTableParm(ZELISpecObject_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELISmHolePropertiesParameters : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmHolePropertiesParameters)
public:
  virtual HRESULT SetStandardParm(const int& kind, const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetStandardParm(const int& kind, ZELISpecObject_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELISmStampingParameters : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmStampingParameters)
public:
  virtual HRESULT SetStandardParm(const int& kind, const ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetStandardParm(const int& kind, ZELISpecObject_var&) { return E_NOTIMPL; }
};

class ZELSmBendingParametersAdapter : public virtual ZELISmBendingParameters {};
class ZELSmHolePropertiesParametersAdapter : public virtual ZELISmHolePropertiesParameters {};

// The kinds of stamps. Their standards are parameters of the stamping set and columns of the part's standards table.
struct ZELSmStampKind
{
  int kind;
  const char* standard;                                    // "BeadStd"
};
ZEL_EXPORT const std::vector<ZELSmStampKind>& ZELSmGetStampKinds();

// Makes a set of parameters: the module says what it is and fills it.
class ZEL_EXPORT ZELSmParameterSetFactory : public ZELSHM_ForAllFactory
{
public:
  explicit ZELSmParameterSetFactory(const ZELIContainer_var& features) : container(features) {}

protected:
  virtual ZELISpecObject_var InstanciateParametersStartUp(ZELISpecObject_var father) { return {}; }
  virtual HRESULT CreateLitterals(ZELISpecObject_var& set) { return S_OK; }

  // The flag asks for the set's parameters. A set that cannot be filled is removed again.
  HRESULT Create(ZELISpecObject_var& set, const unsigned char& withLitterals);

  ZELIContainer_var container;
};

class ZEL_EXPORT ZELSmBendingParametersFactory : public ZELSmParameterSetFactory
{
public:
  using ZELSmParameterSetFactory::ZELSmParameterSetFactory;
  HRESULT CreateBendingParameters(ZELISpecObject_var& set, const unsigned char& withLitterals)
  {
    return Create(set, withLitterals);
  }
};

class ZEL_EXPORT ZELSmHolePropertiesParametersFactory : public ZELSmParameterSetFactory
{
public:
  using ZELSmParameterSetFactory::ZELSmParameterSetFactory;
  HRESULT CreateHolePropertiesParameters(ZELISpecObject_var& set, const unsigned char& withLitterals)
  {
    return Create(set, withLitterals);
  }
};

class ZEL_EXPORT ZELSmStampingParametersFactory : public ZELSmParameterSetFactory
{
public:
  using ZELSmParameterSetFactory::ZELSmParameterSetFactory;
  HRESULT CreateStampingPropertiesParameters(ZELISpecObject_var& set, const unsigned char& withLitterals)
  {
    return Create(set, withLitterals);
  }

protected:
  HRESULT CreateLitterals(ZELISpecObject_var& set) override;                   // the standard of each kind of stamp
};
