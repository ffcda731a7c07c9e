// What an extrusion tells other products about itself, and what happens to it when it is copied or upgraded.
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELRegistration.h"
#include "runtime/ZELSettings.h"
#include "sheet-metal/AttributeManager.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/CopyPaste.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

// Connects the extrusion to the general sheet metal services: its parents, fixed faces, sketches,
// preview, attributes, upgrade and copying. The classes are registered for the same feature type
// and hold no data; what they need they read through the extrusion's own interface at the time of
// the call. They do not call one another, and several share this helper, which returns null if the
// object is no extrusion or has no profile. Missing input leads to a failure code or an empty
// list, depending on the service.
static ZELISpecObject_var GetProfile(const ZELBaseUnknown* extrusion)
{
  ZELISpecObject_var profile;
  if (const ZELIJov_Extrude_var sheet(extrusion); sheet) sheet->GetProfile(profile);
  return profile;
}

class ZELEJovExtrusionAncestry : public virtual ZELIAncestry
{
public:
  using ZELIAncestry::GetParents;
  // Appends the profile and the two limits, and leaves what is already in the list. A limit that
  // refers to no object is left out.
  HRESULT GetParents(ZELListValZELBaseUnknown_var& parents) override
  {
    const ZELIJov_Extrude_var extrusion(this);
    if (!extrusion) return E_FAIL;
    ZELISpecObject_var start, end;
    extrusion->GetLimit(0, start);
    extrusion->GetLimit(1, end);
    for (const ZELISpecObject_var& parent : {GetProfile(this), start, end})
      if (parent) parents.Append(parent);
    return S_OK;
  }
};
ZEL_DIRECT(ZELIAncestry, ZELEJovExtrusionAncestry, "ZELJov_Extrusion")

// The faces that the flat pattern leaves in place.
class ZELEJovExtrusionInitialFeatureAccess : public ZELSmInitialFeatureAccessAdapter
{
public:
  // The faces are read from an attribute on the folded skin and not computed here. A missing
  // shape, body or attribute leads to failure, and so does an attribute without faces.
  HRESULT GetInitialFaces(ZELListPtrZELCell& faces) override
  {
    faces.RemoveAll();
    ZELISpecObject_var shape;
    ZELBody_var skin;
    if (FAILED(GetMasterShape(shape)) || FAILED(ZELSmModelTools::GetBodyFromSpec(shape, skin)) || !skin) return E_FAIL;
    // The attribute returns edges along with the faces; they are not needed here.
    ZELListPtrZELCell edges;
    if (const auto* const positioning = ZELJovExtrusionPositioningAttribute::Of(skin)) positioning->GetPositioning(faces, edges);
    return faces.Size() ? S_OK : E_FAIL;
  }
};
ZEL_DIRECT(ZELISmInitialFeatureAccess, ZELEJovExtrusionInitialFeatureAccess, "ZELJov_Extrusion")

class ZELEJovExtrusionShapeFeatureProperties : public ZELESmShapeFeaturePropertiesAdaptor
{
public:
  // The profile is the one sketch of an extrusion. Without it this form fails, while the form
  // below returns an empty list.
  HRESULT GiveMeYourSketches(ZELListValZELIMmiMechanicalFeature_var& sketches) override
  {
    sketches.RemoveAll();
    const ZELISpecObject_var profile = GetProfile(this);
    if (!profile) return E_FAIL;
    sketches.Append(profile);
    return S_OK;
  }
  ZELListValZELISpecObject_var GiveMeYourSketches() override
  {
    const ZELISpecObject_var profile = GetProfile(this);
    return profile ? ZELListValZELISpecObject_var{profile} : ZELListValZELISpecObject_var();
  }
};
ZEL_DIRECT(ZELIShapeFeatureProperties, ZELEJovExtrusionShapeFeatureProperties, "ZELJov_Extrusion")
ZEL_FORWARDING(ZELIShapeFeaturePropertiesPro, ZELEJovExtrusionShapeFeatureProperties, "ZELJov_Extrusion")

class ZELJovExtrusionPreview : public ZELSmPreviewAdaptor
{
public:
  // Builds the sheet with the extrusion's own operator, but hands the body back to the caller and
  // does not store it in the feature.
  HRESULT ComputePreview(const ZELUnicodeString&, ZELBody_var& sheet) override
  {
    sheet = nullptr;
    const ZELIJov_Extrude_var extrusion(this);
    if (!extrusion) return E_FAIL;
    try {
      // The operator gets the address of this object. It is declared first, so it is destroyed
      // after the operator.
      ZELTopData topData(ZELSHMSoftwareConfiguration(extrusion).GetConfiguration());
      const std::unique_ptr<ZELJovExtrusionOperator> made(extrusion->CreateExtrusionOperator(&topData, true));
      // Zero means success. After any other result the sheet stays null, and the method ends with
      // E_FAIL.
      if (made && made->Run() == 0) sheet = made->GetResult();
    }
    catch (const ZELError_var& error) {
      // An error thrown by the operator is turned into a return code, so it does not reach the
      // caller as an exception.
      return ZELError::GetReturn(2, error);
    }
    return sheet ? S_OK : E_FAIL;
  }
};
ZEL_DIRECT(ZELISmPreview, ZELJovExtrusionPreview, "ZELJov_Extrusion")

