#pragma once
#include <TopoDS_Edge.hxx>
#include <gp_Pnt.hxx>

// True when the support, a cell of the same or a higher dimension, contains the cell within the tolerance. An edge also lies on
// another one when only a stretch of them runs together.
bool LiesOn(const TopoDS_Shape& cell, const TopoDS_Shape& support, double tolerance);

// Of the edge's point that is nearest to the given one.
double NearestParameter(const TopoDS_Edge&, const gp_Pnt&);
