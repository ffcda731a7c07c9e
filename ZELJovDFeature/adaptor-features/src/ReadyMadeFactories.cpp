/*
 * Supplies the sheet metal factories with the names of the start-ups and extensions to create
 * from. The base classes do the creating; the predefined flange and the ends of a jog are made
 * here. All start-ups come from one catalogue and the extensions from another, and the names must
 * agree with those under which the implementations are registered.
 */
#include "adaptor-features/src/ReadyMadeFactories.h"
#include "interfaces/ZELIJov_Factory.h"

namespace {

constexpr char kStartUps[] = "ZELJovCatalogueStartUps.feat";

ZELUnicodeString Extension(const char* name)
{
  // Puts name and catalogue each in backquotes with an @ between: Extension("ZELJovJogExtFP") ends
  // in `ZELJovJogExtFP`@`ZELJovCatalogueExtensions.feat`. The FP extension is passed before the FD
  // one throughout.
  return "`" + ZELUnicodeString(name) + "`@`ZELJovCatalogueExtensions.feat`";
}

}

ZELJovClosedCornerFactory::ZELJovClosedCornerFactory(const ZELISpecObject_var& corner, const ZELIContainer_var& features) :
  ZELSmClosedCornerFactory(corner, features, kStartUps, "ZELJovClosedCorner", Extension("ZELJovClosedCornerExtFP"),
                           Extension("ZELJovClosedCornerExtFD")) {}

ZELJovMultiCornerReliefFactory::ZELJovMultiCornerReliefFactory(const ZELISpecObject_var& corners, const ZELIContainer_var& features) :
  ZELSmMultiCornerReliefFactory(corners, features, kStartUps, "ZELJovMultiCornerRelief", Extension("ZELJovMultiCornerReliefExtFP"),
                                Extension("ZELJovMultiCornerReliefExtFD")) {}

ZELJovUnfoldRemoveFacesFactory::ZELJovUnfoldRemoveFacesFactory(const ZELISpecObject_var& faces, const ZELIContainer_var& features) :
  ZELSmFoldUnfoldFactory(faces, features, kStartUps, "ZELJov_UnfoldRemoveFaces", Extension("ZELJov_UnfoldRemoveFaces_ExtFP"),
                         Extension("ZELJov_UnfoldRemoveFaces_ExtFD")) {}

HRESULT ZELJovPredefinedFlangeFactory::InstanciatePredefinedFlange(ZELISpecObject_var& flange)
{
  flange = InstanciateSHMStartUpByOsm(kStartUps, "ZELJov_PredefinedFlange", Extension("ZELJov_PredefinedFlange_ExtFP"),
                                      Extension("ZELJov_PredefinedFlange_ExtFD"), container, 4);
  return S_OK;                                             // the caller sees whether there is one
}

ZELJovJogFactory::ZELJovJogFactory(const ZELISpecObject_var& wall, const ZELIContainer_var& features) :
  ZELSmJogFactory(wall, features, kStartUps, "ZELJovJog", Extension("ZELJovJogExtFP"), Extension("ZELJovJogExtFD")) {}

HRESULT ZELJovJogFactory::CreateJogExtremities()
{
  const ZELISmJog_var jog = GetJog();
  const ZELIJov_Factory_var factory = GetContainer();
  // Without a jog, or with a container that does not answer the factory interface, nothing has
  // been created yet.
  if (!jog || !factory) return E_FAIL;
  ZELListValZELISpecObject_var extremities;
  for (int bend = 0; bend < 2; ++bend) {
    ZELISpecObject_var extremity;
    factory->CreateBendExtremity(GetPart(), GetJog(), extremity, 1);
    // A pass that hands out no extremity adds nothing, so the jog can receive fewer than two.
    if (extremity) extremities.Append(extremity);
  }
  return jog->SetExtremities(extremities);
}
