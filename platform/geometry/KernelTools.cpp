#include "geometry/KernelTools.h"

TopoDS_Shape ShapeIn(ZELIn<ZELBody> body, ZELIn<ZELCell> cell)
{
  short orientation = 1;
  body->GetOrientation(cell, orientation);
  return cell->GetShape().Oriented(orientation > 0 ? TopAbs_FORWARD : TopAbs_REVERSED);
}

TopTools_ListOfShape PiecesOf(const TopoDS_Shape& cell, BRepBuilderAPI_MakeShape& algorithm)
{
  TopTools_ListOfShape pieces = algorithm.Modified(cell);
  if (pieces.IsEmpty()) pieces.Append(cell);
  return pieces;
}
