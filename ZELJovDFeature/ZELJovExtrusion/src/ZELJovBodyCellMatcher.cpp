/*
 * Separates a folded body into its shells and its wires, and then finds for each wire edge the
 * matching edges and faces in the thick part and in the skin. The matching is geometric in the
 * end: FindBeside takes the edge that passes both ends of the joint, after a shift that depends on
 * where the caller looks. The thickness has to be set before cells are matched, because both the
 * shift and the tolerance use it. A factory is needed too, either from the constructor or from an
 * earlier split.
 */
#include "ZELJovExtrusion/src/ZELJovBodyCellMatcher.h"
#include "ZELJovExtrusion/src/ExtrusionCorner.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"

ZELJovBodyCellMatcher::ZELJovBodyCellMatcher(ZELSoftwareConfiguration* configuration, const ZELGeoFactory_var& factory) :
  _GeoFactory(factory), _Configuration(configuration) {}

HRESULT ZELJovBodyCellMatcher::SplitShellsAndWires(const ZELBody_var& body, ZELBody_var& shells, ZELBody_var& wires)
{
  if (!body) return E_FAIL;
  // The factory of the first body is kept and serves later calls as well.
  if (!_GeoFactory) _GeoFactory = body->GetFactory();
  shells = _GeoFactory->CreateBody();
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = body->GetDomain(position);
    if (ZELShell_var(domain)) shells->AddDomain(domain);
    if (!ZELWire_var(domain)) continue;
    // Made at the first wire. A body that the caller passes in is added to, not replaced.
    if (!wires) wires = _GeoFactory->CreateBody();
    wires->AddDomain(domain);
  }
  return S_OK;
}

HRESULT ZELJovBodyCellMatcher::MatchProfileCells(const ZELBody_var& wires, const ZELBody_var& thickBody, const ZELBody_var& skin,
                                                 ZELListPtrZELCell& thickEdges, ZELListPtrZELCell& firstFaces,
                                                 ZELListPtrZELCell& secondFaces, ZELListPtrZELCell& skinEdges, ZELListPtrZELCell& skinFaces)
{
  if (!wires || !_Configuration) return E_FAIL;
  for (ZELCell* const cell : CellsOf(wires, 1)) {
    const ZELEdge_var edge(cell);
    ZELCell* const image = FindInPart(*edge, thickBody);
    ZELListPtrZELCell first, second, ofSkin;
    if (image) ZELSHMBody(thickBody).GetSkinAndSideFaces(image, first, second);
    // Also catches a missing image, as both lists are empty then. Entries of earlier edges stay in
    // the caller's lists after a failure.
    if (first.Size() != 1 || second.Size() != 1) return E_FAIL;
    // Several wire edges can lie along one face. The first faces, skin edges and skin faces
    // therefore stay in step with each other, but not with the thick edges, which get an entry for
    // each wire edge.
    if (!firstFaces.Locate(first[1])) {
      ZELCell* const border = FindOnSkin(*edge, thickBody, ZELFace_var(first[1]), skin);
      if (!border) return E_FAIL;
      firstFaces.Append(first[1]);
      skinEdges.Append(border);
      border->GetBoundedCells(skin, ofSkin);
      skinFaces.Append(ofSkin[1]);
    }
    if (!secondFaces.Locate(second[1])) secondFaces.Append(second[1]);
    thickEdges.Append(image);
  }
  return S_OK;
}

// A sheet that goes on nearly straight may end a little inside the skin of the part.
ZELCell* ZELJovBodyCellMatcher::FindInPart(const ZELEdge& joint, const ZELBody_var& thickBody) const
{
  ZELListPtrZELCell images;
  joint.GetBoundedCells(thickBody, images);
  // An edge is the answer itself. Otherwise the joint lies within a larger cell, and the border of
  // that cell is searched for an edge close to it.
  if (images.Size() != 1 || images[1]->GetDimension() == 1) return images.Size() == 1 ? images[1] : nullptr;
  ZELListPtrZELCell borders = CellsOf(images[1], 1);
  return FindBeside(joint, borders, [](const ZELMathPoint& place) { return place; });
}

// On its border, half the thickness inside the sheet of the part.
ZELCell* ZELJovBodyCellMatcher::FindOnSkin(const ZELEdge& joint, const ZELBody_var& thickBody, const ZELFace_var& face,
                                           const ZELBody_var& skin) const
{
  ZELListPtrZELCell borders;
  for (ZELCell* const edge : CellsOf(skin, 1)) {
    ZELListPtrZELCell around;
    edge->GetBoundedCells(skin, around);
    if (around.Size() == 1) borders.Append(edge);
  }
  return FindBeside(joint, borders, [&](const ZELMathPoint& place) {
    ZELMathVector outwards;
    ZELSmNewTopoTools().GetVectorInverseMatter(face, place, thickBody, outwards);
    // With a thickness of 2 the place moves by 1 against the outward direction, from the face of
    // the part to its skin.
    return place - outwards * (_Thickness / 2);
  });
}

// The edge that passes where the ends of the joint are moved to.
ZELCell* ZELJovBodyCellMatcher::FindBeside(const ZELEdge& joint, const ZELListPtrZELCell& edges,
                                           const std::function<ZELMathPoint(const ZELMathPoint&)>& move) const
{
  // The second part grows with the thickness and allows for sheets that meet at a slight angle;
  // the first remains when the thickness is 0.
  const double tolerance = 2 * _GeoFactory->GetResolution() + _Thickness * kSmoothAngle;
  ZELVertex_var start, end;
  joint.GetVertices(start, end);
  const auto passes = [&](const ZELEdge_var& edge, const ZELVertex_var& vertex) {
    ZELMathPoint place, nearest;
    vertex->GetPoint(place);
    // The parameter comes from the vertex where it is; the shift counts in the comparison alone.
    edge->EvalPoint(edge->GetParamOf(vertex), nearest);
    return nearest.DistanceTo(move(place)) < tolerance;
  };
  const auto isBeside = [&](ZELCell* edge) { return passes(ZELEdge_var(edge), start) && passes(ZELEdge_var(edge), end); };
  const auto found = std::ranges::find_if(edges, isBeside);
  return found == edges.end() ? nullptr : *found;
}
