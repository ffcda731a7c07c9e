#pragma once
#include <TopoDS_Shape.hxx>

// True when the support, a cell of the same or a higher dimension, contains the cell within the tolerance. An edge also lies on
// another one when only a stretch of them runs together.
bool LiesOn(const TopoDS_Shape& cell, const TopoDS_Shape& support, double tolerance);
