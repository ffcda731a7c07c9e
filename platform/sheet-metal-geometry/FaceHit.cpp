#include "sheet-metal-geometry/FaceHit.h"
#include "geometry/Boxes.h"
#include <BRepAdaptor_Surface.hxx>
#include <ElCLib.hxx>
#include <IntAna_IntConicQuad.hxx>
#include <TopoDS.hxx>

constexpr double kTolerance = 1e-6;

FacesToHit::FacesToHit(const TopTools_ListOfShape& faces)
{
  for (const TopoDS_Shape& face : faces) targets.push_back({face, LooseBox(face), nullptr, nullptr});
}

std::vector<double> FacesToHit::Target::FindHits(const gp_Lin& line, double before) const
{
  const BRepAdaptor_Surface surface(TopoDS::Face(face), false);
  if (surface.GetType() == GeomAbs_Plane) {
    const IntAna_IntConicQuad hit(line, surface.Plane(), Precision::Angular());
    if (hit.IsParallel() || hit.ParamOnConic(1) < kTolerance || hit.ParamOnConic(1) > before) return {};
    if (!region) region.reset(new PlanarRegion(face));
    return region->Find(hit.Point(1)) == TopAbs_OUT ? std::vector<double>() : std::vector{hit.ParamOnConic(1)};
  }
  if (!intersector) intersector.reset(new IntCurvesFace_Intersector(TopoDS::Face(face), kTolerance));
  intersector->Perform(line, kTolerance, before);
  std::vector<double> hits;
  for (int point = 1; point <= intersector->NbPnt(); ++point) hits.push_back(intersector->WParameter(point));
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
    for (const double distance : target.FindHits(line, first ? first->distance : before))
      if (!first || distance < first->distance) first = {target.face, distance};
  }
  return first;
}
