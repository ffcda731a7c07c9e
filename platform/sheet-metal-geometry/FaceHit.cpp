#include "sheet-metal-geometry/FaceHit.h"
#include <BRepBndLib.hxx>
#include <TopoDS.hxx>

constexpr double kTolerance = 1e-6;

FacesToHit::FacesToHit(const TopTools_ListOfShape& faces)
{
  for (const TopoDS_Shape& face : faces) {
    Bnd_Box box;
    BRepBndLib::Add(face, box);
    targets.push_back({face, box, nullptr});
  }
}

std::optional<FaceHit> FacesToHit::FindFirst(const gp_Lin& line, double before) const
{
  std::optional<FaceHit> first;
  for (const Target& target : targets) {
    if (target.box.IsOut(line)) continue;
    if (!target.intersector) target.intersector.reset(new IntCurvesFace_Intersector(TopoDS::Face(target.face), kTolerance));
    target.intersector->Perform(line, kTolerance, first ? first->distance : before);
    for (int point = 1; point <= target.intersector->NbPnt(); ++point) {
      const double distance = target.intersector->WParameter(point);
      if (!first || distance < first->distance) first = {target.face, distance};
    }
  }
  return first;
}
