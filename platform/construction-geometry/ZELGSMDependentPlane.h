#pragma once
#include "construction-geometry/ZELGSMPlane.h"
#include <optional>

ZEL_DECLARE(ZELIPwuParm)

// A plane that follows another one, and a parameter.
class ZELGSMDependentPlane : public ZELGSMPlane
{
public:
  ZELGSMDependentPlane(const ZELIContainer_var&, const ZELISpecObject_var& reference, const ZELIPwuParm_var&);

private:
  void Compute() final;
  virtual ZELMathPlane Follow(const ZELMathPlane& reference, double stored) = 0;         // millimetres or degrees

  std::optional<ZELMathPlane> firstReference;              // where the reference lay in the first build
};

// Turned about an axis. It begins across from a point of another edge.
class ZELGSMPlaneAngle : public ZELGSMDependentPlane, public virtual ZELIGSMPlaneAngle
{
public:
  ZELGSMPlaneAngle(const ZELIContainer_var&, const ZELISpecObject_var& reference, const ZELISpecObject_var& axis,
                   const ZELIPwuParm_var& angle, const ZELISpecObject_var& beside, double ratio);

private:
  ZELMathPlane Follow(const ZELMathPlane&, double degrees) override;

  const double ratio;
};

class ZELGSMPlaneOffset : public ZELGSMDependentPlane
{
public:
  using ZELGSMDependentPlane::ZELGSMDependentPlane;

private:
  ZELMathPlane Follow(const ZELMathPlane&, double length) override;
};
