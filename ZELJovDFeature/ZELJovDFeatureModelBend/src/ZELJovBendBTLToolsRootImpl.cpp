// Lines, axes and faces of a bend, for drawings and manufacturing. They are looked up in the results that exist when they are asked for.
#include "ZELJovDFeatureModelBend/src/BendAxis.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendDraftingTools.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/FeatureFaces.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"

namespace {

// Faces on both sides of the sheet.
struct Sides
{
  // Lists of cells rather than faces, so that they can be handed on to the edge searches and to
  // callers as they are.
  ZELListPtrZELCell first, second;
};
using Side = ZELListPtrZELCell Sides::*;

// The element may be a whole feature or a surface picked on one. For a picked surface its own
// faces in the result are sorted by skin, and the faces linked to them fill the opposite side.
// Otherwise both sides come from the feature as a whole.
Sides FindFaces(const ZELISpecObject_var& element, const ZELISpecObject_var& result)
{
  const ZELIMfFsur_var picked = element;
  ZELListPtrZELFace faces, first, second;
  if (picked) picked->GetFaces(result, 0, faces);
  const ZELISpecObject_var feature = picked ? picked->GetFeature() : element;
  // This covers a plain feature and also a picked surface that gives no face in this result. The
  // first list that the call fills is kept as the second skin. The loop below then has nothing to
  // do.
  if (faces.Size() == 0) ZELSmRetrieveFeatureFaces(feature, result).GetTopBottomFacesInReference(second, first);
  Sides sides{first, second};
  for (ZELFace* const face : faces) {
    // A face of any kind other than the first skin is put on the second side.
    const bool isFirst = SheetSkins::GetKind(*face) == ZELSmFirstSkin;
    (isFirst ? sides.first : sides.second).Append(face);
    // Linked faces go to the side opposite to the face they were reached from, so one picked face
    // is enough to fill both lists.
    ZELSmExtractTools::GetLinkedFaces(*face, isFirst ? sides.second : sides.first);
  }
  return sides;
}

// Compares every face of one list with every face of the other, so the outcome is empty as soon as
// one list is empty.
ZELListPtrZELCell CommonEdges(const ZELListPtrZELCell& faces, const ZELListPtrZELCell& others)
{
  ZELListPtrZELCell edges;
  for (const ZELCell* const face : faces)
    for (ZELCell* const other : others) face->GetCommonCells(other, 0, 1, edges);
  return edges;
}

// The border of the bend that does not touch the given edges.
ZELListPtrZELCell FindOppositeEdges(const ZELListPtrZELCell& bend, const ZELListPtrZELCell& edges)
{
  // The vertices of the given edges. An edge of the bend that shares one of them starts at the
  // contact line and is not across from it.
  ZELListPtrZELCell ends, all, opposite;
  for (const ZELCell* const edge : edges) edge->GetAllCells(ends, 0);
  for (const ZELCell* const face : bend) face->GetAllCells(all, 1);
  for (ZELCell* const edge : all) {
    ZELListPtrZELCell vertices = CellsOf(edge, 0);
    // For a bend of one four-sided face and one given edge, the two edges beside it share a vertex
    // with it and drop out, and the edge across remains. With no given edges every edge would
    // pass, which is why GetAxis asks for a contact as well.
    if (std::ranges::none_of(vertices, [&](ZELCell* vertex) { return ends.Locate(vertex); })) opposite.Append(edge);
  }
  return opposite;
}

// The bend and its supports on one skin of the sheet, with the edges of the lines along which they meet.
struct Skin
{
  // A pointer to a member of Sides, so the choice made in one result can be applied to another.
  // Null stands for no choice yet.
  Side side = nullptr;
  ZELListPtrZELCell bend;
  // Both arrays have the same index: contacts[0] holds the edges between the bend and supports[0],
  // contacts[1] those with supports[1].
  std::array<ZELListPtrZELCell, 2> supports, contacts;

