/*
 * Writes and reads the inputs of recorded sheet-metal operators, and turns errors thrown by bend
 * operators into a stored error with the answer 0. Stream and UnStream mirror each other field by
 * field, so a change to the order in one needs the same change in the other.
 */
#include "sheet-metal-geometry/SheetOperator.h"

void ZELSmInternalTopoOperator::WriteInput(ZELHVTStream& stream)
{
  ZELSHMVirtualTopOperator::WriteInput(stream);
  WriteInputValues(stream);
}

void ZELSmInternalTopoOperator::ReadInput(ZELHVTStream& stream, short version)
{
  ReadInputValues(stream, version);
}

void ZELSmInternalTopoOperator::Stream(ZELHVTStream& stream, const ZELListPtrZELSmCuttingEdge& edges)
{
  stream.WriteLong(edges.Size());
  for (const ZELSmCuttingEdge* const edge : edges) {
    // The flag goes before the other fields, because the reader must know whether a support
    // follows the shell.
    const auto* const lying = dynamic_cast<const ZELSmLyingOnEdge*>(edge);
    stream.WriteBoolean(lying != nullptr);
    stream.StreamGeometry(edge->GetEdge());
    stream.WriteLong(edge->GetSide());
    stream.StreamGeometry(edge->GetShell());
    if (lying) stream.StreamGeometry(lying->GetSupport());
  }
}

void ZELSmInternalTopoOperator::UnStream(ZELHVTStream& stream, ZELListPtrZELSmCuttingEdge& edges)
{
  long count = 0;
  stream.ReadLong(count);
  // A failed stream ends the loop, so a wrong count does not go on producing edges.
  for (; count > 0 && !stream.HasFailed(); --count) {
    bool lying = false;
    long side = 0;
    stream.ReadBoolean(lying);
    const ZELCell_var edge(stream.UnStreamGeometry());
    stream.ReadLong(side);
    const ZELShell_var shell(stream.UnStreamGeometry());
    if (!lying) edges.Append(new ZELSmCuttingEdge(edge, static_cast<int>(side), shell));
    else edges.Append(new ZELSmLyingOnEdge(edge, ZELCell_var(stream.UnStreamGeometry()), static_cast<int>(side), shell));
  }
}

int ZELSmBendTopoOperator::Run()
{
  try {
    return ZELSmInternalTopoOperator::Run();
  }
  catch (const ZELError_var& error) {
    SetError(error);
    return 0;
  }
}
