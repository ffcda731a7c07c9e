/*
 * Writes a list as its length and then one persistent tag for each object, and reads it back in
 * that order.
 */
#include "geometry/StreamedObjects.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELMathStream.h"

void StreamObjects(const ZELListPtrZELGeometry& objects, ZELMathStream& stream)
{
  stream.WriteLong(objects.Size());
  for (const ZELGeometry* const object : objects) stream.WriteULong(object->GetPersistentTag());
}

ZELListPtrZELGeometry UnStreamObjects(const ZELGeoFactory& factory, ZELMathStream& stream)
{
  ZELListPtrZELGeometry objects;
  long count = 0;
  stream.ReadLong(count);
  // A failed read ends the loop, whatever count the stream gave.
  for (; count > 0 && !stream.HasFailed(); --count) {
    unsigned long tag = 0;
    stream.ReadULong(tag);
    if (const ZELGeometry_var object = factory.GetObjectFromTag(tag)) objects.Append(object.Get());
  }
  return objects;
}
