#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"
#include <array>
#include <vector>

ZEL_DECLARE(ZELI2DAxis)
ZEL_DECLARE(ZELI2DWFFactory)
ZEL_DECLARE(ZELISketch)
ZEL_DECLARE(ZELISketchAutoConstraint)
ZEL_DECLARE(ZELISketchFactory)
ZEL_DECLARE(ZELISpecObject)
class ZELMathPoint;
class ZELMathVector;

// A plane in space with points and curves on it. Its result is a body of wires, in drawing order.
//
// A chain of curves that is open runs from one end to the other; the line drawn first (without lines the first arc) keeps its
// direction and so decides which end comes first. A closed one starts with the curve drawn first, in its direction.
class ZEL_EXPORT ZELISketch : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISketch)
public:
  // The normal is horizontal x vertical.
  virtual void GetAbsoluteAxis(double origin[3], double horizontal[3], double vertical[3]) {}
  virtual HRESULT SetAbsoluteAxis(const double origin[3], const double horizontal[3],
                                  const double vertical[3]) { return E_NOTIMPL; }
  virtual ZELI2DAxis_var GetAxis() { return {}; }          // also answers `ZELPlane` and `ZELSurface`

  // The plane or planar face that the sketch lies on, or null. Setting it never moves the sketch; when the support moves in a
  // later update, the sketch goes with it as a rigid whole.
  virtual HRESULT GetSupport(ZELISpecObject_var& support) { return E_NOTIMPL; }
  virtual HRESULT SetSupport(const ZELISpecObject_var& plane) { return E_NOTIMPL; }

  // Elements can be changed at any time: these only succeed.
  virtual HRESULT OpenEdition() { return E_NOTIMPL; }
  virtual HRESULT CloseEdition() { return E_NOTIMPL; }

  // What is drawn moves with a length parameter, by this vector for each millimetre that it grows. Inside the plane corners at these places
  // have vectors of their own: the first ones, or the second ones when a line would get lost between them. The sketch warns of its outline
  // while the length is not the one for which it was drawn and the second ones count, or the first ones are not exact.
  virtual HRESULT FollowLength(const ZELISpecObject_var& length, const ZELMathVector& whole,
                               const std::vector<std::pair<ZELMathPoint, std::array<ZELMathVector, 2>>>& corners,
                               bool isExact = true) { return E_NOTIMPL; }
  virtual HRESULT WarnUntilRedrawn(const ZELUnicodeString&) { return E_NOTIMPL; }

  virtual HRESULT GetStatus(int& status) { return E_NOTIMPL; }                 // 4: fully constrained, 1: not

  // Elements that answer the class, in drawing order: ZELI2DLine::ClassName() ...
  virtual ZELListValZELISpecObject_var GetComponents(const char* className) { return {}; }
};

// Answered by a part's feature container.
class ZEL_EXPORT ZELISketchFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISketchFactory)
public:
  virtual ZELISpecObject_var CreateSketch(const double origin[3], const double horizontal[3],
                                          const double vertical[3]) { return {}; }
};

// Draws in a sketch, in its coordinates: millimetres and radians.
class ZEL_EXPORT ZELI2DWFFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELI2DWFFactory)
public:
  virtual ZELISpecObject_var CreatePoint(const double uv[2]) { return {}; }
  virtual ZELISpecObject_var CreateLine(const double start[2], const double end[2]) { return {}; }
  virtual ZELISpecObject_var CreateCircle(const double centre[2], double radius) { return {}; }

  // Counterclockwise from the start angle to the end angle.
  virtual ZELISpecObject_var CreateArc(const double centre[2], double radius, double startAngle, double endAngle) { return {}; }

  // Draws an element of the part as seen along the sketch's normal: a curve for each curve that is not seen from its end, a point
  // for a vertex. What is drawn has no link to the element.
  virtual HRESULT Project(const ZELISpecObject_var& element, ZELListValZELISpecObject_var& created) { return E_NOTIMPL; }

  enum Constraint {
    Distance = 1,                                          // two lines must be parallel
    Angle = 2,                                             // between two lines
    Coincidence = 7                                        // the first lies on the second
  };

  // Records what the drawing already fulfils; null when refused. Elements of the part can take part.
  // It is not solved later. But a drawn line keeps its ends beside those of an edge of the part from which it has a distance, or on which
  // it lies, and its outline goes with it. For an edge that gets another length, what lies opposite needs a distance from the line.
  virtual ZELISpecObject_var CreateConstraint(const ZELISpecObject_var& first, const ZELISpecObject_var& second,
                                              int kind) { return {}; }
};

// Makes elements fully constrained.
class ZEL_EXPORT ZELISketchAutoConstraint : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISketchAutoConstraint)
public:
  virtual HRESULT Constrain(const ZELListValZELISpecObject_var& elements) { return E_NOTIMPL; }
};
