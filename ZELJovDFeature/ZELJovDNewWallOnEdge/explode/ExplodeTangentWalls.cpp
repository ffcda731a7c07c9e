// Where an exploded feature had lengthened the part, walls take over that continue it.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/explode/ZELJovNewWallOnEdgeExplode.h"
#include "ZELJovDNewWallOnEdge/feature/SheetBorder.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopBoolean.h"
#include "interfaces/ZELIJov_Factory.h"
#include "interfaces/ZELIJov_Wall.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sketcher/ZELISketch.h"

namespace {

// The skin face that lies in the plane of another face and touches it.
ZELFace_var FindNeighbour(const SheetBorder& sheet, const ZELFace_var& strip)
{
  const ZELMathPlane plane = PlaneOf(strip)->GetMathPlane();
  ZELListPtrZELCell touched;
  for (const ZELCell* const edge : CellsOf(strip, 1)) edge->GetBoundedCells(sheet.body, touched);
  for (ZELCell* const cell : touched) {
    ZELListPtrZELCell faces;
    if (cell->GetDimension() == 2) faces.Append(cell);
    else cell->GetBoundedCells(sheet.body, faces);
    for (ZELCell* const candidate : faces) {
      const ZELFace_var face(candidate);
      const ZELPlane_var own = PlaneOf(face);
      if (own && SheetSkins::GetKind(face) != ZELSmSideFace && own->GetMathPlane().GetNormal().IsParallel(plane.GetNormal()) &&
          std::abs(plane.DistanceTo(own->GetMathPlane().GetOrigin())) < ZELGetDefaultTolerance().GetLength())
        return face;
    }
  }
  return nullptr;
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
  join->SetCellsToMerge(strips);
  join->Run();
  const ZELJovWorkingBody joined(join->GetResult());
  const ZELListPtrZELCell faces = FacesOf(joined);
  if (!faces.Size()) return E_FAIL;
  for (ZELCell* const face : faces) {
    const SheetBorder sheet(GetSupport());
    const ZELFace_var strip(face), support = FindNeighbour(sheet, strip);
    ZELISpecObject_var wall;
    if (!support) return Fail("ZELJovNewWallOnEdgeError_NotSeparable");
    if (const HRESULT status = CreateTangentWall(strip, support, wall); FAILED(status)) return status;
  }
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeExplode::CreateTangentWall(const ZELFace_var& face, const ZELFace_var& support,
                                                      ZELISpecObject_var& continuation)
{
  ZELISpecObject_var sketch;
  if (const HRESULT status = CreateSketch(face, nullptr, sketch); FAILED(status)) return status;
  ZELMathVector outwards;
  ZELMathPoint place = PointOf(support);
  if (const HRESULT status = ZELSmNewTopoTools().GetVectorInverseMatter(support, place, SheetBorder(GetSupport()).body, outwards); FAILED(status))
    return status;
  const ZELISpecObject_var tangency = FeaturizeCell(support), reference = FeaturizeCell(support);
  continuation = factory->CreateWall(part, 0);
  const ZELIJov_Wall_var wall = continuation;
  if (!wall) return E_FAIL;
  made.Add(continuation);
  HRESULT status = wall->SetPosition(0);
  if (SUCCEEDED(status)) status = wall->SetProfile(sketch);
  if (SUCCEEDED(status))
    status = wall->SetMaterialDir(ZELPlane_var(ZELISketch_var(sketch)->GetAxis())->GetMathPlane().GetNormal() * outwards < 0 ? 1 : -1);
  if (SUCCEEDED(status)) status = wall->AddTangentTo(tangency);
  if (SUCCEEDED(status)) status = CreatePlane(continuation, sketch, reference);
  return FAILED(status) ? status : Finish(continuation, sketch);
}
