#include "ZELJovExtrusion/src/CornerRounding.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "geometry/TopFillet.h"
#include "geometry/ZELHVTJournal.h"
#include "sheet-metal-geometry/RevolFace.h"
#include <memory>

namespace {

[[noreturn]] void Refuse(const CornerRounding::Corner& corner)
{
  ZELMathPoint place;
  if (corner.drawn) corner.drawn->GetPoint(place);
  ThrowExtrusionError("ZELJovExtrusion_NoRoomForBend", {TextOf(place), TextOf(corner.radius)});
}

}

CornerRounding::CornerRounding(const ZELTopData& usedData, const ZELBody_var& sharp, double sheetThickness) :
  topData(usedData), skin(sharp), thickness(sheetThickness) {}

ZELJovWorkingBody CornerRounding::Run(const std::vector<Corner>& corners, ZELListPtrZELFace& bends) const
{
  auto journal = std::make_unique<ZELHVTJournalList>(topData.GetSoftwareConfiguration());
  ZELJovWorkingBody rounded;
  try {
    rounded = Round(corners, {topData.GetSoftwareConfiguration(), journal.get()});
  }
  catch (const ZELError_var&) {
    RefuseFirstWithoutRoom(corners);
  }
  for (const Corner& corner : corners)
    if (!rounded || LosesArc(corner, rounded, *journal)) Refuse(corner);

  ZELListPtrZELHVTJournalItem created;
  journal->SearchReportsAbout(ZELHVTJournalItem::Creation, created);
  for (const ZELHVTJournalItem* const report : created)
    for (ZELGeometry* const made : report->GetLastObjs())
      if (auto* const face = dynamic_cast<ZELFace*>(made)) bends.Append(face);
  topData.GetJournal()->InsertJournal(journal.release());
  topData.GetJournal()->Tass();
  return rounded;
}

ZELJovWorkingBody CornerRounding::Round(const std::vector<Corner>& corners, const ZELTopData& reports) const
{
  const std::unique_ptr<ZELDynFillet> fillet(ZELCreateDynFillet(skin->GetFactory(), reports, skin));
  for (const Corner& corner : corners) {
    ZELDynFilletRadius radius(corner.radius + thickness / 2);
    const ZELDynEdgeFilletRibbon ribbon({corner.edge}, {&radius});
    fillet->Append(&ribbon);
  }
  fillet->Run();
  return ZELJovWorkingBody(fillet->GetResult());
}

void CornerRounding::RefuseFirstWithoutRoom(const std::vector<Corner>& corners) const
{
  for (std::size_t count = 1; count < corners.size(); ++count) {
    try {
      Round({corners.begin(), corners.begin() + static_cast<std::ptrdiff_t>(count)}, {});
    }
    catch (const ZELError_var&) {
      Refuse(corners[count - 1]);
    }
  }
  Refuse(corners.back());
}

// The kernel lets an arc between two bends vanish without a word.
bool CornerRounding::LosesArc(const Corner& corner, const ZELBody_var& rounded, ZELHVTJournalList& journal) const
{
  ZELListPtrZELCell walls;
  corner.edge->GetBoundedCells(skin, walls);
  return std::ranges::any_of(walls, [&](ZELCell* wall) {
    return ZELSmRevolFace(ZELFace_var(wall)).IsCylindrical() && !wall->IsIn(rounded) &&
           !ZELMfJournalToolsBox::FindNewCell(journal, wall, 2);
  });
}
