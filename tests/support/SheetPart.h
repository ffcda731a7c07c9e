#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJov_Factory.h"
#include "mechanical/ZELPrtDocument.h"
#include "support/Drawing.h"
#include "support/FeatureResults.h"

struct Sheet
{
  double thickness = 2, bendRadius = 3, kFactor = 0.4;
};

// A part with sheet-metal parameters, as a designer begins one.
class SheetPart
{
public:
  explicit SheetPart(const Sheet& = {});

  ZELISpecObject_var AddWall(const Drawing&, const SketchPlane& = {});
  ZELISpecObject_var AddSketch(const Drawing& drawing, const SketchPlane& plane = {}) { return drawing.In(GetContainer(), plane); }

  void SetThickness(double);
  ZELISpecObject_var AddBend(const ZELISpecObject_var& first, const ZELISpecObject_var& second);       // between features or faces
  int Update();                                            // how many features have failed
  ZELBody_var Folded() const { return After(nullptr, "MfDefault3DView"); }
  ZELBody_var Flat() const { return After(nullptr, "MfUnfoldedView"); }
  ZELBody_var After(const ZELISpecObject_var& feature, const char* view) const;          // the part after it; null means the last one

  ZELISpecObject_var GetPart() const { return document.GetPart(); }
  ZELIContainer_var GetContainer() const { return document.GetContainer(); }
  ZELIJov_Factory_var GetFactory() const { return GetContainer(); }

private:
  ZELPrtDocument document;
};

struct Solid
{
  double volume;
  std::array<double, 3> size;                              // along the axes
  int solids = 1;
};

// A valid solid with these measures; the numbers come from a formula or a drawing.
void ExpectSolid(const ZELBody_var&, const Solid&);
void ExpectHeights(const ZELBody_var&, double lowest, double highest);
