#pragma once
#include "ZELJovDNewWallOnEdge/walls/SweptWalls.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"

class ZELJovNewWallOnEdgeOperator;
class ZELSmCylindricalFilletOperator;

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
  ZELHVTJournalList* GetShapeJournal() const { return shapeJournal.get(); }

  // The walls after they were cut to each other, and the finished shape. Without more words the accessors speak of the last wall.
  const ZELBody_var& GetWallShape() const { return walls.Get(); }
  const ZELBody_var& GetWallOnEdgeSurfacicShape() const { return shape.Get(); }
  const ZELBody_var& GetWallOnEdgeWireSurfacicShape() const { return outline.Get(); }
  ZELBody_var GetWallShapeBeforeExtrapolationBody() const { return strips.empty() ? nullptr : strips.back().drawn.Get(); }
  ZELBody_var GetFirstWallShapeBodyBeforeExtrapolation() const { return strips.empty() ? nullptr : strips.front().drawn.Get(); }
  ZELMathPlane GetWallShapePlane() const { return strips.empty() ? ZELMathPlane() : strips.back().plane; }
  ZELMathPlane GetFirstWallShapePlane() const { return strips.empty() ? ZELMathPlane() : strips.front().plane; }

  // The lines of the foot, limit 1, the height and limit 2 in the wall's plane.
  ZELListPtrZELBody GetListOfBodyForWallShape() const { return strips.empty() ? ZELListPtrZELBody() : strips.back().GetLimitLines(); }
  ZELListPtrZELBody GetListOfBodyForFirstWallShape() const { return strips.empty() ? ZELListPtrZELBody() : strips.front().GetLimitLines(); }

  const std::vector<EdgeStrip>& GetStrips() const { return strips; }           // along a profile's way

  // Where the profile meets the first edge, the ends of a chain of edges, and where a drawn wall and the part would meet without bend.
  HRESULT GetProfilePosition(ZELMathPoint&);
  void GetProfileBasedExtremityPoints(ZELMathPoint& first, ZELMathPoint& last);
  void GetMinSupportIntersection(ZELMathPoint& first, ZELMathPoint& last) const;

private:
  // An element at which a wall ends, or the plane that stands for it.
  struct Limit
  {
    ZELJovWorkingBody own;
    ZELBody_var body;
    double offset = 0;
    bool isChosen = false, names = false;
    int skin = 0;                                          // that meets the limit: 0 the inner one, 1 the outer one
  };

  // An edge of the shape on a skin of the part: where the part is cut, and which side of the edge stays.
  struct Cut
  {
    ZELCell* edge;
    int side;
    ZELShell_var skin;
  };

  // The inputs.
  HRESULT CheckInputs();
  HRESULT CheckEdges();
  HRESULT CheckOnKnowledgeParameters();
  HRESULT CheckLengths(const ZELJovNewWallOnEdgeDataMembers&);
  HRESULT CheckPlaneSupport() const;
  HRESULT CheckTouchingSheet(const EdgeStrip&);

  static ZELBody_var BodyOf(const ZELBody_var& whole, int domain);             // a new one

  // The folded shape.
  HRESULT BuildFoldedShape(bool onlyOutline);
  HRESULT FindStrips();
  void FindReaches();
  HRESULT DrawWall(EdgeStrip&, bool onlyOutline);          // between its limits, or as it is sketched
  HRESULT SetLimits(const EdgeStrip&, const ZELBody_var& wallPlane, const ZELBody_var& footPlane, Limit (&)[3], ZELJovNewWallOnEdgeOperator&);
  HRESULT SetSketch(ZELJovNewWallOnEdgeOperator&);
  HRESULT GetHeightLimit(const EdgeStrip&, const ZELBody_var& wallPlane, const ZELBody_var& footPlane, Limit&);
  HRESULT GetWidthLimit(const EdgeStrip&, short side, Limit&);
  HRESULT GetLimit(const ZELISpecObject_var& element, const EdgeStrip&, bool isHeight, const ZELBody_var& wallPlane,
                   const ZELBody_var& footPlane, Limit&);
  unsigned char IsItNecessaryToTranslateTheShape(const EdgeStrip&, ZELMathTransformation&) const;
  void SetPlace(const EdgeStrip&, ZELJovNewWallOnEdgeOperator&) const;
  HRESULT CheckWidth(const ZELJovNewWallOnEdgeDataMembers&, const Limit& width1, const Limit& width2) const;
  HRESULT CheckSideOfFoot(const EdgeStrip&, const ZELMathPoint& foot) const;
  HRESULT DrawSweptWalls(bool onlyOutline);
  HRESULT RelimitWalls();
  HRESULT RelimitSweptWalls();
  HRESULT Relimit(const ZELBody_var& all, const ZELListPtrZELFace& starts, ZELBody_var& ofWalls, ZELBody_var& ofExtensions);
  HRESULT ReportOverlaps(const ZELListValZELUnicodeString&);
  HRESULT CheckBendEnds() const;
  HRESULT FindCorners();
  HRESULT JoinWalls();                                     // by their bends, or as they are
  HRESULT SeparateWalls();                                 // to stand in features of their own
  HRESULT AddBend(EdgeStrip&, ZELJovWorkingBody& piece);
  ZELBody_var CreateSupportOfBend(const EdgeStrip&, const BendEnds&) const;
  HRESULT FailOnBend(const ZELSmCylindricalFilletOperator&, const EdgeStrip&) const;
  HRESULT JoinPieces(const std::vector<ZELJovWorkingBody>& pieces);
  HRESULT LayOnPart();

  // The flat one.
  HRESULT BuildFlatShape();
  HRESULT LayFaces(const ZELBody_var& folded, ZELJovWorkingBody& faces, ZELJovWorkingBody& flat);
  HRESULT LayWires(const ZELBody_var& folded, ZELJovWorkingBody& wires, ZELJovWorkingBody& flat);
  ZELBody_var GetFoldedPart() const;                       // before the feature
  void WarnOfNeighbours(const ZELBody_var& folded);

  // The sheet.
  HRESULT BuildSheet();
  HRESULT FindCuts();
  HRESULT ThickenAlone();
  HRESULT JoinToPart();
  void NameNewEnds();

  ZELUnicodeString extensionId;
  bool isFlat = false, isExploding = false, isMultiEdge = false;
  ZELISpecObject_var input, output, shapeHolder;           // of the state that is built
  std::unique_ptr<ZELJovNewWallOnEdgeDataMembers> data;
  std::unique_ptr<ZELJovNewWallOnEdgeGlobalDataMembers> globalData;
  ZELIMfSynchroFailureReportMng_var failureReports;

  std::vector<EdgeStrip> strips;
  ZELJovWorkingBody walls, outline, shape, result;         // the last two are handed to the part
  std::unique_ptr<ZELHVTJournalList> shapeJournal, resultJournal;
  std::vector<Cut> cuts;
  bool keepsClear = false;                                 // walls that are wider than their bends lose what lies beside these
  bool hasInnerCorner = false;                             // where walls were cut to each other
  int closedHoles = 0;                                     // of the walls, by their bends
  bool isLengthened = false;                               // faces of the part and of the shape in one plane become one

  std::unique_ptr<SweptWalls> swept;                       // when a profile draws the walls
  ZELJovWorkingBody closedSketch;
  std::array<ZELMathPoint, 2> supportIntersection;
};
