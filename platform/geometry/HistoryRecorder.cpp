/*
 * Follows cells through a chain of algorithms and reports to the journal from which input cells
 * the changed and new cells of the result come. A shape's index in `cells` counts from 1, so its
 * Origin is at one less in `origins`. Input fills both, the Add methods and Delete extend them,
 * and Finish must come last, as it turns them into reports. Add passes the inputs of a source on
 * to its image, so no report needs the shapes in between.
 */
#include "geometry/HistoryRecorder.h"
#include "geometry/ZELGeoFactory.h"
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>

HistoryRecorder::HistoryRecorder(ZELIn<ZELGeoFactory> usedFactory, ZELIn<ZELHVTJournalList> usedJournal) :
  factory(usedFactory), journal(usedJournal) {}

void HistoryRecorder::Input(const TopoDS_Shape& shape)
{
  for (const TopAbs_ShapeEnum type : {TopAbs_FACE, TopAbs_EDGE, TopAbs_VERTEX}) TopExp::MapShapes(shape, type, cells);
  origins.resize(cells.Extent(), {.inputs = {}, .isInput = true});
}

HistoryRecorder::Origin& HistoryRecorder::Know(const TopoDS_Shape& cell)
{
  // An index beyond the end means that the map has just added the cell. The returned reference
  // lasts until the next new cell, which may move the origins.
  const std::size_t index = cells.Add(cell);
  if (index > origins.size()) origins.emplace_back();
  return origins[index - 1];
}

void HistoryRecorder::Add(const TopoDS_Shape& source, const TopoDS_Shape& image, int type, int info)
{
  const bool creation = type == ZELHVTJournalItem::Creation;
  const int sourceIndex = cells.FindIndex(source);
  if (sourceIndex == 0 || image.IsSame(source) || image.ShapeType() < TopAbs_FACE) return;
  if (creation && IsInput(image)) return;                  // it was there before

  Origin& origin = Know(image);
  // Taken after Know, which may have moved the origins.
  Origin& parent = origins[sourceIndex - 1];
  const auto add = [&](int input) {
    const bool isKnown = &origins[input - 1] == &origin || std::ranges::find(origin.inputs, input) != origin.inputs.end();
    if (!isKnown) origin.inputs.push_back(input);
  };
  // If input 3 is changed to A and A to B, B lists 3 and not A.
  if (parent.isInput) add(sourceIndex);
  std::ranges::for_each(parent.inputs, add);
  if (parent.parent) origin.parent = parent.parent;
  // A created cell stays created when it is modified later. A modification ends its source, a
  // creation leaves it as it is.
  origin.created |= creation || parent.created;
  parent.changed |= !creation;
  if (info) origin.info = info;
  else if (!origin.info) origin.info = parent.info;
}

void HistoryRecorder::Add(ZELIn<ZELGeometry> parent, const TopoDS_Shape& created, int info)
{
  if (IsInput(created)) return;
  Origin& origin = Know(created);
  origin.parent = parent;
  origin.created = true;
  origin.info = info;
}

void HistoryRecorder::Delete(const TopoDS_Shape& source)
{
  const int index = cells.FindIndex(source);
  if (index > 0) origins[index - 1].changed = true;
}

bool HistoryRecorder::IsInput(const TopoDS_Shape& cell) const
{
  const int index = cells.FindIndex(cell);
  return index > 0 && origins[index - 1].isInput;
}

// An input into which another one was merged has changed.
bool HistoryRecorder::IsUnchanged(const TopoDS_Shape& cell) const
{
  const int index = cells.FindIndex(cell);
  return index > 0 && origins[index - 1].isInput && origins[index - 1].inputs.empty();
}

void HistoryRecorder::Report(ZELCell& cell)
{
  const int index = cells.FindIndex(cell.GetShape());
  const Origin& origin = origins[index - 1];
  ZELListPtrZELGeometry firsts;
  const auto add = [&](int input) {
    firsts.Append(factory->GetCell(cells(input)).Get());
    // A source of something created does not live on by that. An input 2 into which 5 was merged
    // is reported with both as an absorption, and both count as living, so no deletion of 5
    // follows.
    origins[input - 1].living |= !origin.created;
  };
  if (origin.isInput) add(index);
  std::ranges::for_each(origin.inputs, add);
  if (origin.parent) firsts.Append(origin.parent);
  const int type = origin.created ? ZELHVTJournalItem::Creation
                   : firsts.Size() > 1 ? ZELHVTJournalItem::Absorption : ZELHVTJournalItem::Modification;
  journal->Report(type, firsts, {&cell}, origin.info ? new ZELHVTJournalInfo(origin.info) : nullptr);
}

