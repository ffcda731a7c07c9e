#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELTopData.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELIAlgorithmConfiguration)
ZEL_DECLARE(ZELISHMBaseComponent)
ZEL_DECLARE(ZELISHMContainerInit)
ZEL_DECLARE(ZELISHMSoftConfiguration)
ZEL_DECLARE(ZELISHM_BendResults)
ZEL_DECLARE(ZELISHM_Factory)
ZEL_DECLARE(ZELISHM_FeatForTopoStorage)
ZEL_DECLARE(ZELISmGeometricalFeature)
class ZELMathPlane;
class ZELMathPoint;
class ZELMathVector;

// Every sheet-metal feature answers this: where its geometry lies in a view, "MfDefault3DView" (folded) or "MfUnfoldedView" (flat).
//
// The first three give an object that stores a body. It is queried for the interface; `ZELBody` gives the stored body itself, and
// `ZELISpecAttrKey` the key under which the extension names the holder of its shape. The answer carries a reference.
class ZEL_EXPORT ZELISHMBaseComponent : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMBaseComponent)
public:
  // The feature's own surface, before it is thickened.
  virtual HRESULT GetShape(const ZELIID&, void** holder, const ZELUnicodeString& view) { return E_NOTIMPL; }

  // The part before the feature; fails when that is empty. Here a feature looks up its own edges: its build uses them up.
  virtual HRESULT GetResultIN(const ZELIID&, void** holder, const ZELUnicodeString& view) { return E_NOTIMPL; }

  // The part after the feature. The holder is there before it has a body, so that a build can fill it.
  virtual HRESULT GetResultOUT(const ZELIID&, void** holder, const ZELUnicodeString& view) { return E_NOTIMPL; }

  // The feature's state in the view, as an object of its own.
  virtual HRESULT GetExtension(const ZELIID&, void** extension, const ZELUnicodeString& view) { return E_NOTIMPL; }

  virtual HRESULT CheckView(const ZELUnicodeString& view) { return E_NOTIMPL; }          // S_OK when the feature has this state

  // The same into a handle.
  template <class T> HRESULT GetShape(ZELHandle<T>& holder, const ZELUnicodeString& view)
  {
    return Ask(&ZELISHMBaseComponent::GetShape, holder, view);
  }
  template <class T> HRESULT GetResultIN(ZELHandle<T>& holder, const ZELUnicodeString& view)
  {
    return Ask(&ZELISHMBaseComponent::GetResultIN, holder, view);
  }
  template <class T> HRESULT GetResultOUT(ZELHandle<T>& holder, const ZELUnicodeString& view)
  {
    return Ask(&ZELISHMBaseComponent::GetResultOUT, holder, view);
  }
  template <class T> HRESULT GetExtension(ZELHandle<T>& extension, const ZELUnicodeString& view)
  {
    return Ask(&ZELISHMBaseComponent::GetExtension, extension, view);
  }

private:
  using Query = HRESULT (ZELISHMBaseComponent::*)(const ZELIID&, void**, const ZELUnicodeString&);

  template <class T> HRESULT Ask(Query query, ZELHandle<T>& answer, const ZELUnicodeString& view)
  {
    void* pointer = nullptr;
    const HRESULT status = (this->*query)(T::ClassId(), &pointer, view);
    answer = ZELHandle<T>::Adopt(static_cast<T*>(pointer));
    return status;
  }
};

// An object that stores a body: results, extensions, bend surfaces.
class ZEL_EXPORT ZELISHM_FeatForTopoStorage : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHM_FeatForTopoStorage)
public:
  virtual HRESULT GetBody(ZELBody_var&) { return E_NOTIMPL; }                  // fails when there is none
};

class ZEL_EXPORT ZELSHM_FeatForTopoStorageImpl : public virtual ZELISHM_FeatForTopoStorage
{
public:
  HRESULT GetBody(ZELBody_var&) override;
};

// Answered by the container of a part's features.
class ZEL_EXPORT ZELISHM_Factory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHM_Factory)
public:
  // A new object that stores a body. It has no father yet; the second output is not used.
  virtual HRESULT CreateTopoStorage(ZELISpecObject_var& storage, ZELBaseUnknown_var& unused) { return E_NOTIMPL; }
};

// What the build of an object may ask about it: whether it is a state of a feature, and of which.
class ZEL_EXPORT ZELSHMSpecObject
{
public:
  explicit ZELSHMSpecObject(const ZELBaseUnknown_var&);

  int IsAExtension() const;
  HRESULT GetExtensionID(ZELString& startUp) const;

