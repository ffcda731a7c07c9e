/*
 * Widens a picked round face to the neighbouring faces on the same surface and makes a body of
 * them. Where there is nothing to widen, the picked body itself is returned.
 */
#include "foundation/src/LimitBody.h"
#include "document/ZELIBuild.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfScope.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

static bool GoesOnIn(const ZELFace_var& face, const ZELFace_var& neighbour)
{
  ZELIdenticalSurSur surfaces(face->GetSurface(), neighbour->GetSurface());
  surfaces.Run();
  return surfaces.IsIdentical();
}

ZELBody_var ZELJovLimitBodyOf(const ZELISpecObject_var& element)
{
  const ZELBody_var picked = ZELSmModelTools::GetBodyFromSpec(element);
  const ZELIMfBRep_var reference = element;
  const ZELMfScope* const scope = picked && reference ? ZELIGeometricalElement_var(element)->GetScope() : nullptr;
  if (!scope) return picked;

  ZELListPtrZELCell faces = *std::unique_ptr<ZELListPtrZELCell>(reference->GetCells());
  const int pickedFaces = faces.Size();
  // The list grows while it is walked, so neighbours of neighbours are reached too. With a
  // cylinder of two halves, one picked, the other is appended; its own neighbours are then already
  // listed and the loop ends.
  for (int position = 1; position <= faces.Size(); ++position) {
    const ZELFace_var face(faces[position]);
    if (!face || face->GetSurface()->IsATypeOf(ZELGeometryType::Plane)) return picked;                 // has no end
    ZELListPtrZELCell neighbours;
    face->GetAdjacentCells(scope->GetBody(), neighbours);
    for (ZELCell* const neighbour : neighbours)
      if (!faces.Locate(neighbour) && GoesOnIn(face, ZELFace_var(neighbour))) faces.Append(neighbour);
  }
  // Nothing was appended, so the picked body already is the whole.
  if (faces.Size() == pickedFaces) return picked;
  ZELBody_var whole;
  ZELSHMBaseBody(scope->GetBody()).CreateBody(faces, whole);
  picked->GetFactory()->Remove(whole);                     // it is no body of the part
  return whole;
}
