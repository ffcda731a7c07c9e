#pragma once
#include "ZELJovDNewWallOnEdge/builds/BuiltWalls.h"
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"

class WallSheet;

// Builds a wall on edges, folded or flat: one object for one build.
//
// Folded, a wall is drawn for each edge, neighbouring walls are cut to each other, each gets its bend, and all together are one shape
// that is thickened and joined to the part in one step. Flat, the folded shape is laid into the pattern and joined there.
class ZEL_EXPORT ZELJovNewWallOnEdge : WallInputs
{
public:
  // The extension tells the state: "ZELJov_NewWallOnEdge_ExtFD" is the folded one, "ZELJov_NewWallOnEdge_ExtFP" the flat one.
  ZELJovNewWallOnEdge(const ZELIContainer_var&, ZELIJovNewWallOnEdge*, const char* extension);
  virtual ~ZELJovNewWallOnEdge();
  ZELJovNewWallOnEdge(const ZELJovNewWallOnEdge&) = delete;

  void ActivePreviewContext();
  void SetExplodeMode(const unsigned char& mode) { isExploding = mode != 0; }  // the shape then ends with the walls, without bends

  void SetGrowth(double ofThickness, double ofRadius) { thicker = ofThickness, rounder = ofRadius; }             // over the feature's values

  HRESULT Initialize();
  HRESULT SetEdge(int number);                             // checks that it is there; 0 is the feature's first edge
  HRESULT BuildShape(unsigned char onlyOutline);           // of the first wall
  HRESULT Build();
  HRESULT SetProcReport();                                 // names what was built, and stores it

  // The thick walls alone; the caller's. The first form says why there are none.
  HRESULT ThickenPreview(ZELBody_var&);
  ZELBody_var GetWallOnEdgePreviewBody();

  ZELJovNewWallOnEdgeBuildTools* GetBuildTools() const { return tools.get(); }
  ZELJovNewWallOnEdgeDataMembers* GetNewWallOnEdgeData() const { return data.get(); }
  ZELHVTJournalList* GetShapeJournal() const { return built->shapeJournal.get(); }

  // The walls after they were cut to each other, and the finished shape. Without more words the accessors speak of the last wall.
  const ZELBody_var& GetWallShape() const { return built->walls.Get(); }
  const ZELBody_var& GetWallOnEdgeSurfacicShape() const { return built->shape.Get(); }
  const ZELBody_var& GetWallOnEdgeWireSurfacicShape() const { return built->outline.Get(); }
  ZELBody_var GetWallShapeBeforeExtrapolationBody() const { return GetLast().drawn.Get(); }
  ZELBody_var GetFirstWallShapeBodyBeforeExtrapolation() const { return GetFirst().drawn.Get(); }
  ZELMathPlane GetWallShapePlane() const { return GetLast().plane; }
  ZELMathPlane GetFirstWallShapePlane() const { return GetFirst().plane; }

  // The lines of the foot, limit 1, the height and limit 2 in the wall's plane.
  ZELListPtrZELBody GetListOfBodyForWallShape() const { return GetLast().GetLimitLines(); }
  ZELListPtrZELBody GetListOfBodyForFirstWallShape() const { return GetFirst().GetLimitLines(); }

  const std::vector<EdgeStrip>& GetStrips() const { return built->strips; }    // along a profile's way

  // Where the profile meets the first edge, the ends of a chain of edges, and where a drawn wall and the part would meet without bend.
  HRESULT GetProfilePosition(ZELMathPoint&);
  void GetProfileBasedExtremityPoints(ZELMathPoint& first, ZELMathPoint& last);
  void GetMinSupportIntersection(ZELMathPoint& first, ZELMathPoint& last) const;

private:
  const EdgeStrip& GetFirst() const { return built->strips.empty() ? none : built->strips.front(); }
  const EdgeStrip& GetLast() const { return built->strips.empty() ? none : built->strips.back(); }

  HRESULT BuildWalls(bool onlyOutline, bool keepsClear);
  HRESULT BuildSheet(bool keepsClear);
  void ReadValues();

  ZELUnicodeString extensionId;
  bool isFlat = false;
  ZELISpecObject_var input, output, shapeHolder;           // of the state that is built
  double thicker = 0, rounder = 0;
  std::unique_ptr<ZELJovNewWallOnEdgeDataMembers> data;    // the one or the other
  std::unique_ptr<ZELJovNewWallOnEdgeGlobalDataMembers> globalData;

  std::shared_ptr<BuiltWalls> built = std::make_shared<BuiltWalls>();
  std::unique_ptr<WallSheet> sheet;
  const EdgeStrip none{};
};
