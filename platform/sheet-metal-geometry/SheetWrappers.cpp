/*
 * Wraps bodies, edges, curves, surfaces and faces in small objects that answer questions about
 * sheets. A body wrapper may hold several bodies: GetBody joins them into a new one, while the
 * queries and CreateReversedBody work on the last one appended. The face queries of ZELSHMBody go
 * through GetFacesAround and then sort by the kinds that SheetSkins keeps on the faces. The
 * ZELCreate functions, GetCurve and GetSurface return objects made with new, which the caller has
 * to delete.
 */
#include "sheet-metal-geometry/SheetWrappers.h"
#include "geometry/KernelTools.h"
#include "geometry/TopCreation.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/RevolFace.h"
#include <GeomAdaptor_Surface.hxx>
#include <GeomLib_IsPlanarSurface.hxx>
#include <TopoDS.hxx>
#include <memory>

// Null leaves the wrapper empty, because Append passes over it; queries then fail or give null.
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
  // Even a single body is joined into a new one, so domains added to the result do not reach the
  // bodies held here.
  const ZELBody_var all = bodies[1]->GetFactory()->CreateBody();
  for (const ZELBody_var& body : bodies) all->AddDomainsOf(*body);
  return all;
}

HRESULT ZELSHMBaseBody::CreateReversedBody(ZELBody_var& reversed) const
{
  reversed = nullptr;
  if (bodies.Size() == 0) return E_FAIL;
  const ZELBody_var& body = bodies[bodies.Size()];
  const ZELBody_var turned = body->GetFactory()->CreateBody();
  for (int index = 1; index <= body->GetNumberOfDomains(); ++index) {
    const ZELDomain_var domain = body->GetDomain(index);
    if (ZELLump_var(domain) || domain->GetDimension() == 0) {                  // there is only one way round
      turned->AddDomain(domain);
      continue;
    }
    const ZELDomain_var copy = turned->CreateDomain(domain->GetDimension());
    const int count = domain->GetNumberOfCells();
    for (int position = 1; position <= count; ++position) {
      short orientation = 1;
      // The edges of a wire follow one another, so they are also taken from the end: of three the
      // order is 3, 2, 1, with turned orientations. Faces of a shell have no such order and keep
      // their positions.
      const ZELCell_var cell = domain->GetCell(ZELWire_var(domain) ? count + 1 - position : position, orientation);
      copy->AddCell(cell, -orientation);
    }
    turned->AddDomain(copy);
  }
  reversed = turned;
  return S_OK;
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
  // The first domain stands for the cell when several share it.
  return domains.Size() ? ZELDomain_var(domains[1]) : nullptr;
}

HRESULT ZELSHMBaseBody::CreateBody(const ZELListPtrZELCell& cells, ZELBody_var& body) const
{
  body = nullptr;
  if (bodies.Size() == 0) return E_FAIL;
  ZELRawCollint orientations;
  for (ZELCell* const cell : cells) {
    // The list runs parallel to the cells: orientation n belongs to cell n. It is 1 unless the
    // last body sets another.
    short orientation = 1;
    GetOrientation(cell, orientation);
    orientations.Append(orientation);
  }
  return CreateBody(bodies[1]->GetFactory(), cells, orientations, 0, body);
}

HRESULT ZELSHMBaseBody::CreateBody(ZELIn<ZELGeoFactory> factory, const ZELListPtrZELCell& cells, ZELBody_var& body)
{
  return CreateBody(factory, cells, {}, 0, body);
}

HRESULT ZELSHMBaseBody::CreateBody(ZELIn<ZELGeoFactory> factory, const ZELListPtrZELCell& cells, const ZELRawCollint& orientations, int,
                                   ZELBody_var& body)
{
  body = nullptr;
  if (!factory || cells.Size() == 0) return E_FAIL;
  const ZELBody_var made = factory->CreateBody();
  const std::unique_ptr<ZELTopOperator> domains(ZELCreateTopCreateDomains(made, cells, orientations, ZELTopData()));
  domains->Run();
  // Success is judged by what arrived in the body. An empty one is taken out of the factory rather
  // than left there.
  if (made->GetNumberOfDomains() == 0) {
    factory->Remove(made);
    return E_FAIL;
  }
  body = made;
  return S_OK;
}

