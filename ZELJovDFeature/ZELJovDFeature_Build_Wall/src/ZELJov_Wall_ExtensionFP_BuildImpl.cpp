/*
 * Builds a wall flat by carrying its folded shape over with one rigid motion. The steps run in a
 * fixed order: find or make the map, move the shape with it, lay a tangent wall on the flat skin,
 * and bind the map to the faces that result. A wall without tangency gets a map of its own; a
 * tangent one takes the map of the face under it, if that is rigid, or a motion computed at one of
 * its edges. The map, the side and the lying edges pass from step to step, and the sheet is
 * thickened last.
 */
#include "ZELJovDFeature_Build_Wall/src/ZELJov_Wall_ExtensionFP_BuildImpl.h"
#include "ZELJovDFeature_Build_Wall/src/ZELJovWallFPShapeOperator.h"
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/InducedTransformation.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/SimplifyAttribute.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

ZEL_CHAINED(ZELIBuild, ZELJov_Wall_ExtensionFP_BuildImpl, "ZELJov_Wall_ExtFP")

namespace {

constexpr char kNoPlace[] = "ZELJovD_Wall_Error_ERR_0200";

// From this level of the sheet-metal configuration on, a wall must lie on its support along as many edges flat as folded.
constexpr short kCountsLyingEdges = 153;

// The frame of a point, an edge's direction and the way through the sheet; fails when the points do not span one.
HRESULT MakeFrame(const ZELMathPoint& origin, const ZELMathPoint& along, const ZELMathPoint& through, ZELMathAxis& frame)
{
  // The third direction is the cross product, so it stands on both others. Points (0,0,0),
  // (10,0,0) and (0,0,2) give u = (10,0,0), w = (0,0,2) and u ^ w = (0,-20,0). For points on one
  // line the product is zero.
  const ZELMathVector u = along - origin, w = through - origin;
  frame.SetOrigin(origin);
  return frame.SetDirections(u, w, u ^ w);
}

}

HRESULT ZELJov_Wall_ExtensionFP_BuildImpl::BuildSlaveShape()
{
  const ZELIJov_Wall_var wall = _Feature;
  const ZELISHMBaseComponent_var component = _Feature;
  if (!wall || !component || !_Factory) return E_FAIL;
  trim = {};

  ZELISpecObject_var shape;
  component->GetShape(shape, ZELMfView::Folded);
  component->GetResultIN(foldedInput, ZELMfView::Folded);
  component->GetResultIN(flatInput, ZELMfView::Flat);
  component->GetShape(_CurrentSpec, ZELMfView::Flat);
  foldedShape = ZELSmModelTools::GetBodyFromSpec(shape);
  if (!foldedShape) return FailOnProfile(kNoPlace);
  // The folded build puts this attribute on tangent walls only. Its presence therefore stands for
  // tangency, and its value only for the simplifying.
  const auto* const joined = static_cast<ZELSHMSimplifyAttribute*>(foldedShape->GetAttribute(ZELSHMSimplifyAttribute::GetId()));
  isTangent = joined != nullptr;
  trim.simplified = joined && joined->GetSimplifyMode() != 0;
  _FirstInputs.Append(shape);

  // Each step uses what the one before has left in the members, so the first failure ends the
  // build. The map is bound after the loop, because laying the wall replaces the body whose faces
  // it gets.
  for (const auto step : {&ZELJov_Wall_ExtensionFP_BuildImpl::MakeMap, &ZELJov_Wall_ExtensionFP_BuildImpl::MoveShape,
                          &ZELJov_Wall_ExtensionFP_BuildImpl::LayOnFlatSupport})
    if (const HRESULT status = (this->*step)(); FAILED(status)) return status;
  BindMap();
  return S_OK;
}

