#pragma once
#include "runtime/ZELExport.h"
#include "runtime/ZELStatus.h"
#include "runtime/ZELUnicodeString.h"
#include <gp_Ax3.hxx>
#include <gp_Mat.hxx>
#include <gp_Pnt.hxx>
#include <gp_Trsf.hxx>
#include <gp_Vec.hxx>
#include <numbers>

// Lengths are millimetres; angles are radians unless an operation says otherwise.

inline constexpr double ZELPI = std::numbers::pi;
inline constexpr double ZELPIBY2 = ZELPI / 2;
inline constexpr double ZELDegreeToRadian = ZELPI / 180;
inline constexpr double ZELRadianToDegree = 180 / ZELPI;
inline constexpr double ZELMathInfinite = 1e15;

class ZEL_EXPORT ZELMathVector
{
public:
  constexpr ZELMathVector() = default;
  constexpr ZELMathVector(double first, double second, double third) : x(first), y(second), z(third) {}
  ZELMathVector(const gp_Vec& vector) : x(vector.X()), y(vector.Y()), z(vector.Z()) {}
  ZELMathVector(const gp_Dir& direction) : x(direction.X()), y(direction.Y()), z(direction.Z()) {}
  operator gp_Vec() const { return {x, y, z}; }

  double SquareNorm() const { return x * x + y * y + z * z; }
  double Norm() const;

  // Unit length. A squared length of exactly 1 is kept, the zero vector becomes (1, 0, 0).
  void Normalize();

  // Within 1e-5. Opposite vectors are parallel, and the zero vector is parallel to all.
  bool IsParallel(const ZELMathVector&) const;
  bool IsOrthogonal(const ZELMathVector&) const;

  double GetAngleTo(const ZELMathVector&) const;           // 0 to pi

  // -pi to pi: positive when this turns to the other counterclockwise as seen from the axis' end.
  double GetAngleTo(const ZELMathVector&, const ZELMathVector& axis) const;

  double x = 0, y = 0, z = 0;
};

