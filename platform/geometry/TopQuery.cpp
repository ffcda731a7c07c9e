/*
 * Answers questions about bodies, curves and surfaces without changing them. A creation function
 * keeps the arguments in a tool, a run does the calculation, and the getters then read the stored
 * answer; before a run they give the start values. Crossings and NearestPoint fill the same kind
 * of point list, which ZELGeoPoints reads for both.
 */
#include "geometry/TopQuery.h"
#include "geometry/KernelFailure.h"
#include "geometry/PlanarWires.h"
#include "geometry/ZELGeoFactory.h"
#include <BOPAlgo_ArgumentAnalyzer.hxx>
#include <BRepExtrema_DistShapeShape.hxx>
#include <GeomAPI_IntCS.hxx>
#include <GeomAPI_ProjectPointOnSurf.hxx>
#include <Geom_Line.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <algorithm>
#include <cmath>

ZELChecker::ZELChecker(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> checked) :
  ZELTopOperator(factory, topData), wire(checked.Get()) {}

int ZELChecker::RunOperator()
{
  const TopoDS_Shape shape = wire->GetShape();
  std::vector<TopoDS_Wire> wires;
  for (TopoDS_Iterator part(shape); part.More(); part.Next())
    if (part.Value().ShapeType() == TopAbs_WIRE) wires.push_back(TopoDS::Wire(part.Value()));
  // A child that is no wire, such as a single vertex, sends the whole shape to the analyzer: two
  // wires and a vertex are 2 against 3.
  const bool hasOnlyWires = static_cast<int>(wires.size()) == shape.NbChildren();
  // This short way can only clear the wires. When they cannot be read or are not clear, the
  // analyzer has the last word.
  if (const auto drawn = hasOnlyWires ? PlanarWires::Read(wires) : std::nullopt; drawn && drawn->AreClear()) {
    crossing = false;
    return 0;
  }

  BOPAlgo_ArgumentAnalyzer analyzer;
  analyzer.SetShape1(shape);
  analyzer.ArgumentTypeMode() = false;
  analyzer.SelfInterMode() = true;
  analyzer.Perform();
  crossing = analyzer.HasFaulty();
  return 0;
}

ZELChecker* ZELCreateWireIntersectionChecker(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> wire)
{
  return factory && wire ? new ZELChecker(factory, topData, wire) : nullptr;
}

ZELDistanceMinTopo::ZELDistanceMinTopo(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> a,
                                       ZELIn<ZELBody> b) :
  ZELTopOperator(factory, topData), bodies{ZELBody_var(a.Get()), ZELBody_var(b.Get())} {}

// One domain with another: of a whole body the kernel does not see that a point lies inside its solids.
int ZELDistanceMinTopo::RunOperator()
{
  // Stays infinite when a body has no domains, which is how that case is recognised below. A
  // second run also starts afresh.
  distance = ZELMathInfinite;
  const TopoDS_Shape shapes[] = {bodies[0]->GetShape(), bodies[1]->GetShape()};
  for (TopoDS_Iterator first(shapes[0]); first.More(); first.Next()) {
    for (TopoDS_Iterator second(shapes[1]); second.More(); second.Next())
      distance = std::min(distance, BRepExtrema_DistShapeShape(first.Value(), second.Value()).Value());
  }
  if (distance == ZELMathInfinite) ThrowInputError("EmptyDistance");
  return 0;
}

ZELDistanceMinTopo* ZELCreateDistanceMinTopo(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> a,
                                             ZELIn<ZELBody> b)
{
  return factory && a && b ? new ZELDistanceMinTopo(factory, topData, a, b) : nullptr;
}

ZELDistanceMinTopo* ZELPGMCreateDistanceMinTopo(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> a,
                                                ZELIn<ZELBody> b, int)
{
  return ZELCreateDistanceMinTopo(factory, topData, a, b);
}

ZELGeoPoints::ZELGeoPoints(ZELIn<ZELGeoFactory> owner) : factory(owner.Get()) {}

ZELPoint_var ZELGeoPoints::GetPoint(int position) const
{
  // Position 0 turns into a huge index, so at() throws for it as it does past the end.
  return factory->CreateCartesianPoint(points.at(position - 1).place);
}

namespace {

class Crossings : public ZELGeoPoints
{
public:
  Crossings(ZELIn<ZELGeoFactory> factory, const Handle(Geom_Curve)& crossing, ZELIn<ZELSurface> crossed) :
    ZELGeoPoints(factory), curve(crossing), surface(crossed.Get()) {}

