#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELFace)
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELSmCuttingEdge)
ZEL_DECLARE(ZELSmExtremity)
ZEL_DECLARE(ZELIJovBendSurf)
class ZELMathPoint;
class ZELMathVector;
class ZELTopData;

// The surface of a bend: the skin between the skins of its two supports. Each bend owns one.
//
// The surface keeps nothing twice: supports, orientations, thickness and ends are the bend's, read through connections. An
// orientation, 1 or -1, is the side of its support on which the bend lies. Lengths are millimetres, the open angle is in degrees; 180
// is flat.
//
// Both supports stand in the part as it is before the bend. So their results are one feature, which is null for a support that the
// bend does not have, and a body of both supports is the body of that feature, which must stay.
class ZEL_EXPORT ZELIJovBendSurf : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovBendSurf)
public:
  virtual HRESULT GetBody(ZELBody_var& body) { return E_NOTIMPL; }             // of the last build
  virtual HRESULT ConnectSupportIN(const ZELISpecObject_var& bend) { return E_NOTIMPL; }
  virtual HRESULT GetSupportIN(ZELISpecObject_var& result) { return E_NOTIMPL; }         // the folded part before the bend
  virtual HRESULT SetOpenAngle(const double& degrees) { return E_NOTIMPL; }
  virtual HRESULT GetOpenAngle(double& degrees) { return E_NOTIMPL; }
  virtual HRESULT GetOpenAngleParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }

  virtual HRESULT ConnectExtremities(const ZELISpecObject_var& bend) { return E_NOTIMPL; }
  virtual HRESULT GetSmExtremities(ZELListPtrZELSmExtremity& ends) { return E_NOTIMPL; } // new, the caller's; at their places
  virtual HRESULT GetExtremities(ZELListValZELISpecObject_var& ends) { return E_NOTIMPL; }
  virtual HRESULT ConnectThickness(const ZELISpecObject_var& bend) { return E_NOTIMPL; }
  virtual HRESULT GetThickness(double& millimetres) { return E_NOTIMPL; }

  // Of a support that is a face, the feature to which the face belongs.
  virtual HRESULT GetFSurSupport1(ZELISpecObject_var& feature) { return E_NOTIMPL; }
  virtual HRESULT GetFirstOrientation(int& side) { return E_NOTIMPL; }
  virtual HRESULT GetFSurSupport2(ZELISpecObject_var& feature) { return E_NOTIMPL; }
  virtual HRESULT GetSecondOrientation(int& side) { return E_NOTIMPL; }
  virtual HRESULT GetBooleanOperator(ZELISpecObject_var& feature) { return E_NOTIMPL; }

  virtual HRESULT ConnectFirstSupport(const ZELISpecObject_var& bend) { return E_NOTIMPL; }
  virtual HRESULT ConnectFirstOrientation(const ZELISpecObject_var& bend) { return E_NOTIMPL; }
  virtual HRESULT ConnectSecondSupport(const ZELISpecObject_var& bend) { return E_NOTIMPL; }
  virtual HRESULT ConnectSupportTool(const ZELISpecObject_var& bend) { return E_NOTIMPL; }
  virtual HRESULT ConnectSecondOrientation(const ZELISpecObject_var& bend) { return E_NOTIMPL; }

  virtual unsigned char GetLightFlag1() { return 0; }      // cylindrical
  virtual unsigned char GetLightFlag2() { return 0; }      // conical
  virtual HRESULT UpdateKFactorRadius() { return E_NOTIMPL; }                  // the bend's K factor then knows the radius

  // The features that hold the parts on which the supports stand, folded and flat: of the bend's supports, or of others.
  virtual HRESULT GetSupportResultsFD(ZELISpecObject_var& result1, ZELISpecObject_var& result2) { return E_NOTIMPL; }
  virtual HRESULT GetSupportResultsFDOf(const ZELISpecObject_var& support1, const ZELISpecObject_var& support2,
                                        ZELISpecObject_var& result1, ZELISpecObject_var& result2) { return E_NOTIMPL; }
  virtual HRESULT GetSupportResultsFP(ZELISpecObject_var& result1, ZELISpecObject_var& result2) { return E_NOTIMPL; }
  virtual HRESULT GetSupportResultsFPOf(const ZELISpecObject_var& support1, const ZELISpecObject_var& support2,
                                        ZELISpecObject_var& result1, ZELISpecObject_var& result2) { return E_NOTIMPL; }

  // Whether a feature can be bent; with the flag, also whether the faces of a wall lie in one plane.
  virtual unsigned char GetSupportFaces(const ZELISpecObject_var& support, const unsigned char& checksFaces) { return 0; }
  virtual HRESULT GetSupportShapesFD(const ZELGeoFactory_var&, ZELBody_var& supports) { return E_NOTIMPL; }
  virtual HRESULT ComputeOrientations(int& first, int& second) { return E_NOTIMPL; }

  // Makes the surface anew, a body of the caller's, and takes over its open angle. The flag has no effect.
  virtual HRESULT GetOpenAngleFromGeometry(const ZELGeoFactory_var&, const ZELTopData&, const unsigned char&,
                                           ZELBody_var& body) { return E_NOTIMPL; }

  // The support that stays where it is in the flat pattern comes first. A bend may have only one.
  virtual HRESULT GetOrientedSupports(ZELISpecObject_var& support1, int& orientation1, ZELISpecObject_var& support2,
                                      int& orientation2) { return E_NOTIMPL; }

  // A point of the surface and the way from there into the sheet. The side is 1 where the surface's oriented normal goes that way too.
  virtual HRESULT GetMaterialDirection(ZELMathPoint& point, ZELMathVector& intoSheet, int& side) { return E_NOTIMPL; }
  virtual HRESULT GetMaterialDirectionOfBody(ZELMathVector& intoSheet, int& side) { return E_NOTIMPL; }

  // A point of each support on the bend's side, and the way from there into the sheet.
  virtual HRESULT GetSupportDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2,
                                       ZELMathVector& normal2) { return E_NOTIMPL; }

  // Lays the bend out, and the sheet of its second support beside it. The bodies and the records of the edges are new, the caller's.
  virtual HRESULT Unfold(const ZELGeoFactory_var&, const ZELTopData&, const ZELTopData& ofMovedSheets, ZELBody_var& walls,
                         ZELBody_var& skin, ZELBody_var& strip, ZELBody_var& notModified,
                         ZELListPtrZELSmCuttingEdge& cuttingEdges) { return E_NOTIMPL; }

  // The faces of a support on the bend's side, as a new body of the caller's.
  virtual HRESULT GetFirstSupportData(ZELBody_var& faces) { return E_NOTIMPL; }
  virtual HRESULT GetSecondSupportData(ZELBody_var& faces) { return E_NOTIMPL; }

  // The folded results of the supports, the fixed one first, and both in one body; with the flag, also the second support's faces on
  // the bend's side.
  virtual HRESULT GetFacesOfSupports(const unsigned char& withFaces, ZELISpecObject_var& result1, ZELISpecObject_var& result2,
                                     ZELBody_var& supports, ZELListPtrZELFace& faces) { return E_NOTIMPL; }

  // The faces of a support in its folded result, on the side of the orientation and on the other one.
  virtual HRESULT GetFeatureFaces(const ZELISpecObject_var& support, const int& orientation, ZELListPtrZELFace& faces,
                                  ZELListPtrZELFace& opposite) { return E_NOTIMPL; }
};
