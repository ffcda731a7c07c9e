#pragma once
#include "document/ZELSpecObject.h"
#include "sketcher/ZELI2DWFGeometry.h"
#include "sketcher/ZELSketchWires.h"

ZEL_DECLARE(ZEL2DCurve)
ZEL_DECLARE(ZEL2DElement)
ZEL_DECLARE(ZEL2DLine)
ZEL_DECLARE(ZEL2DPoint)

// A part of a sketch. It has nothing to build itself: its sketch has.
class ZELSketchElement : public ZELSpecObject
{
public:
  explicit ZELSketchElement(const ZELIContainer_var&);

  void SetToBeUpdated(int = 0) override;
};

// What is drawn.
class ZEL2DElement : public ZELSketchElement, public virtual ZELI2DWFGeometry, public virtual ZELI2DProperties
{
  ZEL_INTERFACE(ZEL2DElement)
public:
  using ZELSketchElement::ZELSketchElement;

  HRESULT GetConstruction(int&) override;
  HRESULT SetConstruction(int) override;
  bool IsConstruction() const { return construction != 0; }

  bool isConstrained = false;                              // fully, by itself

private:
  int construction = 0;
};

class ZEL2DPoint : public ZEL2DElement, public virtual ZELI2DPoint
{
  ZEL_INTERFACE(ZEL2DPoint)
public:
  ZEL2DPoint(const ZELIContainer_var&, const gp_Pnt2d&);

  HRESULT GetCoordinates(double uv[2]) override;
  HRESULT SetCoordinates(const double uv[2]) override;
  const gp_Pnt2d& GetPlace() const { return place; }

private:
  gp_Pnt2d place;
};

// A curve draws its end points, which are its children. It can also end at points that others have drawn.
class ZEL2DCurve : public ZEL2DElement, public virtual ZELI2DCurve
{
  ZEL_INTERFACE(ZEL2DCurve)
public:
  ZEL2DCurve(const ZELIContainer_var&, const ZELSketchCurve& drawn);

  HRESULT GetStartPoint(ZELI2DPoint_var&) override;
  HRESULT GetEndPoint(ZELI2DPoint_var&) override;
  HRESULT SetStartPoint(const ZELI2DPoint_var& point) override { return EndAt(start, point); }
  HRESULT SetEndPoint(const ZELI2DPoint_var& point) override { return EndAt(end, point); }

  // The curve between its end points as they lie now. Its form stays: an arc keeps its angle.
  virtual ZELSketchCurve GetCurve() const;

  // Null for a closed curve.
  const ZEL2DPoint_var& GetStart() { return Renew(start); }
  const ZEL2DPoint_var& GetEnd() { return Renew(end); }

protected:
  ZEL2DPoint_var start, end;

private:
  ZEL2DPoint_var DrawPoint(const gp_Pnt2d&);
  const ZEL2DPoint_var& Renew(ZEL2DPoint_var&);
  HRESULT EndAt(ZEL2DPoint_var& former, const ZELI2DPoint_var&);

  const ZELSketchCurve drawn;
};

class ZEL2DLine : public ZEL2DCurve, public virtual ZELI2DLine
{
  ZEL_INTERFACE(ZEL2DLine)
public:
  ZEL2DLine(const ZELIContainer_var&, const gp_Pnt2d& start, const gp_Pnt2d& end);

  HRESULT GetLine(double origin[2], double direction[2]) override;
  HRESULT SetLine(const double origin[2], const double vector[2]) override;
  ZELSketchCurve GetCurve() const override;
};
