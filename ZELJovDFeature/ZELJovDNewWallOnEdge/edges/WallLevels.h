#pragma once

// Levels of the sheet-metal software from which on walls on edges are built in another way. A wall that was first built before keeps its size.
enum WallLevel : short
{
  kCountsThicknessInLength = 98,                           // of a leaning wall that is measured along it from its outer corner
  kCutsChosenSkin = 100,                                   // a limit meets the skin that the designer chose, on whatever side the sheet lies
  kTurnsPlaneAngle = 267,                                  // a plane below the part has its angle to the lower skin
  kCutsChosenSkinOfWallsBelow = 291                        // also of a wall that goes down from the part
};
