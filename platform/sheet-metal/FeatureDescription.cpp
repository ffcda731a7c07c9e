/*
 * Answers what others ask about a feature: its geometry factory, sketches, references, name,
 * folded shape and diagnosis cells. The cells live in an object kept with the feature, which
 * SetDiagnosisData fills and GetDiagnosisData reads, so they outlast the adapter that was asked.
 */
#include "sheet-metal/FeatureDescription.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELRegistration.h"

namespace {

// Kept by the feature: the object that answers for it lives for one question only.
class DiagnosisCells : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(DiagnosisCells)
public:
  ZELListValZELCell_var cells;
};

}

ZEL_KEPT(DiagnosisCells, DiagnosisCells, "SHM_NewRoot")

HRESULT ZELSmPreviewAdaptor::GetGeoFactory(ZELGeoFactory_var& factory)
{
  factory = nullptr;
  const ZELISpecObject_var feature(this);
  const ZELIPrtContainer_var container = feature ? feature->GetFeatContainer() : nullptr;
  // The factory stays null, and the call fails, when the feature, its container or the container's
  // factory is missing.
  if (container) factory = container->GetGeometricContainer();
  return factory ? S_OK : E_FAIL;
}

HRESULT ZELESmShapeFeaturePropertiesAdaptor::GiveMeYourSketches(ZELListValZELIMmiMechanicalFeature_var& sketches)
{
  // Emptied although the call fails, so that no earlier entries are taken for an answer.
  sketches.RemoveAll();
  return E_FAIL;
}

HRESULT ZELESmShapeFeaturePropertiesAdaptor::GiveMeYourBRepSpecifications(ZELListValZELIMmiUseMfBRep_var& references)
{
  references.RemoveAll();
  return E_FAIL;
}

HRESULT ZELSHM_FeatureAliasImpl::GetAlias(ZELUnicodeString& alias)
{
  const ZELSpecObject_var feature(this);
  if (!feature || feature->name.empty()) return GetDefaultAlias(alias);
  alias = feature->name;
  return S_OK;
}

HRESULT ZELSHM_FeatureAliasImpl::GetDefaultAlias(ZELUnicodeString& alias)
{
  // Named with its base so that the call is not virtual: GetAlias of this class would come back
  // here for a feature without a name.
  return ZELSpecAlias::GetAlias(alias);
}

HRESULT ZELSmInitialFeatureAccessAdapter::GetMasterShape(ZELISpecObject_var& holder)
{
  holder = ZELMfResult::ShapeOf(ZELISpecObject_var(this), ZELMfView::Folded);
  return holder ? S_OK : E_FAIL;
}

HRESULT ZELSmFeatureDiagnosisManagerAdapter::CleanDiagnosisData()
{
  // Cleaning is storing an empty list; the kept object itself remains.
  return SetDiagnosisData({});
}

HRESULT ZELSmFeatureDiagnosisManagerAdapter::SetDiagnosisData(const ZELListPtrZELCell& cells)
{
  const ZELHandle<DiagnosisCells> kept(this);
  if (!kept) return E_FAIL;
  // New cells replace the earlier ones and are not added to them.
  kept->cells.RemoveAll();
  for (ZELCell* const cell : cells) kept->cells.Append(ZELCell_var(cell));
  return S_OK;
}

HRESULT ZELSmFeatureDiagnosisManagerAdapter::GetDiagnosisData(ZELListPtrZELCell& cells)
{
  cells.RemoveAll();
  const ZELHandle<DiagnosisCells> kept(this);
  if (!kept) return E_FAIL;
  // The caller gets bare pointers; the handles stay in the kept list, which the next
  // SetDiagnosisData empties.
  for (const ZELCell_var& cell : kept->cells) cells.Append(cell.Get());
  return S_OK;
}
