/*
 * Lays a body onto the faces of a support, along a direction or, without one, by the operator that
 * needs none. Each nearby face gives its own image with its distance and journal; once all
 * distances are known, a second pass chooses the images that go into the result. Splitting the
 * work this way lets the nearest image set the limit for the others.
 */
#include "sheet-metal-geometry/SheetProject.h"
#include "geometry/Boxes.h"
#include "geometry/DomainIndex.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "sheet-metal-geometry/SheetTools.h"

ZELSmProject::ZELSmProject(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> laid, ZELIn<ZELBody> target,
                           const ZELMathDirection* along) :
  ZELTopOperator(factory, topData), body(laid.Get()), support(target.Get()),
  direction(along ? std::make_unique<ZELMathDirection>(*along) : nullptr) {}

int ZELSmProject::RunOperator()
{
  struct Image
  {
    ZELBody_var laid;
    ZELCell* face;
    double distance;
    std::unique_ptr<ZELHVTJournalList> journal;
  };
  std::vector<Image> images;
  ZELMathBox reach = LooseBox(body->GetShape());
  // The cap keeps the box within the modeler's limits when the maximum distance is very large.
  reach.Inflate(std::min(maxDistance, ZELSurface::DefaultLimit));
  for (int position = 1; position <= support->GetNumberOfDomains(); ++position) {
    for (ZELCell* const face : support->GetDomain(position)->GetIndex().GetNear(reach, 2)) {
      // Each image has its own journal, so that images dropped later leave no trace in the
      // operator's.
      Image image{nullptr, face, 0, std::make_unique<ZELHVTJournalList>()};
      const ZELTopData topData(GetTopData().GetSoftwareConfiguration(), image.journal.get());
      const ZELBody_var alone = GetFactory()->CreateBody(face->GetShape());
      const std::unique_ptr<ZELTopOperator> lay(direction ? ZELCreateTopProject(GetFactory(), topData, body, alone, *direction)
                                                          : ZELCreateTopPoseSur(GetFactory(), topData, body, alone));
      lay->Run();
      image.laid = lay->GetResult();
      GetFactory()->Remove(alone);
      if (!image.laid) continue;
      const std::unique_ptr<ZELDistanceMinTopo> between(ZELCreateDistanceMinTopo(GetFactory(), {}, body, image.laid));
      between->Run();
      image.distance = between->GetDistance();
      images.push_back(std::move(image));
    }
  }

  double limit = maxDistance;
  // The resolution keeps images that are equally near: with distances 2, 2.0005 and 7 and a
  // resolution of 0.001 the limit is 2.001, and the first two stay.
  if (keepsNearest)
    for (const Image& image : images) limit = std::min(limit, image.distance + GetResolution());
  const ZELBody_var result = GetFactory()->CreateBody();
  ZELListPtrZELCell kept;
  for (const Image& image : images) {
    ZELListPtrZELCell edges;
    image.laid->GetAllCells(edges, 1);
    // An edge on a border is found once for each adjoining face. The ends are compared with those
    // already kept, so the first face in order keeps it.
    const bool isKnown = std::ranges::any_of(edges, [&](ZELCell* edge) {       // on the border between two faces
      return std::ranges::any_of(kept, [&](ZELCell* other) { return ZELSmTopoTools::CompareExtremities(GetFactory(), edge, other); });
    });
    if (image.distance <= limit && !isKnown) {
      for (int position = 1; position <= image.laid->GetNumberOfDomains(); ++position) result->AddDomain(image.laid->GetDomain(position));
      kept.Append(edges);
      supportFaces.Append(image.face);
      image.journal->Copy(GetJournal());
    }
    // Every image body is removed, kept or not; the domains of the kept ones live on in the
    // result.
    GetFactory()->Remove(image.laid);
  }
  SetResult(result);
  return 0;
}

ZELSmProject* ZELSmCreateProject(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> body, ZELIn<ZELBody> support,
                                 const ZELMathDirection* direction)
{
  // The direction may be null, which selects the laying without one; the other inputs are
  // required.
  return factory && body && support ? new ZELSmProject(factory, topData, body, support, direction) : nullptr;
}
