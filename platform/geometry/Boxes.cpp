#include "geometry/Boxes.h"
#include <BRepBndLib.hxx>
#include <Bnd_Box.hxx>

namespace {

ZELMathBox Convert(const Bnd_Box& box)
{
  return box.IsVoid() ? ZELMathBox() : ZELMathBox(box.CornerMin(), box.CornerMax());
}

}

ZELMathBox TightBox(const TopoDS_Shape& shape)
{
  Bnd_Box box;
  if (!shape.IsNull()) BRepBndLib::AddOptimal(shape, box, false, false);
  return Convert(box);
}

ZELMathBox LooseBox(const TopoDS_Shape& shape)
{
  Bnd_Box box;
  BRepBndLib::Add(shape, box, false);
  return Convert(box);
}
