#pragma once
#include "document/ZELIBuild.h"
#include "geometry/ZELBody.h"

ZEL_DECLARE(ZELIBRepAccess)
ZEL_DECLARE(ZELIBorderREdge)
ZEL_DECLARE(ZELIFeaturize)
ZEL_DECLARE(ZELIREdge)
ZEL_DECLARE(ZELIRSur)
ZEL_DECLARE(ZELIWireREdge)

// A cell as it is picked in a result: good until the next update. Featurize it to keep it.
class ZEL_EXPORT ZELIBRepAccess : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIBRepAccess)
public:
  virtual HRESULT GetCells(ZELListPtrZELCell&) { return E_NOTIMPL; }
  virtual ZELISpecObject_var GetElement() { return {}; }   // in whose result it lies
  virtual ZELISpecObject_var GetFeature() { return {}; }   // that made it
};

class ZEL_EXPORT ZELIFeaturize : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIFeaturize)
public:
  enum Mode { PermanentBody = 1, SelectingFeatureSupport = 2 };

  // A new reference that finds the cell after every update. It has no father yet; the modes all give the same.
  virtual ZELISpecObject_var Featurize(int mode) { return {}; }
};
inline constexpr int MfPermanentBody = ZELIFeaturize::PermanentBody;
inline constexpr int MfSelectingFeatureSupport = ZELIFeaturize::SelectingFeatureSupport;

// Answered by the access to a face.
class ZEL_EXPORT ZELIRSur : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIRSur)
public:
  virtual HRESULT GetFaces(ZELListPtrZELFace&) { return E_NOTIMPL; }
};

// To an edge of a solid or shell.
class ZEL_EXPORT ZELIREdge : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIREdge)
public:
  // The face on side 1 or 2. An edge on the border of a shell has none on side 2.
  virtual HRESULT GetSupport(int side, ZELIRSur_var&) { return E_NOTIMPL; }
};

// To an edge of one face alone, and to an edge of a wire.
class ZEL_EXPORT ZELIBorderREdge : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIBorderREdge) };
class ZEL_EXPORT ZELIWireREdge : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIWireREdge) };

// Access to a cell of an element; null when the cell does not lie there. The numbers select nothing.
ZEL_EXPORT ZELIBRepAccess_var ZELBRepDecode(ZELIn<ZELCell>, const ZELIGeometricalElement_var&, int decodeType = 0, int selectType = 1);

// The same for the last feature whose result is the body.
ZEL_EXPORT ZELIBRepAccess_var ZELBRepDecodeCellInBody(ZELIn<ZELCell>, ZELIn<ZELBody>);
