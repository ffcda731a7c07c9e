/*
 * Stores the surface swept for one piece of the profile in the object that the generated feature
 * keeps for it, and leaves that object alone when it already holds the same shape. CreateFace asks
 * the feature for the storage, compares the bodies through IsSameFace and, if they differ, trims
 * the piece's journal and passes face and journal on together. The sweep must have filled both
 * before, and the journal is moved out of the piece here, so a piece is stored once.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Face_Feature.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_LyingOnEdges.h"
#include "document/ZELIBuild.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJov_Extrude_SpecsGeneration.h"
#include "sheet-metal/ModelTools.h"

namespace {

ZELMathVector NormalOf(const ZELFace& face)
{
  ZELSurParam place;
  ZELMathVector normal;
  face.GetParam(place);
  face.EvalNormal(place, normal);
  return normal;
}

// Faces made from the same edge between the same limits: equal corners, middles and normals leave no room for another shape.
bool IsSameFace(const ZELBody_var& body, const ZELBody_var& other)
{
  const double resolution = body->GetFactory()->GetResolution();
  // Vertices, edges and faces are compared by their position in the lists. The same cells in
  // another order therefore count as a different shape, which only means that the surface is
  // stored again.
  for (const int dimension : {0, 1, 2}) {
    const ZELListPtrZELCell cells = CellsOf(body, dimension);
    const ZELListPtrZELCell others = CellsOf(other, dimension);
    if (cells.Size() != others.Size()) return false;
    for (int position = 1; position <= cells.Size(); ++position) {
      ZELMathPoint point, otherPoint;
      cells[position]->GetPoint(point);
      others[position]->GetPoint(otherPoint);
      if (point.DistanceTo(otherPoint) > resolution) return false;
      if (dimension < 2) continue;
      const ZELFace_var face(cells[position]), otherFace(others[position]);
      short orientation = 1, otherOrientation = 1;
      body->GetOrientation(face, orientation);
      other->GetOrientation(otherFace, otherOrientation);
      // Each normal is taken with the orientation of its face in the body, so a reversed surface
      // used the other way round still matches. Unit normals that point to opposite sides differ
      // by a vector of length 2 and fail.
      if ((NormalOf(*face) * orientation - NormalOf(*otherFace) * otherOrientation).Norm() > resolution) return false;
    }
  }
  return true;
}

}

HRESULT ZELJov_Extrude_Face_Feature::CreateFace(const ZELJov_Extrude_Data& data, ZELJov_Extrude_Feature_Provider& piece,
                                                const ZELISpecObject_var& generated, ZELISpecObject_var& storage) const
{
  const ZELIJov_Extrude_SpecsGeneration_var feature = generated;
  if (const HRESULT status = feature->GetFaceStorageFeature(&data, storage); FAILED(status)) return status;
  const ZELIGeometricalElement_var element = storage;
  const ZELBody_var stored = element ? element->GetBodyResult() : nullptr;
  // The storage is already set for the caller here, and the piece keeps its face and journal.
  if (stored && IsSameFace(stored, piece.face)) return S_OK;

  // Lines that are one now may come apart again: the names of the face tell only of the first one.
  const ZELListPtrZELCell edges = ZELJov_Extrude_LyingOnEdges(data, generated).GetValidLyingOnEdges();
  ZELListPtrZELGeometry others;
  // Lists count from 1, so the first edge is left out: of the edges a, b and c, the journal
  // forgets b and c. With a single edge it stays whole.
  for (int position = 2; position <= edges.Size(); ++position) others.Append(edges[position]);
  if (others.Size()) piece.journal->ForgetObjects(others);

  ZELListValZELBaseUnknown_var sources{data.profile};
  for (const int side : {0, 1}) {
    ZELISpecObject_var limit;
    data.extrude->GetLimit(side, limit);
    if (limit) sources.Append(limit);
  }
  const HRESULT status = ZELSmModelTools::CreateProcReport(storage, piece.face.Get(), data.configuration, std::move(piece.journal), {},
                                                           sources, false);
  // The working body gives up the face only after the report has succeeded; until then it still
  // holds it.
  if (FAILED(status)) return status;
  piece.face.HandOut();                                    // it goes with its names
  storage->SetToBeUpdated();
  return S_OK;
}
