/*
 * Builds the maps that carry the faces of a folded wall into the flat pattern. With neither a bend
 * nor a tangent support, one rigid map takes in the whole shape; otherwise each edge at which the
 * shape splits from the part can start a walk from face to face. A walk begins with the motion of
 * the support and hands the motion at the end of one face on to its neighbours, so a face is laid
 * only after the one before it. The walks share the list of finished faces, and Create fails when
 * that list does not cover the shape.
 */
#include "ZELJovDNewWallOnEdge/tools/WallMaps.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/edges/WallKFactor.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <deque>

namespace {

// Not around a corner, as the two walls of an earlier bend of radius 0 meet.
bool GoesOnFrom(const ZELFace_var& support, const ZELFace_var& face, const ZELMathPoint& place)
{
  // The normals are taken at the points nearest to the place, and their sign is dropped because
  // the two faces may be oriented either way. With unit normals the bound of 0.5 accepts less than
  // 60 degrees between them: a tangent face gives 1, a square corner 0.
  ZELMathVector normals[2];
  for (const auto& [surface, normal] : {std::pair(support->GetSurface(), &normals[0]), {face->GetSurface(), &normals[1]}}) {
    ZELSurParam nearest;
    surface->ProjectParam(place, nearest);
    surface->EvalNormal(nearest, *normal);
  }
  return std::abs(normals[0] * normals[1]) > 0.5;
}

}

HRESULT WallMaps::Create()
{
  if (!feature->IsWithBend() && !feature->IsTangentToSupport()) return LeaveInPlace();

  ZELListPtrZELCell done;
  for (const auto& [edge, side] : ZELJov_KeepSideUtilities::GetSplittingElements(shape)) {
    ZELListPtrZELCell faces, supports;
    ZELSHMBody(shape).GetAroundCells(edge, faces);
    if (faces.Size() == 0 || faces[1]->GetDimension() != 2 || done.Locate(faces[1])) continue;       // it cuts the part beside a bend
    ZELSHMEdge(edge).GetFaces(foldedPart, ZELSmFirstSkin | ZELSmSecondSkin, supports);
    if (supports.Size() == 0) return E_FAIL;
    const auto flat = std::ranges::find_if(supports, [&](ZELCell* face) {
      return ZELSmFilletOperator::IsValidSupportCell(face) && GoesOnFrom(ZELFace_var(face), ZELFace_var(faces[1]), PointOf(edge));
    });
    const ZELFace_var support(flat == supports.end() ? supports[1] : *flat);   // a bend that follows another one begins at both
    if (const HRESULT status = LayFrom(support, ZELEdge_var(edge), done); FAILED(status)) return status;
  }
  const ZELListPtrZELCell all = CellsOf(shape, 2);
  return done.Size() == all.Size() ? S_OK : E_FAIL;
}

// A wall that no bend joins stays where it stands.
HRESULT WallMaps::LeaveInPlace()
{
  LaidFaces laid;
  if (const HRESULT status = ZELMapContainer().CreateMap(ZELIMapRigid::ClassName(), laid.map); FAILED(status)) return status;
  shape->GetAllCells(laid.faces, 2);
  laidFaces.push_back(laid);
  return S_OK;
}

// At the straight end of a curved sheet the wall follows the line at which it stands.
HRESULT WallMaps::GetMotionOfSupport(const ZELFace_var& support, const ZELEdge_var& entry, ZELMathTransformation& motion,
                                     ZELIMapGraph_var& sheet) const
{
  // A rigid map has one motion for the whole face. That of another analytic map depends on the
  // place, so it is evaluated at a point of the entry edge. The graph goes back to the caller so
  // that the new maps can join it.
  const ZELISHMTransformation_var maps = feature;
  ZELIMapTransformation_var ofSupport;
  if (!maps || FAILED(maps->GetMap(support, ofSupport)) || !ofSupport) return E_FAIL;
  ofSupport->GetGraph(sheet);
  if (const ZELIMapRigid_var rigid = ofSupport) return rigid->GetTransformation(motion);
  ZELMathPoint onLine;
  const ZELIMapAnalytic_var analytic = ofSupport;
  return analytic && SUCCEEDED(entry->GetPoint(onLine)) ? analytic->GetTransformationAt(onLine, motion) : E_FAIL;
}

