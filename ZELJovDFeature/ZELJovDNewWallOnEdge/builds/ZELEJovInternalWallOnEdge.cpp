// The wall on several edges for other products.
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/feature/BendEndsAround.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopBoolean.h"
#include "interfaces/ZELIJovInternalWallOnEdge.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ModelTools.h"

// Offers the wall through another interface and keeps no state of its own. Plain settings and
// answers pass through Ask, or through Hand where the answer must change its interface, to the
// ZELIJovNewWallOnEdge of the same object. Questions about geometry go through Draw, which builds
// a temporary wall for that one call, so they cost far more than reading a setting and show the
// inputs as they are at that moment.
class ZELEJovInternalWallOnEdge : public virtual ZELIJovInternalWallOnEdge
{
  using Wall = ZELIJovNewWallOnEdge;
  using Element = const ZELIMmiMechanicalFeature_var&;

public:
  HRESULT GetEdgeList(ZELListValZELIMmiMechanicalFeature_var& edges) override { return Hand(&Wall::GetEdgeList, edges); }
  HRESULT SetEdge(Element edge) override { return Ask(&Wall::SetEdge, edge); }
  HRESULT RemoveEdge(Element edge) override { return Ask(&Wall::RemoveEdge, edge); }
  HRESULT GetType(int& type) override
  {
    // The kind is read into a variable of its own type, since an int cannot be bound to a
    // reference to the enumeration. The caller's type changes only when the query succeeds.
    Wall::ZELSmNewWallOnEdgeType definition;
    const HRESULT status = Ask(&Wall::GetType, definition);
    if (SUCCEEDED(status)) type = definition;
    return status;
  }
  // A kind out of range is not refused: -1 sets Profile, for example. The other setters that use
  // Limit replace a value in the same way, each with its own last kind.
  HRESULT SetType(int type) override { return Ask(&Wall::SetType, static_cast<Wall::ZELSmNewWallOnEdgeType>(Limit(type, Wall::Profile))); }
  HRESULT GetWallProfile(ZELIMmiMechanicalFeature_var& profile) override { return Hand(&Wall::GetWallProfile, profile); }
  HRESULT SetWallProfile(Element profile) override { return Ask(&Wall::SetWallProfile, profile); }
  HRESULT GetPlaneSupport(ZELIMmiMechanicalFeature_var& plane) override { return Hand(&Wall::GetPlaneSupport, plane); }
  HRESULT SetPlaneSupport(Element plane) override { return Ask(&Wall::SetPlaneSupport, plane); }

  HRESULT SetHeightLimitType(int type) override { return Ask(&Wall::SetHeightLimitType, Limit(type, Wall::UpToVertex)); }
  HRESULT GetHeightLimitType(int& type) override { return Ask(&Wall::GetHeightLimitType, type); }
  HRESULT GetLengthParm(ZELIPwuParm_var& parameter) override { return Hand(&Wall::GetLengthParm, parameter); }
  HRESULT GetLengthCotation(int& cotation) override { return Ask(&Wall::GetLengthCotation, cotation); }
  HRESULT SetLengthCotation(int cotation) override { return Ask(&Wall::SetLengthCotation, cotation); }
  HRESULT GetHeightLimit(ZELIMmiMechanicalFeature_var& element) override { return Hand(&Wall::GetHeightLimit, element); }
  HRESULT SetHeightLimit(Element element) override { return Ask(&Wall::SetHeightLimit, element); }
  HRESULT GetHeightLimitPosition(int& position) override { return Ask(&Wall::GetHeightLimitPosition, position); }
  HRESULT SetHeightLimitPosition(int position) override { return Ask(&Wall::SetHeightLimitPosition, Limit(position, Wall::OuterSkin)); }
  HRESULT GetHeightLimitOffsetParm(ZELIPwuParm_var& parameter) override { return Hand(&Wall::GetHeightLimitOffsetParm, parameter); }
  HRESULT SetUpToVertexMode(int mode) override { return Ask(&Wall::SetUpToVertexMode, Limit(mode, Wall::LevelWithVertex)); }
  HRESULT GetUpToVertexMode(int& mode) override { return Ask(&Wall::GetUpToVertexMode, mode); }