  // Asks the extended feature, or the object itself when it extends none.
  HRESULT QueryExtendedFeature(const ZELIID&, void** out) const;

private:
  ZELISpecObject_var object;
};

// A feature keeps the software configuration with which it was first built: newer releases build it as it was.
class ZEL_EXPORT ZELISHMSoftConfiguration : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMSoftConfiguration)
public:
  // The caller holds a reference. Before the first build the configuration is a current one that is not stored yet, and `isNew`
  // is not 0.
  virtual HRESULT GetConfiguration(ZELSoftwareConfiguration*&, int& isNew) { return E_NOTIMPL; }
  virtual short GetLevel() { return -1; }
};

class ZEL_EXPORT ZELIAlgorithmConfiguration : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIAlgorithmConfiguration)
public:
  virtual HRESULT Init() { return E_NOTIMPL; }             // forgets the stored configuration: the next build stores a current one
};

// The level of this release, above every threshold at which a build changes its ways.
inline constexpr short kSheetMetalLevel = 500;

// What a new configuration holds.
inline constexpr ZELSoftwareModification ZELSHMSoftwareRelease{ZELUuid::FromName("ZELSHMSoftwareRelease"), kSheetMetalLevel};
inline constexpr ZELSoftwareModification ZELSHMSoftwareModificationPx1{ZELUuid::FromName("ZELSHMSoftwareModificationPx1"),
                                                                       kSheetMetalLevel};
inline constexpr ZELSoftwareModification ZELSHMSoftwareModificationPx2{ZELUuid::FromName("ZELSHMSoftwareModificationPx2"),
                                                                       kSheetMetalLevel};

// Builds and upgrades add these.
inline constexpr ZELSoftwareModification ZELSmModifWallOnEdge1{ZELUuid::FromName("ZELSmModifWallOnEdge1"), 1};
inline constexpr ZELSoftwareModification ZELSmModifExtrusion1{ZELUuid::FromName("ZELSmModifExtrusion1"), 1};

// The sheet-metal levels of a configuration.
class ZEL_EXPORT ZELSHMSoftwareConfiguration
{
public:
  explicit ZELSHMSoftwareConfiguration(const ZELISpecObject_var& feature);     // that of the feature, else a current one
  static ZELSHMSoftwareConfiguration Of(ZELIn<ZELSoftwareConfiguration>);
  static void SetCurrentLevels(ZELSoftwareConfiguration&);                     // in place of older ones

  ZELSoftwareConfiguration_var GetConfiguration() const { return configuration; }
  short GetLevel() const;                                  // -1 without a configuration
  short GetLevelFrom(const ZELSoftwareModification&) const;                    // 0 when absent

private:
  ZELSHMSoftwareConfiguration() = default;

  ZELSoftwareConfiguration_var configuration;
};

// What a bend tells about its place in a reference feature. Only the bend answers it; the bends of other features stand in the list for
// manufacturing.
class ZEL_EXPORT ZELISHM_BendResults : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHM_BendResults)
public:
  // The lines along which the bend meets its two supports, folded and flat.
  virtual HRESULT GetBTLs_FD(const ZELISpecObject_var& reference, const ZELGeoFactory_var&, ZELBody_var& first,
                             ZELBody_var& second) { return E_NOTIMPL; }
  virtual HRESULT GetBTLs_FP(const ZELISpecObject_var& reference, const ZELGeoFactory_var&, ZELBody_var& first,
                             ZELBody_var& second) { return E_NOTIMPL; }
  virtual HRESULT GetBendAxis_FD(const ZELISpecObject_var& reference, const ZELGeoFactory_var&,
                                 ZELBody_var& axis) { return E_NOTIMPL; }
  virtual HRESULT GetBendAxis_FP(const ZELISpecObject_var& reference, const ZELGeoFactory_var&,
                                 ZELBody_var& axis) { return E_NOTIMPL; }
  virtual HRESULT GetBendMAPPlane(const ZELISpecObject_var& reference, const ZELGeoFactory_var&,
                                  ZELMathPlane&) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELISmGeometricalFeature : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmGeometricalFeature)
public:
  virtual HRESULT GetOrientedNormal(ZELMathVector&) { return E_NOTIMPL; }
  virtual HRESULT GetFeaturePoint(ZELMathPoint&) { return E_NOTIMPL; }
};

// Called once, when the container of a part is made.
class ZEL_EXPORT ZELISHMContainerInit : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMContainerInit)
public:
  virtual HRESULT InitContainer() { return E_NOTIMPL; }
};
