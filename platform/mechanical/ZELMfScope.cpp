/*
 * Ties a body to the one scope that answers for the names of its cells. The body carries a link
 * back to its scope, by which `Of` and `Make` find it again, while the results that share the
 * scope decide how long it lives. Questions about cells go to the names of each domain, questions
 * about a feature to the table. When the scope ends, it takes its body out of the factory.
 */
#include "mechanical/ZELMfScope.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/DomainNames.h"
#include "mechanical/StoredResult.h"

namespace {

// Leads from a body to its scope.
class ScopeOfBody : public ZELHVTAttribute
{
public:
  const ZELHVTAttrId* GetHVTAttrId() const override { return &identifier; }
  std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const override { return nullptr; }

  static ZELHVTAttrId identifier;

  // Weak, because the scope holds the body and the body holds this link: a shared pointer would
  // close a circle, and neither would ever end.
  std::weak_ptr<ZELMfScope> scope;
};

ZELHVTAttrId ScopeOfBody::identifier;

}

ZELMfScope::ZELMfScope(ZELIn<ZELBody> named, const std::shared_ptr<NameTable>& names) : body(named.Get()), table(names) {}

ZELMfScope::~ZELMfScope()
{
  if (const ZELGeoFactory_var factory = body->GetFactory()) factory->Remove(body);
}

std::shared_ptr<ZELMfScope> ZELMfScope::Of(ZELIn<ZELBody> body)
{
  const auto* const link = body ? static_cast<const ScopeOfBody*>(body->GetAttribute(&ScopeOfBody::identifier)) : nullptr;
  // The link may outlast its scope; then `lock` gives null, as for a body without a link.
  return link ? link->scope.lock() : nullptr;
}

std::shared_ptr<ZELMfScope> ZELMfScope::Make(ZELIn<ZELBody> body, const std::shared_ptr<NameTable>& names)
{
  if (const auto known = Of(body)) return known;
  const auto scope = std::make_shared<ZELMfScope>(body, names);
  auto* const link = new ScopeOfBody;
  link->scope = scope;
  body->PutAttribute(link);                                // which takes it over
  return scope;
}

ZELIGeometricalElement_var ZELMfScope::GetLastHolder() const
{
  return ZELIGeometricalElement_var(holders.empty() ? nullptr : holders.back());
}

HRESULT ZELMfScope::GetNames(ZELIn<ZELCell> cell, ZELListPtrZELMfName& names) const
{
  ZELListPtrZELDomain domains;
  body->GetDomainsOf(cell, domains);
  // A cell can lie in several domains, which may give the same name more than once.
  for (const ZELDomain* const domain : domains) DomainNames::Of(domain)->GetAll(*cell, *table, names);
  // Works on the whole list, so also on names that the caller had put in before.
  names.RemoveDuplicates();
  return domains.Size() ? S_OK : E_FAIL;
}

HRESULT ZELMfScope::GetNamesBy(const ZELISpecObject_var& feature, ZELListPtrZELMfName& names) const
{
  for (ZELMfName* const name : table->GetNamesBy(feature)) names.Append(name);
  return S_OK;
}

HRESULT ZELMfScope::GetNamesAround(ZELIn<ZELCell> cell, ZELListPtrZELMfName& names) const
{
  ZELListPtrZELDomain domains;
  body->GetDomainsOf(cell, domains);
  for (const ZELDomain* const domain : domains) DomainNames::Of(domain)->GetAround(*cell, names);
  return S_OK;
}

HRESULT ZELMfScope::GetCells(const ZELMfName* name, ZELListPtrZELCell& cells) const
{
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position)
    DomainNames::Of(body->GetDomain(position))->GetCells(name, cells);
  return S_OK;
}
