/*
 * Turns the records of the edges into planes, directions and flags for the code that draws a wall.
 * The constructor fetches the configuration, the factory and the two input bodies; the records
 * come later through setters, which have to be called before the queries that need a record.
 * GetData picks the record for an edge number, and the plane methods turn an axis or a point from
 * it into a skin through one common method. Planes at a vertex depend on the order of the calls,
 * because the first edge stores a height that the others reuse.
 */
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

ZELJovNewWallOnEdgeBuildTools::ZELJovNewWallOnEdgeBuildTools(ZELIJovNewWallOnEdge* built) : feature(built), specification(built)
{
  // Without a specification the factory stays null, so no plane can be made later and the plane
  // methods fail.
  if (!specification) return;
  configuration = ZELSHMSoftwareConfiguration(specification).GetConfiguration();
  factory = GetFeatureGeoFactory(specification.Get());
  if (factory) resolution = factory->GetResolution();
  isMultiEdge = feature && feature->IsMultiEdge();
  if (const ZELISHMBaseComponent_var component = specification) {
    component->GetResultIN(foldedInput, ZELMfView::Folded);
    component->GetResultIN(flatInput, ZELMfView::Flat);
  }
  ZELSmModelTools::GetBodyFromSpec(foldedInput, foldedBody);
  ZELSmModelTools::GetBodyFromSpec(flatInput, flatBody);
}

ZELJovNewWallOnEdgeBuildTools::~ZELJovNewWallOnEdgeBuildTools() = default;

ZELJovNewWallOnEdgeDataMembers* ZELJovNewWallOnEdgeBuildTools::GetData(int edge) const
{
  // With several edges the number is looked up in the global record; with a single one it plays no
  // part. The level is set anew at each access. The result is null as long as no record was handed
  // in, so callers have to test it.
  ZELJovNewWallOnEdgeDataMembers* const values = !isMultiEdge ? data : globalData ? globalData->GetEdgeData(edge) : nullptr;
  if (values) values->SetLevel(ZELSmModelTools::GetLevel(configuration));
  return values;
}