HRESULT ZELJov_Wall_ExtensionFP_BuildImpl::MakeMap()
{
  if (!isTangent) {
    if (const HRESULT status = _MapFactory->CreateMap(ZELIMapRigid::ClassName(), map); FAILED(status)) return status;
    // A wall that stands on a sheet is not added to a graph here, unlike one that begins the
    // sheet.
    if (ZELJovStandsOnSheet(_Feature)) return S_OK;
    ZELIMapGraph_var sheet;                                // the first wall of a part begins its flat sheet
    _MapFactory->GetGraph(sheet);
    return sheet->Add(map);
  }

  // Also fills the lying edges: the first one serves to compute the motion, and all of them are
  // laid on the flat skin later.
  const ZELFace_var face = FindSupport(foldedShape, ZELSmModelTools::GetBodyFromSpec(foldedInput), lyingEdges);
  if (!face) return FailOnProfile(kNoPlace);
  // Kept for the skins of the folded and the flat input, which have to be taken from the same
  // side.
  side = SheetSkins::GetKind(face) == ZELSmFirstSkin ? 1 : -1;
  ZELIMapTransformation_var ofSupport;
  const ZELISHMTransformation_var maps = _Feature;
  if (!maps || FAILED(maps->GetMap(face, ofSupport))) return FailOnProfile(kNoPlace);
  return FollowSupport(ofSupport);
}

HRESULT ZELJov_Wall_ExtensionFP_BuildImpl::FollowSupport(ZELIMapTransformation_var& ofSupport)
{
  // A rigid support carries the wall along unchanged, so both share one map object and no new
  // entry in the graph is needed.
  if (ZELIMapRigid_var(ofSupport)) {
    map = ofSupport;
    return S_OK;
  }
  ZELMathTransformation motion;
  // The wall moves as a whole, so one edge is enough to determine its motion.
  const ZELEdge_var edge(lyingEdges[1]);
  const HRESULT status = ZELIMapAnalytic_var(ofSupport) ? ComputeAnalyticUnfoldTransformation(edge, *ofSupport, motion)
                                                        : ComputeInducedUnfoldTransformation(edge, *ofSupport, motion);
  if (FAILED(status)) return FailOnProfile(kNoPlace);
  if (const HRESULT made = _MapFactory->CreateMap(ZELIMapRigid::ClassName(), map); FAILED(made)) return made;
  ZELIMapRigid_var(map)->SetTransformation(motion);
  ZELIMapGraph_var sheet;
  // The new map joins the graph of its support, so that both belong to one flat sheet. A support
  // without a graph is no failure.
  return SUCCEEDED(ofSupport->GetGraph(sheet)) ? sheet->Add(map) : S_OK;
}

HRESULT ZELJov_Wall_ExtensionFP_BuildImpl::MoveShape()
{
  map->SetDone(true);
  map->SetInput(foldedShape);
  if (const HRESULT status = map->Run(ZELTopData(_Configuration, _Journal.get())); FAILED(status)) return status;
  _ShapeBody = map->GetImage(foldedShape);
  return _ShapeBody ? S_OK : E_FAIL;
}

HRESULT ZELJov_Wall_ExtensionFP_BuildImpl::LayOnFlatSupport()
{
  if (!isTangent) return S_OK;
  _Journal->Tass();
  ZELListPtrZELCell edgesToMerge;
  // The lying edges belong to the folded shape, and the journal of the move tells what became of
  // them. An edge without a child, or with several, has no clear counterpart and is left out.
  for (ZELCell* const edge : lyingEdges) {
    ZELListPtrZELCell children;
    ZELMfJournalToolsBox::FindChildren(_Journal.get(), edge, children);
    if (children.Size() == 1) edgesToMerge.Append(children[1]);
  }
  // Two edges can have the same child, and counting it twice would upset the comparison of numbers
  // below.
  edgesToMerge.RemoveDuplicates();
  if (edgesToMerge.Size() == 0) return FailOnProfile(kNoPlace);
  if (const HRESULT status = trim.ExtractSkin(flatInput, side, _Thickness, ZELTopData(_Configuration)); FAILED(status)) return status;

  const ZELJovWorkingBody moved(_ShapeBody);
  ZELJovWallFPShapeOperator lay(_Factory, ZELTopData(_Configuration, _Journal.get()), moved.Get(), ZELSmModelTools::GetBodyFromSpec(flatInput));
  lay.SetTangentWallCreation(true);
  lay.SetExtractBody(trim.skin);
  lay.SetEdgesToMerge(edgesToMerge);
  if (trim.simplified) lay.SetSimplifyMode(kMergesFaces);
  if (lay.Run() != 0) return ZELError::GetReturn(2, lay.GetError());
  _ShapeBody = lay.GetResult();
  lay.GetLyingOnEdges(trim.edges, trim.sides);

  const short level = ZELSHMSoftwareConfiguration::Of(_Configuration.Get()).GetLevel();
  // With two edges to merge and only one found lying, the wall fails from level 153 on. At level
  // 152 it passes, since there one lying edge is enough.
  if (level >= kCountsLyingEdges && trim.edges.Size() != edgesToMerge.Size()) return FailOnProfile("ZELJovD_Wall_Error_ERR_0203");
  return _ShapeBody && trim.edges.Size() ? S_OK : FailOnProfile(kNoPlace);
}

