#pragma once

// The catalogue in which bends say what is wrong.
inline constexpr char kBendErrors[] = "ZELJovD_Bend_Error";
