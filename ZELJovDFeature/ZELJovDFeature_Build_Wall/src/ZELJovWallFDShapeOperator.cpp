/*
 * Makes the folded shape of a wall from its profile in three steps: a skin is made from the
 * profile, moved along its normal if need be, and laid on the tangent faces if there are any. Each
 * step takes the body that the last one left and may replace it. All of them report into one
 * temporary journal, which joins the operator's own only when the last step has succeeded. The
 * remaining methods declare the inputs, record them and write them as text.
 */
#include "ZELJovDFeature_Build_Wall/src/ZELJovWallFDShapeOperator.h"
#include "ZELJovDFeature_Model_Wall/src/WallSkin.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELTransfoManager.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

ZELJovWallFDShapeOperator::ZELJovWallFDShapeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> profileBody,
                                                     ZELIn<ZELBody> supportBody) :
  RecordedOperator(factory, topData), profile(profileBody.Get()), support(supportBody.Get())
{
  // Has to keep pace with the version tests in Exchange, the highest of which reads a field added
  // in version 3.
  recordedVersion = 3;
  SetOperatorId("ZELJovWallFDShapeOperator");
}

ZELJovWallFDShapeOperator::~ZELJovWallFDShapeOperator() = default;

int ZELJovWallFDShapeOperator::RunOperator()
{
  // Both lists are filled by the last step, so a second run must not find the entries of the
  // first.
  lyingOnEdges.RemoveAll();
  lyingOnSides.RemoveAll();
  auto journal = std::make_unique<ZELHVTJournalList>(GetTopData().GetSoftwareConfiguration());
  const ZELTopData topData(GetTopData().GetSoftwareConfiguration(), journal.get());

  ZELJovWorkingBody skin;
  for (const auto step : {&ZELJovWallFDShapeOperator::MakeSkin, &ZELJovWallFDShapeOperator::Move,
                          &ZELJovWallFDShapeOperator::LayOnTangentFaces}) {
    // A step that has nothing to do leaves next as it is, and the same body goes on to the
    // following step.
    ZELBody_var next = skin;
    if (const HRESULT status = (this->*step)(topData, next); FAILED(status)) return Fail(status);
    skin = next;
  }
  // Ownership of the temporary journal passes on here. After a failed step it is destroyed
  // instead, with all that was reported in it.
  GetJournal()->InsertJournal(journal.release());
  SetResult(skin.HandOut());
  return 0;
}

HRESULT ZELJovWallFDShapeOperator::MakeSkin(const ZELTopData& topData, ZELBody_var& skin)
{
  return MakeSkinFromProfile(GetFactory(), profile, sketchPlane, topData, skin);
}

HRESULT ZELJovWallFDShapeOperator::Move(const ZELTopData& topData, ZELBody_var& skin)
{
  // A profile in the middle needs the move only when the wall is tangent; without tangent faces it
  // moves only if isMoved is set.
  if (!isMoved && !(isMiddle && tangentFaces.Size())) return S_OK;
  ZELMathPoint point;
  ZELMathVector normal;
  if (const HRESULT status = ZELSmTopoTools::GetShellMathNormal(skin, point, normal); FAILED(status)) return status;

  // The offset is signed: a negative one moves the skin against its normal.
  ZELTransfoManager move(normal * offset, GetFactory(), ZELTransfoManager::MovesBodies, topData.GetSoftwareConfiguration());
  move.Add(skin);
  move.Run();
  const ZELBody_var moved = move.ReadImage(skin);
  if (!moved) return E_FAIL;
  ZELListPtrZELCell cells;
  skin->GetAllCells(cells);
  // Reported for every cell of the old skin, so that the journal links each to its image. This has
  // to happen before skin is replaced by the moved body.
  for (ZELCell* const cell : cells) move.WriteReport(cell, topData.GetJournal());
  skin = moved;
  return S_OK;
}

HRESULT ZELJovWallFDShapeOperator::LayOnTangentFaces(const ZELTopData& topData, ZELBody_var& skin)
{
  if (tangentFaces.Size() == 0) return S_OK;
  ZELJovWorkingBody resurfaced;
  ZELBody_var shape = skin;
  // Changing the surface is optional: if it fails or gives back the same body, resurfaced stays
  // empty and the step goes on.
  if (simplifyMode != 0 && SUCCEEDED(ChangeSurface(topData, skin, support, {}, tangentFaces, shape)) && shape != skin) resurfaced = shape;

  if (const HRESULT status = PutLyingOn(topData, shape, support, {}, tangentFaces, skin, lyingOnEdges, lyingOnSides); FAILED(status))
    return status;
  // If the changed body is itself the result, resurfaced has to give it up, because the caller
  // keeps it.
  if (skin == resurfaced.Get()) resurfaced.HandOut();
  return S_OK;
}

void ZELJovWallFDShapeOperator::RequireDefinitionOfInputAndOutputObjects()
{
  AddInputBody(profile);
  AddInputBody(support);
  AddInputObject(sketchPlane);
  for (ZELFace* const face : tangentFaces) AddInputObject(face);
  ZELJovWallShapeOperator::RequireDefinitionOfInputAndOutputObjects();
}

// A record of version 1 ends after the offset, one of version 2 after isMoved, and what it lacks
// keeps the value from construction. A new field belongs at the end, behind a test of its own and
// with a higher recordedVersion, or older records would be read wrongly.
template <class Record> void ZELJovWallFDShapeOperator::Exchange(Record& record)
{
  record(profile);
  record(support);
  record(sketchPlane);
  record(tangentFaces);
  record(isMiddle, "_isMiddlePosSketch");
  record(offset, "_offset");
  if (record.version > 1) record(isMoved, "_isWallOffset");
  if (record.version > 2) record(simplifyMode, "_SimplifyMode");
}

void ZELJovWallFDShapeOperator::Dump(ZELHVTOutput& output)
{
  ZELJovWallShapeOperator::Dump(output);
  DumpTitle(output, "BODIES");
  DumpTag(output, " Profile Body  : ", profile);
  DumpTag(output, " Support Body  : ", support);
  DumpTag(output, " Profile 2DAxis Surface  : ", sketchPlane);
  DumpTitle(output, "PARAMETERS");
  if (tangentFaces.Size() == 0) output << "Not tangent wall\n";
  else {
    DumpTags(output, "Tangent Faces  : ", tangentFaces);
    output << (isMiddle ? "Tangent wall with Middle position sketch\n" : "Tangent wall with Extreme position sketch\n");
    if (isMiddle) output << " Offset : " << offset << '\n';
  }
  // Stands outside the tangency branch, as a wall that is not tangent can be moved too.
  if (isMoved) output << "Wall with Offset Option\n Offset : " << offset << '\n';
  DumpSimplifyMode(output, simplifyMode);
}

// The operator starts with null bodies and empty data; the topData passed in is not used.
extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovWallFDShapeOperator(ZELGeoFactory* factory, const ZELTopData&)
{
  return new ZELJovWallFDShapeOperator(factory, ZELTopData(), nullptr, nullptr);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovWallFDShapeOperator(ZELHVTStream& stream, void*, short version)
{
  // Both bodies are null at first, as profile and support are part of what Exchange records.
  return LoadRecord(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    return new ZELJovWallFDShapeOperator(factory, topData, nullptr, nullptr);
  });
}
