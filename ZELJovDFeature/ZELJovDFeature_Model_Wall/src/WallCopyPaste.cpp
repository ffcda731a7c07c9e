// A copied wall takes along what it stands on, and follows the parameters of the part into which it is pasted.
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/ModelTools.h"

// Decides what goes along when a wall is copied, and whether it can be copied at all.
class ZELJov_WallCCPImpl : public ZELSmMechanicalCCPAdapter
{
public:
  ZELListValZELISpecObject_var GiveMeYourFavoriteSpecifications() override
  {
    ZELListValZELISpecObject_var taken = ZELSmMechanicalCCPAdapter::GiveMeYourFavoriteSpecifications();
    // Adds to the adapter's own choice the features of these two kinds that the search finds from
    // the wall. A search that fails adds nothing and does not spoil the rest.
    for (const ZELIID* const kind : {&ZELIMfBRep::ClassId(), &ZELIMfMonoDimResult::ClassId()}) {
      ZELListValZELISpecObject_var found;
      if (SUCCEEDED(ZELSmModel_InterfacesTools::Recherche_Objet_IN(ZELISpecObject_var(this), *kind, found))) taken.Append(found);
    }
    taken.RemoveDuplicates();                              // a sketch is of two kinds
    return taken;
  }

protected:
  // The answer depends on the profile alone; offset and neighbours are not looked at.
  int CanFeatureBeCopied() const override
  {
    ZELISpecObject_var profile;
    ZELIJov_Wall_var(this)->GetProfile(profile);
    return CheckProfileValidity(profile);
  }
};
ZEL_DIRECT(ZELIMechanicalCCP, ZELJov_WallCCPImpl, "ZELJov_Wall")

class ZELJov_WallCnPImpl : public ZELSmCutAndPastableAdapter
{
public:
  ZELISpecObject_var FeaturizeElement(ZELPathElement* path, ZELISpecObject_var& reference) override
  {
    // Only a reference of this late type is turned into a feature here; for anything else the
    // answer is null.
    if (!path || !reference || !reference->IsOfLateType("MfRSUR")) return nullptr;
    // The face is searched for along the whole path, so the picked element may lie deeper or
    // higher in it. Without a face the result is null too.
    const ZELIFeaturize_var face(path->SearchObject(ZELIRSur::ClassName()));
    return face ? face->Featurize(MfSelectingFeatureSupport | MfPermanentBody) : nullptr;
  }
};
ZEL_DIRECT(ZELICutAndPastable, ZELJov_WallCnPImpl, "ZELJov_Wall")

class ZELJovWallCutAndPastable : public ZELSmCutAndPastable {};
// Adds nothing to its base; the class is there so that the wall can be registered for this
// interface.
ZEL_DIRECT(ZELIMmiCCPPostProcess, ZELJovWallCutAndPastable, "ZELJov_Wall")

class ZELJov_WallManageAttributesImpl : public ZELSmManageAttributesAdaptor
{
protected:
  // The thickness is the one attribute brought up to date here; GetThicknessAttrKey below says
  // which key of the wall holds it.
  HRESULT UpdateAttributesOnSMP(const unsigned char& local) override { return UpdateThicknessAttribute(local); }
  HRESULT GetThicknessAttrKey(ZELISpecAttrKey_var& key) override
  {
    return ZELJovAttributes(this).GetKey(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_WallWall_Thickness, key);
  }
};
ZEL_DIRECT(ZELISmManageAttributes, ZELJov_WallManageAttributesImpl, "ZELJov_Wall")
