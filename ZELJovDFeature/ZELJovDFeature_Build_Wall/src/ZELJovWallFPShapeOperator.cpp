/*
 * Turns the folded shape of a wall, already moved into the flat pattern, into its flat shape. A
 * wall without tangency goes through as it is; a tangent one is first put on the surface of its
 * support's skin, if simplifying is on, and then laid on that skin along the edges to merge. The
 * inputs have to be set before the run, and the edges that lie on the skin are read after it. The
 * same inputs are exchanged with a record and dumped.
 */
#include "ZELJovDFeature_Build_Wall/src/ZELJovWallFPShapeOperator.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <memory>

ZELJovWallFPShapeOperator::ZELJovWallFPShapeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> movedShape,
                                                     ZELIn<ZELBody> flatSupport) :
  RecordedOperator(factory, topData), shape(movedShape.Get()), support(flatSupport.Get())
{
  // The record of version 2 also holds the simplify mode; the base class starts at 1.
  recordedVersion = 2;
  SetOperatorId("ZELJovWallFPShapeOperator");
}

ZELJovWallFPShapeOperator::~ZELJovWallFPShapeOperator() = default;

int ZELJovWallFPShapeOperator::RunOperator()
{
  // Cleared before the branch, so that a run without tangency does not answer with the edges of an
  // earlier run.
  lyingOnEdges.RemoveAll();
  lyingOnSides.RemoveAll();
  if (!isTangent) {
    SetResult(ZELSHMBaseBody(shape).GetBody());
    return 0;
  }

  // The steps write to a journal of their own, which joins the operator's journal only after
  // success. A failed run therefore adds no entries.
  auto journal = std::make_unique<ZELHVTJournalList>(GetTopData().GetSoftwareConfiguration());
  const ZELTopData topData(GetTopData().GetSoftwareConfiguration(), journal.get());
  ZELJovWorkingBody resurfaced;
  ZELBody_var laid = shape;
  // When GetSurfaces finds no pair of surfaces to exchange, laid is still the shape, and the wall
  // is laid with the surface it has.
  if (simplifyMode != 0 && SUCCEEDED(ChangeSurface(topData, shape, skinOfSupport, edgesToMerge, {}, laid)) && laid != shape) resurfaced = laid;

  ZELBody_var result;
  const HRESULT status = PutLyingOn(topData, laid, skinOfSupport, edgesToMerge, {}, result, lyingOnEdges, lyingOnSides);
  if (FAILED(status)) return Fail(status);
  // The merge can answer with the very body it was given. That body is then the result and has to
  // outlive this function.
  if (result == resurfaced.Get()) resurfaced.HandOut();
  GetJournal()->InsertJournal(journal.release());
  SetResult(result);
  return 0;
}

void ZELJovWallFPShapeOperator::RequireDefinitionOfInputAndOutputObjects()
{
  AddInputBody(shape);
  AddInputBody(support);
  AddInputBody(skinOfSupport);
  ZELJovWallShapeOperator::RequireDefinitionOfInputAndOutputObjects();
}

template <class Record> void ZELJovWallFPShapeOperator::Exchange(Record& record)
{
  record(isTangent);
  record(shape);
  record(support);
  record(skinOfSupport);
  record(edgesToMerge);
  // A record of version 1 has no such entry, so the mode keeps its default of 0.
  if (record.version > 1) record(simplifyMode, "_SimplifyMode");
}

void ZELJovWallFPShapeOperator::Dump(ZELHVTOutput& output)
{
  ZELJovWallShapeOperator::Dump(output);
  DumpTitle(output, "BODIES");
  DumpTag(output, " Transformed Shape Body FP  : ", shape);
  DumpTag(output, " Support Body  : ", support);
  DumpTag(output, " Extract Body  : ", skinOfSupport);
  DumpTitle(output, "PARAMETERS");
  if (edgesToMerge.Size()) DumpTags(output, " Edges To Merge  : ", edgesToMerge);
  if (isTangent) output << "Tangent wall creation\n";
  DumpSimplifyMode(output, simplifyMode);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovWallFPShapeOperator(ZELGeoFactory* factory, const ZELTopData&)
{
  return new ZELJovWallFPShapeOperator(factory, ZELTopData(), nullptr, nullptr);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovWallFPShapeOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadRecord(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    return new ZELJovWallFPShapeOperator(factory, topData, nullptr, nullptr);
  });
}
