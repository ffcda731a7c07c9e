/*
 * Gives access to a wall's values by way of a few private helpers, which differ in how a value is
 * kept: as an object, a small number, or the value of a parameter that the attribute refers to.
 * Signs and stored values go to ZELJovAttributes directly. SetType, SetWallProfile and
 * SetPlaneSupport run inside ChangePlace, because they can alter what the angle counts from. Most
 * setters for a value need its parameter to be attached first, which the factory does for a new
 * wall. Besides the attributes, only the edges already found on the part are held, along with the
 * body they belong to.
 */
#pragma once
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeKeys.h"
#include "ZELJovDNewWallOnEdge/feature/NewWallOnEdgeParameters.h"
#include "foundation/src/SheetEdge.h"
#include "foundation/src/ZELJov_RootImpl.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include <deque>
#include <functional>
#include <optional>

ZEL_DECLARE(ZELIPwuParm)
ZEL_DECLARE(ZELIPwuRelation)

// The wall on several edges: what it knows are attributes of the feature. The sources are split by what they do; what only reads or
// writes one attribute stands here.
class ZELEJovNewWallOnEdge : public ZELJov_RootImpl, public virtual ZELIJovNewWallOnEdge
{
  using Keys = NewWallOnEdgeKeys;
  using Own = NewWallOnEdgeParameters;
  using Key = ZELJovAttributes::Key;

public:
  // Edges.
  HRESULT SetEdge(const ZELISpecObject_var& edge) override;
  HRESULT GetEdge(ZELISpecObject_var& edge) override;
  HRESULT GetEdgeList(ZELListValZELISpecObject_var& edges) override;
  HRESULT SetEdgeList(const ZELListValZELISpecObject_var& edges) override;
  HRESULT RemoveEdge(const ZELISpecObject_var& edge) override;
  HRESULT GetSheetMetalFeatureOfElement(const ZELISpecObject_var& element, ZELISpecObject_var& feature) override;
  // The presence of the gap parameter decides, not its value, so a wall with a gap of 0 still
  // counts as one on several edges.
  bool IsMultiEdge() override { return Has(Keys::GapValue); }

  // Passes the number on as it comes, whereas SetOverrideSwapLimit reduces its own to whether it
  // is positive.
  HRESULT SetSwapLimits(short sign) override { return ZELJovAttributes(this).Set(Keys::SwapLimits, sign); }
  HRESULT GetSwapLimits(short& sign) override;
  HRESULT InvertSwapLimits() override;
  bool AreLimitsSwapped() override;
  HRESULT SetSwapLimitsList(const int& edge, short sign) override;
  HRESULT GetSwapLimitsList(const int& edge, short& sign) override;
  HRESULT InvertSwapLimit(const int& edge) override;
  HRESULT GetOverrideSwapLimit(int& sign) override { return ZELJovAttributes(this).GetSign(Keys::OverrideSwapLimit, sign); }
  // Only the comparison is stored: 1 and 5 are the same afterwards, and so are 0 and -1.
  HRESULT SetOverrideSwapLimit(const int& sign) override { return ZELJovAttributes(this).Set(Keys::OverrideSwapLimit, sign > 0); }
  bool AreEdgeLimitsSwapped(int edge) override;

