/*
 * Keeps a body as an ordered list of domains, which it may share with other bodies. Queries pass
 * through the domains and merge their answers, while GetShape puts their kernel shapes together
 * anew at each call and SetShape goes the other way, from a shape to domains. Domains are compared
 * as objects, not by geometry, and AddDomain and AddDomainsOf take none that the body already has.
 */
#include "geometry/ZELBody.h"
#include "geometry/Boxes.h"
#include "geometry/ConnectedParts.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepGProp.hxx>
#include <BRep_Builder.hxx>
#include <GProp_GProps.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS_Compound.hxx>
#include <unordered_set>

ZELBody::ZELBody(ZELGeoFactory& owner) : ZELGeometry(owner, nullptr) {}

ZELDomain_var ZELBody::GetDomain(int position) const
{
  return position < 1 || position > GetNumberOfDomains() ? nullptr : ZELDomain_var(domains[position - 1].Get());
}

// Cuts off the common beginning and end, so that the set is built from what lies between. Own A B
// C D against A X D leaves B C against X, and B and C are appended. It needs bodies without double
// domains: otherwise one that was cut off could turn up again in the middle.
HRESULT ZELBody::GetDomainsNotIn(ZELIn<ZELBody> other, ZELListPtrZELDomain& list) const
{
  static const std::vector<ZELKept<ZELDomain>> none;
  const auto& others = other ? other->domains : none;
  const auto isSame = [](const auto& a, const auto& b) { return a.Get() == b.Get(); };
  const auto [own, theirs] = std::ranges::mismatch(domains, others, isSame);
  auto ownEnd = domains.end(), theirEnd = others.end();
  while (ownEnd != own && theirEnd != theirs && isSame(ownEnd[-1], theirEnd[-1])) --ownEnd, --theirEnd;
  std::unordered_set<const ZELDomain*> known;
  for (auto domain = theirs; domain != theirEnd; ++domain) known.insert(domain->Get());
  for (auto domain = own; domain != ownEnd; ++domain)
    if (!known.contains(domain->Get())) list.Append(domain->Get());
  return S_OK;
}

ZELDomain_var ZELBody::CreateDomain(int dimension)
{
  if (dimension == 0) return ZELDomain_var(GetFactory()->Make<ZELVertexInVolume>());
  // Any dimension but 0 and 1 gives a shell, 3 as well.
  return dimension == 1 ? ZELDomain_var(CreateWire()) : ZELDomain_var(CreateShell());
}

ZELWire_var ZELBody::CreateWire()
{
  return ZELWire_var(GetFactory()->Make<ZELWire>());
}

ZELShell_var ZELBody::CreateShell()
{
  return ZELShell_var(GetFactory()->Make<ZELShell>());
}

HRESULT ZELBody::AddDomain(ZELIn<ZELDomain> domain, int)
{
  if (!domain) return E_FAIL;
  const auto isSame = [&](const auto& own) { return own.Get() == domain.Get(); };
  // Adding a domain twice changes nothing and still succeeds.
  if (std::ranges::none_of(domains, isSame)) domains.emplace_back(domain.Get());
  return S_OK;
}

void ZELBody::AddDomainsOf(const ZELBody& other)
{
  // Space comes first: appending must not move the domains that the search walks over.
  domains.reserve(domains.size() + other.domains.size());
  const auto begin = domains.begin(), end = domains.end();
  for (const auto& domain : other.domains)
    if (std::none_of(begin, end, [&](const auto& own) { return own.Get() == domain.Get(); })) domains.push_back(domain);
}

HRESULT ZELBody::GetAllCells(ZELListPtrZELCell& list, int dimension) const
{
  if (domains.size() == 1 && list.Size() == 0) return domains.front()->GetAllCells(list, dimension);
  if (dimension < 0) {
    for (int each = 3; each >= 0; --each) GetAllCells(list, each);
    return S_OK;
  }

  ZELListPtrZELCell cells;
  for (const auto& domain : domains) domain->GetAllCells(cells, dimension);
  // Starts with what the list already holds. Two shells of one square face each that share an edge
  // give 7 edges, not 8.
  std::unordered_set<ZELCell*> seen(list.begin(), list.end());                 // domains may touch
  for (ZELCell* const cell : cells) {
    if (seen.insert(cell).second) list.Append(cell);
  }
  return S_OK;
}

HRESULT ZELBody::GetDomainsOf(ZELIn<ZELCell> cell, ZELListPtrZELDomain& list) const
{
  for (const auto& domain : domains) {
    if (domain->IsCellIn(cell)) list.Append(domain.Get());
  }
  return S_OK;
}

bool ZELBody::IsCellIn(ZELIn<ZELCell> cell) const
{
  return std::ranges::any_of(domains, [&](const auto& domain) { return domain->IsCellIn(cell); });
}

HRESULT ZELBody::GetOrientation(ZELIn<ZELCell> cell, short& orientation) const
{
  for (const auto& domain : domains) {
    if (SUCCEEDED(domain->GetOrientation(cell, orientation))) return S_OK;
  }
  return E_FAIL;
}

short ZELBody::GetMaxDimension(int) const
{
  short highest = -1;
  for (const auto& domain : domains) {
    const TopoDS_Shape& shape = domain->GetShape();
    // A solid counts as 3 whatever its domain says, and a domain without a shape does not count.
    if (!shape.IsNull()) highest = std::max<short>(highest, shape.ShapeType() == TopAbs_SOLID ? 3 : domain->GetDimension());
  }
  return highest;
}

HRESULT ZELBody::GetBoundingBox(ZELMathBox& box) const
{
  box = TightBox(GetShape());
  return box.IsEmpty() ? E_FAIL : S_OK;
}

HRESULT ZELBody::Complete(bool, const char*, void*)
{
  for (const auto& domain : domains) domain->GetShape();
  return S_OK;
}

TopoDS_Shape ZELBody::GetShape() const
{
  TopoDS_Compound all;
  const BRep_Builder builder;
  builder.MakeCompound(all);
  for (const auto& domain : domains) {
    // A domain without a shape is left out, so the compound can have fewer children than the body
    // has domains.
    if (const TopoDS_Shape& shape = domain->GetShape(); !shape.IsNull()) builder.Add(all, shape);
  }
  return all;
}

void ZELBody::SetShape(const TopoDS_Shape& shape)
{
  std::vector<ZELKept<ZELDomain>> found;
  if (!shape.IsNull()) {
    for (const TopoDS_Shape& part : ConnectedParts(shape)) found.emplace_back(GetFactory()->GetDomain(part).Get());
  }
  // Replaced at the end: if a step above throws, the body keeps its old domains. A null shape
  // empties it.
  domains = std::move(found);
}

ZELMeasure::ZELMeasure(ZELIn<ZELBody> body)
{
  const TopoDS_Shape shape = body->GetShape();
  area = AreaOf(shape);
  // Volume is summed over solids, since an open shell encloses nothing. At the kernel's density of
  // 1 the mass is the volume.
  for (TopExp_Explorer solid(shape, TopAbs_SOLID); solid.More(); solid.Next()) {
    GProp_GProps matter;
    BRepGProp::VolumeProperties(solid.Current(), matter);
    volume += matter.Mass();
  }

  ZELMathBox box;
  if (FAILED(body->GetBoundingBox(box))) return;
  ZELMathPoint low, high;
  box.GetLowHigh(low, high);
  size = high - low;
}
