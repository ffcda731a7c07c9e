// How the shape of a wall on edges gets into the flat pattern: from the part outwards, one face after the other.
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/edges/WallKFactor.h"
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/StandardTables.h"
#include <deque>

namespace {

// Not around a corner, as the two walls of an earlier bend of radius 0 meet.
bool GoesOnFrom(const ZELFace_var& support, const ZELFace_var& face, const ZELMathPoint& place)
{
  ZELMathVector normals[2];
  for (const auto& [surface, normal] : {std::pair(support->GetSurface(), &normals[0]), {face->GetSurface(), &normals[1]}}) {
    ZELSurParam nearest;
    surface->ProjectParam(place, nearest);
    surface->EvalNormal(nearest, *normal);
  }
  return std::abs(normals[0] * normals[1]) > 0.5;
}

}

HRESULT ZELJovNewWallOnEdgeBuildTools::CreateTransformationsforPropagate(ZELBody* body)
{
  laidFaces.clear();
  const ZELBody_var shape(body);
  if (!feature || !shape || !foldedBody) return E_FAIL;
  if (!feature->IsWithBend() && !feature->IsTangentToSupport()) return CreateWallTransformation(shape);

  FindArcs(shape);
  ZELListPtrZELCell done;
  for (const auto& [edge, side] : ZELJov_KeepSideUtilities::GetSplittingElements(shape)) {
    ZELListPtrZELCell faces, supports;
    ZELSHMBody(shape).GetAroundCells(edge, faces);
    if (faces.Size() == 0 || faces[1]->GetDimension() != 2 || done.Locate(faces[1])) continue;       // it cuts the part beside a bend
    ZELSHMEdge(edge).GetFaces(foldedBody, ZELSmFirstSkin | ZELSmSecondSkin, supports);
    if (supports.Size() == 0) return E_FAIL;
    const auto flat = std::ranges::find_if(supports, [&](ZELCell* face) {
      return ZELSmFilletOperator::IsValidSupportCell(face) && GoesOnFrom(ZELFace_var(face), ZELFace_var(faces[1]), PointOf(edge));
    });
    const ZELFace_var support(flat == supports.end() ? supports[1] : *flat);   // a bend that follows another one begins at both
    if (const HRESULT status = LayFrom(support, ZELEdge_var(edge), shape, done); FAILED(status)) return status;
  }
  const ZELListPtrZELCell all = CellsOf(shape, 2);
  return done.Size() == all.Size() ? S_OK : E_FAIL;
}

// A wall that no bend joins stays where it stands.
HRESULT ZELJovNewWallOnEdgeBuildTools::CreateWallTransformation(const ZELBody_var& shape)
{
  LaidFaces laid;
  if (const HRESULT status = ZELMapContainer().CreateMap(ZELIMapRigid::ClassName(), laid.map); FAILED(status)) return status;
  shape->GetAllCells(laid.faces, 2);
  laidFaces.push_back(laid);
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeBuildTools::GetMotionOfSupport(const ZELFace_var& support, const ZELEdge_var& entry,
                                                          ZELMathTransformation& motion, ZELIMapGraph_var& sheet)
{
  const ZELISHMTransformation_var maps = specification;
  ZELIMapTransformation_var ofSupport;
  if (!maps || FAILED(maps->GetMap(support, ofSupport)) || !ofSupport) return E_FAIL;
  ofSupport->GetGraph(sheet);
  if (const ZELIMapRigid_var rigid = ofSupport) return rigid->GetTransformation(motion);
  return ComputeInduceTransformation(entry, support, motion);
}

HRESULT ZELJovNewWallOnEdgeBuildTools::LayFrom(const ZELFace_var& support, const ZELEdge_var& firstEntry, const ZELBody_var& shape,
                                               ZELListPtrZELCell& done)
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
      if (const HRESULT status = ZELSHMFace(face).PrepareMap(ZELISHMMapTransformation_var(bend), next.entry); FAILED(status)) return status;
      if (const HRESULT status = GetDevelopedLength(face, bend->GetAngle(), length); FAILED(status)) return status;
      bend->SetLength(length);
    }
    const ZELIMapAnalytic_var analytic = laid.map;
    analytic->SetTransformation(next.motion);
    if (sheet) sheet->Add(laid.map);
    laid.map->SetDone(true);
    laidFaces.push_back(laid);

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

HRESULT GetKFactorOfWall(const ZELIJovNewWallOnEdge_var& wall, double radius, bool isOwnRadius, double thickness, double angle, double& kFactor)
{
  ZELISpecObject_var parameter;
  wall->GetBendRadiusParm(parameter);
  const ZELISmManageDesignTable_var table = wall;
  unsigned char found = 0;
  HRESULT status = S_OK;
  if (table)
    status = isOwnRadius ? table->GetKFactor(parameter, thickness, angle, kFactor, found)
                         : table->GetKFactor(radius, thickness, angle, kFactor, found);
  if (found) return status;
  const ZELISmManageKFactor_var values = wall;
  return values ? values->GetKFactor(radius, angle, kFactor) : E_FAIL;
}

double GetInnerRadius(const ZELBody_var& skin, const ZELFace_var& bend, double thickness)
{
  const ZELSmRevolFace round(bend);
  const ZELMathPoint place = PointOf(bend);
  ZELMathPoint onAxis;
  round.GetProjectedPointOnAxis(place, onAxis);
  const bool isOuter = NormalOf(skin, bend) * (onAxis - place) > 0;
  return round.GetMinusRadius() - (isOuter ? thickness : 0);
}

HRESULT ZELJovNewWallOnEdgeBuildTools::GetDevelopedLength(const ZELFace_var& bend, double sweptAngle, double& length)
{
  double radius = 0, kFactor = 0;
  feature->GetBendRadius(radius);
  const int arc = arcFaces.Locate(bend.Get());
  if (arc) radius = arcRadii[arc];
  if (const HRESULT status = GetKFactorOfWall(feature, radius, !arc, thickness, 180 - sweptAngle * ZELRadianToDegree, kFactor); FAILED(status))
    return status;
  length = (kFactor * thickness + radius) * sweptAngle;
  return length > 0 ? S_OK : ZELError::GetReturn(2, ZELMake<ZELSmModelInputError>("ZELSmModelInputError_ERR_0970", "ZELSmModelInputError"));
}

// At the straight end of a curved sheet the wall follows the line at which it stands.
HRESULT ZELJovNewWallOnEdgeBuildTools::ComputeInduceTransformation(const ZELEdge_var& entry, const ZELFace_var& support,
                                                                   ZELMathTransformation& motion)
{
  const ZELISHMTransformation_var maps = specification;
  ZELIMapTransformation_var ofSupport;
  ZELMathPoint onLine;
  if (!entry || !maps || FAILED(maps->GetMap(support, ofSupport)) || FAILED(entry->GetPoint(onLine))) return E_FAIL;
  const ZELIMapAnalytic_var analytic = ofSupport;
  return analytic ? analytic->GetTransformationAt(onLine, motion) : E_FAIL;
}
