#pragma once
#include "geometry/Thicken.h"
#include <TopoDS_Face.hxx>
#include <gp_Vec.hxx>

// The sheet between a planar face and its image, moved by a vector that does not lie in the plane. It is what the kernel's prism
// makes, but that one looks for the places of edges in planes again and again: this takes a fifth of the time.
ThickSkin PlanarPrism(const TopoDS_Face&, const gp_Vec&);