  // In the middle between the contact lines. A bend at the border of the sheet has only one.
  std::optional<BendLine> GetAxis() const
  {
    // Without this test a bend that touches no wall would get two lines from its whole border, and
    // a middle that means nothing.
    const bool hasContact = contacts[0].Size() || contacts[1].Size();
    // A missing contact is replaced by the border across from the other one. If contacts[0] is
    // empty, line1 runs along the edges opposite to contacts[1], while line2 uses contacts[1]
    // itself.
    const auto line1 = BendLine::Along(contacts[0].Size() ? contacts[0] : FindOppositeEdges(bend, contacts[1]));
    const auto line2 = BendLine::Along(contacts[1].Size() ? contacts[1] : FindOppositeEdges(bend, contacts[0]));
    return hasContact && line1 && line2 ? std::optional(BendLine::Between(*line1, *line2)) : std::nullopt;
  }
};

// A flat wall may also touch the ends of a bend that is narrower: that was no contact before.
void KeepLine(ZELListPtrZELCell& edges, const ZELListPtrZELCell& folded, const ZELIMapAnalytic_var& ofWall)
{
  // The contact edges in the folded part tell where the true line is. If they give no line, or the
  // wall has no usable map, the flat edges stay as they are.
  const std::optional<BendLine> line = BendLine::Along(folded);
  ZELMathTransformation toFlat;
  if (!line || !ofWall || FAILED(ofWall->GetTransformation(toFlat))) return;
  // The wall's map carries both ends of the folded line to the flat pattern, where the edges can
  // be measured against it.
  const ZELMathLine flat(toFlat * line->start, toFlat * line->end);
  // The loop runs over a copy because edges are removed from the list itself.
  const ZELListPtrZELCell all = edges;
  for (ZELCell* const edge : all) {
    // One point of the edge is measured. An end of the bend that touches the wall beside the line
    // lies farther off than the resolution and is dropped.
    const ZELMathPoint middle = PointOf(edge);
    if (flat.DistanceTo(middle) > edge->GetFactory()->GetResolution()) edges.RemoveValue(edge);
  }
}

// E_FAIL stands both for an operator that could not be made and for one that ran without giving a
// body.
HRESULT MakeLine(const ZELGeoFactory_var& factory, const BendLine& axis, ZELBody_var& body)
{
  const std::unique_ptr<ZELTopOperator> line(ZELCreateTopLine(factory, {}, axis.start, axis.end));
  if (!line) return E_FAIL;
  line->Run();
  body = line->GetResult();
  return body ? S_OK : E_FAIL;
}

// Stays null when the reference is no base component. The status of the call is not passed on, so
// callers have to test the object.
ZELISpecObject_var ResultOf(const ZELISpecObject_var& reference, const char* view)
{
  ZELISpecObject_var result;
  if (const ZELISHMBaseComponent_var feature = reference) feature->GetResultOUT(result, view);
  return result;
}

}

// The queries about lines, axes and faces all start from GetSkin, which reads the supports from
// the bend itself and the faces from the result of the reference. Methods for the flat pattern
// that need contact lines go through GetFlatSkin, which sorts out false contacts with the help of
// the folded part. There are no data members, so calls do not depend on each other.
class ZELJovBendBTLToolsRootImpl : public virtual ZELISHM_BendResults, public virtual ZELIJovBendDraftingTools
{
public:
  HRESULT GetBTLs_FD(const ZELISpecObject_var& reference, const ZELGeoFactory_var& factory, ZELBody_var& first,
                     ZELBody_var& second) override
  {
    return MakeLines(GetSkin(reference, ZELMfView::Folded), factory, first, second);
  }
  HRESULT GetBTLs_FP(const ZELISpecObject_var& reference, const ZELGeoFactory_var& factory, ZELBody_var& first,
                     ZELBody_var& second) override
  {
    return MakeLines(GetFlatSkin(reference), factory, first, second);
  }
  HRESULT GetBendAxis_FD(const ZELISpecObject_var& reference, const ZELGeoFactory_var& factory, ZELBody_var& body) override
  {
    // Cleared first, so a failure cannot leave the caller with the body of an earlier call.
    body = nullptr;
    BendLine axis;
    const HRESULT status = GetBendAxisFD(reference, axis.start, axis.end);
    return FAILED(status) ? status : MakeLine(factory, axis, body);
  }
  HRESULT GetBendAxis_FP(const ZELISpecObject_var& reference, const ZELGeoFactory_var& factory, ZELBody_var& body) override
  {
    body = nullptr;
    // The flat bend has no axis of revolution. The middle line between the contacts is the result
    // itself, whereas the folded axis is projected further in GetBendAxisFD.
    const std::optional<BendLine> axis = GetFlatSkin(reference).GetAxis();
    return axis ? MakeLine(factory, *axis, body) : E_FAIL;
  }
  HRESULT GetBendMAPPlane(const ZELISpecObject_var& reference, const ZELGeoFactory_var&, ZELMathPlane&) override;

