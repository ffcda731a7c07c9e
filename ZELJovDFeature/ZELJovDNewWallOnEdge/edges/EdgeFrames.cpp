/*
 * Turns a wall's values at one edge into the plane in which it is drawn and the planes that bound
 * its foot, height and width. They are built from the edge's middle or ends with upwards and
 * outwards as base directions, which swap roles for a flat wall. LieOnPlane and Grow change the
 * values in place, so frames taken before no longer fit; Grow relies on the clearancePerThickness
 * that LieOnPlane leaves.
 */
#include "ZELJovDNewWallOnEdge/edges/EdgeFrames.h"
#include "ZELJovDNewWallOnEdge/edges/WallLevels.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"

namespace {

using Wall = ZELIJovNewWallOnEdge;

}

HRESULT EdgeFrames::GetWallPlane(ZELMathAxis& axis) const
{
  const bool isInverted = position != Wall::PickedSide;
  const double opening = (type == Wall::SketchBased && isInverted ? 180 - angle : angle) * ZELDegreeToRadian;
  const double beyond = opening - ZELPIBY2;
  const ZELMathDirection along = upwards ^ outwards;
  // At 90 degrees this is upwards, at 180 outwards times position. The second factor of position
  // in SetDirections cancels that one, so a flat wall leads out of the part on either side.
  const ZELMathDirection away = upwards * std::sin(opening) - outwards * (position * std::cos(opening));

  ZELMathPoint origin = GetMiddle();
  const bool isMoved = effectiveClearance != 0 && effectiveClearanceType != Wall::NoClearance;
  if (isMoved && effectiveClearanceType == Wall::BiDir) {
    if (IsFlat()) origin += upwards * (isInverted ? -thickness - effectiveClearance : effectiveClearance);
    else {
      // A clearance of 4 gives a rise of 4 at 90 degrees, but of 2 at 120, where the wall also
      // moves back by 0.54.
      const double rise = clearance * (1 - std::sin(beyond));
      origin += upwards * (isInverted ? -thickness - rise : rise);
      origin += outwards * (clearance * (std::cos(beyond) - 1) + effectiveClearance);
    }
  }
  else if (isMoved) origin += outwards * effectiveClearance;
  // The BiDir branch has already subtracted the thickness; here it would count twice.
  if (IsFlat() && isInverted && effectiveClearanceType != Wall::BiDir) origin += upwards * -thickness;

  const HRESULT status = axis.SetDirections(along, away * position, along ^ away);
  axis.SetOrigin(origin);
  return status;
}

ZELMathAxis EdgeFrames::Across(const ZELMathPoint& origin) const
{
  return IsFlat() ? ZELMathAxis(origin, -upwards, upwards ^ outwards, outwards)
                  : ZELMathAxis(origin, outwards, upwards ^ outwards, upwards);
}

// With a bend the wall goes down to the part's outer skin: where the sheet lies inside, the bend touches it below the edge.
ZELMathAxis EdgeFrames::GetFootPlane() const
{
  ZELMathPoint origin = GetMiddle();
  if (IsFlat()) {
    if (effectiveClearanceType != Wall::NoClearance) origin += outwards * clearance;
  }
  else if (withBend) origin += upwards * (position == Wall::PickedSide ? -thickness : 0);
  else if (effectiveClearanceType == Wall::BiDir) {
    origin += upwards * ((1 - std::sin(angle * ZELDegreeToRadian - ZELPIBY2)) * clearance * position);
    if (position == Wall::OtherSide) origin += upwards * -thickness;
  }
  else if (position == Wall::OtherSide) {                  // beside the part's end it may begin above, else it would run through the part
    const double behind = effectiveClearanceType == Wall::NoClearance ? 0 : effectiveClearance;
    // With the sheet inside, 2 thick, a clearance of 1 leaves 1 behind the end and lowers the
    // foot; from 2 on it stays.
    if (behind - (materialSide == Wall::InsidePlane ? thickness : 0) < -resolution) origin += upwards * -thickness;
  }
  return Across(origin);
}

// Above the skin from which the wall rises, with no length.
double EdgeFrames::GetBendHeight() const
{
  const double lean = std::cos((180 - angle) * ZELDegreeToRadian);
  const bool isRounded = withBend == 1 || effectiveClearanceType == Wall::BiDir;
  // At 120 degrees lean is 0.5: a radius of 3 gives 1.5, and a thickness of 2 inside the plane
  // takes off 1.
  return (isRounded ? bendRadius * (1 - lean) : 0) - (materialSide == Wall::InsidePlane ? lean * thickness : 0);
}

