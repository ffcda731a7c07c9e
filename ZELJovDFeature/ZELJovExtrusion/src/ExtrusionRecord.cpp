// How the extrusion operator is recorded, made again from a record, and written as text.
#include "ZELJovExtrusion/src/ExtrusionStreams.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"

namespace {

// Cells and their values belong together, so the place of a cell that is gone is kept.
void Exchange(RecordWriter& record, const ZELListPtrZELCell& cells, const ZELRawColldouble& values)
{
  WriteCells(record.stream, cells);
  WriteDoubles(record.stream, values);
}

void Exchange(RecordReader& record, ZELListPtrZELCell& cells, ZELRawColldouble& values)
{
  ReadCells(record.stream, cells);
  ReadDoubles(record.stream, values);
}

void DumpLimit(ZELHVTOutput& output, const char* title, const char* name, ZELIn<const ZELGeometry> limit, bool upToPlane, double length)
{
  DumpTitle(output, title);
  output << ' ' << name;
  if (limit) output << (upToPlane ? " up to plane  : " : " up to surface  : ") << limit->GetPersistentTag() << '\n';
  else output << " dimension  : " << length << '\n';
}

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

template <class Record> void ZELJovExtrusionOperator::Exchange(Record& record)
{
  record(Thickness, "Thickness");
  record(BendRadius, "BendRadius");
  record(Length1, "Length1");
  record(Length2, "Length2");
  record(PreviewMode, "PreviewMode");
  record(MiddleProfile, "MiddleProfile");
  record(Limit1UpToPlane, "Limit1UpToPlane");
  record(Limit2UpToPlane, "Limit2UpToPlane");
  record(_AutomaticBend, "_AutomaticBend");
  record(_MaterialOrientation, "_MaterialOrientation");
  record(_ExtrusionOrientation, "_ExtrusionOrientation");
  record(_ProfilePlane);
  record(_FixedCell);
  record(_StartLimit);
  record(_EndLimit);
  ::Exchange(record, _KFactorCells, _KFactorValues);
  if (record.version > 1) record(_ExtrusionDirection, "_ExtrusionDirection");
  if (record.version <= 2) return;
  record(WbContext, "WbContext");
  ::Exchange(record, _RadiusCells, _Radii);
}

void ZELJovExtrusionOperator::Dump(ZELHVTOutput& output)
{
  ZELSHMVirtualTopOperator::Dump(output);
  DumpTitle(output, "PROFILE , ORIENTATIONS ,THICKNESS");
  if (PreviewMode) output << " PREVIEW MODE \n";
  const ZELListPtrZELBody bodies = GetInputBodies();
  DumpTag(output, " ProfileBody  : ", bodies.Size() ? bodies[1] : nullptr);
  if (MiddleProfile) output << "Middle profile\n";
  DumpTag(output, " ProfilePlane  : ", _ProfilePlane);
  output << " Thickness  : " << Thickness << "\n Material Orientation  : " << _MaterialOrientation
         << "\n Extrusion Orientation  : " << _ExtrusionOrientation << '\n';
  if (_FixedCell) DumpTag(output, " Fixed cell  : ", _FixedCell);
  else output << " PROBLEME : PAS DE SPECIFICATION DE CELLULE FIXE \n";

  DumpTitle(output, "BEND");
  if (_AutomaticBend) output << " AutoBend with BendRadius  : " << BendRadius << '\n';
  else output << "None\n";
  DumpLimit(output, "START LIMIT", "Limit1", _StartLimit.Get(), Limit1UpToPlane, Length1);
  DumpLimit(output, "END LIMIT", "Limit2", _EndLimit.Get(), Limit2UpToPlane, Length2);
  DumpTitle(output, "K-FACTOR CELLS");
  DumpCells(output, "K-Factor Cells : ", _KFactorCells, [](int) {});
  output << " Extrusion Direction  : " << _ExtrusionDirection.x << ", " << _ExtrusionDirection.y << ", " << _ExtrusionDirection.z << '\n'
         << " Context (1: extrusion, 2: with the faces of arcs)  : " << WbContext << '\n';
  DumpTitle(output, "CELLS WITH A RADIUS");
  DumpCells(output, "Cells for Radius: ", _RadiusCells, [&](int position) {
    if (position <= _Radii.Size()) output << '=' << _Radii[position];
  });
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovExtrusionOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovExtrusionOperator(factory, topData);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovExtrusionOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadRecord(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    return new ZELJovExtrusionOperator(factory, topData);
  });
}