  HRESULT GetBendAxisFD(const ZELISpecObject_var& reference, ZELMathPoint& start, ZELMathPoint& end) override;
  HRESULT GetFaces(const ZELISpecObject_var& reference, ZELListPtrZELCell& bendFD, ZELListPtrZELCell& support1FD,
                   ZELListPtrZELCell& support2FD, ZELListPtrZELCell& bendFP, ZELListPtrZELCell& support1FP,
                   ZELListPtrZELCell& support2FP) override;
  HRESULT GetFaces(ZELListPtrZELCell& bendFD, ZELListPtrZELCell& support1FD, ZELListPtrZELCell& support2FD, ZELListPtrZELCell& bendFP,
                   ZELListPtrZELCell& support1FP, ZELListPtrZELCell& support2FP) override
  {
    // The bend serves as its own reference, so the faces are read from its own results.
    return GetFaces(ZELISpecObject_var(this), bendFD, support1FD, support2FD, bendFP, support1FP, support2FP);
  }

private:
  Skin GetSkin(const ZELISpecObject_var& reference, const char* view, Side side = nullptr);
  Skin GetFlatSkin(const ZELISpecObject_var& reference);
  static HRESULT MakeLines(const Skin&, const ZELGeoFactory_var&, ZELBody_var& first, ZELBody_var& second);
};

ZEL_CHAINED(ZELISHM_BendResults, ZELJovBendBTLToolsRootImpl, "ZELJov_Bend")
ZEL_CHAINED(ZELIJovBendDraftingTools, ZELJovBendBTLToolsRootImpl, "ZELJov_Bend")

// Without a side it is the first skin, or the second one where a sharp bend has no face on the first.
Skin ZELJovBendBTLToolsRootImpl::GetSkin(const ZELISpecObject_var& reference, const char* view, Side side)
{
  const ZELIJovBend_var bend(this);
  const ZELISpecObject_var result = ResultOf(reference, view);
  std::array<ZELISpecObject_var, 2> supports;
  // An empty Skin has no faces and no contacts, so the callers end in E_FAIL or in empty lists
  // without a test of their own.
  if (!bend || !result) return {};
  bend->GetRSurSupport1(supports[0]);
  bend->GetRSurSupport2(supports[1]);
  const Sides own = FindFaces(bend, result);
  // A side given by the caller is kept even if the bend has no face there, because folded and flat
  // must describe the same skin.
  if (!side) side = own.first.Size() ? &Sides::first : &Sides::second;
  Skin skin{side, own.*side, {}, {}};
  for (int place = 0; place < 2; ++place) {
    // The walls are read on the same side as the bend, since edges are shared along one skin. A
    // missing support leaves an empty list, and with it an empty contact.
    if (supports[place]) skin.supports[place] = FindFaces(supports[place], result).*side;
    skin.contacts[place] = CommonEdges(skin.bend, skin.supports[place]);
  }
  return skin;
}

Skin ZELJovBendBTLToolsRootImpl::GetFlatSkin(const ZELISpecObject_var& reference)
{
  // The folded part comes first: it decides the side for the flat one and supplies the lines that
  // the flat contacts are checked against.
  const Skin folded = GetSkin(reference, ZELMfView::Folded);
  Skin flat = GetSkin(reference, ZELMfView::Flat, folded.side);
  const ZELISHMTransformation_var maps(this);
  for (int place = 0; place < 2; ++place) {
    ZELIMapTransformation_var map;
    // Lists count from 1, so this is the first face of the support. Its map is used for all
    // contacts of that support.
    if (flat.supports[place].Size()) maps->GetMap(flat.supports[place][1], map);
    KeepLine(flat.contacts[place], folded.contacts[place], map);
  }
  return flat;
}

