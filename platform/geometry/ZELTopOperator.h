#pragma once
#include "geometry/HistoryRecorder.h"
#include "geometry/ZELIHVTStreamFactory.h"
#include "object-modeler/ZELError.h"
#include <memory>

class ZELHVTStream;

// Every operator is created, set, run and deleted by its caller, who takes result and journal in between.
class ZEL_EXPORT ZELHVTOperator
{
public:
  virtual ~ZELHVTOperator() = default;

  virtual int Run() = 0;

  const ZELUnicodeString& GetOperatorId() const { return operatorId; }
  void SetOperatorId(const ZELUnicodeString& id) { operatorId = id; }

  const ZELError_var& GetError() const { return error; }   // null while nothing went wrong
  void SetError(const ZELError_var& reason) { error = reason; }

  bool IsReplayMode() const { return replayed; }           // true when it was made from a record

  virtual int CheckInput() { return 0; }
  virtual int CheckOutput() { return 0; }
  virtual int ValidateOutput() { return 0; }
  virtual void WriteOutput(ZELHVTStream&) {}
  virtual void Dump(ZELHVTOutput&) {}
  virtual void DumpOutput(ZELHVTOutput&) {}

private:
  friend class ZELHVTRecorder;

  ZELUnicodeString operatorId;
  ZELError_var error;
  bool replayed = false;
};

// An operator that makes a new body from bodies, which stay as they are, and reports which cell came from which.
class ZEL_EXPORT ZELTopOperator : public ZELHVTOperator
{
public:
  // Without a journal in the top data the operator has its own. The last arguments select nothing.
  ZELTopOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, int freezeMode = 0, void* = nullptr);
  ~ZELTopOperator() override;

  // Gives what `RunOperator` answers. The reports are compacted; faults of the kernel are thrown as errors.
  int Run() override;

  ZELBody_var GetResult() const { return result; }         // null until the run, and when nothing comes out
  void SetResult(ZELIn<ZELBody>);

  const ZELGeoFactory_var& GetFactory() const { return factory; }
  const ZELTopData& GetTopData() const { return topData; }
  ZELHVTJournalList* GetJournal() const { return topData.GetJournal(); }
  double GetResolution(int kind = 0) const;

  // What is recorded with the operator. The types select nothing.
  void AddInputObject(ZELIn<ZELGeometry>, int type = 32);
  void AddInputBody(ZELIn<ZELBody> body, int type = 32) { AddInputObject(body, type); }
  void AddInputTransformations(ZELIn<ZELBody>) {}
  ZELListPtrZELBody GetInputBodies() const;
  virtual void RequireDefinitionOfInputAndOutputObjects() {}                   // here derived operators add their inputs
  void DefineInputAndOutputObjects(const ZELListPtrZELGeometry& inputs, const ZELListPtrZELGeometry& outputs,
                                   ZELIn<ZELBody> resultBody = nullptr);

  // Old callers set these; a result can always be changed.
  void SetFreezeMode(int) {}
  void SetOption(int) {}

  // A new stream factory, the caller's, when the operator can be recorded.
  virtual ZELIHVTStreamFactory* IsRecordable(short& level, short& version) { return GetStreamFactory(); }
  virtual ZELIHVTStreamFactory* GetStreamFactory() { return nullptr; }

  // Overrides write their own values after the base's. Their load functions begin with `LoadInOutput`, which reads these.
  virtual void WriteInput(ZELHVTStream&);
  static void LoadInOutput(ZELHVTStream&, ZELGeoFactory_var&, ZELTopData&, int& freezeMode, ZELListPtrZELGeometry& inputs,
                           ZELListPtrZELGeometry& outputs, ZELBody_var& resultBody);

  // The same, into the operator that `make(factory, topData)` gives. It has yet to read its own values.
  template <class Make> static auto LoadRecorded(ZELHVTStream& stream, const Make& make)
  {
    ZELGeoFactory_var factory;
    ZELTopData topData;
    int freezeMode = 0;
    ZELListPtrZELGeometry inputs, outputs;
    ZELBody_var result;
    LoadInOutput(stream, factory, topData, freezeMode, inputs, outputs, result);
    std::unique_ptr<std::remove_pointer_t<decltype(make(factory, topData))>> loaded(make(factory, topData));
    loaded->DefineInputAndOutputObjects(inputs, outputs, result);
    return loaded;
  }

  virtual void GetVariables() {}
  virtual void GetAllValues() {}
  virtual void GetValue() {}

protected:
  virtual int RunOperator() { return 0; }

  // Makes the result from a shape, and has its cells reported.
  void SetResult(const TopoDS_Shape&, HistoryRecorder&);
  void SetResult(const TopoDS_Shape&, HistoryRecorder&, const TopTools_ListOfShape& facesToReport);

private:
  ZELGeoFactory_var factory;
  std::unique_ptr<ZELHVTJournalList> ownJournal;
  ZELTopData topData;
  ZELListPtrZELGeometry inputs, outputs;
  ZELBody_var result;
};
