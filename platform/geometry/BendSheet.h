#pragma once
#include "geometry/Thicken.h"
#include <optional>

// The sheet that grows on a skin of planes and cylinders with tangent joints and a border of lines and arcs, as walls with their bends
// have it. It is put together cell by cell, far quicker than by the kernel's offset. Nothing for every other skin.
std::optional<ThickSkin> GrowBendSheet(const TopoDS_Shape& skin, double distance);

// The sheet on a skin that was swept along a line and ends in oblique planes: it ends in them too, and its corners may be sharp. The
// kernel's offset makes half a sheet there, or none. Nothing for every other skin; throws when a wall is too short for its mitres.
std::optional<ThickSkin> GrowMitredSheet(const TopoDS_Shape& skin, double distance);
