/*
 * Turns a wall's profile into one face. A sketch is checked for crossings and open wires, each
 * wire gets a body of its own, and the shell operator fills them on the support of the sketch's
 * plane; a sketch that is a shell already is used as it is. Without a sketch plane, a body with a
 * single face is cloned and one with none or several goes to the fill operator. For a sketch, the
 * caller's journal is rewritten afterwards, so that the result can be traced to the drawn lines.
 */
#include "ZELJovDFeature_Model_Wall/src/WallSkin.h"
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopCreation.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELTopData.h"
#include "sheet-metal/ModelTools.h"
#include <deque>
#include <memory>

namespace {

bool CrossesItself(const ZELGeoFactory_var& factory, const ZELBody_var& profile, const ZELTopData& topData)
{
  // The checker writes into a journal of its own, so that nothing of this test gets into the
  // caller's.
  ZELHVTJournalList journal(topData.GetSoftwareConfiguration());
  const std::unique_ptr<ZELChecker> checker(
    ZELCreateWireIntersectionChecker(factory, ZELTopData(topData.GetSoftwareConfiguration(), &journal), profile));
  checker->Run();
  return checker->GetLogicalResult();
}

// One body for each wire, as the shell operator wants them. They hold the profile's own wires.
HRESULT SeparateWires(const ZELGeoFactory_var& factory, const ZELBody_var& profile, std::deque<ZELJovWorkingBody>& wires)
{
  for (int position = 1; position <= profile->GetNumberOfDomains(); ++position) {
    const ZELWire_var wire = profile->GetDomain(position);
    if (!wire) continue;
    if (!wire->IsClosed()) return FailOnOpenWire(wire);
    wires.emplace_back(factory->CreateBody())->AddDomain(wire);
  }
  return wires.empty() ? FailOnProfile("ZELJovD_Wall_Error_ERR_0018") : S_OK;
}

}

HRESULT MakeSkinFromWires(const ZELGeoFactory_var& factory, const ZELBody_var& profile, const ZELSurface_var& plane,
                          const ZELTopData& topData, ZELBody_var& skin)
{
  if (!factory || !profile || !plane) return E_INVALIDARG;

  // A sketch may hold the finished shell.
  if (profile->GetNumberOfDomains() == 1 && ZELShell_var(profile->GetDomain(1))) {
    skin = factory->CreateBody();
    return skin->AddDomain(profile->GetDomain(1));
  }

  // The crossing test comes first: a profile that crosses itself and is open too is reported as
  // crossing.
  if (topData.GetSoftwareConfiguration() && CrossesItself(factory, profile, topData)) return FailOnProfile("ZELJovD_Wall_Error_ERR_0019");
  std::deque<ZELJovWorkingBody> wires;
  if (const HRESULT status = SeparateWires(factory, profile, wires); FAILED(status)) return status;

  ZELListPtrZELBody bodies;
  for (const ZELJovWorkingBody& wire : wires) bodies.Append(wire.Get().Get());
  const ZELSurface_var support = plane->GetSupport();
  // The operator takes one surface for each wire body, so the same support is repeated: three
  // wires give three entries.
  const ZELListPtrZELSurface surfaces(bodies.Size(), support.Get());
  const std::unique_ptr<ZELTopOperator> shell(ZELCreateShellFromClosedWire(factory, topData, bodies, surfaces));
  shell->Run();
  ZELJovWorkingBody result(shell->GetResult());
  // A plate with two holes is three wires but one domain; two plates side by side give two domains
  // and are refused.
  if (!result || result->GetNumberOfDomains() != 1) return FailOnProfile("ZELJovD_Wall_Error_ERR_0020");
  skin = result.HandOut();
  return S_OK;
}

HRESULT MakeSkinFromProfile(const ZELGeoFactory_var& factory, const ZELBody_var& profile, const ZELSurface_var& sketchPlane,
                            const ZELTopData& topData, ZELBody_var& skin)
{
  if (!profile) return E_FAIL;
  if (sketchPlane) {
    if (const HRESULT status = MakeSkinFromWires(factory, profile, sketchPlane, topData, skin); FAILED(status)) return status;
    ZELHVTJournalList* const journal = topData.GetJournal();
    if (!journal) return S_OK;
    ZELListPtrZELCell drawn;
    profile->GetAllCells(drawn);
    journal->ForgetObjects(drawn);
    // Each drawn cell is entered as made from itself, in place of what the journal held for it.
    for (ZELCell* const cell : drawn) journal->ReportCreation({cell}, {cell});
    journal->Tass();
    return S_OK;
  }
  const ZELListPtrZELCell faces = CellsOf(profile, 2);
  if (faces.Size() == 1) return ZELSmModelTools::CloneBody(factory, profile, skin, topData, 0, 1);
  const std::unique_ptr<ZELTopOperator> fill(ZELCreateTopologicalAutomaticFill(factory, topData, {profile.Get()}, 2));
  fill->Run();
  skin = fill->GetResult();
  return skin ? S_OK : E_FAIL;
}
