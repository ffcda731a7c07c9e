// Where an exploded feature had lengthened the part, walls take over that continue it.
#include "ZELJovDNewWallOnEdge/edges/NewWallOnEdgeErrors.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"
#include "ZELJovDNewWallOnEdge/feature/SheetBorder.h"
#include "foundation/src/PlaneDrawing.h"
#include "foundation/src/SheetEdge.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopBoolean.h"
#include "interfaces/ZELIJov_Factory.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Wall.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sketcher/ZELISketch.h"

namespace {

// The skin face that lies in the plane of another face and touches it.
ZELFace_var FindNeighbour(const SheetBorder& sheet, const ZELFace_var& strip)
{
  // Looks from the strip's edges to the cells of the sheet around them, and from those to their
  // faces, until a face passes the tests below.
  const ZELMathPlane plane = PlaneOf(strip)->GetMathPlane();
  ZELListPtrZELCell touched;
  for (const ZELCell* const edge : CellsOf(strip, 1)) edge->GetBoundedCells(sheet.body, touched);
  for (ZELCell* const cell : touched) {
    ZELListPtrZELCell faces;
    // An edge of the strip may touch a cell below a face in dimension; its faces are then one step
    // further.
    if (cell->GetDimension() == 2) faces.Append(cell);
    else cell->GetBoundedCells(sheet.body, faces);
    for (ZELCell* const candidate : faces) {
      const ZELFace_var face(candidate);
      const ZELPlane_var own = PlaneOf(face);
      // The planar test comes first, as a curved face has no plane to compare. Parallel normals
      // alone would also accept the opposite skin: in a sheet 2 thick its plane is 2 away and
      // fails the distance test.
      if (own && SheetSkins::GetKind(face) != ZELSmSideFace && own->GetMathPlane().GetNormal().IsParallel(plane.GetNormal()) &&
          std::abs(plane.DistanceTo(own->GetMathPlane().GetOrigin())) < ZELGetDefaultTolerance().GetLength())
        return face;
    }
  }
  return nullptr;
}

// The position of the strip's line that lies on an edge, or beside it on the other skin; 0 without one.
int LocateLineOn(const ZELFace_var& strip, const ZELMathPoint& start, const ZELMathPoint& end)
{
  const ZELListPtrZELCell lines = CellsOf(strip, 1);
  const ZELMathVector normal = PlaneOf(strip)->GetMathPlane().GetNormal(), along = end - start;
  const auto isOnEdge = [&](ZELCell* line) {
    const ZELMathVector place = PointOf(line) - start;
    // The ratio runs from 0 at the start to 1 at the end, so the edge must have a length. For an
    // edge from (0,0,0) to (10,0,0), a strip normal along z and a point (4,0,2), it is 0.4. Taking
    // off the parts along the edge and along the normal leaves nothing, and the line counts
    // although it lies on the other skin.
    const double ratio = place * along / along.SquareNorm(), tolerance = ZELGetDefaultTolerance().GetLength();
    return ratio > 0 && ratio < 1 && (place - along * ratio - normal * (place * normal)).Norm() < tolerance;
  };
  const auto line = std::ranges::find_if(lines, isOnEdge);
  // Lists count from 1 here, which frees 0 for no match.
  return line == lines.end() ? 0 : 1 + static_cast<int>(line - lines.begin());
}

int LocateLineOn(const ZELFace_var& strip, const ZELISpecObject_var& edge)
{
  ZELMathPoint start, end;
  // Ends that cannot be read give the same 0 as a strip without such a line.
  return SUCCEEDED(SheetEdge::GetEnds(edge, start, end)) ? LocateLineOn(strip, start, end) : 0;
}

}

