#pragma once
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdgeBuildTools.h"
#include "geometry/ZELHVTJournal.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include <array>
#include <optional>
#include <source_location>

class ZELJovNewWallOnEdgeOperator;

// Builds a wall on edges, folded or flat: one object for one build.
//
// Folded, a wall is drawn for each edge, neighbouring walls are cut to each other, each gets its bend, and all together are one shape
// that is thickened and joined to the part in one step. Flat, the folded shape is laid into the pattern and joined there.
class ZEL_EXPORT ZELJovNewWallOnEdge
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

  // Of one edge, from 1: its wall, when a profile draws no more than that, and the strip by which it lengthens the part, or null.
  ZELBody_var GetWallOfEdge(int edge) const { return strips[edge - 1].parts.empty() ? strips[edge - 1].wall.Get() : nullptr; }
  const ZELBody_var& GetExtensionOfEdge(int edge) const { return strips[edge - 1].extension.Get(); }

  // Where its bend ends because it meets that of a neighbour.
  std::vector<ZELMathPoint> GetCornersOfEdge(int edge) const;

  // Where the profile meets the first edge, the ends of a chain of edges, and where a drawn wall and the part would meet without bend.
  HRESULT GetProfilePosition(ZELMathPoint&);
  void GetProfileBasedExtremityPoints(ZELMathPoint& first, ZELMathPoint& last);
  void GetMinSupportIntersection(ZELMathPoint& first, ZELMathPoint& last) const;

