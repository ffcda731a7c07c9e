#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELCell)
ZEL_DECLARE(ZELEdge)
ZEL_DECLARE(ZELFace)
ZEL_DECLARE(ZELIRSur)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIJovNewWallOnEdge)
ZEL_DECLARE(ZELPlane)
ZEL_DECLARE(ZELSmExtremity)
class ZELJovNewWallOnEdgeDataMembers;
class ZELJovNewWallOnEdgeGlobalDataMembers;
class ZELMathDirection;
class ZELMathLine;
class ZELMathPoint;

// Walls along one or several edges of the part, each joined to it by a bend or standing on it without one.
//
// The angle is the opening between the part and the wall, 180 degrees is flat. Position 1 raises the wall on the side of the picked
// skin, -1 on the other one. Side 1 of an edge is where it starts, side 2 where it ends; exchanged limits let it start at its other end.
//
// Lengths are millimetres, angles degrees. Positions of edges count from 1. A value that a parameter does not allow, such as an angle of 200
// degrees, is refused, and the old one stays; the message counts choices from 1. Of other numbers, what is not named here means the first.
class ZEL_EXPORT ZELIJovNewWallOnEdge : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovNewWallOnEdge)
public:
  // An automatic wall has a length and an angle, a sketch-based one the outline of a sketch; a profile is swept along the edges.
  enum ZELSmNewWallOnEdgeType { Automatic = 0, SketchBased = 1, Profile = 2 };
  enum ClearanceType { NoClearance = 0, MonoDir = 1, BiDir = 2 };              // BiDir: bend radius and clearance are one value

  // Where the wall ends: after its length, at a plane or surface, or at a vertex, at right angles to it or level with it.
  enum HeightLimitType { AfterLength = 0, UpToElement = 1, UpToVertex = 2 };
  enum UpToVertexMode { AtRightAngles = 0, LevelWithVertex = 1 };

  // How the length is measured: as height of the inner skin's end above the part's outer or inner skin, the straight part alone, or along the
  // wall from its outer or inner sharp corner.
  enum LengthCotation { OML = 0, IML = 1, SML = 2, EML = 3, NML = 4 };

  enum LimitPosition { InnerSkin = 0, OuterSkin = 1 };                         // which one of the wall ends at an element
  enum OrientationType { ByAngle = 0, ByPlane = 1 };                           // the plane support
  enum Side { PickedSide = 1, OtherSide = -1 };                                // on which the wall rises
  // Where the sheet lies beside the wall's plane. On a plane that the designer chose it is the other way round: OutsidePlane lays it inside.
  enum MaterialSide { OutsidePlane = 1, InsidePlane = -1 };
  enum SupportExtrapolation { AlongWholeEdge = 0, BelowWall = 1 };             // where the part is lengthened to meet the bend

  // A feature on several edges keeps a list, to which SetEdge appends; one on a single edge replaces it.
  virtual HRESULT SetEdge(const ZELISpecObject_var& edge) { return E_NOTIMPL; }
  virtual HRESULT GetEdge(ZELISpecObject_var& edge) { return E_NOTIMPL; }      // the first one, or where the profile stands
  virtual HRESULT GetEdgeList(ZELListValZELISpecObject_var& edges) { return E_NOTIMPL; }
  virtual HRESULT RemoveEdge(const ZELISpecObject_var& edge) { return E_NOTIMPL; }
  virtual HRESULT GetSheetMetalFeatureOfElement(const ZELISpecObject_var& element, ZELISpecObject_var& feature) { return E_NOTIMPL; }

  // The skin at an edge (1) and the narrow face beside it (2), with the directions in which they look out of the part.
  virtual HRESULT ComputeCharacteristicFaces(const ZELISpecObject_var& edge, ZELIRSur_var& support1, ZELListPtrZELCell& faces1,
                                             ZELMathDirection& direction1, ZELIRSur_var& support2, ZELListPtrZELCell& faces2,
                                             ZELMathDirection& direction2) { return E_NOTIMPL; }
  virtual HRESULT GetCharacteristicFaces(ZELIRSur_var& support1, ZELFace_var& face1, ZELMathDirection& direction1, ZELIRSur_var& support2,
                                         ZELFace_var& face2, ZELMathDirection& direction2) { return E_NOTIMPL; }
  virtual HRESULT GetCharacteristicFacesOfEdge(const ZELISpecObject_var& edge, ZELIRSur_var& support1, ZELFace_var& face1,
                                               ZELMathDirection& direction1, ZELIRSur_var& support2, ZELFace_var& face2,
                                               ZELMathDirection& direction2) { return E_NOTIMPL; }
  virtual HRESULT GetStartAndEndPoints(ZELMathPoint& start, ZELMathPoint& end) { return E_NOTIMPL; }
  virtual HRESULT GetStartAndEndPointsOfEdge(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end)
  {
    return E_NOTIMPL;
  }

  virtual HRESULT SetTypeParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetTypeParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetUpToVertexModeParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetUpToVertexModeParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetType(const ZELSmNewWallOnEdgeType& type) { return E_NOTIMPL; }
  virtual HRESULT GetType(ZELSmNewWallOnEdgeType& type) { return E_NOTIMPL; }

  virtual HRESULT GetWallProfile(ZELISpecObject_var& profile) { return E_NOTIMPL; }
  virtual HRESULT SetWallProfile(const ZELISpecObject_var& profile) { return E_NOTIMPL; }
  virtual HRESULT GetPlaneSupport(ZELISpecObject_var& plane) { return E_NOTIMPL; }
  virtual HRESULT SetPlaneSupport(const ZELISpecObject_var& plane) { return E_NOTIMPL; }

  virtual HRESULT SetHeightLimitType(const int& type) { return E_NOTIMPL; }
  virtual HRESULT GetHeightLimitType(int& type) { return E_NOTIMPL; }
  virtual HRESULT SetUpToVertexMode(const int& mode) { return E_NOTIMPL; }
  virtual HRESULT GetUpToVertexMode(int& mode) { return E_NOTIMPL; }
  virtual HRESULT GetLength(double& length) { return E_NOTIMPL; }
  virtual HRESULT SetLengthParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetLengthParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }   // `ZELSmParameterTools` sets its value

  virtual HRESULT GetLengthCotationParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetLengthCotationParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetLengthCotation(int& cotation) { return E_NOTIMPL; }
  virtual HRESULT SetLengthCotation(const int& cotation) { return E_NOTIMPL; }

  // A wall that has an element as its limit ends there, whatever its type is.
  virtual HRESULT GetHeightLimit(ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT SetHeightLimit(const ZELISpecObject_var& element) { return E_NOTIMPL; }
  virtual HRESULT GetHeightLimitPosition(int& position) { return E_NOTIMPL; }
  virtual HRESULT SetHeightLimitPosition(const int& position) { return E_NOTIMPL; }
  virtual HRESULT GetHeightLimitOffset(double& offset) { return E_NOTIMPL; }
  virtual HRESULT SetHeightLimitOffsetParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetHeightLimitOffsetParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetOrientationType(const int& type) { return E_NOTIMPL; }
  virtual HRESULT GetOrientationType(int& type) { return E_NOTIMPL; }

  // A width offset makes the wall longer at that side; one below 0 shortens it. Where the limits were picked in the other order, it is the
  // other way round. In a corner with a gap the walls end at the gap, however much longer they are.
  virtual HRESULT GetWidthOffset(double& offset, short side) { return E_NOTIMPL; }
  virtual HRESULT SetWidthOffset(double offset, short side) { return E_NOTIMPL; }
  virtual HRESULT GetWidthOffsetParm(ZELISpecObject_var& parameter, short side) { return E_NOTIMPL; }
  virtual HRESULT SetWidthOffsetParm(const ZELISpecObject_var& parameter, short side) { return E_NOTIMPL; }
  virtual HRESULT GetWidthLimit(ZELISpecObject_var& element, short side) { return E_NOTIMPL; }
  virtual HRESULT SetWidthLimit(const ZELISpecObject_var& element, short side, unsigned char aggregate) { return E_NOTIMPL; }

  virtual HRESULT SetSwapLimits(short sign) { return E_NOTIMPL; }              // -1 exchanges the limits of all edges
  virtual HRESULT GetSwapLimits(short& sign) { return E_NOTIMPL; }
  virtual HRESULT InvertSwapLimits() { return E_NOTIMPL; }
  virtual bool AreLimitsSwapped() { return false; }
  virtual HRESULT GetWidthLimit1Position(int& position) { return E_NOTIMPL; }
  virtual HRESULT SetWidthLimit1Position(const int& position) { return E_NOTIMPL; }
  virtual HRESULT GetWidthLimit2Position(int& position) { return E_NOTIMPL; }
  virtual HRESULT SetWidthLimit2Position(const int& position) { return E_NOTIMPL; }

  // The effective values count a plane on which the wall lies, at an edge, by default the first one.
  virtual HRESULT GetEffectiveAngle(double& angle, const ZELISpecObject_var& edge = {}) { return E_NOTIMPL; }
  virtual HRESULT SetAngle(double angle) { return E_NOTIMPL; }
  virtual HRESULT GetAngleParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetAngleParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual double GetAngle() { return 0; }
  virtual HRESULT GetEffectiveClearance(double& clearance, const ZELISpecObject_var& edge = {}) { return E_NOTIMPL; }
  virtual HRESULT GetClearanceParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetClearanceParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual double GetClearance() { return 0; }
  virtual HRESULT GetGapValue(double& gap) { return E_NOTIMPL; }               // between neighbouring walls
  virtual HRESULT GetGapValueParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetGapValueParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetClearanceTypeParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetClearanceTypeParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetClearanceType(int& type) { return E_NOTIMPL; }
  virtual HRESULT SetClearanceType(const int& type, int followsDefaultRadius) { return E_NOTIMPL; }    // the last one counts for BiDir
  virtual HRESULT GetEffectiveClearanceType(int& type, const ZELISpecObject_var& edge = {}) { return E_NOTIMPL; }
  virtual HRESULT SetWithBendParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetWithBendParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT SetWithBend(int withBend) { return E_NOTIMPL; }
  virtual HRESULT GetWithBend(int& withBend) { return E_NOTIMPL; }
  virtual HRESULT GetBendRadius(double& radius) { return E_NOTIMPL; }
  virtual HRESULT SetBendRadiusParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetBendRadiusParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }

  virtual HRESULT SetPosition(const int& sign) { return E_NOTIMPL; }
  virtual HRESULT GetPosition(int& sign) { return E_NOTIMPL; }
  virtual HRESULT SetMaterialDir(const int& sign) { return E_NOTIMPL; }
  virtual HRESULT GetMaterialDir(int& sign) { return E_NOTIMPL; }

  virtual HRESULT GetSmExtremities(ZELListPtrZELSmExtremity& ends) { return E_NOTIMPL; }               // new, the caller's
  virtual HRESULT GetBendExtremities(ZELListValZELISpecObject_var& ends) { return E_NOTIMPL; }         // fails when there are none
  virtual HRESULT SetBendExtremities(const ZELListValZELISpecObject_var& ends) { return E_NOTIMPL; }

  // How far the part has to be lengthened at an edge, by default the first one, to meet the bend.
  virtual HRESULT ComputeExtrapolationData(unsigned char& required, double& length, const ZELISpecObject_var& edge = {})
  {
    return E_NOTIMPL;
  }
  virtual HRESULT SetSupportExtrapolTypeParm(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetSupportExtrapolTypeParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetSupportExtrapolType(int& type) { return E_NOTIMPL; }
  virtual HRESULT SetSupportExtrapolType(const int& type) { return E_NOTIMPL; }

  // The signs of single edges count while the override is on, that of all edges while it is off.
  virtual HRESULT SetSwapLimitsList(const int& edge, short sign) { return E_NOTIMPL; }
  virtual HRESULT GetSwapLimitsList(const int& edge, short& sign) { return E_NOTIMPL; }
  virtual HRESULT InvertSwapLimit(const int& edge) { return E_NOTIMPL; }
  virtual HRESULT GetOverrideSwapLimit(int& sign) { return E_NOTIMPL; }        // 1 on, -1 off
  virtual HRESULT SetOverrideSwapLimit(const int& sign) { return E_NOTIMPL; }
  virtual bool AreEdgeLimitsSwapped(int edge) { return false; }

  virtual bool IsTangentToSupport() { return false; }                          // the wall continues the part
  virtual bool IsA180DegreWallOnEdge() { return false; }
  virtual bool IsAutomaticType() { return false; }
  virtual bool IsWithBend() { return false; }
  virtual double ComputeBendFlatLength() { return 0; }
  virtual HRESULT GetThickness(double& thickness) { return E_NOTIMPL; }

  // How far behind the edge, by default the first one, the plane lies on which the wall stands, and at which angle to the part.
  virtual HRESULT ComputeReferencePlanePosition(double& offset, double& angle, const ZELISpecObject_var& edge = {})
  {
    return E_NOTIMPL;
  }
  virtual ZELPlane_var GetPlaneFromElement(ZELISpecObject_var element) { return {}; }
  virtual HRESULT UpdateFromReferencePlane() { return E_NOTIMPL; }             // the angle then counts from the plane
  virtual bool HasReferencePlane() { return false; }
  virtual void FillDataMembers(ZELJovNewWallOnEdgeDataMembers*) {}
  virtual void UpdateGlobalDataMembers(ZELJovNewWallOnEdgeGlobalDataMembers*) {}
  virtual HRESULT ResetCache() { return E_NOTIMPL; }                           // forgets what was found out about edges

  virtual HRESULT CheckMandatoryInputs() { return E_NOTIMPL; }

  // Reasons: 1 the plane is not parallel to the edge, 2 the wall would lie in the part, 3 the sketch does not meet the part's end.
  virtual HRESULT CheckEdgeAndPlaneSupport(const ZELISpecObject_var& edge, const ZELISpecObject_var& plane, int& reason)
  {
    return E_NOTIMPL;
  }
  virtual bool CheckEdgeCurveType(const ZELEdge_var& edge) { return false; }   // whether it is straight

  // Whether an edge can join the list; one on the other skin is exchanged for its partner. Without an edge, checks the list itself.
  virtual HRESULT CheckEdgeSupport(ZELISpecObject_var& edge, unsigned char& duplicate) { return E_NOTIMPL; }

  // The border of one skin from an edge on; the straight edges of the border on which a wall could stand, as cells and as references.
  virtual HRESULT ExtractSupportCells(const ZELEdge_var& edge, int side, ZELListPtrZELCell& border) { return E_NOTIMPL; }
  virtual HRESULT GetEdgeCells(const ZELISpecObject_var& edge, ZELListPtrZELCell& edges) { return E_NOTIMPL; }
  virtual HRESULT GetFeaturizedEdges(const ZELISpecObject_var& edge, ZELListValZELISpecObject_var& edges) { return E_NOTIMPL; }
  virtual HRESULT FeaturizeEdge(const ZELCell_var& edge, const ZELISpecObject_var& result, ZELISpecObject_var& reference)
  {
    return E_NOTIMPL;
  }

  // How many edges the borders of all picked edges have; when asked for, with references to those that are not picked.
  virtual HRESULT GetEdgeListFeaturizedEdges(ZELListValZELISpecObject_var& others, int& count, unsigned char wantsOthers)
  {
    return E_NOTIMPL;
  }
  virtual bool IsMultiEdge() { return false; }
  virtual void IsSupportExtrapolationRequired(short& required) {}              // whether what lengthens the part becomes one face with it

  // For arrows that a dialog draws: the middle of the wall's foot, a point beside it, and the line about which the wall turns.
  virtual HRESULT ComputeMidPosition(ZELMathPoint& middle, ZELMathDirection& direction2) { return E_NOTIMPL; }
  virtual HRESULT ComputeWallReferenceLine(ZELMathPoint& point, ZELMathLine& line) { return E_NOTIMPL; }
  virtual HRESULT CheckClearanceAgainstSupport() { return E_NOTIMPL; }         // takes BiDir back, and fails then

  // Gives the bend of a wall around a closed border ends that meet. 1 when it did; the case is 1 for an outer corner, 2 for an inner one.
  virtual int UpdateBendExtremities(int& corner) { return 0; }

  // Instead of the present edges. The exchanged limits of an edge go with it.
  virtual HRESULT SetEdgeList(const ZELListValZELISpecObject_var& edges) { return E_NOTIMPL; }
};
