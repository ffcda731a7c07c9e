#pragma once
#include "ZELJovDNewWallOnEdge/builds/BuiltWalls.h"
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"

// The sheet of a wall on edges, the same in both states: its shape is thickened and becomes one with the part.
class WallSheet : WallInputs
{
public:
  WallSheet(const WallInputs& inputs, BuiltWalls& walls, const ZELISpecObject_var& partBefore, bool inFlatPattern) :
    WallInputs(inputs), built(walls), input(partBefore), isFlat(inFlatPattern) {}

  HRESULT Build();

  ZELJovWorkingBody result;                                // the part with the walls; it is handed on, with the journal
  std::unique_ptr<ZELHVTJournalList> journal = std::make_unique<ZELHVTJournalList>(configuration);

private:
  // An edge of the shape on a skin of the part: where the part is cut, and which side of the edge stays.
  struct Cut
  {
    ZELCell* edge;
    int side;
    ZELShell_var skin;
  };

  HRESULT ThickenAlone();
  HRESULT JoinToPart();
  HRESULT FindCuts();
  void NameNewEnds();

  BuiltWalls& built;
  ZELISpecObject_var input;
  bool isFlat;
  std::vector<Cut> cuts;
};
