/*
 * Finds the nearest face that a line meets. Faces whose boxes miss the box of the line's stretch
 * are passed over; a planar face is answered by its plane and a region, another one by an
 * intersector. Both helpers are made on first use and kept in mutable members, so even a const
 * search writes to the object.
 */
#include "sheet-metal-geometry/FaceHit.h"
#include "geometry/Boxes.h"
#include <BRepAdaptor_Surface.hxx>
#include <ElCLib.hxx>
#include <IntAna_IntConicQuad.hxx>
#include <TopoDS.hxx>

constexpr double kTolerance = 1e-6, kBorder = 1e-3;

FacesToHit::FacesToHit(const TopTools_ListOfShape& faces)
{
  for (const TopoDS_Shape& face : faces) {
    targets.push_back({face, LooseBox(face), nullptr, nullptr});
    box.Add(targets.back().box);
  }
}

std::vector<FaceHit> FacesToHit::Target::FindHits(const gp_Lin& line, double before) const
{
  const BRepAdaptor_Surface surface(TopoDS::Face(face), false);
  if (surface.GetType() == GeomAbs_Plane) {
    const IntAna_IntConicQuad hit(line, surface.Plane(), Precision::Angular());
    // Hits nearer than kTolerance are dropped, so a line that starts on a planar face does not
    // meet it at once.
    if (hit.IsParallel() || hit.ParamOnConic(1) < kTolerance || hit.ParamOnConic(1) > before) return {};
    if (!region) region.reset(new PlanarRegion(face, kBorder));
    const TopAbs_State place = region->Find(hit.Point(1));
    if (place == TopAbs_OUT) return {};
    return {{face, hit.ParamOnConic(1), place == TopAbs_ON}};
  }
  if (!intersector) intersector.reset(new IntCurvesFace_Intersector(TopoDS::Face(face), kTolerance));
  intersector->Perform(line, kTolerance, before);
  std::vector<FaceHit> hits;
  for (int point = 1; point <= intersector->NbPnt(); ++point) hits.push_back({face, intersector->WParameter(point), false});
  return hits;
}

std::optional<FaceHit> FacesToHit::FindFirst(const gp_Lin& line, double before) const
{
  std::optional<FaceHit> first;
  ZELMathBox way;
  way.Add(line.Location());
  way.Add(ElCLib::Value(before, line));
  for (const Target& target : targets) {
    if (!target.box.IsMeeting(way)) continue;
    // The limit shrinks with the hits: after one at 5 of 10, later faces are searched only up to
    // 5. At equal distance the earlier face stays.
    for (const FaceHit& hit : target.FindHits(line, first ? first->distance : before))
      if (!first || hit.distance < first->distance) first = hit;
  }
  return first;
}