HRESULT WallMaps::LayFrom(const ZELFace_var& support, const ZELEdge_var& firstEntry, ZELListPtrZELCell& done)
{
  struct Next
  {
    ZELCell *face, *entry;
    ZELMathTransformation motion;                          // with which the face before it ends
  };
  ZELMathTransformation motion;
  ZELIMapGraph_var sheet;
  if (const HRESULT status = GetMotionOfSupport(support, firstEntry, motion, sheet); FAILED(status)) return status;
  ZELListPtrZELCell first;
  ZELSHMBody(shape).GetAroundCells(firstEntry, first);

  // The queue makes the walk breadth-first. A face may wait in it more than once, and is skipped
  // when its turn comes again.
  std::deque<Next> waiting{{first[1], firstEntry.Get(), motion}};
  for (; !waiting.empty(); waiting.pop_front()) {
    const Next next = waiting.front();
    if (done.Locate(next.face)) continue;
    done.Append(next.face);
    const ZELFace_var face(next.face);
    const std::unique_ptr<ZELSHMBaseSurface> surface(ZELSHMBaseFace(face).GetSurface());
    LaidFaces laid{nullptr, {next.face}};
    const char* const kind = surface->IsPlanar() ? ZELIMapRigid::ClassName() : ZELIMapCylindric::ClassName();
    if (const HRESULT status = ZELMapContainer().CreateMap(kind, laid.map); FAILED(status)) return status;
    if (const ZELIMapCylindric_var bend = laid.map) {
      double length;
      // The map has to be prepared first, because the swept angle from which the length follows is
      // read from it.
      if (const HRESULT status = ZELSHMFace(face).PrepareMap(ZELISHMMapTransformation_var(bend), next.entry); FAILED(status)) return status;
      if (const HRESULT status = GetDevelopedLength(face, bend->GetAngle(), length); FAILED(status)) return status;
      bend->SetLength(length);
    }
    const ZELIMapAnalytic_var analytic = laid.map;
    analytic->SetTransformation(next.motion);
    if (sheet) sheet->Add(laid.map);
    laid.map->SetDone(true);
    laidFaces.push_back(laid);

    // Read after the length and the entry motion are set, since the end of a bend depends on both.
    ZELMathTransformation exit;
    analytic->GetTransformation(exit);
    ZELListPtrZELCell neighbours;
    face->GetAdjacentCells(shape, neighbours);
    for (ZELCell* const neighbour : neighbours) {
      ZELListPtrZELCell common;
      face->GetCommonCells(neighbour, 0, 1, common);
      if (common.Size()) waiting.push_back({neighbour, common[1], exit});
    }
  }
  return S_OK;
}

HRESULT WallMaps::GetDevelopedLength(const ZELFace_var& bend, double sweptAngle, double& length) const
{
  // The swept angle is in radians, the opening for the K-factor in degrees. A sweep of pi/2 with
  // radius 2, thickness 1 and K-factor 0.4 gives an opening of 90 and a length of 2.4 * 1.571 =
  // 3.77. Radius and K-factor both 0 give a length of 0, which is refused.
  double radius = 0, kFactor = 0;
  const double openAngle = 180 - sweptAngle * ZELRadianToDegree;
  if (const HRESULT status = GetKFactorOfBend(feature, shape, bend, thickness, openAngle, radius, kFactor); FAILED(status)) return status;
  length = (kFactor * thickness + radius) * sweptAngle;
  return length > 0 ? S_OK : ZELError::GetReturn(2, ZELMake<ZELSmModelInputError>("ZELSmModelInputError_ERR_0970", "ZELSmModelInputError"));
}
