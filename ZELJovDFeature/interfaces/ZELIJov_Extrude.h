#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELCell)
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELIJov_Extrude)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELSmExtremity)
ZEL_DECLARE(ZELSurface)
class ZELJovExtrusionOperator;
class ZELMathPoint;
class ZELMathVector;
class ZELTopData;

// A sheet swept by an open planar profile, from a start limit to an end limit: the extrude, the rolled wall and the extrusion.
//
// Side 0 is the start, side 1 the end. The profile's normal points to the start of an extrude or rolled wall, but to the end of an
// extrusion. Lengths are millimetres. The material lies on top of the profile (0), at its bottom (1), or has the profile in its middle
// (2). Seen against the normal of the sketch, top is the right side of the profile as it runs.
//
// Numbers that are not set read as -1. What a feature does not have fails.
class ZEL_EXPORT ZELIJov_Extrude : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJov_Extrude, "F696F3B0-9B06-11D6-853C-0010A48988C6")
public:
  enum LimitType { Dimension = 0, UpToPlane = 1, UpToSurface = 2, MidPlane = 3 };
  enum ExtrudeType { Top = 0, Bottom = 1, Middle = 2 };
  enum EndExtent { Mirrored = 1, OfItsOwn = 2 };           // whether the end length follows the start length

  // The values that a company or the user presets.
  virtual HRESULT InitFromDefaultValues() { return E_NOTIMPL; }
  virtual HRESULT SaveAsDefaultValues() { return E_NOTIMPL; }
  virtual HRESULT GetThickness(double& thickness) { return E_NOTIMPL; }

  // With `check` an extrusion refuses a profile that cannot be built; with `fixedPointFromProfile` its start stays in place in the
  // flat pattern. With `aggregate` the feature owns the profile.
  virtual HRESULT GetProfile(ZELISpecObject_var& profile) { return E_NOTIMPL; }
  virtual HRESULT SetProfile(const ZELISpecObject_var& profile, bool check, bool fixedPointFromProfile,
                             bool aggregate) { return E_NOTIMPL; }
  virtual HRESULT GetProfileNormal(ZELMathVector& normal) { return E_NOTIMPL; }          // 0 without a profile

  // S_OK, or 1 for a refused sketch; a rolled wall throws the reason unless it is asked `quietly`.
  virtual HRESULT IsSketchAuthorized(const ZELISpecObject_var& candidate, bool quietly) { return E_NOTIMPL; }
  virtual HRESULT ComputeSketchType(const ZELISpecObject_var& candidate, int& kind) { return E_NOTIMPL; }

  // While the start is `MidPlane`, its parameter holds the whole length, and each side reads half of it.
  virtual HRESULT GetLength(int side, double& length) { return E_NOTIMPL; }
  virtual HRESULT SetLength(int side, double length) { return E_NOTIMPL; }               // of the parameter; a mirrored end still follows the start
  virtual HRESULT GetLengthParm(int side, ZELISpecObject_var& parameter) { return E_NOTIMPL; }

  virtual HRESULT GetMirroredExtent(int& mode) { return E_NOTIMPL; }
  virtual HRESULT SetMirroredExtent(int mode) { return E_NOTIMPL; }

  // The element is a plane, a surface or a face of the part. Another type than `UpToPlane` and `UpToSurface` has none.
  virtual HRESULT GetLimitSurface(int side, ZELSurface_var& surface) { return E_FAIL; }
  virtual HRESULT GetLimit(int side, ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT SetLimit(int side, const ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT GetLimitType(int side, int& type) { return E_NOTIMPL; }
  virtual HRESULT SetLimitType(int side, int type) { return E_NOTIMPL; }

  virtual HRESULT GetExtrudeType(int& type) { return E_NOTIMPL; }
  virtual HRESULT SetExtrudeType(int type) { return E_NOTIMPL; }
  virtual HRESULT Reserved36() { return E_NOTIMPL; }

  // The surface that the given wires sweep between the limits. Without top data the operation makes its own.
  virtual HRESULT CreateSkeletonBodyFromSpecifications(const ZELGeoFactory_var& factory, const ZELBody_var& profile, ZELTopData* topData,
                                                       ZELBody_var& skeleton) { return E_NOTIMPL; }

  // Only the extrusion has these. At a tear face it does not join the part.
  virtual HRESULT AddTearFace(const ZELISpecObject_var& face) { return E_FAIL; }
  virtual HRESULT GetTearFaces(ZELListValZELISpecObject_var& faces) { return E_FAIL; }
  virtual HRESULT GetTearFaceCells(ZELListPtrZELCell& cells) { return E_FAIL; }
  virtual HRESULT RemoveTearFace(const ZELISpecObject_var& face) { return E_FAIL; }
  virtual HRESULT InvertDirection() { return E_FAIL; }
  virtual HRESULT SetAutomaticBend(bool automatic) { return E_FAIL; }
  virtual HRESULT GetAutomaticBend(bool& automatic) { return E_FAIL; }
  virtual HRESULT SetFixedPoint(const ZELISpecObject_var& point, bool check) { return E_FAIL; }
  virtual HRESULT GetFixedPoint(ZELISpecObject_var& point) { return E_FAIL; }

  // Single bends with their own K factor (kind 1), bend allowance (2) or bend deduction (3).
  virtual HRESULT SetLocalKFactor(const ZELISpecObject_var& bend, double value, ZELISpecObject_var& parameter, int kind) { return E_FAIL; }
  virtual HRESULT RemoveLocalValues(const ZELISpecObject_var& bend) { return E_FAIL; }
  virtual HRESULT GetLocalKFactors(ZELListPtrZELCell& bends, ZELRawColldouble& values) { return E_FAIL; }
  virtual HRESULT GetLocalParameters(ZELListValZELISpecObject_var& bends, ZELListValZELISpecObject_var& parameters,
                                     int kind) { return E_FAIL; }
  virtual HRESULT CreateLocalAllowanceAndDeduction() { return E_FAIL; }

  virtual ZELJovExtrusionOperator* CreateExtrusionOperator(ZELTopData* topData, bool preview) { return nullptr; }  // the caller's

  // The ends of the profile, with its tangents there, which run along it, or the directions across it in its plane. All unit vectors.
  virtual HRESULT GetExtremityDirections(ZELMathPoint (&ends)[2], ZELMathVector (&directions)[2]) { return E_NOTIMPL; }
  virtual HRESULT GetProfileExtremities(ZELMathPoint (&ends)[2], ZELMathVector (&tangents)[2]) { return E_NOTIMPL; }

  virtual HRESULT GetInvertDirection(int& sign) { return E_NOTIMPL; }                    // of the extrusion, like the next four
  virtual HRESULT GetExtremities(ZELListPtrZELSmExtremity& extremities) { return E_FAIL; }
  virtual HRESULT GetBendExtremities(ZELListValZELISpecObject_var& extremities) { return E_FAIL; }
  virtual HRESULT SetBendExtremities(const ZELListValZELISpecObject_var& extremities) { return E_FAIL; }
  virtual HRESULT CreateBendExtremities() { return E_FAIL; }

  virtual HRESULT SetSketchType(int kind) { return E_NOTIMPL; }
};