  HRESULT GetWidthOffsetParm(ZELIPwuParm_var& parameter, short side) override { return Hand(&Wall::GetWidthOffsetParm, parameter, side); }
  HRESULT GetWidthLimit(ZELIMmiMechanicalFeature_var& element, short side) override { return Hand(&Wall::GetWidthLimit, element, side); }
  HRESULT SetWidthLimit(Element element, short side, unsigned char aggregate) override
  {
    return Ask(&Wall::SetWidthLimit, element, side, aggregate);
  }
  HRESULT SetSwapLimits(short sign) override { return Ask(&Wall::SetSwapLimits, sign); }
  HRESULT GetSwapLimits(short& sign) override { return Ask(&Wall::GetSwapLimits, sign); }
  HRESULT ResetSwapLimits() override
  {
    // Three things are put back in order: the common sign, the override, then the sign of the
    // single edges. The first failure among the setters stops the rest, and what was already set
    // stays so.
    HRESULT status = SetSwapLimits(1);
    if (SUCCEEDED(status)) status = Ask(&Wall::SetOverrideSwapLimit, 0);
    ZELListValZELIMmiMechanicalFeature_var edges;
    if (SUCCEEDED(status)) GetEdgeList(edges);
    // Edges are numbered from 1. The sign is written as short{1} because Ask passes on the exact
    // type it is given.
    for (int edge = 1; edge <= edges.Size() && SUCCEEDED(status); ++edge) status = Ask(&Wall::SetSwapLimitsList, edge, short{1});
    return status;
  }
  HRESULT InvertSwapLimits() override { return Ask(&Wall::InvertSwapLimits); }
  HRESULT InvertSwapLimit(int edge) override { return Ask(&Wall::InvertSwapLimit, edge); }
  HRESULT AreEdgeLimitsSwapped(int edge, short& swapped) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall) return E_FAIL;
    // The answer itself is the return value here, not a status, so it cannot go through Ask, which
    // would hand it on as an HRESULT. Without a wall, swapped keeps its old value.
    swapped = wall->AreEdgeLimitsSwapped(edge);
    return S_OK;
  }
  HRESULT GetWidthLimit1Position(int& position) override { return Ask(&Wall::GetWidthLimit1Position, position); }
  HRESULT SetWidthLimit1Position(int position) override { return Ask(&Wall::SetWidthLimit1Position, Limit(position, Wall::OuterSkin)); }
  HRESULT GetWidthLimit2Position(int& position) override { return Ask(&Wall::GetWidthLimit2Position, position); }
  HRESULT SetWidthLimit2Position(int position) override { return Ask(&Wall::SetWidthLimit2Position, Limit(position, Wall::OuterSkin)); }

  HRESULT GetAngleParm(ZELIPwuParm_var& parameter) override { return Hand(&Wall::GetAngleParm, parameter); }
  HRESULT GetClearanceParm(ZELIPwuParm_var& parameter) override { return Hand(&Wall::GetClearanceParm, parameter); }
  HRESULT GetGapValueParm(ZELIPwuParm_var& parameter) override { return Hand(&Wall::GetGapValueParm, parameter); }
  HRESULT GetClearanceType(int& type) override { return Ask(&Wall::GetClearanceType, type); }
  HRESULT SetClearanceType(int type) override
  {
    // Unlike the kinds that go through Limit, a clearance out of range is refused and the wall
    // keeps the one it has.
    return type < Wall::NoClearance || type > Wall::BiDir ? E_FAIL : Ask(&Wall::SetClearanceType, type, 0);
  }
  HRESULT SetWithBend(int withBend) override { return Ask(&Wall::SetWithBend, withBend); }
  HRESULT GetWithBend(int& withBend) override { return Ask(&Wall::GetWithBend, withBend); }
  HRESULT GetBendRadiusParm(ZELIPwuParm_var& parameter) override { return Hand(&Wall::GetBendRadiusParm, parameter); }
  HRESULT GetMaterialDir(int& sign) override { return Ask(&Wall::GetMaterialDir, sign); }
  HRESULT SetMaterialDir(int sign) override { return Ask(&Wall::SetMaterialDir, sign); }
  HRESULT GetPosition(int& sign) override { return Ask(&Wall::GetPosition, sign); }
  HRESULT SetPosition(int sign) override { return Ask(&Wall::SetPosition, sign); }
  HRESULT GetSupportExtrapolType(int& type) override { return Ask(&Wall::GetSupportExtrapolType, type); }
  HRESULT SetSupportExtrapolType(int type) override { return Ask(&Wall::SetSupportExtrapolType, type); }
  HRESULT SetOrientationType(int type) override { return Ask(&Wall::SetOrientationType, Limit(type, Wall::ByPlane)); }
  HRESULT GetOrientationType(int& type) override { return Ask(&Wall::GetOrientationType, type); }

  HRESULT GetWallShapePlaneDirections(double point[3], double direction[3]) override;
  HRESULT ComputeWallReferenceLine(ZELMathPoint& point, ZELMathLine& line) override { return Ask(&Wall::ComputeWallReferenceLine, point, line); }
  HRESULT ComputeMidPosition(ZELMathPoint& middle, ZELMathDirection& direction) override
  {
    return Ask(&Wall::ComputeMidPosition, middle, direction);
  }
  HRESULT GetProfileExtremityPoints(double start[3], double end[3], double outOfStart[3], double outOfEnd[3]) override;
  HRESULT GetWallShapePlaneAndBodies(double point[3], double upwards[3]) override;
  HRESULT GetPreviewWallShapeBody(ZELBody_var& body) override;

  HRESULT GetBendExtremities(ZELListValZELIMmiMechanicalFeature_var& ends) override { return Hand(&Wall::GetBendExtremities, ends); }
  HRESULT CheckEdgeAndPlaneSupport(Element edge, Element plane, int& reason) override
  {
    return Ask(&Wall::CheckEdgeAndPlaneSupport, edge, plane, reason);
  }
  HRESULT CheckEdgeSupport(ZELIMmiMechanicalFeature_var& edge, unsigned char& duplicate) override
  {
    // The query wants a reference to a ZELISpecObject_var, which the caller's handle is not. So a
    // copy goes in, and whatever it holds afterwards is handed back, also after a failure.
    ZELISpecObject_var element = edge;
    const HRESULT status = Ask(&Wall::CheckEdgeSupport, element, duplicate);
    edge = element;
    return status;
  }
  HRESULT ComputeReferencePlanePosition(double& offset, double& angle) override
  {
    return Ask(&Wall::ComputeReferencePlanePosition, offset, angle, ZELISpecObject_var());
  }
  bool UpdateBendExtremities(int& corner) override
  {
    if (!CanGoAround()) return false;
    // corner is -1 unless the update sets it. When the wall cannot go around, the method has
    // already returned and corner is left alone.
    corner = -1;
    // The handle needs no test here: CanGoAround has just read the type through the same interface
    // and would have said no without it. Only an answer of exactly 1 counts as a change.
    return ZELIJovNewWallOnEdge_var(this)->UpdateBendExtremities(corner) == 1;
  }
  bool CheckBendExtremities() override                     // the same answer, without a change
  {
    ZELListValZELIMmiMechanicalFeature_var ends;
    GetBendExtremities(ends);
    const ZELISpecObject_var part = ZELMfResult::InputOf(ZELISpecObject_var(this), ZELMfView::Folded);
    // The order matters: the search, which is the larger work, runs only when there are at least
    // two ends and the wall is a profile along more than two edges. It looks at the folded part as
    // it is before this wall.
    return ends.Size() > 1 && CanGoAround() && BendEndsAround::Find(ZELIJovNewWallOnEdge_var(this), part);
  }

