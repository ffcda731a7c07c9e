#pragma once
#include "geometry/ZELHVTOutput.h"
#include "object-modeler/ZELList.h"
#include <memory>
#include <vector>

class ZELHVTAttribute;
class ZELHVTAttrId;
class ZELMathStream;
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELGeometry)
ZEL_DECLARE(ZELHVTJournalList)

// What the registration of an attribute's identifier recorded.
struct ZELHVTAttributeDef
{
  using Creator = ZELHVTAttribute* (*)();

  std::string className;
  std::string identifier;
  const ZELHVTAttrId* parent;
  Creator creator;
  int level;
};

// Identifies a kind of attribute. It is a static object of the attribute's class, registered when its library is loaded.
class ZEL_EXPORT ZELHVTAttrId
{
public:
  constexpr ZELHVTAttrId() = default;

  // The creator gives a new attribute, which the caller owns. The definition is an output and may be left out.
  HRESULT SecureInit(const char* className, const char* identifier, const ZELHVTAttrId& parent, int, ZELHVTAttributeDef::Creator,
                     int level = 0, const ZELHVTAttributeDef** definition = nullptr);

  const ZELHVTAttributeDef* GetDefinition() const { return definition; }       // null until registered
  const char* GetIdentifier() const { return definition ? definition->identifier.c_str() : ""; }

  static const ZELHVTAttributeDef* Find(const std::string& identifier);

private:
  const ZELHVTAttributeDef* definition = nullptr;
};

// Data that travels with a geometric object. The object owns it.
class ZEL_EXPORT ZELHVTAttribute
{
public:
  ZELHVTAttribute() = default;
  virtual ~ZELHVTAttribute() = default;

  virtual const ZELHVTAttrId* GetHVTAttrId() const = 0;
  virtual const ZELHVTAttributeDef* GetAttributeDef() const { return GetHVTAttrId()->GetDefinition(); }
  virtual void Dump(ZELHVTOutput&) const;

  // The same data for another object, the caller's.
  virtual ZELHVTAttribute* Copy(ZELIn<ZELGeoFactory>) const = 0;

  // A new attribute, the caller's until it is put on an object; null when the identifier is not registered.
  static ZELHVTAttribute* CreateAttribute(ZELIn<const ZELHVTAttrId>);

  // Copies the attributes of this kind to every image that the journal gives for their objects.
  static void Follow(ZELIn<const ZELHVTAttrId>, ZELIn<ZELHVTJournalList>);
};

// An attribute that is saved with its object.
class ZEL_EXPORT ZELHVTStreamAttribute : public ZELHVTAttribute
{
public:
  static ZELHVTAttrId _UAID;
  static short ZELHVTAttrIdSecureInit();                   // 1

  ZELHVTStreamAttribute() = default;
  ZELHVTStreamAttribute(const ZELHVTStreamAttribute&);
  ZELHVTStreamAttribute& operator=(const ZELHVTStreamAttribute&);
  ~ZELHVTStreamAttribute() override;

  const ZELHVTAttrId* GetHVTAttrId() const override { return &_UAID; }
  ZELHVTAttribute* Copy(ZELIn<ZELGeoFactory>) const override;

  // An override calls the base first; it streams the links.
  virtual void Stream(ZELMathStream&) const;
  virtual void UnStream(ZELMathStream&);

  // Keeps the object from being purged as long as the attribute lives. A link to the attribute's own object is left out.
  void AddLink(ZELIn<ZELGeometry>);

private:
  friend class ZELGeometry;
  void ForgetLink(ZELGeometry*);

  std::vector<ZELGeometry*> links;
};

// Registered on the late type that bears an attribute's identifier: names what its library implements.
ZEL_DECLARE(ZELIHVTDomainBinder)
class ZEL_EXPORT ZELIHVTDomainBinder : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIHVTDomainBinder)
public:
  virtual const char* GetDomainName() { return ""; }
};

// An object of a geometric factory. It lives as long as a body, a cell, a link or a handle needs it; what nothing needs is
// deleted when the factory is purged.
class ZEL_EXPORT ZELGeometry : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELGeometry)
public:
  ZELGeoFactory_var GetFactory() const;                    // null when the factory is gone

  unsigned long GetPersistentTag() const { return tag; }   // never 0, saved, never used again
  virtual bool IsATypeOf(unsigned code) const = 0;
  virtual void Dump(ZELHVTOutput&) const;

  // Takes the attribute over; one of the same kind is replaced.
  void PutAttribute(ZELHVTAttribute*);
  ZELHVTAttribute* GetAttribute(ZELIn<const ZELHVTAttrId>) const;
  void RemoveAttribute(ZELIn<const ZELHVTAttrId>);
  const std::vector<std::unique_ptr<ZELHVTAttribute>>& GetAttributes() const { return attributes; }

  ~ZELGeometry() override;

protected:
  explicit ZELGeometry(ZELGeoFactory&);

  // Counts what needs this object besides handles: bodies, cells, links.
  void Use() { ++users; }
  void Unuse();

private:
  friend class ZELGeoFactory;
  friend class ZELHVTStreamAttribute;

  ZELGeoFactory* factory;
  unsigned long tag = 0;
  int users = 0;
  bool awaitsPurge = false;
  std::vector<std::unique_ptr<ZELHVTAttribute>> attributes;
};

// Type codes for `IsATypeOf`.
namespace ZELGeometryType {

inline constexpr unsigned Vertex = 0x8010005, Edge = 0x8011005, Face = 0x8012005, Volume = 0x8013005;
inline constexpr unsigned Wire = 0x8122005, Shell = 0x8123005;
inline constexpr unsigned Line = 0x3500003, Circle = 0x3310004, Plane = 0x6090004, Cylinder = 0x6090005;

}

using ZELIHVTObject = ZELGeometry;
using ZELIHVTObject_var = ZELGeometry_var;
using ZELListPtrZELIHVTObject = ZELListPtrZELGeometry;
using HVTVoidP = void*;