  // Type and place.
  HRESULT SetTypeParm(const ZELISpecObject_var& parameter) override { return SetChoiceParm(Keys::Type, Own::Type, parameter); }
  // Hands out the parameter itself, for display or formulas; GetType gives its value, counted from
  // 0.
  HRESULT GetTypeParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::Type, parameter); }
  HRESULT SetType(const ZELSmNewWallOnEdgeType& type) override;
  // On failure the type is left as it was, so the status has to be looked at before the type is
  // used.
  HRESULT GetType(ZELSmNewWallOnEdgeType& type) override;
  // Also false when the wall holds no type parameter.
  bool IsAutomaticType() override;
  HRESULT GetWallProfile(ZELISpecObject_var& profile) override { return GetObject(Keys::WallProfile, profile); }
  // Null is accepted and takes the profile away, as the attribute is written without SetObject.
  HRESULT SetWallProfile(const ZELISpecObject_var& profile) override;
  HRESULT SetOrientationType(const int& type) override { return SetSwitch(Keys::OrientationType, type); }
  // Puts 0 in place before reading, so a missing or unusable number gives 0 with S_OK.
  HRESULT GetOrientationType(int& type) override;
  HRESULT GetPlaneSupport(ZELISpecObject_var& plane) override { return GetObject(Keys::PlaneSupport, plane); }
  // Null takes the plane away; an angle that counted from it is then reset.
  HRESULT SetPlaneSupport(const ZELISpecObject_var& plane) override;
  // Kept as a yes or no, so a position of 0 is stored like a negative one.
  HRESULT SetPosition(const int& sign) override { return ZELJovAttributes(this).Set(Keys::Position, sign > 0); }
  HRESULT GetPosition(int& sign) override { return ZELJovAttributes(this).GetSign(Keys::Position, sign); }
  HRESULT SetMaterialDir(const int& sign) override { return ZELJovAttributes(this).Set(Keys::MaterialDir, sign > 0); }
  // Does not always return what SetMaterialDir stored: the clearance type can overrule it.
  HRESULT GetMaterialDir(int& sign) override;

  // Height.
  HRESULT GetLength(double& length) override { return ZELJovAttributes(this).GetStoredValue(Keys::Length, length); }
  // Replaces the parameter, not its value. Null is refused and the former parameter stays
  // attached.
  HRESULT SetLengthParm(const ZELISpecObject_var& parameter) override { return SetObject(Keys::Length, parameter); }
  HRESULT GetLengthParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::Length, parameter); }
  HRESULT GetLengthCotationParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::LengthCotation, parameter); }
  HRESULT SetLengthCotationParm(const ZELISpecObject_var& parameter) override { return SetChoiceParm(Keys::LengthCotation, Own::LengthCotation, parameter); }
  // The 0 is set first because GetChoice leaves its argument alone when no parameter is attached.
  // The caller then has a valid choice, though the status still reports the failure.
  HRESULT GetLengthCotation(int& cotation) override { return cotation = 0, GetChoice(Keys::LengthCotation, cotation); }
  // Changes the value of the attached parameter and creates none, so it fails until
  // SetLengthCotationParm has succeeded.
  HRESULT SetLengthCotation(const int& cotation) override { return SetChoice(Keys::LengthCotation, cotation); }
  HRESULT SetHeightLimitType(const int& type) override;
  // Types run from 0 to 2. A stored 3 would leave the argument as it was and still give S_OK, so
  // it should be initialised before the call.
  HRESULT GetHeightLimitType(int& type) override { return GetNumber(Keys::HeightLimitType, 2, type); }
  HRESULT SetUpToVertexModeParm(const ZELISpecObject_var& parameter) override { return SetChoiceParm(Keys::UpToVertexMode, Own::UpToVertexMode, parameter); }
  HRESULT GetUpToVertexModeParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::UpToVertexMode, parameter); }
  // The parameter may be missing until SetHeightLimitType is called with UpToVertex, which creates
  // it on demand.
  HRESULT SetUpToVertexMode(const int& mode) override { return SetChoice(Keys::UpToVertexMode, mode); }
  // Unlike GetLengthCotation this sets no default, so after a failure the mode is whatever the
  // caller had in it.
  HRESULT GetUpToVertexMode(int& mode) override { return GetChoice(Keys::UpToVertexMode, mode); }
  HRESULT GetHeightLimit(ZELISpecObject_var& element) override { return GetObject(Keys::HeightLimit, element); }
  // Null is a valid argument here and removes the limit, whereas SetObject would refuse it.
  HRESULT SetHeightLimit(const ZELISpecObject_var& element) override { return SetAggregated(Keys::HeightLimit, element); }
  HRESULT GetHeightLimitPosition(int& position) override { return GetNumber(Keys::HeightLimitPosition, 1, position); }
  // Two positions exist, 0 and 1; a 2 is stored as 0 and not refused.
  HRESULT SetHeightLimitPosition(const int& position) override { return SetSwitch(Keys::HeightLimitPosition, position); }
  HRESULT GetHeightLimitOffset(double& offset) override { return ZELJovAttributes(this).GetStoredValue(Keys::HeightLimitOffset, offset); }
  // Refuses null, so an offset can be replaced but not removed through this call.
  HRESULT SetHeightLimitOffsetParm(const ZELISpecObject_var& parameter) override { return SetObject(Keys::HeightLimitOffset, parameter); }
  HRESULT GetHeightLimitOffsetParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::HeightLimitOffset, parameter); }

  // Width.
  HRESULT GetWidthOffset(double& offset, short side) override { return ZELJovAttributes(this).GetStoredValue(WidthOffset(side), offset); }
  // Takes millimetres, while the parameter holds metres: 25 is written as 0.025. Without an
  // attached parameter nothing is written and the result is E_FAIL.
  HRESULT SetWidthOffset(double offset, short side) override { return Valuate(WidthOffset(side), offset / 1000); }
  HRESULT GetWidthOffsetParm(ZELISpecObject_var& parameter, short side) override { return GetObject(WidthOffset(side), parameter); }
  // The side selects the attribute, so each side has its own parameter and a change to one does
  // not touch the other.
  HRESULT SetWidthOffsetParm(const ZELISpecObject_var& parameter, short side) override { return SetObject(WidthOffset(side), parameter); }
  HRESULT GetWidthLimit(ZELISpecObject_var& element, short side) override { return GetObject(WidthLimit(side), element); }
  HRESULT SetWidthLimit(const ZELISpecObject_var& element, short side, unsigned char aggregate) override
  {
    // Only an aggregate of exactly 1 moves ownership. With another value the element is still
    // stored, but neither the old nor the new one is aggregated or released.
    return SetAggregated(WidthLimit(side), element, aggregate == 1);
  }
  // Leaves the position alone when nothing usable is stored, and reports S_OK all the same.
  HRESULT GetWidthLimit1Position(int& position) override { return GetNumber(Keys::WidthLimit1Position, 1, position); }
  HRESULT SetWidthLimit1Position(const int& position) override { return SetSwitch(Keys::WidthLimit1Position, position); }
  HRESULT GetWidthLimit2Position(int& position) override { return GetNumber(Keys::WidthLimit2Position, 1, position); }
  HRESULT SetWidthLimit2Position(const int& position) override { return SetSwitch(Keys::WidthLimit2Position, position); }
  // Writes the gap only when reading succeeds, so a default put there by the caller survives a
  // failure.
  HRESULT GetGapValue(double& gap) override;
  HRESULT GetGapValueParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::GapValue, parameter); }
  // Attaching this parameter is also what makes IsMultiEdge true. As null is refused, the call
  // cannot turn that off again.
  HRESULT SetGapValueParm(const ZELISpecObject_var& parameter) override { return SetObject(Keys::GapValue, parameter); }

  // Angle, bend and clearance.
  HRESULT SetAngle(double angle) override { return Valuate(Keys::Angle, angle * ZELDegreeToRadian); }
  HRESULT GetAngleParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::Angle, parameter); }
  // SetAngle and this one differ in what they change: that one writes into the attached parameter,
  // converting degrees to radians, while this one swaps the parameter.
  HRESULT SetAngleParm(const ZELISpecObject_var& parameter) override { return SetObject(Keys::Angle, parameter); }
  double GetAngle() override;
  HRESULT GetEffectiveAngle(double& angle, const ZELISpecObject_var& edge = {}) override;
  // Bypasses SetObject, so a null parameter is passed on to the attribute here instead of being
  // refused.
  HRESULT SetWithBendParm(const ZELISpecObject_var& parameter) override { return ZELJovAttributes(this).Set(Keys::WithBend, parameter); }
  // Bypasses GetObject as well: the status is that of the attribute, so success alone does not
  // prove that the parameter is not null.
  HRESULT GetWithBendParm(ZELISpecObject_var& parameter) override { return ZELJovAttributes(this).Get(Keys::WithBend, parameter); }
  HRESULT SetWithBend(int withBend) override;
  HRESULT GetWithBend(int& withBend) override;
  bool IsWithBend() override;
  HRESULT GetBendRadius(double& radius) override { return ZELJovAttributes(this).GetStoredValue(Keys::BendRadius, radius); }
  HRESULT SetBendRadiusParm(const ZELISpecObject_var& parameter) override { return SetObject(Keys::BendRadius, parameter); }
  HRESULT GetBendRadiusParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::BendRadius, parameter); }
  HRESULT GetSmExtremities(ZELListPtrZELSmExtremity& ends) override;
  HRESULT GetBendExtremities(ZELListValZELISpecObject_var& ends) override;
  HRESULT SetBendExtremities(const ZELListValZELISpecObject_var& ends) override;
  HRESULT GetClearanceParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::Clearance, parameter); }
  HRESULT SetClearanceParm(const ZELISpecObject_var& parameter) override { return SetObject(Keys::Clearance, parameter); }
  double GetClearance() override;
  HRESULT GetEffectiveClearance(double& clearance, const ZELISpecObject_var& edge = {}) override;
  HRESULT GetClearanceTypeParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::ClearanceType, parameter); }
  // The check keeps a parameter meant for another choice, such as the extrapolation type, from
  // being attached here.
  HRESULT SetClearanceTypeParm(const ZELISpecObject_var& parameter) override { return SetChoiceParm(Keys::ClearanceType, Own::ClearanceType, parameter); }
  // Fails without touching the type when no parameter is attached; GetMaterialDir relies on this
  // for its default.
  HRESULT GetClearanceType(int& type) override { return GetChoice(Keys::ClearanceType, type); }
  // Needs the clearance type parameter to be attached, so the factory calls it after
  // SetClearanceTypeParm.
  HRESULT SetClearanceType(const int& type, int followsDefaultRadius) override;
  HRESULT GetEffectiveClearanceType(int& type, const ZELISpecObject_var& edge = {}) override;
  HRESULT SetSupportExtrapolTypeParm(const ZELISpecObject_var& parameter) override { return SetChoiceParm(Keys::SupportExtrapolType, Own::SupportExtrapolType, parameter); }
  HRESULT GetSupportExtrapolTypeParm(ZELISpecObject_var& parameter) override { return GetObject(Keys::SupportExtrapolType, parameter); }
  // Starts from 0 for the same reason as GetLengthCotation.
  HRESULT GetSupportExtrapolType(int& type) override { return type = 0, GetChoice(Keys::SupportExtrapolType, type); }
  HRESULT SetSupportExtrapolType(const int& type) override { return SetChoice(Keys::SupportExtrapolType, type); }

  // The plane on which the wall lies, when it has one.
  bool HasReferencePlane() override;
  HRESULT ComputeReferencePlanePosition(double& offset, double& angle, const ZELISpecObject_var& edge = {}) override;
  ZELPlane_var GetPlaneFromElement(ZELISpecObject_var element) override;
  HRESULT UpdateFromReferencePlane() override;

  // What the part is like at an edge.
  HRESULT ComputeCharacteristicFaces(const ZELISpecObject_var& edge, ZELIRSur_var& support1, ZELListPtrZELCell& faces1,
                                     ZELMathDirection& direction1, ZELIRSur_var& support2, ZELListPtrZELCell& faces2,
                                     ZELMathDirection& direction2) override;
  HRESULT GetCharacteristicFaces(ZELIRSur_var& support1, ZELFace_var& face1, ZELMathDirection& direction1, ZELIRSur_var& support2,
                                 ZELFace_var& face2, ZELMathDirection& direction2) override;
  HRESULT GetCharacteristicFacesOfEdge(const ZELISpecObject_var& edge, ZELIRSur_var& support1, ZELFace_var& face1,
                                       ZELMathDirection& direction1, ZELIRSur_var& support2, ZELFace_var& face2,
                                       ZELMathDirection& direction2) override;
  HRESULT GetStartAndEndPoints(ZELMathPoint& start, ZELMathPoint& end) override;
  HRESULT GetStartAndEndPointsOfEdge(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end) override;
  HRESULT GetThickness(double& thickness) override;
  HRESULT ResetCache() override;

  // What its values mean there.
  HRESULT ComputeExtrapolationData(unsigned char& required, double& length, const ZELISpecObject_var& edge = {}) override;
  bool IsTangentToSupport() override;
  bool IsA180DegreWallOnEdge() override;
  double ComputeBendFlatLength() override;
  HRESULT ComputeMidPosition(ZELMathPoint& middle, ZELMathDirection& direction2) override;
  HRESULT ComputeWallReferenceLine(ZELMathPoint& point, ZELMathLine& line) override;
  void IsSupportExtrapolationRequired(short& required) override;

  void FillDataMembers(ZELJovNewWallOnEdgeDataMembers*) override;
  void UpdateGlobalDataMembers(ZELJovNewWallOnEdgeGlobalDataMembers*) override;

  // Whether the inputs fit.
  HRESULT CheckMandatoryInputs() override;
  HRESULT CheckEdgeAndPlaneSupport(const ZELISpecObject_var& edge, const ZELISpecObject_var& plane, int& reason) override;
  bool CheckEdgeCurveType(const ZELEdge_var& edge) override;
  HRESULT CheckEdgeSupport(ZELISpecObject_var& edge, unsigned char& duplicate) override;
  HRESULT CheckClearanceAgainstSupport() override;

  // Borders of the part, and the ends of a bend around one.
  HRESULT ExtractSupportCells(const ZELEdge_var& edge, int side, ZELListPtrZELCell& border) override;
  HRESULT GetEdgeCells(const ZELISpecObject_var& edge, ZELListPtrZELCell& edges) override;
  HRESULT GetFeaturizedEdges(const ZELISpecObject_var& edge, ZELListValZELISpecObject_var& edges) override;
  HRESULT FeaturizeEdge(const ZELCell_var& edge, const ZELISpecObject_var& result, ZELISpecObject_var& reference) override;
  HRESULT GetEdgeListFeaturizedEdges(ZELListValZELISpecObject_var& others, int& count, unsigned char wantsOthers) override;
  int UpdateBendExtremities(int& corner) override;

