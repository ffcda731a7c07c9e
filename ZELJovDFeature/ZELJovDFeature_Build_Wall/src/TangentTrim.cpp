/*
 * Joins a tangent wall to the sheet under it by trimming and thickening in one operator.
 * ExtractSkin comes first: it fills the skin and the two distances that Run passes on to the trim.
 * The caller also supplies the edges that lie on the skin, with a side for each.
 */
#include "ZELJovDFeature_Build_Wall/src/TangentTrim.h"
#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SimplifyAttribute.h"
#include "sheet-metal-geometry/TrimByThick.h"
#include <memory>

HRESULT TangentTrim::ExtractSkin(const ZELISpecObject_var& support, int side, double thickness, const ZELTopData& topData)
{
  ZELBody_var extracted;
  const HRESULT status = ZELSmExtractTools::Extract2DBody(support, side, thickness, topData, extracted, first, second, false);
  // Taken over even when the extraction fails; Run refuses a null or empty skin.
  skin = extracted;
  return status;
}

// The shell on which the edge lies. An edge on several shells belongs to none of them.
ZELShell_var TangentTrim::ShellUnder(ZELCell& edge) const
{
  if (skin->GetNumberOfDomains() == 1) return skin->GetDomain(1);
  ZELListPtrZELCell under;
  edge.GetBoundedCells(skin.Get(), under);
  // What counts is the number of cells that the edge bounds in the skin, so an edge between two of
  // them gets no shell either.
  if (under.Size() != 1) return nullptr;
  ZELListPtrZELDomain shells;
  skin->GetDomainsOf(under[1], shells);
  return shells.Size() ? ZELShell_var(shells[1]) : nullptr;
}

HRESULT TangentTrim::Run(const ZELISpecObject_var& wall, const ZELBody_var& support, const ZELBody_var& shape, int materialDirection,
                         bool isFlat, const ZELTopData& topData, ZELBody_var& result) const
{
  if (!support || !shape || !skin || skin->GetNumberOfDomains() == 0) return E_FAIL;
  const std::unique_ptr<ZELSmTrimByThick> trim(ZELSmCreateTrimByThick(support, topData, shape, static_cast<short>(materialDirection), skin.Get(),
                                                                      {}, {}, first, second));
  if (!trim) return E_FAIL;
  // Edges and sides are parallel lists counted from 1, so a null edge is skipped without shifting
  // the sides. Material direction 1 and side 1 give -1; turning either one round gives 1.
  for (int position = 1; position <= edges.Size(); ++position)
    if (ZELCell* const edge = edges[position])
      trim->SetSideForSplittingEdge(edge, ShellUnder(*edge), static_cast<short>(-materialDirection * sides[position]));
  trim->SetReportTransformation(isFlat);
  if (simplified) trim->SetSimplifyAroundBorderLyingOn(kMergesFaces);

  const bool done = trim->Run() != 0;
  result = done ? trim->GetResult() : nullptr;
  if (!result) return ZELError::GetReturn(2, trim->GetError());
  // The flat state hands over all the findings, the folded one only its collisions.
  if (isFlat) WarnOfFlatPattern(wall, trim->GetFindings(), *topData.GetJournal(), "ZELJovD_Wall_Warning_Overlap");
  else WarnOfCollisions(wall, trim->GetFindings().collisions, *topData.GetJournal());
  return S_OK;
}
