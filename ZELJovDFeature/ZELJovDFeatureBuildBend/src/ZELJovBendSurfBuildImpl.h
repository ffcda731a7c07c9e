#pragma once
#include "document/ZELIBuild.h"
#include "document/ZELSpecObject.h"

// Builds the surface of a bend. What goes wrong is the bend's error: nobody sees its surface.
class ZELJovBendSurfBuildImpl : public virtual ZELIBuild
{
public:
  HRESULT Build() override;

protected:
  virtual HRESULT BuildSurface();

  // The features from whose faces the surface was made.
  virtual HRESULT CollectReportInputs(ZELListValZELBaseUnknown_var&) { return E_FAIL; }
};

class ZELJovCanonicalBendSurfBuildImpl : public ZELJovBendSurfBuildImpl
{
protected:
  HRESULT BuildSurface() override;
  HRESULT CollectReportInputs(ZELListValZELBaseUnknown_var& supports) override;
};

class ZELJovCylindricalBendSurfBuildImpl : public ZELJovCanonicalBendSurfBuildImpl {};
class ZELJovConicalBendSurfBuildImpl : public ZELJovCanonicalBendSurfBuildImpl {};

class ZELJovOffsetBendSurfBuildImpl : public ZELJovBendSurfBuildImpl
{
protected:
  HRESULT BuildSurface() override;
  HRESULT CollectReportInputs(ZELListValZELBaseUnknown_var& surface) override;
};
