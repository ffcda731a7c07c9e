/*
 * Turns a limited curve into a datum feature, projects it into an empty sketch and measures what
 * the sketch keeps once its sources are gone.
 */
#include "construction-geometry/ZELIGSMFactory.h"
#include "document/ZELIBuild.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELPrtPart.h"
#include "sketcher/ZELISketch.h"
#include "support/BlockPart.h"
#include "support/Measure.h"
#include <Geom_Circle.hxx>
#include <gtest/gtest.h>

// How an outline of the part comes into a sketch: as fixed curves that are deleted afterwards.
TEST(Datum, HoldsCurvesWithinTheirLimits)
{
  ZELPrtDocument document;
  const ZELIPrtContainer_var container = document.GetContainer();
  const ZELGeoFactory_var factory = container->GetGeometricContainer();
  const ZELISpecObject_var set = ZELIMechanicalRootFactory_var(container)->CreateSet("Outline", document.GetPart());
  ZELIPrtPart_var(document.GetPart())->SetCurrentFeature(set);

  const ZELCurve_var quarter = factory->GetCurve(new Geom_Circle(gp_Ax2({10, 0, 50}, {0, 0, -1}), 20));
  quarter->SetLimits({0, ZELPIBY2});
  const ZELISpecObject_var datum = ZELIDatumFactory_var(container)->CreateDatum({quarter.Get()});
  // The datum has to hold its own geometry from here on, since the curve it was made from is
  // removed.
  factory->Remove(quarter);

  const ZELISpecObject_var sketch = Drawing({}).In(document.GetContainer());
  ZELListValZELISpecObject_var drawn;
  EXPECT_EQ(ZELI2DWFFactory_var(sketch)->Project(datum, drawn), S_OK);
  EXPECT_EQ(drawn.Size(), 1);
  // The datum goes before the sketch is updated, so the drawn curve must stand without it. A
  // quarter of a circle of radius 20 is 10 * pi long; without the limits it would be 40 * pi.
  EXPECT_EQ(set->RemoveChild(datum), S_OK);
  sketch->Update();
  EXPECT_NEAR(Length(ZELIGeometricalElement_var(sketch)->GetBodyResult()->GetShape()), 10 * ZELPI, 1e-9);
}
