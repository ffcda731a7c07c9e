#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIMmiMechanicalFeature)
ZEL_DECLARE(ZELIPwuParm)
ZEL_DECLARE(ZELIJovInternalWall)
class ZELMathPoint;
class ZELMathVector;

// A wall for other products, as `ZELIJov_Wall` has it. Only the sketch position differs: it also tells the material side.
class ZEL_EXPORT ZELIJovInternalWall : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovInternalWall)
public:
  virtual HRESULT GetProfile(ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT SetProfile(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }

  // 1 in the middle of the sheet; on a skin 0 with the material along the profile's normal, 2 against it. To set 0 or 2 leaves the
  // material side as it is.
  virtual HRESULT GetSketchPosition(int&) { return E_NOTIMPL; }
  virtual HRESULT SetSketchPosition(int) { return E_NOTIMPL; }

  virtual HRESULT GetListTangentTo(ZELListValZELIMmiMechanicalFeature_var& elements) { return E_NOTIMPL; }     // appends
  virtual HRESULT AddTangentTo(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
  virtual HRESULT RemoveTangentTo(int position, const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }

  virtual HRESULT GetOffsetParm(ZELIPwuParm_var&) { return E_NOTIMPL; }
  virtual HRESULT GetMaterialDir(int&) { return E_NOTIMPL; }
  virtual HRESULT SetMaterialDir(int) { return E_NOTIMPL; }
  virtual HRESULT GetProfileCenterAndNormal(ZELMathPoint&, ZELMathVector&) { return E_NOTIMPL; }
  virtual HRESULT CompareNormalWithSupport(int& sides) { return E_NOTIMPL; }
  virtual HRESULT FindTangentToFace(const ZELIMmiMechanicalFeature_var&) { return E_NOTIMPL; }
};
