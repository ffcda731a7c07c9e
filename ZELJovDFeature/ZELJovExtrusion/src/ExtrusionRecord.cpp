// How the extrusion operator is recorded, made again from a record, and written as text.
#include "ZELJovExtrusion/src/ExtrusionStreams.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"

namespace {

// Cells and their values belong together, so the place of a cell that is gone is kept.
void Exchange(RecordWriter& record, const ZELListPtrZELCell& cells, const ZELRawColldouble& values)
{
  // The cells go first and each list carries its own length; the overload for the reader relies on
  // this order.
  WriteCells(record.stream, cells);
  WriteDoubles(record.stream, values);
}

void Exchange(RecordReader& record, ZELListPtrZELCell& cells, ZELRawColldouble& values)
{
  ReadCells(record.stream, cells);
  ReadDoubles(record.stream, values);
}

// The limiting element decides what is written: if there is one, its tag and whether it is a plane
// or a surface, else the length. The plane flag has no effect without an element.
void DumpLimit(ZELHVTOutput& output, const char* title, const char* name, ZELIn<const ZELGeometry> limit, bool upToPlane, double length)
{
  DumpTitle(output, title);
  output << ' ' << name;
  if (limit) output << (upToPlane ? " up to plane  : " : " up to surface  : ") << limit->GetPersistentTag() << '\n';
  else output << " dimension  : " << length << '\n';
}

// Writes the tags on one line, each followed by what the caller adds for its position from 1. A
// null cell leaves an empty place between the commas, so tags 12, null and 14 appear as "12, , 14"
// and positions can still be counted.
template <class Value> void DumpCells(ZELHVTOutput& output, const char* label, const ZELListPtrZELCell& cells, const Value& writeValue)
{
  if (cells.Size() == 0) {
    output << "None\n";
    return;
  }
  output << label;
  for (int position = 1; position <= cells.Size(); ++position) {
    if (cells[position]) output << cells[position]->GetPersistentTag(), writeValue(position);
    output << (position < cells.Size() ? ", " : "\n");
  }
}

}

// Serves both writing and reading, so the two can't get out of step. The order of the calls is the
// format of the record: a new field belongs at the end, behind a test of the version, or older
// records would be read wrongly.
template <class Record> void ZELJovExtrusionOperator::Exchange(Record& record)
{
  record(thickness, "Thickness");
  record(bendRadius, "BendRadius");
  record(startLength, "Length1");
  record(endLength, "Length2");
  record(isPreview, "PreviewMode");
  record(middleProfile, "MiddleProfile");
  record(startUpToPlane, "Limit1UpToPlane");
  record(endUpToPlane, "Limit2UpToPlane");
  record(automaticBend, "_AutomaticBend");
  record(materialOrientation, "_MaterialOrientation");
  record(extrusionOrientation, "_ExtrusionOrientation");
  record(profilePlane);
  record(fixedCell);
  record(startLimit);
  record(endLimit);
  ::Exchange(record, kFactorCells, kFactorValues);
  if (record.version > 1) record(extrusionDirection, "_ExtrusionDirection");
  // A record of version 2 has the direction but ends here; the context and the cells with a radius
  // then keep the values that the operator already had.
  if (record.version <= 2) return;
  record(context, "WbContext");
  ::Exchange(record, radiusCells, radiusValues);
}

// Writes the inputs as text for a person to read, after the part of the base class. Nothing here
// is read back, so its wording does not affect records.
void ZELJovExtrusionOperator::Dump(ZELHVTOutput& output)
{
  ZELSHMVirtualTopOperator::Dump(output);
  DumpTitle(output, "PROFILE , ORIENTATIONS ,THICKNESS");
  if (isPreview) output << " PREVIEW MODE \n";
  const ZELListPtrZELBody bodies = GetInputBodies();
  DumpTag(output, " ProfileBody  : ", bodies.Size() ? bodies[1] : nullptr);
  if (middleProfile) output << "Middle profile\n";
  DumpTag(output, " ProfilePlane  : ", profilePlane);
  output << " Thickness  : " << thickness << "\n Material Orientation  : " << materialOrientation
         << "\n Extrusion Orientation  : " << extrusionOrientation << '\n';
  if (fixedCell) DumpTag(output, " Fixed cell  : ", fixedCell);
  else output << " PROBLEME : PAS DE SPECIFICATION DE CELLULE FIXE \n";

  DumpTitle(output, "BEND");
  if (automaticBend) output << " AutoBend with BendRadius  : " << bendRadius << '\n';
  else output << "None\n";
  DumpLimit(output, "START LIMIT", "Limit1", startLimit.Get(), startUpToPlane, startLength);
  DumpLimit(output, "END LIMIT", "Limit2", endLimit.Get(), endUpToPlane, endLength);
  DumpTitle(output, "K-FACTOR CELLS");
  // Only the tags are listed here; the K factors themselves are not written.
  DumpCells(output, "K-Factor Cells : ", kFactorCells, [](int) {});
  output << " Extrusion Direction  : " << extrusionDirection.x << ", " << extrusionDirection.y << ", " << extrusionDirection.z << '\n'
         << " Context (1: extrusion, 2: with the faces of arcs)  : " << context << '\n';
  DumpTitle(output, "CELLS WITH A RADIUS");
  DumpCells(output, "Cells for Radius: ", radiusCells, [&](int position) {
    // The list of values may be shorter than that of the cells; a cell beyond its end is written
    // without a value.
    if (position <= radiusValues.Size()) output << '=' << radiusValues[position];
  });
}

// C linkage keeps the exported name free of C++ decoration, so it can be found by exactly this
// name. The caller receives the new operator.
extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovExtrusionOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovExtrusionOperator(factory, topData);
}

// LoadRecord gets the stream, the version of the record and a way to make an operator to fill. The
// second argument is not used.
extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovExtrusionOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadRecord(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    return new ZELJovExtrusionOperator(factory, topData);
  });
}
