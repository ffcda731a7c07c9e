#pragma once
#include "geometry/ZELMath.h"
#include <TopoDS_Shape.hxx>

// Empty for a shape without any point.
ZELMathBox TightBox(const TopoDS_Shape&);

// Quick, and at least as large.
ZELMathBox LooseBox(const TopoDS_Shape&);
