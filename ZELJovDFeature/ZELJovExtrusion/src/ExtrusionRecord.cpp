// How the extrusion operator is recorded, made again from a record, and written as text.
#include "ZELJovExtrusion/src/ExtrusionStreams.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionOperator.h"
#include "foundation/src/ZELJovStreamFactory.h"
#include "geometry/ZELGeoFactory.h"

namespace {

constexpr short kForm = 1;                                 // of the values, "iVersion"

void DumpTitle(ZELHVTOutput& output, const char* title)
{
  const std::string line(51, '-');
  output << line << " \n                " << title << '\n' << line << " \n";
}

void DumpTag(ZELHVTOutput& output, const char* label, ZELIn<const ZELGeometry> object)
{
  output << label;
  if (object) output << object->GetPersistentTag();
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

ZELIHVTStreamFactory* ZELJovExtrusionOperator::IsRecordable(short& level, short& version)
{
  level = 1;
  version = 3;
  return new ZELJovStreamFactory(1);                       // the caller's
}

void ZELJovExtrusionOperator::WriteInput(ZELHVTStream& stream)
{
  ZELTopOperator::WriteInput(stream);
  stream.OpenWriteStreamHeader(1);
  stream.WriteShort(kForm, "iVersion");
  stream.WriteDouble(Thickness, "Thickness");
  stream.WriteDouble(BendRadius, "BendRadius");
  stream.WriteDouble(Length1, "Length1");
  stream.WriteDouble(Length2, "Length2");
  stream.WriteBoolean(PreviewMode, "PreviewMode");
  stream.WriteBoolean(MiddleProfile, "MiddleProfile");
  stream.WriteBoolean(Limit1UpToPlane, "Limit1UpToPlane");
  stream.WriteBoolean(Limit2UpToPlane, "Limit2UpToPlane");
  stream.WriteBoolean(_AutomaticBend, "_AutomaticBend");
  stream.WriteShort(_MaterialOrientation, "_MaterialOrientation");
  stream.WriteShort(_ExtrusionOrientation, "_ExtrusionOrientation");
  stream.StreamGeometry(_ProfilePlane);
  stream.StreamGeometry(_FixedCell);
  stream.StreamGeometry(_StartLimit);
  stream.StreamGeometry(_EndLimit);
  WriteCells(stream, _KFactorCells);
  WriteDoubles(stream, _KFactorValues);
  stream.WriteVector(_ExtrusionDirection, "_ExtrusionDirection");
  stream.WriteShort(WbContext, "WbContext");
  WriteCells(stream, _RadiusCells);
  WriteDoubles(stream, _Radii);
  stream.CloseWriteStreamHeader();
}

void ZELJovExtrusionOperator::ReadInput(ZELHVTStream& stream, short version)
{
  stream.ReadDouble(Thickness, "Thickness");
  stream.ReadDouble(BendRadius, "BendRadius");
  stream.ReadDouble(Length1, "Length1");
  stream.ReadDouble(Length2, "Length2");
  stream.ReadBoolean(PreviewMode, "PreviewMode");
  stream.ReadBoolean(MiddleProfile, "MiddleProfile");
  stream.ReadBoolean(Limit1UpToPlane, "Limit1UpToPlane");
  stream.ReadBoolean(Limit2UpToPlane, "Limit2UpToPlane");
  stream.ReadBoolean(_AutomaticBend, "_AutomaticBend");
  stream.ReadShort(_MaterialOrientation, "_MaterialOrientation");
  stream.ReadShort(_ExtrusionOrientation, "_ExtrusionOrientation");
  _ProfilePlane = ZELPlane_var(stream.UnStreamGeometry());
  _FixedCell = ZELCell_var(stream.UnStreamGeometry());
  _StartLimit = ZELBody_var(stream.UnStreamGeometry());
  _EndLimit = ZELBody_var(stream.UnStreamGeometry());
  ReadCells(stream, _KFactorCells);
  ReadDoubles(stream, _KFactorValues);
  if (version > 1) {
    ZELMathVector direction = _ExtrusionDirection;
    stream.ReadVector(direction, "_ExtrusionDirection");
    _ExtrusionDirection = direction;
  }
  if (version > 2) {
    stream.ReadShort(WbContext, "WbContext");
    ReadCells(stream, _RadiusCells);
    ReadDoubles(stream, _Radii);
  }
}

void ZELJovExtrusionOperator::Dump(ZELHVTOutput& output)
{
  ZELSHMVirtualTopOperator::Dump(output);
  DumpTitle(output, "PROFILE , ORIENTATIONS ,THICKNESS");
  if (PreviewMode) output << " PREVIEW MODE \n";
  const ZELListPtrZELBody bodies = GetInputBodies();
  DumpTag(output, " ProfileBody  : ", bodies.Size() ? bodies[1] : nullptr);
  output << (MiddleProfile ? "Middle profile\n" : "\n");
  DumpTag(output, " ProfilePlane  : ", _ProfilePlane.Get());
  output << "\n Thickness  : " << Thickness << "\n Material Orientation  : " << _MaterialOrientation
         << "\n Extrusion Orientation  : " << _ExtrusionOrientation << '\n';
  if (_FixedCell) DumpTag(output, " Fixed cell  : ", _FixedCell.Get());
  else output << " PROBLEME : PAS DE SPECIFICATION DE CELLULE FIXE ";
  output << '\n';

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
  auto loaded = ZELTopOperator::LoadRecorded(
    stream, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) { return new ZELJovExtrusionOperator(factory, topData); });
  stream.OpenReadStreamHeader(1);
  short form = -1;
  stream.ReadShort(form, "iVersion");
  if (form != kForm) return nullptr;
  loaded->ReadInput(stream, version);
  stream.CloseReadStreamHeader();
  return stream.HasFailed() ? nullptr : loaded.release();
}
