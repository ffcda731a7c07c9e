/*
 * Registers kinds of attributes and gives the factory's objects their attributes and their count
 * of keepers. SecureInit enters a kind into one table for the whole process, where Find and
 * CreateAttribute get its definition. An attribute's kind is the address of its ZELHVTAttrId, and
 * an object holds one attribute of a kind. Keep and GiveUp change the count by which a purge tells
 * needed objects from others.
 */
#include "geometry/ZELGeometry.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELMathStream.h"
#include <map>
#include <mutex>

namespace {

// Libraries register their identifiers while they are loaded, in any thread.
struct Definitions
{
  std::mutex mutex;
  // A map does not move its entries, so the definitions that identifiers point to stay valid when
  // more are added.
  std::map<std::string, ZELHVTAttributeDef, std::less<>> byIdentifier;
};

Definitions& AllDefinitions()
{
  // Made at first use, because static objects of other libraries may register before those of this
  // file exist.
  static Definitions definitions;
  return definitions;
}

}

HRESULT ZELHVTAttrId::SecureInit(const char* className, const char* identifier, const ZELHVTAttrId& parent, int,
                                 ZELHVTAttributeDef::Creator creator, int level, const ZELHVTAttributeDef** output)
{
  Definitions& all = AllDefinitions();
  const std::lock_guard lock(all.mutex);
  // A second registration leaves the first entry as it is. With the same class name it succeeds
  // and shares that definition; with another one it fails and the identifier stays as it was.
  const auto [entry, isNew] = all.byIdentifier.try_emplace(identifier, className, identifier, &parent, creator, level);
  if (!isNew && entry->second.className != className) return E_FAIL;           // another attribute has the identifier

  definition = &entry->second;
  if (output) *output = definition;
  return S_OK;
}

const ZELHVTAttributeDef* ZELHVTAttrId::Find(std::string_view identifier)
{
  Definitions& all = AllDefinitions();
  const std::lock_guard lock(all.mutex);
  const auto entry = all.byIdentifier.find(identifier);
  // The pointer may be used after the lock is gone: entries are neither changed nor removed once
  // they are in the table.
  return entry == all.byIdentifier.end() ? nullptr : &entry->second;
}

void ZELHVTAttribute::Dump(ZELHVTOutput& output) const
{
  output << GetHVTAttrId()->GetIdentifier();
}

ZELHVTAttribute* ZELHVTAttribute::CreateAttribute(ZELIn<const ZELHVTAttrId> identifier)
{
  const ZELHVTAttributeDef* const definition = identifier ? identifier->GetDefinition() : nullptr;
  return definition && definition->creator ? definition->creator() : nullptr;
}

void ZELHVTAttribute::Follow(ZELIn<const ZELHVTAttrId> identifier, ZELIn<ZELHVTJournalList> journal)
{
  for (const ZELHVTJournalItem* item = journal->Next(nullptr); item; item = journal->Next(item)) {
    for (ZELGeometry* const source : item->GetFirstObjs()) {
      const ZELHVTAttribute* const attribute = source->GetAttribute(identifier);
      ZELListPtrZELGeometry images;
      // Without an attribute the list of images stays empty, so the loop below does not run and
      // never uses the null pointer.
      if (attribute) journal->FindLasts(source, 0, images);
      for (ZELGeometry* const image : images) {
        if (!image->GetAttribute(identifier)) image->PutAttribute(attribute->Copy(source->GetFactory()).release());
      }
    }
  }
}

ZELHVTAttrId ZELHVTStreamAttribute::_UAID;

short ZELHVTStreamAttribute::ZELHVTAttrIdSecureInit()
{
  // The identifier is its own parent and has no creator, so CreateAttribute gives null for it.
  // Derived classes need a registration of their own to be copied.
  _UAID.SecureInit("ZELHVTStreamAttribute", "ZELHVTStreamAttribute", _UAID, 1, nullptr);
  return 1;
}