double EdgeFrames::GetRise() const
{
  const double slope = std::cos((180 - angle) * ZELDegreeToRadian) * thickness;
  const double ofSkin = (heightLimitPosition == Wall::OuterSkin ? slope : 0) - (materialSide == Wall::InsidePlane ? slope : 0);
  const double upright = length * std::sin(angle * ZELDegreeToRadian);
  // For 20 at 120 degrees, 2 thick, sheet outside and limit at the inner skin, slope is 1 and
  // ofSkin 0: OML gives 18, IML 20, NML 17.32, EML 16.32, or 15.32 below level 98.
  switch (lengthCotation) {
    case Wall::OML: return length + ofSkin - thickness;
    case Wall::IML: return length + ofSkin;
    case Wall::SML: return upright + GetBendHeight();
    case Wall::EML: return upright + (level < kCountsThicknessInLength ? 0 : slope) - thickness + ofSkin;
    case Wall::NML: return upright + ofSkin;
    default: return 0;
  }
}

ZELMathAxis EdgeFrames::GetHeightPlane() const
{
  if (IsFlat()) return Across(GetMiddle() + outwards * (length + (effectiveClearanceType == Wall::NoClearance ? 0 : effectiveClearance)));
  return Across(GetMiddle() + upwards * (position == Wall::OtherSide ? -GetRise() - thickness : GetRise()));
}

ZELMathAxis EdgeFrames::GetWidthPlane(int side) const
{
  return {side == 1 ? start : end, upwards, outwards, upwards ^ outwards};
}

double EdgeFrames::GetWayTo(int skin) const
{
  const int drawn = materialSide == Wall::InsidePlane && !IsFlat() ? Wall::OuterSkin : Wall::InnerSkin;
  return position * thickness * (skin - drawn);
}

void EdgeFrames::LieOnPlane(double planeAngle)
{
  const auto getWidth = [&](double opening) {              // of a sheet of 1 mm, across the edge; none when it continues the part
    const double sine = std::sin(opening * ZELDegreeToRadian);
    return sine > resolution ? 1 / sine : 0;
  };
  clearancePerThickness = -getWidth(planeAngle);
  if (IsFlat()) return;
  // GetWallPlane ignores the effective clearance while its type is NoClearance.
  if (effectiveClearanceType == Wall::NoClearance) effectiveClearanceType = Wall::MonoDir;
  if (materialSide == Wall::InsidePlane) {
    // With both angles 30 and a thickness of 2 the width is 2: the clearance grows by 4, and
    // clearancePerThickness becomes -2 + 2 = 0.
    effectiveClearance += getWidth(angle) * thickness;
    clearancePerThickness += getWidth(angle);
  }
  materialSide = Wall::OutsidePlane;
}

void EdgeFrames::Grow(double thicker, double rounder)
{
  thickness += thicker;
  effectiveClearance += clearancePerThickness * thicker;
  bendRadius += rounder;
  if (effectiveClearanceType == Wall::BiDir) {             // they are one value
    clearance += rounder;
    effectiveClearance += rounder;
  }
}

double EdgeFrames::GetSmallestLength() const
{
  if (IsFlat()) return 0;
  const double least = withBend ? GetBendHeight() : 0;
  const double perLength = lengthCotation == Wall::OML || lengthCotation == Wall::IML ? 1 : std::sin(angle * ZELDegreeToRadian);
  // The rise is linear in the length, so the surplus is divided by the rise per millimetre. OML 20
  // at 90 degrees, thickness 2, radius 3: rise 18, surplus 15, result 5.
  return std::max(0.0, length - (GetRise() - least) / perLength);
}

double EdgeFrames::GetSetback() const
{
  return (bendRadius + thickness) * std::tan((180 - angle) / 2 * ZELDegreeToRadian);
}

double EdgeFrames::GetCorner() const
{
  const double open = angle * ZELDegreeToRadian;
  // The sine is the divisor, so the value has a meaning only while the wall is not flat.
  return thickness * ((materialSide == Wall::OutsidePlane ? 1 : 0) + (position == Wall::PickedSide ? std::cos(open) : 0)) / std::sin(open);
}
