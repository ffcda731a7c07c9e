#pragma once
#include "sheet-metal/PartParameters.h"

// The only kind of hole that has a standard.
constexpr int ZELJovCircularCutout = 4;

// Make the three sets of a part's parameters. Each fills its new set with parameters.
class ZELJovBendingParametersFactory : public ZELSmBendingParametersFactory
{
public:
  using ZELSmBendingParametersFactory::ZELSmBendingParametersFactory;

protected:
  HRESULT CreateLitterals(ZELISpecObject_var& set) override;
  ZELISpecObject_var InstanciateParametersStartUp(ZELISpecObject_var) override;
};

class ZELJovHolePropertiesParametersFactory : public ZELSmHolePropertiesParametersFactory
{
public:
  using ZELSmHolePropertiesParametersFactory::ZELSmHolePropertiesParametersFactory;

protected:
  HRESULT CreateLitterals(ZELISpecObject_var& set) override;
  ZELISpecObject_var InstanciateParametersStartUp(ZELISpecObject_var) override;
};

class ZELJovStampingParametersFactory : public ZELSmStampingParametersFactory
{
public:
  using ZELSmStampingParametersFactory::ZELSmStampingParametersFactory;

protected:
  ZELISpecObject_var InstanciateParametersStartUp(ZELISpecObject_var) override;
};
