#include "ZELJovDFeature_Build_Wall/src/ZELJovWallFPShapeOperator.h"
#include "ZELJovDFeature_Build_Wall/src/WallOperatorStreams.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <memory>

ZELJovWallFPShapeOperator::ZELJovWallFPShapeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> movedShape,
                                                     ZELIn<ZELBody> flatSupport) :
  ZELJovWallShapeOperator(factory, topData), shape(movedShape.Get()), support(flatSupport.Get())
{
  recordedVersion = 2;
  SetOperatorId("ZELJovWallFPShapeOperator");
}

int ZELJovWallFPShapeOperator::RunOperator()
{
  lyingOnEdges.RemoveAll();
  lyingOnSides.RemoveAll();
  if (!isTangent) {
    SetResult(ZELSHMBaseBody(shape).GetBody());
    return 0;
  }

  auto journal = std::make_unique<ZELHVTJournalList>(GetTopData().GetSoftwareConfiguration());
  const ZELTopData topData(GetTopData().GetSoftwareConfiguration(), journal.get());
  short simplifyMode;
  GetSimplifyMode(simplifyMode);
  ZELJovWorkingBody resurfaced;
  ZELBody_var laid = shape;
  if (simplifyMode != 0 && SUCCEEDED(ChangeSurface(topData, shape, skinOfSupport, edgesToMerge, {}, laid)) && laid != shape) resurfaced = laid;

  ZELBody_var result;
  const HRESULT status = PutLyingOn(topData, laid, skinOfSupport, edgesToMerge, {}, result, lyingOnEdges, lyingOnSides);
  if (FAILED(status)) return Fail(status);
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

void ZELJovWallFPShapeOperator::WriteInput(ZELHVTStream& stream)
{
  ZELTopOperator::WriteInput(stream);
  stream.OpenWriteStreamHeader(1);
  stream.WriteShort(1, "iVersion");
  stream.WriteBoolean(isTangent);
  stream.StreamGeometry(shape);
  stream.StreamGeometry(support);
  stream.StreamGeometry(skinOfSupport);
  WriteCells(stream, edgesToMerge);
  short simplifyMode;
  GetSimplifyMode(simplifyMode);
  stream.WriteShort(simplifyMode, "_SimplifyMode");
  stream.CloseWriteStreamHeader();
}

void ZELJovWallFPShapeOperator::ReadInput(ZELHVTStream& stream, short version)
{
  stream.ReadBoolean(isTangent);
  shape = ZELBody_var(stream.UnStreamGeometry());
  support = ZELBody_var(stream.UnStreamGeometry());
  skinOfSupport = ZELBody_var(stream.UnStreamGeometry());
  ReadCells(stream, edgesToMerge);
  short simplifyMode = 0;
  if (version > 1) stream.ReadShort(simplifyMode, "_SimplifyMode");
  SetSimplifyMode(simplifyMode);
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
  DumpSimplifyMode(output, *this);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovWallFPShapeOperator(ZELGeoFactory* factory, const ZELTopData&)
{
  return new ZELJovWallFPShapeOperator(factory, ZELTopData(), nullptr, nullptr);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovWallFPShapeOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadWallOperator(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    return new ZELJovWallFPShapeOperator(factory, topData, nullptr, nullptr);
  });
}
