// What a wall on several edges tells other products about itself.
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/FeatureDescription.h"
#include "sketcher/ZELISketch.h"

// Tells bends, flat joints and walls that continue the part apart.
class ZELEJovNWallOnEdgeAlias : public ZELSHM_FeatureAliasImpl
{
public:
  HRESULT GetAlias(ZELUnicodeString& alias) override
  {
    const HRESULT status = ZELSHM_FeatureAliasImpl::GetAlias(alias);
    const ZELSpecObject_var feature(this);
    // Only a feature without a name of its own gets the number, so that several unnamed walls can
    // be told apart: number 3 adds ".3". The status stays that of the base call.
    if (feature && feature->name.empty()) alias += "." + std::to_string(ZELMfGetDiezele(feature));
    return status;
  }

protected:
  HRESULT GetDefaultAlias(ZELUnicodeString& alias) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall) return E_FAIL;
    // The order decides: a wall that continues the part counts as tangent even if it is set to
    // have a bend, so the bend is asked about second.
    const char* const key = wall->IsTangentToSupport() ? "ShmNewWallOnEdgeTangent"
                            : wall->IsWithBend()       ? "ShmNewWallOnEdgeWithBend"
                                                       : "ShmNewWallOnEdgeWithoutBend";
    alias = ZELMsgCatalog::BuildMessage("ZELJovCatalogueStartUpsNLS", key);
    return S_OK;
  }
};
ZEL_FORWARDING(ZELIAlias, ZELEJovNWallOnEdgeAlias, "ZELJov_NewWallOnEdge")

class ZELEJovNWallOnEdgeAncestry : public virtual ZELIAncestry
{
public:
  using ZELIAncestry::GetParents;
  // One parent is added, the edge that GetEdge picks, even if the wall stands on several. What the
  // list already holds stays in it.
  HRESULT GetParents(ZELListValZELBaseUnknown_var& parents) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall) return E_FAIL;
    ZELISpecObject_var edge;
    wall->GetEdge(edge);
    parents.Append(edge);
    return S_OK;
  }
};
ZEL_DIRECT(ZELIAncestry, ZELEJovNWallOnEdgeAncestry, "ZELJov_NewWallOnEdge_Nom_STUP")

class ZELEJovNewWallOnEdgeShapeFeatureProperties : public ZELESmShapeFeaturePropertiesAdaptor
{
public:
  HRESULT GiveMeYourSketches(ZELListValZELIMmiMechanicalFeature_var& sketches) override
  {
    // Unlike GetParents, this starts from an empty list, so the size at the end counts only this
    // wall's sketches. No sketch is reported as E_FAIL.
    sketches.RemoveAll();
    for (const ZELISpecObject_var& sketch : GiveMeYourSketches()) sketches.Append(sketch);
    return sketches.Size() ? S_OK : E_FAIL;
  }
  ZELListValZELISpecObject_var GiveMeYourSketches() override
  {
    ZELISpecObject_var profile;
    if (const ZELIJovNewWallOnEdge_var wall{this}) wall->GetWallProfile(profile);
    // The profile counts only if it really is a sketch. Other geometry gives an empty list here,
    // and through it E_FAIL in the overload above.
    return ZELISketch_var(profile) ? ZELListValZELISpecObject_var{profile} : ZELListValZELISpecObject_var();
  }
};
ZEL_DIRECT(ZELIShapeFeatureProperties, ZELEJovNewWallOnEdgeShapeFeatureProperties, "ZELJov_NewWallOnEdge")
ZEL_CHAINED(ZELIShapeFeaturePropertiesPro, ZELEJovNewWallOnEdgeShapeFeatureProperties, "ZELJov_NewWallOnEdge")

class ZELEJovNewWallOnEdgeFeatureToPattern : public ZELSmFeatureToPatternAdapter
{
public:
  // The comma operator sets the flag first and then yields S_OK as the result.
  HRESULT IsPatternSupported(unsigned char& supported) override { return supported = 1, S_OK; }
  HRESULT GetShapeThickeningInfo(int& materialDirection, int& position) override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!wall) return E_FAIL;
    // Direction 1 and position 0 hold for all types but SketchBased. Only there is the direction
    // asked of the wall, and the status is then that of GetMaterialDir.
    materialDirection = 1;
    position = 0;
    ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type = ZELIJovNewWallOnEdge::Automatic;
    wall->GetType(type);
    return type == ZELIJovNewWallOnEdge::SketchBased ? wall->GetMaterialDir(materialDirection) : S_OK;
  }
  unsigned char HasNullRadius() override
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    double radius;
    // The order of the tests matters: radius has no value until GetBendRadius has succeeded, so it
    // is compared last. A wall without a bend answers 0, whatever radius it may still hold, and
    // the comparison with zero is exact.
    return wall && wall->IsWithBend() && SUCCEEDED(wall->GetBendRadius(radius)) && radius == 0;
  }
};
ZEL_FORWARDING(ZELISmFeatureToPattern, ZELEJovNewWallOnEdgeFeatureToPattern, "ZELJov_NewWallOnEdge")

class ZELEJovNewWallOnEdgeUpgrade : public ZELSmUpgradeAdaptor
{
protected:
  // The adaptor is given one configuration entry that belongs to this feature; the list may
  // already hold others, so the entry is added and nothing is cleared.
  HRESULT UpgradeFeatureSpecificConfig(ZELSoftwareConfiguration& configuration) override
  {
    configuration.Add(ZELSmModifWallOnEdge1);
    return S_OK;
  }
};
ZEL_FORWARDING(ZELIUpgrade, ZELEJovNewWallOnEdgeUpgrade, "ZELJov_NewWallOnEdge")

class ZELJovNewWallOnEdgeBaseFeatureForSurfacicFlangeImpl : public ZELSmBaseFeatureForSurfacicFlangeAdpt {};
ZEL_DIRECT(ZELISmBaseFeatureForSurfacicFlange, ZELJovNewWallOnEdgeBaseFeatureForSurfacicFlangeImpl, "ZELJov_NewWallOnEdge")
