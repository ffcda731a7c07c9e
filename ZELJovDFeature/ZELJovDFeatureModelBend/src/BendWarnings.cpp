#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELHVTJournal.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELPrtDocument.h"
#include "runtime/ZELMsgCatalog.h"
#include <map>
#include <set>

namespace {

ZELIMfSynchroFailureReportMng_var ReportsOn(const ZELISpecObject_var& bend)
{
  const ZELIPrtContainer_var container = bend ? bend->GetFeatContainer() : nullptr;
  return container ? container->GetFailureReportMng() : nullptr;
}

void Warn(const ZELISpecObject_var& bend, const char* key, const std::vector<ZELUnicodeString>& details)
{
  if (const ZELIMfSynchroFailureReportMng_var reports = ReportsOn(bend))
    reports->AddReport(bend, ZELMsgCatalog::BuildMessage(kBendErrors, key, details));
}

// By the feature that made the face in the flat part before the bend, else by the bend.
ZELUnicodeString NameOfWall(const ZELISpecObject_var& bend, ZELCell* face, ZELHVTJournalList& journal)
{
  ZELListPtrZELCell sources{face};
  ZELMfJournalToolsBox::FindParents(journal, face, sources);
  const ZELISpecObject_var flatPart = ZELMfResult::InputOf(bend, ZELMfView::Flat);
  for (ZELCell* const source : sources) {
    const ZELIFeaturize_var cell = ZELBRepDecode(source, flatPart);
    const ZELISpecObject_var reference = cell ? cell->Featurize(MfPermanentBody) : nullptr;
    if (!reference) continue;
    const ZELISpecObject_var maker = ZELJovOwnerOf(reference);
    ZELGmoUtilitiesServices::RemoveBRep(reference);
    if (maker) return ZELSpecNameOf(maker);
  }
  return ZELSpecNameOf(bend);
}

}

void ForgetBendWarnings(const ZELISpecObject_var& bend)
{
  if (const ZELIMfSynchroFailureReportMng_var reports = ReportsOn(bend)) reports->SetFeature(bend);
}

void WarnOfClosedHoles(const ZELISpecObject_var& bend, int holes)
{
  if (holes > 0) Warn(bend, "ZELJovD_Bend_Warning_ClosedHole", {ZELSpecNameOf(bend)});
}

void WarnOfOverlaps(const ZELISpecObject_var& bend, const std::vector<ZELSmTrimByThick::Overlap>& overlaps, ZELHVTJournalList& journal,
                    const char* message)
{
  std::map<std::set<ZELUnicodeString>, double> areas;      // on both skins
  for (const ZELSmTrimByThick::Overlap& overlap : overlaps) {
    std::set<ZELUnicodeString> walls;
    for (ZELCell* const face : overlap.faces) walls.insert(NameOfWall(bend, face, journal));
    areas[walls] += overlap.area;
  }
  for (const auto& [walls, area] : areas)
    Warn(bend, message, {ZELSpecNameOf(bend), *walls.begin(), *walls.rbegin(), std::to_string(std::lround(area / 2))});
}
