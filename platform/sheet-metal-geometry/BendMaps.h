#pragma once
#include "sheet-metal-geometry/FlatSurface.h"
#include "sheet-metal-geometry/FoldMapObjects.h"

// Lays the skin of a bend into the plane that touches it at its entry line, then moves that plane.
//
// The frame of a bend stands on its axis: the third direction runs along it, the first one leads to the entry line, and the bend goes on
// from there against the second one.
class BendMap : public FoldMap, public virtual ZELIMapAnalytic, public virtual ZELISHMMapCylindric
{
public:
  HRESULT Run(const ZELTopData&, int, int, void*) override;
  HRESULT SetTransformation(const ZELMathTransformation& entry) override { return atEntry = entry, S_OK; }
  HRESULT GetTransformation(ZELMathTransformation& exit) override { return exit = atEntry * GetExitMotion(), S_OK; }
  HRESULT GetImage(const ZELMathPoint& folded, ZELMathPoint& flat) override;
  using FoldMap::GetImage;

  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

protected:
  // The skin, or another surface that keeps its distance from it. A place on it is given by its first parameter.
  virtual std::unique_ptr<FlatSurface> Lay(const Handle(Geom_Surface)&, double place) const = 0;
  virtual Handle(Geom_Surface) GetSurfaceThrough(const ZELMathPoint&) const = 0;         // null on the axis

  virtual ZELMathTransformation GetExitMotion() const = 0; // of what hangs on the exit line, beside the unmoved plane

  // Where the entry lies on a surface, in the period that has the place between entry and exit.
  double FindEntry(const Handle(Geom_Surface)&, double atEntryLine, double place) const;
  ZELMathAxis GetExitFrame() const;                        // the frame turned on to the exit line

  ZELMathAxis frame;
  double angle = 0;

private:
  ZELMathTransformation atEntry;
};

class CylindricMap : public BendMap, public virtual ZELIMapCylindric
{
public:
  HRESULT SetAxis(const ZELMathAxis& other) override { return frame = other, S_OK; }
  HRESULT GetAxis(ZELMathAxis& other) override { return other = frame, S_OK; }
  HRESULT SetAngle(double other) override { return angle = other, S_OK; }
  double GetAngle() override { return angle; }
  HRESULT SetLength(double other) override { return length = other, S_OK; }
  double GetLength() override { return length; }
  HRESULT AddSurface(ZELIn<ZELSurface>, ZELIn<ZELSurface> plane) override;

  const char* GetKind() const override { return ZELIMapCylindric::ClassName(); }
  ZELIMapTransformation_var Clone() const override { return Copy(*this); }
  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

private:
  std::unique_ptr<FlatSurface> Lay(const Handle(Geom_Surface)&, double place) const override;
  Handle(Geom_Surface) GetSurfaceThrough(const ZELMathPoint&) const override;
  ZELMathTransformation GetExitMotion() const override;

  double length = 0;
};

// The frame of a cone stands on its apex, and its third direction leads to where the cone is wider.
class ConicMap : public BendMap
{
public:
  static constexpr char kKind[] = "ConicMap";

  // Its length is that of the neutral layer, whose slant distances from the apex exceed those of the skin.
  void SetCone(const ZELMathAxis& apex, double coneAngle, double bendAngle, double excessOfNeutral);

  const char* GetKind() const override { return kKind; }
  ZELIMapTransformation_var Clone() const override { return Copy(*this); }
  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

private:
  std::unique_ptr<FlatSurface> Lay(const Handle(Geom_Surface)&, double place) const override;
  Handle(Geom_Surface) GetSurfaceThrough(const ZELMathPoint&) const override;
  ZELMathTransformation GetExitMotion() const override;

  double halfAngle = 0, excess = 0;
};
