#pragma once
#include "sheet-metal-geometry/SheetOperator.h"

// What the folded and the flat wall shape have in common: a face is laid on the skin that it touches.
//
// The support is searched along the given edges of the shape, or, when there are none, along all of them and only on the given
// faces.
class ZEL_EXPORT ZELJovWallShapeOperator : public ZELSHMVirtualTopOperator
{
public:
  ZELJovWallShapeOperator(ZELIn<ZELGeoFactory>, const ZELTopData&);

  // Other than 0: the shape gets the very surface of its support, so that both can become one face.
  void GetSimplifyMode(short& mode) const { mode = simplifyMode; }
  void SetSimplifyMode(const short& mode) { simplifyMode = mode; }

  // Of the last run: the edges that lie on the support, each with its side.
  void GetLyingOnEdges(ZELListPtrZELCell& edges, ZELRawCollint& sides) const { edges = lyingOnEdges, sides = lyingOnSides; }

  void DumpOutput(ZELHVTOutput&) override;

  short recordedVersion = 1;                               // of the derived operator's input

protected:
  // The surfaces of the shape's face and of the one face that it lies on, when they are two objects in the same place.
  HRESULT GetSurfaces(const ZELBody_var& shape, const ZELBody_var& support, const ZELListPtrZELCell& edges,
                      const ZELListPtrZELFace& faces, ZELSurface_var& ofShape, ZELSurface_var& ofSupport) const;

  // The shape on the surface of its support.
  HRESULT ChangeSurface(const ZELTopData&, const ZELBody_var& shape, const ZELBody_var& support, const ZELListPtrZELCell& edges,
                        const ZELListPtrZELFace& faces, ZELBody_var& result) const;

  // The shape with its edges cut where they leave the support; those that lie on it, each with the side on which the shape is.
  HRESULT PutLyingOn(const ZELTopData&, const ZELBody_var& shape, const ZELBody_var& support, const ZELListPtrZELCell& edges,
                     const ZELListPtrZELFace& faces, ZELBody_var& result, ZELListPtrZELCell& lyingOnEdges, ZELRawCollint& sides) const;

  int Fail(HRESULT);                                       // the run's answer, with the reason as the operator's error

  ZELListPtrZELCell lyingOnEdges;
  ZELRawCollint lyingOnSides;
  short simplifyMode = 0;
};
