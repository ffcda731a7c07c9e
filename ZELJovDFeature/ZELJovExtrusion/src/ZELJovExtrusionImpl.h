#pragma once
#include "ZELJovDFeature_Model_Extrude/src/SweptSheet.h"
#include "geometry/ZELMath.h"
#include <optional>

// The extrusion: a swept sheet that bends at the corners of its profile and is one feature with its own geometry.
class ZELJovExtrusionImpl : public SweptSheet
{
public:
  HRESULT InitFromDefaultValues() override;
  HRESULT SaveAsDefaultValues() override;
  HRESULT SetProfile(const ZELISpecObject_var& profile, bool check, bool fixedPointFromProfile, bool aggregate) override;
  HRESULT GetProfileNormal(ZELMathVector& normal) override;                    // turned with the direction
  HRESULT IsSketchAuthorized(const ZELISpecObject_var&, bool) override { return S_OK; }  // `SetProfile` checks it
  HRESULT GetLimitSurface(int side, ZELSurface_var& surface) override;         // fails also with a surface: callers look at that
  HRESULT InvertDirection() override;
  HRESULT GetInvertDirection(int& sign) override;
  HRESULT SetAutomaticBend(bool automatic) override;
  HRESULT GetAutomaticBend(bool& automatic) override;

  HRESULT AddTearFace(const ZELISpecObject_var& face) override;
  HRESULT GetTearFaces(ZELListValZELISpecObject_var& faces) override;
  HRESULT GetTearFaceCells(ZELListPtrZELCell& cells) override;
  HRESULT RemoveTearFace(const ZELISpecObject_var& face) override;
  HRESULT SetFixedPoint(const ZELISpecObject_var& point, bool check) override;
  HRESULT GetFixedPoint(ZELISpecObject_var& point) override;

  HRESULT SetLocalKFactor(const ZELISpecObject_var& bend, double value, ZELISpecObject_var& parameter, int kind) override;
  HRESULT RemoveLocalValues(const ZELISpecObject_var& bend) override;
  HRESULT GetLocalKFactors(ZELListPtrZELCell& bends, ZELRawColldouble& values) override;
  HRESULT GetLocalParameters(ZELListValZELISpecObject_var& bends, ZELListValZELISpecObject_var& parameters, int kind) override;
  HRESULT CreateLocalAllowanceAndDeduction() override;

  HRESULT GetExtremities(ZELListPtrZELSmExtremity& extremities) override;
  HRESULT GetBendExtremities(ZELListValZELISpecObject_var& extremities) override;
  HRESULT SetBendExtremities(const ZELListValZELISpecObject_var& extremities) override;
  HRESULT CreateBendExtremities() override;

  ZELJovExtrusionOperator* CreateExtrusionOperator(ZELTopData* topData, bool preview) override;

private:
  ZELMathVector GetPlaneNormal();                          // of the profile; 0 when it has no plane
};

// That of a sketch, or of another wire that lies in one.
std::optional<ZELMathPlane> FindPlaneOfProfile(const ZELISpecObject_var& profile);

// Lets the start of the profile stay in place in the flat pattern or, when something was drawn to that start since, the line that began
// there. The extrusion remembers that nobody has chosen it. Nothing happens while the profile has no geometry.
void FixByItself(ZELIJov_Extrude&);

// The one that was drawn first of these lines of a profile; null without any.
ZELCell* FindOldest(const ZELISpecObject_var& profile, const ZELListPtrZELCell& lines);

// The place of an element that is the other one, or a reference to the same cell; 0 when there is none.
int FindSame(const ZELListValZELISpecObject_var& elements, const ZELISpecObject_var& other);

// A reference to the cell of another profile that lies where this one does; null when there is none.
ZELISpecObject_var PickInSamePlace(const ZELISpecObject_var& reference, const ZELBody_var& profile);

// Whether a reference means a bend: an arc of the profile or, with automatic bends, one of its sharp corners.
bool MeansBend(ZELIJov_Extrude&, const ZELISpecObject_var& reference);

// Refuses a fixed point, and says where it is.
HRESULT FailOnFixedPoint(const ZELISpecObject_var& point);
