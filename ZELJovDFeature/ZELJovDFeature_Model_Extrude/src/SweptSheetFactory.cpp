#include "ZELJovDFeature_Model_Extrude/src/SweptSheetFactory.h"
#include "ZELJovDFeature_Model_Extrude/src/SweptSheet.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/BaseComponent.h"

using Keys = ZELKeySetZELJovCatalogueStartUps;

SweptSheetFactory::SweptSheetFactory(const ZELISpecObject_var& partParameters, const ZELIContainer_var& features) :
  container(features), parameters(partParameters) {}

ZELSmSMParameters SweptSheetFactory::GetPartParameters() const
{
  ZELSmSMParameters part(parameters);
  part.SetFeature(created);
  return part;
}

HRESULT SweptSheetFactory::LinkThicknessToSheetMetalParameters()
{
  if (!created || !ZELISmParameter_var(parameters)) return E_FAIL;
  ZELISpecObject_var thickness;
  if (const HRESULT status = GetPartParameters().GetThicknessParm(thickness); FAILED(status)) return status;
  return thickness ? ZELJovAttributes(created).Set(Keys::GetKeyZELJov_ExtrudeExtrude_Thickness, thickness) : E_FAIL;
}

HRESULT SweptSheetFactory::CreateLitterals(double largest, int kindOfBound)
{
  const ZELINewDescendants_var children = created;
  const ZELIPwuRelationFactory_var relations = container;
  if (!children || !relations) return E_FAIL;

  const ZELPwuRange range = ZELJovRange(-largest, kindOfBound, largest, kindOfBound);
  const ZELISpecObject_var start = ZELJovCreateLength(container, "ExtrudeStartLength", 0.1, range);
  const ZELISpecObject_var end = ZELJovCreateLength(container, "ExtrudeEndLength", 0, range);
  if (!start || !end) return E_FAIL;
  children->Append(start);
  children->Append(end);

  const ZELJovAttributes attributes(created);
  attributes.Set(Keys::GetKeyZELJov_ExtrudeExtrude_StartLength, start);
  attributes.Set(Keys::GetKeyZELJov_ExtrudeExtrude_EndLength, end);
  attributes.Set(Keys::GetKeyZELJov_ExtrudeExtrude_StartLimitType, ZELIJov_Extrude::Dimension);
  attributes.Set(Keys::GetKeyZELJov_ExtrudeExtrude_EndLimitType, ZELIJov_Extrude::Dimension);

  const ZELIPwuRelation_var symmetry = relations->CreateLinear("Extrude_Symmetrical_Length", "", "", start, end, 1, 0);
  if (!symmetry) return E_FAIL;
  symmetry->SetShown(false);
  return children->Append(symmetry);
}

HRESULT SweptSheetFactory::SetDefaultTypes()
{
  const ZELJovAttributes attributes(created);
  attributes.Set(Keys::GetKeyZELJov_ExtrudeExtrude_SketchType, SweptSheet::kNotClassified);
  return attributes.Set(Keys::GetKeyZELJov_ExtrudeExtrude_ExtrudeType, ZELIJov_Extrude::Top);
}

HRESULT SweptSheetFactory::InitFromDefaultValues()
{
  const ZELIAlgorithmConfiguration_var algorithms = created;
  const ZELIJov_Extrude_var sheet = created;
  if (!algorithms || !sheet) return E_FAIL;
  algorithms->Init();
  return sheet->InitFromDefaultValues();
}
