/*
 * Keeps a feature's comment and named addresses in string list attributes, and visits the
 * parameters published below a feature. Read and Write handle whole lists, so each change reads,
 * alters and writes back. Addresses and names are two lists tied together by position, and a
 * change has to treat both alike. A visit covers a publisher's own parameters first and then hands
 * over to the next publishers below.
 */
#include "knowledge/ZELIParmPublisher.h"

namespace {

constexpr char kComment[] = "UserComment", kAddresses[] = "UserAddresses", kNames[] = "UserAddressNames";

// A publisher answers for all that lies below it.
void VisitPublishersBelow(const ZELINewDescendants_var& father, const std::function<void(const ZELISpecObject_var&)>& visit)
{
  ZELListValZELISpecObject_var children;
  father->GetDescendants(ZELISpecObject::ClassName(), children);
  // The search stops at the first publisher on each branch, which goes deeper by itself.
  // Descending here as well would visit its parameters twice. Children that publish nothing are
  // only passed through.
  for (const ZELISpecObject_var& child : children)
    if (const ZELIParmPublisher_var publisher = child) publisher->VisitChildren(visit, 1);
    else VisitPublishersBelow(child, visit);
}

HRESULT At(const ZELListValZELUnicodeString& list, int position, ZELUnicodeString& entry)
{
  // Positions count from 1: with 2 entries, 0 and 3 fail, and the caller's text stays as it was.
  if (position < 1 || position > list.Size()) return E_FAIL;
  entry = list[position];
  return S_OK;
}

}

HRESULT ZELPwuFeature::AppendElement(const ZELISpecObject_var& element)
{
  return ZELINewDescendants_var(this)->Append(element);
}

HRESULT ZELPwuFeature::RemoveElement(const ZELISpecObject_var& element)
{
  return ZELINewDescendants_var(this)->Remove(element);
}

HRESULT ZELPwuFeature::GetFactory(ZELIPwuParmFactory_var& factory)
{
  // The container itself serves as the factory; this fails when it does not offer that interface.
  factory = ZELISpecObject_var(this)->GetFeatContainer();
  return factory ? S_OK : E_FAIL;
}

ZELListValZELUnicodeString ZELPwuFeature::Read(const char* attribute)
{
  const ZELISpecAttrAccess_var feature(this);
  ZELISpecAttrKey* const key = feature->GetAttrKey(attribute);
  ZELListValZELUnicodeString list;
  for (int position = 1; position <= feature->GetListSize(key); ++position) list.Append(feature->GetString(key, position));
  return list;
}

HRESULT ZELPwuFeature::Write(const char* attribute, const ZELListValZELUnicodeString& list)
{
  const ZELISpecAttrAccess_var feature(this);
  // The attribute has to exist before its key is asked for, as a feature may get its first entry
  // here.
  if (const HRESULT status = feature->AddAttribute(attribute, ZELAttrKind::List, ZELAttrKind::String); FAILED(status)) return status;
  ZELISpecAttrKey* const key = feature->GetAttrKey(attribute);
  // Emptied first, because the entries are then added one by one and the old ones would otherwise
  // remain in front of them.
  feature->Unset(key);
  for (const ZELUnicodeString& entry : list) feature->SetString(key, entry);
  return S_OK;
}

HRESULT ZELPwuFeature::GetComment(ZELUnicodeString& comment)
{
  const ZELListValZELUnicodeString stored = Read(kComment);
  // The comment is a list of at most one entry, so it can share Read and Write with the addresses.
  comment = stored.Size() ? stored[1] : "";
  return S_OK;
}

HRESULT ZELPwuFeature::SetComment(const ZELUnicodeString& comment)
{
  return Write(kComment, {comment});
}

HRESULT ZELPwuFeature::GetURLs(ZELListValZELUnicodeString& addresses)
{
  // Adds to the caller's list, whose earlier entries stay.
  addresses.Append(Read(kAddresses));
  return S_OK;
}

HRESULT ZELPwuFeature::GetNameOfURLs(ZELListValZELUnicodeString& names)
{
  names.Append(Read(kNames));
  return S_OK;
}

HRESULT ZELPwuFeature::GetNameOfURL(int position, ZELUnicodeString& name)
{
  return At(Read(kNames), position, name);
}

HRESULT ZELPwuFeature::GetURL(int position, ZELUnicodeString& address)
{
  return At(Read(kAddresses), position, address);
}

HRESULT ZELPwuFeature::SetURL(const ZELUnicodeString& address, const ZELUnicodeString& name)
{
  ZELListValZELUnicodeString addresses = Read(kAddresses), names = Read(kNames);
  // An address is held once, and setting it again only renames it. With addresses A, B and names
  // x, y, setting B to z gives x, z; setting C to z adds a third entry to both lists.
  if (const int position = addresses.Locate(address)) names[position] = name;
  else {
    addresses.Append(address);
    names.Append(name);
  }
  Write(kAddresses, addresses);
  return Write(kNames, names);
}

HRESULT ZELPwuFeature::RemoveURL(int position)
{
  ZELListValZELUnicodeString addresses = Read(kAddresses), names = Read(kNames);
  // This also catches the 0 that Locate gives the two overloads below when nothing matches, so
  // removing something unknown fails and writes nothing.
  if (position < 1 || position > addresses.Size()) return E_FAIL;
  addresses.RemovePosition(position);
  names.RemovePosition(position);
  Write(kAddresses, addresses);
  return Write(kNames, names);
}

HRESULT ZELPwuFeature::RemoveURL(const ZELUnicodeString& address)
{
  return RemoveURL(Read(kAddresses).Locate(address));
}

HRESULT ZELPwuFeature::RemoveURLByName(const ZELUnicodeString& name)
{
  // Names need not be unique, since SetURL compares addresses only; one call removes one entry.
  return RemoveURL(Read(kNames).Locate(name));
}

HRESULT ZELMfOtherParmPublisherExt::VisitChildren(const std::function<void(const ZELISpecObject_var&)>& visit, int deep)
{
  if (!visit) return E_FAIL;
  ZELListValZELISpecObject_var published;
  GetDirectChildren(ZELIPwuParm::ClassName(), published);
  // Filtered before the first visit, so the visitor never gets a parameter that ValidChildren
  // drops.
  ValidChildren(published);
  for (const ZELISpecObject_var& parameter : published) visit(parameter);
  // The parameters of this publisher come before those from below; with 0 the visit ends with its
  // own.
  if (deep) VisitPublishersBelow(ZELINewDescendants_var(this), visit);
  return S_OK;
}

HRESULT ZELMfOtherParmPublisherExt::ValidChildren(ZELListValZELISpecObject_var& parameters)
{
  // Runs backwards because a removal moves up what follows. Going forwards, after removing entry 2
  // of 3 the old third would become the second and be skipped.
  for (int position = parameters.Size(); position > 0; --position) {
    const ZELIPwuParm_var parameter = parameters[position];
    // Parameters with access 0 go; an entry that is not a parameter at all stays.
    if (parameter && parameter->GetAccess() == 0) parameters.RemovePosition(position);
  }
  return S_OK;
}
