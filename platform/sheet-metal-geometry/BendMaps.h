#pragma once
#include "sheet-metal-geometry/FlatSurface.h"
#include "sheet-metal-geometry/FoldMapObjects.h"
#include "sheet-metal-geometry/RevolFace.h"

// Lays a curved skin into the plane that touches it at its entry line, then moves that plane.
class CurvedMap : public FoldMap, public virtual ZELISHMMapCylindric
{
public:
  HRESULT GetImage(const ZELMathPoint& folded, ZELMathPoint& flat) override;
  using FoldMap::GetImage;
  TopoDS_Face Lay(const TopoDS_Face&, Unrolling&) const override;

protected:
  ZELBody_var Lay(ZELBody& folded, ZELHVTJournalList*) const override;

  // The skin, or another surface that keeps its distance from it. A place between entry and exit is given by its first parameter.
  virtual std::unique_ptr<FlatSurface> Lay(const Handle(Geom_Surface)&, double place) const = 0;
  virtual Handle(Geom_Surface) GetSurfaceThrough(const gp_Pnt&) const = 0;     // null where there is none

private:
  TopoDS_Edge Lay(const TopoDS_Edge&, Unrolling&) const;
  Handle(Geom_Curve) Draw(const Handle(Geom2d_Curve)& onSurface, double first, double last, const FlatSurface&) const;
};

// The skin of a bend.
//
// The frame of a bend stands on its axis: the third direction runs along it, the first one leads to the entry line, and the bend goes on
// from there against the second one.
class BendMap : public CurvedMap
{
public:
  // Of a cylindrical or conical face. The neutral layer keeps its length.
  static ZELIMapTransformation_var Create(const ZELSmRevolFace&, ZELIn<ZELCell> entryEdge, double neutralRadius);

  HRESULT GetTransformation(ZELMathTransformation& exit) override { return exit = GetEntry() * GetMotionAt(angle), S_OK; }
  HRESULT GetTransformationAt(const ZELMathPoint& folded, ZELMathTransformation& motion) override;

  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

protected:
  // What hangs on the line behind this part of the bend's angle follows the unmoved plane with it.
  virtual ZELMathTransformation GetMotionAt(double turned) const = 0;

  // The surface's parameter at the entry line, in the period to which the place belongs.
  double FindEntry(const Handle(Geom_Surface)&, double place) const;

  ZELMathAxis frame;
  double angle = 0;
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

  ZELIMapTransformation_var FollowedBy(const ZELMathTransformation& motion) const override { return Copy(*this, motion); }
  const char* GetKind() const override { return ZELIMapCylindric::ClassName(); }
  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

private:
  std::unique_ptr<FlatSurface> Lay(const Handle(Geom_Surface)&, double place) const override;
  Handle(Geom_Surface) GetSurfaceThrough(const gp_Pnt&) const override;
  ZELMathTransformation GetMotionAt(double turned) const override;

  double length = 0;
};

// The frame of a cone stands on its apex, and its third direction leads to where the cone is wider.
class ConicMap : public BendMap
{
public:
  static constexpr char kKind[] = "ConicMap";

  // The flat length is that of the neutral layer, whose slant distances from the apex exceed those of the skin.
  void SetCone(const ZELSmRevolFace&, ZELIn<ZELCell> entryEdge, double excessOfNeutral);

  ZELIMapTransformation_var FollowedBy(const ZELMathTransformation& motion) const override { return Copy(*this, motion); }
  const char* GetKind() const override { return kKind; }
  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

private:
  std::unique_ptr<FlatSurface> Lay(const Handle(Geom_Surface)&, double place) const override;
  Handle(Geom_Surface) GetSurfaceThrough(const gp_Pnt&) const override;
  ZELMathTransformation GetMotionAt(double turned) const override;
  ZELMathVector AlongSkin(const ZELMathAxis& place) const; // from the apex down the skin, where the first direction leads

  double halfAngle = 0, excess = 0;
};
