#pragma once

// The features of the small library ZELTestBlocks: blocks that stand on a sketch or on a face of the part. Flat, everything lies
// 1000 lower.
inline constexpr char kTestBlocks[] = R"(
startup TestBlock : SHM_NewRoot
  Profile  link in own                                     # a sketch, or a face of the part
  Length   double in                                       # on a face: the size along its first direction, in its middle
  Width    double in
  Height   double in                                       # outwards; a cut goes inwards
  Joint    integer in                                      # how the block comes to the part
  Builds   integer neutral                                 # how often the block was built

startup TestRow : SHM_NewGenerative                        # generates blocks
  Builds   integer neutral

startup TestBlock_ExtFD : SHM_ExtensionFD
startup TestBlock_ExtFP : SHM_ExtensionFP
startup TestRow_ExtFD : SHM_ExtensionFD
startup TestRow_ExtFP : SHM_ExtensionFP
)";

// Merged: its faces become one with those that they continue, in both views or only flat.
enum class TestJoint { Apart, Joined, Cut, Merged, MergedFlat };
