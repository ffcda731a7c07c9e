#pragma once
#include "foundation/src/ZELJovStreamFactory.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELHVTRecorder.h"
#include "sheet-metal-geometry/SheetOperator.h"

// How operators are recorded and replayed. An operator derives from `RecordedOperator`, has a `recordedVersion`, and names its values once, in
// their order, to a writer or to a reader:
//
//   template <class Record> void Exchange(Record& record) { record(thickness); record(plane); }

class RecordWriter
{
public:
  RecordWriter(ZELHVTStream& target, ZELIn<ZELGeoFactory> usedFactory, short recordVersion) :
    version(recordVersion), stream(target), factory(usedFactory) {}

  void operator()(const double& value, const char* label = "") { stream.WriteDouble(value, label); }
  void operator()(const bool& value, const char* label = "") { stream.WriteBoolean(value, label); }
  void operator()(const short& value, const char* label = "") { stream.WriteShort(value, label); }
  void operator()(const int& value, const char* label = "") { stream.WriteShort(static_cast<short>(value), label); }
  void operator()(const ZELMathPoint& value, const char* label = "") { stream.WritePoint(value, label); }
  void operator()(const ZELMathVector& value, const char* label = "") { stream.WriteVector(value, label); }
  void operator()(const ZELMathTransformation& value, const char* label = "") { stream.WriteTransformation(value, label); }
  template <class T> void operator()(const ZELHandle<T>& object, const char* = "") { stream.StreamGeometry(object); }
  template <class T> void operator()(const ZELList<T*>& objects, const char* = "")
  {
    stream.WriteUShort(static_cast<unsigned short>(objects.Size()));
    for (T* const object : objects) stream.StreamGeometry(object);
  }
  void operator()(ZELHVTJournalList* journal, const std::unique_ptr<ZELHVTJournalList>&)
  {
    if (journal) journal->Stream(factory, stream);
  }

  const short version;
  ZELHVTStream& stream;

private:
  ZELGeoFactory* factory;
};

// Objects that no longer exist are left out of lists.
class RecordReader
{
public:
  RecordReader(ZELHVTStream& source, ZELIn<ZELGeoFactory> usedFactory, short recordVersion) :
    version(recordVersion), stream(source), factory(usedFactory) {}

  void operator()(double& value, const char* label = "") { stream.ReadDouble(value, label); }
  void operator()(bool& value, const char* label = "") { stream.ReadBoolean(value, label); }
  void operator()(short& value, const char* label = "") { stream.ReadShort(value, label); }
  void operator()(int& value, const char* label = "")
  {
    short stored = static_cast<short>(value);
    stream.ReadShort(stored, label);
    value = stored;
  }
  void operator()(ZELMathPoint& value, const char* label = "") { stream.ReadPoint(value, label); }
  void operator()(ZELMathVector& value, const char* label = "") { stream.ReadVector(value, label); }
  void operator()(ZELMathTransformation& value, const char* label = "") { stream.ReadTransformation(value, label); }
  template <class T> void operator()(ZELHandle<T>& object, const char* = "") { object = ZELHandle<T>(stream.UnStreamGeometry()); }
  template <class T> void operator()(ZELList<T*>& objects, const char* = "")
  {
    unsigned short count = 0;
    stream.ReadUShort(count);
    for (; count > 0; --count)
      if (const ZELHandle<T> object{stream.UnStreamGeometry()}) objects.Append(object.Get());
  }
  void operator()(ZELHVTJournalList*& journal, std::unique_ptr<ZELHVTJournalList>& owner)
  {
    owner.reset(ZELHVTJournalList::UnStream(factory, stream));
    journal = owner.get();
  }

  const short version;
  ZELHVTStream& stream;

private:
  ZELGeoFactory* factory;
};

// Beside the inputs of its base an operator writes its values in a block of their own. `Exchange` stands in the operator's source file; so
// does the destructor of one that others make on the stack.
template <class Operator, class Base = ZELSHMVirtualTopOperator> class ZEL_EXPORT RecordedOperator : public Base
{
public:
  using Base::Base;

  ZELIHVTStreamFactory* IsRecordable(short& level, short& version) override
  {
    level = 1;
    version = static_cast<Operator*>(this)->recordedVersion;
    return new ZELJovStreamFactory(1);                     // the caller's
  }
  void WriteInput(ZELHVTStream& stream) override
  {
    ZELTopOperator::WriteInput(stream);
    stream.OpenWriteStreamHeader(1);
    stream.WriteShort(1, "iVersion");
    auto& recorded = static_cast<Operator&>(*this);
    RecordWriter writer(stream, this->GetFactory(), recorded.recordedVersion);
    recorded.Exchange(writer);
    stream.CloseWriteStreamHeader();
  }
  void ReadInput(ZELHVTStream& stream, short version) override
  {
    RecordReader reader(stream, this->GetFactory(), version);
    static_cast<Operator*>(this)->Exchange(reader);
  }
};

// Makes a recorded operator again; null when its record has another form than this version writes.
template <class Make> ZELTopOperator* LoadRecord(ZELHVTStream& stream, short version, const Make& make)
{
  auto loaded = ZELTopOperator::LoadRecorded(stream, make);
  stream.OpenReadStreamHeader(1);
  short form = -1;
  stream.ReadShort(form, "iVersion");
  if (form != 1) return nullptr;
  loaded->ReadInput(stream, version);
  stream.CloseReadStreamHeader();
  return stream.HasFailed() ? nullptr : loaded.release();
}

// The same values as text, for people.
void DumpTitle(ZELHVTOutput&, const char* title);
void DumpTag(ZELHVTOutput&, const char* label, ZELIn<ZELGeometry>);
void DumpTags(ZELHVTOutput&, const char* label, const ZELListPtrZELGeometry&);
void DumpSimplifyMode(ZELHVTOutput&, short mode);