template <class GetBounded> bool HistoryRecorder::Report(const ZELListPtrZELCell& resultCells, const GetBounded& getBounded)
{
  bool hasUnchanged = false;
  for (ZELCell* const cell : resultCells) {
    if (!cells.Contains(cell->GetShape())) {
      ZELListPtrZELCell around;
      if (cell->GetDimension() == 2) cell->GetAllCells(around, 1);
      else getBounded(*cell, around);
      // Set here as well, because Add sets nothing when no neighbour is known.
      Know(cell->GetShape()).created = true;
      for (const ZELCell* const neighbour : around)
        if (cells.Contains(neighbour->GetShape())) Add(neighbour->GetShape(), cell->GetShape());
    }
    if (IsUnchanged(cell->GetShape())) hasUnchanged = Know(cell->GetShape()).living = true;
    else Report(*cell);
  }
  return hasUnchanged;
}

void HistoryRecorder::ReportDeletions()
{
  // Only inputs that an algorithm called changed or deleted can be reported here. This has to
  // follow the reports of the result, which mark the living ones.
  for (int index = 1; index <= cells.Extent(); ++index)
    if (const Origin& origin = origins[index - 1]; origin.isInput && origin.changed && !origin.living)
      journal->ReportDeletion({factory->GetCell(cells(index)).Get()});
}

void HistoryRecorder::Finish(ZELIn<ZELBody> result)
{
  if (!journal || !result) return;
  ZELListPtrZELCell resultCells, followed;
  // Faces come first, so that a new edge finds its new faces already known, and a new vertex its
  // edges.
  for (const int dimension : {2, 1, 0}) result->GetAllCells(resultCells, dimension);
  const auto getBounded = [&](const ZELCell& cell, ZELListPtrZELCell& bounded) { cell.GetBoundedCells(result, bounded); };
  if (Report(resultCells, getBounded)) ZELMfJournalToolsBox::GetFollowedCells(result, followed);
  for (ZELCell* const cell : followed)
    if (IsUnchanged(cell->GetShape())) journal->ReportKeeping(cell);
  ReportDeletions();
}

// A large face has hundreds of edges, nearly all unchanged: these and their vertices are passed over.
void HistoryRecorder::Finish(ZELIn<ZELBody> result, const TopTools_ListOfShape& faces)
{
  if (!journal || !result) return;
  ZELListPtrZELCell resultCells;
  TopTools_IndexedDataMapOfShapeListOfShape boundedBy;
  const auto addBounded = [&](const TopoDS_Shape& shape, TopAbs_ShapeEnum type) {
    for (TopExp_Explorer border(shape, type); border.More(); border.Next()) {
      if (IsUnchanged(border.Current())) continue;
      const int index = boundedBy.Add(border.Current(), {});
      boundedBy(index).Append(shape);
    }
  };
  for (const TopoDS_Shape& face : faces) {
    if (IsUnchanged(face)) continue;
    resultCells.Append(factory->GetCell(face).Get());
    addBounded(face, TopAbs_EDGE);
  }
  // The vertices join the map from which the edges are being read. So the count is fixed before,
  // and the key is copied in case the map moves it.
  for (int edge = 1, count = boundedBy.Extent(); edge <= count; ++edge) addBounded(TopoDS_Shape(boundedBy.FindKey(edge)), TopAbs_VERTEX);
  for (int index = 1; index <= boundedBy.Extent(); ++index) resultCells.Append(factory->GetCell(boundedBy.FindKey(index)).Get());
  Report(resultCells, [&](const ZELCell& cell, ZELListPtrZELCell& bounded) {
    for (const TopoDS_Shape& shape : boundedBy.FindFromKey(cell.GetShape())) bounded.Append(factory->GetCell(shape).Get());
  });
  // Unchanged cells were passed over above and not marked as living. Those that an algorithm
  // called changed are looked up in the result before they could count as deleted.
  for (int index = 1; index <= cells.Extent(); ++index)
    if (Origin& origin = origins[index - 1]; origin.changed && !origin.living && IsUnchanged(cells(index)))
      origin.living = result->IsCellIn(factory->GetCell(cells(index)));
  ReportDeletions();
}
