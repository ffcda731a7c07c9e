/*
 * Gives objects the name their user reads: the one that was set, else one composed at each call
 * from type and instance number. Setting an empty alias therefore brings the composed name back.
 */
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecObject.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"

ZEL_DIRECT(ZELIAlias, ZELSpecAlias, "ZELSpecObject")

HRESULT ZELSpecAlias::GetAlias(ZELUnicodeString& alias)
{
  const ZELSpecObject_var object(this);
  alias = object->name;
  if (alias.empty()) alias = ZELSpecNameOfType(object->GetLateType()) + "." + std::to_string(object->GetNumber());
  return S_OK;
}

HRESULT ZELSpecAlias::SetAlias(const ZELUnicodeString& alias)
{
  ZELSpecObject_var(this)->name = alias;
  return S_OK;
}

int ZELMfGetDiezele(const ZELISpecObject_var& object)
{
  return object ? ZELSpecObject_var(object)->GetNumber() : 0;
}

ZELUnicodeString ZELSpecNameOfType(std::string_view lateType)
{
  std::string_view type = lateType;
  // Each prefix is tried once, in this order: "ZELJovWall" becomes "Wall", but "JovZELWall" only
  // loses its "Jov".
  for (const std::string_view prefix : {"ZEL", "Jov", "_"})
    if (type.starts_with(prefix)) type.remove_prefix(prefix.size());
  return ZELMsgCatalog::BuildMessage("ZELJovCatalogueStartUpsNLS", lateType, {}, type);
}

ZELUnicodeString ZELSpecNameOf(const ZELISpecObject_var& object)
{
  ZELUnicodeString name;
  if (const ZELIAlias_var alias = object) alias->GetAlias(name);
  return name;
}
