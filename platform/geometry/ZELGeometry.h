#pragma once
#include "geometry/ZELHVTOutput.h"
#include "object-modeler/ZELList.h"
#include <memory>
#include <vector>

class ZELHVTAttribute;
class ZELHVTAttrId;
class ZELHVTJournalList;
class ZELMathStream;
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELGeometry)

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

  static const ZELHVTAttributeDef* Find(std::string_view identifier);

private:
  const ZELHVTAttributeDef* definition = nullptr;
};

// Data that travels with a geometric object. The object owns it.
class ZEL_EXPORT ZELHVTAttribute
{
public:
  virtual ~ZELHVTAttribute() = default;

  virtual const ZELHVTAttrId* GetHVTAttrId() const = 0;
  virtual const ZELHVTAttributeDef* GetAttributeDef() const { return GetHVTAttrId()->GetDefinition(); }
  virtual void Dump(ZELHVTOutput&) const;

  // Gives up what can be found again: its object has not been used for a while.
  virtual void Rest() {}

  // The same data for another object of the factory.
  virtual std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const = 0;

  // A new attribute, the caller's until it is put on an object; null when the identifier is not registered.
  static ZELHVTAttribute* CreateAttribute(ZELIn<const ZELHVTAttrId>);

  // Copies the attributes of this kind to all that changes made of their objects. What has one already keeps it.
  static void Follow(ZELIn<const ZELHVTAttrId>, ZELIn<ZELHVTJournalList>);
};

// An object of a geometric factory. It lives as long as a body, a cell, a link or a handle needs it; what nothing needs is
// deleted when the factory is purged.
class ZEL_EXPORT ZELGeometry : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELGeometry)
public:
  ZELGeoFactory_var GetFactory() const;                    // null when the factory is gone

  unsigned long GetPersistentTag() const { return tag; }   // never 0, saved, never used again
  virtual bool IsATypeOf(unsigned code) const { return false; }
  virtual void Dump(ZELHVTOutput&) const;

  // Takes the attribute over; one of the same kind is replaced.
  void PutAttribute(ZELHVTAttribute*);
  ZELHVTAttribute* GetAttribute(ZELIn<const ZELHVTAttrId>) const;
  void RemoveAttribute(ZELIn<const ZELHVTAttrId>);
  void CopyAttributes(const ZELGeometry& source);

protected:
  // The factory makes its objects, and finds them by the kernel's object that they stand for.
  ZELGeometry(ZELGeoFactory&, const void* kernelObject);

  int GetNumberOfKeepers() const { return keepers; }
  void RestAttributes();

private:
  friend class ZELGeoFactory;
  template <class> friend class ZELKept;

  void Keep();
  void GiveUp();

  ZELGeoFactory* factory;
  const void* kernelObject;
  unsigned long tag = 0;
  int keepers = 0;
  bool awaitsPurge = false;
  std::vector<std::unique_ptr<ZELHVTAttribute>> attributes;
};

// Keeps an object of the factory for another one that needs it. A handle from outside does the same, but then each purge has to
// look at the object again.
template <class T> class ZELKept
{
public:
  ZELKept() = default;
  explicit ZELKept(T* kept) : object(kept) { if (object) Base()->Keep(); }
  ZELKept(const ZELKept& other) : ZELKept(other.object) {}
  ZELKept(ZELKept&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
  ~ZELKept() { if (object) Base()->GiveUp(); }

  ZELKept& operator=(ZELKept other) noexcept
  {
    std::swap(object, other.object);
    return *this;
  }

  T* Get() const { return object; }
  T* operator->() const { return object; }
  explicit operator bool() const { return object != nullptr; }

private:
  ZELGeometry* Base() const { return object; }

  T* object = nullptr;
};

// An attribute that is saved with its object.
class ZEL_EXPORT ZELHVTStreamAttribute : public ZELHVTAttribute
{
public:
  static ZELHVTAttrId _UAID;
  static short ZELHVTAttrIdSecureInit();                   // 1

  const ZELHVTAttrId* GetHVTAttrId() const override { return &_UAID; }
  std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const override;

  // Overrides call the base's first: it streams the links.
  virtual void Stream(ZELMathStream&) const;
  virtual void UnStream(ZELMathStream&);

  // Keeps the object from being purged as long as the attribute lives. A link to the attribute's own object is left out.
  void AddLink(ZELIn<ZELGeometry>);

private:
  friend class ZELGeometry;

  std::vector<ZELKept<ZELGeometry>> links;
};

// Registered on the late type that bears an attribute's identifier: names what its library implements.
ZEL_DECLARE(ZELIHVTDomainBinder)
class ZEL_EXPORT ZELIHVTDomainBinder : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIHVTDomainBinder)
public:
  virtual const char* GetDomainName() { return ""; }
};

// Type codes for `IsATypeOf`.
namespace ZELGeometryType {

inline constexpr unsigned Vertex = 0x8010005, Edge = 0x8011005, Face = 0x8012005, Volume = 0x8013005;
inline constexpr unsigned Wire = 0x8122005, Shell = 0x8123005;
inline constexpr unsigned Line = 0x3500003, Circle = 0x3310004, Plane = 0x6090004, Cylinder = 0x6090005;

}

// Colours of a diagnostic display that does not exist here.
struct ZELHVTDebug
{
  static void PutColor(ZELIn<ZELGeometry>, int red, int green, int blue) {}
};

using ZELListPtrZELIHVTObject = ZELListPtrZELGeometry;
