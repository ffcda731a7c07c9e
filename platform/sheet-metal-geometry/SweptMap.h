#pragma once
#include "sheet-metal-geometry/BendMaps.h"
#include <Geom_SurfaceOfLinearExtrusion.hxx>

// The skin that a free curve sweeps straight ahead. It becomes as long as the sheet is in the middle of its thickness.
class SweptMap : public CurvedMap
{
public:
  static constexpr char kKind[] = "SweptMap";

  // Null when the face is no such skin. The middle of the sheet lies this far along the face's own normal.
  static ZELIMapTransformation_var Create(const TopoDS_Face&, const ZELMathPoint& onEntryLine, double toMiddle);

  HRESULT GetTransformation(ZELMathTransformation&) override;
  HRESULT GetTransformationAt(const ZELMathPoint& folded, ZELMathTransformation& motion) override;

  ZELIMapTransformation_var FollowedBy(const ZELMathTransformation& motion) const override { return Copy(*this, motion); }
  const char* GetKind() const override { return kKind; }
  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

private:
  class Flat;

  std::unique_ptr<FlatSurface> Lay(const Handle(Geom_Surface)&, double place) const override;
  Handle(Geom_Surface) GetSurfaceThrough(const gp_Pnt&) const override;

  double FindPlace(const gp_Pnt&) const;                   // on the curve
  double GetLengthTo(double place) const;                  // from the entry line, along the middle of the sheet
  gp_Ax3 GetFrame(double place) const;                     // along the curve, then as the skin is swept; the third is its normal

  Handle(Geom_SurfaceOfLinearExtrusion) skin;
  double begin = 0, end = 0, middle = 0;
};