class ZELEJovExtrusionManageAttributesImpl : public ZELSmManageAttributesAdaptor
{
protected:
  // The features at the bend ends are the sub-features. An extrusion without them gives an empty
  // list and still succeeds.
  HRESULT GetSubsFeatures(ZELListValZELISpecObject_var& features) override
  {
    features.RemoveAll();
    if (const ZELIJov_Extrude_var extrusion{this}) extrusion->GetBendExtremities(features);
    return S_OK;
  }

  // The general update runs first, then thickness, default radius, K factor and design table. The
  // first of these four that fails ends the sequence, and those after it are not updated.
  HRESULT UpdateAttributesOnSMP(const unsigned char& local) override
  {
    ZELSmManageAttributesAdaptor::UpdateAttributesOnSMP(local);
    if (const HRESULT status = UpdateThicknessAttribute(local); FAILED(status)) return status;
    if (const HRESULT status = UpdateDefaultRadiusAttribute(local); FAILED(status)) return status;
    if (const HRESULT status = UpdatekFactorAttribute(local); FAILED(status)) return status;
    return UpdateDesignTableAttribute(local);
  }

  using Keys = ZELKeySetZELJovCatalogueStartUps;
  // This and the methods below tell the general attribute code where the extrusion keeps each
  // value.
  HRESULT GetThicknessAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_ExtrusionExtrude_Thickness); }
  HRESULT GetRadiusAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_ExtrusionExtrude_Radius); }
  HRESULT GetKFactorAttrKey(ZELISpecAttrKey_var& key) override
  {
    // The K factor's key comes from the general sheet metal catalogue, unlike the other keys here,
    // which belong to the extrusion.
    return Find(key, ZELKeySetZELSmNewCatalogueStartUps::GetKeySHM_NewRootSHM_KFacteur);
  }
  HRESULT GetAllowanceAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_ExtrusionExtrude_Allowance); }
  HRESULT GetDeductionAttrKey(ZELISpecAttrKey_var& key) override { return Find(key, Keys::GetKeyZELJov_ExtrusionExtrude_Deduction); }
  HRESULT GetDevelopLengthTypeAttrKey(ZELISpecAttrKey_var& key) override
  {
    return Find(key, Keys::GetKeyZELJov_ExtrusionExtrude_FlatLengthComputeMode);
  }

private:
  // Takes the function that names an attribute and looks up its key on this very object.
  HRESULT Find(ZELISpecAttrKey_var& key, ZELJovAttributes::Key find) const { return ZELJovAttributes(this).GetKey(find, key); }
};
ZEL_DIRECT(ZELISmManageAttributes, ZELEJovExtrusionManageAttributesImpl, "ZELJov_Extrusion")

class ZELEJovExtrusionUpgrade : public ZELSmUpgradeAdaptor
{
protected:
  // Adds one entry to the configuration that the upgraded feature works with.
  HRESULT UpgradeFeatureSpecificConfig(ZELSoftwareConfiguration& configuration) override
  {
    configuration.Add(ZELSmModifExtrusion1);
    return S_OK;
  }

  // Older extrusions have no bend ends. They get them only where a company asks for it.
  HRESULT UpgradeInternalFeatures() override
  {
    // Read at the first upgrade and then kept for the whole session, so a later change of the
    // variable has no effect. Being set is enough; its content does not matter, even if it is
    // empty.
    static const bool addsEnds = ZELGetEnv("ZELSHMExtrusionUpgradeWithExt") != nullptr;
    const ZELIJov_Extrude_var extrusion(this);
    ZELListValZELISpecObject_var ends;
    // Ends are created only if reading them fails, so an extrusion that already has them does not
    // get a second set.
    if (addsEnds && extrusion && FAILED(extrusion->GetBendExtremities(ends))) extrusion->CreateBendExtremities();
    return ZELSmUpgradeAdaptor::UpgradeInternalFeatures();
  }
};
ZEL_FORWARDING(ZELIUpgrade, ZELEJovExtrusionUpgrade, "ZELJov_Extrusion")

class ZELEJovExtrusionCutAndPastable : public ZELSmCutAndPastable {};
// The class adds nothing to its base. It exists so that the general behaviour can be registered
// for extrusions, and the same holds for the two classes below.
ZEL_DIRECT(ZELIMmiCCPPostProcess, ZELEJovExtrusionCutAndPastable, "ZELJov_Extrusion")

class ZELJovExtrusionBaseFeatureForSurfacicFlangeImpl : public ZELSmBaseFeatureForSurfacicFlangeAdpt {};
ZEL_DIRECT(ZELISmBaseFeatureForSurfacicFlange, ZELJovExtrusionBaseFeatureForSurfacicFlangeImpl, "ZELJov_Extrusion")

class ZELJovExtrusionDiagnosisImpl : public ZELSmFeatureDiagnosisManagerAdapter {};
ZEL_DIRECT(ZELISmFeatureDiagnosisManager, ZELJovExtrusionDiagnosisImpl, "ZELJov_Extrusion")