private:
  // Values below 0 become the last kind too, not the first: with 3 as the last, both -1 and 7 give
  // 3, while 0 to 3 stay as they are.
  static int Limit(int kind, int last) { return kind >= 0 && kind <= last ? kind : last; }

  template <class Query, class... Arguments> HRESULT Ask(Query query, Arguments&&... arguments) const
  {
    // The interface is asked for anew at each call. If the object does not have it, the result is
    // E_FAIL and the arguments that carry answers are not touched.
    const ZELIJovNewWallOnEdge_var wall(this);
    return wall ? ((*wall).*query)(std::forward<Arguments>(arguments)...) : E_FAIL;
  }

  // The answer as another interface of the same object; those of a list are appended.
  template <class Handle, class... Arguments>
  HRESULT Hand(HRESULT (Wall::*query)(ZELISpecObject_var&, Arguments...), Handle& answer, Arguments... arguments) const
  {
    // answer is overwritten also when the query fails, so a caller cannot keep an earlier value in
    // it. The further arguments must have exactly the types of the query: a side is a short, and
    // an int in its place would not compile.
    ZELISpecObject_var object;
    const HRESULT status = Ask(query, object, arguments...);
    answer = object;
    return status;
  }
  // Chosen when the query fills a list. What answer already holds stays in front of the new
  // objects, so a caller that counts them, such as ResetSwapLimits, starts with an empty list.
  HRESULT Hand(HRESULT (Wall::*query)(ZELListValZELISpecObject_var&), ZELListValZELIMmiMechanicalFeature_var& answer) const
  {
    ZELListValZELISpecObject_var objects;
    const HRESULT status = Ask(query, objects);
    for (const ZELISpecObject_var& object : objects) answer.Append(object);
    return status;
  }

  bool CanGoAround()
  {
    // type has no value until GetType succeeds; the order of the tests below keeps it from being
    // read before that.
    int type;
    ZELListValZELIMmiMechanicalFeature_var edges;
    // Two edges are not enough: three is the least number for which this is true.
    return SUCCEEDED(GetType(type)) && type == Wall::Profile && SUCCEEDED(GetEdgeList(edges)) && edges.Size() > 2;
  }

  // The wall as it would be built now; null, with the reason in the status, when it cannot.
  std::unique_ptr<ZELJovNewWallOnEdge> Draw(bool onlyOutline, HRESULT& status) const;
  bool ComputeIntersectionPoint(ZELIn<ZELBody> first, ZELIn<ZELBody> second, ZELMathPoint&) const;
  HRESULT GetProfileEnds(ZELJovNewWallOnEdge&, ZELMathPoint& start, ZELMathPoint& end, ZELMathDirection& outOfStart,
                         ZELMathDirection& outOfEnd) const;
};