private:
  // One edge on its way from the part to the finished shape.
  struct EdgeStrip
  {
    int number = 0;                                        // from 1
    ZELISpecObject_var reference;
    ZELBody_var edge;
    ZELFace_var support, side;                             // the skin on which the bend lies, and the narrow face beside the edge

    // How the part is lengthened, up to the sharp corner of the outer skins, and how much further than its edge the wall goes then at its
    // limits, to meet its neighbours at the corner of the larger part.
    unsigned char isLengthened = 0, isOpposite = 0;
    int basis = 0;
    double length = 0;
    ZELMathDirection direction;
    std::array<double, 2> reach = {0, 0};

    ZELMathPlane plane;                                    // in which the wall is drawn
    double radius = 0;                                     // of the bend, outside
    bool isRisen = true;                                   // the wall stands on the picked skin, the bend lies on the other one
    std::vector<ZELJovWorkingBody> limitLines;
    ZELJovWorkingBody drawn;                               // the wall before it is cut to its neighbours

    ZELJovWorkingBody wall, extension;                     // the wall's outer skin; the strip that lengthens the part, if there is one

    // What a profile draws beyond the first wall, from there on; and whether a neighbour stands where the edge starts and ends.
    std::vector<ZELJovWorkingBody> parts;
    std::array<bool, 2> hasNeighbour = {};

    ZELListPtrZELCell extensionFaces;                      // of the strip, beside the bend

    // Where the bend meets that of a neighbour, at the end to which the bend's axis points and at the other one.
    std::array<std::optional<ZELMathPoint>, 2> corners;
    std::array<std::optional<ZELMathPoint>, 2> stops;      // the same at bends of earlier features; a relief goes before it

    ZELListPtrZELBody GetLimitLines() const;
  };

  // A profile that is swept along the edges.
  struct SweptProfile
  {
    ZELISpecObject_var element;
    ZELBody_var drawn, swept;                              // its lines and arcs; the lines between which bends are made
    ZELJovWorkingBody sharp;
    ZELMathPoint contact;                                  // where it stands on the first edge
    ZELListPtrZELEdge lines;                               // as drawn, from there on
    std::vector<std::optional<double>> arcs;               // the radius drawn before each swept line
    bool rises = true, isInnerSkin = false;                // from the picked skin; with the sheet outside the first bend

    ZELEdge_var firstLine;                                 // of those that are swept
    double out = 0, up = 1;                                // its direction, seen along the edge
  };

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
  HRESULT CheckTouchingSheet(const EdgeStrip&);
  HRESULT AddSickFeature(const ZELListValZELISpecObject_var& withoutBody);
  HRESULT Fail(const char* key, const std::vector<double>& values = {}, std::source_location = std::source_location::current()) const;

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
  HRESULT RelimitWalls();
  HRESULT Relimit(const ZELBody_var& all, const ZELListPtrZELFace& starts, ZELBody_var& ofWalls, ZELBody_var& ofExtensions);
  HRESULT ReportOverlaps(const ZELListValZELUnicodeString&);
  HRESULT CheckBendEnds() const;
  HRESULT FindCorners();
  void FindEarlierBends(EdgeStrip&) const;
  HRESULT JoinWalls();                                     // by their bends, or as they are
  HRESULT SeparateWalls();                                 // to stand in features of their own
  HRESULT AddBend(EdgeStrip&, ZELJovWorkingBody& piece);
  HRESULT JoinPieces(const std::vector<ZELJovWorkingBody>& pieces);
  HRESULT LayOnPart();

  // Walls swept by a profile.
  HRESULT DrawSweptWalls(bool onlyOutline);
  HRESULT ReadProfile();
  HRESULT SortStrips();
  void KeepEnds();
  bool HasTangentArcs() const;
  HRESULT SharpenProfile();
  HRESULT FindFirstLine();
  HRESULT LengthenFirstLine(bool fromStart);
  HRESULT SweepAlong(EdgeStrip&, bool onlyOutline);
  bool IsMitred() const;
  std::optional<ZELMathDirection> FindNeighbour(const EdgeStrip&, const ZELMathPoint& end) const;
  double GetOverlap(const EdgeStrip&, const ZELMathPoint& end, const ZELMathDirection& outwards) const;
  ZELPlane_var GetMitre(const EdgeStrip&, const ZELMathPoint& end, const ZELMathDirection& outwards) const;
  HRESULT CheckArcs(const EdgeStrip&) const;
  ZELListValZELUnicodeString FindOverlaps() const;
  HRESULT TurnToSheet(EdgeStrip&, ZELHVTJournalList&);
  HRESULT RelimitSweptWalls();
  HRESULT AddCorners(EdgeStrip&, ZELJovWorkingBody& piece);
  HRESULT RoundCorner(const EdgeStrip&, const ZELBody_var& before, const ZELBody_var& next, std::optional<double> arc, const ZELTopData&,
                      ZELJovWorkingBody& corner);
  HRESULT JoinFaces(const ZELListPtrZELCell& faces, const std::vector<ZELJovWorkingBody>& made, std::unique_ptr<ZELHVTJournalList>,
                    ZELJovWorkingBody& piece);
  HRESULT FailOnProfile(const char* key, const std::vector<double>& values = {}) const;

  // The flat one.
  HRESULT BuildFlatShape();
  HRESULT LayFaces(const ZELBody_var& folded, ZELJovWorkingBody& faces, ZELJovWorkingBody& flat);
  HRESULT LayWires(const ZELBody_var& folded, ZELJovWorkingBody& wires, ZELJovWorkingBody& flat);
  ZELBody_var GetFoldedPart() const;                       // before the feature
  void WarnOfCover();

  // The sheet.
  HRESULT BuildSheet();
  HRESULT FindCuts();
  HRESULT ThickenAlone();
  HRESULT JoinToPart();
  void WarnOfCollisions(const std::vector<ZELMathPoint>& places);

  ZELIJovNewWallOnEdge_var feature;
  ZELISpecObject_var specification;
  ZELUnicodeString extensionId;
  bool isFlat = false, isPreview = false, isExploding = false, isMultiEdge = false;
  ZELSoftwareConfiguration_var configuration;
  ZELGeoFactory_var factory;
  double thickness = 0, resolution = 0;
  ZELISpecObject_var input, output, shapeHolder;           // of the state that is built
  ZELBody_var part;
  std::unique_ptr<ZELJovNewWallOnEdgeBuildTools> tools;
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

  SweptProfile profile;
  ZELWire_var profileWire;
  std::array<ZELMathPoint, 2> profileEnds, supportIntersection;
};
