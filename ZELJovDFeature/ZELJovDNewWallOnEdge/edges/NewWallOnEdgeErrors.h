#pragma once

// The catalogue with what goes wrong in walls on several edges.
inline constexpr char kNewWallOnEdgeErrors[] = "ZELJovNewWallOnEdgeError";