HRESULT ZELJovBendBTLToolsRootImpl::MakeLines(const Skin& skin, const ZELGeoFactory_var& factory, ZELBody_var& first, ZELBody_var& second)
{
  // The first body belongs to support 1 and the second to support 2. Either may stay null, and one
  // line is enough for success, as a bend at the border of the sheet has a single contact.
  first = second = nullptr;
  if (!factory) return E_FAIL;
  if (skin.contacts[0].Size()) ZELSHMBaseBody::CreateBody(factory, skin.contacts[0], first);
  if (skin.contacts[1].Size()) ZELSHMBaseBody::CreateBody(factory, skin.contacts[1], second);
  return first || second ? S_OK : E_FAIL;
}

HRESULT ZELJovBendBTLToolsRootImpl::GetBendAxisFD(const ZELISpecObject_var& reference, ZELMathPoint& start, ZELMathPoint& end)
{
  const Skin skin = GetSkin(reference, ZELMfView::Folded);
  const std::optional<BendLine> axis = skin.GetAxis();
  // An axis implies a contact, and a contact implies a face of the bend, so skin.bend[1] exists
  // below.
  if (!axis) return E_FAIL;
  const ZELSmRevolFace face(ZELFace_var(skin.bend[1]));
  // The middle line lies between the contacts on the skin. Its ends are moved to the axis of the
  // revolution face, so the length still comes from the contact lines.
  const HRESULT status = face.GetProjectedPointOnAxis(axis->start, start);
  return FAILED(status) ? status : face.GetProjectedPointOnAxis(axis->end, end);
}

HRESULT ZELJovBendBTLToolsRootImpl::GetBendMAPPlane(const ZELISpecObject_var& reference, const ZELGeoFactory_var&, ZELMathPlane& plane)
{
  const Skin skin = GetSkin(reference, ZELMfView::Flat);
  // The plane is that of the first flat face of the bend. Without such a face, or on a surface
  // that is not a plane, the call fails and leaves the argument alone.
  const ZELPlane_var surface = skin.bend.Size() ? ZELFace_var(skin.bend[1])->GetSurface()->GetSupport() : nullptr;
  if (!surface) return E_FAIL;
  plane = surface->GetMathPlane();
  return S_OK;
}

HRESULT ZELJovBendBTLToolsRootImpl::GetFaces(const ZELISpecObject_var& reference, ZELListPtrZELCell& bendFD, ZELListPtrZELCell& support1FD,
                                             ZELListPtrZELCell& support2FD, ZELListPtrZELCell& bendFP, ZELListPtrZELCell& support1FP,
                                             ZELListPtrZELCell& support2FP)
{
  const ZELIJovBend_var bend(this);
  ZELISpecObject_var feature, support1, support2, stored;
  int orientation1, orientation2;
  if (bend) bend->GetSurface(feature);
  const ZELIJovBendSurf_var surface = feature;
  const HRESULT status = surface ? surface->GetOrientedSupports(support1, orientation1, support2, orientation2) : E_FAIL;
  // Read only on success, as a success proves that the bend exists.
  if (SUCCEEDED(status)) bend->GetRSurSupport1(stored);
  // Faces alone are needed here, so the flat contacts need no check and GetSkin is enough. The
  // side is still taken from the folded part.
  const Skin folded = GetSkin(reference, ZELMfView::Folded), flat = GetSkin(reference, ZELMfView::Flat, folded.side);
  // GetSkin keeps the stored order, which may differ from that of the surface. If the stored first
  // support is not support1, fixed is 1, and supports[1] is given out first and supports[0]
  // second.
  const int fixed = stored == support1 ? 0 : 1;            // the support that stays in the flat pattern comes first
  bendFD = folded.bend;
  support1FD = folded.supports[fixed];
  support2FD = folded.supports[1 - fixed];
  bendFP = flat.bend;
  support1FP = flat.supports[fixed];
  support2FP = flat.supports[1 - fixed];
  while (bendFP.Size() < bendFD.Size()) bendFP.Append(nullptr);                // callers go through both lists together
  // The lists are filled even when this is a failure, so a caller has to look at the status to
  // know whether the order of the supports is reliable.
  return status;
}