ZEL_DIRECT(ZELIJovInternalWallOnEdge, ZELEJovInternalWallOnEdge, "ZELJov_NewWallOnEdge")

namespace {

template <class Triple> void Write(const Triple& from, double to[3])
{
  if (to) to[0] = from.x, to[1] = from.y, to[2] = from.z;
}

}

// Runs the builder as the preview does, but stops at the shape and thickens nothing. The caller
// owns the builder and must keep it for as long as it reads from it. onlyOutline is passed to
// BuildShape: the callers that need the lines of the first wall or the outline give true, the one
// that needs the drawn surface gives false.
std::unique_ptr<ZELJovNewWallOnEdge> ZELEJovInternalWallOnEdge::Draw(bool onlyOutline, HRESULT& status) const
{
  const ZELIJovNewWallOnEdge_var wall(this);
  const ZELISpecObject_var feature = wall;
  // This is the status for a wall without a feature or container. Further down it is replaced by
  // that of Initialize, and then by that of BuildShape.
  status = E_FAIL;
  if (!feature || !feature->GetFeatContainer()) return nullptr;
  auto builder = std::make_unique<ZELJovNewWallOnEdge>(feature->GetFeatContainer(), wall.Get(), "ZELJov_NewWallOnEdge_ExtFD");
  builder->ActivePreviewContext();
  status = builder->Initialize();
  if (SUCCEEDED(status)) status = builder->BuildShape(onlyOutline);
  return SUCCEEDED(status) ? std::move(builder) : nullptr;
}

// Intersects two bodies and takes the first vertex of what they have in common. It returns false
// when a body or the factory is missing, when the operator fails, or when the bodies share no
// vertex; the callers then give up with E_FAIL.
bool ZELEJovInternalWallOnEdge::ComputeIntersectionPoint(ZELIn<ZELBody> first, ZELIn<ZELBody> second, ZELMathPoint& point) const
{
  const ZELGeoFactory_var factory = GetFeatureGeoFactory(this);
  if (!first || !second || !factory) return false;
  const std::unique_ptr<ZELTopOperator> intersection(ZELCreateTopIntersect(factory, {}, first, second));
  const ZELJovWorkingBody common(intersection->Run() == 0 ? intersection->GetResult() : nullptr);
  ZELListPtrZELCell vertices;
  if (common) common->GetAllCells(vertices, 0);
  return vertices.Size() && SUCCEEDED(vertices[1]->GetPoint(point));
}

