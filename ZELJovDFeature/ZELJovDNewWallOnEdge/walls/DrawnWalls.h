#pragma once
#include "ZELJovDNewWallOnEdge/edges/EdgeStrip.h"
#include "ZELJovDNewWallOnEdge/tools/WallInputs.h"
#include "geometry/ZELHVTJournal.h"

class ZELJovNewWallOnEdgeOperator;

// Draws walls one by one: between their limits, or as the designer has sketched the outline.
class DrawnWalls : WallInputs
{
public:
  // The outline is that of the last wall.
  DrawnWalls(const WallInputs& inputs, ZELHVTJournalList& journal, ZELJovWorkingBody& drawnOutline) :
    WallInputs(inputs), shapeJournal(journal), outline(drawnOutline) {}

  HRESULT Draw(EdgeStrip&, bool isPartLengthened, bool onlyOutline);           // the strip gets its wall, and what lengthens the part below it

private:
  // An element at which a wall ends, or the plane that stands for it.
  struct Limit
  {
    ZELJovWorkingBody own;
    ZELBody_var body;
    double offset = 0;
    bool isChosen = false, names = false;
    int skin = 0;                                          // that meets the limit: 0 the inner one, 1 the outer one
  };

  HRESULT SetLimits(const EdgeStrip&, const ZELBody_var& wallPlane, const ZELBody_var& footPlane, Limit (&)[3], ZELJovNewWallOnEdgeOperator&) const;
  HRESULT GetHeightLimit(const EdgeStrip&, const ZELBody_var& wallPlane, const ZELBody_var& footPlane, Limit&) const;
  HRESULT GetWidthLimit(const EdgeStrip&, short side, Limit&) const;
  HRESULT GetLimit(const ZELISpecObject_var& element, const EdgeStrip&, bool isHeight, const ZELBody_var& wallPlane,
                   const ZELBody_var& footPlane, Limit&) const;
  HRESULT SetSketch(const EdgeStrip&, ZELJovNewWallOnEdgeOperator&);
  void SetPlace(const EdgeStrip&, bool isPartLengthened, ZELJovNewWallOnEdgeOperator&) const;

  HRESULT CheckLengths(const ZELJovNewWallOnEdgeDataMembers&) const;
  HRESULT CheckPlaneSupport() const;
  HRESULT CheckWidth(const ZELJovNewWallOnEdgeDataMembers&, const Limit& width1, const Limit& width2) const;
  HRESULT CheckSideOfFoot(const EdgeStrip&, const ZELMathPoint& foot) const;

  ZELHVTJournalList& shapeJournal;
  ZELJovWorkingBody& outline;
  ZELJovWorkingBody closedSketch;
};
