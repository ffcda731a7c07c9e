/*
 * Turns what the geometry operators found into warnings on a bend, told in terms of walls and not
 * of faces. A face is followed back through the journal to the feature that made it, and that
 * feature to the one that generated it, whose name goes into the message. Names are gathered in
 * sorted sets, so that a pair of walls is the same pair in either order and is told once. The
 * folded warnings have to be there before the flat ones, because a cut-off that is already
 * reported folded is not repeated for the flat pattern.
 */
#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "document/ZELSpecAlias.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELHVTJournal.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELPrtDocument.h"
#include "runtime/ZELMsgCatalog.h"
#include <map>
#include <set>

namespace {

void Warn(const ZELISpecObject_var& bend, const char* key, const std::vector<ZELUnicodeString>& details)
{
  ZELMfWarn(bend, ZELMsgCatalog::BuildMessage(kBendErrors, key, details));
}

// What a feature generates, the designer knows by that feature.
ZELUnicodeString NameOfOwn(const ZELISpecObject_var& feature)
{
  // Climbs to the end of the chain: if A was generated by B and B by C, the name is that of C.
  ZELISpecObject_var own = feature;
  while (const ZELISpecObject_var generator = ZELSpecObject_var(own)->GetGenerator()) own = generator;
  return ZELSpecNameOf(own);
}

// By the feature that made the face in the part before the bend, else by the bend.
ZELUnicodeString NameOfWall(const ZELISpecObject_var& bend, const char* view, ZELCell* face, ZELHVTJournalList& journal)
{
  // The face itself is in the list from the start.
  ZELListPtrZELCell sources{face};
  ZELMfJournalToolsBox::FindParents(journal, face, sources);
  const ZELISpecObject_var part = ZELMfResult::InputOf(bend, view);
  for (ZELCell* const source : sources) {
    const ZELIFeaturize_var cell = ZELBRepDecode(source, part);
    const ZELISpecObject_var reference = cell ? cell->Featurize(MfPermanentBody) : nullptr;
    if (!reference) continue;
    const ZELISpecObject_var maker = ZELJovOwnerOf(reference);
    // The reference is only made to ask for its owner. It is removed whether an owner was found or
    // not, but not before the question.
    ZELGmoUtilitiesServices::RemoveBRep(reference);
    // The first source with a known maker decides; later ones are not looked at.
    if (maker) return NameOfOwn(maker);
  }
  return NameOfOwn(bend);
}

void WarnAt(const ZELMathPoint& place, const ZELISpecObject_var& bend, const char* key, std::vector<ZELUnicodeString> names)
{
  for (const double value : {place.x, place.y, place.z}) names.push_back(std::to_string(std::lround(value)));
  Warn(bend, key, names);
}

// Whether a warning tells already that the bend cuts off a piece of this wall, wherever that is.
bool IsCutOffTold(const ZELISpecObject_var& bend, const ZELUnicodeString& wall)
{
  // Reads back the reports on the bend. Key and names must stay as WarnOfCollisions gives them,
  // the bend first and the wall second, or the match is lost.
  ZELListValZELUnicodeString warnings;
  ZELIPrtContainer_var(bend->GetFeatContainer())->GetFailureReportMng()->GetReports(bend, warnings);
  return std::ranges::any_of(warnings, [&](const ZELUnicodeString& warning) {
    return ZELMsgCatalog::IsMessage(warning, kBendErrors, "ZELJovD_Bend_Warning_CutOff", {NameOfOwn(bend), wall});
  });
}

}

void WarnOfClosedHoles(const ZELISpecObject_var& bend, int holes)
{
  // One warning, however many holes there are.
  if (holes > 0) Warn(bend, "ZELJovD_Bend_Warning_ClosedHole", {ZELSpecNameOf(bend)});
}

void WarnOfClosedNotches(const ZELISpecObject_var& surface, int notches)
{
  // Called even when there are no notches. The name in the message is that of the surface's
  // father, while the warning itself is put on the surface.
  ZELIPrtContainer_var(surface->GetFeatContainer())->GetFailureReportMng()->SetFeature(surface);
  if (notches > 0) Warn(surface, "ZELJovD_Bend_Warning_ClosedHole", {ZELSpecNameOf(surface->GetFather())});
}

