/*
 * Derives a rigid motion from an edge and its image. Run carries two points of the edge through
 * the map, sets up a frame for each pair of points on its own skin, and takes the folded frame
 * onto the flat one. Both skins must be set before Run, and there is a motion to fetch only after
 * Run has returned 0.
 */
#include "sheet-metal-geometry/InducedTransformation.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <TopoDS_Vertex.hxx>

ZELSmComputeInduceAnalyticTransformation::ZELSmComputeInduceAnalyticTransformation(const ZELTopData&, const ZELListPtrZELCell& carried,
                                                                                   ZELIn<ZELIMapTransformation> foldMap) :
  cells(carried), map(foldMap.Get()) {}

int ZELSmComputeInduceAnalyticTransformation::Run()
{
  done = false;
  const ZELISHMMapCylindric_var points = map;
  // Lists count from 1, and only the first of the carried cells gives the frame.
  const ZELEdge_var edge = cells.Size() ? ZELEdge_var(cells[1]) : nullptr;
  ZELVertex_var first, last;
  if (!points || !edge || FAILED(edge->GetVertices(first, last)) || !first || !last) return 1;
  ZELMathPoint start, end, flatStart, flatEnd;
  first->GetPoint(start);
  last->GetPoint(end);
  // Both ends are one vertex here, so the chord would have no length and the frame no direction.
  if (first == last) edge->GetPoint(end);                  // a closed edge
  if (FAILED(points->GetImage(start, flatStart)) || FAILED(points->GetImage(end, flatEnd))) return 1;
  ZELMathAxis folded, flat;
  if (FAILED(GetFrame(foldedSkin, start, end, folded)) || FAILED(GetFrame(flatSkin, flatStart, flatEnd, flat))) return 1;
  transformation = ZELMathTransformation(folded, flat);
  done = true;
  return 0;
}

HRESULT ZELSmComputeInduceAnalyticTransformation::GetFrame(const ZELBody_var& skin, const ZELMathPoint& start, const ZELMathPoint& end,
                                                           ZELMathAxis& frame) const
{
  if (!skin) return E_FAIL;
  const ZELVertex_var vertex = skin->GetFactory()->GetCell(BRepBuilderAPI_MakeVertex(start).Vertex());
  ZELListPtrZELCell under;
  vertex->GetBoundedCells(skin, under);
  // Climbs from a corner to its edges, then from edges to their faces. Each pass walks a copy,
  // because the list grows meanwhile.
  for (const int dimension : {0, 1})                       // the point may be a corner of the skin, or lie on its border
    for (ZELCell* const cell : ZELListPtrZELCell(under))
      if (cell->GetDimension() == dimension) cell->GetBoundedCells(skin, under);
  for (ZELCell* const cell : under) {
    const ZELFace_var face(cell);
    ZELSurParam place;
    ZELMathVector normal;
    short orientation = 1;
    if (!face || FAILED(face->GetSurface()->ProjectParam(start, place)) || FAILED(face->EvalNormal(place, normal))) continue;
    skin->GetOrientation(face, orientation);
    frame.SetOrigin(start);
    const ZELMathVector along = end - start;
    // The orientation turns the surface normal to that of the skin: with -1 it is reversed, and
    // the third direction with it.
    return frame.SetDirections(along, normal * orientation, along ^ (normal * orientation));
  }
  return E_FAIL;
}

ZELMathTransformation* ZELSmComputeInduceAnalyticTransformation::GetInduceMathTransfo() const
{
  return done ? new ZELMathTransformation(transformation) : nullptr;
}
