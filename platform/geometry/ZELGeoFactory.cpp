/*
 * Makes the objects that stand for the kernel's shapes and geometry, finds the existing one when
 * the same kernel object comes again, and deletes what is no longer needed. The lookups go through
 * a table first and call Make for something new. Make puts its object into the purge queue at
 * once; there it survives if something keeps it or a handle holds it. Objects that lose their last
 * keeper come back to the same queue, which Purge works off.
 */
#include "geometry/ZELGeoFactory.h"
#include "object-modeler/ZELError.h"
#include <BRep_Builder.hxx>
#include <Geom_CartesianPoint.hxx>
#include <Geom_Circle.hxx>
#include <Geom_CylindricalSurface.hxx>
#include <Geom_Line.hxx>
#include <Geom_Plane.hxx>
#include <TopoDS_Iterator.hxx>

namespace {

// The same cells in a shape of its own.
TopoDS_Shape Renew(const TopoDS_Shape& shape)
{
  TopoDS_Shape copy = shape.EmptyCopied();
  // The iterator applies the shape's orientation to the parts and Add takes it off again, so they
  // keep their sense in a reversed shape too.
  for (TopoDS_Iterator part(shape); part.More(); part.Next()) BRep_Builder().Add(copy, part.Value());
  copy.Closed(shape.Closed());
  return copy;
}

}

ZELGeoFactory::~ZELGeoFactory()
{
  // Two passes: a released object gives up what it kept, and GiveUp would put that into the queue
  // of a dying factory if the pointer were still set. Objects with handles outside live on without
  // a factory.
  for (const auto& [tag, object] : objects) object->factory = nullptr;
  for (const auto& [tag, object] : objects) object->Release();
}

template <class T> T* ZELGeoFactory::Find(const ObjectTable& table, const void* kernelObject)
{
  ZELGeometry* const* const found = table.Find(kernelObject);
  // The cast is unchecked, so the caller must ask for a type that fits the table.
  return found ? static_cast<T*>(*found) : nullptr;
}

HRESULT ZELGeoFactory::ListMembers(const char* interfaceName, ZELListValZELBaseUnknown_var& members)
{
  std::vector<ZELGeometry*> found;
  for (const auto& [tag, object] : objects) {
    if (object->IsAKindOf(interfaceName)) found.push_back(object);
  }
  // The hash table has no order of its own; by tag, the result does not depend on it.
  std::ranges::sort(found, {}, &ZELGeometry::GetPersistentTag);
  for (ZELGeometry* const object : found) members.Append(ZELBaseUnknown_var(object));
  return S_OK;
}

HRESULT ZELGeoFactory::GetBodies(ZELListPtrZELBody& list) const
{
  for (auto body = bodies.rbegin(); body != bodies.rend(); ++body) list.Append(body->Get());
  return S_OK;
}

double ZELGeoFactory::GetResolution(int kind) const
{
  return kind == 1 ? GetToleranceObject().GetAngle() : GetToleranceObject().GetLength();
}

ZELBody_var ZELGeoFactory::CreateBody(int, const char*, int, int)
{
  return ZELBody_var(bodies.emplace_back(Make<ZELBody>()).Get());
}

ZELBody_var ZELGeoFactory::CreateBody(const TopoDS_Shape& shape)
{
  const ZELBody_var body(Make<ZELBody>());
  body->SetShape(shape);
  bodies.emplace_back(body.Get());                         // only when all went well
  return body;
}

ZELPlane_var ZELGeoFactory::CreatePlane(const ZELMathPlane& plane)
{
  return GetSurface(new Geom_Plane(gp_Ax3(plane)));
}

ZELPoint_var ZELGeoFactory::CreateCartesianPoint(const ZELMathPoint& point)
{
  return ZELPoint_var(Make<ZELPoint>(new Geom_CartesianPoint(point)));
}

ZELLine_var ZELGeoFactory::CreateLine(const ZELMathPoint& start, const ZELMathPoint& end)
{
  const ZELLine_var line = GetCurve(new Geom_Line(start, ZELMathDirection(end - start)));
  // The direction has unit length, so the parameter is the distance from the start: (0, 0, 0) to
  // (3, 4, 0) gives the limits 0 and 5.
  line->SetLimits({0, start.DistanceTo(end)});
  return line;
}

void ZELGeoFactory::Remove(ZELIn<ZELGeometry> object, int)
{
  // Nothing is deleted here. The list gives up its hold, and a body without another keeper goes
  // into the purge queue.
  std::erase_if(bodies, [&](const auto& body) { return body.Get() == object.Get(); });
}

void ZELGeoFactory::Purge()
{
  for (const ZELDomain* const domain : std::exchange(changedDomains, {})) domain->GetShape();  // it does not keep all of its cells yet

  std::vector<ZELGeometry*> heldFromOutside;
  // Delete can add to the queue while the loop runs: a deleted body gives up its domains, and
  // those without another keeper are handled in the same purge. An object that has keepers just
  // leaves the queue, since GiveUp brings it back when the last one goes.
  while (!awaitingPurge.empty()) {
    ZELGeometry& object = *awaitingPurge.back();
    awaitingPurge.pop_back();
    if (object.keepers == 0 && object.GetReferenceCount() > 1) {
      // One reference is the factory's, so a second one without a keeper is a handle. The flag
      // stays set because the object goes back into the queue for the next purge.
      heldFromOutside.push_back(&object);
      continue;
    }
    object.awaitsPurge = false;
    if (object.keepers == 0) Delete(object);               // what it kept may follow
  }
  awaitingPurge = std::move(heldFromOutside);
}

