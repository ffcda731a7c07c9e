/*
 * Rounds the sharp edges of a middle skin with fillets and names the corner at fault when that
 * cannot be done. Run first lets FitIntoLines check and slightly shrink the radii, then rounds all
 * corners in one go. If the kernel throws, RefuseFirstWithoutRoom looks for the culprit by
 * rounding fewer corners; if it stays silent, LosesArc checks what became of the arcs. Reports go
 * to a journal of its own and reach the caller's journal only after success.
 */
#include "ZELJovExtrusion/src/CornerRounding.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "geometry/TopFillet.h"
#include "geometry/ZELHVTJournal.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/RevolFace.h"
#include <cmath>
#include <memory>

namespace {

[[noreturn]] void Refuse(const CornerRounding::Corner& corner)
{
  ZELMathPoint place;
  if (corner.drawn) corner.drawn->GetPoint(place);
  ThrowExtrusionError("ZELJovExtrusion_NoRoomForBend", {place.GetText(), InWords(corner.radius)});
}

bool IsPlanar(ZELCell* face)
{
  return ZELFace_var(face)->GetSurface()->IsATypeOf(ZELGeometryType::Plane);
}

// From the line of an edge to the farthest point of a face beside it, at right angles to the edge.
ZELMathVector Across(const ZELEdge& edge, const ZELCell& face)
{
  ZELVertex_var start, end;
  edge.GetVertices(start, end);
  const ZELMathDirection along = PointOf(end) - PointOf(start);
  ZELMathVector farthest;
  for (ZELCell* const vertex : CellsOf(&face, 0)) {
    // Taking away the part along the edge leaves the part square to it. With an edge along x from
    // the origin, the vertex (7, 4, 0) gives (0, 4, 0).
    const ZELMathVector way = PointOf(vertex) - PointOf(start), across = way - along * (way * along);
    if (across.SquareNorm() > farthest.SquareNorm()) farthest = across;
  }
  return farthest;
}

}

CornerRounding::CornerRounding(const ZELTopData& usedData, const ZELBody_var& sharp, double sheetThickness) :
  topData(usedData), skin(sharp), thickness(sheetThickness) {}

ZELJovWorkingBody CornerRounding::Run(const std::vector<Corner>& drawn, ZELListPtrZELFace& bends) const
{
  const std::vector<Corner> corners = FitIntoLines(drawn);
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
  // Faces reported as created are the bends. They must be gathered before the journal is released
  // to the caller's one below.
  journal->SearchReportsAbout(ZELHVTJournalItem::Creation, created);
  for (const ZELHVTJournalItem* const report : created)
    for (ZELGeometry* const made : report->GetLastObjs())
      if (auto* const face = dynamic_cast<ZELFace*>(made)) bends.Append(face);
  topData.GetJournal()->InsertJournal(journal.release());
  topData.GetJournal()->Tass();
  return rounded;
}

// A line must be as long as its bends take of it. One that is a hair shorter, as drawings with three or four digits have it, gets smaller bends.
std::vector<CornerRounding::Corner> CornerRounding::FitIntoLines(std::vector<Corner> corners) const
{
  const double hair = ZELGetDefaultTolerance().GetLength();
  for (ZELCell* const wall : CellsOf(skin, 2)) {
    double length = 0, taken = 0;
    std::vector<Corner*> beside;
    for (Corner& corner : corners) {
      const ZELListPtrZELCell walls = CellsAround(*corner.edge, skin);
      // Only corners between flat walls are measured, as the sum below holds for straight lines on
      // both sides.
      if (!walls.Locate(wall) || !std::ranges::all_of(walls, IsPlanar)) continue;
      // The list counts from 1, so this takes the other one of the two walls at the edge.
      const ZELMathVector across = Across(*corner.edge, *wall), other = Across(*corner.edge, *walls[walls[1] == wall ? 2 : 1]);
      length = across.Norm();
      // A fillet takes radius / tan(half the angle between the walls) from each, measured on the
      // middle skin. Inner radius 4, thickness 2 and a right angle give 5 / 1 = 5.
      taken += (corner.radius + thickness / 2) / std::tan(across.GetAngleTo(other) / 2);
      if (taken > length + hair) Refuse(corner);
      beside.push_back(&corner);
    }
    if (taken > length)
      for (Corner* const corner : beside) corner->radius = (corner->radius + thickness / 2) * length / taken - thickness / 2;
  }
  return corners;
}

ZELJovWorkingBody CornerRounding::Round(const std::vector<Corner>& corners, const ZELTopData& reports) const
{
  const std::unique_ptr<ZELDynFillet> fillet(ZELCreateDynFillet(skin->GetFactory(), reports, skin));
  for (const Corner& corner : corners) {
    // The skin lies in the middle of the sheet, so its radius is half a thickness larger than the
    // inner one.
    ZELDynFilletRadius radius(corner.radius + thickness / 2);
    const ZELDynEdgeFilletRibbon ribbon({corner.edge}, {&radius});
    fillet->Append(&ribbon);
  }
  fillet->Run();
  return ZELJovWorkingBody(fillet->GetResult());
}

void CornerRounding::RefuseFirstWithoutRoom(const std::vector<Corner>& corners) const
{
  // Corners are added one by one until rounding fails, and the last one added is blamed. The full
  // list has failed already, so it is not tried again: if all shorter ones pass, the last corner
  // is at fault. The list must not be empty.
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
    // An arc survives either unchanged in the result or as a new face that the journal derives
    // from it; with neither it is gone.
    return ZELSmRevolFace(ZELFace_var(wall)).IsCylindrical() && !wall->IsIn(rounded) &&
           !ZELMfJournalToolsBox::FindNewCell(journal, wall, 2);
  });
}