// Overlaps are told first, then missing cuts and cut-off pieces. A pair of walls already told for
// its overlap gets no second warning for a missing cut.
void WarnOfFlatPattern(const ZELISpecObject_var& bend, const ZELSmTrimByThick::Findings& findings, ZELHVTJournalList& journal,
                       const char* overlapMessage)
{
  std::map<std::set<ZELUnicodeString>, double> areas;      // on both skins
  for (const ZELSmTrimByThick::Overlap& overlap : findings.overlaps) {
    std::set<ZELUnicodeString> walls;
    for (ZELCell* const face : overlap.faces) walls.insert(NameOfWall(bend, ZELMfView::Flat, face, journal));
    // Areas of the same walls add up over all their overlaps, so that several small ones can
    // together reach the least area.
    areas[walls] += overlap.area;
  }
  std::set<std::set<ZELUnicodeString>> told;
  for (const auto& [walls, area] : areas) {
    // The sum counts both skins: 30 on each gives 60, and 30 is what is compared and shown. A pair
    // that is dropped here does not enter told, so a missing cut between the same walls is still
    // reported.
    if (area / 2 < ZELSmTrimByThick::kLeastArea) continue;
    // An area that rounds to 0, such as 0.3, is shown as 1. If both faces belong to one wall, the
    // set has one name and it appears twice.
    Warn(bend, overlapMessage, {*walls.begin(), *walls.rbegin(), std::to_string(std::max(1l, std::lround(area / 2)))});
    told.insert(walls);
  }

  std::set<ZELUnicodeString> cutWalls;
  for (const auto& [place, faces, kind] : findings.collisions) {
    if (kind == ZELSmTrimByThick::Collision::LacksCut) {
      const std::set walls{NameOfWall(bend, ZELMfView::Flat, faces[1], journal), NameOfWall(bend, ZELMfView::Flat, faces[2], journal)};
      if (told.insert(walls).second) WarnAt(place, bend, "ZELJovD_Bend_Warning_LacksCut", {*walls.begin(), *walls.rbegin()});
    }
    if (kind != ZELSmTrimByThick::Collision::CutsOff) continue;
    const ZELUnicodeString wall = NameOfWall(bend, ZELMfView::Flat, faces[1], journal);
    // Each wall is told once per call, at the first place found, and not at all if the folded
    // warning exists.
    if (cutWalls.insert(wall).second && !IsCutOffTold(bend, wall)) WarnAt(place, bend, "ZELJovD_Bend_Warning_FlatCutOff", {NameOfOwn(bend), wall});
  }
}

// A warning is identified by its kind and the names involved. Two walls that collide in five
// places give one warning with the first place, but a contact between the same walls is told
// separately.
void WarnOfCollisions(const ZELISpecObject_var& bend, const std::vector<ZELSmTrimByThick::Collision>& collisions, ZELHVTJournalList& journal)
{
  using Collision = ZELSmTrimByThick::Collision;
  // A further kind that can reach this function needs an entry, since at() throws when there is
  // none.
  static const std::map<Collision::Kind, const char*> messages{{Collision::RunsIn, "ZELJovD_Bend_Warning_Collision"},
                                                               {Collision::LiesOn, "ZELJovD_Bend_Warning_Contact"},
                                                               {Collision::RunsIntoItself, "ZELJovD_Bend_Warning_OwnCollision"},
                                                               {Collision::CutsOff, "ZELJovD_Bend_Warning_CutOff"}};
  std::set<std::pair<Collision::Kind, std::set<ZELUnicodeString>>> known;
  for (const auto& [place, faces, kind] : collisions) {
    std::set<ZELUnicodeString> sheets;
    for (ZELCell* const face : faces) sheets.insert(NameOfWall(bend, ZELMfView::Folded, face, journal));
    // The bend's name joins the set, so the message can name the bend beside a wall.
    if (kind == Collision::RunsIntoItself) sheets.insert(NameOfOwn(bend));
    if (!known.insert({kind, sheets}).second) continue;
    // A cut-off puts the bend first because it is the bend that cuts; in the other kinds the names
    // stand in sorted order.
    WarnAt(place, bend, messages.at(kind), {kind == Collision::CutsOff ? NameOfOwn(bend) : *sheets.begin(), *sheets.rbegin()});
  }
}

void WarnOfLosses(const ZELISpecObject_var& bend, ZELIn<ZELBody> skin, double thickness, const std::vector<ZELMathPoint>& corners)
{
  // A quick way out: if every lost corner lies within the box around the skin's faces, widened by
  // the thickness, nothing more is computed. That is also the case when there are no corners.
  ZELMathBox beside;                                       // holds all that most bends take
  for (const ZELCell* const face : CellsOf(skin, 2)) beside.Add(face->GetLooseBox());
  beside.Inflate(thickness);
  if (std::ranges::all_of(corners, [&](const ZELMathPoint& corner) { return beside.IsContaining(corner); })) return;

  const ZELIJovBendSurf_var surface = ZELJovBendSurfaceOf(bend);
  std::array<ZELMathPoint, 2> contacts;                    // where the bend begins on its walls
  std::array<ZELMathVector, 2> normals;
  if (FAILED(surface->GetSupportDirections(contacts[0], normals[0], contacts[1], normals[1]))) return;
  std::array<ZELISpecObject_var, 2> walls;
  surface->GetFSurSupport1(walls[0]);
  surface->GetFSurSupport2(walls[1]);

  // A wall may have been drawn up to either skin of the other one, and a little too long.
  const double usual = thickness * (1 + 2 * (normals[0] ^ normals[1]).Norm());
  for (const int wall : {0, 1}) {
    const int other = 1 - wall;
    // The signed distance of a point from the plane of the other wall, measured along that wall's
    // normal.
    const auto fromOther = [&](const ZELMathPoint& point) { return (point - contacts[other]) * normals[other]; };
    // The side of the other wall on which this one begins its bend. Multiplied by it, a distance
    // is negative for a point beyond the other wall, whichever way the normal points. With a
    // contact at 10 and a usual loss of 6, a corner at -7 gives a warning and one at -5 does not.
    const int inside = fromOther(contacts[wall]) > 0 ? 1 : -1;
    if (std::ranges::any_of(corners, [&](const ZELMathPoint& corner) { return fromOther(corner) * inside < -usual; }))
      Warn(bend, "ZELJovD_Bend_Warning_Loss", {ZELSpecNameOf(bend), NameOfOwn(walls[wall]), NameOfOwn(walls[other])});
  }
}
