#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"
#include <variant>

ZEL_DECLARE(IEnumVARIANT)
ZEL_DECLARE(MORVABody)
ZEL_DECLARE(MORVAConstRadEdgeFillet)
ZEL_DECLARE(MORVAShape)
ZEL_DECLARE(MORVAShapes)
ZEL_DECLARE(MORVAVarRadEdgeFillet)

// What a script gives to choose an element: its position or its name. Scripts also write whole numbers as 2.0.
using ZELAutomationVariant = std::variant<int, double, ZELUnicodeString>;

// A feature as scripts see it.
class ZEL_EXPORT MORVAShape : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(MORVAShape)
public:
  virtual HRESULT get_Name(ZELUnicodeString&) { return E_NOTIMPL; }
};

// Scripts can ask for these; nothing answers them.
class ZEL_EXPORT MORVABody : public virtual ZELBaseUnknown { ZEL_INTERFACE(MORVABody) };
class ZEL_EXPORT MORVAConstRadEdgeFillet : public virtual MORVAShape { ZEL_INTERFACE(MORVAConstRadEdgeFillet) };
class ZEL_EXPORT MORVAVarRadEdgeFillet : public virtual MORVAShape { ZEL_INTERFACE(MORVAVarRadEdgeFillet) };

// The shapes that a feature has generated, in its order.
class ZEL_EXPORT MORVAShapes : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(MORVAShapes)
public:
  virtual HRESULT get_Application(ZELBaseUnknown_var&) { return E_NOTIMPL; }
  virtual HRESULT get_Parent(ZELBaseUnknown_var&) { return E_NOTIMPL; }
  virtual HRESULT GetItem(const ZELUnicodeString& name, MORVAShape_var&) { return E_NOTIMPL; }
  virtual HRESULT get_Name(ZELUnicodeString&) { return E_NOTIMPL; }            // of the collection
  virtual HRESULT get_Count(int&) { return E_NOTIMPL; }
  virtual HRESULT get__NewEnum(IEnumVARIANT_var&) { return E_NOTIMPL; }
  virtual HRESULT Item(const ZELAutomationVariant& index, MORVAShape_var&) { return E_NOTIMPL; }
  virtual HRESULT ReservedOperation(int, int) { return S_OK; }
};
