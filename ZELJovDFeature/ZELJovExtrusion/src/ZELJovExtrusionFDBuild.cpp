/*
 * Turns the profile of an extrusion into a folded sheet: a skin is made from it, thickened to both
 * sides and joined to the incoming part. The geometry is computed in BuildMasterShape;
 * BuildMasterResult only passes on the folded body and the journal that were left in the members,
 * so it relies on the shape step before it. One journal leads from the profile to the skin,
 * another takes the thickening and the joining, and each is moved into _Journal when its body is
 * due. With _StoreResult off the work ends after the geometry, and skin and journal stay in the
 * members for the caller.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionFDBuild.h"
#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "ZELJovExtrusion/src/ExtrusionCorner.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionChecker.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionImpl.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/LooseSheets.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/SheetJoint.h"
#include "sheet-metal-geometry/StackedSheets.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"

ZEL_DIRECT(ZELIBuild, ZELJovExtrusionFDBuild, "ZELJov_Extrusion_ExtFD")

HRESULT ZELJovExtrusionFDBuild::Build()
{
  // Without storing, the base build with its reporting is bypassed, so Init has to be called here
  // before the shape can be computed.
  HRESULT status;
  try {
    if (_StoreResult) status = ZELSHM_GenericThickenBuild::Build();
    else if (status = Init(); SUCCEEDED(status)) status = BuildMasterShape();
  }
  catch (const ZELError_var& error) {
    status = ZELError::GetReturn(2, error);
  }
  // Exceptions have become a status above, so both kinds of failure arrive here. Without a feature
  // there is nothing to report on, and the bare status goes back.
  if (SUCCEEDED(status) || !_Feature) return status;
  ZELListValZELISpecObject_var inputs;
  ZELINewDescendants_var(_Feature)->GetDescendants(ZELIMfBRep::ClassName(), inputs);
  ZELJovFailBuild(_Feature, "ZELJovExtrusion_ERR_008", kExtrusionErrors, inputs);
}

namespace {

// Lines that run in one direction, or arcs of one circle: what else has made one face together is a bend.
bool ContinueEachOther(const ZELEdge_var& edge, const ZELEdge_var& other)
{
  // A line beside an arc passes neither test and gives false. Parallel lines are not tested for
  // their distance, because the caller asks only about lines that made the same face.
  const ZELCurve_var curve = edge->GetCurve()->GetSupport(), otherCurve = other->GetCurve()->GetSupport();
  const ZELLine_var line = curve, otherLine = otherCurve;
  if (line && otherLine) return line->GetDirection().IsParallel(otherLine->GetDirection());
  const ZELPCircle_var circle = curve, otherCircle = otherCurve;
  return circle && otherCircle && circle->GetCenter().DistanceTo(otherCircle->GetCenter()) < edge->GetFactory()->GetResolution();
}

// A wall may be drawn as several lines, one behind the other. It is named after the oldest, so that it keeps its name when others join it.
void ForgetYoungerLines(ZELHVTJournalList& journal, const ZELISpecObject_var& profile, const ZELBody_var& skin)
{
  ZELListPtrZELCell younger;
  for (ZELCell* const face : CellsOf(skin, 2)) {
    ZELListPtrZELCell lines;
    ZELMfJournalToolsBox::FindParents(&journal, face, lines);
    const auto continuesFirst = [&](ZELCell* line) { return ContinueEachOther(ZELEdge_var(lines[1]), ZELEdge_var(line)); };
    // One parent that does not continue the first is enough to keep all parents of the face. A
    // face with a single parent passes, but then there is no younger line to append.
    if (!std::ranges::all_of(lines, continuesFirst)) continue;
    const ZELCell* const oldest = FindOldest(profile, lines);
    for (ZELCell* const line : lines)
      if (oldest && line != oldest) younger.Append(line);
  }
  // The lines are forgotten together after the loop, because FindParents still reads the journal
  // for each face.
  if (younger.Size()) journal.ForgetObjects(younger);
}

}

HRESULT ZELJovExtrusionFDBuild::BuildMasterShape()
{
  const ZELISHMBaseComponent_var component = _Feature;
  if (!component) return E_FAIL;
  component->GetResultIN(_FoldedInputSpec, ZELMfView::Folded);
  if (const HRESULT status = ComputeSkin(); FAILED(status)) return status;
  if (const HRESULT status = ComputeFoldedShape(); FAILED(status)) return status;
  if (!_StoreResult) return S_OK;
  // Runs only when the result is stored, so an exploder still finds every line in the journal. It
  // must come before the move, which leaves _ShapeJournal null.
  ForgetYoungerLines(*_ShapeJournal, _Profile, _SkinBody);
  _Journal = std::move(_ShapeJournal);
  _ShapeBody = _SkinBody;
  _FirstInputs.Append(_Profile);
  return component->GetShape(_CurrentSpec, ZELMfView::Folded);
}

HRESULT ZELJovExtrusionFDBuild::ReportShape()
{
  const HRESULT status = ZELSHM_GenericThickenBuild::ReportShape();
  // The skin is given up only after it was reported successfully; after a failure _SkinBody still
  // holds it.
  if (SUCCEEDED(status)) _SkinBody.HandOut();
  return status;
}

HRESULT ZELJovExtrusionFDBuild::BuildMasterResult()
{
  // No geometry is computed here: _ResultJournal and _FoldedResultBody were filled by
  // ComputeFoldedShape during the shape step.
  if (isNewConfiguration) _Configuration->Add(ZELSmModifExtrusion1);
  _Journal = std::move(_ResultJournal);
  _ResultBody = _FoldedResultBody;
  if (_FoldedInputSpec) _FirstInputs.Append(_FoldedInputSpec);
  return ZELISHMBaseComponent_var(_Feature)->GetResultOUT(_CurrentSpec, ZELMfView::Folded);
}

HRESULT ZELJovExtrusionFDBuild::ReportResult()
{
  const HRESULT status = ZELSHM_GenericThickenBuild::ReportResult();
  if (SUCCEEDED(status)) _FoldedResultBody.HandOut();
  return status;
}

HRESULT ZELJovExtrusionFDBuild::ComputeSkin()
{
  const ZELIJov_Extrude_var extrusion = _Feature;
  extrusion->GetProfile(_Profile);
  if (!_Profile) return FailOnExtrusion("ZELJovExtrusion_ERR_004");
  const ZELJovExtrusionChecker checker(_Feature);
  if (FAILED(checker.CheckProfile(_Profile, 0))) return FailOnExtrusion("ZELJovExtrusion_ERR_006");
  ZELISpecObject_var fixedPoint;
  extrusion->GetFixedPoint(fixedPoint);
  // A fixed point that somebody chose is not replaced silently: the build fails on it. One that is
  // missing or marked as automatic is chosen anew.
  if (FAILED(checker.CheckForFixedTopology(_Profile, fixedPoint))) {
    bool isAutomatic = false;
    ZELJovAttributes(_Feature).Get(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_ExtrusionExtrude_AutomaticFixedPoint, isAutomatic);
    if (fixedPoint && !isAutomatic) return FailOnFixedPoint(fixedPoint);
    FixByItself(*extrusion);                               // a new sketch had no geometry when it became the profile
  }

  const ZELISmParameter_var parameters = ZELIMechanicalFeature_var(_Feature)->GetPart();
  if (parameters && FAILED(parameters->CheckCompatibility(1, 1)))
    return ZELError::GetReturn(2, ZELMake<ZELSmModelInputError>("SHMRM_COMPATIBILITY_ERR_001", "ZELSmModelInputError"));

  // The journal is a member because it has to outlive the operator that writes to it:
  // BuildMasterShape or an exploder reads it later.
  _ShapeJournal = std::make_unique<ZELHVTJournalList>(_Configuration);
  ZELTopData topData(_Configuration, _ShapeJournal.get());
  const std::unique_ptr<ZELJovExtrusionOperator> made(extrusion->CreateExtrusionOperator(&topData, false));
  if (!made) return E_FAIL;
  made->Run();
  _SkinBody = made->GetResult();
  return _SkinBody ? S_OK : E_FAIL;
}

HRESULT ZELJovExtrusionFDBuild::ComputeFoldedShape()
{
  _ResultJournal = std::make_unique<ZELHVTJournalList>(_Configuration);
  _Journal.swap(_ResultJournal);                           // the thickening reports there
  ZELBody_var thick, part;
  // The skin is the middle of the sheet: with a thickness of 2 it grows by 1 to each side.
  const HRESULT status = BuildThickenResult(_Thickness / 2, -_Thickness / 2, _SkinBody, thick);
  // Swapped back before the status is looked at, so that _Journal is in its place again after a
  // failure too.
  _Journal.swap(_ResultJournal);
  const ZELJovWorkingBody sheet(thick);
  if (FAILED(status)) return status;

  ZELListPtrZELCell tears;
  if (const HRESULT lost = ZELIJov_Extrude_var(_Feature)->GetTearFaceCells(tears); FAILED(lost)) return lost;
  // Without an incoming feature the part stays null, and the join runs with the new sheet alone.
  if (_FoldedInputSpec) ZELSmModelTools::GetBodyFromSpec(_FoldedInputSpec, part);
  const std::unique_ptr<ZELSmBooleanOperator> join(
    ZELCreateSmBooleanOperator(_Factory, ZELTopData(_Configuration, _ResultJournal.get()), part, sheet.Get()));
  join->SetCoveredFaces({}, tears);
  // Across its thickness, a sheet tilted by a small angle deviates by about thickness times angle,
  // so the depth allowed here matches a tilt of kSmoothAngle.
  join->SetDepthOfJoints(_Thickness * kSmoothAngle);
  join->Run();
  _FoldedResultBody = join->GetResult();
  if (!_FoldedResultBody) return E_FAIL;
  // Has to run before the joint is added to the skin below, because Warn counts the domains of the
  // skin as pieces of the sheet.
  Warn(*join);

  // Flat build and exploders find the neighbours of the sheet by the joint.
  const ZELJovWorkingBody joint(join->GetIntersection());
  // An extrusion without a joint is still a valid result. It gets a warning only if there is a
  // part from which it could lie apart.
  if (!joint) {
    if (part && _StoreResult) WarnOfPlace(*join, part, tears.Size() > 0);
    return S_OK;
  }
  // From here on the skin body holds wires beside its shells. The flat build separates them again
  // in FindConnections and skips the wires when it unfolds.
  for (int position = 1; position <= joint->GetNumberOfDomains(); ++position) _SkinBody->AddDomain(joint->GetDomain(position));
  ZELListPtrZELCell cells;
  ZELMfJournalToolsBox::GetFollowedCells(joint.Get(), cells);
  // The cells of the joint have no parents in the profile, so they are reported as created from
  // nothing; otherwise the journal would not know them.
  for (ZELCell* const cell : cells) _ShapeJournal->ReportCreation({}, {cell});
  return S_OK;
}

// It was joined to nothing.
void ZELJovExtrusionFDBuild::WarnOfPlace(const ZELSmBooleanOperator& join, const ZELBody_var& part, bool isTorn) const
{
  // Sheets that lie on each other get their own warnings. The general one, that the extrusion lies
  // apart, is left for the case without tears, stacked sheets or messages from the join.
  const std::vector<ZELSmTrimByThick::Collision> stacked = FindStackedSheets(_FoldedResultBody.Get(), part, _Thickness);
  WarnOfCollisions(_Feature, stacked, *_ResultJournal);
  ZELListValZELUnicodeString contacts;
  join.GetWarnings(contacts);
  if (!isTorn && stacked.empty() && !contacts.Size())
    ZELMfWarn(_Feature, ZELMsgCatalog::BuildMessage(kExtrusionErrors, "ZELJovExtrusion_Apart"), ZELJovLiesApart);
}

void ZELJovExtrusionFDBuild::Warn(const ZELSmBooleanOperator& join) const
{
  if (!_StoreResult) return;
  ZELListValZELUnicodeString warnings;
  join.GetWarnings(warnings);
  for (const ZELUnicodeString& warning : warnings) {
    // Only the message about a mere edge contact carries the mark for lying apart; other warnings
    // go out without a mark.
    const bool staysApart = ZELMsgCatalog::IsMessage(warning, "ZELSheetGeometryError", "OnlyAnEdge", {});
    ZELMfWarn(_Feature, warning, staysApart ? ZELJovLiesApart : nullptr);
  }
  // Counts shells only as long as the joint is not yet part of the skin: one shell with one joint
  // wire would count as 2.
  if (_SkinBody->GetNumberOfDomains() > 1)
    ZELMfWarn(_Feature, ZELMsgCatalog::BuildMessage(kExtrusionErrors, "ZELJovExtrusion_SharpCorners"), ZELJovIsInPieces);
}
