// Where the bends of neighbouring walls would run into each other, both end.
#include "ZELJovDNewWallOnEdge/relimitation/WallCorner.h"
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdge.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetWrappers.h"

namespace {

// The skin of a wall, or that on which its bend begins.
class Skin
{
public:
  explicit Skin(const ZELBody_var& skin)
  {
    skin->GetAllCells(faces, 2);
    const ZELPlane_var surface = faces.Size() ? ZELFace_var(faces[1])->GetSurface()->GetSupport() : nullptr;
    if (!surface) return;
    short orientation = 1;
    skin->GetOrientation(faces[1], orientation);
    plane = surface->GetMathPlane();
    intoSheet = plane.GetNormal() * orientation;
  }

  ZELMathPlane GetPlane() const { return {plane.GetOrigin(), intoSheet}; }

  // Whether the skin lies on both sides of the point along a direction.
  bool Spans(const ZELMathPoint& point, const ZELMathDirection& along) const
  {
    if (corners.empty()) {
      ZELListPtrZELCell vertices;
      for (ZELCell* const face : faces) face->GetAllCells(vertices, 0);
      for (const ZELCell* const vertex : vertices) vertex->GetPoint(corners.emplace_back());
    }
    double low = 0, high = 0;
    for (const ZELMathPoint& corner : corners) {
      low = std::min(low, (corner - point) * along);
      high = std::max(high, (corner - point) * along);
    }
    return low < 0 && high > 0;
  }

private:
  mutable std::vector<ZELMathPoint> corners;               // of the faces, found when they are first needed
  ZELListPtrZELCell faces;
  ZELMathPlane plane;
  ZELMathDirection intoSheet;
};

bool IsOn(const ZELMathPoint& point, const ZELBody_var& skin)
{
  const ZELGeoFactory_var factory = skin->GetFactory();
  const std::unique_ptr<ZELTopOperator> draw(ZELCreateTopVertex(factory, {}, factory->CreateCartesianPoint(point)));
  draw->Run();
  const ZELJovWorkingBody vertex(draw->GetResult());
  ZELListPtrZELCell cells, under;
  vertex->GetAllCells(cells, 0);
  cells[1]->GetBoundedCells(skin, under);
  return under.Size() != 0;
}

}

// The part's skin ends where an earlier bend begins, and the new bend with it. What the wall has beside it would run into that bend.
void ZELJovNewWallOnEdge::FindEarlierBends(EdgeStrip& strip) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  const Skin skin(strip.wall);
  const ZELPlane_var support = strip.extension ? nullptr : strip.support->GetSurface()->GetSupport();
  ZELMathLine corner;
  if (!support || support->GetMathPlane().Intersect(skin.GetPlane(), corner) != 1) return;
  const ZELMathDirection along = strip.GetAlong();
  const ZELMathVector intoPart = values.upwards * (strip.isRisen ? 1 : -1);
  const double setback = strip.radius * std::tan(intoPart.GetAngleTo(skin.GetPlane().GetNormal()) / 2);
  const ZELMathLine contact(corner.GetOrigin() - values.outwards * setback, along);

  const auto isBesideBend = [&](const ZELCell* border) {
    ZELListPtrZELCell neighbours;
    border->GetBoundedCells(part, neighbours);
    return std::ranges::any_of(neighbours, [](ZELCell* neighbour) {
      return SheetSkins::GetKind(neighbour) != ZELSmSideFace && ZELSmRevolFace(ZELFace_var(neighbour)).IsCylindrical();
    });
  };
  ZELListPtrZELCell borders;
  strip.support->GetAllCells(borders, 1);
  for (ZELCell* const border : borders) {
    ZELVertex_var first, last;
    ZELMathPoint start, end;
    double onBorder, onContact;
    if (FAILED(ZELEdge_var(border)->GetVertices(first, last)) || !first || !last) continue;
    first->GetPoint(start);
    last->GetPoint(end);
    if (along.IsParallel(end - start)) continue;           // the new bend follows that one directly
    const double beside = resolution / start.DistanceTo(end);
    if (!contact.Intersect(ZELMathLine(start, end), -ZELMathInfinite, ZELMathInfinite, -beside, 1 + beside, resolution, onBorder, onContact))
      continue;
    const ZELMathPoint crossing = contact.EvalPoint(onContact);
    if (skin.Spans(crossing, along) && (keepsClear || isBesideBend(border)))
      strip.stops[(crossing - Middle(strip.ends[0], strip.ends[1])) * along > 0 ? 1 : 0] = crossing;
  }
}

HRESULT ZELJovNewWallOnEdge::FindCorners()
{
  for (EdgeStrip& strip : strips) FindEarlierBends(strip);
  if (strips.size() < 2) return S_OK;

  std::vector<Skin> skins;
  std::vector<ZELJovWorkingBody> supports;
  for (const EdgeStrip& strip : strips) {
    skins.emplace_back(strip.wall.Get());
    ZELBody_var support;
    if (strip.extension) support = ZELSHMBaseBody(strip.extension.Get()).GetBody();
    else ZELSHMBaseBody(part).CreateBody({strip.support.Get()}, support);
    supports.emplace_back(support);
  }
  for (std::size_t first = 0; first < strips.size(); ++first) {
    for (std::size_t second = first + 1; second < strips.size(); ++second) {
      const std::optional<ZELMathPoint> crossing =
        FindBendCrossing(Skin(supports[first]).GetPlane(), skins[first].GetPlane(), skins[second].GetPlane(),
                         strips[first].radius);
      const auto reaches = [&](std::size_t index) {
        return skins[index].Spans(*crossing, strips[index].GetAlong()) && IsOn(*crossing, supports[index]);
      };
      if (!crossing || !reaches(first) || !reaches(second)) continue;
      for (EdgeStrip* const strip : {&strips[first], &strips[second]}) {
        const ZELMathPoint middle = Middle(strip->ends[0], strip->ends[1]);
        const auto getPlace = [&](const ZELMathPoint& point) { return (point - middle) * strip->GetAlong(); };
        std::optional<ZELMathPoint>& corner = strip->corners[getPlace(*crossing) > 0 ? 1 : 0];
        if (!corner || std::abs(getPlace(*crossing)) < std::abs(getPlace(*corner))) corner = crossing;
      }
    }
  }
  for (const EdgeStrip& strip : strips)
    if (strip.corners[0] && strip.corners[1] && (*strip.corners[1] - *strip.corners[0]) * strip.GetAlong() < resolution)
      return Fail("ZELJovNewWallOnEdgeError_NoRoomForBend", {strip.ends[0].DistanceTo(strip.ends[1]), strip.radius - thickness});
  return S_OK;
}