HRESULT ZELEJovInternalWallOnEdge::GetPreviewWallShapeBody(ZELBody_var& body)
{
  HRESULT status;
  const std::unique_ptr<ZELJovNewWallOnEdge> builder = Draw(true, status);
  body = nullptr;
  // Draw can succeed and still leave no outline. The status is then a success, so E_FAIL has to
  // take its place.
  if (!builder || !builder->GetWallOnEdgeWireSurfacicShape()) return FAILED(status) ? status : E_FAIL;
  // The caller receives a copy, as the builder and its hold on the outline end with this call.
  return ZELSmModelTools::CloneBody(GetFeatureGeoFactory(this), builder->GetWallOnEdgeWireSurfacicShape(), body, {});
}

// Gives a point in the middle of the first wall and a direction along the normal of its plane. The
// shape is taken before it is extrapolated, so the lengthening does not shift the middle.
HRESULT ZELEJovInternalWallOnEdge::GetWallShapePlaneDirections(double point[3], double direction[3])
{
  HRESULT status;
  const std::unique_ptr<ZELJovNewWallOnEdge> builder = Draw(false, status);
  if (!builder) return status;
  const ZELBody_var drawn = builder->GetFirstWallShapeBodyBeforeExtrapolation();
  ZELListPtrZELCell vertices;
  if (drawn) drawn->GetAllCells(vertices, 0);
  if (!vertices.Size()) return E_FAIL;
  ZELMathVector sum;
  // Points cannot be added, so their vectors from the origin are. The mean of the vertices is the
  // middle: heights of 0, 0, 20 and 20 give 10.
  for (ZELCell* const vertex : vertices) sum += PointOf(vertex) - ZELMathPoint();

  const ZELMathPoint middle = ZELMathPoint() + sum / vertices.Size();
  const ZELMathPlane drawnIn = builder->GetFirstWallShapePlane();
  const ZELMathDirection normal = drawnIn.GetNormal();
  int type = Wall::Automatic;
  GetType(type);
  if (type == Wall::Profile) {
    // For a profile the mean of the vertices need not lie in the plane it was drawn in. It is
    // moved against the normal by its distance: 3 in front of the plane means 3 back.
    Write(middle - normal * drawnIn.DistanceTo(middle), point);
    Write(normal, direction);
    return S_OK;
  }

  const ZELIJovNewWallOnEdge_var wall(this);
  double thickness;
  wall->GetThickness(thickness);
  int material, position;
  wall->GetMaterialDir(material);
  wall->GetPosition(position);
  ZELISpecObject_var plane;
  // With the automatic type and a plane that can be read, the sign of the material is turned round
  // before it is used.
  const int side = wall->IsAutomaticType() && SUCCEEDED(wall->GetPlaneSupport(plane)) ? -material : material;
  // With a thickness of 2, side 1 and position 1, the point moves 2 against the normal and the
  // direction is the normal. With side -1 the point stays in the middle and the direction is
  // reversed.
  Write(side == 1 ? middle - normal * (thickness * position) : middle, point);
  Write(normal * (side * position), direction);
  return S_OK;
}

HRESULT ZELEJovInternalWallOnEdge::GetWallShapePlaneAndBodies(double point[3], double upwards[3])
{
  HRESULT status;
  const std::unique_ptr<ZELJovNewWallOnEdge> builder = Draw(true, status);
  if (!builder) return status;
  const ZELListPtrZELBody lines = builder->GetListOfBodyForFirstWallShape();
  ZELMathPoint corner;
  // The lines are read by their place in the list, so a list of another length than four is
  // refused. The corner is where the first two meet.
  if (lines.Size() != 4 || !ComputeIntersectionPoint(lines[1], lines[2], corner)) return E_FAIL;
  ZELMathVector first, second;
  // Both axes come from one call; only the second is handed out, as the upward direction.
  builder->GetFirstWallShapePlane().GetDirections(first, second);
  Write(corner, point);
  Write(second, upwards);
  return S_OK;
}

