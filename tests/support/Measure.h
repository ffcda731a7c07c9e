/*
 * Measures of a shape in its own units, with a validity check.
 */
#pragma once
#include <TopoDS_Shape.hxx>

double Volume(const TopoDS_Shape&);
double Area(const TopoDS_Shape&);
double Length(const TopoDS_Shape&);
bool IsValid(const TopoDS_Shape&);
int Count(const TopoDS_Shape&, TopAbs_ShapeEnum type);