int ZELSHMMathVector::IsSameDirection(const ZELMathVector& a, const ZELMathVector& b)
{
  // Parallel covers both senses, and the sign of the product tells them apart: (1, 0, 0) and (-2,
  // 0, 0) have the product -2 and give -1.
  if (!a.IsParallel(b)) return 0;
  return a * b < 0 ? -1 : 1;
}

ZELSHMBaseBody* ZELCreateZELSHMBaseBody(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELBody> body)
{
  return new ZELSHMBaseBody(body);
}

HRESULT ZELSHMBody::GetFaces(ZELIn<ZELCell> cell, int mask, ZELListPtrZELCell& faces) const
{
  // Kinds are bits here: mask 3 takes both skins, and mask 1 leaves out the second, as 1 & 2 is 0.
  // A side is 0, so no mask selects it.
  const auto hasKind = [mask](ZELCell* face) { return (mask & SheetSkins::GetKind(face)) != 0; };
  ZELListPtrZELCell around;
  if (const HRESULT status = GetFacesAround(cell, around); FAILED(status)) return status;
  for (ZELCell* const face : around)
    if (hasKind(face)) faces.Append(face);
  return S_OK;
}

HRESULT ZELSHMBody::GetSkinAndSideFaces(ZELIn<ZELCell> cell, ZELListPtrZELCell& skins, ZELListPtrZELCell& others) const
{
  ZELListPtrZELCell around;
  if (const HRESULT status = GetFacesAround(cell, around); FAILED(status)) return status;
  for (ZELCell* const face : around) (SheetSkins::GetKind(face) == ZELSmSideFace ? others : skins).Append(face);
  return S_OK;
}

// An edge of the body stands for the faces around it. They come last: at a sharp corner a cut inside one sheet may run along the border
// of another.
HRESULT ZELSHMBody::GetFacesAround(ZELIn<ZELCell> cell, ZELListPtrZELCell& faces) const
{
  ZELListPtrZELCell bounded, around;
  if (const HRESULT status = GetAroundCells(cell, bounded); FAILED(status)) return status;
  for (ZELCell* const neighbour : bounded)
    if (neighbour->GetDimension() == 2) around.Append(neighbour);
  for (ZELCell* const neighbour : bounded)
    if (neighbour->GetDimension() < 2) GetAroundCells(neighbour, around);
  // A face beside two of the edges has been found twice.
  around.RemoveDuplicates();
  for (ZELCell* const face : around)
    if (face->GetDimension() == 2) faces.Append(face);
  return S_OK;
}

ZELSHMBody* ZELCreateZELSHMBody(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELBody> body)
{
  return new ZELSHMBody(body);
}

ZELSHMVertex* ZELCreateZELSHMVertex(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCell> cell)
{
  return new ZELSHMVertex(cell);
}

ZELGeometry_var ZELSHMBaseCurve::GetGeometry(unsigned code) const
{
  const ZELCurve_var support = curve->GetSupport();
  return support->IsATypeOf(code) ? support : nullptr;
}

ZELSHMBaseCurve* ZELSHMBaseEdge::GetCurve() const
{
  const ZELEdge_var edge(cell);
  const ZELCurve_var curve = edge ? edge->GetCurve() : nullptr;
  return curve ? new ZELSHMBaseCurve(curve) : nullptr;
}