ZELListValZELISpecObject_var ZELJovNewWallOnEdgeBuildTools::GetEdges() const
{
  ZELListValZELISpecObject_var edges;
  ZELISpecObject_var single;
  if (isMultiEdge) feature->GetEdgeList(edges);
  else if (SUCCEEDED(feature->GetEdge(single))) edges.Append(single);
  return edges;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::GetNewWallOnEdgeType(ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType& type)
{
  // Preset, so that the caller has a defined type even if the feature does not set one.
  type = ZELIJovNewWallOnEdge::Automatic;
  feature->GetType(type);
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::GetExtrapolationData(unsigned char& required, double& length, int& side, ZELMathDirection& direction,
                                                            unsigned char& isOpposite, int edge)
{
  const ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
  if (!feature || !values) return E_FAIL;
  ZELListValZELISpecObject_var edges;
  feature->GetEdgeList(edges);
  required = 0;
  // A number outside the list is no error here: the feature is then asked with a null reference.
  const ZELISpecObject_var reference = edge >= 1 && edge <= edges.Size() ? edges[edge] : nullptr;
  // When nothing has to be lengthened, this may return success with the side, the direction and
  // the last flag untouched. The caller has to look at the first flag before it uses them.
  if (const HRESULT status = feature->ComputeExtrapolationData(required, length, reference); FAILED(status) || !required) return status;
  int type = 0;
  feature->GetSupportExtrapolType(type);
  side = type == ZELIJovNewWallOnEdge::BelowWall ? ZELIJovNewWallOnEdge::BelowWall : ZELIJovNewWallOnEdge::AlongWholeEdge;
  direction = values->outwards;
  isOpposite = values->position == ZELIJovNewWallOnEdge::PickedSide;
  return S_OK;
}

unsigned char ZELJovNewWallOnEdgeBuildTools::IsItNecessaryToInvert(int edge)
{
  const ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
  // The sign tells whether the edge runs along the cross product of up and inwards. With up
  // (0,0,1) and outwards (0,1,0) that product is (1,0,0), so an edge that runs towards +x gives 1
  // and one towards -x gives 0. Without a record the answer is 0.
  return values && (values->upwards ^ -values->outwards) * (values->end - values->start) > 0;
}

ZELBody* ZELJovNewWallOnEdgeBuildTools::CreatePlaneFromMathPlane(const ZELMathPlane& plane)
{
  if (!factory) return nullptr;
  const ZELPlane_var surface = factory->CreatePlane(plane);
  const std::unique_ptr<ZELTopOperator> skin(ZELCreateTopSkin(factory, ZELTopData(configuration), surface, surface->GetLimits()));
  skin->Run();
  return skin->GetResult().Get();
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreatePlane(const ZELMathAxis& axis, ZELBody_var& body, ZELMathPlane& plane)
{
  // The first two directions of the axis span the plane. It is filled before the skin is made, so
  // it is set even when the body fails.
  plane.Set(axis.GetOrigin(), axis.GetFirstDirection(), axis.GetSecondDirection());
  body = ZELBody_var(CreatePlaneFromMathPlane(plane));
  return body ? S_OK : E_FAIL;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreatePlaneFromEdge(ZELBody_var& body, ZELMathPlane& plane, int edge)
{
  ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
  ZELMathAxis axis;
  if (!values) return E_FAIL;
  if (const HRESULT status = values->CreateWallShapePlaneFromEdge(axis); FAILED(status)) return status;
  return CreatePlane(axis, body, plane);
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreatePlaneFromSelectedEdgeOnWall(ZELISpecObject_var, ZELBody_var& body, ZELMathPlane& plane, int edge)
{
  ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
  ZELMathAxis axis;
  return values && SUCCEEDED(values->CreateLimitPlaneFromSelectedEdge(axis)) ? CreatePlane(axis, body, plane) : E_FAIL;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreatePlaneForHeightLimit(ZELBody_var& body, int edge)
{
  ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
  ZELMathAxis axis;
  ZELMathPlane plane;
  return values && SUCCEEDED(values->CreatePlaneForHeightLimit(axis)) ? CreatePlane(axis, body, plane) : E_FAIL;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreatePlaneForWidthLimit(ZELBody_var& body, int side, int edge)
{
  ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
  ZELMathAxis axis;
  ZELMathPlane plane;
  return values && SUCCEEDED(values->CreatePlaneForWidthLimit(axis, side)) ? CreatePlane(axis, body, plane) : E_FAIL;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::SimplifyBodyToPlane(ZELISpecObject_var limit, ZELBody_var& plane, ZELHVTJournalList*& journal,
                                                           unsigned char& isInfinite, ZELBody* wallPlane, ZELBody* footPlane, int edge)
{
  // Reset first, so that early returns leave null pointers. Callers have to test the plane and not
  // the status: an element with no face and two vertices, such as a line, returns the status of
  // the body lookup without a plane.
  plane = nullptr;
  journal = nullptr;
  isInfinite = 0;
  ZELBody_var body;
  const HRESULT status = limit ? ZELSmModelTools::GetBodyFromSpec(limit, body) : E_FAIL;
  if (!body) return E_FAIL;
  const ZELListPtrZELCell faces = CellsOf(body, 2);
  const ZELListPtrZELCell vertices = CellsOf(body, 0);

  ZELCell* from = nullptr;
  if (faces.Size() == 1) {
    from = faces[1];
    const ZELPlane_var surface = PlaneOf(from);
    // Set before the refusal below, since the caller reads it even when it gets no plane.
    isInfinite = ZELFace_var(from)->IsInfinite();
    if (isInfinite || !surface) return E_FAIL;
    plane = ZELBody_var(CreatePlaneFromMathPlane(surface->GetMathPlane()));
  }
  else if (faces.Size() == 0 && vertices.Size() == 1) {
    from = vertices[1];
    const HRESULT done = footPlane ? CreatePlaneAtVertex(*from, wallPlane, footPlane, edge, plane) : CreatePlaneAcrossEdge(*from, edge, plane);
    if (FAILED(done)) return done;
  }
  else return faces.Size() > 1 ? E_FAIL : status;
  if (!plane) return E_FAIL;

  ZELListPtrZELCell made = CellsOf(plane, 2);
  // Made once the plane exists, so a failure leaves no journal behind. It records the new face as
  // created from the picked face or vertex.
  journal = new ZELHVTJournalList(configuration);          // the caller's
  journal->ReportCreation({from}, made);
  return status;
}

// Parallel to the foot of the wall. The first edge decides how far above it; the walls on the others end at the same height.
HRESULT ZELJovNewWallOnEdgeBuildTools::CreatePlaneAtVertex(const ZELCell& vertex, ZELBody* wallPlane, ZELBody* footPlane, int edge,
                                                           ZELBody_var& plane)
{
  const auto getPlane = [](ZELBody* body) {
    const ZELListPtrZELCell faces = FacesOf(ZELBody_var(body));
    return faces.Size() ? PlaneOf(faces[1]) : nullptr;
  };
  const ZELPlane_var foot = getPlane(footPlane);
  if (!foot) return E_FAIL;
  ZELMathPoint origin;
  ZELMathVector first, second;
  foot->GetAxis(origin, first, second);
  const ZELMathDirection upwards = first ^ second;
  // The distance stays in a member for the later calls, so edge 1 has to come before the others. A
  // vertex 30 above the foot of edge 1 also puts the limit of edge 2 at 30 above the foot of that
  // wall.
  if (edge == 1) {
    ZELMathPoint end;
    int mode = 0;
    vertex.GetPoint(end);
    feature->GetUpToVertexMode(mode);
    if (mode == ZELIJovNewWallOnEdge::AtRightAngles) {
      const ZELPlane_var wall = getPlane(wallPlane);
      const ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
      if (!wall || !values) return E_FAIL;
      const ZELMathPlane drawn = wall->GetMathPlane();
      // Shifts the point along the normal of the wall until its distance from the wall plane is
      // the way to the height limit position. With a way of 2 and a distance of 5 it moves by -3.
      end += drawn.GetNormal() * (values->GetWayTo(values->heightLimitPosition) - drawn.DistanceTo(end));
    }
    limitDistance = (end - origin) * upwards;
  }
  plane = ZELBody_var(CreatePlaneFromMathPlane({origin + upwards * limitDistance, first, second}));
  return plane ? S_OK : E_FAIL;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreatePlaneAcrossEdge(const ZELCell& vertex, int edge, ZELBody_var& plane)
{
  const ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
  if (!values) return E_FAIL;
  ZELMathPoint end;
  vertex.GetPoint(end);
  // Spanned by the upwards and outwards directions of the wall, so the plane passes through the
  // vertex and has no extent along a line at right angles to both.
  plane = ZELBody_var(CreatePlaneFromMathPlane({end, values->upwards, values->outwards}));
  return plane ? S_OK : E_FAIL;
}
