#pragma once
#include "geometry/ZELTopOperator.h"
#include "sheet-metal-geometry/LocalBoolean.h"

// Joins new sheets to the sheets of a part that their narrow faces touch. They become one solid, and one skin runs through. All others
// are taken over as they are, also where only narrow faces meet; a new one without contact stands beside them.
class ZEL_EXPORT ZELSmBooleanOperator : public ZELTopOperator
{
public:
  // The part may be null.
  ZELSmBooleanOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> part, ZELIn<ZELBody> newSheets);

  // With covered faces only the part's sheets that hold them are joined: flat sheets may overlap others. At a tear face the sheets touch
  // without being joined, unless they meet elsewhere too.
  void SetCoveredFaces(const ZELListPtrZELCell& covered, const ZELListPtrZELCell& tear = {});

  // Sheets that go on at a slight angle lean into each other: that is no collision.
  void SetDepthOfJoints(double depth) { depthOfJoints = depth; }

  // Copies of the edges of skin 1 along the joints, as wires; the caller's. Null without a joint. A sheet whose skin does not go on there
  // gives the sharp edges of the joint. Where there is no joint at all, the edges where narrow faces meet.
  ZELBody_var GetIntersection() const;

  // An edge along a joint, with the faces there as they were before.
  struct Seam
  {
    ZELEdge_var edge;
    ZELCell_var face, faceOfPlate;
    bool isSmooth, isOnSkin;                               // the latter where a narrow face lies on a skin
  };
  const std::vector<Seam>& GetSeams() const { return seams; }                  // those of the intersection
  double GetOverlap() const { return overlap; }            // how wide new sheets lie over those that they join
  void GetWarnings(ZELListValZELUnicodeString& texts) const { texts.Append(warnings); }

protected:
  int RunOperator() override;

private:
  class Joint;

  void JoinSheet(const ZELDomain_var& sheet, std::vector<ZELDomain_var>& plates, std::vector<ZELDomain_var>& others);
  ZELDomain_var TurnOver(const ZELDomain_var& plate) const;

  ZELBody_var part, newSheets;
  ZELListPtrZELCell coveredFaces, tearFaces;
  ZELListValZELUnicodeString warnings;
  std::vector<Seam> seams, touches;                        // the latter where only narrow faces meet
  TopTools_MapOfShape facesOfNewSheets;                    // in the solids that these have become
  bool isTorn = false;
  double overlap = 0, depthOfJoints = 0;
};

ZEL_EXPORT ZELSmBooleanOperator* ZELCreateSmBooleanOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> part,
                                                            ZELIn<ZELBody> newSheets);
