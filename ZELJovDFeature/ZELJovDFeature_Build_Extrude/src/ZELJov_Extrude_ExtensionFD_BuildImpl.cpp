/*
 * Brings the generated walls and bends into line with the profile at each build of the extrude.
 * Generation first checks and analyses the sketch, then updates the features that still match a
 * piece, removes those that do not and creates the missing ones. Supports are set only after that,
 * as a bend needs the features of both neighbours, and the new features are updated last. All
 * steps share one ZELJov_Extrude_Data and one sketch, whose pieces carry their feature from step
 * to step. Build wraps the run and turns thrown errors into a failed build.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Sketch.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Tools.h"
#include "ZELJovDFeature_Model_Extrude/src/ExtrudeErrors.h"
#include "document/ZELIBuild.h"
#include "document/ZELLifeCycleObject.h"
#include "foundation/src/LooseSheets.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJov_Extrude_SpecsGeneration.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELModelEvents.h"
#include "mechanical/ZELVisibility.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"

// Keeps the walls and bends of an extrude in step with its profile. The extrude has no shape of its own.
class ZELJov_Extrude_ExtensionFD_BuildImpl : public virtual ZELIBuild
{
public:
  HRESULT Build() override;
};

ZEL_FORWARDING(ZELIBuild, ZELJov_Extrude_ExtensionFD_BuildImpl, "ZELJov_Extrude_ExtFD")

namespace {

using Provider = ZELJov_Extrude_Feature_Provider;

// One build.
class Generation
{
public:
  explicit Generation(const ZELISpecObject_var& extrude) : data(extrude), profile(data) {}

  HRESULT Run();

private:
  HRESULT UpdateGeneratedFeatures();
  HRESULT CreateGeneratedFeatures();
  HRESULT CreateGeneratedFeature(Provider&);
  HRESULT ValuateSupports(const Provider& bend) const;
  void UpdateCreatedFeatures();
  void HideProfile() const;
  void Remove(const ZELISpecObject_var& generated) const;
  ZELListValZELISpecObject_var GetGenerated() const;

  // Must stand before the profile, which is constructed from it.
  ZELJov_Extrude_Data data;
  ZELJov_Extrude_Sketch profile;
  // Only the features made in this run; UpdateCreatedFeatures goes through them in this order.
  ZELListValZELISpecObject_var created;
};

// Up to the analysis nothing is changed.
HRESULT Generation::Run()
{
  if (const HRESULT status = ZELJov_Extrude_Tools::IsExtrudeVersionValid(data.feature); FAILED(status)) return status;
  if (const HRESULT status = profile.IsValid(); FAILED(status)) return status;
  if (const HRESULT status = profile.AnalyseSketch(); FAILED(status)) return status;
  // Waits for the analysis, so that a bad sketch leaves the extrude as it was.
  if (data.isNewConfiguration) ZELSmModelTools::StoreConfiguration(data.feature, data.configuration.Get());
  if (const HRESULT status = UpdateGeneratedFeatures(); FAILED(status)) return status;
  // Needs the list after the removals and before new features join it.
  profile.OrderFrom(GetGenerated());
  if (const HRESULT status = CreateGeneratedFeatures(); FAILED(status)) return status;
  // A separate pass, because a bend may join a piece whose feature is created after its own.
  for (const Provider* const piece : profile.GetProviders())
    if (piece->kind == Provider::Bend)
      if (const HRESULT status = ValuateSupports(*piece); FAILED(status)) return status;
  if (const HRESULT status = profile.StoreMiddleProfile(); FAILED(status)) return status;
  HideProfile();
  UpdateCreatedFeatures();
  // Loose walls are a warning, not an error: the build still succeeds.
  if (profile.HasCorners()) ZELMfWarn(data.feature, ZELMsgCatalog::BuildMessage(kExtrudeErrors, "LooseWalls"), ZELJovIsInPieces);
  return S_OK;
}

ZELListValZELISpecObject_var Generation::GetGenerated() const
{
  ZELListValZELISpecObject_var features;
  data.generator->GetAllGeneratedFeatures(features);
  return features;
}

void Generation::Remove(const ZELISpecObject_var& generated) const
{
  // Taken off the generator's list before it is deleted, so that the list does not keep a dead
  // feature.
  data.generator->ExtractFromGeneratedFeatures(generated);
  LifeCycleObject_var(generated)->remove(0);
}

// Those whose line or arc is gone go too.
HRESULT Generation::UpdateGeneratedFeatures()
{
  // GetGenerated returns a list of its own, so Remove does not disturb this loop.
  for (const ZELISpecObject_var& feature : GetGenerated()) {
    const ZELIJov_Extrude_SpecsGeneration_var inputs = feature;
    // A generated feature without this interface is left alone.
    if (!inputs) continue;
    const HRESULT status = inputs->UpdateSpecifications(&data, &profile);
    if (FAILED(status)) return status;
    if (status == 1) Remove(feature);
  }
  return S_OK;
}

HRESULT Generation::CreateGeneratedFeatures()
{
  for (Provider* const piece : profile.GetProviders())
    if (!piece->feature)
      if (const HRESULT status = CreateGeneratedFeature(*piece); FAILED(status)) return status;
  return S_OK;
}

HRESULT Generation::CreateGeneratedFeature(Provider& piece)
{
  const ZELJov_Extrude_Tools tools(data);
  ZELISpecObject_var feature;
  const HRESULT made = piece.kind == Provider::Wall ? tools.CreateWall(feature) : tools.CreateEmptyBend(feature);
  if (FAILED(made)) return made;

  const ZELListValZELISpecObject_var generated = GetGenerated();
  // The list counts from 1, so the index Size() is the last feature and the new one goes behind
  // it. An empty list passes null.
  data.generator->InsertInGeneratedFeatures(feature, generated.Size() ? generated[generated.Size()] : nullptr);
  const HRESULT status = ZELIJov_Extrude_SpecsGeneration_var(feature)->CreateSpecifications(&data, &profile, &piece);
  // A feature with incomplete inputs does not stay in the part.
  if (FAILED(status)) Remove(feature);
  else created.Append(feature);
  return status;
}

// A bend stands behind the features that it joins: it refuses a later one.
HRESULT Generation::ValuateSupports(const Provider& piece) const
{
  const ZELISpecObject_var first = piece.firstSupport->feature, second = piece.secondSupport ? piece.secondSupport->feature : nullptr;
  const ZELListValZELISpecObject_var generated = GetGenerated();
  // The later of the two supports counts. With supports at places 2 and 5 and the bend at 3, the
  // bend is moved behind the feature at 5; at place 6 it would stay. A bend with one support is
  // compared with that one alone.
  const int place = std::max(generated.Locate(first), second ? generated.Locate(second) : 0);
  if (generated.Locate(piece.feature) < place) data.generator->InsertInGeneratedFeatures(piece.feature, generated[place]);

  const ZELIJovBend_var bend = piece.feature;
  if (const HRESULT status = bend->SetFirstSupport(first); FAILED(status)) return status;
  return bend->SetSecondSupport(second);
}

// One that cannot be built does not stay. The next update tries again.
void Generation::UpdateCreatedFeatures()
{
  for (const ZELISpecObject_var& feature : created) {
    try {
      data.generator->UpdateInsertedFeature(feature);
    }
    catch (const ZELError_var& error) {
      if (const ZELMfErrUpdate_var failure(dynamic_cast<ZELMfErrUpdate*>(error.Get())); failure)
        failure->SetDiagnostic(1, failure->GetNLSMessage());                   // the extrude then also tells which feature failed
      Remove(feature);
      // Passes the same error on to Build, which makes a status of it.
      throw;
    }
  }
}

void Generation::HideProfile() const
{
  const ZELIGraphicProperties_var properties = data.profile;
  // A profile in another mode is left as it is and no event is sent.
  if (!properties || properties->GetShowMode() != 1) return;
  properties->SetShowMode(0);
  ZELIModelEvents_var(data.profile)->Dispatch(ZELModifyShowAttribut(data.profile, 1, 1, 0));
}

}

HRESULT ZELJov_Extrude_ExtensionFD_BuildImpl::Build()
{
  // The build runs on an extension, while the profile, the limits and the generated features
  // belong to the extrude behind it.
  const ZELISpecObject_var feature = ZELISpecObject_var(this)->GetExtendedFeature();
  HRESULT status;
  try {
    status = Generation(feature).Run();
  }
  catch (const ZELError_var& error) {
    status = ZELError::GetReturn(2, error);
  }
  // Sent after a failure too, since features may have been changed or removed before it.
  ZELIModelEvents_var(feature)->Dispatch(ZELModify(feature, ZELBaseUnknown::ClassId(), 1));
  if (SUCCEEDED(status)) return S_OK;

  ZELISpecObject_var start, end;
  ZELIJov_Extrude_var(feature)->GetLimit(0, start);
  ZELIJov_Extrude_var(feature)->GetLimit(1, end);
  // Reached only on failure, with both limits as details of the message. No return follows, so
  // this call must not come back.
  ZELJovFailBuild(feature, "ZELJovD_Extrude_Error_ERR_0001", kExtrudeErrors, {start, end});
}