// Strips that meet around a corner become one wall.
HRESULT ZELJovNewWallOnEdgeExplode::CreateTangentWalls(const ZELListPtrZELCell& strips)
{
  if (!strips.Size()) return S_OK;
  ZELBody_var loose;
  if (const HRESULT status = ZELSHMBaseBody::CreateBody(geometry, strips, loose); FAILED(status)) return status;
  const ZELJovWorkingBody owned(loose);
  const std::unique_ptr<ZELHybAssemble> join(ZELCreateTopAssemble(geometry, {}, {loose.Get()}));
  // The merge has to be asked for before Run. Strips that merge come out as one face, and the loop
  // makes one wall of a face.
  join->SetCellsToMerge(strips);
  join->Run();
  const ZELJovWorkingBody joined(join->GetResult());
  const ZELListPtrZELCell faces = FacesOf(joined);
  if (!faces.Size()) return E_FAIL;
  for (ZELCell* const face : faces) {
    // Read again in each round, so that a wall made in an earlier one counts if it has changed the
    // input.
    const SheetBorder sheet(GetSupport());
    const ZELFace_var strip(face), support = FindNeighbour(sheet, strip);
    ZELISpecObject_var wall;
    if (!support) return Fail("ZELJovNewWallOnEdgeError_NotSeparable");
    if (const HRESULT status = CreateTangentWall(strip, support, wall); FAILED(status)) return status;
  }
  return S_OK;
}

// The strip goes on from edges of the part.
void ZELJovNewWallOnEdgeExplode::DrawStrip(const PlaneDrawing& drawing, const ZELFace_var& strip)
{
  ZELListValZELISpecObject_var elements;
  // Drawn in the order of CellsOf, which LocateLineOn also uses: its position therefore finds the
  // drawn element too.
  for (ZELCell* const line : CellsOf(strip, 1)) elements.Append(drawing.Draw(*ZELEdge_var(line)));
  // Describe has gathered these edges for all strips, so those of other strips are passed over.
  for (const ZELISpecObject_var& edge : lengthened) {
    const int position = LocateLineOn(strip, edge);
    if (!position) continue;
    ZELINewDescendants_var(drawing.GetSketch())->Append(edge);
    ZELI2DWFFactory_var(drawing.GetSketch())->CreateConstraint(elements[position], edge, ZELI2DWFFactory::Coincidence);
  }
  drawing.Constrain();
}

HRESULT ZELJovNewWallOnEdgeExplode::CreateTangentWall(const ZELFace_var& face, const ZELFace_var& support,
                                                      ZELISpecObject_var& continuation)
{
  ZELISpecObject_var sketch;
  // The missing edge tells CreateSketch to draw a strip instead of a wall's outline.
  if (const HRESULT status = CreateSketch(face, nullptr, sketch); FAILED(status)) return status;
  ZELMathVector outwards;
  ZELMathPoint place = PointOf(support);
  const SheetBorder sheet(GetSupport());
  if (const HRESULT status = ZELSmNewTopoTools().GetVectorInverseMatter(support, place, sheet.body, outwards); FAILED(status)) return status;
  const ZELMathDirection normal = ZELPlane_var(ZELISketch_var(sketch)->GetAxis())->GetMathPlane().GetNormal();
  const ZELListPtrZELCell borders = CellsOf(support, 1);
  const auto border = std::ranges::find_if(borders, [&](ZELCell* edge) {
    ZELVertex_var start, end;
    ZELEdge_var(edge)->GetVertices(start, end);
    // The side face is asked for as well, because it becomes a reference below and helps to place
    // the sketch plane.
    return sheet.GetEnd(edge).side && LocateLineOn(face, PointOf(start), PointOf(end));
  });
  if (border == borders.end()) return Fail("ZELJovNewWallOnEdgeError_NotSeparable");
  const ZELISpecObject_var tangency = FeaturizeCell(support), edge = FeaturizeCell(*border), side = FeaturizeCell(sheet.GetEnd(*border).side);
  continuation = factory->CreateWall(part, 0);
  const ZELIJov_Wall_var wall = continuation;
  if (!wall) return E_FAIL;
  // Noted before its values are set, so that a failure below still lets Explode undo it.
  made.Add(continuation);
  HRESULT status = wall->SetPosition(0);
  if (SUCCEEDED(status)) status = wall->SetProfile(sketch);
  // The side depends on how the sketch was turned. A normal (0,0,1) with outwards (0,0,-1) gives
  // -1 and so 1; with outwards (0,0,1) it is -1.
  if (SUCCEEDED(status)) status = wall->SetMaterialDir(normal * outwards < 0 ? 1 : -1);
  if (SUCCEEDED(status)) status = wall->AddTangentTo(tangency);
  if (SUCCEEDED(status)) status = LayOn(continuation, sketch, SheetEdge::CreatePlane(edge, side, normal));
  return FAILED(status) ? status : Finish(continuation, sketch);
}
