#pragma once
#include <TopoDS_Shape.hxx>
#include <vector>

// What a shape consists of: its solids, shells, wires and single vertices. Free faces and free edges are grouped by connection.
std::vector<TopoDS_Shape> ConnectedParts(const TopoDS_Shape&);

// The wire of edges or the shell of faces, each as it is oriented; of a single vertex itself.
TopoDS_Shape JoinCells(const std::vector<TopoDS_Shape>&);
