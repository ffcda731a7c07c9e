/*
 * Makes features from the start-ups of catalogues and ties them to other features. The makers
 * share one local helper that looks up the start-up and creates an instance in a container, and
 * they pass on its null when that is not possible. A full feature then gets its folded and flat
 * extensions, each with a result object, and a generative one gets a tool as well. No maker
 * aggregates or inserts what it returns: the caller does that with AggregateFeature or
 * InsertionFeature.
 */
#include "sheet-metal/FeatureFactory.h"
#include "document/ZELSpecCatalogue.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELPrtPart.h"

namespace {

// A missing catalogue, a missing start-up and a null container all give null, so callers cannot
// tell these cases apart.
ZELISpecObject_var Instanciate(const ZELUnicodeString& catalogueName, const ZELUnicodeString& startUp,
                               const ZELIContainer_var& container)
{
  const ZELSpecCatalogue* const catalogue = ZELSpecCatalogue::Get(catalogueName);
  const ZELISpecObject_var type = catalogue ? catalogue->Find(startUp) : nullptr;
  return type && container ? ZELSpecCatalogue::Instanciate(type, container) : nullptr;
}

}

ZELISpecObject_var ZELSHM_ForAllFactory::InstanciateSHMParameterStartUpByOsm(const ZELUnicodeString& catalogue,
                                                                             const ZELUnicodeString& startUp,
                                                                             const ZELIContainer_var& container)
{
  return Instanciate(catalogue, startUp, container);
}

// Fails before anything is created when the feature is null or the path leads to no type, so the
// feature is then unchanged.
HRESULT ZELSHM_ForAllFactory::AddExtensionSHMStartUp(const ZELISpecObject_var& feature, const ZELUnicodeString& path)
{
  const ZELISpecObject_var type = ZELSpecCatalogue::FindByPath(path);
  if (!feature || !type) return E_FAIL;
  // The extension and its result are created in the container of the feature, not in one that the
  // caller chooses.
  const ZELIContainer_var container = feature->GetFeatContainer();
  const ZELIDescendants_var extension = ZELSpecCatalogue::Instanciate(type, container, feature);
  return extension->Append(Instanciate("ZELSmNewCatalogueStartUps.feat", "SHM_Result", container));
}

ZELISpecObject_var ZELSHM_ForAllFactory::InstanciateSHMGenerativeStartUpByOsm(
  const ZELUnicodeString& catalogue, const ZELUnicodeString& startUp, const ZELUnicodeString& flatExtension,
  const ZELUnicodeString& foldedExtension, const ZELIContainer_var& container, ZELSHMVueDefinitions views)
{
  // The extensions are complete before the type is looked at. A feature of another type is
  // returned as it is, without a tool.
  const ZELISpecObject_var feature =
    InstanciateSHMStartUpByOsm(catalogue, startUp, flatExtension, foldedExtension, container, views);
  if (!feature || !feature->IsOfLateType("SHM_NewGenerative")) return feature;
  // Generative.cpp looks for this tool among the descendants of the feature. Without one,
  // generated features can be neither listed nor inserted.
  ZELIDescendants_var(feature)->Append(ZELMake<ZELMechanicalTool>(container, "SHM_NewGenTool"));
  return feature;
}

ZELISpecObject_var ZELSHM_ForAllFactory::InstanciateSHMMiniStartUpByOsm(const ZELUnicodeString& catalogue,
                                                                        const ZELUnicodeString& startUp,
                                                                        const ZELIContainer_var& container)
{
  return Instanciate(catalogue, startUp, container);
}

ZELISpecObject_var ZELSHM_ForAllFactory::InstanciateSHMStartUpByOsm(const ZELUnicodeString& catalogue,
                                                                    const ZELUnicodeString& startUp,
                                                                    const ZELUnicodeString& flatExtension,
                                                                    const ZELUnicodeString& foldedExtension,
                                                                    const ZELIContainer_var& container, ZELSHMVueDefinitions)
{
  // All or nothing: the caller gets a feature with each extension it named, or null. With a folded
  // extension and an empty flat one, the loop adds just the folded one.
  const ZELISpecObject_var feature = Instanciate(catalogue, startUp, container);
  if (!feature) return nullptr;
  for (const ZELUnicodeString& extension : {foldedExtension, flatExtension})   // the folded state is built first
    if (!extension.empty() && FAILED(AddExtensionSHMStartUp(feature, extension))) {
      // The feature already exists in the container at this point, so returning null alone would
      // leave it there half built.
      ZELSpecObject_var(feature)->Delete();
      return nullptr;
    }
  return feature;
}

ZELISpecObject_var ZELSHM_ForAllFactory::InstanciateBasicSHMStartUpByOsm(const ZELUnicodeString& catalogue,
                                                                         const ZELUnicodeString& startUp,
                                                                         const ZELIContainer_var& container)
{
  return Instanciate(catalogue, startUp, container);
}

HRESULT ZELSHM_ForAllFactory::AggregateFeature(const ZELISpecObject_var& feature, const ZELISpecObject_var& father)
{
  return feature && father ? ZELIDescendants_var(father)->Append(feature) : E_FAIL;
}

// The container has to be there, but it is not handed on: the feature is inserted through its own
// procedural view.
HRESULT ZELSHM_ForAllFactory::InsertionFeature(const ZELIContainer_var& container, const ZELISpecObject_var& feature)
{
  return container && feature ? ZELIPrtProceduralView_var(feature)->Insert({}, 0, {}) : E_FAIL;
}

void ZELSHM_ForAllFactory::SetActivityBidouille(const ZELISpecObject_var& feature)
{
  const ZELISpecAttrAccess_var access = feature;
  // An existing parameter is kept, so a second call neither replaces it nor resets its value.
  if (!access || access->GetActivityParameter()) return;
  // The container itself is asked for the factory. If it has none, the feature stays without the
  // parameter and the caller is not told.
  if (const ZELIPwuParmFactory_var factory = feature->GetFeatContainer())
    access->SetActivityParameter(factory->CreateBoolean("Activity", true));
}

// Needs no container, since it stops after the lookup and creates nothing.
ZELISpecObject_var ZELSHMStartUpServices::RetrieveSU(const char* name, const char* catalogueName)
{
  const ZELSpecCatalogue* const catalogue = ZELSpecCatalogue::Get(catalogueName);
  return catalogue ? catalogue->Find(name) : nullptr;
}
