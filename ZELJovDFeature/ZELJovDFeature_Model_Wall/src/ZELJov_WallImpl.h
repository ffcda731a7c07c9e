/*
 * Declares the object behind a wall feature, which serves both the wall's own interface and the
 * general sheet-metal one; the latter's normal and point are answered by the wall's own methods.
 * Most results come back through reference parameters with an HRESULT beside them. The tangency
 * methods build on each other: elements are read from the attributes and turned into faces of the
 * part, and the laid profile is compared with those faces.
 */
#pragma once
#include "interfaces/ZELIJov_Wall.h"
#include "sheet-metal/BaseComponent.h"

// The wall: everything that it knows is an attribute of the feature. The sources are split by what they do: attributes, profile,
// bodies, tangency.
class ZELJov_WallImpl : public virtual ZELIJov_Wall, public virtual ZELISmGeometricalFeature
{
public:
  // The plain normal may be null for callers that do not need it. The oriented one is compared
  // with the sheet's normal; the plain one is what an offset is measured along, with the sign of
  // GetMaterialDir applied by the caller.
  HRESULT GetMaterialNormal(ZELMathVector& oriented, ZELMathVector* plain) override;
  HRESULT GetMaterialDir(int& sign) override;
  HRESULT SetMaterialDir(const int& sign) override;
  HRESULT GetThickness(double& millimetres) override;
  HRESULT SetThickness(const ZELISpecObject_var& parameter) override;

  HRESULT GetProfile(ZELISpecObject_var& profile) override;
  HRESULT SetProfile(const ZELISpecObject_var& profile) override;
  HRESULT GetSketchSupportPlaneAngle(ZELISpecObject_var& plane) override;
  HRESULT GetSketchSupport(ZELISpecObject_var& support) override;
  HRESULT GetProfileCenter(ZELMathPoint& center) override;
  HRESULT IsSketchAuthorized(const ZELISpecObject_var& unread, const ZELISpecObject_var& candidate) override;

  HRESULT CreateSkeletonBody(const ZELGeoFactory_var&, ZELSoftwareConfiguration*, ZELHVTJournalList*&, ZELTopData*&,
                             ZELBody_var& body) override;
  HRESULT CreateThickBody(const ZELGeoFactory_var&, ZELBody_var& body) override;

  HRESULT GetTangentTo(ZELISpecObject_var& element) override;
  HRESULT SetTangentTo(const ZELISpecObject_var& element) override;
  HRESULT FindTangentToFace(const ZELGeoFactory_var&, ZELISpecObject_var& element) override;
  HRESULT Reserved32() override { return E_FAIL; }
  HRESULT CompareNormalWithSupport(const ZELGeoFactory_var&, int unread, int& sides) override;
  HRESULT SetPosition(const int& position) override;
  HRESULT GetPosition(int& position) override;

  HRESULT AddTangentTo(const ZELISpecObject_var& element) override;
  HRESULT GetListTangentTo(ZELListValZELISpecObject_var& elements) override;
  // Positions count from 1, in the order of the stored list.
  HRESULT RemoveTangentTo(int position, const ZELISpecObject_var& element) override;
  HRESULT CheckTangentTo(const ZELISpecObject_var& element) override;
  HRESULT GetTangentFaces(ZELListPtrZELFace& faces) override;
  HRESULT GetTangentFacesAlongProfile(const ZELListValZELISpecObject_var& elements, ZELListPtrZELFace& faces) override;

  HRESULT TranslateBody(const ZELGeoFactory_var&, ZELSoftwareConfiguration*, ZELBody_var& body) override;
  HRESULT RebuildBodyFromEdges(const ZELGeoFactory_var&, ZELSoftwareConfiguration*, ZELBody_var& body) override;

  HRESULT GetOffsetParm(ZELISpecObject_var& parameter) override;
  HRESULT SetOffsetParm(const ZELISpecObject_var& parameter) override;
  // Can create the offset parameter on the way, as GetOffsetParm does.
  HRESULT GetOffsetValue(double& millimetres) override;
  bool IsOffsetWall(const double& offset) override;

  // The mode is 1 when the tangent faces can be merged with the wall's, else 0; without tangent
  // faces it is 0.
  void GetSimplifyMode(short& mode) override;
  HRESULT PlaceProfileOnSupport(const ZELGeoFactory_var&, const ZELBody_var& support, ZELBody_var& profile, ZELFace_var& face,
                                ZELListPtrZELCell& cells, const ZELMathTransformation&) override;

  HRESULT GetOrientedNormal(ZELMathVector& normal) override { return GetMaterialNormal(normal, nullptr); }
  HRESULT GetFeaturePoint(ZELMathPoint& point) override { return GetProfileCenter(point); }
};
