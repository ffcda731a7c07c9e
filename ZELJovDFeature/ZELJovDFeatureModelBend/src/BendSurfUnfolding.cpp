// A bend in the flat pattern: the strip that its surface becomes, and the places of its walls.
#include "ZELJovDFeatureModelBend/src/ZELJovBendSurfImpl.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "interfaces/ZELIJovCylindricalBend.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/UnfoldBody.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ModelTools.h"

namespace {

// An extremity that is null, or whose type cannot be read, counts as no flat joint, and a bend
// without extremities gives false.
bool HasFlatJoint(const ZELListValZELISpecObject_var& ends)
{
  return std::ranges::any_of(ends, [](const ZELISmBendExtremity_var& end) {
    int type = 0;
    return end && SUCCEEDED(end->GetType(type)) && type == ZELSmBendEnd::FlatJoint;
  });
}

// The edges that cut the walls, each with the side to keep.
std::vector<std::unique_ptr<ZELSmRootTransfoEdge>> FindCuttingEdges(const ZELBody_var& surface)
{
  // The returned vector owns the edges. The operator is given bare pointers to them, so Unfold
  // keeps the vector alive until it has run and its results are read.
  std::vector<std::unique_ptr<ZELSmRootTransfoEdge>> cutting;
  for (const auto& [edge, side] : ZELJov_KeepSideUtilities::GetSplittingElements(surface))
    cutting.push_back(std::make_unique<ZELSmRootTransfoEdge>(*edge, nullptr, side, nullptr));
  return cutting;
}

// A number with its unit and the blanks around both; the whole text when it has none.
ZELUnicodeString FindMeasure(const ZELUnicodeString& text)
{
  // In "Radius 12.5 mm is", number is 7, the first blank after it 11 and end 14, so substr(6, 9)
  // gives " 12.5 mm " with both blanks. The whole text comes back when there is no digit, when the
  // digit is the first character and has no blank before it, or when no blank follows the unit.
  const std::size_t number = text.find_first_of("0123456789"), blank = text.find(' ', number);
  const std::size_t end = blank == ZELUnicodeString::npos ? blank : text.find(' ', blank + 1);
  return number == 0 || end == ZELUnicodeString::npos ? text : text.substr(number - 1, end - number + 2);
}

}

// The faces of a support on the bend's side that have a flat counterpart, with these at the same places.
HRESULT ZELJovBendSurfImpl::FindFlatFaces(const Support& support, ZELListPtrZELCell& folded, ZELListPtrZELCell& flat)
{
  // A label is only comparable between the two states of the part, so both inputs of the bend are
  // needed: the folded one, where the face lies now, and the flat one, where its counterpart is
  // looked for.
  ZELISpecObject_var foldedPart, flatPart;
  GetInput(ZELMfView::Folded, foldedPart);
  GetInput(ZELMfView::Flat, flatPart);
  ZELListPtrZELFace faces, opposite;
  GetFeatureFaces(support.element, support.orientation, faces, opposite);
  // DescribeWalls passes the same two lists for both supports, so what the first one left in them
  // has to go.
  folded.RemoveAll();
  flat.RemoveAll();
  for (ZELFace* const face : faces) {
    ZELListPtrZELCell counterparts;
    ZELMfBRepServices::GetCellsOfSameLabel(*face, foldedPart, flatPart, counterparts);
    ZELCell* const laid = ZELMapContainer::FindLaid(*face, counterparts).face;
    // A face without a counterpart is left out of both lists. Adding it to one alone would shift
    // all later pairs.
    if (!laid) continue;
    folded.Append(face);
    flat.Append(laid);
  }
  // One pair is enough. Without any, the error names the support, so that the designer knows which
  // wall has no place in the flat pattern.
  return flat.Size() ? S_OK : Fail("ZELJovD_Bend_Error_ERR_0002", {ZELSpecNameOf(support.element)});
}

// Gives the operator the two numbers that it needs, the thickness and the K factor. Neither is set
// unless both could be read.
HRESULT ZELJovBendSurfImpl::DescribeSheet(ZELSmUnfoldBodyOperator& unfold)
{
  if (const ZELIJovCylindricalBend_var bend = GetBend()) bend->ComputeDeduction();       // only shown: the flat pattern does not need it
  const ZELISmFeatureReadValues_var values = GetBend();
  double thickness, kFactor = 0;
  if (const HRESULT status = GetThickness(thickness); FAILED(status)) return status;
  // A bend that does not offer the values fails here; the 0 with which kFactor begins is never
  // passed on.
  if (const HRESULT status = values ? values->GetKFactor(kFactor) : E_FAIL; FAILED(status)) return status;
  unfold.SetThickness(thickness);
  unfold.SetKFactor(kFactor);
  return S_OK;
}

