// How the walls and bends that an extrude generates get their inputs.
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Face_Feature.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_LyingOnEdges.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Sketch.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Tools.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovOffsetBendSurf.h"
#include "interfaces/ZELIJov_Extrude_SpecsGeneration.h"
#include "interfaces/ZELIJov_Wall.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"

// Holds the course that walls and bends share: record the drawn elements, put the face into a
// storage feature, then hand that storage to the wall or bend. A derived class tells where its
// storage is found and how its inputs are set. Creation and update take the same path, so each
// step must also work on a feature that already has its inputs.
class ZELEJov_Extrude_SpecsGeneration_Feature : public virtual ZELIJov_Extrude_SpecsGeneration
{
public:
  HRESULT CreateSpecifications(const ZELJov_Extrude_Data* extrude, ZELJov_Extrude_Sketch*,
                               ZELJov_Extrude_Feature_Provider* piece) override
  {
    if (!extrude || !piece) return E_FAIL;
    const ZELISpecObject_var feature(this);
    // Records on the feature which drawn elements it stands for. UpdateSpecifications finds the
    // right piece of a changed profile through this record.
    const HRESULT recorded = ZELJov_Extrude_LyingOnEdges(*extrude, feature).ValuateLyingOnEdges(piece->drawn);
    if (FAILED(recorded)) return recorded;
    ZELISpecObject_var storage;
    if (const HRESULT status = ZELJov_Extrude_Face_Feature().CreateFace(*extrude, *piece, feature, storage); FAILED(status)) return status;
    if (const HRESULT status = ValuateInputs(*extrude, storage); FAILED(status)) return status;
    // Set last, so a piece has a feature only when its inputs are complete. The build creates
    // features for the pieces that still have none.
    piece->feature = feature;
    return S_OK;
  }

  // The status 1 means that no piece of the profile matches any more. FAILED does not catch it, so
  // a caller has to test for it, as the build does before it removes the feature.
  HRESULT UpdateSpecifications(const ZELJov_Extrude_Data* extrude, ZELJov_Extrude_Sketch* profile) override
  {
    if (!extrude || !profile) return E_FAIL;
    const ZELJov_Extrude_LyingOnEdges edges(*extrude, ZELISpecObject_var(this));
    ZELJov_Extrude_Feature_Provider* const piece = edges.GetMatchingProvider(profile->GetProviders());
    return piece ? CreateSpecifications(extrude, profile, piece) : 1;
  }

  HRESULT GetFaceStorageFeature(const ZELJov_Extrude_Data* extrude, ZELISpecObject_var& storage) override
  {
    if (!extrude) return E_FAIL;
    storage = GetStorage();
    // A storage that is already there is used again, which keeps the inputs of the feature
    // pointing at the same object. A new one is also appended below the feature.
    if (ZELISHM_FeatForTopoStorage_var(storage)) return S_OK;
    ZELBaseUnknown_var unused;
    if (const HRESULT status = ZELISHM_Factory_var(extrude->container)->CreateTopoStorage(storage, unused); FAILED(status)) return status;
    return ZELINewDescendants_var(this)->Append(storage);
  }

protected:
  virtual ZELISpecObject_var GetStorage() = 0;             // null for a new feature
  virtual HRESULT ValuateInputs(const ZELJov_Extrude_Data&, const ZELISpecObject_var& storage) = 0;
};

class ZELEJov_Extrude_SpecsGeneration_Wall : public ZELEJov_Extrude_SpecsGeneration_Feature
{
protected:
  ZELISpecObject_var GetStorage() override
  {
    ZELISpecObject_var storage;
    ZELIJov_Wall_var(this)->GetProfile(storage);
    return storage;
  }

  HRESULT ValuateInputs(const ZELJov_Extrude_Data& extrude, const ZELISpecObject_var& storage) override
  {
    const ZELIJov_Wall_var wall(this);
    if (const HRESULT status = wall->SetProfile(storage); FAILED(status)) return status;
    ZELISpecObject_var thickness;
    // The wall gets the thickness parameter of the extrude, not a copy of its number.
    ZELJovAttributes(extrude.feature).Get(ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_ExtrudeExtrude_Thickness, thickness);
    wall->SetThickness(thickness);
    int type;
    extrude.extrude->GetExtrudeType(type);
    // Only Bottom turns the material round; Top and Middle both give 1.
    return wall->SetMaterialDir(type == ZELIJov_Extrude::Bottom ? -1 : 1);
  }
};

ZEL_FORWARDING(ZELIJov_Extrude_SpecsGeneration, ZELEJov_Extrude_SpecsGeneration_Wall, "ZELJov_Wall")

// Its supports are set when all features exist.
class ZELEJov_Extrude_SpecsGeneration_Bend : public ZELEJov_Extrude_SpecsGeneration_Feature
{
protected:
  ZELISpecObject_var GetStorage() override
  {
    ZELISpecObject_var storage;
    // Stays null while the bend has no offset surface, and GetFaceStorageFeature then creates a
    // storage.
    if (const ZELIJovOffsetBendSurf_var surface = ZELJovBendSurfaceOf(ZELIJovBend_var(this))) surface->GetSurface(storage);
    return storage;
  }

  HRESULT ValuateInputs(const ZELJov_Extrude_Data& extrude, const ZELISpecObject_var& storage) override
  {
    // A bend with a surface only gets the storage set again. The 1 asks for the standard K factor,
    // which SetSurface applies only when the storage is a different one. A bend without a surface
    // is completed by the tools.
    if (const ZELIJovOffsetBendSurf_var surface = ZELJovBendSurfaceOf(ZELIJovBend_var(this))) return surface->SetSurface(storage, 1);
    return ZELJov_Extrude_Tools(extrude).CompleteBend(ZELISpecObject_var(this), storage);
  }
};

ZEL_FORWARDING(ZELIJov_Extrude_SpecsGeneration, ZELEJov_Extrude_SpecsGeneration_Bend, "ZELJov_Bend")
