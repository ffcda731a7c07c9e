/*
 * Calculates with vectors, lines, planes, axis systems, transformations and boxes, and converts
 * some of them to and from the gp types of Open CASCADE. Tests for parallel and orthogonal
 * directions share one angular limit and guard the divisions in the intersections. Intersections
 * answer through reference parameters, which are set only when the returned value tells of a
 * single solution.
 */
#include "geometry/ZELMath.h"
#include "runtime/ZELMsgCatalog.h"
#include <algorithm>
#include <cmath>
#include <gp_Ax1.hxx>
#include <gp_Ax2.hxx>

namespace {

constexpr double kAngle = 1e-5;

ZELMathDirection AnyNormalTo(const ZELMathVector& vector)
{
  return gp_Ax2(gp::Origin(), ZELMathDirection(vector)).XDirection();
}

// The parameter within the window that is nearest to the wanted one.
double Within(double wanted, double low, double high)
{
  // `std::clamp` is undefined when the bounds are reversed, so such a window shrinks to `low`: 5
  // to 3 gives 5.
  return std::clamp(wanted, low, std::max(low, high));
}

}

double ZELMathVector::Norm() const
{
  return std::sqrt(SquareNorm());
}

void ZELMathVector::Normalize()
{
  const double square = SquareNorm();
  // A unit vector stays exactly as it is, without new rounding. A zero vector has no direction and
  // becomes the x axis.
  if (square == 1) return;
  *this = square > 0 ? *this / std::sqrt(square) : ZELMathVector(1, 0, 0);
}

bool ZELMathVector::IsParallel(const ZELMathVector& other) const
{
  // The limit grows with both lengths, so only the angle counts: for (1, 0, 0) and (1000, 0.001,
  // 0) it compares 0.001 with 0.01. Opposite vectors are parallel too, and a zero vector is
  // parallel to everything.
  return (*this ^ other).Norm() <= kAngle * Norm() * other.Norm();
}

bool ZELMathVector::IsOrthogonal(const ZELMathVector& other) const
{
  return std::abs(*this * other) <= kAngle * Norm() * other.Norm();
}

double ZELMathVector::GetAngleTo(const ZELMathVector& other) const
{
  // From 0 to pi, for vectors of any length. Unlike an arc cosine it stays accurate near both
  // ends.
  return std::atan2((*this ^ other).Norm(), *this * other);
}

double ZELMathVector::GetAngleTo(const ZELMathVector& other, const ZELMathVector& axis) const
{
  const double angle = GetAngleTo(other);
  // From x to y the angle is +90 degrees about z and -90 degrees about -z.
  return (*this ^ other) * axis < 0 ? -angle : angle;
}

double ZELMathPoint::DistanceTo(const ZELMathPoint& other) const
{
  return (other - *this).Norm();
}

ZELUnicodeString ZELMathPoint::GetText() const
{
  return "(" + InWords(x) + ", " + InWords(y) + ", " + InWords(z) + ")";
}

void ZELMathLine::Set(const ZELMathPoint& start, const ZELMathPoint& end)
{
  origin = start;
  // The step keeps its length, so parameters 0 and 1 are the start and the end. The other `Set`
  // makes it a unit vector.
  step = end - start;
}

void ZELMathLine::Set(const ZELMathPoint& start, const ZELMathVector& direction)
{
  origin = start;
  step = ZELMathDirection(direction);
}

double ZELMathLine::DistanceTo(const ZELMathPoint& point) const
{
  return ((point - origin) ^ GetDirection()).Norm();
}

double ZELMathLine::DistanceTo(const ZELMathLine& other) const
{
  // Parallel lines have no usable common normal, but every point of one is equally far from the
  // other.
  if (step.IsParallel(other.step)) return DistanceTo(other.origin);
  return std::abs((other.origin - origin) * ZELMathDirection(step ^ other.step));
}

bool ZELMathLine::Intersect(const ZELMathLine& other, double low, double high, double otherLow, double otherHigh, double tolerance,
                            double& onOther, double& onThis) const
{
  const ZELMathVector between = origin - other.origin;
  const double square = step.SquareNorm(), otherSquare = other.step.SquareNorm(), product = step * other.step;
  if (square == 0 || otherSquare == 0) return false;

  double parameter = 0;
  if (!step.IsParallel(other.step)) {
    // The nearest point of this line to the other, both unbounded. With the step (2, 0, 0) from
    // the origin and the other step (0, 1, 0) from (1, -1, 0) it is 2 / 4 = 0.5. For parallel
    // lines the divisor would vanish, so the search starts from 0.
    parameter = (product * (other.step * between) - otherSquare * (step * between)) / (square * otherSquare - product * product);
  }
  parameter = Within(parameter, low, high);
  const double otherParameter = Within((product * parameter + other.step * between) / otherSquare, otherLow, otherHigh);
  // Keeping the other parameter in its window may have moved that point, so the nearest one here
  // is worked out again.
  parameter = Within((product * otherParameter - step * between) / square, low, high);
  if (EvalPoint(parameter).DistanceTo(other.EvalPoint(otherParameter)) > tolerance) return false;

  onOther = otherParameter;
  onThis = parameter;
  return true;
}

