#pragma once
#include "geometry/ZELBody.h"
#include "sheet-metal-geometry/FoldMap.h"

// What operators are told of single edges. The records own nothing; each belongs to who made it.

// An edge cuts a skin. The sign of the side tells what stays: 1 is left of the edge, seen against the skin's oriented normal.
class ZEL_EXPORT ZELSmCuttingEdge
{
public:
  ZELSmCuttingEdge(ZELIn<ZELCell> cutting, int keepSide, ZELIn<ZELShell> cut) : edge(cutting), side(keepSide), shell(cut) {}
  virtual ~ZELSmCuttingEdge() = default;

  ZELCell* GetEdge() const { return edge; }
  int GetSide() const { return side; }
  ZELShell* GetShell() const { return shell; }

private:
  ZELCell* edge;
  int side;
  ZELShell* shell;
};
ZEL_DECLARE(ZELSmCuttingEdge)

// The same, with the cell of the skin on which the edge lies.
class ZEL_EXPORT ZELSmLyingOnEdge : public ZELSmCuttingEdge
{
public:
  ZELSmLyingOnEdge(ZELIn<ZELCell> lying, ZELIn<ZELCell> under, int keepSide, ZELIn<ZELShell> cut) :
    ZELSmCuttingEdge(lying, keepSide, cut), support(under) {}

  ZELCell* GetSupport() const { return support; }

private:
  ZELCell* support;
};
ZEL_DECLARE(ZELSmLyingOnEdge)

// An edge of a folded bend that a wall is cut by, with the wall's flat face.
class ZEL_EXPORT ZELSmRootTransfoEdge : public ZELSmCuttingEdge
{
public:
  ZELSmRootTransfoEdge(ZELIn<ZELCell> folded, ZELIn<ZELCell> flatFace, int keepSide, ZELIn<ZELShell> cut) :
    ZELSmCuttingEdge(folded, keepSide, cut), flatCell(flatFace) {}

  ZELCell* GetFlatCell() const { return flatCell; }

private:
  ZELCell* flatCell;
};
ZEL_DECLARE(ZELSmRootTransfoEdge)

// The map that has laid this wall, and the side of the skin that it has laid.
class ZEL_EXPORT ZELSmTransfoEdge : public ZELSmRootTransfoEdge
{
public:
  ZELSmTransfoEdge(ZELIn<ZELCell> folded, ZELIn<ZELCell> flatFace, int keepSide, ZELIn<ZELShell> cut, ZELIn<ZELIMapTransformation> laid,
                   int sideOfSkin) :
    ZELSmRootTransfoEdge(folded, flatFace, keepSide, cut), map(laid.Get()), mapSide(sideOfSkin) {}

  const ZELIMapTransformation_var& GetTransformation() const { return map; }
  int GetTransformationSide() const { return mapSide; }

private:
  ZELIMapTransformation_var map;
  int mapSide;
};
ZEL_DECLARE(ZELSmTransfoEdge)

// An edge between walls: each of its ends follows another one.
class ZEL_EXPORT ZELSmTransfoVerticesEdge : public ZELSmRootTransfoEdge
{
public:
  struct End
  {
    ZELCell* flatCell = nullptr;
    ZELIMapTransformation_var map;
    int mapSide = 0;
  };

  ZELSmTransfoVerticesEdge(ZELIn<ZELCell> folded, ZELIn<ZELCell> flatFace, ZELIn<ZELCell> flatAtStart, ZELIn<ZELCell> flatAtEnd,
                           int keepSide, ZELIn<ZELShell> cut, ZELIn<ZELIMapTransformation> mapAtStart, int sideAtStart,
                           ZELIn<ZELIMapTransformation> mapAtEnd, int sideAtEnd) :
    ZELSmRootTransfoEdge(folded, flatFace, keepSide, cut), start{flatAtStart, ZELIMapTransformation_var(mapAtStart.Get()), sideAtStart},
    end{flatAtEnd, ZELIMapTransformation_var(mapAtEnd.Get()), sideAtEnd} {}

  const End& GetStart() const { return start; }
  const End& GetEnd() const { return end; }

private:
  End start, end;
};
ZEL_DECLARE(ZELSmTransfoVerticesEdge)
