#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "ZELJovExtrusion/src/ExtrusionStreams.h"
#include "object-modeler/ZELRegistration.h"

namespace {

constexpr short kVersion = 1;                              // 0 has no non-planar faces

void DumpTags(ZELHVTOutput& output, const char* label, const ZELListPtrZELCell& cells)
{
  output << label;
  for (const ZELCell* const cell : cells)
    if (cell) output << cell->GetPersistentTag() << ", ";
}

}

short ZELJovExtrusionPositioningAttribute::ZELHVTAttrIdSecureInit()
{
  static const short level = [] {
    const short parentLevel = ZELHVTStreamAttribute::ZELHVTAttrIdSecureInit();
    _UAID.SecureInit("ZELJovExtrusionPositioningAttribute", "ZELJOVEXTRUSIONPOSITION", ZELHVTStreamAttribute::_UAID, 1,
                     +[]() -> ZELHVTAttribute* { return new ZELJovExtrusionPositioningAttribute; });
    return parentLevel;
  }();
  return level;
}

const ZELJovExtrusionPositioningAttribute* ZELJovExtrusionPositioningAttribute::Of(const ZELBody_var& skin)
{
  return dynamic_cast<ZELJovExtrusionPositioningAttribute*>(skin->GetAttribute(_UAID));
}

void ZELJovExtrusionPositioningAttribute::GetPositioning(ZELListPtrZELCell& refFaces, ZELListPtrZELCell& fixedEdges) const
{
  refFaces.Append(_RefFacesList);
  fixedEdges.Append(_FixedEdgesList);
}

void ZELJovExtrusionPositioningAttribute::SetFacesForKFactor(const ZELListPtrZELCell& faces, const ZELRawColldouble& values)
{
  _KFactorFacesList.Append(faces);
  _KFactorList.Append(values);
}

void ZELJovExtrusionPositioningAttribute::GetFacesForKFactor(ZELListPtrZELCell& faces, ZELRawColldouble& values) const
{
  faces.Append(_KFactorFacesList);
  values.Append(_KFactorList);
}

void ZELJovExtrusionPositioningAttribute::SetNonPlanarFaces(const ZELListPtrZELCell& faces)
{
  _NonPlanarFacesList.Append(faces);
}

void ZELJovExtrusionPositioningAttribute::GetNonPlanarFaces(ZELListPtrZELCell& faces) const
{
  faces.Append(_NonPlanarFacesList);
}

void ZELJovExtrusionPositioningAttribute::Stream(ZELMathStream& stream) const
{
  stream.WriteShort(kVersion);
  ZELHVTStreamAttribute::Stream(stream);
  WriteCells(stream, _RefFacesList);
  WriteCells(stream, _FixedEdgesList);
  WriteCells(stream, _KFactorFacesList);
  WriteDoubles(stream, _KFactorList);
  WriteCells(stream, _NonPlanarFacesList);
}

void ZELJovExtrusionPositioningAttribute::UnStream(ZELMathStream& stream)
{
  short version = 0;
  stream.ReadShort(version);
  ZELHVTStreamAttribute::UnStream(stream);
  ReadCells(stream, _RefFacesList);
  ReadCells(stream, _FixedEdgesList);
  ReadCells(stream, _KFactorFacesList);
  ReadDoubles(stream, _KFactorList);
  if (version > 0) ReadCells(stream, _NonPlanarFacesList);
}

void ZELJovExtrusionPositioningAttribute::Dump(ZELHVTOutput& output) const
{
  ZELHVTStreamAttribute::Dump(output);
  DumpTags(output, " RefFacesList  : ", _RefFacesList);
  DumpTags(output, "\n FixedEdgesList  : ", _FixedEdgesList);
  if (_KFactorFacesList.Size() != _KFactorList.Size())
    output << "\nErreur : l'attribuit est mal renseigné, nbre de faces differents du nbre de KFactor\n";
  else {
    output << "\n KFactor  : ";
    for (int position = 1; position <= _KFactorList.Size(); ++position)
      if (const ZELCell* const face = _KFactorFacesList[position])
        output << "Face " << face->GetPersistentTag() << '=' << _KFactorList[position] << ", ";
    output << '\n';
  }
  DumpTags(output, " _NonPlanarFacesList  : ", _NonPlanarFacesList);
}

// Tells the geometric modeler who knows the attribute.
class ZELJOVEXTRUSIONPOSITIONExt : public virtual ZELIHVTDomainBinder
{
public:
  const char* GetDomainName() override { return "ZELJOVEXTRUSIONPOSITION"; }
};
ZEL_DIRECT(ZELIHVTDomainBinder, ZELJOVEXTRUSIONPOSITIONExt, "ZELJOVEXTRUSIONPOSITION")
