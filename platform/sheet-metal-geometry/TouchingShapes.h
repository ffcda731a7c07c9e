#pragma once
#include <TopTools_DataMapOfShapeListOfShape.hxx>
#include <TopTools_ListOfShape.hxx>
#include <optional>

// Sheets that are cut and joined mostly touch each other: corners lie on corners and edges, edges on edges and in planes. Their common
// pieces are then found with a few sums, where the kernel's general algorithm tries everything.
//
// What becomes of the cells that change, as that algorithm would tell: cells of different shapes that lie on each other have one image.
// Nothing when shapes cross each other, touch nearly, or meet in surfaces that are not looked into: the kernel has to do it.
std::optional<TopTools_DataMapOfShapeListOfShape> SplitTouchingShapes(const TopTools_ListOfShape& shapes, double resolution);
