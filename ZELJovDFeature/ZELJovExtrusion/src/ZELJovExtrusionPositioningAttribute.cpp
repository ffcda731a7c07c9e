/*
 * Keeps what the operator found out about a skin as lists of cells and numbers, and carries them
 * through saving, loading and dumping. Setters and getters append, so repeated calls add up and a
 * getter leaves the caller's earlier entries in place. K factors and their faces are two lists
 * paired by position, which callers have to keep equally long. The identifier has to be registered
 * before a skin can be asked for its attribute by it.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "ZELJovExtrusion/src/ExtrusionStreams.h"
#include "object-modeler/ZELRegistration.h"

namespace {

constexpr short kVersion = 1;                              // 0 has no non-planar faces

void DumpTags(ZELHVTOutput& output, const char* label, const ZELListPtrZELCell& cells)
{
  output << label;
  // Null cells are passed over, since the K factor faces may hold them.
  for (const ZELCell* const cell : cells)
    if (cell) output << cell->GetPersistentTag() << ", ";
}

}

short ZELJovExtrusionPositioningAttribute::ZELHVTAttrIdSecureInit()
{
  // The static local runs the registration on the first call; later calls just return the stored
  // level. The parent goes first because its identifier is handed on as the base of this one.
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
  // The cast gives null when the skin has no such attribute. The skin itself must not be null.
  return dynamic_cast<ZELJovExtrusionPositioningAttribute*>(skin->GetAttribute(_UAID));
}

void ZELJovExtrusionPositioningAttribute::GetPositioning(ZELListPtrZELCell& refFaces, ZELListPtrZELCell& fixedEdges) const
{
  refFaces.Append(refFacesList);
  fixedEdges.Append(fixedEdgesList);
}

void ZELJovExtrusionPositioningAttribute::SetFacesForKFactor(const ZELListPtrZELCell& faces, const ZELRawColldouble& values)
{
  // Faces and values are paired by position: after calls with 2 and 3 pairs, face 4 belongs to
  // value 4. A call with unequal lists would shift the pairs that come later.
  kFactorFacesList.Append(faces);
  kFactorList.Append(values);
}

void ZELJovExtrusionPositioningAttribute::GetFacesForKFactor(ZELListPtrZELCell& faces, ZELRawColldouble& values) const
{
  faces.Append(kFactorFacesList);
  values.Append(kFactorList);
}

void ZELJovExtrusionPositioningAttribute::SetNonPlanarFaces(const ZELListPtrZELCell& faces)
{
  nonPlanarFacesList.Append(faces);
}

void ZELJovExtrusionPositioningAttribute::GetNonPlanarFaces(ZELListPtrZELCell& faces) const
{
  faces.Append(nonPlanarFacesList);
}

void ZELJovExtrusionPositioningAttribute::Stream(ZELMathStream& stream) const
{
  // The version precedes even the parent's data, so that a reader knows the layout first. UnStream
  // must read in this same order; a further list belongs at the end, with a higher version.
  stream.WriteShort(kVersion);
  ZELHVTStreamAttribute::Stream(stream);
  WriteCells(stream, refFacesList);
  WriteCells(stream, fixedEdgesList);
  WriteCells(stream, kFactorFacesList);
  WriteDoubles(stream, kFactorList);
  WriteCells(stream, nonPlanarFacesList);
}

void ZELJovExtrusionPositioningAttribute::UnStream(ZELMathStream& stream)
{
  short version = 0;
  stream.ReadShort(version);
  ZELHVTStreamAttribute::UnStream(stream);
  ReadCells(stream, refFacesList);
  ReadCells(stream, fixedEdgesList);
  ReadCells(stream, kFactorFacesList);
  ReadDoubles(stream, kFactorList);
  // A record of version 0 ends before this list, so reading it would run past the attribute's own
  // data.
  if (version > 0) ReadCells(stream, nonPlanarFacesList);
}

void ZELJovExtrusionPositioningAttribute::Dump(ZELHVTOutput& output) const
{
  ZELHVTStreamAttribute::Dump(output);
  DumpTags(output, " RefFacesList  : ", refFacesList);
  DumpTags(output, "\n FixedEdgesList  : ", fixedEdgesList);
  if (kFactorFacesList.Size() != kFactorList.Size())
    output << "\nErreur : l'attribuit est mal renseigné, nbre de faces differents du nbre de KFactor\n";
  else {
    output << "\n KFactor  : ";
    // Positions start at 1. A null face is left out together with its value.
    for (int position = 1; position <= kFactorList.Size(); ++position)
      if (const ZELCell* const face = kFactorFacesList[position])
        output << "Face " << face->GetPersistentTag() << '=' << kFactorList[position] << ", ";
    output << '\n';
  }
  DumpTags(output, " _NonPlanarFacesList  : ", nonPlanarFacesList);
}

// Tells the geometric modeler who knows the attribute.
class ZELJOVEXTRUSIONPOSITIONExt : public virtual ZELIHVTDomainBinder
{
public:
  // The same name as the domain given when the identifier is registered; the two must stay equal.
  const char* GetDomainName() override { return "ZELJOVEXTRUSIONPOSITION"; }
};
ZEL_DIRECT(ZELIHVTDomainBinder, ZELJOVEXTRUSIONPOSITIONExt, "ZELJOVEXTRUSIONPOSITION")
