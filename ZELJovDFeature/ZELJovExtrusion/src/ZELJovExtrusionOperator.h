#pragma once
#include "ZELJovExtrusion/src/CornerRounding.h"
#include "foundation/src/OperatorRecord.h"

class ExtrusionTrace;
class ZELTopExtrude;

// Makes the skin of an extrusion from an open profile: swept between two limits, moved into the middle of the sheet, with a bend at each
// sharp corner. The skin bears the extrusion's positioning attribute. As a preview it is the finished sheet instead.
//
// The drawn profile stays on the side of the sheet at which its thickness begins.
class ZEL_EXPORT ZELJovExtrusionOperator : public RecordedOperator<ZELJovExtrusionOperator>
{
public:
  ZELJovExtrusionOperator(ZELIn<ZELGeoFactory>, const ZELTopData&);

  void SetThickness(const double& value) { thickness = value; }
  void SetBendRadius(const double& radius, const unsigned char& automatic) { bendRadius = radius, automaticBend = automatic != 0; }

  // The sweep goes from -start to +end along the direction. A limit takes the place of a length: the plane of its first face, or the
  // body as it is.
  void SetStartLength(const double& length) { startLength = length; }
  void SetEndLength(const double& length) { endLength = length; }
  void SetStartLimit(const ZELBody_var& limit, const unsigned char& upToPlane);
  void SetEndLimit(const ZELBody_var& limit, const unsigned char& upToPlane);
  void SetExtrusionDirection(const ZELMathDirection& direction) { extrusionDirection = direction; }

  // With material 1 the sheet lies to the right of the profile, seen against the direction; with -1 to the left. The extrusion's -1
  // turns the sweep round and leaves the sheet on its side.
  void SetOrientations(const short& material, const short& extrusion) { materialOrientation = material, extrusionOrientation = extrusion; }
  void SetMiddleProfileMode() { middleProfile = true; }    // the profile is the middle of the sheet
  void SetPreviewMode() { isPreview = true; }

  // An edge or an end of the profile that stays in place in the flat pattern.
  void SetFixedTopology(const ZELCell_var& cell) { fixedCell = cell; }

  // Arcs and corners of the profile with values of their own; both calls add to what is there. When radii are given, other corners
  // stay sharp.
  void SetCellsForKFactor(const ZELListPtrZELCell& cells, const ZELRawColldouble& values);
  void SetRadiiData(const ZELListPtrZELCell& corners, const ZELRawColldouble& radii);
  void SetContext(const short& value) { context = value; } // 2 also finds the faces of the drawn arcs

  // Of a preview: the two sides of each face, and the only side of faces that have one.
  void GetTopBottomFaces(ZELListPtrZELCell& top, ZELListPtrZELCell& bottom, ZELListPtrZELCell& topOnly,
                         ZELListPtrZELCell& bottomOnly) const;

  void Dump(ZELHVTOutput&) override;

  static constexpr short recordedVersion = 3;
  template <class Record> void Exchange(Record&);

protected:
  int RunOperator() override;

private:
  ZELJovWorkingBody Sweep(const ZELTopData&, const ZELWire& piece) const;
  void SetLimit(ZELTopExtrude&, int side, const ZELBody_var& limit, bool upToPlane) const;
  ZELJovWorkingBody MoveInPlane(const ZELTopData&, const ZELBody_var& profile) const;
  ZELJovWorkingBody MoveIntoMiddle(const ZELTopData&, ZELJovWorkingBody&& skin, bool isInMiddle) const;
  void CheckThickness(const ZELWire& profile) const;
  std::vector<CornerRounding::Corner> FindCorners(const ZELTopData&, const ZELBody_var& skin) const;
  void PutPositioning(const ExtrusionTrace&, const ZELListPtrZELWire& pieces, const ZELBody_var& skin) const;
  ZELJovWorkingBody Thicken(const ZELTopData&, const ZELBody_var& skin);

  ZELBody_var startLimit, endLimit;
  double bendRadius = 5, thickness = 10, startLength = 100, endLength = 100;
  bool automaticBend = false, middleProfile = false, startUpToPlane = true, endUpToPlane = true, isPreview = false;
  short materialOrientation = 1, extrusionOrientation = 1, level, context = 1;
  ZELMathDirection extrusionDirection;
  ZELPlane_var profilePlane;                               // of old records: gives the direction
  ZELCell_var fixedCell;
  ZELListPtrZELCell kFactorCells, radiusCells;
  ZELRawColldouble kFactorValues, radiusValues;
  ZELListPtrZELCell topFaces, bottomFaces, unpairedTopFaces, unpairedBottomFaces;
};

// A new operator, the caller's; null without a profile.
ZEL_EXPORT ZELJovExtrusionOperator* ZELCreateJovExtrusionOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> profile);