constexpr ZELMathVector operator-(const ZELMathVector& v) { return {-v.x, -v.y, -v.z}; }
constexpr ZELMathVector operator+(const ZELMathVector& a, const ZELMathVector& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr ZELMathVector operator-(const ZELMathVector& a, const ZELMathVector& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr ZELMathVector operator*(const ZELMathVector& v, double factor) { return {v.x * factor, v.y * factor, v.z * factor}; }
constexpr ZELMathVector operator*(double factor, const ZELMathVector& v) { return v * factor; }
constexpr ZELMathVector operator/(const ZELMathVector& v, double divisor) { return {v.x / divisor, v.y / divisor, v.z / divisor}; }
constexpr double operator*(const ZELMathVector& a, const ZELMathVector& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr ZELMathVector operator^(const ZELMathVector& a, const ZELMathVector& b)
{
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
constexpr ZELMathVector& operator+=(ZELMathVector& a, const ZELMathVector& b) { return a = a + b; }
constexpr ZELMathVector& operator-=(ZELMathVector& a, const ZELMathVector& b) { return a = a - b; }
constexpr ZELMathVector& operator*=(ZELMathVector& v, double factor) { return v = v * factor; }

// A unit vector, (1, 0, 0) by default.
class ZEL_EXPORT ZELMathDirection : public ZELMathVector
{
public:
  constexpr ZELMathDirection() : ZELMathVector(1, 0, 0) {}
  ZELMathDirection(const ZELMathVector& vector) : ZELMathVector(vector) { Normalize(); }
  ZELMathDirection(const gp_Dir& direction) : ZELMathVector(direction) {}
  ZELMathDirection(double first, double second, double third) : ZELMathDirection(ZELMathVector(first, second, third)) {}
  operator gp_Dir() const { return {x, y, z}; }
};

class ZEL_EXPORT ZELMathPoint
{
public:
  constexpr ZELMathPoint() = default;
  constexpr ZELMathPoint(double first, double second, double third) : x(first), y(second), z(third) {}
  ZELMathPoint(const gp_Pnt& point) : x(point.X()), y(point.Y()), z(point.Z()) {}
  operator gp_Pnt() const { return {x, y, z}; }

  double DistanceTo(const ZELMathPoint&) const;
  ZELUnicodeString GetText() const;                        // for a message: "(40, 0, 12)"

  double x = 0, y = 0, z = 0;
};

constexpr ZELMathVector operator-(const ZELMathPoint& a, const ZELMathPoint& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr ZELMathPoint operator+(const ZELMathPoint& p, const ZELMathVector& v) { return {p.x + v.x, p.y + v.y, p.z + v.z}; }
constexpr ZELMathPoint operator-(const ZELMathPoint& p, const ZELMathVector& v) { return {p.x - v.x, p.y - v.y, p.z - v.z}; }
constexpr ZELMathPoint& operator+=(ZELMathPoint& p, const ZELMathVector& v) { return p = p + v; }
constexpr ZELMathPoint Middle(const ZELMathPoint& a, const ZELMathPoint& b) { return a + (b - a) / 2; }

class ZEL_EXPORT ZELMathLine
{
public:
  ZELMathLine() = default;
  ZELMathLine(const ZELMathPoint& start, const ZELMathPoint& end) { Set(start, end); }
  ZELMathLine(const ZELMathPoint& start, const ZELMathVector& direction) { Set(start, direction); }

  void Set(const ZELMathPoint& start, const ZELMathPoint& end);                // parameter 0 at the start, 1 at the end
  void Set(const ZELMathPoint& start, const ZELMathVector& direction);         // the parameter is the length
  void SetScale(double) {}

  const ZELMathPoint& GetOrigin() const { return origin; }
  ZELMathDirection GetDirection() const { return step; }
  ZELMathPoint EvalPoint(double parameter) const { return origin + step * parameter; }

  double DistanceTo(const ZELMathPoint&) const;
  double DistanceTo(const ZELMathLine&) const;

  // True when the lines come within the tolerance, both inside their window of parameters. When false the parameters stay.
  bool Intersect(const ZELMathLine& other, double low, double high, double otherLow, double otherHigh, double tolerance,
                 double& onOther, double& onThis) const;

private:
  ZELMathPoint origin;
  ZELMathVector step = {1, 0, 0};                          // from parameter 0 to parameter 1
};

// The directions are made orthonormal; the first keeps its place.
class ZEL_EXPORT ZELMathPlane
{
public:
  ZELMathPlane() = default;
  ZELMathPlane(const ZELMathPoint& origin, const ZELMathVector& normal);
  ZELMathPlane(const ZELMathPoint& origin, const ZELMathVector& first, const ZELMathVector& second) { Set(origin, first, second); }
  explicit ZELMathPlane(const gp_Ax3&);

  void Set(const ZELMathPoint& origin, const ZELMathVector& first, const ZELMathVector& second);

  const ZELMathPoint& GetOrigin() const { return origin; }
  void GetDirections(ZELMathVector& first, ZELMathVector& second) const;
  ZELMathDirection GetNormal() const { return u ^ v; }                         // first x second
  operator gp_Ax3() const;

  double DistanceTo(const ZELMathPoint&) const;            // positive on the side of the normal

  // 0: nothing in common, 1: one point or one line, 2: coincident.
  int Intersect(const ZELMathLine&, double tolerance, double& onLine) const;
  int Intersect(const ZELMathPlane&, ZELMathLine& common) const;

private:
  ZELMathPoint origin;
  ZELMathDirection u = {1, 0, 0}, v = {0, 1, 0};
};

// A frame: an origin and three orthonormal directions, right- or left-handed.
class ZEL_EXPORT ZELMathAxis
{
public:
  ZELMathAxis() = default;
  ZELMathAxis(const ZELMathPoint& origin, const ZELMathVector& first, const ZELMathVector& second, const ZELMathVector& third);

  void SetOrigin(const ZELMathPoint& point) { origin = point; }

  // Three coplanar directions are refused, and the axis stays. Otherwise the first keeps its direction, the second its plane
  // with the first, the third its side of that plane.
  HRESULT SetDirections(const ZELMathVector& first, const ZELMathVector& second, const ZELMathVector& third);

  const ZELMathPoint& GetOrigin() const { return origin; }
  void GetDirections(ZELMathVector& first, ZELMathVector& second, ZELMathVector& third) const;
  const ZELMathDirection& GetFirstDirection() const { return first; }
  const ZELMathDirection& GetSecondDirection() const { return second; }
  const ZELMathDirection& GetThirdDirection() const { return third; }

private:
  ZELMathPoint origin;
  ZELMathDirection first = {1, 0, 0}, second = {0, 1, 0}, third = {0, 0, 1};
};

extern ZEL_EXPORT const ZELMathAxis ZELMathOIJK;           // the absolute frame

// Nine coefficients by row; the identity by default.
class ZEL_EXPORT ZELMath3x3Matrix
{
public:
  ZELMath3x3Matrix() { matrix.SetIdentity(); }
  ZELMath3x3Matrix(double a11, double a12, double a13, double a21, double a22, double a23, double a31, double a32, double a33) :
    matrix(a11, a12, a13, a21, a22, a23, a31, a32, a33) {}
  explicit ZELMath3x3Matrix(const gp_Mat& other) : matrix(other) {}
  operator gp_Mat() const { return matrix; }
  double operator()(int row, int column) const { return matrix(row, column); } // from 1

private:
  gp_Mat matrix;
};

// A * B applies B first.
class ZEL_EXPORT ZELMathTransformation
{
public:
  ZELMathTransformation() { matrix.SetIdentity(); }
  ZELMathTransformation(const ZELMathVector& translation) : ZELMathTransformation() { SetVector(translation); }
  ZELMathTransformation(double angle, const ZELMathLine& axis);
  ZELMathTransformation(const ZELMathAxis& from, const ZELMathAxis& to) { Set(from, to); }
  ZELMathTransformation(const gp_Trsf&);
  operator gp_Trsf() const;

  // The rigid motion that carries the one axis onto the other.
  void Set(const ZELMathAxis& from, const ZELMathAxis& to);
  void SetMatrix(const ZELMath3x3Matrix& other) { matrix = other; }
  void SetVector(const ZELMathVector& translation) { vector = gp_Vec(translation).XYZ(); }

  ZELMath3x3Matrix GetMatrix() const { return ZELMath3x3Matrix(matrix); }
  ZELMathVector GetVector() const { return {vector.X(), vector.Y(), vector.Z()}; }

  bool IsIdentity() const;                                 // exact
  ZELMathTransformation Inverse() const;

  ZEL_EXPORT friend ZELMathTransformation operator*(const ZELMathTransformation&, const ZELMathTransformation&);
  ZEL_EXPORT friend ZELMathPoint operator*(const ZELMathTransformation&, const ZELMathPoint&);
  ZEL_EXPORT friend ZELMathVector operator*(const ZELMathTransformation&, const ZELMathVector&);     // without the translation

private:
  bool IsTranslation() const;

  gp_Mat matrix;
  gp_XYZ vector;
};

// Along the axes; empty by default.
class ZEL_EXPORT ZELMathBox
{
public:
  ZELMathBox() = default;
  ZELMathBox(const ZELMathPoint& low, const ZELMathPoint& high) : low(low), high(high) {}

  bool IsEmpty() const { return low.x > high.x; }
  void GetLowHigh(ZELMathPoint& lowCorner, ZELMathPoint& highCorner) const { lowCorner = low, highCorner = high; }

  void Add(const ZELMathPoint&);
  void Add(const ZELMathBox&);
  void Inflate(double distance);                           // an empty box stays empty

  bool IsContaining(const ZELMathPoint& point) const { return IsMeeting({point, point}); }
  bool IsContaining(const ZELMathBox& other) const { return !other.IsEmpty() && IsContaining(other.low) && IsContaining(other.high); }
  bool IsMeeting(const ZELMathBox& other) const
  {
    return low.x <= other.high.x && other.low.x <= high.x && low.y <= other.high.y && other.low.y <= high.y &&
           low.z <= other.high.z && other.low.z <= high.z;
  }
  ZELMathBox GetCommon(const ZELMathBox&) const;           // of boxes that meet

private:
  ZELMathPoint low = {ZELMathInfinite, ZELMathInfinite, ZELMathInfinite};
  ZELMathPoint high = {-ZELMathInfinite, -ZELMathInfinite, -ZELMathInfinite};
};

// One value for each role.
class ZEL_EXPORT ZELTolerance
{
public:
  double GetLength() const { return 0.001; }
  double GetAngle() const { return 1e-5; }
  double GetIntersection() const { return GetLength(); }
  double GetToleranceValue() const { return GetLength(); }
};

ZEL_EXPORT const ZELTolerance& ZELGetDefaultTolerance();
