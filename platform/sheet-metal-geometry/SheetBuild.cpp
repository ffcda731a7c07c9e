/*
 * Runs the build of a sheet metal feature as a fixed chain of steps that ends at the first
 * failure. ZELSHMBaseBuild prepares the feature, factory, journal and thickness in Init, then
 * builds and reports first the shape and after it the result, by the slave methods for a flat
 * extension and by the master ones otherwise. The steps share their state through members, and
 * Clean drops the bodies, inputs and journal at the end. The thickening functions make the thick
 * body from a skin and mark its faces by side.
 */
#include "sheet-metal-geometry/SheetBuild.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "geometry/TopOffset.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtDocument.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"

ZELSHMBaseBuild::ZELSHMBaseBuild() = default;
ZELSHMBaseBuild::~ZELSHMBaseBuild() = default;

HRESULT ZELSHMBaseBuild::Build()
{
  // Its destructor calls Clean on each way out, so a failed step too leaves no bodies, inputs or
  // journal to the next build.
  struct AtEnd
  {
    ~AtEnd() { build->Clean(); }
    ZELSHMBaseBuild* build;
  } const atEnd{this};

  using Step = HRESULT (ZELSHMBaseBuild::*)();
  // The shape is reported before the result is built because both reports draw on the same journal
  // and input lists, which a report hands over and empties.
  for (const Step step : {&ZELSHMBaseBuild::Init, &ZELSHMBaseBuild::BuildShape, &ZELSHMBaseBuild::ReportShape,
                          &ZELSHMBaseBuild::BuildResult, &ZELSHMBaseBuild::ReportResult})
    if (const HRESULT status = (this->*step)(); FAILED(status)) return status;
  // Reached only when all steps have succeeded: a failed build stores no new configuration.
  if (isNewConfiguration) return ZELSmModelTools::StoreConfiguration(_Feature, _Configuration.Get(), 1);
  return S_OK;
}

HRESULT ZELSHMBaseBuild::Init()
{
  _Extension = ZELISpecObject_var(this);
  if (!_Extension) return E_FAIL;
  _Feature = _Extension->GetExtendedFeature();
  // An extension that extends nothing counts as its own feature.
  if (!_Feature) _Feature = _Extension;
  isFlat = _Extension->GetLateType().find("ExtFP") != ZELUnicodeString::npos;

  ZELSoftwareConfiguration* configuration = nullptr;
  int isNew = 0;
  ZELSmModelTools::GetConfiguration(_Feature, configuration, isNew);
  _Configuration = ZELSoftwareConfiguration_var::Adopt(configuration);
  isNewConfiguration = isNew != 0;

  if (const ZELIPrtContainer_var container = _Feature->GetFeatContainer()) _Factory = container->GetGeometricContainer();
  _MapFactory.reset(ZELCreateMapContainer(_Factory, _Configuration));
  _Journal = std::make_unique<ZELHVTJournalList>(_Configuration);
  if (!isFlat) FollowThickness();
  return ZELSmModelTools::GetPartThickness(_Feature, _Thickness);
}

// A feature may have stored none, or another one.
void ZELSHMBaseBuild::FollowThickness()
{
  ZELISpecObject_var thickness;
  ZELSmSMParameters(_Feature).GetThicknessParm(thickness);
  const ZELISpecAttrAccess_var extension = _Extension;
  extension->SetSpecObject(ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_ExtensionFDSHM_ExtensionFD_Thickness(extension), thickness);
}

HRESULT ZELSHMBaseBuild::BuildShape()
{
  return isFlat ? BuildSlaveShape() : BuildMasterShape();
}

HRESULT ZELSHMBaseBuild::BuildResult()
{
  return isFlat ? BuildSlaveResult() : BuildMasterResult();
}

HRESULT ZELSHMBaseBuild::ReportShape()
{
  return Report(_ShapeBody, false);
}

