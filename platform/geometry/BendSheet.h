#pragma once
#include "geometry/Thicken.h"
#include <optional>

// The sheet that grows on a skin of planes and cylinders with a border of lines and arcs, as walls with their bends have it. It is put
// together cell by cell, far quicker than by the kernel's offset, which also loses faces at some sharp corners. Nothing for other skins.
std::optional<ThickSkin> GrowBendSheet(const TopoDS_Shape& skin, double distance);
