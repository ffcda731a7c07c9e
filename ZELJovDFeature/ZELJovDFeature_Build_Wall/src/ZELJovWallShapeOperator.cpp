/*
 * Lays the single face of a wall shape on the skin that it touches. GetSurfaces finds the surface
 * of the shape and that of the one support face under it; ChangeSurface uses this pair to rebuild
 * the shape on the support's surface; PutLyingOn merges the shape with the support's skin and
 * tells which edges lie there. The exchange of surfaces is optional and comes before the merge,
 * which then works on its result. These methods answer through their arguments, while the dump
 * reads the lists kept from the last run.
 */
#include "ZELJovDFeature_Build_Wall/src/ZELJovWallShapeOperator.h"
#include "foundation/src/OperatorRecord.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELTransfoManager.h"
#include "sheet-metal-geometry/LayOn.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <memory>

namespace {

// Surfaces of one kind in the same place. Two planes count only when they coincide: a wall at an angle keeps its own.
bool AreInOnePlace(const ZELSurface_var& a, const ZELSurface_var& b)
{
  const ZELPlane_var plane = a, other = b;
  if (plane && other) {
    ZELMathLine common;
    // Only the answer 2 means one common plane. Planes that merely cross, with their line returned
    // in common, do not count.
    return plane->GetMathPlane().Intersect(other->GetMathPlane(), common) == 2;
  }
  // Reached when at least one of the two is no plane, for instance for two cylinders.
  ZELIdenticalSurSur test(a, b);
  test.Run();
  return test.IsIdentical();
}

}

ZELJovWallShapeOperator::ZELJovWallShapeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData) :
  ZELSHMVirtualTopOperator(factory, topData) {}

int ZELJovWallShapeOperator::Fail(HRESULT status)
{
  // The run has to answer with something other than 0, because its callers test for that and then
  // read the error set here.
  SetError(ZELError::ZELGetLastError(status));
  return 1;
}

HRESULT ZELJovWallShapeOperator::GetSurfaces(const ZELBody_var& shape, const ZELBody_var& support, const ZELListPtrZELCell& edges,
                                             const ZELListPtrZELFace& faces, ZELSurface_var& ofShape, ZELSurface_var& ofSupport) const
{
  ofShape = ofSupport = nullptr;
  // With neither edges nor faces nothing would limit the search, so that is refused like a missing
  // body.
  if (!shape || !support || (edges.Size() == 0 && faces.Size() == 0)) return E_FAIL;
  ZELListPtrZELCell shapeFaces, border = edges;
  shape->GetAllCells(shapeFaces, 2);
  // With several faces it would be open whose surface is to be exchanged.
  if (shapeFaces.Size() != 1) return E_FAIL;
  // Reached only with faces given, since the check above lets no call through that has neither.
  if (border.Size() == 0) shape->GetAllCells(border, 1);

  ZELBody_var made;
  if (const HRESULT status = ZELSHMBaseBody::CreateBody(GetFactory(), border, made); FAILED(status)) return status;
  const ZELJovWorkingBody wires(made);
  // The edges are laid on the support as wires, so that the faces under them can be read from the
  // laid edges.
  const std::unique_ptr<ZELHybProject> lay(ZELCreateTopPoseSur(GetFactory(), ZELTopData(), wires.Get(), support));
  lay->SetCoveredFaces(faces);
  lay->Run();
  const ZELJovWorkingBody laid(lay->GetResult());
  if (!laid) return E_FAIL;

  ZELListPtrZELCell touched;
  // An edge can lie on a face of either skin. Several edges on one face would name it several
  // times: four edges on the same face have to count as one touched face below.
  for (ZELCell* const edge : CellsOf(laid, 1)) ZELSHMEdge(edge).GetFaces(support, ZELSmFirstSkin | ZELSmSecondSkin, touched);
  touched.RemoveDuplicates();
  if (faces.Size()) {
    // The list is emptied while it is copied, then filled again with the given faces only.
    const ZELListPtrZELCell all = std::exchange(touched, {});
    for (ZELCell* const face : all)
      if (faces.Locate(ZELFace_var(face).Get())) touched.Append(face);
  }
  // None means that the shape touches nothing, and two would leave the choice of the surface open.
  if (touched.Size() != 1) return E_FAIL;

  const ZELSurface_var own = ZELFace_var(shapeFaces[1])->GetSurface();
  const ZELSurface_var other = ZELFace_var(touched[1])->GetSurface();
  // One shared surface object needs no exchange, so it ends here as well. The failure tells the
  // caller that there is nothing to replace.
  if (!own || !other || own == other || !AreInOnePlace(own, other)) return E_FAIL;
  ofShape = own;
  ofSupport = other;
  return S_OK;
}

HRESULT ZELJovWallShapeOperator::ChangeSurface(const ZELTopData& topData, const ZELBody_var& shape, const ZELBody_var& support,
                                               const ZELListPtrZELCell& edges, const ZELListPtrZELFace& faces, ZELBody_var& result) const
{
  ZELSurface_var own, other;
  if (const HRESULT status = GetSurfaces(shape, support, edges, faces, own, other); FAILED(status)) return status;

  ZELTransfoManager replace({}, GetFactory(), ZELTransfoManager::ReplacesSurfaces, topData.GetSoftwareConfiguration());
  replace.Add(shape);
  replace.Add(own, other);
  replace.Run();
  result = replace.ReadImage(shape);
  if (!result) return E_FAIL;
  ZELListPtrZELCell cells = CellsOf(shape, 2);
  shape->GetAllCells(cells, 1);
  // Faces and edges are reported, so that a later search in the journal can get from the cells of
  // the old shape to those of the new one.
  for (ZELCell* const cell : cells) replace.WriteReport(cell, topData.GetJournal());
  return S_OK;
}

HRESULT ZELJovWallShapeOperator::PutLyingOn(const ZELTopData& topData, const ZELBody_var& shape, const ZELBody_var& support,
                                            const ZELListPtrZELCell& edges, const ZELListPtrZELFace& faces, ZELBody_var& result,
                                            ZELListPtrZELCell& lyingOnEdges, ZELRawCollint& sides) const
{
  lyingOnEdges.RemoveAll();
  sides.RemoveAll();
  if (!shape || !support || (edges.Size() == 0 && faces.Size() == 0)) return E_FAIL;
  const std::unique_ptr<ZELSmMerge> merge(ZELSmCreateMerge(GetFactory(), topData, shape, support, edges, true));
  merge->SetCoveredFaces(faces);
  merge->Run();
  result = merge->GetResult();
  // Both lists run in step: the side at a position belongs to the edge at the same position, and
  // the dump relies on it.
  merge->GetLyingOnEdges(lyingOnEdges, sides, false);
  return result ? S_OK : ZELError::GetReturn(2, merge->GetError());
}

void ZELJovWallShapeOperator::DumpOutput(ZELHVTOutput& output)
{
  DumpTitle(output, "LYING ON INFORMATION");
  output << "Nb Edges lying on = " << lyingOnEdges.Size() << '\n';
  for (int position = 1; position <= lyingOnEdges.Size(); ++position)
    output << "Edge =" << lyingOnEdges[position]->GetPersistentTag() << " ,Side=" << lyingOnSides[position] << '\n';
}
