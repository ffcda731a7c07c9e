/*
 * Keeps a sketch on its plane and turns its curves into numbered wires at an update. Compute lets
 * the plane follow the support first, then the drawing follow edges and lengths, and reads the
 * curves last, so that the wires are made from the moved points. The settled frames hold how
 * sketch and support lay together; FollowSupport measures from them, so code that moves the plane
 * on purpose must call Settle afterwards.
 */
#include "sketcher/ZELSketch.h"
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sketcher/ZEL2DElements.h"
#include "sketcher/ZELPlacement.h"
#include <Precision.hxx>
#include <TopExp.hxx>
#include <TopTools_DataMapOfShapeInteger.hxx>
#include <TopoDS_Vertex.hxx>

namespace {

// Answers what the plane in the geometric factory answers.
class ZEL2DAxis : public virtual ZELI2DAxis
{
public:
  explicit ZEL2DAxis(const ZELPlane_var& inFactory) : plane(inFactory) {}

protected:
  void* FindExtension(const ZELIID& interface) override
  {
    void* answer = nullptr;
    plane->QueryInterface(interface, &answer);
    return answer;
  }

private:
  const ZELPlane_var plane;
};

template <class Vector> void CopyTo(const Vector& vector, double coordinates[3])
{
  coordinates[0] = vector.x, coordinates[1] = vector.y, coordinates[2] = vector.z;
}

// Both directions are compared along with the origin, so a plane that was merely turned about its
// own normal counts as another one.
bool IsSame(const ZELMathPlane& a, const ZELMathPlane& b)
{
  ZELMathVector firstOfA, secondOfA, firstOfB, secondOfB;
  a.GetDirections(firstOfA, secondOfA);
  b.GetDirections(firstOfB, secondOfB);
  return a.GetOrigin().DistanceTo(b.GetOrigin()) <= Precision::Confusion() && (firstOfA - firstOfB).Norm() <= Precision::Angular()
         && (secondOfA - secondOfB).Norm() <= Precision::Angular();
}

class ZELSketchFactory : public virtual ZELISketchFactory
{
public:
  ZELISpecObject_var CreateSketch(const double origin[3], const double horizontal[3], const double vertical[3]) override
  {
    const auto plane = ZELReadPlane(origin, horizontal, vertical);
    return plane ? ZELMake<ZELSketch>(ZELIContainer_var(GetImpl()), *plane) : ZELSketch_var();
  }
};

}

ZEL_FORWARDING(ZELISketchFactory, ZELSketchFactory, "ZELFeatCont")

ZELSketch::ZELSketch(const ZELIContainer_var& container, const ZELMathPlane& place) :
  ZELConstructionFeature(container, "ZELSketch"), axis(place) {}

void ZELSketch::GetAbsoluteAxis(double origin[3], double horizontal[3], double vertical[3])
{
  ZELMathVector first, second;
  axis.GetDirections(first, second);
  CopyTo(axis.GetOrigin(), origin);
  CopyTo(first, horizontal);
  CopyTo(second, vertical);
}

// Without Settle the next update would start from the old settled axis and carry the sketch back
// to its former place on the support. Parallel directions leave the sketch as it was.
HRESULT ZELSketch::SetAbsoluteAxis(const double origin[3], const double horizontal[3], const double vertical[3])
{
  const auto wanted = ZELReadPlane(origin, horizontal, vertical);
  if (!wanted) return E_FAIL;
  MoveTo(*wanted);
  Settle();
  return S_OK;
}

// The plane is made on the first demand and kept until MoveTo empties it. An axis that was handed
// out before goes on holding the former plane.
ZELI2DAxis_var ZELSketch::GetAxis()
{
  if (!plane) plane = GetGeoFactory()->CreatePlane(axis);
  return ZELMake<ZEL2DAxis>(plane);
}

HRESULT ZELSketch::GetSupport(ZELISpecObject_var& support)
{
  support = GetInput("Support");
  return S_OK;
}

// A new support does not move the sketch: the place that it has now is the one that it keeps
// relative to the support.
HRESULT ZELSketch::SetSupport(const ZELISpecObject_var& support)
{
  const HRESULT status = SetInput("Support", support);
  if (SUCCEEDED(status)) Settle();
  return status;
}

void ZELSketch::MoveTo(const ZELMathPlane& place)
{
  // FollowSupport comes here at each update of a supported sketch. Without this return an unmoved
  // sketch would be marked for update again and lose its plane in the factory.
  if (IsSame(place, axis)) return;
  axis = place;
  plane = {};
  SetToBeUpdated();
}

void ZELSketch::Settle()
{
  settledAxis = axis;
  const auto support = ZELFindPlane(GetInput("Support"), {});
  // Stays empty when the support has no plane yet; FollowSupport then settles later. The edges are
  // settled too, since their ends are kept in coordinates of this axis.
  settledSupport = support ? std::optional(support->frame) : std::nullopt;
  SettleEdges();
}

void ZELSketch::FollowSupport()
{
  if (!GetInput("Support")) return;
  if (!settledSupport) Settle();                           // the support was not built before
  const auto support = ZELFindPlane(GetInput("Support"), settledSupport);
  if (!support) ZELError::Throw(ZELMake<ZELInputError>("SupportLost", "ZELSketcherError"));

  gp_Trsf motion;
  // The motion starts from the settled frames, not from the last place, so repeated updates add
  // nothing up. With the support settled at height 0, the sketch at 5 and the support now at 20,
  // the sketch comes to 25, and to 25 again the next time.
  motion.SetDisplacement(*settledSupport, support->frame);
  MoveTo(ZELMathPlane(gp_Ax3(settledAxis).Transformed(motion)));
}

void ZELSketch::Compute()
{
  // Must come first: it compares the corners with those that the last update left, and the steps
  // below move them.
  NoticeNewOutline();
  FollowSupport();
  FollowEdges();
  FollowLengths();
  WarnOfOutline();

  // Both lists run in step, so that one index finds the curve and its edge in the wires.
  std::vector<ZEL2DCurve_var> drawn;
  std::vector<ZELSketchCurve> curves;
  for (const ZEL2DCurve_var curve : GetComponents(ZEL2DCurve::ClassName())) {
    if (curve->IsConstruction()) continue;
    drawn.push_back(curve);
    curves.push_back(curve->GetCurve());
  }
  const ZELSketchWires wires(curves, axis, ZELGetDefaultTolerance().GetLength());

  // An edge has the number of its curve, a vertex that of the point drawn first there. Both stay when points are moved.
  TopTools_DataMapOfShapeInteger numbers;
  const auto number = [&](const TopoDS_Shape& shape, const ZEL2DElement& element) {
    if (!numbers.IsBound(shape)) numbers.Bind(shape, element.GetNumber());
  };
  for (std::size_t index = 0; index < drawn.size(); ++index) {
    ZEL2DCurve& curve = *drawn[index];
    const TopoDS_Edge& edge = wires.GetEdges()[index];
    number(edge, curve);
    if (curve.GetStart()) number(TopExp::FirstVertex(edge), *curve.GetStart());
    if (curve.GetEnd()) number(TopExp::LastVertex(edge), *curve.GetEnd());
    // Gives the vertex of a circle, which has no end points, the number of the curve. Where a
    // start point was numbered above, the first number stays.
    number(TopExp::FirstVertex(edge), curve);
  }
  // Find raises an exception for a shape without a number, so whatever cells the wires hold must
  // have been numbered above.
  Store(wires.GetWires(), [&](const TopoDS_Shape& cell) { return numbers.Find(cell); });
}
