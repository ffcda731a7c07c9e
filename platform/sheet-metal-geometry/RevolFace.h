#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"
#include <gp_Ax3.hxx>

// What there is to know of a cylindrical or conical face. All questions fail for another face.
class ZEL_EXPORT ZELSmRevolFace
{
public:
  explicit ZELSmRevolFace(ZELIn<ZELSoftwareConfiguration> = nullptr) {}
  ZELSmRevolFace(ZELIn<ZELFace> first, ZELIn<ZELSoftwareConfiguration> = nullptr) { SetFace(first); }

  void SetFace(ZELIn<ZELFace>);
  ZELFace* GetFace() const { return radius > 0 ? face : nullptr; }
  void SetSearchCylinder(bool search);                     // accepts any face that is a cylinder within the resolution

  bool IsCylindrical() const { return radius > 0 && coneAngle == 0; }
  bool IsConical() const { return coneAngle != 0; }

  double GetAngle() const { return angle; }                // of the face about the axis
  double GetMinusRadius() const { return radius; }         // of the surface; of a cone at the face's narrower end
  HRESULT GetConeAngle(double& halfAngle) const;

  // A point of the axis, two directions across it and the one along it.
  HRESULT GetRevolAxis(ZELMathPoint& origin, ZELMathVector& first, ZELMathVector& second, ZELMathVector& along) const;

  bool HasAxisOf(const ZELSmRevolFace&) const;             // in either sense

  // The frame from which a cylindrical map unrolls the face, beginning at an edge along the axis.
  HRESULT GetMappingAxis(ZELIn<ZELCell> entryEdge, ZELMathAxis&) const;

  HRESULT GetProjectedPointOnAxis(const ZELMathPoint&, ZELMathPoint& onAxis) const;

  // The same face on an exact cylinder; null and success when it lies on one already, or on none.
  HRESULT FaceToCanonic(const ZELTopData&, ZELFace_var& canonic) const;

private:
  void Measure();

  ZELFace* face = nullptr;
  bool searches = false;
  gp_Ax3 axis;
  double radius = 0, angle = 0, coneAngle = 0;
};

// The same of the first such face of a body.
class ZEL_EXPORT ZELSmRevolSurf : public ZELSmRevolFace
{
public:
  explicit ZELSmRevolSurf(ZELIn<ZELBody>, ZELIn<ZELSoftwareConfiguration> = nullptr);

private:
  ZELBody_var body;
};
