#pragma once
#include "sheet-metal/ReadyMadeFeatures.h"

// Create the features that keep their place in the part and leave its body as it is. They differ in their start-up and its
// extensions.

class ZELJovClosedCornerFactory : public ZELSmClosedCornerFactory
{
public:
  ZELJovClosedCornerFactory(const ZELISpecObject_var& input, const ZELIContainer_var&);
};

class ZELJovMultiCornerReliefFactory : public ZELSmMultiCornerReliefFactory
{
public:
  ZELJovMultiCornerReliefFactory(const ZELISpecObject_var& input, const ZELIContainer_var&);
};

class ZELJovUnfoldRemoveFacesFactory : public ZELSmFoldUnfoldFactory
{
public:
  ZELJovUnfoldRemoveFacesFactory(const ZELISpecObject_var& input, const ZELIContainer_var&);
};

class ZELJovPredefinedFlangeFactory : public ZELSmFlangeFactory
{
public:
  using ZELSmFlangeFactory::ZELSmFlangeFactory;

protected:
  HRESULT InstanciatePredefinedFlange(ZELISpecObject_var& flange) override;
};

// A jog is two bends: it gets the ends of both.
class ZELJovJogFactory : public ZELSmJogFactory
{
public:
  ZELJovJogFactory(const ZELISpecObject_var& input, const ZELIContainer_var&);

protected:
  HRESULT CreateJogExtremities() override;
};
