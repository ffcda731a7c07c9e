#pragma once
#include "document/ZELSpecObject.h"
#include <array>

ZEL_DECLARE(ZELISmBendExtremity)
ZEL_DECLARE(ZELISmBendExtremityFactory)
ZEL_DECLARE(ZELISmBendExtremityManageParam)
ZEL_DECLARE(ZELISmBendExtremityRelief2L)
class ZELSmExtremity;

namespace ZELSmBendEnd {

// As a bend's end counts them. The part's own type, `ZELIJovParameter::SetBendExtremityType`, counts from 0: one less.
enum Type { Minimum = 1, SquareRelief, RoundRelief, Linear, Tangent, Maximum, Closed, FlatJoint };

// In the same order.
struct Kind
{
  const char* name;                                        // in the default values of a company
  bool isRelief = false;                                   // only these have lengths
};
inline constexpr std::array kKinds{Kind{"Minimum with no relief"}, Kind{"Square relief", true}, Kind{"Round relief", true}, Kind{"Linear"},
                                   Kind{"Tangent"}, Kind{"Maximum"}, Kind{"Closed"}, Kind{"Flat joint"}};
inline constexpr int kLast = kKinds.size();

inline bool IsType(int type) { return type >= 1 && type <= kLast; }
inline bool IsRelief(int type) { return IsType(type) && kKinds[type - 1].isRelief; }

}

// How a bend ends: a feature below the bend.
class ZEL_EXPORT ZELISmBendExtremity : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmBendExtremity)
public:
  virtual HRESULT GetType(int&) { return E_NOTIMPL; }
  virtual HRESULT GetTypeParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT CreateSmExtremity(ZELSmExtremity*&) { return E_NOTIMPL; }    // the geometry of the end; the caller's
};

// In millimetres.
class ZEL_EXPORT ZELISmBendExtremityRelief2L : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmBendExtremityRelief2L)
public:
  virtual HRESULT SetRadialLength(const double&) { return E_NOTIMPL; }
  virtual HRESULT SetAxialLength(const double&) { return E_NOTIMPL; }
  virtual HRESULT GetRadialLength(double&) { return E_NOTIMPL; }
  virtual HRESULT GetAxialLength(double&) { return E_NOTIMPL; }
  virtual HRESULT GetRadialLengthParm(ZELISpecObject_var&) { return E_NOTIMPL; }
  virtual HRESULT GetAxialLengthParm(ZELISpecObject_var&) { return E_NOTIMPL; }
};

// The parameters of an end, which follow the part's until they are set here. The local flag is set when the parameters that apply
// to the bend count, and not the part's.
class ZEL_EXPORT ZELISmBendExtremityManageParam : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmBendExtremityManageParam)
public:
  virtual HRESULT InitDefaultParms() { return E_NOTIMPL; }
  virtual HRESULT SetType(const int&) { return E_NOTIMPL; }
  virtual int GetType() { return 0; }
  virtual HRESULT CreateTypeFormula(const unsigned char& on) { return E_NOTIMPL; }       // ties it to the part's
  virtual unsigned char IsTypeStandard(const unsigned char& local) { return 0; }
  virtual HRESULT DeactivateStandardParms() { return E_NOTIMPL; }
  virtual HRESULT UpdateFromStandard(const unsigned char& local) { return E_NOTIMPL; }
  virtual HRESULT GetUnusedParms(ZELListValZELISpecObject_var&) { return E_NOTIMPL; }    // that the type does not need
  virtual HRESULT GetLocalParms(ZELListValZELISpecObject_var&) { return E_NOTIMPL; }
};

// Makes ends for a bend; an object made by the class name "ZELJovBendExtremityFactoryImpl" answers it.
class ZEL_EXPORT ZELISmBendExtremityFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmBendExtremityFactory)
public:
  virtual void SetContext(const ZELISpecObject_var& parameters, const ZELIContainer_var&) {}           // first
  virtual HRESULT CreateBendExtremity(const ZELISpecObject_var& father, ZELISpecObject_var& extremity) { return E_NOTIMPL; }
  virtual unsigned char SetUseSheetMetalDefaults(const unsigned char& use) { return use; }
  virtual unsigned char GetUseSheetMetalDefaults() { return 1; }               // the parameters then follow the part's
};

// Base of what belongs to another feature.
class ZEL_EXPORT ZELSmFeatureAdaptor : public virtual ZELBaseUnknown
{
public:
  HRESULT GetThickness(double& millimetres);               // that applies to the feature above
};
