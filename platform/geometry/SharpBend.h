#pragma once
#include "geometry/Thicken.h"
#include <TopoDS_Face.hxx>

// True for a cylindrical face that would lose its radius at one of the distances along its oriented normal.
bool IsSharpBend(const TopoDS_Face& face, double distance1, double distance2);

// The matter between such a face and its axis.
ThickSkin ThickenSharpBend(const TopoDS_Face& face, double distance1, double distance2);
