#pragma once
#include "construction-geometry/ZELIGSMPlane.h"
#include "geometry/ZELSurface.h"
#include "sketcher/ZELConstructionFeature.h"

// A plane feature. It answers what its plane in the geometric factory answers.
class ZELGSMPlane : public ZELConstructionFeature, public virtual ZELIGSMPlane
{
public:
  ZELGSMPlane(const ZELIContainer_var&, const ZELMathPlane&);

protected:
  explicit ZELGSMPlane(const ZELIContainer_var&);          // without a place until it is built

  void* FindExtension(const ZELIID&) override;
  void Compute() override;
  void SetPlace(const ZELMathPlane&);

private:
  ZELPlane_var plane;
};
