/*
 * Ties a generated feature to the edges of the sketch on which it lies, by a list of references in
 * one attribute of the feature. The constructor finds that attribute or adds it, so even an object
 * that is only read from can change the feature. GetValidLyingOnEdges turns the references back
 * into cells of the profile, GetMatchingProvider looks for a piece with these cells, and
 * ValuateLyingOnEdges brings the list in line with the piece that was chosen.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_LyingOnEdges.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"

ZELJov_Extrude_LyingOnEdges::ZELJov_Extrude_LyingOnEdges(const ZELJov_Extrude_Data& extrude, const ZELISpecObject_var& generated) :
  data(extrude), feature(generated)
{
  const ZELISpecAttrAccess_var attributes = feature;
  static constexpr char name[] = "OnProfileLyingEdges_ForExtrude";
  key = attributes->GetAttrKey(name);
  // A list found under the older name stays in use under that name; the new attribute is added
  // only when neither is there.
  if (!key) key = attributes->GetAttrKey("ConstructionEdges");         // of older parts
  if (key) return;
  attributes->AddAttribute(name, ZELAttrKind::List, ZELAttrKind::Link, ZELAttrInOut::Neutral);
  key = attributes->GetAttrKey(name);
}

ZELListValZELISpecObject_var ZELJov_Extrude_LyingOnEdges::GetLyingOnFeatures() const
{
  const ZELISpecAttrAccess_var attributes = feature;
  ZELListValZELISpecObject_var references;
  for (int position = 1; position <= attributes->GetListSize(key); ++position)
    if (const ZELISpecObject_var reference = attributes->GetSpecObject(key, position)) references.Append(reference);
  return references;
}

ZELCell_var ZELJov_Extrude_LyingOnEdges::GetEdgeOfBRep(const ZELISpecObject_var& reference) const
{
  const ZELIMfWireRedge_var edge = reference;
  if (!edge) return nullptr;
  const std::unique_ptr<ZELListPtrZELCell> cells(edge->GetCells(data.profile));
  // A reference counts only while it leads to exactly one cell. An edge that is gone gives none,
  // one that has been split gives several, and both yield null.
  return cells->Size() == 1 ? ZELCell_var((*cells)[1]) : nullptr;
}

ZELListPtrZELCell ZELJov_Extrude_LyingOnEdges::GetValidLyingOnEdges() const
{
  ZELListPtrZELCell edges;
  for (const ZELISpecObject_var& reference : GetLyingOnFeatures())
    if (const ZELCell_var edge = GetEdgeOfBRep(reference)) edges.Append(edge.Get());
  return edges;
}

ZELJov_Extrude_Feature_Provider* ZELJov_Extrude_LyingOnEdges::GetMatchingProvider(
  const ZELListPtrZELJov_Extrude_Feature_Provider& pieces) const
{
  using Piece = ZELJov_Extrude_Feature_Provider;
  const Piece::Kind kind = ZELIJov_Wall_var(feature) ? Piece::Wall : Piece::Bend;
  // The order of the references decides, not that of the pieces: with references to b and then a,
  // a free piece on b wins. A piece is taken once its feature is set, so the caller has to set it
  // before matching the next feature.
  for (ZELCell* const edge : GetValidLyingOnEdges())
    for (Piece* const piece : pieces)
      if (!piece->feature && piece->kind == kind && piece->drawn.Locate(edge)) return piece;
  return nullptr;
}

HRESULT ZELJov_Extrude_LyingOnEdges::ValuateLyingOnEdges(const ZELListPtrZELCell& edges)
{
  const ZELISpecAttrAccess_var attributes = feature;
  ZELListPtrZELCell known;
  // The loop runs over a copy of the list, so removing a value from the attribute does not shift
  // what is still to be visited.
  for (const ZELISpecObject_var& reference : GetLyingOnFeatures()) {
    const ZELCell_var edge = GetEdgeOfBRep(reference);
    if (edge && edges.Locate(edge.Get())) {
      known.Append(edge.Get());
      continue;
    }
    attributes->RemoveValue(key, reference);
    ZELGmoUtilitiesServices::RemoveBRep(reference);
  }
  // Edges already referred to keep their reference. If the list held a and b and the new edges are
  // c and b, a has been removed, b stays and only c gets a new reference.
  for (ZELCell* const edge : edges) {
    if (known.Locate(edge)) continue;
    const ZELIFeaturize_var picked = ZELBRepDecode(edge, data.profile);
    const ZELISpecObject_var reference = picked ? picked->Featurize(MfPermanentBody) : nullptr;
    if (!reference) return E_FAIL;
    ZELINewDescendants_var(feature)->Append(reference);
    if (const HRESULT status = attributes->SetSpecObject(key, reference); FAILED(status)) return status;
  }
  return S_OK;
}