// Tells the operator which faces stay and which move, each as a folded list and a flat list in
// step. The fixed support is required. The moved one may be absent, but once it is there, it must
// have flat faces too.
HRESULT ZELJovBendSurfImpl::DescribeWalls(ZELSmUnfoldBodyOperator& unfold)
{
  Support fixed, moved;
  ZELListPtrZELCell folded, flat;
  GetOrientedSupports(fixed.element, fixed.orientation, moved.element, moved.orientation);
  if (const HRESULT status = FindFlatFaces(fixed, folded, flat); FAILED(status)) return status;
  // The fixed faces are handed over before the lists are filled again for the moved support.
  unfold.SetFixFacesFD(folded);
  unfold.SetFixFacesFP(flat);
  if (!moved.element) return S_OK;
  if (const HRESULT status = FindFlatFaces(moved, folded, flat); FAILED(status)) return status;
  unfold.SetMoveFacesFD(folded);
  unfold.SetMoveFacesFP(flat);
  return S_OK;
}

// Collects the folded surface, the folded supports and the flat part, describes sheet and walls,
// and runs the operator once. Any failure up to the run leaves the four bodies null and the list
// of cutting edges empty. After the run, strip and cuttingEdges are filled before the status of
// the last call is known, so a caller has to go by the returned status.
HRESULT ZELJovBendSurfImpl::Unfold(const ZELGeoFactory_var& factory, const ZELTopData& topData, const ZELTopData& ofMovedSheets,
                                   ZELBody_var& walls, ZELBody_var& skin, ZELBody_var& strip, ZELBody_var& notModified,
                                   ZELListPtrZELSmCuttingEdge& cuttingEdges)
{
  walls = skin = strip = notModified = nullptr;
  // The list owns its edges: those of an earlier call are deleted here, so they must come from new
  // and must not be held elsewhere.
  for (const ZELSmCuttingEdge* const old : cuttingEdges) delete old;
  cuttingEdges.RemoveAll();

  ZELBody_var surface, folded, flat;
  ZELISpecObject_var flatPart;
  if (const HRESULT status = GetBody(surface); FAILED(status)) return status;
  if (const HRESULT status = GetSupportShapesFD(factory, folded); FAILED(status)) return status;
  GetInput(ZELMfView::Flat, flatPart);
  ZELSmModelTools::GetBodyFromSpec(flatPart, flat);
  ZELSmUnfoldBodyOperator unfold(factory, topData);
  unfold.SetMoveTopData(ofMovedSheets);
  unfold.SetBodies(surface, folded, flat);
  if (const HRESULT status = DescribeSheet(unfold); FAILED(status)) return status;
  if (const HRESULT status = DescribeWalls(unfold); FAILED(status)) return status;

  ZELListPtrZELSmRootTransfoEdge edges;
  const std::vector<std::unique_ptr<ZELSmRootTransfoEdge>> owned = FindCuttingEdges(surface);
  // The operator's list only borrows these edges; owned is declared in this scope so that they
  // outlast the run.
  for (const auto& edge : owned) edges.Append(edge.get());
  unfold.SetEdges(edges);
  ZELListValZELISpecObject_var ends;
  GetExtremities(ends);
  // One flat joint at either end is enough to have similar edges removed for the whole strip.
  unfold.SetRemoveSimilarEdges(HasFlatJoint(ends));

  if (!unfold.Run()) return Explain(unfold.GetError());
  strip = unfold.GetResult();
  unfold.GetResultEdges(cuttingEdges);
  return unfold.GetBodiesResult(walls, skin, notModified);
}

// Translates the operator's errors into those of the bend. No error at all is treated like key
// 0901. Key 0902 also hands on the measure cut out of its diagnostic, and an error with another
// key is returned as it is.
HRESULT ZELJovBendSurfImpl::Explain(const ZELError_var& unfolding)
{
  const ZELUnicodeString key = unfolding ? unfolding->GetKey() : "";
  if (!unfolding || key == "ZELSmModelInternalError_ERR_0901") return Fail("ZELJovD_Bend_Error_ERR_0006");
  if (key == "ZELSmModelInternalError_ERR_0902") return Fail("ZELJovD_Bend_Error_ERR_0004", {FindMeasure(unfolding->GetNLSDiagnostic())});
  if (key == "ZELSmModelInternalError_ERR_0903") return Fail("ZELJovD_Bend_Error_ERR_0005");
  return ZELError::GetReturn(2, unfolding);
}
