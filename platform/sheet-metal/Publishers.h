#pragma once
#include "knowledge/ZELIParmPublisher.h"

// Publishes the parameters and relations that lie directly under a feature.
class ZEL_EXPORT ZELSmParmPublisher : public ZELMfOtherParmPublisherExt
{
public:
  HRESULT GetDirectChildren(const char* type, ZELListValZELISpecObject_var&) override;

protected:
  void RemoveSketchChildren(const ZELISpecObject_var& sketch, const char* type, ZELListValZELISpecObject_var&);
  void SetActivityNotSeen();                               // the parameter that switches the feature off
  void SetVisibility(const ZELISpecObject_var& parameter, bool on);
  void GetParamRelations(const ZELISpecObject_var& parameter, ZELListValZELISpecObject_var& relations);
};

// Without those that the feature's develop type does not use.
class ZEL_EXPORT ZELSmKFactorParmPublisher : public ZELSmParmPublisher
{
public:
  HRESULT ValidChildren(ZELListValZELISpecObject_var&) override;
};

// For sets of parameters.
class ZELESHMParametersPublisherAdapter : public ZELSmParmPublisher {};
