#pragma once
#include "geometry/PointerTable.h"
#include "geometry/ZELBody.h"
#include "object-modeler/ZELIContainer.h"
#include <iosfwd>
#include <unordered_map>

class ZELSmartBodyDuplicator;

// Holds the bodies of a part and everything that they are made of.
//
// Each object of the geometric kernel (an edge, a surface) has exactly one object here. No shape carries a location: it would put
// one edge in two places.
class ZEL_EXPORT ZELGeoFactory : public virtual ZELIContainer
{
  ZEL_INTERFACE(ZELGeoFactory)
public:
  ZELGeoFactory() = default;
  ZELGeoFactory(const ZELGeoFactory&) = delete;
  ~ZELGeoFactory() override;

  HRESULT ListMembers(const char* interfaceName, ZELListValZELBaseUnknown_var& members) override;
  HRESULT GetBodies(ZELListPtrZELBody&) const;             // the newest first

  double GetResolution(int kind = 0) const;                // 0: length, 1: angle
  const ZELTolerance& GetToleranceObject() const { return ZELGetDefaultTolerance(); }

  ZELBody_var CreateBody(int = 1, const char* name = "Unknown", int = 0, int = 0);
  ZELPlane_var CreatePlane(const ZELMathPlane&);
  ZELPoint_var CreateCartesianPoint(const ZELMathPoint&);
  ZELLine_var CreateLine(const ZELMathPoint& start, const ZELMathPoint& end);
  ZELSmartBodyDuplicator* CreateDuplicator(ZELIn<ZELBody> source, const ZELTopData&);  // copies into a new body; the caller's

  // Takes a body out. Its cells can be read until the next purge.
  void Remove(ZELIn<ZELGeometry>, int mode = 1);

  // Deletes what nothing needs any more. Journals and lists keep plain pointers: purge when none of them is in use.
  void Purge();

  // Between two features: lets the domains rest that are no longer used.
  void LetDomainsRest();

  ZELGeometry_var GetObjectFromTag(unsigned long tag) const;                   // null for an unknown or deleted object

  void Save(std::ostream&) const;
  static ZELGeoFactory_var Load(std::istream&);            // throws an error that says what is wrong with the data

  // For operators: the objects of the kernel's shapes and geometry, made where they are new.
  ZELBody_var CreateBody(const TopoDS_Shape&);
  ZELDomain_var GetDomain(const TopoDS_Shape&);
  ZELCell_var GetCell(const TopoDS_Shape&);
  ZELSurface_var GetSurface(const Handle(Geom_Surface)&);
  ZELCurve_var GetCurve(const Handle(Geom_Curve)&);

private:
  class File;
  friend class ZELBody;
  friend class ZELDomain;
  friend class ZELGeometry;

  template <class T, class... Arguments> T* Make(const Arguments&...);
  using ObjectTable = PointerTable<ZELGeometry*>;          // by the kernel's object
  template <class T> static T* Find(const ObjectTable&, const void* kernelObject);
  static void Forget(ObjectTable&, const ZELGeometry&);
  ZELCell* FindCell(const TopoDS_Shape&);
  void Register(ZELDomain&, const void* kernelObject);
  void AwaitPurge(ZELGeometry&);
  void Delete(ZELGeometry&);

  std::unordered_map<unsigned long, ZELGeometry*> objects; // by tag
  ObjectTable parts, domains;                              // apart, because a solid is a volume and a domain
  std::vector<ZELKept<ZELBody>> bodies;
  std::vector<ZELGeometry*> awaitingPurge;
  std::vector<ZELDomain*> changedDomains;                  // since the last purge
  std::vector<unsigned long> usedDomains;                  // tags: some are deleted since
  unsigned long lastTag = 0;
};

// The object's first reference is the factory's.
template <class T, class... Arguments> T* ZELGeoFactory::Make(const Arguments&... arguments)
{
  T* const object = new T(*this, arguments...);
  object->tag = ++lastTag;
  objects.emplace(object->tag, object);
  if (object->kernelObject && !parts.Find(object->kernelObject)) parts[object->kernelObject] = object;
  AwaitPurge(*object);
  return object;
}

// A curve needs no wrapper to be simulated.
struct ZELGeoFactoryProtected
{
  static ZELCurve_var CreateSimCurve(ZELIn<ZELCurve> curve) { return ZELCurve_var(curve.Get()); }
};
