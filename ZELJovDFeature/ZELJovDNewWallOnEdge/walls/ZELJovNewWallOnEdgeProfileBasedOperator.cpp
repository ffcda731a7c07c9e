/*
 * Sweeps an open profile along a direction into one skin of wall faces and names each face and
 * border in the journal. SetWallProfile, SetExtrusionDirection and SetExtrusionLimits supply the
 * input that DrawWall reads. DrawWall places the profile, has the placed outline checked, runs the
 * sweep between two lengths or planes, and leaves the borders at its ends to ReportEnds.
 */
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeProfileBasedOperator.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELHVTJournal.h"

ZELJovNewWallOnEdgeProfileBasedOperator::ZELJovNewWallOnEdgeProfileBasedOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                                                 ZELIn<ZELBody> picked, double sheetThickness) :
  ZELJovNewWallOnEdgeOperator(factory, topData, picked, sheetThickness)
{
  SetOperatorId("ZELJovNewWallOnEdgeProfileBasedOperator");
}

void ZELJovNewWallOnEdgeProfileBasedOperator::SetExtrusionLimits(double start, double end, const ZELPlane_var& startPlane,
                                                                 const ZELPlane_var& endPlane)
{
  lengths[0] = start;
  lengths[1] = end;
  if (startPlane) planes[0] = startPlane;
  if (endPlane) planes[1] = endPlane;
}

HRESULT ZELJovNewWallOnEdgeProfileBasedOperator::CheckWallShapeWire()
{
  if (!outline) return E_FAIL;
  // Domains are counted from 1. One closed or missing wire refuses the whole outline; the demand
  // for exactly one domain is made in DrawWall.
  for (int position = 1; position <= outline->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = outline->GetDomain(position); !wire || wire->IsClosed()) return E_FAIL;
  return S_OK;
}

// Each face is named after its part of the profile and the narrow face beside the edge; so the walls of one profile on several edges
// differ. Its borders at the ends of the sweep have numbers.
HRESULT ZELJovNewWallOnEdgeProfileBasedOperator::DrawWall(ZELJovWorkingBody& skin, ZELHVTJournalList& journal)
{
  // Two journals form a chain: copies leads from the cells of the profile to those of the placed
  // outline, sweeps from there to the swept cells. Names thus rest on the profile and not on its
  // moved copy.
  ZELHVTJournalList copies, sweeps;
  outline = profile ? TransformBody(profile, placement, &copies) : nullptr;
  if (FAILED(CheckWallShapeWire()) || outline->GetNumberOfDomains() != 1) return E_FAIL;
  if (isWireOnly) return S_OK;
  const std::unique_ptr<ZELTopPrism> sweep(ZELCreateTopPrism(GetFactory(), {nullptr, &sweeps}, outline.Get(), direction, lengths[0], lengths[1]));
  for (const int side : {0, 1})
    if (planes[side]) sweep->SetLimit(side, 1, side == 0, lengths[side], planes[side], nullptr);
  sweep->Run();
  skin = sweep->GetResult();
  if (!skin) return E_FAIL;

  const ZELFace_var beside = GetSideFace();
  for (const int dimension : {1, 0}) {
    for (ZELCell* const original : CellsOf(profile, dimension)) {
      ZELListPtrZELGeometry parents{original}, moved;
      if (beside) parents.Append(beside.Get());
      ZELListPtrZELCell swept;
      copies.FindLasts(original, 0, moved);
      for (ZELGeometry* const copy : moved) ZELMfJournalToolsBox::FindChildren(&sweeps, ZELCell_var(copy), swept);
      for (ZELCell* const cell : swept) {
        // A sweep raises the dimension by one: a line gives a face, a point gives an edge. Cells
        // that are not in the final skin must not be named.
        if (cell->GetDimension() != dimension + 1 || !skin->IsCellIn(cell)) continue;
        journal.ReportCreation(parents, {cell});
        if (dimension == 1) ReportEnds(journal, cell, parents);
      }
    }
  }
  return S_OK;
}

void ZELJovNewWallOnEdgeProfileBasedOperator::ReportEnds(ZELHVTJournalList& journal, ZELIn<ZELCell> face, const ZELListPtrZELGeometry& parents) const
{
  const ZELMathPoint middle = PointOf(face);
  ZELMathVector along;
  const ZELListPtrZELCell borders = CellsOf(face, 1);
  for (ZELCell* const border : borders) {
    const ZELEdge_var edge(border);
    edge->EvalTangent(edge->GetParam(), along);
    // Borders along the sweep come from points of the profile and are named in the pass for
    // dimension 0.
    if (along.IsParallel(direction)) continue;
    // With a sweep from 0 to 10 the middle lies at 5: the border at 0 gives -5 and number 1, the
    // one at 10 gives +5 and number 2.
    journal.ReportCreation(parents, {border}, new ZELHVTJournalInfo((PointOf(border) - middle) * direction < 0 ? 1 : 2));
  }
}

ZELJovNewWallOnEdgeProfileBasedOperator* ZELJovCreateNewWallOnEdgeProfileBasedOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                                                       ZELIn<ZELBody> edge, double thickness)
{
  return new ZELJovNewWallOnEdgeProfileBasedOperator(factory, topData, edge, thickness);
}
