#pragma once
#include "foundation/src/CreationLog.h"
#include "geometry/ZELBody.h"

ZEL_DECLARE(ZELIJov_Factory)
ZEL_DECLARE(ZELISketch)
class PlaneDrawing;
class SheetBorder;
struct EdgeStrip;

// One feature with several walls becomes features with one wall each, which stand before it and look like it. Every wall gets a sketch of
// its own, with the outline that it had. Where the part was lengthened, it gets walls tangent to it first.
//
// The old feature stays, and with an update it would no longer find its edges: the caller deletes it. When the explode fails, all is as
// it was before.
class ZEL_EXPORT ZELJovNewWallOnEdgeExplode
{
public:
  explicit ZELJovNewWallOnEdgeExplode(const ZELISpecObject_var& wall) : feature(wall) {}
  virtual ~ZELJovNewWallOnEdgeExplode() = default;

  HRESULT Initialize();
  HRESULT Explode();
  HRESULT GetExplodedFeatures(ZELListValZELISpecObject_var& features) const;   // in their order

  // From the start of the second edge to the unbounded line through the ends of the first.
  static HRESULT GetMinDistBetweenEdges(ZELEdge_var first, ZELEdge_var second, double& distance);

protected:
  // What the old feature has at one of its edges.
  struct OldWall
  {
    ZELFace_var face;
    ZELMathVector intoSheet;                               // from the face
    std::array<ZELFace_var, 2> grown;                      // the face in a thicker sheet, and with a larger radius; null when it cannot be built
    ZELMathPlane skin;                                     // of the part, which stays in place then; its normal looks outwards
    ZELMathVector fromStartToEnd;                          // along the edge
    std::vector<ZELMathPoint> corners;                     // where its bend met those of neighbours
    ZELEdge_var farEdge = nullptr;                         // of the strip that lengthens the part there
  };

  HRESULT CreateFeatures();
  HRESULT Describe(const EdgeStrip&, OldWall&, ZELListPtrZELCell& extensions);
  HRESULT CreateTangentWalls(const ZELListPtrZELCell& strips);
  HRESULT CreateTangentWall(const ZELFace_var& face, const ZELFace_var& support, ZELISpecObject_var& wall);
  HRESULT CreateWallOnEdge(const ZELEdge_var& edge, const OldWall&, ZELISpecObject_var& wall);
  void WarnOfLostElements(const ZELISketch_var& outline) const;
  bool HasRadiusOfPart() const;
  HRESULT CopyParameters(const ZELISpecObject_var& wall, const ZELISpecObject_var& edge, const OldWall&);
  HRESULT SetBendExtrimityType(const ZELISpecObject_var& wall, const ZELISpecObject_var& edge, const OldWall&);
  HRESULT CutCorner(const ZELISpecObject_var& bendEnd, const ZELMathPoint& corner, const ZELMathPoint& start, const ZELMathPoint& end) const;

  // A sketch with the outline of the face. The plane on which it lies then follows the edge.
  HRESULT CreateSketch(const ZELFace_var& face, const ZELEdge_var& edge, ZELISpecObject_var& sketch);
  void DrawStrip(const PlaneDrawing&, const ZELFace_var& strip);
  bool NeedsOtherStrip(const OldWall&, bool ofRadius) const;  // with another radius, or with another thickness
  HRESULT FollowValues(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELEdge_var& edge, const OldWall&);
  HRESULT CreatePlane(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELISpecObject_var& edge,
                      const ZELISpecObject_var& side);
  HRESULT LayOn(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELISpecObject_var& plane);

  ZELISpecObject_var GetSupport() const;                   // the part as the next feature gets it
  ZELISpecObject_var FeaturizeCell(ZELIn<ZELCell>);        // there
  HRESULT UpdateSpec(const ZELISpecObject_var&) const;
  HRESULT Finish(const ZELISpecObject_var& made, const ZELISketch_var& sketch);
  HRESULT Fail(const char* key) const;

private:
  ZELEdge_var FindEdge(const SheetBorder&, ZELIn<ZELCell> edge, const ZELFace_var& face) const;
  ZELEdge_var FindEdgeAlong(const SheetBorder&, const ZELEdge_var& line) const;

  ZELISpecObject_var feature, part;
  ZELIContainer_var container;
  ZELGeoFactory_var geometry;
  ZELIJov_Factory_var factory;
  double thickness = 0;
  static constexpr double kGrowth = 0.01;                  // millimetres: so little that hardly a wall gets other corners
  CreationLog made;                                        // with the sketches and references
  ZELListValZELISpecObject_var exploded;                   // the features alone
  ZELListValZELISpecObject_var lengthened;                 // the edges at which the part is, as their maker left them
};
