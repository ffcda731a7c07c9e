/*
 * Builds the final sheet of a bend in one run. A derived class fills `walls` with the part, the
 * skins and the cutting edges; `Trim` cuts and thickens them, and sheets that the bend does not
 * modify are joined to the outcome. `walls` and `findings` stay as members after the run, since
 * the findings speak of cells in those bodies. A failed trim leaves by an exception and not by a
 * return value, so no result is set then.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendVolumeOperator.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "geometry/ZELHVTJournal.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <cmath>

ZELJovBendVolumeOperator::ZELJovBendVolumeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> part,
                                                   ZELIn<ZELBody> skin, const double& sheetThickness) :
  ZELJovBendOperator(factory, topData, part, skin), thickness(sheetThickness) {}

int ZELJovBendVolumeOperator::RunOperator()
{
  // Emptied first, so that a second run does not add to the bodies and edges of the one before.
  // When the walls cannot be had, 0 is returned and no result is set.
  walls = {};
  if (FAILED(GetBodiesIN(walls))) return 0;
  const ZELBody_var sheet = Trim();
  const ZELBody_var others = GetNotModifiedBody();
  // With nothing to take over, the trimmed sheet is the result as it is and the joining below is
  // left out.
  if (!others) {
    SetResult(sheet);
    return 1;
  }
  const ZELJovWorkingBody joined(sheet);
  ZELSHMBaseBody whole(others);
  whole.Append(joined.Get());
  SetResult(whole.GetBody());
  return 1;
}

// The trim has a journal of its own: the kinds and maps of faces follow what it tells, and not what was reported before.
ZELBody_var ZELJovBendVolumeOperator::Trim()
{
  ZELMathPoint point;
  ZELMathVector intoSheet;
  int side = 0;
  GetMaterialDirection(point, intoSheet, side);
  // Owned here until the trim has succeeded. Only then is it released into the operator's journal,
  // so a failed trim reports nothing there.
  auto journal = std::make_unique<ZELHVTJournalList>(GetTopData().GetSoftwareConfiguration());
  const ZELTopData topData(GetTopData().GetSoftwareConfiguration(), journal.get());
  const std::unique_ptr<ZELSmTrimByThick> trim(ZELSmCreateTrimByThick(walls.part, topData, GetShapeBody(), static_cast<short>(side),
                                                                      walls.skins, {}, {}, thickness, 0));
  ZELError_var reason;
  if (trim) {
    // The sides have to be known before `Run`: each edge says which side of its shell it concerns.
    for (const ZELSmCuttingEdge* const edge : walls.edges)
      trim->SetSideForSplittingEdge(edge->GetEdge(), edge->GetShell(), static_cast<short>(edge->GetSide()));
    trim->SetReportTransformation(IsReportTransformation());
    // The trim can fail by returning without a result or by throwing; both ways end with the error
    // in `reason`.
    try {
      if (trim->Run() && trim->GetResult()) {
        GetJournal()->InsertJournal(journal.release());
        // Kept before returning, because the trim is destroyed at the end of this method.
        findings = trim->GetFindings();
        return trim->GetResult();
      }
      reason = trim->GetError();
    }
    catch (const ZELError_var& error) {
      reason = error;
    }
  }
  // Stays empty when there was no trim at all, no error, or an error without text; the message of
  // the catalogue then takes its place.
  ZELUnicodeString words = reason ? reason->GetNLSDiagnostic() : "";
  if (words.empty()) words = ZELMsgCatalog::BuildMessage(kBendErrors, "ZELJovD_Bend_TouchingHole");     // the kernel gave up
  ZELError::Throw(ZELMake<ZELSmModelInputError>(GetTrimErrorKey(), kBendErrors, std::vector{words}));
}

void ZELJovBendVolumeOperator::Dump(ZELHVTOutput& output)
{
  ZELJovBendOperator::Dump(output);
  output << "Thickness : " << thickness << '\n';
}

void ZELJovBendVolumeOperator::WriteInputValues(ZELHVTStream& stream)
{
  ZELJovBendOperator::WriteInputValues(stream);
  stream.WriteDouble(thickness);
}

// Reads in the order in which `WriteInputValues` writes, base values first; changing one without
// the other would shift every later value.
void ZELJovBendVolumeOperator::ReadInputValues(ZELHVTStream& stream, short version)
{
  ZELJovBendOperator::ReadInputValues(stream, version);
  stream.ReadDouble(thickness);
  // The test for finite values is needed besides the comparison: NaN <= 0 is false, so NaN would
  // pass, and so would infinity.
  if (!std::isfinite(thickness) || thickness <= 0) stream.SetFailed();         // a damaged record: the trim would never end
}