ZELMathPlane::ZELMathPlane(const ZELMathPoint& point, const ZELMathVector& normal) : origin(point), u(AnyNormalTo(normal))
{
  v = ZELMathDirection(normal) ^ u;
}

ZELMathPlane::ZELMathPlane(const gp_Ax3& axes) : origin(axes.Location()), u(axes.XDirection()), v(axes.YDirection()) {}

void ZELMathPlane::Set(const ZELMathPoint& point, const ZELMathVector& first, const ZELMathVector& second)
{
  origin = point;
  u = first;
  // Parallel directions leave the plane open, so any one through `first` is taken. Otherwise `v`
  // is `second` made orthogonal to `u`: (1, 0, 0) and (1, 1, 0) give v = (0, 1, 0).
  const ZELMathDirection normal = first.IsParallel(second) ? AnyNormalTo(first) : first ^ second;
  v = normal ^ u;
}

void ZELMathPlane::GetDirections(ZELMathVector& first, ZELMathVector& second) const
{
  first = u;
  second = v;
}

ZELMathPlane::operator gp_Ax3() const
{
  return {origin, GetNormal(), u};
}

double ZELMathPlane::DistanceTo(const ZELMathPoint& point) const
{
  // Signed: negative on the side that the normal points away from.
  return (point - origin) * GetNormal();
}

int ZELMathPlane::Intersect(const ZELMathLine& line, double tolerance, double& onLine) const
{
  const double distance = DistanceTo(line.GetOrigin());
  if (GetNormal().IsOrthogonal(line.GetDirection())) return std::abs(distance) <= tolerance ? 2 : 0;
  // The distance changes evenly along the line: 3 at parameter 0 and 2 at parameter 1 give 3 / (3
  // - 2) = 3. The test above keeps the divisor from vanishing; its answer 2 means that the line
  // lies in the plane.
  onLine = distance / (distance - DistanceTo(line.EvalPoint(1)));
  return 1;
}

int ZELMathPlane::Intersect(const ZELMathPlane& other, ZELMathLine& common) const
{
  const double distance = other.DistanceTo(origin);
  const ZELMathVector normal = GetNormal(), otherNormal = other.GetNormal();
  if (normal.IsParallel(otherNormal)) return std::abs(distance) <= ZELGetDefaultTolerance().GetLength() ? 2 : 0;

  const ZELMathDirection along = normal ^ otherNormal;
  const ZELMathVector across = along ^ normal;
  // `across` stays in this plane and leads straight to the common line. For z = 0 and x = 2, with
  // normals z and x, the distance is -2 and `across` is x, which gives the point (2, 0, 0).
  common.Set(origin - across * (distance / (across * otherNormal)), along);
  return 1;
}

const ZELMathAxis ZELMathOIJK;

ZELMathAxis::ZELMathAxis(const ZELMathPoint& point, const ZELMathVector& firstAxis, const ZELMathVector& secondAxis,
                         const ZELMathVector& thirdAxis) :
  origin(point)
{
  SetDirections(firstAxis, secondAxis, thirdAxis);
}

HRESULT ZELMathAxis::SetDirections(const ZELMathVector& firstAxis, const ZELMathVector& secondAxis, const ZELMathVector& thirdAxis)
{
  const ZELMathVector normal = firstAxis ^ secondAxis;
  // Refused axes leave the directions as they were.
  if (firstAxis.IsParallel(secondAxis) || normal.IsOrthogonal(thirdAxis)) return E_FAIL;
  first = firstAxis;
  second = normal ^ firstAxis;
  // The third axis only chooses the side, so the system may be left-handed: x, (1, 1, 0) and -z
  // give x, y and -z.
  third = normal * thirdAxis > 0 ? normal : -normal;
  return S_OK;
}

void ZELMathAxis::GetDirections(ZELMathVector& firstAxis, ZELMathVector& secondAxis, ZELMathVector& thirdAxis) const
{
  firstAxis = first;
  secondAxis = second;
  thirdAxis = third;
}

