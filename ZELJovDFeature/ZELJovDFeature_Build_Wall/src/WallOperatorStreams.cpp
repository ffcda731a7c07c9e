/*
 * Reads recorded wall operators back and writes their contents as text. Loading makes the operator
 * through the caller's function, then lets it read its own input inside a header; the dump helpers
 * share one layout for titles, tags and modes.
 */
#include "ZELJovDFeature_Build_Wall/src/WallOperatorStreams.h"

ZELTopOperator* LoadWallOperator(ZELHVTStream& stream, short version,
                                 const std::function<ZELSHMVirtualTopOperator*(const ZELGeoFactory_var&, const ZELTopData&)>& make)
{
  auto loaded = ZELTopOperator::LoadRecorded(stream, make);
  stream.OpenReadStreamHeader(1);
  short form = -1;
  stream.ReadShort(form, "iVersion");
  if (form != 1) return nullptr;
  loaded->ReadInput(stream, version);
  stream.CloseReadStreamHeader();
  // Failure is asked for once, after everything is read. On success the caller takes ownership of
  // the operator; otherwise it is destroyed here.
  return stream.HasFailed() ? nullptr : loaded.release();
}

void DumpTitle(ZELHVTOutput& output, const char* title)
{
  const std::string line(51, '-');
  output << line << " \n                " << title << '\n' << line << '\n';
}

void DumpTag(ZELHVTOutput& output, const char* label, ZELIn<ZELGeometry> object)
{
  // A null object leaves out the whole line, label included.
  if (object) output << label << object->GetPersistentTag() << '\n';
}

// The label is written even for an empty list. The objects must not be null, as each is asked for
// its tag.
void DumpTags(ZELHVTOutput& output, const char* label, const ZELListPtrZELGeometry& objects)
{
  output << label;
  for (int position = 1; position <= objects.Size(); ++position)
    output << (position > 1 ? ", " : "") << objects[position]->GetPersistentTag();
  output << '\n';
}

void DumpSimplifyMode(ZELHVTOutput& output, const ZELJovWallShapeOperator& wall)
{
  short mode;
  wall.GetSimplifyMode(mode);
  output << "Simplify mode : " << (mode != 0 ? "Yes" : "No") << '\n';
}

void ZELJovWallShapeOperator::DumpOutput(ZELHVTOutput& output)
{
  DumpTitle(output, "LYING ON INFORMATION");
  output << "Nb Edges lying on = " << lyingOnEdges.Size() << '\n';
  for (int position = 1; position <= lyingOnEdges.Size(); ++position)
    output << "Edge =" << lyingOnEdges[position]->GetPersistentTag() << " ,Side=" << lyingOnSides[position] << '\n';
}
