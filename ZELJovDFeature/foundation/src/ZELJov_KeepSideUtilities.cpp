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
  if (!attribute) return E_FAIL;
  attribute->GetValue(side);
  return S_OK;
}
