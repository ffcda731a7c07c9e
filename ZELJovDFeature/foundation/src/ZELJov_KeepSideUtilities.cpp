/*
 * Links an integer attribute to a geometric object and finds it again by its identifier. The two
 * static functions do this for many edges, through a short-lived object for each edge.
 */
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "foundation/src/ZELJov_KeepSideAttribute.h"

HRESULT ZELJov_KeepSideUtilities::CreateIntegerAttribute(int side)
{
  if (!geometry) return E_FAIL;
  auto* const attribute = static_cast<ZELJov_KeepSideAttribute*>(ZELHVTAttribute::CreateAttribute(ZELJov_KeepSideAttribute::_UAID));
  if (!attribute) return E_FAIL;
  attribute->SetValue(side);
  attribute->AddLink(geometry);
  geometry->PutAttribute(attribute);                       // takes it over
  return S_OK;
}

HRESULT ZELJov_KeepSideUtilities::GetIntegerAttribute(int& side) const
{
  side = 0;
  if (!geometry) return E_FAIL;
  const auto* const attribute = static_cast<ZELJov_KeepSideAttribute*>(geometry->GetAttribute(ZELJov_KeepSideAttribute::_UAID));
  // An object without the attribute fails, so a stored 0 differs from none by the status alone.
  if (!attribute) return E_FAIL;
  attribute->GetValue(side);
  return S_OK;
}

std::vector<ZELJov_KeepSideUtilities::SplittingElement> ZELJov_KeepSideUtilities::GetSplittingElements(ZELIn<ZELBody> body)
{
  const ZELListPtrZELCell edges = CellsOf(body, 1);
  std::vector<SplittingElement> splitting;
  // Edges without the attribute are left out; a side of 0 is kept.
  for (ZELCell* const edge : edges)
    if (int side; SUCCEEDED(ZELJov_KeepSideUtilities(ZELGeometry_var(edge)).GetIntegerAttribute(side))) splitting.push_back({edge, side});
  return splitting;
}

void ZELJov_KeepSideUtilities::SetSplittingElements(const ZELListPtrZELGeometry& edges, const ZELRawCollint& sides)
{
  // Positions start at 1 and pair the lists: edge 2 gets side 2, so there must be a side for each
  // edge.
  for (int position = 1; position <= edges.Size(); ++position)
    ZELJov_KeepSideUtilities(ZELGeometry_var(edges[position])).CreateIntegerAttribute(sides[position]);
}
