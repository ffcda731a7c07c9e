#pragma once

// The catalogue in which rolled walls say what is wrong.
inline constexpr char kRolledWallErrors[] = "ZELJovD_RolledWall_Error";
