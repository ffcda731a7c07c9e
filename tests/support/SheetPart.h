#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "interfaces/ZELIJov_Factory.h"
#include "mechanical/ZELPrtDocument.h"
#include "sheet-metal/BendExtremity.h"
#include "support/Drawing.h"
#include "support/FeatureResults.h"

// A value of 0 stays as every part begins: 2 mm, radius 4 mm, K 0.5.
struct Sheet
{
  double thickness = 2, bendRadius = 3, kFactor = 0.4;
};

// A wall along an edge. It is as high as a designer measures it, from the outside of the part or from the inside.
struct Flange
{
  double height = 20, angle = 90;
  int side = 1, material = 1;                              // folded up or down; outside the edge or on the part
  bool fromInside = false, clearance = false, withBend = false;
  std::array<double, 2> limits = {0, 0};
};

// A part with sheet-metal parameters, as a designer begins one.
class SheetPart
{
public:
  explicit SheetPart(const Sheet& = {});

  ZELISpecObject_var AddWall(const Drawing&, const SketchPlane& = {});
  ZELISpecObject_var AddFlange(const ZELISpecObject_var& edge, const Flange& = {});
  ZELISpecObject_var AddSketch(const Drawing& drawing, const SketchPlane& plane = {}) { return drawing.In(GetContainer(), plane); }

  void SetThickness(double);
  ZELISpecObject_var AddBend(const ZELISpecObject_var& first, const ZELISpecObject_var& second);       // between features or faces
  int Update();                                            // how many features have failed
  ZELBody_var Folded() const { return ::Folded(GetLastFeature()); }
  ZELBody_var Flat() const { return ::Flat(GetLastFeature()); }
  int CountBodies() const;                                 // results and what somebody has left behind

  ZELISpecObject_var GetPart() const { return document.GetPart(); }
  ZELIContainer_var GetContainer() const { return document.GetContainer(); }
  ZELIJov_Factory_var GetFactory() const { return GetContainer(); }

private:
  ZELISpecObject_var GetLastFeature() const;

  ZELPrtDocument document;
};

// A plane parallel to that of sketches without a plane of their own.
ZELISpecObject_var PlaneAt(const SheetPart&, double height);

// Gives the ends of a bend a relief of this type, 4 mm deep and 2.5 mm wide.
void SetReliefs(const ZELListValZELISpecObject_var& ends, ZELSmBendEnd::Type);
inline constexpr std::array kLongEnds{ZELSmBendEnd::Linear, ZELSmBendEnd::Tangent, ZELSmBendEnd::Maximum};

// Gives a wall on an edge other values.
void Change(const ZELISpecObject_var& flange, const Flange&);

// Lets a feature be built as the sheet-metal software did it at a former level.
void BuildAsAtLevel(const ZELISpecObject_var& feature, short level);

struct Solid
{
  double volume;
  std::array<double, 3> size;                              // along the axes
  int solids = 1;
};

// A valid solid with these measures; the numbers come from a formula or a drawing.
void ExpectSolid(const ZELBody_var&, const Solid&);
void ExpectHeights(const ZELBody_var&, double lowest, double highest);
