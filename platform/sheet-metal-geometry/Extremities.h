#pragma once
#include "geometry/ZELMath.h"
#include "object-modeler/ZELList.h"
#include <optional>

// How a bend ends beside a wall that is wider or narrower than the other one.
class ZEL_EXPORT ZELSmExtremity
{
public:
  // The bend's end between the ends of the two walls.
  enum class Line
  {
    Shorter,                                               // straight across at the end of the shorter contact line
    Longer,                                                // straight across at that of the longer one
    Straight,                                              // from the one end to the other, straight in the flat pattern
    Curved                                                 // the same, leaving both walls at right angles to the bend
  };

  // A slot in the wider wall beside the bend, open to the wall's border.
  struct Relief
  {
    double radial = 0;                                     // depth behind the contact line
    double axial = 0;                                      // width along the bend; 0 means no slot
    bool round = false;                                    // it ends in a half circle
  };

  virtual ~ZELSmExtremity() = default;
  virtual Line GetLine() const = 0;
  virtual Relief GetRelief() const { return {}; }

  // The bend ends at the height of this point, although both walls go on.
  virtual std::optional<ZELMathPoint> GetLimit() const { return {}; }

  // Whether a wall, 1 or 2, loses there all that lies beside the bend, up to its border.
  virtual bool CutsBeside(int wall) const { return false; }
};
ZEL_DECLARE(ZELSmExtremity)

class ZEL_EXPORT ZELSmMinExtremity : public ZELSmExtremity
{
public:
  Line GetLine() const override { return Line::Shorter; }
};

class ZEL_EXPORT ZELSmSquareReliefExtremity : public ZELSmMinExtremity
{
public:
  ZELSmSquareReliefExtremity(const double& radial, const double& axial, const double& thickness) : relief{radial, axial} {}
  Relief GetRelief() const override { return relief; }

protected:
  Relief relief;
};

class ZEL_EXPORT ZELSmRoundReliefExtremity : public ZELSmSquareReliefExtremity
{
public:
  ZELSmRoundReliefExtremity(const double& radial, const double& axial, const double& thickness) :
    ZELSmSquareReliefExtremity(radial, axial, thickness) { relief.round = true; }
};

class ZEL_EXPORT ZELSmMaxExtremity : public ZELSmExtremity
{
public:
  Line GetLine() const override { return Line::Longer; }
};

class ZEL_EXPORT ZELSmMaxLinearExtremity : public ZELSmExtremity
{
public:
  Line GetLine() const override { return Line::Straight; }
};

class ZEL_EXPORT ZELSmMaxCurvedExtremity : public ZELSmExtremity
{
public:
  Line GetLine() const override { return Line::Curved; }
};

// Two bends that meet at a corner of a wall: both end where their contact lines cross, whatever took them that far.
class ZEL_EXPORT ZELSmCornerExtremity : public ZELSmExtremity
{
public:
  explicit ZELSmCornerExtremity(const ZELMathPoint& crossing, Line chosen = Line::Shorter) : limit(crossing), line(chosen) {}
  Line GetLine() const override { return line; }
  std::optional<ZELMathPoint> GetLimit() const override { return limit; }
  bool CutsBeside(int) const override { return true; }

private:
  ZELMathPoint limit;
  Line line;
};

// In an inner corner a wall may get wider above the bend: only this wall, 1 or 2, is cut beside it.
class ZEL_EXPORT ZELSmInnerCornerExtremity : public ZELSmMinExtremity
{
public:
  ZELSmInnerCornerExtremity(const ZELMathPoint& end, int widerWall, const Relief& chosen) : limit(end), wider(widerWall), relief(chosen) {}
  Relief GetRelief() const override { return relief; }
  std::optional<ZELMathPoint> GetLimit() const override { return limit; }
  bool CutsBeside(int wall) const override { return wall == wider; }

private:
  ZELMathPoint limit;
  int wider;
  Relief relief;
};
