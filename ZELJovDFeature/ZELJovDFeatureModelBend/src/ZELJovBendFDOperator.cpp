/*
 * Prepares the walls from which the folded bend is built, on top of the general volume operator.
 * GetBodiesIN finds the skin under each splitting edge of the shape body and gathers skins and
 * cutting edges. If faces to inverse are given, it first replaces the part by a copy in which the
 * skins of their sheets are swapped, and the journal records the copying. The faces to inverse are
 * also dumped, written and read with the other inputs, so a stored operator can be run again.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendFDOperator.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "geometry/ZELHVTJournal.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/TurnSkins.h"

// Leaves the inputs empty, for an operator whose values are read from a stream afterwards.
ZELJovBendFDOperator::ZELJovBendFDOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData) :
  ZELJovBendFDOperator(factory, topData, nullptr, nullptr, 0, {}) {}

ZELJovBendFDOperator::ZELJovBendFDOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> part,
                                           ZELIn<ZELBody> skin, const double& thickness, const ZELListPtrZELFace& faces) :
  ZELJovBendVolumeOperator(factory, topData, part, skin, thickness), inverseFaces(faces)
{
  SetOperatorId("ZELJovBendFDOperator");
}

HRESULT ZELJovBendFDOperator::GetBodiesIN(Walls& walls)
{
  if (!GetBody3D() || !GetShapeBody()) return E_FAIL;
  walls.part = GetBody3D();
  // This has to come before the search below, which looks for faces in walls.part and would
  // otherwise find those of the old part.
  if (inverseFaces.Size())
    if (const HRESULT status = InverseFaces(walls); FAILED(status)) return status;

  walls.skins = GetFactory()->CreateBody();
  walls.ownBodies.emplace_back(walls.skins);
  for (const auto& [edge, side] : ZELJov_KeepSideUtilities::GetSplittingElements(GetShapeBody())) {
    ZELListPtrZELCell under;
    // Either skin will do, as the edge may lie on the first or the second one.
    ZELSHMEdge(edge).GetFaces(walls.part, ZELSmFirstSkin | ZELSmSecondSkin, under);
    if (under.Size() == 0) return E_FAIL;                  // the wall does not reach the bend any more
    // Several faces may lie under one edge. The chosen one decides both the sheet and the side
    // from which the skin is taken.
    ZELCell* const wall = ChooseContinued(under, edge);
    const ZELShell_var skin = SheetSkins::GetSkin(ZELSHMBaseBody(walls.part).GetDomain(wall), SheetSkins::GetKind(wall));
    walls.skins->AddDomain(skin);
    // ownEdges owns the cutting edges, and walls.edges holds plain pointers to them, so both have
    // to live equally long.
    walls.ownEdges.push_back(std::make_unique<ZELSmCuttingEdge>(edge, side, skin));
    walls.edges.Append(walls.ownEdges.back().get());
  }
  return walls.edges.Size() ? S_OK : E_FAIL;
}

// The journal tells of the copies, so they keep their names.
HRESULT ZELJovBendFDOperator::InverseFaces(Walls& walls)
{
  // Kept apart until the end, so a failure on the way leaves the operator's own journal untouched.
  auto journal = std::make_unique<ZELHVTJournalList>(GetTopData().GetSoftwareConfiguration());
  ZELSHMBaseHVTTopOperators copy(GetFactory(), GetTopData());
  if (const HRESULT status = copy.DuplicateBody(GetBody3D(), inverseFaces, journal.get()); FAILED(status)) return status;
  walls.part = copy.GetResult();
  walls.ownBodies.emplace_back(walls.part);

  ZELListPtrZELDomain sheets;
  ZELListPtrZELCell skins;
  // Two faces of the same sheet give the same domain twice, so duplicates are removed before its
  // faces are gathered.
  for (ZELFace* const face : inverseFaces) GetBody3D()->GetDomainsOf(face, sheets);
  sheets.RemoveDuplicates();
  // The whole sheet is inversed, not just the given faces, or its skins would no longer agree with
  // each other.
  for (ZELDomain* const sheet : sheets) sheet->GetAllCells(skins, 2);
  ZELSHMManageReportBodyAttribute attributes;
  attributes.SetJournal(journal.get());
  attributes.SetOuputBody(walls.part);
  attributes.SetInverseSkinMode(true);
  attributes.SetInverseCells(skins);
  if (attributes.Run() != 0) return E_FAIL;
  // The operator's journal takes over the pointer, hence the release.
  GetJournal()->InsertJournal(journal.release());
  return S_OK;
}

void ZELJovBendFDOperator::Dump(ZELHVTOutput& output)
{
  ZELJovBendVolumeOperator::Dump(output);
  output << "Inverses Faces \n";
  for (const ZELFace* const face : inverseFaces) output << face->GetPersistentTag() << '\n';
}

void ZELJovBendFDOperator::WriteInputValues(ZELHVTStream& stream)
{
  // The order is the base values, the count and then the faces. ReadInputValues relies on it.
  ZELJovBendVolumeOperator::WriteInputValues(stream);
  stream.WriteULong(inverseFaces.Size());
  for (ZELFace* const face : inverseFaces) stream.StreamGeometry(face);
}

void ZELJovBendFDOperator::ReadInputValues(ZELHVTStream& stream, short version)
{
  ZELJovBendVolumeOperator::ReadInputValues(stream, version);
  // Reading replaces the faces that the operator had, it does not add to them.
  inverseFaces.RemoveAll();
  unsigned long count = 0;
  stream.ReadULong(count);
  // Ends early when the stream fails, so a wrong count cannot keep the loop going. Geometry that
  // is no face is skipped, and the list may be shorter than the count.
  for (; count > 0 && !stream.HasFailed(); --count)
    if (const ZELFace_var face(stream.UnStreamGeometry()); face) inverseFaces.Append(face.Get());
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovBendFDOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovBendFDOperator(factory, topData);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovBendFDOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadBendOperator<ZELJovBendFDOperator>(stream, version);
}
