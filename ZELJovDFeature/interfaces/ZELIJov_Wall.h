#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELCell)
ZEL_DECLARE(ZELFace)
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIJov_Wall)
class ZELHVTJournalList;
class ZELMathPoint;
class ZELMathTransformation;
class ZELMathVector;
class ZELSoftwareConfiguration;
class ZELTopData;

// A plate: a closed planar profile, thickened by the part's thickness.
//
// The profile is one skin of the plate or its mid-plane, moved by the offset along its normal. The material side is +1 along the
// normal and -1 against it. A wall stays tangent to the faces and features of its tangency list.
class ZEL_EXPORT ZELIJov_Wall : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJov_Wall)
public:
  enum Position { OnSkin = 0, InMiddle = 1 };

  // The normal into the matter and, when a second vector is given, that of the profile's plane.
  virtual HRESULT GetMaterialNormal(ZELMathVector& oriented, ZELMathVector* plain) { return E_NOTIMPL; }
  virtual HRESULT GetMaterialDir(int& sign) { return E_NOTIMPL; }
  virtual HRESULT SetMaterialDir(const int& sign) { return E_NOTIMPL; }
  virtual HRESULT GetThickness(double& millimetres) { return E_NOTIMPL; }
  virtual HRESULT SetThickness(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }

  // A sketch, or a face of another feature.
  virtual HRESULT GetProfile(ZELISpecObject_var& profile) { return E_NOTIMPL; }
  virtual HRESULT SetProfile(const ZELISpecObject_var& profile) { return E_NOTIMPL; }
  virtual HRESULT GetSketchSupportPlaneAngle(ZELISpecObject_var& plane) { return E_NOTIMPL; }
  virtual HRESULT GetSketchSupport(ZELISpecObject_var& support) { return E_NOTIMPL; }
  virtual HRESULT GetProfileCenter(ZELMathPoint& center) { return E_NOTIMPL; }
  virtual HRESULT IsSketchAuthorized(const ZELISpecObject_var& unread, const ZELISpecObject_var& candidate) { return E_NOTIMPL; }

  // The profile as a face, and the plate that it gives.
  virtual HRESULT CreateSkeletonBody(const ZELGeoFactory_var& factory, ZELSoftwareConfiguration* configuration,
                                     ZELHVTJournalList*& journal, ZELTopData*& topData, ZELBody_var& body) { return E_NOTIMPL; }
  virtual HRESULT CreateThickBody(const ZELGeoFactory_var& factory, ZELBody_var& body) { return E_NOTIMPL; }

  // The single tangency element of older walls.
  virtual HRESULT GetTangentTo(ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT SetTangentTo(const ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT FindTangentToFace(const ZELGeoFactory_var& factory, ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT Reserved32() { return E_NOTIMPL; }

  // 1 when the wall's matter lies on the support's side, 2 when it lies on the other, 0 when that cannot be told.
  virtual HRESULT CompareNormalWithSupport(const ZELGeoFactory_var& factory, int unread, int& sides) { return E_NOTIMPL; }
  virtual HRESULT SetPosition(const int& position) { return E_NOTIMPL; }
  virtual HRESULT GetPosition(int& position) { return E_NOTIMPL; }

  // The tangency list: faces, or whole sheet-metal features.
  virtual HRESULT AddTangentTo(const ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT GetListTangentTo(ZELListValZELISpecObject_var& elements) { return E_NOTIMPL; }
  virtual HRESULT RemoveTangentTo(int position, const ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT CheckTangentTo(const ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT GetTangentFaces(ZELListPtrZELFace& faces) { return E_NOTIMPL; }
  virtual HRESULT GetTangentFacesAlongProfile(const ZELListValZELISpecObject_var& elements, ZELListPtrZELFace& faces) { return E_NOTIMPL; }

  virtual HRESULT TranslateBody(const ZELGeoFactory_var& factory, ZELSoftwareConfiguration* configuration, ZELBody_var& body) { return E_NOTIMPL; }
  virtual HRESULT RebuildBodyFromEdges(const ZELGeoFactory_var& factory, ZELSoftwareConfiguration* configuration, ZELBody_var& body) { return E_NOTIMPL; }

  virtual HRESULT GetOffsetParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetOffsetParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetOffsetValue(double& millimetres) { return E_NOTIMPL; }
  virtual bool IsOffsetWall(const double& offset) { return false; }

  virtual void GetSimplifyMode(short& mode) {}
  virtual HRESULT PlaceProfileOnSupport(const ZELGeoFactory_var& factory, const ZELBody_var& support, ZELBody_var& profile,
                                        ZELFace_var& face, ZELListPtrZELCell& cells, const ZELMathTransformation& transformation) { return E_NOTIMPL; }
};
