#include "ZELJovExtrusion/src/ZELJovExtrusionFDBuild.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionChecker.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionImpl.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/SheetJoint.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"

ZEL_DIRECT(ZELIBuild, ZELJovExtrusionFDBuild, "ZELJov_Extrusion_ExtFD")

HRESULT ZELJovExtrusionFDBuild::Build()
{
  HRESULT status;
  try {
    if (_StoreResult) status = ZELSHM_GenericThickenBuild::Build();
    else if (status = Init(); SUCCEEDED(status)) status = BuildMasterShape();
  }
  catch (const ZELError_var& error) {
    status = ZELError::GetReturn(2, error);
  }
  if (SUCCEEDED(status) || !_Feature) return status;
  ZELListValZELISpecObject_var inputs;
  ZELINewDescendants_var(_Feature)->GetDescendants(ZELIMfBRep::ClassName(), inputs);
  ZELJovFailBuild(_Feature, "ZELJovExtrusion_ERR_008", kExtrusionErrors, inputs);
}

HRESULT ZELJovExtrusionFDBuild::BuildMasterShape()
{
  const ZELISHMBaseComponent_var component = _Feature;
  if (!component) return E_FAIL;
  component->GetResultIN(_FoldedInputSpec, ZELMfView::Folded);
  if (const HRESULT status = ComputeSkin(); FAILED(status)) return status;
  if (const HRESULT status = ComputeFoldedShape(); FAILED(status)) return status;
  if (!_StoreResult) return S_OK;
  _Journal = std::move(_ShapeJournal);
  _ShapeBody = _SkinBody;
  _FirstInputs.Append(_Profile);
  return component->GetShape(_CurrentSpec, ZELMfView::Folded);
}

HRESULT ZELJovExtrusionFDBuild::ReportShape()
{
  const HRESULT status = ZELSHM_GenericThickenBuild::ReportShape();
  if (SUCCEEDED(status)) _SkinBody.HandOut();
  return status;
}

HRESULT ZELJovExtrusionFDBuild::BuildMasterResult()
{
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
  if (!fixedPoint) FixStartOfProfile(*extrusion);          // a new sketch had no geometry when it became the profile
  else if (FAILED(checker.CheckForFixedTopology(_Profile, fixedPoint))) return FailOnFixedPoint(fixedPoint);

  const ZELISmParameter_var parameters = ZELIMechanicalFeature_var(_Feature)->GetPart();
  if (parameters && FAILED(parameters->CheckCompatibility(1, 1)))
    return ZELError::GetReturn(2, ZELMake<ZELSmModelInputError>("SHMRM_COMPATIBILITY_ERR_001", "ZELSmModelInputError"));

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
  const HRESULT status = BuildThickenResult(_Thickness / 2, -_Thickness / 2, _SkinBody, thick);
  _Journal.swap(_ResultJournal);
  const ZELJovWorkingBody sheet(thick);
  if (FAILED(status)) return status;

  ZELListPtrZELCell tears;
  if (const HRESULT lost = ZELIJov_Extrude_var(_Feature)->GetTearFaceCells(tears); FAILED(lost)) return lost;
  if (_FoldedInputSpec) ZELSmModelTools::GetBodyFromSpec(_FoldedInputSpec, part);

  const std::unique_ptr<ZELSmBooleanOperator> join(
    ZELCreateSmBooleanOperator(_Factory, ZELTopData(_Configuration, _ResultJournal.get()), part, sheet.Get()));
  join->SetThickness(_Thickness);
  join->SetCoveredFaces({}, tears);
  join->Run();
  _FoldedResultBody = join->GetResult();
  ZELListValZELUnicodeString warnings;
  join->GetWarnings(warnings);
  const ZELIMfSynchroFailureReportMng_var reports = ZELIMechanicalFeature_var(_Feature)->GetPart();
  for (const ZELUnicodeString& warning : warnings)
    if (reports) reports->AddReport(_Feature, warning);

  // The flat pattern is laid out from the edges along which the sheets were joined.
  const ZELJovWorkingBody seams(join->GetIntersection());
  if (!seams) return S_OK;
  ZELListPtrZELCell followed;
  ZELMfJournalToolsBox::GetFollowedCells(seams.Get(), followed);
  _ShapeJournal->ReportCreation({}, followed);
  for (int position = 1; position <= seams->GetNumberOfDomains(); ++position) _SkinBody->AddDomain(seams->GetDomain(position));
  return S_OK;
}
