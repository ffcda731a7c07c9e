#include "sheet-metal-geometry/SheetWrappers.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include <GeomLib_IsPlanarSurface.hxx>
#include <memory>

void ZELSHMBaseBody::SetBody(ZELIn<ZELBody> body)
{
  bodies.RemoveAll();
  Append(body);
}

void ZELSHMBaseBody::Append(ZELIn<ZELBody> body)
{
  if (body) bodies.Append(ZELBody_var(body.Get()));
}

ZELBody_var ZELSHMBaseBody::GetBody() const
{
  if (bodies.Size() == 0) return nullptr;
  const ZELBody_var all = bodies[1]->GetFactory()->CreateBody();
  for (const ZELBody_var& body : bodies)
    for (int position = 1; position <= body->GetNumberOfDomains(); ++position) all->AddDomain(body->GetDomain(position));
  return all;
}

HRESULT ZELSHMBaseBody::GetAroundCells(ZELIn<ZELCell> cell, ZELListPtrZELCell& cells) const
{
  return cell && bodies.Size() ? cell->GetBoundedCells(bodies[bodies.Size()], cells) : E_FAIL;
}

HRESULT ZELSHMBaseBody::GetOrientation(ZELIn<ZELCell> cell, short& orientation) const
{
  return bodies.Size() ? bodies[bodies.Size()]->GetOrientation(cell, orientation) : E_FAIL;
}

HRESULT ZELSHMBaseBody::GetCells(int dimension, ZELListPtrZELCell& cells) const
{
  return bodies.Size() ? bodies[bodies.Size()]->GetAllCells(cells, dimension) : E_FAIL;
}

ZELDomain_var ZELSHMBaseBody::GetDomain(ZELIn<ZELCell> cell) const
{
  ZELListPtrZELDomain domains;
  if (bodies.Size()) bodies[bodies.Size()]->GetDomainsOf(cell, domains);
  return domains.Size() ? ZELDomain_var(domains[1]) : nullptr;
}

HRESULT ZELSHMBaseBody::CreateBody(ZELIn<ZELGeoFactory> factory, const ZELListPtrZELCell& cells, ZELBody_var& body)
{
  body = nullptr;
  if (!factory || cells.Size() == 0) return E_FAIL;
  const ZELBody_var made = factory->CreateBody();
  const std::unique_ptr<ZELTopOperator> domains(ZELCreateTopCreateDomains(made, cells, {}, ZELTopData()));
  domains->Run();
  if (made->GetNumberOfDomains() == 0) {
    factory->Remove(made);
    return E_FAIL;
  }
  body = made;
  return S_OK;
}

ZELSHMBaseBody* ZELCreateZELSHMBaseBody(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELBody> body)
{
  return new ZELSHMBaseBody(body);
}

bool ZELSHMBaseSurface::IsPlanar() const
{
  return GeomLib_IsPlanarSurface(surface->GetSurface(), surface->GetFactory()->GetResolution()).IsPlanar();
}

ZELSHMBaseSurface* ZELSHMBaseFace::GetSurface() const
{
  return face ? new ZELSHMBaseSurface(face->GetSurface()) : nullptr;
}

ZELSHMBaseFace* ZELCreateZELSHMBaseFace(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELFace> face)
{
  return new ZELSHMBaseFace(face);
}

HRESULT ZELSHMEdge::GetFaces(ZELIn<ZELBody> body, int mask, ZELListPtrZELCell& faces) const
{
  if (!cell || !body) return E_FAIL;
  ZELListPtrZELCell around, found;
  cell->GetBoundedCells(body, around);
  for (ZELCell* const neighbour : around) {
    if (neighbour->GetDimension() == 2) found.Append(neighbour);
    else neighbour->GetBoundedCells(body, found);          // an edge of the body stands for the faces around it
  }
  found.RemoveDuplicates();
  for (ZELCell* const face : found)
    if (face->GetDimension() == 2 && (mask & SheetSkins::GetKind(face)) != 0) faces.Append(face);
  return S_OK;
}

HRESULT ZELSHMEdge::GetSkinAndSideFaces(ZELIn<ZELBody> body, ZELListPtrZELCell& skins, ZELListPtrZELCell& others) const
{
  if (const HRESULT status = GetFaces(body, ZELSmFirstSkin | ZELSmSecondSkin, skins); FAILED(status)) return status;
  ZELListPtrZELCell around;
  cell->GetBoundedCells(body, around);
  for (ZELCell* const neighbour : around) {
    ZELListPtrZELCell faces;
    if (neighbour->GetDimension() == 2) faces.Append(neighbour);
    else neighbour->GetBoundedCells(body, faces);
    for (ZELCell* const face : faces)
      if (face->GetDimension() == 2 && SheetSkins::GetKind(face) == ZELSmSideFace && !others.Locate(face)) others.Append(face);
  }
  return S_OK;
}

ZELSHMEdge* ZELCreateZELSHMEdge(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCell> cell)
{
  return new ZELSHMEdge(cell);
}
