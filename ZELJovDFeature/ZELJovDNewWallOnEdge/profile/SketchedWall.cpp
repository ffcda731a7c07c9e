// A wall whose outline the designer draws.
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/src/ZELJovNewWallOnEdgeOperator.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal/ModelTools.h"

// Reads the drawn outline into profile, closes and checks it, and hands it to the operator with
// its placement. SetWallProfile comes last, so a refused sketch never reaches the operator.
HRESULT ZELJovNewWallOnEdge::SetSketch(ZELJovNewWallOnEdgeOperator& draw)
{
  profile = {};
  if (FAILED(feature->GetWallProfile(profile.element)) || !profile.element) return Fail("ZELJovNewWallOnEdgeError_ERR_0160");
  ZELSmModelTools::GetBodyFromSpec(profile.element, profile.drawn);
  if (!profile.drawn) return AddSickFeature({profile.element});
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  if (const HRESULT status = tools->CloseOutline(profile.drawn, ZELTopData(configuration, journal.get()), profile.sharp); FAILED(status)) return status;
  // Where CloseOutline gives a body of its own, its journal has to join shapeJournal. Otherwise
  // the drawn body is used and the journal is dropped.
  if (profile.sharp) {
    ZELSmModelJournalTools::ChangeItemCreation(journal.get());
    shapeJournal->InsertJournal(journal.release());
  }
  const ZELBody_var& outlines = profile.sharp ? profile.sharp : profile.drawn;
  // Domains count from 1. One that is not a wire is refused like an open one, and a single open
  // outline among several is enough to refuse the whole profile.
  for (int position = 1; position <= outlines->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = outlines->GetDomain(position); !wire || !wire->IsClosed())
      return FailOnProfile("ZELJovNewWallOnEdgeError_OpenSketch");

  int reason = 0;
  if (FAILED(tools->SketchHaveAutoIntersection(profile.element))) return FailOnProfile("ZELJovNewWallOnEdgeError_ERR_0280");
  if (FAILED(tools->SketchIsOnTheValidSide(strips.front().reference, profile.element, reason)))
    return FailOnProfile(reason == 2 ? "ZELJovNewWallOnEdgeError_ERR_0290" : "ZELJovNewWallOnEdgeError_ERR_0140");
  ZELMathTransformation placement;
  if (const HRESULT status = tools->ComputeTransfoOfProfileToPlane(placement); FAILED(status)) return status;
  draw.SetWallProfile(outlines, placement);
  return S_OK;
}