ZELMathTransformation::ZELMathTransformation(double angle, const ZELMathLine& axis)
{
  gp_Trsf rotation;
  rotation.SetRotation({axis.GetOrigin(), axis.GetDirection()}, angle);
  *this = rotation;
}

ZELMathTransformation::ZELMathTransformation(const gp_Trsf& other) : matrix(other.VectorialPart()), vector(other.TranslationPart()) {}

ZELMathTransformation::operator gp_Trsf() const
{
  gp_Trsf result;
  // Set as a translation, the result keeps that simple form in Open CASCADE; `SetValues` makes a
  // general one.
  if (IsTranslation()) result.SetTranslation(vector);
  else result.SetValues(matrix(1, 1), matrix(1, 2), matrix(1, 3), vector.X(),
                        matrix(2, 1), matrix(2, 2), matrix(2, 3), vector.Y(),
                        matrix(3, 1), matrix(3, 2), matrix(3, 3), vector.Z());
  return result;
}

void ZELMathTransformation::Set(const ZELMathAxis& from, const ZELMathAxis& to)
{
  const auto columns = [](const ZELMathAxis& axis) {
    return gp_Mat(gp_Vec(axis.GetFirstDirection()).XYZ(), gp_Vec(axis.GetSecondDirection()).XYZ(), gp_Vec(axis.GetThirdDirection()).XYZ());
  };
  // The directions are orthonormal, so transposing inverts. The product turns each direction of
  // `from` into its counterpart in `to`.
  matrix = columns(to) * columns(from).Transposed();
  // In gp, `xyz * matrix` applies the matrix to the column. The vector brings one origin onto the
  // other: with equal directions, (1, 0, 0) to (0, 2, 0) gives (-1, 2, 0).
  vector = gp_Pnt(to.GetOrigin()).XYZ() - gp_Pnt(from.GetOrigin()).XYZ() * matrix;
}

bool ZELMathTransformation::IsTranslation() const
{
  for (int row = 1; row <= 3; ++row) {
    for (int column = 1; column <= 3; ++column) {
      // Compared exactly: a matrix that is off by rounding alone is no translation.
      if (matrix(row, column) != (row == column ? 1 : 0)) return false;
    }
  }
  return true;
}

bool ZELMathTransformation::IsIdentity() const
{
  return IsTranslation() && GetVector().SquareNorm() == 0;
}

ZELMathTransformation ZELMathTransformation::Inverse() const
{
  ZELMathTransformation inverse;
  inverse.matrix = matrix.Inverted();
  // Solving y = M x + v for x gives the inverse matrix and the vector -(inverse M) v.
  inverse.vector = (vector * inverse.matrix).Reversed();
  return inverse;
}

ZELMathTransformation operator*(const ZELMathTransformation& a, const ZELMathTransformation& b)
{
  ZELMathTransformation product;
  product.matrix = a.matrix * b.matrix;
  // `b` acts first, so its vector is turned by `a` before that of `a` is added.
  product.vector = b.vector * a.matrix + a.vector;
  return product;
}

ZELMathPoint operator*(const ZELMathTransformation& transformation, const ZELMathPoint& point)
{
  return gp_Pnt(gp_Pnt(point).XYZ() * transformation.matrix + transformation.vector);
}

ZELMathVector operator*(const ZELMathTransformation& transformation, const ZELMathVector& vector)
{
  // A vector has no place, so the translation is left out.
  return gp_Vec(gp_Vec(vector).XYZ() * transformation.matrix);
}

void ZELMathBox::Add(const ZELMathPoint& point)
{
  low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
  high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
}

void ZELMathBox::Add(const ZELMathBox& other)
{
  if (other.IsEmpty()) return;
  Add(other.low);
  Add(other.high);
}

void ZELMathBox::Inflate(double distance)
{
  // Moving the corners of an empty box apart could make it look filled.
  if (IsEmpty()) return;
  const ZELMathVector corner(distance, distance, distance);
  low = low - corner;
  high = high + corner;
}

ZELMathBox ZELMathBox::GetCommon(const ZELMathBox& other) const
{
  // Boxes that are apart give reversed bounds: 0 to 1 and 3 to 4 give low 3 and high 1.
  return {{std::max(low.x, other.low.x), std::max(low.y, other.low.y), std::max(low.z, other.low.z)},
          {std::min(high.x, other.high.x), std::min(high.y, other.high.y), std::min(high.z, other.high.z)}};
}

const ZELTolerance& ZELGetDefaultTolerance()
{
  // Made at the first call, so it can also be used while other static objects are being
  // initialized.
  static const ZELTolerance tolerance;
  return tolerance;
}