void ZELJov_Wall_ExtensionFP_BuildImpl::BindMap()
{
  const ZELListPtrZELCell faces = CellsOf(_ShapeBody, 2);
  // These are the faces of the final shape; those of the moved body are out of date once a tangent
  // wall is laid.
  for (ZELCell* const face : faces) map->AddCell(face);
  ZELIMapGraph_var sheet;
  // A curved first face gives no plane, and the graph then keeps what it has.
  const ZELPlane_var plane = ZELFace_var(faces[1])->GetSurface();
  if (plane && SUCCEEDED(map->GetGraph(sheet))) sheet->SetPlane(plane->GetMathPlane());
}

// Takes three points at the edge, its two ends and one a sheet thickness away along the material
// normal, and unrolls each. The motion is the one that brings the frame of the points onto the
// frame of their images, so a wall on a bent face stays rigid although its support is unrolled.
HRESULT ZELJov_Wall_ExtensionFP_BuildImpl::ComputeAnalyticUnfoldTransformation(const ZELEdge_var& edge, ZELIMapTransformation& ofSupport,
                                                                               ZELMathTransformation& motion)
{
  ZELVertex_var start, end;
  ZELMathVector normal;
  if (!edge || FAILED(edge->GetVertices(start, end)) || !start || !end) return E_FAIL;
  if (FAILED(ZELIJov_Wall_var(_Feature)->GetMaterialNormal(normal, nullptr))) return E_FAIL;
  ZELMathPoint points[3];
  start->GetPoint(points[0]);
  end->GetPoint(points[1]);
  // Start and end coincide there and would give no direction, so another point of the edge takes
  // the place of the end.
  if (start == end) edge->GetPoint(points[1]);             // a closed edge
  points[2] = points[0] + normal * _Thickness;

  ZELMathPoint images[3];
  for (int index = 0; index < 3; ++index) {
    // An analytic map that is not cylindrical cannot unroll points and fails here.
    const ZELISHMMapCylindric_var unroll(&ofSupport);
    if (!unroll || FAILED(unroll->GetImage(points[index], images[index]))) return E_FAIL;
  }
  ZELMathAxis folded, flat;
  if (FAILED(MakeFrame(points[0], points[1], points[2], folded)) || FAILED(MakeFrame(images[0], images[1], images[2], flat))) return E_FAIL;
  motion = ZELMathTransformation(folded, flat);
  return S_OK;
}

HRESULT ZELJov_Wall_ExtensionFP_BuildImpl::ComputeInducedUnfoldTransformation(const ZELEdge_var& edge, ZELIMapTransformation& ofSupport,
                                                                              ZELMathTransformation& motion)
{
  const ZELTopData topData(_Configuration);
  // Skins of its own are used, so that the trim of the wall is not touched. The folded skin is the
  // one on which the edge lies, the flat one the target to which it goes.
  TangentTrim folded, flat;
  if (FAILED(folded.ExtractSkin(foldedInput, side, _Thickness, topData)) || FAILED(flat.ExtractSkin(flatInput, side, _Thickness, topData)))
    return E_FAIL;
  ZELSmComputeInduceAnalyticTransformation induce(topData, {edge.Get()}, &ofSupport);
  induce.SetContainerOfSuportingCell(folded.skin.Get());
  induce.SetTargetOfPoseSur(flat.skin.Get());
  induce.SetContext(_Feature);
  induce.Run();
  // The transformation comes as an object that is released here, so its value is copied out.
  const std::unique_ptr<ZELMathTransformation> found(induce.GetInduceMathTransfo());
  if (!found) return E_FAIL;
  motion = *found;
  return S_OK;
}

HRESULT ZELJov_Wall_ExtensionFP_BuildImpl::BuildSlaveResult()
{
  const ZELIJov_Wall_var wall = _Feature;
  if (!wall) return E_FAIL;
  int direction;
  // Read from the wall again, because the folded build may have turned it over.
  wall->GetMaterialDir(direction);
  SetReportTransformation(true);
  if (FAILED(BuildSheet(ZELMfView::Flat, flatInput, direction, true))) ThrowUpdateError(kNoPlace);
  return S_OK;
}
