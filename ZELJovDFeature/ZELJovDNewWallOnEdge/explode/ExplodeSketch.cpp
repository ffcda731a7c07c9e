// The sketch of an exploded wall, and the plane that keeps it in place.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "foundation/src/PlaneDrawing.h"
#include "foundation/src/SheetEdge.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "knowledge/ZELPwuParm.h"
#include "mechanical/ZELVisibility.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELISketch.h"

HRESULT ZELJovNewWallOnEdgeExplode::CreateSketch(const ZELFace_var& face, const ZELEdge_var& edge, ZELISpecObject_var& sketch)
{
  const ZELPlane_var plane = PlaneOf(face);
  if (!plane) return E_FAIL;
  ZELMathPoint place;
  ZELMathVector horizontal, vertical;
  plane->GetAxis(place, horizontal, vertical);
  const PlaneDrawing drawing(container, place, horizontal, vertical);
  sketch = drawing.GetSketch();
  if (!sketch) return E_FAIL;
  made.Add(sketch);
  const HRESULT status = edge ? drawing.DrawWall(CellsOf(face, 1), GetSupport(), edge) : DrawStrip(drawing, face);
  if (FAILED(status)) return status;
  if (const ZELIGraphicProperties_var properties = sketch) properties->SetShowMode(0);
  return UpdateSpec(sketch);
}

// The narrow face at the edge, turned about the edge and moved to the sketch. With thickness and radius it moves as the old wall did.
HRESULT ZELJovNewWallOnEdgeExplode::CreatePlane(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELISpecObject_var& edge,
                                                const ZELISpecObject_var& side, const OldWall& before)
{
  const ZELMathPlane drawn = ZELPlane_var(sketch->GetAxis())->GetMathPlane();
  const ZELMathDirection normal = drawn.GetNormal();
  ZELMathPoint first, last;
  const ZELISpecObject_var turned = SheetEdge::CreatePlane(edge, side, normal);
  if (!turned || FAILED(SheetEdge::GetEnds(edge, first, last))) return E_FAIL;
  if (const HRESULT status = LayOn(wall, nullptr, turned); FAILED(status)) return status;

  double radius = 0;
  ZELISpecObject_var thicknessParm, radiusParm;
  ZELSmSMParameters(wall).GetThicknessParm(thicknessParm);
  ZELIJovNewWallOnEdge_var(wall)->GetBendRadiusParm(radiusParm);
  ZELIJovNewWallOnEdge_var(wall)->GetBendRadius(radius);
  const ZELMathVector byThickness = before.byThickness - before.skin.GetNormal() * (before.skin.DistanceTo(first) / thickness);
  const auto create = [&](const char* name, double now, const ZELMathVector& way) {
    const ZELIPwuParm_var length = ZELIPwuParmFactory_var(container)->CreateLength(name, now / 1000);
    const auto term = [](const char* parameter, double value, double factor) {
      return ZELUnicodeString(" + (") + parameter + " - " + ZELPwuNumberText(value) + "mm) * " + ZELPwuNumberText(factor);
    };
    const ZELUnicodeString formula =
      ZELPwuNumberText(now) + "mm" + term("a1", thickness, byThickness * way) + term("a2", radius, before.byRadius * way);
    ZELSmPwuParm({}, length).CreateFormula(name, "", formula, {thicknessParm, radiusParm}, wall);
    return length;
  };
  ZELMathVector along, upwards;
  ZELPlane_var(turned)->GetMathPlane().GetDirections(along, upwards);
  const ZELIPwuParm_var length = create("Length", normal * (drawn.GetOrigin() - first), normal), height = create("Height", 0, upwards);
  return LayOn(wall, sketch, ZELIGSMFactory_var(container)->CreatePlaneOffset(turned, length, height));
}

// The plane is the wall's own, so the designer does not see it.
HRESULT ZELJovNewWallOnEdgeExplode::LayOn(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELISpecObject_var& plane)
{
  if (!plane) return E_FAIL;
  ZELINewDescendants_var(wall)->Append(plane);
  if (const ZELIGraphicProperties_var properties = plane) properties->SetShowMode(0);
  if (const HRESULT status = UpdateSpec(plane); FAILED(status)) return status;
  return sketch ? sketch->SetSupport(plane) : S_OK;
}
