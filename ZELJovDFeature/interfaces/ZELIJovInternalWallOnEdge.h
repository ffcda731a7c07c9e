#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELIJovInternalWallOnEdge)
ZEL_DECLARE(ZELIMmiMechanicalFeature)
ZEL_DECLARE(ZELIPwuParm)
class ZELMathDirection;
class ZELMathLine;
class ZELMathPoint;

// A wall on several edges for other products and their dialogs, as `ZELIJovNewWallOnEdge` has it. Kinds are numbers: those that a
// setter does not know become the last one, or are refused where it has more than three. Lists are appended to.
class ZEL_EXPORT ZELIJovInternalWallOnEdge : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovInternalWallOnEdge)
public:
  virtual HRESULT GetEdgeList(ZELListValZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetEdge(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT RemoveEdge(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetType(int&) { return E_NOTIMPL; }
  virtual HRESULT SetType(int) { return E_NOTIMPL; }
  virtual HRESULT GetWallProfile(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetWallProfile(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetPlaneSupport(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetPlaneSupport(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }

  virtual HRESULT SetHeightLimitType(int) { return E_NOTIMPL; }
  virtual HRESULT GetHeightLimitType(int&) { return E_NOTIMPL; }
  virtual HRESULT GetLengthParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetLengthCotation(int&) { return E_NOTIMPL; }
  virtual HRESULT SetLengthCotation(int) { return E_NOTIMPL; }
  virtual HRESULT GetHeightLimit(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetHeightLimit(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT GetHeightLimitPosition(int&) { return E_NOTIMPL; }
  virtual HRESULT SetHeightLimitPosition(int) { return E_NOTIMPL; }
  virtual HRESULT GetHeightLimitOffsetParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT SetUpToVertexMode(int) { return E_NOTIMPL; }
  virtual HRESULT GetUpToVertexMode(int&) { return E_NOTIMPL; }

  virtual HRESULT GetWidthOffsetParm(ZELIPwuParm_var&, short side) { return E_NOTIMPL; }
  virtual HRESULT GetWidthLimit(ZELIMmiMechanicalFeature_var&, short side) { return E_NOTIMPL; }
  virtual HRESULT SetWidthLimit(const ZELIMmiMechanicalFeature_var&, short side, unsigned char aggregate) { return E_NOTIMPL; }
  virtual HRESULT SetSwapLimits(short sign) { return E_NOTIMPL; }
  virtual HRESULT GetSwapLimits(short& sign) { return E_NOTIMPL; }
  virtual HRESULT ResetSwapLimits() { return E_NOTIMPL; }                      // no edge has exchanged limits then
  virtual HRESULT InvertSwapLimits() { return E_NOTIMPL; }
  virtual HRESULT InvertSwapLimit(int edge) { return E_NOTIMPL; }
  virtual HRESULT AreEdgeLimitsSwapped(int edge, short& swapped) { return E_NOTIMPL; }   // 1 or 0
  virtual HRESULT GetWidthLimit1Position(int&) { return E_NOTIMPL; }
  virtual HRESULT SetWidthLimit1Position(int) { return E_NOTIMPL; }
  virtual HRESULT GetWidthLimit2Position(int&) { return E_NOTIMPL; }
  virtual HRESULT SetWidthLimit2Position(int) { return E_NOTIMPL; }

  virtual HRESULT GetAngleParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetClearanceParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetGapValueParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetClearanceType(int&) { return E_NOTIMPL; }
  virtual HRESULT SetClearanceType(int) { return E_NOTIMPL; }
  virtual HRESULT SetWithBend(int) { return E_NOTIMPL; }
  virtual HRESULT GetWithBend(int&) { return E_NOTIMPL; }
  virtual HRESULT GetBendRadiusParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetMaterialDir(int&) { return E_NOTIMPL; }
  virtual HRESULT SetMaterialDir(int) { return E_NOTIMPL; }
  virtual HRESULT GetPosition(int&) { return E_NOTIMPL; }
  virtual HRESULT SetPosition(int) { return E_NOTIMPL; }
  virtual HRESULT GetSupportExtrapolType(int&) { return E_NOTIMPL; }
  virtual HRESULT SetSupportExtrapolType(int) { return E_NOTIMPL; }
  virtual HRESULT SetOrientationType(int) { return E_NOTIMPL; }
  virtual HRESULT GetOrientationType(int&) { return E_NOTIMPL; }

  // What a dialog draws on the wall while it is edited: an arrow to the material side from the middle of the wall, the wall's foot, its
  // ends with the directions out of it, and its shape, the caller's. The wall is drawn anew for each question. An array
  // that is not wanted may be null.
  virtual HRESULT GetWallShapePlaneDirections(double point[3], double direction[3]) { return E_NOTIMPL; }
  virtual HRESULT ComputeWallReferenceLine(ZELMathPoint&, ZELMathLine&) { return E_NOTIMPL; }
  virtual HRESULT ComputeMidPosition(ZELMathPoint&, ZELMathDirection&) { return E_NOTIMPL; }
  virtual HRESULT GetProfileExtremityPoints(double start[3], double end[3], double outOfStart[3], double outOfEnd[3]) { return E_NOTIMPL; }
  virtual HRESULT GetWallShapePlaneAndBodies(double point[3], double upwards[3]) { return E_NOTIMPL; }
  virtual HRESULT GetPreviewWallShapeBody(ZELBody_var&) { return E_NOTIMPL; }

  virtual HRESULT GetBendExtremities(ZELListValZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT CheckEdgeAndPlaneSupport(const ZELIMmiMechanicalFeature_var& edge, const ZELIMmiMechanicalFeature_var& plane,
                                           int& reason) { return E_NOTIMPL; }
  virtual HRESULT CheckEdgeSupport(ZELIMmiMechanicalFeature_var& edge, unsigned char& duplicate) { return E_NOTIMPL; }
  virtual HRESULT ComputeReferencePlanePosition(double& offset, double& angle) { return E_NOTIMPL; }

  // Whether the bend of a profile all around a border meets itself; the first also gives it the ends for that.
  virtual bool UpdateBendExtremities(int& corner) { return false; }
  virtual bool CheckBendExtremities() { return false; }
};
