// A copied wall takes the references to its edges and limits along; a deleted one gives its sketch back.
#include "ZELJovDFeature_Model_Wall/src/ZELJov_Wall_LifeCycle.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/ModelTools.h"

namespace {

// Null comes back both for a feature that is no such wall and for a wall on which GetWallProfile
// sets nothing; the caller treats the two alike.
ZELISpecObject_var ProfileOf(const ZELBaseUnknown* feature)
{
  ZELISpecObject_var profile;
  if (const ZELIJovNewWallOnEdge_var wall{feature}) wall->GetWallProfile(profile);
  return profile;
}

}

class ZELJovNewWallOnEdgeCCPImpl : public ZELSmMechanicalCCPAdapter
{
public:
  ZELListValZELISpecObject_var GiveMeYourFavoriteSpecifications() override
  {
    // The adapter's own choice is kept and the BRep references found in the wall are added to it.
    // When the search fails, that choice goes out alone.
    ZELListValZELISpecObject_var taken = ZELSmMechanicalCCPAdapter::GiveMeYourFavoriteSpecifications(), references;
    if (SUCCEEDED(ZELSmModel_InterfacesTools::Recherche_Objet_IN(ZELISpecObject_var(this), ZELIMfBRep::ClassId(), references)))
      taken.Append(references);
    return taken;
  }

protected:
  int CanFeatureBeCopied() const override
  {
    const ZELISpecObject_var profile = ProfileOf(this);
    // A wall without a profile has nothing to check and answers 1; otherwise the check of the
    // profile decides.
    return profile ? CheckProfileValidity(profile) : 1;
  }
};
ZEL_DIRECT(ZELIMechanicalCCP, ZELJovNewWallOnEdgeCCPImpl, "ZELJov_NewWallOnEdge")

class ZELJovNewWallOnEdgeCnPImpl : public ZELSmCutAndPastableAdapter
{
public:
  ZELISpecObject_var FeaturizeElement(ZELPathElement* path, ZELISpecObject_var& reference) override
  {
    // Only a reference to an edge can be made anew from the picked path; for other kinds the
    // answer is null.
    if (!path || !reference || !reference->IsOfLateType("MfREDGE")) return nullptr;
    const ZELIFeaturize_var edge(path->SearchObject(ZELIREdge::ClassName()));
    return edge ? edge->Featurize(MfPermanentBody) : nullptr;
  }
};
ZEL_DIRECT(ZELICutAndPastable, ZELJovNewWallOnEdgeCnPImpl, "ZELJov_NewWallOnEdge")

class ZELEJovNewWallOnEdgeCutAndPastable : public ZELSmCutAndPastable {};
// Empty on purpose: the behaviour is inherited, and the class gives the registration a type of its
// own.
ZEL_DIRECT(ZELIMmiCCPPostProcess, ZELEJovNewWallOnEdgeCutAndPastable, "ZELJov_NewWallOnEdge")

class ZELJovNewWallOnEdgeLifeCycle : public ZELJov_Wall_LifeCycle {};
ZEL_DIRECT(LifeCycleObject, ZELJovNewWallOnEdgeLifeCycle, "ZELJov_NewWallOnEdge")
