#pragma once
#include "geometry/ZELBody.h"
#include <BRepBuilderAPI_MakeShape.hxx>
#include <BRep_Builder.hxx>
#include <TopTools_ListOfShape.hxx>
#include <TopoDS_Compound.hxx>

// What operators need around the algorithms of the geometric kernel.

// Shapes put together, each as it is oriented.
template <class Shapes = std::initializer_list<TopoDS_Shape>> TopoDS_Compound CompoundOf(const Shapes& shapes)
{
  TopoDS_Compound compound;
  BRep_Builder().MakeCompound(compound);
  for (const TopoDS_Shape& shape : shapes) BRep_Builder().Add(compound, shape);
  return compound;
}

// A cell as its body orients it: the normal of a face then points into the matter.
TopoDS_Shape ShapeIn(ZELIn<ZELBody>, ZELIn<ZELCell>);

// Cuts, splits, or joins; for it points closer than the resolution are the same. The arguments stay as they are.
template <class Operation>
void RunBoolean(Operation& operation, const TopTools_ListOfShape& arguments, const TopTools_ListOfShape& tools, double resolution)
{
  operation.SetArguments(arguments);
  operation.SetTools(tools);
  operation.SetFuzzyValue(resolution);
  operation.SetNonDestructive(true);
  operation.Build();
  if (!operation.IsDone() || operation.HasErrors()) throw Standard_Failure("the shapes cannot be brought together");
}
template <class Operation>
void RunBoolean(Operation& operation, const TopoDS_Shape& argument, const TopoDS_Shape& tool, double resolution)
{
  TopTools_ListOfShape arguments, tools;
  arguments.Append(argument);
  tools.Append(tool);
  RunBoolean(operation, arguments, tools, resolution);
}

// What an algorithm made of a cell: its pieces, or itself when it was left alone.
TopTools_ListOfShape PiecesOf(const TopoDS_Shape& cell, BRepBuilderAPI_MakeShape&);
