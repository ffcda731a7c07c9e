#pragma once
#include "ZELJovDFeatureModelBend/src/OwnParameter.h"

// The parameters of a bend end.
OwnParameter BendExtremityType(const ZELBaseUnknown* end);
OwnParameter BendExtremityRadialLength(const ZELBaseUnknown* end);
OwnParameter BendExtremityAxialLength(const ZELBaseUnknown* end);

// How a bend ends.
enum ZELJovBendExtremityType
{
  ZELJovMinimumEnd = 1, ZELJovSquareRelief = 2, ZELJovRoundRelief = 3, ZELJovLinearEnd = 4, ZELJovTangentEnd = 5, ZELJovMaximumEnd = 6,
  ZELJovClosedEnd = 7, ZELJovFlatJoint = 8
};

// Only these have lengths.
inline bool IsRelief(int type) { return type == ZELJovSquareRelief || type == ZELJovRoundRelief; }
