#pragma once
#include <BRepTools_History.hxx>
#include <TopTools_ListOfShape.hxx>
#include <gp_Pnt.hxx>
#include <vector>

// Splits shapes where they meet, so that they have in common the cells in which they touch. The cells of one shape are not compared with
// each other. The answer tells what became of all cells: those of different shapes that lie on each other have one image.
//
// Sheets that are cut and joined mostly touch each other along flat faces and whole edges. This is worked out here with a few sums; what is
// not as simple, or not clear, is left to the kernel's general algorithm, which takes ten times as long.
Handle(BRepTools_History) IntersectShapes(const TopTools_ListOfShape& shapes, double resolution);

// The points where edges come to the faces of a sheet and leave them.
std::vector<gp_Pnt> FindContacts(const TopTools_ListOfShape& edges, const TopTools_ListOfShape& faces, double resolution);
