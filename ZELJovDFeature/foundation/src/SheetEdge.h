#pragma once
#include "geometry/ZELBody.h"
#include <array>

ZEL_DECLARE(ZELIRSur)
ZEL_DECLARE(ZELISpecObject)

// An edge where a sheet ends, as a feature that will stand there sees it: the skin at the edge and the narrow face beside it, with the
// directions in which they look out of the sheet.
class SheetEdge
{
public:
  // The part is what the feature gets. Fails for an edge that is lost or lies anywhere else.
  HRESULT Find(const ZELISpecObject_var& part, const ZELISpecObject_var& edge);

  ZELIRSur_var skin, side;
  ZELListPtrZELCell skinFaces, sideFaces;
  ZELMathDirection skinDirection, sideDirection;

  static bool IsStraight(ZELIn<ZELEdge>);
  static bool IsInnerCorner(ZELIn<ZELBody> part, ZELIn<ZELCell> edge);         // there another sheet begins

  // An edge at the end of the sheet, with the only skin face and the only narrow face there.
  struct End
  {
    ZELCell* edge = nullptr;
    ZELFace* skin = nullptr;
    ZELFace* side = nullptr;
  };
  static End FindEnd(ZELIn<ZELBody> part, ZELIn<ZELCell> edge);                // empty for an edge elsewhere

  static ZELCell* FindPartner(ZELIn<ZELBody> part, const End&);                // the same end on the other skin; null without one

  // How far another sheet lies against this one, behind the narrow face beside a line on its edge. With a wall that will stand there, only what lies
  // beside this counts, and beside the long ends of its bend.
  enum class Covered { Not, Partly, Wholly };
  static Covered IsCoveredBehind(ZELIn<ZELBody> part, ZELIn<ZELFace> side, const ZELMathPoint& start, const ZELMathPoint& end,
                                 const ZELBody_var& wall = nullptr, const std::array<bool, 2>& isLong = {});

  // The ends of an edge that is one wire, in its own direction.
  static HRESULT GetEnds(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end);
  static HRESULT GetEnds(const ZELBody_var& edge, ZELMathPoint& start, ZELMathPoint& end);

  // A new reference to the edge as the feature that made it has left it: later bends beside it do not shorten it there. Null when lost.
  static ZELISpecObject_var FindAsMade(const ZELISpecObject_var& edge);

  // A new plane through the edge, with this normal. It goes with the edge, and turns with the narrow face, but the bends beside the edge do
  // not move it. Null when an element is lost.
  static ZELISpecObject_var CreatePlane(const ZELISpecObject_var& edge, const ZELISpecObject_var& side, const ZELMathDirection& normal);
};
