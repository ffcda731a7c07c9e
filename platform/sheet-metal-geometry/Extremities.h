#pragma once
#include "geometry/ZELBody.h"
#include "object-modeler/ZELList.h"
#include <array>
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

// Where the bend of a neighbour crosses this one. It ends there, whatever took it that far, and its walls lose all that lies beside it.
struct BendCrossing
{
  ZELMathPoint place;
  bool isInner = false;                                    // in a corner that goes inwards the part stays: only the new wall loses it
};

// What decides where a bend ends, besides its walls and their extremities.
struct BendSurroundings
{
  double thickness = 0;
  ZELBody_var part = nullptr;                              // its earlier bends stay, and the flanges beside this one
  std::array<std::optional<BendCrossing>, 2> crossings = {};                   // in the order of the extremities

  // The wall, 1 or 2, that now comes to the part. What it has beside the bend makes way where it would touch something, or everywhere.
  int newWall = 0;
  bool keepsClear = false;

  // With faces of the part, the other wall only lengthens this: it ends in line with the bend, and a deep relief goes on into those faces.
  ZELListPtrZELCell inPart = {};
};
