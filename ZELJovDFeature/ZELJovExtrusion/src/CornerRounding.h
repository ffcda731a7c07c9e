#pragma once
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELTopData.h"

// Puts bends into the sharp corners of a skin that lies in the middle of a sheet.
class CornerRounding
{
public:
  struct Corner
  {
    ZELEdge* edge;
    ZELCell* drawn;                                        // in the profile
    double radius;                                         // inside the sheet
  };

  CornerRounding(const ZELTopData&, const ZELBody_var& sharp, double sheetThickness);

  // Throws an error that says at which corner there is no room. The bends are appended.
  ZELJovWorkingBody Run(const std::vector<Corner>&, ZELListPtrZELFace& bends) const;

private:
  std::vector<Corner> FitIntoLines(std::vector<Corner>) const;
  ZELJovWorkingBody Round(const std::vector<Corner>&, const ZELTopData&) const;
  [[noreturn]] void RefuseFirstWithoutRoom(const std::vector<Corner>&) const;
  bool LosesArc(const Corner&, const ZELBody_var& rounded, ZELHVTJournalList&) const;

  const ZELTopData& topData;
  ZELBody_var skin;
  double thickness;
};