HRESULT ZELSHMBaseEdge::GetConvexity(ZELIn<ZELBody> body, short (&convexity)[2]) const
{
  ZELListPtrZELCell faces;
  // Convexity compares two sides, so a border edge with one face fails, as does an edge where
  // three meet.
  if (!cell || !body || FAILED(cell->GetBoundedCells(body, faces)) || faces.Size() != 2) return E_FAIL;
  const TopoDS_Edge edge = TopoDS::Edge(cell->GetShape());
  // The middle speaks for the whole edge, even if the angle changes along it.
  const ZELMathPoint middle = MiddleOf(edge);
  const TopoDS_Face face1 = TopoDS::Face(ShapeIn(body, faces[1])), face2 = TopoDS::Face(ShapeIn(body, faces[2]));
  const ZELMathVector normal1 = NormalAt(face1, middle), normal2 = NormalAt(face2, middle);
  // Smooth means parallel normals of the same sense; opposite ones, as where a face folds back on
  // another, count as sharp.
  const bool sharp = !normal1.IsParallel(normal2) || normal1 * normal2 < 0;
  convexity[0] = sharp ? 1 : 0;
  // Normals point into the matter. At the edge of a box the way into one face runs along the
  // other's normal, product 1, giving 1; in an inner corner it runs against it, product -1, giving
  // -1. A smooth edge gives 0.
  convexity[1] = !sharp ? 0 : DirectionInto(face1, edge, middle) * normal2 > 0 ? 1 : -1;
  return S_OK;
}

ZELSHMBaseEdge* ZELCreateZELSHMBaseEdge(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCell> cell)
{
  return new ZELSHMBaseEdge(cell);
}

ZELSHMEdge* ZELCreateZELSHMEdge(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELCell> cell)
{
  return new ZELSHMEdge(cell);
}

bool ZELSHMBaseSurface::IsPlanar() const
{
  // Goes by shape and not by type: a spline surface that is flat within the resolution passes.
  return GeomLib_IsPlanarSurface(surface->GetSurface(), surface->GetFactory()->GetResolution()).IsPlanar();
}

bool ZELSHMBaseSurface::IsOfRevolution() const
{
  const GeomAdaptor_Surface geometry(surface->GetSurface());
  // Spheres, tori and general surfaces of revolution do not pass.
  return geometry.GetType() == GeomAbs_Cylinder || geometry.GetType() == GeomAbs_Cone;
}

bool ZELSHMBaseSurface::IsSame(const ZELSHMBaseSurface& other) const
{
  ZELIdenticalSurSur test(surface, other.surface);
  test.Run();
  return test.IsIdentical();
}

ZELSurface_var ZELSHMBaseSurface::GetGeometry(unsigned code) const
{
  const ZELSurface_var support = surface->GetSupport();
  return support->IsATypeOf(code) ? support : nullptr;
}

ZELSHMBaseSurface* ZELSHMBaseFace::GetSurface() const
{
  return face ? new ZELSHMBaseSurface(face->GetSurface()) : nullptr;
}

HRESULT ZELSHMBaseFace::GetNormal(const ZELMathPoint& point, ZELMathVector& normal) const
{
  // The point may lie off the surface. The normal is the face's own, without the orientation in a
  // body; NormalInBody in SheetTools.cpp adds that.
  ZELSurParam place;
  if (!face || FAILED(face->GetSurface()->ProjectParam(point, place))) return E_FAIL;
  return face->EvalNormal(place, normal);
}

HRESULT ZELSHMBaseFace::GetKind(short& kind) const
{
  if (!face) return E_FAIL;
  kind = SheetSkins::GetKind(face);
  return S_OK;
}

ZELSHMBaseFace* ZELCreateZELSHMBaseFace(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELFace> face)
{
  return new ZELSHMBaseFace(face);
}

HRESULT ZELSHMFace::PrepareMap(ZELIn<ZELISHMMapTransformation> map, ZELIn<ZELCell> entryEdge) const
{
  const ZELIMapCylindric_var unrolling(map.Get());
  const ZELSmRevolFace bend(face);
  ZELMathAxis axis;
  // The tests run first, so a map is left untouched unless the bend is a cylinder and has an axis
  // for this entry edge.
  if (!unrolling || !bend.IsCylindrical() || FAILED(bend.GetMappingAxis(entryEdge, axis))) return E_FAIL;
  unrolling->SetAxis(axis);
  return unrolling->SetAngle(bend.GetAngle());
}

ZELSHMFace* ZELCreateZELSHMFace(ZELIn<ZELSoftwareConfiguration>, ZELIn<ZELFace> face)
{
  return new ZELSHMFace(face);
}
