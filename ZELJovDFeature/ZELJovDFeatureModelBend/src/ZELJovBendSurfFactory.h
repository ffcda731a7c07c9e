#pragma once
#include "sheet-metal/FeatureFactory.h"

// Makes the surface of a bend, in this order: `InstanciateSurface`, then the bend takes the surface, `InitSurface`, `ConnectToBend`.
class ZELJovBendSurfFactory : public ZELSHM_ForAllFactory
{
public:
  virtual HRESULT InstanciateSurface(ZELISpecObject_var& surface);
  virtual HRESULT InitSurface();
  virtual HRESULT ConnectToBend();

protected:
  // The part that holds the bend, and the container of its features. New radii follow the part when the defaults are used.
  ZELJovBendSurfFactory(const char* startUp, const ZELISpecObject_var& part, const ZELIContainer_var&, unsigned char useDefaults);

  const char* const startUp;
  const ZELISpecObject_var part;
  const ZELIContainer_var container;
  const bool usesDefaults;
  ZELISpecObject_var surface;
};
