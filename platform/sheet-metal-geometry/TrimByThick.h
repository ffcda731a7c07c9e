#pragma once
#include "geometry/Thicken.h"
#include "geometry/ZELTopOperator.h"
#include "sheet-metal-geometry/LocalBoolean.h"
#include <span>

// Joins a shape to the sheet on whose skin it lies: the sheet loses what the shape takes the place of, the shape is thickened, and
// both become one. The part's other sheets are taken over as they are.
//
// `Run` answers non-zero for success.
class ZEL_EXPORT ZELSmTrimByThick : public ZELTopOperator
{
public:
  // The skins are a side of the part's sheets, a shell each. The shape is thickened towards orientation x its oriented normal.
  ZELSmTrimByThick(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> part, ZELIn<ZELBody> shape, short orientation,
                   ZELIn<ZELBody> skins, double thickness);

  // An edge that cuts a shell, null for the one on which it lies. Where it bounds the shape, what that covers is cut away. Of any other
  // edge this side stays: 1 is left of the edge as it runs itself.
  void SetSideForSplittingEdge(ZELIn<ZELCell> edge, ZELIn<ZELShell>, short side, int = 0);

  // 3: faces of one skin on one surface that meet where the shape lies on the sheet become one.
  void SetSimplifyAroundBorderLyingOn(short mode) { simplifies = mode != 0; }
  void SetReportTransformation(bool report) { reportsMaps = report; }
  void NoShapeTransfoDettachement() {}

  int Run() override;

  // Walls that cover each other in the flat pattern cannot be cut from one sheet: the result is too small. The cells are
  // the skin faces there, of the sheets and of the shape.
  struct Overlap
  {
    ZELListPtrZELCell faces;
    double area;                                           // on this skin
  };

  // Sheets that run into each other when folded cannot be bent. Those that only lie on each other can, but become one solid there. In the flat
  // pattern they may touch where a cut has to part them. The cells are the skin faces there, of one and of the other. Where the shape cuts off a
  // piece of a sheet, there is only the face of that; where the shape runs into itself there is none.
  struct Collision
  {
    enum Kind
    {
      RunsIn,
      LiesOn,
      RunsIntoItself,
      LacksCut,
      CutsOff
    };

    ZELMathPoint place;
    ZELListPtrZELCell faces;
    Kind kind = RunsIn;
  };

  // Less than this is left over by rounded angles and lengths, and no designer sees it.
  static constexpr double kLeastArea = 0.1;

  // What the designer should know of the last run.
  struct Findings
  {
    std::vector<Overlap> overlaps;
    std::vector<Collision> collisions;
    int closedHoles = 0;                                   // that lay wholly or partly in what the shape took the place of
    std::vector<ZELMathPoint> lostCorners;                 // of the pieces whose place it took
  };
  const Findings& GetFindings() const { return findings; }

protected:
  int RunOperator() override;

private:
  struct Cut
  {
    ZELCell* edge;
    ZELShell* shell;
    int keepSide;
  };
  struct Sheet;
  struct Joined
  {
    TopoDS_Shape solids;
    TopTools_ListOfShape faces;                            // where something may have changed
  };

  struct Trimmed;

  std::unique_ptr<Trimmed> Trim(double usedTolerance);
  void Finish(Trimmed&);
  ZELShell* ShellUnder(const ZELCell& edge) const;
  std::vector<Sheet> FindSheets() const;
  ThickSkin ThickenShape(HistoryRecorder&) const;
  TopoDS_Shape FindCovered(const Sheet&, const ZELMathBox& place, RelievedFaces&, HistoryRecorder&);
  void CutOut(Sheet&, const ZELMathBox& place, RelievedFaces&, HistoryRecorder&) const;
  Joined Join(const std::vector<Sheet>&, const ThickSkin&, RelievedFaces&, HistoryRecorder&);
  ZELListPtrZELCell FindSkinsAt(const std::vector<Sheet>&, const LocalBoolean::BorderPiece&) const;
  void FindOverlaps(const std::vector<Sheet>&, const LocalBoolean& join);
  void FindCollisions(std::span<const Sheet>, std::span<const Sheet> others, const LocalBoolean& join);
  void FindMissingCuts(std::span<const Sheet>, std::span<const Sheet> others, const LocalBoolean& join);
  void FindCutOffs(const std::vector<Sheet>&, const TopoDS_Shape& thick, const TopoDS_Shape& solids, const TopTools_ListOfShape& scraps);
  ZELCell* FindNearestSkin(std::span<const Sheet>, const gp_Pnt&) const;
  LocalBorder Simplify(LocalBorder joined, const TopTools_ListOfShape& seams, HistoryRecorder&) const;
  void NameSkins();

  ZELBody_var part, shape, skins;
  double thickness, tolerance = 0;
  int orientation;
  std::vector<Cut> cuts;
  bool simplifies = false, reportsMaps = false;
  Findings findings;
};

// Null when a body is missing. Edges and shells are given to the operator; the distances tell how thick the sheet is.
ZEL_EXPORT ZELSmTrimByThick* ZELSmCreateTrimByThick(ZELIn<ZELBody> part, const ZELTopData&, ZELIn<ZELBody> shape, short orientation,
                                                    ZELIn<ZELBody> skins, const ZELRawCollint& sides, const ZELListPtrZELShell& shells,
                                                    double first, double second, bool = false);