private:
  // Side 1 is the one the factory names Limit_Left, side 2 Limit_Right.
  static Key WidthOffset(short side) { return ZELJovAttributes::OfSide(side, Keys::WidthOffset1, Keys::WidthOffset2); }
  // Uses the same numbering as WidthOffset, so the limiting element and the offset of one side
  // belong together.
  static Key WidthLimit(short side) { return ZELJovAttributes::OfSide(side, Keys::WidthLimit1, Keys::WidthLimit2); }

  // An attribute that holds an object. A null one is neither given nor taken.
  bool Has(Key);
  // After success the object is not null, which spares callers a second test.
  HRESULT GetObject(Key, ZELISpecObject_var&);
  // To remove an object, SetAggregated or a direct write of the attribute is needed.
  HRESULT SetObject(Key, const ZELISpecObject_var&);

  // The same for an element that serves this feature alone; null takes it away.
  HRESULT SetAggregated(Key, const ZELISpecObject_var&, bool aggregate = true);

  // A whole number from 0 on; one that is too high, or missing, leaves the value as it was. Anything but 1 is stored as 0.
  HRESULT GetNumber(Key, int highest, int& value);
  // Keeps what is stored within the 0 to 1 that GetNumber accepts when it is called with a highest
  // value of 1.
  HRESULT SetSwitch(Key, int);

  // The value of a parameter that the attribute holds: an enumerated one, counted from 0, and metres or radians.
  HRESULT GetChoice(Key, int& value);
  // Adds 1 on the way to the parameter, the reverse of what GetChoice does.
  HRESULT SetChoice(Key, int);
  HRESULT SetChoiceParm(Key, const Own::Choice&, const ZELISpecObject_var&);   // refuses what is no such choice
  // Does no conversion: SetAngle(90) arrives here as about 1.571.
  HRESULT Valuate(Key, double);
  // Null when the attribute is empty, so callers test the result before they read or write a
  // value.
  ZELIPwuParm_var GetParm(Key);

  // A change of where the wall stands. When edge and plane come together by it, the angle counts from the plane from then on; one that was
  // typed before the edge came, or for a plane that was deleted, does so already.
  HRESULT ChangePlace(const std::function<HRESULT()>& change);
  HRESULT GetPlanePosition(double& offset, double& angle, const ZELISpecObject_var& edge = {});        // 0 for both without a plane
  HRESULT FollowPlane(bool isNew);
  std::optional<ZELMathPlane> GetReferencePlane();

  ZELISpecObject_var GetInputPart();
  const SheetEdge* FindPlace(const ZELISpecObject_var& edge);                  // null when no wall can stand there

  // The opening between part and wall, as the bend has it.
  double GetOpenAngle(double planeAngle);
  static bool IsFlat(double angle);

  // The middle of the wall's foot on the first edge, and how the wall's plane lies there.
  HRESULT FindFoot(const SheetEdge*& place, ZELMathPoint& middle, double& offset, double& planeAngle);

  bool IsSketchAtEdge(const ZELISpecObject_var& edge, const ZELMathPoint& start, const ZELMathPoint& end);
  bool IsSketchBesidePart(const SheetEdge&);
  double GetSketchWidth(const ZELMathDirection& along);
  HRESULT FeaturizeEdges(const ZELListPtrZELCell& cells, ZELListValZELISpecObject_var& edges);

  // Which angles are allowed depends on the bend; they count from the plane's.
  void SetAngleRange(bool withBend, double planeAngle = 0);
  double GetPlaneAngleOfRange();
  bool HasCountedFromPlane();                              // or from a sketch; both may be deleted since
  bool CountsFromPlane();                                  // also when that was deleted; other types count from their sketch
  // SetType calls it when the wall becomes Automatic, SetPlaneSupport when the plane that the
  // angle counted from goes. Both do so only after their change succeeded and still within
  // ChangePlace.
  void ResetAngleParameter();

  // The formulas by which bend radius, clearance and the part's bend radius are one value.
  ZELISpecObject_var GetDefaultRadiusParm();
  HRESULT CreateClearanceRelations(bool followsDefaultRadius);
  HRESULT Follow(Key, const ZELISpecObject_var& source, const char* name);
  void SetDefaultRadiusLink(bool on);
  void DiscardClearanceRelations();

  // Edges found on one body mean nothing on another, so the two members have to change together.
  ZELBody_var knownPart;                                   // to which the edges below belong
  // A deque does not move its elements when others are added at an end, so a pointer to a
  // SheetEdge in it outlasts later additions; with a vector it might not.
  std::deque<std::pair<ZELISpecObject_var, SheetEdge>> knownEdges;
};