  int Run() override
  {
    const GeomAPI_IntCS crossings(curve, surface->GetSurface());
    points.clear();
    // The kernel throws when asked for the count of an unfinished search, so IsDone comes first in
    // the condition.
    for (int number = 1; crossings.IsDone() && number <= crossings.NbPoints(); ++number) {
      Found found{crossings.Point(number), {}, 0};
      crossings.Parameters(number, found.onSurface.u, found.onSurface.v, found.onCurve);
      points.push_back(found);
    }
    // On a projection line the parameter is the signed distance from the projected point, so hits
    // at -5, 2 and 3 come out as 2, 3, -5. On another curve the order is by closeness to parameter
    // 0.
    std::ranges::sort(points, {}, [](const Found& found) { return std::abs(found.onCurve); });
    return 0;
  }

private:
  Handle(Geom_Curve) curve;
  ZELSurface_var surface;
};

class NearestPoint : public ZELGeoPoints
{
public:
  NearestPoint(ZELIn<ZELGeoFactory> factory, ZELIn<ZELPoint> projected, ZELIn<ZELSurface> target) :
    ZELGeoPoints(factory), point(projected->GetMathPoint()), surface(target.Get()) {}

  int Run() override
  {
    points.clear();
    const GeomAPI_ProjectPointOnSurf projection(point, surface->GetSurface());
    // No perpendicular from the point was found, and asking for the nearest point would throw. The
    // list, cleared above, stays empty.
    if (projection.NbPoints() == 0) return 0;
    Found found{projection.NearestPoint(), {}, 0};
    projection.LowerDistanceParameters(found.onSurface.u, found.onSurface.v);
    points.push_back(found);
    return 0;
  }

private:
  ZELMathPoint point;
  ZELSurface_var surface;
};

}

ZELGeoPoints* ZELCreateProjection(ZELIn<ZELGeoFactory> factory, ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELPoint> point,
                                  ZELIn<ZELSurface> surface, const ZELMathDirection* direction, int)
{
  if (!factory || !point || !surface) return nullptr;
  if (!direction) return new NearestPoint(factory, point, surface);
  // The line runs both ways, so crossings behind the point count as well.
  return new Crossings(factory, new Geom_Line(point->GetMathPoint(), *direction), surface);
}

ZELGeoPoints* ZELCreateIntersection(ZELIn<ZELGeoFactory> factory, ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCurve> curve,
                                    ZELIn<ZELSurface> surface, int)
{
  return factory && curve && surface ? new Crossings(factory, curve->GetCurve(), surface) : nullptr;
}

ZELIdenticalSurSur::ZELIdenticalSurSur(ZELIn<ZELSurface> a, ZELIn<ZELSurface> b) : first(a.Get()), second(b.Get()) {}

// Of endless surfaces only what a part can reach is compared.
static ZELSurParam WithinReach(const ZELSurParam& param)
{
  // Infinite limits become -1000 and 1000, while a cylinder's angle from 0 to 6.28 stays as it is.
  // Without this, samples would be taken at infinity.
  constexpr double reach = 1000;
  return {std::clamp(param.u, -reach, reach), std::clamp(param.v, -reach, reach)};
}

// Points of the first surface are projected onto the support of the second. The limits of the
// second are not asked for, so a small patch of a plane matches a larger one.
int ZELIdenticalSurSur::Run()
{
  const Handle(Geom_Surface)& other = second->GetSupport()->GetSurface();
  identical = first->GetSupport()->GetSurface()->DynamicType() == other->DynamicType();

  const ZELSurParam low = WithinReach(first->GetLimits().GetLow()), high = WithinReach(first->GetLimits().GetHigh());
  // Four values each way make 16 samples, the corners among them. Between -1000 and 1000 they are
  // -1000, -400, 200 and 1000.
  constexpr double parts[] = {0, 0.3, 0.6, 1};
  for (const double u : parts) {
    for (const double v : parts) {
      ZELMathPoint point;
      first->Evaluate({std::lerp(low.u, high.u, u), std::lerp(low.v, high.v, v)}, point);
      const GeomAPI_ProjectPointOnSurf projection(point, other);
      // One miss settles the answer for good. The count is checked before the distance, which
      // throws when there is no projection.
      identical = identical && projection.NbPoints() > 0 && projection.LowerDistance() <= ZELGetDefaultTolerance().GetLength();
    }
  }
  return 0;
}

ZELIdenticalSurSur* ZELCreateIdentical(ZELIn<ZELGeoFactory> factory, ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELSurface> a,
                                       ZELIn<ZELSurface> b, int)
{
  return factory && a && b ? new ZELIdenticalSurSur(a, b) : nullptr;
}
