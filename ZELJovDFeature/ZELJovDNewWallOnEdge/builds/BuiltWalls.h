#pragma once
#include "ZELJovDNewWallOnEdge/edges/EdgeStrip.h"
#include "geometry/ZELHVTJournal.h"

// What a build makes of the walls before they become a sheet.
struct BuiltWalls
{
  BuiltWalls() = default;
  explicit BuiltWalls(const ZELSoftwareConfiguration_var& configuration) : shapeJournal(std::make_unique<ZELHVTJournalList>(configuration)) {}
  virtual ~BuiltWalls() = default;

  ZELJovWorkingBody shape;                                 // the skin of all walls with their bends, and the lines that cut the part
  std::unique_ptr<ZELHVTJournalList> shapeJournal;         // both are handed to the part
  bool isLengthened = false;                               // faces of the part and of the shape in one plane become one

  // Of the folded walls alone.
  std::vector<EdgeStrip> strips;
  ZELJovWorkingBody walls, outline;                        // cut to each other; the outline of the last one
  std::array<ZELMathPoint, 2> supportIntersection;
  int closedHoles = 0;                                     // of the walls, by their bends
};
