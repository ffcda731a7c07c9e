#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELI2DAxis)
ZEL_DECLARE(ZELI2DCurve)
ZEL_DECLARE(ZELI2DLine)
ZEL_DECLARE(ZELI2DOutput)
ZEL_DECLARE(ZELI2DPoint)
ZEL_DECLARE(ZELI2DProperties)
ZEL_DECLARE(ZELI2DWFGeometry)

// Every element that is drawn in a sketch.
class ZEL_EXPORT ZELI2DWFGeometry : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELI2DWFGeometry)
};

class ZEL_EXPORT ZELI2DProperties : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELI2DProperties)
public:
  // 0: ordinary, 1: construction. Only ordinary curves become edges.
  virtual HRESULT GetConstruction(int& construction) { return E_NOTIMPL; }
  virtual HRESULT SetConstruction(int construction) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELI2DPoint : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELI2DPoint)
public:
  virtual HRESULT GetCoordinates(double uv[2]) { return E_NOTIMPL; }
  virtual HRESULT SetCoordinates(const double uv[2]) { return E_NOTIMPL; }     // takes along the curves that end here
};

class ZEL_EXPORT ZELI2DCurve : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELI2DCurve)
public:
  // Null for a full circle.
  virtual HRESULT GetStartPoint(ZELI2DPoint_var&) { return E_NOTIMPL; }
  virtual HRESULT GetEndPoint(ZELI2DPoint_var&) { return E_NOTIMPL; }

  // The curve ends there from now on; several curves can have the same point.
  virtual HRESULT SetStartPoint(const ZELI2DPoint_var&) { return E_NOTIMPL; }
  virtual HRESULT SetEndPoint(const ZELI2DPoint_var&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELI2DLine : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELI2DLine)
public:
  virtual HRESULT GetLine(double origin[2], double direction[2]) { return E_NOTIMPL; }         // its start, a unit vector
  virtual HRESULT SetLine(const double origin[2], const double vector[2]) { return E_NOTIMPL; }// the vector leads to its end
};

// The plane of a sketch. It also answers `ZELPlane` and `ZELSurface`.
class ZEL_EXPORT ZELI2DAxis : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELI2DAxis)
};

// Named in lists of accepted elements; nothing answers it.
class ZEL_EXPORT ZELI2DOutput : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELI2DOutput)
};