HRESULT ZELSHMBaseBuild::ReportResult()
{
  // The thick faces get their names from the shape.
  ZELISpecObject_var shape;
  if (const ZELISHMBaseComponent_var component = _Feature)
    component->GetShape(shape, isFlat ? ZELMfView::Flat : ZELMfView::Folded);
  if (_ShapeBody && shape) _SecondInputs.Append(shape);
  return Report(_ResultBody, true);
}

HRESULT ZELSHMBaseBuild::Report(const ZELBody_var& body, bool isResult)
{
  // With no body or no specification the journal and the inputs are kept, and go into the next
  // report.
  if (!body || !_CurrentSpec) return S_OK;
  // Has to come before the next statement, which moves the journal away.
  if (reportsMaps && isResult) ZELMapContainer::Follow(_Journal.get());
  const HRESULT status = ZELSmModelTools::CreateProcReport(_CurrentSpec, body, _Configuration, std::move(_Journal), _FirstInputs,
                                                           _SecondInputs, isResult);
  // BuildThickenResult writes to the journal of this object, so a new one takes the place of the
  // one given away. The specification is cleared below and has to be set again before another
  // report.
  _Journal = std::make_unique<ZELHVTJournalList>(_Configuration);
  _FirstInputs.RemoveAll();
  _SecondInputs.RemoveAll();
  _CurrentSpec = nullptr;
  return status;
}

void ZELSHMBaseBuild::Clean()
{
  _Journal.reset();
  _MapFactory.reset();
  _ShapeBody = _ResultBody = nullptr;
  _CurrentSpec = nullptr;
  _FirstInputs.RemoveAll();
  _SecondInputs.RemoveAll();
}

HRESULT ZELSHMBuild::Build()
{
  using Step = HRESULT (ZELSHMBuild::*)();
  for (const Step step : {&ZELSHMBuild::CheckSpec, &ZELSHMBuild::BuildSpec, &ZELSHMBuild::BuildGeometry, &ZELSHMBuild::CheckResult,
                          &ZELSHMBuild::ValidateResult})
    if (const HRESULT status = (this->*step)(); FAILED(status)) return status;
  return S_OK;
}

HRESULT ZELSHM_GenericThickenBuild::BuildThickenResult(double first, double second, const ZELBody_var& skin, ZELBody_var& result)
{
  return ZELThickenSheet(skin, first, second, ZELTopData(_Configuration, _Journal.get()), result);
}

HRESULT ZELThickenSheet(ZELIn<ZELBody> skin, double first, double second, const ZELTopData& topData, ZELBody_var& result, bool isMitred)
{
  // Without a skin there is no operator, which the next line turns into a failure.
  const std::unique_ptr<ZELThickenOp> thicken(skin ? ZELCreateThickenOp(skin->GetFactory(), topData, skin, first, second) : nullptr);
  if (!thicken) return E_FAIL;
  thicken->SetMitred(isMitred);
  thicken->Run();
  result = thicken->GetResult();
  if (!result) return E_FAIL;

  for (ZELCell* const face : CellsOf(skin, 2)) {
    ZELCell_var atFirst, atSecond;
    thicken->GetImages(face, atFirst, atSecond);
    // Either image may be null; that side is then left unmarked.
    if (atFirst) SheetSkins::SetKind(atFirst, ZELSmFirstSkin);
    if (atSecond) SheetSkins::SetKind(atSecond, ZELSmSecondSkin);
  }
  return S_OK;
}

HRESULT ZELSHM_GenericThickenBuild::BuildSheetBeside(const ZELBody_var& part, double first, double second)
{
  // Without a part the thickened sheet alone stays as the result.
  if (const HRESULT status = BuildThickenResult(first, second, _ShapeBody, _ResultBody); FAILED(status) || !part) return status;
  // Holds on to the sheet while the combined body takes its place as the result, so that it can be
  // removed afterwards.
  const ZELBody_var sheet = _ResultBody;
  ZELSHMBaseBody all(sheet);
  all.Append(part);
  _ResultBody = all.GetBody();
  _Factory->Remove(sheet);                                 // its domain lives on
  return S_OK;
}
