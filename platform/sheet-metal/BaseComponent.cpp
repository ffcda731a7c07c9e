#include "sheet-metal/BaseComponent.h"
#include "ZELKeySetZELSmNewCatalogueStartUps.h"
#include "document/ZELIBuild.h"
#include "document/ZELSpecCatalogue.h"
#include "document/ZELSpecExtensions.h"
#include "geometry/ZELBody.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sketcher/ZELISketch.h"

namespace {

using Keys = ZELKeySetZELSmNewCatalogueStartUps;

ZELBody_var BodyOf(const ZELISpecObject_var& holder)
{
  const ZELIGeometricalElement_var element = holder;
  return element ? element->GetBodyResult() : nullptr;
}

class SheetMetalComponent : public virtual ZELISHMBaseComponent
{
public:
  HRESULT GetShape(const ZELIID& id, void** holder, const ZELUnicodeString& view) override
  {
    return Answer(ZELMfResult::ShapeOf(Feature(), view.c_str()), id, holder, view);
  }
  HRESULT GetResultIN(const ZELIID& id, void** holder, const ZELUnicodeString& view) override
  {
    return Answer(ZELMfResult::InputOf(Feature(), view.c_str()), id, holder, view);
  }
  HRESULT GetResultOUT(const ZELIID& id, void** holder, const ZELUnicodeString& view) override
  {
    return Answer(ZELMfResult::ResultOf(Feature(), view.c_str()), id, holder, view);
  }
  HRESULT GetExtension(const ZELIID& id, void** extension, const ZELUnicodeString& view) override
  {
    return Answer(ZELMfResult::ExtensionOf(Feature(), view.c_str()), id, extension, view);
  }

  HRESULT CheckView(const ZELUnicodeString& view) override
  {
    const bool isKnown = view == ZELMfView::Folded || view == ZELMfView::Flat;
    return isKnown && ZELMfResult::ExtensionOf(Feature(), view.c_str()) ? S_OK : E_FAIL;
  }

private:
  ZELISpecObject_var Feature() const { return ZELISpecObject_var(this); }

  HRESULT Answer(const ZELISpecObject_var& object, const ZELIID& id, void** out, const ZELUnicodeString& view) const
  {
    *out = nullptr;
    if (!object) return E_FAIL;
    if (id == ZELBody::ClassId()) *out = BodyOf(object).Detach();
    else if (id == ZELISpecAttrKey::ClassId()) {
      const ZELISpecAttrAccess_var extension = ZELMfResult::ExtensionOf(Feature(), view.c_str());
      *out = ZELISpecAttrKey_var(Keys::GetKeySHM_ExtensionFDSHM_ExtensionFD_AttribShapeOut(extension)).Detach();
    }
    else return object->QueryInterface(id, out);
    return *out ? S_OK : E_FAIL;
  }
};

// The sketches and sheet-metal features from which a feature was made.
class FeatureScan : public virtual ZELISpecScan
{
public:
  ZELListValZELISpecObject_var* GetInputs() override
  {
    auto* const inputs = new ZELListValZELISpecObject_var;                     // the caller's
    for (const ZELSpecLink& input : ZELSpecGetLinks(ZELISpecObject_var(this)))
      if (ZELISketch_var(input.object) || ZELISHMBaseComponent_var(input.object)) inputs->Append(input.object);
    return inputs;
  }
};

class SheetMetalFactory : public virtual ZELISHM_Factory
{
public:
  HRESULT CreateTopoStorage(ZELISpecObject_var& storage, ZELBaseUnknown_var& unused) override
  {
    unused = nullptr;
    storage = ZELSpecCatalogue::Instanciate(ZELSpecCatalogue::FindByPath("`SHM_TopoStorage`@`ZELSmNewCatalogueStartUps.feat`"),
                                            ZELIContainer_var(this));
    return storage ? S_OK : E_FAIL;
  }
};

}

ZEL_DIRECT(ZELISHMBaseComponent, SheetMetalComponent, "SHM_NewRoot")
ZEL_DIRECT(ZELISHM_FeatForTopoStorage, ZELSHM_FeatForTopoStorageImpl, "SHM_TopoStorage")
ZEL_DIRECT(ZELISpecScan, FeatureScan, "SHM_NewRoot")
ZEL_DIRECT(ZELISHM_Factory, SheetMetalFactory, "ZELFeatCont")

HRESULT ZELSHM_FeatForTopoStorageImpl::GetBody(ZELBody_var& body)
{
  body = BodyOf(ZELISpecObject_var(this));
  return body ? S_OK : E_FAIL;
}

ZELSHMSpecObject::ZELSHMSpecObject(const ZELBaseUnknown_var& any) : object(any) {}

int ZELSHMSpecObject::IsAExtension() const
{
  return object && object->GetExtendedFeature() ? 1 : 0;
}

HRESULT ZELSHMSpecObject::GetExtensionID(ZELString& startUp) const
{
  startUp = IsAExtension() ? object->GetLateType() : ZELString();
  return IsAExtension() ? S_OK : E_FAIL;
}

HRESULT ZELSHMSpecObject::QueryExtendedFeature(const ZELIID& id, void** out) const
{
  *out = nullptr;
  if (!object) return E_FAIL;
  return (IsAExtension() ? object->GetExtendedFeature() : object)->QueryInterface(id, out);
}
