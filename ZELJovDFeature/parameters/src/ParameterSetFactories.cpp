/*
 * Build the parameter sets that hold a part's bending, hole and stamping values.
 * InstanciateParametersStartUp makes a set from its start-up in the catalogue, and CreateLitterals
 * puts new parameters into a set. A parameter made here goes two ways: it is appended to the set
 * as a descendant and handed to the set's own interface, which keeps it for later queries. The
 * stamping factory adds no parameters of its own.
 */
#include "parameters/src/ParameterSetFactories.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/BendExtremity.h"

namespace {

constexpr char kCatalogue[] = "ZELJovCatalogueStartUps.feat";

}

HRESULT ZELJovBendingParametersFactory::CreateLitterals(ZELISpecObject_var& set)
{
  const ZELISmBendingParameters_var parameters = set;
  const ZELIPwuParmFactory_var factory = container;
  // Tested before anything is created, so a set without the bending interface leaves no stray
  // parameters in the container.
  if (!parameters || !factory) return E_FAIL;
  const ZELIDescendants_var descendants = set;

  // Counted from 1, as the parameter stores it, and not from 0 as SetBendExtremityType takes it.
  const ZELIPwuParm_var type = factory->CreateInteger("BendExtremityType", ZELSmBendEnd::Minimum);
  type->SetRange(ZELJovRange(ZELSmBendEnd::Minimum, ZELPwuRange::Included, ZELSmBendEnd::kLast, ZELPwuRange::Included));
  descendants->Append(type);
  parameters->SetBendExtremityTypeParm(type);

  const ZELPwuRange lengths = ZELJovRange(0, ZELPwuRange::Included, ZELJovLongestLength, ZELPwuRange::None);
  // The member pointer says where the set keeps the length, so both relief lengths take the same
  // path.
  const auto addLength = [&](const char* name, HRESULT (ZELISmBendingParameters::*store)(const ZELISpecObject_var&)) {
    const ZELISpecObject_var length = ZELJovCreateLength(container, name, 0.001, lengths);
    descendants->Append(length);
    (parameters.Get()->*store)(length);
  };
  addLength("ReliefRadialLength", &ZELISmBendingParameters::SetReliefRadialLengthParm);
  addLength("ReliefAxialLength", &ZELISmBendingParameters::SetReliefAxialLengthParm);

  const ZELISpecObject_var table = factory->CreateString("BendTable", "");
  descendants->Append(table);
  parameters->SetBendTableParm(table);
  return ZELSmBendingParametersFactory::CreateLitterals(set);
}

ZELISpecObject_var ZELJovBendingParametersFactory::InstanciateParametersStartUp(ZELISpecObject_var)
{
  // The same name serves as the type in the registrations and in FindSet, so they have to change
  // together.
  return InstanciateSHMMiniStartUpByOsm(kCatalogue, "ZELJov_BendingParameters", container);
}

HRESULT ZELJovHolePropertiesParametersFactory::CreateLitterals(ZELISpecObject_var& set)
{
  const ZELISmHolePropertiesParameters_var parameters = set;
  const ZELIPwuParmFactory_var factory = container;
  if (!parameters || !factory) return E_FAIL;
  const ZELISpecObject_var standard = factory->CreateString("CircularCutoutStd", "");
  ZELIDescendants_var(set)->Append(standard);
  // The set accepts a standard for this kind alone and answers E_FAIL to others.
  parameters->SetStandardParm(ZELJovCircularCutout, standard);
  return ZELSmHolePropertiesParametersFactory::CreateLitterals(set);
}

ZELISpecObject_var ZELJovHolePropertiesParametersFactory::InstanciateParametersStartUp(ZELISpecObject_var)
{
  return InstanciateSHMMiniStartUpByOsm(kCatalogue, "ZELJov_HolePropertiesParameters", container);
}

ZELISpecObject_var ZELJovStampingParametersFactory::InstanciateParametersStartUp(ZELISpecObject_var)
{
  return InstanciateSHMMiniStartUpByOsm(kCatalogue, "ZELJov_StampingParameters", container);
}
