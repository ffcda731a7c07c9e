#pragma once
#include "ZELJovDNewWallOnEdge/corners/EdgeWall.h"
#include "foundation/src/OperatorRecord.h"

// Parts the walls of one feature where they meet. The body to relimit has one domain for each wall: one planar face whose normal points
// into the sheet. The journal says on which edge it stands: its face comes from a side face of the part at this edge. Each
// is cut at right angles to its face, and its sides keep their names.
//
// A domain that comes from the edge itself lengthens the part below a wall. Where two of these overlap they are mitred. They stand behind
// the walls in the result.
//
// With relimiting faces a domain is a run of faces, as a profile makes it. The first faces of all runs are parted from each other, then
// the second ones, and so on.
class ZEL_EXPORT ZELJovNewWallOnEdgeRelimitOperator : public RecordedOperator<ZELJovNewWallOnEdgeRelimitOperator>
{
public:
  // Why a run failed. Its status holds the reason in words.
  enum FailureCause
  {
    None,
    Generic,
    WallNotUnderstood,                                     // no edge below it, or several faces
    WallTooShort                                           // nothing is left of it behind the gap
  };

  ZELJovNewWallOnEdgeRelimitOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELBody_var bodyToRelimit);
  ~ZELJovNewWallOnEdgeRelimitOperator() override;

  void SetWallShapeJournal(ZELIn<ZELHVTJournalList> journal) { wallShapeJournal = journal; }
  void SetResultInBody(ZELBody_var part) { resultInBody = part; }
  void SetThicknessAndGap(const double& ofSheet, const double& betweenWalls) { thickness = ofSheet, gap = betweenWalls; }
  void SetNeighbourBodies(const ZELListPtrZELBody& edges) { neighbourBodies = edges; }               // one edge each
  void SetRelimitingFaces(const ZELListPtrZELFace& starts, unsigned char use) { relimitingFaces = starts, useRelimitingFaces = use; }

  // First the walls, then what lengthens the part; either may be null.
  void GetRelimitedBodies(ZELBody_var& first, ZELBody_var& second) const { first = firstRelimitedBody, second = secondRelimitedBody; }
  void GetRelimitCells(ZELListPtrZELCell& vertices) const { vertices = relimitCells; }               // where lengthenings only touch
  void GetWarningMessages(ZELListValZELUnicodeString& warnings) const { warnings = warningMessages; }

  // 1 when walls were cut in a corner that goes inwards; for each wall of a run and the next one: whether they were.
  void GetSpecialCaseFlag(unsigned char& flag) const { flag = specialCaseFlag; }
  void GetSpecialCaseList(ZELRawCollint& flags) const { flags = specialCaseList; }

  FailureCause GetFailureCause() const { return failureCause; }
  HRESULT GetRunStatus() const { return runStatus; }       // of the first run that failed, else of the last

  void RequireDefinitionOfInputAndOutputObjects() override;
  void Dump(ZELHVTOutput&) override;

  static constexpr short recordedVersion = 1;
  template <class Record> void Exchange(Record&);

protected:
  int RunOperator() override;

private:
  HRESULT Relimit();
  HRESULT SortDomainsByOrigin();

  // Runs of faces.
  HRESULT ComputeFaceChains();
  HRESULT GetFaceChain(const ZELListPtrZELCell& wallFaces, ZELIn<ZELFace> start, ZELListPtrZELFace& chain) const;
  HRESULT RelimitFaceChains(ZELBody_var& result);
  HRESULT CreateDomainsFromFaces(const ZELListPtrZELFace& faces, ZELListPtrZELDomain& domains);

  // Both read the domains and put the cut ones into their places.
  HRESULT RelimitWallsPairwise(ZELListPtrZELDomain& walls, ZELBody_var& result);
  HRESULT RelimitEdgeWallsPairwise(ZELListPtrZELDomain& walls, ZELBody_var& result);

  HRESULT Describe(const ZELListPtrZELDomain&, std::vector<EdgeWall>&);
  int FindBaseEdge(ZELIn<ZELFace>) const;                  // its position among the neighbour bodies, 0 for none

  // They cut walls that come nearer to each other than the gap, and tell whether it was in a corner that goes inwards.
  HRESULT RelimitPair(EdgeWall& first, EdgeWall& second, bool& isInner);
  HRESULT RelimitCorner(EdgeWall& first, EdgeWall& second, const WallCorner&, bool& isInner);
  HRESULT EndAtWall(EdgeWall& ending, const EdgeWall& through);
  HRESULT RelimitFlatPair(EdgeWall& first, EdgeWall& second);
  HRESULT CutWall(EdgeWall& wall, const WallSide&, const EdgeWall& other);

  HRESULT Fail(FailureCause, int edge = 0, int otherEdge = 0);
  ZELBody_var CreateBody(const ZELListPtrZELDomain&) const;

  ZELBody_var bodyToRelimit, resultInBody;
  ZELListPtrZELBody neighbourBodies;
  ZELHVTJournalList* wallShapeJournal = nullptr;
  std::unique_ptr<ZELHVTJournalList> ownWallShapeJournal;  // from a record
  double thickness = 0, gap = 0;
  unsigned char useRelimitingFaces = 0;
  ZELListPtrZELFace relimitingFaces;

  std::unique_ptr<ZELHVTJournalList> workJournal;
  std::vector<ZELJovWorkingBody> workingBodies;
  ZELListPtrZELDomain firstDomains, secondDomains;
  std::vector<ZELListPtrZELFace> faceChains;
  int currentPass = 0;

  ZELBody_var firstRelimitedBody, secondRelimitedBody;
  ZELListPtrZELCell relimitCells;
  ZELListValZELUnicodeString warningMessages;
  unsigned char specialCaseFlag = 0;
  ZELRawCollint specialCaseList;
  FailureCause failureCause = None;
  HRESULT runStatus = S_OK;
};

// The caller's.
ZEL_EXPORT ZELJovNewWallOnEdgeRelimitOperator* ZELJovCreateNewWallOnEdgeRelimitOperator(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                                                        ZELBody_var bodyToRelimit);
