/*
 * Takes an operator from its inputs to a result body, and restores one from a record. The
 * constructor settles which journal gets the reports. Run lets the derived class add its inputs,
 * records the operator, computes, and then tidies result and journal. WriteInput and LoadInOutput
 * are a pair and must treat the same values in the same order.
 */
#include "geometry/ZELTopOperator.h"
#include "geometry/KernelFailure.h"
#include "geometry/StreamedObjects.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTRecorder.h"
#include "geometry/ZELMathStream.h"

ZELTopOperator::ZELTopOperator(ZELIn<ZELGeoFactory> usedFactory, const ZELTopData& usedData, int, void*) :
  factory(usedFactory.Get()), topData(usedData)
{
  // The top data are this operator's copy, so the caller's stay without a journal. They hold a
  // plain pointer only, so a journal made here ends with the operator and must be read before
  // that.
  if (topData.GetJournal()) return;
  ownJournal = std::make_unique<ZELHVTJournalList>();
  topData.SetJournal(*ownJournal);
}

ZELTopOperator::~ZELTopOperator() = default;

int ZELTopOperator::Run()
{
  // The inputs have to be there before the recorder gets the operator, because WriteInput streams
  // them. Recording comes before the computation, so it does not depend on how the computation
  // ends.
  RequireDefinitionOfInputAndOutputObjects();
  ZELHVTRecorder::Record(*this);
  const int status = WithKernelErrors([this] { return RunOperator(); });
  // A body without domains counts as no result: it leaves the factory, and GetResult answers null.
  if (result && result->GetNumberOfDomains() == 0) {
    factory->Remove(result);
    result = nullptr;
  }
  GetJournal()->Tass();
  return status;
}

void ZELTopOperator::SetResult(ZELIn<ZELBody> body)
{
  result = ZELBody_var(body.Get());
}

void ZELTopOperator::SetResult(const TopoDS_Shape& shape, HistoryRecorder& history)
{
  // The body comes first, since the history is finished against the cells of the new result.
  result = factory->CreateBody(shape);
  history.Finish(result);
}

void ZELTopOperator::SetResult(const TopoDS_Shape& shape, HistoryRecorder& history, const TopTools_ListOfShape& facesToReport)
{
  result = factory->CreateBody(shape);
  history.Finish(result, facesToReport);
}

double ZELTopOperator::GetResolution(int kind) const
{
  return factory->GetResolution(kind);
}

void ZELTopOperator::AddInputObject(ZELIn<ZELGeometry> object, int)
{
  // Null and repeated objects are passed over, so adding the same body twice records it once.
  if (object && !inputs.Locate(object)) inputs.Append(object);
}

ZELListPtrZELBody ZELTopOperator::GetInputBodies() const
{
  ZELListPtrZELBody bodies;
  for (ZELGeometry* const input : inputs)
    if (const auto body = dynamic_cast<ZELBody*>(input)) bodies.Append(body);
  return bodies;
}

void ZELTopOperator::DefineInputAndOutputObjects(const ZELListPtrZELGeometry& before, const ZELListPtrZELGeometry& after,
                                                 ZELIn<ZELBody> resultBody)
{
  inputs = before;
  outputs = after;
  SetResult(resultBody);
}

void ZELTopOperator::WriteInput(ZELHVTStream& stream)
{
  const ZELSoftwareConfiguration* const configuration = topData.GetSoftwareConfiguration();
  stream.OpenWriteStreamHeader(1);
  stream.WriteString(configuration ? configuration->GetText() : "");
  StreamObjects(inputs, stream);
  StreamObjects(outputs, stream);
  stream.StreamGeometry(result);
  stream.CloseWriteStreamHeader();
}

void ZELTopOperator::LoadInOutput(ZELHVTStream& stream, ZELGeoFactory_var& factory, ZELTopData& topData, int& freezeMode,
                                  ZELListPtrZELGeometry& inputs, ZELListPtrZELGeometry& outputs, ZELBody_var& resultBody)
{
  ZELUnicodeString configuration;
  stream.OpenReadStreamHeader();
  stream.ReadString(configuration);
  factory = stream.GetFactory();
  // No journal is given here, so an operator that is made from these top data gets its own in the
  // constructor.
  topData = ZELTopData(ZELSoftwareConfiguration::FromText(configuration));
  freezeMode = 0;
  inputs = UnStreamObjects(*factory, stream);
  outputs = UnStreamObjects(*factory, stream);
  // What is not a body becomes null, like a result that was not there.
  resultBody = ZELBody_var(dynamic_cast<ZELBody*>(stream.UnStreamGeometry()));
  stream.CloseReadStreamHeader();
}
