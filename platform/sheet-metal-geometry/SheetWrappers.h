#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"
#include "sheet-metal-geometry/SheetSkins.h"

// Small tools on one geometric object. Each is made by a creation function and deleted by the caller; `Set` points it at another
// object.

// Puts domains of several bodies, and single cells, into one new body. Nothing is fused or copied.
class ZEL_EXPORT ZELSHMBaseBody
{
public:
  explicit ZELSHMBaseBody(ZELIn<ZELBody> first = nullptr) { Append(first); }

  void SetBody(ZELIn<ZELBody>);                            // instead of all others
  void Append(ZELIn<ZELBody>);
  ZELBody_var GetBody() const;                             // a new body; null when there is nothing to put into it

  // Of the last body: faces along an edge, edges at a vertex.
  HRESULT GetAroundCells(ZELIn<ZELCell>, ZELListPtrZELCell&) const;
  HRESULT GetOrientation(ZELIn<ZELCell>, short&) const;
  HRESULT GetCells(int dimension, ZELListPtrZELCell&) const;
  ZELDomain_var GetDomain(ZELIn<ZELCell>) const;

  // Connected faces become shells, edges wires, as they fit.
  static HRESULT CreateBody(ZELIn<ZELGeoFactory>, const ZELListPtrZELCell&, ZELBody_var& body);

private:
  ZELListValZELBody_var bodies;
};

ZEL_EXPORT ZELSHMBaseBody* ZELCreateZELSHMBaseBody(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELBody> = nullptr);

// What a face lies on.
class ZEL_EXPORT ZELSHMBaseSurface
{
public:
  explicit ZELSHMBaseSurface(const ZELSurface_var& wrapped) : surface(wrapped) {}
  static const char* GetClassName() { return "ZELSHMBaseSurface"; }
  bool IsPlanar() const;                                   // within the resolution, whatever describes it
  bool IsCylindrical() const { return static_cast<bool>(ZELCylinder_var(surface->GetSupport())); }

private:
  ZELSurface_var surface;
};

class ZEL_EXPORT ZELSHMBaseFace
{
public:
  explicit ZELSHMBaseFace(ZELIn<ZELFace> wrapped = nullptr) : face(wrapped) {}
  void Set(ZELIn<ZELFace> other) { face = other; }
  ZELSHMBaseSurface* GetSurface() const;                   // new, the caller's; null without a face

protected:
  ZELFace* face;
};

ZEL_EXPORT ZELSHMBaseFace* ZELCreateZELSHMBaseFace(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELFace> = nullptr);

// The faces of a sheet around an edge or a vertex. A mask of kinds chooses them; 3 are both skins.
class ZEL_EXPORT ZELSHMEdge
{
public:
  explicit ZELSHMEdge(ZELIn<ZELCell> first = nullptr) : cell(first) {}
  void Set(ZELIn<ZELCell> other) { cell = other; }

  // Those that the edge bounds or lies on. Where it runs along an edge of the body, the faces around that.
  HRESULT GetFaces(ZELIn<ZELBody>, int mask, ZELListPtrZELCell&) const;
  HRESULT GetSkinAndSideFaces(ZELIn<ZELBody>, ZELListPtrZELCell& skins, ZELListPtrZELCell& others) const;

private:
  ZELCell* cell;
};

ZEL_EXPORT ZELSHMEdge* ZELCreateZELSHMEdge(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCell> = nullptr);
