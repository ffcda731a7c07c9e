/*
 * Offsets skins and chosen faces through Thicken, which returns a shape together with maps from
 * source cells to their images. Report turns such a map into journal entries. ZELThickenOp makes
 * one sheet and keeps it for later questions, while ZELThick calls Thicken once per move and
 * gathers the results in a compound.
 */
#include "geometry/TopOffset.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include <TopExp.hxx>
#include <TopTools_IndexedMapOfShape.hxx>

namespace {

// Reports the images in the order of the skin's cells.
void Report(const TopoDS_Shape& skin, TopAbs_ShapeEnum cellType, const TopTools_DataMapOfShapeShape& images, int type, int info,
            HistoryRecorder& recorder)
{
  // The image map is hashed and has no useful order of its own, so the skin's cells are walked
  // instead. Cells without an image are skipped.
  TopTools_IndexedMapOfShape cells;
  TopExp::MapShapes(skin, cellType, cells);
  for (int index = 1; index <= cells.Extent(); ++index) {
    if (const TopoDS_Shape* image = images.Seek(cells(index))) recorder.Add(cells(index), *image, type, info);
  }
}

}

ZELThickenOp::ZELThickenOp(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> body, double start, double end) :
  ZELTopOperator(factory, topData), skin(body.Get()), offset1(start), offset2(end) {}

int ZELThickenOp::RunOperator()
{
  const TopoDS_Shape shape = skin->GetShape();
  // Kept as a member because GetImages reads it after the run.
  sheet = Thicken(shape, offset1, offset2, isMitred);

  HistoryRecorder recorder(GetFactory(), GetJournal());
  recorder.Input(shape);
  Report(shape, TopAbs_FACE, sheet.first, ZELHVTJournalItem::Creation, 1, recorder);
  Report(shape, TopAbs_FACE, sheet.second, ZELHVTJournalItem::Creation, 2, recorder);
  Report(shape, TopAbs_EDGE, sheet.sides, ZELHVTJournalItem::Creation, 0, recorder);
  SetResult(sheet.shape, recorder);
  return 0;
}

void ZELThickenOp::GetImages(ZELIn<ZELCell> cell, ZELCell_var& first, ZELCell_var& second) const
{
  const auto find = [&](const TopTools_DataMapOfShapeShape& images) {
    const TopoDS_Shape* image = images.Seek(cell->GetShape());
    return image ? GetFactory()->GetCell(*image) : nullptr;
  };
  first = find(sheet.first);
  second = find(sheet.second);
}

ZELThickenOp* ZELCreateThickenOp(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> skin, double offset1,
                                 double offset2)
{
  return factory && skin ? new ZELThickenOp(factory, topData, skin, offset1, offset2) : nullptr;
}

// The factory comes from the body, so the body must not be null.
ZELThick::ZELThick(const ZELTopData& topData, ZELIn<ZELBody> body, int) :
  ZELTopOperator(body->GetFactory(), topData), skin(body.Get()) {}

int ZELThick::RunOperator()
{
  const TopoDS_Shape shape = skin->GetShape();
  HistoryRecorder recorder(GetFactory(), GetJournal());
  recorder.Input(shape);
  TopoDS_Compound result = CompoundOf({});
  for (const auto& [faces, distance] : moves) {
    // Faces of one move go to Thicken as one shape; each move is worked out without regard to the
    // others.
    TopoDS_Compound chosen = CompoundOf({});
    for (ZELFace* const face : faces) BRep_Builder().Add(chosen, ShapeIn(skin, face));
    // Equal offsets leave no thickness: a distance of 3 asks for the sheet from 3 to 3. Only its
    // first images are reported.
    const ThickSkin moved = Thicken(chosen, distance, distance);
    for (const TopAbs_ShapeEnum type : {TopAbs_FACE, TopAbs_EDGE, TopAbs_VERTEX})
      Report(shape, type, moved.first, ZELHVTJournalItem::Modification, 0, recorder);
    // The result holds moved faces only; a face of the skin that is in no move does not appear.
    BRep_Builder().Add(result, moved.shape);
  }
  SetResult(result, recorder);
  return 0;
}
