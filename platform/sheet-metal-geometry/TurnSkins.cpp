/*
 * Turns the sides of sheets in two ways: it copies the domains that hold given faces and reverses
 * the shells among them, or it exchanges the kinds that faces carry. The copying writes into a
 * journal which cell came from which, and the second class follows such a journal to bring kinds
 * and maps to the new faces before it exchanges any.
 */
#include "sheet-metal-geometry/TurnSkins.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELTransfoManager.h"
#include "sheet-metal-geometry/FoldMap.h"

HRESULT ZELSHMBaseHVTTopOperators::DuplicateBody(ZELIn<ZELBody> body, const ZELListPtrZELCell& facesToInvert,
                                                 ZELIn<ZELHVTJournalList> journal)
{
  result = nullptr;
  if (!factory || !body) return E_FAIL;
  const ZELBody_var inverted = factory->CreateBody();
  for (ZELCell* const face : facesToInvert) {
    ZELListPtrZELDomain domains;
    body->GetDomainsOf(face, domains);
    for (ZELDomain* const domain : domains) inverted->AddDomain(domain);
  }
  ZELCloneManager copy(factory);
  copy.Add(inverted);
  copy.Run();
  copy.WriteReport(inverted, journal);
  const ZELBody_var image(copy.ReadImage(inverted));

  // Original and copy are paired by position, so the clone has to keep the order of the domains.
  std::unordered_map<const ZELDomain*, ZELDomain_var> copies;
  for (int position = 1; position <= inverted->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = image->GetDomain(position);
    if (!ZELLump_var(domain)) domain->InvertOrientation();                     // a solid has only one way to lie around its matter
    copies[inverted->GetDomain(position).Get()] = domain;
  }
  result = factory->CreateBody();
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = body->GetDomain(position);
    const auto copied = copies.find(domain.Get());
    result->AddDomain(copied == copies.end() ? domain : copied->second);
  }
  factory->Remove(inverted);
  factory->Remove(image);
  return S_OK;
}

int ZELSHMManageReportBodyAttribute::Run()
{
  if (!journal || !output) return 1;
  // This has to come before the exchange, which works on the images and not on the faces that were
  // given.
  SheetSkins::Follow(journal);
  ZELMapContainer::Follow(journal);
  if (!inverts) return 0;
  ZELListPtrZELCell images;
  ZELMfJournalToolsBox::FindNewCells(journal, inverseFaces, 2, images);
  for (ZELCell* const image : images)
    if (output->IsCellIn(image)) SheetSkins::Exchange(image);
  return 0;
}
