#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"

ZEL_DECLARE(ZELIBRepAccess)
ZEL_DECLARE(ZELIMfBRep)
ZEL_DECLARE(ZELIMfBorderFvertex)
ZEL_DECLARE(ZELIMfFedge)
ZEL_DECLARE(ZELIMfFsur)
ZEL_DECLARE(ZELIMfRedge)
ZEL_DECLARE(ZELIMfRsur)
ZEL_DECLARE(ZELIMfWireRedge)
ZEL_DECLARE(ZELIMmiUseMfBRep)
ZEL_DECLARE(ZELIMove)
ZEL_DECLARE(ZELIRSur)

// A reference to cells of the part, by their names: it finds them again after every update.
//
// It looks in the given element. Without one it looks in the part as the shape feature above it gets it; a reference that stands
// elsewhere, or was picked in a sketch, looks where it was picked.
class ZEL_EXPORT ZELIMfBRep : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMfBRep)
public:
  virtual int IsSolvable(const ZELISpecObject_var& element = {}) { return 0; } // 0 when it is lost, which makes it a sick input
  virtual ZELListPtrZELCell* GetCells(const ZELISpecObject_var& element = {}) { return new ZELListPtrZELCell; }  // the list is the caller's
  virtual ZELBody_var GetBody() { return {}; }             // of the cells

  virtual ZELISpecObject_var GetFeature() { return {}; }   // that made the cell
  virtual ZELISpecObject_var GetSupport() { return {}; }   // in whose result it was picked

  // The faces at an edge, on side 1, 2 or with 0 on both. The list is the caller's; the surfaces live until the next update.
  virtual ZELListPtrZELIRSur* GetSupportSurfaces(const ZELISpecObject_var& element = {}, int side = 0) { return new ZELListPtrZELIRSur; }

  // Whether another reference is a copy of this one, or finds the same cells where this one looks.
  virtual bool IsSame(const ZELISpecObject_var& other) { return false; }

  virtual ZELISpecObject_var Copy() { return {}; }         // a new reference to the same cells, which belongs to nobody yet

  // Lets the reference mean another cell from now on.
  virtual HRESULT ReFeaturize(const ZELIBRepAccess_var&, const ZELISpecObject_var& support, int mode) { return E_NOTIMPL; }

  // An edge starts at this one of its vertices from now on, found where the edge was picked. Null: where its line does when it is next found.
  virtual HRESULT StartAt(ZELIn<ZELCell> vertex) { return E_NOTIMPL; }

  // Lets it look where it was picked, also below a shape feature: what comes between does not change the cell then.
  virtual HRESULT StayInSupport() { return E_NOTIMPL; }
};

// The feature behind an element that a designer picked: of a face or edge the one that made it, else the element itself.
ZEL_EXPORT ZELISpecObject_var ZELMfMakerOf(const ZELISpecObject_var& element);

// Answered by references to faces.
class ZEL_EXPORT ZELIMfRsur : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfRsur) };
class ZEL_EXPORT ZELIMfFsur : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMfFsur)
public:
  virtual int IsSolvable(const ZELISpecObject_var& element = {}) { return 0; }
  virtual ZELISpecObject_var GetFeature() { return {}; }
  virtual HRESULT GetFaces(const ZELISpecObject_var& element, int, ZELListPtrZELFace&) { return E_NOTIMPL; }
};

// By references to edges; the last one only to edges of wires.
class ZEL_EXPORT ZELIMfRedge : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfRedge) };
class ZEL_EXPORT ZELIMfFedge : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfFedge) };
class ZEL_EXPORT ZELIMfWireRedge : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMfWireRedge)
public:
  virtual int IsSolvable(const ZELISpecObject_var& element = {}) { return 0; }
  virtual ZELListPtrZELCell* GetCells(const ZELISpecObject_var& element = {}) { return new ZELListPtrZELCell; }
};

// By references to vertices.
class ZEL_EXPORT ZELIMfBorderFvertex : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfBorderFvertex) };

// By all references.
class ZEL_EXPORT ZELIMmiUseMfBRep : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMmiUseMfBRep) };
class ZEL_EXPORT ZELIMove : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMove)
public:
  // The features that made the cell, the oldest first.
  virtual HRESULT GetRelatedObjects(ZELListValZELISpecObject_var&) { return E_NOTIMPL; }
};

struct ZEL_EXPORT ZELGmoUtilitiesServices
{
  static HRESULT RemoveBRep(const ZELISpecObject_var&);    // deletes a reference and leaves any other object alone
};
