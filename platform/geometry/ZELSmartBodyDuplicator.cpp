/*
 * Copies the domains of one body into another, either with cells of their own (full) or with the
 * source's cells. RunOperator sends each domain through Duplicate, which notes the copy in copies;
 * GetImage looks there first. Since full is read both while copying and in GetImage, it must not
 * change in between.
 */
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELTransfoManager.h"

// A solid cannot be turned over, so it needs no domain of its own.
static ZELDomain_var ShareCells(const ZELDomain_var& domain, ZELBody& target)
{
  if (ZELLump_var(domain)) return domain;
  const ZELDomain_var copy = target.CreateDomain(domain->GetDimension());
  for (int position = 1; position <= domain->GetNumberOfCells(); ++position) {
    short orientation = 1;
    const ZELCell_var cell = domain->GetCell(position, orientation);
    copy->AddCell(cell, orientation);
  }
  copy->CopyAttributes(*domain);
  return copy;
}

ZELSmartBodyDuplicator::ZELSmartBodyDuplicator(ZELIn<ZELBody> into, ZELIn<ZELBody> copied, const ZELTopData& topData) :
  ZELTopOperator(into->GetFactory(), topData), target(into.Get()), source(copied.Get()), clones(into->GetFactory()) {}

int ZELSmartBodyDuplicator::RunOperator()
{
  target->CopyAttributes(*source);
  for (int position = 1; position <= source->GetNumberOfDomains(); ++position) Duplicate(source->GetDomain(position));
  if (target->GetNumberOfDomains() > 0) SetResult(target);
  return 0;
}

ZELDomain_var ZELSmartBodyDuplicator::Duplicate(ZELIn<ZELDomain> domain)
{
  if (!domain) return nullptr;
  // The entry is made on first sight, so a domain asked for again gives the same copy and is not
  // added to the target twice.
  ZELDomain_var& copy = copies[domain];
  if (!copy) {
    copy = full ? Clone(*domain) : ShareCells(ZELDomain_var(domain.Get()), *target);
    target->AddDomain(copy);
  }
  return copy;
}

// All domains are cloned together: they may have cells in common.
ZELDomain_var ZELSmartBodyDuplicator::Clone(const ZELDomain& domain)
{
  if (!clones.ReadImage(source)) {
    clones.Add(source);
    clones.Run();
    clones.WriteReport(source, GetJournal());
    // The cloned body itself is not wanted, just its domains, which go into the target.
    GetFactory()->Remove(clones.ReadImage(source));
  }
  // Relies on the clone keeping the order of the domains. The loop stops at a match alone, so the
  // domain must belong to the source.
  int position = 1;
  while (source->GetDomain(position).Get() != &domain) ++position;
  return ZELBody_var(clones.ReadImage(source))->GetDomain(position);
}

ZELGeometry_var ZELSmartBodyDuplicator::GetImage(ZELIn<ZELGeometry> object) const
{
  if (const auto copy = copies.find(object); copy != copies.end()) return copy->second;
  const ZELCell_var image = full ? clones.ReadImage(object) : ZELGeometry_var(object.Get());
  // Without full a cell is its own image, so this test gives null for one that the target did not
  // take over.
  return target->IsCellIn(image) ? image : nullptr;
}

ZELSmartBodyDuplicator* ZELBody::CreateDuplicator(ZELIn<ZELBody> source, const ZELTopData& topData)
{
  return source ? new ZELSmartBodyDuplicator(*this, source, topData) : nullptr;
}

ZELSmartBodyDuplicator* ZELGeoFactory::CreateDuplicator(ZELIn<ZELBody> source, const ZELTopData& topData)
{
  return source ? new ZELSmartBodyDuplicator(CreateBody(), source, topData) : nullptr;
}