// Copies by writing and reading back, so a derived class needs no more than Stream and UnStream.
// Links pass as tags and are found again in the given factory. The result is null if the kind has
// no creator.
std::unique_ptr<ZELHVTAttribute> ZELHVTStreamAttribute::Copy(ZELIn<ZELGeoFactory> factory) const
{
  std::unique_ptr<ZELHVTAttribute> copy(CreateAttribute(GetHVTAttrId()));
  if (auto* const streamed = dynamic_cast<ZELHVTStreamAttribute*>(copy.get())) {
    ZELHVTStream written(factory);
    Stream(written);
    ZELHVTStream read(factory, written.GetData());
    streamed->UnStream(read);
  }
  return copy;
}

void ZELHVTStreamAttribute::Stream(ZELMathStream& stream) const
{
  stream.WriteULong(links.size());
  for (const auto& link : links) stream.WriteULong(link->GetPersistentTag());
}

void ZELHVTStreamAttribute::UnStream(ZELMathStream& stream)
{
  const ZELGeoFactory_var factory = stream.GetContainer();
  unsigned long count = 0;
  for (stream.ReadULong(count); count > 0 && !stream.HasFailed(); --count) {
    unsigned long tag = 0;
    stream.ReadULong(tag);
    // Without a factory the tags are still read, so that a derived class finds its own data at the
    // right place.
    if (factory) AddLink(factory->GetObjectFromTag(tag));
  }
}

void ZELHVTStreamAttribute::AddLink(ZELIn<ZELGeometry> object)
{
  if (object) links.emplace_back(object.Get());
}

ZELGeometry::ZELGeometry(ZELGeoFactory& owner, const void* kernel) : factory(&owner), kernelObject(kernel) {}

ZELGeoFactory_var ZELGeometry::GetFactory() const
{
  return ZELGeoFactory_var(factory);
}

void ZELGeometry::Dump(ZELHVTOutput& output) const
{
  output << IsA() << ' ' << tag;
  for (const auto& attribute : attributes) {
    output << "\n  ";
    attribute->Dump(output);
  }
  output << '\n';
}

void ZELGeometry::PutAttribute(ZELHVTAttribute* attribute)
{
  // Putting the same attribute on again must do nothing: the removal below would destroy it first.
  if (!attribute || GetAttribute(attribute->GetHVTAttrId()) == attribute) return;
  RemoveAttribute(attribute->GetHVTAttrId());
  attributes.emplace_back(attribute);
  if (auto* const streamed = dynamic_cast<ZELHVTStreamAttribute*>(attribute)) {
    // An object that keeps itself would have a keeper for good, and no purge could delete it.
    std::erase_if(streamed->links, [this](const auto& link) { return link.Get() == this; });
  }
}

ZELHVTAttribute* ZELGeometry::GetAttribute(ZELIn<const ZELHVTAttrId> identifier) const
{
  for (const auto& attribute : attributes) {
    if (attribute->GetHVTAttrId() == identifier.Get()) return attribute.get();
  }
  return nullptr;
}

void ZELGeometry::RemoveAttribute(ZELIn<const ZELHVTAttrId> identifier)
{
  std::erase_if(attributes, [&](const auto& attribute) { return attribute->GetHVTAttrId() == identifier.Get(); });
}

void ZELGeometry::CopyAttributes(const ZELGeometry& source)
{
  // Otherwise PutAttribute would change the very list that the loop runs through.
  if (&source == this) return;
  for (const auto& attribute : source.attributes) PutAttribute(attribute->Copy(factory).release());
}

void ZELGeometry::RestAttributes()
{
  for (const auto& attribute : attributes) attribute->Rest();
}

void ZELGeometry::Keep()
{
  // Counted twice on purpose: the reference holds the object, and the keeper shows a purge that
  // the reference is not a handle from outside.
  AddRef();
  ++keepers;
}

void ZELGeometry::GiveUp()
{
  // Release comes last because it may destroy the object. While there is a factory, its own
  // reference keeps the object alive until a purge; without one, the last Release ends it.
  if (--keepers == 0 && factory) factory->AwaitPurge(*this);
  Release();
}
