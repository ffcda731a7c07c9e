#pragma once

// Levels of the sheet-metal software from which on walls on edges are built in another way. A wall that was first built before keeps its size.
enum WallLevel : short
{
  kCountsThicknessInLength = 98,                           // of a leaning wall that is measured along it from its outer corner
  kTurnsPlaneAngle = 267                                   // a plane below the part has its angle to the lower skin
};
