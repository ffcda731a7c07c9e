// Planes that stand for the elements at which a wall on edges ends.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"

// Turns the element that limits a wall into one plane, whether a face or a point was picked. A
// single bounded planar face gives its own plane. A lone vertex gives one parallel to the foot of
// the wall if a foot plane is passed, else one across the edge. With a foot plane the first edge
// has to be handled before the others, because it stores limitDistance, which they reuse.
HRESULT ZELJovNewWallOnEdgeBuildTools::SimplifyBodyToPlane(ZELISpecObject_var limit, ZELBody_var& plane, ZELHVTJournalList*& journal,
                                                           unsigned char& isInfinite, ZELBody* wallPlane, ZELBody* footPlane, int edge)
{
  plane = nullptr;
  journal = nullptr;
  isInfinite = 0;
  ZELBody_var body;
  // This status is also the answer for a body without faces that is not a lone vertex, so a
  // success can come with a null plane.
  const HRESULT status = limit ? ZELSmModelTools::GetBodyFromSpec(limit, body) : E_FAIL;
  if (!body) return E_FAIL;
  const ZELListPtrZELCell faces = CellsOf(body, 2);
  const ZELListPtrZELCell vertices = CellsOf(body, 0);

  ZELCell* from = nullptr;
  if (faces.Size() == 1) {
    from = faces[1];
    const ZELPlane_var surface = PlaneOf(from);
    // Written before the return, so the caller gets it along with the E_FAIL.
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
  if (edge == 1) {
    ZELMathPoint end;
    int mode = 0;
    vertex.GetPoint(end);
    feature->GetUpToVertexMode(mode);
    // The vertex is first dropped onto the wall's plane and its height is taken there. With a wall
    // leaning at 45 degrees through the foot's origin, a vertex 10 straight above that origin
    // lands 5 above the foot, so limitDistance is 5 instead of 10.
    if (mode == ZELIJovNewWallOnEdge::AtRightAngles) {
      const ZELPlane_var wall = getPlane(wallPlane);
      if (!wall) return E_FAIL;
      const ZELMathPlane plane = wall->GetMathPlane();
      end = end - plane.GetNormal() * plane.DistanceTo(end);
    }
    limitDistance = (end - origin) * upwards;
  }
  plane = ZELBody_var(CreatePlaneFromMathPlane({origin + upwards * limitDistance, first, second}));
  return plane ? S_OK : E_FAIL;
}

// The vertex only fixes the place along the edge. Both directions come from the data of this edge,
// so limitDistance plays no part.
HRESULT ZELJovNewWallOnEdgeBuildTools::CreatePlaneAcrossEdge(const ZELCell& vertex, int edge, ZELBody_var& plane)
{
  const ZELJovNewWallOnEdgeDataMembers* const values = GetData(edge);
  if (!values) return E_FAIL;
  ZELMathPoint end;
  vertex.GetPoint(end);
  plane = ZELBody_var(CreatePlaneFromMathPlane({end, values->upwards, values->outwards}));
  return plane ? S_OK : E_FAIL;
}
