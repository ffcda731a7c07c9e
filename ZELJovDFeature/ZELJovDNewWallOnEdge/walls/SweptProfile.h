#pragma once
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"
#include "geometry/ZELHVTJournal.h"

// The profile that a designer draws for swept walls: where it stands, how it runs, and what of it is swept.
class SweptProfile : WallInputs
{
public:
  SweptProfile(const WallInputs& inputs, ZELHVTJournalList& journal) : WallInputs(inputs), shapeJournal(journal) {}

  HRESULT Read();
  HRESULT Refuse(const char* key, const std::vector<double>& values = {}, std::source_location place = std::source_location::current()) const
  {
    return FailOn(element, key, values, place);
  }

  ZELJovNewWallOnEdgeBuildTools::ProfileChain chain;       // the edges along which it is swept
  ZELMathVector toEdge;                                    // moves it to where the edge has gone since it was drawn, and keeps its angles
  ZELListPtrZELEdge lines;                                 // as drawn, from the edge on
  bool rises = true, isInnerSkin = false;                  // from the picked skin; with the sheet outside the first bend

  ZELBody_var swept;                                       // the lines between which bends are made
  std::vector<std::optional<double>> arcs;                 // the radius drawn before each of them
  ZELEdge_var firstLine;
  double out = 0, up = 1;                                  // its direction, seen along the edge

private:
  const ZELJovNewWallOnEdgeDataMembers& GetFirstEdge() const;
  void FindSide();
  bool HasTangentArcs() const;
  HRESULT Sharpen();
  HRESULT FindFirstLine();
  HRESULT RedrawFirstLine(const ZELMathPoint& begin, const ZELMathPoint& end);
  double GetMissingLength() const;

  ZELHVTJournalList& shapeJournal;
  ZELISpecObject_var element;
  ZELBody_var drawn;                                       // its lines and arcs
  ZELJovWorkingBody sharp;
};
