#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELEdge)
ZEL_DECLARE(ZELFace)
ZEL_DECLARE(ZELIRSur)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIJov_WallOnEdge)
class ZELMathAxis;
class ZELMathDirection;
class ZELMathPoint;

// A wall along an edge of the part, with the bend that joins it when one is asked for. The feature generates both.
//
// The angle is the opening between the part and the wall: 180 degrees is flat. Position 1 folds the wall towards the skin on which
// the edge was picked, -1 towards the other one. The material side is 1 when the wall lies outside the edge, -1 when it lies on the
// part's side of it. Seen from outside the edge, with that skin up, side 1 is the left end of the wall and side 2 the right one; a
// positive limit shortens the wall there.
//
// Lengths are millimetres, angles degrees.
class ZEL_EXPORT ZELIJov_WallOnEdge : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJov_WallOnEdge)
public:
  enum Position { PickedSide = 1, OtherSide = -1 };
  enum MaterialSide { OutsideEdge = 1, OnPart = -1 };
  enum LimitMode { EndOfEdge = 0, AtPlane = 1 };

  // The length is the height above the part, measured to the part's outside or inside, or the length of the wall's own profile.
  enum Reference { HeightAbovePart = 0, LengthOfProfile = 1 };
  enum LengthCotation { FromOutside = 0, FromInside = 1 };
  virtual HRESULT GetEdge(ZELISpecObject_var& edge) { return E_NOTIMPL; }
  virtual HRESULT SetEdge(const ZELISpecObject_var& edge) { return E_NOTIMPL; }

  virtual HRESULT GetLength(double& length) { return E_NOTIMPL; }
  virtual HRESULT GetLengthParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetLengthParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetAngle(double& angle) { return E_NOTIMPL; }
  virtual HRESULT GetAngleParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetAngleParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetOffset(double& offset) { return E_NOTIMPL; }              // the clearance between edge and wall
  virtual HRESULT GetOffsetParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetOffsetParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetLimit(double& limit, short side) { return E_NOTIMPL; }
  virtual HRESULT GetLimitParm(ZELISpecObject_var& parameter, short side) { return E_NOTIMPL; }
  virtual HRESULT SetLimitParm(const ZELISpecObject_var& parameter, short side) { return E_NOTIMPL; }

  // With limit mode 1 the wall ends on the side's plane, less the limit; with 0 at the end of the edge.
  virtual HRESULT GetRefPlane(ZELISpecObject_var& plane, short side) { return E_NOTIMPL; }
  virtual HRESULT SetRefPlane(const ZELISpecObject_var& plane, short side) { return E_NOTIMPL; }
  virtual HRESULT GetRefLimit(int& mode, short side) { return E_NOTIMPL; }
  virtual HRESULT SetRefLimit(int mode, short side) { return E_NOTIMPL; }

  virtual HRESULT GetClearance(bool& applies) { return E_NOTIMPL; }
  virtual HRESULT SetClearance(bool applies) { return E_NOTIMPL; }
  virtual HRESULT GetWithBend(bool& withBend) { return E_NOTIMPL; }
  virtual HRESULT SetWithBend(bool withBend) { return E_NOTIMPL; }
  virtual HRESULT GetMaterialDir(int& sign) { return E_NOTIMPL; }
  virtual HRESULT SetMaterialDir(int sign) { return E_NOTIMPL; }
  virtual HRESULT GetPosition(int& sign) { return E_NOTIMPL; }
  virtual HRESULT SetPosition(int sign) { return E_NOTIMPL; }

  virtual HRESULT GetReference(int& reference) { return E_NOTIMPL; }
  virtual HRESULT SetReference(int reference) { return E_NOTIMPL; }
  virtual HRESULT GetLengthCotation(int& cotation) { return E_NOTIMPL; }
  virtual HRESULT SetLengthCotation(int cotation) { return E_NOTIMPL; }

  // What the feature has generated; null when there is none.
  virtual HRESULT GetWall(ZELISpecObject_var& wall) { return E_NOTIMPL; }
  virtual HRESULT GetBend(ZELISpecObject_var& bend) { return E_NOTIMPL; }

  // The sheet-metal feature that made a face or edge; anything else leaves the owner as it was.
  virtual HRESULT GetBRepOwnerFeature(const ZELISpecObject_var& element, ZELISpecObject_var& owner) { return E_NOTIMPL; }

  // The frame of the wall's profile: along the edge, up the wall, and towards its material side.
  virtual HRESULT ComputeWallAxis(const ZELISpecObject_var& feature, const ZELISpecObject_var& edge, ZELMathAxis& axis) { return E_NOTIMPL; }

  // The skin at the edge and the narrow face beside it, with their directions out of the part.
  virtual HRESULT GetEdgeSupportFaces(const ZELISpecObject_var& feature, const ZELISpecObject_var& edge, ZELIRSur_var& skin,
                                      ZELFace_var& skinFace, ZELMathDirection& skinDirection, ZELIRSur_var& side, ZELFace_var& sideFace,
                                      ZELMathDirection& sideDirection) { return E_NOTIMPL; }
  virtual HRESULT GetEdgeExtremities(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end) { return E_NOTIMPL; }

  // Rewrite the length when the reference changes, so that the wall stays as it is.
  virtual HRESULT ConvertLengthToWallLength(double thickness) { return E_NOTIMPL; }
  virtual HRESULT ConvertWallLengthToLength(double thickness) { return E_NOTIMPL; }
  virtual HRESULT ComputeWallLength(double& wallLength, double thickness) { return E_NOTIMPL; }

  virtual bool IsEdgeCurveOfType(ZELIn<ZELEdge> edge) { return false; }        // whether it is straight
};
