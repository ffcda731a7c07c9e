#pragma once
#include "ZELJovDNewWallOnEdge/corners/WallCorner.h"
#include "foundation/src/ZELJovWorkingBody.h"

// One planar wall while the walls of a feature are parted from each other.
class EdgeWall
{
public:
  // The normal points into the sheet. Null for a face that is not planar, or does not run along the edge.
  static std::optional<EdgeWall> Of(ZELIn<ZELDomain>, ZELIn<ZELFace>, const ZELMathVector& normal, ZELIn<ZELEdge> baseEdge, int edgeNumber);

  ZELDomain* GetDomain() const { return domain; }
  int GetEdgeNumber() const { return edgeNumber; }         // in the feature's list
  const ZELMathPlane& GetSkin() const { return skin; }
  ZELMathPoint GetFootMiddle() const { return Middle(base[0], base[1]); }      // below the middle of the edge
  ZELMathPoint GetFootBeside(const EdgeWall&) const;       // away from a common corner: a profile may carry the wall past its edge
  ZELMathVector GetFootDirection() const { return base[1] - base[0]; }

  bool IsNear(const EdgeWall&, double distance) const;
  bool StandsBeside(const EdgeWall&) const;                // their edges have a common end

  bool HasOnOutline(const ZELMathPoint&) const;

  double GetEdgeBeyond(const WallSide&) const;             // how far its edge goes on there

  // How far the wall goes on beyond the side between two heights along it; negative when it ends before.
  double GetBeyond(const WallSide&, double low, double high) const;
  void GetHeights(const WallSide&, double& low, double& high) const;

  // False when nothing of the foot stays. A wall that ends before the side does not change.
  bool Cut(const WallSide&, ZELIn<ZELGeoFactory>, ZELHVTJournalList&, std::vector<ZELJovWorkingBody>& made);

private:
  void ReadOutline(ZELIn<ZELFace>);

  ZELDomain* domain = nullptr;
  int edgeNumber = 0;
  ZELMathPlane skin;
  ZELMathPoint edgeEnds[2];
  ZELMathPoint base[2];                                    // the same, seen at right angles on the skin
  ZELMathPoint foot[2];                                    // the ends of the wall's border along the edge
  std::vector<ZELMathPoint> outline;
  ZELMathBox box;
};
