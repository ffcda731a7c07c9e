#pragma once
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"
#include "sheet-metal-geometry/FoldMap.h"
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

  // The last body with the same cells, but every skin and wire turned round. A new body, the caller's.
  HRESULT CreateReversedBody(ZELBody_var& reversed) const;

  // Of the last body: faces along an edge, edges at a vertex.
  HRESULT GetAroundCells(ZELIn<ZELCell>, ZELListPtrZELCell&) const;
  HRESULT GetOrientation(ZELIn<ZELCell>, short&) const;
  HRESULT GetCells(int dimension, ZELListPtrZELCell&) const;
  ZELDomain_var GetDomain(ZELIn<ZELCell>) const;

  // Connected faces become shells, edges wires: oriented as in the last body, else as they fit.
  HRESULT CreateBody(const ZELListPtrZELCell&, ZELBody_var& body) const;
  static HRESULT CreateBody(ZELIn<ZELGeoFactory>, const ZELListPtrZELCell&, ZELBody_var& body);
  static HRESULT CreateBody(ZELIn<ZELGeoFactory>, const ZELListPtrZELCell&, const ZELRawCollint& orientations, int, ZELBody_var& body);

private:
  ZELListValZELBody_var bodies;
};

ZEL_EXPORT ZELSHMBaseBody* ZELCreateZELSHMBaseBody(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELBody> = nullptr);

// Looks around the cells of a sheet. A mask of kinds chooses faces; 3 are both skins.
class ZEL_EXPORT ZELSHMBody : public ZELSHMBaseBody
{
public:
  using ZELSHMBaseBody::ZELSHMBaseBody;

  // Faces that the cell bounds or lies on. Where it runs along an edge of the body, those around that edge.
  HRESULT GetFaces(ZELIn<ZELCell>, int mask, ZELListPtrZELCell& faces) const;
  HRESULT GetSkinAndSideFaces(ZELIn<ZELCell>, ZELListPtrZELCell& skins, ZELListPtrZELCell& others) const;

private:
  HRESULT GetFacesAround(ZELIn<ZELCell>, ZELListPtrZELCell& faces) const;
};

ZEL_EXPORT ZELSHMBody* ZELCreateZELSHMBody(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELBody> = nullptr);

struct ZEL_EXPORT ZELSHMMathVector
{
  static int IsSameDirection(const ZELMathVector& a, const ZELMathVector& b);  // -1 when opposite, 0 when not parallel
};

// The same questions, asked of an edge or a vertex.
class ZEL_EXPORT ZELSHMVertex
{
public:
  explicit ZELSHMVertex(ZELIn<ZELCell> first = nullptr) : cell(first) {}
  void Set(ZELIn<ZELCell> other) { cell = other; }

  HRESULT GetFaces(ZELIn<ZELBody> body, int mask, ZELListPtrZELCell& faces) const { return ZELSHMBody(body).GetFaces(cell, mask, faces); }
  HRESULT GetSkinAndSideFaces(ZELIn<ZELBody> body, ZELListPtrZELCell& skins, ZELListPtrZELCell& others) const
  {
    return ZELSHMBody(body).GetSkinAndSideFaces(cell, skins, others);
  }

protected:
  ZELCell* cell;
};

ZEL_EXPORT ZELSHMVertex* ZELCreateZELSHMVertex(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCell> = nullptr);

class ZEL_EXPORT ZELSHMBaseCurve
{
public:
  explicit ZELSHMBaseCurve(const ZELCurve_var& wrapped) : curve(wrapped) {}
  static const char* GetClassName() { return "ZELSHMBaseCurve"; }
  static const char* GetClassNameW() { return GetClassName(); }
  bool IsATypeOf(unsigned code) const { return curve->IsATypeOf(code); }
  ZELGeometry_var GetGeometry(unsigned code) const;        // the line or circle; null when it is of another type

private:
  ZELCurve_var curve;
};

class ZEL_EXPORT ZELSHMBaseEdge : public ZELSHMVertex
{
public:
  using ZELSHMVertex::ZELSHMVertex;

  ZELSHMBaseCurve* GetCurve() const;                       // new, the caller's; null without an edge that has one

  // First 1 for a sharp edge, 0 for a smooth one; then 1 where the matter fills the corner from inside, -1 where it lies around it.
  HRESULT GetConvexity(ZELIn<ZELBody>, short (&convexity)[2]) const;
};

class ZEL_EXPORT ZELSHMEdge : public ZELSHMBaseEdge
{
public:
  using ZELSHMBaseEdge::ZELSHMBaseEdge;
};

ZEL_EXPORT ZELSHMBaseEdge* ZELCreateZELSHMBaseEdge(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCell> = nullptr);
ZEL_EXPORT ZELSHMEdge* ZELCreateZELSHMEdge(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCell> = nullptr);

// What a face lies on.
class ZEL_EXPORT ZELSHMBaseSurface
{
public:
  explicit ZELSHMBaseSurface(const ZELSurface_var& wrapped) : surface(wrapped) {}
  static const char* GetClassName() { return "ZELSHMBaseSurface"; }
  static const char* GetClassNameW() { return GetClassName(); }

  bool IsPlanar() const;                                   // within the resolution, whatever describes it
  bool IsCylindrical() const { return static_cast<bool>(ZELCylinder_var(surface->GetSupport())); }
  bool IsOfRevolution() const;                             // a cylinder or a cone
  bool IsSame(const ZELSHMBaseSurface&) const;             // of one kind and in one place
  ZELSurface_var GetGeometry(unsigned code) const;         // null when it is of another type

private:
  ZELSurface_var surface;
};

class ZEL_EXPORT ZELSHMBaseFace
{
public:
  explicit ZELSHMBaseFace(ZELIn<ZELFace> wrapped = nullptr) : face(wrapped) {}
  void Set(ZELIn<ZELFace> other) { face = other; }

  ZELSHMBaseSurface* GetSurface() const;                   // new, the caller's; null without a face
  HRESULT GetNormal(const ZELMathPoint&, ZELMathVector& normal) const;         // the surface's own, where it is nearest to the point
  HRESULT GetKind(short& kind) const;

protected:
  ZELFace* face;
};

ZEL_EXPORT ZELSHMBaseFace* ZELCreateZELSHMBaseFace(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELFace> = nullptr);

class ZEL_EXPORT ZELSHMFace : public ZELSHMBaseFace
{
public:
  using ZELSHMBaseFace::ZELSHMBaseFace;

  // Gives axis and angle of the face to a cylindrical map that begins at the edge.
  HRESULT PrepareMap(ZELIn<ZELISHMMapTransformation>, ZELIn<ZELCell> entryEdge) const;
};

ZEL_EXPORT ZELSHMFace* ZELCreateZELSHMFace(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELFace> = nullptr);