void ZELGeoFactory::LetDomainsRest()
{
  // The list has tags and not pointers, so that a domain deleted meanwhile is simply not found and
  // drops out.
  std::erase_if(usedDomains, [&](unsigned long tag) {
    const auto domain = objects.find(tag);
    return domain == objects.end() || static_cast<ZELDomain*>(domain->second)->MayRest();
  });
}

void ZELGeoFactory::AwaitPurge(ZELGeometry& object)
{
  if (!std::exchange(object.awaitsPurge, true)) awaitingPurge.push_back(&object);
}

void ZELGeoFactory::Delete(ZELGeometry& object)
{
  // The tables come first: they need the tag and the kernel object, and Release may destroy the
  // object.
  objects.erase(object.tag);
  Forget(parts, object);
  Forget(domains, object);
  object.Release();
}

void ZELGeoFactory::Forget(ObjectTable& table, const ZELGeometry& object)
{
  // Two objects can stand for one kernel object, and the table knows one of them. Deleting the
  // other must not remove that entry.
  if (Find<ZELGeometry>(table, object.kernelObject) == &object) table.Remove(object.kernelObject);
}

void ZELGeoFactory::Register(ZELDomain& domain, const void* kernelObject)
{
  // Before the pointer changes, because Forget finds the old entry by it.
  Forget(domains, domain);
  domain.kernelObject = kernelObject;
  if (kernelObject) domains[kernelObject] = &domain;
}

ZELGeometry_var ZELGeoFactory::GetObjectFromTag(unsigned long tag) const
{
  const auto object = objects.find(tag);
  return object == objects.end() ? nullptr : ZELGeometry_var(object->second);
}

ZELCell* ZELGeoFactory::FindCell(const TopoDS_Shape& shape)
{
  if (!shape.Location().IsIdentity()) ZELFatalErrorSimple("a shape carries a location");
  // The key is the TShape, which has no orientation: an edge and its reverse lead to the same
  // cell, which is made from the forward shape.
  if (ZELCell* const cell = Find<ZELCell>(parts, shape.TShape().get())) return cell;

  const TopoDS_Shape own = shape.Oriented(TopAbs_FORWARD);
  switch (shape.ShapeType()) {
    case TopAbs_VERTEX: return Make<ZELVertex>(own);
    case TopAbs_EDGE: return Make<ZELEdge>(own);
    case TopAbs_FACE: return Make<ZELFace>(own);
    case TopAbs_SOLID: return Make<ZELVolume>(own);
    default: return nullptr;
  }
}

ZELCell_var ZELGeoFactory::GetCell(const TopoDS_Shape& shape)
{
  return shape.IsNull() ? nullptr : ZELCell_var(FindCell(shape));
}

ZELDomain_var ZELGeoFactory::GetDomain(const TopoDS_Shape& shape)
{
  if (shape.IsNull()) return nullptr;
  const ZELDomain* const known = Find<ZELDomain>(domains, shape.TShape().get());
  // IsEqual compares the orientation too, as a domain, unlike a cell, has a direction.
  if (known && known->GetShape().IsEqual(shape)) return ZELDomain_var(known);

  ZELDomain* domain = nullptr;
  switch (shape.ShapeType()) {
    case TopAbs_VERTEX: domain = Make<ZELVertexInVolume>(); break;
    case TopAbs_WIRE: domain = Make<ZELWire>(); break;
    case TopAbs_SHELL: domain = Make<ZELShell>(); break;
    case TopAbs_SOLID: domain = Make<ZELLump>(); break;
    default: return nullptr;
  }
  // The copy has a TShape of its own, so the second domain does not compete with the known one for
  // its place in the table.
  domain->Take(known ? Renew(shape) : shape);              // known, but the other way round
  return ZELDomain_var(domain);
}

ZELSurface_var ZELGeoFactory::GetSurface(const Handle(Geom_Surface)& surface)
{
  if (surface.IsNull()) return nullptr;
  if (ZELSurface* const known = Find<ZELSurface>(parts, surface.get())) return ZELSurface_var(known);
  // The special classes are tried first; ZELSurface takes whatever is left.
  if (surface->IsKind(STANDARD_TYPE(Geom_Plane))) return ZELSurface_var(Make<ZELPlane>(surface));
  if (surface->IsKind(STANDARD_TYPE(Geom_CylindricalSurface))) return ZELSurface_var(Make<ZELCylinder>(surface));
  return ZELSurface_var(Make<ZELSurface>(surface));
}

ZELCurve_var ZELGeoFactory::GetCurve(const Handle(Geom_Curve)& curve)
{
  if (curve.IsNull()) return nullptr;
  if (ZELCurve* const known = Find<ZELCurve>(parts, curve.get())) return ZELCurve_var(known);
  if (curve->IsKind(STANDARD_TYPE(Geom_Line))) return ZELCurve_var(Make<ZELLine>(curve));
  if (curve->IsKind(STANDARD_TYPE(Geom_Circle))) return ZELCurve_var(Make<ZELPCircle>(curve));
  return ZELCurve_var(Make<ZELCurve>(curve));
}
