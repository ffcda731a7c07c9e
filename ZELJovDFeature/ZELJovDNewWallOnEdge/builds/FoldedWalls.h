#pragma once
#include "ZELJovDNewWallOnEdge/builds/BuiltWalls.h"
#include "ZELJovDNewWallOnEdge/walls/DrawnWalls.h"
#include "ZELJovDNewWallOnEdge/walls/SweptWalls.h"

// The folded shape: a wall is drawn for each edge, neighbouring walls are cut to each other, and each gets its bend.
class FoldedWalls : WallInputs, public BuiltWalls
{
public:
  // To keep clear of the part, walls lose everything beside their bends.
  FoldedWalls(const WallInputs& inputs, bool keepClear) : WallInputs(inputs), BuiltWalls(inputs.configuration), keepsClear(keepClear) {}

  HRESULT Build(bool onlyOutline);                         // of the first wall

private:
  HRESULT FindStrips();
  void FindReaches();
  HRESULT DrawWalls(bool onlyOutline);                     // between their limits, or as they are sketched
  HRESULT DrawSweptWalls(bool onlyOutline);

  HRESULT RelimitWalls();
  HRESULT RelimitSweptWalls();
  HRESULT Relimit(const ZELBody_var& all, const ZELListPtrZELFace& starts, ZELBody_var& ofWalls, ZELBody_var& ofExtensions);

  HRESULT CheckTouchingSheet(const EdgeStrip&) const;
  HRESULT JoinWalls();                                     // by their bends, or as they are
  HRESULT CheckBendEnds() const;
  HRESULT JoinPieces(const std::vector<ZELJovWorkingBody>& pieces);
  HRESULT LayOnPart();

  std::unique_ptr<DrawnWalls> drawn;                       // one of both; it owns what the journal names
  std::unique_ptr<SweptWalls> swept;
  bool keepsClear;
  bool hasInnerCorner = false;                             // where walls were cut to each other
};