// Finds both ends of the wall and the directions that lead out of it there. A profile takes them
// from its chain of edges, the other types from the lines of the first wall. The four arrays are
// written only at the very end, so a failure leaves them as they were.
HRESULT ZELEJovInternalWallOnEdge::GetProfileExtremityPoints(double start[3], double end[3], double outOfStart[3], double outOfEnd[3])
{
  HRESULT status;
  const std::unique_ptr<ZELJovNewWallOnEdge> builder = Draw(true, status);
  if (!builder) return status;
  const ZELIJovNewWallOnEdge_var wall(this);
  ZELMathPoint first, last;
  ZELMathDirection outOfFirst, outOfLast;
  int type = Wall::Automatic;
  GetType(type);
  if (type == Wall::Profile) status = GetProfileEnds(*builder, first, last, outOfFirst, outOfLast);
  else {
    const ZELListPtrZELBody lines = builder->GetListOfBodyForFirstWallShape();
    // The first line meets the second at the start and the fourth at the end.
    if (lines.Size() != 4 || !ComputeIntersectionPoint(lines[1], lines[2], first) || !ComputeIntersectionPoint(lines[1], lines[4], last))
      return E_FAIL;
    ZELMathPoint edgeStart, edgeEnd;
    status = wall->GetStartAndEndPoints(edgeStart, edgeEnd);
    outOfLast = edgeEnd - edgeStart;
    outOfFirst = -outOfLast;
    double offset1, offset2;
    wall->GetWidthOffset(offset1, 1);
    wall->GetWidthOffset(offset2, 2);
    // Positive offsets shorten the wall, since each end moves towards the other. On an edge from 0
    // to 100, offsets of 5 and 10 put the ends at 5 and 90.
    first += outOfLast * offset1;
    last += outOfFirst * offset2;
  }
  if (FAILED(status)) return status;
  Write(first, start);
  Write(last, end);
  Write(outOfFirst, outOfStart);
  Write(outOfLast, outOfEnd);
  return S_OK;
}

// A swept profile goes from where it was drawn to the other end of the chain of edges.
HRESULT ZELEJovInternalWallOnEdge::GetProfileEnds(ZELJovNewWallOnEdge& builder, ZELMathPoint& start, ZELMathPoint& end,
                                                  ZELMathDirection& outOfStart, ZELMathDirection& outOfEnd) const
{
  const ZELIJovNewWallOnEdge_var wall(this);
  const double tolerance = ZELGetDefaultTolerance().GetLength();
  // Gives the end of an edge that is not the known one, whichever way the edge runs. With 0 known,
  // an edge from 0 to 50 and one from 50 to 0 both give 50. The tolerance is needed because the
  // known point is computed and may differ slightly from the stored end.
  const auto getOther = [&](const ZELISpecObject_var& edge, const ZELMathPoint& known, ZELMathPoint& other) {
    ZELMathPoint first, last;
    const HRESULT status = wall->GetStartAndEndPointsOfEdge(edge, first, last);
    other = known.DistanceTo(first) > tolerance ? first : last;
    return status;
  };
  const auto chain = builder.GetBuildTools()->FindChain();
  if (!chain) return E_FAIL;
  const ZELListValZELISpecObject_var& edges = chain->edges;
  // The start is the foot of the profile on the first edge, and the far end of that edge gives the
  // direction there.
  start = chain->foot.onEdge;
  if (const HRESULT status = getOther(edges[1], start, end); FAILED(status)) return status;
  outOfEnd = end - start;
  // This must be taken before end is replaced below: the way out at the start follows the first
  // edge, not the whole chain.
  outOfStart = -outOfEnd;
  if (edges.Size() == 1) return S_OK;
  ZELMathPoint unused, before;
  builder.GetProfileBasedExtremityPoints(unused, end);
  // The way out at the end follows the last edge. For edges from (0,0) to (100,0) and on to
  // (100,60), the start points along (-1,0), and the end at (100,60) points along (0,1).
  const HRESULT status = getOther(edges[edges.Size()], end, before);
  outOfEnd = end - before;
  return status;
}
