#pragma once
#include "foundation/src/ZELJovWorkingBody.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "sheet-metal-geometry/Extremities.h"
#include <array>
#include <memory>
#include <optional>
#include <vector>

// One edge on its way from the part to the finished shape.
struct EdgeStrip
{
  int number = 0;                                          // from 1
  ZELISpecObject_var reference;
  ZELBody_var edge;
  ZELFace_var support, side;                               // the skin on which the bend lies, and the narrow face beside the edge

  // The ends of the edge. Whatever is told of a first and a second end, here and by the feature, follows them. The edges of a profile's chain
  // run as the profile does, whatever their own sense.
  std::array<ZELMathPoint, 2> ends;
  std::array<bool, 2> goesOn = {};                         // whether the profile's chain does so there

  // How the part is lengthened, up to the sharp corner of the outer skins, and how much further than its edge the wall goes then at its
  // limits, to meet its neighbours at the corner of the larger part.
  unsigned char isLengthened = 0, isOpposite = 0;
  int basis = 0;
  double length = 0;
  ZELMathDirection direction;
  std::array<double, 2> reach = {0, 0};

  ZELMathPlane plane;                                      // in which the wall is drawn; that of a profile looks into the sheet
  double radius = 0;                                       // of the bend, outside
  bool isRisen = true;                                     // the wall stands on the picked skin, the bend lies on the other one
  std::vector<ZELJovWorkingBody> limitLines;
  ZELJovWorkingBody drawn;                                 // the wall before it is cut to its neighbours

  ZELJovWorkingBody wall, extension;                       // the wall's outer skin; the strip that lengthens the part, if there is one
  std::vector<ZELJovWorkingBody> parts;                    // what a profile draws beyond the first wall, from there on
  ZELListPtrZELCell extensionFaces;                        // of the strip, beside the bend

  std::array<std::optional<BendCrossing>, 2> crossings;    // where the bend meets that of a neighbour, at each end

  ZELListPtrZELBody GetLimitLines() const;
  ZELMathDirection GetAlong() const { return ends[1] - ends[0]; }
  ZELMathDirection GetOutwards(int end) const { return ends[end] - ends[1 - end]; }
  std::vector<ZELMathPoint> GetCorners() const;            // where its bend ends because it meets that of a neighbour
  int GetEndAt(const EdgeStrip& neighbour) const;          // the one that lies nearer to it
  int GetEndTowards(const ZELMathVector& way) const { return way * GetAlong() > 0 ? 1 : 0; }

  // Whether both edges meet where the part's border goes inwards. The direction leads out of the part at this edge.
  bool MeetsInInnerCorner(const EdgeStrip& neighbour, const ZELMathDirection& outwards) const;
};

// The two ends of a bend along an edge, in the order of the strip.
class BendEnds
{
public:
  // As the designer chose them. Where the profile's chain goes on, a bend ends as short as it can.
  HRESULT Read(const ZELIJovNewWallOnEdge_var& feature, const EdgeStrip&);

  double GetReliefDepth() const;                           // into the part, of the deeper one
  bool MayBeLonger() const { return MayBeLonger(0) || MayBeLonger(1); }        // than what both walls have in common
  bool MayBeLonger(int end) const { return ends[end]->GetLine() != ZELSmExtremity::Line::Shorter; }
  std::unique_ptr<ZELSmExtremity>& operator[](int end) { return ends[end]; }

  // As the operator wants them that makes a bend between two skins: first the end to which normal 1 x normal 2 points.
  ZELListPtrZELSmExtremity Arrange(const EdgeStrip&, const ZELMathVector& axis) const;

private:
  std::array<std::unique_ptr<ZELSmExtremity>, 2> ends;
};
