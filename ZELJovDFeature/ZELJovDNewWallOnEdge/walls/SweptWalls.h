#pragma once
#include "ZELJovDNewWallOnEdge/edges/EdgeStrip.h"
#include "ZELJovDNewWallOnEdge/walls/SweptProfile.h"

// The walls that a profile draws when it is swept along a chain of edges. Each straight part is a wall, each corner and each arc a bend.
class SweptWalls : WallInputs
{
public:
  SweptWalls(const WallInputs& inputs, std::vector<EdgeStrip>& edges, ZELHVTJournalList& journal) :
    WallInputs(inputs), strips(edges), shapeJournal(journal), profile(inputs, journal) {}

  // Reads the profile, and puts the strips into the order and the sense in which it runs along them.
  HRESULT Place();

  HRESULT DrawOutline(ZELJovWorkingBody&);                 // where the sweep begins
  HRESULT Sweep();                                         // each strip gets its skin, and the parts of this from the edge on

  // Without bends a profile of several lines or arcs keeps its corners, and its sheets end in the planes between neighbouring edges.
  bool IsMitred() const { return !feature->IsWithBend() && strips.size() > 1 && profile.lines.Size() > 1; }
  ZELListValZELUnicodeString FindOverlaps() const;         // warnings

  HRESULT CheckSheetAtBend(const EdgeStrip&) const;        // fails where the bend would begin behind the edge

  // Adds to the first wall and its bend what the profile draws beyond them.
  HRESULT AddCorners(const EdgeStrip&, ZELJovWorkingBody& piece);

private:
  // How far a strip's sheet goes, from the first end of its edge on, and the planes in which it ends there.
  struct Span
  {
    double from, to;
    ZELPlane_var mitres[2];
  };

  void FindWay();                                          // along each strip

  // The sweep.
  bool IsShortened() const;
  std::optional<ZELMathDirection> FindNeighbour(const EdgeStrip&, int end) const;
  double GetOverlap(const EdgeStrip&, int end, const ZELMathDirection& onwards) const;
  ZELPlane_var GetMitre(const EdgeStrip&, int end, const ZELMathDirection& onwards) const;
  HRESULT FindSpan(const EdgeStrip&, Span&) const;
  HRESULT CopyProfile(EdgeStrip&, ZELHVTJournalList&, ZELJovWorkingBody& copy, ZELMathPoint& place);
  HRESULT SweepAlong(EdgeStrip&, ZELJovWorkingBody* outline);
  ZELCell* FindFirstFace(const ZELBody_var& skin, ZELHVTJournalList&) const;
  HRESULT TurnToSheet(EdgeStrip&, ZELHVTJournalList&) const;
  HRESULT Divide(EdgeStrip&, ZELHVTJournalList&) const;
  HRESULT CheckArcs(const EdgeStrip&) const;

  // The corners.
  HRESULT RoundCorner(const EdgeStrip&, const ZELBody_var& before, const ZELBody_var& next, std::optional<double> arc, const ZELTopData&,
                      ZELJovWorkingBody& corner) const;
  HRESULT JoinFaces(const EdgeStrip&, const ZELListPtrZELCell& faces, const std::vector<ZELJovWorkingBody>& made,
                    std::unique_ptr<ZELHVTJournalList>, ZELJovWorkingBody& piece) const;

  std::vector<EdgeStrip>& strips;
  ZELHVTJournalList& shapeJournal;
  SweptProfile profile;
};
