// A wall whose outline the designer draws.
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeOperator.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal/ModelTools.h"

// The outline passes its checks in turn, and the first failure returns, so the operator gets a
// profile only once all of them have passed. Closing comes first, because the later test for
// closed wires looks at the completed outline.
HRESULT ZELJovNewWallOnEdge::SetSketch(ZELJovNewWallOnEdgeOperator& draw)
{
  ZELISpecObject_var sketch;
  ZELBody_var drawn;
  if (FAILED(feature->GetWallProfile(sketch)) || !sketch) return Fail("ZELJovNewWallOnEdgeError_ERR_0160");
  ZELSmModelTools::GetBodyFromSpec(sketch, drawn);
  if (!drawn) return AddSickFeature({sketch});
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  // The changes go into a journal of their own, which shapeJournal takes over only if a closed
  // outline was made. If the drawn one serves as it is, the journal is dropped.
  if (const HRESULT status = tools->CloseOutline(drawn, ZELTopData(configuration, journal.get()), closedSketch); FAILED(status)) return status;
  if (closedSketch) {
    ZELSmModelJournalTools::ChangeItemCreation(journal.get());
    shapeJournal->InsertJournal(journal.release());
  }
  const ZELBody_var& outlines = closedSketch ? closedSketch : drawn;
  // Domains count from 1, and each has to be a closed wire; one open wire among several refuses
  // the whole sketch.
  for (int position = 1; position <= outlines->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = outlines->GetDomain(position); !wire || !wire->IsClosed())
      return FailOn(sketch, "ZELJovNewWallOnEdgeError_OpenSketch");

  int reason = 0;
  if (FAILED(tools->SketchHaveAutoIntersection(sketch))) return FailOn(sketch, "ZELJovNewWallOnEdgeError_ERR_0280");
  if (FAILED(tools->SketchIsOnTheValidSide(strips.front().reference, sketch, reason)))
    return FailOn(sketch, reason == 2 ? "ZELJovNewWallOnEdgeError_ERR_0290" : "ZELJovNewWallOnEdgeError_ERR_0140");
  ZELMathTransformation placement;
  if (const HRESULT status = tools->ComputeTransfoOfProfileToPlane(placement); FAILED(status)) return status;
  draw.SetWallProfile(outlines, placement);
  return S_OK;
}
