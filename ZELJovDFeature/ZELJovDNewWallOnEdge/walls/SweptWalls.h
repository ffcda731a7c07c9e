#pragma once
#include "ZELJovDNewWallOnEdge/edges/EdgeStrip.h"
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"
#include "geometry/ZELHVTJournal.h"

// The walls that a profile draws when it is swept along a chain of edges. Each straight part is a wall, each corner and each arc a bend.
class SweptWalls : WallInputs
{
public:
  SweptWalls(const WallInputs& inputs, std::vector<EdgeStrip>& edges, ZELHVTJournalList& journal) :
    WallInputs(inputs), strips(edges), shapeJournal(journal) {}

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
  struct Profile
  {
    ZELISpecObject_var element;
    ZELBody_var drawn, swept;                              // its lines and arcs; the lines between which bends are made
    ZELJovWorkingBody sharp;
    ZELJovNewWallOnEdgeBuildTools::ProfileFoot foot;       // where it stands on the first edge
    ZELMathVector toEdge;                                  // moves it to where the edge has gone since it was drawn, and keeps its angles
    ZELMathPoint start;                                    // the end of that edge at which the chain begins
    ZELListPtrZELEdge lines;                               // as drawn, from there on
    std::vector<std::optional<double>> arcs;               // the radius drawn before each swept line
    bool rises = true, isInnerSkin = false;                // from the picked skin; with the sheet outside the first bend

    ZELEdge_var firstLine;                                 // of those that are swept
    double out = 0, up = 1;                                // its direction, seen along the edge
  };

  // How far a strip's sheet goes, from the first end of its edge on, and the planes in which it ends there.
  struct Span
  {
    double from, to;
    ZELPlane_var mitres[2];
  };

  HRESULT FailOnProfile(const char* key, const std::vector<double>& values = {}) const { return FailOn(profile.element, key, values); }

  // The profile.
  HRESULT ReadProfile();
  HRESULT FindChain();
  void FindWay(const ZELListPtrZELCell& chain);
  HRESULT FindSide();
  bool HasTangentArcs() const;
  HRESULT SharpenProfile();
  HRESULT FindFirstLine();
  HRESULT RedrawFirstLine(const ZELMathPoint& begin, const ZELMathPoint& end);
  double GetMissingLength() const;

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
  Profile profile;
};
