#include "sheet-metal-geometry/FaceHit.h"
#include <BRepBndLib.hxx>
#include <Bnd_Box.hxx>
#include <IntCurvesFace_Intersector.hxx>
#include <TopoDS.hxx>

constexpr double kTolerance = 1e-6;

std::optional<FaceHit> FindFirstHit(const gp_Lin& line, const TopTools_ListOfShape& faces, double before)
{
  std::optional<FaceHit> first;
  for (const TopoDS_Shape& face : faces) {
    Bnd_Box box;
    BRepBndLib::Add(face, box);
    if (box.IsOut(line)) continue;
    IntCurvesFace_Intersector intersector(TopoDS::Face(face), kTolerance);
    intersector.Perform(line, kTolerance, first ? first->distance : before);
    for (int point = 1; point <= intersector.NbPnt(); ++point)
      if (!first || intersector.WParameter(point) < first->distance) first = {face, intersector.WParameter(point)};
  }
  return first;
}
