#pragma once
#include "document/ZELSpecExtensions.h"

class ZELSoftwareConfiguration;

// What a feature allows, and what goes with it when it is copied: its own sketches.
class ZEL_EXPORT ZELSmMechanicalCCPAdapter : public virtual ZELIMechanicalCCP
{
public:
  ZELListValZELISpecObject_var GiveMeYourFavoriteSpecifications() override;
  int IsElementValidForPaste(const ZELISpecObject_var& element) override { return IsFeatureValidForPaste(element); }
  HRESULT GetAnchorPoint(ZELMathPoint&) override { return E_FAIL; }
  HRESULT GetReferenceNormal(ZELMathVector&) override { return E_FAIL; }
  int CanBeDeleted() override { return CanFeatureBeDeleted(); }
  int CanBeCopied() override { return CanFeatureBeCopied(); }

protected:
  int CheckProfileValidity(const ZELISpecObject_var& profile) const;           // 0 for a profile without a body
  virtual int CanFeatureBeDeleted() const { return 1; }
  virtual int CanFeatureBeCopied() const { return 1; }
  virtual int IsFeatureValidForPaste(const ZELISpecObject_var&) const { return 1; }
};

// A pasted feature follows the parameters of its new part, which gets them when it has none.
class ZEL_EXPORT ZELSmCutAndPastable : public virtual ZELIMmiCCPPostProcess
{
public:
  HRESULT PostProcessPaste() override;
  HRESULT PostProcessRemove() override { return S_OK; }
  HRESULT UpdateAttributes() override;
  HRESULT CheckAfterUpdate() override { return S_OK; }
  HRESULT PostProcessAfterPaste() override { return S_OK; }
  HRESULT CheckSheetMetalParameters() override;
};

class ZELSmCutAndPastableAdapter : public ZELPrtShapeCnPExt {};

// Lets a feature of an older release be built as this one does.
class ZEL_EXPORT ZELSmUpgradeAdaptor : public ZELMmUpgradeAdapter
{
public:
  HRESULT Upgrade(const ZELUpgradeContext*) override;

protected:
  virtual HRESULT PreUpgradeProcess() { return S_OK; }
  virtual HRESULT UpgradeAlgorithmConfiguration();         // current levels, and what the feature adds
  virtual HRESULT UpgradeFeatureSpecificConfig(ZELSoftwareConfiguration&) { return S_OK; }
  virtual HRESULT UpgradeInternalFeatures();               // the parameters that it lacks
  virtual HRESULT UpgradeAtOpen() { return S_OK; }
};
