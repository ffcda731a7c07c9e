/*
 * Splits shapes by the cheaper way for mere contact if that gives an answer, otherwise by the
 * kernel's boolean algorithm.
 */
#include "sheet-metal-geometry/Intersection.h"
#include "geometry/KernelTools.h"
#include "sheet-metal-geometry/TouchingShapes.h"

void Intersection::Run(const TopTools_ListOfShape& shapes, double resolution)
{
  // Modified asks the algorithm first, so one left from an earlier run would hide the new images.
  algorithm.reset();
  std::optional<TopTools_DataMapOfShapeListOfShape> touching = SplitTouchingShapes(shapes, resolution);
  if (touching) {
    images = *touching;
    return;
  }
  algorithm = std::make_unique<BRepAlgoAPI_BuilderAlgo>();
  RunBoolean(*algorithm, shapes, resolution);
}

TopTools_ListOfShape Intersection::Modified(const TopoDS_Shape& cell) const
{
  if (algorithm) return algorithm->Modified(cell);
  const TopTools_ListOfShape* const pieces = images.Seek(cell);
  return pieces ? *pieces : TopTools_ListOfShape();
}
