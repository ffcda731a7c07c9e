#pragma once
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELIMmiMechanicalFeature)
ZEL_DECLARE(ZELISpecObject)
ZEL_DECLARE(ZELIJovInternalFactory)

// Creates sheet-metal features for products that do not know their interfaces; a part's feature container answers it.
//
// The input is the part's sheet-metal parameters, or the part; of a corner, jog, relief or stamp it is the feature on which that
// stands. Without a new feature the status says which step has failed, and the output is null.
class ZEL_EXPORT ZELIJovInternalFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovInternalFactory)
public:
  virtual HRESULT CreateWall(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateExtrusion(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateNewWallOnEdge(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateRolledWall(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateCylindricalBend(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateConicalBend(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateMultiCornerRelief(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateStampType19(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateStampType16(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateStampType22(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateStampType21(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateStampType18(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateStampType25(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateJog(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
  virtual HRESULT CreateClosedCorner(const ZELISpecObject_var& input, ZELIMmiMechanicalFeature_var* created) { return E_NOTIMPL; }
};
