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

  void SetSurroundings(const BendSurroundings& around) { surroundings = around; }

  // The bend face; of a wall left in the part the contour of what it will lose, of any other one its face.
  ZELBody_var GetFilletBody() const { return GetResult(); }

  // The edges that cut walls left in the part, each with the side to keep.
  HRESULT GetSplittingElements(ZELListPtrZELGeometry& edges, ZELRawCollint& sides) const;

  // Both walls cut at their contact lines; new bodies, the caller's.
  HRESULT GetResultSupports(ZELBody_var& first, ZELBody_var& second) const;

  // Where the walls would meet without a bend, as long as both reach there.
  HRESULT GetMinSupportIntersection(ZELMathPoint& start, ZELMathPoint& end) const;

  // Of walls in the result: at least a part of them lay in what the bend took the place of. All notches count that end there.
  int GetClosedHoles() const { return closedHoles; }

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
  BendSurroundings surroundings;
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
