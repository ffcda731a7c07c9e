#pragma once
#include "interfaces/ZELIJovBend.h"
#include "sheet-metal/FeatureFactory.h"

// Makes bends and fills them: sides, thickness, ends, K factor, and the surface of their kind. This one leaves the surface out: for
// bends that another feature completes.
class ZELJovBendFactory : public ZELSHM_ForAllFactory
{
public:
  // The part's sheet-metal parameters, which new bends follow when the defaults are used.
  ZELJovBendFactory(const ZELISpecObject_var& partParameters, const ZELIContainer_var& features, unsigned char defaults) :
    parameters(partParameters), container(features), useDefaults(defaults) {}

  HRESULT CreateBend(ZELISpecObject_var& bend);
  HRESULT Init(const ZELISpecObject_var& bend);

protected:
  virtual HRESULT CompleteBend(const ZELIJovBend_var&) { return S_OK; }

  const ZELISpecObject_var parameters;
  const ZELIContainer_var container;
  const unsigned char useDefaults;

private:
  HRESULT CreateExtremities(const ZELIJovBend_var&);
};

class ZELJovCylindricalBendFactory : public ZELJovBendFactory
{
public:
  using ZELJovBendFactory::ZELJovBendFactory;

protected:
  HRESULT CompleteBend(const ZELIJovBend_var&) override;
};

class ZELJovConicalBendFactory : public ZELJovBendFactory
{
public:
  using ZELJovBendFactory::ZELJovBendFactory;

protected:
  HRESULT CompleteBend(const ZELIJovBend_var&) override;
};

class ZELJovOffsetBendFactory : public ZELJovBendFactory
{
public:
  ZELJovOffsetBendFactory(const ZELISpecObject_var& parameters, const ZELIContainer_var& features, const ZELISpecObject_var& surface,
                          unsigned char useDefaults) :
    ZELJovBendFactory(parameters, features, useDefaults), given(surface) {}

protected:
  HRESULT CompleteBend(const ZELIJovBend_var&) override;

private:
  const ZELISpecObject_var given;
};
