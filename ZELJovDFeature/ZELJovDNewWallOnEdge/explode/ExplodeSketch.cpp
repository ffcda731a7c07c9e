// The sketch of an exploded wall, and the plane that keeps it in place.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "foundation/src/PlaneDrawing.h"
#include "foundation/src/SheetEdge.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELVisibility.h"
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
  if (!edge) DrawStrip(drawing, face);
  else if (const HRESULT status = drawing.DrawWall(CellsOf(face, 1), GetSupport(), edge); FAILED(status)) return status;
  if (const ZELIGraphicProperties_var properties = sketch) properties->SetShowMode(0);
  return UpdateSpec(sketch);
}

// Beside other walls, and where the wall is narrower than its edge, the strip that lengthens the part no longer fits: it keeps its outline. Where
// there is none, a one-way clearance needs one as soon as the bend begins beyond the edge. Where it begins depends on the radius, and on the
// thickness of a sheet that lies inside.
bool ZELJovNewWallOnEdgeExplode::NeedsOtherStrip(const OldWall& before, bool ofRadius) const
{
  const ZELIJovNewWallOnEdge_var old = feature;
  std::array<double, 2> offsets = {0, 0};
  for (const short end : {0, 1}) old->GetWidthOffset(offsets[end], end + 1);
  if (before.corners.empty() && offsets == std::array{0., 0.}) return false;
  int clearance = ZELIJovNewWallOnEdge::NoClearance, material = ZELIJovNewWallOnEdge::OutsidePlane;
  old->GetClearanceType(clearance);
  old->GetMaterialDir(material);
  return before.farEdge || (clearance == ZELIJovNewWallOnEdge::MonoDir && (ofRadius || material == ZELIJovNewWallOnEdge::InsidePlane));
}

// The corners of the outline move with thickness and radius as those of the old wall did. Where it would get other corners, and on a strip that
// keeps its own ones, the lower ones go with its foot and the upper ones with its upper end.
HRESULT ZELJovNewWallOnEdgeExplode::FollowValues(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELEdge_var& edge,
                                                 const OldWall& before)
{
  ZELISpecObject_var values[2];
  ZELSmSMParameters(wall).GetThicknessParm(values[0]);
  ZELIJovNewWallOnEdge_var(wall)->GetBendRadiusParm(values[1]);
  const ZELMathVector apart = before.skin.GetNormal() * (-before.skin.DistanceTo(PointOf(edge)) / thickness);    // the edge on the other skin sinks

  const ZELListPtrZELCell corners = CellsOf(before.face, 0);
  const ZELMathLine foot(PointOf(edge), before.fromStartToEnd);
  const auto across = [&](const ZELMathPoint& place) { return place - foot.GetDirection() * ((place - foot.GetOrigin()) * foot.GetDirection()); };
  const ZELMathVector up = across(PointOf(before.face)) - foot.GetOrigin();
  const auto findRise = [&](ZELCell* end) { return (PointOf(end) - foot.GetOrigin()) * up; };
  const auto findEnds = [&](const ZELListPtrZELCell& ends) {
    const auto [lowest, highest] = std::ranges::minmax_element(ends, {}, findRise);
    return std::array{across(PointOf(*lowest)), across(PointOf(*highest))};
  };
  const std::array ends = findEnds(corners);
  const double middle = (Middle(ends[0], ends[1]) - foot.GetOrigin()) * up;
  for (const int value : {0, 1}) {
    if (!before.grown[value]) continue;
    const ZELListPtrZELCell grown = CellsOf(before.grown[value], 0);
    const auto findMove = [&](const ZELMathPoint& from, const ZELMathPoint& to) { return (to - from) / kGrowth + apart * (value == 0 ? 1 : 0); };
    const std::array grownEnds = findEnds(grown);
    const std::array ofEnds{findMove(ends[0], grownEnds[0]), findMove(ends[1], grownEnds[1])};
    const bool isSame = !before.farEdge && grown.Size() == corners.Size();
    std::vector<std::pair<ZELMathPoint, std::array<ZELMathVector, 2>>> moves;
    for (int position = 1; position <= corners.Size(); ++position) {
      const ZELMathPoint corner = PointOf(corners[position]);
      const ZELMathVector& coarse = ofEnds[findRise(corners[position]) > middle];
      moves.emplace_back(corner, std::array{isSame ? findMove(corner, PointOf(grown[position])) : coarse, coarse});
    }
    const bool isExact = (isSame || before.farEdge) && !NeedsOtherStrip(before, value == 1);
    const HRESULT status = sketch->FollowLength(values[value], ofEnds[1], moves, isExact);
    if (FAILED(status)) return status;
  }
  return S_OK;
}

// The narrow face at the edge, turned about the edge and moved to the sketch.
HRESULT ZELJovNewWallOnEdgeExplode::CreatePlane(const ZELISpecObject_var& wall, const ZELISketch_var& sketch, const ZELISpecObject_var& edge,
                                                const ZELISpecObject_var& side)
{
  const ZELMathPlane drawn = ZELPlane_var(sketch->GetAxis())->GetMathPlane();
  const ZELMathDirection normal = drawn.GetNormal();
  ZELMathPoint first, last;
  const ZELISpecObject_var turned = SheetEdge::CreatePlane(edge, side, normal);
  if (!turned || FAILED(SheetEdge::GetEnds(edge, first, last))) return E_FAIL;
  if (const HRESULT status = LayOn(wall, nullptr, turned); FAILED(status)) return status;
  const ZELIPwuParm_var length =
    ZELIPwuParmFactory_var(container)->CreateLength("Length", normal * (drawn.GetOrigin() - first) / 1000);
  return LayOn(wall, sketch, ZELIGSMFactory_var(container)->CreatePlaneOffset(turned, length));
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
