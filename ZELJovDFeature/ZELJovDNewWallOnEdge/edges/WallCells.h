#pragma once
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal/ModelTools.h"

// What the walls on edges ask of faces and edges at many places.

inline ZELListPtrZELCell FacesOf(const ZELBody_var& skin) { return skin ? CellsOf(skin, 2) : ZELListPtrZELCell(); }

// A new body with one domain of another.
inline ZELBody_var BodyOf(const ZELBody_var& whole, int domain)
{
  const ZELBody_var body = whole->GetFactory()->CreateBody();
  body->AddDomain(whole->GetDomain(domain));
  return body;
}

// The edge that an element of the part stands for.
inline ZELEdge_var EdgeOf(const ZELISpecObject_var& element)
{
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(element);
  const ZELListPtrZELCell edges = body ? CellsOf(body, 1) : ZELListPtrZELCell();
  return ZELEdge_var(edges.Size() ? edges[1] : nullptr);
}

// Null for a curved face.
inline ZELPlane_var PlaneOf(ZELIn<ZELCell> cell)
{
  const ZELFace_var face(cell.Get());
  const ZELSurface_var surface = face ? face->GetSurface() : nullptr;
  return surface ? ZELPlane_var(surface->GetSupport()) : nullptr;
}

// Into the sheet, whose skin the face belongs to.
inline ZELMathVector NormalOf(const ZELBody_var& skin, ZELIn<ZELCell> face)
{
  ZELMathVector normal;
  ZELSmBody(skin).GetNormalFaceInShell(ZELFace_var(face.Get()), normal);
  return normal;
}
