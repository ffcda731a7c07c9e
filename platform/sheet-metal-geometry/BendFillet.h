#pragma once
#include "sheet-metal-geometry/Extremities.h"
#include "sheet-metal-geometry/SheetOperator.h"
#include <array>

class BendJoint;

// What becomes of a wall that a bend joins.
enum ZELDynSegmentationMode
{
  ZELDynCutsSupport = 0,                                   // its face, cut at the contact line, is part of the result
  ZELDynKeepsSupport = 1                                   // it stays in the part: the result holds the wires that cut it
};

// The skin of a bend between the skins of two planar walls. The radius is that of this skin; the walls lose what lies beyond the
// bend.
class ZEL_EXPORT ZELSmFilletOperator : public ZELSmBendTopoOperator
{
public:
  void Initialize() {}
  void SetInfoEdges(int) {}

  // For the end to which the bend's axis points (normal 1 x normal 2), then for the other one. Without any, both are minimal. They
  // are needed until the run.
  HRESULT SetExtremities(const ZELListPtrZELSmExtremity&);

  // Longer ends would cut off the flanges of this part that stand beside the bend: there they are minimal too.
  void LeaveFlangesOf(ZELIn<ZELBody> body) { part = ZELBody_var(body.Get()); }

  // Beside a bend that is narrower than this wall, 1 or 2, it ends in line with the bend's beginning too.
  void EndSupportAtBend(int support) { supports[support - 1].endsAtBend = true; }

  // These faces of a wall, 1 or 2, stay in the part, which the others only lengthen: a deep relief goes on into them.
  void LeaveInPart(int support, const ZELListPtrZELCell& faces) { supports[support - 1].inPart = faces; }

  // The bend face; of a wall left in the part the contour of what it will lose, of any other one its face.
  ZELBody_var GetFilletBody() const { return GetResult(); }

  // The edges that cut walls left in the part, each with the side to keep.
  HRESULT GetSplittingElements(ZELListPtrZELGeometry& edges, ZELRawCollint& sides) const;

  // Both walls cut at their contact lines; new bodies, the caller's.
  HRESULT GetResultSupports(ZELBody_var& first, ZELBody_var& second) const;

  // Where the walls would meet without a bend, as long as both reach there.
  HRESULT GetMinSupportIntersection(ZELMathPoint& start, ZELMathPoint& end) const;

  int GetClosedHoles() const { return closedHoles; }       // of walls in the result: at least a part of them lay in what the bend took the place of

  // Succeeds when the skins are those on the outer side of the corner, and both reach the bend.
  HRESULT CheckOrientation() const;

  // A point of each wall and its oriented normal.
  HRESULT GetSupportDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2, ZELMathVector& normal2) const;

  static bool IsValidSupportCell(ZELIn<ZELCell> face);     // only a planar one is

protected:
  struct Support
  {
    ZELIn<ZELBody> skin;
    ZELDynSegmentationMode mode;
    bool endsAtBend = false;
    ZELListPtrZELCell inPart = {};
  };

  // The radii at the end to which the axis points, and at the other one.
  ZELSmFilletOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, const Support& first, const Support& second, double radius1, double radius2);

  int RunOperator() override;

private:
  BendJoint FindJoint() const;                             // throws an error that says why there is none
  template <class Question> HRESULT WithJoint(Question&&) const;
  void RecordInput(const BendJoint&, const ZELMathBox& place, HistoryRecorder&) const;

  std::array<Support, 2> supports;
  std::array<double, 2> radii;
  ZELListPtrZELSmExtremity extremities;
  ZELBody_var part;
  ZELListPtrZELGeometry splittingEdges;
  ZELRawCollint keepSides;
  std::array<TopoDS_Shape, 2> keptSupports;
  int closedHoles = 0;
};

class ZEL_EXPORT ZELSmCylindricalFilletOperator : public ZELSmFilletOperator
{
public:
  ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, double radius);        // to ask about faces
  ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> first, ZELIn<ZELBody> second, double radius);
  ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> first, ZELIn<ZELBody> second,
                                 ZELDynSegmentationMode firstMode, ZELDynSegmentationMode secondMode, double radius);
};

// The first radius belongs to the end of the first extremity.
class ZEL_EXPORT ZELSmConicalFilletOperator : public ZELSmFilletOperator
{
public:
  ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, double radius1, double radius2);
  ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> first, ZELIn<ZELBody> second, double radius1,
                             double radius2);
  ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> first, ZELIn<ZELBody> second,
                             ZELDynSegmentationMode firstMode, ZELDynSegmentationMode secondMode, double radius1, double radius2);
};
