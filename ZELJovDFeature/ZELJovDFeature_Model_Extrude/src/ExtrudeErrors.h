#pragma once

// The messages of extrudes, and of the surfaces that extrudes and rolled walls sweep.
inline constexpr char kExtrudeErrors[] = "ZELJovD_Extrude_Error";
